/*
 * Collects the goods that arrive one at a time and shows them in batches of cards under a title
 * that swings into place. SetGoodsData fills m_pending, Update moves batches from there into
 * m_shown, and the drawing methods read only m_shown. What happens when depends on the time since
 * m_openedAt, so Open has to set that before anything else runs. The draw remembered on opening
 * decides which button and price appear, and drawAgain repeats it.
 */
#include "Classes/screens/tasks/rewardpage2.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/text_tools.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/tasks.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

enum Id : unsigned {
    GROUND = 1000,
    TITLE = 1001,
    CIRCLE = 1002,
    CARD = 1003,
    RAYS = 1004,
    PRICE = 1005,
    DRAW_TEN = 2000,
    DRAW_ONE = 2001,
    CLOSE = 3000,
};

enum Text { kNoMoney = 40743, kNoGold = 40744, kFirstPrice = 163000 };

// Milliseconds. The title swings into its size before the goods come.
constexpr unsigned kTitleAt = 600;
// The title's path lasts 330 ms from kTitleAt, so the goods come just as it ends: 600 + 330 = 930.
constexpr unsigned kGoodsAt = 930;
constexpr unsigned kDrawsAgainAt = 1000;
constexpr unsigned kShownFor = 1000;
constexpr unsigned kFading = 500;

constexpr int kMostShown = 8;
constexpr float kGap = 30;

// Goes in straight lines between the points of the path and stays at 1 after the last. At 50 ms it
// is halfway from 0.85 to 1, thus 0.925; at 165 ms halfway from 1 to 0.935, thus 0.9675.
float titleScale(unsigned time)
{
    constexpr struct {
        unsigned time;
        float scale;
    } kPath[] = {{0, 0.85f}, {100, 1}, {230, 0.935f}, {330, 1}};
    for (size_t i = 1; i < std::size(kPath); ++i) {
        const auto &from = kPath[i - 1], &to = kPath[i];
        if (time < to.time)
            return std::lerp(from.scale, to.scale, Ratio(time - from.time, to.time - from.time));
    }
    return 1;
}

RECTF scaled(const RECTF& rect, float scale)
{
    return CentredIn(rect, rect.Width() * scale, rect.Height() * scale);
}

}  // namespace

void CRewardPage2::Build()
{
    OnClick(CLOSE, kNoSound, [this] { Close(); });
    for (const unsigned id : {DRAW_TEN, DRAW_ONE})
        OnClick(id, kNoSound, [this] {
            // Taps in the first second after opening are dropped.
            if (age() >= kDrawsAgainAt)
                drawAgain();
        });
}

void CRewardPage2::SetGoodsData(const Goods& goods)
{
    // Opening empties m_pending, so it has to come before the goods are added, or the first ones
    // would be lost.
    if (!IsVisible())
        Open();
    // Only goods still waiting are merged: 2 and then 3 of the same key and quality make one card
    // of 5. Goods whose card is already up get a new card in a later batch.
    const auto same = std::ranges::find_if(m_pending, [&](const Goods& each) {
        return std::string_view(each.key) == goods.key && each.quality == goods.quality;
    });
    if (same != m_pending.end())
        same->count += goods.count;
    else
        m_pending.push_back(goods);
}

void CRewardPage2::Open()
{
    m_pending.clear();
    m_shown.clear();
    m_fadesSince.reset();
    const CLuckyDrawPage* draws = GetPage<CLuckyDrawPage>();
    // Without a last draw both buttons stay hidden, and drawPrice draws nothing.
    m_draw = draws ? draws->GetLastDraw() : std::nullopt;
    Show(DRAW_TEN, m_draw && m_draw->isTen);
    Show(DRAW_ONE, m_draw && !m_draw->isTen);
    PlayUiSoundEffect(kOpenSound);
    m_openedAt = GetCurTime();
    BeginPopup();
}

unsigned CRewardPage2::age() const
{
    // Unsigned subtraction stays right even if the millisecond count wraps round between the two
    // readings.
    return GetCurTime() - m_openedAt;
}

// Drawing again

void CRewardPage2::drawAgain()
{
    const CLuckyDrawPage* draws = GetPage<CLuckyDrawPage>();
    if (!m_draw || !draws)
        return Close();
    const bool isMoney = m_draw->kind == DrawKind::Money;
    const bool canPay = (isMoney ? Me().GetMoney() : Me().GetGold()) >= draws->GetPrice(*m_draw);
    // The page stays open when he can pay but the pause does not let him. If he cannot pay, the
    // pause is not asked for at all.
    if (canPay && !HasPausedToPay())
        return;
    Close();
    if (canPay) {
        SetIsLibaoOpen(true);
        PrayReward(static_cast<int>(m_draw->kind), m_draw->isTen);
    } else if (isMoney) {
        TNotify(kNoMoney);
        ShowSource("money");
    } else {
        TNotify(kNoGold);
        offerRecharge();
    }
}

