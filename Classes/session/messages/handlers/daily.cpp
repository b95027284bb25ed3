// Bounties, gifts and achievements.
#include "Classes/net/records/daily.h"

#include "Classes/net/records/quests.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/session/game.h"
#include "Classes/session/messages/dispatch.h"
#include "Classes/world/player/player.h"
#include "Classes/world/world_ui.h"

// A place that isn't named keeps its task.
void HandleHuntTask(const RecordReader& msg)
{
    const auto list = msg.as<Cmd::tagHuntTasks>();
    // The position in the message is the place in the hunt list: the first entry goes to hunt[0],
    // the second to hunt[1].
    for (int place = 0; const auto& entry : msg.entries<Cmd::tagTaskEntry>(sizeof list, list.count)) {
        taskItem& task = GetMainPlayer()->m_tasks.hunt[place++];
        task.id = entry.id;
        task.progress = entry.progress;
        task.state = entry.state;
        task.star = entry.star;
        task.maxProgress = entry.maxProgress;
        // Only the task being tracked has its state passed on to the world's display.
        if (GetWorldUi().GetTrackedTask().id == entry.id)
            GetWorldUi().SetQuestState(entry.id, entry.state);
    }
    // After the loop, so the buttons are set from the complete new list. Without the page the
    // tasks are still stored.
    if (CBountyMissionPage* page = GetPage<CBountyMissionPage>())
        page->RefurbishButtonType();
}

void HandleGetActivityPointGiftRes(const RecordReader& msg)
{
    // The gift is marked as taken on the page alone, so without one the answer changes nothing
    // here.
    if (CDailyActivityPointPage* page = GetPage<CDailyActivityPointPage>())
        page->SetGiftHaveGet(msg.as<Cmd::tagGetActivityPointGift>().gift, true);
}
