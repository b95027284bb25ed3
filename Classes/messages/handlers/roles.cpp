// What the game server answers before a role enters the game.
#include "Classes/data/json.h"
#include "Classes/data/occupations.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "platform/shell.h"

// Takes a player from the accepted token to a chosen or newly made role. The role list steers the
// game state: an empty one leads to role creation, and one with roles fills the selection page and
// leads there, unless the player is creating a role, in which case the list is searched for the
// new one. Refusals, locks and the place in the queue go to the pages concerned, and ReShow makes
// a page usable again after a request that came to nothing.
class CdkPage;

namespace {

enum Text { kLoginExpired = 40035, kRolesClosed = 14501 };

// The one token result that brings up a message. Results other than this and 1 only hand over the
// serial.
constexpr int32_t kRefused = -2;

constexpr size_t kLongestName = 31;  // bytes

// Its parts are JSON texts within JSON.
std::unique_ptr<CPlayer> readFigure(const Json& role)
{
    auto figure = std::make_unique<CPlayer>();
    // Without a base text the figure keeps what a new CPlayer starts with, and the other parts are
    // still read.
    if (role["rolebase"].isText())
        figure->json_decode(role["rolebase"].text());
    // The wing and the bags are texts that have to be parsed once more, whereas the items are
    // handed over as the value they already are.
    figure->json_decode_wing(Json::parse(role["wing"].text()));
    figure->json_decode_bags(Json::parse(role["bags"].text()));
    figure->json_decode_items(role["items"]);

    const int occupation = role["occ"].number();
    // The plain fields of the list come after the decoders, so they win over whatever those have
    // set.
    figure->SetID(role["roleid"].number());
    figure->SetOccLevel(role["occlevel"].number());
    figure->SetLevel(role["level"].number());
    figure->GetPlayerProperty()->m_nOcc = occupation;
    figure->SetModelID(GetModelInfo(occupation).modelId);
    return figure;
}

// Whether it is the one just made, which enters the game at once.
bool addRole(const Json& role, CSelectRolePage& choice, CCreateRolePage& creation)
{
    // Such an entry gets no slot and is not compared with the new role either.
    if (role["occ"].number() < 1)
        return false;
    const int id = role["roleid"].number();
    // Cut once for both uses, so the slot and the check for the new role see the same name.
    const std::string name(ga::language::cutText(role["name"].text(), kLongestName));
    // More are never shown, and a server could list so many that their figures take all memory.
    if (!choice.GetRole(CSelectRolePage::kSlots - 1)) {
        choice.AddRoleInfo({.id = id,
                            .name = name,
                            .occupation = role["occ"].number(),
                            .level = role["level"].number(),
                            .lastLogin = role["lastlogin"].number(),
                            .figure = readFigure(role)});
    }
    // Also reached by roles that found no free slot, so a new role is recognised even beyond the
    // last one shown.
    return GetGameState() == E_CREATEROLE && creation.CheckNewRole(name, id);
}

void HandleTokenCheck(const Cmd::tagMsgTokenCheck& answer)
{
    if (answer.result == 1)
        OnEnteredGameServer(answer.serverTime);
    else if (answer.result == kRefused)
        ShowMessage(kLoginExpired, QuitLogS);
    // Taken over from every answer, whatever its result.
    g_externMsgIncresID = answer.nextSerial;
}

void HandleParamGameLogicRoleList(const Cmd::tagRoleList& list, const RecordReader& msg,
                                  CSelectRolePage& choice, CCreateRolePage& creation)
{
    GameManager& manager = *GameManager::GetInstance();
    // Set before the list is read, so the account is known even if the text cannot be unpacked.
    // The platform is told this number further down.
    manager.m_unAccountID = list.accid;
    // A length of 0 stands for an empty list and not for a failure: it gives an empty text, while
    // a failed inflate gives nothing and leaves the roles known so far in place.
    const auto text = list.length > 0 ? msg.inflate(sizeof list, list.length) : std::string();
    if (!text)
        return;
    const std::vector<Json> roles = Json::parse(*text).items();
    // The old roles must go before addRole runs, since it adds a role only while the last slot is
    // empty.
    CleanRoleInfo();
    if (roles.empty())
        return manager.SetGameState(E_CREATEROLE);
    bool isEntering = false;
    // The operator |= does not stop at the first match, so the roles behind the new one are added
    // as well.
    for (const Json& role : roles)
        isEntering |= addRole(role, choice, creation);
    // The state stays as it is during creation. The page is shown again only if the new role was
    // not in the list.
    if (manager.GetGameState() == E_CREATEROLE) {
        if (!isEntering)
            creation.ReShow();
        return;
    }
    // The platform hears of the account on the way into the selection, not when the list comes
    // again while the player is already there.
    if (manager.GetGameState() != E_SELECTROLE)
        platform::shell().call(platform::kTellAccount, std::to_string(manager.m_unAccountID));
    manager.SetGameState(E_SELECTROLE);
}

void HandleParamCreateRole(const Cmd::tagCreateRoleAnswer& answer, CCreateRolePage& page)
{
    // The result less one is the index: result 3 leads to text 180691 and asks for a code. Another
    // reason only needs another entry, as the check below uses the size.
    static constexpr struct {
        int textId;
        bool needsCode;
    } kReasons[] = {{20080, false}, {20081, false}, {180691, true}, {180692, true}};  // from 1 on

    // Testing for less than 1 first also keeps negative results away from the comparison with the
    // unsigned size.
    if (answer.result < 1 || answer.result > std::size(kReasons))
        return;
    const auto& [textId, needsCode] = kReasons[answer.result - 1];
    TNotify(textId);
    page.ReShow();
    if (needsCode)
        OpenPage<CdkPage>();
}

// The name goes along with the flag even if it is taken; the page decides what to do with it.
void HandleRoleNameCheck(const Cmd::tagRoleNameCheck& check)
{
    CallPage(&CCreateRolePage::SetRandNameFromSer, check.isTaken, std::string(Cmd::text(check.name)));
}

void HandleCloseCreateRole(const Cmd::GameMsgEx<273>&)
{
    ShowMessage(kRolesClosed, colescreaterole);
}

void HandleLoginLock(const Cmd::tagLoginLock& lock, CSelectRolePage& choice, CCreateRolePage& creation)
{
    TNotify(lock.textId);
    ShowLoginControls();
    // Only a page that still waits for an answer is shown again, as the lock means that none will
    // come.
    for (RoleDialog* page : std::initializer_list<RoleDialog*>{&choice, &creation})
        if (page->IsWaiting())
            page->ReShow();
}

// Both pages get the position, whichever of them is in view.
void HandleGameQueue(const Cmd::tagGameQueue& queue, CLoginPage& login, CQuvLandPage& landing)
{
    login.SetQueuePosition(queue.position);
    landing.SetQueuePosition(queue.position);
}

}  // namespace

// Enters the handlers above, which cannot be reached from elsewhere.
void addRoleMessages(MessageTables& tables)
{
    tables.on(HandleTokenCheck, "MSG_CG_TOKEN_CHECK", &Cmd::tagMsgTokenCheck::nextSerial);
    tables.on(HandleParamGameLogicRoleList, "MSG_CG_PARAM_GAMELOGICROLELIST");
    tables.on(HandleParamCreateRole, "MSG_CG_PARAM_CREATEROLE");
    tables.on(HandleRoleNameCheck, "MSG_ROLENAMECHECK");
    tables.on(HandleCloseCreateRole, "");
    tables.on(HandleLoginLock, "");
    tables.on(HandleGameQueue, "MSG_CG_GAME_QUEUE");
}
