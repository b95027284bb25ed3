// Players who work at the mines of a scene.
#include "Classes/net/records/mining.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

namespace {

void begin(CPlayer& player, const CMonster& mine)
{
    player.SetDirAngle(player.GetPosX() > mine.GetPosX() ? -90 : 90);
    player.BeginMining();
    player.Traits().isMining = true;
}

void stop(CPlayer& player)
{
    player.StopMining();
    player.Traits().isMining = false;
    if (&player == GetMainPlayer()) {
        ClosePage<CMiningPage1>();
        GetInterface()->ShowMiningPage(false);
    }
}

void HandleBeginMineNow(const Cmd::tagBeginMinedNow& begun)
{
    CMiningPage1* page = GetPage<CMiningPage1>();
    const CMonster* mine = GetCurrentScene()->GetMonsterByID(begun.mineId);
    if (begun.result != 0 || !page || !mine)
        return;
    page->Open(begun);
    begin(*GetMainPlayer(), *mine);
    GetInterface()->ShowMiningPage(true);
}

void HandleStopMine(const Cmd::tagStopMining& answer)
{
    if (answer.result == 0 && GetMainPlayer()->GetIsMining())
        stop(*GetMainPlayer());
}

void HandleGetMiningState(const Cmd::tagMiningState& state)
{
    CPlayer* player = GetCurrentScene()->GetPlayerByID(state.playerId);
    const CMonster* mine = GetCurrentScene()->GetMonsterByID(state.mineId);
    if (!player || !mine || player->GetIsMining() == (state.mines > 0))
        return;
    if (state.mines > 0)
        begin(*player, *mine);
    else
        stop(*player);
}

void HandleMineUseData(const Cmd::tagMineUserData& data)
{
    GetPage<CMiningPage1>()->AddRewardInfo(data);
}

void HandleGetMiningReWard(const Cmd::tagMiningReward&, const RecordReader& msg)
{
    if (CComResultPage* page = GetPage<CComResultPage>()) {
        page->SetResult(msg);
        GameManager::GetInstance()->AddPopDialog(page);
    }
}

}  // namespace

void addMiningMessages(MessageTables& tables)
{
    tables.on(HandleBeginMineNow, "RecMsg MSG_CG_BEGINMINENOW", MainPlayer | Scene | Pages);
    tables.on(HandleStopMine, "MSG_CG_STOPMINING", MainPlayer | Pages);
    tables.on(HandleGetMiningState, "RecMsg MSG_CG_GETMINING_STATE", Scene | Pages);
    tables.on(HandleMineUseData, "RecMsg MSG_CG_MINE_USERDATA", Pages);
    tables.on(HandleGetMiningReWard, "RecMsg MSG_CG_GETMINING_REWARD", Pages);
}
