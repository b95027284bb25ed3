// The player's union with its members, buildings and events, and the others that he can join.
#include "host/server/union_answers.h"

#include <algorithm>
#include <map>
#include <ranges>

#include "Classes/net/records/unions.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/social/union_rules.h"
#include "host/server/game_server.h"
#include "host/server/scenes.h"

namespace host {

namespace {

using Cmd::UnionMember;

// Keeps the unions of a realm and answers what a player asks of them. They live in realm.unions,
// which unionsOf fills on first use; a player belongs to one through role.guild.id, and the list
// of members leaves him out, so that power, size and member lists add him separately. Requests
// that need a union go through forMember, which finds it and hands it to the acting function. That
// function changes the union first and then sends the new values, often with an event. A timer
// also calls welcome, which lets strangers join.
constexpr uint32_t kMinute = 60, kHour = 3600, kDay = 24 * kHour;
constexpr uint32_t kPlainMember = 1, kLeader = 5;
// Names of variables kept with the role. The second holds the time at which he last left, which
// hasToWait reads.
constexpr const char *kContribution = "UNION_CONTRIBUTE_VAL", *kLeftAt = "UNION_LEFT_AT";

// The numbers run on from the first, so kHasToWait is 197157. A new entry in the middle would
// shift the texts after it.
enum Text { kHasJoined = 197151, kHasLeft, kIsAppointed, kHasGiven, kIsExpelled, kNameIsTaken, kHasToWait };

// Both an index into Union::buildings and, times 100, the start of the building's rows in
// kBuildings.
enum Building { kHall, kShop };

using Unions = std::map<int, Union>;

constexpr const char *kBuildings = "data/unionbuildingupgrade.csv", *kLevels = "data/unionlev.csv";

// Scene 0 stands for being away, so the online flag follows from it.
UnionMember describeMember(const Role& role, uint32_t office, int scene)
{
    UnionMember member{};
    introduce(role, member);
    member.office = office;
    member.sceneId = static_cast<uint32_t>(scene);
    member.contribution = static_cast<uint32_t>(numberOf(role, kContribution));
    member.isOnline = scene != 0;
    return member;
}

// What value means depends on the kind: the office for kAppointed, the amount for kCounted, and 0
// for kNamed.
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
        // The entry is already in the list, so its size numbers from 1 and the first id is 9001.
        member.id = 9000 + static_cast<uint32_t>(own.members.size());
        Cmd::setText(member.name, person.name);
        member.occupation = static_cast<uint32_t>(person.occupation);
        member.level = person.level;
        member.power = person.level * 330;
        member.office = person.office;
        member.contribution = person.contribution;
        member.sceneId = townAt(1);
        member.isOnline = person.away == 0;
        // For those who are there this is simply now.
        member.offlineSince = now - person.away;
    }
    // Neighbours whose role names this union are listed as members, too, with their own ids, by
    // which expel finds them again.
    for (const Neighbour& neighbour : realm.neighbours)
        if (neighbour.role.guild.id == own.id)
            own.members.push_back(describeMember(neighbour.role, kPlainMember, neighbour.scene));

