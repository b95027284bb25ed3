// The skills of an occupation: what a player knows of them, what the next level takes, and what each level
// does.
//
//     for (const SkillEntry& skill : ListSkills(player, {.type = SkillType::Ordinary}))
//         if (skill.CanRise(player)) ...
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class CPlayer;

inline constexpr int kTopSkillLevel = 50;

enum class SkillType { Ordinary, Rage };
enum class SkillState { Locked = 1, Learnable, Learned, Mastered };

// Skills rise through stages of five steps. Before the first step it is stage 1 and step 0.
struct SkillStage {
    explicit SkillStage(int level);

    int stage;
    int step;
};
// The next step begins another stage.
constexpr bool EndsSkillStage(int level)
{
    return level > 0 && level % 5 == 0;
}

// What it takes to reach a level.
struct SkillPrice {
    int levelLimit = 0;  // the player's own
    unsigned money = 0;
    unsigned gold = 0;
    unsigned critters = 0;
    int spiritPower = 0;

    static SkillPrice of(int costType, int level);
};

struct SkillEntry {
    int id = -1;  // of an empty place in the list
    SkillType type = SkillType::Ordinary;
    SkillState state = SkillState::Locked;
    int level = 0;
    int unlockLevel = 0;
    bool needsCareer = false;
    int costType = 0;
    SkillPrice next = {};  // nothing for a locked one
    unsigned imageSet = 0;
    unsigned icon = 0;
    // Texts
    int name = 0;
    int description = 0;
    int effect = 0;  // templates
    int nextEffect = 0;

    bool IsKnown() const { return state >= SkillState::Learned; }
    bool CanBeRaised() const { return state == SkillState::Learnable || state == SkillState::Learned; }
};

// Without a type it lists all.
struct SkillFilter {
    std::optional<SkillType> type = {};
    bool keepsGaps = false;  // a place without a skill gets an empty entry
    int occupation = 0;      // in place of the player's own
};
// In the order of the table's places.
std::vector<SkillEntry> ListSkills(const CPlayer& player, const SkillFilter& filter);

// How a text writes durations. In rage it means how long that lasts.
enum class SkillTime { Seconds, Tenths, OfRage };
// The texts of what a skill does now, or once it is learned, and at its next level. `ahead` shows it as if it
// had so many levels more.
std::string DescribeSkill(const SkillEntry& skill, SkillTime time, int ahead = 0);
std::string DescribeNextSkillLevel(const SkillEntry& skill, SkillTime time);
