/*
 * Turns gold into money through a small state machine that Update() drives. A press in Idle sends
 * the request and enters Praying. The server's answer is queued in m_rewards, and the flash and
 * the turning coin follow. ShowingResults then moves the queue line by line into the text list
 * before the coin flies off, and rest() leads back to Idle. The money itself comes by a separate
 * request, kTakeMoney, sent at take-off, on opening or closing while some is waiting, or when an
 * answer arrives in Idle.
 */
#include "Classes/screens/shop/praypage.h"

#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/kit/by_layout.h"
#include "Classes/kit/m_utility.h"
#include "Classes/kit/motion.h"
#include "Classes/net/records/shops.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::time::GetCurTime;

namespace {

enum Id {
    CLOSE = 1001,
    TITLE = 1003,
    TITLE_ICON = 1004,
    HALO = 1005,
    FRAME = 1007,
    PRAY_OFTEN = 1008,
    LEFT_TODAY = 1009,
    PICTURE = 2000,
    ALTAR = 2001,
    COIN = 2002,
    CAPTION = 2003,
    MONEY = 2004,
    RULE = 2005,
    GLOW = 2006,
    PRAY = 3000,
    LINES = 4001,
    LINE = 4002,
    LINES_CAPTION = 4003,
    CRIT = 4004,
    INFO = 4005,
    PURSE = 6000,
};

enum Text {
    kMoreWithNextLevel = 27400,
    kTimes = 180266,
    kIsCrit = 180476,
    kCaption = 180507,
    kRule = 180508,
    kPrayFree = 180509,
    kPray = 180510,
    kPrayOften = 180511,
    kPrayOftenAsVip = 180512,
    kLeftToday = 180513,
    kBrought = 180514,
    kBroughtTwice = 180515,
    kNoneLeft = 180516,
    kToVipPage = 180517,
    kNoneLeftForTop = 180526,
    kNoneLeftOnButton = 180527,
    kLinesCaption = 180541,
    kLimitOfLevel = 180547,
    kBroughtOften = 180579,
};

constexpr int kOftenRight = 12;  // its row in the table of VIP rights
constexpr int kTopLevel = 15;    // of those that bring more blessings
constexpr int kResultSound = 54;

constexpr float kFlight = 800;  // units a second that the coin sinks
// Milliseconds: an answer is acted on after more than 200, the wait is given up after more than
// 5000, results come 200 apart, and the flash lasts 400.
constexpr unsigned kLeastWait = 200, kLongestWait = 5000, kResultPause = 200, kFlashLength = 400;

constexpr TextStyle kButtonText = {.colour = 0xFFFFFEF0, .scale = 1.2f};
constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Frame(FRAME, "StaticNormal3"),
    dress::Frame(LEFT_TODAY, "StaticNormal5"),
    dress::Frame(RULE, "StaticNormal8"),
    dress::Icon(PICTURE, 15, 1),
    dress::Icon(ALTAR, 5, 20),
    dress::TitleBand(TITLE),
    dress::Icon(TITLE_ICON, 16, 17),
    dress::Text(CAPTION, kCaption, {.colour = 0xFFCCC3BA}).Over(),
    dress::Text(LINES_CAPTION, kLinesCaption, {.colour = 0xFF919AA7, .scale = 0.7f, .outline = 0xFF2D3D4C})
        .Over(),
};

void send(uint32_t type)
{
    Cmd::tagBless request{};
    request.type = type;
    // What he has taken waits no more.
    SendMsgToServer(type == Cmd::tagBless::kTakeMoney ? Repeatable(request) : request);
}

int vipLevel()
{
    return Me().GetVipLevel();
}

// Without the table nobody has the right.
bool hasOftenRight()
{
    const zConfigTable* rights = GetVipFunctionTable();
    return rights && vipLevel() >= rights->cellToInt32(kOftenRight, "vip_level");
}

// The bag's button in the main bar.
RECTF bag()
{
    return GetPageControlRectf("mainbarpage.xml", 4001);
}

}  // namespace

void OpenQIFUPage(ga::ui::Dialog* parent)
{
    LeadBackTo(parent);
    OpenPage<CPrayPage>();
}

void CPrayPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({TITLE});
    m_purse.Place(PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1));
    m_lines.PlaceLines(LINES, LINE, {.colour = 0xFFCCC3BA, .scale = 0.9f, .level = Level::Lower});
    m_lines.Enable(false);
    // Close() itself does not ask for the money. After a close by another way it stays with the
    // server until the next Open() asks.
    OnClose(CLOSE, kCloseSound, [this] {
        takeWaitingMoney();
        Close();
    });
}

// Without a player it returns before BeginPopup(), so nothing opens. The effects are loaded here
// each time because Close() gives them up.
void CPrayPage::Open()
{
    if (!GetMainPlayer())
        return;
    takeWaitingMoney();
    m_glow.Load("particles_effect/qifu_guang.plist");
    m_blessed.Load("particles_effect/zhanlishan.plist");
    m_blessedTwice.Load("particles_effect/nvshenzhufu.plist");
    m_stars.Load("particles_effect/qifu_xin.plist");
    // These must not play before there is a result. The glow isn't in the list because rest()
    // stops it, which is why rest() comes after the loading.
    for (ga::ui::Effect* effect : {&m_blessed, &m_blessedTwice, &m_stars})
        effect->Stop();
    rest();
    showAllResults();  // of a blessing during which the page was hidden
    m_blessing = GetBlessing();
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
}

// May come in the middle of a blessing. Queued results go to the list at once, and the return to
// Idle lets SetReward() deal with an answer that arrives after the close.
void CPrayPage::Close()
{
    Page::Close();
    showAllResults();  // he finds them here next time
    rest();
    for (ga::ui::Effect* effect : {&m_glow, &m_blessed, &m_blessedTwice, &m_stars})
        *effect = {};
}

// Ends the animation from any state. It leaves m_rewards alone, so whoever breaks off halfway must
// show the queue himself, as Close() does.
void CPrayPage::rest()
{
    m_state = State::Idle;
    m_coin.reset();
    m_flashSince.reset();
    m_glow.Stop();
    m_haloAngle = 0;
}

// The server keeps what a blessing brought until it is asked for.
void CPrayPage::takeWaitingMoney()
{
    if (Me().GetVarInt("DW_CUR_PRAY_MONEY") > 0)
        send(Cmd::tagBless::kTakeMoney);
}

void CPrayPage::ClearShowData()
{
    m_rewards.clear();
    m_lines.Clear();
}

// What the buttons do

void CPrayPage::pray(uint32_t type)
{
    // The state is tested first because canPray() may put a question or a notice before the
    // player.
    if (m_state != State::Idle || !canPray(type))
        return;
    m_state = State::Praying;
    m_since = GetCurTime();
    m_isAnswered = false;
    m_coin.reset();
    // Update() makes the angle grow by multiplying it, so it has to start above zero. From 0 it
    // would stay 0.
    m_haloAngle = 10;
    m_glow.Restart();
    send(type);
}

// Reads the figures anew and then tests in order: blessings left, gold, VIP right. The gold tested
// is the price of the next single blessing for both types: with 3 already paid, that is
// GetBlessingCost(4).
bool CPrayPage::canPray(uint32_t type)
{
    m_blessing = GetBlessing();
    if (m_blessing.GetRemaining() == 0) {
        if (type == Cmd::tagBless::kOnce)
            offerMore();
        return false;
    }
    return MayPayGold(GetBlessingCost(m_blessing.paid + 1)) &&
           (type == Cmd::tagBless::kOnce || VipAllows(kOftenRight));
}

// While the limit is below the cap, the player is asked whether to go to the VIP page. At the cap
// he is told what the next level adds: with limits of 10 and 12 the text says 2. At the top level
// nothing appears.
void CPrayPage::offerMore()
{
    const int level = vipLevel();
    if (m_blessing.limit < m_blessing.cap)
        Ask(kNoneLeft, [] { OpenVipPage(); }, {.yes = kToVipPage});
    else if (level < kTopLevel)
        Tell(
            formatText(kMoreWithNextLevel, level + 1, GetBlessingLimit(level + 1) - GetBlessingLimit(level)));
}

