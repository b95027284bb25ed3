// What the server announces for a while.
#include "Classes/world/rules/tasks/activities.h"

#include <utility>

#include "Classes/kit/wanted.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/activities.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/screens/tasks/gameactivitynoticepage.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"

namespace {

// Three parts lie behind one another: the update, the data of fixed size, and the XML as text up
// to the end.
tagActivityC readActivity(const Cmd::tagUpdateGameActivity& update, const RecordReader& msg)
{
    const auto data = msg.as<Cmd::tagUpdateGameActivity::acData>(sizeof update);
    return {.kind = update.kind,
            .id = update.id,
            .title = std::string(Cmd::text(data.title)),
            .imageSet = data.imageSet,
            .icon = data.icon,
            .lockVariable = std::string(Cmd::text(data.lockVariable)),
            .startTime = std::string(Cmd::text(data.startTime)),
            .endTime = std::string(Cmd::text(data.endTime)),
            .xml = msg.text(sizeof update + sizeof data),
            .isEnabled = data.isEnabled != 0,
            .minLevel = data.minLevel,
            .order = data.order};
}

void HandleUpdateGameActivity(const Cmd::tagUpdateGameActivity& update, const RecordReader& msg)
{
    auto& known = GetActivities().m_mapActivity;
    // Without data and for an unknown activity, the record itself goes back to the server as the
    // request for the rest. For a known one, a length of 0 just refreshes the pages below.
    if (update.length == 0 && !known.contains(update.id)) {
        auto request = update;
        SendMsgToServer(Repeatable(request));
        return;
    }
    // A length too short for the fixed data leaves what is known as it was.
    if (update.length >= sizeof(Cmd::tagUpdateGameActivity::acData))
        known[update.id] = readActivity(update, msg);
    CallPage(&ActivityPage::loadFile);
    CallPage(&CDailyChargeActivityPage::InitData);
}

void SyncGameActivitySign(const Cmd::tagGameActivitySign& sync, const RecordReader& msg)
{
    const auto ids = msg.entries<int32_t>(sizeof sync, sync.count);
    auto& [enabled, known] = GetActivities();
    // The new ids are in place before the loop runs over the old ones. If 3 and 5 were enabled and
    // 5 and 7 are now, 3 is forgotten, 5 keeps its data, and 7 is only marked as enabled. Should 3
    // come back, its update without data leads to a new request.
    for (const int id : std::exchange(enabled, {ids.begin(), ids.end()})) {
        if (!enabled.contains(id))
            known.erase(id);
    }
}

void HandleGameNotie(const Cmd::GameMsgEx<257>&, CGameActivityNotice& board)
{
    if (!board.IsVisible() && IsStillWanted(board))
        board.RealOpen();
}

}  // namespace

void addActivityMessages(MessageTables& tables)
{
    tables.on(HandleUpdateGameActivity, "");
    tables.on(SyncGameActivitySign, "");
    tables.on(HandleGameNotie, "");
}
