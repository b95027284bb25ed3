// The NPC names that the game itself knows. Tables and scripts hold such names as GBK bytes or in UTF-8; what
// is asked in one spelling is answered in the same.
#pragma once

#include <string_view>

struct NpcNames {
    // In the task table it stands for the mentor of the player's occupation.
    std::string_view anyMentor;
    std::string_view mentors[6];  // of occupation 1 to 6
    std::string_view anyMerchant;
    // He serves where a scene has no merchant.
    std::string_view defaultMerchant;
};

inline constexpr NpcNames kUtf8Names{
    .anyMentor = "导师",
    .mentors = {"N_战士导师", "N_萝莉导师", "N_德鲁伊导师", "N_精灵导师", "N_吸血鬼导师", "N_亡灵法师导师"},
    .anyMerchant = "商人",
    .defaultMerchant = "N_寄售商人鲍尔",
};
inline constexpr NpcNames kGbkNames{
    .anyMentor = "\xB5\xBC\xCA\xA6",
    .mentors = {"N_\xD5\xBD\xCA\xBF\xB5\xBC\xCA\xA6", "N_\xC2\xDC\xC0\xF2\xB5\xBC\xCA\xA6",
                "N_\xB5\xC2\xC2\xB3\xD2\xC1\xB5\xBC\xCA\xA6", "N_\xBE\xAB\xC1\xE9\xB5\xBC\xCA\xA6",
                "N_\xCE\xFC\xD1\xAA\xB9\xED\xB5\xBC\xCA\xA6",
                "N_\xCD\xF6\xC1\xE9\xB7\xA8\xCA\xA6\xB5\xBC\xCA\xA6"},
    .anyMerchant = "\xC9\xCC\xC8\xCB",
    .defaultMerchant = "N_\xBC\xC4\xCA\xDB\xC9\xCC\xC8\xCB\xB1\xAB\xB6\xFB",
};

inline bool Contains(std::string_view npc, std::string_view part)
{
    return npc.find(part) != npc.npos;
}

// The spelling of a mentor's name, null for other NPCs.
inline const NpcNames* FindMentorNames(std::string_view npc)
{
    if (Contains(npc, kGbkNames.anyMentor))
        return &kGbkNames;
    // Others may bear the word in their title, and are themselves.
    const bool isMentor =
        npc == kUtf8Names.anyMentor || (npc.starts_with("N_") && Contains(npc, kUtf8Names.anyMentor));
    return isMentor ? &kUtf8Names : nullptr;
}

// 副本传送: an NPC that leads into stages.
inline bool IsStageGateName(std::string_view npc)
{
    return Contains(npc, "\xB8\xB1\xB1\xBE\xB4\xAB\xCB\xCD") || Contains(npc, "副本传送");
}

// Whom a mentor's name means for a player of this occupation. "" when it is no mentor's, or he has none.
inline std::string_view GetOwnMentor(std::string_view npc, int occupation)
{
    const NpcNames* names = FindMentorNames(npc);
    return names && occupation >= 1 && occupation <= 6 ? names->mentors[occupation - 1] : "";
}

// The NPC that a task means for a player of this occupation.
inline std::string_view ResolveTaskNpc(std::string_view taskNpc, int occupation)
{
    const std::string_view mentor = GetOwnMentor(taskNpc, occupation);
    return mentor.empty() ? taskNpc : mentor;
}

inline bool IsSameTaskNpc(std::string_view npc, std::string_view taskNpc, int occupation)
{
    return npc == taskNpc || npc == ResolveTaskNpc(taskNpc, occupation);
}
