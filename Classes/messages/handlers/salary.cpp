// The salary: its tasks, and what it is exchanged for.
#include "Classes/world/rules/tasks/salary.h"

#include "Classes/data/data_tables.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/salary.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/salary/salaryexchangepage.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Keeps the player's salary data as the server tells it and reports how an exchange ended. Three
// handlers replace parts of the shared GetSalary(), clearing each list before they fill it, so a
// message always stands for the whole list. Tasks and exchanges then refill the exchange page,
// while stock and winners are only stored. HandleSalaryExchange stores nothing: it picks a short
// notice or a message window by the result, with name and price from the salary table. Prices are
// kept in tenths and divided by 10 for display.
enum Text {
    kTitle = 122072,
    kGotCode = 122091,
    kExchanged = 122092,
    kSoldOut = 122093,
    kRefused = 122094,
    kLacksSalary = 122095,
    kGot = 122096,
};

void showLists()
{
    CallPage(&CSalaryExchangePage::Refill);
}

void showMessage(SalaryMsgStyle style, const std::string& text)
{
    OpenPage<CSalaryMsg>(style, GetStringByID(kTitle), text);
}

void HandleSalaryTask(const Cmd::tagMsgSalaryTasks& list, const RecordReader& msg)
{
    std::vector<SalaryTask>& tasks = GetSalary().tasks;
    tasks.clear();
    for (const auto& task : msg.entries<Cmd::tagMsgSalaryTasks::Task>(sizeof list, list.count))
        tasks.push_back({task.id, task.progress, task.state, task.order, task.isShown != 0});
    // Sorted after the last task is in and before the page reads the list.
    SortSalaryTasks(tasks);
    showLists();
}

void HandleSalaryRecord(const Cmd::tagMsgSalaryRecords& list, const RecordReader& msg)
{
    std::vector<Salary::Exchange>& exchanges = GetSalary().exchanges;
    exchanges.clear();
    for (const auto& record : msg.entries<Cmd::tagMsgSalaryRecords::Record>(sizeof list, list.count))
        exchanges.push_back({record.commodity, record.state, record.time});
    showLists();
}

void HandleSalaryInfo(const Cmd::tagMsgSalaryGetInfo& info, const RecordReader& msg)
{
    Salary& salary = GetSalary();
    salary.stock.clear();
    // The stock is keyed by id, so a commodity that comes twice keeps its last numbers.
    for (const auto& commodity : info.commodities)
        salary.stock[commodity.id] = {commodity.exchanged, commodity.left};
    salary.winners.clear();
    // The log follows the fixed record. Each winner keeps the commodity's name, looked up now, and
    // not its id.
    for (const auto& entry : msg.entries<Cmd::tagMsgSalaryGetInfo::LogEntry>(sizeof info, info.logCount))
        salary.winners.push_back({std::string(Cmd::text(entry.name)), GetCommodity(entry.commodity).name});
}

// Its texts can be worth money: they are shown, and kept nowhere.
void HandleSalaryExchange(const Cmd::tagMsgSalaryGetCDKey& answer)
{
    const zConfigTable* table = GetSalaryTable();
    // Without a table the price is 0 and the name empty, so the branches below that would show
    // them check the table first.
    const unsigned price = table ? table->cellToUInt32(answer.commodity, "salary") : 0;
    const char* name = table ? GetStringByID(table->cellToInt32(answer.commodity, "nameID2")) : "";
    // These two texts need neither name nor price and are shown even without a table.
    if (answer.result == answer.kSoldOut || answer.result == answer.kRefused) {
        TNotify(answer.result == answer.kSoldOut ? kSoldOut : kRefused);
    } else if (answer.result == answer.kExchanged) {
        if (!table)
            TNotify(kExchanged);
        else if (table->cellToInt32(answer.commodity, "type") == Commodity::kCounted)
            showMessage(SalaryMsgStyle::Notice,
                        formatText(kGotCode, Cmd::text(answer.option), name, Cmd::text(answer.phone)));
        else
            showMessage(SalaryMsgStyle::Notice, formatText(kGot, price / 10.0, name));
    } else if (answer.result == answer.kLacksSalary && table) {
        // Without a main player nothing counts as owned, and the whole price is shown as lacking.
        const unsigned owned = GetMainPlayer() ? GetMainPlayer()->GetSalary() : 0;
        // Both numbers are unsigned, so a plain difference would wrap around if the player owns
        // more by now. A price of 120 with 75 owned shows 4.5; with 200 owned it shows 0.
        showMessage(SalaryMsgStyle::LeadsToTasks,
                    formatText(kLacksSalary, (price > owned ? price - owned : 0) / 10.0, name));
    }
}

}  // namespace

// The way in for the four handlers above.
void addSalaryMessages(MessageTables& tables)
{
    tables.on(HandleSalaryTask, "");
    tables.on(HandleSalaryRecord, "");
    tables.on(HandleSalaryInfo, "");
    tables.on(HandleSalaryExchange, "", &Cmd::tagMsgSalaryGetCDKey::commodity);
}
