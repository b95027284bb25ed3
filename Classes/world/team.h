// The main player's team: up to three who go into a scene together.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

struct Team {
    struct Member {
        uint32_t id = 0;
        std::string name;
        int occupation = 0;
        int level = 0;
    };
    static constexpr int kMostMembers = 3;

    bool Has(uint32_t id) const { return std::ranges::count(members, id, &Member::id) > 0; }
    bool IsTeamScene(int scene, int level) const { return sceneId == scene && difficulty == level; }

    int sceneId = 0;
    int difficulty = 0;  // less than 0: the highest one that the scene has
    uint32_t leaderId = 0;
    std::vector<Member> members = {};
    int nextSceneId = 0;  // that he leaves it for
};
