/*
 * Maps key codes to small actions without arguments: switches for what is shown, reloading of
 * edited data, and shortcuts in the world. Each key is looked up in one table and then handed to
 * the path editor as well.
 */
#include "Classes/app/maker_keys.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/skill_set.h"
#include "Classes/lua/script_texts.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/debug_switches.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/language/language.h"
#include "ga/model/manager.h"

namespace {

// The function keys count up from kF1, so kF10 is 0x79; a name left out would shift all after it.
enum Code { kEscape = 0x1B, kDelete = 0x2E, kF1 = 0x70, kF2, kF3, kF4, kF5, kF6, kF7, kF8, kF9, kF10, kF11 };

// The switch is a template argument, so each one gives a plain function that fits the table.
template <bool& Switch>
void toggle()
{
    Switch = !Switch;
}

void toggleFreeCamera()
{
    CMainCamera& camera = GetGameView().camera();
    camera.FreeCamera(!camera.IsFree());
}

void toggleBattleInfo()
{
    toggle<g_showBattleInfo>();
    // The switch has just changed, so the console follows its new value.
    ga::console::EnableConsole(g_showBattleInfo);
}

void logModels()
{
    ga::console::OutputEx(13, "%s\n", ga::model::Manager::GetInstance()->GetModelListInCache().c_str());
}

void reloadSkills()
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    // Scripts and table are read again before anything is rebuilt from them. The player's cached
    // skills are dropped before the scripts of the game and the scene are loaded anew.
    ReadEditedScripts();
    ReLoadSkillTable();
    CSkillSet::GetInstance()->Init();
    if (CPlayer* player = GetMainPlayer())
        player->ClearSkillCache();
    GameManager::GetInstance()->ReLoadSkillLuaScript();
    scene->ReLoadSkillLua();
}

void reloadResources()
{
    ga::language::Init(false);  // first: titles and sprites copy their texts
    GameManager::GetInstance()->initResource();
}

void deleteSelected()
{
    if (CScene* scene = GetCurrentScene())
        scene->DeleteShape(g_curSelectShapeType, static_cast<int>(g_curSelectShapeID));
}

void goHome()
{
    const CPlayer* player = GetMainPlayer();
    if (player && !player->IsInCannotMove() && !IsTalking())
        RequestEnterScene(scene_id::kFirstTown, 0, 0, 1);
}

constexpr struct Key {
    int code;
    void (*act)();
} kMakerKeys[] = {
    {kF1, toggle<g_bShowBox>},  {kF2, [] { PathAStar::EnableEditMode(!PathAStar::IsEditMode()); }},
    {kF3, toggleFreeCamera},    {kF4, toggle<g_showModelInfo>},
    {kF5, logModels},           {kF6, reloadSkills},
    {kF8, reloadResources},     {kF9, toggleBattleInfo},
    {kF11, toggle<g_showRoad>}, {kDelete, deleteSelected},
    {kEscape, goHome},
};

}  // namespace

void OnMakerKey(int code)
{
    if (const Key* key = std::ranges::find(kMakerKeys, code, &Key::code); key != std::end(kMakerKeys))
        key->act();
    // Gets every key, also one that has just acted: after F2 it already sees the new edit mode.
    PathAStar::OnKeyDown(code);
}
