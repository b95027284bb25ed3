/*
 * Lets the player put gems of one kind into cells and pay to combine them into one of the next
 * level. The cells keep only uuids, and each use looks the goods up again, so gems that have left
 * the bag drop out by themselves. While m_choosing names a cell, the list of gems takes the place
 * of the outcome. combine sends the request and empties the cells; SetGemResult later starts the
 * animation, and until that ends the buttons are held back.
 */
#include "Classes/screens/bag/gemcombining.h"

#include <algorithm>
#include <map>

#include "Classes/kit/by_layout.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/goods_text.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/session/overlays/goods_drop.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    CLOSE = 1003,
    FIRST_CELL = 3001,
    RATE_LABEL = 3007,
    RATE = 3008,
    OPTION_FRAME = 3200,
    PRICE_FRAME = 4000,
    RESULT = 5101,
    NEXT = 5102,
    NEXT_PANEL = 5103,
    NEXT_GAINS = 5104,
    NEXT_NAME = 5105,
    CURRENT_PANEL = 5200,
    CURRENT_FRAME = 5201,
    CURRENT = 5202,
    CURRENT_GAINS = 5203,
    CURRENT_NAME = 5204,
    PRICE_PANEL = 5300,
    PRICE = 5302,
    ARROW = 5400,
    FILL = 6000,
    COMBINE = 6001,
    LIST_FRAME = 7000,
    LIST = 7001,
    SCROLLBAR = 8000,
    NO_SCROLLBAR = 8001,
};

enum Text {
    kNothingToFill = 10350,
    kRate = 20050,
    kNoRateLabel = 20209,
    kNoRate = 20210,
    kTooFew = 20211,
    kOtherLevels = 20212,
    kOtherTypes = 20213,
    kNoMoney = 20216,
    kTopLevel = 20217,
    kOtherKind = 30358,
    kNoGems = 30407,
    kNoneToFollow = 30756,
};

constexpr Dress kDress[] = {
    dress::Icon(1000, 0, 189),
    dress::Icon(1001, 12, 16),
    dress::Frame(2000, "GroupBoxNormal"),
    dress::Icon(3000, 15, 1),
    dress::Frame(OPTION_FRAME, "StaticNormal3").IfShown(),
    dress::Frame(PRICE_FRAME, "ScrollbarNormal"),
    dress::Icon(5100, 13, 1),
    dress::Frame(NO_SCROLLBAR, "ScrollbarNormal").IfShown(),
};

// The same for all levels and any number of gems.
constexpr int kPrice = 10000;
// Open turns away gems above this level, so one of level 9 may still be raised to 10.
constexpr unsigned kLastLevel = 9;
// Two gems give 35, three 65 and four 100. placed() is the index, so more cells would need more
// entries. These are only shown; the request doesn't carry them.
constexpr int kRates[] = {0, 0, 35, 65, 100};  // by the number of gems
constexpr float kRow = 80;

constexpr unsigned kSuccess = 17, kFailure = 18;  // animations
constexpr int kSuccessSound = 9, kFailureSound = 10;
constexpr unsigned kRest = 1000, kFlight = 250;  // ms that the new gem lies there, and flies to the bag

int inBags(const CGoods& gem)
{
    // Counts all of the kind, not just this item.
    return Me().GetGoodsAmountInBags(gem.GetOrigName());
}

// The key of the next level; "" for what is no gem.
std::string nextKey(const CGoods& gem)
{
    static constexpr struct {
        unsigned type;
        EGoodProperty property;  // of a crystal
        const char* key;
    } kNext[] = {
        {5, {}, "gongjishi%d"},
        {6, {}, "fangyushi%d"},
        {7, {}, "fuzhushi%d"},
        {13, EGP_GEM_THUNDER, "leitingjingshi%d"},
        {13, EGP_GEM_FIRE, "huoyanjingshi%d"},
        {13, EGP_GEM_ICE, "bingshuangjingshi%d"},
        {13, EGP_GEM_POISON, "andujingshi%d"},
    };
    // The first match wins. An entry without a property matches by type alone, while type 13 also
    // needs its property. A gem of type 5 and level 3 gives "gongjishi4".
    for (const auto& [type, property, key] : kNext)
        if (gem.GetGoodsType() == type && (property == EGoodProperty{} || gem.checkEGP(property)))
            return formatText(key, gem.GetGemGoodsLevel() + 1);
    return "";
}