// Unlike offerMore(), this names the whole limit of the next level, not the difference, and has an
// answer for the top level too.
void CPrayPage::explainLimit()
{
    const int level = vipLevel();
    if (level >= kTopLevel)
        Tell(kNoneLeftForTop);
    else
        Ask(formatText(kLimitOfLevel, level, level + 1, GetBlessingLimit(level + 1)), [] { OpenVipPage(); },
            {.yes = kToVipPage});
}

// The answer

void CPrayPage::SetReward(const RecordReader& msg)
{
    using Cmd::tagBless;
    const auto answer = msg.as<tagBless>();
    PlayUiSoundEffect(kResultSound);
    if (answer.type != tagBless::kOnce && answer.type != tagBless::kOften)
        return;
    const bool isOnce = answer.type == tagBless::kOnce;
    // One blessing has one result, whatever count says; otherwise count tells how many follow the
    // header. The list can still be empty, so results[0] is read only after a test.
    const auto results = msg.entries<tagBless::Result>(sizeof answer, isOnce ? 1 : int64_t{answer.count});
    // Chooses the big effect and the CRIT text, for a single blessing only. Among several, a
    // critical one shows in its own line through RewardMoney::isCrit.
    m_isCrit = isOnce && !results.empty() && results[0].isCritical > 0;
    if (!isOnce) {
        m_lines.AddText(formatText(kBroughtOften, results.size()));
        m_lines.SetOffset(m_lines.GetMaxOffset());
    }
    // The record's money is unsigned. Saturating turns anything above 2147483647 into that number
    // instead of a negative one.
    for (const auto& result : results)
        m_rewards.push_back({ga::math::saturate<int>(uint32_t{result.money}), result.isCritical > 0});
    // In Praying the queue waits for Update(). In Idle nothing would empty it, because the page
    // gave up waiting or was closed, so the results are shown and the money is fetched right here.
    if (m_state == State::Praying)
        m_isAnswered = true;
    if (m_state == State::Idle) {  // it waits for this one no more
        showAllResults();
        send(tagBless::kTakeMoney);
    }
}

// The queue must not be empty; both callers test that first.
void CPrayPage::showNextResult()
{
    const RewardMoney reward = m_rewards.front();
    m_rewards.pop_front();
    m_lines.AddText(formatText(reward.isCrit ? kBroughtTwice : kBrought, reward.money));
    m_lines.SetOffset(m_lines.GetMaxOffset());
}

void CPrayPage::showAllResults()
{
    while (!m_rewards.empty())
        showNextResult();
}

// The animation

void CPrayPage::Update()
{
    const auto passed = static_cast<float>(ga::time::GetTimeElapse());
    // Speeds are given per frame at 30 frames a second, so 100 ms count as 3 frames and the motion
    // doesn't depend on the real frame rate.
    const float frames = passed * 0.03f;
    // Stands before the states because the coin is already turning while the flash runs. The end
    // of the flash starts the effects of the result.
    if (m_flashSince && GetCurTime() - *m_flashSince >= kFlashLength) {
        m_flashSince.reset();
        m_glow.Stop();
        (m_isCrit ? m_blessedTwice : m_blessed).Restart();
        m_stars.Restart();
    }
    if (m_state == State::Idle) {
        // Read each frame while idle, so new prices and counts show at once. During a blessing the
        // figures stand still until showResults() reads them at take-off.
        m_blessing = GetBlessing();
    } else if (m_state == State::ShowingResults) {
        showResults(passed / 1000);
    } else if (m_coin) {
        if (!turnCoin(frames))
            startFlight();
    } else {
        // Grows by 5% a frame: after a second, or 30 frames, 10 has become about 43. The remainder
        // is taken by a thousand full turns, which keeps the number bounded without a visible
        // jump.
        m_haloAngle = std::fmod(m_haloAngle * std::pow(1.05f, frames), 360.0f * 1000);
        const unsigned waited = GetCurTime() - m_since;
        // An answer that comes at once still leaves the halo its 200 ms. If none comes, rest()
        // frees the buttons again, and a late answer is handled by the Idle case of SetReward().
        if (m_isAnswered && waited > kLeastWait) {
            m_flashSince = GetCurTime();
            m_coin = Coin{.speed = m_flipSpeed.start};
        } else if (waited > kLongestWait) {
            rest();
        }
    }
}

