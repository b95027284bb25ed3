#include "Classes/screens/tasks/daily_page.h"

#include <algorithm>

#include "Classes/kit/questions.h"
#include "Classes/openers/hud.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/month_card.h"
#include "ga/language/language.h"

namespace {

enum Text {
    kGo = 10162,
    kHandIn = 10171,
    kCollect = 30675,
    kRenew = 30676,
    kBuy = 30678,
    kCollected = 30679,
    kClosed = 30680,
};

Text captionOf(const DailyTask& task)
{
    switch (task.state) {
        case DailyTask::kFinished:
            return task.IsFixed() && task.id != DailyTask::kActivity ? kCollect : kHandIn;
        case DailyTask::kCollected:
            return kCollected;
        case DailyTask::kNoCard:
            return kBuy;
        case DailyTask::kCardRunsOut:
            return kRenew;
        case DailyTask::kClosed:
            return kClosed;
    }
    return kGo;
}

}  // namespace

void DailyPage::Open(bool asksTeam)
{
    if (asksTeam)
        return LeaveTeamThen([this] { Open(false); });
    PlayUiSoundEffect(kOpenSound);
    Refresh();
    m_list.Begin();
    BeginPopup();
}

void DailyPage::Close()
{
    m_list.ForgetGuide();
    Page::Close();
}

void DailyPage::Refresh()
{
    const CPlayer* player = GetMainPlayer();
    m_list.Set(player ? m_makeList(*player) : std::vector<DailyTask>(), &DailyTask::id);
    m_list.Reset();
}

// For guides

RECTF DailyPage::guideTo(std::vector<DailyTask>::const_iterator task)
{
    if (task == m_list.end())
        return {};
    return buttonOf(m_list.PointOut(task->id, static_cast<int>(task - m_list.begin())));
}

RECTF DailyPage::GetTaskRenderRect(unsigned task)
{
    if (m_list.empty())
        Refresh();
    return guideTo(std::ranges::find(m_list, static_cast<int>(task), &DailyTask::id));
}

RECTF DailyPage::GetCurCanFinishTaskRectf()
{
    if (m_list.empty())
        Refresh();
    return guideTo(std::ranges::find(m_list, int{DailyTask::kFinished}, &DailyTask::state));
}

bool DailyPage::GetIsHavaTaskCanShellout()
{
    if (IsVisible())
        return false;
    Refresh();
    return std::ranges::count(m_list, int{DailyTask::kFinished}, &DailyTask::state) > 0;
}

// The rows

void DailyPage::DrawTasks(std::initializer_list<unsigned> above)
{
    m_list.Draw([this](const DailyTask& task, const ListCell& row) {
        DrawPanel(row.rect, "StaticNormal", 16);
        drawButton(task, buttonOf(row));
        drawTask(task, row);  // a long text lies over the button
    });
    for (const unsigned id : above) {
        if (auto& control = Get<ga::ui::Control>(id); control.IsVisible())
            control.Render();
    }
}

void DailyPage::drawButton(const DailyTask& task, const RECTF& rect)
{
    const bool isOver = task.state == DailyTask::kCollected || task.state == DailyTask::kClosed;
    const auto press = [this, id = task.id, state = task.state] { act(id, state); };
    // A task that is over still leads to whoever gave it.
    const bool isHeld = !(isOver && task.IsFixed()) && Touchable(rect, press, Fires::OnTap, kButtonSound);
    ButtonLook look = kPlainButton;
    if (task.state != DailyTask::kFinished)
        look.text.colour = m_caption;
    DrawButton(rect, look,
               isOver   ? ButtonState::Off
               : isHeld ? ButtonState::Held
                        : ButtonState::Normal,
               ga::language::GetStringByID(captionOf(task)));
    m_list.DrawShine(task.id, task.state == DailyTask::kFinished, rect);
}

void DailyPage::act(int task, int state)
{
    m_list.ForgetGuide();
    if (RefuseWhileBusy())
        return Close();
    switch (task) {
        case DailyTask::kMonthCard:
            Close();
            return state == DailyTask::kFinished ? TakeMonthCardReward() : goToMonthCard();
        case DailyTask::kNoonStamina:
        case DailyTask::kEveningStamina:
        case DailyTask::kActivity:
            Me().GetVitDaily();
            return;
    }
    if (state != DailyTask::kFinished)
        Close();
    TouchControlToTask(task, state);
}
