// The small things that are drawn over an actor, each with what it remembers from frame to frame.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/world/actor/overlay/floating_numbers.h"
#include "ga/types.h"

namespace ga::ui {
class TextEx;
}

// Icons that pop up when an actor gets into a state.
class StateTips {
public:
    void add(SHAPESTATE state, const CShape& actor);
    // Once a frame: lets them grow, and forgets the old ones.
    void draw();

private:
    struct Tip {
        int icon;
        POINTF point;
        uint32_t start;
        float scale = 0;
    };

    std::vector<Tip> m_tips;
};

// What an actor says.
class TalkBubble {
public:
    TalkBubble();
    ~TalkBubble();

    void say(std::string_view text, uint32_t milliseconds, uint32_t colour);
    void silence() { m_length = 0; }
    bool isShown() const;
    // Over the middle of its lower edge.
    void draw(POINTF foot);

private:
    std::unique_ptr<ga::ui::TextEx> m_text;  // few actors ever talk
    POINTF m_size;
    uint32_t m_start = 0;
    uint32_t m_length = 0;
};

// A pulsing button by which a script asks the player to touch an actor.
struct FreeUseButton {
    void placeOver(POINTF foot);
    void draw();
    // Whether a touch has just begun on it, as large as it is drawn.
    bool isPressed() const;

    bool isShown = false;
    RECTF rect;
    bool isSmall = false;
    uint32_t pulseTime = 0;
};

// What a player's name plate shows of texts and tables, kept until the value that it comes from changes.
struct PlateCache {
    int level = -1;
    std::string levelText;
    int vipLevel = 0;
    int vipSet = -1;
    int vipIcon = -1;
    int occupation = -1;
    unsigned rank = 0;
    std::string rankName;
};

struct ShapeOverlay {
    FloatingNumbers numbers;
    StateTips tips;
    TalkBubble bubble;
    FreeUseButton button;
    PlateCache plate;
};
