/*
 * Lets the player tick qualities of goods and sends the choice to the server in one notification.
 * InitData sets the first ticks, touches and SetSelect change them, and confirm reads them. The
 * row is laid out from the controls of the first quality, which partOf shifts for the others.
 */
#include "Classes/screens/bag/goodsselectsellpage.h"

#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/goodssellinfopage.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"

namespace {

enum Id {
    PLATE = 1001,
    TITLE = 1002,
    CAPTION = 1003,
    BOX = 1005,
    LABEL = 1006,
    AREA = 1007,
    PITCH = 1008,
    NOTE = 1009,
    CANCEL = 2000,
    CONFIRM = 2001,
    CLOSE = 2002,
};

constexpr int kFirstQuality = 180890;
constexpr int kConfirmSound = 27;

constexpr Dress kDress[] = {
    dress::TitlePlate(PLATE).Over(),
    dress::Text(TITLE, 180896, kDialogTitle).Over(),
    dress::Text(CAPTION, 180894, {.colour = 0xFFCCC3BA}).Over(),
    dress::Text(NOTE, 180895, {.colour = 0xFFCCC3BA, .scale = 0.8f}).Over(),
};

}  // namespace

void OpenGoodsSelectSellPage(ga::ui::Dialog* parent)
{
    if (CGoodsSelectSellPage* page = GetPage<CGoodsSelectSellPage>()) {
        // The page object keeps its ticks between openings, so they are reset before it opens.
        page->InitData();
        LeadBackTo(parent);
        page->Open();
    }
}

void CGoodsSelectSellPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClick(CANCEL, kCloseSound, [this] { Close(); });
    OnClick(CONFIRM, kConfirmSound, [this] { confirm(); });
}

void CGoodsSelectSellPage::InitData()
{
    // Qualities 0 and 1, sent as white and blue, begin ticked; the rest must be chosen.
    for (int quality = 0; quality < kQualities; ++quality)
        m_isTicked[quality] = quality < 2;
}

void CGoodsSelectSellPage::SetSelect(int quality, bool isTicked)
{
    if (quality >= 0 && quality < kQualities)
        m_isTicked[quality] = isTicked;
}

RECTF CGoodsSelectSellPage::GetSelectRectf(int quality)
{
    return quality >= 0 && quality < kQualities ? partOf(AREA, quality) : RECTF();
}

RECTF CGoodsSelectSellPage::partOf(unsigned control, int quality)
{
    // The width of PITCH is the step: if it is 120, quality 0 stays in place and quality 2 moves
    // by 240.
    return Moved(RectOf(control), static_cast<float>(quality) * RectOf(PITCH).Width(), 0);
}

void CGoodsSelectSellPage::confirm()
{
    const auto flag = [this](int quality) { return int{m_isTicked[quality]}; };
    // Orange is always sent as 0. With the first ticks untouched the text is
    // {"white":1,"blue":1,"purple":0,"orange":0}.
    SendNotifyToServer("quick_equip_fengjie",
                       ga::language::formatText(R"({"white":%d,"blue":%d,"purple":%d,"orange":%d})", flag(0),
                                                flag(1), flag(2), 0),
                       1);
    Close();
}

void CGoodsSelectSellPage::Draw()
{
    // Drawn before the page, so that the page lies over it.
    DrawDivider(ScreenRect(), 0xB8020506, 0xB8163343);
    Page::Draw();
}

void CGoodsSelectSellPage::DrawOver()
{
    for (int quality = 0; quality < kQualities; ++quality) {
        // Toggles as soon as the finger goes down, so a second press takes the tick away.
        Touchable(
            partOf(AREA, quality), [this, quality] { m_isTicked[quality] ^= true; }, Fires::OnPress);
        DrawPanel(partOf(LABEL, quality), "StaticNormal10");
        DrawText(kFirstQuality + quality, partOf(LABEL, quality), {.colour = kWhite});
        // The box goes first, as the tick is drawn over it.
        DrawIcon(partOf(BOX, quality), 0, 61);
        if (m_isTicked[quality])
            DrawIcon(partOf(BOX, quality), 3, 11);
    }
}
