/*
 * Lists the titles of the chosen tab's type in a grid and sets the bonuses of the chosen one
 * beside those of the worn one. Open and the tabs lead to FreshPageShow, which rebuilds m_titles
 * and m_worn through readTitles and then chooses the first title; a change in the player's titles
 * arrives by FreshTitleFromMsg, which keeps the choice while he owns it. Update counts the time
 * down and sets the buttons from m_chosen and m_worn. Both are names, looked up again when needed,
 * so rebuilding the list leaves no stale pointer.
 */
#include "Classes/screens/equipment/titlepage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    GRID_FRAME = 1004,
    TRACK = 1005,
    DIVIDER = 1006,
    PLATE = 1007,
    WORN_BONUSES = 1008,
    CHOSEN_BONUSES = 1009,
    SCROLLBAR = 1010,
    FIRST_TAB = 2000,
    FIRST_CELL = 2100,
    SECOND_CELL = 2101,
    GRID = 3000,
    EMBLEM = 4000,
    DESCRIPTION = 4101,
    TIME_LABEL = 4200,
    TIME = 4201,
    NO_BONUS_END = 5000,
    WORN_NAMES = 5001,
    WORN_VALUES = 5002,
    CHOSEN_NAMES = 5100,
    CHOSEN_VALUES = 5101,
    ORNAMENT = 5200,
    WEAR = 6000,
    TAKE_OFF = 6001,
    CLOSE = 10000,
};

enum Text {
    kTimeLabel = 30765,
    kNothingWorn = 30782,
    kNoBonus = 30783,
    kLastsForEver = 30785,
    kDays = 30786,
    kHours = 30788,
};

constexpr unsigned kDay = 24 * 60 * 60;
constexpr float kGap = 20;
constexpr unsigned kLabelColour = 0xFFD47C25, kTimeColour = 0xFF977C64, kUrgent = 0xFFFF0000;

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(GRID_FRAME, "StaticNormal3"),
    dress::Frame(TRACK, "ScrollbarNormal").IfShown(),
    dress::Divider(DIVIDER, kBlack, kTimeColour),
    dress::Icon(PLATE, 13, 1),
    dress::Frame(WORN_BONUSES, "StaticNormal8"),
    dress::Frame(CHOSEN_BONUSES, "StaticNormal8"),
    dress::Icon(EMBLEM, 0, 25),
    dress::Icon(ORNAMENT, 0, 12),
};

// A clock that is a little behind doesn't make it old.
unsigned secondsLeft(unsigned obtainedAt, unsigned duration)
{
    // The subtraction is done in 64 bits, because an unsigned one would wrap to a huge age when
    // obtainedAt is ahead of the clock. A duration of 0 gives 0 as well, so whoever asks whether a
    // title has run out must check its duration first, as Update does.
    const int64_t age = std::max(int64_t{GetServerClock().calendar()} - obtainedAt, int64_t{0});
    return age < duration ? static_cast<unsigned>(duration - age) : 0;
}

