// What the start-up screen is drawn with: pictures and a font that come with the app, because nothing else is
// loaded yet.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "ga/types.h"
#include "ga/ui/type_font.h"

class StartUpArt {
public:
    enum Picture {
        kLeft,
        kRight,
        kLoginLeft,  // the two halves behind the login
        kLoginRight,
        kRetry,
        kNewPackage,
        kConfirm,
        kBar,
        kBarFill,
        kTipFrame,
        kPictures
    };

    StartUpArt();
    ~StartUpArt();
    StartUpArt(const StartUpArt&) = delete;

    // Two halves that cover the screen.
    void drawBackground(Picture left, Picture right) const;
    // At the foot of the screen; a button can be asked whether a touch has just begun on it.
    void drawButton(Picture button) const;
    bool isPressed(Picture button) const;
    // A progress bar, filled from 0 to 1.
    void RenderProgress(float part) const;
    void drawTips(std::string_view tips, unsigned colour) const;
    // Which file of how many is on its way.
    void drawCounter(int number, int count) const;

    ga::ui::TypeFont& font() const { return m_font; }

private:
    RECTF buttonRect(Picture button) const;

    std::array<unsigned, kPictures> m_textures;
    mutable ga::ui::TypeFont m_font;  // drawing puts glyphs on its pages
};

// A line that rises from the middle of the screen and fades.
class FloatingPrompt {
public:
    // Its time begins with the next frame: this one may have been a long one.
    void start(const std::string& text, unsigned colour, unsigned milliseconds);
    // Once a frame.
    void move();
    void draw(ga::ui::TypeFont& font) const;

private:
    std::string m_text;
    unsigned m_colour = 0;
    bool m_isNew = false;
    unsigned m_start = 0;
    unsigned m_life = 0;
    float m_y = 0;
    float m_speed = 0;  // units a second
};
