// What outlasts the small server: its accounts, its roles and their unions, in a file.
#include <fcntl.h>
#include <sys/file.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <ranges>
#include <tuple>
#include <type_traits>
#include <utility>
#include <variant>

#include "Classes/data/json.h"
#include "ga/resource/resource.h"
#include "host/server/game_server.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/log.h"

namespace host {

namespace {

// Writes the server's lasting state to a JSON file and reads it back at the start. keepIn locks
// the folder, loads the file, hands roles and unions to the realm and adds a push that calls save
// from time to time; save writes when the content has changed. toJson and read are a pair of
// templates that walk the Members lists and choose a form by the kind of type, so a new form in
// one needs its counterpart in the other. Both methods share kept_, with the folder, the lock, the
// last content and whether writing failed.
constexpr uint32_t kEveryMs = 500;  // so much a kill can cost
// Appended to the folder as it is, so the folder's name has to end with a slash.
constexpr const char* kFile = "roles.json";

// The members of a struct, all of them and in its order. Each has its name in the file, too: one that an
// older file doesn't have keeps the value with which it begins.
template <class Type>
struct Members;

// Pairs the member's name as text with a pointer to it, and relies on the alias Whole in the
// specialisation. The name is the key in the file: once a member is renamed, its value in older
// files is no longer found.
#define MEMBER(name) std::pair(#name, &Whole::name)

// The order has to fit the declaration of the struct, since namesAll tries to build an Item from
// values of these types in this order.
template <>
struct Members<Item> {
    using Whole = Item;
    static constexpr std::tuple kAll{MEMBER(uuid), MEMBER(key), MEMBER(properties)};
};

template <>
struct Members<Role::Purse> {
    using Whole = Role::Purse;
    static constexpr std::tuple kAll{MEMBER(money),       MEMBER(gold),     MEMBER(salary),
                                     MEMBER(hisSalary),   MEMBER(critters), MEMBER(essence),
                                     MEMBER(achievement), MEMBER(exp),      MEMBER(vipExp)};
};

template <>
struct Members<Role::Sprite> {
    using Whole = Role::Sprite;
    static constexpr std::tuple kAll{MEMBER(type),   MEMBER(state),   MEMBER(level),   MEMBER(star),
                                     MEMBER(colour), MEMBER(quality), MEMBER(starExp), MEMBER(levelExp)};
};

template <>
struct Members<Role::Horcrux> {
    using Whole = Role::Horcrux;
    static constexpr std::tuple kAll{MEMBER(step), MEMBER(level), MEMBER(experience)};
};

template <>
struct Members<Role::Guild> {
    using Whole = Role::Guild;
    static constexpr std::tuple kAll{MEMBER(id), MEMBER(name), MEMBER(logo), MEMBER(office)};
};

template <>
struct Members<Role::Task> {
    using Whole = Role::Task;
    static constexpr std::tuple kAll{MEMBER(id), MEMBER(state)};
};

template <>
struct Members<Role::Errand> {
    using Whole = Role::Errand;
    static constexpr std::tuple kAll{MEMBER(id), MEMBER(state), MEMBER(progress), MEMBER(stars),
                                     MEMBER(goal)};
};

template <>
struct Members<Role::Achievement> {
    using Whole = Role::Achievement;
    static constexpr std::tuple kAll{MEMBER(progress), MEMBER(isReached), MEMBER(isRewarded)};
};

template <>
struct Members<Role::Mail> {
    using Whole = Role::Mail;
    static constexpr std::tuple kAll{MEMBER(id),   MEMBER(title),  MEMBER(text),
                                     MEMBER(time), MEMBER(isRead), MEMBER(goods)};
};

template <>
struct Members<Role::Hire> {
    using Whole = Role::Hire;
    static constexpr std::tuple kAll{MEMBER(roleId), MEMBER(end)};
};

template <>
struct Members<Role::Mercenaries> {
    using Whole = Role::Mercenaries;
    static constexpr std::tuple kAll{MEMBER(hires), MEMBER(price), MEMBER(money), MEMBER(gold),
                                     MEMBER(lastStarFight)};
};

template <>
struct Members<Role::Exchange> {
    using Whole = Role::Exchange;
    static constexpr std::tuple kAll{MEMBER(commodity), MEMBER(time)};
};

template <>
struct Members<Role::Carts> {
    using Whole = Role::Carts;
    static constexpr std::tuple kAll{MEMBER(set), MEMBER(isGone), MEMBER(star)};
};

template <>
struct Members<Role::Hunt> {
    using Whole = Role::Hunt;
    static constexpr std::tuple kAll{MEMBER(thrown), MEMBER(target), MEMBER(freeAt)};
};

template <>
struct Members<Role::LadderFight> {
    using Whole = Role::LadderFight;
    static constexpr std::tuple kAll{MEMBER(challenger), MEMBER(defender), MEMBER(hasWon),
                                     MEMBER(rankBefore), MEMBER(rank),     MEMBER(time)};
};

template <>
struct Members<Role::Ladder> {
    using Whole = Role::Ladder;
    static constexpr std::tuple kAll{MEMBER(ranks), MEMBER(settledAt), MEMBER(rewardRank),
                                     MEMBER(isRewardTaken), MEMBER(fights)};
};

template <>
struct Members<Role::Idling> {
    using Whole = Role::Idling;
    static constexpr std::tuple kAll{MEMBER(login), MEMBER(start), MEMBER(seconds)};
};

template <>
struct Members<Role::Mining> {
    using Whole = Role::Mining;
    static constexpr std::tuple kAll{MEMBER(login), MEMBER(start), MEMBER(mine), MEMBER(finds),
                                     MEMBER(gains)};
};

template <>
struct Members<Role::Invites> {
    using Whole = Role::Invites;
    static constexpr std::tuple kAll{MEMBER(invited), MEMBER(taken), MEMBER(code)};
};

// A member added to Role has to be added here at the same place, or the static_assert in toJson
// stops the build. Members that are structs themselves, such as the purse, are written through
// their own lists.
template <>
struct Members<Role> {
    using Whole = Role;
    static constexpr std::tuple kAll{MEMBER(id),
                                     MEMBER(account),
                                     MEMBER(name),
                                     MEMBER(occupation),
                                     MEMBER(occupationLevel),
                                     MEMBER(level),
                                     MEMBER(createdAt),
                                     MEMBER(knownSince),
                                     MEMBER(lastLogin),
                                     MEMBER(purse),
                                     MEMBER(variables),
                                     MEMBER(items),
                                     MEMBER(bag),
                                     MEMBER(equipment),
                                     MEMBER(skills),
                                     MEMBER(skillSlots),
                                     MEMBER(titles),
                                     MEMBER(sprites),
                                     MEMBER(wings),
                                     MEMBER(wornWing),
                                     MEMBER(horcrux),
                                     MEMBER(guild),
                                     MEMBER(mainTask),
                                     MEMBER(sideTasks),
                                     MEMBER(doneTasks),
                                     MEMBER(dailyTasks),
                                     MEMBER(bounties),
                                     MEMBER(salaryTasks),
                                     MEMBER(achievements),
                                     MEMBER(achievementPoints),
                                     MEMBER(scores),
                                     MEMBER(wins),
                                     MEMBER(friends),
                                     MEMBER(blockedNames),
                                     MEMBER(mails),
                                     MEMBER(periods),
                                     MEMBER(mercenaries),
                                     MEMBER(exchanges),
                                     MEMBER(carts),
                                     MEMBER(hunt),
                                     MEMBER(ladder),
                                     MEMBER(idling),
                                     MEMBER(mining),
                                     MEMBER(invites),
                                     MEMBER(summonedBoss),
                                     MEMBER(barredUntil),
                                     MEMBER(cards)};
};

template <>
struct Members<Union> {
    using Whole = Union;
    static constexpr std::tuple kAll{
        MEMBER(id),     MEMBER(name),     MEMBER(declaration), MEMBER(badge),     MEMBER(level),
        MEMBER(exp),    MEMBER(funds),    MEMBER(joinPower),   MEMBER(buildings), MEMBER(members),
        MEMBER(events), MEMBER(expelled), MEMBER(grownAt)};
};

template <>
struct Members<Realm::Ids> {
    using Whole = Realm::Ids;
    static constexpr std::tuple kAll{MEMBER(role), MEMBER(item)};
};

#undef MEMBER

// Members is declared but not defined for other types, so kAll can't be named for them and the
// concept is false instead of an error.
template <class Type>
concept Struct = requires
{
    Members<Type>::kAll;
};
// Kept apart because a string is a range, too, and would otherwise become an array of characters.
template <class Type>
concept Text = std::is_same_v<Type, std::string>;
template <class Type>
concept List = std::ranges::range<Type> && !Text<Type>;
// One that goes over the link, too.
template <class Type>
concept Record = std::is_class_v<Type> && Cmd::Packed<Type> && !List<Type>;
// A std::set or std::map can emplace() without arguments as well, so List has to be tested before
// this.
template <class Type>
concept Optional = requires(Type value)
{
    value.emplace();
};
template <class Type>
concept Pair = requires(Type value)
{
    value.second;
};
template <class Type>
concept Variable = std::is_same_v<Type, Role::Variable>;

template <class Type, class Member>
using ValueOf =
    std::remove_cvref_t<decltype(std::declval<Type&>().*std::declval<typename Member::second_type>())>;

// False when a member of the struct has no name: then it takes one value more.
template <class Type>
constexpr bool namesAll()
{
    // Both tests ask the compiler whether an aggregate can be built from the listed types; nothing
    // is run. If a struct has id and state but the list has id alone, Type{id} compiles, but so
    // does Type{id, {}}: a member is left over and the answer is false. A name too many already
    // fails the first test.
    return std::apply(
        []<class... Member>(const Member&...) {
            constexpr bool isInOrder = requires
            {
                Type{std::declval<ValueOf<Type, Member>>()...};
            };
            constexpr bool lacksOne = requires
            {
                Type{std::declval<ValueOf<Type, Member>>()..., {}};
            };
            return isInOrder && !lacksOne;
        },
        Members<Type>::kAll);
}

template <class Type>
Json toJson(const Type& value)
{
    if constexpr (Struct<Type>) {
        static_assert(namesAll<Type>(), "it would be lost with the program");
        Json json = Json::object();
        const auto add = [&](const auto& member) { json.set(member.first, toJson(value.*member.second)); };
        std::apply([&](const auto&... member) { (add(member), ...); }, Members<Type>::kAll);
        return json;
    } else if constexpr (List<Type>) {
        // A map comes out as an array of [key, value], since its elements are pairs; that way its
        // keys needn't be texts.
        Json json = Json::array();
        for (const auto& element : value)
            json.append(toJson(element));
        return json;
    } else if constexpr (Pair<Type>) {
        return Json::array({toJson(value.first), toJson(value.second)});
    } else if constexpr (Optional<Type>) {
        // An empty one becomes null, which read passes over, so it stays empty in a role that is
        // read anew.
        return value ? toJson(*value) : Json();
    } else if constexpr (Variable<Type>) {
        // The file has no mark for the type that is held: read makes a text of a text and a number
        // of anything else.
        return std::visit([](const auto& held) { return toJson(held); }, value);
    } else if constexpr (Record<Type>) {
        return ga::resource::Base64EncodeData(reinterpret_cast<const unsigned char*>(&value), sizeof value);
    } else if constexpr (Text<Type>) {
        const Json text(value);
        return text ? text : Json("");  // no UTF-8
    } else {
        return value;
    }
}

// A value that isn't there stays as it is.
template <class Type>
void read(const Json& json, Type& value)
{
    if (!json)
        return;
    if constexpr (Struct<Type>) {
        const auto readMember = [&](const auto& member) { read(json[member.first], value.*member.second); };
        std::apply([&](const auto&... member) { (readMember(member), ...); }, Members<Type>::kAll);
    } else if constexpr (requires { std::tuple_size<Type>::value; } && List<Type>) {
        // A std::array can't be cleared and filled like the lists below, so its places are read
        // one by one; what the file has beyond them is ignored.
        for (size_t i = 0; i < value.size(); ++i)
            read(json.at(i), value[i]);
    } else if constexpr (List<Type>) {
        value.clear();
        for (const Json& item : json.items()) {
            if constexpr (requires { typename Type::mapped_type; }) {
                // The map's own value_type has a const key, into which nothing can be read, so the
                // pair is spelled out without the const.
                std::pair<typename Type::key_type, typename Type::mapped_type> element{};
                read(item, element);
                value.insert(std::move(element));
            } else {
                typename Type::value_type element{};
                read(item, element);
                // Inserting at the end works for a vector and, with the end as a mere hint, for a
                // set.
                value.insert(value.end(), std::move(element));
            }
        }
    } else if constexpr (Pair<Type>) {
        read(json.at(0), value.first);
        read(json.at(1), value.second);
    } else if constexpr (Optional<Type>) {
        // Null has been turned away at the top, so the optional gets a value just when the file
        // has one.
        read(json, value.emplace());
    } else if constexpr (Variable<Type>) {
        value = json.isText() ? Type(json.text()) : Type(json.number());
    } else if constexpr (Record<Type>) {
        const std::string bytes = ga::resource::Base64DecodeData(json.text());
        // The file holds the bytes as they lay in memory. When the record has changed its size
        // since, it keeps its default, as a copy would fill it wrongly or read past the bytes.
        if (bytes.size() == sizeof value)
            std::memcpy(&value, bytes.data(), sizeof value);
    } else if constexpr (Text<Type>) {
        value = json.text();
    } else if constexpr (std::is_same_v<Type, bool>) {
        value = json.boolean(value);
    } else if constexpr (std::is_enum_v<Type>) {
        value = static_cast<Type>(json.number(value));
    } else {
        value = json.number<Type>(value);
    }
}

// Nothing without a file, and for one that is no such world: that is set aside, and the log says so. False
// when it can't be, and would be lost.
bool load(const std::string& path, Json& world)
{
    std::error_code error;
    // When exists itself fails, it isn't certain that there is no file, so reading is tried
    // nevertheless.
    if (!std::filesystem::exists(path, error) && !error)
        return true;
    std::ifstream file(path, std::ios::binary);
    world = Json::parse(std::string(std::istreambuf_iterator(file), {}));
    if (world["roles"].isArray())
        return true;
    world = {};
    std::string aside;
    // The first pass makes .damaged1 and later ones count on while the name is taken, because the
    // rename would replace a file that was set aside earlier.
    for (int i = 1; aside.empty() || std::filesystem::exists(aside, error); ++i)
        aside = path + ".damaged" + std::to_string(i);
    std::filesystem::rename(path, aside, error);
    platform::log(path + " can't be read. " +
                  (error ? "It stays there, and the roles of this game are lost with it."
                         : "It is called " + aside + " now, and the game begins anew."));
    // On false, keepIn leaves the path empty, and so save doesn't write over the file that stayed.
    return !error;
}

}  // namespace

void GameServer::keepIn(const std::string& folder)
{
    addPush(100, [this](GameLink&) {
        if (platform::elapsed(kept_.at, platform::steadyMs(), kEveryMs))  // a fast game's time flies
            save();
    });
    const std::lock_guard lock(mutex_);
    // The descriptor stays open in kept_.lock, since closing it would release the lock. O_CLOEXEC
    // keeps a program started from here from holding it on.
    kept_.lock = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // LOCK_NB makes flock return at once instead of waiting for the other game. Other errors, as
    // with a folder that couldn't be opened, don't count as taken.
    const bool isTaken = flock(kept_.lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (isTaken)
        platform::log("Another game keeps its roles in " + folder +
                      ": what happens in this one is lost with it.");
    Json world;
    // The file is loaded even when another game holds the folder, so this one still begins with
    // its roles; but the path stays empty then, and save does nothing.
    if (load(folder + kFile, world) && !isTaken)
        kept_.path = folder;
    if (!world)
        return;
    read(world["accounts"], passwords_);
    read(world["welcomed"], realm_->welcomed);
    std::vector<Role> roles;
    std::map<int, Union> unions;
    Realm::Ids last;
    read(world["roles"], roles);
    read(world["unions"], unions);
    read(world["last"], last);
    realm_->restore(std::move(roles), std::move(unions), last);
    // The calendar moves forward when the file is ahead of it: with 1000 in the file and 400 on
    // the clock, 600 are skipped. The difference below is signed and 64 bits wide, so a file
    // behind the clock gives a negative number and not a huge one.
    const auto time = world["time"].number<uint32_t>();
    realm_->shuffle(time);
    // The calendar never goes back: a fast game would begin on a day long past.
    if (const int64_t ahead = time - int64_t{platform::gameClock().calendar()}; ahead > 0)
        time_.skip(static_cast<uint32_t>(ahead));
}

void GameServer::save()
{
    if (kept_.path.empty())
        return;
    // Set before the comparison below, so that an unchanged world, too, is looked at again after
    // kEveryMs and not at the next push.
    kept_.at = platform::steadyMs();
    Json world = Json::object({{"accounts", toJson(passwords_)},
                               {"welcomed", toJson(realm_->welcomed)},
                               {"roles", toJson(realm_->roles)},
                               {"unions", toJson(realm_->unions)},
                               {"last", toJson(realm_->last)}});
    // Dumped before the time is added. With it, the content would differ from second to second,
    // and the file would be written although nothing had happened.
    std::string content = world.dumpCompact();
    if (content == kept_.content)
        return;
    world.set("time", time_.calendar() + 1);  // the second that has begun
    const std::string whole = world.dumpCompact();
    const std::span bytes(reinterpret_cast<const uint8_t*>(whole.data()), whole.size());
    // It doesn't wait for the disk, as players wait for answers meanwhile.
    const bool hadFailed = std::exchange(kept_.hasFailed, !platform::files::store(kept_.path, kFile, bytes));
    // The content is remembered after a successful write alone, so a failed one is tried again by
    // a later push. hadFailed lets the log tell of the first failure in a row and not of those
    // that follow.
    if (!kept_.hasFailed)
        kept_.content = std::move(content);
    else if (!hadFailed)
        platform::log("The roles can't be written to " + kept_.path + kFile + ".");
}

}  // namespace host
