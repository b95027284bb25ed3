/*
 * Shows the strip of 28 sign-in days with their rewards, the run of days signed so far and its
 * three bonuses. Open calls InitData to read the player and the table into the strip, and gives up
 * if either is missing. Update then watches for the sign-in to go through and moves the strip
 * towards m_goal a little each frame. Close compares the state at opening with the one at the end
 * to decide whether to announce a VIP level.
 */
#include "Classes/screens/tasks/signinrewardpage.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/client_defaults.h"
#include "Classes/data/data_tables.h"
#include "Classes/screens/tasks/signnotifypage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id : unsigned {
    HINT = 1000,
    TITLE = 1001,
    LIGHT = 1002,
    DAYS_LABEL = 1003,
    DAYS = 1004,
    UPPER_PANEL = 1005,
    CLOSE = 1006,
    BAND = 1007,
    BAR = 1008,
    RULE = 1010,
    TAKE = 1011,
    // The drawing adds 0 to 2 to the first id of each group, so every group needs three ids in a
    // row.
    BONUS_ICON = 2001,  // of three
    BONUS_LABEL = 2004,
    BONUS_COUNT = 2007,
    AREA = 3000,
    DAY = 3001,
    DAY_LABEL = 3002,
    REWARD = 3003,
    TAKEN = 3004,
    STEP = 3005,
    BACK = 3006,
    ON = 3007,
    LOWER_PANEL = 3008,
};

enum Text {
    kHint = 160064,
    kTitle = 180417,
    kDaysLabel = 180418,
    kFirstBonus = 180420,
    kTake = 180423,
    kIsTaken = 180424,
    kDayNumber = 180425,
    kRule = 180426,
    kFirstVipOffer = 180537,
};

constexpr int kDaysOfCycle = 28;
constexpr int kDaysInSight = 7;
constexpr int kDaysInARow = 7;
// Rows of the same table that holds the days; their image, icon and number columns describe the
// bonuses.
constexpr std::array kBonusRows = {3, 5, 7};
constexpr float kTurnSpeed = 50;  // a frame

constexpr TextStyle kPale = {.colour = 0xFFCCC3BA, .scale = 0.8f};

constexpr Dress kDress[] = {
    dress::Shade(),
    dress::TitleBand(BAND),
    dress::Frame(UPPER_PANEL, "StaticNormal3"),
    dress::Frame(LOWER_PANEL, "StaticNormal3"),
    dress::Icon(LIGHT, 110, 11),
    dress::Text(TITLE, kTitle, TextStyle{.colour = 0xFFFFF5EB, .scale = 1.5f}.FromCorner()).Over(),
    dress::Text(HINT, kHint, kPale.FromCorner()).Over(),
    dress::Text(DAYS_LABEL, kDaysLabel, {.colour = 0xFF919AA7, .outline = 0xFF2D3D4C}).Over(),
    dress::Text(RULE, kRule, kPale.Scaled(1).FromCorner()).Over(),
};

// What the server notes when a second day in a row has brought a VIP level.
std::string giftOf(int vipLevel)
{
    return "DW_IS_ONLINE_GET_VIP" + std::to_string(vipLevel);
}

}  // namespace

void CSignInRewardPage::Build()
{
    Wear(kDress);
    m_list.Place(AREA, DAY,
                 {.axis = Axis::Right, .pitch = RectOf(STEP).Width(), .rowsInSight = kDaysInSight});
    OnClose(CLOSE, kCloseSound);
    // Reads m_today when tapped, not when built, so it follows what InitData last stored.
    OnClick(TAKE, [this] { Me().GetSignReward(m_today); });
    m_sparkle.Load("particles_effect/vip.plist");
    m_glint.SetModelInfo(7002, 0.4f, 0.4f);
}

void CSignInRewardPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    // Without a player or the tables the page stays closed.
    if (!InitData())
        return;
    // The strip counts from 0, the days from 1.
    m_list.ScrollTo(m_today - 1);
    // Anything below 0 means that no turn is under way. Real goals are never negative, as turn
    // clamps them.
    m_goal = -1;
    // Has to follow InitData, which sets m_isSigned. Close uses it to tell a sign-in made on this
    // visit from an earlier one.
    m_wasSigned = m_isSigned;
    BeginPopup();
}

bool CSignInRewardPage::InitData()
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* table = GetSignInRewardListTable();
    if (!player || !table || !GetGoodsTable())
        return false;
    m_today = player->GetSignNum();
    m_isSigned = player->GetVarInt("SIGN_DAY") != 0;
    m_list.Clear();
    for (int row = 1; row <= kDaysOfCycle; ++row) {
        // A row without goods gets no cell, so a cell's place can fall behind its row. The row is
        // therefore stored as the number, and that is what gets compared with m_today.
        if (const char* key = table->cell(row, "GOODSNAME"); *key)
            m_list.Add({.goods = Goods(key, table->cellToInt32(row, "REWARDNUMBER")),
                        .number = row,
                        .isSpecial = table->cellToInt32(row, "FOCUSON") > 0});
    }
    // Writes over the existing elements and does not grow m_bonuses, so it needs room for every
    // one of kBonusRows.
    std::ranges::transform(kBonusRows, m_bonuses.begin(), [&](int row) {
        return Bonus{table->cellToUInt32(row, "IMAGEID"), table->cellToUInt32(row, "ICONID"),
                     table->cellToInt32(row, "SIGNNUMBER")};
    });
    return true;
}

void CSignInRewardPage::Close()
{
    GetRoleState().m_bGetSignIn = false;
    Page::Close();
    // The page has to close even when the player is already gone, so he is looked up again and may
    // be null.
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    const bool isSigned = player->GetVarInt("SIGN_DAY") >= 1;
    for (const int level : {1, 2}) {
        // The count has to equal the level, so at most one of the two can be due. With a count of
        // 2, level 1 drops out and level 2 is due if he has signed and that gift is not noted yet.
        const bool isDue = !IsSubmitVersion() && player->GetVarInt(giftOf(level)) == 0 &&
                           player->GetVarInt("DW_CONTINUE_ONLINE_NUM") == level && isSigned;
        if (!isDue)
            continue;
        // Announced only if he signed while the page was open and does not have that level
        // already.
        if (!m_wasSigned && player->GetVipLevel() < level)
            OpenSignNotifyPage(level);
        return;
    }
}

// The strip

void CSignInRewardPage::turn(int way)
{
    LetNextTapCount();
    const float step = RectOf(STEP).Width();
    // Starts from the last whole cell, so a strip left between two cells lines up again. With
    // cells 100 wide and an offset of 250, going on aims at (2 + 7) * 100 = 900 and going back at
    // -500, which becomes 0.
    const float whole = std::trunc(m_list.GetOffset() / step);
    m_goal = std::clamp((whole + static_cast<float>(way * kDaysInSight)) * step, 0.0f, m_list.GetMaxOffset());
}

void CSignInRewardPage::Update()
{
    // Once signed it stays so until InitData reads it afresh, and the button goes off with it.
    m_isSigned |= Me().GetVarInt("SIGN_DAY") > 0;
    Enable(TAKE, !m_isSigned);
    if (m_goal < 0)
        return;
    const float left = m_goal - m_list.GetOffset();
    // At most 50 a frame, and the last step lands exactly on the goal: 120 to go are covered as
    // 50, 50 and 20, after which the turn ends.
    m_list.SetOffset(m_list.GetOffset() + std::clamp(left, -kTurnSpeed, kTurnSpeed));
    if (std::abs(left) <= kTurnSpeed)
        m_goal = -1;
}

// Drawing

void CSignInRewardPage::DrawUnder()
{
    DrawBar(RectOf(BAR), Ratio(Me().GetCSignNum(), kDaysInARow), 3, 18);
}

