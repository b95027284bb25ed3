/*
 * Shows a player's salary in one popup with four views: the rules, the records of past exchanges,
 * the commodities he can buy and the tasks that earn salary. The views share one layout and
 * m_view, which decides what controls show, what is drawn and which touches count. setView
 * switches between them, fills the lists and asks the server for news where a view needs it.
 * Refill turns the salary data held by the client into finished rows, so it has to run again when
 * records or tasks change, while stock and balances are read afresh at each drawing. Taps lead to
 * exchange and claim, which send a request, open a form or call a script.
 */
#include "Classes/screens/salary/salaryexchangepage.h"

#include <algorithm>
#include <ctime>
#include <iterator>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/salary.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/ui/text_ex.h"

// The name is enough, since goBack only asks for this screen as a Dialog.
class CSalaryHome;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Numbers of the controls in the layout. Their order matters: kViewControls shows and hides whole
// ranges of them, so a control added inside a range joins that range's view.
enum Id {
    PICTURE = 99,
    TITLE = 101,
    NOTHING = 102,
    RULES = 1002,
    RECORD_FRAME = 2000,
    FIRST_RECORD = 2001,
    RECORD_COST = 2002,
    RECORDS = 2003,
    RECORD_DATE_LABEL = 2004,
    RECORD_COST_LABEL = 2005,
    RECORD_STATE = 2006,
    RECORD_STATE_LABEL = 2007,
    OWNED_LABEL = 3000,
    OWNED = 3001,
    COMMODITIES = 3009,
    FIRST_COMMODITY = 3010,
    ICON = 3011,
    NAME = 3012,
    PRICE = 3013,
    EXCHANGE = 3014,
    STOCK = 3015,
    NOTE = 3020,
    TODAY_PART = 4000,
    TODAY = 4001,
    OWNED_NOW = 4002,
    EARNED = 4003,
    TO_RECORDS = 4004,
    TO_EXCHANGE = 4005,
    FIRST_TASK = 4010,
    TASK_NAME = 4011,
    TASK_GOAL = 4012,
    TASK_BONUS = 4013,
    TASK_PROGRESS = 4014,
    TASK_BUTTON = 4015,
    TASKS = 4020,
    COLUMN_STEP = 10000,
    ROW_STEP = 10001,
    TASK_STEP = 10002,
    CLOSE = 88888,
};

// Numbers of texts in the string table. Those with places for values are filled by formatText.
enum Text {
    kNoRecords = 14102,
    kRulesTitle = 122000,
    kRules = 122001,
    kRecordsTitle = 122010,
    kDateLabel = 122011,
    kCostLabel = 122012,
    kStateLabel = 122013,
    kExchangeTitle = 122020,
    kOwnedLabel = 122021,
    kAmount = 122022,
    kNote = 122028,
    kTodayPart = 122030,
    kOwned = 122031,
    kEarned = 122032,
    kProgress = 122033,
    kRecordCost = 122070,
    kFormTitle = 122072,
    kIsDone = 122090,
    kSoldOut = 122093,
    kPrice = 122097,
    kStock = 122100,
    kBonus = 122101,
    kLacksSalary = 123001,
    kFirstState = 123003,
};

// The controls of each view.
constexpr struct {
    SalaryExchangeStyle view;
    // Both ends are included. The ranges of different views must not overlap, since setView goes
    // through the rows in turn and a later one would hide what an earlier one has just shown.
    unsigned first, last;
} kViewControls[] = {
    {SalaryExchangeStyle::Rules, RULES, RULES},
    {SalaryExchangeStyle::Records, NOTHING, NOTHING},
    {SalaryExchangeStyle::Records, RECORD_FRAME, RECORD_STATE_LABEL},
    {SalaryExchangeStyle::Exchange, OWNED_LABEL, OWNED},
    {SalaryExchangeStyle::Exchange, COMMODITIES, STOCK},
    {SalaryExchangeStyle::Exchange, NOTE, NOTE},
    {SalaryExchangeStyle::Tasks, TODAY_PART, TO_EXCHANGE},
    {SalaryExchangeStyle::Tasks, FIRST_TASK, TASK_BUTTON},
    {SalaryExchangeStyle::Tasks, TASKS, TASKS},
};

