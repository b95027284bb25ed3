/*
 * A purchase here runs in two halves that share only m_paid. Open reads the prices and the
 * sprite's further steps, then choose derives the pieces and the level or star reached from a
 * count, and the slider and the button for the most go through choose too. buy pays, closes the
 * page and keeps a copy of the order. When the goods have come, BuyAndFeedSprite or
 * BuyAndUpStarSprite takes that copy, once, and sends the training.
 */
#include "Classes/screens/sprites/spritemetrailbuypage.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/sprites.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/random_property.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using Training = Cmd::tagMsgSpriteFeed;

namespace {

enum Id {
    FRAME = 1000,
    PLATE = 2000,
    PANEL = 3000,
    ICON = 3100,
    TRACK_FRAME = 3200,
    TRACK = 3201,
    THUMB = 3202,
    FROM = 3300,
    ARROW = 3301,
    TO = 3302,
    GOLD_LABEL = 3401,
    GOLD = 3402,
    MONEY_LABEL = 3500,
    MONEY = 3501,
    MOST = 4000,
    BUY = 5000,
    CLOSE = 10000,
};

enum Text { kTitle = 31411, kBuyAndFeed = 31414, kBuyAndAddStar = 31415, kLevel = 31416 };

constexpr unsigned kEnough = 0xFFCCC3BA;

// For CBuyWin.
constexpr int kThenFeed = 20, kThenAddStar = 21;

constexpr Dress kDress[] = {
    dress::Shade(),           dress::Frame(FRAME, "StaticNormal13"),    dress::Frame(PANEL, "StaticNormal15"),
    dress::TitlePlate(PLATE), dress::Text(PLATE, kTitle, kDialogTitle), dress::Icon(ARROW, 16, 6),
};

// That a piece gives; 0 for what doesn't serve.
int experienceOf(const std::string& goods)
{
    // Essence is counted one for one, so for stars the pieces bought and the experience gained are
    // the same number.
    if (goods == kSpriteEssence)
        return 1;
    for (const RandomProperty& property : GetRandomProperties(goods, 3))
        if (property.name == "EGP_SPIRIT_EXP")
            return property.low;
    return 0;
}

}  // namespace

void CSpriteMetrailBuyPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
    Enable(GOLD_LABEL, false);
    Enable(MONEY_LABEL, false);
    OnClose(CLOSE);
    OnClick(MOST, [this] { choose(m_most); });
    OnClick(BUY, [this] { buy(); });
}

void CSpriteMetrailBuyPage::Open(int type, E_SPRITE_PAGETYPE tab, const std::string& goods)
{
    // buy sets m_paid and m_answer together, so m_answer holds a value whenever m_paid does. Once
    // the answer is surely over, an order that was never taken no longer blocks the page.
    if (m_paid && !m_answer->isSurelyOver())
        return;  // what he has bought is on its way
    const CPlayer* player = GetMainPlayer();
    const CSpirit* sprite = player ? player->GetSpriteByType(type) : nullptr;
    const zConfigTable *table = GetGoodsTable(), *prices = GetSimpleBuyTable();
    if (!sprite || (tab != SPRITE_PAGE_FEED && tab != SPRITE_PAGE_STARS) || !table || !prices)
        return;
    const bool isForStars = tab == SPRITE_PAGE_STARS;
    m_steps = StepsAhead(*sprite, isForStars ? SpriteGain::Stars : SpriteGain::Levels);
    m_price = prices->cellToInt32(goods, "price");
    m_piecesEach = prices->cellToInt32(goods, "num");
    m_experienceEach = experienceOf(goods);
    // From here on m_steps has a first element and the price, pieces and experience are all above
    // zero, which the divisions and m_steps[0] below rely on.
    if (m_steps.empty() || m_price <= 0 || m_piecesEach <= 0 || m_experienceEach <= 0)
        return;
    m_order = {.sprite = type, .tab = tab, .goods = goods};
    m_goods = GetGoodsInfo(goods);
    m_moneyEach = table->cellToInt32(goods, "useneedmoney");
    m_from = isForStars ? sprite->m_star : sprite->m_level;
    // Experience of one purchase: 10 pieces of 5 each make 50. It is widened before multiplying so
    // that large table values can't overflow an int.
    const int64_t each = int64_t{m_piecesEach} * m_experienceEach;
    m_most = MostPurchases(m_steps, each, player->GetGold() / m_price / m_piecesEach);
    // Starts with what the very next level or star takes. choose reads m_order, m_from, m_most and
    // m_moneyEach, so this has to come after they are set.
    choose(PurchasesFor(m_steps[0], each));
    SetText(BUY, ga::language::GetStringByID(isForStars ? kBuyAndAddStar : kBuyAndFeed));
    BeginPopup();
}

// The one place where the count changes, so that pieces, money label and reached step stay in
// agreement. Any int may be passed, as it is brought into 1 to m_most; m_most itself must be at
// least 1, since std::clamp needs ordered bounds.
void CSpriteMetrailBuyPage::choose(int count)
{
    m_count = std::clamp(count, 1, m_most);
    m_order.pieces = ga::math::saturate<int>(int64_t{m_count} * m_piecesEach);
    // moneyCost() reads m_order.pieces, so the label can be decided only after the line above.
    // Goods that cost no money to feed show no money row.
    Show(MONEY_LABEL, moneyCost() > 0);
    m_to = m_from + StepsReached(m_steps, int64_t{m_order.pieces} * m_experienceEach);
}

