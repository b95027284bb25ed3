// The salary: its tasks, and what it is exchanged for.
#include "host/server/salary_answers.h"

#include <algorithm>
#include <ranges>

#include "Classes/net/records/salary.h"
#include "Classes/world/player/player_records.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr const char* kOffice = "data/salary.csv";
constexpr int kSalaryOfTask = 50;  // tenths
constexpr uint32_t kStockAtFirst = 20;
constexpr uint8_t kHandedOut = 1, kOnItsWay = 2;  // states of an exchange

void sendInfo(Player& player)
{
    constexpr struct {
        uint8_t commodity;
        const char* name;
    } kWinners[] = {{4, "柳如烟"}, {6, "燕小七"}, {1, "白芷"}, {7, "陆青崖"}, {2, "顾长明"}};

    Cmd::tagMsgSalaryGetInfo info;
    for (size_t i = 0; i < std::size(info.commodities); ++i) {
        const int id = static_cast<int>(i) + 1;
        const auto exchanged =
            static_cast<uint32_t>(std::ranges::count(player.role.exchanges, id, &Role::Exchange::commodity));
        info.commodities[i].id = static_cast<uint8_t>(id);
        info.commodities[i].exchanged = exchanged;
        info.commodities[i].left = kStockAtFirst - std::min(exchanged, kStockAtFirst);
    }
    info.logCount = std::size(kWinners);
    RecordWriter record(info);
    for (const auto& winner : kWinners) {
        Cmd::tagMsgSalaryGetInfo::LogEntry entry{winner.commodity, {}};
        Cmd::setText(entry.name, winner.name);
        record.add(entry);
    }
    player.send(record);
}

void exchange(Player& player, Cmd::tagMsgSalaryGetCDKey request)
{
    using Answer = Cmd::tagMsgSalaryGetCDKey;
    constexpr int kByCode = 2;
    const zConfigTable& office = player.realm.table(kOffice);
    const int commodity = request.commodity;
    if (!office.row(commodity))
        return;
    Answer answer;
    answer.commodity = request.commodity;
    if (!player.take("salary", office.cellToInt32(commodity, "salary"))) {
        answer.result = Answer::kLacksSalary;
        return player.send(answer);
    }
    player.give(office.cell(commodity, "goods"), office.cellToInt32(commodity, "count"), false);
    player.role.exchanges.push_back({commodity, player.now()});
    answer.result = Answer::kExchanged;
    if (office.cellToInt32(commodity, "type") == kByCode) {
        Cmd::setText(answer.option, player.role.name);
        Cmd::setText(answer.phone, "LANTERN-" + std::to_string(4096 + 7 * player.role.exchanges.size()));
    }
    player.send(answer);
    sendInfo(player);
}

// The newest first.
void listExchanges(Player& player)
{
    std::vector<Cmd::tagMsgSalaryRecords::Record> records;
    for (const Role::Exchange& exchange : std::views::reverse(player.role.exchanges)) {
        Cmd::tagMsgSalaryRecords::Record& record = records.emplace_back();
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

bool handInSalaryTask(Player& player, int id)
{
    const auto task = std::ranges::find(player.role.salaryTasks, id, &Role::Errand::id);
    if (task == player.role.salaryTasks.end())
        return false;
    if (task->state == taskItem::kFinished) {
        task->state = taskItem::kHandedIn;
        player.give("salary", kSalaryOfTask);
        player.give("hissalary", kSalaryOfTask);
        player.add("DAY_ADD_SALARY", kSalaryOfTask);
        // In hundredths of a percent.
        if (const int yesterday = player.number("YESTERDAY_SALARY"); yesterday > 0) {
            const int more = std::max(player.number("DAY_ADD_SALARY") - yesterday, 0);
            player.set("DAY_ADD_SALARY_PER", more * 10'000 / yesterday);
        }
        sendSalaryTasks(player);
    }
    return true;
}

void countForSalary(Player& player, int stage)
{
    for (Role::Errand& task : player.role.salaryTasks) {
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
