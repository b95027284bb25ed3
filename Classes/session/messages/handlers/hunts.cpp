// Treasure hunts, idle fights, kill modes, boss calls and the master's test.
#include "Classes/net/records/modes.h"
#include "Classes/screens/openers/modes.h"
#include "Classes/session/game.h"

void HandleGetBossFightCall(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagGetBossFightCall>();
    if (answer.state != Cmd::tagGetBossFightCall::kReady)
        SendNotifyToServer("notify_requestsummonbossdata", "");
    else if (const auto sceneId = static_cast<int>(answer.sceneId); sceneId > 0)
        EnterSummonedBoss(sceneId);
}
