/*
 * Shows the player's daily activities in a list, the rewards and description of the chosen one
 * beside it, and leads him to it. Open reads the activities once and chooses the first; after that
 * choose is the one place that changes m_chosen, and it brings the rewards, the texts and the
 * escort notice into line with it. A tap on a reward shows a tip that may depend on the activity,
 * and the button goes by the activity's name, its map or its NPC. Close empties both lists, so
 * code that uses m_chosen as an index needs them filled.
 */
#include "Classes/screens/tasks/huodongpage.h"

#include <algorithm>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    PANEL = 1000,
    EMBLEM = 1001,
    INNER_PANEL = 1002,
    ORNAMENT = 1003,
    SIGN = 1004,
    CLOSE = 1006,
    TRACK = 1008,
    SCROLLBAR = 1009,
    STAMINA = 1011,
    LIST = 2000,
    ROW = 2001,
    DESCRIPTION = 2002,
    GO = 2004,
    ICON = 2005,
    NAME = 2006,
    LEVEL = 2007,
    COST = 2008,
    REWARDS = 3000,
    ARROW = 3001,
    REWARD_PITCH = 3002,
    REWARD = 3003,
    SECOND_REWARD = 3004,
    ESCORT_PANEL = 4001,
    ESCORT_ICON = 4002,
    ESCORT_SIGN = 4003,
    ESCORT_TEXT = 4004,
};

enum Text {
    kLevel = 10079,
    kNoTriesLeft = 11333,
    kStamina = 11529,
    kEscortNotice = 180600,
};

constexpr float kPitch = 91;
constexpr int kRowsInSight = 5;
constexpr int kRewardColumns = 3;
constexpr int kTrialTries = 3;
constexpr float kArrowScale = 0.7f;
constexpr unsigned kCoinIcon = 30, kStaminaIcon = 31;

// These are compared with names from the activity table, so they must match the table's own
// wording; a change there would send go and showTip to their general cases.
constexpr std::string_view kEscort = "护送物资", kRobbery = "劫掠物资", kPrayer = "女神祈祷";

constexpr Dress kDress[] = {
    dress::Frame(PANEL, "GroupBoxNormal"),  dress::Frame(INNER_PANEL, "StaticNormal8"),
    dress::Frame(STAMINA, "StaticNormal6"), dress::Icon(EMBLEM, 13, 1),
    dress::Icon(ORNAMENT, 0, 189),          dress::Icon(SIGN, 12, 9),
};

// Where their goods are explained in words of their own.
constexpr struct {
    std::string_view activity;
    std::string_view goods;
    int text;
} kTips[] = {
    {"机关城", "exp", 10344},     {"蜘蛛洞穴", "exp", 10345}, {"无尽试练", "exp", 10348},
    {kPrayer, "money", 10357},    {kEscort, "money", 10358},  {kRobbery, "money", 10359},
    {"迷之矿洞", "money", 10360}, {"导师试炼", "exp", 10361}, {"魔兽入侵", "money", 10362},
};

// Counts of 0, 1 and 2 still let him in; at 3 he gets a notice instead.
void enterTrial()
{
    if (Me().GetVarInt("DW_MUTONG_TODAY_NUM") < kTrialTries)
        OpenPage<CBasicExercisePage>(973, false);
    else
        TNoastL(kNoTriesLeft);
}

void pray()
{
    OpenQIFUPage();
}

// The way to an activity by its map, for those that go doesn't pick out by name first. Several
// maps may share a page, as 980, 981 and 997 do. A map that isn't here makes go walk the player to
// the NPC, so a new activity with a page of its own needs a row.
constexpr struct {
    int map;
    void (*go)();
} kWays[] = {
    {994, OpenPage<CEndlessTrialPage>},
    {984, OpenPage<CLimitKill>},
    {980, OpenPage<CSpiderCavesPage>},
    {981, OpenPage<CSpiderCavesPage>},
    {997, OpenPage<CSpiderCavesPage>},
    {1113, OpenPage<CMasterTestPage>},
    {960, [] { OpenPage<CBasicExercisePage>(960, false); }},
    {973, enterTrial},
    {978, OpenPage<CTestPlacePage>},
    {-1, pray},
    {949, [] { EnterScene(949); }},
    {993, [] { EnterScene(993); }},
};

}  // namespace

