/*
 * Describes one stack of goods and carries out what its buttons offer. ShowGoodDesc stores the
 * uuid and the place it was opened from, then describe prepares the texts and chooseActions the
 * buttons, which DrawOver draws each frame. A pressed button reaches act, either from the column
 * or through TouchFunctionBt. Where a number is needed, a dialog asks for it and the answer comes
 * back through one of the UseMyNum methods. Only the uuid is kept, so the goods are looked up
 * again at each step and may be gone by then.
 */
#include "Classes/screens/bag/gooddesc2page.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/goods_actions.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/language/format_text.h"

class CStoneCompose;

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    FRAME = 1000,
    EMBLEM = 1007,
    HELP = 1008,
    GOLD = 1009,
    MONEY = 1010,
    STAMINA = 1011,
    MORE_GOLD = 1012,
    MORE_STAMINA = 1013,
    MORE_MONEY = 1014,
    TITLE = 1015,
    NAME = 1100,
    CELL_FRAME = 1102,
    CELL = 1103,
    TEXT = 1200,
    SCROLLBAR = 1300,
    WORTH_FRAME = 1400,
    WORTH = 1401,
    ACTIONS = 4000,
    CLOSE = 10000,
};

enum Text {
    kTitle = 11006,
    kCantPayGold = 30457,
    kNeedsMore = 30581,
    kHowManyToCombine = 30617,
    kCantPayMoney = 30662,
    kExchange = 30747,
    kUse = 80016,
    kCombineGems = 80080,
    kSell = 80130,
    kUseSeveral = 80131,
    kCombineSeveral = 80133,
    kHowManyToUse = 80134,
    kCombine = 80135,
    kHelp = 160037,
    kReallySell = 180044,
};

constexpr Dress kDress[] = {
    dress::Frame(FRAME, "GroupBoxNormal"),
    dress::Frame(NAME, "StaticNormal3"),
    dress::Frame(TEXT, "StaticNormal3"),
    dress::Frame(WORTH_FRAME, "StaticNormal3"),
};

constexpr Purse kPurse = {.cells = {{{Coin::Gold, GOLD, 0, 0, MORE_GOLD},
                                     {Coin::Money, MONEY, 0, 0, MORE_MONEY},
                                     {Coin::Stamina, STAMINA, 0, 0, MORE_STAMINA}}},
                          .sound = kButtonSound,
                          .moneyButton = Purse::Early::DoesNothing};

constexpr int kMostGemLevel = 5;  // that can still be combined

constexpr unsigned kUseIcon = 16;
constexpr int kMoneyIcon = 30, kGoldIcon = 29;

unsigned countOf(const CGoods& goods)
{
    // An account of 0 counts as one piece here; combine and the answers of the dialog read the
    // plain account instead.
    return std::max(goods.getEGP(EGP_CURRENTACCOUNT), 1u);
}

// How many star stones make the next one; 0 without the table or its row.
unsigned combineCount(const CGoods& goods)
{
    const zConfigTable* table = GetXSCompoundTable();
    return table ? table->cellToUInt32(goods.GetOrigName(), "compundnum") : 0;
}

const char* cellOf(const CGoods& goods, const char* column)
{
    return cellText(GetGoodsTable(), goods.GetOrigName(), column);
}

int numberOf(const CGoods& goods, const char* column)
{
    return cellNumber(GetGoodsTable(), goods.GetOrigName(), column);
}

}  // namespace

void CGoodDesc2Page::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = kPurse});
    Wear(kDress);
    MakeInert({FRAME, NAME, TEXT, WORTH_FRAME});
    m_text.Place(TEXT, kGoodsDesc);
    m_text.Drive(SCROLLBAR, true);
    m_actions.Place(ACTIONS, {.sound = kButtonSound});
    // What other layouts have for a second column and for equipment.
    for (const auto& [first, last] :
         {std::pair{1201u, 1203u}, {1301u, 1303u}, {1500u, 1502u}, {1600u, 1601u}, {2000u, 2601u}}) {
        // Both ends of a range are hidden too, and ids that this layout lacks are passed over.
        for (unsigned id = first; id <= last; ++id)
            if (ga::ui::Control* control = GetControl(id))
                control->ShowWindow(false);
    }
}

const CGoods* CGoodDesc2Page::goods() const
{
    return FindMyGoods(m_uuid);
}