constexpr Dress kDress[] = {dress::Picture(PICTURE, "interfacetexture/fanlibj2.jpg")};
constexpr TextStyle kText = {.colour = kWhite, .align = Align::Left, .level = Level::Lower};
constexpr unsigned kArt = 37;  // an image set
constexpr ButtonLook kExchangeButton = {.imageSet = kArt, .icon = 14};
constexpr ButtonLook kClaimButton = {.imageSet = kArt, .icon = 15};
constexpr ButtonLook kGoButton = {.imageSet = kArt, .icon = 16};
constexpr ButtonLook kDoneButton = {.imageSet = kArt, .icon = 17};

// With two columns this makes at most five rows.
constexpr size_t kMostCommodities = 10;
// A record's state counts from 1 and selects a text from kFirstState on.
constexpr int kStates = 2;
// While this activity is enabled, the tasks show a bonus line.
constexpr int kBonusActivity = 200020;

void drawCard(const RECTF& rect)
{
    DrawPanel(rect, "StaticNormal", kArt, 0x80FFFFFF);
}

}  // namespace

// With a parent, closing the page opens that parent again. With null, closing leads to the tasks
// view first.
void OpenSalaryExchangePage(SalaryExchangeStyle view, ga::ui::Dialog* parent)
{
    OpenPage<CSalaryExchangePage>(view, parent);
}

void CSalaryExchangePage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    Show({PICTURE, COLUMN_STEP, ROW_STEP, TASK_STEP}, false);  // they only mark places
    constexpr auto kEdge = ListShape::kToTheEdge;
    // Each list takes its first row from the FIRST_ control and the space to fill from the list
    // control. The two below also take their pitch from the hidden step controls, whose rectangles
    // still count.
    m_records.Place(RECORDS, FIRST_RECORD, {.rowsInSight = kEdge, .swing = kNoSwing});
    m_commodities.Place(COMMODITIES, FIRST_COMMODITY,
                        {.pitch = RectOf(ROW_STEP).Height(),
                         .columns = 2,
                         .columnPitch = RectOf(COLUMN_STEP).Width(),
                         .rowsInSight = kEdge,
                         .swing = kNoSwing});
    m_tasks.Place(TASKS, FIRST_TASK,
                  {.pitch = RectOf(TASK_STEP).Height(), .rowsInSight = kEdge, .swing = kNoSwing});
    Get<ga::ui::TextEx>(RULES).SetLineHeight(40);
    Get<ga::ui::TextEx>(RULES).SetText(GetStringByID(kRules));
    Get<ga::ui::TextEx>(NOTE).SetTextScale(0.8f);
    Get<ga::ui::TextEx>(NOTE).SetText(GetStringByID(kNote));
    OnClose(CLOSE, kNoSound, [this] { goBack(); });
}

void CSalaryExchangePage::Open(SalaryExchangeStyle view, ga::ui::Dialog* parent)
{
    // Before the popup begins, so that it appears with the right controls and rows.
    setView(view, parent);
    BeginPopup();
}

// Leads back one step. A view reached from the tasks has no parent, so closing it opens the tasks,
// now with the salary home as parent, and closing those opens the home.
void CSalaryExchangePage::goBack()
{
    Close();
    if (m_parent)
        m_parent->Open();
    else
        Open(SalaryExchangeStyle::Tasks, GetPageDialog<CSalaryHome>());
}

