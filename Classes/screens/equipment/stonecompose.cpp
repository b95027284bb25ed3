/*
 * Lets the player put gems into slots, shows what they may become and at what chance, and has a
 * script combine them. While a slot is chosen the page lists the stones that still fit; placing
 * one ends the choice and brings the results back. m_slots holds what is placed and m_stones what
 * may still be placed, so a change to the slots must be followed by a refresh of both the list and
 * the results. Slots and rows keep uuids, and find looks the goods up anew each time.
 */
#include "Classes/screens/equipment/stonecompose.h"

#include <algorithm>
#include <map>

#include "Classes/kit/goods_text.h"
#include "Classes/kit/questions.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Ids that are used with an index open a block. Four results take CHANCE up to 6003, right before
// GAINS at 6004, so a fifth would run into the next block.
enum Id : unsigned {
    TITLE = 1002,
    SLOTS_FRAME = 3000,
    FIRST_SLOT = 3001,
    HINT = 3099,
    BAND = 3100,
    HEADING = 3101,
    NOTE = 3103,
    STONES_FRAME = 4000,
    STONES = 4001,
    MADE_PANEL = 5002,
    MADE_FRAME = 5004,
    MADE = 5005,
    CHANCE = 6000,
    GAINS = 6004,
    RESULT = 7000,
    RESULT_NAME = 8000,
    DETAIL = 9000,
    COMPOSE = 9999,
    DETAIL_NAME = 10000,
    COUNT_AREA = 20001,
    COUNT = 20002,
    CLOSE = 20003,
    MADE_TITLE = 20004,
    MADE_ICON = 20005,
    MADE_NOTE = 20006,
    MORE = 30000,
};

enum Text {
    kTitle = 20049,
    kHeading = 20055,
    kHint = 120149,
    kChance = 120344,
    kPlaced = 120345,
    kFirstCount = 120346,  // with 0 to 4 stones
    kMadeTitle = 120351,
    kMadeNote = 120352,
    kMore = 120370,
    kNothingPlaced = 120371,
    kMayFail = 120372,
    kNote = 120373,
};

constexpr float kRow = 80;
constexpr unsigned kGray = 0xFF7A7C7D, kPanelText = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::TitleBand(BAND),
    dress::Text(TITLE, kTitle, TextStyle{.colour = 0xFFFFF5EB, .scale = 1.5f}.FromCorner()),
    dress::Icon(SLOTS_FRAME, 15, 1),
    dress::Text(HINT, kHint, {.colour = kGray}),
    dress::Text(HEADING, kHeading, TextStyle{.colour = kWhite, .scale = 0.9f}.FromCorner()),
    dress::Text(NOTE, kNote, TextStyle{.colour = 0xFF545556, .scale = 0.9f}.FromCorner()),
};

void drawStone(const tagStoneInfo& stone, const RECTF& rect, float frameGrowth = 0)
{
    DrawIcon(Grow(rect, frameGrowth), stone.frameImageSet, stone.frameIcon);
    DrawIcon(rect, stone.imageSet, stone.icon);
}

// Gives null for a stone that he no longer has, so each caller checks the pointer before using it.
const CGoods* find(const tagStoneInfo& stone)
{
    return FindMyGoods(stone.uuid);
}

}  // namespace

void CStoneCompose::Build()
{
    Center();
    Wear(kDress);
    MakeInert({MORE});
    const RECTF& area = RectOf(STONES);
    m_list.Place(area, {area.left, area.right, area.bottom - kRow, area.bottom},
                 {.rowsInSight = ListShape::kToTheEdge});
    m_list.OnTap([this](int row) { place(row); });
    OnClose(CLOSE, kNoSound);
    OnClick(COMPOSE, kNoSound, [this] { compose(); });
    for (int slot = 0; slot < kSlots; ++slot)
        OnClick(FIRST_SLOT + slot, kNoSound, [this, slot] { chooseSlot(slot); });
}

void CStoneCompose::Open()
{
    // m_stones isn't cleared here: it stays out of sight until a slot is chosen, and chooseSlot
    // reloads it when no slot is filled.
    m_slots = {};
    m_slot = kNone;
    m_results.clear();
    m_made = {};
    m_list.Reset();
    // Run before the popup begins, so that the compose button already has its right state when the
    // page appears.
    Update();
    BeginPopup();
}

void CStoneCompose::Update()
{
    Show(COMPOSE, m_slot == kNone);
    Enable(COMPOSE, GetCurEquNum() > 1);
    // m_pressedResult comes from the last run of drawResults, so the details follow a press at the
    // next update.
    for (int i = 0; i < kSlots; ++i)
        Show({DETAIL + i, DETAIL_NAME + i, GAINS + i}, i == m_pressedResult);
    if (m_slot != kNone) {
        // Rows are indices into m_stones, so the list's count has to be set again whenever stones
        // are dropped.
        std::erase_if(m_stones, [](const tagStoneInfo& stone) { return !find(stone); });
        m_list.SetCount(m_stones.size());
    }
}

