// A 3D model on a page, which a finger turns.
#pragma once

#include "ga/model/model_to_ui.h"
#include "ga/ui/control.h"

namespace ga::ui {

class ModelOnUI : public Control {
public:
    ModelOnUI();

    // The model stands in the element "ModelInfo". Without it none shows until its scales are set.
    bool Create(const tinyxml2::XMLElement* element) override;
    void UpdateTemplate(tinyxml2::XMLElement* element) const override;
    void Render() override;

    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    // Whether a finger that moves across it turns the model.
    void SetDragToTurn(bool turns) { dragToTurn_ = turns; }

    // Width and height are how many units of the model fill the control.
    void SetModelInfo(unsigned id, int width, int height);
    void SetModelCenterPos(float x, float y) { model_.centerX = x, model_.centerY = y; }
    void SetModelScaleX(float scale) { model_.scaleX = scale; }
    void SetModelScaleY(float scale) { model_.scaleY = scale; }
    // In degrees.
    void SetModelRotY(float angle) { model_.rotationY = angle; }
    // As those of the model.
    void ShowGroup(bool shown, unsigned subset, unsigned level) { model_.ShowGroup(shown, subset, level); }
    void ShowGroup(bool shown, unsigned group, unsigned subset, unsigned level)
    {
        model_.ShowGroup(shown, group, subset, level);
    }

private:
    model::RenderModelToUI model_;
    bool dragToTurn_ = true;
    bool turning_ = false;
};

}  // namespace ga::ui
