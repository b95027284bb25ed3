#include "Classes/screens/tasks/dailyactivitypointpage.h"

#include <algorithm>
#include <ranges>

#include "Classes/data/data_tables.h"
#include "Classes/kit/questions.h"
#include "Classes/net/records/daily.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id : unsigned {
    TITLE = 1001,
    CLOSE = 1004,
    UPPER = 1005,
    TRACK = 1006,
    POINTS_LABEL = 1007,
    HELP = 1010,
    LOWER = 1011,
    AREA = 2000,
    TOP = 2001,
    BAR = 3200,
    BOX = 4000,  // of the last gift; the next one is 100 further
    SEGMENT = 4001,
    CAPTION = 4002,
    POINTS = 5000,
    PURSE = 6000,
    NAME = 7000,
    GOAL = 7001,
    TASK_POINTS = 7002,
    PROGRESS = 7003,
    BUTTON = 7004,
    PANEL = 8000,
};

enum Text {
    kTitle = 30671,
    kNotReached = 30901,
    kReached = 30905,
    kTaken = 30906,
    kPoints = 30910,
    kProgress = 30913,
    kProgressOf = 30914,
    kHelp = 160020,
};

constexpr int kBoxes = 5;
constexpr unsigned kBoxStep = 100;
constexpr float kGap = 5;

constexpr TextStyle kPointsStyle = {.colour = 0xFFD2FF02, .foot = 0xFF04FF00};
constexpr TextStyle kCaptionStyle = {.colour = 0xFF00D500, .scale = 0.8f};

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Icon(UPPER, 0, 11).In(Dress::Layer::Ground),
    dress::Icon(LOWER, 0, 1).In(Dress::Layer::Ground),
    dress::Text(TITLE, kTitle, kPageTitle).In(Dress::Layer::Ground),
    dress::Frame(PANEL, "StaticNormal3"),
    dress::Frame(TRACK, "ScrollbarNormal").IfShown().Over(),
};

// What its tooltip says to a player of this level, by the cell "1:20:30920@21:40:30921"; 0 for the usual.
int tipFor(const char* cell, int level)
{
    for (const auto& item : cellItems(cell, 3)) {
        if (std::atoi(item[0].c_str()) <= level && level <= std::atoi(item[1].c_str()))
            return std::atoi(item[2].c_str());
    }
    return 0;
}

}  // namespace

void CDailyActivityPointPage::Build()
{
    Center();
    Wear(kDress);
    Purse purse = PurseFields(PURSE, Purse::Early::DoesNothing);
    purse.hasCommas = false;
    m_purse.Place(purse);
    OnClose(CLOSE, kCloseSound);
    OnClick(HELP, [] { ShowHelp(ga::language::GetStringByID(kHelp)); });
    for (int i = 0; i < kBoxes; ++i)
        OnClick(BOX + i * kBoxStep, kNoSound, [this, i] { touchBox(i); });
    GetList().PlaceBelow(TOP, AREA, kGap);
}

void CDailyActivityPointPage::Open(bool asksTeam)
{
    DailyPage::Open(asksTeam);
    ReloadPointRewards();
}

void CDailyActivityPointPage::Refresh()
{
    DailyPage::Refresh();
    Show(TRACK, !GetList().CanGoOn());
}

// The gifts

void CDailyActivityPointPage::ReloadPointRewards()
{
    const zConfigTable* table = GetActivityPointRewardsTable();
    const CPlayer* player = GetMainPlayer();
    if (!table || !player)
        return;
    m_gifts.clear();
    for (int id = 1; table->cellToInt32(id, "activepointlimit") > 0; ++id) {
        PointGift gift{.limit = table->cellToInt32(id, "activepointlimit"),
                       .goods = table->cell(id, "giftgoodoriname"),
                       .imageSet = table->cellToUInt32(id, "imagesetid"),
                       .icon = table->cellToUInt32(id, "iconid"),
                       .takenImageSet = table->cellToUInt32(id, "have_imagesetid"),
                       .takenIcon = table->cellToUInt32(id, "have_iconid")};
        if (const GoodsInfo& goods = GetGoodsInfo(gift.goods)) {
            gift.imageSet = goods.imageSet;
            gift.icon = goods.icon;
        }
        gift.isTaken = player->GetVarInt("FM_ACITVE_REWARD_" + std::to_string(id)) > 0;
        m_gifts.emplace(id, std::move(gift));
    }
}

void CDailyActivityPointPage::SetGiftHaveGet(int gift, bool isTaken)
{
    const auto found = m_gifts.find(gift);
    if (found != m_gifts.end())
        found->second.isTaken = isTaken;
}

