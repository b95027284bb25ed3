// The treasure hunt.
#include "Classes/net/records/hunt.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "ga/time/time.h"

namespace {

void HandleRequestEnterHuntScene(const Cmd::tagEnterHuntScene& answer, CPlayer& player)
{
    constexpr int kIsNotLetIn = 27044;
    // The value of the refusal isn't shown: anything but 0 leads to the same text.
    if (answer.result != 0)
        return TNotify(kIsNotLetIn);
    // Without a delay he is sent there at once. Otherwise the change of scene is queued for a
    // point in time: if GetCurTime gives 100000 and the delay is 3000, it is due at 103000, so the
    // delay must be in the clock's own unit.
    if (answer.delay == 0)
        return RequestEnterScene(answer.sceneId, 0, 0, 1);
    player.pushAutoCommand(
        std::make_unique<ACAutoChangeScene>(answer.sceneId, ga::time::GetCurTime() + answer.delay));
}

void HandleBeginSceneHunt(const Cmd::tagBeginSceneHunt& hunt, CPlayer&, CXunBaoMainPage& page)
{
    page.BeginSceneHunt(hunt);
}

void HandleHuntTips(const Cmd::tagHuntTips& tips, CPlayer&, CXunBaoMainPage& page)
{
    page.HandleTips(tips);
}

void HandleHuntQueryAnswer(const Cmd::tagHuntQuestion& question, CPlayer&, CXunBaoMainPage& page)
{
    // The page gets the three values and not the record, so a change in the layout of the message
    // stops here.
    page.HandleQueryAnswer(question.type, question.textId, question.value);
}

// The message has no field that is read. Its arrival alone ends the cool-down.
void HandleFreeCoolDown(const Cmd::GameMsgEx<52>&, CPlayer&, CXunBaoMainPage& page)
{
    page.EndCoolDown();
}

}  // namespace

void addHuntMessages(MessageTables& tables)
{
    tables.on(HandleRequestEnterHuntScene, "MSG_CG_REQUEST_ENTER_HUNTSCENE",
              &Cmd::tagEnterHuntScene::sceneId);
    tables.on(HandleBeginSceneHunt, "MSG_CG_BEGIN_SCENEHUNT");
    tables.on(HandleHuntTips, "MSG_HUNT_TIPS");
    tables.on(HandleHuntQueryAnswer, "MSG_HUNT_QUERY_ANSWER");
    tables.on(HandleFreeCoolDown, "MSG_HUNT_FREECOOLDOWN");
}
