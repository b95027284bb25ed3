/*
 * Counts the frames while shown and takes a new rate about once a second.
 */
#include "Classes/app/statistics.h"

#include "ga/language/format_text.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/clock.h"
#include "platform/gl/state.h"

void Statistics::Render()
{
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!m_isShown || !font)
        return;
    const uint32_t now = platform::gameClock().realMs();
    ++m_frames;
    if (platform::elapsed(m_since, now, 1000)) {
        // Uses the time that really passed: 30 frames in 1020 ms give 30000 / 1020 = 29, rounded
        // down.
        m_rate = m_frames * 1000 / (now - m_since);
        m_frames = 0;
        m_since = now;
    }
    font->BeginRenderText();
    font->RenderText(8, 8, ga::language::formatText("%u fps, %u draws", m_rate, platform::gl::drawCalls()),
                     0xFFFFFFFF, 0xFF000000, 1, 1);
    font->EndRenderText();
}
