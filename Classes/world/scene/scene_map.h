// The scenery of a scene: layers of models that scroll at their own speed, and models that stand in the
// world.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ga/model/anim_info.h"
#include "ga/types.h"

class CMainCamera;
namespace ga::math {
class Frustum;
}

struct tagLayerModelInfo {
    uint32_t modelID = 0;
    ga::model::tagAnimInfo m_animInfo;
    float xoffset = 0;
    float yoffset = 0;
};

struct tagLayerInfo {
    // How far it has moved along with a view that looks at this x.
    float GetScroll(float viewX) const;

    float speed = 0;  // it moves by the view's way divided by this; 1 and 0 stand still in the world
    float z = 0;
    std::vector<tagLayerModelInfo> m_models;
};

class CModelInstance {
public:
    // Builds its frame if the game's view has it, whatever the frustum; the model manager's passes draw it.
    void Render(CMainCamera* camera, ga::math::Frustum* frustum);
    void Display2DContent();

    int modelID = 0;
    int collision = 0;  // not 0: nobody walks through it
    // These two are as of its last drawing.
    int m_visible = 0;
    RECTF m_rect;
    float xpos = 0;
    float ypos = 0;
    float zpos = 0;
    ga::model::tagAnimInfo m_animInfo;
};

class CMap {
public:
    CMap() = default;
    // Unloads the models of the layers.
    ~CMap();
    CMap(const CMap&) = delete;

    // Adds what the file has. With `loadBlock` the grid that lies beside it becomes the walkable ground.
    void LoadMap(const std::string& file, bool loadBlock);

    void RenderMap(CMainCamera* camera, ga::math::Frustum* frustum);
    void Display2DContent();

    // Gives the first blocking model that the rectangle touches, else null.
    bool CheckCollision(RECTF rect, CModelInstance*& hit);
    int GetCurVisibleModelInstance() const;

    // The farthest first.
    const std::vector<tagLayerInfo>& GetLayers() const { return m_layers; }
    const std::vector<CModelInstance>& GetModelInstances() const { return m_modelInstances; }

private:
    std::vector<CModelInstance> m_modelInstances;
    std::vector<tagLayerInfo> m_layers;
};
