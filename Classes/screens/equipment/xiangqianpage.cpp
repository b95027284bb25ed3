/*
 * Lets the player choose a hole of the shown piece, then a gem of the bag for it, and asks the
 * player object to inlay or remove. The chosen hole steers the page: without one the description
 * of the piece is drawn, with one the list of fitting gems, and each new choice drops the chosen
 * stone and rebuilds the list. A request clears the choice at once; its outcome arrives separately
 * through PlayInlaySuccEffectInHole, which starts the effect and rewrites the description. The
 * chosen stone is held by its uuid and looked up again on use, since it may have left the bag
 * meanwhile.
 */
#include "Classes/screens/equipment/xiangqianpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/language/format_text.h"

class CFreshRoleAttributePage;
class CPackagePage;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

// Each ordinary hole owns a block of a hundred controls from FIRST_HOLE on: hole 3 begins at 2200
// and hole 6 at 2500, so CRYSTAL_HOLE at 2600 is the first number free after them.
enum Id {
    TEXT_FRAME = 1000,
    EMBLEM = 1001,
    TITLE = 1002,
    HELP = 1003,
    POWER_PLATE = 1104,
    POWER_LABEL = 1105,
    POWER = 1106,
    TEXT = 1200,
    NAME = 1201,
    TEXT_BAR = 1301,
    WORTH_FRAME = 1400,
    WORTH = 1401,
    WORTH_ICON = 1402,
    FIRST_HOLE = 2000,
    CRYSTAL_HOLE = 2600,
    STONES_FRAME = 3000,
    STONES = 3001,
    NO_STONES = 3002,
    DETAIL = 4000,
    INLAY = 5000,
    REMOVE = 5001,
    PURSE = 6000,
    FIRST_TAB = 7000,
    LIST_TITLE = 8000,
    LIST_ROW = 8001,
    LIST_PITCH = 8002,
    LIST = 8003,
    CLOSE = 10000,
    STONES_BAR = 10001,
};
// Of a hole, from its frame on.
enum Part { FRAME, LABEL, ICON, PARTS = 100 };

// Numbers of texts. kAnyOccupation is the first of three in a row, as describeLines adds an
// occupation of 0 to 2 to it.
enum Text {
    kNameWithLevel = 10846,
    kHintInHole = 10847,
    kHintOfPiece = 10848,
    kGrade = 10975,
    kLevelLimit = 11125,
    kOccupation = 11126,
    kTitle = 11127,
    kAnyOccupation = 30210,
    kBagIsFull = 30339,
    kNoHoleToInlay = 30382,
    kNoHoleToEmpty = 30383,
    kNoStoneChosen = 30384,
    kHoleIsEmpty = 30385,
    kCrystalIsIn = 30631,
    kNoCrystalHole = 30632,
    kEmptyCrystalHole = 30635,
    kNoStones = 33101,
    kOpensNext = 33203,
    kOpensAfterThat = 33204,
    kHelp = 160033,
    kHint = 180867,
};

// Holes count from 1. The crystal hole is 9, so "greater than kHoles" singles it out, and loops go
// over kAllHoles because there is no 7 or 8.
constexpr int kHoles = 6, kAllHoles[] = {1, 2, 3, 4, 5, 6, 9};
constexpr unsigned kCrystal = 13;  // a type of goods
// Room for the icon of 75 that drawStones sets 2 below the top of a row.
constexpr float kStoneRow = 80;
constexpr unsigned kPlainLine = 0xFFCBBEAA, kStory = 0xFF6A6A6A;

constexpr DescStyle kLines = {.scale = 0.9f, .label = "%s  ", .hasBars = true, .story = kStory};
constexpr Dress kDress[] = {
    dress::Frame(TEXT_FRAME, "GroupBoxNormal").IfShown(),
    dress::Frame(TEXT, "StaticNormal3").IfShown(),
    dress::Frame(WORTH_FRAME, "StaticNormal3"),
    dress::Icon(WORTH_ICON, 15, 1),
    dress::Frame(STONES_FRAME, "GroupBoxNormal").IfShown(),
    dress::Frame(STONES, "StaticNormal3").IfShown(),
    dress::Icon(POWER_PLATE, 10, 36).Over(),
    dress::Icon(POWER_LABEL, 25, 69).Over(),
};

