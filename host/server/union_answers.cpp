// The player's union with its members, buildings and events, and the others that he can join.
#include <algorithm>
#include <map>
#include <memory>
#include <ranges>
#include <set>

#include "Classes/data/config_db.h"
#include "Classes/net/records/unions.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/social/union_rules.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"

namespace host {

namespace {

using Cmd::UnionMember;

constexpr uint32_t kMinute = 60, kHour = 3600, kDay = 24 * kHour;
constexpr uint32_t kPlainMember = 1, kLeader = 5;
constexpr const char *kContribution = "UNION_CONTRIBUTE_VAL", *kLeftAt = "UNION_LEFT_AT";

enum Text { kHasJoined = 197151, kHasLeft, kIsAppointed, kHasGiven, kIsExpelled, kNameIsTaken, kHasToWait };

enum Building { kHall, kShop };

struct Union {
    int id = 0;
    std::string name;
    std::string declaration;
    uint32_t badge = 1;
    uint32_t level = 1;
    uint32_t exp = 0;
    uint32_t funds = 0;
    uint32_t joinPower = 100;
    int buildings[2] = {1, 1};              // levels of the hall and the shop
    std::vector<UnionMember> members = {};  // without the player
    std::vector<Cmd::tagUnionEvent> events = {};
    std::set<uint32_t> expelled = {};
    uint32_t grownAt = 0;  // when it was founded, or somebody joined it last
};

struct Tables {
    const zConfigTable buildings{readTable("data/unionbuildingupgrade.csv")};
    const zConfigTable levels{readTable("data/unionlev.csv")};
    const zConfigTable donations{readTable("data/unionhalldonate.csv")};
};

}  // namespace

struct Unions {
    std::map<int, Union> byId = {};
    const Tables tables = {};