void OpenHuodongPage()
{
    OpenPage<CHuodongPage>(true);
}

bool OpenHuodongGuide(int id, int textId, bool force, bool frame)
{
    return CallPage(&CHuodongPage::OpenGuideNow, id, textId, force, frame);
}

void CHuodongPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({INNER_PANEL});
    SetText(ESCORT_TEXT, "");
    Get<ga::ui::Control>(ESCORT_TEXT).SetTextScale(0.9f);
    SetText(DESCRIPTION, "");
    OnClose(CLOSE, kCloseSound);
    OnClick(GO, [this] { go(); });
    m_activities.Place(LIST, ROW, {.pitch = kPitch, .rowsInSight = kRowsInSight});
    // A tap on the row already chosen does nothing; choosing it again would throw the rewards back
    // to their start.
    m_activities.OnTap(kButtonSound, [this](int row) {
        if (row != m_chosen)
            choose(row);
    });
    m_activities.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
    // The spacing is taken from the layout: a first reward at 100 and a second at 160 make columns
    // 60 apart.
    m_rewards.Place(REWARDS, REWARD,
                    {.pitch = RectOf(REWARD_PITCH).Height(),
                     .columns = kRewardColumns,
                     .columnPitch = RectOf(SECOND_REWARD).left - RectOf(REWARD).left,
                     .rowsInSight = 2});
    m_rewards.OnTap(kButtonSound, [this](const Goods& reward) { showTip(reward); });
}

