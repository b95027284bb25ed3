// The account's roles: their list, making and deleting one, and entering the game with it.
#include <algorithm>
#include <ranges>

#include "Classes/net/records/login.h"
#include "Classes/net/records/role.h"
#include "host/server/activity_answers.h"
#include "host/server/day_answers.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"
#include "host/server/offer_answers.h"
#include "host/server/people_answers.h"
#include "host/server/reward_answers.h"
#include "host/server/salary_answers.h"
#include "host/server/sprite_answers.h"
#include "host/server/union_answers.h"
#include "host/server/wing_answers.h"

namespace host {

namespace {

constexpr int kMostRoles = 3;
constexpr int kOccupations = 4;
constexpr uint32_t kZone = 1;

// Why a role isn't made.
enum : uint8_t { kNameTaken = 1, kNotAllowed = 2 };

// Some members are nested JSON and others are strings that hold compact JSON: rolebase, bags, wing
// and spirit are dumped to text first, while items goes in as it stands. A role without sprites
// gets an origid of 0.
Json describeInList(const Role& role)
{
    const Json whole = describe(role);
    return Json::object({
        {"roleid", role.id},
        {"name", role.name},
        {"level", role.level},
        {"occ", role.occupation},
        {"occlevel", role.occupationLevel},
        {"lastlogin", role.lastLogin},
        {"rolebase", Json::object({{"rolebase", whole["rolebase"]}}).dumpCompact()},
        {"items", whole["items"]},
        {"bags", whole["bags"].dumpCompact()},
        {"wing", whole["wing"].dumpCompact()},
        {"spirit", Json::object({{"origid", role.sprites.empty() ? 0 : role.sprites[0].type}}).dumpCompact()},
    });
}

// The predicate keeps a reference to the link, so it must be used while the link lives. A link
// without an account owns no role, since an empty account equals none.
auto isOwnOf(const GameLink& link)
{
    return [&](const Role& role) { return link.account() == role.account; };
}

void listRoles(GameLink& link, const Realm& realm)
{
    Json list = Json::array();
    for (const Role& role : std::views::filter(realm.roles, isOwnOf(link)))
        list.append(describeInList(role));
    sendRoleList(link, list.dumpCompact());
}

// A refusal sends the request itself back with its result filled in; success is answered with the
// fresh role list instead.
void createRole(GameLink& link, Realm& realm, Cmd::tagMsgCreateRole request)
{
    const std::string name(Cmd::text(request.name));
    // With two roles a third may still be made, with three the request is refused.
    const bool isAllowed = link.isAdmitted() &&
                           std::ranges::count_if(realm.roles, isOwnOf(link)) < kMostRoles && !name.empty() &&
                           Json(name) && request.occ >= 1 && request.occ <= kOccupations;
    // A request that isn't allowed gets kNotAllowed even when its name is taken as well, because
    // the name is only looked up once the rest has passed.
    if (!isAllowed || realm.isNameTaken(name)) {
        request.result = isAllowed ? kNameTaken : kNotAllowed;
        return link.send(request);
    }
    Role& role = realm.roles.emplace_back(realm.makeRole(name, request.occ));
    role.account = *link.account();
    role.createdAt = role.knownSince = link.time().calendar();
    listRoles(link, realm);
}

void enterGame(GameLink& link, Realm& realm, Role& role)
{
    Cmd::tagInitData data{};
    data.zoneid = kZone;
    // This has to be read before lastLogin is overwritten below: 0 there means that the role has
    // not entered the game yet.
    data.isNewRole = role.lastLogin == 0;
    data.createTime = role.createdAt;
    role.lastLogin = link.time().calendar();
    renewDay(realm, role, role.lastLogin);
    countStandings(realm, role);
    // try_emplace leaves an existing value alone, so only an entry that finds no such variable
    // sets it to the time of login.
    role.variables.try_emplace("LAST_HUNT_TASK", static_cast<int>(role.lastLogin));
    realm.enter(role);
    Player player(link, realm);
    // The role is described only after the day, the standings and the variables have been brought
    // up to date, so that the client starts with the new values. The greetings further down follow
    // this packet.
    Json whole = describe(role);
    whole.set("friends", describeFriends(player));
    player.sendPacked(data, whole.dumpCompact());
    link.beginStay();
    announceMail(player);
    greetWithWings(player);
    announceActivities(player);
    tellPowerOfSprites(player);
    greetWithOffers(player);
    sendSalaryTasks(player);
    greetWithUnion(player);
}

// He may have been told where to go, but not yet have asked for the way.
void leadOn(Player& player)
{
    // 0 means that no journey is pending; admit() in the scene answers sets it back to 0 once the
    // player is let in.
    if (player.realm.destination != 0)
        player.goTo(player.realm.destination);
}

}  // namespace

void addRoleAnswers(GameServer& server)
{
    // Before a role is in the game there is no Player.
    Realm& realm = server.realm();
    // The handlers hold the realm by reference, so it must live as long as they may be called. A
    // new welcome puts the player back before the choice of a role, and with isLoaded false nobody
    // strolls until a scene has been loaded. The account must be set by then, as it is
    // dereferenced.
    server.setWelcome([&](GameLink& link) {
        realm.playerId = 0;
        realm.visit.isLoaded = false;
        realm.welcome(*link.account(), link.time().calendar());
        listRoles(link, realm);
    });
    server.onReturn(leadOn);
    server.on<Cmd::tagRoleNameCheck>([&](GameLink& link, Cmd::tagRoleNameCheck check) {
        check.isTaken = realm.isNameTaken(std::string(Cmd::text(check.name)));
        link.send(check);
    });
    server.on<Cmd::tagMsgCreateRole>(
        [&](GameLink& link, Cmd::tagMsgCreateRole request) { createRole(link, realm, request); });
    // Both the id and the account must match, so a role of another account stays. The list is sent
    // even if nothing was erased.
    server.on<Cmd::tagDeleteRole>([&](GameLink& link, Cmd::tagDeleteRole request) {
        std::erase_if(realm.roles,
                      [&](const Role& role) { return role.id == request.roleid && isOwnOf(link)(role); });
        listRoles(link, realm);
    });
    server.on<Cmd::tagSelectRole>([&](GameLink& link, Cmd::tagSelectRole choice) {
        // An unknown id or a role of another account gets no answer. The pointer is tested first,
        // as the ownership check dereferences it.
        if (Role* role = realm.findRole(choice.roleid); role && isOwnOf(link)(*role))
            enterGame(link, realm, *role);
    });
}

}  // namespace host
