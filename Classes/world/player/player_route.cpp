// How the player walks by himself: to an NPC of this scene, or from scene to scene until he has found it.
#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/scene_route.h"
#include "Classes/world/rules/tasks/npc_names.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/shared_scripts.h"
#include "Classes/world/world_ui.h"

namespace {

// For a task he stops in front of the NPC.
constexpr float kInFront = -0.5f;

// Takes out of the queue what equals a command that is about to be pushed, so that a repeated
// order stands there once, at its new place. The caller's `isSame` compares the fields that make
// two commands of this kind equal. A null command removes nothing.
template <class Command, class Same>
void removeSame(AutoCommandQueue& queue, const Command* command, Same isSame)
{
    if (command)
        queue.removeIf([&](const CShapeAutoCommandBase& queued) {
            // The kind must be tested first: it alone justifies the cast to `Command`, and `&&`
            // keeps `isSame` from seeing a command of another type.
            return queued.kind == command->kind && isSame(static_cast<const Command&>(queued));
        });
}

// Queues the walk before the touch. Ordering the same NPC twice leaves one walk and one touch; a
// queued walk to another spot is a different command and stays, unless the caller has cancelled
// it.
void walkUpAndTouch(CPlayer& player, const CMonster& npc, float offsetY)
{
    auto walk = std::make_unique<ACAutoMoveTo>(npc.GetPosX(), npc.GetPosY() + offsetY);
    // The old twin has to go before the push, since afterwards the new command would match itself
    // and be removed too.
    player.DeleteSameMoveTo(walk.get());
    player.pushAutoCommand(std::move(walk));
    auto touch = std::make_unique<ACAutoTouchNpC>(npc.GetOrigname());
    player.DeleteSameTouchNpc(touch.get());
    player.pushAutoCommand(std::move(touch));
}

// Does nothing unless the NPC is a stage gate, so callers may pass whomever they have found.
void openMapAtGate(CPlayer& player, const CMonster& npc, int mapId, int regionId)
{
    if (!IsStageGateName(npc.GetOrigname()))
        return;
    auto open = std::make_unique<ACAutoOpenMapGuild>(mapId, regionId);
    player.DeleteSameOpenMapGuide(open.get());
    player.pushAutoCommand(std::move(open));
}

// Queues the way out of this scene, if the route has one.
void takeRouteLeg(CPlayer& player, const CScene& scene, float offsetY)
{
    PlayerRoute& route = player.m_route;
    // The steps are keyed by the scene that they leave. With steps for scenes 3 and 5, he takes
    // that of 3 while he is in 3, and the other waits until he stands in 5.
    const auto leg = route.path.find(static_cast<int>(scene.GetID()));
    const CMonster* gate =
        leg == route.path.end() ? nullptr : scene.FindNpcByOriname(leg->second.npc.c_str());
    // Without a step or its gate the route stays as it is, and CheckAutoCommands can try again.
    if (!gate)
        return;
    walkUpAndTouch(player, *gate, offsetY);
    player.pushAutoCommand(std::make_unique<ACAutoTranser2Map>(leg->second.to));
    route.isPending = true;
    // Erased last, because `leg` is read up to here. Once it is gone, another call in this scene
    // finds no step and can't queue the same change of scene again.
    route.path.erase(leg);
}

void startRoute(CPlayer& player, const CScene& scene, const std::string& npc, float offsetY)
{
    player.m_route.npc = npc;
    // The name is kept even when this lookup fails. CheckAutoCommands then still looks for him in
    // whatever scene the player is in.
    const int monsterId = cellNumber(GetMname2indexTable(), npc, "ID");
    if (monsterId <= 0 || !GetMonsterTable())
        return;
    GetSceneRoute().GetSceneToScenePath(static_cast<int>(scene.GetID()),
                                        GetMonsterTable()->cellToInt32(monsterId, "MAP"),
                                        player.m_route.path);
    takeRouteLeg(player, scene, offsetY);
}

// Whether he sets out to somebody, who may be here. If not, and this is a fight's scene, the way to him
// begins in the town, where `again` follows.
bool setsOut(const CScene& scene, const CMonster* npc, std::function<void()> again)
{
    const bool isElsewhere = !npc;
    // The errand is handed over only if he has to leave for it; for an NPC of this scene the
    // callee gets null. After a false result the caller must queue nothing.
    if (GetWorldUi().IsKeptHere(isElsewhere ? again : nullptr))
        return false;
    if (!isElsewhere || !scene.GetIsFightMap())
        return true;
    // Stored before the scene is left, so that the errand is in place when the return begins.
    GetRoleState().m_errand = std::move(again);
    ReturnToMainLoopGame();
    return false;
}

// Gives the first match in the scene's order, not the nearest, or null.
const CMonster* findNamedLike(const CScene& scene, std::string_view part)
{
    for (const CMonster* npc : scene.Monsters())
        if (Contains(npc->GetOrigname(), part))
            return npc;
    return nullptr;
}

// The NPC whom a name stands for.
std::string whoIsMeant(const std::string& name, const CScene& scene, int occupation)
{
    // The name may come in either encoding, so both sets are tried. The word for any merchant
    // means one who stands in this scene, and failing that the default merchant of the same
    // encoding.
    for (const NpcNames* names : {&kUtf8Names, &kGbkNames}) {
        if (name == names->anyMerchant) {
            const CMonster* merchant = findNamedLike(scene, name);
            return merchant ? merchant->GetOrigname() : std::string(names->defaultMerchant);
        }
    }
    return std::string(ResolveTaskNpc(name, occupation));
}

// Who isn't asked stays, and goes there when he has come to the town by himself.
void pursue(CPlayer& player, int id, int state, bool isAsked)
{
    const TaskRow task{id};
    GetWorldUi().OnTaskPursued(id);
    // A gift that he can't pay for yet is treated as still running, whatever state came in: he is
    // sent where an accepted task leads. The task's own record isn't changed.
    if (task.isGift() && !task.isGiftAffordable())
        state = taskItem::kAccepted;

    // Comes before the state is checked, so even a task that leads nowhere stops what he was
    // doing. Clearing the name as well keeps CheckAutoCommands from taking up the former route.
    player.CancelAutoCommands(true);
    player.m_route.npc.clear();
    const CScene* scene = GetCurrentScene();
    if (!scene || state < taskItem::kAccepted || state > taskItem::kAcceptable)
        return;

    const bool isRunning = state == taskItem::kAccepted;
    // A running task with a guide function leaves everything to that script, and no walk is
    // queued. In other states the column is ignored.
    if (const char* guide = task.text("TOUCHLUAFUNCTION"); isRunning && *guide) {
        RunGuide(guide, id);
        GetWorldUi().OnTaskGuided(id);
        return;
    }

    const std::string name(ResolveTaskNpc(task.npcInState(state), player.GetOcupation()));
    const int mapId = task.number("TDESTMAPID");
    const int regionId = task.number("TDESTREGIONID");
    const CMonster* npc = scene->FindNpcByOriname(name.c_str());
    // The errand may run after this call has returned, hence the copies of `id` and `state`. The
    // player is held by reference and has to be alive then.
    if (isAsked && !setsOut(*scene, npc, [=, &player] { player.GoToTask(id, state); }))
        return;
    if (npc) {
        walkUpAndTouch(player, *npc, kInFront);
        if (isRunning)
            openMapAtGate(player, *npc, mapId, regionId);
        return;
    }
    // He can't open the map before he has arrived, so the ids wait in the route until
    // CheckAutoCommands finds the NPC.
    if (isRunning) {
        player.m_route.mapId = mapId;
        player.m_route.regionId = regionId;
    }
    startRoute(player, *scene, name, kInFront);
}

}  // namespace