std::string gainsOf(std::string_view key)
{
    GemValues values;
    values.CalculateStoneAddValueInfo(key);
    // Has to be cleared before GemGains makes the texts.
    values.piercing = 0;  // isn't told here
    std::string text;
    // The break goes before each gain but the first, so two gains have one break between them.
    for (const std::string& gain : GemGains(values))
        text += (text.empty() ? "" : "<BR>") + gain;
    return text;
}

std::string titleOf(const GoodsInfo& gem)
{
    const std::string name = gem ? std::string(gem.GetName()) : "";
    return name.empty() ? "" : "<FONT color=#d47c25>" + name + "</FONT>";
}

void drawGem(const GoodsInfo& gem, const RECTF& rect)
{
    if (!gem)
        return;
    DrawGoodsFrame(gem, Grow(rect, 5));
    DrawIcon(rect, gem.imageSet, gem.icon);
}

}  // namespace

void CGemcombiningpage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({OPTION_FRAME, PRICE_FRAME, PRICE_PANEL});
    SetText(PRICE, std::to_string(kPrice));
    const RECTF& area = RectOf(LIST);
    m_gems.Place(area, {area.left, area.right, area.bottom - kRow, area.bottom},
                 {.rowsInSight = ListShape::kToTheEdge, .swing = kSwingBySpeed});
    m_gems.Drive(SCROLLBAR);
    m_gems.OnTap([this](const std::string& uuid) { pick(uuid); });

    // Wraps an action so that it is refused while a result plays, and returns whether it ran. The
    // action is captured by copy, because the lambdas passed in are gone when Build ends.
    const auto unlessPlaying = [this](auto act) {
        return [this, act] {
            const bool mayAct = !isResultPlaying();
            if (mayAct)
                act();
            return mayAct;
        };
    };
    OnClose(CLOSE, kCloseSound, unlessPlaying([this] { Close(); }));
    OnClick(FILL, unlessPlaying([this] { fill(); }));
    OnClick(COMBINE, unlessPlaying([this] { combine(); }));
    for (int cell = 0; cell < kCells; ++cell)
        OnClick(FIRST_CELL + static_cast<unsigned>(cell), unlessPlaying([this, cell] { touchCell(cell); }));
}

void CGemcombiningpage::Open(const char* uuid)
{
    if (!GetMainPlayer())
        return;
    // Before the first cell is filled, since it empties them all.
    Reset();
    m_hasSparks = false;
    for (ga::ui::Effect& sparks : m_sparks)
        sparks.Load("particles_effect/hecheng_1.plist");
    const CGoods* gem = FindMyGoods(uuid);
    // A gem at the top only brings a notice, and the page doesn't pop up. A uuid that isn't found
    // goes on with empty cells.
    if (gem && gem->GetGemGoodsLevel() > kLastLevel)
        return TNotify(kTopLevel);
    if (gem)
        m_cells[0] = uuid;
    // With just one of its kind there is nothing to add, so fill refuses at once.
    m_isSingle = gem && inBags(*gem) == 1;
    // After the first cell is set, so that the list holds only gems that go with it.
    FreshStoneListByType();
    for (unsigned id = OPTION_FRAME; id <= OPTION_FRAME + 3; ++id)
        Show(id, false);
    BeginPopup();
}

void CGemcombiningpage::Reset()
{
    m_cells = {};
    for (ga::ui::Effect& sparks : m_sparks)
        sparks.Restart();
    m_resultAt.reset();
    m_choosing = kNone;
    m_gems.Reset();
    // Clears m_next as well, so whoever still needs that must copy it first.
    describe(nullptr);
}