// Hole 1 gives EGP_HOLE_GEM_1 itself and hole 4 the value three further on, so those six
// properties must stay consecutive. kNoHole would land before the first of them; callers rule it
// out beforehand.
EGoodProperty propertyOf(int hole)
{
    return hole > kHoles ? EGP_HOLE_WEAPEAN : static_cast<EGoodProperty>(EGP_HOLE_GEM_1 + hole - 1);
}

// The hole's first control.
unsigned controlOf(int hole)
{
    return hole > kHoles ? CRYSTAL_HOLE : FIRST_HOLE + (hole - 1) * PARTS;
}

// Ordinary holes open in order: with a count of 3, holes 1 to 3 are open and 4 to 6 closed. The
// crystal hole is open as soon as the piece has its property at all; whether a gem is in it is
// told by the value not being 0.
bool isOpen(const CGoods& piece, int hole)
{
    return hole > kHoles ? piece.checkEGP(EGP_HOLE_WEAPEAN)
                         : hole <= static_cast<int>(piece.getEGP(EGP_HOLE_NUM));
}

// What a kind of equipment takes, as its place has it.
std::string hintOf(const CGoods& piece, const std::string& column)
{
    // A text number of 0 stands for no hint and comes back as an empty string, which callers test
    // before they write a heading or a line.
    const int text =
        cellNumber(GetInlayHole2StoneTypeTable(), static_cast<int>(piece.getEGP(EGP_EQUIPPOS)), column);
    return text != 0 ? GetStringByID(text) : "";
}

}  // namespace

void CXiangQianPage::Build()
{
    PlaceUpgrade({.kind = Upgrade::Inlay,
                  .page = {.emblem = EMBLEM,
                           .title = TITLE,
                           .titleText = kTitle,
                           .close = CLOSE,
                           .help = HELP,
                           .helpText = kHelp,
                           .purse = PurseFields(PURSE)},
                  .firstTab = FIRST_TAB,
                  .list = {LIST_TITLE, LIST_ROW, LIST_PITCH, LIST}});
    Wear(kDress);
    MakeInert({TEXT_FRAME, TEXT, WORTH_FRAME, STONES_FRAME, STONES});

    m_text.Place(TEXT, kLines);
    m_text.Drive(TEXT_BAR, true);
    const RECTF& stones = RectOf(STONES);
    // The model cell lies along the bottom edge of the list's area and is one row high.
    m_stones.Place(stones, {stones.left, stones.right, stones.bottom - kStoneRow, stones.bottom},
                   {.rowsInSight = ListShape::kToTheEdge, .swing = kSwingBySpeed});
    m_stones.Drive(STONES_BAR, true);
    m_stones.OnTap(kButtonSound, [this](const Stone& stone) { chooseStone(stone.uuid); });
    m_detail.Place(DETAIL, {.scale = 0.9f});
    SetText(NO_STONES, GetStringByID(kNoStones));

    // Frame and icon of a hole act alike. The hole is captured by value, as the handlers outlive
    // the loop.
    for (const int hole : kAllHoles) {
        for (const Part part : {FRAME, ICON})
            OnClick(controlOf(hole) + part, [this, hole] { return OnTouchHole(hole); });
    }
    OnClick(INLAY, [this] { OnTouchXiangQian(); });
    OnClick(REMOVE, [this] { OnTouchZhaiChu(); });
    OnClick(NO_STONES, [this] { leadToDraw(false); });
}

// Resets the choice after closing, so that the page opens next time on the description and not on
// a hole chosen earlier.
void CXiangQianPage::Close()
{
    UpgradePage::Close();
    Choose();
}

