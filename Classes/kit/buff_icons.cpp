/*
 * Draws a shape's buffs as a grid of icons, each with its remaining time in the upper half.
 */
#include "Classes/kit/buff_icons.h"

#include <cmath>

#include "Classes/kit/page_art.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/buffer.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

std::string BuffTimeText(uint32_t left)
{
    // Rounds down: 59,999 milliseconds show "59", while 60,000 to 119,999 show "1m".
    return left >= 60000 ? ga::language::formatText("%dm", left / 60000) : std::to_string(left / 1000);
}

void DrawBuffs(const CShape& shape, const RECTF& first, float step, int columns)
{
    int slot = 0;
    for (const CBuffer* buff : shape.Children<CBuffer>(kTypeBuffer)) {
        if (buff->IsDelete() || !buff->GetImageSetId())
            continue;
        // With 8 columns, slot 9 is column 1 of row 1. A negative step turns the direction within
        // a row but not that of the rows. The column count must not be 0.
        const RECTF place = Moved(first, step * static_cast<float>(slot % columns),
                                  -std::abs(step) * static_cast<float>(slot / columns));
        ++slot;
        DrawIcon(place, buff->GetImageSetId(), buff->GetIconId());
        // One without an end has a length of -1.
        const uint32_t age = ga::time::GetCurTime() - buff->GetBufferAddTime();
        // Signed 64 bits keep the difference negative for expired and endless buffs, which then
        // get no text.
        if (const int64_t left = int64_t{static_cast<int>(buff->GetBufferLastTime())} - age; left > 0)
            DrawText(BuffTimeText(static_cast<uint32_t>(left)),
                     RectAt(place.left, place.top, place.Width(), place.Height() / 2),
                     {.scale = 0.7f, .outline = kBlack});
    }
}
