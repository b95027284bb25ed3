/*
 * Lists the pieces recommended in place of a worn one in a scrolling column, and reports the
 * values of the chosen one. ReadEquipRecommendInfo fills m_pieces from the tables and measures
 * each row; Draw lays the rows out by the same heights and sets up their touch areas and source
 * buttons as it goes. A tap goes through SetSelectRecommendEquip to the callback given to Place,
 * which must therefore come first. m_chosen is an index into m_pieces, so the two are reset
 * together.
 */
#include "Classes/screens/equipment/equip_recommendations.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/world/rules/gear/random_property.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

// From the first control on.
enum Part : unsigned { FRAME = 0, TITLE = 1, CELL = 2, SOURCE = 3, LIST = 4 };

enum Text { kTitle = 30625, kLevel = 30873 };

constexpr float kPieceGap = 2, kSourceGap = 20, kMargin = 5, kRightMargin = 30, kCellTop = 10;
constexpr float kTextScale = 0.7f;
constexpr ButtonLook kSourceButton = {
    .icon = 108, .heldIcon = 53, .grow = 2, .text = {.colour = 0xFFFFFEF0}, .sound = kNoSound};

// In the order of kMainProperties.
constexpr std::string_view kNames[] = {"EGP_BASEATTACKADD", "EGP_BASEDEFENSEADD", "EGP_BASEHP",
                                       "EGP_BASEMP",        "EGP_BASE_HPRECOVER", "EGP_BASE_HMRECOVER"};

MainValues valuesOf(const std::string& key)
{
    // The position of a name in kNames is its index in the result. Properties of other names are
    // dropped, missing ones stay 0, and the low end of the range is taken.
    MainValues values = {};
    for (const RandomProperty& property : GetRandomProperties(key, 3)) {
        const auto name = std::ranges::find(kNames, property.name);
        if (name != std::end(kNames))
            values[name - std::begin(kNames)] = property.low;
    }
    return values;
}

}  // namespace

void EquipRecommendations::Place(unsigned first, std::function<void(const std::optional<MainValues>&)> choose)
{
    m_first = first;
    m_choose = std::move(choose);
    m_scroller.Place(first + LIST, Axis::Down, kNoSwing);
    m_scroller.SetGrip(first + FRAME);
}

void EquipRecommendations::ClearEquipRecommendInfo()
{
    // The callback isn't told, so whoever shows the chosen values has to refresh them himself.
    m_pieces.clear();
    m_chosen = -1;
    m_scroller.Reset();
}

void EquipRecommendations::ReadEquipRecommendInfo(const std::string& worn)
{
    ClearEquipRecommendInfo();
    // Without the tables the list stays empty, which IsEmpty reports.
    const zConfigTable* table = GetEquipRecommendTable();
    if (!table || !GetGoodsTable())
        return;
    // Each family of columns is numbered from 1 and ends at its first empty cell: with 1 and 3
    // filled but 2 empty, only 1 is read.
    for (const char* column : {"SAMELEVEL_RECOMMAND_%d", "NOSAMELEVEL_RECOMMAND_%d"}) {
        for (int i = 1;; ++i) {
            const std::string key = table->cell(worn, formatText(column, i));
            if (key.empty())
                break;
            add(key);
        }
    }
    // Must match the spacing in Draw: two pieces 100 high need 5 + 2 * 102 = 209.
    float length = kMargin;
    for (const Piece& piece : m_pieces)
        length += piece.height + kPieceGap;
    m_scroller.SetLength(length);
}

void EquipRecommendations::add(const std::string& key)
{
    Piece piece{.goods = GetGoodsInfo(key),
                .level = formatText(kLevel, GetGoodsTable()->cellToInt32(key, "levellimit")),
                .values = valuesOf(key),
                .sources = GetNamedGoodsSources(key)};
    // Room for the cell with its two lines of text, or for all the buttons if they need more: a
    // cell 80 high asks for 136, but three buttons 40 high ask for 3 * 60 = 180.
    piece.height = std::max(at(CELL).Height() * 1.7f,
                            static_cast<float>(piece.sources.size()) * (at(SOURCE).Height() + kSourceGap));
    m_pieces.push_back(std::move(piece));
}

void EquipRecommendations::SetSelectRecommendEquip(int index)
{
    // A second tap on the same piece takes the choice back, and the callback then gets nothing.
    m_chosen = index == m_chosen ? -1 : index;
    m_choose(m_chosen >= 0 ? std::optional(m_pieces[m_chosen].values) : std::nullopt);
}

void EquipRecommendations::Draw()
{
    if (IsEmpty())
        return;
    DrawPanel(at(FRAME), "StaticNormal3");
    DrawPanel(at(TITLE), "StaticNormal6");
    DrawText(kTitle, at(TITLE), {.colour = 0xFFC0EFFF});

    const Clip clip = m_scroller.Show();
    const RECTF& area = m_scroller.GetArea();
    // The rows run towards smaller y: from an area.bottom of 500, a piece 100 high takes 395 to
    // 495 and the next one ends at 393.
    float y = area.bottom - kMargin;
    for (int i = 0; i < std::ssize(m_pieces); ++i) {
        const float height = m_pieces[i].height;
        const RECTF place =
            m_scroller.Scrolled({area.left + kMargin, area.right - kRightMargin, y - height, y});
        // A row out of sight gets no touch area or buttons either, but y still has to move past
        // it.
        if (m_scroller.IsInSight(place))
            draw(i, place);
        y -= height + kPieceGap;
    }
}

void EquipRecommendations::draw(int index, const RECTF& place)
{
    const Piece& piece = m_pieces[index];
    DrawPanel(place, "StaticNormal", 16);

    const float size = at(CELL).Width(), top = place.bottom - kCellTop;
    // The control gives only the left edge and the size; the height on the page comes from the
    // scrolled row.
    const RECTF cell = RectAt(at(CELL).left, top - size, size, size);
    if (index == m_chosen)
        DrawPanel(Grow(cell, 5), "StaticNormal");
    DrawGoods(piece.goods, cell);
    m_page.Touchable(cell, [this, index] { SetSelectRecommendEquip(index); });
    const TextStyle style = {.scale = kTextScale, .level = Level::Upper, .hasTags = true};
    const RECTF below = {cell.left, cell.right, cell.top - 2, cell.top - 2};
    DrawText(piece.goods.GetName(), below, style.Coloured(GetGoodNameColorByPinzhi(piece.goods.quality)));
    DrawText(piece.level, Moved(below, 0, -2 - TextHeight(style)), style.Coloured(0xFFCCC3BA));

    const RECTF& first = at(SOURCE);
    RECTF button = RectAt(first.left, top - first.Height(), first.Width(), first.Height());
    for (const GoodsSource& source : piece.sources) {
        // The source is captured by value, so a tap doesn't depend on m_pieces still holding it.
        m_page.Button(button, kSourceButton, ga::language::GetStringByID(source.placeText), [source] {
            // A source with a map or a scene leads there; any other is named by its guide.
            if (source.map != 0 || source.scene != 0)
                CGamePromptPage::DoGamePromptGuide("huiqi_tuijian_Open_guanka", source.map, source.scene);
            else
                CGamePromptPage::DoGamePromptGuide(source.guide.c_str(), "");
        });
        button = Moved(button, 0, -first.Height() - kSourceGap);
    }
}