// A piece whose holes are all filled still counts, since gems can also be taken out of it.
bool CXiangQianPage::CanImprove(const CGoods& piece) const
{
    return piece.getEGP(EGP_HOLE_NUM) != 0 || piece.checkEGP(EGP_HOLE_WEAPEAN);
}

// Forgets what belonged to the former piece. Without the reset of m_effectHole, a running effect
// would go on over the same hole of the next one.
void CXiangQianPage::Choose()
{
    m_effectHole = kNoHole;
    chooseHole(kNoHole);
}

void CXiangQianPage::Update()
{
    UpgradePage::Update();
    if (!GetPiece())
        return;
    // Follows gems that enter or leave the bag while a hole is chosen, and keeps the scroll
    // position. It comes before showPanes, which asks whether the list is empty.
    if (m_hole != kNoHole)
        FreshStoneList(false);
    showPanes();
}

// There are three states: the description without a hole, the list with a hole, and the list with
// the NO_STONES notice when nothing fits. A bar appears only with its own pane, and only when
// there is something to scroll.
void CXiangQianPage::showPanes()
{
    const bool describes = m_hole == kNoHole;
    Show({TEXT_FRAME, TEXT, WORTH}, describes);
    Show({STONES_FRAME, STONES}, !describes);
    Show(TEXT_BAR, describes && m_text.GetMaxOffset() > 0);
    Show(STONES_BAR, !describes && m_stones.GetMaxOffset() > 0);
    Show(NO_STONES, !describes && m_stones.empty());
}

// The piece

void CXiangQianPage::Describe(const CGoods& piece)
{
    const char* name = GetStringByID(static_cast<int>(piece.GetGoodsNameID()));
    const unsigned level = piece.GetGoodsLevel();
    SetText(NAME, level > 0 ? formatText(kNameWithLevel, name, level) : name,
            GetGoodNameColorByPinzhi(static_cast<int>(piece.getEGP(EGP_PINZHI))));
    ShowWorth(*this, WORTH, piece);
    m_text.Set(describeLines(piece));
}

// Lines are broken to the width of m_text, so that view must have been placed by Build before this
// runs.
DescLines CXiangQianPage::describeLines(const CGoods& piece) const
{
    DescWriter writer(kLines, m_text.GetWidth());
    const QualityGrade grade =
        GetGoodsQualityNameAndColorByQuality(static_cast<int>(piece.getEGP(EGP_QUALITY)));
    writer.Start();
    writer.Label(GetStringByID(kGrade), kPlainText);
    writer.Add(grade.name, grade.colour);
    if (piece.checkEGP(EGP_LEVELLIMIT)) {
        writer.Start();
        writer.Add(formatText(kLevelLimit, piece.getEGP(EGP_LEVELLIMIT)), kPlainLine);
    }
    // The first two have texts of their own.
    const int occupation = std::max(static_cast<int>(piece.getEGP(EGP_OCC)), 0);
    // A negative occupation has been raised to 0. Thus 0, 1 and 2 read texts 30210 to 30212, and
    // from 3 on the name comes from the model's data.
    writer.Start();
    writer.Add(formatText(kOccupation, occupation > 2 ? GetRoleOccName(GetModelInfo(occupation), 0)
                                                      : GetStringByID(kAnyOccupation + occupation)),
               kPlainLine);
    if (const std::string hint = hintOf(piece, "inlaystonedesc"); !hint.empty())
        writer.Heading(formatText(kHintOfPiece, hint), kWhite);
    if (const std::vector<std::string> gains = GemLines(GemValuesOf(piece)); !gains.empty()) {
        writer.Heading(kGemHeadingText);
        for (const std::string& gain : gains)
            writer.Wrap(gain, kLines.value);
    }
    writer.Start();
    if (piece.checkEGP(EGP_GOODSDESC))
        writer.Markup(GetStringByID(static_cast<int>(piece.getEGP(EGP_GOODSDESC))), kLines.story);
    return writer.Take();
}