// From one day on, just the whole days count: 90000 seconds give 1. Below that come hours, minutes
// and seconds: 3725 give 1, 2 and 5.
std::string timeText(unsigned seconds)
{
    return seconds >= kDay ? formatText(kDays, seconds / kDay)
                           : formatText(kHours, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace

void CTitlePage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    // The layout has their labels.
    m_tabs.Place({{FIRST_TAB, 0}, {FIRST_TAB + 1, 0}, {FIRST_TAB + 2, 0}}, [this](int) { FreshPageShow(); });

    const RECTF &area = RectOf(GRID), &cell = RectOf(FIRST_CELL);
    // A rectangle's bottom is its larger y here, so the first cell hangs from area.bottom. With a
    // bottom of 600 and cells 80 high it spans 500 to 580, and the next row lies 100 further on.
    const float top = area.bottom - kGap;
    m_titles.Place(area, {cell.left, cell.right, top - cell.Height(), top},
                   {.pitch = cell.Height() + kGap,
                    .columns = 3,
                    .columnPitch = RectOf(SECOND_CELL).left - cell.left,
                    .rowsInSight = ListShape::kToTheEdge});
    m_titles.Drive(SCROLLBAR, true);
    SetTapReach(50);
    m_titles.OnTap([this](const Shown& title) { SetCurSelectInfo(title.name); });
    // The button's state dates from the last Update, so ownership is looked up again at the tap.
    OnClick(WEAR, [this] {
        if (Me().GetTitle(m_chosen))
            Me().TakeUpTitle(m_chosen);
    });
    OnClick(TAKE_OFF, [this] {
        if (Me().GetTitle(m_worn))
            Me().TakeDownTitle(m_worn);
    });
}

void CTitlePage::Open(bool isAlone)
{
    if (!GetMainPlayer())
        return;
    PlayUiSoundEffect(kOpenSound);
    if (!GetTitleTable())
        return;
    m_isAlone = isAlone;
    m_tabs.SetChosen(0);
    FreshPageShow();
    BeginPopup();
}

// The page is closed before the achievements open, so that they don't come up underneath it.
void CTitlePage::Close()
{
    Page::Close();
    if (GetMainPlayer() && !m_isAlone)
        OpneAchievementPage(false, 0, 0, -1);
}

// The titles

void CTitlePage::FreshPageShow()
{
    for (int tab = 0; tab < 3; ++tab) {
        const unsigned colour = tab == m_tabs.GetChosen() ? 0xFFF3CE97 : 0xFF805047;
        Get<ga::ui::Control>(FIRST_TAB + tab).SetTextColor(colour, colour, kBlack);
    }
    readTitles();
    // Needs the new list: the time shown for the choice is found through m_titles. A tab without
    // titles chooses an empty name.
    SetCurSelectInfo(m_titles.empty() ? "" : m_titles[0].name);
    m_titles.Reset();
}

void CTitlePage::readTitles()
{
    // Cleared first, so a title worn from another tab's type leaves nothing marked as worn here.
    m_worn.clear();
    std::vector<Shown> titles;
    for (const auto& [name, info] : GetTitleInfos()) {
        // Types count from 1 and tabs from 0: the first tab lists type 1.
        if (info.type != m_tabs.GetChosen() + 1)
            continue;
        const stUseTitle* owned = Me().GetTitle(name);
        titles.push_back({name, static_cast<unsigned>(info.imageSet), static_cast<unsigned>(info.icon),
                          info.position, owned != nullptr, owned ? static_cast<unsigned>(owned->time) : 0});
        if (Me().GetShowTitleByName(name))
            m_worn = name;
    }
    // False sorts before true, so owned titles lead and position decides within each group: an
    // owned one at 9 comes before a missing one at 2. Equal positions keep the order they were
    // read in.
    std::ranges::stable_sort(titles, {},
                             [](const Shown& title) { return std::pair(!title.isOwned, title.position); });
    m_titles.Set(std::move(titles));
}

// A hidden page can skip this, since Open reads the titles anew. The list isn't reset as it is on
// a change of tab.
void CTitlePage::FreshTitleFromMsg()
{
    CPlayer* player = GetMainPlayer();
    if (!IsVisible() || !player)
        return;
    readTitles();
    // The choice also falls back to the first title when the player was just looking at one he
    // doesn't own.
    if (!player->GetTitle(m_chosen))
        SetCurSelectInfo(m_titles.empty() ? "" : m_titles[0].name);
    player->UpdatePlayerFinalProperty();
}

void CTitlePage::SetCurSelectInfo(const std::string& name)
{
    m_chosen = name;
    const tagTitleInfo* info = GetTitleInfoByTitleOriname(name);
    SetText(DESCRIPTION, info ? info->description : "");
    freshTime();
}

// The pointer leads into m_titles and holds until readTitles replaces the list. Null when the
// chosen name isn't on this tab.
const CTitlePage::Shown* CTitlePage::chosen() const
{
    const auto found = std::ranges::find(m_titles, m_chosen, &Shown::name);
    return found == m_titles.end() ? nullptr : &*found;
}

void CTitlePage::freshTime()
{
    const Shown* title = chosen();
    const tagTitleInfo* info = title ? GetTitleInfoByTitleOriname(title->name) : nullptr;
    // A title he lacks shows its full duration in the label alone, as there is no end to count
    // down to. Without an entry in the table both texts are emptied.
    if (!info || (!title->isOwned && info->duration > 0)) {
        SetText(TIME_LABEL, info ? timeText(info->duration) : "", kUrgent);
        return SetText(TIME, "");
    }
    const unsigned left = title->isOwned ? secondsLeft(title->obtainedAt, info->duration) : 0;
    SetText(TIME_LABEL, GetStringByID(kTimeLabel), kLabelColour);
    // The last tenth is urgent: a title of ten days, 864000 seconds, turns red below 86400.
    SetText(TIME, left > 0 ? timeText(left) : GetStringByID(kLastsForEver),
            left > 0 && left < info->duration / 10 ? kUrgent : kTimeColour);
}

void CTitlePage::Update()
{
    freshTime();
    // One whose time is over no longer counts as worn.
    const auto worn = std::ranges::find(m_titles, m_worn, &Shown::name);
    // The duration is tested before the time left, since a title without a limit also has 0
    // seconds left and would be dropped from m_worn at once.
    const tagTitleInfo* info = GetTitleInfoByTitleOriname(m_worn);
    if (worn != m_titles.end() && info && info->duration > 0 &&
        secondsLeft(worn->obtainedAt, info->duration) == 0)
        m_worn.clear();

    const Shown* title = chosen();
    const bool isWorn = title && title->name == m_worn;
    // One of the two buttons shows for a chosen title. For one he doesn't own, WEAR stays in sight
    // but disabled.
    Show(TAKE_OFF, isWorn);
    Show(WEAR, title && !isWorn);
    Enable(WEAR, title && title->isOwned);
    Show(TRACK, m_titles.GetMaxOffset() <= 0);
}

// Drawing

void CTitlePage::DrawUnder()
{
    m_tabs.Draw();

    m_titles.Draw([this](const Shown& title, const ListCell& cell) {
        // Painted from back to front: the mark of the worn title under the icon, the frame of the
        // chosen one over it.
        if (title.name == m_worn)
            DrawIcon(Grow(cell.rect, 10), 10, 24);
        DrawIcon(cell.rect, title.imageSet, title.icon, title.isOwned ? kWhite : 0x80FFFFFF, !title.isOwned);
        if (title.name == m_chosen)
            DrawPanel(Grow(cell.rect, 15), "StaticNormal", 3);
    });

    drawBonuses(m_worn, WORN_NAMES, WORN_VALUES);
    drawBonuses(m_chosen, CHOSEN_NAMES, CHOSEN_VALUES);
}

void CTitlePage::drawBonuses(const std::string& name, unsigned names, unsigned values)
{
    const tagTitleInfo* title = GetTitleInfoByTitleOriname(name);
    // Called once for each half of the page; the id in names tells which half gets the message
    // when there are no bonuses to list.
    if (!title || title->bonuses.empty()) {
        if (names == CHOSEN_NAMES)
            return DrawText(kNoBonus, RectOf(CHOSEN_BONUSES));
        const RECTF& frame = RectOf(WORN_BONUSES);
        const float end = RectOf(NO_BONUS_END).top;
        // The two edges come from different controls, so they are put in order before they make a
        // rectangle.
        return DrawText(kNothingWorn,
                        {frame.left, frame.right, std::min(frame.top, end), std::max(frame.top, end)});
    }
    const TextStyle style = {.scale = 0.9f};
    const float pitch = TextHeight(style) + 5;
    // Starts at the larger y and steps down before each line, so the first line lies wholly within
    // the field.
    float y = RectOf(names).bottom;
    for (const auto& [property, bonus] : title->bonuses) {
        y -= pitch;
        DrawText(bonus.name, RectOf(names).left, y, style);
        DrawText(bonus.valueText, RectOf(values).left, y, style.Coloured(0xFF0096FF));
    }
}
