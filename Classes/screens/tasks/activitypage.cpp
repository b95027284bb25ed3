/*
 * Shows the running activities in a list at the left and, for the chosen one, its text, dates,
 * rewards and guide. loadFile makes the rows out of ListActivities, choose prepares the wrapped
 * text and the length of the scrolling panel, and DrawOver paints both sides from them. The claim
 * and guide buttons take their touches while they are drawn. m_chosen is an index into the rows
 * and is checked against their number before a row is read, since a reload can leave fewer.
 */
#include "Classes/screens/tasks/activitypage.h"

#include <algorithm>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/tasks/gameactivitynoticepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

using ga::language::formatText;
using ga::language::GetStringByID;
namespace settings = platform::settings;

namespace {

enum Id : unsigned {
    CLOSE = 1,
    TITLE = 5,
    FIRST_UNUSED = 6,  // to 8
    SCROLLBAR = 9,
    LIST = 10,
    ROW = 11,
    // Used here only for its distance from ROW, which gives the pitch of the list. SECOND_GOODS
    // and SECOND_REWARD serve their own rows in the same way.
    SECOND_ROW = 12,
    INFO = 14,
    ROW_NAME = 15,
    NEW_MARK = 18,
    REWARD = 20,
    REWARD_TITLE = 21,
    PROGRESS = 22,
    CLAIM = 23,
    FIRST_GOODS = 24,
    SECOND_GOODS = 25,
    SECOND_REWARD = 26,
    NAME = 27,
    DESCRIPTION = 28,
    GUIDE_PANEL = 29,
    GUIDE_TEXT = 30,
    GUIDE = 31,
    RANGE = 32,
    TIME = 33,
    NOTICE_TAB = 35,
    ACTIVITY_TAB = 36,
};

enum Text {
    kRange = 5020,
    kTime = 5021,
    kGo = 10162,
    kClaimed = 10216,
    kClaim = 10467,
    kNotReached = 18001,
};

constexpr int kClaimSound = 60;
constexpr float kInfoMargin = 50;  // below the last reward
constexpr int kTenThousand = 10000;
constexpr unsigned kShadow = 0x7F000000;

constexpr TextStyle kLine = {.colour = kWhite, .align = Align::Left, .outline = kShadow, .hasTags = true};
constexpr ButtonLook kClaimButton = {
    .style = "ButtonNormal", .grow = 0, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f, .outline = kShadow}};
constexpr ButtonLook kGuideButton = {
    .style = "ButtonNormal4", .grow = 0, .text = {.colour = 0xFFF09F20, .outline = kBlack}};
constexpr CellLook kGoodsLook = {.frame = Framed::Always,
                                 .count = CountStyle::None,
                                 .countScale = 0.7f,
                                 .countColour = 0xFFFFFCBA,
                                 .countMargin = {0, 5}};

// One setting for each activity, such as show_new_activity_7 for id 7. choose writes it and
// loadFile reads it.
std::string seenKey(int activity)
{
    return formatText("show_new_activity_%d", activity);
}

float lineHeight()
{
    return TextHeight() + 3;
}

// Only runs the script. The button changes once a later draw gets another state from
// GetRewardState.
void claim(int activity, int reward)
{
    Me().ExcuteScriptFunction("s_Recieve_Activity_Reward", activity, reward, 0);
}

}  // namespace

void ActivityPage::Build()
{
    Furnish({.title = TITLE, .close = CLOSE, .tabs = {NOTICE_TAB, ACTIVITY_TAB}}, kActivities);
    Wear(std::array{dress::Frame(INFO, "StaticNormal3").Over(),
                    dress::Frame(GUIDE_PANEL, "StaticNormal5").Over()});
    SetTapReach(49);
    Show({FIRST_UNUSED, FIRST_UNUSED + 1, FIRST_UNUSED + 2}, false);
    m_list.Place(LIST, ROW,
                 {.pitch = RectOf(ROW).bottom - RectOf(SECOND_ROW).bottom,
                  .rowsInSight = ListShape::kToTheEdge,
                  .swing = kNoSwing});
    m_list.OnTap([this](int row) {
        // choose resets the scrolling, so a tap on the row already chosen must not reach it.
        if (row != m_chosen)
            choose(row);
    });
    m_info.Place(Grow(RectOf(INFO), 0, -5), Axis::Down, kNoSwing);
    m_info.Drive(SCROLLBAR, true);
}

// Loads first, so that without an activity nothing opens and the notice board isn't closed.
void ActivityPage::Open()
{
    loadFile();
    if (m_list.empty())
        return;
    PlayUiSoundEffect(kOpenSound);
    m_list.Reset();
    choose(0);
    ClosePage<CGameActivityNotice>();
    BeginPopup();
}

// The list

