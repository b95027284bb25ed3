// A line on the information panel by which scripts tell what to do next: it comes with sparks, and a frame
// that flashes.
#pragma once

#include <string>

#include "Classes/kit/motion.h"

class SceneNotice {
public:
    void Set(const std::string& text);
    const std::string& GetText() const { return m_text; }
    // The text stays.
    void StopFlashing() { m_isNew = false; }
    void Draw(const RECTF& line, const TextStyle& style, POINTF sparks);

private:
    std::string m_text;
    bool m_isNew = false;
    unsigned m_setAt = 0;  // ms
    ga::ui::Effect m_sparks;
    SelectionFlash m_flash;
};
