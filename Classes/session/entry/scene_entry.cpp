// Building a scene around the main player, and starting it once it is loaded.
#include "Classes/session/entry/scene_entry.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/user_options.h"
#include "Classes/openers/common.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/startup.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "platform/sound.h"

class CHighLadderChallengePage;
class CLaddyGuidePage;
class CTheArenaDirectPage;

namespace {

// Nothing of the last scene goes on.
void freshen(CPlayer& player, int sceneId)
{
    player.CancelCannotHardStraight();
    player.BeginHardStraight(0);
    player.BeginCannotHardStraight(0);
    player.BeginCannotMove(0);
    player.MoveOffset(0, 0, 0, 0, true, -1, -1.0f);
    player.SetFinalXSpeed(4);
    player.SetRunAction("r000");
    player.ShowGroup(1, 0);
    player.SetDirAngle(90);
    player.SetVisible(true);
    player.KeyMoveClear();
    player.SetAnimScale(1);
    if (const CSkill* skill = player.GetCurSkill(); skill && !skill->IsFinish())
        player.StopSkill();
    if (sceneId == scene_id::kEndlessTower)
        player.SetNq(player.GetMaxNq() / 2);
    player.DeleteAllBuffer();
    player.SetMaxHP(player.GetFinalHP());
    // Reads back the maximum set just above, so the two lines can't change places.
    player.SetHP(player.GetMaxHP());
    player.ResetServerPlayer();
    ForgetQTE();
}

// Called once for either side with the roles swapped, so that both hold the other's id as their
// enemy. Occupations other than 1 and 2 get no script here.
void startDuelist(CPlayer& player, const CPlayer& opponent)
{
    if (player.GetOcupation() == 1)
        player.StartScript("monster_lua/ArenaSoldier.lua");
    else if (player.GetOcupation() == 2)
        player.StartScript("monster_lua/ArenaMaster.lua");
    player.m_nEnemyID = static_cast<int>(opponent.GetID());
}

}  // namespace

// Only stores the work; enterNextScene does it later. A second call before then replaces the
// first, whose whenBuilt is then not run. When whenBuilt does run, the scene has been built but
// its loading has only been started.
void GameManager::SwitchScene(int sceneId, int level, std::function<void()> whenBuilt)
{
    m_nextScene = [=, this] {
        buildScene(sceneId, level);
        if (whenBuilt)
            whenBuilt();
    };
}

// A switch that is already stored goes ahead of the wish, and buildScene then clears the wish. A
// wish that comes while no scene is running stays until one is.
void GameManager::enterNextScene()
{
    // What the server leads to comes first.
    if (const auto wish = m_role.m_nNextSceneID; wish && !m_nextScene && IsInScene(m_eGameState))
        SwitchScene(*wish, 0);
    // The slot is emptied before the call, so a switch asked for while the scene is being built is
    // kept for the next time.
    if (const auto enter = std::exchange(m_nextScene, nullptr))
        enter();
}

// Takes down the old scene, puts up the new one and has its loading begin. The main player is
// carried from scene to scene: the manager owns him, and the scene gets a bare pointer.
void GameManager::buildScene(int sceneId, int level)
{
    m_role.m_awaited.clear();
    if (options::isMusicOn())
        platform::sound().stopMusic();
    ga::console::OutputEx(14, "Client enters scene %d\n", sceneId);
    CleanRoleInfo();

    if (!m_pMainPlayer)
        m_pMainPlayer = std::make_unique<CPlayer>();
    if (m_pCurScene) {
        // Must be read before the scene is destroyed. Only peaceful scenes become the place to
        // return to: from town 5 by fight 20 into fight 21, the return scene stays 5.
        m_role.m_nPreSceneID = m_pCurScene->GetSceneID();
        if (!m_pCurScene->GetIsFightMap() && m_role.m_nPreSceneID != 0)
            m_pMainPlayer->m_nReturnSceneID = m_role.m_nPreSceneID;
        m_pCurScene.reset();
        DestroyRemoved();
    }
    m_pCurScene = CScene::CreateScene(sceneId);
    m_pView->camera().SetTargetZoom(1);
    m_pCurScene->AddObject(m_pMainPlayer.get());
    freshen(*m_pMainPlayer, sceneId);
    StopAutoFight();
    // Otherwise enterNextScene would find the same wish again and build the scene anew.
    m_role.m_nNextSceneID.reset();
    StartLoadingScene(sceneId, level);
}

