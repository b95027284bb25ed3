// The account's roles: their list, making and deleting one, and entering the game with it.
#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/role.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr size_t kMostRoles = 3;
constexpr int kOccupations = 4;
constexpr uint32_t kZone = 1;

// Why a role isn't made.
enum : uint8_t { kNameTaken = 1, kNotAllowed = 2 };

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

void listRoles(GameLink& link, const Realm& realm)
{
    Json list = Json::array();
    for (const Role& role : realm.roles)
        list.append(describeInList(role));
    sendRoleList(link, list.dumpCompact());
}

void createRole(GameLink& link, Realm& realm, Cmd::tagMsgCreateRole request)
{
    const std::string name(Cmd::text(request.name));
    const bool isAllowed = realm.roles.size() < kMostRoles && !name.empty() && Json(name) &&
                           request.occ >= 1 && request.occ <= kOccupations;
    if (!isAllowed || realm.isNameTaken(name)) {
        request.result = isAllowed ? kNameTaken : kNotAllowed;
        return link.send(request);
    }
    Role& role = realm.roles.emplace_back(realm.makeRole(name, request.occ));
    role.createdAt = role.knownSince = link.time().calendar();
    listRoles(link, realm);
}

void enterGame(GameLink& link, Realm& realm, Role& role)
{
    Cmd::tagInitData data{};
    data.zoneid = kZone;
    data.isNewRole = role.lastLogin == 0;
    data.createTime = role.createdAt;
    role.lastLogin = link.time().calendar();
    renewDay(realm, role, role.lastLogin);
    role.variables.try_emplace("LAST_HUNT_TASK", static_cast<int>(role.lastLogin));
    realm.playerId = role.id;
    Json whole = describe(role);
    whole.set("friends", describeFriends(realm, role));
    link.sendPacked(data, whole.dumpCompact());
    announceMail(link, role);
    greetWithWings(link, realm);
    announceActivities(link, realm);
    tellPowerOfSprites(link, realm);
    greetWithOffers(link, realm);
    greetWithSalary(link, role);
    greetWithUnion(link, realm);
}

}  // namespace

void addRoleAnswers(GameServer& server, Realm& realm)
{
    server.setWelcome([&](GameLink& link) {
        realm.playerId = 0;
        realm.visit.isLoaded = false;
        listRoles(link, realm);
    });
    server.setWelcomeBack([&](GameLink& link) {
        if (realm.player())
            announceActivities(link, realm);
    });
    server.setAnswer(Request::Game, 202, [&](GameLink& link, const RecordReader& request) {
        auto check = request.as<Cmd::tagRoleNameCheck>();
        check.isTaken = realm.isNameTaken(std::string(Cmd::text(check.name)));
        link.send(check);
    });
    server.setAnswer(Request::Game, 6, [&](GameLink& link, const RecordReader& request) {
        createRole(link, realm, request.as<Cmd::tagMsgCreateRole>());
    });
    server.setAnswer(Request::Game, 27, [&](GameLink& link, const RecordReader& request) {
        const uint32_t id = request.as<Cmd::tagDeleteRole>().roleid;
        std::erase_if(realm.roles, [id](const Role& role) { return role.id == id; });
        listRoles(link, realm);
    });
    server.setAnswer(Request::Game, 8, [&](GameLink& link, const RecordReader& request) {
        if (Role* role = realm.findRole(request.as<Cmd::tagSelectRole>().roleid))
            enterGame(link, realm, *role);
    });
}

}  // namespace host
