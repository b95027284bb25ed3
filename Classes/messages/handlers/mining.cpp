// Players who work at the mines of a scene.
#include "Classes/net/records/mining.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

namespace {

// Used for the main player and for others alike, so it opens no page; HandleBeginMineNow does that
// for the main player.
void begin(CPlayer& player, const CMonster& mine)
{
    // Turns him towards the mine: at x 10 with the mine at 6 he gets -90, at x 2 he gets 90.
    // Standing exactly at its x also gives 90.
    player.SetDirAngle(player.GetPosX() > mine.GetPosX() ? -90 : 90);
    player.BeginMining();
    // The trait is kept in step with the mining itself; stop() clears both together.
    player.Traits().isMining = true;
}

void stop(CPlayer& player, CInterface& screens)
{
    player.StopMining();
    player.Traits().isMining = false;
    // The page and its button belong to the main player. Without this test, another player's stop
    // would close them.
    if (player.IsMainPlayer()) {
        ClosePage<CMiningPage1>();
        screens.ShowMiningPage(false);
    }
}

void HandleBeginMineNow(const Cmd::tagBeginMinedNow& begun, CPlayer& player, const CScene& scene,
                        CMiningPage1& page, CInterface& screens)
{
    const CMonster* mine = scene.GetMonsterByID(begun.mineId);
    // Only a result of 0 begins the work, and the mine must be in this scene, as begin() needs its
    // place.
    if (begun.result != 0 || !mine)
        return;
    page.Open(begun);
    begin(player, *mine);
    screens.ShowMiningPage(true);
}

void HandleStopMine(const Cmd::tagStopMining& answer, CPlayer& player, CInterface& screens)
{
    // An answer that comes when he has already stopped does nothing, so the pages aren't closed
    // twice.
    if (answer.result == 0 && player.GetIsMining())
        stop(player, screens);
}

void HandleGetMiningState(const Cmd::tagMiningState& state, const CScene& scene, CInterface& screens)
{
    CPlayer* player = scene.GetPlayerByID(state.playerId);
    const CMonster* mine = scene.GetMonsterByID(state.mineId);
    // A number of mines above 0 means that he is at work. If he is already in that state the
    // message is dropped: 3 mines for one who is mining don't start him again, and 0 for one who
    // isn't don't stop him.
    if (!player || !mine || player->GetIsMining() == (state.mines > 0))
        return;
    if (state.mines > 0)
        begin(*player, *mine);
    else
        stop(*player, screens);
}

void HandleMineUseData(const Cmd::tagMineUserData& data, CMiningPage1& page)
{
    page.AddRewardInfo(data);
}

void HandleGetMiningReWard(const Cmd::tagMiningReward&, const RecordReader& msg, CComResultPage& page)
{
    // The page is filled before it is queued as a dialog, so it can't come up with an older
    // result.
    page.SetResult(msg);
    GameManager::GetInstance()->AddPopDialog(&page);
}

}  // namespace

void addMiningMessages(MessageTables& tables)
{
    tables.on(HandleBeginMineNow, "RecMsg MSG_CG_BEGINMINENOW");
    tables.on(HandleStopMine, "MSG_CG_STOPMINING");
    tables.on(HandleGetMiningState, "RecMsg MSG_CG_GETMINING_STATE");
    tables.on(HandleMineUseData, "RecMsg MSG_CG_MINE_USERDATA");
    tables.on(HandleGetMiningReWard, "RecMsg MSG_CG_GETMINING_REWARD");
}
