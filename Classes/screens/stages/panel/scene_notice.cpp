/*
 * Keeps one line of text and draws it with sparks, which restart with each new text, and with a
 * frame that joins them after half a second. Both go on until flashing is stopped, while the text
 * stays.
 */
#include "Classes/screens/stages/panel/scene_notice.h"

#include "ga/time/time.h"

void SceneNotice::Set(const std::string& text)
{
    m_text = text;
    m_isNew = true;
    m_setAt = ga::time::GetCurTime();
    if (!m_sparks.Get())
        m_sparks.Load("particles_effect/bawangtishi.plist");
    m_sparks.Restart();
}

void SceneNotice::Draw(const RECTF& line, const TextStyle& style, POINTF sparks)
{
    if (m_text.empty())
        return;
    DrawText(m_text, line, style);
    if (!m_isNew)
        return;
    m_sparks.DrawAt(sparks);
    if (ga::time::GetCurTime() - m_setAt > 500)
        m_flash.Draw(Grow(CentredIn(RectAt(line.left, line.top, TextWidth(m_text, style), line.Height()),
                                    TextWidth(m_text, style), TextHeight(style)),
                          8));
}
