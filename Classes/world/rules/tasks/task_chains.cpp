/*
 * Indexes the task table by type, NPC and reward, so that later questions need no walk over its
 * rows. ReadAllTaskSimpleInfo has to run first; until then the lookups answer 0, false or an empty
 * set. TaskRow goes to the table itself for a single cell, also for rows that the index leaves
 * out. Questions about an NPC pass through the mentor names before they reach the index.
 */
#include "Classes/world/rules/tasks/task_chains.h"

#include <cstring>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/npc_names.h"
#include "Classes/world/server_clock.h"
#include "ga/math/util.h"

namespace {

// Lookups return references, so "none" has to be an object that outlives the call.
const TaskChains::Ids kNone;

bool hasReached(unsigned level)
{
    const CPlayer* player = GetMainPlayer();
    // Without a player the level counts as 0, and just tasks of level 0 pass.
    return level <= static_cast<unsigned>(player ? player->GetRoleLevel() : 0);
}

// "" when the NPC is no mentor, or the player has none.
std::string_view ownMentorFor(std::string_view npc)
{
    const CPlayer* player = GetMainPlayer();
    return player ? GetOwnMentor(npc, player->GetOcupation()) : "";
}

}  // namespace

int TaskRow::number(std::string_view column) const
{
    return cellNumber(GetTaskTable(), id, column);
}

const char* TaskRow::text(std::string_view column) const
{
    return cellText(GetTaskTable(), id, column);
}

const char* TaskRow::npcInState(int state) const
{
    if (state == taskItem::kAccepted)
        return text("TTARGETRANSNPC");
    // Any state other than accepted or finished leads to the NPC that gives the task.
    return text(state == taskItem::kFinished ? "TFINISHNPC" : "TACCEPTNPC");
}

bool TaskRow::isGiftAffordable() const
{
    const CPlayer* player = GetMainPlayer();
    // Compares by value even if one side is unsigned, where a plain >= could turn a negative
    // number into a huge one.
    return player && std::cmp_greater_equal(player->GetGold(), number("COMPELETENEEDGOLD"));
}

bool TaskRow::isLevelReached() const
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetRoleLevel() >= number("TLEVEL");
}

bool IsSevenDaysGiftOpen()
{
    const CPlayer* player = GetMainPlayer();
    if (!player || player->GetRoleLevel() <= 0)
        return false;
    const int64_t age = int64_t{GetServerClock().calendar()} - player->GetVarInt("TEMP_ROLE_CREATE_TIME");
    // An age of 518400 s gives 6 and is open; 604800 s gives 7 and is closed.
    return static_cast<float>(age) / 24 / 3600 < 7;
}

TaskChains& GetTaskChains()
{
    static TaskChains chains;
    return chains;
}

// Clears the old index before it looks for the table, so a missing table leaves it empty.
// References and pointers that were handed out before end here.
void TaskChains::ReadAllTaskSimpleInfo()
{
    *this = {};
    const zConfigTable* table = GetTaskTable();
    if (!table)
        return;
    for (const zConfigTable::Row row : table->rows()) {
        const auto text = [&](const char* column) { return row[table->rowIndex(column)]; };
        const auto number = [&](const char* column) { return ga::math::str2uint32(text(column)); };
        const auto isSet = [&](const char* column) { return ga::math::str2int32(text(column)) > 0; };
        if (!number("TTYPE") || number("ISDELETE"))
            continue;

        const unsigned id = ga::math::str2uint32(row.key());
        const Task& task =
            m_tasks[id] = {.previous = number("PRETASKID"),
                           .next = number("NEXTTASKID"),
                           .level = number("TLEVEL"),
                           .acceptNpc = text("TACCEPTNPC"),
                           .finishNpc = text("TFINISHNPC"),
                           .isAcceptedAtNpc = !isSet("AUTOACCEPT"),
                           .isHandedInAtNpc = !isSet("AUTOSHELLOUT") && !isSet("TOUCHSHELLOUT")};
        m_byType[static_cast<int>(number("TTYPE"))].insert(id);
        // One NPC that both gives and takes the task is entered once, as the ids are a set.
        for (const std::string& npc : {task.acceptNpc, task.finishNpc})
            if (!npc.empty())
                m_byNpc[npc].insert(id);
        // The key may stand anywhere in the cell, between other goods.
        if (std::strstr(text("REWARDGOODS"), "yongzhezhizheng"))
            m_braveTasks.insert(id);
    }
}

const TaskChains::Task* TaskChains::find(unsigned task) const
{
    const auto found = m_tasks.find(task);
    return found == m_tasks.end() ? nullptr : &found->second;
}

const TaskChains::Ids& TaskChains::GetTasksOfType(int type) const
{
    const auto found = m_byType.find(type);
    return found == m_byType.end() ? kNone : found->second;
}

unsigned TaskChains::GetTaskNextTaskId(unsigned task) const
{
    const Task* found = find(task);
    return found ? found->next : 0;
}

unsigned TaskChains::GetTaskPreTaskId(unsigned task) const
{
    const Task* found = find(task);
    return found ? found->previous : 0;
}

const TaskChains::Ids& TaskChains::GetTaskPreTaskList(unsigned task) const
{
    unsigned previous = GetTaskPreTaskId(task);
    if (!previous)
        return kNone;
    // A chain that was walked before, or one that bites its tail, ends at the first task that is known.
    Ids& ancestors = m_ancestors[task];
    // Reads the table and not m_tasks, where deleted rows are missing and would cut the chain.
    // With 1003 after 1002 after 1001, asking for 1003 collects 1002 and 1001, then meets 0 and
    // stops.
    while (previous && ancestors.insert(previous).second)
        previous = static_cast<unsigned>(TaskRow{static_cast<int>(previous)}.number("PRETASKID"));
    return ancestors;
}

bool TaskChains::IsFindSameNpc(unsigned task, int state, std::string_view npc) const
{
    const Task* found = find(task);
    if (!found || npc.empty())
        return false;
    // For a mentor the rows are compared with anyMentor instead of the name passed in.
    // FindMentorNames must know every NPC for which ownMentorFor gives a name, as its result is
    // used unchecked.
    const std::string_view name = ownMentorFor(npc).empty() ? npc : FindMentorNames(npc)->anyMentor;
    if (state == taskItem::kAcceptable)
        return found->isAcceptedAtNpc && name == found->acceptNpc && hasReached(found->level);
    return state == taskItem::kFinished && found->isHandedInAtNpc && name == found->finishNpc;
}

bool TaskChains::IsHaveTaskOnNpc(std::string_view npc, IdPairs& tasks) const
{
    tasks.clear();
    const std::string_view ownMentor = ownMentorFor(npc);
    // A mentor other than the player's own has no tasks for him; the list is already cleared by
    // then.
    if (!ownMentor.empty() && ownMentor != npc)
        return false;
    const auto found = m_byNpc.find(ownMentor.empty() ? npc : FindMentorNames(npc)->anyMentor);
    if (found == m_byNpc.end())
        return false;
    // find can't fail here, because an id enters m_byNpc just after its task has entered m_tasks.
    for (const unsigned id : found->second)
        if (const Task* task = find(id); hasReached(task->level))
            tasks.emplace_back(id, task->previous);
    // Also true with an empty list, when the player's level is too low for the tasks found.
    return true;
}
