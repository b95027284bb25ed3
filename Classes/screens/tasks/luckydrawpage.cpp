/*
 * Runs three draw cards that slide from a front with the featured goods to a back with the buttons
 * for one draw and for ten. Open has Init reset the cards, choose the discount and read the prices
 * from language texts. The controls serve as places: the drawing methods take their rectangles,
 * shift them by the card's offset and set up the touch areas while drawing, and Update moves that
 * offset. A press on a draw button ends in draw, which checks the rest time, the bag and the purse
 * before PrayReward calls the server's script and starts the rest.
 */
#include "Classes/screens/tasks/luckydrawpage.h"

#include <algorithm>
#include <vector>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/clip.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

class CHelpSystemPage;

namespace {

// The first of three, for a card each.
enum Id : unsigned {
    // The kind of the card is added to these, so DRAW_ONE of the third card is 3006 + 2 = 3008.
    // Ids that have a control for each card must stay three apart.
    CLOSE = 1000,
    FRAME = 1001,
    GROUND = 1004,
    HEADER = 1007,
    WINDOW = 1010,
    RING = 1013,  // of the third card alone
    GLOW = 2000,
    LIGHT = 2003,
    FEATURED = 2006,
    PLATE = 2009,
    TURN_BACK = 2012,
    STATUS = 2015,
    PRICE = 2018,
    BACK_TEXT = 2021,
    BACK_PRICE_OF_TEN = 2024,
    BACK_STATUS = 2027,
    BACK_PRICE = 2030,
    LOOK = 2033,
    LOCK = 2036,
    LOCK_TEXT = 2039,
    TURN = 3000,
    DRAW_TEN = 3003,
    DRAW_ONE = 3006,
};
constexpr unsigned kFrontControls[] = {GLOW, LIGHT, FEATURED, PLATE, STATUS, PRICE, LOOK, TURN};
constexpr unsigned kBackControls[] = {TURN_BACK,  BACK_TEXT, BACK_PRICE_OF_TEN, BACK_STATUS,
                                      BACK_PRICE, DRAW_TEN,  DRAW_ONE};

// kPrices is the text of the first card. readPrices adds the kind, which makes 11563 for the
// third.
enum Text {
    kLockedBefore = 10391,
    kLockedBehind = 10392,
    kDrawFree = 10659,
    kIsResting = 11550,
    kFeatured = 11560,  // its goods, "a@b@c"
    kPrices = 11561,    // "gold$100@gold$900", for each card
    kBagIsFull = 11570,
    kNoMoney = 11578,
    kTurn = 11594,
    kTurnForFree = 11600,
    kDrawTen = 11601,
    kDrawOne = 11602,
    kNoneLeft = 11606,
    kMoneyWait = 11607,
    kGoldWait = 11608,
    kMoneyFree = 11609,
    kGoldFree = 11610,
    kFreeLabel = 11612,
    kNotOpen = 30665,
};

struct Look {
    int header;
    unsigned headerColour;
    unsigned headerFoot;
    int text;
    int lockedText;
    int lockedFree;
    unsigned plate;
    unsigned coin;
    unsigned lockIcon;
    unsigned lockColour;
    unsigned lockFoot;
};
// Indexed by DrawKind, so the rows must keep its order, as m_cards must.
constexpr Look kLooks[kDrawKinds] = {
    {11603, 0xFFD6C7B0, 0xFFBC7529, 11615, 0, 0, 27, 30, 0, 0, 0},
    {11604, 0xFFFEEBA8, 0xFFD47C25, 11616, 11593, 11592, 28, 29, 14, 0xFFF7C2EC, 0xFFE023FB},
    {11618, 0xFFFEEBA8, 0xFFD47C25, 11619, 11589, 11590, 28, 29, 15, 0xFFFBDFDE, 0xFFFF3632},
};
constexpr int kLockedWait = 11591;

// The activities that lower the price in gold, and what is left of it. The first one counts.
constexpr struct {
    int activity;
    // What remains to be paid: 90 turns 900 gold into 810. drawFront finds the badge by this
    // number, so two rows must not share one.
    int percent;
    unsigned badge;
} kDiscounts[] = {{20060, 90, 74}, {20070, 80, 73}, {20080, 70, 72}};

constexpr float kSlide = 65;  // a frame
constexpr unsigned kLockedColour = 0xFF606060;

const Look& lookOf(DrawKind kind)
{
    return kLooks[static_cast<int>(kind)];
}

// The control of a card.
unsigned of(DrawKind kind, unsigned first)
{
    return first + static_cast<unsigned>(kind);
}

unsigned now()
{
    return GetServerClock().calendar();
}

}  // namespace

