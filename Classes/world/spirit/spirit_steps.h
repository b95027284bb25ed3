// The two ways in which a spirit grows within a colour. It counts its stars and levels anew with each colour,
// while the tables count them through all colours.
#pragma once

#include <cstdint>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "ga/math/saturate.h"

struct SpiritSteps {
    // Columns of the table of colours,
    const char* total;
    const char* multiplier;
    // and of the table of steps.
    const char* experience;
    const char* rate;

    // How many there are up to the end of a colour.
    int64_t upTo(int64_t colour) const
    {
        const zConfigTable* colours = GetSpriteConfigData();
        return cellNumber(colours, ga::math::saturate<int>(colour), total);
    }
    // Where the table of steps has a colour's step.
    int row(int64_t colour, int64_t step) const { return ga::math::saturate<int>(upTo(colour - 1) + step); }
    // How many a colour has.
    int limit(int colour) const { return ga::math::saturate<int>(upTo(colour) - upTo(int64_t{colour} - 1)); }
    // What a row of that table costs a spirit of this colour.
    int experienceAt(int row, int colour) const
    {
        const zConfigTable *up = GetSpriteUpData(), *colours = GetSpriteConfigData();
        return up && colours ? ga::math::saturate<int>(double{colours->cellToFloat(colour, multiplier)} *
                                                       up->cellToInt32(row, experience))
                             : 0;
    }
    int experienceFor(int colour, int step) const { return experienceAt(row(colour, step), colour); }
};

inline constexpr SpiritSteps kSpiritStars{"MSTAR", "STARUPRA", "STAR", "STRA"};
inline constexpr SpiritSteps kSpiritLevels{"MLEVEL", "LVUPRA", "LEVEL", "LVRA"};
