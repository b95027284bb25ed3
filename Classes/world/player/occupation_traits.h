// What is fixed for each of the four occupations.
#pragma once

#include <array>

struct OccupationTraits {
    int race = 0;  // 0: none of its own
    int angerSkill = 0;
    int transformedSkill = -1;
    int defaultSkill = -1;
    std::array<int, 3> trialSkills{};  // those that RemovePosSikll takes away
    int finalNameText = 0;
    unsigned weaponModel = 0;  // while he wears none
    float spiritHeight = 1;    // where his spirits fly
    float spiritDistance = 0;
};

// Occupations are 1 to 4; any other has the values above.
inline const OccupationTraits& GetOccupationTraits(int occupation)
{
    static constexpr OccupationTraits kTraits[] = {
        {},
        {3, 5, 10, 100, {303, 301, 300}, 11191, 80, 1, 0.3f},
        {4, 28, 29, 20, {35, 33, 34}, 11192, 90, 0.5f, 0},
        {1, 45, 50, 40, {305, 307, 304}, 11193, 400, 1, 0.4f},
        {2, 65, 70, 60, {308, 310, 309}, 11194, 83, 1, 0.3f},
    };
    return kTraits[occupation >= 1 && occupation <= 4 ? occupation : 0];
}
