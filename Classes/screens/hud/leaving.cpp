/*
 * Handles the player's wish to leave a scene: which question he is asked, what waits for his
 * answer, and what follows from it. The ways of asking meet in AskWhetherToLeave. A yes in an
 * ordinary scene leads through EscapeOk to the server, while Escape carries out the return to the
 * main loop. IsKeptHere lets a caller put off what he wanted until the scene is left: it stores
 * that as m_errand in the role state, the question carries it along, and GoOn runs it. The wait
 * for the server is the entry Awaited::kLeaving, which staying and Escape both take back.
 */
#include "Classes/screens/hud/leaving.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/page.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/scene.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/modes/arena/highladderchallengepage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/screens/modes/arena/jingjichangpage2.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/bosses/worldbossrankpage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/send_request.h"
#include "Classes/world/world_ui.h"
#include "ga/ui/manager.h"

class CMsgBoxPage;
class CRelivePage;

namespace {

enum Text {
    kFirstCampLeaves = 11434,
    kSecondCampLeaves = 11435,
    kReallyWait = 90038,
    kReallyLeave = 180072,
    kStillSearching = 180759,
};

constexpr int kMasterTestGivenUp = 2;

// The fight waits for his answer, but not where others fight on.
Hold holdIn(const CScene& scene)
{
    const int id = scene.GetSceneID(), kind = scene.GetSceneType();
    const bool goesOn = kind == 1 || kind == 4 || kind == 5 || kind == 8 || id == scene_id::kEternalGuard ||
                        IsCampBattle(id) || IsSpiderCave(id);
    return goesOn ? Hold::Player : Hold::Fight;
}

int questionFor(int sceneId, const CPlayer& player)
{
    if (IsCampBattle(sceneId))
        return player.GetCamp() == 1   ? kFirstCampLeaves
               : player.GetCamp() == 2 ? kSecondCampLeaves
                                       : kReallyLeave;
    // An escapeID below 1 means that the scene has no question of its own, and the general one is
    // asked.
    const int own = cellNumber(GetReliveCostTable(), sceneId, "escapeID");
    return own >= 1 ? own : kReallyLeave;
}

void askServer()
{
    // The wait is entered before the script is called, so it is in place when the answer comes. If
    // it is reported lost, the same function asks again and enters a new wait.
    GetRoleState().m_awaited.add(Awaited::kLeaving, [](bool isLost) {
        if (isLost)
            askServer();
    });
    if (CPlayer* player = GetMainPlayer())
        player->ExcuteScriptFunction("s_SceneEscape");
}

void EscapeOk()
{
    if (IsAutoFight())
        StopAutoFight();
    CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
    askServer();
}

// Undoes what askToLeaveScene and the question have stopped. The barrel trial is started again by
// the counterparts of the two calls that stopped it, then the holds end, and the server is told
// the time of the scene.
void EscapeCancel()
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    if (IsBarrelTrial(scene->GetSceneID())) {
        scene->ExcuteScriptFunction("StartHuoYan");
        scene->StartChild();
    }
    EndHolds();
    Cmd::tagSingleSceneRequest report{};
    // Whole units of 1000: a scene time of 65500 is reported as 65.
    report.lastTime = scene->GetSceneTime() / 1000;
    SendRequest(report, " ,lastTime:%d", static_cast<int>(report.lastTime));
}

bool isSearching()
{
    return (IsPageOpen<CTheArenaDirectPage>() && CallPage(&CTheArenaDirectPage::IsPairing)) ||
           (IsPageOpen<CUnionBattlePage>() && CallPage(&CUnionBattlePage::IsMatching));
}

void askToLeaveScene()
{
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    const int id = GetCurrentSceneID();
    if (!IsInScene(GetGameState()) || !scene || !player || id == scene_id::kPrologue)
        return;
    if (!SceneConfigMgr::GetInstance()->getSceneConfig(id))
        return ReturnToMainLoopGame();  // no ground, and nobody whom he could leave
    AskWhetherToLeave(questionFor(id, *player), EscapeOk, EscapeCancel, holdIn(*scene));
    // The trial is stopped only if the question has really opened, for only its refusal,
    // EscapeCancel, starts the trial again.
    if (IsPageOpen<CMsgBoxPage>() && IsBarrelTrial(id)) {
        scene->ExcuteScriptFunction("StopHuoYan");
        scene->StopChild();
    }
}

// A speech hides its bars.
bool isInFight()
{
    const CScene* scene = GetCurrentScene();
    return IsPageOpen<CNameBarPage>() || (IsTalking() && scene && scene->GetIsFightMap());
}

// In a fight. False when that is over.
bool pressExit()
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !isInFight() || player->GetHP() == 0)
        return false;
    const bool isCounting = IsPageOpen<CDaojishiPage>();
    // When the fight is won or the countdown ends it, nothing is asked anymore. With the countdown
    // open the result is true and the player is kept for now; without it, false lets the caller go
    // on at once.
    if (player->GetIsWinInCopy() || (isCounting && CallPage(&CDaojishiPage::EndsFight)))
        return isCounting;  // first comes the tally, then what he wants
    // A beginning can't be left, so the errand is dropped; otherwise GoOn would run it at some
    // later time.
    if (IsBeginning(GetCurrentSceneID()))
        GetRoleState().m_errand = nullptr;
    else
        AskToLeaveFight();
    return true;
}