// The first of three gifts that he has not yet had, or the mall.
void CRewardPage2::offerRecharge()
{
    const CPlayer& player = Me();
    if (player.GetVarInt("DW_FIRST_CHARGE") <= 0)
        OpenNewShouChongPage(1);
    else if (player.GetVarInt("DW_BUY_ZHUNXIANGLIBAO") <= 0)
        OpenNewShouChongPage(2);
    else if (player.GetVarInt("PLAYER_ALL_CHARGE_RMB_NUM") > 1999)
        OpenCShoppingMallPage(0);
    else
        OpenNewShouChongPage(3);
}

// Drawing

void CRewardPage2::Update()
{
    const unsigned now = GetCurTime();
    if (age() < kGoodsAt)
        return;
    // A batch fades only when others wait behind it, so the last one stays until the page closes.
    // With ten goods waiting, eight show for a second, fade for half a second and give way to the
    // other two.
    if (!m_shown.empty() && !m_pending.empty() && now - m_shownAt > kShownFor && !m_fadesSince)
        m_fadesSince = now;
    if (m_fadesSince && now - *m_fadesSince >= kFading) {
        m_fadesSince.reset();
        m_shown.clear();
    }
    if (m_shown.empty() && !m_pending.empty()) {
        const auto end = m_pending.begin() + std::min<std::ptrdiff_t>(std::ssize(m_pending), kMostShown);
        // Copy first, then erase: erasing makes the end iterator invalid.
        m_shown.assign(m_pending.begin(), end);
        m_pending.erase(m_pending.begin(), end);
        m_shownAt = now;
    }
}

void CRewardPage2::Draw()
{
    DrawShade();
    // DrawGround subtracts kTitleAt from an unsigned age, which would wrap to a huge number any
    // earlier.
    if (age() >= kTitleAt)
        Page::Draw();
}

void CRewardPage2::DrawGround()
{
    const float scale = titleScale(age() - kTitleAt);
    const RECTF& ground = RectOf(GROUND);
    DrawPicture(CentredIn(ScreenRect(), ground.Width() * scale, ground.Height() * scale), m_ground.Get());
    DrawPicture(scaled(RectOf(TITLE), scale), m_title.Get());
    drawPrice();
    if (age() < kGoodsAt)
        return;
    DrawHalo(RectOf(RAYS), m_rays.Get(), 40);
    DrawPicture(RectOf(CIRCLE), m_circle.Get());
    // Runs from 0 to 255 over the fade; 250 ms give 127. A frame drawn later than kFading would
    // exceed 255, hence the cap below.
    const unsigned faded = m_fadesSince ? (GetCurTime() - *m_fadesSince) * 255 / kFading : 0;
    const RECTF &card = RectOf(CARD), screen = ScreenRect();
    const RECTF middle =
        RectAt((screen.Width() - card.Width()) / 2, 0.45f * screen.Height(), card.Width(), card.Height());
    const auto count = static_cast<int>(m_shown.size());
    for (int i = 0; i < count; ++i)
        drawGoods(m_shown[i], InCentredRow(middle, kGap, i, count), 255 - std::min(faded, 255u));
}

void CRewardPage2::drawGoods(const Goods& goods, const RECTF& card, unsigned alpha) const
{
    const unsigned colour = WithAlpha(kWhite, alpha);
    const TextStyle name = {.colour = WithAlpha(GetGoodNameColorByPinzhi(goods.quality), alpha),
                            .scale = 0.8f,
                            .outline = 0x7F000000};
    const RECTF plate = {card.left - 15, card.right + 15, card.top - 50, card.top - 30 + TextHeight(name)};
    DrawIcon(Grow(card, 15), 2, 13, colour);
    DrawIcon(plate, 0, 189, colour);
    // These have a frame for the highest quality, too.
    constexpr unsigned kFrames[] = {4, 5, 6, 7, 8, 17};
    // A quality outside 1 to 5 takes the plain frame 4, while 5 takes frame 17.
    if (IsFramed(goods, Framed::ByType))
        DrawIcon(card, 15,
                 goods.quality > 0 && goods.quality < std::ssize(kFrames) ? kFrames[goods.quality] : 4,
                 colour);
    DrawGoods(goods, card, {.frame = Framed::Never, .colour = colour});
    DrawText(goods.GetName(), plate, name);
}

void CRewardPage2::drawPrice()
{
    if (!m_draw)
        return;
    const RECTF& rect = RectOf(PRICE);
    const int kind = static_cast<int>(m_draw->kind);
    DrawIcon(rect, 0, m_draw->kind == DrawKind::Money ? 30 : 29);
    // The texts for single draws come first, one for each kind, and those for ten draws follow
    // kDrawKinds further on.
    DrawText(ga::language::GetStringByID(kFirstPrice + (m_draw->isTen ? kDrawKinds : 0) + kind),
             rect.right + 10, rect.top, {.colour = 0xFFCCC3BA, .outline = 0x7F000000});
}