void CSignInRewardPage::DrawOver()
{
    DrawText(std::to_string(Me().GetCSignNum()), RectOf(DAYS),
             {.colour = 0xFFD2FF02, .scale = 2, .foot = 0xFF04FF00});
    for (unsigned i = 0; i < m_bonuses.size(); ++i) {
        const Bonus& bonus = m_bonuses[i];
        DrawIcon(RectOf(BONUS_ICON + i), bonus.imageSet, bonus.icon);
        const RECTF& count = RectOf(BONUS_COUNT + i);
        DrawText(CountText(bonus.count, CountStyle::TenThousands), count.left, count.top, kPale.Scaled(0.9f));
        DrawText(static_cast<int>(kFirstBonus + i), Moved(RectOf(BONUS_LABEL + i), 0, -5),
                 {.colour = 0xFF00D500, .scale = 0.8f});
    }
    DrawText(m_isSigned ? kIsTaken : kTake, RectOf(TAKE),
             {.colour = 0xFFFFFEF0, .scale = m_isSigned ? 1.1f : 1.2f});

    m_list.Draw([this](const Day& day, const ListCell& cell) { drawDay(day, cell); });
    m_list.DrawArrows(BACK, ON);
    // The arrows take taps only while the strip can still move that way.
    if (m_list.CanGoBack())
        Touchable(
            RectOf(BACK), [this] { turn(-1); }, Fires::OnTap, kButtonSound);
    if (m_list.CanGoOn())
        Touchable(
            RectOf(ON), [this] { turn(1); }, Fires::OnTap, kButtonSound);
}

void CSignInRewardPage::drawDay(const Day& day, const ListCell& cell)
{
    const bool isToday = day.number == m_today;
    DrawIcon(cell.rect, 3, 0);
    if (isToday)
        m_flash.Draw(Grow(cell.rect, 3));
    // Index 1 is the second cell and index 2 the third, so the index is also the VIP level on
    // offer there.
    if (const int level = cell.index; (level == 1 || level == 2) && offersVip(level))
        drawVipOffer(level, cell.rect);
    DrawText(formatText(kDayNumber, cell.index + 1), cell[DAY_LABEL], kPale.Scaled(1));
    const RECTF reward = cell[REWARD];
    // Drawn before the goods so that the glint lies behind them.
    if (day.isSpecial)
        Clip::Render(m_glint, reward);
    DrawGoodsWithTip(*this, day.goods, reward, {.count = CountStyle::TenThousands, .countMargin = {0, 5}});
    // Every day before today counts as taken, today only once signed. On day 5 that marks 1 to 4,
    // and 5 as well after the sign-in.
    if (day.number < m_today || (isToday && m_isSigned))
        DrawIcon(cell[TAKEN], 26, 60);
}

// Who comes on the second day gets VIP 1, on the third VIP 2.
bool CSignInRewardPage::offersVip(int level) const
{
    // The offer disappears once he has the level by any means or the gift is noted.
    return !IsSubmitVersion() && Me().GetVipLevel() < level && Me().GetVarInt(giftOf(level)) == 0;
}

void CSignInRewardPage::drawVipOffer(int level, const RECTF& cell)
{
    // Everything hangs from the lower edge of the cell and is centred on its middle.
    const float middle = Centre(cell).x, top = cell.bottom;
    const std::string_view text = ga::language::GetStringByID(kFirstVipOffer + level - 1);
    constexpr TextStyle style = {
        .colour = 0xFFFFFF00, .scale = 0.7f, .align = Align::Left, .level = Level::Lower};
    // The text is aligned left, so it is centred by hand: 60 wide, it starts 30 left of the
    // middle.
    DrawText(text, middle - TextWidth(text, style) / 2, top + 1, style);
    DrawIcon(RectAt(middle - 18.5f, top + 14, 37, 38), 25, 11);
    DrawIcon(RectAt(middle - 15.5f, top + 22, 31, 22), 25, static_cast<unsigned>(level));
    m_sparkle.DrawAt({middle + 13.5f, top + 47});
}