    using Event = Cmd::tagUnionEvent;
    // From oldest to newest, as addEvent drops from the front and appends at the back.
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
void addOthers(Unions& unions)
{
    static constexpr const char* kNames[] = {"追月楼",   "铁索帮", "听雨轩", "白鹿书院", "沧浪社",
                                             "无名客栈", "长明堂", "青竹会", "雁回门"};
    static constexpr const char* kLeaders[] = {"楚云深", "秦无衣", "温如玉", "苏慕白", "萧远山",
                                               "林疏影", "洛青禾", "沐春风", "晏殊同"};
    static constexpr const char* kFamilies[] = {"林", "周", "温", "霍", "宋", "洛", "唐", "方", "阮"};
    static constexpr const char* kGiven[] = {"听松", "照",   "怀玉", "三更", "无咎", "青",
                                             "若水", "远山", "十一", "小楼", "拾叶", "望"};
    // The sizes of the tables set the limits: there are as many leaders and family names as
    // unions, and no union gets more members than there are given names.
    constexpr uint32_t kCount = std::size(kNames), kMostMembers = std::size(kGiven), kFullOne = 3;
    for (uint32_t i = 0; i < kCount; ++i) {
        // Falls from 9 for the first union to 1 for the last, and level, power and size follow it.
        // The first has level 1 + 9 / 2 = 5 and asks for a power of 21600; the last has level 1
        // and asks for 2400.
        const uint32_t rank = kCount - i;
        Union other{.id = static_cast<int>(i) + 2,
                    .name = kNames[i],
                    .declaration = "四海之内皆兄弟，有缘的朋友请进来喝杯茶。",
                    .badge = i + 2,
                    .level = 1 + rank / 2,
                    .joinPower = rank * 2400};
        // Members number three more than the rank, twelve at most: the last union gets 4. The one
        // at kFullOne has rank 6 and would get 9, but is filled up to 12.
        other.members.resize(i == kFullOne ? kMostMembers : std::min(3 + rank, kMostMembers));
        for (uint32_t k = 0; k < other.members.size(); ++k) {
            UnionMember& member = other.members[k];
            // Leaves room for 100 ids in each union, so they cannot collide: member 5 of union
            // index 3 gets 10305.
            member.id = 10'000 + i * 100 + k;
            Cmd::setText(member.name,
                         k == 0 ? kLeaders[i] : std::string(kFamilies[(i + k) % kCount]) + kGiven[k]);
            // The first member gets both the leader's name and the office, so leaderOf finds him
            // among the members.
            member.office = k == 0 ? kLeader : kPlainMember;
            member.occupation = 1 + (i + k) % 4;
            member.level = 10 + rank * 3 - k % 4;
            member.power = member.level * 330;
            member.contribution = (kMostMembers - k) * 90;
            member.sceneId = townAt(k % 2);
            member.isOnline = 1;
        }
        unions[other.id] = std::move(other);
    }
}

// The player counts in his union, too.
uint32_t powerOf(const Union& own, const Role& player)
{
    // For a union that is not his own he adds 0. The call with one argument is another overload,
    // which takes a role.
    uint32_t power = player.guild.id == own.id ? static_cast<uint32_t>(powerOf(player)) : 0;
    for (const UnionMember& member : own.members)
        power += member.power;
    return power;
}

uint32_t sizeOf(const Union& own, const Role& player)
{
    return static_cast<uint32_t>(own.members.size()) + (player.guild.id == own.id);
}

Unions& unionsOf(const Player& player)
{
    // The realm is shared, so what one player changes here the others find, too. References into
    // the map stay valid while further unions are added, and end only when their own union is
    // erased.
    Unions& unions = player.realm.unions;
    if (unions.empty()) {
        unions[1] = makeFirst(player.realm, player.now());
        addOthers(unions);
    }
    return unions;
}

// His own one; null without it.
Union* unionOf(const Player& player)
{
    Unions& unions = unionsOf(player);
    const auto own = unions.find(player.role.guild.id);
    // Ids start at 1, so a role without a union, whose guild id is 0, finds nothing.
    return own == unions.end() ? nullptr : &own->second;
}

// What the player is told

void sendOwn(Player& player)
{
    // Reads only the role and never the union, so it still works after the union was erased. Once
    // the guild is cleared, it tells the client that he has none.
    stUnionPlayerInfo info;
    info.m_nUnionID = player.role.guild.id;
    Cmd::setText(info.m_szUnionName, player.role.guild.name);
    info.m_nUnionLogo = player.role.guild.logo;
    info.m_nUnionPosition = player.role.guild.office;
    info.m_nUnionNameFormat = player.number("UNION_TYPE");
    player.send(RecordWriter(Cmd::tagGameMsg(159)).add(info));
}

bool isInTraining(const Role& role)
{
    return numberOf(role, "UNION_TYPE") == kTrainingUnion;
}

// Where no member leads, a player does, unless his role is gone.
std::string_view leaderOf(const Union& own, const Realm& realm)
{
    // Players are not in the list of members, hence the second search through the roles of the
    // realm. The result is a view into the member or role found, to be used before either changes;
    // it is empty if nobody leads.
    const auto leader = std::ranges::find(own.members, kLeader, &UnionMember::office);
    if (leader != own.members.end())
        return Cmd::text(leader->name);
    const auto role = std::ranges::find_if(realm.roles, [&](const Role& role) {
        return role.guild.id == own.id && role.guild.office == static_cast<int>(kLeader);
    });
    return role == realm.roles.end() ? std::string_view() : role->name;
}

void sendInfo(Player& player, Union& own)
{
    Cmd::tagUnionQuestInfo answer{};
    Cmd::setText(answer.name, own.name);
    Cmd::setText(answer.roleName, leaderOf(own, player.realm));
    Cmd::setText(answer.declaration, own.declaration);
    // The player's own entry is built afresh each time, as the union does not store it.
    answer.me =
        describeMember(player.role, static_cast<uint32_t>(player.role.guild.office), player.visit.scene);
    answer.cardValue1 = powerOf(own, player.role);
    answer.cardValue2 = own.joinPower;
    answer.exp = own.exp;
    answer.funds = own.funds;
    answer.level = own.level;
    answer.memberCount = sizeOf(own, player.role);
    answer.badge = own.badge;
    answer.hallLevel = own.buildings[kHall];
    answer.shopLevel = own.buildings[kShop];
    if (isInTraining(player.role)) {
        answer.kind = 1;
        answer.degree = 8;
        answer.trainingClass = 3;
        // In training this field carries a time that lies ahead, two days and five hours from now.
        answer.me.offlineSince = player.now() + 2 * kDay + 5 * kHour;
    }
    player.send(answer);
}

// The purpose goes back to the client as it came. The count has to match the records that follow,
// so the player, whom sizeOf counts, is written first and then the stored members. This holds for
// a union that he is in, which is what the callers pass.
void sendMembers(Player& player, const Union& own, uint32_t purpose = 0)
{
    Cmd::tagUnionMembers list{};
    list.asksForPartners = purpose;
    list.kind = isInTraining(player.role);
    list.count = sizeOf(own, player.role);
    RecordWriter answer(list);
    answer.add(
        describeMember(player.role, static_cast<uint32_t>(player.role.guild.office), player.visit.scene));
    for (const UnionMember& member : own.members)
        answer.add(member);
    player.send(answer);
}

// The oldest are forgotten: all of them go into one message.
void addEvent(Player& player, Union& own, uint32_t kind, int text, std::string_view name, uint32_t value = 0)
{
    constexpr size_t kMostEvents = 100;
    // Makes room before adding, so the list never grows past 100 by this way.
    if (own.events.size() >= kMostEvents)
        own.events.erase(own.events.begin());
    own.events.push_back(makeEvent(kind, text, name, value, player.now()));
    player.send(own.events.back());
}

// The value is the new total and not the difference, except for kBuildingLevel, where it names the
// building and level carries its new level.
void sendChange(Player& player, uint32_t op, uint32_t value, int level = 0)
{
    Cmd::tagUnionBuilding change{};
    change.op = op;
    change.value = value;
    change.level = static_cast<uint32_t>(level);
    player.send(change);
}

// The union gets it by the doing of this member.
void earn(Player& player, Union& own, uint32_t funds)
{
    // Raised first, because the message carries the new total; the event carries only the part
    // added.
    own.funds += funds;
    sendChange(player, Cmd::tagUnionBuilding::kFunds, own.funds);
    addEvent(player, own, Cmd::tagUnionEvent::kCounted, kHasGiven, player.role.name, funds);
}

// What he does

void enter(Player& player, Union& own, uint32_t office)
{
    // Set before sendOwn, which reads it. The union's list of members stays untouched, as it
    // leaves players out.
    player.role.guild = {own.id, own.name, static_cast<int>(own.badge), static_cast<int>(office)};
    player.set("UNION_TYPE", kFormalUnion);
    sendOwn(player);
    addEvent(player, own, Cmd::tagUnionEvent::kNamed, kHasJoined, player.role.name);
}

// Whether he has left a union too short a time ago, which he is told.
bool hasToWait(Player& player)
{
    // Counted in 64 bits, so that a time already past gives a negative number instead of wrapping
    // around. The waiting time is in seconds, like the clock.
    const int64_t end =
        int64_t{player.number(kLeftAt)} + player.realm.table(kLevels).cellToInt32(1, "re_in_time");
    const int64_t seconds = end - player.now();
    // Told in minutes, rounded up: 60 seconds left are 1 minute, 61 are (61 + 59) / 60 = 2.
    if (seconds > 0)
        player.tell(kHasToWait, static_cast<int>((seconds + 59) / 60));
    return seconds > 0;
}

void leave(Player& player)
{
    // The guild and the contribution are cleared before the two messages that report them. Nothing
    // has to be removed from the union itself, which never listed him.
    player.role.guild = {};
    player.set("UNION_TYPE", 0);
    player.set(kContribution, 0);
    tellContribution(player);
    sendOwn(player);
}

void found(Player& player, Cmd::tagCreateUnion request)
{
    Unions& unions = unionsOf(player);
    const std::string name(Cmd::text(request.name));
    const auto isTaken = [&](const auto& entry) { return entry.second.name == name; };
    // Only a name in use is answered with a text; the refusals below stay silent.
    if (std::ranges::any_of(unions, isTaken))
        return player.tell(kNameIsTaken);
    // The payment stands last, so it is not taken from someone who is in a union already or gives
    // no name.
    if (player.role.guild.id != 0 || name.empty() ||
        !player.take("money", player.realm.table(kLevels).cellToInt32(1, "create_money")))
        return;
    // One above the highest id in use, so the id of a dissolved union can come back. That is why
    // dissolve has to clear it from the roles.
    const int id = unions.rbegin()->first + 1;
    Union& own = unions[id] = {.id = id, .name = name, .declaration = "", .badge = request.badge};
    // Lets the first stranger in a minute after the founding at the earliest.
    own.grownAt = player.now();
    enter(player, own, kLeader);
}

void list(Player& player)
{
    std::vector<const Union*> byPower;
    for (const auto& [id, other] : unionsOf(player))
        byPower.push_back(&other);
    // Strongest first; unions of equal power keep the order of their ids.
    std::ranges::stable_sort(byPower, std::ranges::greater(),
                             [&](const Union* other) { return powerOf(*other, player.role); });
    std::vector<Cmd::tagUnionList::Union> entries;
    for (const Union* other : byPower) {
        Cmd::tagUnionList::Union& entry = entries.emplace_back();
        entry.id = static_cast<uint32_t>(other->id);
        entry.power = powerOf(*other, player.role);
        entry.members = sizeOf(*other, player.role);
        Cmd::setText(entry.name, other->name);
        Cmd::setText(entry.declaration, other->declaration);
        entry.joinPower = other->joinPower;
        // The entry is already in the list, so the order starts at 1.
        entry.order = static_cast<uint32_t>(entries.size());
        entry.level = other->level;
        entry.hallLevel = static_cast<uint32_t>(other->buildings[kHall]);
        Cmd::setText(entry.leader, leaderOf(*other, player.realm));
    }
    player.sendList(Cmd::tagUnionList{}, entries);
}

void appoint(Player& player, Union& own, Cmd::tagAppointMember request)
{
    // Searches the stored members only, so the player's own id is not found and the request is
    // dropped, as is an office outside 1 to 5.
    const auto member = std::ranges::find(own.members, request.playerId, &UnionMember::id);
    if (member == own.members.end() || request.office < kPlainMember || request.office > kLeader)
        return;
    // The player hands over the lead and becomes a plain member, so that there are not two
    // leaders. It is done before sendMembers, which sends his office, too.
    if (request.office == kLeader)
        player.role.guild.office = static_cast<int>(kPlainMember);
    member->office = request.office;
    addEvent(player, own, Cmd::tagUnionEvent::kAppointed, kIsAppointed, Cmd::text(member->name),
             request.office);
    sendMembers(player, own);
    // The head of the union names its leader, so it is sent again only when he changes.
    if (request.office == kLeader)
        sendInfo(player, own);
}

void expel(Player& player, Union& own, uint32_t id)
{
    const auto member = std::ranges::find(own.members, id, &UnionMember::id);
    if (member == own.members.end())
        return;
    // A copy, as the event needs the name after the member has been erased.
    const std::string name(Cmd::text(member->name));
    own.members.erase(member);
    // Remembered so that welcome does not let the same one in again a minute later.
    own.expelled.insert(id);
    // A member may also be a neighbour with the same id, whose own role would go on naming this
    // union.
    const auto neighbour =
        std::ranges::find(player.realm.neighbours, id, [](const auto& other) { return other.role.id; });
    if (neighbour != player.realm.neighbours.end())
        neighbour->role.guild = {};
    addEvent(player, own, Cmd::tagUnionEvent::kNamed, kIsExpelled, name);
    sendMembers(player, own);
}

bool hasRoom(const Union& own, const Player& player)
{
    // The hall is building 0, so its row equals its level: level 2 reads row 2.
    const int row = kHall * 100 + own.buildings[kHall];
    return sizeOf(own, player.role) < player.realm.table(kBuildings).cellToUInt32(row, "effectd_param1");
}

bool isInAny(const Unions& unions, std::string_view name)
{
    // Compares names and not ids. A stranger stays in realm.strangers after joining, and this
    // check is what keeps him from joining twice.
    return std::ranges::any_of(unions, [&](const auto& entry) {
        const auto names = std::views::transform(
            entry.second.members, [](const UnionMember& member) { return Cmd::text(member.name); });
        return std::ranges::count(names, name) > 0;
    });
}

// Strangers join a union that the player leads, one a minute, while it has room and they are strong enough.
void welcome(Player& player)
{
    Union* led = unionOf(player);
    if (!led)
        return;
    Union& own = *led;
    const uint32_t now = player.now();
    // The cheap tests come first, since this runs on every tick of the timer. grownAt is never
    // later than now, so the unsigned difference does not wrap.
    if (player.role.guild.office != static_cast<int>(kLeader) || now - own.grownAt < kMinute ||
        !hasRoom(own, player))
        return;
    const auto newcomer = std::ranges::find_if(player.realm.strangers, [&](const Role& role) {
        // cmp_greater_equal compares by value even if the two powers differ in sign, where a plain
        // comparison could turn a negative one into a huge one.
        return std::cmp_greater_equal(powerOf(role), own.joinPower) && !own.expelled.contains(role.id) &&
               !isInAny(unionsOf(player), role.name);
    });
    if (newcomer == player.realm.strangers.end())
        return;
    // Starts the next minute of waiting, so that a single stranger joins at a time.
    own.grownAt = now;
    own.members.push_back(describeMember(*newcomer, kPlainMember, townAt(0)));
    addEvent(player, own, Cmd::tagUnionEvent::kNamed, kHasJoined, newcomer->name);
}

void donate(Player& player, Union& own, uint32_t way)
{
    const zConfigTable& donations = player.realm.table("data/unionhalldonate.csv");
    constexpr const char* kCount = "UNION_DONATE_NUM";
    constexpr int kMost = 3;
    // A price of 0 counts as paid and takes nothing, so a way may cost money, gold or neither.
    const auto pays = [&](const char* coin, const char* column) {
        const int price = donations.cellToInt32(way, column);
        return price == 0 || player.take(coin, price);
    };
    // An unknown way or a fourth donation ends here before anything is taken, as the conditions
    // are tested from left to right.
    if (!donations.row(way) || player.number(kCount) >= kMost || !pays("money", "consumemoney") ||
        !pays("gold", "consumediamond"))
        return;
    player.add(kCount);
    player.add(kContribution, donations.cellToInt32(way, "addunioncontributevalue"));
    const uint32_t funds = donations.cellToUInt32(way, "addunionmoney");
    // A tenth of the funds, rounded down: 1800 bring 180 experience. The member's contribution has
    // a column of its own.
    own.exp += funds / 10;
    tellContribution(player);
    sendChange(player, Cmd::tagUnionBuilding::kExp, own.exp);
    // Adds the funds, reports them and writes the event, so only experience and contribution are
    // sent here.
    earn(player, own, funds);
}

// False, and nothing happens, when the union lacks either.
bool spend(Player& player, Union& own, uint32_t exp, uint32_t funds)
{
    // Both are compared before either is lowered, so nothing is half paid and the unsigned values
    // cannot wrap below 0.
    if (own.exp < exp || own.funds < funds)
        return false;
    own.exp -= exp;
    own.funds -= funds;
    sendChange(player, Cmd::tagUnionBuilding::kExp, own.exp);
    sendChange(player, Cmd::tagUnionBuilding::kFunds, own.funds);
    return true;
}

void raiseUnion(Player& player, Union& own)
{
    const zConfigTable& levels = player.realm.table(kLevels);
    const uint32_t next = own.level + 1;
    // The price stands in the row of the level to reach. At the highest level there is no such
    // row, and nothing is spent. The level rises only once spend has succeeded.
    if (levels.row(next) &&
        spend(player, own, levels.cellToUInt32(next, "nexp"), levels.cellToUInt32(next, "nmoney")))
        sendChange(player, Cmd::tagUnionBuilding::kLevel, ++own.level);
}

void raiseBuilding(Player& player, Union& own, uint32_t building)
{
    const zConfigTable& buildings = player.realm.table(kBuildings);
    // The number comes from the request and is used as an index below.
    if (building >= std::size(own.buildings))
        return;
    // The row of the level to reach: a shop of level 2 looks at 1 * 100 + 2 + 1 = 103.
    const int row = static_cast<int>(building) * 100 + own.buildings[building] + 1;
    // spend stands last, because it takes the price as soon as it is asked; a missing row or too
    // low a union must stop before it.
    if (buildings.row(row) && own.level >= buildings.cellToUInt32(row, "union_limit") &&
        spend(player, own, buildings.cellToUInt32(row, "consume_exp"),
              buildings.cellToUInt32(row, "consume_money")))
        sendChange(player, Cmd::tagUnionBuilding::kBuildingLevel, building, ++own.buildings[building]);
}

void join(Player& player, Cmd::tagJoinUnion request)
{
    Unions& unions = unionsOf(player);
    const auto chosen = unions.find(static_cast<int>(request.unionId));
    // hasToWait comes last, since it also tells him the minutes, which makes sense only if he
    // could join otherwise.
    if (player.role.guild.id == 0 && chosen != unions.end() && !hasToWait(player))
        enter(player, chosen->second, kPlainMember);
}

void listMembers(Player& player, Cmd::tagUnionMembers query)
{
    if (const Union* own = unionOf(player))
        sendMembers(player, *own, query.asksForPartners);
    else
        player.send(query);  // nobody
}

void leaveOrExpel(Player& player, Union& own, Cmd::tagLeaveUnion leaver)
{
    // An id of 0 means that the player himself leaves.
    if (leaver.expelledId != 0)
        return expel(player, own, leaver.expelledId);
    leave(player);
    // Only leaving by choice starts the waiting time; dissolve does not set it.
    player.set(kLeftAt, static_cast<int>(player.now()));
}

void dissolve(Player& player, Union& own)
{
    // Copied first: own refers into the map and is gone after the erase, so it must not be used
    // below.
    const int id = own.id;
    unionsOf(player).erase(id);
    leave(player);
    for (Role& role : player.realm.roles) {  // others may have been in it, too
        if (role.guild.id != id)
            continue;
        // Without this, such a role would belong to the next union that found gives the same id.
        role.guild = {};
        role.variables["UNION_TYPE"] = role.variables[kContribution] = 0;
    }
}

void change(Player& player, Union& own, Cmd::tagSetUnionInfo change)
{
    if (change.setinfo == change.kDeclaration)
        own.declaration = Cmd::text(change.decl);
    else if (change.setinfo == change.kPowerLimit)
        own.joinPower = change.powerlimit;
    // Both are sent whatever was asked, so an unknown setinfo changes nothing but still gets the
    // present state.
    sendInfo(player, own);
    sendMembers(player, own);
}

// The value depends on the op: the row of the donation for kDonate, the index of the building for
// kRaiseBuilding, and unused for kRaiseUnion.
void build(Player& player, Union& own, Cmd::tagUnionBuilding wish)
{
    if (wish.op == wish.kDonate)
        donate(player, own, wish.value);
    else if (wish.op == wish.kRaiseUnion)
        raiseUnion(player, own);
    else if (wish.op == wish.kRaiseBuilding)
        raiseBuilding(player, own, wish.value);
}

// For a player who is in one.
template <class... Records>
auto forMember(void (*act)(Player&, Union&, Records...))
{
    // Looks the union up anew for every request, so no reference outlives a dissolved one; without
    // a union the request is dropped. Records may be empty, as for sendInfo and dissolve, which
    // need nothing from the message.
    return [act](Player& player, Records... record) {
        if (Union* own = unionOf(player))
            act(player, *own, record...);
    };
}

}  // namespace

