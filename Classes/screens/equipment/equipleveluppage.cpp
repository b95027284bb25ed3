/*
 * Shows a piece of equipment beside its next level and the cost, asks for the change, celebrates
 * it and then offers the piece to be worn. FreshGoodInfo builds the texts from the piece and the
 * data tables; Update calls it again when a value in m_marks has changed. One button serves both
 * stages, told apart by m_isDone. levelUp merely sends the request: the stage turns when
 * PlayLevelUpSuccEffect is called. The piece is looked up anew by m_uuid and no pointer to it is
 * kept.
 */
#include "Classes/screens/equipment/equipleveluppage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/equipment/equip_actions.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    HEAD = 1100,
    FACTS = 1102,
    CELL = 1103,
    TEXT = 1200,
    TEXT_BAR = 1301,
    WORTH_FRAME = 1400,
    WORTH = 1401,
    NEXT_FRAME = 2000,
    NEXT_HEAD = 2100,
    NEXT_MARK = 2101,
    NEXT_FACTS = 2102,
    NEXT_CELL = 2103,
    NEXT_PART = 2104,
    COST = 2200,
    PURSE_FRAME = 2400,
    PURSE = 2401,
    ACT = 3003,
    CLOSE = 10000,
};

enum Text {
    kMoney = 30110,
    kFirstGrade = 30204,
    kCostHeading = 30346,
    kGold = 30355,
    kRules = 30399,
    kLevelUp = 30400,
    kNextHeading = 30401,
    kNoNextLevel = 30402,
    kTooLittleMoney = 30403,
    kTooLittleMaterial = 30405,
    kWrongOccupation = 30423,
    kNeedsLevel = 30424,
    kTooYoungToWear = 30465,
    kNeeds = 30477,
    kCost = 32000,
    kNextLevel = 39935,
    kWear = 80004,
};

constexpr unsigned kUnmet = 0xFFFF0000, kHeadingColour = 0xFFC3742C;
constexpr int kActSound = 30;
constexpr int kCelebration = 3;  // seconds

constexpr DescStyle kLines = {.scale = 0.9f, .label = "%s  "};
constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(HEAD, "StaticNormal3"),
    dress::Frame(WORTH_FRAME, "StaticNormal3"),
    dress::Frame(NEXT_FRAME, "GroupBoxNormal").IfShown(),
    dress::Icon(NEXT_HEAD, 13, 1).IfShown(),
    dress::Icon(NEXT_MARK, 16, 6).IfShown(),
    dress::Frame(PURSE_FRAME, "StaticNormal3").IfShown(),
};

// A piece without a colour gives an empty word, so its row in the cost table is named like "40_";
// a colour out of range takes the word of 0.
const char* colourWord(const CGoods& piece)
{
    if (!piece.checkEGP(EGP_PINZHI))
        return "";
    const unsigned colour = piece.getEGP(EGP_PINZHI);
    return QualityWord(colour < kQualities ? colour : 0);
}

RECTF firstLineOf(const RECTF& head)
{
    // One line of text and 16 more, measured up from the bottom: with a bottom of 100 and a text
    // height of 20 the strip runs from 64 to 100.
    return {head.left, head.right, head.bottom - TextHeight() - 16, head.bottom};
}

}  // namespace

void CEquipLevelUpPage::Build()
{
    Center();
    Wear(kDress);
    MakeInert({FRAME, HEAD, TEXT, WORTH_FRAME, NEXT_FRAME, NEXT_HEAD, COST, PURSE_FRAME});
    m_text.Place(TEXT, kLines);
    m_text.Drive(TEXT_BAR, true);
    m_costText.Place(COST, kLines);
    // Both wait for the end of the celebration.
    const auto onClick = [this](unsigned control, int sound, void (CEquipLevelUpPage::*act)()) {
        // The click is registered without a sound, so that one ignored during the celebration
        // stays silent. The sound and the method are captured by value, because the handler
        // outlives this call.
        OnClick(control, kNoSound, [=, this] {
            if (m_celebration.IsRunning())
                return;
            PlayUiSoundEffect(sound);
            (this->*act)();
        });
    };
    onClick(ACT, kActSound, &CEquipLevelUpPage::act);
    onClick(CLOSE, kCloseSound, &CEquipLevelUpPage::Close);
}

void CEquipLevelUpPage::Open(const std::string& uuid)
{
    PlayUiSoundEffect(kOpenSound);
    const CGoods* found = FindMyGoods(uuid);
    if (!found || !GetGoodsTable())
        return;
    if (!*GetGoodsTable()->cell(found->GetOrigName(), "nextlevgoods"))
        return TNotify(kNoNextLevel);
    // The uuid and the stage must be set before FreshGoodInfo, which shows or hides controls by
    // m_isDone and records it in the marks, and before Open, which looks the uuid up.
    m_uuid = uuid;
    m_isDone = false;
    m_celebration.Stop();
    FreshGoodInfo(*found);
    Open();
}

