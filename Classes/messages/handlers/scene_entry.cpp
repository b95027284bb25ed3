// The ways from scene to scene, as the server opens them.
#include "Classes/net/records/scene_entry.h"

#include "Classes/messages/dispatch.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/time/time.h"
#include "platform/settings.h"

namespace {

// The scene that the server has agreed to is built.
void confirm(const Cmd::tagRequestGoToCopyRoom& answer)
{
    // Runs as the callback that HandleRequestGoToCopyRoom gives to SwitchScene, so the current
    // scene is the new one. Both it and the main player must exist by then, as they are used
    // without a check.
    CScene& scene = *GetCurrentScene();
    scene.SetSceneObjectID(answer.sceneobjectid);
    scene.SetSceneLevel(static_cast<ESCENELEVEL>(answer.level));
    scene.ResetSceneInfo();

    // Tells the server which scene was entered, and with how much health and mana.
    Cmd::tagEnteredScene entered{};
    entered.sceneobjectid = answer.sceneobjectid;
    entered.sceneType = answer.sceneType;
    entered.hp = GetMainPlayer()->GetHP();
    entered.mp = GetMainPlayer()->GetMP();
    SendMsgToServer(Repeatable(entered));
}

void HandleRequestGoToCopyRoom(const Cmd::tagRequestGoToCopyRoom& answer)
{
    // The line is remembered for any answer with a result, even if no scene object comes with it
    // and the entry is given up below.
    if (CPlayer* player = GetMainPlayer(); player && answer.result != 0 && answer.line != 0) {
        player->SetLineId(answer.line);
        platform::settings::setInt("lineid", answer.line);
    }
    if (answer.result == 0 || answer.sceneobjectid == 0) {
        // A refusal ends both waits, for the entry and for leaving, as the player stays where he
        // is.
        GetRoleState().m_awaited.takeBack(Awaited::kSceneEntry);
        return GetRoleState().m_awaited.takeBack(Awaited::kLeaving);  // he fights on
    }
    // The answer is captured by value, because the record may be gone when the callback runs.
    GameManager::GetInstance()->SwitchScene(answer.sceneid, answer.level, [answer] { confirm(answer); });
}

// Without a delay the entry is requested at once. Otherwise it becomes an automatic command, due
// at the current time plus the delay.
void HandleChangeScene(const Cmd::tagChangeScene& order, CPlayer& player)
{
    if (order.delay == 0)
        return RequestEnterScene(order.sceneid, 0, 0, 1);
    player.pushAutoCommand(
        std::make_unique<ACAutoChangeScene>(order.sceneid, ga::time::GetCurTime() + order.delay));
}

void HandleSceneLoadFinshed(const Cmd::tagPlayerLoadingFinished& loaded, const CScene& scene)
{
    CPlayer* player = scene.GetPlayerByID(loaded.id);
    // Someone who finished loading a different scene stays hidden here.
    if (player && loaded.sceneid == static_cast<uint32_t>(scene.GetSceneID()))
        player->SetVisible(true);
}

}  // namespace

// Binds the three handlers to their records.
void addSceneEntryMessages(MessageTables& tables)
{
    tables.on(HandleRequestGoToCopyRoom, "MSG_CG_REQUESTGOTOCOPYROOM");
    tables.on(HandleChangeScene, "MSG_CHANGE_SCENE");
    tables.on(HandleSceneLoadFinshed, "MSG_CG_PLAYERLOADINGFINISHED", &Cmd::tagPlayerLoadingFinished::id);
}
