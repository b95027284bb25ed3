/*
 * Shows a stage's target, with an introduction before it if there is one. Open chooses what comes
 * first, and each frame works out zoom, fade and slide anew from the time since m_since, so no
 * position is stored. Touches count only once the motion is at rest: on an introduction the touch
 * starts the slide to the target, otherwise it closes the page.
 */
#include "Classes/screens/stages/panel/movingtargetpage1.h"

#include <algorithm>

#include "Classes/kit/clip.h"
#include "Classes/kit/motion.h"
#include "Classes/world/game.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

enum Id { PANEL = 1001, PROMPT = 1002, LINES = 2000 };

constexpr unsigned kTextsAfter = 500;  // ms
constexpr float kFirstZoom = 10, kZoom = 2, kZoomPerFrame = 0.8f, kSlidePerFrame = 60;

}  // namespace

void CMovingTargetPage1::Build()
{
    constexpr Dress kDress[] = {dress::Shade()};
    Wear(kDress);
}

void CMovingTargetPage1::Open(int title, int second, int third, bool hasIntroduction, int introTitle,
                              int introLine)
{
    if (title == 0)
        return;
    m_target = {title, second, third};
    m_introduction = {introTitle, introLine, 0};
    // An introduction without a title is passed over: the target is drawn as if it had already
    // slid in, and with m_way at 0 it stands in its place at once.
    m_shown = !hasIntroduction ? Shown::Target : introTitle != 0 ? Shown::Introduction : Shown::TargetAfterIt;
    m_openedAt = GetCurTime();
    // This lies ahead for the first 500 ms, and an unsigned age taken from it would wrap round to
    // a huge number. So isAtRest and DrawOver look at m_openedAt before they use it.
    m_since = m_openedAt + kTextsAfter;
    m_way = 0;
    begin();
}

bool CMovingTargetPage1::isAtRest() const
{
    const unsigned now = GetCurTime();
    if (now - m_openedAt <= kTextsAfter)
        return false;
    // The zoom goes from 10 to 2 by 0.8 a frame and so rests after ten frames. A slide of 900 at
    // 60 a frame takes fifteen.
    const float steps = Travelled(now - m_since, 1);
    return m_shown == Shown::TargetAfterIt ? steps * kSlidePerFrame >= m_way
                                           : steps * kZoomPerFrame >= kFirstZoom - kZoom;
}

void CMovingTargetPage1::touch()
{
    if (!isAtRest())
        return;
    if (m_shown != Shown::Introduction)
        return Close();
    m_shown = Shown::TargetAfterIt;
    m_since = GetCurTime();
    // The panel's width plus that of the title at its final size, so that the title is wholly out
    // of the panel at the end of the slide.
    m_way =
        RectOf(PANEL).Width() + TextWidth(ga::language::GetStringByID(m_introduction[0]), {.scale = kZoom});
}

void CMovingTargetPage1::DrawOver()
{
    const float panelAlpha = std::min(Travelled(GetCurTime() - m_openedAt, 30), 255.0f);
    DrawPanel(RectOf(PANEL), "StaticNormal8", 0, WithAlpha(kWhite, static_cast<unsigned>(panelAlpha)));
    if (GetCurTime() - m_openedAt > kTextsAfter) {
        if (m_shown == Shown::Target)
            drawZooming(m_target, 10);
        else if (m_shown == Shown::Introduction)
            drawZooming(m_introduction, 20);
        else
            drawPassing();
    }
    drawPrompt(RectOf(PROMPT), {.colour = 0xCCC3BA});
    Touchable(ScreenRect(), [this] { touch(); });
}

void CMovingTargetPage1::drawZooming(const std::array<int, 3>& lines, float alphaPerFrame)
{
    const unsigned age = GetCurTime() - m_since;
    const auto alpha = static_cast<unsigned>(std::min(Travelled(age, alphaPerFrame), 255.0f));
    // Only the title uses the zoom; the lines below it keep their size and just fade in.
    const float zoom = std::max(kFirstZoom - Travelled(age, kZoomPerFrame), kZoom);
    for (unsigned i = 0; i < lines.size(); ++i) {
        if (lines[i] <= 0)
            continue;
        const unsigned colour = i == 0 ? 0x8EC4E8 : 0xCCC3BA;
        DrawText(lines[i], RectOf(LINES + i),
                 {.colour = WithAlpha(colour, alpha), .scale = i == 0 ? zoom : 1});
    }
}

// The introduction leaves to the left while the target comes from the right.
void CMovingTargetPage1::drawPassing()
{
    const RECTF& panel = RectOf(PANEL);
    // Capped at the whole way, so the target stops exactly in its place. With a way of 800, five
    // frames put the introduction 300 to the left and the target still 500 to the right.
    const float gone = std::min(Travelled(GetCurTime() - m_since, kSlidePerFrame), m_way);
    const Clip clip(panel);
    const auto draw = [&](const std::array<int, 3>& lines, float shift, unsigned titleColour,
                          unsigned colour) {
        for (unsigned i = 0; i < lines.size(); ++i) {
            const RECTF& row = RectOf(LINES + i);
            if (lines[i] > 0)
                DrawText(lines[i], Moved({panel.left, panel.right, row.top, row.bottom}, shift, 0),
                         {.colour = i == 0 ? titleColour : colour, .scale = i == 0 ? kZoom : 1});
        }
    };
    if (gone < m_way)
        draw(m_introduction, -gone, 0xFF8EC4E8, 0xFFCCC3BA);
    draw(m_target, m_way - gone, kWhite, kWhite);
}