// Opens again for the piece remembered last; does nothing once that is gone.
void CEquipLevelUpPage::Open()
{
    if (FindMyGoods(m_uuid))
        BeginPopup();
}

void CEquipLevelUpPage::Update()
{
    const CGoods* found = FindMyGoods(m_uuid);
    if (!found)
        return Close();
    m_celebration.Expires();
    // The stage is among the marks, so a success reported since the last update also comes through
    // here and switches the controls.
    if (marksOf(*found) != m_marks)
        FreshGoodInfo(*found);
}

// What it tells

CEquipLevelUpPage::Marks CEquipLevelUpPage::marksOf(const CGoods& piece) const
{
    const CPlayer& player = Me();
    return {piece.getEGP(EGP_LEVELLIMIT),
            piece.getEGP(EGP_GOODSLEVEL),
            player.GetRoleLevel(),
            player.GetMoney(),
            player.GetGold(),
            player.GetGoodsAmountInBags(m_cost.material.key),
            m_isDone};
}

void CEquipLevelUpPage::FreshGoodInfo(const CGoods& piece)
{
    using enum DescSection;
    const zConfigTable& goods = *GetGoodsTable();
    m_now = Equip(piece);
    m_header = DescribeHeader(piece);
    m_text.Set(DescribeItem(piece, {Base, Stars, Gems, Crystal, Extra, Story}, kLines, m_text.GetWidth()));
    ShowWorth(*this, WORTH, piece);

    m_next = GetGoodsInfo(goods.cell(piece.GetOrigName(), "nextlevgoods"));
    m_nextLevel = goods.cellToInt32(m_next.key, "levellimit");
    m_cost = {};
    if (const zConfigTable* costs = GetEquipUplevelLimitTable()) {
        // Level limit and colour word name the row: a limit of 40 and the word blue give
        // "40_blue".
        const std::string row = formatText("%d_%s", piece.getEGP(EGP_LEVELLIMIT), colourWord(piece));
        m_cost = {costs->cellToInt32(row, "gold"), costs->cellToInt32(row, "money"),
                  Goods(costs->cell(row, "materialname"), costs->cellToInt32(row, "materialnum"))};
    }
    m_nextHeader = describeNextHeader(piece);
    m_costText.Set(describeCost());
    SetControShowByStage();
    // Comes last, as the marks include the amount of the material whose key was just read.
    m_marks = marksOf(piece);
}

// Name and level limit are the next piece's; colour, grade and the level after the plus are taken
// from the present one.
DescLines CEquipLevelUpPage::describeNextHeader(const CGoods& piece) const
{
    DescWriter header(kGoodsDesc, 0);
    header.Start();
    header.Add(m_next.GetName(), GetStoneNameColour(static_cast<int>(piece.getEGP(EGP_PINZHI))));
    const int grade = static_cast<int>(piece.getEGP(EGP_QUALITY));
    // Grades 1 to 5 take texts 30204 to 30208, so 3 gives 30206; anything else falls back to the
    // first.
    header.Add(GetStringByID(kFirstGrade + (grade >= 1 && grade <= 5 ? grade - 1 : 0)),
               GetGoodsQualityNameAndColorByQuality(grade).colour);
    if (const unsigned level = piece.GetGoodsLevel())
        header.Add(formatText("+%d", level), 0xFFCBBEAA);
    header.Start();
    header.Add(formatText(kNextLevel, m_nextLevel), Me().GetRoleLevel() < m_nextLevel ? kUnmet : kPlainText);
    header.Start();
    header.Add(GetStringByID(kNextHeading), kHeadingColour);
    return header.Take();
}

DescLines CEquipLevelUpPage::describeCost() const
{
    const CPlayer& player = Me();
    DescWriter writer(kLines, m_costText.GetWidth());
    writer.Start();
    writer.Add(GetStringByID(kCostHeading), kHeadingColour);
    writer.Wrap(GetStringByID(kRules), kPlainText);
    writer.Start();
    writer.Start();
    writer.Add(GetStringByID(kNeeds), 0xFFD47C25);
    // Leaves out what isn't needed at all and marks as unmet what the player has too little of;
    // exactly enough counts as enough.
    const auto add = [&](const char* name, int needed, int64_t has) {
        if (needed <= 0)
            return;
        writer.Start();
        writer.Add(formatText(kCost, name, needed), has < needed ? kUnmet : kPlainText);
    };
    add(GetStringByID(kMoney), m_cost.money, player.GetMoney());
    add(GetStringByID(kGold), m_cost.gold, player.GetGold());
    add(m_cost.material.GetName(), m_cost.material.count, player.GetGoodsAmountInBags(m_cost.material.key));
    return writer.Take();
}

