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
    uint32_t askedAt;                   // ms
    std::optional<AnswersDue> answers;  // since he has turned away from it
};

std::map<const Dialog*, Wish> g_wishes;

// Whoever asks for a page may close another one with the same tap.
bool isFromNow(const Wish& wish)
{
    return wish.askedAt == ga::time::GetCurTime();
}

void turnAway()
{
    for (auto& [page, wish] : g_wishes) {
        if (!wish.answers && !isFromNow(wish))
            wish.answers = AnswersDue();
    }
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
        turnAway();
    g_wishes[&page] = {.askedAt = ga::time::GetCurTime(), .answers = {}};
}

bool IsStillWanted(const Dialog& page)
{
    const auto found = g_wishes.find(&page);
    if (found == g_wishes.end() || ga::ui::Manager::GetInstance()->GetPopUpDialog() == &page)
        return true;
    const std::optional<AnswersDue>& answers = found->second.answers;
    return !answers || (!page.IsVisible() && answers->isOver());
}

void NoteTurn(const Dialog& page)
{
    // What he did there may be answered yet.
    if (const auto found = g_wishes.find(&page);
        found != g_wishes.end() && !page.IsVisible() && !isFromNow(found->second))
        found->second.answers = AnswersDue();
    // The questions of a broken link lead back to where he was.
    const bool isLinkUp = IsConnected() && !ga::net::g_waitReconnectReponseState;
    if (isLinkUp && GetInterface() && isInHisWay(page))
        turnAway();
}

void ForgetWishes()
{
    g_wishes.clear();
}
