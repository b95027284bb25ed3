/*
 * Keeps the piece being improved and the list beside it for the pages built on UpgradePage. Open
 * fills the list and chooses a piece, choose tells the derived page through Choose and then
 * Describe, and Update calls Describe again whenever the piece's marks change. The piece is held
 * by uuid and looked up at each use, so losing it shows as a null and closes the page. A tab hands
 * the uuid and type to the next page, and this one closes once the other is up.
 */
#include "Classes/screens/equipment/upgrade_page.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/goods_actions.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/ui/manager.h"

// The names are enough for GetPageDialog below, so this base doesn't depend on the headers of its
// own pages.
class CChongXingPage;
class CQianghuaPage;
class CWashRefinePage;
class CXiangQianPage;

namespace {

constexpr int kListTitle = 11689;
constexpr int kSlots = 10;

struct Function {
    const char* variable;
    int tab;  // texts
    int refusal;
    ga::ui::Dialog* (*page)();
};
// The order must be that of Upgrade: functionOf uses the kind as an index, and PlaceUpgrade
// numbers the tabs by it.
constexpr Function kFunctions[] = {
    {"function_upstar", 38017, 11009, GetPageDialog<CChongXingPage>},
    {"function_qianghua", 38018, 11007, GetPageDialog<CQianghuaPage>},
    {"function_inlay", 38019, 11008, GetPageDialog<CXiangQianPage>},
    {"function_xilian", 38040, 11130, GetPageDialog<CWashRefinePage>},
};

const Function& functionOf(Upgrade kind)
{
    return kFunctions[static_cast<int>(kind)];
}

bool hasFunction(Upgrade kind)
{
    return Me().GetVarInt(functionOf(kind).variable) > 0;
}

// If not, he is told so.
bool allows(Upgrade kind)
{
    if (hasFunction(kind))
        return true;
    PlayUiSoundEffect(kButtonSound);
    TNoastL(functionOf(kind).refusal);
    return false;
}

// Nothing opens when the dialog is missing or isn't an UpgradePage.
void open(Upgrade kind, const std::string& uuid, int type)
{
    if (auto* page = dynamic_cast<UpgradePage*>(functionOf(kind).page()))
        page->Open(uuid, type);
}

}  // namespace

void UpgradePage::PlaceUpgrade(const UpgradeLook& look)
{
    m_look = look;
    m_look.page.titleStyle = kPageTitle.Scaled(1.5f);
    Furnish(m_look.page);
    // Returning false refuses the close, which keeps the page up while CanLeave says no.
    OnClose(look.page.close, kCloseSound, [this] {
        if (!CanLeave())
            return false;
        Close();
        return true;
    });
    std::vector<TabRow::Tab> tabs;
    for (unsigned i = 0; i < std::size(kFunctions); ++i)
        tabs.push_back({look.firstTab + i, kFunctions[i].tab});
    m_tabs.Place(std::move(tabs), [this](int tab) { leadTo(static_cast<Upgrade>(tab)); },
                 {.drop = look.tabDrop});
    // Asked for a tab whose function is still closed, the gate refuses and shows that function's
    // notice.
    m_tabs.SetGate([](int tab) { return allows(static_cast<Upgrade>(tab)); });
    m_tabs.SetChosen(static_cast<int>(look.kind));

    m_rows.Place(look.list.area, look.list.row,
                 {.pitch = RectOf(look.list.pitch).Height(),
                  .rowsInSight = ListShape::kToTheEdge,
                  .swing = {.strength = 3.5f}});
    m_rows.OnTap([this](Row& row) { choose(row.uuid); });
}

CGoods* UpgradePage::GetPiece() const
{
    return FindMyGoods(m_uuid);
}

bool UpgradePage::CanImprove(const CGoods& piece) const
{
    return piece.getEGP(EGP_PINZHI) != 0;
}

// Opening and closing

void UpgradePage::Open(const std::string& uuid, int type)
{
    if (m_look.openSound != kNoSound)
        PlayUiSoundEffect(m_look.openSound);
    const CGoods* piece = FindMyGoods(uuid);
    if (!piece || !CanShow(*piece))
        return;
    // Without this, choose would return early for the piece shown last time, and the page would
    // keep its old contents.
    m_uuid.clear();
    fill(type);
    if (type != kWorn)
        m_rows.Add({uuid});
    refreshRows();
    m_rows.Reset();
    choose(uuid);
    // A worn piece may be missing from the list, when it is locked for instance. It is still the
    // chosen one, just without a row.
    if (const int index = indexOf(uuid); index >= 0)
        m_rows.BringIntoView(index);
    Open();
}

