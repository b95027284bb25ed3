// Skills and the change of career: the server's scripts tell the pages what has been learned, and guides
// point at their rows and press their buttons.
#include "Classes/screens/skills/careerchangepage.h"
#include "Classes/screens/skills/skillangerpage.h"
#include "Classes/screens/skills/skillordinarypage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// Only one page reads its skills again: the ordinary page if it exists and is visible, else the
// anger page if there is one. An ordinary page that exists but is hidden is passed over, so the
// anger page gets the call.
void refreshSkills()
{
    if (CSkillOrdinaryPage* page = GetPage<CSkillOrdinaryPage>(); page && page->IsVisible())
        page->ReadPlayerOrdinarySkill(true);
    else if (CSkillAngerPage* rage = GetPage<CSkillAngerPage>())
        rage->ReadPlayerOrdinarySkill(true);
}

template <class Page>
RECTF rowOf(int number)
{
    Page* page = GetPage<Page>();
    // Without the page the caller gets a default RECTF rather than an error, so a guide has to
    // expect a rectangle that marks no row.
    return page ? page->GetSkillRectfByRenderIndex(number) : RECTF();
}

void pressSkillButton(int control)
{
    if (CSkillOrdinaryPage* page = GetPage<CSkillOrdinaryPage>())
        page->OnTouchBt(control);
}

// Scripts find these functions by the quoted names, so a changed string breaks the scripts that
// call it. Two names open the same ordinary page.
constexpr Row kSkills[] = {
    {"OpenSkillPage", openPage<CSkillOrdinaryPage>},
    {"OpenNewSkillPage", openPage<CSkillOrdinaryPage>},
    {"FreshSkillUpgradePageSkill", call<refreshSkills>},
    {"OnTouchSkillPageBt", call<pressSkillButton>},
    {"ReturnNewSkillRenderRectfByRenderIndex", call<rowOf<CSkillOrdinaryPage>>},
    {"ReturnBianShenNewSkillRenderRectfByRenderIndex", call<rowOf<CSkillAngerPage>>},
    {"OpenCareerChangePage", openPage<CCareerChangePage>},
    {"SetPlayIsAnimation", onPage<&CCareerChangePage::SetPlayIsAnimation>},
    {"PlayModelAction", onPage<&CCareerChangePage::PlayModelAction>},
    {"SetRenderArrowGuideIndex", onPage<&CCareerChangePage::SetRenderArrowGuideIndex>, {-1}},
};

}  // namespace

void bindSkills(Package& package)
{
    package.addGlobals(kSkills);
}
