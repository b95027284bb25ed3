// What the task table says about all tasks together: their types, their order, and the NPCs that give and
// take them. Where level or occupation matter, they are the main player's.
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// The column "TTYPE".
enum TaskType : int {
    kMainTask = 1,
    kCircleTask = 2,
    kOtherHeldTask = 3,
    kUnionTask = 6,
    kSevenDayTask = 7,
};

inline constexpr int kFirstTask = 1000;

// In the first week of the main player's role.
bool IsSevenDaysGiftOpen();

// A row of the task table. What is missing reads 0 or "", also the table itself.
struct TaskRow {
    int number(std::string_view column) const;
    const char* text(std::string_view column) const;
    // Where it leads while it runs, is finished or can be accepted.
    const char* npcInState(int state) const;
    // A gift is finished by gold, which the main player may have.
    bool isGift() const { return number("ISLIBAOTASK") != 0; }
    bool isGiftAffordable() const;
    bool isLevelReached() const;

    int id;
};

class TaskChains {
public:
    using Ids = std::set<unsigned>;
    using IdPairs = std::vector<std::pair<unsigned, unsigned>>;

    // Takes every row that has a type and isn't deleted.
    void ReadAllTaskSimpleInfo();
    bool empty() const { return m_tasks.empty(); }
    const Ids& GetTasksOfType(int type) const;

    // 0 for none, and for an unknown task.
    unsigned GetTaskNextTaskId(unsigned task) const;
    unsigned GetTaskPreTaskId(unsigned task) const;
    // All that come before a task in its chain, deleted ones too.
    const Ids& GetTaskPreTaskList(unsigned task) const;

    // Whether the task is accepted (state 3) or handed in (state 2) at this NPC.
    bool IsFindSameNpc(unsigned task, int state, std::string_view npc) const;
    // Whether the NPC has to do with any task. Gives those that the player's level allows, each with the one
    // before it.
    bool IsHaveTaskOnNpc(std::string_view npc, IdPairs& tasks) const;

    // Those that are rewarded with the token of the brave.
    const Ids& GetBraveTasks() const { return m_braveTasks; }

private:
    struct Task {
        unsigned previous;
        unsigned next;
        unsigned level;
        std::string acceptNpc;
        std::string finishNpc;
        bool isAcceptedAtNpc;
        bool isHandedInAtNpc;
    };

    const Task* find(unsigned task) const;

    std::map<unsigned, Task> m_tasks;
    std::map<int, Ids> m_byType;
    std::map<std::string, Ids, std::less<>> m_byNpc;
    Ids m_braveTasks;
    // Only of the tasks that were asked about: of all, it would grow with the square of a chain's length.
    mutable std::map<unsigned, Ids> m_ancestors;
};

TaskChains& GetTaskChains();
