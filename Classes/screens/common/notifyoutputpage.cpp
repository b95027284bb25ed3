/*
 * Lists the places where goods can be had and leads the player to the one he taps. The two
 * functions that open the page first let InitData or InitData2 parse the goods and look up the
 * sources of the first one, and show the page only if that succeeds. Drawing puts the goods above
 * in a row and the sources below in a list. A tap on a source goes to goTo, which either starts a
 * guide for a map or scene or closes the page and starts one without them.
 */
#include "Classes/screens/common/notifyoutputpage.h"

#include <algorithm>

#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"

using ga::ui::Dialog;

namespace {

enum Id {
    FRAME = 1000,
    PLATE = 1001,
    CAPTION = 1002,
    TITLE = 1003,
    CELL = 1005,
    NAME = 1006,
    AREA = 1007,
    FIRST_ROW = 1008,
    GO_MARK = 1009,
    CLOSE = 2000,
    SECOND_CLOSE = 2001,
};

enum Text { kHasNoSource = 160326, kCaption = 180767 };

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::TitlePlate(PLATE).Over(),
    dress::Text(CAPTION, kCaption, kDialogTitle).Over(),
};

// Used for measuring in drawGoods as well as for drawing, so both agree on the places. Counts
// aren't drawn, though InitData2 sorts by them.
constexpr RowLook kGoodsRow = {.flow = Flow::Centred, .cell = {.count = CountStyle::None}};
constexpr int kSpriteShop = 3;
constexpr int kBestQuality = 4;

}  // namespace

void OpenNotifyOutputPage(const std::string& keys, const std::string& title, Dialog* parent)
{
    CNotifyOutputPage* page = GetPage<CNotifyOutputPage>();
    if (!page || keys.empty())
        return;
    // Filled before it is opened, so goods without a source get a message instead of an empty
    // page.
    if (!page->InitData(keys, title))
        return Tell(kHasNoSource);
    LeadBackTo(parent);
    page->Open();
}

void OpenNotifyOutputPage2(const std::string& list, const std::string& title, Dialog* parent)
{
    CNotifyOutputPage* page = GetPage<CNotifyOutputPage>();
    if (!page || !page->InitData2(list, title))
        return;
    LeadBackTo(parent);
    page->Open();
}

void CNotifyOutputPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    OnClose(SECOND_CLOSE, kCloseSound);
    m_sources.Place(AREA, FIRST_ROW, {.rowsInSight = ListShape::kToTheEdge});
    m_sources.OnTap([this](const GoodsSource& source) { goTo(source); });
}

bool CNotifyOutputPage::InitData(std::string_view keys, const std::string& title)
{
    std::vector<Goods> goods = ParseGoods(keys, {"k", ':', '@'});
    std::vector<GoodsSource> sources = GetGoodsSources(goods.empty() ? "" : goods.front().key);
    // A string that names no goods doesn't count as a failure here, unlike in InitData2.
    if (!goods.empty() && sources.empty())
        return false;
    m_sources.Set(std::move(sources));
    fill(std::move(goods), title);
    return true;
}

bool CNotifyOutputPage::InitData2(std::string_view list, const std::string& title)
{
    std::vector<Goods> goods = ParseGoods(list, kKeyAndCount);
    if (goods.empty())
        return false;
    // Has to come before the sort, which may put other goods in front: "a:2@b:1" lists the sources
    // of a but shows b, then a. Equal counts keep their order.
    m_sources.Set(GetGoodsSources(goods.front().key));
    std::ranges::stable_sort(goods, {}, &Goods::count);
    fill(std::move(goods), title);
    return true;
}

void CNotifyOutputPage::fill(std::vector<Goods> goods, const std::string& title)
{
    m_goods.Set(std::move(goods));
    m_title = title;
    m_sources.Reset();
}

// The source is a copy, so its guide can be replaced below without changing the list.
void CNotifyOutputPage::goTo(GoodsSource source)
{
    if (!source.isOpen)
        return;
    if (source.map > 0 || source.scene > 0) {
        // This way returns before Close, so goTo itself leaves the page open.
        CGamePromptPage::DoGamePromptGuide(source.guide.c_str(), source.map, source.scene);
        return;
    }
    Close();
    // The two jades of the sprites have guides of their own through the shops.
    const std::string key = GetGoods().empty() ? "" : GetGoods().front().key;
    const bool isJade = key == "ziyu" || key == "chengyu";
    if (isJade && source.guide == "getstrlenmeri_path1_ontouch") {
        OpenCShoppingMallPage(kSpriteShop);
        // For "ziyu" this makes "jingling_ziyu_guide", and in the union's shop
        // "jingling_ziyu_gonghui_guide".
        source.guide = "jingling_" + key + "_guide";
    } else if (isJade && source.guide == "Go_UnionShop") {
        // Without the shop there is nothing to guide him through, but this page is closed by now.
        if (!OpenUnionShoppingPage(false, false))
            return;
        source.guide = "jingling_" + key + "_gonghui_guide";
    }
    CGamePromptPage::DoGamePromptGuide(source.guide.c_str(), "");
}

void CNotifyOutputPage::DrawOver()
{
    DrawText(m_title, RectOf(TITLE), {.colour = 0xFFCCC3BA, .scale = 0.8f, .hasTags = true});
    drawGoods();
    const auto drawRow = [](const GoodsSource& source, const ListCell& row) {
        DrawIcon(row.rect, 15, 14, kWhite, !source.isOpen);
        DrawIcon(row[GO_MARK], 8, 10, kWhite, !source.isOpen);
        DrawText(source.placeText, row.rect, {.colour = 0xFFFFFEF0, .scale = 1.2f, .hasTags = true});
    };
    m_sources.Draw(drawRow);
}

// Icons and names keep within the left edge of the frame. Only a single name is drawn.
void CNotifyOutputPage::drawGoods()
{
    const std::vector<Goods>& goods = GetGoods();
    TextStyle style = {.scale = 0.8f};
    // Starts one gap short, since n names have n - 1 gaps: widths 50 and 70 with a gap of 10 give
    // -10 + 60 + 80 = 130.
    float namesWidth = -kGoodsRow.gap;
    for (const Goods& each : goods)
        namesWidth += TextWidth(each.GetName(), style) + kGoodsRow.gap;
    // The further left of two edges: that of the names, centred, and that of the first cell.
    const float start = std::min(Centre(RectOf(NAME)).x - namesWidth / 2,
                                 PlaceInRow(RectOf(CELL), kGoodsRow, 0, static_cast<int>(goods.size())).left);
    // With the frame at 100, a start of 80 moves everything 20 to the right, while a start of 120
    // moves nothing.
    const float shift = std::max(RectOf(FRAME).left - start, 0.0f);

    m_goods.Draw(Moved(RectOf(CELL), shift, 0), kGoodsRow);
    if (goods.size() == 1) {
        const int quality = goods[0].quality;
        // Qualities outside 0 to 4 get white instead of being looked up.
        style.colour = quality >= 0 && quality <= kBestQuality ? GetGoodNameColorByPinzhi(quality) : kWhite;
        DrawText(goods[0].GetName(), Moved(RectOf(NAME), shift, 0), style);
    }
}