void CPlayer::pushAutoCommand(std::unique_ptr<CShapeAutoCommandBase> command)
{
    m_autoCommands.push(std::move(command));
}

// Delayed notices survive. The route's name and steps do too, as only its pending flag is reset; a
// caller who wants to end the route clears `m_route.npc` himself.
void CPlayer::CancelAutoCommands(bool keepHelpScene)
{
    m_autoCommands.removeIf([](const CShapeAutoCommandBase& command) {
        return command.kind != CShapeAutoCommandBase::kDelayedNotify;
    });
    m_route.isPending = false;
    if (!keepHelpScene && IsMainPlayer())
        GetWorldUi().OnPlansDropped();
}

// Equal means exactly the same coordinates, without tolerance.
void CPlayer::DeleteSameMoveTo(const ACAutoMoveTo* command)
{
    removeSame(m_autoCommands, command,
               [&](const ACAutoMoveTo& other) { return other.x == command->x && other.y == command->y; });
}

void CPlayer::DeleteSameTouchNpc(const ACAutoTouchNpC* command)
{
    removeSame(m_autoCommands, command,
               [&](const ACAutoTouchNpC& other) { return other.npc == command->npc; });
}

void CPlayer::DeleteSameOpenMapGuide(const ACAutoOpenMapGuild* command)
{
    removeSame(m_autoCommands, command, [&](const ACAutoOpenMapGuild& other) {
        return other.mapId == command->mapId && other.regionId == command->regionId &&
               other.flag == command->flag;
    });
}

