// Idle fights, kill modes, boss calls and the master's test.
#include "Classes/net/records/modes.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/modes/bosses/summonbosspage.h"
#include "Classes/screens/modes/events/guajipage.h"
#include "Classes/screens/modes/trials/limitkilloverpage.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "Classes/world/send_request.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

enum Text { kNoMaster = 10873, kNoIdleTime = 120330, kCantIdle = 120331 };

void beginIdleFight(CPlayer& player, const Cmd::tagGuaJi& begin)
{
    // The enemy is updated before the lock is set.
    player.GetAAI().UpdateAnemy();
    player.GetAAI().Lock();
    // Only the screens depend on the page; the idle fight itself begins even without it.
    if (CGuaJiPage* page = GetPage<CGuaJiPage>()) {
        // Hides the other screens before opening the page, since the other way round would hide
        // the page as well.
        GetInterface()->HideAll();
        page->Open();
        // The time left is worked out from the player, while the seconds and the gain come from
        // the answer.
        page->SetParam(GetIdleTimeLeft(player), begin.seconds, begin.gain);
    }
    player.BeginGuaJi();
}

// Undoes beginIdleFight in turn: page closed, scene screens shown, result queued, fight stopped. A
// missing screen is skipped, but the player is stopped in every case.
void endIdleFight(CPlayer& player, const RecordReader& msg)
{
    ClosePage<CGuaJiPage>();
    if (CInterface* screens = GetInterface())
        screens->ShowScenePagesBelow();
    if (CComResultPage* result = GetPage<CComResultPage>()) {
        // What the idle fight brought lies in the same message, and the result page reads it from
        // there itself.
        result->SetResult(msg);
        GameManager::GetInstance()->AddPopDialog(result);
    }
    player.StopGuaJi();
}

void HandleGetBossFightCall(const Cmd::tagGetBossFightCall& answer)
{
    // As long as the boss isn't ready, the server is asked for the summoning data instead of
    // entering a fight.
    if (answer.state != Cmd::tagGetBossFightCall::kReady)
        AskServer("notify_requestsummonbossdata");
    else if (const auto sceneId = static_cast<int>(answer.sceneId); sceneId > 0)
        CallPage(&CSummonBossPage::EnterFight, sceneId);
}

void HandleLimitKillOver(const Cmd::tagLimitKillOver& end, CPlayer& player)
{
    // The buffs of the fight end before its result is shown.
    player.DeleteAllBuffer();
    // The braces copy each field out as an unsigned number, and saturate then narrows it to the
    // int that the page is opened with.
    OpenPage<CLimitKillOver>(saturate<int>(uint32_t{end.level}), saturate<int>(uint32_t{end.kills}),
                             saturate<int>(uint32_t{end.keyKills}));
}

void HandleGuaJi(const Cmd::tagGuaJi& answer, const RecordReader& msg, CPlayer& player)
{
    // Without the VIP table no answer is handled at all, not even the two refusals.
    if (!GetVipListTable())
        return;
    // The kinds exclude each other, and an unknown one does nothing. Only the end needs the rest
    // of the message; the beginning finds its numbers in the fixed record.
    if (answer.kind == Cmd::tagGuaJi::kBegins)
        beginIdleFight(player, answer);
    else if (answer.kind == Cmd::tagGuaJi::kEnds)
        endIdleFight(player, msg);
    else if (answer.kind == Cmd::tagGuaJi::kNoTimeLeft)
        TNotify(kNoIdleTime);
    else if (answer.kind == Cmd::tagGuaJi::kRefused)
        TNotify(kCantIdle);
}

// He has the figures of another player.
void HandleLogicDaoShiMonster(const Cmd::tagLogicDaoShiMonster& answer, const RecordReader& msg)
{
    // An empty answer is the only case that the player hears about. Data that can't be unpacked or
    // holds no player ends quietly.
    if (answer.length == 0)
        return TNoastL(kNoMaster);
    const auto text = msg.inflate(sizeof answer, answer.length);
    const std::vector<Json> players = text ? Json::parse(*text).items() : std::vector<Json>();
    // The list may mix kinds of values. The first text in it is taken as the master, and the rest
    // is left unread.
    const auto chosen = std::ranges::find_if(players, &Json::isText);
    if (chosen == players.end())
        return;
    const auto master = std::make_unique<CPlayer>();
    master->json_decode(chosen->text());
    // Attack, health and the others are the final values that the decoded player works out, not
    // raw fields of the message, so he has to be decoded first.
    CallPage(&CMasterTestPage::SetMonsterData, {.attack = saturate<int>(master->GetFinalAttack(true)),
                                                .health = saturate<int>(master->GetFinalHP()),
                                                .power = saturate<int>(master->GetFightPowerValue()),
                                                .defence = saturate<int>(master->GetFinalDefense(true)),
                                                .dodge = saturate<int>(master->GetFinalSanBi()),
                                                .critical = saturate<int>(master->GetFinalBaoJi())});
}

}  // namespace

// The two entries without a name are still full handlers.
void addModeMessages(MessageTables& tables)
{
    tables.on(HandleGetBossFightCall, "");
    tables.on(HandleLimitKillOver, "MSG_CG_GET_GIFT");
    tables.on(HandleGuaJi, "", &Cmd::tagGuaJi::kind);
    tables.on(HandleLogicDaoShiMonster, "MSG_GC_LOGIC_DAOSHI_MONSTER");
}
