// What the game server answers before a role enters the game.
#include <jansson.h>

#include "Classes/net/records/login.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/text/notices.h"
#include "platform/shell.h"

class CdkPage;

namespace {

enum Text { kLoginExpired = 40035, kRolesClosed = 14501 };

constexpr int32_t kRefused = -2;

// An empty or unreadable text gives a null pointer, for which json_array_size returns 0, as it
// does for anything but an array. So "[]" and "" both mean no roles, and "[{}]" means one.
bool hasRoles(const std::string& list)
{
    const std::unique_ptr<json_t, decltype(&json_decref)> roles(
        json_loadb(list.data(), list.size(), JSON_DECODE_ANY, nullptr), json_decref);
    return json_array_size(roles.get()) > 0;
}

}  // namespace

// Only 1 lets the player in, and only kRefused shows a message that leads to the login. The serial
// is taken over whatever the result.
void HandleTokenCheck(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagMsgTokenCheck>();
    if (answer.result == 1)
        GameManager::GetInstance()->acceptedByServer(answer.serverTime);
    else if (answer.result == kRefused)
        ShowMessage(kLoginExpired, QuitLogS);
    g_externMsgIncresID = answer.nextSerial;
}

void GameManager::acceptedByServer(uint32_t serverTime)
{
    m_serverClock.set(serverTime);
    m_serverClock.restartWatch();
    bIsConnect = true;
    ResetSceneFlash();
}

// Decides between making a role and choosing one. A length of 0 counts as an empty list and leads
// to E_CREATEROLE, while a text that can't be inflated leaves the state as it was.
void HandleParamGameLogicRoleList(const RecordReader& msg)
{
    GameManager& manager = *GameManager::GetInstance();
    const auto list = msg.as<Cmd::tagRoleList>();
    manager.m_unAccountID = list.accid;
    const auto roles = list.length > 0 ? msg.inflate(sizeof list, list.length) : std::string();
    if (!roles)
        return;
    if (!hasRoles(*roles))
        return manager.SetGameState(E_CREATEROLE);
    // A list with roles doesn't pull the player away from making another one; colescreaterole is
    // the way back from there.
    if (manager.GetGameState() == E_CREATEROLE)
        return;
    // The app's shell hears of the account when the choice of roles begins, not again for a list
    // that arrives during it.
    if (manager.GetGameState() != E_SELECTROLE)
        platform::shell().call(platform::kTellAccount, std::to_string(manager.m_unAccountID));
    manager.SetGameState(E_SELECTROLE);
}

void HandleParamCreateRole(const RecordReader& msg)
{
    static constexpr struct {
        int textId;
        bool needsCode;
    } kReasons[] = {{20080, false}, {20081, false}, {180691, true}, {180692, true}};  // from 1 on

    // As an unsigned number, a negative result also falls outside the range. A result of 3 picks
    // the third entry: text 180691, and CdkPage opens over the page for making a role.
    const unsigned reason = msg.as<Cmd::tagCreateRoleAnswer>().result;
    if (reason < 1 || reason > std::size(kReasons))
        return;
    const auto& [textId, needsCode] = kReasons[reason - 1];
    TNotify(textId);
    ReShowCreateRolePage();
    if (needsCode)
        OpenPage<CdkPage>();
}

void HandleRoleNameCheck(const RecordReader& msg)
{
    const auto check = msg.as<Cmd::tagRoleNameCheck>();
    SetRandNameFromSer(check.isTaken, std::string(Cmd::text(check.name)));
}

// The message carries colescreaterole as its answer, which takes the player back to the choice of
// roles.
void HandleCloseCreateRole(const RecordReader&)
{
    ShowMessage(kRolesClosed, colescreaterole);
}

void HandleLoginLock(const RecordReader& msg)
{
    TNotify(msg.as<Cmd::tagLoginLock>().textId);
    // Without the controls the player would be left at the login with no way to try again.
    ShowLoginControls();
}

void HandleGameQueue(const RecordReader& msg)
{
    const auto position = msg.as<Cmd::tagGameQueue>().position;
    // Either page may be absent, so each is looked up and told on its own.
    if (CLoginPage* page = GetPage<CLoginPage>())
        page->SetQueuePosition(position);
    if (CQuvLandPage* page = GetPage<CQuvLandPage>())
        page->SetQueuePosition(position);
}
