/*
 * Shows what a blueprint makes and which materials it takes, asks for the composing and then shows
 * the finished piece. SetEquipCombin fills the page from the tables and sets it to Offered,
 * compose sends the request and moves it to Awaited, and SetCompundQuip moves it to Composed when
 * the fitting piece arrives. Update keeps counting the owned materials, and both the button and
 * the drawn rows rely on its last count.
 */
#include "Classes/screens/equipment/equipcombinpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/markup.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/random_property.h"
#include "ga/language/format_text.h"
#include "ga/ui/scrollbar.h"

// Only named as a template argument below, so a declaration is enough.
class CPackagePage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    RAIL = 1005,
    SCROLLBAR = 1006,
    NAME = 2000,
    VALUES = 2001,
    LEVEL = 2002,
    MONEY = 2005,
    COIN = 2006,
    CELL = 2007,
    PRODUCT = 2008,
    COMPOSE = 2009,
    CLOSE = 2010,
    LIST = 3000,
    FIRST_ROW = 3001,
};

enum Text {
    kLevel = 10089,
    kCompose = 10091,
    kToTheBag = 10092,
    kValues = 10093,
    kOwnedOfNeeded = 10094,
    kLacksMaterial = 10270,
    kComposing = 10271,
};

constexpr int kRowsInSight = 5;
constexpr float kPitch = 95, kIconSize = 60, kStoryScale = 0.8f;
constexpr unsigned kRowSet = 16;

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(LIST, "StaticNormal3"),
    dress::Icon(1001, 0, 189),
    dress::Icon(1002, 12, 4),
    dress::Icon(1003, 13, 1),
    dress::Frame(RAIL, "ScrollbarNormal").IfShown().Over(),
    dress::Icon(CELL, 0, 83).Over(),
    dress::Icon(COIN, 0, 30).Over(),
};

// 0 for one that pieces of this kind don't always have.
int valueOf(std::string_view kind, std::string_view property)
{
    // Takes the low end of the property's range.
    const std::vector<RandomProperty> all = GetRandomProperties(kind);
    const auto found = std::ranges::find(all, property, &RandomProperty::name);
    return found == all.end() ? 0 : found->low;
}

// The first line of it.
void drawStory(const std::string& story, const RECTF& rect)
{
    const std::vector<tagstringAndColor> pieces =
        StringChange(story, 0xFF977C64, 0, 0, rect.Width(), kStoryScale);
    // Stops at the first later piece that begins a new line. The very first piece is drawn even if
    // it carries that mark, so marks of yes, no, yes draw two pieces.
    for (size_t i = 0; i < pieces.size() && (i == 0 || !pieces[i].m_newLine); ++i)
        DrawText(pieces[i].m_text, Moved(rect, pieces[i].m_x, 0),
                 {.colour = pieces[i].m_color, .scale = kStoryScale, .align = Align::Left, .hasTags = true});
}

}  // namespace

void CEquipCombinPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    // One button for both jobs: compose() decides by the state whether it asks for the piece or
    // leads to the bag.
    OnClick(COMPOSE, [this] { compose(); });
    m_materials.Place(LIST, FIRST_ROW, {.pitch = kPitch, .rowsInSight = kRowsInSight});
    m_materials.Drive(SCROLLBAR, true);
    Enable(SCROLLBAR, false);
}

void CEquipCombinPage::tell(int level, int attack, int defence)
{
    SetText(LEVEL, formatText(kLevel, level));
    SetText(VALUES, formatText(kValues, attack, defence));
}

bool CEquipCombinPage::SetEquipCombin(const std::string& uuid)
{
    const CGoods* blueprint = FindMyGoods(uuid);
    // A recipe of 0 stands both for a piece that isn't found and for one that is no blueprint.
    const int recipe = blueprint ? static_cast<int>(blueprint->getEGP(EGP_BULEPRINT)) : 0;
    const zConfigTable* table = GetCompundTable();
    if (recipe == 0 || !table || !GetGoodsTable())
        return false;
    const std::string key = table->cell(recipe, "origname");
    if (key.empty())
        return false;

    // All the checks lie above this line, so a false result leaves the page showing what it did
    // before.
    m_blueprint = uuid;
    m_product = GetGoodsInfo(key);
    m_state = State::Offered;
    m_materials.Clear();
    // The owned amounts start at 0 and are filled in by Update.
    for (const Goods& goods : ParseGoods(table->cell(recipe, "material")))
        m_materials.Add({goods, 0, GetStringByID(GetGoodsTable()->cellToInt32(goods.key, "descid"))});
    Show(RAIL, m_materials.GetCount() <= kRowsInSight);

    SetText(COMPOSE, GetStringByID(kCompose));
    SetText(NAME, m_product.GetName());
    SetText(MONEY, std::to_string(table->cellToInt32(recipe, "compundmoney")));
    // No piece exists yet, so the numbers come from the tables; SetCompundQuip replaces them with
    // those of the real piece.
    tell(GetGoodsTable()->cellToInt32(key, "levellimit"), valueOf(key, "EGP_BASEATTACKADD"),
         valueOf(key, "EGP_BASEDEFENSEADD"));
    return true;
}

