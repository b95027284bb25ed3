// Short texts that rise from a place and fade: what was gained, one after the other.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page_art.h"

class RisingTexts {
public:
    // How much of the alpha goes in a millisecond.
    explicit RisingTexts(float fading = 0.15f) : m_fading(fading) {}

    void Push(std::string text);
    void Clear() { m_texts.clear(); }
    void Draw(const RECTF& from, const TextStyle& style);

private:
    struct Text {
        std::string text;
        unsigned since;
    };

    const float m_fading;
    std::vector<Text> m_texts;
};
