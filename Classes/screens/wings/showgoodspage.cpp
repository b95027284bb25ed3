/*
 * Shows one wing over the shaded screen: a turning halo, its picture and name, a title that
 * depends on the kind, and a panel of what it gives at the level the player has. SetWingID has to
 * be called for a real wing to appear, as wing and kind both start at 0. Level and values are read
 * from the player and the wing book at each drawing, so nothing here has to be kept up to date.
 * Closing passes control to CWingInfo, which may then offer to put the wing on.
 */
#include "Classes/screens/wings/showgoodspage.h"

#include "Classes/kit/motion.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/wings/wing_texts.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    RIBBON = 10001,
    PICTURE = 10002,
    GROUND = 10003,
    NAME = 10004,
    TITLE = 10005,
    RING = 10006,
    NOTE = 10007,
    PANEL = 50003,
    LABEL = 50004,
    VALUE = 50005,
    DIVIDER = 50007,
    PITCH = 50008,
    LEVEL = 60000,
};

enum Text { kLevel = 121109, kNewWing = 121149, kRaisedWing = 121150, kNote = 121151 };
constexpr WingFormat kPlain = {121034, 121052}, kPromised = {121105, 121106}, kForTop = {121068, 121069};

constexpr Dress kDress[] = {
    dress::Shade(0xC0000000),
    dress::Picture(GROUND, "interfacetexture/bj_3.png"),
};
constexpr float kTurn = 30;  // degrees a second

}  // namespace

void CShowGoodsPage::Build()
{
    Center();
    Wear(kDress, Dress::Layer::Ground);
}

void CShowGoodsPage::SetWingID(int wing, int kind)
{
    m_wing = wing;
    m_kind = kind;
}

void CShowGoodsPage::Close()
{
    Page::Close();
    // The offer comes after the base has closed this page, so its question follows the
    // celebration. CWingInfo drops it unless a newly opened wing is waiting and its own page is
    // visible.
    CallPage(&CWingInfo::OfferNewWing);
}

void CShowGoodsPage::DrawGround()
{
    Touchable(
        ScreenRect(), [this] { Close(); }, Fires::OnPress);
    DrawHalo(RectOf(RING), m_ring.Get(), kTurn);
    DrawIcon(RectOf(RIBBON), 36, 3);
    const auto& wings = GetWingBook().wings();
    // A wing that the book lacks goes without picture and name; the rest is drawn all the same.
    if (const auto wing = wings.find(m_wing); wing != wings.end()) {
        DrawIcon(RectOf(PICTURE), static_cast<unsigned>(wing->second.imageSet),
                 static_cast<unsigned>(wing->second.imageId));
        DrawText(wing->second.nameId, RectOf(NAME), {.colour = kGoldText, .scale = 1.2f, .outline = kBlack});
    }
    DrawAttribute();
    // Whatever isn't kOpened is titled as raised, the initial 0 included.
    DrawText(m_kind == kOpened ? kNewWing : kRaisedWing, RectOf(TITLE),
             {.colour = 0xFFF7D459, .scale = 1.5f, .foot = 0xFFFE6E07});
    DrawText(GetStringByID(kNote), RectOf(NOTE).left, RectOf(NOTE).top,
             {.colour = 0xFF896436, .scale = 0.8f, .outline = kBlack});
    DrawText(formatText(kLevel, WingLevelOf(*Me().GetAllWingInfo(), m_wing)), RectOf(LEVEL),
             {.colour = kBlack, .level = Level::Lower});
}

void CShowGoodsPage::DrawAttribute()
{
    const RECTF& panel = RectOf(PANEL);
    DrawPanel(panel, "StaticNormal3");
    const Clip clip(panel);
    const int level = WingLevelOf(*Me().GetAllWingInfo(), m_wing);
    const bool isAtTop = level == WingBook::kTopLevel;
    const tagWingLevelListNode& row = GetWingBook().level(WingBook::LevelRow(m_wing, level));
    // How far the next line lies below the first. It grows only when a line is drawn, so
    // attributes of zero leave no gaps. Heights count upwards, hence the subtraction: with a pitch
    // of 30 the third line is drawn 60 lower.
    float down = 0;
    const auto draw = [&](int label, const std::string& value) {
        const TextStyle style = {.colour = kWhite, .outline = kBlack, .hasTags = true};
        DrawText(GetStringByID(label), RectOf(LABEL).left, RectOf(LABEL).bottom - down, style);
        DrawText(value, RectOf(VALUE).left, RectOf(VALUE).bottom - down, style);
        const RECTF& divider = RectOf(DIVIDER);
        DrawDivider(RectAt(divider.left, divider.top - down, divider.Width(), 2), 0xFF201913, 0xFF4E473D);
        down += RectOf(PITCH).Height();
    };
    // At level 0 the row is that of the unopened wing, so label and format are the promised ones.
    for (int i = 0; i < kWingAttributes; ++i) {
        if (row.attr[i] != 0)
            draw(WingLabel(i, false, level > 0),
                 FormatWingValue(i, row.attr[i], level > 0 ? kPlain : kPromised));
    }
    // What counts at the top level comes below the rest, as `down` runs on. Under the top level it
    // is still listed, but with the label and format of something yet to be reached.
    for (int i = 0; i < kWingAttributes; ++i) {
        if (row.attrAd[i] != 0)
            draw(WingLabel(i, true, isAtTop), FormatWingValue(i, row.attrAd[i], isAtTop ? kPlain : kForTop));
    }
}
