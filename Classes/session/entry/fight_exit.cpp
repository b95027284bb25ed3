/*
 * Carries out the ends of a fight: result pages, another try, the report of an escape, and the
 * messages that lead home. Those messages hand ReturnToMainLoopGame over as what follows, so the
 * player leaves when the box is done with, not at the call.
 */
#include "Classes/session/entry/fight_exit.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/json.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/message_box.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/stages.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"

class CFailInWorldBossPage;
class CFailPage;
class CSorcePage;

void OpenFightResultPage(FIGHTRESULT result)
{
    if (result == FIGHT_WIN)
        OpenPage<CSorcePage>();
    else if (result == FIGHT_FAIL)
        OpenFailPage(false);
}

void FightAgain()
{
    if (const SceneConfig* config = SceneConfigMgr::GetInstance()->getSceneConfig(GetCurrentSceneID()))
        EnterSceneUnasked(config->id, config->stages.begin()->first);
    else
        EnterSceneUnasked(scene_id::kFirstTown);
}

void CheckPunish()
{
    const int scene = GetCurrentSceneID();
    const zConfigTable* costs = GetReliveCostTable();
    // Reported just for scenes whose row in the relive costs has an escapepunishtime above 0;
    // without the table nothing is sent.
    if (scene != 0 && costs && costs->cellToInt32(scene, "escapepunishtime") > 0)
        SendNotifyToServer("notifyCheckPunish", Json::object({{"sceneid", scene}}).dumpCompact());
}

void ShowMessageAndLeaveFight(int textId)
{
    ShowMessage(textId, ReturnToMainLoopGame);
}

void NotifyProtecterEscape(int textId)
{
    if (CScene* scene = GetCurrentScene()) {
        scene->SleepChildByCamp(kCampMonsters);
        ShowMessageAndLeaveFight(textId);
    }
}

void WinWorldBoss(const char* text)
{
    constexpr uint32_t kBoss = 888;
    CScene* scene = GetCurrentScene();
    CPlayer* player = GetMainPlayer();
    // The news may find him elsewhere by now; outside the boss's scene it changes nothing.
    if (!scene || !player || GetCurrentSceneID() != scene_id::kWorldBoss)
        return;
    // A fallen player is revived and the pages of failure are hidden before he is told of the
    // victory.
    if (player->GetHP() == 0)
        player->Relive(0, 0, 0);
    for (ga::ui::Dialog* page : {GetPageDialog<CFailInWorldBossPage>(), GetPageDialog<CFailPage>()}) {
        if (page)
            page->ShowWindow(false);
    }
    // Told before the boss is looked up, so the way home is open even if no monster 888 is in the
    // scene.
    Tell(text, ReturnToMainLoopGame);
    if (CMonster* boss = scene->GetMonsterByID(kBoss)) {
        boss->ShowDeath(CShape::Death::kDeclared);
        boss->SetHP(0);
    }
}
