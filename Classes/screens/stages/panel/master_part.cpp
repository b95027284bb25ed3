/*
 * Shows the stage of the master's test and its kills. The stage is read from one of the player's
 * variables at Open and then stays, while the kill numbers are those that SetNeedKillNum was last
 * given.
 */
#include "Classes/screens/stages/panel/master_part.h"

#include <algorithm>

#include "Classes/kit/page.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id { STAGE = 2000, GOAL = 2002, TO_DO = 3008 };
enum Text { kKills = 180234, kKillsOfKind = 180239, kToDo = 180255, kStage = 180288 };

}  // namespace

bool MasterPart::IsFor(int sceneId) const
{
    return sceneId == scene_id::kMasterTest;
}

void MasterPart::Open()
{
    m_stage = GetMyVarInt("DAOSHI_SHILIAN_STAGE");
}

void MasterPart::SetNeedKillNum(int kind, int goal, int kills)
{
    m_kind = kind;
    m_goal = goal;
    // Kills past the goal are cut off: 12 of 10 is shown as 10 of 10.
    m_kills = std::min(kills, goal);
}

void MasterPart::Draw(Page& panel)
{
    constexpr TextStyle kLine = {.colour = 0xFFD47C25, .align = Align::Left, .outline = kBlack};
    // The variable counts stages from 0, the text from 1.
    DrawText(formatText(kStage, int64_t{m_stage} + 1), panel.RectOf(STAGE),
             {.colour = kWhite, .scale = 0.8f, .align = Align::Left, .outline = kBlack, .hasTags = true});
    DrawText(kToDo, panel.RectOf(TO_DO), kLine);
    DrawText(
        m_kind < 1 ? formatText(kKills, m_kills, m_goal) : formatText(kKillsOfKind, m_kind, m_kills, m_goal),
        panel.RectOf(GOAL), kLine);
}