void CEquipLevelUpPage::SetControShowByStage()
{
    Show({NEXT_FRAME, NEXT_HEAD, NEXT_MARK, NEXT_FACTS, NEXT_CELL, NEXT_PART, COST, PURSE_FRAME, PURSE},
         !m_isDone);
    SetText(ACT, GetStringByID(m_isDone ? kWear : kLevelUp));
}

// What it does

void CEquipLevelUpPage::act()
{
    m_isDone ? wear() : levelUp();
}

void CEquipLevelUpPage::levelUp()
{
    CPlayer& player = Me();
    const CGoods* found = FindMyGoods(m_uuid);
    if (!found)
        return;
    // A worn piece would turn into one that he may not wear yet, so he must have reached the next
    // level's limit already. One in the bag may get ahead of him: at 45 he can raise it to 50.
    if (player.GetGoodsPosInEquip(m_uuid) >= 0 && player.GetRoleLevel() < m_nextLevel)
        return TNotify(kTooYoungToWear);
    if (int64_t{player.GetMoney()} < m_cost.money)
        return TNotify(kTooLittleMoney);
    if (!MayPayGold(m_cost.gold))
        return;
    if (player.GetGoodsAmountInBags(m_cost.material.key) < m_cost.material.count)
        return TNotify(kTooLittleMaterial);
    // Asked last, when nothing else stands in the way. The page stays as it is until the success
    // is reported.
    if (HasPausedToPay())
        player.UplevelGoods(m_uuid.c_str());
}

void CEquipLevelUpPage::wear()
{
    const CGoods* found = FindMyGoods(m_uuid);
    if (!found)
        return;
    const CPlayer& player = Me();
    const int occupation = static_cast<int>(found->getEGP(EGP_OCC));
    // Occupation 0 fits everyone.
    if (occupation != 0 && occupation != player.GetOcupation())
        return TNotify(kWrongOccupation);
    // The piece's own limit is read, not m_nextLevel, which after the change belongs to the level
    // beyond.
    if (const int level = static_cast<int>(found->getEGP(EGP_LEVELLIMIT)); player.GetRoleLevel() < level)
        return TNoastL({formatText(kNeedsLevel, level)});
    Close();
    RequestToWear(m_uuid);
}

void CEquipLevelUpPage::PlayLevelUpSuccEffect(bool plays)
{
    CPlayer* player = GetMainPlayer();
    // With plays false this breaks off a running celebration and leaves the stage alone.
    if (!plays || !player)
        return m_celebration.Stop();
    player->UpdatePlayerFinalProperty();
    m_isDone = true;
    m_sparks.Load("particles_effect/dianshanshuo.plist.plist");
    m_celebration.Start(kCelebration);
}

// Drawing

void CEquipLevelUpPage::DrawUnder()
{
    m_text.Draw();
    DrawHeader(m_header, firstLineOf(RectOf(HEAD)), {RectOf(FACTS).left, RectOf(CELL).bottom});
    DrawGoods(static_cast<const GoodsInfo&>(m_now), RectOf(CELL), {.frame = Framed::Always});
    if (m_isDone)
        return;
    m_costText.Draw();
    DrawHeader(m_nextHeader, firstLineOf(RectOf(NEXT_HEAD)),
               {RectOf(NEXT_FACTS).left, RectOf(NEXT_CELL).bottom});
    DrawGoods(m_next, RectOf(NEXT_CELL), {.frame = Framed::Always});
    const CPlayer& player = Me();
    std::string money, gold;
    ChangeNum2Simple(player.GetMoney(), money, true);
    ChangeNum2Simple(player.GetGold(), gold, true);
    money += "    ";
    DrawRun({{.icon = 30, .scale = 0.7f}, {money}, {.icon = 29, .scale = 0.7f}, {gold}}, RectOf(PURSE));
}

void CEquipLevelUpPage::DrawOver()
{
    if (!m_isDone || !m_celebration.IsRunning())
        return;
    const RECTF& page = GetRect();
    // From back to front: the shade dims the page, then halo, words and sparks go over it.
    DrawShade(0xBF000000);
    DrawHalo(CentredIn(page, 640, 640), m_halo.Get(), 50, 0xFFF4067D);
    DrawPicture(CentredIn(page, 384, 135), m_words.Get());
    m_sparks.DrawAt(Centre(page));
}