void CSalaryExchangePage::setView(SalaryExchangeStyle view, ga::ui::Dialog* parent)
{
    LetGo();
    m_view = view;
    m_parent = parent;
    for (const auto& controls : kViewControls) {
        for (unsigned id = controls.first; id <= controls.last; ++id)
            Show(id, controls.view == view);
    }
    // The tasks view has no title, as the day's figures stand at its top.
    Show(TITLE, view != SalaryExchangeStyle::Tasks);
    std::vector<Commodity> commodities = ListCommodities();
    // min keeps a short list as it is: 12 commodities become 10, but 4 stay 4 and aren't filled up
    // with blank ones.
    commodities.resize(std::min(commodities.size(), kMostCommodities));
    m_commodities.Set(std::move(commodities));
    // Shows at once what the client already holds. The requests below are sent afterwards, and
    // their answers aren't awaited here.
    Refill();
    m_records.Reset();
    m_commodities.Reset();
    m_tasks.Reset();

    if (view == SalaryExchangeStyle::Records) {
        Cmd::tagMsgSalaryRecords request;
        SendMsgToServer(Repeatable(request));
    } else if (view == SalaryExchangeStyle::Exchange) {
        Cmd::tagMsgSalaryGetInfo request;
        SendMsgToServer(Repeatable(request));
    }
    CToLuaScript* script = GetPublicScript();
    // Made once for each change of view, not at each drawing. Without the script or the activity
    // it is empty, and so the tasks have no bonus line.
    m_bonus = script && IsActivityEnabled(kBonusActivity)
                  ? formatText(kBonus, script->call("GetCommodityActivityScale"))
                  : "";
}

// Rebuilds the records and the tasks, whatever view is open. The commodities aren't touched, as
// setView lists them.
void CSalaryExchangePage::Refill()
{
    std::vector<Record> records;
    for (const Salary::Exchange& record : GetSalary().exchanges) {
        const Commodity commodity = GetCommodity(record.commodity);
        // Prices are kept in tenths: 125 shows as 12.5. Dividing by 10 instead of 10.0 would lose
        // the fraction.
        records.push_back({DateText(record.time),
                           formatText(kRecordCost, commodity.price / 10.0, commodity.name), record.state});
    }
    m_records.Set(std::move(records));

    std::vector<Task> tasks;
    const zConfigTable* table = GetTaskTable();
    for (const SalaryTask& task : GetSalary().tasks) {
        // Without the task table there is nothing to name a task with, so the list stays empty.
        // Name and goal are kept as text numbers, while the progress is already a finished text.
        if (task.isShown && table)
            tasks.push_back(
                {task.id, task.state, table->cellToInt32(task.id, "TNAME"),
                 table->cellToInt32(task.id, "TDESTDESC"),
                 formatText(kProgress, task.progress, table->cellToInt32(task.id, "TASKALLTIME"))});
    }
    m_tasks.Set(std::move(tasks), &Task::id);
}

// What he can do

void CSalaryExchangePage::exchange(int id)
{
    if (!GetSalaryTable())
        return;
    const Commodity commodity = GetCommodity(id);
    LetNextTapCount(ButNoDoubleTap);
    // Compares raw tenths on both sides. It comes before the stock check, so a player who lacks
    // salary hears of that first, even when the commodity is sold out.
    if (!MayPay(Me().GetSalary(), commodity.price, [] { TNotify(kLacksSalary); }))
        return;
    // These are ordered with one request, without a form or a look at the stock.
    if (commodity.type == Commodity::kAtOnce) {
        Cmd::tagMsgSalaryGetCDKey request;
        // The message has one byte for the commodity, so such ids must stay within 0 to 255.
        request.commodity = static_cast<uint8_t>(id);
        SendMsgToServer(request);
    } else if (GetSalary().StockOf(id).left == 0) {
        TNotify(kSoldOut);
    } else if (CSalaryMsg* form = GetPage<CSalaryMsg>(); form && !HasToWaitForSale()) {
        form->Open(SalaryMsgStyle::Form, GetStringByID(kFormTitle), "", id);
    }
}

