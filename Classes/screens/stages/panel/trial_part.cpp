/*
 * Shows how far a trial has come, and the notice that goes with it. The notice is only referred to
 * here and must outlive this part; a new stage or an opening stops its flashing.
 */
#include "Classes/screens/stages/panel/trial_part.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/page.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/language/format_text.h"

namespace {

enum Id { STAGE = 2000, NOTICE = 2002, TO_DO = 3008 };
enum Text { kStage = 180254, kToDo = 180255 };

}  // namespace

bool TrialPart::IsFor(int sceneId) const
{
    return IsTrial(sceneId);
}

void TrialPart::SetCurStage(int stage, int count)
{
    m_notice.StopFlashing();
    if (count != 3 && count != 10)
        return;
    m_stage = std::min(stage, count);
    m_count = count;
    // Stage 0 of 3 gives grade 1, and stage 3 stays at grade 3.
    m_grade = std::min(m_stage + 1, count);
}

void TrialPart::Open()
{
    m_notice.StopFlashing();
    // The wish to keep the notice holds for one opening, as the exchange resets it.
    if (!std::exchange(m_keepsNotice, false))
        m_notice = {};
}

void TrialPart::Draw(Page& panel)
{
    constexpr TextStyle kSmall = {.scale = 0.8f, .align = Align::Left, .outline = kBlack};
    DrawText(ga::language::formatText(kStage, m_stage, m_count), panel.RectOf(STAGE),
             {.colour = kWhite, .scale = 0.8f, .align = Align::Left, .outline = kBlack, .hasTags = true});
    DrawText(kToDo, panel.RectOf(TO_DO), kSmall);
    const RECTF& line = panel.RectOf(NOTICE);
    m_notice.Draw(line, kSmall.Coloured(0xFF4E93E0), {line.left + 2 * line.Width(), line.top - 6});
}