// False when it has come to rest.
bool CPrayPage::turnCoin(float frames)
{
    // The turn is an inset that runs from 0 to half the width and back. At full width the speed
    // drops by the third value: with 40, 20 and 6 the coin turns at 40, 34, 28 and 22, then rests,
    // as 22 is not above 26.
    const float narrowest = RectOf(COIN).Width() / 2;
    // At least 1 a frame, or a speed of 0 from SetFlipSpeed() would keep the coin turning forever.
    const float step = std::max(m_coin->speed, 1.0f) * frames;
    m_coin->inset = std::clamp(m_coin->inset + (m_coin->isNarrowing ? step : -step), 0.0f, narrowest);
    if (m_coin->isNarrowing) {
        m_coin->isNarrowing = m_coin->inset < narrowest;
        return true;
    }
    if (m_coin->inset > 0)
        return true;
    m_coin->isNarrowing = true;
    const auto& [start, slowest, slowdown] = m_flipSpeed;
    // Without a slowdown the speed would never fall to the slowest, so the coin rests after one
    // turn.
    if (slowdown <= 0 || m_coin->speed <= slowest + slowdown)
        return false;
    m_coin->speed -= slowdown;
    return true;
}

void CPrayPage::startFlight()
{
    m_state = State::ShowingResults;
    // Set back by one pause, so that the first result comes up without waiting.
    m_since = GetCurTime() - kResultPause;
    const RECTF& from = RectOf(COIN);
    const RECTF to = bag();
    // It takes the longer, the higher it starts.
    const float height = from.top - to.top;
    // The sideways speed is chosen so that both distances end together: 400 up and 200 across give
    // 800 and 400 a second, half a second for each. If the bag isn't higher, the velocity stays
    // zero and showResults() ends the flight at once.
    if (height > 0)
        m_coin->velocity = {(to.left - from.left) * kFlight / height, -kFlight};
}

// There is a coin whenever this runs: startFlight() enters the state with one, and rest() ends
// both together. The coin stays in its place until the queue is empty.
void CPrayPage::showResults(float seconds)
{
    if (!m_rewards.empty()) {
        if (GetCurTime() - m_since < kResultPause)
            return;
        showNextResult();
        m_since = GetCurTime();
        return;
    }
    if (!m_coin->isFlying) {
        // Marks the take-off, so that the money is asked for once and not in every frame of the
        // flight.
        m_coin->isFlying = true;
        for (ga::ui::Effect* effect : {&m_blessed, &m_blessedTwice, &m_stars})
            effect->Stop();
        takeWaitingMoney();
        m_blessing = GetBlessing();
    }
    m_coin->moved.x += m_coin->velocity.x * seconds;
    m_coin->moved.y += m_coin->velocity.y * seconds;
    if (m_coin->velocity.y == 0 || RectOf(COIN).top + m_coin->moved.y <= Centre(bag()).y)
        rest();
}

// Drawing

void CPrayPage::Draw()
{
    if (GetVipFunctionTable() && GetBlessAddonTable())
        Page::Draw();
}

void CPrayPage::DrawUnder()
{
    m_purse.Draw();
}

void CPrayPage::DrawOver()
{
    DrawDigits(m_blessing.money, IconIn(RectOf(MONEY), 5, 50, 1.5f), {.step = 0.9f, .align = Align::Centre});
    // Widened before doubling, since twice 1500000000 doesn't fit into a 32-bit int.
    DrawText(formatText(kRule, m_blessing.doubled, int64_t{m_blessing.money} * 2), RectOf(RULE),
             {.colour = 0xFFCCC3BA, .scale = 0.7f});
    DrawText(formatText(kLeftToday, m_blessing.GetRemaining()), RectOf(LEFT_TODAY), {.colour = kBlueText});
    if (m_blessing.GetRemaining() == 0) {
        const bool isHeld = Touchable(RectOf(INFO), [this] { explainLimit(); });
        DrawIcon(Grow(RectOf(INFO), isHeld ? 5 : 0), 0, 48);
    }
    drawButtons();
    m_lines.Draw();
    drawCoin();
}

