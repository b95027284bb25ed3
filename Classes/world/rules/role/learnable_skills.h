// How many skills a player could learn or raise right now.
#pragma once

#include <map>

class CPlayer;

class LearnableSkills {
public:
    // From the tables of skills and of their costs; without one of them nothing changes.
    void LoadOccSkillInfo();
    int CountLearnableSkills(const CPlayer& player) const;

private:
    // What it takes to reach a level of a skill.
    struct Step {
        int levelLimit = 0;
        unsigned critters = 0;
        unsigned money = 0;
        unsigned gold = 0;
        int spiritPower = 0;

        bool isAffordable(const CPlayer& player) const;
    };
    using Steps = std::map<int, Step>;  // by that level

    struct tag_Skill_LevelLimit {
        int nOcc;
        bool bSkillType;  // it needs an occupation level
        int nUnlockLevel;
        int costKind;
    };

    static Steps readSteps(int costKind);
    bool canLearn(const CPlayer& player, const tag_Skill_LevelLimit& skill) const;
    bool canRaise(const CPlayer& player, const tag_Skill_LevelLimit& skill, int level) const;

    std::map<int, std::map<int, tag_Skill_LevelLimit>> m_mapOccSkill;  // by occupation and id
    std::map<int, Steps> m_steps;                                      // by the kind of cost
};
