// Texts and numbers that rise over the middle of the screen and fade.
//
//     AddTip(121148, 0xE5FF69, 0.9f);
#pragma once

#include <optional>
#include <string>
#include <vector>

// Colours are 0xRRGGBB; the second one is that of the letters' feet.
void AddTip(const std::string& text, unsigned colour, unsigned colour2, float scale);
void AddTip(const std::string& text, unsigned colour, float scale);
void AddTip(int textId, unsigned colour, float scale);

// Tells that a skill of the table was learned, or has reached a level.
void SkillUpAndLearn(int skill, int level, bool isUpgrade = true);

// Tells by how much a property of the player has changed, if a page is open that changes them.
void SetFourPorpertyChange(int kind, int change);
// Has the changes of now told without such a page.
void SetIsRenderProperty(bool on);

// Tips and notices move by the frame, not by the clock.
class FloatingTips {
public:
    struct Tip {
        std::string text;
        unsigned colour, colour2;
        float scale;
        float rise = 0;
        int alpha = 255;
    };

    void Draw();

    std::vector<Tip> m_tips;
};

class SkillNotices {
public:
    struct Notice {
        std::string text;
        float scale = 4;
        float rise = 0;
        int alpha = 255;
    };

    void Draw();

    std::vector<Notice> m_notices;
};

// One after another: each starts when the one before has begun to fade.
class PropertyChanges {
public:
    struct Change {
        std::optional<int> amount;  // some labels say it all
        unsigned zeroIcon;
        unsigned labelIcon;
        float scale = 4;
        float rise = 0;
        int alpha = 255;
    };

    void Draw();

    std::vector<Change> m_changes;
    bool m_isShowing = false;
};
