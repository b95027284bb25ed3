#include "Classes/screens/tasks/dailychargeactivitypage.h"

#include <algorithm>

#include "Classes/kit/goods_cell.h"
#include "Classes/openers/shops.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    CLOSE = 3,
    MONEY_ICON = 35,
    MONEY_FRAME = 36,
    MONEY = 37,
    GET_MONEY = 38,
    GOLD_FRAME = 39,
    GOLD_ICON = 40,
    GOLD = 41,
    GET_GOLD = 42,
    LEFT_PICTURE = 1000,
    RIGHT_PICTURE = 1001,
    BAR = 1002,
    BAR_FILL = 1003,
    TIER = 2000,
    TIER_ICON = 2001,
    TIER_TAKEN = 2002,
    TIER_NAME = 2003,
    START = 2004,
    END = 2005,
    REACHED = 2006,
    TIER_STEP = 2007,  // as wide as from one to the next
    PANEL = 3000,
    FIRST_GOODS = 3001,
    GOODS_STEP = 3002,
    DESCRIPTION = 3003,
    CHARGED = 3004,
    TAKE = 3005,
    LOWER_PANEL = 3006,
    ORNAMENT = 4001,
};

enum Text {
    kFirstName = 180986,
    kFirstDescription = 180991,
    kCharged = 180996,
    kToTheMall = 180997,
    kTake = 180998,
    kTaken = 180999,
};

constexpr int kTiers = 5;

constexpr Dress kDress[] = {
    dress::Picture(LEFT_PICTURE, "interfacetexture/jinglingbeijing_01.jpg"),
    dress::Picture(RIGHT_PICTURE, "interfacetexture/jinglingbeijing_02.jpg"),
    dress::Frame(LOWER_PANEL, "StaticNormal5"),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Icon(ORNAMENT, 38, 13),
};
constexpr Purse kPurse = {.cells = {{{Coin::Gold, GOLD_FRAME, GOLD_ICON, GOLD, GET_GOLD},
                                     {Coin::Money, MONEY_FRAME, MONEY_ICON, MONEY, GET_MONEY}}},
                          .scale = 1,
                          .level = Level::Lower,
                          .sound = kButtonSound};
constexpr ButtonLook kTakeButton = {
    .style = "ButtonNormal4", .grow = 0, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f}};

// "2015-10-01"
bool isDate(const std::string& text)
{
    return std::ranges::count(text, '-') == 2;
}

}  // namespace

void CDailyChargeActivityPage::Build()
{
    Wear(kDress, Dress::Layer::Ground);
    m_purse.Place(kPurse);
    OnClose(CLOSE);
    MakeInert({TAKE});
}

bool CDailyChargeActivityPage::InitData()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return false;
    DailyCharge charge = GetDailyCharge(*player);
    if (!charge.isOn) {
        charge.startDate = m_charge.startDate;
        charge.endDate = m_charge.endDate;
    }
    if (!isDate(charge.startDate) || !isDate(charge.endDate))
        return false;
    if (charge.rewards.size() > kTiers)
        charge.rewards.resize(kTiers);
    m_charge = std::move(charge);
    ForgetPlaces(GetRect());
    m_chosen = 0;
    for (int tier = std::ssize(m_charge.rewards); tier-- > 0;) {
        if (stateOf(tier) < kRewardClaimed)
            m_chosen = tier;
    }
    return m_isLoaded = true;
}

void CDailyChargeActivityPage::ForgetRole()
{
    m_charge = {};
    m_isLoaded = false;
}

bool CDailyChargeActivityPage::IsActivityOpen()
{
    if (!m_isLoaded)
        InitData();
    return !m_charge.rewards.empty();
}

bool CDailyChargeActivityPage::CheckCanGetReward() const
{
    const CPlayer* player = GetMainPlayer();
    return player && HasRewardToClaim(*player, m_charge.rewards);
}

void CDailyChargeActivityPage::Open()
{
    if (InitData())
        BeginPopup();
}

int CDailyChargeActivityPage::stateOf(int tier) const
{
    return GetRewardState(Me(), m_charge.rewards[tier]);
}

