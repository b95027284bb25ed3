// What a touch on a task does, and the ways to the stages where a player can gain levels.
#include <algorithm>
#include <cstdlib>
#include <optional>

#include "Classes/data/data_tables.h"
#include "Classes/openers/common.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/screens/stages/map/elitecheckpointpage.h"
#include "Classes/screens/tasks/helpsystempage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/scene_route.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/scene/scene_config.h"
#include "Classes/world/shared_scripts.h"

using enum taskItem::State;

// Declared only; the names just pick the page to open or close.
class CBountyMissionPage;
class CTaskPage;

namespace {

constexpr int kBountyTask = kOtherHeldTask;
constexpr int kCollectingUnionTask = 2;
// No stage's difficulty, but the value by which TouchHelpSceneLevel is asked for the hard stages.
constexpr int kHardStages = -1;

bool holdsCollectedGoods(const CPlayer& player, TaskRow task)
{
    // Each entry pairs a kind of goods with an amount. With 5 wanted and 4 in the bags the answer
    // is false; an empty list counts as held.
    return std::ranges::all_of(cellItems(task.text("UNIONTASKCOLLECTGOODS"), 2), [&](const auto& wanted) {
        return player.GetGoodsAmountInBags(wanted[0]) >= std::atoi(wanted[1].c_str());
    });
}

// False while he doesn't have that function yet.
bool openHelp(const CPlayer& player)
{
    if (player.GetVarInt("mainbar_vicon_1") <= 0)
        return false;
    OpenPage<CHelpSystemPage>();
    CallPage(&CHelpSystemPage::SetCurSelChapter, 0);
    return true;
}

// --- Back along the main tasks

const SceneConfig* sceneOf(TaskRow task)
{
    // Looked up at the easy level for every task; null means that the task leads to no configured
    // scene.
    return SceneConfigMgr::GetInstance()->getSceneConfig(task.number("TDESTREGIONID"), kLevelEasy);
}

bool leadsToFight(TaskRow task)
{
    const SceneConfig* scene = sceneOf(task);
    return scene && scene->isfightmap;
}

// This task or the nearest before it that fits. The table's chain may run in a circle.
template <class Fits>
std::optional<TaskRow> findBackwards(TaskRow task, Fits fits)
{
    // Looks at no more tasks than the table has rows: with 3 rows and the chain 5, 6, 5 it stops
    // after three looks. An id of 0 or below ends the chain, and without a table nothing is found.
    for (int left = GetTaskTable() ? GetTaskTable()->rowcount() : 0; left > 0 && task.id > 0; --left) {
        if (fits(task))
            return task;
        task.id = task.number("PRETASKID");
    }
    return std::nullopt;
}

void goToGateOf(CPlayer& player, std::optional<TaskRow> task)
{
    // No task and a task without a gate NPC end alike: he stays where he is.
    if (const char* npc = task ? task->text("TTARGETRANSNPC") : ""; *npc)
        player.AutoGotoNpc(npc, -1, -1);
}

void goToLastScene(CPlayer& player)
{
    const taskItem& main = player.m_tasks.main;
    // While the main task still runs, the nearest scene of any kind will do. Once it is handed in,
    // the search wants a fight. sceneOf serves as a test because its null counts as no fit.
    goToGateOf(player, main.state == kHandedIn ? findBackwards({main.id}, leadsToFight)
                                               : findBackwards({main.id}, sceneOf));
}

// --- A touch on a task

// False when he has to take it to its NPC.
bool handInOnTheSpot(CPlayer& player, TaskRow task)
{
    // The columns are asked in order of rank: the automatic way wins over the touch, and a guide
    // named in the table over the common script.
    if (task.number("AUTOSHELLOUT") > 0)
        player.CheckTaskAutoState(task.id, kFinished);
    else if (task.number("TOUCHSHELLOUT") <= 0)
        return false;
    else if (const char* guide = task.text("SHELLOUTQUESTFUNCTION"); *guide)
        RunGuide(guide);
    else
        player.ExcuteScriptFunction("s_shelloutquest", task.id);
    return true;
}

void setOut(CPlayer& player, TaskRow task, int state)
{
    const bool isLocked = state == kAcceptable && !task.isLevelReached();
    // openHelp stands in the condition for what it does: for a locked task it opens the help if he
    // has it. Only without help, and with a task that accepts itself, is he led back along the
    // main tasks; otherwise he goes to the task's NPC.
    if (isLocked && !openHelp(player) && task.number("AUTOACCEPT") > 0)
        goToLastScene(player);
    else
        player.GoToNpcByQuestId(task.id);
    ClosePage<CTaskPage>();
}

// --- Stages

// The one with the highest scene id that fits.
template <class Fits>
const tagSceneIdToSimpleInfo* findLastStage(Fits fits)
{
    // The stages are ordered by scene id, so the first hit from the back is the highest. The
    // result points into the route's own table.
    const auto& stages = GetSceneRoute().stages();
    const auto found =
        std::find_if(stages.rbegin(), stages.rend(), [&](const auto& stage) { return fits(stage.second); });
    return found == stages.rend() ? nullptr : &found->second;
}

void openHardStages(const CPlayer& player)
{
    const auto* open = findLastStage([&](const tagSceneIdToSimpleInfo& stage) {
        return stage.isHard && player.GetMapScrore(stage.chapter, stage.sceneId) >= 0;
    });
    // Looks for the highest hard stage whose forerunner has a score, and a score of 0 is enough.
    const auto* next = findLastStage([&](const tagSceneIdToSimpleInfo& stage) {
        return stage.isHard && player.GetMapScrore(stage.preChapter, stage.preSceneId) >= 0;
    });
    OpenUI("teamcopyroomselect");
    // A stage with a score of its own is preferred; failing that, the forerunner of the next one
    // is selected. With neither, the page opens without a selection.
    if (open || next)
        CallPage(&CEliteCheckpointPage::SetSellectSceneId, open ? open->sceneId : next->preSceneId);
}

}  // namespace

