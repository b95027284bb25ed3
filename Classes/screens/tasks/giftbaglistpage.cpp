/*
 * Shows gifts by page and chapter, and lets the player take them, go where they are earned, or buy
 * and renew the month card. Open fetches the pages, and each choice fills what lies below it:
 * FreshShowChapter lists the chapters of m_page, FreshShowGift the gifts of m_chapter.
 * FreshGiftCanGet then works out what can be taken, sorts the rows and marks the chapters.
 * Pressing a button doesn't change a row by itself; its state is worked out anew when
 * FreshGiftCanGet runs again.
 */
#include "Classes/screens/tasks/giftbaglistpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/net/records/daily.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/month_card.h"
#include "Classes/world/shared_scripts.h"
#include "ga/console/console.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"

class CGameActivityNotice;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    FIRST_TAB = 1000,
    SECOND_TAB = 1001,
    EMBLEM = 1002,
    TITLE = 1003,
    HELP = 1004,
    PANEL = 2000,
    CHAPTER = 2300,
    SECOND_CHAPTER = 2301,
    GIFT = 3000,
    ORNAMENT = 3001,
    NAME = 3002,
    DESCRIPTION = 3003,
    PROGRESS = 3004,
    NUMBERS = 3005,
    REWARD = 3006,
    SECOND_REWARD = 3007,
    TAKE = 3008,
    SECOND_GIFT = 3100,
    GIFTS = 4000,
    CHAPTERS = 4100,
    NOTICES = 5000,
    PURSE = 6000,
    CLOSE = 10000,
};

enum Text {
    kTitle = 15012,
    kTake = 30132,
    kRenew = 30676,
    kBuy = 30678,
    kTaken = 30803,
    kFirstNumbers = 30804,  // while it can't be taken, can be, and was
    kGo = 32074,
    kMapGate = 32075,
    kMapIsClosed = 32076,
    kHelp = 160019,
};

constexpr Dress kDress[] = {dress::Frame(PANEL, "StaticNormal"), dress::Frame(CHAPTERS, "StaticNormal"),
                            dress::Icon(EMBLEM, 14, 1)};

constexpr ButtonLook kTakeButton = {.icon = 108,
                                    .heldIcon = 53,
                                    .offIcon = 85,
                                    .grow = 3,
                                    .text = {.colour = kGoldText},
                                    .heldText = 0xFFFFBA36,
                                    .offText = 0xFF6D696D};
constexpr TextStyle kLine = {.align = Align::Left, .level = Level::Lower};

// Of the table of the world map.
bool isMapOpen(const CPlayer& player, const zConfigTable& maps, int map)
{
    // A map with a task is judged by that alone, and its level isn't looked at. Without one, a map
    // with OPEN_BY_LEVEL 30 is open from level 30 on.
    if (const int task = maps.cellToInt32(map, "OPEN_BY_TASKID")) {
        const int state = player.GetTaskState(task);
        return state == taskItem::kAccepted || state == taskItem::kFinished || state == taskItem::kHandedIn;
    }
    return player.GetRoleLevel() >= maps.cellToInt32(map, "OPEN_BY_LEVEL");
}

// The NPC who leads to a map. Tables hold such names as GBK, unless they are in UTF-8 as the texts are.
std::string gateOf(int map)
{
    // The name is looked up as it is first. If the table doesn't know it, or there is no table, it
    // is converted to GBK, and should that fail the unconverted name is returned.
    const std::string name = formatText(kMapGate, map);
    char gbk[256];
    unsigned room = sizeof gbk;
    const zConfigTable* npcs = GetMname2indexTable();
    const bool isKnown = npcs && npcs->row(name);
    return !isKnown && ga::language::utf8_to_gbk(name.c_str(), gbk, &room) ? gbk : name;
}

}  // namespace

void CGiftBagListPage::Build()
{
    Furnish({.title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE),
             .titleStyle = kPageTitle});
    Wear(kDress);
    SetTapReach(49);
    OnClick(NOTICES, [this] {
        Close();
        OpenPage<CGameActivityNotice>();
    });
    const auto place = [this](KineticList& list, unsigned area, unsigned first, unsigned second) {
        list.Place(area, first,
                   {.pitch = RectOf(first).top - RectOf(second).top,
                    .rowsInSight = ListShape::kToTheEdge,
                    .swing = kNoSwing});
    };
    place(m_chapters, CHAPTERS, CHAPTER, SECOND_CHAPTER);
    place(m_gifts, GIFTS, GIFT, SECOND_GIFT);
}

