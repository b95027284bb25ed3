/*
 * Offers the ways out of a finished scene. Build binds two sets of buttons to the same actions,
 * and Open shows one of them according to the type of the scene, after it has ended guides and
 * talk and put the fight's pages away. The choice is made anew at each opening.
 */
#include "Classes/screens/stages/results/soreoverchoosepage.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/talk.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"

class CMainScenePage;
class CNameBarPage;

namespace {

enum Id { MAP = 1001, LEAVE = 1002, AGAIN = 1003, OTHER_MAP = 2001, OTHER_LEAVE = 2002 };

constexpr int kNoMap = 30751;
constexpr int kTeamFight = 4;

void showMap()
{
    if (const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(GetCurrentSceneID()))
        OpenLittleMap(config->mapid);
    else
        TNotify(kNoMap);
}

}  // namespace

void CSorceOverChoosePage::Build()
{
    Align(ga::ui::ALIGN_HORI_CENTER, 0, ga::ui::ALIGN_VERT_BOTTOM, 0);
    OnClick(AGAIN, FightAgain);
    for (const unsigned leave : {LEAVE, OTHER_LEAVE})
        OnClick(leave, ReturnToMainLoopGame);
    for (const unsigned map : {MAP, OTHER_MAP})
        OnClick(map, showMap);
}

void CSorceOverChoosePage::Open()
{
    ClearAllSceneGuide();
    EndTalk();
    if (ga::ui::Dialog* bar = GetPageDialog<CNameBarPage>())
        bar->ShowWindow(false);
    ClosePage<CMainScenePage>();
    PlayUiSoundEffect(kOpenSound);
    if (CPlayer* player = GetMainPlayer()) {
        player->CancelCannotHardStraight();
        player->BeginHardStraight(0);
        player->BeginCannotMove(0);
    }
    const CScene* scene = GetCurrentScene();
    // Without a scene the ordinary pair appears, so the player can still leave.
    const bool isTeamFight = scene && scene->GetSceneType() == kTeamFight;
    Show({AGAIN, LEAVE}, !isTeamFight);
    Show({OTHER_MAP, OTHER_LEAVE}, isTeamFight);
    // Hidden in both cases; the map is reached by OTHER_MAP, in a team fight.
    Show(MAP, false);
    ShowWindow(true);
}

void CSorceOverChoosePage::Close()
{
    PlayUiSoundEffect(kCloseSound);
    ShowWindow(false);
}

void CSorceOverChoosePage::Draw()
{
    // Half-opaque black, laid first so that the controls stay bright above it.
    DrawFill(GetRect(), 0x80000000);
    Page::Draw();
}
