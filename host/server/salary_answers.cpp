// The salary: its tasks, and what it is exchanged for.
#include "host/server/salary_answers.h"

#include <strings.h>

#include <algorithm>
#include <ranges>

#include "Classes/net/records/salary.h"
#include "Classes/world/player/player_records.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"

namespace host {

namespace {

// Its rows go by the commodity's number; type, salary, goods and count are read from it.
constexpr const char* kOffice = "data/salary.csv";
constexpr int kSalaryOfTask = 50;  // tenths
constexpr uint32_t kStockAtFirst = 20;
constexpr uint8_t kHandedOut = 1, kOnItsWay = 2;  // states of an exchange

bool comesByCode(Player& player, int commodity)
{
    constexpr int kByCode = 2;
    return player.realm.table(kOffice).cellToInt32(commodity, "type") == kByCode;
}

// Of one of the role's exchanges, counted from 1.
std::string codeOf(size_t exchange)
{
    // The first exchange gives the number 4096 + 7 = 4103, the second 4110. The code is not stored
    // but worked out from the position, so exchanges may only be appended: removing one would
    // change the codes of those after it.
    return "LANTERN-" + std::to_string(4096 + 7 * exchange);
}

void sendInfo(Player& player)
{
    // These log entries are fixed and go out the same to every player, whatever has been
    // exchanged.
    constexpr struct {
        uint8_t commodity;
        const char* name;
    } kWinners[] = {{4, "柳如烟"}, {6, "燕小七"}, {1, "白芷"}, {7, "陆青崖"}, {2, "顾长明"}};

    Cmd::tagMsgSalaryGetInfo info;
    for (size_t i = 0; i < std::size(info.commodities); ++i) {
        // Commodities are numbered from 1, so index 0 describes commodity 1.
        const int id = static_cast<int>(i) + 1;
        const auto exchanged =
            static_cast<uint32_t>(std::ranges::count(player.role.exchanges, id, &Role::Exchange::commodity));
        info.commodities[i].id = static_cast<uint8_t>(id);
        info.commodities[i].exchanged = exchanged;
        // The subtraction is unsigned, so the count is capped first: after 23 exchanges 20 - 20
        // leaves 0 instead of wrapping to a huge number.
        info.commodities[i].left = kStockAtFirst - std::min(exchanged, kStockAtFirst);
    }
    // The count must agree with the number of entries added after the fixed part.
    info.logCount = std::size(kWinners);
    RecordWriter record(info);
    for (const auto& winner : kWinners) {
        Cmd::tagMsgSalaryGetInfo::LogEntry entry{winner.commodity, {}};
        Cmd::setText(entry.name, winner.name);
        record.add(entry);
    }
    player.send(record);
}

// Takes the price, notes the exchange, and then either mails a code or hands out the goods at
// once. A commodity without a row in the table gets no answer at all.
void exchange(Player& player, Cmd::tagMsgSalaryGetCDKey request)
{
    using Answer = Cmd::tagMsgSalaryGetCDKey;
    const zConfigTable& office = player.realm.table(kOffice);
    const int commodity = request.commodity;
    if (!office.row(commodity))
        return;
    Answer answer;
    answer.commodity = request.commodity;
    // take() both checks and pays, so nothing is noted or handed out before it has succeeded.
    if (!player.take("salary", office.cellToInt32(commodity, "salary"))) {
        answer.result = Answer::kLacksSalary;
        return player.send(answer);
    }
    // The exchange must be noted before its code is made: the new size of the list is its number
    // counted from 1, which exchangeWithCode() later works out again.
    player.role.exchanges.push_back({commodity, player.now()});
    answer.result = Answer::kExchanged;
    if (comesByCode(player, commodity)) {
        const std::string code = codeOf(player.role.exchanges.size());
        Cmd::setText(answer.option, player.role.name);
        Cmd::setText(answer.phone, code);
        // Here only the code goes out. The goods follow when exchangeWithCode() has recognised it
        // and giveExchanged() is called with the number it found.
        sendMail(player, kCodeTitle, "兑换码：" + code + "。在设置里点“礼包兑换”，填上它就能领取。", "");
    } else {
        player.give(office.cell(commodity, "goods"), office.cellToInt32(commodity, "count"), false);
    }
    player.send(answer);
    // Sent after the answer, so that the counts include this exchange.
    sendInfo(player);
}

// The newest first, and no more than go into one message.
void listExchanges(Player& player)
{
    constexpr int kMost = 100;
    std::vector<Cmd::tagMsgSalaryRecords::Record> records;
    // With 130 exchanges, numbers 130 down to 31 are listed.
    for (const Role::Exchange& exchange :
         std::views::reverse(player.role.exchanges) | std::views::take(kMost)) {
        Cmd::tagMsgSalaryRecords::Record& record = records.emplace_back();
        // A commodity whose row names no goods is listed as on its way, any other as handed out.
        const bool isSent = *player.realm.table(kOffice).cell(exchange.commodity, "goods") == '\0';
        record.commodity = static_cast<uint8_t>(exchange.commodity);
        record.state = isSent ? kOnItsWay : kHandedOut;
        record.time = exchange.time;
    }
    player.sendList(Cmd::tagMsgSalaryRecords{}, records);
}

}  // namespace

void sendSalaryTasks(Player& player)
{
    std::vector<Cmd::tagMsgSalaryTasks::Task> tasks;
    for (const Role::Errand& errand : player.role.salaryTasks) {
        Cmd::tagMsgSalaryTasks::Task& task = tasks.emplace_back();
        task.id = errand.id;
        task.progress = errand.progress;
        task.state = errand.state;
    }
    player.sendList(Cmd::tagMsgSalaryTasks{}, tasks);
}

// True means only that the task is one of the salary's, not that it was paid: one that is
// unfinished or already handed in also returns true, but changes nothing.
bool handInSalaryTask(Player& player, int id)
{
    const auto task = std::ranges::find(player.role.salaryTasks, id, &Role::Errand::id);
    if (task == player.role.salaryTasks.end())
        return false;
    if (task->state == taskItem::kFinished) {
        // The new state keeps a second request from being paid again.
        task->state = taskItem::kHandedIn;
        player.give("salary", kSalaryOfTask);
        player.give("hissalary", kSalaryOfTask);
        player.add("DAY_ADD_SALARY", kSalaryOfTask);
        // In hundredths of a percent.
        if (const int yesterday = player.number("YESTERDAY_SALARY"); yesterday > 0) {
            // Today's sum already includes this task. With 200 yesterday and 250 today, 50 *
            // 10'000 / 200 gives 2500, which is 25 percent. A day below yesterday's counts as 0,
            // and a yesterday of 0 is left out because it is the divisor.
            const int more = std::max(player.number("DAY_ADD_SALARY") - yesterday, 0);
            player.set("DAY_ADD_SALARY_PER", more * 10'000 / yesterday);
        }
        sendSalaryTasks(player);
    }
    return true;
}

int exchangeWithCode(Player& player, const std::string& code)
{
    const auto& exchanges = player.role.exchanges;
    // Counts from 1 as codeOf() does, which leaves 0 free for no match. Exchanges that were handed
    // out directly have a number too, but their codes are not accepted. Upper and lower case are
    // treated alike.
    for (size_t i = 1; i <= exchanges.size(); ++i)
        if (comesByCode(player, exchanges[i - 1].commodity) &&
            strcasecmp(code.c_str(), codeOf(i).c_str()) == 0)
            return static_cast<int>(i);
    return 0;
}

bool giveExchanged(Player& player, int exchange)
{
    const zConfigTable& office = player.realm.table(kOffice);
    // The number must come from a successful exchangeWithCode(): at() throws for 0 and for
    // anything beyond the list.
    const int commodity = player.role.exchanges.at(exchange - 1).commodity;
    return player.give(office.cell(commodity, "goods"), office.cellToInt32(commodity, "count"));
}

void countForSalary(Player& player, int stage)
{
    for (Role::Errand& task : player.role.salaryTasks) {
        // The increment stands last, so only an accepted task for this very stage moves on. With a
        // goal of 3 the third win finishes it. The client is sent the list only when a task
        // finishes, not at each step.
        if (task.state == taskItem::kAccepted &&
            player.realm.tasks().cellToInt32(task.id, "TDESTREGIONID") == stage &&
            ++task.progress >= task.goal) {
            task.state = taskItem::kFinished;
            return sendSalaryTasks(player);
        }
    }
}

void addSalaryAnswers(GameServer& server)
{
    server.on<Cmd::tagMsgSalaryGetInfo>(sendInfo);
    server.on<Cmd::tagMsgSalaryRecords>(listExchanges);
    server.on<Cmd::tagMsgSalaryGetCDKey>(exchange);
}

}  // namespace host
