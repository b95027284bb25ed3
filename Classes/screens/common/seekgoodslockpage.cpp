/*
 * Builds a tooltip for goods from their table rows, or hands equipment over to the comparison
 * page. A LookUp comes first: it ends in fill or fail, which leave a verdict in m_shows, and Open
 * then acts on that verdict. The page keeps its state between uses, so fill empties the old texts
 * before it adds new ones. DrawOver paints the icon, name and requirements from what fill stored,
 * and m_text draws the scrolling part.
 */
#include "Classes/screens/common/seekgoodslockpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/equipment/compareequipgoodpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/random_property.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/ui/scrollbar.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Dialog;

namespace {

enum Id {
    NAME = 2001,
    AREA = 2002,
    CELL = 2003,
    FIRST_REQUIREMENT = 2004,
    FIRST_LINE = 2005,
    SCROLLBAR = 2006,
    CLOSE = 5000,
};

enum Text {
    kNameless = 10227,
    kNeedsLevel = 180395,
    kNeedsOccupation = 180396,
    kAnyOccupation = 180397,
    kPropertyHeading = 180433,
    kQualityHeading = 180434,
    kPerfect = 180461,
};

constexpr int kCertain = 1000;  // the gate of a property that every piece has
constexpr int kMostQualityLines = 100;

// The texts that differ by the mode; 0 for the plain line.
struct Wording {
    int requirements[2];
    int firstQuality;
    // When set, quality lines take successive text ids from firstQuality on, and DrawOver adds the
    // kPerfect text to the name of equipment.
    bool countsQualities;
    // This and hpRecover replace a whole property line of equipment; 0 keeps the line with the
    // numbers.
    int attack;
    int hpRecover;
};

const Wording& wordingOf(int mode)
{
    static constexpr Wording kWordings[] = {{{180393, 180394}, 180432, false, 0, 0},
                                            {{180435, 180436}, 180437, true, 180440, 0},
                                            {{180449, 180450}, 180451, true, 180568, 180454}};
    // kPlain is -1 and no valid index, so whatever isn't 1 or 2 is sent to the first entry.
    return kWordings[mode == 1 || mode == 2 ? mode : 0];
}

constexpr std::pair<std::string_view, int> kLabels[] = {
    {"EGP_BASEATTACKADD", 180346}, {"EGP_BASEDEFENSEADD", 180347}, {"EGP_BASEHP", 180348},
    {"EGP_BASEMP", 180349},        {"EGP_BASE_HPRECOVER", 180402}, {"EGP_BASE_HMRECOVER", 180403},
    {"EGP_BAOJI", 180404},         {"EGP_SANBI", 180405},
};

// "" for a property that the tooltip doesn't tell.
std::string propertyLine(const RandomProperty& property, const GoodsInfo& goods, bool isRange,
                         const Wording& wording)
{
    // Names outside kLabels go to ElementLine; if that gives an empty line, propertyLines drops
    // it.
    const auto label = std::ranges::find(kLabels, property.name, &std::pair<std::string_view, int>::first);
    if (label == std::end(kLabels))
        return ElementLine(goods.key, property.name);
    const char* name = GetStringByID(label->second);
    if (!isRange)
        return formatText("%s#efe3d0+%d", name, property.low);
    if (property.name == "EGP_BASEATTACKADD" && wording.attack)
        return GetStringByID(wording.attack);
    if (property.name == "EGP_BASE_HPRECOVER" && wording.hpRecover)
        return GetStringByID(wording.hpRecover);
    // The upper end is high scaled by the percentage in the quality's row. With low 20, high 40
    // and perfectadd 150 the line reads +20~60.
    const float perfect = GetQualityAddon()->cellToFloat(goods.quality, "perfectadd") * 0.01f;
    return formatText("%s#efe3d0+%d~%d", name, property.low,
                      ga::math::saturate<int>(perfect * static_cast<float>(property.high)));
}

std::vector<std::string> propertyLines(const GoodsInfo& goods, bool isRange, const Wording& wording)
{
    std::vector<std::string> lines;
    for (const RandomProperty& property : GetRandomProperties(goods.key)) {
        // The line is made before the gate is looked at. A property whose gate is below kCertain
        // is left out, since a piece may lack it.
        if (std::string line = propertyLine(property, goods, isRange, wording);
            property.gate >= kCertain && !line.empty())
            lines.push_back(std::move(line));
    }
    return lines;
}

std::vector<std::string> qualityLines(int quality, const Wording& wording)
{
    std::vector<std::string> lines;
    // One line for each point of quality, 100 at most, and none for zero or less. Quality 3 gives
    // text 180432 three times in the plain mode, but 180437, 180438 and 180439 in mode 1.
    for (int step = 0; step < std::min(quality, kMostQualityLines); ++step)
        lines.push_back(GetStringByID(wording.firstQuality + (wording.countsQualities ? step : 0)));
    return lines;
}

// Two fixed texts, then level and occupation, in the order in which DrawOver places them. A met
// requirement is green, an unmet one red. Without a player the level is red, and so is a definite
// occupation.
std::vector<std::string> requirementLines(const GoodsInfo& goods, const Wording& wording)
{
    const auto tag = [](bool isMet) { return isMet ? "#00ff00" : "#FF0000"; };
    const CPlayer* player = GetMainPlayer();
    // A limit of 0 in the table is shown as level 1.
    const int level = std::max(GetGoodsTable()->cellToInt32(goods.key, "levellimit"), 1);
    const int occupation = GetGoodsTable()->cellToInt32(goods.key, "occ");
    return {
        GetStringByID(wording.requirements[0]),
        GetStringByID(wording.requirements[1]),
        formatText("%s%s%d", tag(player && player->GetLevel() >= level), GetStringByID(kNeedsLevel), level),
        formatText(
            "%s%s%s", tag(occupation <= 0 || (player && player->GetOcupation() == occupation)),
            GetStringByID(kNeedsOccupation),
            occupation > 0 ? GetRoleOccName(GetModelInfo(occupation), 0) : GetStringByID(kAnyOccupation)),
    };
}

// Whether he wears something that it could replace.
bool hasRival(const GoodsInfo& goods)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable& table = *GetGoodsTable();
    // Something must be worn at the same mountpos. Armour is then compared whatever its
    // occupation; other goods must be meant for exactly the player's own.
    return player && player->GetGoodsByPosInEquip(table.cellToUInt32(goods.key, "mountpos")) &&
           (goods.type == kArmour || player->GetOcupation() == table.cellToInt32(goods.key, "occ"));
}

}  // namespace

