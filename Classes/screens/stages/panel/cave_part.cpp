/*
 * Draws what a spider cave adds to the stage panel: a message over the time, the amount gained,
 * how far the cave is cleared, and a notice. The setters only store values and Draw reads them
 * anew in each frame, so a change needs no further call. Open clears what an earlier run left
 * behind, the notice included, although that belongs to someone else and is only referred to here.
 */
#include "Classes/screens/stages/panel/cave_part.h"

#include "Classes/kit/page.h"
#include "Classes/screens/stages/panel/limit_kill_part.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

namespace {

enum Id { GAINED = 2000, COMPLETENESS = 2001, NOTICE = 2003, TIME = 2005 };
enum Text { kGained = 10639, kCompleteness = 11614, kBeyondComplete = 11621 };

constexpr unsigned kFirstDigit = 160;  // of image set 1

}  // namespace

std::string CompletenessText(int text, unsigned percent)
{
    // Exactly 100 still uses the caller's text; 101 is the first to switch.
    return ga::language::formatText(percent > 100 ? int{kBeyondComplete} : text, percent);
}

void CavePart::ShowMessage(int textId, unsigned seconds)
{
    m_message = textId;
    m_shownAt = ga::time::GetCurTime();
    m_length = seconds * 1000;
}

bool CavePart::IsFor(int /*sceneId*/) const
{
    return GetGameState() == E_SPIDERCAVE;
}

void CavePart::Open()
{
    m_notice = {};
    m_completeness = 0;
    m_message = 0;
}

void CavePart::Draw(Page& panel)
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return;
    // Message 0 stands for none. Three seconds were stored as 3000 ms, so the text goes at an age
    // of 3000.
    if (m_message != 0 && ga::time::GetCurTime() - m_shownAt < m_length) {
        constexpr TextStyle kMessage = {.colour = 0xFFFF0000, .scale = 1.2f, .outline = kBlack};
        const RECTF& time = panel.RectOf(TIME);
        DrawText(m_message, RECTF{time.left, time.right, time.top - TextHeight(kMessage), time.top},
                 kMessage);
    }
    // Limit kill scenes get the message alone, so this return has to come after it.
    if (IsLimitKillScene(scene->GetSceneID()))
        return;

    constexpr TextStyle kSmall = {.scale = 0.8f, .align = Align::Left, .outline = kBlack};
    const RECTF& gained = panel.RectOf(GAINED);
    const std::string caption = ga::language::GetStringByID(kGained);
    DrawText(caption, gained, kSmall);
    const RECTF line = Moved(gained, TextWidth(caption, kSmall) + 5, 0);
    const RECTF digit = IconIn(line, 1, kFirstDigit);
    // A negative value leaves the caption without digits, while 0 is drawn.
    if (const int amount = scene->GetScriptValue("EXP_ZZD"); amount >= 0)
        DrawDigits(amount, Moved(digit, line.left - digit.left, 0),
                   {.step = 1, .imageSet = 1, .zero = kFirstDigit});
    DrawText(CompletenessText(kCompleteness, m_completeness), panel.RectOf(COMPLETENESS),
             {.colour = kWhite, .align = Align::Left, .outline = kBlack, .hasTags = true});
    const RECTF& notice = panel.RectOf(NOTICE);
    m_notice.Draw(notice, kSmall, {notice.left + 5 * notice.Width(), notice.top - notice.Height() / 2});
}
