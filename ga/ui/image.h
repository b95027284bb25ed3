// A picture that lies behind the other controls.
#pragma once

#include "ga/ui/picture.h"

namespace ga::ui {

class Image : public Picture {
public:
    Image() : Picture(CONTROL_IMAGE) {}

    bool Create(const tinyxml2::XMLElement* element) override;
    bool SetImageRectSet(std::string_view group) override;
    void SetImageRect(std::string_view group) override;
    void SetImageSetID(int id) override;
    void Render() override;

private:
    // Groups for images name theirs in one of two ways; those with both names mean the first one.
    void findImage(const char* name, const char* otherwise);

    unsigned image_ = 0;
};

}  // namespace ga::ui
