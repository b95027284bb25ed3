// What shows the player where to touch, until it is closed. A page is known by a part of its layout's name;
// without the control nothing is shown.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Classes/kit/motion.h"

// A finger that slides along a line again and again, so many units across a ms. A negative image set leaves
// out the picture where it starts.
void RenderFingerEffect(float fromX, float fromY, float toX, float toY, float speed, int groundSet,
                        unsigned groundIcon, unsigned fingerSet, unsigned fingerIcon, float scale);
void CloseTouchMoveGuide();

// A sequence animation of that size on a control.
void OpenTouchButtonEffect(std::string_view page, int control, unsigned animation, unsigned width,
                           unsigned height);
void CloseTouchButtonEffect();

// An arrow, with a bubble unless the text is empty.
void ShowArrowInPage(std::string_view page, int control, const std::string& text);
void CloseArrowInPage();

// Particles on a control, in place of the last ones. Scripts that wait for a guided touch go on. The second
// kind also makes the control the guided one.
void PlayEffectOnPageControl(std::string_view page, const char* particles, int control);
void PlayEffectOnPageControl2(std::string_view page, const char* particles, int control);

class FingerGuide {
public:
    struct Plan {
        POINTF from, to;
        float speed;
        int groundSet;
        unsigned groundIcon, fingerSet, fingerIcon;
        float scale;
    };

    void Start(const Plan& plan) { m_plan = plan, m_part = 0; }
    void Draw();

    bool IsOn() const { return m_plan.has_value(); }
    POINTF GetPlace() const;

private:
    std::optional<Plan> m_plan;
    float m_part = 0;  // of the way
};

struct ButtonAnimation {
    void Draw() { animation.Draw(corner.x, corner.y); }

    SeqAnim animation;
    POINTF corner;
};

struct PageArrow {
    void Draw() const;

    RECTF target;
    std::string text;
};