void PrayReward(int kind, int isTen)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    player->ExcuteScriptFunction("s_prayreward", kind, isTen, 0);
    // The rest begins with the request and not with its answer, which keeps quick presses from
    // sending several draws.
    CallPage(&CLuckyDrawPage::SetUpCoolingTime);
}

void CLuckyDrawPage::Build()
{
    Center();
    static constexpr Dress kDress[] = {dress::Shade(0xD0000000)};
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    // The page itself draws and moves them.
    for (unsigned id = GLOW; id < DRAW_ONE + kDrawKinds; ++id) {
        // Leaves out the gap between the two blocks of ids, so this covers 2000 to 2041 and 3000
        // to 3008.
        if (id < LOCK_TEXT + kDrawKinds || id >= TURN)
            MakeInert({id});
    }
    for (const Card& card : m_cards)
        SetControlsType(card);
}

void CLuckyDrawPage::Open(bool isFromHelp)
{
    // Heard even if a check below keeps the page from opening.
    PlayUiSoundEffect(kOpenSound);
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (player->GetVarInt("function_choujiang") < 1) {
        TNotify(kNotOpen);
        return;
    }
    if (!Init())
        return;
    // Set after the checks, so that a refused opening doesn't change where closing leads.
    m_isFromHelp = isFromHelp;
    BeginPopup();
}

void CLuckyDrawPage::Close()
{
    Page::Close();
    // The exchange clears the flag, so that one visit from the help leads back there once.
    if (GetMainPlayer() && std::exchange(m_isFromHelp, false))
        OpenPage<CHelpSystemPage>();
}

bool CLuckyDrawPage::Init()
{
    if (!GetGoodsTable())
        return false;
    const auto* discount =
        std::ranges::find_if(kDiscounts, [](const auto& each) { return IsActivityEnabled(each.activity); });
    // The order of the table decides, not the lowest price: with 20060 and 20080 both running, 90
    // percent remain to be paid.
    m_discount = discount == std::end(kDiscounts) ? 100 : discount->percent;

    std::vector<std::string> featured;
    ga::resource::stringtok(featured, GetStringByID(kFeatured), "@");
    for (Card& card : m_cards) {
        // Back to the front side, with offset and prices at 0. The featured goods are kept in case
        // the text has fewer entries than there are cards.
        card = {.kind = card.kind, .featured = card.featured};
        if (const auto place = static_cast<size_t>(card.kind); place < featured.size())
            card.featured = Goods(featured[place]);
        readPrices(card);
        SetControlsType(card);
    }
    // A rest left from an earlier visit doesn't hold up this one.
    m_rest.Stop();
    // The waits for free draws are reckoned by the server's clock.
    SendSynServerTime();
    return true;
}

void CLuckyDrawPage::readPrices(Card& card) const
{
    std::vector<std::string> prices;
    ga::resource::stringtok(prices, GetStringByID(kPrices + static_cast<int>(card.kind)), "@");
    // Without exactly two entries the prices stay as they are, which is 0 after the reset in Init.
    if (prices.size() != 2)
        return;
    // The activities lower the prices in gold alone.
    const int percent = card.kind == DrawKind::Money ? 100 : m_discount;
    const auto read = [percent](const std::string& price) -> unsigned {
        std::vector<std::string> parts;
        ga::resource::stringtok(parts, price, "$");
        // Takes the number behind the "$". Text that is no number and negative amounts give 0. The
        // 64 bits leave room for the multiplication: 30000000 * 90 would not fit into an int.
        const int64_t full = parts.size() == 2 ? std::max(std::atoi(parts[1].c_str()), 0) : 0;
        // Fractions are dropped: 105 at 90 percent costs 94.
        return static_cast<unsigned>(full * percent / 100);
    };
    card.price = read(prices[0]);
    card.priceOfTen = read(prices[1]);
}

unsigned CLuckyDrawPage::GetPrice(const LuckyDraw& draw) const
{
    const Card& card = m_cards[static_cast<int>(draw.kind)];
    return draw.isTen ? card.priceOfTen : card.price;
}