void CPrayPage::drawButtons()
{
    using Cmd::tagBless;
    const bool isBusy = m_state == State::Praying;
    const bool showsOften = VipShows(kOftenRight);
    const auto drawButton = [&](unsigned control, bool isOn, uint32_t type) {
        const RECTF& rect = RectOf(control);
        const auto act = [this, type] {
            if (!HasDrifted())
                pray(type);
        };
        // Touch doesn't depend on isOn: a button drawn as off still calls pray(), where canPray()
        // can explain what is lacking. While results are shown the button looks normal but takes
        // no touch.
        const bool isHeld = m_state == State::Idle && Touchable(rect, act, Fires::OnTap, kButtonSound);
        DrawButton(rect, kPlainButton,
                   isBusy || !isOn ? ButtonState::Off
                   : isHeld        ? ButtonState::Held
                                   : ButtonState::Normal);
        return rect;
    };

    const RECTF once = drawButton(PRAY, true, tagBless::kOnce);
    if (showsOften ? m_blessing.paid == 0 : m_blessing.cost == 0)
        DrawText(kPrayFree, once, kButtonText);
    else
        drawPrice(once, formatText(kPray, m_blessing.cost), 0, 29, isBusy);
    if (!showsOften)
        return;

    const bool mayOften = hasOftenRight();
    const RECTF often = drawButton(PRAY_OFTEN, mayOften && m_blessing.many > 0, tagBless::kOften);
    if (!mayOften)
        drawPrice(often, formatText(kPrayOftenAsVip, m_blessing.many), 25,
                  M_Utility::GetVipIcon(vipLevel() + 1), isBusy);
    else if (m_blessing.many == 0)
        DrawText(kNoneLeftOnButton, often, kButtonText);
    else
        drawPrice(often, formatText(kPrayOften, m_blessing.many, m_blessing.manyCost), 0, 29, isBusy);
}

// A text, an icon and another text, in the middle of the button.
void CPrayPage::drawPrice(const RECTF& button, std::string_view text, unsigned imageSet, int icon,
                          bool isGray)
{
    const float iconWidth = imageSet == 0 ? 34 : 31, iconHeight = imageSet == 0 ? 32 : 22;
    const float textWidth = TextWidth(text, kButtonText);
    // The three parts are centred as one line and then set from its left edge: in a button 200
    // wide, parts of 80, 34 and 26 make 140, so they start at 30, 110 and 144.
    const RECTF line = CentredIn(
        button, textWidth + iconWidth + TextWidth(GetStringByID(kTimes), kButtonText), button.Height());
    TextStyle style = kButtonText;
    style.align = Align::Left;
    DrawText(text, line, style);
    DrawIcon(RectAt(line.left + textWidth, Centre(line).y - iconHeight / 2, iconWidth, iconHeight), imageSet,
             icon, kWhite, isGray);
    DrawText(kTimes, Moved(line, textWidth + iconWidth, 0), style);
}

void CPrayPage::drawCoin()
{
    constexpr Pulse kHaloPulse = {.low = 130, .high = 255, .length = 1040};
    const RECTF& halo = RectOf(HALO);
    ga::graphics::RenderTextureRotation(halo.left, halo.top, halo.Width(), halo.Height(), kHaloPulse.Tint(),
                                        m_halo.Get(), m_coin ? 0 : m_haloAngle);
    if (m_coin) {
        const RECTF place = Moved(Grow(RectOf(COIN), 15), m_coin->moved.x, m_coin->moved.y);
        // Pulling in the left and right sides makes the flat picture look like a turning coin.
        DrawIcon(Grow(place, -m_coin->inset, 0), 52, 1);
        if (m_isCrit && !m_coin->isFlying)
            DrawText(kIsCrit, RectOf(CRIT), {.colour = 0xFFFFFF00, .scale = 2.5f});
    } else {
        DrawIcon(RectOf(GLOW), 5, 15);
    }
    m_glow.DrawAt(Centre(RectOf(GLOW)));
    for (ga::ui::Effect* effect : {&m_blessed, &m_blessedTwice, &m_stars})
        effect->DrawAt(Centre(RectOf(COIN)));
    // The white grows denser with time: after 200 ms the alpha is 127. The minimum holds it at 254
    // if a frame is drawn later than the full 400 ms.
    if (m_flashSince)
        DrawFill(ScreenRect(),
                 WithAlpha(kWhite, std::min((GetCurTime() - *m_flashSince) * 255 / kFlashLength, 254u)));
}
