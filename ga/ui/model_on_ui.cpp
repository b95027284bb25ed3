/*
 * Draws a 3D model over the control's own frame and lets a sideways drag turn it. Create and
 * UpdateTemplate read and write the same "ModelInfo" element and share kPlacement as the list of
 * its placement attributes, so an entry added there is both loaded and saved. A touch that begins
 * inside sets turning_, moves change the model's rotation while it is set, and the end of the
 * touch clears it.
 */
#include "ga/ui/model_on_ui.h"

#include "ga/ui/frame.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {
namespace {

using model::RenderModelToUI;

constexpr float kTurn = 0.5f;  // degrees a unit of the finger's way

// How the model stands, as the layout names it.
constexpr struct {
    const char* name;
    float RenderModelToUI::*value;
} kPlacement[] = {
    {"centerposx", &RenderModelToUI::centerX},  {"centerposy", &RenderModelToUI::centerY},
    {"scalex", &RenderModelToUI::scaleX},       {"scaley", &RenderModelToUI::scaleY},
    {"rotangley", &RenderModelToUI::rotationY},
};

}  // namespace

ModelOnUI::ModelOnUI() : Control(CONTROL_MODELONUI)
{
    SetPieceNames(kFramePieceNames);
}

bool ModelOnUI::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    const tinyxml2::XMLElement* info = element->FirstChildElement("ModelInfo");
    if (info)
        SetModelInfo(UintAttr(info, "ModelID"), IntAttr(info, "projW"), IntAttr(info, "projH"));
    else
        SetModelInfo(0, 1, 1);
    // Runs without the element too and then sets the whole placement to 0, so nothing of an
    // earlier one remains.
    for (const auto& [name, value] : kPlacement)
        model_.*value = info ? FloatAttr(info, name) : 0;
    return created;
}

void ModelOnUI::UpdateTemplate(tinyxml2::XMLElement* element) const
{
    Control::UpdateTemplate(element);
    tinyxml2::XMLElement* info = element->InsertNewChildElement("ModelInfo");
    info->SetAttribute("ModelID", model_.GetModelID());
    info->SetAttribute("projW", static_cast<int>(model_.GetProjectionWidth()));
    info->SetAttribute("projH", static_cast<int>(model_.GetProjectionHeight()));
    for (const auto& [name, value] : kPlacement)
        info->SetAttribute(name, FloatText(model_.*value).c_str());
}

void ModelOnUI::SetModelInfo(unsigned id, int width, int height)
{
    model_.SetModelInfo(id, static_cast<float>(width), static_cast<float>(height));
}

bool ModelOnUI::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Control::TouchBegan(touch);
    // Decided once, when the touch begins: a finger that then leaves the control goes on turning
    // the model, and one that comes in from outside doesn't start to.
    turning_ = dragToTurn_ && !IsEditMode() && PtInWindowRect(GetTouchPoint()) != POINT_OUTSIDE;
    return taken;
}

bool ModelOnUI::TouchMoved(const platform::Touch& touch)
{
    const bool taken = Control::TouchMoved(touch);
    // Adds up the way since the previous event, sideways alone: 20 units to the right take 10
    // degrees off.
    if (turning_)
        model_.rotationY -= (touch.current.x - touch.previous.x) * kTurn;
    return taken;
}

bool ModelOnUI::TouchEnded(const platform::Touch& touch)
{
    turning_ = false;
    return Control::TouchEnded(touch);
}

void ModelOnUI::Render()
{
    Control::Render();
    // The frame comes before the model, so that the model is drawn over it.
    DrawFrame(GetImages(), GetPieces().first<FRAME_PIECES>(), GetRect(), GetBgImageColor(),
              {HasStyle(HWS_TILE)});
    model_.Render(&GetRect());
}

}  // namespace ga::ui
