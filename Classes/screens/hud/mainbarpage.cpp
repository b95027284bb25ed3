/*
 * Runs the bar of function buttons: which of them show, how they fold into the corner and slide
 * out, and which page a tap opens. Update() advances the slide by a step a frame and refreshes
 * what is shown; Draw() paints the icons itself. The controls stand at the end places of a slide
 * from its start, and m_slideSteps tells how far the picture has got. Taps pass through
 * TouchFunctionBt, which tests the range and whether the function is open, to openFunction;
 * m_bCanOperate locks them out. Invitations and notices are kept in m_notices and share one
 * button.
 */
#include "Classes/screens/hud/mainbarpage.h"

#include <utility>

#include "Classes/net/records/growth.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/hud/simpleinfopage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/screens/social/chat/chatpage.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "Classes/world/send_request.h"
#include "ga/time/time.h"

using ga::ui::Manager;

namespace {

struct FunctionInfo {
    const char* gate;  // the player's variable that opens it
    unsigned icon;     // of set 0; 0 for those that the bar never shows
};

// Indexed by function number, so the order must follow the numbering in the class. Two entries
// share the gate "mainbar_vicon_3" and open together.
constexpr FunctionInfo kInfo[CMainBarPage::kFunctions] = {
    {"function_chibang", 112}, {"mainbar_hicon_1", 84},  {"mainbar_hicon_2", 73}, {"mainbar_hicon_3", 67},
    {"mainbar_vicon_3", 192},  {"mainbar_hicon_5", 71},  {"mainbar_hicon_6", 62}, {"mainbar_hicon_7", 66},
    {"mainbar_hicon_8", 63},   {"mainbar_hicon_9", 142}, {"mainbar_vicon_0", 0},  {"mainbar_vicon_1", 0},
    {"mainbar_vicon_2", 74},   {"mainbar_vicon_3", 0},   {"mainbar_vicon_4", 69},
};
constexpr unsigned kExpandIcon = 17;
constexpr unsigned kFormalUnionIcon = 78;

// A step a frame.
constexpr int kSlideSteps = 15;
// Over 15 steps a button of the row goes 945 to the left, one of the column 525 upwards, and the
// corner button's angle reaches -90.
constexpr int kRowStep = -63, kColumnStep = 35, kAngleStep = -6;

unsigned iconOf(int function)
{
    const bool isFormalUnion = function == CMainBarPage::kUnion && GetOwnUnionType() == kFormalUnion;
    return isFormalUnion ? kFormalUnionIcon : kInfo[function].icon;
}

}  // namespace

bool CMainBarPage::isOpen(int function)
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetVarInt(kInfo[function].gate) >= 1;
}

unsigned CMainBarPage::controlOf(int function)
{
    // Control ids run on without gaps within the row and within the column, so a new function
    // needs its control at the matching id.
    return function < kColumn ? FIRST_OF_ROW + function : FIRST_OF_COLUMN + (function - kColumn);
}

void CMainBarPage::Build()
{
    for (const unsigned id : {unsigned{INVITE}, unsigned{EXPAND}, unsigned{FIRST_OF_COLUMN}, 6001u, 9000u})
        Show(id, false);
    for (int function = 0; function < kFunctions; ++function)
        onButton(controlOf(function), function);
    onButton(FOLDED_BAG, kFoldedBag);
    onButton(FORECAST, kForecast);
    // Moves are relative. This one takes the buttons from their folded places in the layout to the
    // unfolded ones; a second one would push them too far.
    moveIcons(kSlideSteps);
    OnClick(EXPAND, kNoSound, [this] {
        // OpenControl refuses during a slide as well, but by then the sound would have been
        // played.
        if (!m_bCanOperate || m_bSliding)
            return;
        PlayUiSoundEffect(kButtonSound);
        OpenControl(!m_bExpanded);
    });

    constexpr const char* kFlash = "particles_effect/renwushanyixia.plist";
    for (Dot& dot : m_dots)
        dot.flash.Load(kFlash);
    m_foldedDot.flash.Load(kFlash);
    m_learnable.LoadOccSkillInfo();
}

void CMainBarPage::onButton(unsigned id, int index)
{
    // The lock is asked at the time of the tap. The sound is left to TouchFunctionBt, which knows
    // whether anything opens.
    OnClick(id, kNoSound, [this, index] {
        if (m_bCanOperate)
            TouchFunctionBt(index);
    });
}

void CMainBarPage::Open()
{
    m_bMailUnread = CallPage(&CMailListPage::GetNewMailShow);
    Page::Open(false);
}

void CMainBarPage::OnShown()
{
    m_dwShowTime = ga::time::GetCurTime();
}

