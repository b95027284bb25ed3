// Cuts what is drawn, and what can be pressed, at the edges of a rectangle for a while.
//
//     const Clip clip(RectOf(WINDOW));
//     DrawIcon(place, 0, 21);
//
// Places keep counting from the corner of the screen, and one clip may lie within another.
#pragma once

#include "ga/types.h"

namespace ga::model {
class RenderModelToUI;
}

class Clip {
public:
    // `shift` says how far what it shows has been scrolled, `world` is the render world of models within.
    explicit Clip(const RECTF& area, POINTF shift = {}, int world = kUsualWorld);
    ~Clip();
    Clip(const Clip&) = delete;

    // What is left of a rectangle by the clips that hold now.
    static RECTF Seen(const RECTF& rect);
    // Where it would be if nothing had been scrolled.
    static RECTF AtRest(const RECTF& rect);
    // Draws a model in a rectangle, whether a clip holds or not.
    static void Render(ga::model::RenderModelToUI& model, const RECTF& rect);

private:
    static constexpr int kUsualWorld = 220;

    void begin() const;

    const Clip* const m_outer;
    const RECTF m_area;
    const int m_world;
    POINTF m_shift;
};
