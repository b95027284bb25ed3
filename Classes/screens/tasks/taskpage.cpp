/*
 * Lists the player's current tasks and draws each as a row with its goal, progress, rewards and
 * buttons. Refresh turns tasks into rows with their texts already formatted, so that drawing each
 * frame just places them. The button rectangles come from shared functions, which serve both the
 * drawing and the guides that point at a button. A press either leads to the task, through goTo,
 * or offers to finish it for gold, at a price that Refresh read for all rows.
 */
#include "Classes/screens/tasks/taskpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/dailytaskpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/language/format_text.h"

using enum taskItem::State;
using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    REWARD = 1001,  // as high as an icon, and as wide as the gap between two
    EMBLEM = 1002,
    PANEL = 1003,
    CLOSE = 1004,
    SCROLLBAR = 1005,
    HELP = 1008,
    GOLD = 1009,
    MONEY = 1010,
    STAMINA = 1011,
    TITLE = 1015,
    AREA = 2000,
    TOP = 2001,  // the first row lies right below it
};

enum Text {
    kGo = 10162,
    kHandIn = 10171,
    kGift = 11002,
    kNoGold = 30404,
    kFinishFor = 38301,
    kFinish = 38302,
    kReallyFinish = 38303,
    kTitle = 41013,
    kGoal = 41014,
    kProgress = 41015,
    kHelp = 160016,
};

constexpr float kGap = 10;

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal10"), dress::Icon(EMBLEM, 14, 1)};

constexpr ButtonLook kGoButton = {
    .style = "ButtonNormal", .grow = 0, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f, .outline = kBlack}};
constexpr ButtonLook kFinishButton = {.style = "ButtonNormal4", .grow = 0};
constexpr TextStyle kLine = {.scale = 0.9f, .align = Align::Left, .level = Level::Lower, .hasTags = true};

// Ties a field of the rewards to its look, so that one loop can handle every kind of amount. A
// frame of -1 means none, and `text` is the id of a format that takes the value.
struct Amount {
    int TaskRewards::*value;
    int frame;
    unsigned imageSet;
    unsigned icon;
    int text;
    unsigned colour;
};
constexpr Amount kAmounts[] = {
    {&TaskRewards::money, 4, 52, 1, 41016, 0xFFFFFEF0},
    {&TaskRewards::gold, -1, 52, 2, 41017, 0xFF0096FF},
    {&TaskRewards::exp, -1, 52, 0, 41018, 0xFF0096FF},
    {&TaskRewards::essence, 5, 9, 3, 41019, 0xFF0096FF},
};
// These come after the food.
constexpr Amount kLastAmounts[] = {
    {&TaskRewards::honour, 7, 26, 30, 41021, 0xFFFF7800},
    {&TaskRewards::stamina, 4, 9, 46, 41022, 0xFFD8CAB4},
};

// What the list says of how to reach it.
std::string goalOf(const ListedTask& task)
{
    std::string line = GetStringByID(kGoal);
    // For these tasks the goal is itself a format, filled with total, progress and total again.
    // Main and circle tasks have theirs copied as it stands, and other types get the bare label.
    if (task.type == kOtherHeldTask)
        line += formatText(task.goal, task.total, task.progress, task.total);
    else if (task.type == kMainTask || task.type == kCircleTask)
        line += task.goal;
    return line;
}

}  // namespace

// Call it when the state of tasks has changed. Closed pages are passed over; CTaskPage lists its
// tasks anew whenever it opens.
void FreshTaskPage()
{
    if (IsPageOpen<CTaskPage>())
        GetPage<CTaskPage>()->Refresh();
    if (IsPageOpen<CDailyTaskPage>())
        GetPage<CDailyTaskPage>()->Refresh();
    if (IsPageOpen<CDailyActivityPointPage>()) {
        GetPage<CDailyActivityPointPage>()->Refresh();
        GetPage<CDailyActivityPointPage>()->ReloadPointRewards();
    }
}

void CTaskPage::Build()
{
    Furnish({.title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = {.cells = {{{Coin::Gold, GOLD}, {Coin::Money, MONEY}, {Coin::Stamina, STAMINA}}},
                       .indentsAll = true}});
    Wear(kDress);
    m_list.PlaceBelow(TOP, AREA, kGap);
    m_list.Drive(SCROLLBAR, true);
}

