/*
 * Shows the tracked task and up to two circle tasks on the main map and sends a touch on one of
 * them to TouchControlToTask. Build wires the touches, Open restores the marked reward from the
 * settings and fills in the texts, and after that Update compares what is shown with the live
 * tasks and rewrites texts where they differ. Draw relies on what Update left behind: the pressed
 * flags, the states and the task in each place. The reward mark lives both in members and in the
 * settings, so setting or clearing it has to touch both.
 */
#include "Classes/screens/hud/minimappage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

using enum taskItem::State;
using ga::language::formatText;
using ga::language::GetStringByID;
using ga::ui::Control;

class NpcTalkBoxPage;

namespace {

struct EntryIds {
    unsigned button, box, name, goal, anchor;
};
constexpr EntryIds kTracker = {4000, 4001, 4002, 4007, 4003};
constexpr EntryIds kCircle[] = {{6000, 7000, 5000, 9000, 8000}, {6001, 7001, 5001, 9001, 8001}};
constexpr unsigned kMarkedGoodsCell = 4006;

enum Text {
    kLockedName = 30706,
    kLockedGoal = 30709,
    kLockedGoalWithTasks = 31425,
    kTrackedPrefix = 30720,
    kCirclePrefix = 30721,
    kFinishedSuffix = 30722,
    kRunningSuffix = 30723,
};

constexpr unsigned kFrames = 102;
enum FrameIcon : unsigned { kFoot = 20, kBox, kHead };
constexpr float kStripHeight = 9;

// The task table's column holds the number of a string, not the text itself, so it takes two
// lookups.
const char* textOf(TaskRow task, const char* column)
{
    return GetStringByID(task.number(column));
}

// A state other than accepted or finished gets no suffix, so an acceptable task shows just prefix
// and name.
std::string nameLine(Text prefix, TaskRow task, int state)
{
    std::string line = std::string(GetStringByID(prefix)) + textOf(task, "TNAME");
    if (state == kAccepted || state == kFinished)
        line += GetStringByID(state == kAccepted ? kRunningSuffix : kFinishedSuffix);
    return line;
}

// The player's name is part of both keys, so characters on one device keep separate marks.
std::string goodsKey(const CPlayer& player)
{
    return std::string("MinipageGoodsName_") + player.GetName();
}

std::string taskKey(const CPlayer& player)
{
    return std::string("MinipageID_") + player.GetName();
}

bool isPushed(Page& page, unsigned id)
{
    return page.Get<Control>(id).GetStatus() == ga::ui::STATUS_PUSHED;
}

}  // namespace

void CMiniMapPage::Build()
{
    // Button and box of an entry share one action, so it doesn't matter which of them the finger
    // hits.
    const auto add = [this](const EntryIds& ids, const Action& action) {
        MakeInert({ids.name, ids.goal, ids.anchor});
        OnClick(ids.button, kNoSound, action);
        OnClick(ids.box, kNoSound, action);
    };
    add(kTracker, [this] {
        // The goods may lie on the button.
        if (m_hasMark && PtInRectF(&RectOf(kMarkedGoodsCell), GetTouchStartPoint()))
            showMarkedTask();
        else if (m_tracked.id != kNoTask)
            TouchControlToTask(-1, -1);
    });
    for (size_t i = 0; i < m_circle.size(); ++i) {
        // Captures the place, not the task: FreshCircleTaskShow puts other tasks there later, and
        // the touch must lead to the one shown at that moment.
        add(kCircle[i], [this, i] {
            if (m_circle[i].task != kNoTask)
                TouchControlToTask(m_circle[i].task, m_circle[i].state);
        });
        // Hides the place from the start, because FreshCircleTaskShow calls this again only when a
        // task or state differs from the stored one.
        showCircleTask(i, kNoTask, 0);
    }
    m_shimmer.SetModelInfo(7001, 8, 0.8f);
}

void CMiniMapPage::Open()
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    // An empty stored name means that nothing is marked.
    markGoods(platform::settings::getText(goodsKey(*player)), platform::settings::getInt(taskKey(*player)));
    m_circleTaskLevel = player->ExcuteScriptFunction("check_showcircletask_level");
    showTracked();
    ShowWindow(true);
}

