#include "Classes/kit/wanted.h"

#include <algorithm>
#include <map>

#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

using ga::ui::Dialog;

namespace {

constexpr uint32_t kTimeToCome = 500, kLongestWay = 1500;  // ms; the latter while the server owes an answer

// The pages that he has asked for. Since he has turned away from one, it stays closed until these have come.
struct Wish {
    AnswersDue answers = {};
    bool hasTurnedAway = false;
};
std::map<const Dialog*, Wish> g_wishes;

}  // namespace

void Want(const Dialog& page)
{
    g_wishes[&page] = {};
}

void DontWant(const Dialog& page)
{
    g_wishes[&page] = {AwaitAnswers(), true};
}

bool IsPageComing(uint32_t frame)
{
    const uint32_t sinceThen = platform::gameClock().realMs() - frame;
    return std::ranges::any_of(g_wishes, [=](const auto& entry) {
        const auto& [page, wish] = entry;
        const uint32_t time = wish.answers.isOver() ? kTimeToCome : kLongestWay;
        return !wish.hasTurnedAway && !page->IsVisible() && wish.answers.age() < time + sinceThen;
    });
}

bool IsStillWanted(const Dialog& page)
{
    const auto found = g_wishes.find(&page);
    if (found == g_wishes.end() || !found->second.hasTurnedAway ||
        ga::ui::Manager::GetInstance()->GetPopUpDialog() == &page)
        return true;
    return !page.IsVisible() && found->second.answers.isSurelyOver();
}

void TurnAway()
{
    if (!IsLinkUp())
        return;  // the questions of a broken link lead back to where he was
    for (auto& [page, wish] : g_wishes) {
        if (!wish.hasTurnedAway || page->IsVisible())
            wish = {AwaitAnswers(), true};
    }
}

void ForgetWishes()
{
    g_wishes.clear();
}
