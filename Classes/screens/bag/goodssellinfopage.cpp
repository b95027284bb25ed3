/*
 * Shows the outcome of a bulk sale: the number of pieces, then one centred row of goods with their
 * names. The opener parses the text and gives it to InitData, and the page opens only when that
 * returns true. Drawing then works from the stored count and row alone.
 */
#include "Classes/screens/bag/goodssellinfopage.h"

#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "ga/language/format_text.h"

namespace {

enum Id {
    PLATE = 1001,
    TITLE = 1002,
    TOTAL = 1003,
    CAPTION = 1006,
    GOODS = 1007,
    NAMES = 1008,
    GAP = 1009,
    CLOSE = 2000,
    CONFIRM = 2001,
};

constexpr int kTotal = 180899;

constexpr Dress kDress[] = {
    dress::TitlePlate(PLATE).Over(),
    dress::Text(TITLE, 180898, kDialogTitle).Over(),
    dress::Text(CAPTION, 180897, {.colour = kBlueText}).Over(),
};

}  // namespace

void OpenGoodsSellInfoPage(const std::string& result)
{
    CGoodsSellInfoPage* page = GetPage<CGoodsSellInfoPage>();
    if (page && page->InitData(Json::parse(result)))
        page->Open();
}

void CGoodsSellInfoPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClick(CONFIRM, kCloseSound, [this] { Close(); });
}

bool CGoodsSellInfoPage::InitData(const Json& result)
{
    // Emptied first, so that a result refused below leaves no goods of an earlier one behind.
    m_goods.Set({});
    if (!result["num"].isNumber() || !result["goods"].isText())
        return false;
    m_pieces = result["num"].number();
    m_goods.Set(ParseGoods(result["goods"].text(), {.fields = "kn", .isExact = true}));
    return !m_goods.Get().empty();
}

void CGoodsSellInfoPage::Draw()
{
    DrawDivider(ScreenRect(), 0xB8020506, 0xB8163343);
    Page::Draw();
}

void CGoodsSellInfoPage::DrawOver()
{
    DrawText(ga::language::formatText(kTotal, m_pieces), RectOf(TOTAL), {.colour = kBlueText});
    const RECTF& middle = RectOf(GOODS);
    // The cell is a square with the width of GOODS as its side; the height of that control plays
    // no part.
    const RECTF first = RectAt(middle.left, middle.top, middle.Width(), middle.Width());
    const RowLook look = {.flow = Flow::Centred,
                          .gap = RectOf(GAP).Width(),
                          .cell = {.countScale = 0.7f, .countColour = 0xFFCCC3BA}};
    m_goods.Draw(first, look);
    const RECTF& names = RectOf(NAMES);
    const int count = static_cast<int>(m_goods.Get().size());
    for (int i = 0; i < count; ++i) {
        const GoodsInfo& goods = m_goods.Get()[i];
        // It gets the same first cell, look and count as the row's own Draw, so each name keeps to
        // its item. Only left and right come from the cell; top and bottom are those of NAMES.
        const RECTF cell = PlaceInRow(first, look, i, count);
        DrawText(goods.GetName(), {cell.left, cell.right, names.top, names.bottom},
                 {.colour = GetGoodNameColorByPinzhi(goods.quality), .scale = 0.8f, .level = Level::Lower});
    }
}
