#include "Classes/screens/sprites/rising_texts.h"

#include "ga/time/time.h"

using ga::time::GetCurTime;

void RisingTexts::Push(std::string text)
{
    m_texts.push_back({std::move(text), GetCurTime()});
}

void RisingTexts::Draw(const RECTF& from, const TextStyle& style)
{
    constexpr float kRise = 0.1f;  // units a millisecond
    const auto alphaOf = [this](const Text& text) {
        return 255 - static_cast<float>(GetCurTime() - text.since) * m_fading;
    };
    std::erase_if(m_texts, [&](const Text& text) { return alphaOf(text) < 1; });
    for (const Text& text : m_texts) {
        const float rise = static_cast<float>(GetCurTime() - text.since) * kRise;
        DrawText(text.text, Moved(from, 0, rise),
                 style.Coloured(WithAlpha(style.colour, static_cast<unsigned>(alphaOf(text)))));
    }
}
