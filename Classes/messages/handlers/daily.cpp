// Bounties, gifts and achievements.
#include "Classes/net/records/daily.h"

#include "Classes/data/data_tables.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/quests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/tasks/achievementguidepage.h"
#include "Classes/screens/tasks/achievementpage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"

namespace {

// A place that isn't named keeps its task.
void HandleHuntTask(const Cmd::tagHuntTasks& list, const RecordReader& msg, CPlayer& player)
{
    // The entries have no place number of their own: the first one goes to place 0, the next to
    // place 1, and so on.
    for (int place = 0; const auto& entry : msg.entries<Cmd::tagTaskEntry>(sizeof list, list.count)) {
        taskItem& task = player.m_tasks.hunt[place++];
        task.id = entry.id;
        task.progress = entry.progress;
        task.state = entry.state;
        task.star = entry.star;
        task.maxProgress = entry.maxProgress;
        // The tracked task holds a state of its own, which has to follow when it is one of these.
        GetTrackedTask().SetQuestState(entry.id, entry.state);
    }
    CallPage(&CBountyMissionPage::RefurbishButtonType);
}

void HandleGetActivityPointGiftRes(const Cmd::tagGetActivityPointGift& answer)
{
    CallPage(&CDailyActivityPointPage::SetGiftHaveGet, answer.gift, true);
}

void HandleGiftGetResult(const Cmd::tagGetGift& answer)
{
    // Any other result ends here without a sound or a notice, and the gift stays on the list as it
    // was.
    if (answer.result != Cmd::tagGetGift::kGiven)
        return;
    PlayUiSoundEffect(51);
    CallPage(&CGiftBagListPage::FreshGiftCanGet, answer.gift);
}

void HandleUpdateAchiviment(const Cmd::tagUpdateAchievement& update, const RecordReader& msg, CPlayer& player)
{
    constexpr int kReached = 30862;
    player.SetAchpoint(update.points);
    // An update with id 0 carries just the points, which are already stored by now.
    if (update.id == 0)
        return;
    const zConfigTable* table = GetAchimentTable();
    const bool isReached = update.state == stAchieveInfo::kReached;
    // A hidetype of 1 or more keeps the achievement out of the notices. Without the table there is
    // no notice either, but the update itself is still stored below.
    if (isReached && table && table->cellToInt32(update.id, "hidetype") < 1)
        TNotify3(ga::language::formatText(
                     kReached, ga::language::GetStringByID(table->cellToInt32(update.id, "achnameid")))
                     .c_str());

    // The player keeps the low byte of the state.
    stAchieveInfo now{.id = update.id,
                      .state = static_cast<uint8_t>(update.state),
                      .steps = {},
                      .rewardTaken = update.rewardTaken,
                      .time = update.time};
    // Steps are stored under their own index, not in the order in which they arrive.
    for (const auto& step : msg.entries<Cmd::tagUpdateAchievement::Step>(sizeof update, update.stepCount))
        now.steps[step.index] = {step.index, step.count, step.isReached != 0};
    // Has to be asked before AddAchievement, which replaces the old state; afterwards nothing
    // would look new. The comparison is by value, even if one side is signed and the other isn't.
    const bool isNew = std::cmp_not_equal(player.GetAchState(update.id), update.state);
    player.AddAchievement(&now);
    // Of the steps, the page gets only the one with index 1.
    CallPage(&CAchievementPage::SetAchievementData, now.id, now.state, now.rewardTaken != 0,
             now.steps[1].curStep);
    // The guide opens on the change to reached, so a repeated update for the same achievement, say
    // after its reward was taken, doesn't open it again.
    if (isNew && isReached)
        OpenAchGuidePage(now.id);
}

}  // namespace

void addDailyMessages(MessageTables& tables)
{
    tables.on(HandleHuntTask, "MSG_HUNT_TASK");
    tables.on(HandleGetActivityPointGiftRes, "");
    tables.on(HandleGiftGetResult, "MSG_GC_LOGIC_SLAYBEAST");
    tables.on(HandleUpdateAchiviment, "MSG_CG_UPDATE_ACHIVIMENT");
}