void CGemcombiningpage::Update()
{
    if (m_choosing == kNone && m_resultAt && !isResultPlaying())
        m_resultAt.reset();
    // Comes first, so that what follows counts and shows only gems that still exist.
    ReMoveStoneInList();
    // The texts are made anew only when another gem is to be shown, not at each update.
    if (const CGoods* gem = shownGem(); m_shown != (gem ? gem->GetUUID() : ""))
        describe(gem);
    const bool isChoosing = m_choosing != kNone;
    Show(FILL, !isChoosing);
    Show(COMBINE, !isChoosing);
    // A lone gem can't be combined; canCombine tests this again and also compares levels and
    // types.
    Enable(COMBINE, placed() >= 2);
    SetSuccesRate();
    // While choosing, either the scrollbar or its empty frame is shown, depending on whether the
    // list is longer than its area.
    Show(SCROLLBAR, isChoosing && m_gems.GetMaxOffset() > 0);
    Show(NO_SCROLLBAR, isChoosing && m_gems.GetMaxOffset() <= 0);
    Show({NEXT_GAINS, NEXT_NAME, CURRENT_GAINS, CURRENT_NAME}, !isChoosing);
}

// The gems in the cells

int CGemcombiningpage::placed() const
{
    // A null pointer counts as false, so empty cells and gems that are gone don't count.
    return static_cast<int>(std::ranges::count_if(m_cells, FindMyGoods));
}

const CGoods* CGemcombiningpage::firstPlaced() const
{
    const auto cell = std::ranges::find_if(m_cells, FindMyGoods);
    return cell == m_cells.end() ? nullptr : FindMyGoods(*cell);
}

const CGoods* CGemcombiningpage::shownGem() const
{
    const CGoods* shown = nullptr;
    for (const std::string& uuid : m_cells) {
        if (const CGoods* gem = FindMyGoods(uuid)) {
            shown = gem;
            // The first gem whose kind could fill all cells ends the search; otherwise the last
            // one found stays. With A, B and C in the cells, B is shown if only its kind is that
            // plentiful, and C if none is.
            if (inBags(*gem) >= kCells)
                break;
        }
    }
    return shown;
}

void CGemcombiningpage::describe(const CGoods* gem)
{
    m_shown = gem ? gem->GetUUID() : "";
    m_current = gem ? GetGoodsInfo(gem->GetOrigName()) : GoodsInfo();
    m_next = gem ? GetGoodsInfo(nextKey(*gem)) : GoodsInfo();
    SetText(CURRENT_NAME, titleOf(m_current));
    SetText(CURRENT_GAINS, gainsOf(m_current.key));
    SetText(NEXT_NAME, titleOf(m_next));
    SetText(NEXT_GAINS, gainsOf(m_next.key));
}

void CGemcombiningpage::SetSuccesRate()
{
    const int count = placed();
    // Below two gems there is a text instead of a percentage; three gems show 65%.
    const bool hasRate = count >= 2;
    SetText(RATE_LABEL, GetStringByID(hasRate ? kRate : kNoRateLabel), kGoldText);
    SetText(RATE, hasRate ? formatText("%d%%", kRates[count]) : GetStringByID(kNoRate),
            hasRate ? 0xFFA7591C : kGoldText);
}

bool CGemcombiningpage::IsSameType(const CGoods& gem, bool mayBeFirst) const
{
    // The first gem in the cells sets the kind for the others. pick passes true: any gem may be
    // the first, and a different kind brings a notice. fill passes false: it needs a gem to
    // follow, and passes over different kinds silently, as it tries many.
    const CGoods* other = firstPlaced();
    if (!other && !mayBeFirst)
        TNotify(kNoneToFollow);
    if (!other)
        return mayBeFirst;
    const bool isSame = std::string_view(other->GetOrigName()) == gem.GetOrigName();
    if (!isSame && mayBeFirst)
        TNotify(kOtherKind);
    return isSame;
}

void CGemcombiningpage::touchCell(int cell)
{
    // A second touch on the same cell ends the choice. Either way the cell is emptied, and its gem
    // returns to the list.
    m_choosing = m_choosing == cell ? kNone : cell;
    m_cells[cell].clear();
    if (placed() == 0)
        m_cells = {};
    // Only now, as the removal may have changed the first gem or left none to filter by.
    FreshStoneListByType();
    // An empty list isn't opened; the notice is given and the outcome stays in view.
    if (m_choosing != kNone && m_gems.empty()) {
        TNotify(kNoGems);
        m_choosing = kNone;
    }
}

// The list of those to choose from