// Slots

int CStoneCompose::GetCurEquNum() const
{
    return kSlots - static_cast<int>(std::ranges::count(m_slots, "", &tagStoneInfo::uuid));
}

void CStoneCompose::FreshStoneList()
{
    if (const CPlayer* player = GetMainPlayer())
        player->GetStoneList(m_stones);
    // Scripts ask for this too, when he may have placed some.
    for (const tagStoneInfo& slot : m_slots) {
        if (const CGoods* stone = find(slot))
            keepLikes(*stone);
    }
    m_list.Refill(m_stones.size());
}

// Only those of its family and level, and not itself.
void CStoneCompose::keepLikes(const CGoods& stone)
{
    const CPlayer& player = Me();
    player.DelInStoneList(m_stones, stone.GetUUID());
    // Crystals go only with crystals, while types 5, 6 and 7 may be mixed with one another: a
    // stone of type 5 removes the crystals but leaves 6 and 7 in the list.
    if (static_cast<int>(stone.GetGoodsType()) == kCrystal) {
        for (const int type : {5, 6, 7})  // the other gems
            player.DeleteTypeInStoneList(m_stones, type);
    } else {
        player.DeleteTypeInStoneList(m_stones, kCrystal);
    }
    player.DeleteInListByLevel(m_stones, static_cast<int>(stone.GetGemGoodsLevel()));
}

void CStoneCompose::chooseSlot(int slot)
{
    // Tapping the chosen slot again ends the choice. Either way the tapped slot is emptied below,
    // so tapping a filled one takes its stone back.
    m_slot = slot == m_slot ? kNone : slot;
    m_list.Reset();
    takeBack(slot);
    // With the last stone taken back the list is still narrowed to its likes, so it is loaded in
    // full. While others remain placed the narrowing still holds, and takeBack has added the one
    // stone.
    if (GetCurEquNum() == 0)
        FreshStoneList();
    m_list.Refill(m_stones.size());
    freshResults();
}

void CStoneCompose::takeBack(int slot)
{
    if (!m_slots[slot].uuid.empty())
        Me().AddInStoneList(m_stones, m_slots[slot].uuid);
    m_slots[slot] = {};
}

void CStoneCompose::place(int row)
{
    const tagStoneInfo stone = m_stones.at(row);
    const CGoods* item = find(stone);
    // A row counts only while an empty slot is waiting for a stone.
    if (!item || m_slot == kNone || !m_slots[m_slot].uuid.empty())
        return;
    PlaySoundEffect("sounds/baoshifangru.wav");
    m_slots[m_slot] = stone;
    m_slot = kNone;
    keepLikes(*item);
    m_list.Refill(m_stones.size());
    freshResults();
}

// What they may become

void CStoneCompose::freshResults()
{
    m_results.clear();
    if (GetCurEquNum() < 2)
        return;
    // This fills m_results, which ComputeStoneInfo then reads, so the order matters.
    ComputeTexInfo();
    ComputeStoneInfo();
}

void CStoneCompose::ComputeTexInfo()
{
    // Indexed by the number of placed stones, this is the chance of success as a whole, shared out
    // by how many there are of each kind. Three stones, two of them alike, give 75 * 2/3 = 50.00
    // for the pair's result and 25.00 for the other.
    constexpr float kRates[] = {0, 100, 50, 75, 100};
    std::map<std::string, int> counts;
    int placed = 0;
    for (const tagStoneInfo& slot : m_slots) {
        if (const CGoods* stone = find(slot)) {
            ++counts[stone->GetOrigName()];
            ++placed;
        }
    }
    for (const auto& [key, count] : counts) {
        const CGoods* stone = Me().GetGoodsByOriName(key);
        if (!stone)
            continue;
        const float part = static_cast<float>(count) / static_cast<float>(placed);
        m_results.push_back({stone->GetNextOri(), GetStringByID(stone->GetNextName()),
                             formatText("%0.2f", part * kRates[placed])});
    }
}

void CStoneCompose::ComputeStoneInfo()
{
    for (unsigned i = 0; i < m_results.size(); ++i) {
        GemValues values;
        values.CalculateStoneAddValueInfo(m_results[i].next);
        std::string text;
        for (const std::string& gain : GemGains(values))
            text += (text.empty() ? "" : "<BR>") + gain;
        SetText(DETAIL_NAME + i, "<FONT color=#d47c25>" + m_results[i].name + "</FONT>");
        SetText(GAINS + i, text);
    }
}

void CStoneCompose::SetResult(const std::string& key)
{
    // Cleared first, so an unknown key leaves the frame for the made stone empty instead of
    // showing the last one.
    m_made = {};
    const CPlayer* player = GetMainPlayer();
    const CGoods* made = player ? player->GetGoodsByOriName(key) : nullptr;
    std::vector<tagStoneInfo> found;
    // The stone goes through a list of its own because AddInStoneList is what turns goods into a
    // tagStoneInfo.
    if (made && player->AddInStoneList(found, made->GetUUID()))
        m_made = found.front();
}

