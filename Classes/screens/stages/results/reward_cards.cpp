/*
 * Lets the player turn one card in each of two rows, the first free and the second for a price.
 * SetCards brings the contents, Open lays the cards face down at home, and Deal starts the slide
 * that must end before a card can be picked. A pick turns one card at once, and Update uncovers
 * the rest of its row later. What he wins is settled beforehand: the card he picks shows the won
 * goods, wherever it lies. Drawing follows from the times kept in each card.
 */
#include "Classes/screens/stages/results/reward_cards.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/kit/questions.h"
#include "Classes/net/records/fight.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/send_request.h"
#include "Classes/world/shared_scripts.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id { CARDS = 10000, FREE_PICKS = 30002, PAID_PICKS = 30004 };

enum Text { kFreePicks = 20280, kPaidPicks = 20281, kPicksLeft = 20282, kCaveNote = 20310, kNoMoney = 38038 };

constexpr int kPickSound = 18;
constexpr int kDealSteps = 17;
// Distance per step for each column: after 17 steps the outer cards have gone 306 to either side
// and the inner ones 102.
constexpr float kDealMoves[] = {-18, -6, 6, 18};
constexpr float kHalfTurn = 10;         // frames
constexpr unsigned kRevealDelay = 800;  // ms

Goods goodsOf(const Cmd::tagCardSet::Card& card)
{
    // A count too large for an int stops at its maximum instead of turning negative.
    return Goods(Cmd::text(card.name), ga::math::saturate<int>(uint32_t{card.count}));
}

}  // namespace

void RewardCards::Build()
{
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            const unsigned control = CARDS + static_cast<unsigned>(kColumns * row + column);
            // Taken before any card moves, since spread reckons each position from home.
            m_cards[row][column].home = m_page.RectOf(control);
            m_page.OnClick(control, kNoSound, [this, row, column] { pick(row, column); });
        }
    }
}

void RewardCards::SetCards(const Cmd::tagCardSet& cards)
{
    m_priceKind = cards.priceKind;
    m_price = ga::math::saturate<int>(uint32_t{cards.price});
    for (int row = 0; row < kRows; ++row) {
        // The lists are filled by appending, so without this the cards of an earlier fight would
        // remain in front.
        m_rows[row].others.clear();
        for (const auto& card : row == 0 ? cards.first : cards.second) {
            if (!card.isOther)
                m_rows[row].won = goodsOf(card);
            else if (m_rows[row].others.size() < kColumns - 1)
                m_rows[row].others.push_back(goodsOf(card));
        }
    }
}

void RewardCards::Open()
{
    // Without a time of dealing, spread puts every card at home and disables it until Deal is
    // called.
    m_dealtAt.reset();
    for (int row = 0; row < kRows; ++row)
        turnBack(row);
    spread();
    m_glow.Restart();
}

void RewardCards::Deal()
{
    m_dealtAt = GetCurTime();
}

bool RewardCards::isDealt() const
{
    return m_dealtAt && Travelled(GetCurTime() - *m_dealtAt, 1) >= kDealSteps;
}

// Sets positions afresh from the time passed, in whole steps and no further than the last, so a
// slow frame can't push the cards too far.
void RewardCards::spread()
{
    const float steps =
        m_dealtAt ? std::min(std::floor(Travelled(GetCurTime() - *m_dealtAt, 1)), float{kDealSteps}) : 0;
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            const RECTF& home = m_cards[row][column].home;
            auto& control =
                m_page.Get<ga::ui::Control>(CARDS + static_cast<unsigned>(kColumns * row + column));
            control.MoveTo(static_cast<int>(home.left + kDealMoves[column] * steps),
                           static_cast<int>(home.top));
            // The paid row opens only after the free one has been used.
            control.Enable(isDealt() && (row == 0 || m_rows[0].isPicked));
        }
    }
}

void RewardCards::Update()
{
    spread();
    if (isDealt())
        showGuide();
    // Both rows share the time of the latest pick. If the second is picked 500 ms after the first,
    // the others of both rows appear 1300 ms after the first pick.
    if (GetCurTime() - m_pickedAt < kRevealDelay)
        return;
    for (int row = 0; row < kRows; ++row) {
        // Clearing the flag here gives the cards their time once; set anew in each frame, it would
        // hold the fade at its start.
        if (!std::exchange(m_rows[row].awaitsReveal, false))
            continue;
        for (Card& card : m_cards[row]) {
            if (!card.turnedAt)
                card.revealedAt = GetCurTime();
        }
    }
}

