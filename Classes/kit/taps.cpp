#include "Classes/kit/taps.h"

#include <cmath>
#include <optional>
#include <utility>

#include "Classes/kit/page.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

constexpr float kReach = 30;
constexpr int32_t kTimeToSee = 300;  // ms

POINTF g_lastTap;
bool g_hasActed = false;
const ga::ui::Dialog* g_popup = nullptr;  // it may be gone
bool g_isPopupPage = false;

// Of the last one that has acted, and since when that can be seen; nothing while it can't.
POINTF g_place;
std::optional<uint32_t> g_seenSince = 0;  // ms

// It opens or closes late when somebody has to walk first, or the server is asked.
bool hasPopupChanged()
{
    const auto* popup = ga::ui::Manager::GetInstance()->GetPopUpDialog();
    const auto* last = std::exchange(g_popup, popup);
    const bool isPage = dynamic_cast<const Page*>(popup), wasPage = std::exchange(g_isPopupPage, isPage);
    // What scripted dialogs do among themselves is theirs.
    return popup != last && (!popup || !last || isPage || wasPage);
}

void findWork()
{
    if (!hasPopupChanged() && !g_hasActed)
        return;
    g_hasActed = false;
    g_place = g_lastTap;
    g_seenSince.reset();
}

}  // namespace

void TapHasActed()
{
    g_hasActed = true;
}

void LetNextTapCount()
{
    g_hasActed = false;
}

void NoteTap(POINTF place)
{
    g_lastTap = place;
}

void NotePicture()
{
    findWork();
    g_seenSince = g_seenSince.value_or(platform::gameClock().realMs());
}

bool IsBlindTap(POINTF place, uint32_t frame)
{
    findWork();
    return std::abs(place.x - g_place.x) < kReach && std::abs(place.y - g_place.y) < kReach &&
           (!g_seenSince || static_cast<int32_t>(frame - *g_seenSince) < kTimeToSee);
}

bool IsBlindTap(POINTF place)
{
    const platform::Clock& clock = platform::gameClock();
    return IsBlindTap(place, clock.realMs() - static_cast<uint32_t>(clock.delta() * 1000));
}