void CMainBarPage::OnHidden()
{
    // Otherwise a button could look pressed when the bar comes back.
    m_pressed.reset();
}

void CMainBarPage::leaveMainLoop()
{
    if (m_nNotShowIndex > 0)
        m_nNotShowIndex = -1;
    m_forecast.imageSet = m_forecast.icon = 0;
    m_forecast.text.clear();
    // Once he is back in the main loop, the script is asked for a forecast at once.
    m_foldedCheckedAt.reset();
}

void CMainBarPage::Reset()
{
    m_bCanOperate = true;
    if (GetGameState() == E_MAINLOOP)
        return;  // he stays where he is
    m_notices.Reset();
    leaveMainLoop();
}

void CMainBarPage::ForgetRole()
{
    m_bCanOperate = true;
    leaveMainLoop();
    m_notices = {};
    m_waits = {};
    m_checkedAt.reset();
    m_bNewMailArrived = false;
    m_mailPromptedAt.reset();
    m_nShowNumber1 = 0;
    m_vecNewGoodsUUID.clear();
    // It comes out for the next one as it did for the first.
    if (!std::exchange(m_bExpanded, true)) {
        // The bar was folded, so its buttons have to be brought to their unfolded places before
        // the slide.
        moveIcons(kSlideSteps);
        CallPage(&CSimpleInfoPage::SetActivitiesOpenIconEnable, false);
    }
    // Expanded with no step done is the start of an unfolding, which then takes 15 frames.
    m_slideSteps = 0;
    m_bSliding = true;
}

// Folding

void CMainBarPage::Update()
{
    if (GetGameState() != E_MAINLOOP)
        leaveMainLoop();
    m_bMailUnread = CallPage(&CMailListPage::GetNewMailShow);
    // slide() settles m_bSliding before the calls below read it; moved after them, the folded
    // buttons would come a frame late.
    if (m_bSliding)
        slide();
    FreshFunctionOpen();
    dropSeenGoods();
    updateFolded();
}

void CMainBarPage::FreshFunctionOpen()
{
    if (!GetMainPlayer())
        return;
    CheckTanHao();
    int count = 0;
    for (int function = 0; function < kFunctions; ++function) {
        const bool hasIcon = kInfo[function].icon != 0;
        // The first of the column counts towards the corner button with or without an icon.
        const bool counts = (hasIcon || function == kColumn) && isOpen(function);
        count += counts;
        // While the bar is folded or folding, the set stays as it was, so icons don't come or go
        // on their way in. A function opened meanwhile appears when the bar unfolds.
        if (m_bExpanded)
            m_hasIcon[function] = counts && hasIcon && function != m_nNotShowIndex;
        Show(controlOf(function), m_hasIcon[function]);
    }
    Show(FOLDED_BAG, !m_bExpanded && !m_bSliding && isOpen(kBag));
    // The corner button needs at least three open functions.
    Show(EXPAND, count > 2);
}

void CMainBarPage::OpenControl(bool open)
{
    if (m_bSliding)
        return;
    // Told even when the bar already stands as asked, so that the other page is brought into line.
    CallPage(&CSimpleInfoPage::SetActivitiesOpenIconEnable, !open);
    if (open == m_bExpanded)
        return;
    m_bExpanded = open;
    m_bSliding = true;
    // The controls jump to their end places at once; Draw() makes up the difference until
    // m_slideSteps has caught up.
    moveIcons(open ? kSlideSteps : -kSlideSteps);
    m_animExpandPulse.Restart();
    // Counted once for as long as the bar stays unfolded; the dot on the skills goes by this
    // number.
    if (open)
        m_nShowNumber1 = SkillPrompt();
}

void CMainBarPage::moveIcons(int steps)
{
    for (int function = 0; function < kFunctions; ++function) {
        // kColumn itself moves neither way. As moves add up, whoever shifts the controls for a
        // while has to shift them back by the same steps.
        ga::ui::Control& control = Get<ga::ui::Control>(controlOf(function));
        if (function < kColumn)
            control.MoveWindow(steps * kRowStep, 0);
        else if (function > kColumn)
            control.MoveWindow(0, steps * kColumnStep);
    }
}

void CMainBarPage::slide()
{
    // Runs from 0, folded, to 15, unfolded; the slide is over at either end.
    m_slideSteps += m_bExpanded ? 1 : -1;
    m_bSliding = m_slideSteps > 0 && m_slideSteps < kSlideSteps;
    // These lie where the unfolded row does.
    if (m_bExpanded || !m_bSliding) {
        // Unfolding hides the texts from its first step, folding brings them back after its last.
        CallPage(&CChatPage::ShowText, !m_bExpanded);
        CallPage(&CSimpleInfoPage::SetTipEnabled, !m_bExpanded);
    }
}

