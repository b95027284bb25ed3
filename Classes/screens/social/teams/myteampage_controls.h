// The controls of the team's page, for its two sources.
#pragma once

namespace team_controls {

enum Id {
    FRAME = 1000,
    BAND = 1001,
    ORNAMENTS = 1002,
    ABOVE_MODELS = 2000,
    PANEL = 3000,
    EMBLEM = 4000,
    SCENE_FRAME = 4200,
    CAPTION = 4201,
    SUBTITLE = 4202,
    HIDDEN = 8500,
    STAGES = 8501,
    LEAVE = 9000,
    INVITE = 9001,
    START = 9002,
    HIDDEN_TOO = 9003,
    LEAVE_TOO = 10000,
    MINIMISE = 10001,
    STAGE_LIST = 10100,
    FIRST_STAGE = 10101,
    FIRST_BEFRIEND = 10102,
};

// Of the first place; the others lie 100 on each.
enum SlotId { PLACE = 5000, LABEL = 5001, POWER = 8000, DIGIT = 8001, GROUND = 8002, PLACE_FRAME = 8003 };
enum EmptySlotId { AWAITS = 8004, EMPTY_MARK = 8005 };

constexpr unsigned at(unsigned control, int slot)
{
    return control + 100 * static_cast<unsigned>(slot);
}

inline constexpr unsigned kPale = 0xFFCCC3BA, kDim = 0xFF7B7C7E;

}  // namespace team_controls