// A text id takes precedence, and mode is then ignored. The result of LookUp isn't looked at,
// because it is false for a comparison too, which Open still has to show; after a real failure
// Open does nothing.
void ShowGoodsTip(const std::string& key, int mode, int textId)
{
    CSeekGoodsLockPage* page = GetPage<CSeekGoodsLockPage>();
    if (!page)
        return;
    if (textId)
        page->LookUp(textId, key);
    else
        page->LookUp(key, mode);
    page->Open();
}

void CSeekGoodsLockPage::Build()
{
    Center();
    SetImageSetID(0);
    SetImageRect("StaticNormal3");  // whatever frame the layout names
    OnClose(CLOSE, kCloseSound);
    OnTapBeside([this] { Close(); });
    m_text.PlaceLines(AREA, FIRST_LINE, {.colour = kWhite, .level = Level::Lower});
    m_text.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
}

bool CSeekGoodsLockPage::LookUp(const std::string& key, int mode)
{
    return fill(key, mode, Framed::ByTable, nullptr);
}

bool CSeekGoodsLockPage::LookUp(int textId, const std::string& key)
{
    const std::string text = GetStringByID(textId);
    return text.empty() ? fail() : fill(key, kPlain, Framed::ByType, textId ? &text : nullptr);
}

bool CSeekGoodsLockPage::LookUp(const std::string& key, int textId, int first, int second)
{
    const std::string text = formatText(textId, first, second);
    return text.empty() || first < 0 || second < 0
               ? fail()
               : fill(key, kPlain, Framed::ByType, textId ? &text : nullptr);
}