void CTaskPage::Open(bool asksTeam)
{
    // The callback opens with false, so the second pass goes on to show the page instead of asking
    // again.
    if (asksTeam)
        return LeaveTeamThen([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    Refresh();
    // This forgets the guided task, so a guide has to call GetTaskRenderRect after the page has
    // opened, not before.
    m_list.Begin();
    BeginPopup();
}

void CTaskPage::Close()
{
    m_list.ForgetGuide();
    FullPage::Close();
    CallPage(&CMainBarPage::CheckRenWuNotice);
}

// The list

void CTaskPage::Refresh()
{
    std::vector<Row> rows;
    if (const CPlayer* player = GetMainPlayer()) {
        // The row is one above the count so far: with the variable at 2, row 3 gives the price of
        // the next finish. Without a player the list is emptied and the old price stays.
        m_finishPrice = cellNumber(GetUnionCirCleTaskTable(), player->GetVarInt("TODAY_QFT_TIME") + 1,
                                   "QUICKFINISHNEEDGOLD");
        m_finishOffer = formatText(kFinishFor, m_finishPrice);
        for (ListedTask& task : ListTasks(*player))
            rows.push_back(makeRow(std::move(task)));
    }
    m_list.Set(std::move(rows), [](const Row& row) { return row.task.id; });
    m_list.Reset();
}

CTaskPage::Row CTaskPage::makeRow(ListedTask task)
{
    // The texts are made while the task is still whole. Moving it into the row first would leave
    // them to be read from a moved-from object.
    Row row{.task = {},
            .goal = goalOf(task),
            .progressLabel = formatText(kProgress, task.progress, task.total),
            .progress = formatText("%d/%d", task.progress, task.total),
            .rewards = listRewards(task)};
    row.task = std::move(task);
    return row;
}

std::vector<CTaskPage::Reward> CTaskPage::listRewards(const ListedTask& task)
{
    std::vector<Reward> rewards;
    const auto addAmounts = [&](std::span<const Amount> amounts) {
        for (const Amount& amount : amounts) {
            // Amounts of 0 get no icon, so the rewards that follow close up.
            if (const int value = task.rewards.*amount.value)
                rewards.push_back({amount.frame, amount.imageSet, amount.icon, formatText(amount.text, value),
                                   amount.colour});
        }
    };
    const auto nameOf = [](const Goods& goods) { return formatText("%s %d", goods.GetName(), goods.count); };

    addAmounts(kAmounts);
    if (const Goods& food = task.rewards.food; food.count > 0) {
        // A known quality of 2 gives frame 6, and an unknown one frame 4. Food without a
        // background gets no frame at all.
        const int frame = IsQuality(food.quality) ? 4 + food.quality : 4;
        rewards.push_back(
            {food.hasBackground ? frame : -1, food.imageSet, food.icon, nameOf(food), 0xFF0096FF});
    }
    addAmounts(kLastAmounts);
    for (const Goods& goods : task.rewards.goods) {
        // Unlike food, goods of unknown quality get frame 0, which is a real frame and is drawn,
        // and a black name.
        const bool isKnown = IsQuality(goods.quality);
        rewards.push_back({isKnown ? 4 + goods.quality : 0, goods.imageSet, goods.icon, nameOf(goods),
                           isKnown ? GetGoodNameColorByPinzhi(goods.quality) : kBlack});
    }
    return rewards;
}

RECTF CTaskPage::GetTaskRenderRect(unsigned task)
{
    // Compares by value across signed and unsigned, so a negative id can't match a huge unsigned
    // one.
    const auto row =
        std::ranges::find_if(m_list, [&](const Row& listed) { return std::cmp_equal(listed.task.id, task); });
    if (row == m_list.end())
        return {};
    // The row is brought into sight before its cell is taken, and the rectangle comes from the
    // same function that drawButtons uses, so the guide points at the button itself.
    const ListCell cell = m_list.PointOut(row->task.id, static_cast<int>(row - m_list.begin()));
    return goButtonOf(cell.rect, row->task);
}

// Drawing. Only the layout's list says how high a row is.

bool CTaskPage::canBeFinishedNow(const ListedTask& task)
{
    // Decides more than the offer: goButtonOf also reads it to make room for the second button.
    return task.type == kUnionTask && task.state == kAccepted;
}

RECTF CTaskPage::goButtonOf(const RECTF& row, const ListedTask& task)
{
    // Two buttons share the right side in a row that can be finished for gold. At a row height of
    // 150 this one covers 40.5 to 89.5 and the other -10.5 to 38.5, so a gap of 2 stays between
    // them at any height. Alone, it is 70 high with its middle at 0.3 of the row, here 10 to 80.
    const bool sharesRoom = canBeFinishedNow(task);
    return RectAt(row.right - 280,
                  row.top + (sharesRoom ? 0.5f * row.Height() - 34.5f : 0.3f * row.Height() - 35), 250,
                  sharesRoom ? 49 : 70);
}

RECTF CTaskPage::finishButtonOf(const RECTF& row)
{
    return RectAt(row.right - 280, row.top + 0.5f * row.Height() - 85.5f, 250, 49);
}

void CTaskPage::DrawOver()
{
    m_list.Draw([this](const Row& row, const ListCell& cell) { drawRow(row, cell.rect); });
    // Rendered after the rows, so these two lie over a row where it reaches beyond the list's
    // window.
    for (const unsigned id : {TOP, AREA}) {
        if (auto& control = Get<ga::ui::Control>(id); control.IsVisible())
            control.Render();
    }
}

void CTaskPage::drawRow(const Row& row, const RECTF& rect)
{
    const ListedTask& task = row.task;
    const float left = rect.left + 20;
    const float goalAt = rect.top + 0.65f * rect.Height();
    DrawPanel(rect, "StaticNormal", 16);
    drawButtons(task, rect);

    // Being a gift counts before the type, so a main task that is a gift is green as well.
    const unsigned titleColour = task.isGift ? 0xFF00FF00 : task.type == kMainTask ? 0xFFFAB810 : kBlueText;
    DrawText(task.title, left, rect.top + 0.8f * rect.Height() + 18 - TextHeight() / 2,
             {.colour = titleColour});
    DrawText(row.goal, left, goalAt, kLine);

    const TextStyle label = {.colour = 0xFFCCC3BA, .scale = 0.9f};
    // Worked out from the right edge, so that the label moves left as the numbers grow longer.
    const float labelAt = rect.right - 25 - TextWidth(row.progressLabel) - TextWidth(row.progress);
    DrawText(row.progressLabel, labelAt, goalAt, label);
    DrawText(row.progress, labelAt + TextWidth(row.progressLabel, label), goalAt,
             label.Coloured(task.progress < task.total ? 0xFFDF0000 : 0xFF00D200));

    DrawIcon(RectAt(rect.left, goalAt - 10, RectOf(TOP).Width(), 4), 14, 16);
    drawRewards(row, rect);
}

void CTaskPage::drawButtons(const ListedTask& task, const RECTF& rect)
{
    const RECTF go = goButtonOf(rect, task);
    // Being finished counts before being a gift: a finished gift task says kHandIn.
    const int caption = task.state == kFinished ? kHandIn : task.isGift ? kGift : kGo;
    // The action holds copies of the values and no reference to the row, because Refresh replaces
    // the rows.
    Button(go, kGoButton, GetStringByID(caption),
           [this, id = task.id, type = task.type, state = task.state] { goTo(id, type, state); });
    m_list.DrawShine(task.id, task.state == kFinished, go);
    if (!canBeFinishedNow(task))
        return;
    const RECTF finish = finishButtonOf(rect);
    // The button has no caption of its own, since its text has a coin in the middle. DrawRun
    // writes it on top, with the coin as high as the letters.
    Button(finish, kFinishButton, "", [this, id = task.id] { offerToFinish(id); });
    constexpr TextStyle kOffer = {.colour = kGoldText, .scale = 0.8f};
    constexpr float kOfferWidth = 150;
    const float coin = TextHeight(kOffer);
    DrawRun({{.text = m_finishOffer}, {.icon = 29, .size = {coin, coin}}, {.text = GetStringByID(kFinish)}},
            RectAt(finish.left, finish.top, kOfferWidth, finish.Height()), kOffer);
}

void CTaskPage::drawRewards(const Row& row, const RECTF& rect)
{
    DrawIcon(RectAt(rect.left + 20, rect.top + 0.05f * rect.Height(), 50, 85), 14, 14);
    const float size = RectOf(REWARD).Height();
    RECTF icon = RectAt(rect.left + 90, rect.top + 0.15f * rect.Height(), size, size);
    for (const Reward& reward : row.rewards) {
        // The frame goes first so that the icon lies on it. The test lets 0 through, as just -1
        // stands for none.
        if (reward.frame >= 0)
            DrawIcon(icon, 15, static_cast<unsigned>(reward.frame));
        DrawIcon(icon, reward.imageSet, reward.icon);
        const TextStyle style = {.colour = reward.colour, .scale = 0.7f};
        DrawText(reward.text, Centre(icon).x - TextWidth(reward.text, style) / 2, icon.top - TextHeight() + 5,
                 style);
        // With REWARD 60 high and 20 wide, the icons start 80 apart.
        icon = Moved(icon, size + RectOf(REWARD).Width(), 0);
    }
}

// What the buttons do

void CTaskPage::goTo(int task, int type, int state)
{
    m_list.ForgetGuide();
    if (RefuseWhileBusy())
        return Close();
    // A finished task of this kind isn't tracked or walked to; the bounty page takes over.
    if (type == kOtherHeldTask && state == kFinished) {
        Close();
        return OpenPage<CBountyMissionPage>();
    }
    // What is left open here is a finished task of another type, such as one of the union, which
    // goes on with the list still in view.
    if (type == kMainTask || type == kOtherHeldTask || state != kFinished)
        Close();
    CallPage(&CCustomsSelectPage::SetSeqAnimShowType, StageMark::TrackedTask);
    // The tracked task is set before the call that leads there, with the same task and state.
    GetTrackedTask().SetQuestNameByQuestId(task, state);
    TouchControlToTask(task, state);
}

void CTaskPage::offerToFinish(int task)
{
    m_list.ForgetGuide();
    // Player and gold are looked up when the answer comes, as both may have changed while the
    // question stood open. Gold equal to the price is enough, and the comparison holds even if the
    // two types differ in sign.
    AskToPay(formatText(kReallyFinish, m_finishPrice), m_finishPrice, [this, task] {
        CPlayer* player = GetMainPlayer();
        if (player && std::cmp_greater_equal(player->GetGold(), m_finishPrice))
            player->ReQuestFinishTaskNow(task);
        else
            TNotify(kNoGold);
    });
}
