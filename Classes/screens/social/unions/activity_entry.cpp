/*
 * Guards and opens the way into a union activity. MayEnter tells the player why he is refused;
 * Enter tests neither the level nor a closed activity, so MayEnter has to come first. Enter then
 * puts the question about mobile data before the page of the trial opens.
 */
#include "Classes/screens/social/unions/activity_entry.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

enum Text { kIsClosed = 130093, kIsTooYoung = 130120, kToTheStages = 40062, kToTheTrials = 40063 };

// What he can do instead, without a network. The trials are the fourth of the daily activities.
int otherWay()
{
    constexpr int kTrials = 4;
    const zConfigTable* daily = GetHuodongTable();
    // Without the table or its row 4 he counts as too young, and the text about the stages is
    // used.
    const bool isOldEnough =
        daily && daily->row(kTrials) && Me().GetLevel() >= daily->cellToInt32(kTrials, "level");
    return isOldEnough ? kToTheTrials : kToTheStages;
}

}  // namespace

bool MayEnter(const UnionActivity& activity)
{
    if (RefuseWhileBusy())
        return false;
    const bool isClosed = activity.map == UnionActivity::kClosed;
    // The signed level is widened to 64 bits; compared directly with an unsigned number, a
    // negative one would become huge and pass.
    if (isClosed || static_cast<int64_t>(Me().GetLevel()) < activity.level) {
        Tell(isClosed ? kIsClosed : kIsTooYoung);
        return false;
    }
    return true;
}

void Enter(const UnionActivity& activity, std::function<void()> back)
{
    // Just the map number is captured, so the activity needn't outlive this call.
    AskOnMobileData([map = static_cast<int>(activity.map)] { OpenPage<CBasicExercisePage>(map, false); },
                    otherWay(), std::move(back));
}
