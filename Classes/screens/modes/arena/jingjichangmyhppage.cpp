/*
 * Shows the main player's bar in a bout and offers the way out of it. A tap on the exit asks
 * first; consent runs giveUp, which picks the way of leaving by the scene the player is in at that
 * moment. The exit is there from Open until BarExit, which either fighter's page calls when its
 * fighter has no health left.
 */
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"

class CJingJiChangeEnemyHpPage;
class CMainScenePage;
class CWujinshilianwaitingPage;

namespace {

enum Id { EXIT = 1004 };

enum Text { kGiveUp = 11437, kLeave = 180072 };

constexpr int kExitSound = 28;
constexpr ButtonLook kExit = {.icon = 89, .grow = 10};
constexpr int kLastBreath = 54;  // a buff

void leaveArena(CPlayer& player, unsigned enemyId)
{
    player.OnFight(0, static_cast<int>(enemyId), 0);
    CCopyActivityTallyPage::DeletData();
    // Closing the bars also sets their enemy ids to 0, so the id is handed in as a copy.
    ShowJingJiChangHpPage(0);
    if (ga::ui::Dialog* fight = GetPageDialog<CMainScenePage>())
        fight->ShowWindow(false);
    OpenPage<CWujinshilianwaitingPage>();
}

// With the opponent still in the scene, the bout is reported and he is removed. Without him, the
// player is left with 1 health and given the buff instead. The monsters are killed in both cases.
void leaveLadder(CScene& scene, CPlayer& player, unsigned enemyId)
{
    if (CPlayer* enemy = scene.GetPlayerByID(enemyId); enemy && enemy != &player) {
        player.OnFight(0, static_cast<int>(enemyId), enemy->GetCurLadderRank(), enemy->GetOcupation(),
                       enemy->GetName());
        // Comes last, because the report above still reads his rank, occupation and name.
        enemy->Delete();
    } else {
        player.SetHP(1);
        player.AddBufferEx(kLastBreath, 0, 0);
    }
    scene.KillAllMonster(true, true);
    scene.KillZhaoHuanMonster(true);
}

void leaveScene()
{
    ReturnToMainLoopGame();
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_NONE;
}

void leaveDuel()
{
    ShowJingJiChangHpPage(0);
    ClosePage<CMainScenePage>();
    if (ga::ui::Dialog* fight = GetPageDialog<CMainScenePage>())
        fight->ShowWindow(false);
    leaveScene();
}

void giveUp(unsigned enemyId)
{
    // The answer may come long after the question, so scene and player are looked up afresh and
    // may be gone.
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    if (!scene || !player)
        return;
    switch (scene->GetID()) {
        case scene_id::kArena:
            return leaveArena(*player, enemyId);
        case scene_id::kLadder:
            return leaveLadder(*scene, *player, enemyId);
        case scene_id::kDuel:
            return leaveDuel();
        default:
            return leaveScene();
    }
}

}  // namespace

// Any value but 0 opens both bars, 0 closes them. A page that does not exist is passed over.
void ShowJingJiChangHpPage(unsigned show)
{
    for (ga::ui::Dialog* bar :
         {GetPageDialog<CJingJiChangeMyHpPage>(), GetPageDialog<CJingJiChangeEnemyHpPage>()}) {
        if (bar)
            show ? bar->Open() : bar->Close();
    }
}

void CJingJiChangeMyHpPage::Open()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Undoes the BarExit of the last bout. m_hasBar is not touched, so a choice made with
    // SetShowBar holds from bout to bout.
    m_canLeave = true;
    GetRoleState().m_errand = nullptr;  // whatever he gave up the last bout for
    begin(*player);
}

void CJingJiChangeMyHpPage::Close()
{
    ShowWindow(false);
    m_enemyId = 0;
}

void CJingJiChangeMyHpPage::Update()
{
    const CPlayer& player = Me();
    tell(player, {.health = player.GetMaxHP(), .mana = player.GetMaxMP()});
    if (player.GetHP() == 0)
        BarExit();
}

// Leaving

void CJingJiChangeMyHpPage::AskToLeave()
{
    const CScene* scene = GetCurrentScene();
    if (!scene || !m_canLeave)
        return;
    const int id = scene->GetID();
    const bool isBout = id == scene_id::kDuel || id == scene_id::kArena || id == scene_id::kLadder;
    // The id is captured by value: Close sets m_enemyId to 0, perhaps while the question is still
    // open.
    AskWhetherToLeave(
        isBout ? kGiveUp : kLeave, [enemyId = m_enemyId] { giveUp(enemyId); }, {}, Hold::Fight);
}

// Drawing

void CJingJiChangeMyHpPage::DrawUnder()
{
    // Without the bar, the power and the exit are still drawn.
    if (m_hasBar)
        drawBars(Me());
}

void CJingJiChangeMyHpPage::DrawOver()
{
    drawPower(Me());
    if (m_canLeave) {
        // The touch area is set up under the same condition as the picture, so a vanished exit
        // cannot be tapped.
        const bool isHeld = Touchable(
            RectOf(EXIT), [this] { AskToLeave(); }, Fires::OnTap, kExitSound);
        DrawButton(RectOf(EXIT), kExit, isHeld ? ButtonState::Held : ButtonState::Normal);
    }
    if (m_hasBar)
        drawBuffs(Me());
}
