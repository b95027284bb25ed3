/*
 * Shows goods in rounds of up to ten. addGoods fills the round and queues the rest, Open starts
 * it, and Update turns up one card after another, lets the last one settle and has them fly to the
 * bag, either after a countdown or when the player touches the screen. After the flight Close
 * starts the next round from the queue. The times m_settledAt and m_fliesSince serve as the state,
 * 0 meaning not yet, and DrawOver chooses by them what to draw.
 */
#include "Classes/screens/tasks/libaoopenpage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

// kFlashing is not drawn: Open searches it for the keys of the goods.
enum Text { kCountdown = 40104, kFlashing = 150001 };

// With five columns this makes two rows at most.
constexpr size_t kMostShown = 10;
constexpr int kColumns = 5;
constexpr float kSize = 96, kFrame = 135, kGap = 90;

// Milliseconds
constexpr unsigned kPause = 100;  // from one to the next
// Also the last entry of kTurns, so name and count appear when the card has stopped turning.
constexpr unsigned kNamedAfter = 1500;
constexpr unsigned kSettledAfter = 2000;
constexpr unsigned kFlight = 350;
constexpr unsigned kCountsFor = 5000;

constexpr unsigned kQualityColours[] = {0xFFD8CAB4, 0xFF00DEFF, 0xFFFD30FF,
                                        0xFFFF7F13, 0xFFFF3737, 0xFF00FF00};
constexpr unsigned kOtherQuality = 0x7FD8CAB4;

constexpr TextStyle kLabel = {.scale = 0.9f, .outline = kBlack};

// How much of its width a turning card has lost, by the milliseconds since it turned up.
float turnAt(unsigned time)
{
    // The card narrows towards an entry with an odd index and widens towards an even one: 60 is
    // halfway to 120 and gives 0.5, 240 gives 0 again. The last index, 14, is even, so it ends at
    // full width.
    constexpr unsigned kTurns[] = {0,   120, 240, 270, 330,  390,  450, 510,
                                   600, 690, 810, 930, 1050, 1230, 1500};
    // At least 1, because time 0 would find the first entry, and end[-1] would then lie before the
    // table.
    const auto* end = std::ranges::lower_bound(kTurns, std::max(time, 1u));
    if (end == std::end(kTurns))
        return 0;
    const float part = static_cast<float>(time - end[-1]) / static_cast<float>(*end - end[-1]);
    return (end - kTurns) % 2 == 1 ? part : 1 - part;
}

RECTF narrowed(const RECTF& rect, float turn)
{
    return Grow(rect, -turn * rect.Width() * 0.45f, 0);
}

}  // namespace

void SetIsLibaoOpen(bool on)
{
    if (CLiBaoOpenPage* page = GetPage<CLiBaoOpenPage>())
        page->m_isAsked = on;
}

bool GetIsLibaoOpen()
{
    const CLiBaoOpenPage* page = GetPage<CLiBaoOpenPage>();
    return page && page->m_isAsked;
}

void CLiBaoOpenPage::Build()
{
    Center();
    static constexpr Dress kDress[] = {dress::Shade(0xA0000000)};
    Wear(kDress);
}

// The goods

bool CLiBaoOpenPage::addGoods(std::string_view key, int count)
{
    if (count == 0 || key.empty() || !GetGoodsTable())
        return false;
    const Goods goods(key, count);
    if (m_shown.size() < kMostShown)
        m_shown.push_back({.goods = goods});
    else
        m_waiting.push_back(goods);
    return true;
}

void CLiBaoOpenPage::ClearGoodsData()
{
    // Both lists must be empty before Close, which would otherwise open another round with the
    // waiting goods.
    m_shown.clear();
    m_waiting.clear();
    if (IsVisible())
        Close();
}

bool CLiBaoOpenPage::Open(int hasCountdown)
{
    if (m_shown.empty() || !GetMainPlayer())
        return false;
    m_hasCountdown = hasCountdown != 0;
    m_lastStart = GetCurTime();
    m_settledAt = m_fliesSince = 0;
    const std::string_view flashing = ga::language::GetStringByID(kFlashing);
    for (Item& item : m_shown)
        item.flashes = item.goods && flashing.find(item.goods.key) != flashing.npos;
    BeginPopup();
    return true;
}

void CLiBaoOpenPage::endShow()
{
    ClearGoodsData();
    // Close resets this too, but it is not called for a page that isn't visible.
    m_isAsked = false;
}

void CLiBaoOpenPage::Close()
{
    // Taken out before the page closes, because the OnHidden hook leads to ClearGoodsData, which
    // empties m_waiting.
    const std::vector<Goods> waiting = std::exchange(m_waiting, {});
    Page::Close();
    m_shown.clear();
    m_isAsked = false;
    if (!GetMainPlayer())
        return;
    // Goes through the limit of ten again, so 23 goods come in rounds of 10, 10 and 3.
    for (const Goods& goods : waiting)
        addGoods(goods.key, goods.count);
    // Further rounds have no countdown and wait for a touch. With no goods left this returns false
    // and the page stays closed.
    Open(0);
}

