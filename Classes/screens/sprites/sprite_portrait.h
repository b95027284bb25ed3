// How the pages of sprites show one: its figure, name, stars, marks and power, each in a control of theirs.
//
//     constexpr PortraitSpots kSpots = {.model = 7000, .style = 3003, .name = 3004};
//     DrawPortrait(*this, *sprite, kSpots);
#pragma once

#include "Classes/kit/page.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/model/model_to_ui.h"

// From a control on: squares of its height.
enum class StarFlow { Up, Down, Centred };

// 0 for what isn't shown.
struct PortraitSpots {
    unsigned model = 0;
    unsigned style = 0;
    unsigned place = 0;  // in the team
    unsigned best = 0;   // for one of the best quality
    unsigned stars = 0;
    StarFlow flow = StarFlow::Centred;
    unsigned badge = 0;  // of its power
    unsigned digit = 0;  // the first one
    unsigned name = 0;
    float nameScale = 0.9f;
    bool namesLevel = false;
};

// Moved by so much, for one cell of several.
void DrawPortrait(Page& page, CSpirit& sprite, const PortraitSpots& spots, POINTF shift = {});

// The parts alone.
void DrawSpriteFigure(CSpirit& sprite, const RECTF& rect, bool isGray = false);
void DrawSpriteStyle(int style, const RECTF& rect, bool isGray = false);
void DrawSpriteStars(int stars, const RECTF& rect, StarFlow flow = StarFlow::Centred);
void DrawSpritePower(int power, const RECTF& badge, const RECTF& digit);
// A bar with what it has and needs for its next star or level; 0 when there is none in its colour.
void DrawSpriteProgress(const RECTF& rect, const CSpirit& sprite, int experience, int need);
// Of one at rest what it would have while it stands ready.
int SpritePowerOf(const CSpirit& sprite);

// What stands behind a sprite, in its colour. Keep one for each that is in sight.
class SpriteBackdrop {
public:
    SpriteBackdrop() { m_model.SetModelInfo(7010, 0.6f, 0.8f); }
    void Draw(const RECTF& rect, int colour);

private:
    ga::model::RenderModelToUI m_model;
};
