/*
 * Gives the activity list and the notice board their common frame: the title, the close button,
 * and two tabs that each open one of the pages. A page that overrides DrawOver has to call this
 * one, or the dot on the activity tab is lost.
 */
#include "Classes/screens/tasks/announcement_page.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/gameactivitynoticepage.h"
#include "Classes/world/player/my_goods.h"

namespace {

enum Text { kTitle = 10887, kActivityTab = 22223, kNoticeTab = 27103, kNotOpen = 11234 };

}  // namespace

void AnnouncementPage::Furnish(const Controls& controls, Tab own)
{
    Center();
    Wear(std::array{dress::Shade(), dress::TitleBand(controls.title),
                    dress::Text(controls.title, kTitle, {.colour = 0xFFFFF5EB, .scale = 1.5f})});
    OnClick(controls.close, kCloseSound, [this] { Close(); });
    m_activityTab = controls.tabs[kActivities];
    m_tabs.Place({{controls.tabs[kNotices], kNoticeTab}, {m_activityTab, kActivityTab}},
                 [this, own](int tab) {
                     // The page asked for may not open, so the mark goes back to this page's own
                     // tab before it is tried.
                     m_tabs.SetChosen(own);
                     // It may have nothing to show.
                     if (tab != kNotices)
                         return OpenPage<ActivityPage>();
                     OpenPage<CGameActivityNotice>();
                     if (GetMyVarInt("function_gameactivitynotice") < 1)
                         TNotify(kNotOpen);
                 },
                 {.text = {.colour = kBlueText}, .drop = 5});
    m_tabs.SetChosen(own);
}

void AnnouncementPage::DrawUnder()
{
    m_tabs.Draw();
}

void AnnouncementPage::DrawOver()
{
    // The activity page answers for the dot, also when the notice board is drawn, and it may not
    // exist yet.
    const ActivityPage* activities = GetPage<ActivityPage>();
    const RECTF& tab = RectOf(m_activityTab);
    if (activities && activities->HaveRewardCanRecieve())
        m_rewardMark.DrawAt({tab.right - 15, tab.bottom - 20});
}

void AnnouncementPage::DrawRow(const RECTF& rect, bool isChosen)
{
    DrawPanel(rect, isChosen ? "StaticNormal7" : "StaticNormal6", 16);
}