void ActivityPage::loadFile()
{
    // After the reload the index may mean another activity, so the id is kept to find it again.
    const int chosen = m_chosen < std::ssize(m_list) ? m_list[m_chosen].activity.id : 0;
    std::vector<Row> rows;
    if (const CPlayer* player = GetMainPlayer()) {
        for (RewardingActivity& activity : ListActivities(*player)) {
            const bool isNew = !settings::getBool(seenKey(activity.id));
            rows.push_back({std::move(activity), isNew, {}});
        }
    }
    m_list.Set(std::move(rows));
    // A hidden page chooses nothing, as choose would mark an activity as seen that the player
    // hasn't looked at. Open chooses later.
    if (!IsVisible())
        return;
    const auto row = std::ranges::find(m_list, chosen, [](const Row& listed) { return listed.activity.id; });
    if (row == m_list.end())
        return choose(0);
    // choose resets the scrolling, so the offset is taken before it and put back once the new
    // length is set.
    const float offset = m_info.GetOffset();
    choose(static_cast<int>(row - m_list.begin()));
    m_info.SetOffset(offset);
}

// Goes by the rows of the last loadFile but by the player's present state. False without a player.
bool ActivityPage::HaveRewardCanRecieve() const
{
    const CPlayer* player = GetMainPlayer();
    return player && std::ranges::any_of(m_list, [&](const Row& row) {
               return HasRewardToClaim(*player, row.activity.rewards);
           });
}

std::pair<std::string, std::string> ActivityPage::GetActivityTime(int id, int kind) const
{
    const auto row = std::ranges::find(m_list, id, [](const Row& listed) { return listed.activity.id; });
    if (row == m_list.end())
        return {"0", "0"};
    // Cuts by bytes, whatever they mean: kind 1 drops the last three, kind 2 the first five and
    // the last one, so 19 bytes become 16 or 13. The length is checked first because size() is
    // unsigned and the subtraction would wrap.
    const auto cut = [kind](const std::string& date) {
        if (kind == 1)
            return date.size() < 3 ? "" : date.substr(0, date.size() - 3);
        if (kind == 2)
            return date.size() < 6 ? "" : date.substr(5, date.size() - 6);
        return date;
    };
    return {cut(row->activity.startDate), cut(row->activity.endDate)};
}

// The index must not be negative. One past the end leaves the panel cleared, and DrawOver skips it
// by the same test.
void ActivityPage::choose(int index)
{
    m_chosen = index;
    m_lines.clear();
    m_info.Reset();
    if (index >= std::ssize(m_list))
        return;
    Row& row = m_list[index];
    const RewardingActivity& activity = row.activity;
    WrapText(activity.description, RectOf(DESCRIPTION).Width(), kLine, m_lines);
    m_range = formatText(kRange, activity.range);
    m_time = formatText(kTime, activity.startDate, activity.endDate);
    const float rewards =
        (RectOf(REWARD).top - RectOf(SECOND_REWARD).top) * static_cast<float>(activity.rewards.size());
    // The 3 stands for the range, the dates and an empty line before the rewards, so 4 lines of
    // text make 7 line heights. drawInfo places the rewards by the same sum, and the two must
    // change together. The panel's own height is taken off, as that much is in sight unscrolled.
    m_info.SetMaxOffset(rewards + lineHeight() * static_cast<float>(m_lines.size() + 3) + kInfoMargin -
                        RectOf(INFO).Height());
    // Clears the mark and tells whether it was there, so the setting is written only the first
    // time.
    if (std::exchange(row.isNew, false))
        settings::setBool(seenKey(activity.id), true);
}

void ActivityPage::drawList()
{
    m_list.Draw([&](Row& row, const ListCell& cell) {
        const bool isChosen = cell.index == m_chosen;
        DrawRow(cell.rect, isChosen);
        DrawText(row.activity.name, cell[ROW_NAME], {.colour = GetNameColour(isChosen)});
        constexpr TextStyle kType = {.colour = 0xFFDC00DC, .scale = 0.6f, .outline = kBlack};
        // 0.3 of the full width is half the width at scale 0.6, so a text centred there begins at
        // the left edge of the cell.
        DrawText(row.activity.type, cell.rect.left + 0.3f * TextWidth(row.activity.type),
                 cell.rect.bottom - TextHeight(), kType);
        if (row.isNew)
            DrawNewMark(cell[NEW_MARK].left, cell.rect.top + cell[NEW_MARK].Height());
        if (HasRewardToClaim(Me(), row.activity.rewards))
            row.mark.Draw(cell.rect);
    });
}

// The chosen activity

void ActivityPage::DrawOver()
{
    if (auto& bar = Get<ga::ui::Control>(SCROLLBAR); bar.IsVisible())
        bar.Render();  // it stands on the panel
    drawList();
    if (m_chosen < std::ssize(m_list)) {
        drawInfo(m_list[m_chosen].activity);
        drawGuide(m_list[m_chosen].activity);
    }
    AnnouncementPage::DrawOver();
}

