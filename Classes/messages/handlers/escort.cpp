// Carts with supplies: the player's own ones, and those of others that he can rob.
#include "Classes/net/records/escort.h"

#include "Classes/kit/wanted.h"
#include "Classes/messages/dispatch.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"

using Cmd::tagDartVehicleInfo;
using Cmd::tagRobberList;

namespace {

enum Text { kEscortBought = 11265, kRobberyBought = 11266, kNobodyOnRoad = 11295 };

void HandleDartVehicleInfo(const Cmd::tagDartVehicleInfo& list, const RecordReader& msg, CPlayer&,
                           CSuppliesToEscortPage& page)
{
    // Reset has to come before the loop, since called after it, it would act on the stars that
    // this list has just set.
    page.Reset();
    // The carts lie right behind the fixed part of the record, hence the offset sizeof list, and
    // the count in the record says how many to read.
    for (const auto& cart : msg.entries<tagDartVehicleInfo::Cart>(sizeof list, list.count))
        page.SetStar(cart.star, cart.state);
    // True here and false in HandleBuyProtectTimes tells the page whether the number came with a
    // list or with a purchase.
    page.SetprotecTimes(list.escortsLeft, true);
}

void HandleBuyProtectTimes(const Cmd::tagBuyProtectTimes& bought, CPlayer&, CSuppliesToEscortPage& page)
{
    TNoastL(kEscortBought);
    page.SetprotecTimes(bought.times, false);
}

void HandleRobberList(const Cmd::tagRobberList& list, const RecordReader& msg, CPlayer&,
                      CSuppliesPlunderedPage& page)
{
    // The number and the rows are filled in whether the page is open or not, so that it holds the
    // new list by the time it is shown.
    page.SetRobNumber(list.robberiesLeft);
    page.GameDataInitialization();
    for (const auto& cart : msg.entries<tagRobberList::Cart>(sizeof list, list.count))
        page.SetTraffic(std::string(Cmd::text(cart.owner)), cart.ownerId, cart.star);
    page.Obtain();
    // A page that is already open gets its times refreshed and nothing more: it isn't popped up
    // again, and an empty list brings no notice.
    if (page.IsVisible())
        return page.RefreshTimeSettings();
    // The answer may come after the player has turned elsewhere. The page keeps the data then but
    // doesn't push itself in front of him.
    if (!IsStillWanted(page))
        return;
    page.BeginPopup();
    if (list.count == 0)
        TNoastL(kNobodyOnRoad);
}

void HandleBuyRobberTimes(const Cmd::tagBuyRobberTimes& bought, CPlayer&, CSuppliesPlunderedPage& page)
{
    TNoastL(kRobberyBought);
    page.SetRobNumber(bought.times);
}

}  // namespace

void addEscortMessages(MessageTables& tables)
{
    tables.on(HandleDartVehicleInfo, "MSG_CGEX_DART_VEHICLE_INFO");
    tables.on(HandleBuyProtectTimes, "MSG_CGEX_BUY_PROTECT_TIMES");
    tables.on(HandleRobberList, "MSG_CGEX_ROBBER_LIST");
    tables.on(HandleBuyRobberTimes, "MSG_CGEX_BUY_ROBBER_TIMES");
}