bool CSeekGoodsLockPage::fail()
{
    // Otherwise Open would act on what an earlier LookUp had prepared.
    m_shows = Shows::Nothing;
    return false;
}

bool CSeekGoodsLockPage::isEquipment() const
{
    return IsEquipment(m_goods.type);
}

bool CSeekGoodsLockPage::fill(const std::string& key, int mode, Framed frame, const std::string* description)
{
    // The helpers above use the goods and quality tables without a check of their own, so this has
    // to come first.
    if (key.empty() || !GetGoodsTable() || !GetQualityAddon() || !GetInlayEquipTable())
        return fail();
    m_key = key;
    m_mode = mode;
    m_frame = frame;
    m_goods = GetGoodsInfo(key);
    m_shows = isEquipment() && hasRival(m_goods) ? Shows::Comparison : Shows::Tooltip;
    // False here means no tooltip, not a failure. The texts aren't built, as Open gives the
    // comparison page just the key and the mode.
    if (m_shows == Shows::Comparison)
        return false;
    if (m_goods.nameId == 0)
        m_goods.nameId = kNameless;

    const Wording& wording = wordingOf(mode);
    // Goods that aren't equipment add no requirements, so without this the previous ones would
    // stay on the page.
    m_requirements.clear();
    m_text.Clear();
    if (IsFramed(m_goods, frame))
        addSection(kPropertyHeading, propertyLines(m_goods, isEquipment(), wording));
    if (isEquipment()) {
        m_requirements = requirementLines(m_goods, wording);
        addSection(kQualityHeading, qualityLines(m_goods.quality, wording));
    }
    const int ownText = GetGoodsTable()->cellToInt32(key, "descid");
    if (const std::string text = description ? *description : GetStringByID(ownText); !text.empty())
        m_text.AddMarkup(text, kPlainText);
    if (m_text.CanGoOn())
        m_text.AddLine("");  // shows that this is the end
    return true;
}

void CSeekGoodsLockPage::addSection(int heading, const std::vector<std::string>& lines)
{
    if (lines.empty())
        return;
    m_text.AddLine(GetStringByID(heading));
    for (const std::string& line : lines)
        m_text.AddText("#d8cab4" + line);
    m_text.AddLine("");
}

void CSeekGoodsLockPage::Open()
{
    if (m_shows == Shows::Comparison)
        OpenPage<CCompareEquipGoodPage>(m_key, m_mode);
    if (m_shows != Shows::Tooltip)
        return;
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CSeekGoodsLockPage::DrawOver()
{
    DrawIcon(RectOf(CELL), 0, 83);
    DrawGoods(m_goods, RectOf(CELL), {.frame = m_frame, .inset = 5});

    const bool isPraised = isEquipment() && wordingOf(m_mode).countsQualities;
    DrawRun({{.text = m_goods.GetName(), .colour = GetGoodNameColorByPinzhi(m_goods.quality)},
             {.text = isPraised ? GetStringByID(kPerfect) : ""}},
            RectOf(NAME));
    // The layout names a box for the first requirement; the others are drawn in copies of it,
    // moved by one height per line.
    RECTF place = RectOf(FIRST_REQUIREMENT);
    for (const std::string& line : m_requirements) {
        DrawText(line, place,
                 {.colour = kWhite, .scale = 0.9f, .align = Align::Left, .outline = kBlack, .hasTags = true});
        place = Moved(place, 0, -place.Height());
    }
    m_text.Draw();
}
