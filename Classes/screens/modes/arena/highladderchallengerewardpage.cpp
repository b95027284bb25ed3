/*
 * Shows the result of a ladder bout on two cards that slide in from the side and, after a win,
 * change rows. Open starts the clock from which the drawing works out positions and transparency.
 * SetOpponent has to come before SetChangePlayerInfo, which copies the stored occupation and name
 * into the other fighter's card. Touches count once the motion is over; Close then wipes the
 * opponent and the goods and leads back to the ladder page.
 */
#include "Classes/screens/modes/arena/highladderchallengerewardpage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/occupations.h"
#include "Classes/kit/motion.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/ladder.h"
#include "Classes/world/rules/modes/stages.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CHighLadderChallengePage;

namespace {

enum Id {
    BANNER = 1000,
    REWARD_LOST = 2000,
    REWARD_WON = 3000,
    CARD = 3100,
    ICON = 3200,
    PORTRAIT = 3201,
    NAME = 3202,
    RANK = 3203,
    UPPER_ROW = 3300,
    LOWER_ROW = 3400,
    GO_ON = 4000,
};

enum Text { kRankOf = 30814 };

constexpr int kUp = 2, kDown = 3;                              // icons of image set 0
constexpr unsigned kSlide = 300, kPause = 500, kChange = 400;  // ms
constexpr float kTextScale = 1.5f;

// Progress from 0 to 1: 150 of 300 ms gives 0.5, and later times stay at 1. The whole must not be
// 0.
float partOf(unsigned time, unsigned whole)
{
    return std::min(static_cast<float>(time) / static_cast<float>(whole), 1.0f);
}

}  // namespace

void CHighLadderChallengeRewardPage::Build()
{
    constexpr Dress kDress[] = {dress::Shade(0x7F000000)};
    Center();
    Wear(kDress);
    MakeInert({GO_ON});  // any touch goes on
    // The clock is asked at the moment of the tap, so one that comes while the cards still move is
    // ignored.
    OnTapBeside([this] {
        if (isStill())
            Close();
    });
}

// Leaves the cards, m_changesPlaces and the goods as they are: those come from their own setters,
// in calls apart from this one.
void CHighLadderChallengeRewardPage::Open(bool isWon)
{
    GetInterface()->HideAll();
    m_isWon = isWon;
    m_banner.Set(isWon ? "interfacetexture/zhandoushengli.png" : "interfacetexture/shibai.png");
    m_openedAt = ga::time::GetCurTime();
    // Hidden at first; DrawUnder shows it as soon as the cards are still.
    Show(GO_ON, false);
    BeginPopup();
}

void CHighLadderChallengeRewardPage::Close()
{
    ShowWindow(false);
    SetOpponent(0, "");
    // AddRewardGoods appends, so goods left here would turn up again after the next bout.
    ClearRewardGoods();
    if (!GetMainPlayer())
        return;
    OpenPage<CHighLadderChallengePage>();
    GoOn();
}

void CHighLadderChallengeRewardPage::SetOpponent(int occupation, const std::string& name)
{
    m_opponentOccupation = occupation;
    m_opponentName = name;
}

// Adds to the goods already in the row, so several lists pile up until ClearRewardGoods. The
// factor is that of the scene the player is in during the call.
void CHighLadderChallengeRewardPage::AddRewardGoods(const std::string& list)
{
    std::vector<Goods> goods = m_reward.Get();
    for (Goods& reward : ParseGoods(list)) {
        // Multiplied in 64 bits, since 2,000,000,000 times 2 no longer fits an int; the product is
        // then brought back into the range of one.
        reward.count =
            ga::math::saturate<int>(int64_t{reward.count} * GetSceneRewardFactor(GetCurrentSceneID()));
        goods.push_back(reward);
    }
    m_reward.Set(std::move(goods));
}

// Builds both cards in their starting order, the upper one first. After a win the other starts
// above and the two swap. After a defeat nothing moves, and the smaller rank number stands above:
// own 3 against 7 puts the player on top, own 9 against 4 puts him below.
void CHighLadderChallengeRewardPage::SetChangePlayerInfo(bool isWon, int ownRank, int otherRank)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // Taken before StorageVariable below; it decides both how a rank is worded and whether 1 or 2
    // is stored.
    const bool isRanked = player->GetIsLadderFightWinOneTime();
    const auto ranked = [](int rank) { return formatText(kRankOf, rank); };
    const bool isAhead = !isWon && ownRank < otherRank;
    // Before his first result, the lower one has no rank to show, and neither has whom he beats.
    const auto perhaps = [&](int rank) { return isRanked ? ranked(rank) : GetStringByID(kNoLadderRank); };
    Card own = {.occupation = player->GetOcupation(),
                .name = player->GetName(),
                .rank = isWon || isAhead ? ranked(ownRank) : perhaps(ownRank),
                .isOwn = true,
                .arrow = isWon ? kUp : 0};
    Card other = {.occupation = m_opponentOccupation,
                  .name = m_opponentName,
                  .rank = isWon || isAhead ? perhaps(otherRank) : ranked(otherRank),
                  .isOwn = false,
                  .arrow = isWon ? kDown : 0};
    // A win makes isAhead false, so the player then starts in the lower row, from which the change
    // lifts him.
    m_cards =
        isAhead ? std::array{std::move(own), std::move(other)} : std::array{std::move(other), std::move(own)};
    m_changesPlaces = isWon;
    player->StorageVariable("LADDER_FIGHT_WINONETIME", isRanked ? 2 : 1, 0);
}