// Holes

bool CXiangQianPage::OnTouchHole(int hole)
{
    const CGoods* piece = GetPiece();
    if (!piece || !isOpen(*piece, hole))
        return false;
    // A second press on the chosen hole lets go of it and brings the description back.
    chooseHole(hole == m_hole ? kNoHole : hole);
    return true;
}

// Sets m_hole first, because FreshStoneList filters by it. With kNoHole the list and the detail
// simply end up empty. An occupied hole shows what its gem gives, an empty one what may go into
// it.
void CXiangQianPage::chooseHole(int hole)
{
    m_hole = hole;
    m_stone.clear();
    m_detail.Clear();
    FreshStoneList(true);
    const CGoods* piece = hole == kNoHole ? nullptr : GetPiece();
    if (!piece)
        return;
    if (piece->getEGP(propertyOf(hole)) != 0)
        CalculateStoneDetailInfo(GemInHole(*piece, propertyOf(hole)), nullptr);
    else
        showHints(*piece);
}

void CXiangQianPage::showHints(const CGoods& piece)
{
    // The hole's number is part of the column name: hole 3 reads "holeinlaydesc_3", the crystal
    // hole "holeinlaydesc_9".
    const std::string hint = hintOf(piece, formatText("holeinlaydesc_%d", m_hole));
    if (hint.empty())
        return;
    if (m_hole != kCrystalHole)
        m_detail.AddText(std::string("#7a7c7d") + GetStringByID(kHintInHole));
    m_detail.AddText((m_hole == kCrystalHole ? "#cbbeaa" : "#545556") + formatText(kHint, hint));
}

// The item is null for a gem already in a hole, where only its name is at hand; a gem of the bag
// passes its goods too. Clearing comes before the test, so an empty name leaves no old lines
// behind.
void CXiangQianPage::CalculateStoneDetailInfo(const char* gem, const CGoods* item)
{
    m_detail.Clear();
    if (!*gem)
        return;
    m_detail.AddText(std::string("#fab81a") + GetStringByID(kGemHeadingText));
    // The leading :: is needed: the bare name would find this member function instead of the free
    // one.
    for (const std::string& line : ::CalculateStoneDetailInfo(gem, item))
        m_detail.AddText("#ccc3ba" + line);
}

// The gems that fit

void CXiangQianPage::FreshStoneList(bool fromTheStart)
{
    // With no hole chosen this stays empty, and so the list is emptied below.
    std::map<std::string, CGoods*> fitting;
    if (m_hole != kNoHole)
        Me().GetBaoShiList(GetUuid(), fitting, m_hole);
    // Crystals belong in the crystal hole alone and other gems in the others. A crystal for hole 3
    // compares true with false and is dropped; for hole 9 it compares true with true and stays.
    std::erase_if(fitting, [this](const auto& entry) {
        return (entry.second->GetGoodsType() == kCrystal) != (m_hole == kCrystalHole);
    });
    // No uuid occurs twice on either side, so equal size and every listed uuid found again mean
    // the same set. This spares the rebuilding and sorting on most updates, since Update comes
    // here while a hole is chosen.
    const bool isSame =
        fitting.size() == m_stones.size() &&
        std::ranges::all_of(m_stones, [&](const Stone& stone) { return fitting.contains(stone.uuid); });
    if (!isSame) {
        std::vector<Stone> stones;
        for (const auto& [uuid, gem] : fitting)
            stones.push_back({uuid, GetGoodsInfo(gem->GetOrigName()),
                              GetStoneNameColour(static_cast<int>(gem->getEGP(EGP_PINZHI))),
                              gem->GetGoodsType(), gem->GetGemGoodsLevel()});
        // Highest type first, and within a type the highest level: type 4 level 1 stands before
        // type 3 level 7. Equal ones keep the uuid order of the map, so they don't change places
        // between rebuilds.
        std::ranges::stable_sort(stones, std::greater(),
                                 [](const Stone& stone) { return std::pair(stone.type, stone.level); });
        m_stones.Set(std::move(stones));
        // A chosen gem that no longer fits or has left the bag must not stay chosen, or the next
        // inlay would name it.
        if (!fitting.contains(m_stone))
            m_stone.clear();
    }
    if (fromTheStart)
        m_stones.Reset();
}