ga::ui::PointHit CMiniMapPage::PtInWindowRect(POINTF point) const
{
    if (IsEditMode())
        return Page::PtInWindowRect(point);
    // A point between the controls counts as outside even though it lies within the page's
    // rectangle. In edit mode the base class decides instead.
    const bool isOnControl = IsVisible() && std::ranges::any_of(GetControls(), [&](const auto& control) {
                                 return control->CanBeActive() && control->PtInWindowRect(point);
                             });
    return isOnControl ? ga::ui::POINT_INSIDE : ga::ui::POINT_OUTSIDE;
}

// What is tracked

void CMiniMapPage::showTracked()
{
    // Keeps a copy, which Update compares with the live value to notice a change.
    m_tracked = GetTrackedTask();
    const TaskRow task{m_tracked.shown};
    // In this case the id names no task. The texts come from the row in `shown`, and the goal line
    // tells the level that it asks for, worded by whether he has other tasks to do meanwhile.
    if (m_tracked.id == kLevelLocked) {
        const bool holdsTasks = Me().IsHaveMainTask() || !Me().m_tasks.circle.empty();
        SetText(kTracker.name, formatText(kLockedName, textOf(task, "TNAME")));
        SetText(kTracker.goal,
                formatText(holdsTasks ? kLockedGoalWithTasks : kLockedGoal, task.number("TLEVEL")));
    } else {
        SetText(kTracker.name, nameLine(kTrackedPrefix, task, m_tracked.state));
        SetText(kTracker.goal, textOf(task, "TDESTDESC"));
    }
}

void CMiniMapPage::SetMiniPageTaskInfo(int task)
{
    const CPlayer* player = GetMainPlayer();
    const std::string_view rewards = TaskRow{task}.text("REWARDGOODS");
    // Takes the name before the first colon: "abc:2" gives "abc". Without a colon, find returns
    // npos and the whole text is the name.
    const std::string name(rewards.substr(0, rewards.find(':')));
    // A task without rewards leaves an earlier mark in place.
    if (!player || name.empty())
        return;
    markGoods(name, task);
    platform::settings::setText(goodsKey(*player), name);
    platform::settings::setInt(taskKey(*player), task);
}

// Sets the members only; callers write the settings. An empty name takes the mark away, since
// drawing and touching both ask m_hasMark.
void CMiniMapPage::markGoods(const std::string& name, int task)
{
    m_hasMark = !name.empty();
    m_markedGoods = GetGoodsInfo(name);
    m_markedTask = task;
}

// The frame

void CMiniMapPage::Update()
{
    if (IsPageOpen<NpcTalkBoxPage>())
        return;
    // Has to come before the comparison, or a change would show a frame late.
    GetTrackedTask().Refresh();
    if (m_tracked != GetTrackedTask())
        showTracked();
    FreshCircleTaskShow();
    // The flag waits here until the guide is over, and is cleared so that the sound starts once
    // for each finished task reported.
    if (m_isFinishSoundDue && GetTouchGuide().m_bIsGuideOver) {
        m_isFinishSoundDue = false;
        PlaySoundEffectLoop("sounds/ui/u11.wav");
    }

    // Draw reads isPressed later to enlarge the state animation; the name grows from 0.8 to full
    // size along with it.
    const auto followFinger = [this](Entry& entry, const EntryIds& ids) {
        entry.isPressed = isPushed(*this, ids.button) || isPushed(*this, ids.box);
        Get<Control>(ids.name).SetTextScale(entry.isPressed ? 1 : 0.8f);
    };
    followFinger(m_tracker, kTracker);
    for (size_t i = 0; i < m_circle.size(); ++i)
        followFinger(m_circle[i], kCircle[i]);
}

// Finished ones come first, then the table's order.
void CMiniMapPage::FreshCircleTaskShow()
{
    const CPlayer& player = Me();
    struct Ranked {
        // Compares as a pair, and false sorts before true: a finished task with ADDORDER 9 is
        // {false, 9} and beats an accepted one with ADDORDER 1, {true, 1}.
        std::pair<bool, int> rank;
        const taskItem* task = nullptr;
    };
    std::array<Ranked, 2> best{};
    for (const auto& [id, task] : player.m_tasks.circle) {
        // Below the required level no task passes, so both places end up hidden.
        if (player.GetLevel() < m_circleTaskLevel || (task.state != kAccepted && task.state != kFinished))
            continue;
        const Ranked next = {{task.state != kFinished, TaskRow{id}.number("ADDORDER")}, &task};
        // Keeps the best two in one pass. Accepted 5, finished 9, accepted 2 gives first [5], then
        // [9, 5], then [9, 2]. The old first moves to second place, and on equal rank the one met
        // earlier stays ahead.
        if (!best[0].task || next.rank < best[0].rank)
            best = {next, best[0]};
        else if (!best[1].task || next.rank < best[1].rank)
            best[1] = next;
    }
    for (size_t i = 0; i < best.size(); ++i) {
        // A place without a candidate gets an empty item, which differs from the task shown before
        // and so clears it.
        const taskItem task = best[i].task ? *best[i].task : taskItem{};
        if (task.id != m_circle[i].task || task.state != m_circle[i].state)
            showCircleTask(i, task.id, task.state);
    }
}