void CSalaryExchangePage::claim(int taskId)
{
    // Looks the task up in the current data by its id, because the row that was tapped may be
    // older than the latest news. A task that has gone meanwhile is ignored.
    const std::vector<SalaryTask>& tasks = GetSalary().tasks;
    const auto task = std::ranges::find(tasks, taskId, &SalaryTask::id);
    const zConfigTable* table = GetTaskTable();
    if (task == tasks.end() || !table)
        return;
    // One button serves two ends: a finished task is handed in by script, and another one calls
    // the function that its table row names, if the task is still under way.
    if (task->state == taskItem::kFinished)
        Me().ExcuteScriptFunction("s_shelloutquest", taskId);
    else
        callIn(GetCommonPageScript(), table->cell(taskId, "TOUCHLUAFUNCTION"));
}

// Finds the task whose button lies under the point, or null. The pointer goes into m_tasks and is
// good only until the next Refill, which is why TouchBegan keeps the id instead.
const CSalaryExchangePage::Task* CSalaryExchangePage::taskAt(POINTF point) const
{
    // Rows that are scrolled out of sight still have cells, so a point outside the list's area
    // must be turned away first.
    if (m_view != SalaryExchangeStyle::Tasks || !PtInRectF(&m_tasks.GetArea(), point))
        return nullptr;
    for (int row = 0; row < std::ssize(m_tasks); ++row) {
        if (const RECTF button = m_tasks.GetCell(row)[TASK_BUTTON]; PtInRectF(&button, point))
            return &m_tasks[row];
    }
    return nullptr;
}

bool CSalaryExchangePage::TouchBegan(const platform::Touch& touch)
{
    const Task* task = taskAt(touch.current);
    // 0 stands for no task, so task ids must not be 0. A task that was already handed in when
    // pressed counts as none, and releasing it says nothing.
    m_pressedTask = task && task->state != taskItem::kHandedIn ? task->id : 0;
    return Page::TouchBegan(touch);
}

// Tells the player that a task is done when it was handed in between press and release. For
// example, he presses the button of a finished task, the news turns it to kHandedIn, and on
// release the id still matches but the state has changed.
bool CSalaryExchangePage::TouchEnded(const platform::Touch& touch)
{
    // When the news comes under his finger, the list has let go of it.
    if (const Task* task = taskAt(touch.current);
        task && task->id == m_pressedTask && task->state == taskItem::kHandedIn)
        TNotify(kIsDone);
    return Page::TouchEnded(touch);
}

// Drawing

void CSalaryExchangePage::DrawGround()
{
    switch (m_view) {
        case SalaryExchangeStyle::Rules:
            // The rules themselves are a control that Build has filled, so only the title is left
            // to draw.
            return drawTitle();
        case SalaryExchangeStyle::Records:
            return drawRecords();
        case SalaryExchangeStyle::Exchange:
            return drawCommodities();
        case SalaryExchangeStyle::Tasks:
            return drawTasks();
    }
}

// Layouts place it by the width that it would have at its usual size.
void CSalaryExchangePage::drawTitle()
{
    // The tasks would fall to the exchange title here, but drawTasks doesn't call this.
    const int id = m_view == SalaryExchangeStyle::Rules     ? kRulesTitle
                   : m_view == SalaryExchangeStyle::Records ? kRecordsTitle
                                                            : kExchangeTitle;
    const std::string_view title = GetStringByID(id);
    const RECTF& place = RectOf(TITLE);
    // With a centre at 400 and a usual width of 100, the text starts at 350, although it is drawn
    // at twice the size.
    DrawText(title, Centre(place).x - TextWidth(title) / 2, place.top + TextHeight() / 2, kText.Scaled(2));
}

void CSalaryExchangePage::drawRecords()
{
    drawTitle();
    drawCard(RectOf(RECORD_FRAME));
    DrawText(kDateLabel, RectOf(RECORD_DATE_LABEL), kText);
    DrawText(kCostLabel, RectOf(RECORD_COST_LABEL), kText);
    DrawText(kStateLabel, RectOf(RECORD_STATE_LABEL), kText);
    if (m_records.empty())
        DrawText(kNoRecords, RectOf(NOTHING), {.colour = kWhite});
    m_records.Draw([](const Record& record, const ListCell& row) {
        DrawText(record.date, row.rect, kText);
        DrawText(record.commodity, row.InColumn(RECORD_COST), kText);
        // State 1 gives text 123003 and state 2 gives 123004. Any other state leaves the column
        // blank, as its number would lead to an unrelated text.
        if (record.state >= 1 && record.state <= kStates)
            DrawText(kFirstState + record.state - 1, row.InColumn(RECORD_STATE), kText);
    });
}