void CSpriteMetrailBuyPage::buy()
{
    // Handed to MayPay for the case that the gold doesn't suffice: the page gives way to the
    // places where gold comes from.
    const auto lacks = [this] {
        Close();
        ShowSource("gold");
    };
    if (!MayPay(Me().GetGold(), cost(), lacks))
        return;
    Close();
    // A copy, because m_order belongs to the page and is overwritten by the next successful Open,
    // while this one must last until the goods arrive.
    m_paid = m_order;
    // The order names pieces, not purchases: 3 purchases of 10 go out as the goods' name followed
    // by ":30". The second argument tells which use is to follow.
    Me().BuyGoodsMore(formatText("%s:%d", m_order.goods, m_order.pieces),
                      m_order.tab == SPRITE_PAGE_STARS ? kThenAddStar : kThenFeed);
    m_answer = AwaitAnswers();
}

// When the goods have arrived

std::optional<CSpriteMetrailBuyPage::Order> CSpriteMetrailBuyPage::takePaid(E_SPRITE_PAGETYPE tab)
{
    // An order for the other tab is left where it is. A matching one is emptied out as it is
    // returned, so a second call gets nothing and can't train twice.
    return m_paid && m_paid->tab == tab ? std::exchange(m_paid, std::nullopt) : std::nullopt;
}

void CSpriteMetrailBuyPage::BuyAndFeedSprite()
{
    const std::optional<Order> paid = takePaid(SPRITE_PAGE_FEED);
    const CPlayer* player = GetMainPlayer();
    if (!paid || !player || !GetGoodsTable())
        return;
    // Worked out again from the paid order, as moneyCost() speaks of whatever the page was last
    // opened for.
    const int64_t money = int64_t{GetGoodsTable()->cellToInt32(paid->goods, "useneedmoney")} * paid->pieces;
    // The goods are bought by now; without the money to feed them no training is sent.
    if (player->GetMoney() < money)
        return ShowSource("money");
    const SpriteGoods food = {paid->goods, paid->pieces};
    SendSpriteTraining(Training::kFeed, paid->sprite, {&food, 1});
}

void CSpriteMetrailBuyPage::BuyAndUpStarSprite()
{
    // Essence is passed as an amount with an empty list of goods, and unlike food it isn't checked
    // against the player's money.
    if (const std::optional<Order> paid = takePaid(SPRITE_PAGE_STARS))
        SendSpriteTraining(Training::kAddStar, paid->sprite, {}, paid->pieces);
}

// Drawing

void CSpriteMetrailBuyPage::DrawGround()
{
    DrawIcon(RectOf(ICON), m_goods.imageSet, m_goods.icon);
    m_slider.Draw(std::min(Ratio(m_count, m_most), 1.0f));
    drawSteps(FROM, m_from);
    drawSteps(TO, m_to);
    drawCost(GOLD, cost(), Me().GetGold() < cost() ? 0xFFDF0000 : kEnough);
    if (moneyCost() > 0)
        drawCost(MONEY, moneyCost(), Me().GetMoney() < moneyCost() ? 0xFFFF0000 : kEnough);
}

void CSpriteMetrailBuyPage::drawSteps(unsigned place, int reached)
{
    const RECTF& rect = RectOf(place);
    if (m_order.tab == SPRITE_PAGE_FEED)
        return DrawText(formatText(kLevel, reached), rect, {.colour = kEnough, .scale = 0.9f});
    constexpr float kGap = 2;
    const float size = rect.Height();
    // m_steps has one entry for each star still to come, so a sprite with 3 stars and 2 steps
    // ahead gets a row of 5. Both rows use this same limit and differ only in how many stars are
    // reached.
    const int limit = m_from + static_cast<int>(m_steps.size());
    DrawStars(InCentredRow(CentredIn(rect, size, size), kGap, 0, limit), size + kGap, reached, limit);
}

void CSpriteMetrailBuyPage::drawCost(unsigned place, int64_t amount, unsigned colour)
{
    DrawText(std::to_string(amount), RectOf(place), {.colour = colour, .scale = 0.9f, .align = Align::Left});
}

// The slider

void CSpriteMetrailBuyPage::Slider::Draw(float part)
{
    MarkAsDrawn();
    const RECTF &track = GetOwner().RectOf(TRACK), &thumb = GetOwner().RectOf(THUMB);
    DrawIcon(GetOwner().RectOf(TRACK_FRAME), 3, 12);
    RECTF bar = track;
    // The thumb's own width is taken off the way. With a track of 200 and a thumb of 20, half way
    // gives a bar of 90, and the full bar ends at 180.
    bar.right = track.left + (track.Width() - thumb.Width()) * part;
    DrawIcon(bar, 3, 18);
    DrawIcon(RectAt(bar.right - 5, thumb.top, thumb.Width(), thumb.Height()), 3, 10);
}

bool CSpriteMetrailBuyPage::Slider::Press(const platform::Touch& touch)
{
    if (!PtInRectF(&GetOwner().RectOf(TRACK), touch.current))
        return false;
    // A press on the track moves the thumb there at once, by the same reckoning as a drag.
    Drag(touch);
    return true;
}

void CSpriteMetrailBuyPage::Slider::Drag(const platform::Touch& touch)
{
    // The cast holds because the page creates this piece as its own member, with itself as owner.
    auto& page = static_cast<CSpriteMetrailBuyPage&>(GetOwner());
    const RECTF& track = page.RectOf(TRACK);
    // At least 1, so that a track no wider than its thumb can't lead to a division by zero.
    const float way = std::max(track.Width() - page.RectOf(THUMB).Width(), 1.0f);
    // The reverse of Draw: with a way of 180 and at most 10 purchases, a finger 90 from the left
    // chooses 5. A finger beyond either end gives a number out of range, which choose brings back.
    page.choose(
        ga::math::saturate<int>((touch.current.x - track.left) / way * static_cast<float>(page.m_most)));
}