// What the buttons do

void CMainBarPage::TouchFunctionBt(int index)
{
    // An index outside the known ones folds or unfolds the bar.
    if (index < 0 || index > kForecast) {
        OpenControl(!m_bExpanded);
    } else if (index == kForecast && !m_forecast.guide.empty()) {
        PlayUiSoundEffect(kOpenSound);
        // The guide is copied, since a script that runs now may set another forecast and with it
        // replace the string.
        CGamePromptPage::DoGamePromptGuide(std::string(m_forecast.guide).c_str(), "");
    } else if (const int function = index == kFoldedBag ? kBag : index;
               function < kFunctions && isOpen(function)) {
        openFunction(function);
    }
}

void CMainBarPage::openFunction(int function)
{
    // This opener plays the sound itself, so it has to leave before the one below.
    if (function == kHorcrux)
        return ShowHunQiUpdatePage();
    PlayUiSoundEffect(kOpenSound);
    switch (function) {
        case kWing:
            return OpenPage<CWingInfo>(0);
        case kAchievements:
            return OpneAchievementPage(false, 0, 0, -1);
        case kUnion:
            return Me().m_union.m_nUnionID != 0 ? OpenPage<CMyGameUnionInfoPage>()
                                                : OpenPage<CGameUnionListPage>();
        case kFriends:
            return OpenPage<CFriendPage>();
        case kMail:
        case kSecondMail:
            OpenPage<CMailListPage>();
            m_bNewMailArrived = m_bMailUnread = false;
            return;
        case kSprites:
            return OpenPage<CSpriteMainPage>();
        case kTasks:
            return OpenPage<CTaskPage>();
        case kSkills:
            return OpenPage<CSkillOrdinaryPage>();
        case kBag:
            OpenPackagePage(0, 0);
            // Opening the bag counts as having seen the new goods, and the badge goes.
            return setbag_new(false, "");
        case kHelp:
            return OpenPage<CHelpSystemPage>();
        case kCharts:
            return OpenPage<CTheChartsPage>(2);
        case kSettings:
            return OpenPage<CSystemPage>();
    }
}

void ShowHunQiUpdatePage()
{
    PlayUiSoundEffect(kOpenSound);
    Cmd::tagHorcruxInfo request{};
    // The page opens without waiting for the answer.
    SendMsgToServer(Repeatable(request));
    OpenPage<CWingUpdate>();
}

// Drawing

RECTF CMainBarPage::faceOf(unsigned id)
{
    const RECTF& rect = RectOf(id);
    return m_pressed && PtInRectF(&rect, m_pressed->current) ? Grow(rect, kPressGrowth) : rect;
}

void CMainBarPage::Draw()
{
    // They are only seen to slide: a finger finds them where they are going to stand.
    const int stepsAway = m_slideSteps - (m_bExpanded ? kSlideSteps : 0);
    // Five steps into unfolding this is 5 - 15 = -10, so the row is drawn 630 to the right of its
    // end place. At rest it is 0.
    moveIcons(stepsAway);
    if (m_bExpanded || m_bSliding) {
        drawIcons(0, kColumn);
        PromptDraw();
        drawIcons(kColumn, kFunctions);
    }
    if (isShown(EXPAND))
        drawExpandButton();
    m_burst.Draw();
    if (m_highlightAt && !m_animHighlight.HasPlayed())
        m_animHighlight.Draw(m_highlightAt->x, m_highlightAt->y);
    Page::Draw();
    // Undoes the shift exactly; otherwise the buttons would drift further with each frame of a
    // slide.
    moveIcons(-stepsAway);
    if (isShown(FOLDED_BAG)) {
        DrawIcon(faceOf(FOLDED_BAG), 0, iconOf(kBag));
        drawBagBadge(FOLDED_BAG);
    }
    RenderMainBarNotice();
}

// They come out from behind the button in the corner.
void CMainBarPage::drawIcons(int first, int end)
{
    const RECTF& corner = RectOf(EXPAND);
    for (int function = first; function < end; ++function) {
        const unsigned id = controlOf(function);
        const RECTF& rect = RectOf(id);
        // Keeps a button unseen until it is clear of the corner: with the corner's left edge at
        // 1000, one of the row that is 80 wide appears once its own left edge is below 970.
        const bool isOut = function < kColumn ? rect.right < corner.left + 50 : rect.top > corner.top + 25;
        if (!isShown(id) || !isOut)
            continue;
        DrawIcon(faceOf(id), 0, iconOf(function));
        if (function == kBag)
            drawBagBadge(id);
    }
}

