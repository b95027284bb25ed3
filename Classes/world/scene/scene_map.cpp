/*
 * Reads the scenery of a map from XML and draws it by way of the shared model manager. LoadMap
 * appends to two lists, one of layers and one of standing models. RenderMap walks the layers first
 * and places their models anew from the view's x, then lets the standing models build their
 * frames. That pass also writes the rectangle and the visible flag of a standing model, which
 * CheckCollision, the debug text and the visible count read afterwards. Their answers are
 * therefore as old as the last RenderMap.
 */
#include "Classes/world/scene/scene_map.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cmath>

#include "Classes/data/xml_list.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/debug_switches.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_types.h"
#include "ga/graphics/primitives.h"
#include "ga/language/format_text.h"
#include "ga/math/figures.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

using ga::model::Model;
using ga::model::tagAnimInfo;
using tinyxml2::XMLElement;

namespace {

// Times the aspect.
constexpr float kHalfViewWidth = 3.5f;

ga::model::Manager& models()
{
    return *ga::model::Manager::GetInstance();
}

// The box comes by value because Transform changes it in place, while the manager's own box has to
// stay in model space.
bool isSeen(ga::math::BoundingBox box, const kmMat4& placement, const ga::math::Frustum& frustum)
{
    box.Transform(placement);
    return frustum.TestBoundingBoxIntersected(&box);
}

// Builds the next frame of its first animation.
void pose(Model& model, tagAnimInfo& info, CMainCamera& camera, const void* owner)
{
    // The animation moves on before Calculate, which takes its state from `info`. Layer models
    // hand over the map as their owner, standing models hand over themselves.
    LoopAction(info, model.FindAnimDescByID(0), ga::time::GetTimeElapse());
    FaceCamera(info, &camera);
    model.ShowGroup(true, 0, 0);
    model.Calculate(0, kPlainModel, &info, reinterpret_cast<uintptr_t>(owner));
}

void drawOutline(const RECTF& rect, float z)
{
    const kmVec3 corners[] = {{rect.left, rect.top, z},
                              {rect.right, rect.top, z},
                              {rect.right, rect.bottom, z},
                              {rect.left, rect.bottom, z}};
    // The remainder closes the outline: after corner 3 the line runs back to corner 0.
    for (int i = 0; i < 4; ++i)
        ga::graphics::RenderLine(&corners[i], &corners[(i + 1) % 4], 0xFF00FFFF, true);
}

tagLayerInfo readLayer(const XMLElement* element)
{
    tagLayerInfo layer;
    layer.speed = element->FloatAttribute("speed");
    layer.z = element->FloatAttribute("z");
    // A NaN compares false with everything, which breaks the strict ordering that the sort in
    // LoadMap requires.
    if (std::isnan(layer.z))
        layer.z = 0;  // layers are sorted by it
    forEachChild(element, "model", [&](const XMLElement* model) {
        tagLayerModelInfo& entry = layer.m_models.emplace_back();
        entry.modelID = model->IntAttribute("modelID");
        entry.xoffset = model->FloatAttribute("xoffset");
        entry.yoffset = model->FloatAttribute("yoffset");
    });
    return layer;
}

CModelInstance readInstance(const XMLElement* element)
{
    CModelInstance instance;
    instance.modelID = element->IntAttribute("modelID");
    instance.collision = element->IntAttribute("collision");
    instance.xpos = element->FloatAttribute("xpos");
    instance.ypos = element->FloatAttribute("ypos");
    instance.zpos = element->FloatAttribute("zpos");
    return instance;
}

}  // namespace

float tagLayerInfo::GetScroll(float viewX) const
{
    // Zero must not reach the division below, and a speed within about 0.0001 of 1 counts as
    // exactly 1.
    if (speed == 0 || (speed > 0.9999f && speed <= 1.0001f))
        return 0;
    // This is (viewX - half the view's width) / speed. With an aspect of 2 the half width is 7, so
    // a speed of 2 and a view at 27 give (27 - 7) / 2 = 10. The scroll is 0 when the view's left
    // edge is at 0.
    return -(GetSceneAspect() * kHalfViewWidth) / speed + viewX / speed;
}

void CModelInstance::Render(CMainCamera* camera, ga::math::Frustum*)
{
    kmMat4Translation(&m_animInfo.m_matWorld, xpos, ypos, zpos);
    // A model without a box is not culled, and its rectangle and flag stay as they were.
    if (const auto* box = models().GetModelMaxBoundingBox(modelID)) {
        // The rectangle is set before the return below, so a model out of view still blocks. With
        // xpos 10 and a box from -1 to 2 it reaches from 9 to 12.
        m_rect = {xpos + box->min.x, xpos + box->max.x, ypos + box->min.y, ypos + box->max.y};
        m_visible = isSeen(*box, m_animInfo.m_matWorld, GetGameView().frustum());
        if (!m_visible)
            return;
    }
    Model* model = models().GetModel(modelID);
    if (!model)
        return;
    pose(*model, m_animInfo, *camera, this);
    if (g_bShowBox)
        drawOutline(m_rect, 3 * ypos);
}