void ActivityPage::drawInfo(const RewardingActivity& activity)
{
    // A named local, so that it lasts to the end of the method and covers the rewards too.
    const Clip clip = m_info.Show();
    DrawText(activity.name, m_info.Scrolled(RectOf(NAME)),
             {.colour = kBlueText, .scale = 1.2f, .outline = kShadow});
    float y = m_info.Scrolled(RectOf(DESCRIPTION)).top;
    const auto write = [&](const std::string& line, unsigned at) {
        DrawText(line, RectOf(at).left, y, kLine);
        y -= lineHeight();
    };
    for (const std::string& line : m_lines)
        write(line, DESCRIPTION);
    write(m_range, RANGE);
    write(m_time, TIME);

    // How far a reward stands below its place in the layout. With 4 lines of text the first is 7
    // line heights down, the second one step more.
    float down = lineHeight() * static_cast<float>(m_lines.size() + 3);
    for (const ActivityReward& reward : activity.rewards) {
        // Out of sight a reward is skipped together with its button, but down still grows, so the
        // ones after it keep their places.
        if (m_info.IsInSight(m_info.Scrolled(Moved(RectOf(REWARD), 0, -down))))
            drawReward(reward, activity.id, down);
        down += RectOf(REWARD).top - RectOf(SECOND_REWARD).top;
    }
}

void ActivityPage::drawReward(const ActivityReward& reward, int activity, float down)
{
    const auto placed = [&](unsigned id) { return m_info.Scrolled(Moved(RectOf(id), 0, -down)); };
    DrawIcon(placed(REWARD), 0, 135);
    DrawText(reward.title, placed(REWARD_TITLE),
             {.colour = kBlueText, .scale = 0.9f, .align = Align::Left, .outline = kShadow});
    // A target below 1 has no bar. The progress is one variable for the whole activity, ACTIVITY_7
    // for id 7, and its rewards all measure against it.
    if (reward.target >= 1)
        drawProgress(Me().GetVarInt(formatText("ACTIVITY_%d", activity)), reward.target, placed(PROGRESS));
    drawClaim(reward, activity, placed(CLAIM));
    const float step = RectOf(SECOND_GOODS).left - RectOf(FIRST_GOODS).left;
    RECTF cell = placed(FIRST_GOODS);
    for (const Goods& goods : reward.goods) {
        DrawGoodsWithTip(*this, goods, cell, kGoodsLook);
        CellLook look = kGoodsLook;
        // From 100000 on the count is written in ten thousands, cut and not rounded: 125000 gives
        // X12W, while 99999 stays X99999.
        look.centresCount = goods.count >= 10 * kTenThousand;
        if (goods.count >= 1)
            DrawCount(look.centresCount ? formatText("X%dW", goods.count / kTenThousand)
                                        : formatText("X%d", goods.count),
                      cell, look);
        cell = Moved(cell, step, 0);
    }
}

void ActivityPage::drawProgress(int progress, int target, const RECTF& rect)
{
    DrawIcon(rect, 3, 12);
    DrawBar(Grow(rect, -5), Ratio(progress, target), 3, 18);
    // The number stops at the target, so 130 of 100 reads 100/100.
    DrawText(formatText("%d/%d", std::min(progress, target), target), Moved(rect, 0, 2),
             {.colour = kWhite, .outline = kShadow});
}

void ActivityPage::drawClaim(const ActivityReward& reward, int activity, const RECTF& rect)
{
    const int state = GetRewardState(Me(), reward);
    // Any state but these two can be claimed. Touchable stands behind isLive, so a button that is
    // off takes no touch.
    const bool isLive = state != kRewardNotReached && state != kRewardClaimed;
    const int caption = isLive ? kClaim : state == kRewardClaimed ? kClaimed : kNotReached;
    // It has a sound of its own.
    const bool isHeld =
        isLive && Touchable(
                      rect, [activity, id = reward.id] { claim(activity, id); }, Fires::OnPress, kClaimSound);
    DrawButton(rect, kClaimButton,
               isHeld   ? ButtonState::Held
               : isLive ? ButtonState::Normal
                        : ButtonState::Off,
               GetStringByID(caption));
    if (isLive)
        m_shine.Draw(rect);
}

void ActivityPage::drawGuide(const RewardingActivity& activity)
{
    DrawText(activity.guideText, RectOf(GUIDE_TEXT),
             {.colour = 0xFFEBB88D, .align = Align::Left, .outline = kBlack, .hasTags = true});
    // The action owns a copy of the function's name, which is still needed after Close.
    if (!activity.guideFunction.empty())
        Button(RectOf(GUIDE), kGuideButton, GetStringByID(kGo), [this, function = activity.guideFunction] {
            Close();
            CGamePromptPage::DoGamePromptGuide(function.c_str(), "");
        });
}
