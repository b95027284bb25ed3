/*
 * Lists titles by tab, with the time left for those he owns and a button to wear them or take them
 * off. FreshTitle rebuilds the records from the title table and the player, and the list's row
 * count must match the records of the current tab, so whatever changes either refills the list. A
 * touch sends requests through toggle, and until their answer is in, the wished state is shown in
 * place of the player's own.
 */
#include "Classes/screens/bag/title_list.h"

#include <algorithm>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    AREA = 5000,
    ROW = 5002,
    ICON = 5003,
    BONUS_FRAME = 5004,
    BONUSES = 5005,
    WEAR = 5006,
    PITCH = 5007,
    TIME = 5008,
    WORN_MARK = 5009,
};

enum Text { kDaysLeft = 30786, kHoursLeft = 30787 };

// Indexed by a title's type: type 1 goes to tab 0, type 2 to tab 2, type 3 to tab 1. Type 0 has no
// tab.
constexpr int kTabOfType[] = {-1, 0, 2, 1};
constexpr unsigned kHour = 3600;

constexpr TextStyle kNote = {.colour = kBlueText, .scale = 0.8f, .hasTags = true};
constexpr TextStyle kBonus = {.colour = 0xFFCCC3BA, .scale = 0.8f, .align = Align::Left};

// A clock that is a little behind doesn't make it old.
unsigned ageOf(unsigned obtainedAt)
{
    // Signed and 64 bits wide, so a title obtained 3 seconds ahead of this clock gives -3 and then
    // 0, not a huge age.
    const int64_t age = int64_t{GetServerClock().calendar()} - obtainedAt;
    return age > 0 ? static_cast<unsigned>(age) : 0;
}

}  // namespace

void TitleList::Place()
{
    const RECTF& first = m_page.RectOf(ROW);
    m_list.Place(m_page.RectOf(AREA), first,
                 {.pitch = m_page.RectOf(PITCH).Height(), .rowsInSight = ListShape::kToTheEdge});
}

// Without a player or a title table the old records stay. Otherwise all tabs are rebuilt, not just
// the one in sight.
void TitleList::FreshTitle()
{
    CPlayer* player = GetMainPlayer();
    if (!player || !GetTitleTable())
        return;
    for (std::vector<MyTitle>& titles : m_titles)
        titles.clear();
    for (const auto& [name, info] : GetTitleInfos()) {
        // The range is checked before the type is used as an index; titles of other types are left
        // out.
        const int tab = info.type >= 1 && info.type <= kTabs ? kTabOfType[info.type] : -1;
        if (tab < 0)
            continue;
        const stUseTitle* owned = player->GetTitle(name);
        m_titles[tab].push_back({name, static_cast<unsigned>(info.imageSet), static_cast<unsigned>(info.icon),
                                 info.bonusLines, info.description, info.duration,
                                 owned ? static_cast<unsigned>(owned->time) : 0, owned != nullptr,
                                 info.position});
    }
    for (std::vector<MyTitle>& titles : m_titles) {
        // False sorts before true, so owned titles come first, each group by position. Being
        // stable, the sort keeps equal positions in the order they were read.
        std::ranges::stable_sort(
            titles, {}, [](const MyTitle& title) { return std::tuple(!title.isOwned, title.position); });
    }
    m_list.Refill(m_titles[m_tab].size());
}

// The tab is used as an index unchecked, so it must be from 0 to kTabs - 1.
void TitleList::ShowTab(int tab)
{
    m_tab = tab;
    m_list.Refill(m_titles[tab].size());
    m_list.Reset();
}