int CDailyChargeActivityPage::countReached() const
{
    int reached = 0;
    for (int tier = 0; tier < std::ssize(m_charge.rewards); ++tier)
        reached += stateOf(tier) > kRewardNotReached;
    return reached;
}

void CDailyChargeActivityPage::take()
{
    if (m_chosen >= std::ssize(m_charge.rewards))
        return;
    const ActivityReward& reward = m_charge.rewards[m_chosen];
    const int state = stateOf(m_chosen);
    if (state == kRewardNotReached)
        OpenCShoppingMallPage(0);
    else if (state == kRewardToClaim)
        Me().ExcuteScriptFunction("s_Recieve_Activity_Reward", reward.activity, reward.id, 0);
}

// Drawing

void CDailyChargeActivityPage::DrawGround()
{
    m_purse.Draw();
    const int reached = countReached();
    DrawIcon(RectOf(BAR), 25, 86);
    DrawBar(RectOf(BAR_FILL), Ratio(reached, kTiers), 25, 81);
    for (int tier = 0; tier < std::ssize(m_charge.rewards); ++tier)
        drawTier(tier);
    constexpr TextStyle kDate = TextStyle{.colour = 0xFFFFFDF0}.FromCorner();
    DrawText(m_charge.startDate, RectOf(START), kDate);
    DrawText(m_charge.endDate, RectOf(END), kDate);
    DrawText(
        std::to_string(reached), RectOf(REACHED),
        TextStyle{.colour = 0xFFF6FFFF, .scale = 2, .outline = 0x80000000, .foot = 0xFF15FFF7}.FromCorner());
    if (m_chosen < std::ssize(m_charge.rewards))
        drawChosen();
    drawTake();
}

void CDailyChargeActivityPage::drawTier(int tier)
{
    const auto placed = [&](unsigned id) {
        return Moved(RectOf(id), static_cast<float>(tier) * RectOf(TIER_STEP).Width(), 0);
    };
    const RECTF cell = placed(TIER);
    const int state = stateOf(tier);
    Touchable(cell, [this, tier] { m_chosen = tier; });
    DrawIcon(cell, 5, 16);
    DrawIcon(placed(TIER_ICON), 110, static_cast<unsigned>(tier + 1), kWhite, state == kRewardNotReached);
    if (state == kRewardClaimed)
        DrawIcon(placed(TIER_TAKEN), 11, 22);
    if (tier == m_chosen)
        m_selection.DrawAround(RectAt(cell.left, cell.top, cell.Width(), cell.Width()), cell.Width() / 90);
    DrawText(kFirstName + tier, placed(TIER_NAME),
             {.colour = 0xFFFCEADC, .outline = 0x80000000, .foot = 0xFFFAD9AC});
}

void CDailyChargeActivityPage::drawChosen()
{
    DrawText(kFirstDescription + m_chosen, RectOf(DESCRIPTION), TextStyle{.colour = 0xFFC0EFFF}.FromCorner());
    DrawText(formatText(kCharged, GetMyVarInt("FM_PLAYER_CHARGE_TODAY")), RectOf(CHARGED),
             TextStyle{.colour = 0xFFCCC3BA}.FromCorner());
    RECTF cell = RectOf(FIRST_GOODS);
    for (const Goods& goods : m_charge.rewards[m_chosen].goods) {
        DrawGoodsWithTip(*this, goods, cell, {.count = CountStyle::Times});
        cell = Moved(cell, RectOf(GOODS_STEP).Width(), 0);
    }
}

void CDailyChargeActivityPage::drawTake()
{
    const int state = m_chosen < std::ssize(m_charge.rewards) ? stateOf(m_chosen) : kRewardNotReached;
    const int caption = state == kRewardClaimed ? kTaken : state == kRewardNotReached ? kToTheMall : kTake;
    ButtonIf(state != kRewardClaimed, RectOf(TAKE), kTakeButton, GetStringByID(caption), [this] { take(); });
    if (state == kRewardToClaim)
        m_shine.Draw(RectOf(TAKE));
}