// Once in each of the first two stages, for a player who has not seen both.
void RewardCards::showGuide()
{
    constexpr const char* kGuides[] = {"guide_opencards1001scene", "guide_opencards1002scene"};
    const int stage = GetCurrentSceneID() - 1001;
    // The range is tested before the flag is touched, so the index is always 0 or 1. The flag is
    // used up by the first call in a stage, even if the guide then doesn't run.
    if (stage < 0 || stage > 1 || std::exchange(m_hasShownGuide[stage], true))
        return;
    if (Me().GetVarInt("guide_open_cards1001") <= 0 || Me().GetVarInt("guide_open_cards1002") <= 0)
        RunGuide(kGuides[stage]);
}

// Picking

void RewardCards::pick(int row, int column)
{
    if (!isDealt() || m_rows[row].isPicked || (row == 1 && !m_rows[0].isPicked))
        return;
    PlayUiSoundEffect(kPickSound);
    // Comes before anything changes, so that a refusal leaves the cards face down and sends
    // nothing.
    if (row == 1 && !pay())
        return;
    Row& chosen = m_rows[row];
    chosen.isPicked = chosen.awaitsReveal = true;
    chosen.picked = column;
    // Deals the other goods to the remaining places in order: if column 2 is picked, columns 0, 1
    // and 3 get others 0, 1 and 2. Where they run out, a place gets empty goods.
    size_t next = 0;
    for (int i = 0; i < kColumns; ++i) {
        if (i == column)
            m_cards[row][i].content = chosen.won;
        else
            m_cards[row][i].content = next < chosen.others.size() ? chosen.others[next++] : Goods();
    }
    m_cards[row][column].turnedAt = m_pickedAt = GetCurTime();

    Cmd::tagPickCard request{};
    request.row = row == 0 ? Cmd::tagPickCard::kFirstRow : Cmd::tagPickCard::kSecondRow;
    SendMsgToServer(row == 0 ? Repeatable(request) : request);  // the first row is free
    // The captured amount is what he had when he picked, and this->owned() what he has when the
    // callback runs. If they are equal nothing was paid, so the row is laid face down again for
    // another try.
    if (row == 1)
        GetRoleState().m_awaited.add(Awaited::kHearing, [this, owned = owned()](bool) {
            if (this->owned() == owned)  // the server has never heard of it
                turnBack(1);
        });
}

// Of what the second row costs.
unsigned RewardCards::owned() const
{
    return m_priceKind == Cmd::tagCardSet::kForGold ? Me().GetGold() : Me().GetMoney();
}

// He may pick again.
void RewardCards::turnBack(int row)
{
    m_rows[row].isPicked = m_rows[row].awaitsReveal = false;
    m_rows[row].picked.reset();
    for (Card& card : m_cards[row]) {
        card.turnedAt.reset();
        card.revealedAt.reset();
    }
}

// The server takes the price. Who lacks the money has had his chance; who lacks gold may buy some.
bool RewardCards::pay()
{
    if (m_priceKind == Cmd::tagCardSet::kForGold)
        return MayPayGold(m_price);
    // The comparison from the library is right whatever the signs of the two types, where a plain
    // one could convert a negative number.
    if (m_priceKind != Cmd::tagCardSet::kForMoney || std::cmp_greater_equal(Me().GetMoney(), m_price))
        return HasPausedToPay();
    // Marks the row as used without turning a card, so later taps on it are ignored until turnBack
    // frees it.
    m_rows[1].isPicked = true;
    TNotify(kNoMoney);
    return false;
}

// Drawing

void RewardCards::Draw()
{
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column)
            drawCard(row, column);
    }
    drawPicksLeft();
}

// A picked card is drawn by its turning alone. The others show their back until they are revealed,
// when the face fades in as the back fades out.
void RewardCards::drawCard(int row, int column)
{
    const Card& card = m_cards[row][column];
    const RECTF& rect = m_page.RectOf(CARDS + static_cast<unsigned>(kColumns * row + column));
    if (card.turnedAt)
        return drawTurning(card, row, rect);
    // Grows by 5 a frame, so the fade is complete after 51 frames.
    const float shown = card.revealedAt ? Travelled(GetCurTime() - *card.revealedAt, 5) : 0;
    const auto alpha = static_cast<unsigned>(std::min(shown, 255.0f));
    drawBack(row, rect, 255 - alpha);
    if (row == 1 && !card.revealedAt)
        drawPrice(rect);
    if (alpha == 0)
        return;
    drawFace(card, rect, RectAt(rect.left + 59, rect.top + 27, 83, 83), alpha);
    drawNames(card, rect, alpha);
}

void RewardCards::drawBack(int row, const RECTF& rect, unsigned alpha) const
{
    if (alpha > 0)
        DrawIcon(rect, row == 0 ? 15 : 6, row == 0 ? 2 : 9, WithAlpha(kWhite, alpha));
}

