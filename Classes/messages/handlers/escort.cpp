// Carts with supplies: the player's own ones, and those of others that he can rob.
#include "Classes/net/records/escort.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"

using Cmd::tagDartVehicleInfo;
using Cmd::tagRobberList;

namespace {

enum Text { kEscortBought = 11265, kRobberyBought = 11266, kNobodyOnRoad = 11295 };

}  // namespace

void HandleDartVehicleInfo(const RecordReader& msg)
{
    const auto list = msg.as<tagDartVehicleInfo>();
    CSuppliesToEscortPage& page = *GetPage<CSuppliesToEscortPage>();
    page.Reset();
    for (const auto& cart : msg.entries<tagDartVehicleInfo::Cart>(sizeof list, list.count))
        page.SetStar(cart.star, cart.state);
    page.SetprotecTimes(list.escortsLeft, true);
}

void HandleBuyProtectTimes(const RecordReader& msg)
{
    TNoastL(kEscortBought);
    GetPage<CSuppliesToEscortPage>()->SetprotecTimes(msg.as<Cmd::tagBuyProtectTimes>().times, false);
}

void HandleRobberList(const RecordReader& msg)
{
    const auto list = msg.as<tagRobberList>();
    CSuppliesPlunderedPage& page = *GetPage<CSuppliesPlunderedPage>();
    page.SetRobNumber(list.robberiesLeft);
    page.GameDataInitialization();
    for (const auto& cart : msg.entries<tagRobberList::Cart>(sizeof list, list.count))
        page.SetTraffic(std::string(Cmd::text(cart.owner)), cart.ownerId, cart.star);
    page.Obtain();
    if (page.IsVisible())
        return page.RefreshTimeSettings();
    page.BeginPopup();
    if (list.count == 0)
        TNoastL(kNobodyOnRoad);
}

void HandleBuyRobberTimes(const RecordReader& msg)
{
    TNoastL(kRobberyBought);
    GetPage<CSuppliesPlunderedPage>()->SetRobNumber(msg.as<Cmd::tagBuyRobberTimes>().times);
}
