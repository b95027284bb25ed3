/*
 * Runs the counter of a shop: a list with five rows in sight, the details of the chosen ware and a
 * stepper for the count. A derived page calls Furnish first and then hands its goods to Fill or
 * FillBroken. From then on a tap goes through choose to tell, which passes the ware to Describe,
 * writes its texts and sets the range of the stepper. The buy button gives the chosen ware and the
 * count to the derived page's Buy. m_chosen is an index into m_wares, or -1 for none, so setting a
 * new list also resets it.
 */
#include "Classes/screens/shop/counter_shop.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

enum Id {
    ORNAMENT = 1002,
    TITLE = 1003,
    CLOSE = 1004,
    LIST = 2000,
    FIRST_ROW = 2001,
    NAME = 3000,
    PANEL = 3001,
    LEVEL = 3003,
    OCCUPATION = 3004,
    COUNT = 3006,
    MINUS = 3007,
    PLUS = 3008,
    BUY = 3009,
    ROW_ICON = 4000,
    ROW_GROUND = 4001,
    ROW_NAME = 4002,
    ROW_PRICE = 4003,
};

enum Text { kFirstOccupation = 10178, kAnyLevel = 160057 };

constexpr int kRows = 5;
constexpr float kPitch = 98;
constexpr int kOccupations = 4;

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(ORNAMENT, 10, 36),
};

}  // namespace

CounterShop::Ware::Ware(std::string name) : key(std::move(name)), goods(GetGoodsInfo(key))
{
    const zConfigTable* table = GetGoodsTable();
    // Without the table or a known item the four numbers keep their zeros, which tell shows as a
    // ware for any level and any occupation.
    if (!table || !goods)
        return;
    levelLimit = table->cellToInt32(goods.key, "levellimit");
    occupation = table->cellToInt32(goods.key, "occ");
    description = table->cellToInt32(goods.key, "descid");
    most = table->cellToInt32(goods.key, "maxcount");
}

void CounterShop::Furnish(const Style& style)
{
    m_style = style;
    Center();
    Wear(kDress);
    Wear(std::array{dress::Text(TITLE, style.title, {.colour = kBlueText})});
    OnClose(CLOSE, kCloseSound);
    // Both tests are needed: -1 would index outside the list, and the count stands at 0 while
    // nothing is chosen.
    OnClick(BUY, kNoSound, [this] {
        if (m_chosen >= 0 && m_count.Get() > 0)
            Buy(m_wares[m_chosen], m_count.Get());
    });
    m_count.Place(COUNT, MINUS, PLUS);
    m_wares.Place(LIST, FIRST_ROW, {.pitch = kPitch, .rowsInSight = kRows});
    m_wares.OnTap(kButtonSound, [this](int row) { choose(row); });
}

void CounterShop::Close()
{
    Page::Close();
    m_wares.Reset();
}

// The old choice is dropped right after the swap, since its index would point at another ware of
// the new list or past its end.
void CounterShop::FillBroken(std::vector<Ware> wares)
{
    m_wares.Set(std::move(wares));
    ChooseNone();
}

void CounterShop::ChooseNone()
{
    m_chosen = -1;
    // Describe gets a default Ware here, so each derived page must cope with an empty key and
    // zeros.
    Describe({});
    for (const unsigned id : {NAME, LEVEL, OCCUPATION})
        SetText(id, "");
    m_count.Reset(0, 0);
}

void CounterShop::Fill(std::vector<Ware> wares)
{
    FillBroken(std::move(wares));
    if (m_wares.empty())
        return;
    // The first ware may start at a count of 0, while one that he taps starts at 1 or more.
    m_chosen = 0;
    tell(m_wares[0], 0);
}

void CounterShop::choose(int row)
{
    if (row == m_chosen)
        return;
    m_chosen = row;
    tell(m_wares[row], 1);
}

void CounterShop::tell(const Ware& ware, int least)
{
    // Occupations 1 to 4 have consecutive texts: 3 gives 10178 + 3 - 1 = 10180. Any other number
    // takes the style's own text.
    const bool isForOne = ware.occupation >= 1 && ware.occupation <= kOccupations;
    Describe(ware);  // a text keeps the colour that it was set in
    SetText(NAME, ware.goods.GetName());
    SetText(LEVEL, ware.levelLimit ? std::to_string(ware.levelLimit) : GetStringByID(kAnyLevel));
    SetText(OCCUPATION,
            GetStringByID(isForOne ? kFirstOccupation + ware.occupation - 1 : m_style.anyOccupation));
    // The larger minimum wins: a tapped ware with least 0 starts at 1, one with least 10 at 10.
    m_count.Reset(std::max(ware.least, least), ware.most);
}

unsigned CounterShop::NameColourOf(const GoodsInfo& goods) const
{
    return goods.quality >= 0 && goods.quality <= 4 ? GetGoodNameColorByPinzhi(goods.quality)
                                                    : m_style.nameColour;
}

// Drawing

void CounterShop::DrawUnder()
{
    const RECTF& list = RectOf(LIST);
    DrawPanel({list.left - 5, list.right, list.top - 5, list.bottom + 5}, "StaticNormal3");
}

void CounterShop::drawPlace(const ListCell& row)
{
    DrawPanel(row[ROW_GROUND], "StaticNormal6", 16);
    if (row.index == m_chosen)
        DrawPanel(row.rect, "StaticNormal7", 16);
    DrawIcon(row[ROW_ICON], 0, 83);
}

void CounterShop::DrawOver()
{
    m_count.Draw();
    // Places without goods still get their ground and icon frame: with 2 goods, places 2, 3 and 4
    // are filled. The clip keeps them inside the list's area.
    if (const int count = m_wares.GetCount(); count < kRows) {
        const Clip clip(m_wares.GetArea());
        for (int place = count; place < kRows; ++place)
            drawPlace(m_wares.GetCell(place));
    }
    m_wares.Draw([this](const Ware& ware, const ListCell& row) {
        drawPlace(row);
        DrawGoods(ware.goods, row[ROW_ICON], {.frame = m_style.frame, .inset = 5});
        DrawText(ware.goods.GetName(), row[ROW_NAME],
                 {.colour = NameColourOf(ware.goods), .align = Align::Left});
        const RECTF price = row[ROW_PRICE];
        constexpr float kCoinWidth = 33.3f, kCoinHeight = 28.8f;
        DrawIcon(RectAt(price.left, Centre(price).y - kCoinHeight / 2, kCoinWidth, kCoinHeight),
                 ware.coinImageSet, ware.coinIcon);
        DrawPrice(ware, Moved(price, kCoinWidth, 0));
    });
}