void CGemcombiningpage::FreshStoneListByType()
{
    std::map<std::string, CGoods*> gems;
    const CGoods* first = firstPlaced();
    Me().GetBaoShiList(gems, first ? first->GetOrigName() : "");
    m_gems.Clear();
    for (const auto& [uuid, gem] : gems)
        m_gems.Add(uuid);
    // The bag's list also holds the gems that are already in cells, so these are taken out again.
    ReMoveStoneInList();
    m_gems.Reset();
}

void CGemcombiningpage::ReMoveStoneInList()
{
    for (std::string& uuid : m_cells)
        if (!FindMyGoods(uuid))
            uuid.clear();
    // Since a uuid in a cell leaves the list, no gem can be put into two cells.
    m_gems.RemoveIf([this](const std::string& uuid) {
        return !FindMyGoods(uuid) || std::ranges::count(m_cells, uuid) > 0;
    });
}

void CGemcombiningpage::pick(const std::string& uuid)
{
    const CGoods* gem = FindMyGoods(uuid);
    // The gem may have gone since the list was drawn.
    if (m_choosing == kNone || !gem)
        return;
    if (IsSameType(*gem, true))
        m_cells[m_choosing] = uuid;
    // The choice ends even when the gem was refused; its cell then stays empty.
    m_choosing = kNone;
}

void CGemcombiningpage::fill()
{
    if (m_isSingle || m_gems.empty())
        return TNoastL(kNothingToFill);
    for (std::string& cell : m_cells) {
        if (FindMyGoods(cell))
            continue;
        const auto gem = std::ranges::find_if(m_gems, [this](const std::string& uuid) {
            const CGoods* found = FindMyGoods(uuid);
            return found && IsSameType(*found, false);
        });
        if (gem != m_gems.end())
            cell = *gem;
        // Takes the gem just placed off the list; else the search would find it again for the next
        // cell. With A placed and B and C listed, the next two cells get B and C, and a fourth
        // stays empty.
        ReMoveStoneInList();
    }
}

// Combining

bool CGemcombiningpage::canCombine() const
{
    std::vector<const CGoods*> gems;
    for (const std::string& uuid : m_cells)
        if (const CGoods* gem = FindMyGoods(uuid))
            gems.push_back(gem);
    // Only the first failing test is told. Fewer than two gems are dealt with first, so gems[0]
    // exists in the comparisons.
    int notice = 0;
    if (gems.size() < 2)
        notice = kTooFew;
    else if (std::ranges::any_of(gems, [&](const CGoods* gem) {
                 return gem->GetGemGoodsLevel() != gems[0]->GetGemGoodsLevel();
             }))
        notice = kOtherLevels;
    else if (std::ranges::any_of(
                 gems, [&](const CGoods* gem) { return gem->GetGoodsType() != gems[0]->GetGoodsType(); }))
        notice = kOtherTypes;
    if (notice)
        TNotify(notice);
    return !notice;
}

void CGemcombiningpage::combine()
{
    if (!MayPayMoney(kPrice, kNoMoney) || !canCombine())
        return;
    if (m_next) {
        // canCombine has found at least two gems, so there is a first one.
        const CGoods& gem = *firstPlaced();
        Me().CompundGem(gem.GetOrigName(), m_next.key, placed(), static_cast<int>(gem.GetGoodsType()), 0);
        // Reset empties m_next, but the animation needs the new gem later. The request, too, has
        // to read the cells before they are cleared.
        m_awaited = m_next;
        Reset();
    }
    m_hasSparks = true;
    CPackagePage::cleannew();
}

void CGemcombiningpage::SetGemResult(int result)
{
    // 1 is success, and 0, -1 and -2 are failures. Any other number ends an animation that is
    // still running and starts none.
    if (result < -2 || result > 1) {
        m_resultAt.reset();
        return;
    }
    m_hasSucceeded = result == 1;
    m_result.Restart(m_hasSucceeded ? kSuccess : kFailure);
    m_resultAt = ga::time::GetCurTime();
    PlayUiSoundEffect(m_hasSucceeded ? kSuccessSound : kFailureSound);
}

