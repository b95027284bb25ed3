/*
 * Shows the tasks and the special sale of one chosen day, and lets the player hand in, go to a
 * task or buy. All entries sit in m_tasks; refresh derives the visible list and m_sale from them
 * for the chosen day and kind, so whatever changes the entries or the choice has to end with it.
 * Taps send requests without touching the stored states, which change through SetAllTasks,
 * SetTaskState and SetCurSaleGoodsState. The drawing methods then pick buttons and marks from
 * those states.
 */
#include "Classes/screens/tasks/sevendaysgiftpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/offers.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Marks are found by adding an index to the first id, so 46 to 52 belong to the seven days and 53
// to 56 to the four kinds. Keep both runs unbroken.
enum Id : unsigned {
    FIRST_PICTURE = 2,
    CLOSE = 3,
    PANEL = 14,
    ROW = 15,
    TAKE = 17,
    TEXT = 18,
    FIRST_REWARD = 19,
    SECOND_REWARD = 20,
    PITCH = 21,  // as far below the text as the next row's text
    AREA = 22,
    REWARD_COUNT = 23,
    SECOND_PICTURE = 24,
    DAYS_OLD = 25,
    TASKS_LEFT = 26,
    SALE_FRAME = 27,
    SALE_GOODS = 28,
    SALE_NAME = 29,
    SALE_OLD_PRICE = 30,
    SALE_PRICE = 31,
    SALE_BUY = 32,
    SALE_CELL = 33,
    SALE_PICTURE = 43,
    FOURTH_PICTURE = 44,
    SALE_COUNT = 45,
    FIRST_DAY_MARK = 46,
    FIRST_KIND_MARK = 53,
    SALE_CROSSED_OUT = 57,
    EMBLEM = 59,
    GREAT_REWARD = 100,
};
// In the order of the days, since the ids themselves do not follow it: day 1 is 8, day 3 is 4.
constexpr std::array<unsigned, CSevenDaysGiftPage::kDays> kDayTabs = {8, 9, 4, 5, 6, 7, 16};

enum Text {
    kNoGold = 65106,
    kGo = 10162,
    kProgress = 10166,
    kHandIn = 10171,
    kNotYet = 10150,
    kUsualCount = 10512,
    kIsOver = 30680,
    kSaleIsOver = 30704,
    kNoMoney = 120200,
    kFirstKind = 122060,
    kOldGoldPrice = 122065,
    kOldMoneyPrice = 122066,
    kGoldPrice = 122067,
    kMoneyPrice = 122068,
    kBuy = 122069,
    kSaleIsClosed = 122074,
};

constexpr int kCountedTask = 290075;
constexpr const char* kGreatReward = "lanse_zhenji";
constexpr unsigned kDay = 86400;

constexpr TextStyle kBigNumber = {.colour = 0xFFFFFDE0, .scale = 2, .outline = kBlack, .foot = 0xFFFF9600};

constexpr Dress kDress[] = {
    dress::Picture(FIRST_PICTURE, "interfacetexture/chengzhangzhushou01.jpg"),
    dress::Picture(SECOND_PICTURE, "interfacetexture/chengzhangzhushou02.jpg"),
    dress::Icon(EMBLEM, 38, 11),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Picture(FOURTH_PICTURE, "interfacetexture/chengzhangzhushou04.png"),
};

constexpr Purse kPurse = {.cells = {{{Coin::Gold, 39, 40, 41, 42}, {Coin::Money, 36, 35, 37, 38}}},
                          .scale = 1,
                          .sound = kButtonSound};

unsigned createdAt()
{
    return static_cast<unsigned>(Me().GetVarInt("TEMP_ROLE_CREATE_TIME"));
}

// Full days since the role was made, the running one included.
unsigned daysOld()
{
    // Counts periods of 24 hours from the very second of creation: 100,000 seconds later gives 1 +
    // 1 = 2.
    return (GetServerClock().calendar() - createdAt()) / kDay + 1;
}

bool isClosed(int state)
{
    return state == CSevenDaysGiftPage::kClosed || state == CSevenDaysGiftPage::kClosedToo;
}

// A glass in the corner of goods that one can look into.
void drawGlass(const RECTF& goods)
{
    constexpr float kSize = 30;
    DrawIcon(RectAt(goods.right - kSize, goods.top, kSize, kSize), 0, 41);
}

// Whether there is somewhere to go for it.
bool CheckTask(int id)
{
    // A row that names a script function leaves the answer to the script, and only a result of 1
    // counts as yes. Other rows need a region to go to.
    const TaskRow task{id};
    if (*task.text("TOUCHLUAFUNCTION"))
        return Me().ExcuteScriptFunction("s_checkSevenDayGiftTask", id) == 1;
    return task.number("TDESTREGIONID") > 0;
}

}  // namespace

void CSevenDaysGiftPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    m_purse.Place(kPurse);
    m_list.Place(AREA, ROW,
                 {.pitch = RectOf(TEXT).bottom - RectOf(PITCH).bottom, .rowsInSight = ListShape::kToTheEdge});
    // Tabs count from 0 and kinds from 1, hence the tab + 1 here and the kind - 1 in choose.
    m_kinds.Place({{13, kFirstKind}, {10, kFirstKind + 1}, {11, kFirstKind + 2}, {12, kFirstKind + 3}},
                  [this](int tab) { choose(m_day, tab + 1); }, {.text = {.colour = kBlueText}, .drop = 5});
    OnClose(CLOSE);
}

void CSevenDaysGiftPage::Open()
{
    // Opening again while the page is up must not throw away the day he has chosen. The creation
    // time is read from the player, so there has to be one.
    if (IsVisible() || !GetMainPlayer())
        return;
    // Counts the day limits of the clock that were passed, unlike daysOld. A role made at second
    // 86,000 and opened at 87,000 gives 1 - 0 = 1 and so starts on day 2, while daysOld still says
    // 1. From the seventh day on, the last tab is chosen.
    const unsigned day = GetServerClock().calendar() / kDay - createdAt() / kDay;
    choose(static_cast<int>(std::min(day, kDays - 1u)) + 1, 1);
    BeginPopup();
}

void CSevenDaysGiftPage::Close()
{
    Page::Close();
    // The entries go with the page, so SetAllTasks has to bring them again before a later opening
    // has anything to list. What he has seen and where he went stay.
    m_tasks.clear();
    refresh();
}

void CSevenDaysGiftPage::ForgetRole()
{
    Close();
    // These two outlive Close, so they have to be reset here, or the next role would inherit them.
    m_isSaleSeen = {};
    m_currentTask = 0;
}

// What the days offer

void CSevenDaysGiftPage::SetAllTasks(std::vector<tagTask> tasks)
{
    m_tasks = std::move(tasks);
    // Days and kinds serve as array indices later, in m_isSaleSeen and in drawMarks, so entries
    // outside 1 to 7 or 1 to 4 must not stay.
    std::erase_if(m_tasks, [](const tagTask& task) {
        return task.day < 1 || task.day > kDays || task.kind < 1 || task.kind > kSale;
    });
    refresh();
}

void CSevenDaysGiftPage::choose(int day, int kind)
{
    m_day = day;
    m_kinds.SetChosen(kind - 1);
    m_list.Reset();
    // Looking at the sale is enough to put out its mark, whether he buys or not.
    if (kind == kSale)
        m_isSaleSeen[day - 1] = true;
    refresh();
}

void CSevenDaysGiftPage::refresh()
{
    const int kind = m_kinds.GetChosen() + 1;
    std::vector<tagTask> shown;
    // The sale is read for the chosen day whichever kind is open, and the first sale entry of that
    // day wins. A day without one leaves m_sale empty, which buySale and drawSale check.
    m_sale.reset();
    for (const tagTask& task : m_tasks) {
        if (task.day != m_day)
            continue;
        if (task.kind == kSale && !m_sale)
            m_sale = readSale(task);
        else if (task.kind == kind)
            shown.push_back(task);
    }
    // Finished tasks come first, as false sorts before true, and the rest follow by rising state:
    // 4, 1, 2, 7 become 2, 1, 4, 7. A stable sort keeps the order of arrival among equals.
    std::ranges::stable_sort(
        shown, {}, [](const tagTask& task) { return std::pair(task.state != kFinished, task.state); });
    m_list.Set(std::move(shown), &tagTask::task);
}

CSevenDaysGiftPage::tagSaleGoods CSevenDaysGiftPage::readSale(const tagTask& entry)
{
    constexpr int kForGold = 1;
    tagSaleGoods sale = {.state = entry.state, .row = entry.row};
    const zConfigTable* table = GetSevenDaysGiftTable();
    const std::vector<Goods> goods =
        table ? ParseGoods(table->cell(entry.row, "goodsname")) : std::vector<Goods>();
    // Goods can only have come from the table, so beyond this point the table is there. A sale
    // without goods keeps its state and row, but drawSale shows nothing of it.
    if (goods.empty())
        return sale;
    sale.goods = goods.front();
    sale.isForGold = table->cellToInt32(entry.row, "paytype") == kForGold;
    sale.price = table->cellToInt32(entry.row, "price");
    sale.costPrice = table->cellToInt32(entry.row, "costprice");
    return sale;
}

void CSevenDaysGiftPage::SetTaskState(int id, int progress, int state)
{
    for (tagTask& task : m_tasks) {
        // Sales are left out here because they are told apart by their row, in
        // SetCurSaleGoodsState. An unknown id changes nothing.
        if (task.task == id && task.kind != kSale) {
            task.progress = progress;
            task.state = state;
        }
    }
    refresh();
}