void CGiftBagListPage::Open(int page, int chapter)
{
    if (!GetMainPlayer() || !GetTitleTable())
        return;
    PlayUiSoundEffect(kOpenSound);
    m_pages = GiftBagDataMgr::GetInstance()->GetPageGiftList(true);
    // A trip to a map that nobody has asked about is forgotten when the page opens again.
    m_sentFrom = -1;
    m_page = 0;
    // The old chapters must go before FreshShowGift, which ends in markChapters. That looks up
    // each listed chapter in page m_page, now 0, and would fail on those of the last showing.
    m_chapters.Clear();
    FreshShowGift(0);
    // The first page is shown before the wanted one, so a page number that doesn't exist leaves
    // the first in place.
    if (!m_pages.empty())
        FreshShowChapter(m_pages.begin()->first);
    if (page > 0)
        FreshShowChapter(page);
    // Comes after the page, since a chapter is looked up only in m_page. One that isn't there
    // leaves the list of gifts empty.
    if (chapter > 0)
        FreshShowGift(chapter);
    BeginPopup();
}

// What is chosen

void CGiftBagListPage::FreshShowChapter(int page)
{
    const auto found = m_pages.find(page);
    if (found == m_pages.end())
        return;
    // Set before the chapters are filled in, for both FreshShowGift and markChapters look up the
    // page by it.
    m_page = page;
    m_chapters.Clear();
    for (const auto& [id, chapter] : found->second.chapters)
        m_chapters.Add({id, chapter.name});
    m_chapters.Reset();
    // A page without chapters passes 0, which still clears the gifts of the page before.
    FreshShowGift(m_chapters.empty() ? 0 : m_chapters[0].id);
}

void CGiftBagListPage::FreshShowGift(int chapter)
{
    m_chapter = chapter;
    m_gifts.Clear();
    if (const auto page = m_pages.find(m_page); page != m_pages.end()) {
        if (const auto found = page->second.chapters.find(chapter); found != page->second.chapters.end()) {
            // Only the gift is filled in here; its state and texts follow in FreshGiftCanGet.
            for (const auto& [id, gift] : found->second.gifts)
                m_gifts.Add({.gift = gift});
        }
    }
    FreshGiftCanGet(0);
    m_gifts.Reset();
}

// What can be taken comes first, and what was taken last.
void CGiftBagListPage::FreshGiftCanGet(int row)
{
    std::vector<Row> rows(m_gifts.begin(), m_gifts.end());
    for (Row& shown : rows) {
        // Row 0 stands for all gifts. Any other number renews just the gift with that row, while
        // the others keep the state they had.
        if (row == 0 || shown.gift.row == row)
            shown = makeRow(shown.gift);
    }
    std::ranges::sort(rows, {}, [](const Row& shown) {
        // Being used up counts before being takeable. If gift 1 is used up, gift 3 not yet earned
        // and gift 5 ready, the order is 5, 3, 1; within a group the lower id comes first.
        return std::pair(shown.state.isUsedUp ? 2 : shown.state.canTake ? 0 : 1, shown.gift.id);
    });
    m_gifts.Set(std::move(rows), [](const Row& shown) { return shown.gift.row; });
    markChapters();
}

CGiftBagListPage::Row CGiftBagListPage::makeRow(const GiftBag& gift)
{
    const CPlayer* player = GetMainPlayer();
    // Without a player there is no state to ask for, so the row has the gift alone.
    if (!player)
        return {.gift = gift};
    Row row{.gift = gift, .state = GetGiftState(gift, *player), .description = gift.description};
    // While the card is held, its own description takes the place of the one from the table.
    if (gift.chapter == GiftBag::kMonthCard) {
        if (const MonthCard card = GetMonthCard(*player); card.isHeld)
            row.description = card.Describe();
    }
    // The three texts follow one another: 30804 while the gift can't be taken, 30805 when it can,
    // 30806 when it is used up.
    const int text = kFirstNumbers + (row.state.isUsedUp ? 2 : row.state.canTake ? 1 : 0);
    // Here the times left are shown, not those used: with 3 at most and 1 taken, the numbers are 2
    // and 3. Times go before progress if a gift has both.
    if (gift.showsTimes)
        row.progress = formatText(text, gift.mostTimes - row.state.times, gift.mostTimes);
    else if (gift.showsProgress)
        row.progress = formatText(text, row.state.progress, row.state.target);
    return row;
}

void CGiftBagListPage::markChapters()
{
    const CPlayer* player = GetMainPlayer();
    for (ChapterRow& chapter : m_chapters) {
        // Goes through all gifts of each chapter and not just the listed ones, so that the other
        // chapters get their marks too. Every listed chapter must belong to m_page, or at would
        // fail.
        chapter.hasGiftToTake =
            player && std::ranges::any_of(m_pages.at(m_page).chapters.at(chapter.id).gifts, [&](auto& entry) {
                const GiftState state = GetGiftState(entry.second, *player);
                return state.canTake && !state.isUsedUp;
            });
    }
}

