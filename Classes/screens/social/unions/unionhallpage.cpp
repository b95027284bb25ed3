/*
 * Lets the player give money or gold to the union in four ways, and shows his contribution and the
 * union's funds. Open copies the ways from the table and marks those his VIP level opens; Update
 * then keeps the buttons and the two amounts in step with the player and the union. A click goes
 * to donate, which checks again and sends the number of the way to the server. Nothing is added up
 * here: new amounts show once the records they are read from have changed, and StartPartSystem
 * only plays a flash over an icon.
 */
#include "Classes/screens/social/unions/unionhallpage.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/m_utility.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

class CUnionBuildingPage;

using ga::language::formatText;

namespace {

// The ways count on from a first control: buttons 3000 to 3003, frames 5001 to 5004, panels 5005
// to 5008. The icon, label and gains are listed for the first way only, and drawWay shifts them
// for the others.
enum Id {
    ICON = 1000,
    LABEL = 1002,
    CONTRIBUTION_CAPTION = 1004,
    FUNDS_CAPTION = 1005,
    EMBLEM = 1012,
    TITLE = 1013,
    FIRST_BUTTON = 3000,
    FIRST_FRAME = 5001,
    SECOND_FRAME = 5002,
    FIRST_PANEL = 5005,
    GAIN_ICON = 6000,  // of contribution; then how much, and both of the funds
    GAIN,
    FUNDS_GAIN_ICON,
    FUNDS_GAIN,
    HINT = 7000,
    PURSE = 8000,
    CLOSE = 10000,
    HELP = 10001,
    CONTRIBUTION_ICON = 21005,
    CONTRIBUTION,
    FUNDS_ICON,
    FUNDS,
    OWN_FRAME = 21010,
};

enum Text {
    kTitle = 18003,
    kHint = 32050,
    kNoneLeft = 39909,
    kLacksMoney,
    kLacksGold,
    kNeedsVip,
    kContributionCaption = 41100,
    kFundsCaption,
    kHelp = 160009,
    kIsFree = 186007,
    kLabel = 186009,
};

constexpr unsigned kContributionIcon = 45, kFundsIcon = 48;  // in set 5

constexpr TextStyle kCaption = {.colour = kBlueText};
constexpr TextStyle kPrice = {.colour = 0xFFFFFEF0, .outline = kBlack};

constexpr Dress kDress[] = {
    dress::Frame(OWN_FRAME, "StaticNormal10"),
    dress::Text(HINT, kHint, {.colour = kWhite, .scale = 0.8f}),
    dress::Text(CONTRIBUTION_CAPTION, kContributionCaption, kCaption),
    dress::Text(FUNDS_CAPTION, kFundsCaption, kCaption),
    dress::Frame(FIRST_PANEL, "DialogNormal3"),
    dress::Frame(FIRST_PANEL + 1, "DialogNormal3"),
    dress::Frame(FIRST_PANEL + 2, "DialogNormal3"),
    dress::Frame(FIRST_PANEL + 3, "DialogNormal3"),
    dress::Icon(CONTRIBUTION_ICON, 5, kContributionIcon),
    dress::Icon(FUNDS_ICON, 5, kFundsIcon),
    dress::Frame(FIRST_FRAME, "StaticNormal3").Over(),
    dress::Frame(FIRST_FRAME + 1, "StaticNormal3").Over(),
    dress::Frame(FIRST_FRAME + 2, "StaticNormal3").Over(),
    dress::Frame(FIRST_FRAME + 3, "StaticNormal3").Over(),
};

// The count comes from a script that is called by name at each use; 0 or less means that none are
// left.
int donationsLeft()
{
    return Me().ExcuteScriptFunction("c_check_union_bulid_donate_num", 0);
}

}  // namespace

void CUnionHallPage::Build()
{
    Furnish({.emblem = EMBLEM,
             .title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE, Purse::Early::DoesNothing).Scaled(1)});
    Wear(kDress);
    // The number of the way is copied into the handler, since the loop is long over when a click
    // comes.
    for (int way = 0; way < kWays; ++way)
        OnClick(FIRST_BUTTON + way, kNoSound, [this, way] { donate(way); });
    // Loaded ahead and stopped, so that no flash plays until StartPartSystem restarts it.
    for (ga::ui::Effect& flash : m_flashes) {
        flash.Load("particles_effect/shanshuo1.plist");
        flash.Stop();
    }
}

void CUnionHallPage::Open()
{
    const CPlayer* player = GetMainPlayer();
    // Without a main player there is no VIP level to test, and the page stays shut.
    if (!player)
        return;
    // Has to come before the VIP test: it replaces each Way as a whole, which sets isOpen back to
    // false. A VIP level gained while the page is open counts from the next Open on.
    readWays();
    for (Way& way : m_ways)
        way.isOpen = player->GetVipLevel() >= way.vipLevel;
    BeginPopup();
}

void CUnionHallPage::Leave()
{
    Close();
    // The building page closes itself on the way into the hall, so it is brought back here unless
    // it is open already.
    if (!IsPageOpen<CUnionBuildingPage>())
        OpenPage<CUnionBuildingPage>();
}

void CUnionHallPage::StartPartSystem(int gain)
{
    // The number is used as an index into m_flashes, so one outside the two has to be turned away.
    if (gain == kContribution || gain == kFunds)
        m_flashes[gain].Restart();
}