bool CLuckyDrawPage::isOpen(const Card& card)
{
    return IsDrawOpen(Me(), card.kind);
}

bool CLuckyDrawPage::isFree(const Card& card)
{
    // Exactly 0, since a negative wait means that no free draws are left, as statusOf shows for
    // money.
    return GetFreeDrawWait(Me(), card.kind, now()) == 0;
}

// The cards

void CLuckyDrawPage::SetControlsType(const Card& card)
{
    // A turning card has both sides in view and so shows both lists.
    for (const unsigned id : kFrontControls)
        Show(of(card.kind, id), card.face != Face::Back);
    for (const unsigned id : kBackControls)
        Show(of(card.kind, id), card.face != Face::Front);
}

void CLuckyDrawPage::turn(Card& card, bool toBack)
{
    // Turns only from rest on the opposite side, so a second press during the slide does nothing.
    if (card.face != (toBack ? Face::Front : Face::Back))
        return;
    if (toBack)
        m_seal.Restart();
    card.turnsToBack = toBack;
    card.face = Face::Turning;
    SetControlsType(card);
}

void CLuckyDrawPage::Update()
{
    const float step = Travelled(ga::time::GetTimeElapse(), kSlide);
    for (Card& card : m_cards) {
        if (card.face != Face::Turning)
            continue;
        const float height = RectOf(of(card.kind, FRAME)).Height();
        // The offset runs from 0, the front, to the height of the frame, the back. With a height
        // of 400 and steps of 65 it goes 65, 130 and so on to 390, and then stops at 400.
        card.offset = std::clamp(card.offset + (card.turnsToBack ? step : -step), 0.0f, height);
        // The clamp yields the limit itself, so comparing floats for equality works here.
        if (card.offset == (card.turnsToBack ? height : 0)) {
            card.face = card.turnsToBack ? Face::Back : Face::Front;
            SetControlsType(card);
        }
    }
}

void CLuckyDrawPage::showGoods(const Card& card)
{
    if (card.face == Face::Front)
        ShowGoodsTip(card.featured.key);
}

void CLuckyDrawPage::draw(const LuckyDraw& draw)
{
    const CPlayer& player = Me();
    const bool isMoney = draw.kind == DrawKind::Money;
    // A free draw is a single one. Ten are paid for in full even while one would be free.
    const bool isForNothing = !draw.isTen && isFree(m_cards[static_cast<int>(draw.kind)]);
    const auto lacks = [&] { isMoney ? TNoastL(kNoMoney) : OfferGold(); };
    if (m_rest.GetSeconds() > 0) {
        TNoastL(kIsResting);
    } else if (player.GetBagsEmptyPosNum() < (draw.isTen ? 10 : 1)) {
        // Ten draws need ten empty places in the bag.
        TNoastL(kBagIsFull);
    } else if (MayPay(isMoney ? player.GetMoney() : player.GetGold(), isForNothing ? 0 : GetPrice(draw),
                      lacks)) {
        m_lastDraw = draw;
        // Set before the request goes out, so that the mark is already there when the answer
        // comes.
        SetIsLibaoOpen(true);
        // The price is only checked here and not sent: the script gets the kind and whether it is
        // ten.
        PrayReward(static_cast<int>(draw.kind), draw.isTen);
    }
}

void CLuckyDrawPage::OnTouchBt(int id)
{
    const auto control = static_cast<unsigned>(id);
    // Guides can call this at any time, so it can't rely on the page being visible.
    if (!IsVisible() || !GetControl(control))
        return;
    for (Card& card : m_cards) {
        // turn and showGoods check the face themselves, so a press that doesn't suit the side in
        // view has no effect.
        if (control == of(card.kind, TURN))
            turn(card, true);
        else if (control == of(card.kind, TURN_BACK))
            turn(card, false);
        else if (control == of(card.kind, FEATURED))
            showGoods(card);
        else if (control == of(card.kind, DRAW_ONE))
            draw({card.kind, false});
        else if (control == of(card.kind, DRAW_TEN))
            draw({card.kind, true});
    }
}

// Drawing

