// Learning skills and raising them, as all pages of skills do it.
#pragma once

#include <optional>

struct SkillEntry;

// Before he pays. Tells the player what keeps him from the next level, and where he lacks money it may lead
// him to more. The power of his spirits counts only where it is given. True when nothing keeps him.
bool MayRaiseSkill(const SkillEntry& skill, std::optional<int> spiritPower = {});
// Asks the server. False when the player's script can't.
bool RequestSkillLevel(const SkillEntry& skill);
// Whether a list marks it: it could be had now.
bool IsSkillWithinReach(const SkillEntry& skill, std::optional<int> spiritPower = {});