void CEquipCombinPage::SetCompundQuip(const std::string& uuid)
{
    const CGoods* piece = FindMyGoods(uuid);
    // Other goods may arrive during the wait, so the kind has to match the product. Outside the
    // wait every arrival is ignored.
    if (m_state != State::Awaited || !piece || m_product.key != std::string_view(piece->GetOrigName()))
        return;
    m_state = State::Composed;
    SetText(COMPOSE, GetStringByID(kToTheBag));
    // Only the GoodsInfo part is kept, which is enough for the icon and the frame.
    m_product = Equip(*piece);
    tell(static_cast<int>(piece->getEGP(EGP_LEVELLIMIT)), static_cast<int>(piece->getEGP(EGP_BASEATTACKADD)),
         static_cast<int>(piece->getEGP(EGP_BASEDEFENSEADD)));
}

void CEquipCombinPage::Open()
{
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
}

void CEquipCombinPage::Open(const std::string& uuid)
{
    // Does nothing for a uuid that isn't a blueprint's, or without the tables.
    if (SetEquipCombin(uuid))
        Open();
}

void CEquipCombinPage::Close()
{
    Page::Close();
    // Ends the wait too: a piece that arrives after closing no longer changes the page.
    m_state = State::Offered;
    m_materials.Clear();
}

void CEquipCombinPage::compose()
{
    // The piece is done, so the button now closes the page and opens the bag, unless that is open
    // already.
    if (m_state == State::Composed) {
        Close();
        if (!IsPageOpen<CPackagePage>())
            OpenPackagePage(0, 0);
    } else if (!m_canCompose) {
        TNoastL(kLacksMaterial);
    } else if (HasPausedToPay()) {
        // Set before the request, so that SetCompundQuip would accept even an answer that came at
        // once.
        m_state = State::Awaited;
        Me().CompundGoods(m_blueprint);
        TNoastL(kComposing);
    }
}

void CEquipCombinPage::Update()
{
    // Checked only before the request: composing may use the blueprint up, and the page must stay
    // open to show the result.
    if (m_state == State::Offered && !FindMyGoods(m_blueprint))
        return Close();
    for (Material& material : m_materials)
        material.owned = Me().GetGoodsAmountInBags(material.key);
    // True for an empty list as well, so a recipe without materials can be composed.
    m_canCompose = std::ranges::all_of(
        m_materials, [](const Material& material) { return material.owned >= material.count; });
}

void CEquipCombinPage::DrawOver()
{
    // Fills the list up to five rows with empty panels: three materials leave rows 3 and 4 to this
    // loop.
    for (int row = m_materials.GetCount(); row < kRowsInSight; ++row)
        DrawPanel(m_materials.GetCell(row).rect, "StaticNormal2", kRowSet);
    DrawGoodsFrame(m_product, RectOf(CELL));
    DrawIcon(RectOf(PRODUCT), m_product.imageSet, m_product.icon);
    m_materials.Draw([](const Material& material, const ListCell& row) {
        DrawPanel(row.rect, "StaticNormal2", kRowSet);
        const RECTF icon = RectAt(row.rect.left + 30, row.rect.top + 15, kIconSize, kIconSize);
        DrawIcon(icon, material.imageSet, material.icon);

        const bool isEnough = material.owned >= material.count;
        // Name and amounts take one half of the icon's height and the story the other, 30 each for
        // an icon of 60.
        const RECTF name = {icon.right + 15, row.rect.right, Centre(icon).y, icon.bottom};
        const TextStyle style = {.align = Align::Left};
        // With enough, the amounts are one text in one colour. Otherwise the owned number is split
        // off to stand out in red: 3 of 5 gives a red "3" and a gold "/5".
        if (isEnough)
            DrawRun(
                {{.text = material.GetName(), .colour = GetGoodNameColorByPinzhi(material.quality)},
                 {"  "},
                 {.text = formatText(kOwnedOfNeeded, material.owned, material.count), .colour = 0xFF10E600}},
                name, style);
        else
            DrawRun({{.text = material.GetName(), .colour = GetGoodNameColorByPinzhi(material.quality)},
                     {"  "},
                     {.text = std::to_string(material.owned), .colour = 0xFFFF0000},
                     {.text = formatText("/%d", material.count), .colour = kGoldText}},
                    name, style);
        drawStory(material.story, {name.left, name.right, icon.top, Centre(icon).y});
    });
}
