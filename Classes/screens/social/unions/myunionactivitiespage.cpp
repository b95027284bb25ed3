/*
 * Lists the activities of a formal union and starts the one that is chosen. Open reads them from
 * the table and selects one, which fills the description, the rewards and the text of the button;
 * go then runs its script, asks for the battle or enters its map. The selection is an index into
 * m_activities, and chosen turns it into a pointer or null. Close empties the list and forgets the
 * battle, so whatever go still needs afterwards is copied first.
 */
#include "Classes/screens/social/unions/myunionactivitiespage.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/union_rules.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

enum Id {
    WINDOW = 1000,
    PANEL = 1002,
    ORNAMENT = 1003,
    EMBLEM = 1005,
    CLOSE = 1006,
    SCROLLBAR = 1009,
    REWARDS_CAPTION = 1010,
    TITLE = 1016,
    LIST = 2000,
    FIRST_ROW = 2001,
    DESCRIPTION = 2002,
    FIRST_REWARD = 2003,
    GO = 2004,
    NAME = 2005,
    NETWORK = 4001,  // its frame, two icons and the hint
    NETWORK_SIGN,
    NETWORK_ICON,
    NETWORK_HINT,
};

enum Text {
    kTitle = 30516,
    kRewards = 41044,
    kNotOpen = 130091,
    kFirstOfBattle = 160153,
    kSecondOfBattle,
    kNetworkHint = 180600,
};

constexpr int kRowsInSight = 3;
// Counted from 0, so it is the third activity.
constexpr int kResultsRow = 2;  // shows how the last battle ended

constexpr Dress kDress[] = {
    dress::Frame(WINDOW, "GroupBoxNormal"),
    dress::Frame(PANEL, "StaticNormal8"),
    dress::Icon(ORNAMENT, 0, 189),
    dress::Text(REWARDS_CAPTION, kRewards,
                {.colour = 0xFF8AE1FD, .scale = 1.3f, .align = Align::Left, .level = Level::Lower}),
};

}  // namespace

void CMyUnionActivitiesPage::Build()
{
    Furnish({.emblem = EMBLEM, .title = TITLE, .titleText = kTitle});
    Wear(kDress);
    MakeInert({PANEL});
    Enable(SCROLLBAR, false);
    // FIRST_ROW is the pattern of a row. Controls inside it, such as NAME, are found again for
    // each row by row[NAME].
    m_activities.Place(LIST, FIRST_ROW, {.rowsInSight = kRowsInSight});
    m_activities.Drive(SCROLLBAR, true);
    m_activities.OnTap(kButtonSound, [this](int index) { select(index); });
    m_description.Place(DESCRIPTION,
                        {.colour = Get<ga::ui::Control>(DESCRIPTION).GetTextColor(), .scale = 0.9f});
    Get<ga::ui::Control>(NETWORK_HINT).SetTextScale(0.9f);
    Get<ga::ui::Control>(CLOSE).SetTextScale(1.1f);
    OnClose(CLOSE);
    // Silent, because go plays the sound itself, and only for entering something other than the
    // battle.
    OnClick(GO, kNoSound, [this] { go(); });
}

// Holds until the next Close, which sets both to empty. The list shows them only when neither is
// empty.
void CMyUnionActivitiesPage::SetLastBattle(std::string first, std::string second)
{
    m_lastBattle[0] = std::move(first);
    m_lastBattle[1] = std::move(second);
}

void CMyUnionActivitiesPage::Open()
{
    // Players in any other kind of union, or in none, don't get the page.
    if (GetOwnUnionType() != kFormalUnion)
        return;
    PlayUiSoundEffect(kOpenSound);
    readActivities();
    m_activities.Reset();
    // With the battle open the last activity is chosen: index 4 of 5. An empty list gives -1 or 0,
    // and chosen answers null to both. The flag therefore has to be set before Open, and Close
    // takes it back.
    select(m_isBattleOpen ? static_cast<int>(m_activities.size()) - 1 : 0);
    // After Reset, which would otherwise undo the scrolling to the chosen row.
    m_activities.BringIntoView(m_selected);
    BeginPopup();
}

