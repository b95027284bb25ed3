#include "Classes/screens/modes/mode_page.h"

#include "Classes/data/text_tools.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "ga/language/language.h"

void DrawRewardDay(int day, const RECTF& rect, bool isOff)
{
    constexpr unsigned kBeforeMonday = 45;  // of image set 35
    if (day > 0)
        DrawIcon(rect, 35, kBeforeMonday + static_cast<unsigned>(day), kWhite,
                 isOff || day != GetDayInWeek());
}

void DrawBossHours(int textId, const RECTF& firstLine, float scale)
{
    const TextStyle style = {
        .colour = 0xFFCCC3BA, .scale = scale, .align = Align::Left, .level = Level::Lower};
    RECTF line = firstLine;
    for (const std::string& text : split_only(ga::language::GetStringByID(textId), "@")) {
        DrawText(text, line, style);
        line = Moved(line, 0, -line.Height());
    }
}