void RewardCards::drawPrice(const RECTF& card) const
{
    DrawText(std::to_string(m_price), card.left + 105, card.top + 12,
             {.colour = 0xFFCCC3BA, .scale = 0.9f, .outline = kBlack});
    DrawIcon(RectAt(card.left + 70, card.top + 10, 28, 33), 0,
             m_priceKind == Cmd::tagCardSet::kForMoney ? 30 : 29);
}

void RewardCards::drawFace(const Card& card, const RECTF& rect, const RECTF& icon, unsigned alpha) const
{
    const unsigned colour = WithAlpha(kWhite, alpha);
    DrawIcon(rect, 15, 3, colour);
    // Quality is held between 0 and 4, which selects icons 4 to 8.
    DrawIcon(icon, 15, static_cast<unsigned>(std::clamp(card.content.quality, 0, 4) + 4), colour);
    // Empty goods leave the card with its frame and nothing in it.
    if (card.content)
        DrawIcon(icon, card.content.imageSet, card.content.icon, colour);
}

// It narrows to its edge, widens again with its face up, and its content rises from it.
void RewardCards::drawTurning(const Card& card, int row, const RECTF& rect)
{
    const float frames = Travelled(GetCurTime() - *card.turnedAt, 1);
    // Rises from 0 to 130 at frame 10 and falls back to 0 at frame 20; at frame 4 it is 52. The
    // cap at half the width below keeps the sides from crossing.
    const float narrowing = std::max(kHalfTurn - std::abs(frames - kHalfTurn), 0.0f) * 13;
    const RECTF place = Grow(rect, -std::min(narrowing, rect.Width() / 2), 0);
    if (frames < kHalfTurn)
        return drawBack(row, place, 255);
    // Half the width of the icon grows by 4 a frame up to 40, so the content opens together with
    // the card.
    const float middle = Centre(rect).x, reach = std::min(frames - kHalfTurn, kHalfTurn) * 4;
    drawFace(card, place, {middle - reach, middle + reach, rect.top + 27, rect.bottom - 28}, 255);
    if (frames < 2 * kHalfTurn)
        return;

    m_glow.Draw({middle - 78, middle + 78, rect.top - 8, rect.bottom + 7});
    drawNames(card, rect, 255);
    // Counts from the end of the turn. The caption loses 2 of its opacity a frame: after 100
    // frames 55 is left, and after 128 it is gone.
    const float rise = frames - 2 * kHalfTurn, alpha = 255 - 2 * rise;
    // Must return before the conversion below, which is undefined for a negative float.
    if (alpha <= 0)
        return;
    const auto fading = static_cast<unsigned>(alpha);
    const TextStyle style = {
        .colour = WithAlpha(0xFFFF00, fading), .scale = 1.3f, .outline = WithAlpha(0, fading)};
    const float y = rect.top + 127 + rise;
    DrawText(formatText("%sX%d", card.content.GetName(), card.content.count),
             RECTF{rect.left, rect.right, y, y + TextHeight(style)}, style);
}

void RewardCards::drawNames(const Card& card, const RECTF& rect, unsigned alpha) const
{
    const TextStyle style = {.colour = WithAlpha(0xCCC3BA, alpha),
                             .scale = 0.9f,
                             .align = Align::Right,
                             .outline = WithAlpha(0, alpha / 2)};
    const float height = TextHeight(style), count = rect.top + height + 5;
    DrawText("X" + std::to_string(card.content.count),
             RECTF{rect.left, rect.right - 65, count, count + height}, style);
    TextStyle centred = style;
    centred.align = Align::Centre;
    DrawText(card.content.GetName(), RECTF{rect.left, rect.right, rect.top + 5, rect.top + 5 + height},
             centred);
}

void RewardCards::drawPicksLeft() const
{
    // Returns where its text ends, so that the note for the cave can follow directly after the
    // paid picks.
    const auto draw = [&](float x, float y, Text text, int row) {
        const std::string caption = GetStringByID(text);
        DrawText(caption, x, y, {.colour = 0xFFFF9A07});
        x += TextWidth(caption);
        // Reads one pick until a card of the row is chosen, and one again after turnBack.
        const std::string left = formatText(kPicksLeft, m_rows[row].picked ? 0 : 1);
        constexpr TextStyle kSmall = {.colour = kWhite, .scale = 0.9f};
        DrawText(left, x, y, kSmall);
        return x + TextWidth(left, kSmall);
    };
    const RECTF &free = m_page.RectOf(FREE_PICKS), &paid = m_page.RectOf(PAID_PICKS);
    draw(free.left + 15, free.top, kFreePicks, 0);
    const float end = draw(paid.left + 15, paid.top - 30, kPaidPicks, 1);
    if (IsSpiderCave(GetCurrentSceneID()))
        DrawText(GetStringByID(kCaveNote), end, paid.top - 30, {.colour = 0xFFCCC3BA, .scale = 0.9f});
}
