/*
 * Collects the outcomes of a run of draws and shows them in a popup as two rows of five slots,
 * along with the essence they brought together. Each pushed draw is turned at once into a slot
 * with its finished name, icon and colour, so that drawing no longer needs the config table.
 * Opening keeps what is already there, while closing empties it, so the draws have to be pushed
 * after the last close. The button for another ten hands over to the collect page.
 */
#include "Classes/screens/sprites/spritecollecttenresultpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/kit/taps.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    TITLE = 1000,
    FRAME = 2000,
    TOTAL_LABEL = 3000,
    TOTAL_ICON = 3001,
    TOTAL = 3002,
    // The layout holds the parts of one slot only; the other nine are these same controls moved by
    // whole columns and rows.
    FIRST_SLOT = 4000,
    BADGE = 4001,
    NAME = 4002,
    EXPLANATION = 4003,
    ESSENCE = 4004,
    // This and the next one serve only as measures: their distance from the first slot gives the
    // column and row pitch.
    SECOND_SLOT = 4100,
    SECOND_ROW = 4200,
    SECOND_CLOSE = 5000,
    AGAIN = 5100,
    COIN = 5101,
    CLOSE = 10000,
};

enum Text {
    kAgain = 31331,
    kTitle = 31332,
    kTotal = 31334,
    kIsEssence = 31336,
    kIsBetter = 31337,
    // The base of five consecutive ids, one for each quality from 1 to 5.
    kFirstQuality = 31355,
    kTenTimes = 31369,
};

constexpr size_t kSlots = 10;
constexpr int kColumns = 5;
constexpr unsigned kValueColour = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(FRAME, "StaticNormal8").Over(),
    dress::TitlePlate(TITLE).Over(),
    dress::Text(TITLE, kTitle, kDialogTitle).Over(),
    dress::Text(TOTAL_LABEL, kTotal, {.colour = kBlueText, .align = Align::Left}).Over(),
    dress::Icon(TOTAL_ICON, 0, 136).Over(),
};

}  // namespace

void CSpriteCollectTenResultPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE);
    OnClose(SECOND_CLOSE);
    OnClick(AGAIN, kNoSound, [this] {
        // The request goes out first. The page then closes, which also drops the old results,
        // unless the click came too soon; in that case they stay in view.
        GetPage<CSpriteCollectPage>()->OnClickTenCollect();
        if (!CameTooSoonToPay())
            Close();
    });
}

void CSpriteCollectTenResultPage::Open()
{
    BeginPopup();
}

void CSpriteCollectTenResultPage::Close()
{
    // Emptied here and not in Open(), so that draws pushed before the opening are not lost.
    ResetData();
    Page::Close();
}

void CSpriteCollectTenResultPage::ResetData()
{
    m_slots.clear();
    m_essence = 0;
}

void CSpriteCollectTenResultPage::PushCollectResult(const Cmd::tagSpriteLotto::Draw& draw)
{
    const zConfigTable* kinds = GetSpriteBaseData();
    if (!kinds)
        return;
    const bool countsStars = draw.kind == Cmd::tagSpriteLotto::kStarExpAsEssence;
    // Added up in 64 bits and before the slots are counted, so a draw past the tenth still raises
    // the total. With amount 20 and star experience 5, the kind that turns stars into essence adds
    // 25, the others 20.
    m_essence += int64_t{draw.amount} + (countsStars ? draw.starExp : 0);
    if (m_slots.size() == kSlots)
        return;
    // Anything outside 1 to 5 falls back to 1, so the id stays within the quality names: 3 gives
    // 31357, 0 or 9 gives 31355.
    const int quality = draw.character >= 1 && draw.character <= 5 ? draw.character : 1;
    m_slots.push_back({.kind = draw.kind,
                       .essence = countsStars ? draw.starExp : 0,
                       .imageSet = kinds->cellToUInt32(draw.type, "IMAGESET"),
                       .icon = kinds->cellToUInt32(draw.type, "IMAGEID"),
                       .name = std::string(GetStringByID(kFirstQuality + quality - 1)) +
                               GetStringByID(kinds->cellToInt32(draw.type, "NAME")),
                       .colour = GetGoodNameColorByPinzhi(int64_t{draw.colour} - 1)});
}

// Drawing

void CSpriteCollectTenResultPage::DrawOver()
{
    DrawText(std::to_string(m_essence), RectOf(TOTAL), {.colour = kValueColour, .align = Align::Left});
    const std::string price = formatText(kAgain, Me().GetVarInt("SPRITE_LOTTO_TEN_PRICE"));
    // The icon is scaled to the height of its control: a natural height of 40 in a control of 30
    // gives 0.75. The lower limit of 1 keeps a missing height from dividing by zero.
    const RECTF coin = RectOf(COIN), natural = IconIn(coin, 0, 29);
    DrawRun({{price},
             {.icon = 29, .scale = coin.Height() / std::max(natural.Height(), 1.0f)},
             {GetStringByID(kTenTimes)}},
            RectOf(AGAIN), {.colour = 0xFFFFFEF0});

    const RECTF& first = RectOf(FIRST_SLOT);
    // Slot 7 lands in column 2 of row 1, counted from 0.
    const float column = RectOf(SECOND_SLOT).left - first.left, row = RectOf(SECOND_ROW).top - first.top;
    for (int i = 0; i < std::ssize(m_slots); ++i)
        drawSlot(m_slots[i],
                 {column * static_cast<float>(i % kColumns), row * static_cast<float>(i / kColumns)});
}

void CSpriteCollectTenResultPage::drawSlot(const Slot& slot, POINTF shift)
{
    const auto at = [&](unsigned control) { return Moved(RectOf(control), shift.x, shift.y); };
    DrawIcon(at(FIRST_SLOT), 0, 83);
    DrawIcon(at(FIRST_SLOT), slot.imageSet, slot.icon);
    DrawText(slot.name, at(NAME), {.colour = slot.colour, .scale = 0.7f});

    const TextStyle small = {
        .colour = kValueColour, .scale = 0.7f, .align = Align::Left, .level = Level::Upper};
    // Kinds below kEssence get a badge, and a wrapped explanation unless they are new; from
    // kEssence on, a slot says instead that it became essence.
    if (slot.kind < Cmd::tagSpriteLotto::kEssence) {
        DrawIcon(POINTF{at(BADGE).left, at(BADGE).top}, 15, 9, {});
        if (slot.kind == Cmd::tagSpriteLotto::kNew)
            return;
        std::vector<std::string> lines;
        WrapText(GetStringByID(kIsBetter), at(EXPLANATION).Width(), small, lines);
        return DrawLines(lines, at(EXPLANATION), small);
    }
    DrawText(kIsEssence, at(BADGE),
             {.colour = 0xFF80FA0A, .scale = 0.8f, .align = Align::Left, .outline = kBlack});
    // Takes its left edge from the explanation but its height and size from the essence control;
    // the number follows 2 to the right of the icon.
    if (slot.essence > 0) {
        const RECTF &size = at(ESSENCE),
                    place = RectAt(at(EXPLANATION).left, size.top, size.Width(), size.Height());
        DrawIcon(place, 0, 136);
        DrawText(std::to_string(slot.essence), Moved(place, place.Width() + 2, 0),
                 {.colour = 0xFFC9B697, .scale = 0.7f, .align = Align::Left});
    }
}
