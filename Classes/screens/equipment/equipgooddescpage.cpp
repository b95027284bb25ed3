/*
 * Shows a piece of equipment with the actions open to it, beside the worn piece of the same
 * position or the recommended replacements. Open looks the piece up, fills the panels, reads the
 * recommendations and chooses the buttons, in that order, since what is shown depends on what was
 * found. m_uuid and m_type stay those of the opened piece, and each action works on them whichever
 * panel shows it. Update closes the page once a piece it depends on is gone.
 */
#include "Classes/screens/equipment/equipgooddescpage.h"

#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/goods_actions.h"
#include "Classes/screens/equipment/chongxingpage.h"
#include "Classes/screens/equipment/equip_actions.h"
#include "Classes/screens/equipment/qianghuapage.h"
#include "Classes/screens/equipment/washrefinepage.h"
#include "Classes/screens/equipment/xiangqianpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

using ga::language::GetStringByID;

namespace {

enum Id {
    // The blocks follow the numbering inside their parts: 25 is the last offset a full panel uses,
    // its place tag, and 4 is the list of the recommendations. SetControlShow runs over these
    // ranges.
    LEFT = 1000,
    RECOMMENDATIONS = 2000,
    LAST_RECOMMENDATION = 2004,
    RIGHT = 3000,
    LAST_RIGHT = 3025,
    EMBLEM = 4000,
    TITLE = 4001,
    HELP = 4002,
    PURSE = 4003,
    CLOSE = 10000,
    ACTIONS = 10001,
};

enum Text {
    kInlay = 80014,
    kTakeUp = 80004,
    kDecompose = 80005,
    kTakeDown = 80006,
    kEnhance = 80067,
    kWash = 10329,
    kAddStar = 30350,
    kHelp = 160032,
    kTitle = 180966,
};

constexpr const char* kBagIsOpen = "mainbar_hicon_8";

bool isOpen(const char* function)
{
    // Zero and negative values both count as closed.
    return Me().GetVarInt(function) > 0;
}

}  // namespace

void CEquipGoodDescPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing),
             .titleStyle = kPageTitle.Scaled(1.5f)});
    OnClose(CLOSE, kNoSound);
    m_left.Place(LEFT, kDescribedPanel);
    m_right.Place(RIGHT, kSecondDescribedPanel);
    // Sets the left panel again, with the chosen values beside its own or without them when the
    // choice is taken back. Recommendations are read only for a worn piece, so m_uuid is the one
    // on the left.
    m_recommendations.Place(RECOMMENDATIONS, [this](const std::optional<MainValues>& recommended) {
        if (const CGoods* worn = FindMyGoods(m_uuid))
            m_left.Set(*worn, EquipPlace::Worn, recommended);
    });
    m_actions.Place(ACTIONS,
                    {.shrink = 11, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f, .outline = 0x33000000}});
}

