/*
 * Offers the fallen player his life for gold while a countdown runs, and makes him leave when it
 * ends. Open fixes the price and starts the countdown, Update counts whole seconds, and DrawUnder
 * paints both buttons and takes their taps. A purchase closes the page, but it opens again, with a
 * new price and countdown, if he still has no health once the awaited hearing is over.
 */
#include "Classes/screens/hud/relivepage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/hud/leaving.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::math::saturate;
using ga::time::GetCurTime;

namespace {

enum Id {
    BANNER = 1000,
    PICTURE = 1001,
    EMBLEM = 1002,
    TITLE = 2000,
    COUNTDOWN = 2002,
    LEAVE = 3000,
    RELIVE = 3001,
    GOLD_ICON = 4000,
};

enum Text {
    kLacksGold = 10506,
    kTitle = 27450,
    kSecondsLeft = 27452,
    kBeforeGold = 27454,
    kAfterGold = 27455
};

constexpr Dress kDress[] = {
    dress::Icon(BANNER, 11, 10),
    dress::Icon(EMBLEM, 0, 82),
    dress::Picture(PICTURE, "interfacetexture/bj_7.png"),
};

constexpr int kSeconds = 30;
constexpr int kReliveSound = 16;
constexpr int kForGold = 3;
constexpr const char* kTimesBought = "lg_reliveNum";

uint32_t priceFor(const CPlayer& player)
{
    const zConfigTable* costs = GetReliveCostTable();
    if (!costs)
        return 0;
    const auto cell = [&](const char* column) -> uint64_t {
        return costs->cellToUInt32(GetCurrentSceneID(), column);
    };
    const auto bought = static_cast<uint32_t>(player.GetVarInt(kTimesBought));
    // The sum is made in 64 bits, so it can't wrap before the cap applies, and the capped result
    // fits 32 bits again. With basegold 10, addgold 5, maxgold 20 and three lives bought, 25
    // becomes 20.
    return static_cast<uint32_t>(std::min(cell("basegold") + cell("addgold") * bought, cell("maxgold")));
}

}  // namespace

void CRelivePage::Build()
{
    Wear(kDress);
}

void CRelivePage::Open()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    constexpr unsigned kTitleColour = 0xFFB56A0A;
    auto& title = Get<ga::ui::Control>(TITLE);
    title.SetTextColor(kTitleColour, kTitleColour, title.GetShadowColor());
    title.SetTextScale(0.8f);
    title.SetWindowText(ga::language::GetStringByID(kTitle));
    m_price = priceFor(*player);
    m_secondsLeft = kSeconds;
    m_countedAt = GetCurTime();
    BeginPopup();
}

void CRelivePage::Update()
{
    if (!IsLinkUp())
        m_countedAt = GetCurTime();  // he couldn't buy his life meanwhile
    const auto passed = static_cast<int>((GetCurTime() - m_countedAt) / 1000);
    if (passed == 0)
        return;
    m_countedAt = GetCurTime();
    m_secondsLeft -= passed;
    // Zero is still shown for a second: at one second per step he leaves on the 31st. Resetting to
    // 0 keeps a negative number off the screen, and a further second calls LeaveAndWait again if
    // the page is still being updated.
    if (m_secondsLeft < 0) {
        m_secondsLeft = 0;
        LeaveAndWait();
    }
}

void CRelivePage::relive()
{
    if (GetRoleState().m_awaited.isAwaited(Awaited::kSceneEntry))
        return;  // he is on his way home
    CPlayer& player = Me();
    // m_price is the one taken in Open, so he is charged what the button shows.
    if (player.GetGold() < m_price)
        return TNotify3(formatText(kLacksGold, m_price - player.GetGold()).c_str());
    player.Relive(kForGold, saturate<int>(m_price), kForGold);
    // priceFor reads this count, so it raises the price of the next life. The sum is widened
    // first, so that the largest int stays where it is instead of overflowing.
    player.StorageVariable(kTimesBought, saturate<int>(int64_t{player.GetVarInt(kTimesBought)} + 1), 1);
    Close();
    // The flag is ignored: his health alone decides. The callback holds this page, which must
    // therefore outlive the wait.
    GetRoleState().m_awaited.add(Awaited::kHearing, [this](bool) {
        if (const CPlayer* fallen = GetMainPlayer(); fallen && fallen->GetHP() == 0)
            Open();
    });
}

void CRelivePage::DrawUnder()
{
    DrawText(formatText(kSecondsLeft, m_secondsLeft), RectOf(COUNTDOWN), {.colour = kWhite, .hasTags = true});

    const auto drawButton = [](const RECTF& rect, bool isHeld) {
        DrawPanel(isHeld ? Grow(rect, 5, 3) : rect, "StaticNormal3", 3);
    };
    const RECTF& button = RectOf(RELIVE);
    drawButton(RectOf(LEAVE), Touchable(RectOf(LEAVE), AskToLeaveAndWait));
    drawButton(button, Touchable(
                           button, [this] { relive(); }, Fires::OnTap, kReliveSound));

    // The price stands in the middle; the coin and the rest follow it.
    constexpr TextStyle kCaption = {.colour = 0xFFFFF1A6, .align = Align::Left};
    const std::string price = formatText(kBeforeGold, m_price);
    const RECTF text = CentredIn(button, TextWidth(price), button.Height());
    // As high as the text, so that the coin is centred on its line. With text from 100 to 160 and
    // a coin 20 wide, the coin spans 161 to 181 and the rest begins at 182.
    const RECTF coin = CentredIn(RectAt(text.right + 1, text.top, RectOf(GOLD_ICON).Width(), text.Height()),
                                 RectOf(GOLD_ICON).Width(), RectOf(GOLD_ICON).Height());
    DrawText(price, text, kCaption);
    DrawIcon(coin, 0, 29);
    DrawText(kAfterGold, Moved(text, coin.right + 1 - text.left, 0), kCaption);
}