// The row in the table is the number of the way, and donate sends that same number. Without the
// table m_hasWays is false, which disables the buttons, skips the drawing of the ways and makes
// donate do nothing.
void CUnionHallPage::readWays()
{
    const zConfigTable* table = GetUnionHallDonate();
    m_hasWays = table;
    // Icon number 0 can be a real icon, so hasIcon looks at the set's number as well: set 44 with
    // icon 0 counts as an icon, 0 with 0 as none.
    for (int row = 0; table && row < kWays; ++row)
        m_ways[row] = {
            .vipLevel = table->cellToInt32(row, "viplevel"),
            .hasIcon = table->cellToUInt32(row, "imagesetid") || table->cellToUInt32(row, "iconid"),
            .icon = table->cellToUInt32(row, "iconid"),
            .money = table->cellToUInt32(row, "consumemoney"),
            .gold = table->cellToUInt32(row, "consumediamond"),
            .contribution = table->cellToInt32(row, "addunioncontributevalue"),
            .funds = table->cellToInt32(row, "addunionmoney")};
}

void CUnionHallPage::Update()
{
    const CPlayer& player = Me();
    const bool mayDonate = m_hasWays && donationsLeft() > 0;
    for (int i = 0; i < kWays; ++i) {
        const Way& way = m_ways[i];
        // Money and gold must both be covered, and having exactly the price is enough: a way for
        // 500 money and 0 gold is enabled at 500 money.
        Enable(FIRST_BUTTON + i,
               mayDonate && way.isOpen && player.GetMoney() >= way.money && player.GetGold() >= way.gold);
    }
    const auto write = [this](unsigned place, int64_t amount) {
        std::string text;
        ChangeNum2Simple(amount, text, true);
        SetText(place, text);
    };
    write(CONTRIBUTION, player.GetUnionContribute());
    // Without that page FUNDS keeps the text it had before.
    if (CMyGameUnionInfoPage* page = GetPage<CMyGameUnionInfoPage>())
        write(FUNDS, page->GetGameUnionInfo().funds);
}

void CUnionHallPage::donate(int index)
{
    if (!m_hasWays)
        return;
    const Way& way = m_ways[index];
    // Update disables the button by the same counts, but they can change before the click. They
    // are read again here, and the player is told the first thing that is lacking.
    if (donationsLeft() <= 0)
        return TNotify(kNoneLeft);
    if (Me().GetMoney() < way.money)
        return TNotify(kLacksMoney);
    // HasPausedToPay is asked only after MayPay has agreed, and the request goes out only when
    // both do.
    if (!MayPay(Me().GetGold(), way.gold, [] { TNotify(kLacksGold); }) || !HasPausedToPay())
        return;
    Cmd::tagUnionBuilding request{};
    request.op = request.kDonate;
    request.value = static_cast<uint32_t>(index);
    SendMsgToServer(request);
}

// Drawing

void CUnionHallPage::DrawOver()
{
    for (int way = 0; m_hasWays && way < kWays; ++way) {
        drawWay(way);
        drawPrice(way);
    }
    // In the order of Gain, like m_flashes: 0 is the contribution, 1 the funds. Another order
    // would flash over the wrong icon.
    constexpr unsigned kPlaces[] = {CONTRIBUTION_ICON, FUNDS_ICON};
    for (size_t i = 0; i < m_flashes.size(); ++i)
        m_flashes[i].DrawAt(Centre(RectOf(kPlaces[i])));
}

void CUnionHallPage::drawWay(int index)
{
    const Way& way = m_ways[index];
    // The layout gives the places of the first way, and the distance between the first two frames
    // is the step to the next: with left edges at 20 and 240, the way with index 2 is moved by
    // 440.
    const float shift = static_cast<float>(index) * (RectOf(SECOND_FRAME).left - RectOf(FIRST_FRAME).left);
    const auto place = [&](unsigned id) { return Moved(RectOf(id), shift, 0); };
    const bool isGray = !way.isOpen;
    if (way.hasIcon)
        DrawIcon(place(ICON), 44, way.icon, kWhite, isGray);
    DrawPanel(place(LABEL), "StaticNormal5");
    DrawText(kLabel, place(LABEL), {.colour = isGray ? 0xFF666666 : kBlueText, .outline = kBlack});
    DrawIcon(place(GAIN_ICON), 5, kContributionIcon, kWhite, isGray);
    DrawIcon(place(FUNDS_GAIN_ICON), 5, kFundsIcon, kWhite, isGray);
    M_Utility::DrawIconNumber(place(GAIN), way.contribution, isGray);
    M_Utility::DrawIconNumber(place(FUNDS_GAIN), way.funds, isGray);
}

void CUnionHallPage::drawPrice(int index)
{
    const Way& way = m_ways[index];
    const RECTF& button = RectOf(FIRST_BUTTON + index);
    if (IsEmpty(button))
        return;
    if (!way.isOpen)
        return DrawText(formatText(kNeedsVip, way.vipLevel), button, kPrice.Coloured(0xFF6D6964));
    // Money is shown if the way asks for it, otherwise gold; with neither the way is free and gets
    // a word in place of a number.
    const uint32_t price = way.money ? way.money : way.gold;
    if (price == 0)
        return DrawText(kIsFree, button, kPrice);
    const std::string text = std::to_string(price);
    DrawText(text, button, kPrice);
    constexpr float kWidth = 37, kHeight = 32;
    const POINTF middle = Centre(button);
    // The icon's right edge lies half the text's width left of the middle. With the middle at 200
    // and a text 40 wide, it runs from 143 to 180. The choice of icon follows that of the price:
    // 30 for money, 29 for gold.
    DrawIcon(RectAt(middle.x - TextWidth(text) / 2 - kWidth, middle.y - kHeight / 2, kWidth, kHeight), 0,
             way.money ? 30 : 29);
}