void UpgradePage::Open()
{
    // Close empties the rows but keeps m_uuid, so a page opened without a piece returns to the
    // last one if it is still listed, and otherwise to row 0.
    if (m_rows.empty() && GetMainPlayer()) {
        fill(kWorn);
        // The uuid is copied because the other Open clears the rows it would refer to.
        if (!m_rows.empty())
            return Open(std::string(m_rows[std::max(indexOf(m_uuid), 0)].uuid), kWorn);
    }
    if (GetPiece())
        BeginPopup();
}

void UpgradePage::Close()
{
    FullPage::Close();
    m_rows.Clear();
}

// Drops the uuid too, which Close keeps, so another role doesn't begin with this one's piece.
void UpgradePage::ForgetRole()
{
    m_uuid.clear();
    m_rows.Clear();
}

void UpgradePage::leadTo(Upgrade kind)
{
    // The tab goes back to this page's own kind, ready for its next opening. If the other page
    // declines the piece, this one stays open with the right tab marked.
    m_tabs.SetChosen(static_cast<int>(m_look.kind));
    open(kind, m_uuid, m_type);
    auto* next = dynamic_cast<UpgradePage*>(ga::ui::Manager::GetInstance()->GetPopUpDialog());
    if (next && next != this)
        Close();
}

// The list

void UpgradePage::fill(int type)
{
    m_type = type;
    m_rows.Clear();
    const CPlayer& player = Me();
    // For any other type the loop doesn't run and the list stays empty; Open then adds the single
    // piece.
    for (unsigned slot = 0; type == kWorn && slot < kSlots; ++slot) {
        const CGoods* piece = player.GetGoodsByPosInEquip(slot);
        if (piece && hasFunction(m_look.kind) && piece->getEGP(EGP_EQUIPLOCK) == 0 && CanImprove(*piece))
            m_rows.Add({piece->GetUUID()});
    }
}

int UpgradePage::indexOf(const std::string& uuid) const
{
    const auto row = std::ranges::find(m_rows, uuid, &Row::uuid);
    return row == m_rows.end() ? -1 : static_cast<int>(row - m_rows.begin());
}

void UpgradePage::choose(const std::string& uuid)
{
    if (uuid == m_uuid)
        return;
    // Set before Choose, because overrides ask GetPiece for the new piece.
    m_uuid = uuid;
    Choose();
    if (const CGoods* piece = GetPiece())
        describe(*piece);
}

void UpgradePage::describe(const CGoods& piece)
{
    // Remembered before describing, so Update stays quiet until something changes again.
    m_marks = marksOf(piece);
    Describe(piece);
}

UpgradePage::Marks UpgradePage::marksOf(const CGoods& piece)
{
    Marks marks = {piece.GetGoodsLevel(), piece.getEGP(EGP_EUIP_STAR), piece.GetGoodsPower()};
    // The first three places are taken, which leaves room for nine gem holes at most; unused
    // places stay 0.
    std::ranges::transform(kGemHoles, marks.begin() + 3,
                           [&](EGoodProperty hole) { return piece.getEGP(hole); });
    return marks;
}

void UpgradePage::refreshRows()
{
    // Lost pieces have to go first, since the loop below dereferences each lookup. Equip is
    // rebuilt just for rows whose marks changed or that have none yet.
    m_rows.RemoveIf([](const Row& row) { return !FindMyGoods(row.uuid); });
    for (Row& row : m_rows) {
        const CGoods& piece = *FindMyGoods(row.uuid);
        if (const Marks marks = marksOf(piece); marks != row.marks || !row.piece) {
            row.marks = marks;
            row.piece = Equip(piece);
        }
    }
}

void UpgradePage::Update()
{
    const CGoods* piece = GetPiece();
    if (!piece)
        return Close();
    refreshRows();
    if (const Marks marks = marksOf(*piece); marks != m_marks)
        describe(*piece);
}

RECTF UpgradePage::GetChosenRow() const
{
    const int index = indexOf(m_uuid);
    const RECTF row = index < 0 ? RECTF() : m_rows.GetCell(index).rect;
    // Effects would otherwise play over the page where the row has been scrolled away.
    return m_rows.IsInSight(row) ? row : RECTF();
}

void UpgradePage::DrawOver()
{
    m_tabs.Draw();
    if (m_type == kWorn)
        DrawText(kListTitle, RectOf(m_look.list.title), {.colour = kBlueText, .scale = 1.2f});
    m_rows.Draw([this](Row& listed, const ListCell& row) {
        DrawIcon(row.rect, 0, 83);
        listed.cell.Draw(listed.piece, row.rect, m_look.list.look);
        if (listed.uuid == m_uuid)
            DrawIcon({row.rect.left - 10, row.rect.right + 30, row.rect.top - 10, row.rect.bottom + 10}, 2,
                     2);
    });
}
