#include "Classes/kit/wanted.h"

#include <algorithm>
#include <map>
#include <optional>

#include "Classes/net/client_connect.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"

using ga::ui::Dialog;

namespace {

struct Wish {
    std::optional<uint32_t> askedAt;    // until the page opens
    std::optional<AnswersDue> answers;  // since he has turned away from it
};

std::map<const Dialog*, Wish> g_wishes;
uint32_t g_turnedAt = 0;

// The same for all of a frame: an action may ask, and close its own page.
uint32_t now()
{
    return ga::time::GetCurTime();
}

bool isTurnedAwaySince(uint32_t time)
{
    return static_cast<int32_t>(g_turnedAt - time) > 0;
}

// It takes all touches, or his steering.
bool isInHisWay(const Dialog& page)
{
    return page.IsPopUpDlg() || std::ranges::count(GetInterface()->GetNotCanMoveShowPageList(), &page) > 0;
}

}  // namespace

void Want(const Dialog& page)
{
    if (!page.IsVisible())
        g_turnedAt = now();
    g_wishes[&page].askedAt = now();
}

bool IsStillWanted(const Dialog& page)
{
    const auto found = g_wishes.find(&page);
    if (found == g_wishes.end() || ga::ui::Manager::GetInstance()->GetPopUpDialog() == &page)
        return true;
    Wish& wish = found->second;
    if (wish.askedAt && !isTurnedAwaySince(*wish.askedAt))
        return true;
    if (wish.askedAt)
        wish = {.askedAt = {}, .answers = AnswersDue()};
    return !page.IsVisible() && (!wish.answers || wish.answers->isOver());
}

void NoteTurn(const Dialog& page)
{
    if (const auto wish = g_wishes.find(&page); wish != g_wishes.end()) {
        wish->second.askedAt.reset();
        if (!page.IsVisible())
            wish->second.answers = AnswersDue();
    }
    // The questions of a broken link lead back to where he was.
    const bool isLinkUp = IsConnected() && !ga::net::g_waitReconnectReponseState;
    if (isLinkUp && GetInterface() && isInHisWay(page))
        g_turnedAt = now();
}

void ForgetWishes()
{
    g_wishes.clear();
}
