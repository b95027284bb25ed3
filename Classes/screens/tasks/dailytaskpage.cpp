#include "Classes/screens/tasks/dailytaskpage.h"

#include "Classes/openers/shops.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id : unsigned {
    HEAD = 1002,
    PANEL = 1003,
    CLOSE = 1004,
    SCROLLBAR = 1005,
    TRACK = 1006,
    AREA = 2000,
    TOP = 2001,
};

enum Text { kProgress = 10166, kBrings = 30670 };

constexpr float kGap = 10;
constexpr float kIconGap = 10;

constexpr Dress kDress[] = {
    dress::Icon(HEAD, 0, 189),
    dress::Icon(PANEL, 12, 7),
    dress::Frame(TRACK, "ScrollbarNormal").IfShown().Over(),
};

constexpr TextStyle kLine = {.align = Align::Left, .level = Level::Lower};

constexpr struct {
    int TaskRewards::*value;
    unsigned icon;
    float drop;  // of the icon's lower edge below the middle of the line
    float step;
} kAmounts[] = {
    {&TaskRewards::money, 30, 16, 42},      {&TaskRewards::gold, 29, 16, 42},
    {&TaskRewards::exp, 98, 10.5f, 50},     {&TaskRewards::essence, 134, 16, 42},
    {&TaskRewards::honour, 123, 16.5f, 42}, {&TaskRewards::stamina, 31, 16.5f, 42},
};

void drawRewards(const TaskRewards& rewards, float x, float y)
{
    constexpr TextStyle style = kLine.Coloured(0xFF977C64).Scaled(0.9f);
    const float middle = y + TextHeight(style) / 2;
    const auto write = [&](std::string_view text) {
        DrawText(text, x, y, style);
        x += TextWidth(text, style);
    };
    bool hasBegun = false;
    const auto add = [&](int count, unsigned imageSet, unsigned icon, float drop, float step) {
        if (!std::exchange(hasBegun, true))
            write(ga::language::GetStringByID(kBrings));
        write(std::to_string(count));
        DrawIcon(RectAt(x, middle - drop, step - kIconGap, 2 * drop), imageSet, icon);
        x += step;
    };
    for (const auto& [value, icon, drop, step] : kAmounts) {
        if (const int amount = rewards.*value)
            add(amount, 0, icon, drop, step);
    }
    for (const Goods& goods : rewards.goods)
        add(goods.count, goods.imageSet, goods.icon, 16, 42);
}

}  // namespace

void CDailyTaskPage::Build()
{
    Center();
    Wear(kDress);
    OnClose(CLOSE, kCloseSound);
    GetList().PlaceBelow(TOP, AREA, kGap);
    GetList().Drive(SCROLLBAR, true);
}

void CDailyTaskPage::Refresh()
{
    DailyPage::Refresh();
    Show(TRACK, !GetList().CanGoOn());
}

void CDailyTaskPage::DrawOver()
{
    DrawTasks({TOP, AREA});
}

RECTF CDailyTaskPage::buttonOf(const ListCell& row)
{
    return RectAt(row.rect.right - 180, Centre(row.rect).y - 24.5f, 150, 49);
}

void CDailyTaskPage::drawTask(const DailyTask& task, const ListCell& row)
{
    const RECTF& rect = row.rect;
    const auto at = [&](float part) { return rect.top + part * rect.Height(); };
    const float area = GetList().GetArea().left;
    const RECTF title = {rect.left + 30, area + 1.5f * (rect.left - area + 78 + TextWidth(task.name)),
                         at(0.6f), at(0.6f) + 36};
    DrawIcon(title, 16, 7);
    DrawText(task.name, {rect.left + 54, title.right, title.top, title.bottom},
             {.colour = task.type == kMainTask ? 0xFFC89450 : 0xFF006699, .align = Align::Left});

    const bool isPlain = task.id == DailyTask::kMonthCard || task.id == DailyTask::kNoonStamina;
    DrawText(isPlain ? task.goal : formatText(kProgress, task.goal, task.progress, task.total),
             rect.left + 42, at(0.4f), kLine);
    drawRewards(task.rewards, rect.left + 42, at(0.2f));
}

void CDailyTaskPage::goToMonthCard()
{
    OpenCShoppingMallPage(0);
}
