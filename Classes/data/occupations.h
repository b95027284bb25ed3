// The occupations that a role can have: their models, names and pictures, from the table "createnewrole".
#pragma once

#include <map>
#include <string>
#include <vector>

struct tagNewRoleInfo {
    struct Picture {
        int imageSet = 0;
        int icon = 0;
    };

    int index = 0;  // its place on the screen that creates roles, 1 to 4
    int occupation = 0;
    std::vector<std::string> names;  // by the level in the occupation
    unsigned occLevel = 0;
    int nameIcon = 0;
    int race = 0;
    bool isMale = false;
    bool isOpen = false;  // it may be chosen
    std::string description;

    int modelId = 0;
    std::string action;
    int changeModel = 0;
    std::string changeAction;
    float roleAngle = 0;
    float roleScale = 0;

    // Heads
    Picture createHead, smallHead, selectHead, circleHead;
    // Buttons on the screens that create and select roles
    Picture createSelected, createUnselected, selectSelected, selectUnselected;
    // Ratings
    Picture weapon, desc, difficulty, level, survival, disc;
};

// By their index. Read at first use, and again after the tables were loaded anew.
const std::map<int, tagNewRoleInfo>& GetOccupations();
void ForgetOccupations();

// An empty record for an occupation that isn't in the table.
const tagNewRoleInfo& GetModelInfo(int occupation);
// The name of that level; for level 0 and for one past the end that of the record's own level, else "".
std::string GetRoleOccName(const tagNewRoleInfo& info, unsigned level);