// Drawing

unsigned CHighLadderChallengeRewardPage::age() const
{
    return ga::time::GetCurTime() - m_openedAt;
}

bool CHighLadderChallengeRewardPage::isStill() const
{
    // With a change of places the motion lasts 300 + 500 + 400 = 1200 ms, without one just the 300
    // of the slide.
    return age() >= (m_changesPlaces ? kSlide + kPause + kChange : kSlide);
}

void CHighLadderChallengeRewardPage::DrawUnder()
{
    DrawPicture(GetRect(), m_ground.Get(), 0xFF304762);
    Show(GO_ON, isStill());
    // Returning before the touch areas are set up is what keeps the page from closing during the
    // motion.
    if (!isStill())
        return;
    const unsigned colour = Pulse{50, 255, 455}.Tint(kPlainText);
    Get<ga::ui::Control>(GO_ON).SetTextColor(colour, colour, colour);
    const auto close = [this] { Close(); };
    Touchable(GetRect(), close);
    Touchable(RectOf(GO_ON), close, Fires::OnTap, kButtonSound);
}

void CHighLadderChallengeRewardPage::DrawOver()
{
    DrawPicture(RectOf(BANNER), m_banner.Get());
    // The layout has a separate cell for each outcome. It gives the height and size of the goods,
    // while the row is centred across the full width of the page.
    const RECTF& cell = RectOf(m_isWon ? REWARD_WON : REWARD_LOST);
    m_reward.Draw(
        CentredIn({GetRect().left, GetRect().right, cell.top, cell.top + cell.Width()}, cell.Width(),
                  cell.Width()),
        {.flow = Flow::Centred,
         .gap = 20,
         .cell = {.count = CountStyle::Times, .countFrom = 2, .countScale = 0.7f, .nameScale = 0.7f},
         .hasTips = false});
    // Upon a change, card 0 goes from row 0 to row 1 and card 1 the other way; otherwise start and
    // goal are the same row.
    const float rows[] = {RectOf(UPPER_ROW).top, RectOf(LOWER_ROW).top};
    for (size_t i = 0; i < m_cards.size(); ++i)
        drawCard(m_cards[i], rows[i], rows[m_changesPlaces ? 1 - i : i]);
}

void CHighLadderChallengeRewardPage::drawCard(const Card& card, float fromRow, float toRow)
{
    const RECTF& frame = RectOf(CARD);
    const float slide = partOf(age(), kSlide);
    // The comparison guards the unsigned subtraction: at 100 ms, 100 - 800 would wrap to a huge
    // number and count as a finished change. At 1000 ms the result is 200 / 400 = 0.5.
    const float change = age() > kSlide + kPause ? partOf(age() - kSlide - kPause, kChange) : 0;
    // The controls of the one laid-out card serve for both, shifted. With frame.left at 200, dx
    // runs from -200 to 0, so the card travels from x 0 to its place.
    const float dx = frame.left * (slide - 1), dy = fromRow + (toRow - fromRow) * change - frame.top;
    const auto place = [&](Id id) { return Moved(RectOf(id), dx, dy); };
    // From 100, faint, to 255, opaque, along with the slide.
    const auto alpha = static_cast<unsigned>(100 + 155 * slide);
    const unsigned white = WithAlpha(kWhite, alpha);

    DrawPanel(place(CARD), "StaticNormal8", 0, white);
    DrawIcon(place(ICON), 5, 21, white);
    if (const tagNewRoleInfo& looks = GetModelInfo(card.occupation); looks.occupation != 0)
        DrawIcon(place(PORTRAIT), static_cast<unsigned>(looks.circleHead.imageSet),
                 static_cast<unsigned>(looks.circleHead.icon), white);
    // Returns where the text ends, which is where the arrow behind the rank begins.
    const auto write = [&](const std::string& text, const RECTF& at, unsigned colour) {
        const TextStyle style = {
            .colour = WithAlpha(colour, alpha), .scale = kTextScale, .outline = WithAlpha(kBlack, alpha)};
        DrawText(text, at.left, at.top, style);
        return at.left + TextWidth(text, style);
    };
    write(card.name, place(NAME), card.isOwn ? 0xFFCC00 : kPlainText);
    const RECTF rank = place(RANK);
    const float end = write(card.rank, rank, card.isOwn ? 0x00FF00 : 0xFF0000);
    const float size = TextHeight({.scale = kTextScale});
    if (card.arrow != 0)
        DrawIcon(RectAt(end, rank.top, size, size), 0, static_cast<unsigned>(card.arrow), white);
}
