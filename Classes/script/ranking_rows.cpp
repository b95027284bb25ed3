// The leaderboards and the events that rank players.
#include "Classes/screens/openers/modes.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

constexpr Row kRankings[] = {
    {"OpenThousandKillPage", call<OpenThousandKillPage>},
};

}  // namespace

void bindRankings(Package& package)
{
    package.addGlobals(kRankings);
}
