// The salary: its tasks, and what it is exchanged for.
#include <algorithm>
#include <array>
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/salary.h"
#include "Classes/world/player/player_records.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kSalaryOfTask = 50;  // tenths
constexpr uint32_t kStockAtFirst = 20;
constexpr uint8_t kHandedOut = 1, kOnItsWay = 2;  // states of an exchange

struct Office {
    const zConfigTable table{readTable("data/salary.csv")};
    std::array<uint32_t, 10> exchanged{};
    std::vector<Cmd::tagMsgSalaryRecords::Record> records;
};

void sendTasks(GameLink& link, const Role& role)
{
    Cmd::tagMsgSalaryTasks list;
    std::vector<Cmd::tagMsgSalaryTasks::Task> tasks;
    for (const Role::Errand& errand : role.salaryTasks) {
        Cmd::tagMsgSalaryTasks::Task& task = tasks.emplace_back();
        task.id = errand.id;
        task.progress = errand.progress;
        task.state = errand.state;
    }
    link.sendList(list, tasks);
}

void sendInfo(GameLink& link, const Office& office)
{
    constexpr struct {
        uint8_t commodity;
        const char* name;
    } kWinners[] = {{4, "柳如烟"}, {6, "燕小七"}, {1, "白芷"}, {7, "陆青崖"}, {2, "顾长明"}};

    Cmd::tagMsgSalaryGetInfo info;
    for (size_t i = 0; i < std::size(info.commodities); ++i) {
        info.commodities[i].id = static_cast<uint8_t>(i + 1);
        info.commodities[i].exchanged = office.exchanged[i];
        info.commodities[i].left = kStockAtFirst - std::min(office.exchanged[i], kStockAtFirst);
    }
    info.logCount = std::size(kWinners);
    RecordWriter record(info);
    for (const auto& winner : kWinners) {
        Cmd::tagMsgSalaryGetInfo::LogEntry entry{winner.commodity, {}};
        Cmd::setText(entry.name, winner.name);
        record.add(entry);
    }
    link.send(record);
}

void exchange(GameLink& link, Realm& realm, Office& office, int commodity)
{
    using Answer = Cmd::tagMsgSalaryGetCDKey;
    constexpr int kByCode = 2;
    Answer answer;
    answer.commodity = static_cast<uint8_t>(commodity);
    if (!realm.player() || !office.table.row(commodity))
        return;
    if (!take(link, realm, "salary", office.table.cellToInt32(commodity, "salary"))) {
        answer.result = Answer::kLacksSalary;
        link.send(answer);
        return;
    }
    ++office.exchanged[commodity - 1];
    const std::string goods = office.table.cell(commodity, "goods");
    give(link, realm, goods, office.table.cellToInt32(commodity, "count"), false);
    Cmd::tagMsgSalaryRecords::Record record{};
    record.commodity = answer.commodity;
    record.state = goods.empty() ? kOnItsWay : kHandedOut;
    record.time = link.time().calendar();
    office.records.insert(office.records.begin(), record);
    answer.result = Answer::kExchanged;
    if (office.table.cellToInt32(commodity, "type") == kByCode) {
        Cmd::setText(answer.option, realm.player()->name);
        Cmd::setText(answer.phone, "LANTERN-" + std::to_string(4096 + 7 * office.records.size()));
    }
    link.send(answer);
    sendInfo(link, office);
}

}  // namespace

void greetWithSalary(GameLink& link, const Role& role)
{
    sendTasks(link, role);
}

bool handInSalaryTask(GameLink& link, Realm& realm, int id)
{
    Role* role = realm.player();
    if (!role)
        return false;
    const auto task = std::ranges::find(role->salaryTasks, id, &Role::Errand::id);
    if (task == role->salaryTasks.end())
        return false;
    if (task->state == taskItem::kFinished) {
        task->state = taskItem::kHandedIn;
        give(link, realm, "salary", kSalaryOfTask);
        give(link, realm, "hissalary", kSalaryOfTask);
        addToVariable(link, realm, "DAY_ADD_SALARY", kSalaryOfTask);
        // In hundredths of a percent.
        if (const int yesterday = numberOf(*role, "YESTERDAY_SALARY"); yesterday > 0) {
            const int more = std::max(numberOf(*role, "DAY_ADD_SALARY") - yesterday, 0);
            setVariable(link, realm, "DAY_ADD_SALARY_PER", more * 10'000 / yesterday);
        }
        sendTasks(link, *role);
    }
    return true;
}

void countForSalary(GameLink& link, Realm& realm, int stage)
{
    Role* role = realm.player();
    if (!role)
        return;
    for (Role::Errand& task : role->salaryTasks) {
        if (task.state == taskItem::kAccepted &&
            realm.tasks().cellToInt32(task.id, "TDESTREGIONID") == stage && ++task.progress >= task.goal) {
            task.state = taskItem::kFinished;
            return sendTasks(link, *role);
        }
    }
}

void addSalaryAnswers(GameServer& server, Realm& realm)
{
    const auto office = std::make_shared<Office>();
    server.setAnswer(Request::Extended, 417,
                     [office](GameLink& link, const RecordReader&) { sendInfo(link, *office); });
    server.setAnswer(Request::Extended, 418, [office](GameLink& link, const RecordReader&) {
        Cmd::tagMsgSalaryRecords list;
        link.sendList(list, office->records);
    });
    server.setAnswer(Request::Extended, 419, [office, &realm](GameLink& link, const RecordReader& request) {
        exchange(link, realm, *office, request.as<Cmd::tagMsgSalaryGetCDKey>().commodity);
    });
}

}  // namespace host