// Composing

void CStoneCompose::compose()
{
    const int count = GetCurEquNum();
    // The percentages are the chance of failure, 100 less the 50 or 75 of kRates, and have to
    // change along with it. Fewer than two stones don't get here by the button, which Update
    // disables.
    if (count < kSlots)
        AskToPay(formatText(kMayFail, kSlots, count == 2 ? "50%" : "25%"), 0, [this] { HeCheng(); });
    else if (HasPausedToPay())
        HeCheng();
}

void CStoneCompose::HeCheng()
{
    // An empty slot, or one whose stone is gone, passes null in its place, so the other keys keep
    // their positions.
    const auto keyOf = [&](int slot) {
        const CGoods* stone = find(m_slots[slot]);
        return stone ? stone->GetOrigName() : nullptr;
    };
    Me().ExcuteScriptFunction("s_compundgem", keyOf(0), keyOf(1), keyOf(2), keyOf(3));
    // Emptied only after the keys have been passed on, and before FreshStoneList, which would
    // otherwise narrow the list to the likes of stones just used.
    m_slots = {};
    freshResults();
    FreshStoneList();
}

// Drawing

void CStoneCompose::DrawUnder()
{
    drawSlots();
    if (m_slot == kNone)
        drawResults();
    else
        drawStones();
}

void CStoneCompose::drawSlots()
{
    for (int i = 0; i < kSlots; ++i) {
        const RECTF& place = RectOf(FIRST_SLOT + i);
        DrawIcon(place, 0, 83);
        if (m_slots[i].uuid.empty())
            DrawIcon(Grow(place, -25), 0, 18);
        else
            drawStone(m_slots[i], Grow(place, -5));
        if (i == m_slot)
            DrawIcon(Grow(place, 12, 15), 5, 2);
    }
    // The text for the count is found by offset: three stones take 120346 + 3 = 120349, so these
    // ids have to stay in a row.
    const int count = GetCurEquNum();
    const int text = count == 0 ? kNothingPlaced : count == 1 ? static_cast<int>(kFirstCount) : kPlaced;
    DrawText(text, RectOf(COUNT_AREA), {.colour = kGoldText, .scale = count > 1 ? 0.8f : 1.3f});
    DrawText(kFirstCount + count, RectOf(COUNT), TextStyle{.colour = 0xFFD47C25, .scale = 1.3f}.FromCorner());
}

void CStoneCompose::drawResults()
{
    DrawPanel(RectOf(MADE_PANEL), "StaticNormal3");
    DrawText(kMadeTitle, RectOf(MADE_TITLE), {.colour = kPanelText});
    DrawText(kMadeNote, RectOf(MADE_NOTE), {.colour = kPanelText});
    DrawIcon(RectOf(MADE_ICON), 0, 30);
    DrawIcon(RectOf(MADE_FRAME), 0, 83);
    if (m_made.uuid.empty())
        DrawIcon(Grow(RectOf(MADE), 5), 5, 41);
    else
        drawStone(m_made, RectOf(MADE), 5);
    if (GetCurEquNum() > 1)
        DrawText(kMore, RectOf(MORE), TextStyle{.colour = kBlueText, .scale = 0.8f}.FromCorner());

    // Found anew at each drawing, so the details vanish once no result is touched; if several are,
    // the last one counts.
    m_pressedResult = kNone;
    for (int i = 0; i < std::ssize(m_results); ++i) {
        DrawText(formatText(kChance, m_results[i].chance), RectOf(CHANCE + i), {.scale = 0.8f});
        DrawText(m_results[i].name, RectOf(RESULT_NAME + i), {.colour = kPanelText, .scale = 0.8f});
        DrawIcon(RectOf(RESULT + i), 0, 41);
        if (Touchable(RectOf(RESULT + i), [] {}))
            m_pressedResult = i;
    }
}

void CStoneCompose::drawStones()
{
    DrawPanel(RectOf(STONES_FRAME), "StaticNormal3");
    m_list.Draw([this](const ListCell& row) {
        const tagStoneInfo& stone = m_stones[row.index];
        const CGoods* item = find(stone);
        // A stone may go between Update and the drawing, so its row is left blank until Update
        // drops it.
        if (!item)
            return;
        DrawPanel({row.rect.left + 5, row.rect.right - 5, row.rect.top, row.rect.bottom}, "StaticNormal6",
                  16);
        DrawIcon(RectAt(row.rect.left + 10, row.rect.top + 5, 70, 70), stone.imageSet, stone.icon);
        DrawText(
            GetStringByID(static_cast<int>(item->GetGoodsNameID())),
            {row.rect.left + 105, row.rect.right, row.rect.top, row.rect.bottom},
            {.colour = GetStoneNameColour(static_cast<int>(item->getEGP(EGP_PINZHI))), .align = Align::Left});
    });
}
