/*
 * Lists the achievements of one chapter with their progress and reward, and lets the player claim
 * those he has reached. Build reads the table into m_achievements; ReadAchievementCsvData adds the
 * player's records and sorts the pointers in m_order, from which showChapter fills the list. A
 * claim only sends the request, and the row changes when SetAchievementData brings the answer.
 * Chapters count from 0, so that they can be added to the first tab's id and the first title's
 * text.
 */
#include "Classes/screens/tasks/achievementpage.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    PANEL = 1000,
    TITLE = 1002,
    CLOSE = 1004,
    POINTS = 1005,
    LIST_PANEL = 1006,
    FIRST_ROW = 1009,
    AREA = 1010,
    HELP = 1011,
    EMBLEM = 1012,
    TAB = 2000,  // of five
    BAG = 2005,
    PURSE = 6000,
};

enum Text {
    kClaimed = 10216,
    kGold = 10264,
    kMoney = 10265,
    kClaim = 10467,
    kTitle = 10703,
    kFirstChapter = 10704,
    kAllPoints = 10710,
    kPoints = 10711,
    kRewardTaken = 10713,
    kRewardWaits = 10714,
    kReward = 10719,
    kHelp = 160008,
};

// More chapters need more than this number: m_marks has five places, the tabs take the ids 2000 to
// 2004 right before BAG, and the titles are consecutive texts from kFirstChapter.
constexpr int kChapters = 5;
constexpr float kPitch = 120;
constexpr unsigned kNameColour = 0xFF8EC4E8, kPaleText = 0xFFCCC3BA, kGray = 0xFF666666;

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal3"), dress::Frame(LIST_PANEL, "StaticNormal3"),
                            dress::Icon(EMBLEM, 14, 1)};

// The others are buttons of the layout.
constexpr ButtonLook kChosenTab = {.style = "ButtonNormal", .grow = 0, .text = {.colour = 0xFFFFC000}};
constexpr ButtonLook kClaimButton = {.style = "ButtonNormal2", .grow = 0};
constexpr TextStyle kLine = {.align = Align::Left, .level = Level::Lower};
constexpr TextStyle kOnBox = {
    .colour = kWhite, .align = Align::Left, .level = Level::Lower, .outline = kBlack};

// The sides come as left, right, top, bottom: the button is 128 wide and 49 high, and ends 25
// before the row's right edge.
RECTF buttonOf(const RECTF& row)
{
    return {row.right - 153, row.right - 25, row.top + 23, row.top + 72};
}

// Measured from the bottom: 87 high and starting 98 above it, the icon leaves 11 below. The row
// and the flash both use this, so that they meet at the same place.
RECTF iconOf(const RECTF& row)
{
    return RectAt(row.left + 28, row.bottom - 98, 87, 87);
}

}  // namespace

// The two unnamed arguments have no effect.
void OpneAchievementPage(bool, int chapter, int, int achievement)
{
    OpenPage<CAchievementPage>(chapter, achievement);
}

void CAchievementPage::Build()
{
    Furnish({.title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing),
             .titleStyle = kPageTitle});
    Wear(kDress);
    OnClick(BAG, [this] {
        OpenPackagePage(2, 0);
        Close();
    });
    m_list.Place(AREA, FIRST_ROW, {.pitch = kPitch, .rowsInSight = 4});
    // Each handler keeps its own copy of i, and so its own chapter.
    for (int i = 0; i < kChapters; ++i)
        OnClick(TAB + i, [this, i] { chooseChapter(i); });
    m_glint.SetModelInfo(7003, 1.9f, 0.6f);

    const zConfigTable* table = GetAchimentTable();
    if (!table)
        return;
    for (const zConfigTable::Row row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        // Hidden achievements never enter m_achievements, so they have no row, set no mark on a
        // tab, and SetAchievementData passes over them.
        if (number("hidetype") >= 1)
            continue;
        // Money goes before gold. With money 500 and gold 20 the reward is 500 in money; with
        // money 0 and gold 20 it is 20 in gold.
        const int money = number("money");
        m_achievements.push_back({.id = number("achid"),
                                  .chapter = number("showtype"),
                                  .name = number("achnameid"),
                                  .description = number("dcripid"),
                                  .imageSet = table->cellToUInt32(row.key(), "imagesetid"),
                                  .icon = table->cellToUInt32(row.key(), "iconid"),
                                  .points = number("achpoint"),
                                  .target = number("tarvalue1"),
                                  .showsTarget = number("showtargetvalue") != 0,
                                  .reward = money ? money : number("gold"),
                                  .isGold = !money && number("gold")});
    }
    // The pointers are taken only when m_achievements is complete, since a vector that grows may
    // move its elements and leave them dangling.
    for (const Achievement& achievement : m_achievements)
        m_order.push_back(&achievement);
}