bool CGemcombiningpage::isResultPlaying() const
{
    // Lasts 1000 + 250 ms: a result that came at 5000 plays until 6249 and is over at 6250.
    return m_resultAt && ga::time::GetCurTime() - *m_resultAt < kRest + kFlight;
}

// Drawing

void CGemcombiningpage::DrawUnder()
{
    // The list needs only its own frame; the panels belong to the outcome, which isn't drawn then.
    if (m_choosing != kNone)
        return DrawPanel(RectOf(LIST_FRAME), "GroupBoxNormal");
    DrawPanel(RectOf(NEXT_PANEL), "StaticNormal8");
    DrawPanel(RectOf(CURRENT_PANEL), "StaticNormal8");
    DrawPanel(RectOf(PRICE_PANEL), "StaticNormal7");
}

void CGemcombiningpage::DrawOver()
{
    drawCells();
    if (m_choosing != kNone)
        drawList();
    else
        drawOutcome();
}

void CGemcombiningpage::drawCells()
{
    for (int i = 0; i < kCells; ++i) {
        const RECTF& cell = RectOf(FIRST_CELL + static_cast<unsigned>(i));
        // Drawn before the gem, so that the mark lies behind it.
        if (i == m_choosing)
            DrawIcon(POINTF{cell.left - 17, cell.top - 17}, 5, 2, {});
        if (const CGoods* gem = FindMyGoods(m_cells[i]))
            drawGem(GetGoodsInfo(gem->GetOrigName()), cell);
        else
            DrawIcon(IconIn(cell, 0, 18), 0, 18);
    }
}

void CGemcombiningpage::drawList()
{
    m_gems.Draw([](const std::string& uuid, const ListCell& row) {
        // Looked up at each drawing, as the list keeps uuids and the gem may have gone since the
        // last update.
        const CGoods* gem = FindMyGoods(uuid);
        if (!gem)
            return;
        const GoodsInfo& kind = GetGoodsInfo(gem->GetOrigName());
        DrawIcon(row.rect, 16, 2);
        DrawIcon(RectAt(row.rect.left + 5, row.rect.top, kRow, kRow), kind.imageSet, kind.icon);
        DrawText(kind.GetName(), row.rect.left + 95, row.rect.top + 25,
                 {.colour = GetStoneNameColour(static_cast<int>(gem->getEGP(EGP_PINZHI)))});
    });
}

void CGemcombiningpage::drawOutcome()
{
    DrawIcon(RectOf(RESULT), 0, 83);
    DrawIcon(RectOf(CURRENT_FRAME), 0, 83);
    if (m_hasSparks) {
        for (int i = 0; i < kCells; ++i)
            m_sparks[i].DrawAt(Centre(RectOf(FIRST_CELL + static_cast<unsigned>(i))));
    }
    // Without a next level neither the arrow nor the two gems appear, just the empty frames.
    if (m_next) {
        DrawIcon(RectOf(ARROW), 15, 13);
        drawGem(m_next, RectOf(NEXT));
        drawGem(m_current, RectOf(CURRENT));
    }
    if (!isResultPlaying())
        return;
    // The gem is drawn first, so that the animation plays over it. A failure shows the animation
    // alone.
    if (m_hasSucceeded)
        RenderStoneAdd();
    if (!m_result.HasPlayed())
        m_result.Draw(RectOf(RESULT).left - 19, RectOf(RESULT).top - 19);
}

// The new gem rests, and then flies into the bag.
void CGemcombiningpage::RenderStoneAdd()
{
    const RECTF& rest = RectOf(NEXT);
    // Relies on m_resultAt being set, which drawOutcome has tested by isResultPlaying.
    const unsigned elapsed = ga::time::GetCurTime() - *m_resultAt;
    if (elapsed <= kRest)
        return drawGem(m_awaited, rest);
    const POINTF bag = GetBagButtonPlace();
    const RECTF& start = RectOf(RESULT);
    // Runs from 0 to 1 during the flight: 1125 ms after the result it is 125 / 250 = 0.5, so the
    // gem is halfway between RESULT and the bag's button.
    const float part = Ratio(elapsed - kRest, kFlight);
    drawGem(m_awaited, RectAt(start.left + (bag.x - start.left) * part,
                              start.top + (bag.y - start.top) * part, rest.Width(), rest.Height()));
}
