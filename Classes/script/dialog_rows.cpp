// The dialogs that scripts open.
#include "Classes/openers/common.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/common/effectpage.h"
#include "Classes/screens/common/evaluatepage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

// Lets scripts open and close the effect, evaluate and result pages and call methods of the effect
// page. The rows only pair a script name with a C++ function, and bindDialogs adds them as
// globals. Changing a quoted name breaks the scripts that use it, with no compile error.
constexpr Row kDialogs[] = {
    {"OpenUI", call<OpenUI>},
    {"OpenEffectPage", openPage<CEffectPage>},
    {"CloseEffectPage", closePage<CEffectPage>},
    {"StartPageEffect", onPage<&CEffectPage::StartPageEffect>},
    {"StartPageEffectChange", onPage<&CEffectPage::StartPageEffectChange>},
    {"SetEffectPageTalk", onPage<&CEffectPage::SetTalkContent>},
    {"OpenEvaluatePage", openPage<CEvaluatePage>},
    {"ShowComResult", openPage<CComResultPage>},
    {"OpenNotifyOutputPage", call<OpenNotifyOutputPage>, {nullptr}},
    {"OpenNotifyOutputPage2", call<OpenNotifyOutputPage2>, {nullptr}},
};

}  // namespace

void bindDialogs(Package& package)
{
    package.addGlobals(kDialogs);
}
