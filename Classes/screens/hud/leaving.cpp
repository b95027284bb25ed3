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
#include "Classes/screens/modes/bosses/worldbossrankpage.h"
#include "Classes/screens/stages/panel/enemybossnamebarpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/request_log.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/world_ui.h"

class CDaojishiPage;
class CMsgBoxPage;
class CRelivePage;

namespace {

enum Text { kFirstCampLeaves = 11434, kSecondCampLeaves = 11435, kReallyWait = 90038, kReallyLeave = 180072 };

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
    const int own = cellNumber(GetReliveCostTable(), sceneId, "escapeID");
    return own >= 1 ? own : kReallyLeave;
}

void askServer()
{
    GetRoleState().m_awaited.add(Awaited::kLeaving, [](bool) { askServer(); });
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

void EscapeCancel()
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    if (IsBarrelTrial(scene->GetSceneID())) {
        scene->ExcuteScriptFunction("StartHuoYan");
        scene->StartChild();
    }
    Cmd::tagSingleSceneRequest report{};
    report.lastTime = scene->GetSceneTime() / 1000;
    SendRequest(report, " ,lastTime:%d", static_cast<int>(report.lastTime));
}

}  // namespace

void LeaveAndWait()
{
    GetRoleState().m_leftSceneAt = platform::gameClock().calendar();
    ReturnToMainLoopGame();
}

void AskToLeaveAndWait()
{
    Ask(kReallyWait, [] {
        PlayUiSoundEffect(kButtonSound);
        ClosePage<CRelivePage>();
        CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
        if (!IsTestPlace(GetCurrentSceneID()))
            LeaveAndWait();
    });
}

void TouchExistScene()
{
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    const int id = GetCurrentSceneID();
    const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(id);
    if (!IsInScene(GetGameState()) || !scene || !player || id == scene_id::kPrologue ||
        IsPageOpen<CDaojishiPage>())
        return;
    if (!config)
        return ReturnToMainLoopGame();  // no ground, and nobody whom he could leave
    StopAutoFight();
    Ask(questionFor(id, *player), EscapeOk, {}, EscapeCancel, holdIn(*scene));
    if (IsPageOpen<CMsgBoxPage>() && IsBarrelTrial(id)) {
        scene->ExcuteScriptFunction("StopHuoYan");
        scene->StopChild();
    }
}

Hold GetHoldOfLeaving()
{
    const CScene* scene = GetCurrentScene();
    return scene && GetRoleState().m_awaited.isAwaited(Awaited::kLeaving) ? holdIn(*scene) : Hold::Nothing;
}

void Escape()
{
    if (CPlayer* player = GetMainPlayer(); player && GetCurrentSceneID() == scene_id::kMasterTest)
        player->DaoShiShiLian(kMasterTestGivenUp);
    CallPage(&CEnemyBossNameBarPage::SetBloodVisible, false);
    ReturnToMainLoopGame();
    if (GetCurrentSceneID() == scene_id::kWorldBoss)
        CallPage(&CWorldBossRankPage::ClearData);
}