void CAchievementPage::Open(int chapter, int highlighted)
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer() || !GetAchimentTable())
        return;
    m_flash = {};
    m_click = {};
    m_shine.Restart();
    m_highlighted = highlighted;
    m_claimed = -1;
    // The chapter picks a tab and a mark, so it has to stay from 0 to 4; a 9 becomes 4.
    m_chapter = std::clamp(chapter, 0, kChapters - 1);
    // This needs m_highlighted for the order and m_chapter for the filter, so both are set before
    // it.
    ReadAchievementCsvData();
    m_list.Reset();
    BeginPopup();
}

void CAchievementPage::Close()
{
    FullPage::Close();
    CallPage(&CMainBarPage::CheckChengJiuNotice);
}

// Where they stand

// The highlighted one comes first, then what can be claimed, what is under way, and what is done.
void CAchievementPage::ReadAchievementCsvData()
{
    const auto& records = *Me().GetAchMap();
    for (Achievement& achievement : m_achievements) {
        const auto found = records.find(achievement.id);
        // An achievement without a record is treated as one with a default record, and its
        // progress is 0.
        const stAchieveInfo record = found == records.end() ? stAchieveInfo() : found->second;
        // Only step 1 counts as the progress. A missing step gives 0, and a negative value is
        // raised to 0.
        const auto step = record.steps.find(1);
        achievement.isReached = record.state == stAchieveInfo::kReached;
        achievement.isRewarded = record.rewardTaken != 0;
        achievement.progress = step == record.steps.end() ? 0 : std::max(step->second.curStep, 0);
    }
    // Only the pointers change places; the achievements stay where they are. With 40 highlighted,
    // 12 waiting, 7 under way and 3 done, the order is 40, 12, 7, 3. Within a group the lower id
    // comes first.
    std::ranges::sort(m_order, {}, [this](const Achievement* achievement) {
        const int group = achievement->id == m_highlighted ? 0
                          : achievement->IsWaiting()       ? 1
                          : !achievement->isReached        ? 2
                                                           : 3;
        return std::pair(group, achievement->id);
    });
    // The list has its own copy of the pointers, so it must be filled again after sorting.
    showChapter();
}

void CAchievementPage::chooseChapter(int chapter)
{
    // A tap on the tab that is already chosen leaves the list as it stands.
    if (chapter == m_chapter)
        return;
    m_chapter = chapter;
    showChapter();
    m_list.Reset();
}

void CAchievementPage::showChapter()
{
    std::vector<const Achievement*> shown;
    std::ranges::copy_if(m_order, std::back_inserter(shown),
                         [this](const Achievement* each) { return each->chapter == m_chapter; });
    m_list.Set(std::move(shown), &Achievement::id);
}

// Changes one achievement at once, and a visible row shows it with the next drawing. The rows are
// sorted again only for the answer to the player's own claim; after other news they keep their
// places until the next sorting.
void CAchievementPage::SetAchievementData(int id, int state, bool isRewarded, int progress)
{
    // These count to a round number, which the server may pass.
    constexpr struct {
        int id;
        int most;
    } kCaps[] = {{228, 1'000'000}, {229, 10'000'000}, {230, 100'000'000}};
    const auto found = std::ranges::find(m_achievements, id, &Achievement::id);
    if (id < 0 || found == m_achievements.end())
        return;
    found->isReached = state == stAchieveInfo::kReached;
    found->isRewarded = isRewarded;
    found->progress = std::max(progress, 0);
    // For 228 a progress of 1,000,500 becomes 1,000,000. Ids without a cap keep their number.
    for (const auto& cap : kCaps) {
        if (id == cap.id)
            found->progress = std::min(found->progress, cap.most);
    }
    // The id can't be negative here, so an m_claimed of -1 never matches. While the page is hidden
    // nothing is sorted, as Open does that anyway.
    if (id == m_claimed && IsVisible()) {
        m_claimed = -1;
        // Reads all states from the player's records again, so these must have been brought up to
        // date before this call, or the old state returns.
        ReadAchievementCsvData();
    }
}

bool CAchievementPage::IsChapterHaveCanFinish(int chapter) const
{
    // Looks through all achievements, not just the listed ones, so that tabs that aren't open get
    // their marks too.
    return std::ranges::any_of(m_achievements, [&](const Achievement& achievement) {
        return achievement.chapter == chapter && achievement.IsWaiting();
    });
}