void CEquipGoodDescPage::Open(const std::string& uuid, int type)
{
    // An unknown uuid changes nothing, and the page doesn't open.
    const CGoods* piece = FindMyGoods(uuid);
    if (!piece)
        return;
    m_type = type;
    m_uuid = uuid;
    // Both may still hold what the last opening showed, and not every path below fills them again.
    m_right.Clear();
    m_recommendations.ClearEquipRecommendInfo();

    // Only a piece from the bag is compared; with nothing worn at its position it gets the left
    // panel to itself.
    const CGoods* worn =
        type == GOODDESCPAGETYPE_BAG ? Me().GetGoodsByPosInEquip(piece->getEGP(EGP_EQUIPPOS)) : nullptr;
    if (worn) {
        m_left.Set(*worn, EquipPlace::Worn);
        m_right.Set(*piece, EquipPlace::InBag);
    } else {
        m_left.Set(*piece, type == GOODDESCPAGETYPE_BAG    ? EquipPlace::InBag
                           : type == GOODDESCPAGETYPE_WORN ? EquipPlace::Worn
                                                           : EquipPlace::Elsewhere);
    }
    if (type == GOODDESCPAGETYPE_WORN)
        m_recommendations.ReadEquipRecommendInfo(piece->GetOrigName());
    // Has to follow the reading above, as an empty result hides the whole block.
    SetControlShow(worn != nullptr, !m_recommendations.IsEmpty());
    chooseActions(*piece);
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CEquipGoodDescPage::Update()
{
    // In a comparison the two differ: m_uuid is the piece from the bag, on the right, and the left
    // panel holds the worn one. Losing either closes the page.
    if (!FindMyGoods(m_uuid) || !FindMyGoods(m_left.Get().uuid))
        return Close();
    // Asked again at every update, since the variable may change while the page is open.
    m_actions.ShowButton(BUTTONFUNCTIONTYPE_TAKEDOWN, isOpen(kBagIsOpen));
}

void CEquipGoodDescPage::SetControlShow(bool second, bool recommendations)
{
    for (unsigned id = RIGHT; id <= LAST_RIGHT; ++id)
        Show(id, second);
    for (unsigned id = RECOMMENDATIONS; id <= LAST_RECOMMENDATION; ++id)
        Show(id, recommendations);
}

void CEquipGoodDescPage::chooseActions(const CGoods& piece)
{
    std::vector<ActionButton> buttons;
    const auto add = [&](BUTTONFUNCTIONTYPE function, int label) {
        buttons.push_back({function, GetStringByID(label)});
    };
    if (m_type == GOODDESCPAGETYPE_BAG) {
        add(BUTTONFUNCTIONTYPE_TAKEUP, kTakeUp);
        add(BUTTONFUNCTIONTYPE_FENJIE, kDecompose);
    }
    if (m_type == GOODDESCPAGETYPE_WORN && isOpen(kBagIsOpen))
        add(BUTTONFUNCTIONTYPE_TAKEDOWN, kTakeDown);
    // Relies on the numeric order of the page types. A locked piece gets none of the four buttons
    // below.
    if (m_type <= GOODDESCPAGETYPE_WORN && piece.getEGP(EGP_EQUIPLOCK) == 0) {
        // Needed for stars, enhancing and washing, but not for inlaying, which asks for a hole
        // instead: a piece with a value of 0 and one hole can still get the inlay button.
        const bool isColoured = piece.getEGP(EGP_PINZHI) != 0;
        if (isColoured && isOpen("function_upstar"))
            add(BUTTONFUNCTIONTYPE_UPSTAR, kAddStar);
        if (isColoured && isOpen("function_qianghua"))
            add(BUTTONFUNCTIONTYPE_QIANGHUA, kEnhance);
        if (isOpen("function_inlay") && (piece.getEGP(EGP_HOLE_NUM) != 0 || piece.checkEGP(EGP_HOLE_WEAPEAN)))
            add(BUTTONFUNCTIONTYPE_INLAY, kInlay);
        if (isColoured && isOpen("function_xilian"))
            add(BUTTONFUNCTIONTYPE_XILIAN, kWash);
    }
    m_actions.Set(std::move(buttons));
}

void CEquipGoodDescPage::TouchFunctionBt(int function)
{
    // Lets a function be started from outside the buttons, but only one that is on offer while the
    // page is visible. Putting on and decomposing are left to a tap on the button itself.
    if (IsVisible() && m_actions.Has(function) && function != BUTTONFUNCTIONTYPE_TAKEUP &&
        function != BUTTONFUNCTIONTYPE_FENJIE)
        act(function);
}

void CEquipGoodDescPage::act(int function)
{
    // A copy, so the calls below don't depend on m_uuid staying the same while pages close and
    // open.
    const std::string uuid = m_uuid;
    // The page stays open here; Update closes it once the piece is gone.
    if (function == BUTTONFUNCTIONTYPE_FENJIE)
        return FenJieGoods(uuid);
    if (function == BUTTONFUNCTIONTYPE_TAKEDOWN) {
        // Stays open if taking down reports false.
        if (TakeDownEquip(uuid))
            Close();
        return;
    }
    // The remaining functions leave this page before the next one opens, and the pages get m_type
    // along with the piece.
    Close();
    switch (function) {
        case BUTTONFUNCTIONTYPE_TAKEUP:
            return TakeUpEquip(uuid);
        case BUTTONFUNCTIONTYPE_UPSTAR:
            return OpenPage<CChongXingPage>(uuid, m_type);
        case BUTTONFUNCTIONTYPE_QIANGHUA:
            return OpenPage<CQianghuaPage>(uuid, m_type);
        case BUTTONFUNCTIONTYPE_INLAY:
            return OpenPage<CXiangQianPage>(uuid, m_type);
        case BUTTONFUNCTIONTYPE_XILIAN:
            return OpenPage<CWashRefinePage>(uuid, m_type);
        default:
            return;
    }
}

void CEquipGoodDescPage::DrawOver()
{
    // A panel that isn't set and an empty list of recommendations return at once, so nothing has
    // to be checked here.
    m_left.Draw();
    m_right.Draw();
    m_recommendations.Draw();
    // Taps go straight to act, without the limits of TouchFunctionBt.
    m_actions.Draw([this](int function) { act(function); });
}