void CSevenDaysGiftPage::SetCurSaleGoodsState(int row, int state)
{
    for (tagTask& task : m_tasks) {
        if (task.row == row && task.kind == kSale)
            task.state = state;
    }
    refresh();
}

void CSevenDaysGiftPage::goToTask(int task)
{
    if (!CheckTask(task))
        return;
    // Close empties m_tasks, but the id was passed by value and still holds for the call after it.
    m_currentTask = task;
    Close();
    Me().GoToTask(task, taskItem::kAccepted);
}

void CSevenDaysGiftPage::buySale()
{
    if (!m_sale)
        return;
    // Too little gold leads to a question that can open the mall; too little money only to a
    // message.
    const auto lacks = [this] {
        if (m_sale->isForGold)
            Ask(kNoGold, [] { OpenCShoppingMallPage(0); });
        else
            Tell(kNoMoney);
    };
    // What he pays is costPrice; price is the old one that is shown crossed out.
    if (!MayPay(m_sale->isForGold ? Me().GetGold() : Me().GetMoney(), m_sale->costPrice, lacks))
        return;
    Cmd::tagBuySevenDaysGoods request;
    // The sale stays running on the page until SetCurSaleGoodsState reports otherwise.
    request.row = m_sale->row;
    SendMsgToServer(request);
}

// Drawing

void CSevenDaysGiftPage::DrawGround()
{
    m_purse.Draw();
    for (int i = 0; i < kDays; ++i) {
        const RECTF& tab = RectOf(kDayTabs[i]);
        const bool isChosen = i + 1 == m_day;
        DrawIcon(tab, 57, 15 + static_cast<unsigned>(i), isChosen ? kWhite : 0xFFA0A0A0);
        // A tap on another day starts at its first kind, and a tap on the chosen day keeps the
        // kind that is open.
        Touchable(
            tab,
            [this, i] {
                if (i + 1 != m_day)
                    choose(i + 1, 1);
            },
            Fires::OnTap, kButtonSound);
    }
    m_kinds.Draw();

    DrawText(std::to_string(daysOld()), RectOf(DAYS_OLD), kBigNumber);
    // What is left of this one task: a goal of 20 with 5 done shows 15. Without the task there is
    // no number.
    if (const taskItem* counted = Me().GetTask(kCountedTask))
        DrawText(std::to_string(counted->maxProgress - counted->progress), RectOf(TASKS_LEFT), kBigNumber);
    DrawGoodsWithTip(*this, Goods(kGreatReward), RectOf(GREAT_REWARD),
                     {.frame = Framed::Never, .tipSound = kButtonSound});
    drawGlass(RectOf(GREAT_REWARD));

    if (m_kinds.GetChosen() + 1 == kSale)
        drawSale();
    else
        m_list.Draw([this](const tagTask& task, const ListCell& row) { drawTask(task, row); });
    drawMarks();
}

void CSevenDaysGiftPage::drawTask(const tagTask& task, const ListCell& row)
{
    DrawPanel(row.rect, "StaticNormal4", 16);
    const RECTF text = row[TEXT];
    DrawText(formatText(kProgress, GetStringByID(task.text), task.progress, task.goal), text.left, text.top,
             {.colour = 0xFFFF9A07});
    DrawIcon(RectAt(row.rect.left, text.top - 7, row.rect.Width(), 4), 14, 16);

    // The layout places only the first two rewards; their distance sets the rest. If they are 60
    // apart, the third is moved by 120.
    const float step = RectOf(SECOND_REWARD).left - RectOf(FIRST_REWARD).left;
    for (int i = 0; i < std::ssize(task.rewards); ++i) {
        const Goods& goods = task.rewards[i];
        const RECTF cell = Moved(row[FIRST_REWARD], static_cast<float>(i) * step, 0);
        DrawGoodsWithTip(*this, goods, cell, {.count = CountStyle::None, .tipSound = kButtonSound});
        if (goods.flag)
            drawGlass(cell);
        constexpr TextStyle style = {.colour = 0xFFCCC3BA, .scale = 0.7f, .outline = 0x7F000000};
        const std::string count = formatText(kUsualCount, goods.count);
        const RECTF end = row[REWARD_COUNT];
        // The left edge of REWARD_COUNT is where the text has to end, so its width is taken off.
        DrawText(count, end.left + static_cast<float>(i) * step - TextWidth(count, style), end.top, style);
    }
    drawTaskButton(task, row[TAKE]);
}