    Union* of(const Role* role)
    {
        const auto found = role ? byId.find(role->guild.id) : byId.end();
        return found == byId.end() ? nullptr : &found->second;
    }
};

namespace {

UnionMember describeMember(const Role& role, uint32_t office, int scene)
{
    UnionMember member{};
    member.id = role.id;
    Cmd::setText(member.name, role.name);
    member.power = static_cast<uint32_t>(powerOf(role));
    member.office = office;
    member.level = static_cast<uint32_t>(role.level);
    member.occupation = static_cast<uint32_t>(role.occupation);
    member.sceneId = static_cast<uint32_t>(scene);
    member.contribution = static_cast<uint32_t>(numberOf(role, kContribution));
    member.isOnline = scene != 0;
    return member;
}

Cmd::tagUnionEvent makeEvent(uint32_t kind, int text, std::string_view name, uint32_t value, uint32_t time)
{
    Cmd::tagUnionEvent event{};
    event.kind = kind;
    event.textId = static_cast<uint32_t>(text);
    Cmd::setText(event.name, name);
    event.value = value;
    event.time = time;
    return event;
}

// The veteran's.
Union makeFirst(const Realm& realm, uint32_t now)
{
    Union own{.id = 1,
              .name = "提灯会",
              .declaration = "一灯照百步，百灯照千山。夜路难行，同行者来。",
              .badge = 1,
              .level = 4,
              .exp = 1680,
              .funds = 23'500,
              .joinPower = 3000,
              .buildings = {2, 2}};
    static constexpr struct {
        const char* name;
        int occupation;
        uint32_t level, office, contribution;
        uint32_t away;  // 0: he is there
    } kPeople[] = {
        {"叶知秋", 2, 62, 5, 9800, 0},         {"陈九歌", 1, 58, 3, 6400, 2 * kHour},
        {"苏小蛮", 3, 49, 2, 3100, 0},         {"莫问归", 4, 45, 2, 2800, 26 * kHour},
        {"楚云飞", 1, 44, 1, 1500, 5 * kDay},  {"纪晓月", 2, 40, 1, 1260, 0},
        {"韩山童", 3, 36, 1, 900, 40 * kDay},  {"谢长安", 1, 33, 1, 640, 20 * kHour},
        {"姜半夏", 4, 30, 1, 520, 3 * kDay},   {"裴十三", 3, 27, 1, 300, 0},
        {"秦观灯", 2, 24, 1, 180, 420 * kDay},
    };
    for (const auto& person : kPeople) {
        UnionMember& member = own.members.emplace_back();
        member.id = 9000 + static_cast<uint32_t>(own.members.size());
        Cmd::setText(member.name, person.name);
        member.occupation = static_cast<uint32_t>(person.occupation);
        member.level = person.level;
        member.power = person.level * 330;
        member.office = person.office;
        member.contribution = person.contribution;
        member.sceneId = townAt(1);
        member.isOnline = person.away == 0;
        member.offlineSince = now - person.away;
    }
    for (const Neighbour& neighbour : realm.neighbours)
        if (neighbour.role.guild.id == own.id)
            own.members.push_back(describeMember(neighbour.role, kPlainMember, neighbour.scene));

    using Event = Cmd::tagUnionEvent;
    own.events = {
        makeEvent(Event::kNamed, kHasJoined, "姜半夏", 0, now - 12 * kDay),
        makeEvent(Event::kAppointed, kIsAppointed, "陈九歌", 3, now - 9 * kDay),
        makeEvent(Event::kNamed, kHasJoined, "裴十三", 0, now - 6 * kDay),
        makeEvent(Event::kCounted, kHasGiven, "叶知秋", 1800, now - 4 * kDay),
        makeEvent(Event::kNamed, kHasLeft, "丁一", 0, now - 2 * kDay),
        makeEvent(Event::kCounted, kHasGiven, "纪晓月", 400, now - kDay),
    };
    return own;
}

// Further ones, in which the player knows nobody. The first member leads.
void addOthers(std::map<int, Union>& byId)
{
    static constexpr const char* kNames[] = {"追月楼",   "铁索帮", "听雨轩", "白鹿书院", "沧浪社",
                                             "无名客栈", "长明堂", "青竹会", "雁回门"};
    static constexpr const char* kLeaders[] = {"楚云深", "秦无衣", "温如玉", "苏慕白", "萧远山",
                                               "林疏影", "洛青禾", "沐春风", "晏殊同"};
    static constexpr const char* kFamilies[] = {"林", "周", "温", "霍", "宋", "洛", "唐", "方", "阮"};
    static constexpr const char* kGiven[] = {"听松", "照",   "怀玉", "三更", "无咎", "青",
                                             "若水", "远山", "十一", "小楼", "拾叶", "望"};
    constexpr uint32_t kCount = std::size(kNames), kMostMembers = std::size(kGiven), kFullOne = 3;
    for (uint32_t i = 0; i < kCount; ++i) {
        const uint32_t rank = kCount - i;
        Union other{.id = static_cast<int>(i) + 2,
                    .name = kNames[i],
                    .declaration = "四海之内皆兄弟，有缘的朋友请进来喝杯茶。",
                    .badge = i + 2,
                    .level = 1 + rank / 2,
                    .joinPower = rank * 2400};
        other.members.resize(i == kFullOne ? kMostMembers : std::min(3 + rank, kMostMembers));
        for (uint32_t k = 0; k < other.members.size(); ++k) {
            UnionMember& member = other.members[k];
            member.id = 10'000 + i * 100 + k;
            Cmd::setText(member.name,
                         k == 0 ? kLeaders[i] : std::string(kFamilies[(i + k) % kCount]) + kGiven[k]);
            member.office = k == 0 ? kLeader : kPlainMember;
            member.level = 10 + rank * 3 - k % 4;
            member.power = member.level * 330;
            member.contribution = (kMostMembers - k) * 90;
            member.sceneId = townAt(k % 2);
            member.isOnline = 1;
        }
        byId[other.id] = std::move(other);
    }
}

// The player counts in his union, too.
uint32_t powerOf(const Union& own, const Role& player)
{
    uint32_t power = player.guild.id == own.id ? static_cast<uint32_t>(powerOf(player)) : 0;
    for (const UnionMember& member : own.members)
        power += member.power;
    return power;
}

uint32_t sizeOf(const Union& own, const Role& player)
{
    return static_cast<uint32_t>(own.members.size()) + (player.guild.id == own.id);
}

Unions& unionsOf(Realm& realm, uint32_t now)
{
    if (!realm.unions) {
        realm.unions = std::make_shared<Unions>();
        realm.unions->byId[1] = makeFirst(realm, now);
        addOthers(realm.unions->byId);
    }
    return *realm.unions;
}

// What the player is told

void sendOwn(GameLink& link, const Role& role)
{
    stUnionPlayerInfo info;
    info.m_nUnionID = role.guild.id;
    Cmd::setText(info.m_szUnionName, role.guild.name);
    info.m_nUnionLogo = role.guild.logo;
    info.m_nUnionPosition = role.guild.office;
    info.m_nUnionNameFormat = numberOf(role, "UNION_TYPE");
    link.send(RecordWriter(Cmd::tagGameMsg(159)).add(info));
}

bool isInTraining(const Role& role)
{
    return numberOf(role, "UNION_TYPE") == kTrainingUnion;
}

// Where no member leads, the player does.
std::string_view leaderOf(const Union& own, const Role& player)
{
    const auto leader = std::ranges::find(own.members, kLeader, &UnionMember::office);
    return leader == own.members.end() ? player.name : Cmd::text(leader->name);
}

void sendInfo(GameLink& link, const Realm& realm, const Role& role, const Union& own)
{
    Cmd::tagUnionQuestInfo answer{};
    Cmd::setText(answer.name, own.name);
    Cmd::setText(answer.roleName, leaderOf(own, role));
    Cmd::setText(answer.declaration, own.declaration);
    answer.me = describeMember(role, static_cast<uint32_t>(role.guild.office), realm.visit.scene);
    answer.cardValue1 = powerOf(own, role);
    answer.cardValue2 = own.joinPower;
    answer.exp = own.exp;
    answer.funds = own.funds;
    answer.level = own.level;
    answer.memberCount = sizeOf(own, role);
    answer.badge = own.badge;
    answer.hallLevel = own.buildings[kHall];
    answer.shopLevel = own.buildings[kShop];
    if (isInTraining(role)) {
        answer.kind = 1;
        answer.degree = 8;
        answer.trainingClass = 3;
        answer.me.offlineSince = link.time().calendar() + 2 * kDay + 5 * kHour;
    }
    link.send(answer);
}

void sendMembers(GameLink& link, const Realm& realm, const Role& role, const Union& own, uint32_t purpose = 0)
{
    Cmd::tagUnionMembers list{};
    list.asksForPartners = purpose;
    list.kind = isInTraining(role);
    list.count = sizeOf(own, role);
    RecordWriter answer(list);
    answer.add(describeMember(role, static_cast<uint32_t>(role.guild.office), realm.visit.scene));
    for (const UnionMember& member : own.members)
        answer.add(member);
    link.send(answer);
}

void addEvent(GameLink& link, Union& own, uint32_t kind, int text, std::string_view name, uint32_t value = 0)
{
    own.events.push_back(makeEvent(kind, text, name, value, link.time().calendar()));
    link.send(own.events.back());
}

void sendChange(GameLink& link, uint32_t op, uint32_t value, int level = 0)
{
    Cmd::tagUnionBuilding change{};
    change.op = op;
    change.value = value;
    change.level = static_cast<uint32_t>(level);
    link.send(change);
}

// The union gets it by the doing of this member.
void earn(GameLink& link, Union& own, const Role& role, uint32_t funds)
{
    own.funds += funds;
    sendChange(link, Cmd::tagUnionBuilding::kFunds, own.funds);
    addEvent(link, own, Cmd::tagUnionEvent::kCounted, kHasGiven, role.name, funds);
}

// What he does

void enter(GameLink& link, Realm& realm, Role& role, Union& own, uint32_t office)
{
    role.guild = {own.id, own.name, static_cast<int>(own.badge), static_cast<int>(office)};
    setVariable(link, realm, "UNION_TYPE", kFormalUnion);
    sendOwn(link, role);
    addEvent(link, own, Cmd::tagUnionEvent::kNamed, kHasJoined, role.name);
}

// Whether he has left a union too short a time ago, which he is told.
bool hasToWait(GameLink& link, const Role& role, const zConfigTable& levels)
{
    const int64_t end = int64_t{numberOf(role, kLeftAt)} + levels.cellToInt32(1, "re_in_time");
    const int64_t seconds = end - link.time().calendar();
    if (seconds > 0)
        tell(link, kHasToWait, static_cast<int>((seconds + 59) / 60));
    return seconds > 0;
}

void leave(GameLink& link, Realm& realm, Role& role)
{
    role.guild = {};
    setVariable(link, realm, "UNION_TYPE", 0);
    setVariable(link, realm, kContribution, 0);
    tellContribution(link, role);
    sendOwn(link, role);
}

void found(GameLink& link, Realm& realm, Role& role, Unions& unions, const Cmd::tagCreateUnion& request)
{
    const std::string name(Cmd::text(request.name));
    const auto isTaken = [&](const auto& entry) { return entry.second.name == name; };
    if (std::ranges::any_of(unions.byId, isTaken))
        return tell(link, kNameIsTaken);
    if (role.guild.id != 0 || name.empty() ||
        !take(link, realm, "money", unions.tables.levels.cellToInt32(1, "create_money")))
        return;
    const int id = unions.byId.rbegin()->first + 1;
    Union& own = unions.byId[id] = {.id = id, .name = name, .declaration = "", .badge = request.badge};
    own.grownAt = link.time().calendar();
    enter(link, realm, role, own, kLeader);
}

void list(GameLink& link, const Unions& unions, const Role& player)
{
    std::vector<const Union*> byPower;
    for (const auto& [id, other] : unions.byId)
        byPower.push_back(&other);
    std::ranges::stable_sort(byPower, std::ranges::greater(),
                             [&](const Union* other) { return powerOf(*other, player); });
    Cmd::tagUnionList head{};
    head.count = static_cast<uint32_t>(byPower.size());
    RecordWriter answer(head);
    for (size_t i = 0; i < byPower.size(); ++i) {
        const Union& other = *byPower[i];
        Cmd::tagUnionList::Union entry{};
        entry.id = static_cast<uint32_t>(other.id);
        entry.power = powerOf(other, player);
        entry.members = sizeOf(other, player);
        Cmd::setText(entry.name, other.name);
        Cmd::setText(entry.declaration, other.declaration);
        entry.joinPower = other.joinPower;
        entry.order = static_cast<uint32_t>(i + 1);
        entry.level = other.level;
        entry.hallLevel = static_cast<uint32_t>(other.buildings[kHall]);
        Cmd::setText(entry.leader, leaderOf(other, player));
        answer.add(entry);
    }
    link.send(answer);
}

void appoint(GameLink& link, const Realm& realm, Role& role, Union& own, const Cmd::tagAppointMember& request)
{
    const auto member = std::ranges::find(own.members, request.playerId, &UnionMember::id);
    if (member == own.members.end() || request.office < kPlainMember || request.office > kLeader)
        return;
    if (request.office == kLeader)
        role.guild.office = static_cast<int>(kPlainMember);
    member->office = request.office;
    addEvent(link, own, Cmd::tagUnionEvent::kAppointed, kIsAppointed, Cmd::text(member->name),
             request.office);
    sendMembers(link, realm, role, own);
    if (request.office == kLeader)
        sendInfo(link, realm, role, own);
}

void expel(GameLink& link, Realm& realm, const Role& role, Union& own, uint32_t id)
{
    const auto member = std::ranges::find(own.members, id, &UnionMember::id);
    if (member == own.members.end())
        return;
    const std::string name(Cmd::text(member->name));
    own.members.erase(member);
    own.expelled.insert(id);
    const auto neighbour =
        std::ranges::find(realm.neighbours, id, [](const auto& other) { return other.role.id; });
    if (neighbour != realm.neighbours.end())
        neighbour->role.guild = {};
    addEvent(link, own, Cmd::tagUnionEvent::kNamed, kIsExpelled, name);
    sendMembers(link, realm, role, own);
}

bool hasRoom(const Union& own, const Role& player, const Tables& tables)
{
    const int row = kHall * 100 + own.buildings[kHall];
    return sizeOf(own, player) < tables.buildings.cellToUInt32(row, "effectd_param1");
}

bool isInAny(const Unions& unions, std::string_view name)
{
    return std::ranges::any_of(unions.byId, [&](const auto& entry) {
        const auto names = std::views::transform(
            entry.second.members, [](const UnionMember& member) { return Cmd::text(member.name); });
        return std::ranges::count(names, name) > 0;
    });
}

// Strangers join a union that the player leads, one a minute, while it has room and they are strong enough.
void welcome(GameLink& link, const Realm& realm, const Role& player, const Unions& unions, Union& own)
{
    const uint32_t now = link.time().calendar();
    if (player.guild.office != static_cast<int>(kLeader) || now - own.grownAt < kMinute ||
        !hasRoom(own, player, unions.tables))
        return;
    const auto newcomer = std::ranges::find_if(realm.strangers, [&](const Role& role) {
        return std::cmp_greater_equal(powerOf(role), own.joinPower) && !own.expelled.contains(role.id) &&
               !isInAny(unions, role.name);
    });
    if (newcomer == realm.strangers.end())
        return;
    own.grownAt = now;
    own.members.push_back(describeMember(*newcomer, kPlainMember, townAt(0)));
    addEvent(link, own, Cmd::tagUnionEvent::kNamed, kHasJoined, newcomer->name);
}

void donate(GameLink& link, Realm& realm, const Role& role, Union& own, const zConfigTable& donations,
            uint32_t way)
{
    constexpr const char* kCount = "UNION_DONATE_NUM";
    constexpr int kMost = 3;
    const auto pays = [&](const char* coin, const char* column) {
        const int price = donations.cellToInt32(way, column);
        return price == 0 || take(link, realm, coin, price);
    };
    if (!donations.row(way) || numberOf(role, kCount) >= kMost || !pays("money", "consumemoney") ||
        !pays("gold", "consumediamond"))
        return;
    addToVariable(link, realm, kCount);
    addToVariable(link, realm, kContribution, donations.cellToInt32(way, "addunioncontributevalue"));
    const uint32_t funds = donations.cellToUInt32(way, "addunionmoney");
    own.exp += funds / 10;
    tellContribution(link, role);
    sendChange(link, Cmd::tagUnionBuilding::kExp, own.exp);
    earn(link, own, role, funds);
}

// False, and nothing happens, when the union lacks either.
bool spend(GameLink& link, Union& own, uint32_t exp, uint32_t funds)
{
    if (own.exp < exp || own.funds < funds)
        return false;
    own.exp -= exp;
    own.funds -= funds;
    sendChange(link, Cmd::tagUnionBuilding::kExp, own.exp);
    sendChange(link, Cmd::tagUnionBuilding::kFunds, own.funds);
    return true;
}

void raiseUnion(GameLink& link, Union& own, const zConfigTable& levels)
{
    const uint32_t next = own.level + 1;
    if (levels.row(next) &&
        spend(link, own, levels.cellToUInt32(next, "nexp"), levels.cellToUInt32(next, "nmoney")))
        sendChange(link, Cmd::tagUnionBuilding::kLevel, ++own.level);
}

void raiseBuilding(GameLink& link, Union& own, const zConfigTable& buildings, uint32_t building)
{
    if (building >= std::size(own.buildings))
        return;
    const int row = static_cast<int>(building) * 100 + own.buildings[building] + 1;
    if (buildings.row(row) && own.level >= buildings.cellToUInt32(row, "union_limit") &&
        spend(link, own, buildings.cellToUInt32(row, "consume_exp"),
              buildings.cellToUInt32(row, "consume_money")))
        sendChange(link, Cmd::tagUnionBuilding::kBuildingLevel, building, ++own.buildings[building]);
}

}  // namespace

void addToFunds(GameLink& link, Realm& realm, uint32_t funds)
{
    const Role* role = realm.player();
    if (Union* own = unionsOf(realm, link.time().calendar()).of(role); own && funds > 0)
        earn(link, *own, *role, funds);
}

void tellContribution(GameLink& link, const Role& role)
{
    sendChange(link, Cmd::tagUnionBuilding::kContribution,
               static_cast<uint32_t>(numberOf(role, kContribution)));
}

UnionShop shopOfUnion(const Realm& realm, const Role& role)
{
    const Union* own = realm.unions ? realm.unions->of(&role) : nullptr;
    if (!own)
        return {};
    const int level = own->buildings[kShop];
    const int percent = realm.unions->tables.buildings.cellToInt32(kShop * 100 + level, "effectd_param2");
    return {level, percent > 0 ? percent : 100};
}

// He dresses like a neighbour of his calling.
std::optional<Role> findUnionMember(Realm& realm, uint32_t id)
{
    const Union* own = realm.unions ? realm.unions->of(realm.player()) : nullptr;
    if (!own)
        return {};
    const auto member = std::ranges::find(own->members, id, &UnionMember::id);
    if (member == own->members.end())
        return {};
    const auto alike = std::ranges::find(realm.neighbours, static_cast<int>(member->occupation),
                                         [](const Neighbour& other) { return other.role.occupation; });
    Role role = alike->role;
    role.id = member->id;
    role.name = Cmd::text(member->name);
    role.level = static_cast<int>(member->level);
    role.variables["PLAYER_POWER"] = static_cast<int>(member->power);
    return role;
}

void greetWithUnion(GameLink& link, Realm& realm)
{
    const Union* own = unionsOf(realm, link.time().calendar()).of(realm.player());
    if (!own)
        return;
    sendOwn(link, *realm.player());
    Cmd::tagUnionEvents head{};
    link.sendList(head, own->events);
}

void addUnionAnswers(GameServer& server, Realm& realm)
{
    server.every(1000, [&realm](GameLink& link) {
        const Role* player = realm.player();
        if (Union* own = realm.unions ? realm.unions->of(player) : nullptr)
            welcome(link, realm, *player, *realm.unions, *own);
    });
    const auto answer = [&](int number, auto act) {
        server.setAnswer(Request::Game, number, [=, &realm](GameLink& link, const RecordReader& request) {
            if (Role* role = realm.player())
                act(link, *role, unionsOf(realm, link.time().calendar()), request);
        });
    };
    answer(150, [&realm](GameLink& link, Role& role, Unions& unions, const RecordReader& request) {
        found(link, realm, role, unions, request.as<Cmd::tagCreateUnion>());
    });
    answer(151,
           [](GameLink& link, Role& role, Unions& unions, const RecordReader&) { list(link, unions, role); });
    answer(152, [&realm](GameLink& link, Role& role, Unions& unions, const RecordReader& request) {
        const auto chosen = unions.byId.find(static_cast<int>(request.as<Cmd::tagJoinUnion>().unionId));
        if (role.guild.id == 0 && chosen != unions.byId.end() && !hasToWait(link, role, unions.tables.levels))
            enter(link, realm, role, chosen->second, kPlainMember);
    });
    answer(156, [&realm](GameLink& link, Role& role, Unions& unions, const RecordReader& request) {
        const auto query = request.as<Cmd::tagUnionMembers>();
        if (const Union* own = unions.of(&role))
            sendMembers(link, realm, role, *own, query.asksForPartners);
        else
            link.send(query);  // nobody
    });

    // For a player who is in one.
    const auto answerMember = [&](int number, auto act) {
        answer(number, [=](GameLink& link, Role& role, Unions& unions, const RecordReader& request) {
            if (Union* own = unions.of(&role))
                act(link, role, *own, request);
        });
    };
    answerMember(149, [&realm](GameLink& link, Role& role, Union& own, const RecordReader&) {
        sendInfo(link, realm, role, own);
    });
    answerMember(154, [&realm](GameLink& link, Role& role, Union& own, const RecordReader& request) {
        const auto leaver = request.as<Cmd::tagLeaveUnion>();
        if (leaver.expelledId != 0)
            return expel(link, realm, role, own, leaver.expelledId);
        leave(link, realm, role);
        setVariable(link, realm, kLeftAt, static_cast<int>(link.time().calendar()));
    });
    answerMember(155, [&realm](GameLink& link, Role& role, Union& own, const RecordReader& request) {
        appoint(link, realm, role, own, request.as<Cmd::tagAppointMember>());
    });
    answerMember(157, [&realm](GameLink& link, Role& role, Union& own, const RecordReader&) {
        realm.unions->byId.erase(own.id);
        leave(link, realm, role);
    });
    answerMember(160, [&realm](GameLink& link, Role& role, Union& own, const RecordReader& request) {
        const auto change = request.as<Cmd::tagSetUnionInfo>();
        if (change.setinfo == change.kDeclaration)
            own.declaration = Cmd::text(change.decl);
        else if (change.setinfo == change.kPowerLimit)
            own.joinPower = change.powerlimit;
        sendInfo(link, realm, role, own);
        sendMembers(link, realm, role, own);
    });
    answerMember(162, [&realm](GameLink& link, Role& role, Union& own, const RecordReader& request) {
        const auto wish = request.as<Cmd::tagUnionBuilding>();
        const Tables& tables = realm.unions->tables;
        if (wish.op == wish.kDonate)
            donate(link, realm, role, own, tables.donations, wish.value);
        else if (wish.op == wish.kRaiseUnion)
            raiseUnion(link, own, tables.levels);
        else if (wish.op == wish.kRaiseBuilding)
            raiseBuilding(link, own, tables.buildings, wish.value);
    });
}

}  // namespace host
