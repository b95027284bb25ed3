/*
 * Covers the screen while one floor is cleared and the monsters of the next are made, a step each
 * frame. Open() hides the fight screens, empties the floor and starts the preloading; Update()
 * carries it on and closes the page when it is through. Close() brings the screens back and starts
 * the floor if SetBegun() was called since the opening, as Open() resets that flag.
 */
#include "Classes/screens/modes/trials/wujinshilianwaitingpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/waitingenterscenepage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/saturate.h"

class CMainScenePage;
class CNameBarPage;

namespace {

enum Id { BAR = 2001, PICTURE = 2002, TIP = 2004 };

// Update() lets this many frames pass before the first step of the preloading.
constexpr int kIdleFrames = 3;
constexpr int kVanishModel = 2556, kVanishLife = 2000;

void showFightScreens(bool show)
{
    for (ga::ui::Dialog* page : {GetPageDialog<CNameBarPage>(), GetPageDialog<CMainScenePage>()}) {
        if (page)
            page->ShowWindow(show);
    }
}

// Everything but the players goes. What is added here stays.
void clearFloor(CScene& scene)
{
    const zConfigTable* monsters = GetMonsterTable();
    // Gathered beforehand, so that the effects added below neither disturb the walk over the
    // shapes nor get deleted with them.
    std::vector<CShape*> former;
    for (CShape* shape : scene.Shapes()) {
        if (shape->GetType() != kTypePlayer)
            former.push_back(shape);
    }
    for (CShape* shape : former) {
        if (const CMonster* monster = shape->AsMonster();
            monster && monsters && monsters->cellToInt32(monster->GetOrigID(), "SHOWDEADEFFECT") != 0) {
            CEffect* vanishing = scene.AddEffect();
            vanishing->SetEffectType(kEffectStands);
            vanishing->SetEffectLife(kVanishLife);
            vanishing->SetModelID(kVanishModel);
            vanishing->SetPosXYZ(monster->GetPosX(), monster->GetPosY(), monster->GetPosZ());
        }
        shape->Delete();
    }
}

}  // namespace

void CWujinshilianwaitingPage::Open()
{
    CScene* scene = GetCurrentScene();
    const CPlayer* player = GetMainPlayer();
    if (!scene || !player)
        return;
    showFightScreens(false);
    m_picture.Set(cellText(GetLoadingTextureTable(), scene->GetSceneID(), "TEXTURE"));
    clearFloor(*scene);
    // Must follow clearFloor(), which would take away whatever this puts on the floor. Widened and
    // saturated, so that adding 1 can't overflow.
    scene->PreLoadTongtianta(ga::math::saturate<int>(int64_t{player->GetVarInt("T_SHOWFLOOR")} + 1));
    m_frame = 0;
    m_hasBegun = false;
    SetText(TIP, CWaitingEnterScenePage::GetShowPromptTextId());
    BeginPopup();
}

void CWujinshilianwaitingPage::Update()
{
    if (m_frame++ < kIdleFrames)
        return;
    CScene* scene = GetCurrentScene();
    // One step a frame; without a scene there is nothing to wait for.
    if (scene && !scene->PreLoadNext())
        return;
    Me().PreLoadAllSkill();
    Close();
}

void CWujinshilianwaitingPage::Close()
{
    // Keeps a second call from running the script's Start again.
    if (!IsVisible())
        return;
    ShowWindow(false);
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    // In the arena the player is hidden and the fight screens stay hidden.
    if (scene->GetSceneID() == scene_id::kArena) {
        if (CPlayer* player = GetMainPlayer())
            player->SetVisible(false);
        return;
    }
    showFightScreens(true);
    if (scene->GetSceneID() == scene_id::kEndlessTower && m_hasBegun)
        scene->ExcuteScriptFunction("Start");
}

void CWujinshilianwaitingPage::DrawUnder()
{
    DrawFill(GetRect(), kBlack);
    DrawPicture(RectOf(PICTURE), m_picture.Get());
    const RECTF& bar = RectOf(BAR);
    DrawPicture(bar, m_emptyBar.Get());
    const CScene* scene = GetCurrentScene();
    // Update() takes one step a frame after the idle ones, so frames count as monsters: at frame
    // 8, 5 are made, a quarter of 20.
    const int64_t made = std::max(m_frame - kIdleFrames, 0);
    const float part = scene ? Ratio(made, std::ssize(scene->GetPreLoadMonsters())) : 1;
    const Clip clip({bar.left, bar.left + bar.Width() * part, bar.top, bar.bottom});
    DrawPicture(bar, m_fullBar.Get());
}