void CSevenDaysGiftPage::drawTaskButton(const tagTask& task, const RECTF& rect)
{
    constexpr ButtonLook kNotYetLook = {.icon = 85, .offIcon = 85, .text = kWideButton.text};
    // The actions hold a copy of the id, not the task, because refresh can replace the list before
    // a tap arrives. A state that none of the branches names, kBought among them, ends in the last
    // one and gets a dead button.
    if (task.state == kFinished) {
        Button(rect, kWideButton, GetStringByID(kHandIn),
               [id = task.task] { TouchControlToTask(id, taskItem::kFinished); });
        m_light.Draw(rect);
    } else if (task.state == kRunning) {
        Button(rect, kWideButton, GetStringByID(kGo), [this, id = task.task] { goToTask(id); });
    } else if (isClosed(task.state)) {
        DrawButton(rect, kWideButton, ButtonState::Off, GetStringByID(kIsOver));
    } else {
        DrawButton(rect, kNotYetLook, ButtonState::Off, GetStringByID(kNotYet));
    }
}

void CSevenDaysGiftPage::drawSale()
{
    // readSale can return a sale without goods when the table or its cell gives none.
    if (!m_sale || !m_sale->goods)
        return;
    DrawPicture(RectOf(SALE_PICTURE), m_picture.Get());
    DrawIcon(RectOf(SALE_FRAME), 38, 0);
    DrawIcon(RectOf(SALE_CELL), 0, 83);
    DrawGoodsWithTip(*this, m_sale->goods, RectOf(SALE_GOODS),
                     {.count = CountStyle::None, .tipSound = kButtonSound});
    DrawText(formatText(kUsualCount, m_sale->goods.count), RectOf(SALE_COUNT),
             {.colour = 0xFFCCC3BA, .scale = 0.7f, .align = Align::Right, .outline = 0x7F000000});
    DrawText(m_sale->goods.GetName(), RectOf(SALE_NAME),
             {.colour = 0xFFFFF7E0, .outline = 0xFF572D18, .foot = 0xFFEDB714});

    const float scale = m_sale->isForGold ? 1 : 0.9f;
    DrawText(formatText(m_sale->isForGold ? kOldGoldPrice : kOldMoneyPrice, m_sale->price),
             RectOf(SALE_OLD_PRICE), {.colour = 0xFFCCC3BA, .scale = scale});
    // Drawn after the old price so that the line lies over it.
    DrawIcon(RectOf(SALE_CROSSED_OUT), 4, 5, 0xFF6A6A6A);
    DrawText(formatText(m_sale->isForGold ? kGoldPrice : kMoneyPrice, m_sale->costPrice), RectOf(SALE_PRICE),
             {.colour = kBlueText, .scale = scale});
    drawSaleButton(RectOf(SALE_BUY));
}

void CSevenDaysGiftPage::drawSaleButton(const RECTF& rect)
{
    constexpr ButtonLook kEarlyLook = {.icon = 109, .text = kWideButton.text};
    // Three cases in order: a sale that no longer runs, one whose day is still to come, and one he
    // can buy now. On his third day the sale of day 4 can be looked at but not bought. The
    // comparison is the mixed-sign one because daysOld is unsigned and m_day is not.
    if (m_sale->state != kRunning) {
        DrawButton(rect, kWideButton, ButtonState::Off,
                   GetStringByID(isClosed(m_sale->state) ? kSaleIsClosed : kSaleIsOver));
    } else if (std::cmp_less(daysOld(), m_day)) {
        DrawButton(rect, kEarlyLook, ButtonState::Off, GetStringByID(kBuy));
    } else {
        Button(rect, kWideButton, GetStringByID(kBuy), [this] { buySale(); });
        m_light.Draw(rect);
    }
}

bool CSevenDaysGiftPage::wantsAttention(const tagTask& task) const
{
    // A running sale asks for attention until its tab has been opened once, a task as long as its
    // reward waits to be handed in.
    return task.kind == kSale ? task.state == kRunning && !m_isSaleSeen[task.day - 1]
                              : task.state == kFinished;
}

void CSevenDaysGiftPage::drawMarks()
{
    const auto today = static_cast<int>(std::min(daysOld(), kDays + 1u));
    // One entry is enough to light a mark, so the results are joined with or. Days to come stay
    // dark: on day 3 a finished task of day 4 lights no day tab.
    std::array<bool, kDays> days = {};
    std::array<bool, kSale> kinds = {};
    for (const tagTask& task : m_tasks) {
        if (!wantsAttention(task))
            continue;
        days[task.day - 1] |= task.day <= today;
        kinds[task.kind - 1] |= task.day == m_day && task.day < today;
    }
    for (int i = 0; i < kDays; ++i) {
        if (days[i])
            m_dayMarks[i].Draw(RectOf(FIRST_DAY_MARK + static_cast<unsigned>(i)));
    }
    for (int i = 0; i < kSale; ++i) {
        if (kinds[i])
            m_kindMarks[i].Draw(RectOf(FIRST_KIND_MARK + static_cast<unsigned>(i)));
    }
}