void CAchievementPage::claim(int id, const RECTF& button)
{
    // When the request is refused, m_claimed keeps its value, and neither the effect nor the sound
    // plays.
    if (!Me().GetAchievementReward(id))
        return;
    m_claimed = id;
    m_click.Play("particles_effect/dianji.plist", Centre(button));
    PlayUiSoundEffect(12);
}

// Drawing

void CAchievementPage::DrawUnder()
{
    const RECTF& box = RectOf(POINTS);
    DrawPanel(box, "StaticNormal6");
    DrawText(formatText(kAllPoints, Me().GetAchpoint()), box.left + 20, box.top + 3, kOnBox);
}

void CAchievementPage::DrawOver()
{
    // The chosen tab is drawn over the layout's own button. Chapter 2 takes the text 10704 + 2 =
    // 10706.
    DrawButton(RectOf(TAB + m_chapter), kChosenTab, ButtonState::Held,
               GetStringByID(kFirstChapter + m_chapter));
    m_list.Draw([this](const Achievement* each, const ListCell& row) { drawAchievement(*each, row.rect); });
    m_flash.Draw();
    m_click.Draw();
    for (int chapter = 0; chapter < kChapters; ++chapter) {
        if (IsChapterHaveCanFinish(chapter))
            m_marks[chapter].Draw(RectOf(TAB + chapter));
    }
}

void CAchievementPage::drawAchievement(const Achievement& achievement, const RECTF& row)
{
    const bool isReached = achievement.isReached;
    DrawPanel(row, "StaticNormal", 16);
    DrawIcon(iconOf(row), achievement.imageSet, achievement.icon, isReached ? kWhite : 0x7FFFFFFF,
             !isReached);
    drawProgress(achievement, row);
    DrawText(GetStringByID(achievement.name), row.left + 145, row.bottom - TextHeight() - 30,
             kLine.Coloured(isReached ? kNameColour : kGray));
    DrawText(GetStringByID(achievement.description), row.left + 145, row.top + 34,
             kLine.Coloured(isReached ? kPaleText : kGray).Scaled(0.8f));
    drawReward(achievement, row);

    const RECTF button = buttonOf(row);
    ButtonLook look = kClaimButton;
    if (achievement.isRewarded)
        look.text.colour = 0xFFFFFEF0;
    // The handler holds copies of the id and the rectangle, so it doesn't depend on the locals of
    // this call.
    ButtonIf(achievement.IsWaiting(), button, look, GetStringByID(achievement.isRewarded ? kClaimed : kClaim),
             [this, id = achievement.id, button] { claim(id, button); });
    if (achievement.IsWaiting())
        Clip::Render(m_glint, button);
    // Comes last, so that the light lies over everything else in the row.
    if (achievement.id == m_highlighted)
        drawHighlight(row);
}

void CAchievementPage::drawProgress(const Achievement& achievement, const RECTF& row)
{
    DrawIcon({row.left + 10, row.left + 143, row.top + 5, row.top + 34}, 0, 4);
    const RECTF fill = RectAt(row.left + 26, row.top + 14.5f, 98, 15);
    DrawBar(fill, Ratio(achievement.progress, achievement.target, achievement.progress > 0), 0, 23);
    // 3 of 10 reads "3/10" when the target is shown, otherwise just "3".
    DrawText(achievement.showsTarget ? formatText("%d/%d", achievement.progress, achievement.target)
                                     : std::to_string(achievement.progress),
             fill, {.colour = kPaleText, .scale = 0.7f});
}

void CAchievementPage::drawReward(const Achievement& achievement, const RECTF& row)
{
    const float middle = Centre(row).x;
    DrawPanel({middle + 20, middle + 165, row.top + 19, row.top + 109}, "StaticNormal8");
    DrawText(formatText(kPoints, achievement.points), middle + 40, row.top + 59, kOnBox.Scaled(0.8f));
    // isRewarded is asked first, because a reward that has been taken can go with isReached still
    // being set.
    const int text = achievement.isRewarded ? kRewardTaken : achievement.isReached ? kRewardWaits : kReward;
    DrawText(formatText(text, achievement.reward, GetStringByID(achievement.isGold ? kGold : kMoney)),
             middle + 40, row.top + 34, kOnBox.Scaled(0.7f));
}

// A light runs around it once, then its icon flashes.
void CAchievementPage::drawHighlight(const RECTF& row)
{
    // Called for each drawing of the row while it is highlighted; as long as the light runs,
    // nothing more happens.
    if (m_shine.PlayOnce(CentredIn(row, row.Width(), row.Width() / 4)))
        return;
    // With -1 no row matches any more, so the flash starts just once. The row stays on top until
    // the next sorting puts it into its usual group.
    m_highlighted = -1;
    m_flash.Play("particles_effect/shanshuo.plist", Centre(iconOf(row)));
}