void CPlayer::GoToTask(int id, int state)
{
    pursue(*this, id, state, true);
}

void CPlayer::GoToNpcByQuestId(unsigned id)
{
    if (!GetTaskTable() || !GetCurrentScene())
        return;
    // For a task that he doesn't hold, he goes to the NPC who gives it.
    const taskItem* held = GetTask(static_cast<int>(id));
    GoToTask(static_cast<int>(id), held ? held->state : taskItem::kAcceptable);
}

void CPlayer::CheckAndUpdateTaskTip(int id)
{
    if (IsInCannotMove())
        return;
    // Serves just the main and the circle tasks, with the state that is stored for them. As nobody
    // asked, `pursue` won't take him out of a fight's scene.
    if (id == m_tasks.main.id)
        pursue(*this, id, m_tasks.main.state, false);
    else if (const auto circle = m_tasks.circle.find(id); circle != m_tasks.circle.end())
        pursue(*this, id, circle->second.state, false);
}

void CPlayer::AutoGotoNpc(std::string name, int mapId, int regionId)
{
    const CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    // Captures the name before the next line replaces it. When the errand runs in the town, "any
    // merchant" is thus resolved anew among those who stand there.
    const auto again = [=, this] { AutoGotoNpc(name, mapId, regionId); };
    name = whoIsMeant(name, *scene, GetOcupation());
    const CMonster* npc = scene->FindNpcByOriname(name.c_str());
    // One mentor may serve all occupations.
    if (!npc && FindMentorNames(name) && cellNumber(GetMname2indexTable(), name, "ID") <= 0)
        npc = findNamedLike(*scene, kUtf8Names.anyMentor);
    if (!setsOut(*scene, npc, again))
        return;

    m_route.mapId = mapId;
    m_route.regionId = regionId;
    // Leaves the two ids just stored untouched, so that a route begun below still has them on
    // arrival.
    CancelAutoCommands(true);
    m_route.npc.clear();
    GetWorldUi().OnSetOut();
    if (!npc) {
        startRoute(*this, *scene, name, 0);
        return;
    }
    // With offset 0 he goes to the NPC's own position, while tasks use `kInFront`.
    walkUpAndTouch(*this, *npc, 0);
    if (mapId >= 0 && regionId >= 0)
        openMapAtGate(*this, *npc, mapId, regionId);
}

void CPlayer::AutoGotoNpcByID(int id)
{
    // Id -1 asks for any mentor instead of a row of the monster table.
    if (id != -1) {
        AutoGotoNpc(cellText(GetMonsterTable(), id, "ORGName"));
        return;
    }
    const CScene* scene = GetCurrentScene();
    // Chooses the encoding that the data use: UTF-8 if such a mentor stands here or the name index
    // knows the first one, otherwise GBK.
    const bool isUtf8 = (scene && findNamedLike(*scene, kUtf8Names.anyMentor)) ||
                        cellNumber(GetMname2indexTable(), kUtf8Names.mentors[0], "ID") > 0;
    AutoGotoNpc(std::string((isUtf8 ? kUtf8Names : kGbkNames).anyMentor));
}

// Carries a route on in the scene that he has reached. While the NPC isn't here, the next step is
// queued; once he is, the walk, the touch and perhaps the map follow, and the route ends.
void CPlayer::CheckAutoCommands()
{
    const CScene* scene = GetCurrentScene();
    if (m_route.npc.empty() || !scene)
        return;
    const CMonster* npc = scene->FindNpcByOriname(m_route.npc.c_str());
    if (!npc) {
        takeRouteLeg(*this, *scene, kInFront);
        return;
    }
    walkUpAndTouch(*this, *npc, kInFront);
    if (m_route.mapId >= 0 && m_route.regionId >= 0)
        openMapAtGate(*this, *npc, m_route.mapId, m_route.regionId);
    // Without this, each later call would queue the walk and the touch again.
    m_route.npc.clear();
    m_route.mapId = m_route.regionId = -1;
}