bool CDailyActivityPointPage::waits(const PointGift& gift)
{
    const CPlayer* player = GetMainPlayer();
    return player && !gift.isTaken && player->GetCurActivityPoint() >= gift.limit;
}

bool CDailyActivityPointPage::GetIsHavaTaskCanShellout()
{
    if (IsVisible())
        return false;
    if (DailyPage::GetIsHavaTaskCanShellout())
        return true;
    // Since it was open last a day may have passed, or another role has come.
    ReloadPointRewards();
    return std::ranges::any_of(m_gifts | std::views::values, waits);
}

void CDailyActivityPointPage::touchBox(int place)
{
    if (place >= std::ssize(m_gifts))
        return;
    const auto& [id, gift] = *std::next(m_gifts.rbegin(), place);
    if (waits(gift)) {
        Cmd::tagGetActivityPointGift request{};
        request.gift = id;
        SendRequest(request, " ,gift:%d", id);
        return;
    }
    const zConfigTable* table = GetActivityPointRewardsTable();
    ShowGoodsTip(gift.goods, -1, table ? tipFor(table->cell(id, "rewarddesc"), Me().GetRoleLevel()) : 0);
}

// Drawing

void CDailyActivityPointPage::DrawGround()
{
    m_purse.Draw();
}

void CDailyActivityPointPage::DrawOver()
{
    DrawTasks({TOP, AREA, NAME, GOAL, TASK_POINTS, PROGRESS, BUTTON});
    if (m_gifts.empty())
        return;
    drawBar();
    drawBoxes();
}

RECTF CDailyActivityPointPage::buttonOf(const ListCell& row)
{
    return row[BUTTON];
}

void CDailyActivityPointPage::drawTask(const DailyTask& task, const ListCell& row)
{
    DrawText(task.name, row[NAME], {.colour = kBlueText, .align = Align::Left});
    DrawText(task.goal, row[GOAL],
             {.colour = 0xFFCCC3BA, .scale = 0.9f, .align = Align::Left, .level = Level::Lower});
    if (task.points > 0) {
        const RECTF icon = row[TASK_POINTS];
        DrawIcon(icon, 110, 12);
        DrawText(std::to_string(task.points), RectAt(icon.left, icon.top - 15, icon.Width(), TextHeight()),
                 kPointsStyle);
    }
    const std::string_view label = ga::language::GetStringByID(kProgress);
    constexpr TextStyle style = {.align = Align::Left, .level = Level::Lower};
    RECTF progress = row[PROGRESS];
    DrawText(label, progress, style);
    progress.left += TextWidth(label, style);
    DrawText(formatText(kProgressOf, task.progress, task.total), progress, style.Scaled(1.2f));
}

void CDailyActivityPointPage::goToMonthCard()
{
    CallPage(&CShoppingMallPage::SetGuidePending);
    OpenShoppingMallPageByGoods("monthcard", kRecharge);
}

// What has been reached of the way from each gift to the next.
void CDailyActivityPointPage::drawBar()
{
    DrawPanel(RectOf(BAR), "StaticNormal10");
    const int points = Me().GetCurActivityPoint();
    int previous = 0;
    for (int place = kBoxes - 1; const PointGift& gift : m_gifts | std::views::values) {
        if (place < 0)
            break;
        const float part = points >= gift.limit ? 1
                           : points > previous  ? Ratio(points - previous, gift.limit - previous)
                                                : 0;
        DrawBar(RectOf(SEGMENT + place * kBoxStep), part, 3, 18);
        previous = gift.limit;
        --place;
    }
}

void CDailyActivityPointPage::drawBoxes()
{
    const int points = Me().GetCurActivityPoint();
    for (int place = 0; const PointGift& gift : m_gifts | std::views::values | std::views::reverse) {
        if (place == kBoxes)
            break;
        const RECTF& box = RectOf(BOX + place * kBoxStep);
        DrawIcon(Grow(box, 5), 5, 16);
        DrawIcon(box, gift.isTaken ? gift.takenImageSet : gift.imageSet,
                 gift.isTaken ? gift.takenIcon : gift.icon);
        DrawText(formatText(gift.isTaken          ? kTaken
                            : points < gift.limit ? kNotReached
                                                  : kReached,
                            gift.limit),
                 RectOf(CAPTION + place * kBoxStep), kCaptionStyle);
        if (waits(gift)) {
            m_boxShine.Draw(Grow(box, 20));
            m_boxFrame.Draw(box);
        }
        ++place;
    }
    DrawText(kPoints, RectOf(POINTS_LABEL), {.scale = 0.8f});
    DrawText(std::to_string(points), RectOf(POINTS), kPointsStyle);
}
