/*
 * Shows the third tab of the skills as a page that draws only its tab row. A tap on another tab
 * does not change what this page shows: the gate opens the page that belongs to that tab. Open in
 * turn closes the skill page that was there before, so that the pages take each other's place.
 */
#include "Classes/screens/skills/skilltalentpage.h"

#include "Classes/openers/interface.h"
#include "Classes/world/game.h"

class CSkillAngerPage;
class CSkillOrdinaryPage;

namespace {

enum Id { BACKGROUND = 1000, ORNAMENT = 1001, CLOSE = 1002, FIRST_TAB = 1003 };
enum Text { kOrdinary = 11627, kRage = 11628, kTalents = 11629 };
enum Tab { kOrdinaryTab, kRageTab, kTalentTab };

constexpr Dress kDress[] = {
    dress::Shade(kBlack),
    dress::Picture(BACKGROUND, "interfacetexture/bj_2.png", 0xFF304762),
    dress::TitleBand(ORNAMENT),
};

}  // namespace

void CSkillTalentPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    m_tabs.Place(
        {{FIRST_TAB, kOrdinary}, {FIRST_TAB + 1, kRage}, {FIRST_TAB + 2, kTalents}}, nullptr,
        {.text = {.colour = 0xFF654C45, .scale = 1.1f, .outline = kBlack}, .chosenColour = kGoldText});
    m_tabs.SetChosen(kTalentTab);
    m_tabs.SetGate([](int tab) {
        PlayUiSoundEffect(kButtonSound);
        if (tab == kOrdinaryTab)
            OpenPage<CSkillOrdinaryPage>();
        else
            OpenPage<CSkillAngerPage>();
        return false;  // they have tabs of their own
    });
}

void CSkillTalentPage::Open()
{
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    // The second page is tried only when closing the first reports false.
    if (!ClosePage<CSkillOrdinaryPage>())
        ClosePage<CSkillAngerPage>();
    BeginPopup();
}

void CSkillTalentPage::DrawUnder()
{
    m_tabs.Draw();
}