void CMiniMapPage::showCircleTask(size_t place, int task, int state)
{
    // Stored even when the place is emptied, as the next comparison and the touch action read it.
    m_circle[place].task = task;
    m_circle[place].state = state;
    const EntryIds& ids = kCircle[place];
    for (const unsigned id : {ids.button, ids.box, ids.name, ids.goal, ids.anchor})
        Show(id, task != kNoTask);
    if (task == kNoTask)
        return;
    SetText(ids.name, nameLine(kCirclePrefix, {task}, state));
    SetText(ids.goal, textOf({task}, "TDESTDESC"));
}

void CMiniMapPage::Draw()
{
    if (IsPageOpen<NpcTalkBoxPage>())
        return;
    const RECTF& box = RectOf(kTracker.box);
    DrawIcon(box, kFrames, kBox);
    DrawIcon(RectAt(box.left, box.top - kStripHeight, box.Width(), kStripHeight), kFrames, kFoot);
    drawState(m_tracker, m_tracked.state, kTracker.anchor);
    if (m_tracked.state == kAccepted) {
        // Only an accepted tracked task shimmers, and the shimmer grows with the press.
        const RECTF area = Grow(RectOf(kTracker.button), m_tracker.isPressed ? 5 : 0);
        m_shimmer.Render(&area);
    }

    for (size_t i = 0; i < m_circle.size(); ++i) {
        if (m_circle[i].task == kNoTask)
            continue;
        DrawIcon(RectOf(kCircle[i].box), kFrames, kBox);
        drawState(m_circle[i], m_circle[i].state, kCircle[i].anchor);
    }
    // The closing strip goes under the first circle box, or under the tracker if there is none.
    // Testing place 0 is enough, because FreshCircleTaskShow fills it before place 1.
    const RECTF& capped = m_circle[0].task != kNoTask ? RectOf(kCircle[0].box) : box;
    DrawIcon(RectAt(capped.left, capped.bottom, capped.Width(), kStripHeight), kFrames, kHead);

    // Controls are drawn over the frames, and the marked goods over the controls.
    Page::Draw();
    if (m_hasMark)
        drawMarkedGoods();
}

void CMiniMapPage::drawState(Entry& entry, int state, unsigned anchor)
{
    // States outside this range have no animation. Within it, whatever is neither accepted nor
    // finished gets the acceptable one.
    if (state < kAccepted || state > kAcceptable)
        return;
    SeqAnim& anim = state == kAccepted   ? entry.running
                    : state == kFinished ? entry.finished
                                         : entry.acceptable;
    const RECTF& place = RectOf(anchor);
    if (entry.isPressed)
        anim.Draw(place.left - 10, place.top - 5, 1.2f);
    else
        anim.Draw(place.left, place.top);
}

void CMiniMapPage::drawMarkedGoods()
{
    const RECTF& cell = RectOf(kMarkedGoodsCell);
    DrawGoods(m_markedGoods, cell, {.frame = Framed::ByType});
    // The animation is placed for a cell 68 wide. A cell of 34 gives scale 0.5, so it starts 32
    // left of and above the centre.
    const float scale = cell.Width() / 68;
    m_markAnim.Draw(Centre(cell).x - 64 * scale, Centre(cell).y - 64 * scale, scale);
    Touchable(cell, [this] { showMarkedTask(); });
}

void CMiniMapPage::showMarkedTask()
{
    OpenPage<CTaskPage>();
    CallPage(&CTaskPage::GetTaskRenderRect, m_markedTask);
    // Comes after the call above, which still needs m_markedTask. The settings are emptied too, or
    // the next Open would bring the mark back.
    markGoods("", 0);
    platform::settings::setText(goodsKey(Me()), "");
    platform::settings::setInt(taskKey(Me()), 0);
}
