/*
 * Shows a row of level cards and, for the chosen one, its goods, cost and power. A derived page
 * calls arrange from its Build and supplies the levels and the cost line. Open refills the cards
 * through fill, which picks one; from then on each change of choice goes through choose, which
 * also swaps the goods, and DrawOver reads the choice anew at each drawing.
 */
#include "Classes/screens/modes/trials/level_picker_page.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/common.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    PANEL = 1000,
    UPPER_PANEL = 1001,
    LOWER_PANEL = 1002,
    CLOSE = 1003,
    BAND = 1004,
    COST = 1009,
    POWER_PLATE = 1014,
    CARDS = 2000,
    CARD_PITCH = 2001,
    CARD = 2002,
    GRADE = 2005,
    OUTPUT = 2006,
    OUTPUT_PITCH = 2007,
    FIRST_OUTPUT = 2008,
    OUTPUT_HEADING = 2009,
    ON_ARROW = 2010,
    BACK_ARROW = 2011,
    PURSE_PLATE = 4008,
    PURSE = 4009,
};

enum Text { kExpTip = 10345, kBeforeGrades = 11239, kIsLocked = 11579, kGoodsHeading = 41044 };

constexpr int kCardsInSight = 3, kGoodsInSight = 8;

constexpr Dress kDress[] = {
    dress::TitleBand(BAND),
    dress::Frame(PANEL, "GroupBoxNormal"),
    dress::Frame(UPPER_PANEL, "StaticNormal3"),
    dress::Frame(LOWER_PANEL, "StaticNormal5"),
};

constexpr TextStyle kTitle = {.colour = 0xFFF1CB9D, .scale = 1.5f, .outline = kBlack, .foot = 0xFFA02318};

// The opening level itself is enough: a level that opens at 30 is open to a role of level 30.
bool isOpen(const ModeLevel& level)
{
    return Me().GetRoleLevel() >= level.openLevel;
}

}  // namespace

void LevelPickerPage::arrange(unsigned title, unsigned titleText)
{
    Furnish({.title = title,
             .titleText = titleText,
             .close = CLOSE,
             .purse = PurseBoxes(PURSE),
             .titleStyle = kTitle});
    Wear(kDress);
    // The purse's icon comes from the derived page's look, so it can't be part of the constant
    // array above.
    Wear(std::array{dress::Icon(PURSE_PLATE, 16, m_look.purseIcon)});
    m_cards.Place(CARDS, CARD,
                  {.axis = Axis::Right, .pitch = RectOf(CARD_PITCH).Width(), .rowsInSight = kCardsInSight});
    m_cards.OnTap([this](int place) {
        // A tap on a locked card does nothing, not even a sound.
        if (!isOpen(m_cards[place].level))
            return;
        PlayUiSoundEffect(kButtonSound);
        choose(place);
    });
    m_goods.Place(OUTPUT, FIRST_OUTPUT,
                  {.axis = Axis::Right, .pitch = RectOf(OUTPUT_PITCH).Width(), .rowsInSight = kGoodsInSight});
    m_goods.OnTap(kButtonSound, [](const Goods& goods) {
        const std::string key = goods.key;
        ShowGoodsTip(key, -1, key == "exp" ? kExpTip : 0);
    });
}

void LevelPickerPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    if (!GetMainPlayer() || !GetGoodsTable())
        return;
    fill();
    BeginPopup();
}

void LevelPickerPage::OnHidden()
{
    // The chosen place is left as it is; with no cards getChosen returns null for it, so nothing
    // is read from the emptied list.
    m_cards.Clear();
    m_goods.Clear();
}

// Of those that he can choose the last one is chosen, up to the first that he can't.
void LevelPickerPage::fill()
{
    std::vector<Card> cards;
    int chosen = 0;
    bool canChoose = true;
    for (const ModeLevel& level : listLevels()) {
        // Once false, this stays false. For a role of level 25 and levels opening at 10, 30 and 20
        // the first is chosen, though the third is open too. If none is open, place 0 is chosen
        // all the same.
        canChoose = canChoose && isOpen(level);
        if (canChoose)
            chosen = static_cast<int>(cards.size());
        cards.push_back({level, PagePicture(*this, level.picture)});
    }
    // The cards must be in the list before choose, which looks up the goods of the chosen level
    // there.
    m_cards.Set(std::move(cards));
    m_cards.Reset();
    choose(chosen);
}

const ModeLevel* LevelPickerPage::getChosen() const
{
    // The pointer leads into the card list, so it must not be kept past the next fill or hiding.
    return m_chosen < std::ssize(m_cards) ? &m_cards[m_chosen].level : nullptr;
}

void LevelPickerPage::choose(int place)
{
    m_chosen = place;
    m_goods.Set(getChosen() ? getChosen()->output : std::vector<Goods>());
    m_goods.Reset();
}

void LevelPickerPage::Update()
{
    Show(BACK_ARROW, m_cards.CanGoBack());
    Show(ON_ARROW, m_cards.CanGoOn());
}

// Drawing

void LevelPickerPage::DrawOver()
{
    if (const ModeLevel* level = getChosen()) {
        drawCost(*level, RectOf(COST));
        // The chosen level may be locked, when even the first card is; then its cost is shown but
        // not its power.
        if (isOpen(*level)) {
            DrawIcon(RectOf(POWER_PLATE), 25, 0);
            DrawDigits(level->power, RectOf(m_look.power), {.step = 1});
        }
    }
    m_cards.Draw([this](Card& card, const ListCell& cell) { drawCard(card, cell); });
    m_cards.DrawArrows(BACK_ARROW, ON_ARROW);
    DrawText(kGoodsHeading, RectOf(OUTPUT_HEADING),
             {.colour = kWhite, .align = Align::Left, .level = Level::Lower});
    m_goods.Draw([](const Goods& goods, const ListCell& cell) {
        DrawGoods(goods, cell.rect, {.frame = Framed::ByType, .count = CountStyle::BigTimes});
    });
}

void LevelPickerPage::drawCard(Card& card, const ListCell& cell)
{
    constexpr TextStyle kLock = {.colour = 0xFF666666, .scale = 1.1f, .outline = kBlack};
    constexpr TextStyle kGrade = {.colour = 0xFFFF6C00, .outline = kBlack};
    auto& [level, picture] = card;
    if (m_look.cardFrame)
        DrawPanel(cell[m_look.cardFrame], "StaticNormal3");
    DrawPicture(Grow(cell.rect, -5), picture.Get(), kWhite, !isOpen(level));
    if (cell.index == m_chosen)
        m_flash.Draw(Grow(cell.rect, 5));
    // A locked card ends here with the level it needs, without badge, name or grade.
    if (!isOpen(level))
        return DrawText(formatText(kIsLocked, level.openLevel), cell[m_look.lock], kLock);
    DrawIcon(cell[m_look.badge], 11, m_look.badgeIcon);
    DrawText(level.name, cell[m_look.name], {.colour = 0xFFE6E6D6, .scale = m_look.nameScale});
    // Grade 1 takes text 11240, and so on; 0 stands for no grade.
    if (level.grade != 0)
        DrawText(kBeforeGrades + level.grade, cell[GRADE], kGrade);
}