void CLuckyDrawPage::DrawOver()
{
    for (Card& card : m_cards) {
        const unsigned colour = GetGoodNameColorByPinzhi(card.featured.quality);
        DrawPanel(RectOf(of(card.kind, FRAME)), "StaticNormal", 17, isOpen(card) ? colour : kWhite);
        DrawPicture(RectOf(of(card.kind, GROUND)), m_ground.Get(), colour, !isOpen(card));
        drawCard(card);
        if (!isOpen(card))
            drawLock(card);
    }
}

void CLuckyDrawPage::drawCard(Card& card)
{
    // Has to live until the end of the method, so that whatever slides out of the window is cut
    // off.
    const Clip clip(RectOf(of(card.kind, WINDOW)));
    drawHeader(card, card.offset);
    // Front and back each have a header, one frame height apart. With a height of 400 and an
    // offset of 130 they are shifted by 130 and -270, so one follows the other through the window.
    drawHeader(card, card.offset - RectOf(of(card.kind, FRAME)).Height());
    if (card.face != Face::Back)
        drawFront(card);
    if (card.face != Face::Front)
        drawBack(card);
}

void CLuckyDrawPage::drawHeader(const Card& card, float shift)
{
    const Look& look = lookOf(card.kind);
    const RECTF rect = Moved(RectOf(of(card.kind, HEADER)), 0, shift);
    DrawPanel(rect, "StaticNormal5", 0, isOpen(card) ? kWhite : kLockedColour);
    if (isOpen(card))
        DrawText(look.header, rect,
                 {.colour = look.headerColour, .outline = kBlack, .foot = look.headerFoot});
    else
        DrawText(look.header, rect, {.colour = kLockedColour, .outline = kBlack});
}

std::string CLuckyDrawPage::statusOf(const Card& card)
{
    // Above 0 is the time still to wait, 0 means free now, and below 0 the free draws in money are
    // used up.
    const int wait = GetFreeDrawWait(Me(), card.kind, now());
    std::string time;
    if (wait > 0)
        ChangeUint2TimeStr(wait, time);
    if (card.kind == DrawKind::Money) {
        // The player's variable counts the free draws he has used, so this is what remains of
        // them.
        const int left = GetFreeLuckyMaxTime() - Me().GetVarInt("DW_FREE_MONEY_PRAY_NUM");
        if (wait < 0)
            return GetStringByID(kNoneLeft);
        return wait > 0 ? formatText(kMoneyWait, time, left) : formatText(kMoneyFree, left);
    }
    if (wait > 0)
        return formatText(isOpen(card) ? kGoldWait : kLockedWait, time);
    return GetStringByID(isOpen(card) ? kGoldFree : lookOf(card.kind).lockedFree);
}

void CLuckyDrawPage::drawPrice(const Card& card, const RECTF& rect, unsigned price)
{
    DrawRun({{.icon = static_cast<int>(lookOf(card.kind).coin)}, {.text = std::to_string(price)}}, rect,
            {.colour = isOpen(card) ? kPlainText : kLockedColour});
}

