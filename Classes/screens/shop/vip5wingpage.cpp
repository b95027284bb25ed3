/*
 * Draws a gift page around a wing: a preview that can be switched between worn and alone, the
 * wing's attributes, a praise text and the recharge still lacking. Build sets up what lasts,
 * InitData fills the lists of praise and attributes and restarts the preview and the effects, and
 * the two draw methods work from these. DrawUnder paints the backdrop, the models and the sparks,
 * and DrawOver lays the texts on top. The recharge total is asked for anew at each drawing, not
 * stored.
 */
#include "Classes/screens/shop/vip5wingpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/world/model_drawing.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    PREVIEW = 1005,
    PRAISE = 1006,
    TOGGLE = 1011,
    POWER = 1013,
    PROGRESS = 1017,
    FIRST_ATTRIBUTE = 1019,
    SECOND_ATTRIBUTE = 1020,
    BACK = 1023,
    SPARKS = 1024,
    BACK_SPARKS = 1025,
};

enum Text {
    kPraise = 32016,
    kTotal = 32019,
    kMissing = 32020,
    kAmount = 32021,
    kPower = 32022,
    kPowerValue = 32044,
    kNeededTotal = 32045,
    kTitle = 32046,
    kAlone = 32047,
    kWorn = 180428,
};

constexpr int kWingRow = 2;
constexpr unsigned kBackModel = 2700;
constexpr const char* kSparkFile = "particles_effect/hunqi_huanhua.plist";

// Columns of the table of wings, in the order of their names' texts from 32023 on.
constexpr int kFirstName = 32023;
// Hundredths turns a cell of 150 into "1.5%", Percent puts "%" behind the cell's text as it
// stands, and None shows the text unchanged.
enum class Unit { None, Hundredths, Percent };
constexpr struct {
    const char* column;
    Unit unit = Unit::None;
} kAttributes[] = {
    {"HP"},
    {"MP"},
    {"AK"},
    {"FE"},
    {"CT"},
    {"DC"},
    {"HR"},
    {"MR"},
    {"HI"},
    {"MI"},
    {"HF", Unit::Hundredths},
    {"DF", Unit::Hundredths},
    {"FS", Unit::Hundredths},
    {"AS", Unit::Hundredths},
    {"SPEED", Unit::Percent},
};

constexpr Dress kDress[] = {
    dress::Icon(1002, 14, 21).Over(),
    dress::Text(1014, 32017, kGiftBlue.FromCorner()).Over(),
    dress::Text(1015, 32039, kGiftBlue.FromCorner()).Over(),
    dress::Text(1016, 32018, kGiftText).Over(),
    dress::Text(1018, 32048, kGiftText).Over(),
};

}  // namespace

void CVip5WingPage::Build()
{
    Furnish({.guide = "shouchonglibao_tuijian_guide"});
    Wear(kDress);
    OnClick(TOGGLE, kCloseSound, [this] { m_preview.Toggle(); });
    m_sparks.Load(kSparkFile);
    m_backSparks.Load(kSparkFile);
}

bool CVip5WingPage::InitData()
{
    if (!GetShouChongRewardTable())
        return false;
    ReadWingAttritebute();
    m_praise.clear();
    // Wrapped to the width and style with which DrawOver draws the lines, so a change to one has
    // to be made to the other.
    WrapText(GetStringByID(kPraise), RectOf(PRAISE).Width(), kGiftText, m_praise);
    m_preview.Reset();
    m_sparks.Restart();
    m_backSparks.Restart();
    return true;
}

// Without the table of wings the list stays empty and InitData still succeeds, so the page opens
// with no attributes.
void CVip5WingPage::ReadWingAttritebute()
{
    m_attributes.clear();
    const zConfigTable* table = GetWingTable();
    if (!table)
        return;
    int name = kFirstName;
    for (const auto& [column, unit] : kAttributes) {
        const std::string cell = table->cell(kWingRow, column);
        const float value = table->cellToFloat(kWingRow, column);
        if (value > 0)
            m_attributes.push_back({name, unit == Unit::Hundredths ? formatText("%.1lf%%", value / 100)
                                          : unit == Unit::Percent  ? cell + "%"
                                                                   : cell});
        // Counts the columns that are left out, too, which ties each name to its column: if "MP"
        // is 0, "AK" still gets 32025.
        ++name;
    }
}

// A model behind the wing.
void CVip5WingPage::DrawBack()
{
    constexpr float kScale = 0.15f;
    m_back.m_matWorld = Placed({kScale, kScale, kScale}, 0, {0, 0, -6});
    ModelStage(RectOf(BACK), {.zNear = 0.1f, .eye = {0, 0, 1}, .target = {0, 0, 0}, .world = 111})
        .Draw(kBackModel, m_back, "s000");
}

void CVip5WingPage::DrawUnder()
{
    DrawBackdrop();
    DrawBack();
    m_preview.DrawWingInPortrait(RectOf(PREVIEW));
    // These sparks belong to the wing shown alone; the ones at the back stay in both views.
    if (!m_preview.IsWorn())
        m_sparks.DrawAt(Centre(RectOf(SPARKS)));
    m_backSparks.DrawAt(Centre(RectOf(BACK_SPARKS)));
}

void CVip5WingPage::DrawOver()
{
    DrawPair(GetStringByID(kPower), kGiftPurple, GetStringByID(kPowerValue), kGiftPurple, RectOf(POWER), 5);
    DrawTitle(GetStringByID(kTitle));
    DrawGiftLines(m_praise, RectOf(PRAISE), kGiftText);
    const int64_t total = GetTotalRecharge(), needed = NumberInText(kNeededTotal);
    // A total beyond the needed one shows 0 as missing, not a negative amount: 1200 against 1000
    // gives 0.
    DrawText("(" + std::string(GetStringByID(kTotal)) + formatText(kAmount, total) + GetStringByID(kMissing) +
                 formatText(kAmount, std::max(needed - total, int64_t{0})) + ")",
             RectOf(PROGRESS), kGiftText);
    DrawRechargeLight();
    DrawText(m_preview.IsWorn() ? kWorn : kAlone, RectOf(TOGGLE), {.colour = kGoldText});

    RECTF place = RectOf(FIRST_ATTRIBUTE);
    // Upward is positive, so top is a rectangle's lower edge. The step is the gap between the two
    // placed rows plus one text height: 100 - 96 + 20 puts each pair 24 below the one before.
    const float step = place.top - RectOf(SECOND_ATTRIBUTE).bottom + TextHeight(kGiftText);
    for (const Attribute& attribute : m_attributes) {
        DrawPair(std::string(GetStringByID(attribute.name)) + "+", kGiftText, attribute.value,
                 kGiftBlue.Scaled(0.9f), place);
        place = Moved(place, 0, -step);
    }
}