void CMyUnionActivitiesPage::Close()
{
    Page::Close();
    m_activities.Clear();
    m_rewards.Set({});
    m_isBattleOpen = false;
    SetLastBattle("", "");
}

void CMyUnionActivitiesPage::readActivities()
{
    const zConfigTable* table = GetUnionActivitiesTable();
    // Without the table the list is emptied, so that nothing from an earlier reading remains.
    if (!table)
        return m_activities.Clear();
    std::vector<SOCIATYEXERCISE> activities;
    for (const zConfigTable::Row& row : table->rows()) {
        const char* key = row.key();
        // The reference holds only until the next emplace_back, so it mustn't be used beyond this
        // round of the loop.
        SOCIATYEXERCISE& activity = activities.emplace_back(*this);
        activity.id = std::atoi(key);
        activity.map = table->cellToUInt32(key, "mapid");
        activity.level = table->cellToUInt32(key, "level");
        activity.description = table->cellToInt32(key, "miaoshu");
        activity.name = table->cellToInt32(key, "name");
        activity.go = GetStringByID(table->cellToInt32(key, "goto_word"));
        activity.script = table->cell(key, "doscript");
        activity.needsNetwork = table->cellToInt32(key, "showwifisign") > 0;
        // Each reward is a group of three: the goods, then the image set and the icon to draw them
        // with.
        for (const auto& reward : cellItems(table->cell(key, "rewardgoodsicon"), 3)) {
            Goods& goods = activity.rewards.emplace_back(reward[0]);
            goods.imageSet = static_cast<unsigned>(std::strtoul(reward[1].c_str(), nullptr, 10));
            goods.icon = static_cast<unsigned>(std::strtoul(reward[2].c_str(), nullptr, 10));
        }
        activity.picture.Set(table->cell(key, "imagepath"));
    }
    // Sorted by the id as a number, so 9 comes before 10 whatever the order of the rows. Rows with
    // the same id keep their order.
    std::ranges::stable_sort(activities, {}, &SOCIATYEXERCISE::id);
    m_activities.Set(std::move(activities));
}

// The pointer leads into m_activities and is good only until that is filled again or cleared.
const CMyUnionActivitiesPage::SOCIATYEXERCISE* CMyUnionActivitiesPage::chosen() const
{
    return m_selected >= 0 && m_selected < std::ssize(m_activities) ? &m_activities[m_selected] : nullptr;
}

// Takes any index. One that isn't in the list empties the texts and the rewards instead of leaving
// those of the activity before.
void CMyUnionActivitiesPage::select(int index)
{
    m_selected = index;
    const SOCIATYEXERCISE* activity = chosen();
    m_description.SetText(activity ? GetStringByID(activity->description) : "");
    SetText(GO, activity ? activity->go : "");
    SetText(NETWORK_HINT, activity && activity->needsNetwork ? GetStringByID(kNetworkHint) : "");
    m_rewards.Set(activity ? activity->rewards : std::vector<Goods>());
}

void CMyUnionActivitiesPage::go()
{
    const SOCIATYEXERCISE* activity = chosen();
    if (!activity)
        return;
    // A script takes the place of everything below: there is no check of MayEnter, and this
    // function doesn't close the page.
    if (!activity->script.empty()) {
        const std::string script = activity->script;  // it may refill the page
        Me().ExcuteScriptFunction(script.c_str());
        return;
    }
    // A copy, because Close clears the list that activity points into, and Enter needs the entry
    // after that.
    const UnionActivity entry = *activity;
    if (!MayEnter(entry))
        return;
    // Found out while the list is still filled, for the same reason.
    const bool toBattle = isBattle(m_selected);
    if (!toBattle)
        PlayUiSoundEffect(kButtonSound);
    Close();
    if (toBattle)
        RequestUnionBattle();
    else
        Enter(entry, OpenPage<CMyUnionActivitiesPage>);
}