void GameManager::leaveWorld()
{
    m_nextScene = nullptr;
    m_pOverlays.reset();
    if (!m_pCurScene && !m_pMainPlayer)
        return;
    // The scene goes first, since it was given a pointer to the player; the role's state is wiped
    // after both are gone.
    m_pCurScene.reset();
    DestroyRemoved();  // the last words of its scripts may be about the player
    m_pMainPlayer.reset();
    DestroyRemoved();
    m_role = {};
    m_bIsDoingWaitTouchGuide = false;
    EndFightEffects();
    FinishQTESkill();
    GetActivities() = {};
    m_input.releaseJoystick();
    ClosePage<CLaddyGuidePage>();
}

void ChangeScene(int sceneId)
{
    // Taken up by enterNextScene, at level 0.
    GetRoleState().m_nNextSceneID = sceneId;
}

void PreEnterScene(int sceneId, int level)
{
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    if (!scene || !player)
        return;
    if (!IsTreasureHunt(sceneId)) {  // whose script places him
        player->SetPosXY(2, -2);
        player->SetDirAngle(90);
    }
    ForgetForeverGuardLevel();
    scene->SetID(sceneId);
    scene->SetSceneLevel(static_cast<ESCENELEVEL>(level));
    scene->StartScene();
    CameraLockPlayerPos();
    player->StartScript("public_lua/publicfunction.lua");
    scene->OnShapeEnter(player);
    ResetMainBarPage();
}

void StartLoadedScene()
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return SetGameState(E_MAINLOOP);
    const int id = scene->GetSceneID();
    if (!scene->GetIsFightMap()) {
        SetGameState(E_MAINLOOP);
        scene->OnLoadingFinished();
    } else if (id == scene_id::kArena) {
        SetGameState(E_JINGJICHANG);
        scene->PlayBgMusic();
        // With a star waiting in the role state, OnEnterScene starts the bout at once and no page
        // is opened.
        if (GetRoleState().m_star)
            OnEnterScene(id);
        else if (!OpenOfflineArena())
            OpenPage<CTheArenaDirectPage>();
    } else if (id == scene_id::kLadder) {
        scene->PlayBgMusic();
        SetGameState(E_JINGJICHANG);
        OpenPage<CHighLadderChallengePage>();
    } else {
        const zConfigTable* caves = GetSpiderCavesTable();
        // A scene with an Energy of 1 or more in the spider caves' table is a cave; without the
        // table it counts as a fight.
        SetGameState(caves && caves->cellToInt32(id, "Energy") >= 1 ? E_SPIDERCAVE : E_FIGHTLOOP);
        scene->OnLoadingFinished();
    }
    GoOn();
}

void OnEnterScene(int sceneId)
{
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    if (sceneId != scene_id::kArena || !scene || !player || !GetRoleState().m_star)
        return;
    // The scene takes over the star, so from here on he is reached by the reference it gives back.
    CPlayer& opponent = *scene->AddObject(std::move(GetRoleState().m_star));
    StartBout(opponent, FIGHTSCENESTATE_STAR);
    startDuelist(*player, opponent);
    startDuelist(opponent, *player);
}

void EditBlock(bool on)
{
    static std::optional<E_GAMESTATE> lastGameState;
    if (on) {
        // Remembered for the call with false. Without an earlier call with true there is nothing
        // to go back to, and the state stays.
        lastGameState = GetGameState();
        if (CInterface* screens = GetInterface())
            screens->HideAll();
    } else if (lastGameState) {
        SetGameState(*lastGameState);
    }
    PathAStar::EnableEditMode(on);
}