void CLuckyDrawPage::drawFront(Card& card)
{
    const Look& look = lookOf(card.kind);
    const bool isLocked = !isOpen(card), isAtRest = card.face == Face::Front;
    // Everything on the front goes through this, so that it slides as one piece.
    const auto at = [&](unsigned id) { return Moved(RectOf(of(card.kind, id)), 0, card.offset); };

    DrawPicture(at(GLOW), m_glow.Get(), 0x14FFFFFF, isLocked);
    DrawPicture(at(LIGHT), m_light.Get(), kWhite, isLocked);
    if (card.kind == DrawKind::BigGold)
        DrawHalo(Moved(RectOf(RING), 0, card.offset), m_ring.Get(), isLocked ? 0 : 30);

    const RECTF goods = at(FEATURED);
    DrawGoods(card.featured, goods, {.frame = Framed::ByType, .count = CountStyle::None, .gray = isLocked});
    // The money card gets no badge, as its price is never lowered.
    if (card.kind != DrawKind::Money) {
        for (const auto& discount : kDiscounts) {
            // Without a discount m_discount is 100, which matches no row.
            if (discount.percent == m_discount)
                DrawIcon(RectAt(goods.left, goods.bottom - 50, 90, 50), 25, discount.badge);
        }
    }
    // The reference is to an element of m_cards, which lives as long as the page, so the handlers
    // may keep it.
    const auto lookUp = [this, &card] { showGoods(card); };
    if (isAtRest && !isLocked)
        Touchable(goods, lookUp, Fires::OnTap, kButtonSound);
    // Touchable comes last in the condition, so a turning or locked card sets up no touch area and
    // its icon keeps its size.
    const bool isHeld = isAtRest && !isLocked && Touchable(at(LOOK), lookUp, Fires::OnTap, kButtonSound);
    DrawIcon(Grow(at(LOOK), isHeld ? 5 : 0), 0, 41);

    DrawIcon(at(PLATE), 24, look.plate, isLocked ? 0x7FFFFFFF : kWhite, isLocked);
    DrawText(isLocked ? look.lockedText : look.text, at(PLATE), {.colour = kWhite, .outline = kBlack});
    DrawText(statusOf(card), at(STATUS), {.colour = kWhite, .outline = kBlack, .hasTags = true});
    if (isFree(card))
        DrawText(kFreeLabel, at(PRICE), {.colour = isLocked ? kLockedColour : kPlainText});
    else
        drawPrice(card, at(PRICE), card.price);

    const char* caption = GetStringByID(isFree(card) ? kTurnForFree : kTurn);
    constexpr ButtonLook kTurnButton = {.style = "ButtonNormal", .grow = 0, .offText = kLockedColour};
    // During the slide the button is just a picture, so it can't be pressed while it moves.
    if (isAtRest)
        ButtonIf(!isLocked, at(TURN), kTurnButton, caption, [this, &card] { turn(card, true); });
    else
        DrawButton(at(TURN), kPlainButton, ButtonState::Normal, caption);
}

void CLuckyDrawPage::drawBack(Card& card)
{
    constexpr ButtonLook kTenButton = {.style = "ButtonNormal4", .grow = 0};
    const bool isAtRest = card.face == Face::Back;
    // The back lies one frame height behind the front: -400 at the start of a turn with a height
    // of 400, and 0 when it has arrived.
    const float shift = card.offset - RectOf(of(card.kind, FRAME)).Height();
    const auto at = [&](unsigned id) { return Moved(RectOf(of(card.kind, id)), 0, shift); };
    // The handler copies kind and isTen, because isTen is a parameter and is gone when this call
    // returns.
    const auto drawOption = [&](const RECTF& rect, const ButtonLook& look, int caption, bool isTen) {
        if (isAtRest)
            Button(rect, look, GetStringByID(caption), [this, kind = card.kind, isTen] {
                draw({kind, isTen});
            });
        else
            DrawButton(rect, look, ButtonState::Normal, GetStringByID(caption));
    };

    const RECTF back = at(TURN_BACK);
    m_seal.Draw(Centre(back).x - 39.5f, Centre(back).y - 36, 1.1f);
    if (isAtRest)
        Touchable(
            back, [this, &card] { turn(card, false); }, Fires::OnTap, kButtonSound);
    DrawText(lookOf(card.kind).text, at(BACK_TEXT), {.colour = kWhite, .outline = kBlack});
    drawPrice(card, at(BACK_PRICE_OF_TEN), card.priceOfTen);
    drawOption(at(DRAW_TEN), kTenButton, kDrawTen, true);
    DrawText(statusOf(card), at(BACK_STATUS), {.colour = kWhite, .outline = kBlack, .hasTags = true});
    // Only the single draw can be free. The price of ten above is drawn in either case.
    if (isFree(card))
        DrawText(kFreeLabel, at(BACK_PRICE));
    else
        drawPrice(card, at(BACK_PRICE), card.price);
    drawOption(at(DRAW_ONE), kPlainButton, isFree(card) ? kDrawFree : kDrawOne, false);
}

void CLuckyDrawPage::drawLock(const Card& card)
{
    const Look& look = lookOf(card.kind);
    // Uses the places as they are, without the card's offset, and is drawn after the card so that
    // it lies on top.
    DrawIcon(RectOf(of(card.kind, LOCK)), 17, look.lockIcon);
    DrawRun({{.text = GetStringByID(kLockedBefore)},
             {.imageSet = 5, .icon = 4, .scale = 1.5f},
             {.text = GetStringByID(kLockedBehind)}},
            RectOf(of(card.kind, LOCK_TEXT)),
            {.colour = look.lockColour, .scale = 1.1f, .align = Align::Left, .foot = look.lockFoot});
}
