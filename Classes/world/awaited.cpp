/*
 * Keeps a list of open matters, each with an act to run when its answer is lost or it is taken
 * back. Plain hearings leave once the server has told the time; the others stay until taken back,
 * replaced, cleared or lost with the link.
 */
#include "Classes/world/awaited.h"

#include <algorithm>
#include <utility>

#include "Classes/world/game.h"
#include "Classes/world/server_clock.h"

void Awaited::add(Matter matter, Act act)
{
    // Hearings pile up, so the finished ones are swept out here; an entry of another kind is
    // replaced without its act being run.
    std::erase_if(m_entries, [matter](const Entry& entry) {
        return matter == kHearing ? isOver(entry) : entry.matter == matter;
    });
    m_entries.push_back({matter, std::move(act), AnswersDue()});
}

void Awaited::takeBack(Matter matter)
{
    const auto found = std::ranges::find(m_entries, matter, &Entry::matter);
    if (found == m_entries.end())
        return;
    // Moved out and erased first, since the act may itself change m_entries.
    const Act act = std::move(found->act);
    m_entries.erase(found);
    if (act)
        act(false);
}

bool Awaited::isAwaited(Matter matter, uint32_t limit) const
{
    const auto found = std::ranges::find(m_entries, matter, &Entry::matter);
    return found != m_entries.end() && found->answers.age() < limit;
}

void Awaited::onHeard()
{
    std::erase_if(m_entries, [](const Entry& entry) { return entry.matter == kHearing; });
}

bool Awaited::isEmpty() const
{
    return std::ranges::all_of(m_entries, isOver);
}

void Awaited::confirm() const
{
    const auto isUnconfirmed = [](const Entry& entry) {
        return entry.matter == kHearing && !entry.answers.isTimeAsked();
    };
    if (std::ranges::any_of(m_entries, isUnconfirmed))
        SendSynServerTime();
}

void Awaited::onNextLink()
{
    // The list is emptied before the acts run, so what they add anew is kept for the new link.
    for (const Entry& entry : std::exchange(m_entries, {}))
        if (!isOver(entry) && entry.act)
            entry.act(true);
}

bool Awaited::isOver(const Entry& entry)
{
    // Where the server never tells the time, nobody knows.
    return entry.matter == kHearing && GetServerClock().hasHeard(0) && entry.answers.isOver();
}
