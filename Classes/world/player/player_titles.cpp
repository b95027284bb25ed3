// A player's titles and achievements.
#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/console/console.h"

namespace {

// That of titles which the players around are told of, though they aren't worn.
constexpr int32_t kSharedState = 2;

// Gives a pointer into the map itself, so it is good only until that entry is erased. Null when
// the name isn't there.
stUseTitle* named(PlayerTitles::Map& titles, std::string_view name)
{
    const auto found = titles.find(name);
    return found == titles.end() ? nullptr : &found->second;
}

}  // namespace

// Works on a copy, since the text needs ending and the type may change. A title of the same name
// is replaced. Only owned changes here: the shown titles follow at the next ScreenShowTitle.
void CPlayer::AddTitle(const stUseTitle* title)
{
    if (!title)
        return;
    stUseTitle added = *title;
    // A name that fills the whole array has no end of its own, and both the table lookup and the
    // map key read up to one.
    added.title[sizeof added.title - 1] = '\0';
    // The table's type wins over the one that came with the title, which stays only when there is
    // no table.
    if (const zConfigTable* table = GetTitleTable())
        added.type = table->cellToInt32(added.title, "titletype");
    m_titles.owned[added.title] = added;
}

void CPlayer::DelTitle(std::string_view name)
{
    const std::string key(name);  // the text may be the title's own
    m_titles.owned.erase(key);
    m_titles.shown.erase(key);
}

void CPlayer::ClearTitle()
{
    m_titles.owned.clear();
    m_titles.shown.clear();
}

stUseTitle* CPlayer::GetTitle(std::string_view name)
{
    return named(m_titles.owned, name);
}

stUseTitle* CPlayer::GetShowTitleByName(std::string_view name)
{
    return named(m_titles.shown, name);
}

// Keeps a copy, so the caller's title may go away afterwards. Null leaves the current one as it
// is.
void CPlayer::SetCurTitle(const stUseTitle* title)
{
    if (!title)
        return;
    m_titles.current = *title;
    UpdatePlayerFinalProperty();
}

// Builds the shown titles anew from the owned ones, so whatever was shown but is no longer owned
// or worn drops out. The properties are worked out after that, from the new set.
void CPlayer::ScreenShowTitle()
{
    m_titles.shown = m_titles.owned;
    std::erase_if(m_titles.shown, [](const auto& entry) { return entry.second.state != stUseTitle::kWorn; });
    UpdatePlayerFinalProperty();
}

// Only asks the server: no title changes its state here. A title that isn't owned sends nothing.
void CPlayer::TakeUpTitle(std::string_view name)
{
    const stUseTitle* title = GetTitle(name);
    CPlayer* main = GetMainPlayer();
    if (!title || !main)
        return;
    // One title of a type is worn at a time, so with A worn and B of the same type wanted, A is
    // taken down before B is asked for. TakeDownTitle must not erase from the shown titles while
    // this loop walks them.
    for (const auto& [wornName, worn] : m_titles.shown)
        if (worn.type == title->type)
            TakeDownTitle(wornName.c_str());
    Cmd::tagUsingTitle request;
    Cmd::setText(request.title, name);
    request.action = Cmd::tagUsingTitle::kTakeUp;
    main->SendCmdToMe(RecordWriter(request).bytes());
    ga::console::OutputEx(10, "MSG_CG_USING_TITLE\tTAKEUP\n");
}

void CPlayer::syscTitle()
{
    const CPlayer* main = GetMainPlayer();
    if (!main)
        return;
    // Used for the count and for the entries alike, so that the head always announces as many
    // titles as follow it. Of three owned titles, one worn, one in kSharedState and one in neither
    // state, the count is 2 and two are added.
    const auto isShared = [](const auto& entry) {
        return entry.second.state == stUseTitle::kWorn || entry.second.state == kSharedState;
    };
    Cmd::tagSyscTitle head;
    head.playerId = main->GetID();
    head.count = static_cast<uint32_t>(std::ranges::count_if(m_titles.owned, isShared));
    RecordWriter record(head);
    for (const auto& entry : m_titles.owned)
        if (isShared(entry))
            record.add(entry.second);
    sendMsgAround(record.bytes());
}

void CPlayer::AddAchievement(const stAchieveInfo* achievement)
{
    if (achievement)
        m_titles.achievements[achievement->id] = *achievement;
}

// -1 stands for an achievement that was never added.
int CPlayer::GetAchState(int id) const
{
    const auto found = m_titles.achievements.find(id);
    return found == m_titles.achievements.end() ? -1 : found->second.state;
}

// Goes by the rows of the table, so an achievement without a row doesn't count. One is enough:
// reached, its reward not taken yet, and not hidden by a hidetype of 1 or more.
bool CPlayer::IsHaveAchCanGet() const
{
    const zConfigTable* table = GetAchimentTable();
    return table && std::ranges::any_of(table->rows(), [&](const zConfigTable::Row row) {
               const auto found = m_titles.achievements.find(table->cellToInt32(row.key(), "achid"));
               return found != m_titles.achievements.end() &&
                      found->second.state == stAchieveInfo::kReached && found->second.rewardTaken == 0 &&
                      table->cellToInt32(row.key(), "hidetype") < 1;
           });
}