void addToFunds(Player& player, uint32_t funds)
{
    // Without a union or with 0 funds nothing is sent, and no empty event is written.
    if (Union* own = unionOf(player); own && funds > 0)
        earn(player, *own, funds);
}

void tellContribution(Player& player)
{
    sendChange(player, Cmd::tagUnionBuilding::kContribution,
               static_cast<uint32_t>(player.number(kContribution)));
}

UnionShop shopOfUnion(const Player& player)
{
    const Union* own = unionOf(player);
    if (!own)
        return {};
    // The shop is building 1, so level 2 reads row 102. A percentage of 0 or less is taken as 100;
    // without a union the result is a default UnionShop.
    const int level = own->buildings[kShop];
    const int percent = player.realm.table(kBuildings).cellToInt32(kShop * 100 + level, "effectd_param2");
    return {level, percent > 0 ? percent : 100};
}

// He dresses like a neighbour of his calling, if there is one.
std::optional<Role> findUnionMember(const Player& player, uint32_t id)
{
    const Union* own = unionOf(player);
    if (!own)
        return {};
    // Finds stored members only; for the player's own id the result is empty.
    const auto member = std::ranges::find(own->members, id, &UnionMember::id);
    if (member == own->members.end())
        return {};
    const auto alike = std::ranges::find(player.realm.neighbours, static_cast<int>(member->occupation),
                                         [](const Neighbour& other) { return other.role.occupation; });
    // A copy, so the id, name, level and power set below do not touch the neighbour himself.
    // Without one of the same calling, the first neighbour lends his looks.
    Role role = (alike == player.realm.neighbours.end() ? player.realm.neighbours.front() : *alike).role;
    role.id = member->id;
    role.name = Cmd::text(member->name);
    role.level = static_cast<int>(member->level);
    role.variables["PLAYER_POWER"] = static_cast<int>(member->power);
    return role;
}

void greetWithUnion(Player& player)
{
    const Union* own = unionOf(player);
    if (!own)
        return;
    // Who he is in the union goes out first, then the events, oldest first.
    sendOwn(player);
    Cmd::tagUnionEvents head{};
    player.sendList(head, own->events);
}

void addUnionAnswers(GameServer& server)
{
    // Ticks far more often than strangers may join; welcome itself keeps to the minute.
    server.every(1000, welcome);
    server.on<Cmd::tagCreateUnion>(found);
    server.on<Cmd::tagUnionList>(list);
    server.on<Cmd::tagJoinUnion>(join);
    server.on<Cmd::tagUnionMembers>(listMembers);
    server.on<Cmd::tagUnionQuestInfo>(forMember(sendInfo));
    server.on<Cmd::tagLeaveUnion>(forMember(leaveOrExpel));
    server.on<Cmd::tagAppointMember>(forMember(appoint));
    server.on<Cmd::tagDissolveUnion>(forMember(dissolve));
    server.on<Cmd::tagSetUnionInfo>(forMember(change));
    server.on<Cmd::tagUnionBuilding>(forMember(build));
}

}  // namespace host
