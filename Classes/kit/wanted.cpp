#include "Classes/kit/wanted.h"

#include <map>
#include <optional>

#include "Classes/net/client_connect.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "ga/ui/manager.h"

using ga::ui::Dialog;

namespace {

// The pages that he has asked for. Since he has turned away from one, it stays closed until these have come.
std::map<const Dialog*, std::optional<AnswersDue>> g_wishes;

}  // namespace

void Want(const Dialog& page)
{
    g_wishes[&page] = std::nullopt;
}

void DontWant(const Dialog& page)
{
    g_wishes[&page] = AwaitAnswers();
}

bool IsStillWanted(const Dialog& page)
{
    const auto found = g_wishes.find(&page);
    if (found == g_wishes.end() || !found->second ||
        ga::ui::Manager::GetInstance()->GetPopUpDialog() == &page)
        return true;
    return !page.IsVisible() && found->second->isSurelyOver();
}

void TurnAway()
{
    if (!IsConnected() || ga::net::g_waitReconnectReponseState)
        return;  // the questions of a broken link lead back to where he was
    for (auto& [page, answers] : g_wishes) {
        if (!answers || page->IsVisible())
            answers = AwaitAnswers();
    }
}

void ForgetWishes()
{
    g_wishes.clear();
}
