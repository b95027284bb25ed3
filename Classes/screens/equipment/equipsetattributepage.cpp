/*
 * Shows the bonuses that a player's equipment gives as a set: on a tab for each kind, the tier
 * that counts now and the one after it, with gains and condition. Open has Init write the texts
 * once into m_texts, so later changes of the equipment don't show until it is opened again. Two
 * kinds go by the lowest level or stars, three by how much of the equipment matches a tier; both
 * ways end in the same TierText. Drawing then picks by m_type, which the tabs change.
 */
#include "Classes/screens/equipment/equipsetattributepage.h"

#include <algorithm>
#include <utility>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// The tiers have a header, a name, a value and a condition each.
enum Id {
    TITLE = 1000,
    KIND_TITLE = 1001,
    UPPER_FRAME = 1002,
    LOWER_FRAME = 1003,
    BODY = 2000,
    CURRENT = 2001,
    NEXT = 3001,
    FIRST_TAB = 4000,
    FIRST_LABEL = 5000,
    CLOSE = 10000,
};

enum Text { kTitle = 31295, kFirstColour = 180903, kFirstQuality = 180910 };

constexpr unsigned kLabels = 4;  // the last tab has no place for its own
// Both arrays run in tab order. The tab's index goes into m_type and is looked up as a kind in
// m_texts, so this order has to match the values of SetBonuses::Kind.
constexpr int kTabTexts[] = {180885, 180886, 180923, 180924, 180922};
constexpr int kKindTitles[] = {180887, 180888, 180920, 180921, 180922};

constexpr unsigned kTierText = 0xFFE3C59E;
constexpr Dress kDress[] = {
    dress::Shade(0x99000000),
    dress::Frame(BODY, "DialogNormal3"),
    dress::Frame(UPPER_FRAME, "StaticNormal3"),
    dress::Frame(LOWER_FRAME, "StaticNormal3"),
    dress::Frame(KIND_TITLE, "StaticNormal6"),
    dress::Icon(TITLE, 8, 3),
    dress::Text(TITLE, kTitle, {.colour = kGoldText, .outline = kBlack}),
};

struct GainText {
    EGoodProperty kind;
    int name;
    bool hasPercent = true;
    bool isRate = false;  // its value is in hundredths of a percent
};
// A kind of gain that isn't listed here doesn't appear on the page, as InitAddProText passes over
// it.
constexpr GainText kGainTexts[] = {
    {EGP_EXTRA_HP, 30728},
    {EGP_EXTRA_MP, 30730},
    {EGP_EXTRA_ATTACK, 30724},
    {EGP_EXTRA_DEFFENCE, 30726},
    {EGP_EXTRA_HPRECOVER, 30732, false},
    {EGP_EXTRA_MPRECOVER, 30733, false},
    {EGP_EXTRA_CRITICAL, 30734},
    {EGP_EXTRA_DODGE, 30736},
    {EGP_EXTRA_SUCKHP, 30738, false},
    {EGP_EXTRA_PENETRATE, 30739, true, true},
    {EGP_EXTRA_DEF_EX, 30741, true, true},
};

std::string levelHeader(SetBonuses::Kind kind, bool isReached, int level, int count)
{
    if (kind == SetBonuses::kEnhancement)
        return formatText(isReached ? 30743 : 30744, level, count, SetBonuses::kPiecesOfASet);
    // A star level is one number, which StarTier splits into tier and count for the text.
    const StarTier star(level);
    return formatText(isReached ? 30745 : 30746, star.tier, star.count, count, SetBonuses::kPiecesOfASet);
}

std::string levelCondition(SetBonuses::Kind kind, int level)
{
    if (kind == SetBonuses::kEnhancement)
        return formatText(31293, SetBonuses::kPiecesOfASet, level);
    const StarTier star(level);
    return formatText(31294, SetBonuses::kPiecesOfASet, star.tier, star.count);
}

std::string countHeader(SetBonuses::Kind kind, const SetTier& tier, int count)
{
    const int needed = SetBonuses::needed(kind, tier);
    const bool isReached = count >= needed;
    // The tier's number is an offset into a run of texts: colour 2 gives 180905, and further down
    // quality 1 gives 180911.
    const char* colour = GetStringByID(kFirstColour + tier.color);
    switch (kind) {
        case SetBonuses::kInlay:
            return formatText(isReached ? 180917 : 180918, tier.gemCount, tier.gemLevel, count, needed);
        case SetBonuses::kLevel:
            return formatText(isReached ? 180901 : 180902, tier.equipLevel, colour, count, needed);
        default:
            return formatText(isReached ? 180909 : 180910, GetStringByID(kFirstQuality + tier.quality),
                              colour, count, needed);
    }
}