void TouchControlToTask(int task, int state)
{
    CallPage(&CMiniMapPage::TouchControlToTask, task, state);
}

bool TouchGoTaskYongZheZhiZheng()
{
    const CPlayer* player = GetMainPlayer();
    for (const unsigned id : GetTaskChains().GetBraveTasks()) {
        // Without a player every task counts as unavailable, so the loop runs through and the
        // answer is false.
        const int task = static_cast<int>(id), state = player ? player->GetTaskState(task) : kUnavailable;
        if (state == kAccepted || state == kFinished) {
            TouchControlToTask(task, state);
            return true;
        }
    }
    return false;
}

void CMiniMapPage::TouchControlToTask(int id, int state)
{
    // Id and state fall back to the tracked task separately, each when it is below 0.
    const TaskRow task{id < 0 ? GetTrackedTask().id : id};
    if (state < 0)
        state = GetTrackedTask().state;
    CPlayer* player = GetMainPlayer();
    // The script has the first say: if it returns 1 or more, it has dealt with the touch and
    // nothing below happens.
    if (!player || player->ExcuteScriptFunction("special_task_touch", task.id) >= 1)
        return;
    player->BeginCannotMove(0);
    player->BeginHardStraight(0);

    const int type = task.number("TTYPE");
    if (type == kBountyTask && state == kFinished)
        return OpenPage<CBountyMissionPage>();
    // For this kind the given state is dropped and worked out from what the bags hold now.
    if (type == kUnionTask && task.number("UNIONTASKTYPE") == kCollectingUnionTask)
        state = holdsCollectedGoods(*player, task) ? kFinished : kAccepted;

    PlayUiSoundEffect(kButtonSound);
    CallPage(&CCustomsSelectPage::SetSeqAnimShowType, StageMark::TrackedTask);
    if (task.id == kLevelLocked)
        openHelp(*player);
    else if (state == kAcceptable && task.number("AUTOACCEPT") > 0 && task.isLevelReached())
        player->CheckTaskAutoState(task.id, kAcceptable);
    else if (state != kFinished || !handInOnTheSpot(*player, task))
        setOut(*player, task, state);
}

void CMiniMapPage::NormalLevels()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const TaskRow main{player->m_tasks.main.id};
    // Asks for the gate NPC as well, so the search goes on past fights that have none.
    const auto hasStage = [](TaskRow task) { return leadsToFight(task) && *task.text("TTARGETRANSNPC"); };
    // A task with a gate but no scene is taken as it is, without a search.
    const bool goesStraight = !sceneOf(main) && *main.text("TTARGETRANSNPC");
    goToGateOf(*player, goesStraight ? main : findBackwards(main, hasStage));
}

void CMiniMapPage::TouchHelpSceneLevel(int difficulty)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (difficulty == kHardStages)
        return openHardStages(*player);
    const auto* goal = findLastStage([&](const tagSceneIdToSimpleInfo& stage) {
        return !stage.isHard && stage.difficulty == difficulty &&
               player->GetMapScrore(stage.chapter, stage.sceneId) >= 0;
    });
    // Without a match the first stage of the table is used, whatever its difficulty; with an empty
    // table he doesn't move.
    if (const auto& stages = GetSceneRoute().stages(); !goal && !stages.empty())
        goal = &stages.begin()->second;
    if (goal)
        player->AutoGotoNpc(goal->transferNpc, goal->chapter, goal->sceneId);
}
