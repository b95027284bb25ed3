// What the information panel shows in the scenes of one mode. The panel has a member for each mode:
//
//     class TowerPart : public ScenePart {
//         bool IsFor(int sceneId) const override { return sceneId == scene_id::kEndlessTower; }
//         void Draw(Page& panel) override { DrawText(m_floor, panel.RectOf(2004)); }
#pragma once

#include "ga/types.h"

class Page;

class ScenePart {
public:
    virtual ~ScenePart() = default;

    virtual bool IsFor(int sceneId) const = 0;
    // Its screens have come, for the first time or again.
    virtual void Open() {}
    // Once a frame, before it is drawn.
    virtual void Update() {}
    // Below the panel's controls.
    virtual void Draw(Page& panel) = 0;
    // Whether a touch there is the panel's; else it goes through to the scene.
    virtual bool Takes(POINTF /*point*/) const { return false; }
};