bool CGiftBagListPage::GetIsHaveCanGet() const
{
    const CPlayer* player = GetMainPlayer();
    // False while the page itself is on show.
    return !IsVisible() && player && HasGiftToTake(*player);
}

int CGiftBagListPage::TakeDifficulty()
{
    // The answer can be had once, for reading it sets m_sentFrom back to -1. After a trip from the
    // easy chapter it is 0, and without a trip -1.
    const int chapter = std::exchange(m_sentFrom, -1);
    return chapter < 0 ? -1 : chapter - GiftBag::kEasyMap;
}

// For guides

RECTF CGiftBagListPage::tabOf(int place)
{
    // The first two tabs of the layout give the step for all others. With left edges at 100 and
    // 220, the tab at place 2 begins at 340.
    const RECTF &first = RectOf(FIRST_TAB), &second = RectOf(SECOND_TAB);
    return Moved(first, static_cast<float>(place) * (second.left - first.left),
                 static_cast<float>(place) * (second.top - first.top));
}

RECTF CGiftBagListPage::GetPageRectfByID(unsigned page)
{
    const auto found = m_pages.find(static_cast<int>(page));
    // Counts the pages in the order of m_pages, as drawTabs does, so the rect fits the tab that is
    // drawn. An unknown page gives an empty rect.
    return found == m_pages.end() ? RECTF() : tabOf(static_cast<int>(std::distance(m_pages.begin(), found)));
}

RECTF CGiftBagListPage::GetChapterRectfByID(unsigned chapter)
{
    const auto found = std::ranges::find(m_chapters, static_cast<int>(chapter), &ChapterRow::id);
    if (found == m_chapters.end())
        return {};
    const RECTF place = m_chapters.GetCell(static_cast<int>(found - m_chapters.begin())).rect;
    // A chapter scrolled out of sight gives an empty rect, just like an unknown one.
    return m_chapters.IsInSight(place) ? place : RECTF();
}

RECTF CGiftBagListPage::GetGiftBtRectfByID(unsigned row)
{
    const auto found =
        std::ranges::find_if(m_gifts, [&](const Row& shown) { return std::cmp_equal(shown.gift.row, row); });
    if (found == m_gifts.end())
        return {};
    const ListCell cell = m_gifts.GetCell(static_cast<int>(found - m_gifts.begin()));
    // The whole row decides whether it is in sight, though only the place of its button is
    // returned.
    return m_gifts.IsInSight(cell.rect) ? cell[TAKE] : RECTF();
}

// Drawing

void CGiftBagListPage::DrawUnder()
{
    drawTabs();
    m_chapters.Draw(
        [this](const ChapterRow& chapter, const ListCell& cell) { drawChapter(chapter, cell.rect); });
    m_gifts.Draw([this](const Row& row, const ListCell& cell) { drawGift(row, cell); });
}

void CGiftBagListPage::drawTabs()
{
    for (int place = 0; const auto& [id, page] : m_pages) {
        const RECTF tab = tabOf(place++);
        const bool isChosen = id == m_page;
        // The chosen tab takes no touch, as pressing it would build its lists anew and go back to
        // the first chapter.
        if (!isChosen)
            Touchable(
                tab, [this, id] { FreshShowChapter(id); }, Fires::OnPress, kButtonSound);
        DrawIcon(tab, 0, isChosen ? 130 : 131);
        DrawText(page.name, Moved(tab, 0, -5), {.colour = isChosen ? kGoldText : 0xFFFFFEF0, .scale = 1.2f});
    }
}

void CGiftBagListPage::drawChapter(const ChapterRow& chapter, const RECTF& rect)
{
    const bool isChosen = chapter.id == m_chapter;
    // The chosen chapter takes no touch either, so its gifts keep their scroll position.
    if (!isChosen)
        Touchable(
            rect, [this, id = chapter.id] { FreshShowGift(id); }, Fires::OnTap, kButtonSound);
    DrawIcon(rect, 0, isChosen ? 110 : 109);
    DrawText(chapter.name, rect, {.colour = isChosen ? 0xFFFFBA36 : 0xFFFFFEF0, .scale = 1.1f});
    if (chapter.hasGiftToTake)
        m_marks[chapter.id].Draw(rect);
}