void CLiBaoOpenPage::TouchClose()
{
    // Further touches must not restart a flight that is under way.
    if (m_fliesSince == 0)
        m_fliesSince = GetCurTime();
}

bool CLiBaoOpenPage::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Page::TouchBegan(touch);
    // Touches before that don't hurry the cards.
    if (m_settledAt != 0)
        TouchClose();
    return taken;
}

// The show

RECTF CLiBaoOpenPage::placeOf(int index, int count)
{
    // With 8 goods, index 7 is in row 1 of 2. The pitch is 186, so the rows lie 93 to either side
    // of the middle, and the second one is centred for its 3 goods.
    const int row = index / kColumns, rows = (count + kColumns - 1) / kColumns;
    const POINTF middle = Centre(ScreenRect());
    const float pitch = kSize + kGap;
    const RECTF centre =
        RectAt(middle.x - kSize / 2,
               middle.y - kSize / 2 + pitch * static_cast<float>(rows - 1 - 2 * row) / 2, kSize, kSize);
    return InCentredRow(centre, kGap, index % kColumns, std::min(count - row * kColumns, kColumns));
}

void CLiBaoOpenPage::Update()
{
    if (m_shown.empty())
        return Close();
    const unsigned now = GetCurTime();
    if (m_fliesSince != 0) {
        if (now - m_fliesSince > kFlight)
            Close();
        return;
    }
    if (now - m_lastStart > kPause) {
        // Cards start in list order, so the last one having started means that all have.
        if (const auto next = std::ranges::find(m_shown, 0u, &Item::startedAt); next != m_shown.end()) {
            next->startedAt = now;
            next->burst.Load("particles_effect/libaowupin.plist");
        }
        m_lastStart = now;
    }
    if (const unsigned last = m_shown.back().startedAt;
        m_settledAt == 0 && last != 0 && now - last > kSettledAfter)
        m_settledAt = now;
    // Ten cards take over 1 second to turn up and 2 more to settle, so with the countdown they fly
    // after 8 seconds at the earliest.
    if (m_settledAt != 0 && m_hasCountdown && now - m_settledAt >= kCountsFor)
        TouchClose();
}

void CLiBaoOpenPage::DrawOver()
{
    if (m_fliesSince != 0)
        return drawFlight();
    const auto count = static_cast<int>(m_shown.size());
    for (int i = 0; i < count; ++i) {
        if (m_shown[i].startedAt != 0)
            drawItem(m_shown[i], placeOf(i, count));
    }
    if (m_settledAt != 0 && m_hasCountdown)
        drawCountdown();
}

void CLiBaoOpenPage::drawItem(Item& item, const RECTF& place)
{
    const unsigned time = GetCurTime() - item.startedAt;
    const float turn = turnAt(time);
    DrawIcon(narrowed(CentredIn(place, kFrame, kFrame), turn), 2, 13);
    DrawGoods(item.goods, narrowed(place, turn), {.count = CountStyle::None});
    if (time >= kNamedAfter) {
        const RECTF name = RectAt(place.left, place.top - TextHeight(kLabel) - 5, kSize, TextHeight(kLabel));
        DrawText(item.goods.GetName(), name, kLabel);
        DrawCount(CountText(item.goods.count, CountStyle::Usual), place, {.countScale = 0.8f});
    }
    const POINTF middle = Centre(place);
    item.burst.DrawAt(middle);
    if (item.flashes && m_settledAt != 0) {
        // Unsigned, so that the one comparison below also catches a negative quality.
        const auto quality = static_cast<unsigned>(item.goods.quality);
        item.flash.Draw(middle.x - 76.8f, middle.y - 76.8f, 2.4f,
                        quality < std::size(kQualityColours) ? kQualityColours[quality] : kOtherQuality);
    }
}

void CLiBaoOpenPage::drawCountdown()
{
    // The cap keeps the subtraction below from wrapping around zero.
    const unsigned waited = std::min(GetCurTime() - m_settledAt, kCountsFor);
    // Rounded down: 1 to 1000 ms waited give 4, and the count ends at 0. The 5 at the very start
    // is not drawn.
    const unsigned seconds = (kCountsFor - waited) / 1000;
    if (seconds > 4)
        return;
    const RECTF screen = ScreenRect();
    constexpr Pulse pulse;
    DrawText(ga::language::formatText(kCountdown, static_cast<int>(seconds)),
             RectAt(0, 0.1f * screen.Height(), screen.Width(), TextHeight()),
             {.colour = pulse.Tint(0x598FA9), .outline = kBlack});
}

void CLiBaoOpenPage::drawFlight()
{
    const POINTF bag = GetBagButtonPlace();
    const float part = Ratio(GetCurTime() - m_fliesSince, kFlight);
    const auto count = static_cast<int>(m_shown.size());
    for (int i = 0; i < count; ++i) {
        const RECTF place = placeOf(i, count);
        const POINTF from = Centre(place);
        // Each covers its own distance in the same time, so they all arrive together.
        const RECTF now = Moved(place, (bag.x - from.x) * part, (bag.y - from.y) * part);
        DrawIcon(CentredIn(now, kFrame, kFrame), 2, 13);
        DrawGoods(m_shown[i].goods, now, {.count = CountStyle::None});
    }
}
