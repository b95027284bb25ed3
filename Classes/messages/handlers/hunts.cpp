// Treasure hunts, idle fights, kill modes, boss calls and the master's test.
#include "Classes/data/data_tables.h"
#include "Classes/net/records/hunt.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/scene_entry.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/modes/bosses/summonbosspage.h"
#include "Classes/screens/modes/events/guajipage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/screens/modes/trials/limitkilloverpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::math::saturate;

namespace {

// Shown for the two kinds of answer in HandleGuaJi that start and end nothing.
enum Text { kNoIdleTime = 120330, kCantIdle = 120331 };

void beginIdleFight(CPlayer& player, const Cmd::tagGuaJi& begin)
{
    player.GetAAI().UpdateAnemy();
    player.GetAAI().Lock();
    if (CGuaJiPage* page = GetPage<CGuaJiPage>()) {
        // Everything is hidden before the page opens. The other way round the page would be hidden
        // with the rest.
        GetInterface()->HideAll();
        page->Open();
        page->SetParam(GetIdleTimeLeft(player), begin.seconds, begin.gain);
    }
    // Stands outside the test, so the idle fight begins even if there is no page to show it.
    player.BeginGuaJi();
}

void endIdleFight(CPlayer& player, const RecordReader& msg)
{
    ClosePage<CGuaJiPage>();
    // The main page comes back here because beginIdleFight has hidden all screens.
    if (CInterface* screens = GetInterface())
        screens->ShowMainLoopPage();
    if (CComResultPage* result = GetPage<CComResultPage>()) {
        // The result page reads the rewards out of the message itself. It has to do so before it
        // is queued as a dialog, or it could come up without them.
        result->SetResult(msg);
        GameManager::GetInstance()->AddPopDialog(result);
    }
    // Like BeginGuaJi, this doesn't depend on any page, so a missing result page can't keep the
    // player in the idle fight.
    player.StopGuaJi();
}

}  // namespace

// Declared outside the unnamed namespace, so it is visible to the linker, while its namesake in
// hunt.cpp is private to that file. The two don't clash, but a change to one doesn't reach the
// other.
void HandleRequestEnterHuntScene(const Cmd::tagEnterHuntScene& answer)
{
    constexpr int kIsNotLetIn = 27044;
    if (answer.result != 0)
        return TNotify(kIsNotLetIn);
    if (answer.delay == 0)
        return RequestEnterScene(answer.sceneId, 0, 0, 1);
    // The time is fixed when the answer arrives, as the current time plus the delay, so waiting in
    // the queue doesn't push it back.
    GetMainPlayer()->pushAutoCommand(
        std::make_unique<ACAutoChangeScene>(answer.sceneId, ga::time::GetCurTime() + answer.delay));
}

void HandleBeginSceneHunt(const Cmd::tagBeginSceneHunt& hunt)
{
    // The page is used without a test here and in the three handlers below, so it must exist when
    // these messages arrive.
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

void HandleGetBossFightCall(const Cmd::tagGetBossFightCall& answer)
{
    // Any state but ready makes the client ask the server for the boss data again, and the fight
    // isn't entered on this answer.
    if (answer.state != Cmd::tagGetBossFightCall::kReady)
        SendNotifyToServer("notify_requestsummonbossdata", "");
    else if (const auto sceneId = static_cast<int>(answer.sceneId); sceneId > 0)
        CallPage(&CSummonBossPage::EnterFight, sceneId);
}

void HandleLimitKillOver(const Cmd::tagLimitKillOver& end)
{
    GetMainPlayer()->DeleteAllBuffer();
    // The counts arrive unsigned, and the page takes int. Saturating turns 3000000000 into
    // 2147483647, where a plain cast would make it negative.
    OpenPage<CLimitKillOver>(saturate<int>(uint32_t{end.level}), saturate<int>(uint32_t{end.kills}),
                             saturate<int>(uint32_t{end.keyKills}));
}

void HandleGuaJi(const Cmd::tagGuaJi& answer, const RecordReader& msg)
{
    CPlayer& player = *GetMainPlayer();
    // Without the table of VIP levels the answer is dropped whatever its kind, an end as well as a
    // beginning.
    if (!GetVipListTable())
        return;
    // The kinds exclude each other, and a kind not named here is ignored. Just the end needs the
    // message itself, for the rewards behind the record.
    if (answer.kind == Cmd::tagGuaJi::kBegins)
        beginIdleFight(player, answer);
    else if (answer.kind == Cmd::tagGuaJi::kEnds)
        endIdleFight(player, msg);
    else if (answer.kind == Cmd::tagGuaJi::kNoTimeLeft)
        TNotify(kNoIdleTime);
    else if (answer.kind == Cmd::tagGuaJi::kRefused)
        TNotify(kCantIdle);
}
