// A panel behind other controls: a border around a plain fill in the text colour.
#pragma once

#include "ga/ui/control.h"

namespace ga::ui {

class GroupBox : public Control {
public:
    GroupBox();

    bool Create(const tinyxml2::XMLElement* element) override;
    void Render() override;
    // The fill inside the border; on at first, in the text colour.
    void SetDrawBackground(bool draw) { fills_ = draw; }
    void SetBackgroundColor(uint32_t colour) { fillColour_ = colour; }
    // Only the layout editor takes hold of it, by its border.
    PointHit PtInWindowRect(POINTF point) const override;

private:
    bool fills_ = true;
    uint32_t fillColour_ = 0;
};

}  // namespace ga::ui