// Brings a title into sight and gives the place of its button relative to the list's area. An
// unknown tab changes nothing; an unknown name gives an empty rectangle too, but the tab has been
// switched by then.
RECTF TitleList::Find(std::string_view name, int tab)
{
    if (tab < 0 || tab >= kTabs)
        return {};
    m_tab = tab;
    m_list.Refill(m_titles[tab].size());
    const auto found = std::ranges::find(m_titles[tab], name, &MyTitle::name);
    if (found == m_titles[tab].end())
        return {};
    const int row = static_cast<int>(found - m_titles[tab].begin());
    m_list.ScrollTo(row);
    // Asked for after scrolling, so that the place is the one the row has now.
    return Moved(m_list.GetCell(row)[WEAR], -m_list.GetArea().left, -m_list.GetArea().top);
}

bool TitleList::isOwned(const MyTitle& title)
{
    // A lifetime of 0 never runs out, and a title whose age equals its lifetime still counts.
    return title.isOwned && (title.lifetime == 0 || ageOf(title.obtainedAt) <= title.lifetime);
}

std::string TitleList::timeLeft(const MyTitle& title)
{
    if (title.lifetime == 0)
        return "";
    // Only for titles that isOwned accepts: with an age beyond the lifetime the unsigned
    // difference would wrap. 5000 seconds give 1 hour, 23 minutes and 20 seconds; 26 hours give 1
    // day.
    const unsigned left = title.lifetime - ageOf(title.obtainedAt), hours = left / kHour;
    return hours < 24 ? formatText(kHoursLeft, hours, left % kHour / 60, left % 60)
                      : formatText(kDaysLeft, hours / 24);
}

void TitleList::Draw()
{
    m_list.Draw([this](const ListCell& row) { drawTitle(m_titles[m_tab][row.index], row); });
}

bool TitleList::isWorn(const std::string& name) const
{
    // Wishes stay behind only together with an answer, which toggle sets last, so a wish found
    // here has one to ask.
    if (const auto wish = m_wishes.find(name); wish != m_wishes.end() && !m_answer->isSurelyOver())
        return wish->second;
    return Me().GetShowTitleByName(name) != nullptr;
}

void TitleList::toggle(const std::string& name)
{
    const bool putsOn = !isWorn(name);
    // Outdated wishes have to go before a new answer is awaited, or they would count again along
    // with the new ones.
    if (m_answer && m_answer->isSurelyOver())
        m_wishes.clear();
    // Putting a title on takes off the others worn in the same tab; taking one off leaves them
    // alone.
    for (const MyTitle& other : m_titles[m_tab]) {
        if (!putsOn || other.name == name || !isWorn(other.name))
            continue;
        if (!Me().GetShowTitleByName(other.name))  // TakeUpTitle can't know of it yet
            Me().TakeDownTitle(other.name);
        m_wishes[other.name] = false;
    }
    putsOn ? Me().TakeUpTitle(name) : Me().TakeDownTitle(name);
    m_wishes[name] = putsOn;
    m_answer = AwaitAnswers();
}

void TitleList::drawTitle(const MyTitle& title, const ListCell& row)
{
    const bool isHis = isOwned(title);
    const bool isWorn = isHis && this->isWorn(title.name);
    DrawPanel(row.rect, "StaticNormal", 16);
    if (isWorn)
        DrawIcon(row[WORN_MARK], 10, 2);
    DrawIcon(row[ICON], title.imageSet, title.icon, kWhite, !isHis);
    // Titles he doesn't own, or no longer, show their description in place of the time.
    DrawText(isHis ? timeLeft(title) : title.description, row[TIME], kNote);

    const RECTF frame = row[BONUS_FRAME], lines = row[BONUSES];
    DrawPanel(frame, "StaticNormal8");
    DrawLines(title.lines, {lines.left, lines.right, frame.top, frame.bottom}, kBonus,
              lines.Height() + TextHeight(kBonus.Scaled(0.7f)));

    DrawIcon(row[WEAR], 0, 61);
    if (isWorn)
        DrawIcon(row[WEAR], 0, 60);
    if (isHis) {
        // The name is copied because FreshTitle may have rebuilt the records by the time of the
        // touch.
        m_page.Touchable(row[WEAR], [this, name = title.name] { toggle(name); });
    }
}
