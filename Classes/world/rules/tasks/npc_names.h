// The NPC names that the game itself knows. Tables and scripts hold such names as GBK bytes, and so do these.
#pragma once

#include <string_view>

// 导师: in the task table it stands for the mentor of the player's occupation; every mentor's name holds it.
inline constexpr std::string_view kAnyMentor = "\xB5\xBC\xCA\xA6";
// 商人, and N_寄售商人鲍尔, who serves where a scene has no merchant.
inline constexpr std::string_view kAnyMerchant = "\xC9\xCC\xC8\xCB";
inline constexpr std::string_view kDefaultMerchant = "N_\xBC\xC4\xCA\xDB\xC9\xCC\xC8\xCB\xB1\xAB\xB6\xFB";

inline bool IsMentorName(std::string_view npc)
{
    return npc.find(kAnyMentor) != npc.npos;
}

// 副本传送: an NPC that leads into stages, also where the tables are in UTF-8.
inline bool IsStageGateName(std::string_view npc)
{
    return npc.find("\xB8\xB1\xB1\xBE\xB4\xAB\xCB\xCD") != npc.npos || npc.find("副本传送") != npc.npos;
}

// "" for an occupation without one.
inline std::string_view GetMentorName(int occupation)
{
    static constexpr std::string_view kMentors[] = {
        "N_\xD5\xBD\xCA\xBF\xB5\xBC\xCA\xA6",                  // N_战士导师
        "N_\xC2\xDC\xC0\xF2\xB5\xBC\xCA\xA6",                  // N_萝莉导师
        "N_\xB5\xC2\xC2\xB3\xD2\xC1\xB5\xBC\xCA\xA6",          // N_德鲁伊导师
        "N_\xBE\xAB\xC1\xE9\xB5\xBC\xCA\xA6",                  // N_精灵导师
        "N_\xCE\xFC\xD1\xAA\xB9\xED\xB5\xBC\xCA\xA6",          // N_吸血鬼导师
        "N_\xCD\xF6\xC1\xE9\xB7\xA8\xCA\xA6\xB5\xBC\xCA\xA6",  // N_亡灵法师导师
    };
    return occupation >= 1 && occupation <= 6 ? kMentors[occupation - 1] : "";
}

// The NPC that a task means for a player of this occupation.
inline std::string_view ResolveTaskNpc(std::string_view taskNpc, int occupation)
{
    const std::string_view mentor = GetMentorName(occupation);
    return IsMentorName(taskNpc) && !mentor.empty() ? mentor : taskNpc;
}

inline bool IsSameTaskNpc(std::string_view npc, std::string_view taskNpc, int occupation)
{
    return npc == taskNpc || npc == ResolveTaskNpc(taskNpc, occupation);
}
