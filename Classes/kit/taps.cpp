#include "Classes/kit/taps.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <optional>
#include <utility>

#include "Classes/kit/page.h"
#include "Classes/net/client_connect.h"
#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

constexpr float kReach = 30;
constexpr float kReachOnButton = 60;     // a thumb in haste trembles
constexpr int32_t kTimeToSee = 300;      // ms
constexpr uint32_t kLongestWait = 5000;  // ms
constexpr size_t kMostPlaces = 10;       // as many as there are fingers

POINTF g_lastTap;
bool g_hasActed = false;
RECTF g_button;                           // that has acted
uint32_t g_countedAt = 0;                 // ms, when one was last meant however quickly it came
uint32_t g_lastSerial = 0;                // of what was sent before
const ga::ui::Dialog* g_popup = nullptr;  // it may be gone
bool g_isPopupPage = false;

// That a tap has done something there.
struct Work {
    struct Question {
        uint32_t at;  // ms
        uint32_t timesAsked;
    };
    POINTF place;
    RECTF button;
    bool isInHaste;                         // he was tapping on and on: first he has to pause there
    std::optional<Question> question = {};  // to the server, whose answer will show it
    std::optional<uint32_t> seenSince = {};
};
std::deque<Work> g_work;

uint32_t now()
{
    return platform::gameClock().realMs();
}

// It opens or closes late when somebody has to walk first, or the server is asked.
bool hasPopupChanged()
{
    const auto* popup = ga::ui::Manager::GetInstance()->GetPopUpDialog();
    const auto* last = std::exchange(g_popup, popup);
    const bool isPage = dynamic_cast<const Page*>(popup), wasPage = std::exchange(g_isPopupPage, isPage);
    // What scripted dialogs do among themselves is theirs.
    return popup != last && (!popup || !last || isPage || wasPage);
}

// Some servers may never tell the time.
bool isAnswerDue(const Work& work)
{
    const ServerClock& clock = GetServerClock();
    return work.question && bIsConnect && !clock.hasHeard(work.question->timesAsked) &&
           (clock.hasHeard(0) || now() - work.question->at < kLongestWait);
}

bool isBlind(const Work& work, POINTF place, uint32_t frame)
{
    const float reach = PtInRectF(&work.button, place) ? kReachOnButton : kReach;
    return std::abs(place.x - work.place.x) < reach && std::abs(place.y - work.place.y) < reach &&
           (!work.seenSince || static_cast<int32_t>(frame - *work.seenSince) < kTimeToSee);
}

}  // namespace

void NoteWork()
{
    const bool hasActed = std::exchange(g_hasActed, false);
    const bool isShown = hasPopupChanged();
    if (!isShown && !hasActed)
        return;
    Work work{g_lastTap, hasActed ? g_button : RECTF{},
              static_cast<int32_t>(now() - g_countedAt) < kTimeToSee};
    if (hasActed && g_externMsgIncresID != g_lastSerial) {
        if (!isShown)
            work.question = {now(), GetServerClock().timesAsked()};
        GetRoleState().m_awaited.add(Awaited::kHearing, nullptr);
    }
    g_work.push_back(work);
    if (g_work.size() > kMostPlaces)
        g_work.pop_front();
}

void TapHasActed(const RECTF& button)
{
    g_hasActed = true;
    g_button = button;
    g_lastSerial = g_externMsgIncresID;
}

void LetNextTapCount()
{
    g_hasActed = false;
    g_countedAt = now();
}

void NoteTap(POINTF place)
{
    g_lastTap = place;
    for (Work& work : g_work)
        if (work.isInHaste && work.seenSince && isBlind(work, place, now()))
            work.seenSince = now();  // he hasn't looked up yet
}

void NotePicture()
{
    NoteWork();
    for (Work& work : g_work)
        if (!work.seenSince && !isAnswerDue(work))
            work.seenSince = now();
}

bool IsBlindTap(POINTF place, uint32_t frame)
{
    NoteWork();
    return std::ranges::any_of(g_work, [&](const Work& work) { return isBlind(work, place, frame); });
}

bool IsBlindTap(POINTF place)
{
    const platform::Clock& clock = platform::gameClock();
    return IsBlindTap(place, clock.realMs() - static_cast<uint32_t>(clock.delta() * 1000));
}