// Drawing

void CMyUnionActivitiesPage::DrawUnder()
{
    m_activities.Draw(
        [this](SOCIATYEXERCISE& activity, const ListCell& row) { drawActivity(activity, row); });
    // Rows without an activity get a bare frame: with one activity these are cells 1 and 2, with
    // three or more there are none.
    for (int empty = static_cast<int>(m_activities.size()); empty < kRowsInSight; ++empty)
        DrawPanel(m_activities.GetCell(empty).rect, "StaticNormal3");
    // When all rows fit there is nothing to scroll, and a plain bar fills the place.
    if (m_activities.size() <= kRowsInSight)
        DrawPanel(RectOf(SCROLLBAR), "ScrollbarNormal");
    drawArrows();
    m_rewards.Draw(RectOf(FIRST_REWARD),
                   {.gap = 20, .cell = {.frame = Framed::Never, .count = CountStyle::None}});
    const SOCIATYEXERCISE* activity = chosen();
    if (!activity || !activity->needsNetwork)
        return;
    DrawPanel(RectOf(NETWORK), "StaticNormal8");
    DrawIcon(RectOf(NETWORK_SIGN), 5, 25);
    DrawIcon(RectOf(NETWORK_ICON), 25, 16);
}

void CMyUnionActivitiesPage::drawActivity(SOCIATYEXERCISE& activity, const ListCell& row)
{
    DrawPanel(row.rect, "StaticNormal3");
    DrawPicture(Grow(row.rect, -5), activity.picture.Get());
    // Comes after the picture, so that the words lie on top of it.
    if (activity.map == UnionActivity::kClosed)
        DrawText(kNotOpen, row.rect, {.colour = kPlainText, .outline = kBlack});
    DrawPanel(row[NAME], "StaticNormal6");
    DrawText(activity.name, row[NAME], {.colour = 0xFFD47C25});
    if (row.index == kResultsRow && !m_lastBattle[0].empty() && !m_lastBattle[1].empty()) {
        constexpr TextStyle kResult = {
            .colour = 0xFFFFF190, .scale = 0.9f, .align = Align::Left, .outline = 0xFFBF6300};
        constexpr float kLine = 32;
        for (int line = 0; line < 2; ++line) {
            // The first line starts one line height further from rect.top than the second: with
            // the top at 100 they start at 144 and 112.
            const float y = row.rect.top + 12 + kLine * static_cast<float>(1 - line);
            DrawRun({{.imageSet = 5, .icon = 65},
                     {GetStringByID(line == 0 ? kFirstOfBattle : kSecondOfBattle)},
                     {m_lastBattle[line]}},
                    {row.rect.left + 14, row.rect.right, y, y + kLine}, kResult);
        }
    }
    // Drawn last and 5 larger on each side, so that the row doesn't cover it.
    if (row.index == m_selected)
        m_flash.Draw(Grow(row.rect, 5));
}

// Just above and below the list, while there is more on that side.
void CMyUnionActivitiesPage::drawArrows()
{
    const RECTF& area = m_activities.GetArea();
    const float x = IconIn(RectOf(NAME), 8, 11).left + 10;
    // The way back belongs to area.bottom and the way on to area.top. Exchanged, each arrow would
    // point from the wrong end of the list.
    if (m_activities.CanGoBack())
        m_back.Draw(x, area.bottom - 5, 0.7f);
    if (m_activities.CanGoOn())
        m_on.Draw(x, area.top - 40, 0.7f);
}

void CMyUnionActivitiesPage::DrawOver()
{
    m_description.Draw();
    // Whether something is chosen is asked first, so that isBattle isn't given an index outside
    // the list.
    if (m_isBattleOpen && chosen() && isBattle(m_selected))
        m_glow.Draw(RectOf(GO));
}
