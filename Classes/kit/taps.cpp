#include "Classes/kit/taps.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <optional>
#include <utility>

#include "Classes/kit/rects.h"
#include "Classes/net/client_connect.h"
#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

constexpr float kReach = 45;  // icons lie further apart
constexpr int32_t kDoubleTap = 240, kTimeToFollow = 350, kTimeToSee = 500, kTimeToReadPrice = 1000;  // ms
constexpr int32_t kTimeToTurn = 2000;                       // until the server has answered
constexpr uint32_t kUsualWait = 1000, kLongestWait = 5000;  // for the server
constexpr size_t kMostButtons = 10;                         // as many as there are fingers

float sizeOf(const RECTF& rect)
{
    return rect.Width() * rect.Height();
}

// What a finger would press.
struct Target {
    const ga::ui::Dialog* dialog = nullptr;  // it may be gone
    ga::ui::Dialog::Pressable button = {};

    // One that grows or slides stays the same.
    bool operator==(const Target& other) const
    {
        const RECTF &here = button.place, &there = other.button.place;
        const float most = std::max(sizeOf(here), sizeOf(there));
        return (button.isCross && other.button.isCross) ||
               (dialog == other.dialog && (most == 0 || sizeOf(Overlap(here, there)) > most / 2));
    }
};

struct Tap {
    POINTF place;
    uint32_t at;                  // ms, as all times here; or of a later one there that came too soon
    std::optional<Target> meant;  // none when it has got another meaning
    std::optional<Target> lies;   // there by now
    std::optional<uint32_t> newSince = {};
    bool wentOn = false;  // though something else lay there
};
std::optional<Tap> g_last;

// A button that has acted.
struct Pressed {
    Target button;
    uint32_t at;  // when the finger came, or a later one that came too soon
    bool countsEachTime = false;
    bool wasFree = true;

    struct Question {
        uint32_t at;
        uint32_t timesAsked;
    };
    std::optional<Question> question = {};  // to the server
};
std::deque<Pressed> g_pressed;  // the last one at the end
Pressed* g_acting = nullptr;

// Rows that have changed.
struct Moved {
    RECTF area;
    uint32_t at;
};
std::optional<Moved> g_moved;

uint32_t now()
{
    return platform::gameClock().realMs();
}

Target targetAt(POINTF place)
{
    const ga::ui::Dialog* dialog = ga::ui::Manager::GetInstance()->TouchTarget(place);
    return dialog ? Target{dialog, dialog->ButtonAt(place)} : Target();
}

// A long frame may have begun before.
bool isWithin(int32_t time, uint32_t since, uint32_t frame)
{
    const auto passed = static_cast<int32_t>(frame - since);
    return passed < time && passed > -static_cast<int32_t>(kLongestWait);
}

bool isNewThere(POINTF place, bool isButton, uint32_t frame)
{
    if (g_moved && PtInRectF(&g_moved->area, place) && isWithin(kTimeToFollow, g_moved->at, frame))
        return true;
    return g_last && g_last->newSince && std::abs(place.x - g_last->place.x) < kReach &&
           std::abs(place.y - g_last->place.y) < kReach &&
           (isWithin(kTimeToSee, *g_last->newSince, frame) ||
            (isButton && isWithin(kTimeToSee, g_last->at, frame)));
}

// For how many ms the server has owed it an answer, if it does. Some servers may never tell the time.
std::optional<uint32_t> waitsFor(const Pressed& pressed)
{
    const ServerClock& clock = GetServerClock();
    if (!pressed.question || !bIsConnect || clock.hasHeard(pressed.question->timesAsked))
        return std::nullopt;
    const uint32_t waited = now() - pressed.question->at;
    return clock.hasHeard(0) || waited < kLongestWait ? std::optional(waited) : std::nullopt;
}

// Whether its button is deaf. Pages can be left over a stalled link, too.
bool isTooSoon(const Pressed& pressed, uint32_t frame)
{
    return (!pressed.countsEachTime && isWithin(kDoubleTap, pressed.at, frame)) ||
           (!pressed.button.button.isCross && waitsFor(pressed) > kUsualWait);
}

auto findPressed(const Target& target)
{
    return std::ranges::find(g_pressed, target, &Pressed::button);
}

}  // namespace

void NoteTap(POINTF place, uint32_t frame, bool isBlind)
{
    const Target target = targetAt(place);
    if (!isBlind) {
        g_last = {place, frame, target, target};
        return;
    }
    // He hasn't looked up yet.
    if (const auto before = findPressed(target); before != g_pressed.end())
        before->at = frame;
    if (g_last) {
        g_last->at = frame;
        g_last->wentOn = true;
    }
}

void ForgetTap()
{
    g_last.reset();
}

void ActForTap(const std::function<void()>& act)
{
    Pressed pressed = {Target(), now()};
    if (g_last && g_last->meant)
        pressed = {*g_last->meant, g_last->at};
    const uint32_t lastSerial = g_externMsgIncresID;
    g_acting = &pressed;
    act();
    g_acting = nullptr;
    if (const auto before = findPressed(pressed.button); before != g_pressed.end()) {
        pressed.question = before->question;
        g_pressed.erase(before);
    }
    if (g_externMsgIncresID != lastSerial) {
        if (!waitsFor(pressed))
            pressed.question = {now(), GetServerClock().timesAsked()};
        GetRoleState().m_awaited.add(Awaited::kHearing, nullptr);
    }
    if (!IsEmpty(pressed.button.button.place))
        g_pressed.push_back(pressed);
    if (g_pressed.size() > kMostButtons)
        g_pressed.pop_front();
}

void LetNextTapCount()
{
    if (g_acting)
        g_acting->countsEachTime = true;
}

bool IsPriceSeen()
{
    if (!g_acting)
        return true;
    const Pressed* before = g_pressed.empty() ? nullptr : &g_pressed.back();
    g_acting->wasFree = before && before->wasFree && before->button == g_acting->button &&
                        isWithin(kTimeToReadPrice, before->at, g_acting->at);
    return !g_acting->wasFree;
}

void NoteNews()
{
    if (g_last)
        g_last->meant = g_last->lies = std::nullopt;
    if (g_acting)
        g_acting->wasFree = false;
    else if (!g_pressed.empty())
        g_pressed.back().wasFree = false;
}

void NoteNews(const ga::ui::Dialog& dialog)
{
    if (g_last && g_last->meant && g_last->meant->dialog == &dialog)
        NoteNews();
}

void NoteMoved(const ga::ui::Dialog& dialog, const RECTF& area)
{
    const bool wasTappedThere =
        g_last && g_last->meant && g_last->meant->dialog == &dialog && PtInRectF(&area, g_last->place);
    if (!g_last || wasTappedThere || !isWithin(kTimeToTurn, g_last->at, now()))
        g_moved = {area, now()};
}

void NotePicture()
{
    if (!g_last)
        return;
    const Target target = targetAt(g_last->place);
    if (std::exchange(g_last->lies, target) == target)
        return;
    g_last->newSince = now();
    if (g_last->meant == target && !g_last->wentOn)
        g_last->newSince.reset();
}

bool IsBlindTap(POINTF place, uint32_t frame, bool isLed)
{
    NotePicture();  // what has just acted isn't even drawn yet
    const Target target = isLed ? Target() : targetAt(place);
    const auto pressed = findPressed(target);
    return isNewThere(place, !IsEmpty(target.button.place), frame) ||
           (pressed != g_pressed.end() && isTooSoon(*pressed, frame));
}