void CHuodongPage::Open(bool asksTeam)
{
    if (asksTeam)
        return LeaveTeamThen([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_activities.Set(ListDailyActivities(*player));
    m_activities.Reset();
    m_arrow.Restart();
    // This also holds for an empty list: choose then clears the rewards and the description.
    choose(0);
    BeginPopup();
    CGamePromptPage::DoGamePromptGuide("huodongpage_first_open_guide", "");
}

void CHuodongPage::Close()
{
    m_activities.Clear();
    m_rewards.Clear();
    Page::Close();
}

// An index past the end is allowed and leaves the right side empty. The escort flag is cleared
// before that early return, or the notice of the former choice would stay on the screen.
void CHuodongPage::choose(int index)
{
    m_chosen = index;
    m_rewards.Reset();
    m_isEscort = false;
    if (index >= std::ssize(m_activities)) {
        m_rewards.Clear();
        return SetText(DESCRIPTION, "");
    }
    const DailyActivity& activity = m_activities[index];
    m_rewards.Set(activity.rewards);
    m_isEscort = IsTableName(activity.activity, kEscort);
    SetText(ESCORT_TEXT, m_isEscort ? GetStringByID(kEscortNotice) : "");
    SetText(DESCRIPTION, GetStringByID(activity.description));
}

// Needs the list that Open fills; on a closed page it is empty and the answer is false.
bool CHuodongPage::OpenGuideNow(int id, int textId, bool force, bool frame)
{
    const auto activity = std::ranges::find(m_activities, id, &DailyActivity::id);
    if (activity == m_activities.end())
        return false;
    const auto row = static_cast<int>(activity - m_activities.begin());
    choose(row);
    // Puts the row at the bottom of the five in sight: row 6 gives (6 - 5 + 1) * 91 = 182, two
    // rows scrolled away. The scrolling comes before the rect is read, since the guide has to
    // point at the row's new place.
    m_activities.SetOffset(static_cast<float>(row - kRowsInSight + 1) * kPitch);
    SetGuideParameter(frame, force, textId, GetRect(), m_activities.GetCell(row).rect);
    return true;
}

// Drawing

void CHuodongPage::DrawUnder()
{
    // With nothing to scroll, a plain track fills the place of the scrollbar.
    if (m_activities.GetMaxOffset() <= 0)
        DrawPanel(RectOf(TRACK), "ScrollbarNormal");
    DrawRun({{.text = formatText(kStamina, GetStamina(), GetStaminaCap())},
             {.icon = static_cast<int>(kStaminaIcon), .scale = 0.9f}},
            RectOf(STAMINA), {.colour = kWhite, .outline = kBlack, .hasTags = true});
}

void CHuodongPage::drawEscortNotice()
{
    DrawPanel(RectOf(ESCORT_PANEL), "StaticNormal8");
    DrawIcon(RectOf(ESCORT_ICON), 5, 25);
    DrawIcon(RectOf(ESCORT_SIGN), 25, 16);
    Get<ga::ui::Control>(ESCORT_TEXT).Render();
}

void CHuodongPage::DrawOver()
{
    m_activities.Draw(
        [this](const DailyActivity& activity, const ListCell& cell) { drawRow(activity, cell); });
    // Fills up the list with empty panels: with 3 activities, rows 3 and 4 get one.
    for (int row = m_activities.GetCount(); row < kRowsInSight; ++row)
        DrawPanel(m_activities.GetCell(row).rect, "StaticNormal2", 16);
    drawRewards();
    if (m_isEscort)
        drawEscortNotice();
}

void CHuodongPage::drawRow(const DailyActivity& activity, const ListCell& cell)
{
    DrawPanel(cell.rect, "StaticNormal2", 16);
    const RECTF icon = cell[ICON];
    DrawIcon(IconIn(icon, activity.imageSet, activity.icon), activity.imageSet, activity.icon);
    if (activity.hasTriesLeft) {
        // Shifts the mark until its lower right corner meets the icon's: if the mark ends at 40
        // and the icon at 50, it moves by 10.
        const RECTF mark = IconIn(icon, 0, 191);
        DrawIcon(Moved(mark, icon.right - mark.right, icon.bottom - mark.bottom), 0, 191);
    }
    constexpr TextStyle kStyle = {.align = Align::Left, .outline = kBlack, .hasTags = true};
    DrawText(activity.name, cell[NAME], kStyle);
    DrawText(formatText(kLevel, activity.level), cell[LEVEL], kStyle.Coloured(0xFF977C64).FromCorner());
    DrawRun({{.text = std::to_string(activity.stamina)},
             {.icon = static_cast<int>(activity.map == 978 ? kCoinIcon : kStaminaIcon), .scale = 0.9f}},
            cell[COST], kStyle);
    // Drawn last, so that the frame of the choice lies over the row's own panel and text.
    if (cell.index == m_chosen)
        DrawPanel(cell.rect, "StaticNormal3", 16);
}

void CHuodongPage::drawRewards()
{
    m_rewards.Draw([](const Goods& reward, const ListCell& cell) {
        DrawGoods(reward, cell.rect, {.frame = Framed::ByType, .count = CountStyle::None});
    });
    if (m_rewards.CanGoOn())
        m_arrow.Draw(Centre(RectOf(ARROW)).x - 27.65f, Centre(RectOf(ARROW)).y - 25.2f, kArrowScale);
}

// What a tap does

void CHuodongPage::showTip(const Goods& reward)
{
    const DailyActivity& activity = m_activities[m_chosen];
    const auto tip = std::ranges::find_if(kTips, [&](const auto& row) {
        return row.goods == reward.key && IsTableName(activity.activity, row.activity);
    });
    ShowGoodsTip(reward.key, -1, tip == std::end(kTips) ? 0 : tip->text);
}

void CHuodongPage::go()
{
    if (m_chosen >= std::ssize(m_activities))
        return;
    const DailyActivity& activity = m_activities[m_chosen];
    const auto way = std::ranges::find(kWays, activity.map, [](const auto& row) { return row.map; });
    // The named activities come before the map, so whatever map the table gives them has no say.
    // The walk to the NPC is what remains when neither name nor map is known.
    if (m_isEscort)
        OpenPage<CSuppliesToEscortPage>();
    else if (IsTableName(activity.activity, kRobbery))
        OpenPage<CSuppliesPlunderedPage>();
    else if (IsTableName(activity.activity, kPrayer))
        pray();
    else if (way != std::end(kWays))
        way->go();
    else
        Me().AutoGotoNpc(activity.npc);
    // This has to stay last: Close empties m_activities, and activity is a reference into it.
    Close();
}