// What he has to be done with first leads on by itself. False when there is nothing of that kind.
bool showWhatComesFirst()
{
    const CInterface* pages = GetInterface();
    const ga::ui::Dialog* first = pages ? pages->FindHolder(Hold::Errand) : nullptr;
    if (!first)
        return false;
    // Closes popups from the top until the one that holds the errand is uppermost, or none is
    // left. It relies on ShowWindow(false) taking a dialog off the popups; if one stayed, the loop
    // wouldn't end.
    while (ga::ui::Dialog* above = ga::ui::Manager::GetInstance()->GetPopUpDialog()) {
        if (above == first)
            break;
        above->ShowWindow(false);
    }
    return true;
}

// What he would press to leave. False where nothing is shown for that.
bool pressWayOut()
{
    // The first match wins. A dialog that must be finished goes before the pages of the modes, and
    // the ordinary fight comes last.
    if (showWhatComesFirst())
        return true;
    if (IsPageOpen<CJingJiChangeMyHpPage>())
        CallPage(&CJingJiChangeMyHpPage::AskToLeave);
    else if (IsPageOpen<CTheArenaDirectPage>())
        CallPage(&CTheArenaDirectPage::TrueClose);
    else if (IsPageOpen<CHighLadderChallengePage>())
        CallPage(&CHighLadderChallengePage::Leave);
    else if (IsPageOpen<CJingJiChangPage2>())
        CallPage(&CJingJiChangPage2::TrueClose);
    else if (IsPageOpen<CXunBaoMainPage>())
        CallPage(&CXunBaoMainPage::AskToLeave);
    else
        return pressExit();
    return true;
}

}  // namespace

void AskWhetherToLeave(int textId, std::function<void()> leave, std::function<void()> stay, Hold hold)
{
    // While the question is open the errand lives only in this closure, out of reach of GoOn. If
    // he stays, it is dropped together with the closure.
    const auto leaveFor = [leave = std::move(leave),
                           errand = std::exchange(GetRoleState().m_errand, nullptr)] {
        // Put back before leave runs, so that whatever the leaving sets off finds it.
        GetRoleState().m_errand = errand;
        leave();
    };
    const auto stayHere = [stay = std::move(stay)] {
        GetRoleState().m_awaited.takeBack(Awaited::kLeaving);  // he had asked to leave before
        // May be empty, as with AskToLeaveAndWait, which has nothing to undo.
        if (stay)
            stay();
    };
    Ask(textId, leaveFor, {}, stayHere, hold);
}

void LeaveAndWait()
{
    GetRoleState().m_leftSceneAt = platform::gameClock().calendar();
    ReturnToMainLoopGame();
}

void AskToLeaveAndWait()
{
    AskWhetherToLeave(kReallyWait, [] {
        PlayUiSoundEffect(kButtonSound);
        ClosePage<CRelivePage>();
        CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
        if (!IsTestPlace(GetCurrentSceneID()))
            LeaveAndWait();
    });
}

void AskToLeaveFight()
{
    // The timed boss has a question of its own, and a yes there notes the time of leaving instead
    // of asking the server.
    GetCurrentSceneID() == scene_id::kTimedBoss ? AskToLeaveAndWait() : askToLeaveScene();
}

void TouchExistScene()
{
    // While the countdown is open the touch is ignored.
    if (!IsPageOpen<CDaojishiPage>())
        askToLeaveScene();
}

// After a yes the scene is held as it was during the question, until the wait for the server is
// over.
Hold GetHoldOfLeaving()
{
    const CScene* scene = GetCurrentScene();
    return scene && GetRoleState().m_awaited.isAwaited(Awaited::kLeaving) ? holdIn(*scene) : Hold::Nothing;
}

// True tells the caller to stop, because the player is busy, searching, or first has to leave;
// then may be run later by GoOn. False tells him to go on himself, and then isn't kept. With an
// empty then only being busy and searching are checked, and no way out is pressed.
bool IsKeptHere(std::function<void()> then)
{
    if (RefuseWhileBusy())
        return true;
    if (isSearching()) {
        TNotify(kStillSearching);
        return true;
    }
    if (!then)
        return false;
    // The errand has to be stored before the way out is pressed, since AskWhetherToLeave takes it
    // from the role state. If there is nothing to press, the earlier one returns to its place.
    std::function<void()> earlier = std::exchange(GetRoleState().m_errand, std::move(then));
    if (pressWayOut())
        return true;
    GetRoleState().m_errand = std::move(earlier);
    return false;
}

void GoOn()
{
    const CScene* scene = GetCurrentScene();
    // Taken out before it runs, so it runs once at most and may itself store a new one. One that
    // can't run here, as in most fight maps, is dropped and not kept for later.
    const auto errand = std::exchange(GetRoleState().m_errand, nullptr);
    if (errand && scene && (!scene->GetIsFightMap() || GetGameState() == E_JINGJICHANG))
        errand();
}

void Escape()
{
    CPlayer* player = GetMainPlayer();
    if (player && GetCurrentSceneID() == scene_id::kMasterTest)
        player->DaoShiShiLian(kMasterTestGivenUp);
    CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
    ReturnToMainLoopGame();
    if (GetCurrentSceneID() == scene_id::kWorldBoss)
        CallPage(&CWorldBossRankPage::ClearData);
    // Without this the wait would outlast the scene, and its loss would make askServer ask to
    // leave again.
    GetRoleState().m_awaited.takeBack(Awaited::kLeaving);
    EndHolds();
}

// Ends both kinds of hold, the player's and the scene's, whichever of them was in force. If either
// is missing, the other is still released.
void EndHolds()
{
    if (CPlayer* player = GetMainPlayer())
        player->BeginCannotMove(0);
    if (CScene* scene = GetCurrentScene())
        scene->Sleep(0);
}