// Unlike a hole, a stone isn't let go by a second tap; that tap changes nothing. A row whose gem
// has just left the bag is ignored.
void CXiangQianPage::chooseStone(const std::string& uuid)
{
    const CGoods* gem = FindMyGoods(uuid);
    if (!gem || uuid == m_stone)
        return;
    m_stone = uuid;
    CalculateStoneDetailInfo(gem->GetOrigName(), gem);
}

// Inlaying

bool CXiangQianPage::FreshButtonCanBeUse(bool isInlay) const
{
    // Dereferenced untested: both callers check GetPiece first.
    const CGoods& piece = *GetPiece();
    const bool hasStone = FindMyGoods(m_stone);
    const bool isOccupied = m_hole != kNoHole && piece.getEGP(propertyOf(m_hole)) != 0;
    // The first condition that applies decides, and 0 means allowed. Removing needs only an
    // occupied hole. For inlaying, an occupied crystal hole is refused with kCrystalIsIn even if a
    // stone is chosen, while an occupied hole 2 with a stone chosen gives 0 and goes ahead.
    const int refusal = m_hole == kNoHole                      ? isInlay ? kNoHoleToInlay : kNoHoleToEmpty
                        : !isOpen(piece, m_hole)               ? kNoCrystalHole
                        : !isInlay                             ? isOccupied ? 0 : kHoleIsEmpty
                        : m_hole == kCrystalHole && isOccupied ? kCrystalIsIn
                        : hasStone                             ? 0
                                                               : kNoStoneChosen;
    if (refusal != 0)
        TNotify(refusal);
    return refusal == 0;
}

void CXiangQianPage::OnTouchXiangQian()
{
    if (!GetPiece() || !FreshButtonCanBeUse(true))
        return;
    // Must come before chooseHole, which clears both m_stone and m_hole.
    Me().InlayGem(GetUuid(), m_stone, m_hole);
    chooseHole(kNoHole);
}

void CXiangQianPage::OnTouchZhaiChu()
{
    if (!GetPiece() || !FreshButtonCanBeUse(false))
        return;
    CPlayer& player = Me();
    // The gem needs a place in the bag. Place 0 is a valid one; a negative number means there is
    // none.
    if (const int place = player.GetOneEmptyPosInBag(); place >= 0)
        player.RemoveGem(GetUuid(), m_hole, place);
    else
        TNotify(kBagIsFull);
    chooseHole(kNoHole);
}

// Numbers that are no hole are dropped here, since controlOf would take 7 or 8 for the crystal
// hole. A removal plays nothing and ends an effect still running, but the description is rewritten
// in both cases, as its gem lines have changed.
void CXiangQianPage::PlayInlaySuccEffectInHole(int hole, bool isRemoved)
{
    if (hole != kCrystalHole && (hole < 1 || hole > kHoles))
        return;
    m_effectHole = isRemoved ? kNoHole : hole;
    m_effect.Restart();
    if (const CGoods* piece = GetPiece())
        Describe(*piece);
}

// Where gems are to be had.
void CXiangQianPage::leadToDraw(bool isMall)
{
    // This page and the two others are closed before the mall or the guide takes over.
    Close();
    ClosePage<CPackagePage>();
    ClosePage<CFreshRoleAttributePage>();
    if (isMall)
        OpenCShoppingMallPage(1);
    else
        CGamePromptPage::DoGamePromptGuide("LuckyDrawPageGuide", "");
}