std::string countCondition(SetBonuses::Kind kind, const SetTier& tier)
{
    const char* colour = GetStringByID(kFirstColour + tier.color);
    switch (kind) {
        case SetBonuses::kInlay:
            return formatText(180919, tier.gemCount, tier.gemLevel);
        case SetBonuses::kLevel:
            return formatText(180908, SetBonuses::kPiecesOfASet, tier.equipLevel, colour);
        default:
            return formatText(180916, SetBonuses::kPiecesOfASet, GetStringByID(kFirstQuality + tier.quality),
                              colour);
    }
}

}  // namespace

void CEquipSetAttributePage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    std::vector<TabRow::Tab> tabs;
    for (unsigned i = 0; i < std::size(kTabTexts); ++i)
        tabs.push_back({FIRST_TAB + i, kTabTexts[i], i < kLabels ? FIRST_LABEL + i : 0});
    TabLook look = kSideTabs;
    look.text.colour = 0xFF715D52;
    look.chosenColour = kGoldText;
    look.sound = kNoSound;
    // Nothing is rebuilt on a change of tab; the next DrawOver reads the new m_type.
    m_tabs.Place(
        std::move(tabs), [this](int tab) { m_type = tab; }, look);
}

void CEquipSetAttributePage::Open(const CPlayer* player, int type)
{
    if (!GetMainPlayer() || !player)
        return;
    PlayUiSoundEffect(kOpenSound);
    m_tabs.SetChosen(0);
    m_type = type;
    Init(*player);
    BeginPopup();
}

// The texts

void CEquipSetAttributePage::Init(const CPlayer& player)
{
    m_texts.clear();
    for (const auto kind : {SetBonuses::kEnhancement, SetBonuses::kStars}) {
        KindText text = describeLevels(kind, player);
        // A kind with no gains to show in either tier gets no entry at all.
        if (!text.current.gains.empty() || !text.next.gains.empty())
            m_texts[kind] = std::move(text);
    }
    // These are stored even when empty, so m_texts has entries and begin() below is valid.
    for (const auto kind : {SetBonuses::kInlay, SetBonuses::kLevel, SetBonuses::kQuality})
        m_texts[kind] = describeCounts(kind, player);
    if (!m_texts.contains(m_type))
        m_type = m_texts.begin()->first;
}

CEquipSetAttributePage::KindText CEquipSetAttributePage::describeLevels(SetBonuses::Kind kind,
                                                                        const CPlayer& player)
{
    int required = 0, lowest = 0, worn = 0;
    const bool isEnhancement = kind == SetBonuses::kEnhancement;
    const std::map<int, int> levels = isEnhancement ? player.GetAllEquipUpGradeLevel(required, lowest, worn)
                                                    : player.GetAllEquipStarLevel(required, lowest, worn);
    const SetProgress progress = isEnhancement
                                     ? GetSetBonuses().GetAllEquipUpgradeAddProByLevel(player, lowest)
                                     : GetSetBonuses().GetAllEquipStarAddProByLevel(player, lowest);
    const auto describe = [&](const SetTier* tier, bool isReached) {
        if (!tier)
            return TierText();
        int count = 0;
        // Pieces at a higher level count too. With two pieces at 3 and four at 5, a tier with key
        // 4 counts 4 and one with key 3 counts 6.
        for (auto level = levels.lower_bound(tier->key); level != levels.end(); ++level)
            count += level->second;
        return TierText{levelHeader(kind, isReached, tier->key, count), levelCondition(kind, tier->key),
                        InitAddProText(*tier)};
    };
    // The bonus needs a full set: with a piece missing the tier is worded as not reached, whatever
    // the levels.
    return {describe(progress.current, progress.isReached && worn == SetBonuses::kPiecesOfASet),
            describe(progress.next, false)};
}

