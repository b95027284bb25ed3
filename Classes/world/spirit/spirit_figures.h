// The three places in which a spirit can be seen at once, each with a time of its own.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/actor/action_queue.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/model/anim_info.h"

struct SpiritFigure {
    std::string action;
    ga::model::tagAnimInfo body;
    ga::model::tagAnimInfo effect;  // on its chest
};

struct CSpirit::Figures {
    SpiritFigure world;
    SpiritFigure window;
    SpiritFigure copy;
    std::vector<tagActionInfo> worldQueue;
    std::vector<tagActionInfo> windowQueue;  // for the copy too
};
