// What the pages of modes have in common, beside a FullPage.
#pragma once

#include "Classes/kit/full_page.h"

// Most of them have the same controls for what frames them. Title and help are texts; without a help text the
// button is the page's own.
constexpr Furniture ModeFurniture(unsigned titleText = 0, int helpText = 0)
{
    return {.emblem = 1001,
            .title = titleText ? 1015u : 0,
            .titleText = titleText,
            .close = 1000,
            .help = helpText ? 1008u : 0,
            .helpText = helpText,
            .purse = PurseBoxes(1009)};
}

// The day of double rewards, 1 to 7, in gray unless it is today. Nothing for 0.
void DrawRewardDay(int day, const RECTF& rect, bool isOff = false);

// When a boss can be fought: the lines of a text, which it divides by "@", from a rectangle downward.
void DrawBossHours(int textId, const RECTF& firstLine, float scale);