// Does for a guide what a tap would do, so it checks visibility itself. Closed holes are still
// turned away by OnTouchHole.
void CXiangQianPage::OnTouchBt(unsigned control)
{
    if (!IsVisible())
        return;
    if (control == CLOSE)
        return Close();
    if (control == NO_STONES && Get<ga::ui::Control>(NO_STONES).IsVisible())
        return leadToDraw(true);
    if (control == INLAY)
        return OnTouchXiangQian();
    if (control == REMOVE)
        return OnTouchZhaiChu();
    for (const int hole : kAllHoles) {
        if (control == controlOf(hole) + FRAME || control == controlOf(hole) + ICON)
            OnTouchHole(hole);
    }
}

// Drawing

void CXiangQianPage::drawHole(const CGoods& piece, int hole)
{
    const unsigned first = controlOf(hole);
    const bool isHoleOpen = isOpen(piece, hole), isCrystal = hole == kCrystalHole;
    // A closed crystal hole has a frame of its own, 16, which wins over the frames for chosen, 6,
    // and not chosen, 8.
    DrawIcon(RectOf(first + FRAME), 11, isCrystal && !isHoleOpen ? 16 : hole == m_hole ? 6 : 8);
    if (isHoleOpen) {
        if (const GoodsInfo& gem = GetGoodsInfo(GemInHole(piece, propertyOf(hole)))) {
            DrawIcon(RectOf(first + ICON), gem.imageSet, gem.icon);
            DrawText(gem.GetName(), RectOf(first + LABEL), {.colour = GetStoneNameColour(gem.quality)});
        } else if (isCrystal) {
            DrawText(kEmptyCrystalHole, RectOf(first + LABEL), {.colour = 0xFFFF9900});
        }
        return;
    }
    if (isCrystal)
        return;
    DrawIcon(IconIn(RectOf(first + ICON), 5, 1), 5, 1);
    // The first two of those that it can be given say how.
    const int firstClosed = static_cast<int>(piece.getEGP(EGP_HOLE_NUM)) + 1;
    // With 4 original holes and 4 open, hole 5 yields 2 and hole 6 yields 1, so they read
    // kOpensNext and kOpensAfterThat. Once 5 are open, hole 6 yields 2 and moves up to kOpensNext.
    const int left = kHoles - static_cast<int>(piece.getEGP(EGP_ORIGINAL_HOLE_NUM)) - (hole - firstClosed);
    if (left == 2 || left == 1)
        DrawText(left == 2 ? kOpensNext : kOpensAfterThat, RectOf(first + LABEL),
                 {.colour = 0xFFDF0000, .outline = 0x7F000000});
}

void CXiangQianPage::DrawOver()
{
    UpgradePage::DrawOver();
    const CGoods* piece = GetPiece();
    if (!piece)
        return;
    for (const int hole : kAllHoles)
        drawHole(*piece, hole);
    DrawDigits(piece->GetGoodsPower(), RectOf(POWER));
    if (m_hole == kNoHole)
        m_text.Draw();
    else
        drawStones();
    m_detail.Draw();
    // Drawn last, to lie over the holes and texts, and only until it has played once.
    if (m_effectHole != kNoHole && !m_effect.HasPlayed()) {
        const RECTF& icon = RectOf(controlOf(m_effectHole) + ICON);
        m_effect.Draw(icon.left - 24, icon.top - 24);
    }
}

void CXiangQianPage::drawStones()
{
    m_stones.Draw([this](const Stone& stone, const ListCell& row) {
        DrawPanel(row.rect, stone.uuid == m_stone ? "StaticNormal7" : "StaticNormal6", 16);
        DrawIcon(RectAt(row.rect.left + 2, row.rect.top + 2, 75, 75), stone.info.imageSet, stone.info.icon);
        DrawText(stone.info.GetName(), {row.rect.left + 90, row.rect.right, row.rect.top, row.rect.bottom},
                 {.colour = stone.colour, .align = Align::Left, .outline = kBlack});
    });
}