void CGoodDesc2Page::ShowGoodDesc(const std::string& uuid, int type)
{
    const CGoods* found = FindMyGoods(uuid);
    if (!found)
        return;
    if (IsEquipment(found->GetGoodsType()))
        return OpenPage<CEquipGoodDescPage>(uuid, type);
    if (!found->checkEGP(EGP_GOODSTYPE))
        return;
    // Both must be set before describe, because chooseActions reads m_type to decide which buttons
    // he gets.
    m_uuid = uuid;
    m_type = type;
    describe(*found);
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CGoodDesc2Page::Update()
{
    // Closes by itself once the goods have been sold, used up or otherwise lost.
    if (!goods())
        Close();
}

// What it says

void CGoodDesc2Page::describe(const CGoods& goods)
{
    using enum DescSection;
    // What is prepared here stays as it is until the next ShowGoodDesc. A count that changes
    // meanwhile alters neither text nor buttons, which is why combine and the answers count again.
    m_goods = Goods(goods.GetOrigName());
    m_header = DescribeHeader(goods);
    m_text.Set(
        DescribeItem(goods, {Base, Extra, Stars, Gems, Crystal, Story}, kGoodsDesc, m_text.GetWidth()));
    ShowWorth(*this, WORTH, goods);
    chooseActions(goods);
}

void CGoodDesc2Page::chooseActions(const CGoods& goods)
{
    const int type = static_cast<int>(goods.GetGoodsType());
    const bool isOwn = m_type == GOODDESCPAGETYPE_BAG || m_type == GOODDESCPAGETYPE_WORN;
    std::vector<ActionButton> buttons;
    const auto add = [&](BUTTONFUNCTIONTYPE function, int label, unsigned back = 109) {
        buttons.push_back({function, GetStringByID(label), back});
    };

    // Cleared for each description, or the price of a star stone seen earlier would remain for
    // goods that have none.
    m_comboMoney = m_comboGold = 0;
    if (isOwn && !goods.checkEGP(EGP_SELL_UNABLE))
        add(BUTTONFUNCTIONTYPE_SELL, kSell);
    if (isOwn && Me().GetVarInt("function_gemcom") > 0) {
        if (IsGem(type) && goods.GetGemGoodsLevel() <= kMostGemLevel)
            add(BUTTONFUNCTIONTYPE_HECHENG, kCombineGems);
        if (type == kStarStone)
            addCombining(goods, buttons);
    }
    // Goods whose table names a guide can be used even from a description that is only read; the
    // others must be his own and of the usable type.
    if ((isOwn && type == kUsable) || std::string_view(goods.GetUseFunctionName()).size() > 1)
        add(BUTTONFUNCTIONTYPE_USE, kUse, kUseIcon);
    if (isOwn && type == kUsable && countOf(goods) > 1 && numberOf(goods, "notbatchuse") <= 0)
        add(BUTTONFUNCTIONTYPE_ALLUSE, kUseSeveral, kUseIcon);
    if (numberOf(goods, "bchanggeuse") > 0)
        add(BUTTONFUNCTIONTYPE_DUIHUAN, kExchange);
    // Comes after all the others because the lock takes away every button of usable goods, selling
    // included.
    if (type == kUsable && goods.getEGP(EGP_EQUIPLOCK) != 0)
        buttons.clear();
    m_actions.Set(std::move(buttons));
}

void CGoodDesc2Page::addCombining(const CGoods& goods, std::vector<ActionButton>& buttons)
{
    const unsigned needed = combineCount(goods), count = countOf(goods);
    if (needed == 0)
        return;
    // Can't be null here, since combineCount gives 0 without the table.
    const zConfigTable& table = *GetXSCompoundTable();
    m_comboMoney = table.cellToUInt32(goods.GetOrigName(), "commoney");
    m_comboGold = table.cellToUInt32(goods.GetOrigName(), "comgold");
    // Money goes first: gold is shown as the price only when the row asks for no money.
    const bool costsGold = m_comboMoney == 0 && m_comboGold > 0;
    const bool isEnough = count >= needed;
    buttons.push_back(
        {.function = isEnough ? BUTTONFUNCTIONTYPE_SPHECHENG : BUTTONFUNCTIONTYPE_SPHECHENG_UNABLE,
         .label = formatText(kCombine, costsGold ? m_comboGold : m_comboMoney),
         .coin = costsGold ? kGoldIcon : kMoneyIcon,
         .isOff = !isEnough});
    // Offered from two combinings on. With 3 needed, 6 stones give 3 >= 3 and the button appears,
    // while 5 give 2 and it does not.
    if (count / 2 >= needed)
        buttons.push_back({BUTTONFUNCTIONTYPE_SPPLHECHENG, GetStringByID(kCombineSeveral)});
}

// What he does with them

void CGoodDesc2Page::TouchFunctionBt(int function)
{
    if (IsVisible() && m_actions.Has(function))
        act(function);
}

void CGoodDesc2Page::act(int function)
{
    // The buttons may outlast the goods within a frame, so they are looked up before anything is
    // done.
    const CGoods* goods = this->goods();
    if (!goods)
        return Close();
    switch (function) {
        case BUTTONFUNCTIONTYPE_SELL:
            // The question keeps its own copy of the uuid, and the goods are looked up once more
            // after the answer, as they may have gone while it was open.
            return Ask(kReallySell, [this, uuid = m_uuid] {
                Close();
                if (const CGoods* sold = FindMyGoods(uuid))
                    Me().SelGoods("s_sellgoods", uuid, static_cast<int>(sold->getEGP(EGP_PRICE)));
            });
        case BUTTONFUNCTIONTYPE_USE:
            return use(*goods);
        case BUTTONFUNCTIONTYPE_ALLUSE:
            return askHowManyToUse(*goods);
        case BUTTONFUNCTIONTYPE_HECHENG:
            Close();
            return OpenPage<CStoneCompose>();
        case BUTTONFUNCTIONTYPE_SPHECHENG:
        case BUTTONFUNCTIONTYPE_SPPLHECHENG:
            return combine(*goods, function == BUTTONFUNCTIONTYPE_SPPLHECHENG);
        case BUTTONFUNCTIONTYPE_DUIHUAN:
            return exchange(*goods);
        default:
            return;
    }
}

void CGoodDesc2Page::use(const CGoods& goods)
{
    // A refusal leaves the description open, with the notice that tells him why.
    if (RefuseToUse(goods))
        return;
    Close();
    UseOne(goods);
}

void CGoodDesc2Page::askHowManyToUse(const CGoods& goods)
{
    OpenPage<CInputNumOrTextPage>(EINPUT_USE_GOODS, GetStringByID(kHowManyToUse), countOf(goods),
                                  countOf(goods));
}

void CGoodDesc2Page::UseMyNumGoods(unsigned count)
{
    const CGoods* used = goods();
    Close();
    // At least two must be held even when he asks for one: a count of 1 needs 2, a count of 5
    // needs 5. Whatever the answer, the page has closed.
    if (used && count > 0 && used->getEGP(EGP_CURRENTACCOUNT) >= std::max(count, 2u))
        Me().UseGoods(m_uuid, static_cast<int>(count));
}

void CGoodDesc2Page::exchange(const CGoods& goods)
{
    const std::string guide = cellOf(goods, "touchchanggeusefunction");
    Close();
    if (!guide.empty())
        CGamePromptPage::DoGamePromptGuide(guide.c_str(), "");
}

void CGoodDesc2Page::combine(const CGoods& goods, bool several)
{
    const unsigned needed = GetXSCompoundTable() ? combineCount(goods) : 6;
    // Whole combinings only: 14 stones at 4 each make 3, and 2 stones stay over. This is also the
    // most that the dialog is given.
    const unsigned most = needed > 0 ? goods.getEGP(EGP_CURRENTACCOUNT) / needed : 0;
    if (most == 0) {
        Close();
        return TNotify3(formatText(kNeedsMore, needed).c_str());
    }
    if (!several)
        return combineNow(1);
    if (CInputNumOrTextPage* page = GetPage<CInputNumOrTextPage>())
        page->Open(EINPUT_SPECIAL_COMBINE, GetStringByID(kHowManyToCombine), most, most,
                   {m_comboMoney, m_comboGold});
}

void CGoodDesc2Page::UseMyNumSpecialPLHeChengGoods(unsigned count)
{
    const CGoods* used = goods();
    if (used && count > 0 && used->getEGP(EGP_CURRENTACCOUNT) > 1)
        combineNow(count);
    else
        Close();
}

// The server refuses it when he can't pay; here he is only told.
void CGoodDesc2Page::combineNow(unsigned times)
{
    CPlayer& player = Me();
    // Without this consent nothing is sent and the page stays open.
    if (!HasPausedToPay())
        return;
    // Multiplied in 64 bits, since 100000 times a price of 50000 is 5000000000, more than 32 bits
    // hold.
    if (player.GetMoney() < uint64_t{times} * m_comboMoney) {
        // When the offer is made, the request is dropped and the description stays, so he can
        // press again afterwards.
        if (OfferMoney())
            return;
        TNotify(kCantPayMoney);
    }
    if (player.GetGold() < uint64_t{times} * m_comboGold)
        TNotify(kCantPayGold);
    Close();
    player.CompundSpecialGoods(m_uuid, static_cast<int>(times));
}

// Drawing

void CGoodDesc2Page::DrawOver()
{
    DrawGoods(m_goods, RectOf(CELL));
    const RECTF& cell = RectOf(CELL_FRAME);
    DrawHeader(m_header, RectOf(NAME), {cell.right + 5, cell.bottom});
    m_text.Draw();
    m_actions.Draw([this](int function) { act(function); });
}