void CSalaryExchangePage::drawCommodities()
{
    drawTitle();
    DrawText(kOwnedLabel, RectOf(OWNED_LABEL), kText.Scaled(1.1f));
    DrawText(formatText(kAmount, Me().GetSalary() / 10.0), RectOf(OWNED), kText.Scaled(1.1f));
    m_commodities.Draw([this](const Commodity& commodity, const ListCell& cell) {
        drawCard(cell.rect);
        DrawIcon(cell[ICON], commodity.imageSet, commodity.icon);
        DrawText(commodity.name, cell[NAME], kText);
        DrawText(formatText(kPrice, commodity.price / 10.0), cell[PRICE], kText);
        // Read at each drawing, so new stock shows without a Refill.
        if (commodity.type == Commodity::kCounted)
            DrawText(formatText(kStock, GetSalary().StockOf(commodity.id).left), cell[STOCK],
                     kText.Scaled(0.9f));
        // Takes the id by value, so the action doesn't hold on to a row that a new list would
        // replace.
        Button(cell[EXCHANGE], kExchangeButton, "", [this, id = commodity.id] { exchange(id); });
    });
}

void CSalaryExchangePage::drawFigures()
{
    const CPlayer& player = Me();
    const auto tell = [&](int text, double amount, unsigned id, float scale) {
        DrawText(formatText(text, amount), RectOf(id), kText.Scaled(scale));
    };
    // The share is kept in hundredths, unlike the amounts below in tenths: 150 gives 1.5 here, but
    // 15.0 there.
    tell(kTodayPart, player.GetVarInt("DAY_ADD_SALARY_PER") / 100.0, TODAY_PART, 0.7f);
    tell(kAmount, player.GetVarInt("DAY_ADD_SALARY") / 10.0, TODAY, 2);
    tell(kOwned, player.GetSalary() / 10.0, OWNED_NOW, 0.8f);
    tell(kEarned, player.GetHisSalary() / 10.0, EARNED, 0.8f);
}

void CSalaryExchangePage::drawTasks()
{
    drawFigures();
    // Makes the action of a button that changes the view while the popup stays open. The null
    // parent is what makes goBack return to the tasks.
    const auto leadTo = [this](SalaryExchangeStyle view) { return [this, view] { setView(view, nullptr); }; };
    Button(RectOf(TO_RECORDS), {.imageSet = kArt, .icon = 7}, "", leadTo(SalaryExchangeStyle::Records));
    Button(RectOf(TO_EXCHANGE), {.imageSet = kArt, .icon = 8}, "", leadTo(SalaryExchangeStyle::Exchange));
    m_tasks.Draw([this](const Task& task, const ListCell& row) {
        drawCard(row.rect);
        DrawText(task.name, row[TASK_NAME], kText.Scaled(1.1f));
        DrawText(task.goal, row[TASK_GOAL], kText.Scaled(0.9f));
        DrawText(m_bonus, row[TASK_BONUS], kText);
        DrawText(task.progress, row[TASK_PROGRESS], kText.Scaled(0.8f));
        const RECTF button = row[TASK_BUTTON];
        const bool isFinished = task.state == taskItem::kFinished;
        // Drawn without an action, so a tap on it can't claim again.
        if (task.state == taskItem::kHandedIn)
            DrawButton(button, kDoneButton, ButtonState::Normal);
        else
            Button(button, isFinished ? kClaimButton : kGoButton, "", [this, id = task.id] { claim(id); });
        // After the button, so that the shine lies over it.
        if (isFinished)
            m_shine.Draw(button);
    });
}
