// The short notices that float over every screen, and the amounts that rise where the player picked something
// up.
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "ga/math/km.h"

class CPromptPage : public Page {
public:
    // Shows a notice after those that wait. "#RRGGBB" in it colours what follows.
    void Addprompt(const std::string& text);
    // Forgets all notices and amounts.
    void Addpromptclear();
    // Once a frame, above all else: draws the front notice and moves it on. While a scene is loaded or a gift
    // opened it forgets them all.
    void DrawPrompt();

    // Lets an amount rise from a point of the world; -1 for one that the server is yet to tell.
    void Addgoldprompt(const kmVec3& position, int amount);
    // Tells all that are open, and their icon.
    void Setgoldnum(int amount, unsigned imageSet, unsigned icon);

    // Whether it can stand in a colour tag.
    static bool ChangeIsColorText(unsigned short character);

    using Page::Open;
    void Open() override { ShowWindow(true); }
    // Touches go through.
    ga::ui::PointHit PtInWindowRect(POINTF) const override { return ga::ui::POINT_OUTSIDE; }

private:
    struct Piece {
        std::string text;
        unsigned colour = 0xFFFFFF;
    };
    struct Notice {
        std::string text;
        std::vector<Piece> pieces;
        RECTF banner;
        int alpha;
        float scale;         // of the letters' height
        unsigned shown = 0;  // ms at full alpha
    };
    struct Gain {
        kmVec3 position;
        int amount;
        int alpha = 255;
        unsigned imageSet = 0;
        int icon = -1;
    };
    enum class Phase { Opening, Showing, Closing };

    void Build() override;
    // The amounts; the notices have a drawing of their own.
    void Draw() override;

    static std::vector<Piece> cut(const std::string& text);
    bool isBlocked() const;
    void draw(const Notice& notice) const;
    // What the front notice does in each phase.
    void unfold(Notice& notice);
    void stay(Notice& notice);
    void fold(Notice& notice);
    // Draws an amount and moves it on.
    void raise(Gain& gain) const;

    const RECTF* m_area = nullptr;  // the open banner; null when the layout lacks it
    std::deque<Notice> m_notices;   // the front one shows
    Phase m_phase = Phase::Opening;
    std::vector<Gain> m_gains;
};
