// The treasure hunt.
#include "Classes/net/records/hunt.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "ga/time/time.h"

namespace {

void HandleRequestEnterHuntScene(const Cmd::tagEnterHuntScene& answer)
{
    constexpr int kIsNotLetIn = 27044;
    if (answer.result != 0)
        return TNotify(kIsNotLetIn);
    if (answer.delay == 0)
        return RequestEnterScene(answer.sceneId, 0, 0, 1);
    GetMainPlayer()->pushAutoCommand(
        std::make_unique<ACAutoChangeScene>(answer.sceneId, ga::time::GetCurTime() + answer.delay));
}

void HandleBeginSceneHunt(const Cmd::tagBeginSceneHunt& hunt)
{
    GetPage<CXunBaoMainPage>()->BeginSceneHunt(hunt);
}

void HandleHuntTips(const Cmd::tagHuntTips& tips)
{
    GetPage<CXunBaoMainPage>()->HandleTips(tips);
}

void HandleHuntQueryAnswer(const Cmd::tagHuntQuestion& question)
{
    GetPage<CXunBaoMainPage>()->HandleQueryAnswer(question.type, question.textId, question.value);
}

void HandleFreeCoolDown(const Cmd::GameMsgEx<52>&)
{
    GetPage<CXunBaoMainPage>()->EndCoolDown();
}

}  // namespace

void addHuntMessages(MessageTables& tables)
{
    tables.on(HandleRequestEnterHuntScene, "MSG_CG_REQUEST_ENTER_HUNTSCENE", MainPlayer, 29);
    tables.on(HandleBeginSceneHunt, "MSG_CG_BEGIN_SCENEHUNT", MainPlayer | Pages);
    tables.on(HandleHuntTips, "MSG_HUNT_TIPS", MainPlayer | Pages);
    tables.on(HandleHuntQueryAnswer, "MSG_HUNT_QUERY_ANSWER", MainPlayer | Pages);
    tables.on(HandleFreeCoolDown, "MSG_HUNT_FREECOOLDOWN", MainPlayer | Pages);
}