void CGiftBagListPage::drawGift(const Row& row, const ListCell& cell)
{
    DrawPanel(cell.rect, "StaticNormal", 16);
    DrawIcon(cell[ORNAMENT], 14, 16);
    DrawText(row.gift.name, cell[NAME], kLine.Coloured(kBlueText));
    TextStyle description = kLine.Coloured(0xFFCCC3BA).Scaled(0.7f);
    description.hasTags = true;
    DrawText(row.description, cell[DESCRIPTION], description);
    // Without a title the numbers aren't drawn, even if makeRow has written some.
    if (!row.gift.progressTitle.empty()) {
        const TextStyle title = kLine.Scaled(0.8f);
        RECTF numbers = cell[NUMBERS];
        // The numbers begin where the title ends: with the title at 200 and 90 wide, they start at
        // 290.
        numbers.left = cell[PROGRESS].left + TextWidth(row.gift.progressTitle, title);
        DrawText(row.gift.progressTitle, cell[PROGRESS], title);
        DrawText(row.progress, numbers, title.Coloured(0xFFCCC3BA));
    }
    const float gap = RectOf(SECOND_REWARD).left - RectOf(REWARD).right;
    DrawGoodsRow(*this, row.gift.goods, cell[REWARD],
                 {.gap = gap,
                  .cell = {.count = CountStyle::Times,
                           .countScale = 0.7f,
                           .countColour = 0xFFCCC3BA,
                           .countMargin = {0, 2}}});
    if (row.gift.chapter == GiftBag::kMonthCard)
        drawCardButton(row.gift, row.state, cell[TAKE]);
    else
        drawButton(row.gift, row.state, cell[TAKE]);
}

void CGiftBagListPage::drawButton(const GiftBag& gift, const GiftState& state, const RECTF& rect)
{
    // The first case that holds decides, so the ways to earn a gift are offered only while it can
    // neither be taken nor is used up.
    if (state.canTake) {
        // The row number is copied into the action, which then needs neither the gift nor its
        // place in the list; sorting may change both.
        Button(rect, kTakeButton, GetStringByID(kTake), [row = gift.row] {
            Cmd::tagGetGift request;
            request.gift = row;
            SendMsgToServer(request);
            ga::console::OutputEx(14, "MSG_CG_GET_GIFT\n");
        });
    } else if (state.isUsedUp) {
        DrawButton(rect, kTakeButton, ButtonState::Off, GetStringByID(kTaken));
    } else if (gift.chapter == GiftBag::kEasyMap || gift.chapter == GiftBag::kHardMap) {
        // In the two map chapters the id of a gift is also that of the map to go to.
        Button(rect, kTakeButton, GetStringByID(kGo), [this, map = gift.id] { goToMap(map); });
    } else if (gift.chapter == GiftBag::kLadder) {
        Button(rect, kTakeButton, GetStringByID(kGo),
               [] { CallPage(&CExerciseBrowsePage::TianTi, 0, true); });
    } else {
        DrawButton(rect, kTakeButton, ButtonState::Off, GetStringByID(kTake));
    }
}

void CGiftBagListPage::drawCardButton(const GiftBag& gift, const GiftState& state, const RECTF& rect)
{
    // For the card both flags together mean that today's button is off, and canTake alone that
    // there is a reward to take. Without canTake, isUsedUp chooses between renewing and buying.
    if (state.canTake && state.isUsedUp)
        return DrawButton(rect, kTakeButton, ButtonState::Off, GetStringByID(kTaken));
    if (state.canTake)
        return Button(rect, kTakeButton, GetStringByID(kTake), [] { TakeMonthCardReward(); });
    const bool isNew = !state.isUsedUp;
    // The function's name is copied, since the action may run after the row has been replaced.
    Button(rect, kTakeButton, GetStringByID(isNew ? kBuy : kRenew),
           [this, isNew, function = gift.touchFunction] {
               RunGuide(function.c_str());
               if (isNew)
                   CallPage(&CShoppingMallPage::SetGuidePending);
               Close();
           });
}

// Through the gate of the stages, whose map then shows the chapter's difficulty.
void CGiftBagListPage::goToMap(int map)
{
    const zConfigTable* maps = GetMapInWorldMapInfoTable();
    if (!maps)
        return;
    // A map without a picture path is treated as closed, whatever its task or level says.
    if (!*maps->cell(map, "MAPPICPATH") || !isMapOpen(Me(), *maps, map))
        return TNoastL(kMapIsClosed);
    Me().AutoGotoNpc(gateOf(map));
    // Read before the page closes. Only the two map chapters lead here, so whatever isn't the easy
    // one is the hard one.
    const int chapter = m_chapter == GiftBag::kEasyMap ? GiftBag::kEasyMap : GiftBag::kHardMap;
    Close();
    // Noted after Close, and kept until TakeDifficulty reads it or the next Open sets it back to
    // -1.
    m_sentFrom = chapter;
}
