// A panel behind other controls: a border around a plain fill in the text colour.
#pragma once

#include "ga/ui/control.h"

namespace ga::ui {

class GroupBox : public Control {
public:
    GroupBox();

    bool Create(const tinyxml2::XMLElement* element) override;
    void Render() override;
    // Only the layout editor takes hold of it, by its border.
    PointHit PtInWindowRect(POINTF point) const override;

private:
    uint32_t fillColour_ = 0;
};

}  // namespace ga::ui
