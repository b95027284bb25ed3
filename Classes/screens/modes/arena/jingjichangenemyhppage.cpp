/*
 * Shows the opponent's health, mana, power and buffs during a bout. He is kept as an id and looked
 * up in the current scene at each use, so he may vanish at any moment. SetEnemyPlayerId has to
 * come before Open, which does nothing without him.
 */
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"

#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

CPlayer* CJingJiChangeEnemyHpPage::enemy() const
{
    const CScene* scene = GetCurrentScene();
    return scene && m_enemyId != 0 ? scene->GetPlayerByID(m_enemyId) : nullptr;
}

void CJingJiChangeEnemyHpPage::SetEnemyPlayerId(unsigned id)
{
    m_enemyId = id;
    // The name is copied, so it outlasts his leaving the scene, until Close.
    if (const CPlayer* player = enemy())
        m_name = player->GetName();
}

void CJingJiChangeEnemyHpPage::Open()
{
    CPlayer* player = enemy();
    if (!player)
        return;
    begin(*player);
    CMainScenePage* fight = GetPage<CMainScenePage>();
    if (fight && GetCurrentSceneID() == scene_id::kDuel)
        fight->SetEnemyName(m_name.c_str());
}

void CJingJiChangeEnemyHpPage::Close()
{
    ShowWindow(false);
    m_enemyId = 0;
    m_name.clear();
}

void CJingJiChangeEnemyHpPage::Update()
{
    const CPlayer* player = enemy();
    if (!player)
        return;
    tell(*player, {.health = player->GetFinalHP(), .mana = player->GetFinalMP()});
    // Once he has fallen, the player's own page stops offering the exit.
    if (CJingJiChangeMyHpPage* own = GetPage<CJingJiChangeMyHpPage>(); own && player->GetHP() == 0)
        own->BarExit();
}

void CJingJiChangeEnemyHpPage::Draw()
{
    // DrawUnder and DrawOver dereference enemy() without a test of their own and rely on this one.
    if (enemy())
        Page::Draw();
}

void CJingJiChangeEnemyHpPage::DrawUnder()
{
    drawBars(*enemy());
}

void CJingJiChangeEnemyHpPage::DrawOver()
{
    drawPower(*enemy());
    drawBuffs(*enemy());
}