void CMainBarPage::drawExpandButton()
{
    const RECTF& rect = RectOf(EXPAND);
    DrawIcon(rect, 0, kExpandIcon, {.angle = static_cast<float>(m_slideSteps * kAngleStep)});
    if (m_bSliding && !m_animExpandPulse.HasPlayed())
        m_animExpandPulse.Draw(rect.left - 12, rect.top - 12);
}

void CMainBarPage::PlayEffectOnControl(int id)
{
    if (const ga::ui::Control* control = GetControl(id))
        m_burst.Play("particles_effect/fasan2.plist", Centre(control->GetRect()));
}

void CMainBarPage::PlayEffectOnControl2(int id)
{
    if (const ga::ui::Control* control = GetControl(id)) {
        const RECTF flash = IconIn(control->GetRect(), 110, 1);
        // The place is noted once and doesn't follow the button if that moves later.
        m_highlightAt = POINTF{flash.left, flash.top};
        m_animHighlight.Restart();
    }
}

// What waits for an answer

void CMainBarPage::yaoqingtishi(const RecordReader& invitation, int occupation)
{
    // The animation starts again only if the invitation was taken on; a boss notice restarts it
    // each time.
    if (m_notices.AddTeamInvite(invitation, occupation))
        m_animInvite.Restart();
}

void CMainBarPage::addfriendtishi(const RecordReader& request, int occupation)
{
    if (m_notices.AddFriendRequest(request, occupation))
        m_animInvite.Restart();
}

void CMainBarPage::addladderfightfailtishi(const RecordReader& notice)
{
    if (m_notices.AddLadderNotice(notice))
        m_animInvite.Restart();
}

void CMainBarPage::addbosschangeinfo(int type, unsigned imageSet, unsigned icon)
{
    m_notices.AddBossNotice(type, {imageSet, icon});
    m_animInvite.Restart();
}

void CMainBarPage::RenderTeamInvite()
{
    if (!IsVisible())
        return;
    // During the matching of a union battle the notices are kept but not shown. With INVITE
    // hidden, CheckTouchTeamBtn doesn't react either.
    const bool isInBattle = IsPageOpen<CUnionBattlePage>() && CallPage(&CUnionBattlePage::IsMatching);
    const auto icon = isInBattle ? std::nullopt : m_notices.GetIcon();
    Show(INVITE, icon.has_value());
    if (!icon)
        return;
    const RECTF& rect = RectOf(INVITE);
    DrawIcon(rect, icon->imageSet, icon->icon);
    m_animInvite.Draw(rect.left - 25, rect.top - 25);
}

void CMainBarPage::CheckTouchTeamBtn(POINTF point)
{
    // An open message box keeps the next notice back until it is closed.
    if (IsVisible() && isShown(INVITE) && PtInRectF(&RectOf(INVITE), point) && !IsPageOpen<CMsgBoxPage>())
        m_notices.ShowNextInviteNotice();
}

// Touches and keys

bool CMainBarPage::TouchBegan(const platform::Touch& touch)
{
    if (!m_bCanOperate)
        return false;
    const bool taken = Page::TouchBegan(touch);
    // The base class has had the touch by now, but in the edit modes it isn't reported as taken,
    // and no button grows.
    if (Manager::GetInstance()->IsEditMode() || PathAStar::IsEditMode())
        return false;
    m_pressed = touch;
    return taken;
}

bool CMainBarPage::TouchEnded(const platform::Touch& touch)
{
    m_pressed.reset();
    // If the bar was locked while the finger was down, the release doesn't reach the base class as
    // a normal end of the touch; LetGo() is called instead.
    if (m_bCanOperate)
        return Page::TouchEnded(touch);
    LetGo();
    return false;
}

bool CMainBarPage::TouchCancelled(const platform::Touch& touch)
{
    m_pressed.reset();
    return Page::TouchCancelled(touch);
}

void CMainBarPage::OnKeyDown(unsigned key)
{
    constexpr unsigned kEscape = 27;
    constexpr int kFirstTown = 1000;
    Page::OnKeyDown(key);
    if (key == kEscape)
        RequestEnterScene(kFirstTown, 0, 0, 1);
}

// Openers

void CheckTouchTeamBtn(float x, float y)
{
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->CheckTouchTeamBtn({x, y});
}

void ClearHudGuides()
{
    CallPage(&CMainScenePage::SetRenderOpenNewSkillAnim, 0, 45);
    // Lifts the lock too, without which the buttons would go on ignoring taps.
    CallPage(&CMainBarPage::SetCanOperate, true);
}

void ResetMainBarPage()
{
    CallPage(&CMainBarPage::Reset);
}
