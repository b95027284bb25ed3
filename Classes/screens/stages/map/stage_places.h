// Where the stages of each chapter lie on its picture, and the paths between them: two files of one form.
#pragma once

#include <map>
#include <vector>

#include "ga/types.h"

struct StagePlace {
    RECTF rect;
    unsigned imageSet = 0;  // a path's picture
    unsigned icon = 0;
};

// By the chapter's id, 1 to 9, for the design size. Empty when the file can't be read.
using StagePlaces = std::map<int, std::vector<StagePlace>>;
StagePlaces LoadStagePlaces(const char* file);
