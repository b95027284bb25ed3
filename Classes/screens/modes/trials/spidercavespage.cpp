/*
 * Lets the player pick a cave and enter it while he has entries left, and sells him further ones
 * for gold. The base page does the picking and the cards, while this class hands it the list, the
 * widgets' ids and the line of costs. No count is kept here: drawing, going in and buying each ask
 * GetCaveEntries anew. A purchase goes from offerEntry() through the question to buyEntry(), which
 * asks the server by script.
 */
#include "Classes/screens/modes/trials/spidercavespage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    ENTRIES = 1005,
    NOTE = 1006,
    TITLE = 1008,
    GO = 1012,
    MORE_ENTRIES = 1013,
    BADGE = 2003,
    NAME = 2004,
    POWER = 2012,
};

enum Text {
    kTitle = 10631,
    kReallyBuy = 10945,
    kEntriesLeft = 11541,
    kNote = 11542,
    kCantEnter = 22220,
    kCost = 41046,
    kStamina = 41047,
    kNoEntries = 124016,
};

constexpr Dress kDress[] = {
    dress::Icon(TITLE, 14, 14),
    dress::Text(NOTE, kNote, {.colour = kWhite, .scale = 0.9f, .align = Align::Left}),
};

}  // namespace

CSpiderCavesPage::CSpiderCavesPage()
    : LevelPickerPage({.lock = NAME,
                       .name = NAME,
                       .badge = BADGE,
                       .badgeIcon = 20,
                       .nameScale = 0.9f,
                       .power = POWER,
                       .purseIcon = 15})
{
}

void CSpiderCavesPage::Build()
{
    arrange(TITLE, kTitle);
    Wear(kDress);
    OnClick(GO, [this] { go(); });
}

void CSpiderCavesPage::Open()
{
    if (!GetSpiderCavesTable())
        return;
    LevelPickerPage::Open();
    // The fourth in sight, or the third where a layout shows no more.
    const int chosen = getChosenPlace();
    // With place 7 chosen, 4 comes first and 7 fourth; if that is out of sight, 5 comes first and
    // 7 third.
    m_cards.ScrollTo(chosen - 3);
    if (!m_cards.IsInSight(m_cards.GetCell(chosen).rect))
        m_cards.ScrollTo(chosen - 2);
}

void CSpiderCavesPage::go()
{
    const CaveEntries entries = GetCaveEntries(Me());
    const ModeLevel* cave = getChosen();
    // The order matters: a price is offered only once no entry is left, and a cave without a scene
    // is refused before that.
    if (entries.left > 0 && cave && cave->sceneId != 0)
        EnterScene(cave->sceneId);
    else if (entries.left > 0 || !GetVipFunctionTable())
        TNoastL(kCantEnter);
    else if (entries.price)
        offerEntry(*entries.price);
    else
        TNoastL(kNoEntries);
}

void CSpiderCavesPage::offerEntry(int price)
{
    AskToPay(formatText(kReallyBuy, price), price, [this] { buyEntry(); });
}

void CSpiderCavesPage::buyEntry()
{
    CPlayer* player = GetMainPlayer();
    // Asked again, since the price may have changed or gone while the question stood open.
    const auto price = player ? GetCaveEntries(*player).price : std::nullopt;
    if (price && MayPayGold(*price))
        player->ExcuteScriptFunction("s_requestbuyzzdnumber");
}

// Drawing

void CSpiderCavesPage::DrawUnder()
{
    const CaveEntries entries = GetCaveEntries(Me());
    DrawText(formatText(kEntriesLeft, std::max(entries.left, 0)), RectOf(ENTRIES),
             {.colour = kWhite, .align = Align::Left, .hasTags = true});
    if (!entries.price)
        return;
    const RECTF& more = RectOf(MORE_ENTRIES);
    // The price is captured by value, because the tap may come after the local entries are gone.
    const bool isHeld = Touchable(more, [this, price = *entries.price] { offerEntry(price); });
    DrawIcon(Grow(more, isHeld ? 5 : 0), 0, 48);
}

void CSpiderCavesPage::drawCost(const ModeLevel& cave, const RECTF& line)
{
    constexpr TextStyle kStyle = {.colour = kWhite, .align = Align::Left};
    DrawRun({{GetStringByID(kCost)}, {.icon = 31}, {formatText(kStamina, cave.stamina)}},
            RectAt(line.left, line.top, line.Width(), TextHeight(kStyle)), kStyle);
}