// Of the tiers that follow each other from the first reached one on, the last counts here; without one, that
// which he is closest to.
CEquipSetAttributePage::KindText CEquipSetAttributePage::describeCounts(SetBonuses::Kind kind,
                                                                        const CPlayer& player)
{
    const SetBonuses::Tiers& tiers = GetSetBonuses().tiers(kind);
    // Leaves both texts empty for a player below the first tier's level. Past this point there is
    // at least one tier, so current below can be dereferenced.
    if (tiers.empty() || player.GetRoleLevel() < tiers.begin()->second.levelLimit)
        return {};

    const auto countOf = [&](const SetTier& tier) { return SetBonuses::matched(kind, tier, player); };
    const auto isReached = [&](const auto& entry) {
        return countOf(entry.second) >= SetBonuses::needed(kind, entry.second);
    };
    const auto firstReached = std::ranges::find_if(tiers, isReached);
    // If of five tiers 2, 3 and 5 are reached, firstReached is 2 and next is 4, so 3 is shown as
    // current and 4 follows; 5 lies behind the gap and has no say.
    const auto next = std::find_if_not(firstReached, tiers.end(), isReached);
    const auto describe = [&](const SetTier& tier) {
        // Capped, so that the header doesn't tell of more than is needed: 8 of 6 becomes 6 of 6.
        const int count = std::min(countOf(tier), SetBonuses::needed(kind, tier));
        return TierText{countHeader(kind, tier, count), countCondition(kind, tier), InitAddProText(tier)};
    };
    // With none reached the highest count wins, not the smallest distance to what is needed, and
    // the earlier of equals: counts of 2, 4 and 4 choose the second tier.
    const auto current =
        firstReached != tiers.end()
            ? std::prev(next)
            : std::ranges::max_element(tiers, {}, [&](const auto& entry) { return countOf(entry.second); });
    const auto following = std::next(current);
    return {describe(current->second), following == tiers.end() ? TierText() : describe(following->second)};
}

std::vector<CEquipSetAttributePage::Gain> CEquipSetAttributePage::InitAddProText(const SetTier& tier)
{
    std::vector<Gain> gains;
    for (const tagAllEquipUpgradeOrStarAddProDetal& gain : tier.gains) {
        const auto text = std::ranges::find(kGainTexts, gain.kind, &GainText::kind);
        if (text == std::end(kGainTexts))
            continue;
        std::string value;
        // A percentage goes before a plain value when a gain has both. A rate of 250 reads 2.50%.
        if (text->hasPercent && gain.percent > 0)
            value = formatText("%d%%", gain.percent);
        else if (gain.value > 0)
            value = text->isRate ? formatText("%.2f%%", gain.value / 100.0) : std::to_string(gain.value);
        // A gain with neither is dropped; a tier that loses all of them this way isn't drawn.
        if (!value.empty())
            gains.push_back({GetStringByID(text->name), std::move(value)});
    }
    return gains;
}

// Drawing

void CEquipSetAttributePage::DrawOver()
{
    m_tabs.Draw();
    DrawText(kKindTitles[m_tabs.GetChosen()], RectOf(KIND_TITLE), {.colour = kTierText, .scale = 1.1f});
    // A kind that Init left out gets an empty entry here, for which drawTier draws nothing.
    const KindText& text = m_texts[m_type];
    drawTier(text.current, CURRENT);
    drawTier(text.next, NEXT);
}

void CEquipSetAttributePage::drawTier(const TierText& tier, unsigned first)
{
    if (tier.gains.empty())
        return;
    constexpr TextStyle kLeft = {.colour = kTierText, .align = Align::Left};
    DrawText(tier.header, RectOf(first), {.colour = kTierText});
    const RECTF &names = RectOf(first + 1), &values = RectOf(first + 2);
    const float pitch = values.Height();
    // Rows grow upwards from the bottom of the names, so the first gain is the lowest: with a
    // bottom of 300 and a pitch of 30 they start at 270, then 240.
    float y = names.bottom - pitch;
    for (const Gain& gain : tier.gains) {
        DrawDivider({names.left, values.right, y, y + 2});
        DrawText(gain.name, {names.left, values.left, y, y + pitch}, kLeft);
        DrawText(gain.value, {values.left, values.right, y, y + pitch}, kLeft);
        y -= pitch;
    }
    DrawText(tier.condition, RectOf(first + 3), {.colour = kTierText});
}