void CModelInstance::Display2DContent()
{
    constexpr float kScale = 0.6f;
    Model* model = g_showModelInfo ? models().GetModel(modelID) : nullptr;
    ga::ui::TypeFont* font = model ? ga::ui::Manager::GetInstance()->GetTypeFont(0) : nullptr;
    if (!font)
        return;
    // The text hangs on a corner of the last drawn rectangle. If that is at y 100 on the screen
    // and the font size is 20, a line takes 12, and the two lines go to 88 and 76.
    const POINTF corner = GetGameView().Coordinate3DTo2D({m_rect.left, m_rect.top, 20});
    const float line = kScale * font->GetFontSize();
    const float y = std::trunc(corner.y - line);
    font->BeginRenderText();
    font->RenderText(corner.x, y, ga::language::formatText("ModelFaceNum:%d", model->GetFaceNum()),
                     0xFF00FF00, kScale);
    font->RenderText(corner.x, std::trunc(y - line), model->GetModelMtlInfo(), 0xFFFFFF00, kScale);
    font->EndRenderText();
}

CMap::~CMap()
{
    // DelModel is called once for each entry, so an id listed twice is given back twice. The ids
    // of the standing models are not given back here.
    for (const tagLayerInfo& layer : m_layers) {
        for (const tagLayerModelInfo& entry : layer.m_models)
            models().DelModel(entry.modelID);
    }
}

void CMap::LoadMap(const std::string& file, bool loadBlock)
{
    tinyxml2::XMLDocument document;
    // The root is null if the file can't be opened and also if it has no element. Either way the
    // map and the walkable ground stay as they are.
    const XMLElement* root =
        ga::resource::OpenXMLDocument(file, &document) ? document.RootElement() : nullptr;
    if (!root)
        return;
    forEachChild(root->FirstChildElement("Layers"), "Layer",
                 [this](const XMLElement* layer) { m_layers.push_back(readLayer(layer)); });
    // Layers of equal z keep the order of the file: 5, 20, 5 becomes 20, 5, 5. A second load sorts
    // the old and new layers together.
    std::ranges::stable_sort(m_layers, std::greater(), &tagLayerInfo::z);
    forEachChild(root->FirstChildElement("modelinstances"), "modelinstance",
                 [this](const XMLElement* instance) { m_modelInstances.push_back(readInstance(instance)); });
    if (loadBlock)
        PathAStar::LoadBlock(file + ".block");
}

void CMap::RenderMap(CMainCamera* camera, ga::math::Frustum* frustum)
{
    const float viewX = g_renderForPage ? camera->lookAt.x : GetGameView().GetCurViewPos().x;
    for (tagLayerInfo& layer : m_layers) {
        const float scroll = layer.GetScroll(viewX);
        for (tagLayerModelInfo& entry : layer.m_models) {
            const auto* box = models().GetModelMaxBoundingBox(entry.modelID);
            kmMat4& placement = entry.m_animInfo.m_matWorld;
            kmMat4Translation(&placement, scroll + entry.xoffset, entry.yoffset, layer.z);
            // A layer model without a box is never drawn, unlike a standing one. The model itself
            // is fetched after the frustum test has passed.
            Model* model =
                box && isSeen(*box, placement, *frustum) ? models().GetModel(entry.modelID) : nullptr;
            if (!model)
                continue;
            model->m_bClampTexture = true;
            // Entries with the same id share one Model, so its pose has to be drawn before the
            // next entry calculates another.
            pose(*model, entry.m_animInfo, *camera, this);
            model->Render(camera->GetBillboardZ(), camera->GetBillboardY());
        }
    }
    for (CModelInstance& instance : m_modelInstances)
        instance.Render(camera, frustum);
}

void CMap::Display2DContent()
{
    for (CModelInstance& instance : m_modelInstances)
        instance.Display2DContent();
}

bool CMap::CheckCollision(RECTF rect, CModelInstance*& hit)
{
    // The pointer given out leads into m_modelInstances. A later LoadMap may move the elements, so
    // it must not be kept across one.
    const auto found = std::ranges::find_if(m_modelInstances, [&](const CModelInstance& instance) {
        return instance.collision && ga::math::CheckRectIsIntersect(instance.m_rect, rect);
    });
    hit = found != m_modelInstances.end() ? &*found : nullptr;
    return hit;
}

int CMap::GetCurVisibleModelInstance() const
{
    // The flag is an int but is set from a bool, so comparing it with 1 finds all that were seen.
    return static_cast<int>(std::ranges::count(m_modelInstances, 1, &CModelInstance::m_visible));
}
