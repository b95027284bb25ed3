/*
 * Queues goods the player receives and shows up to four at a time in a row, which then flies to
 * the main bar's bag. GoodsDropKnapsack checks whether they may show and adds them to the shared
 * GoodsDrop. Its Draw gathers what is pending for a moment, moves it to the shown row and has fly
 * carry that on each frame. The next row waits until the last is gone.
 */
#include "Classes/session/overlays/goods_drop.h"

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/ui/control.h"

class CGemcombiningpage;
class CHighLadderChallengePage;
class CLiBaoOpenPage;
class CMainBarPage;
class CTheArenaRewardPage;

namespace {

constexpr float kSize = 80;
constexpr float kPitch = 110;
constexpr unsigned kGathering = 300;
// In the life of an item.
constexpr unsigned kFliesAt = 2000;
constexpr unsigned kFadesAt = 3000;
constexpr unsigned kFadedAt = 4000;

// Outside of towns, too.
bool showsRewardsHere()
{
    return GetCurrentSceneID() == scene_id::kEndlessTower || IsPageOpen<CHighLadderChallengePage>() ||
           IsPageOpen<CTheArenaRewardPage>();
}

void draw(const GoodsDrop::Item& item)
{
    constexpr int kCount = 10512;
    const RECTF cell = RectAt(item.corner.x, item.corner.y, kSize, kSize);
    const unsigned colour = WithAlpha(kWhite, item.alpha);
    const GoodsInfo& goods = GetGoodsInfo(item.origname);
    DrawIcon(Grow(cell, 15), 2, 13, colour);
    // Qualities 0 to 4 take icons 4 to 8, others icon 0.
    if (goods.hasBackground)
        DrawIcon(cell, 15, goods.quality >= 0 && goods.quality <= 4 ? 4 + goods.quality : 0, colour);
    DrawIcon(cell, goods.imageSet, goods.icon, colour);

    const TextStyle style{.colour = WithAlpha(kPlainText, item.alpha), .scale = 0.9f};
    // Below 100000 the count ends 5 short of the right edge: a text 50 wide starts 25 in. Larger
    // counts are centred.
    const std::string count = ga::language::formatText(kCount, item.count);
    const float room = kSize - TextWidth(count, style);
    DrawText(count, cell.left + (item.count < 100000 ? room - 5 : room / 2), cell.top + 5, style);
}

}  // namespace

// Without an open main bar or its button this is the zero point. Goods can still fly there, as
// showsRewardsHere lets them show without the bar.
POINTF GetBagButtonPlace()
{
    constexpr unsigned kBag = 4001;
    const ga::ui::Dialog* bar = GetPageDialog<CMainBarPage>();
    const ga::ui::Control* button = bar ? bar->GetControl(kBag) : nullptr;
    return button ? Centre(button->GetRect()) : POINTF{};
}

bool GoodsDropKnapsack(const std::string& origname, int count)
{
    const CPlayer* player = GetMainPlayer();
    if (!GetGoodsTable() || origname.empty() || !GetCurrentScene() || !player)
        return false;
    if (IsTalking() || IsPageOpen<CLiBaoOpenPage>() || IsPageOpen<CGemcombiningpage>())
        return false;
    if (player->GetVarInt("mainbar_hicon_8") <= 0 || !(showsRewardsHere() || IsPageOpen<CMainBarPage>()))
        return false;
    GetOverlays().goodsDrop.Add(origname, count);
    return true;
}

void GoodsDropoutClear()
{
    GetOverlays().goodsDrop.ClearPending();
}

void GoodsDrop::Add(const std::string& origname, int count)
{
    // Only pending goods are merged, 3 and 2 into 5; those in the shown row keep their count.
    // Adding in 64 bits lets saturate see the true sum.
    const auto same = std::ranges::find(m_pending, origname, &Item::origname);
    if (same == m_pending.end())
        m_pending.push_back({origname, count});
    else
        same->count = ga::math::saturate<int>(int64_t{same->count} + count);
}

void GoodsDrop::Draw(bool withSparks)
{
    // Leaving drops the row and the queue, so neither turns up later in another place.
    if (GetGameState() != E_MAINLOOP && !showsRewardsHere()) {
        m_shown.clear();
        return ClearPending();
    }
    if (!m_pending.empty() && m_shown.empty())
        gather();
    if (IsPageOpen<CLiBaoOpenPage>())
        m_shown.clear();
    if (!m_shown.empty())
        fly();
    if (withSparks)
        drawSparks();
}

void GoodsDrop::gather()
{
    if (!m_gatheringSince)
        m_gatheringSince = ga::time::GetCurTime();
    if (TimeSince(*m_gatheringSince) > kGathering)
        showPending();
}

void GoodsDrop::showPending()
{
    // No more than m_sparks has room for. Of six pending goods four appear, and two wait for the
    // next row.
    const size_t count = std::min(m_pending.size(), kMostShown);
    m_shown.assign(m_pending.begin(), m_pending.begin() + static_cast<std::ptrdiff_t>(count));
    m_pending.erase(m_pending.begin(), m_pending.begin() + static_cast<std::ptrdiff_t>(count));

    const POINTF middle = OnScreen(0.5f, 0.25f);
    const POINTF bag = GetBagButtonPlace();
    // The speed is in whole ways a second: with the row at 160, 800 / 160 = 5, so the way takes
    // 200 ms for each of the goods, near or far.
    const float waysASecond = 800 / middle.y;
    for (size_t i = 0; i < count; ++i) {
        Item& item = m_shown[i];
        const RECTF cell = InCentredRow(RectAt(middle.x - kSize / 2, middle.y, kSize, kSize), kPitch - kSize,
                                        static_cast<int>(i), static_cast<int>(count));
        item.corner = {cell.left, cell.top};
        item.velocity = {(bag.x - kSize / 2 - cell.left) * waysASecond, (bag.y - cell.top) * waysASecond};
        m_sparks[i].Play("particles_effect/libaowupin.plist", Centre(cell));
    }
}

void GoodsDrop::fly()
{
    for (Item& item : m_shown) {
        draw(item);
        if (item.elapsed >= kFliesAt) {
            item.corner.x += item.velocity.x * FrameMs() / 1000;
            item.corner.y += item.velocity.y * FrameMs() / 1000;
            // The first one down ends the flight for the whole row. Clearing destroys the items
            // this loop runs over, so it must leave at once.
            if (const POINTF bag = GetBagButtonPlace(); item.corner.y <= bag.y) {
                m_arrival.Play("particles_effect/fasan.plist", bag);
                // What waits next gets its own time of gathering.
                m_gatheringSince.reset();
                return m_shown.clear();
            }
        }
        if (item.elapsed >= kFadedAt)
            continue;
        // Falls by 2 a frame and stops at 128, so the unsigned value can't wrap.
        if (item.elapsed >= kFadesAt)
            item.alpha = std::max(item.alpha - 2, 128u);
        item.elapsed += ga::time::GetTimeElapse();
    }
}

void GoodsDrop::drawSparks()
{
    // While CLiBaoOpenPage is open the particles are stopped instead of drawn; Draw has already
    // cleared the row.
    const auto step = IsPageOpen<CLiBaoOpenPage>() ? &PlacedEffect::Stop : &PlacedEffect::Draw;
    for (PlacedEffect& sparks : m_sparks)
        (sparks.*step)();
    (m_arrival.*step)();
}
