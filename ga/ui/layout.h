// What the reader and the writer of layout files share.
//
// A layout is an XML element a dialog, with the attributes of a window, and in its child "Control" one
// element a control, named by the control's type.
#pragma once

#include <string>
#include <string_view>

#include "ga/ui/ui_types.h"

namespace tinyxml2 {
class XMLElement;
}

namespace ga::ui {

struct StyleName {
    std::string_view name;
    uint32_t bit;
};
inline constexpr StyleName CONST_szStyleString[] = {
    {"DEFAULT", HWS_DEFAULT},
    {"HWS_TOPMOST", HWS_TOPMOST},
    {"HWS_VISIBLE", HWS_VISIBLE},
    {"HWS_DRAG", HWS_DRAG},
    {"HWS_SIZE", HWS_SIZE},
    {"HWS_CAPTION", HWS_CAPTION},
    {"HWS_AUTOGRIP", HWS_AUTOGRIP},
    {"HWS_FLOAT", HWS_FLOAT},
    {"HWS_SBS_VERTICAL", HWS_SBS_VERTICAL},
    {"HWS_LBS_CHECK", HWS_LBS_CHECK},
    {"HWS_EBS_TITLE", HWS_EBS_TITLE},
    {"HWS_CBS_TITLE", HWS_CBS_TITLE},
    {"HWS_LVS_CHECK", HWS_LVS_CHECK},
    {"HWS_LVS_GRID", HWS_LVS_GRID},
    {"HWS_TILE", HWS_TILE},
    {"HWS_TEXTOUTLINE", HWS_TEXTOUTLINE},
    {"HWS_FRAMEFILL_OPAQUE", HWS_FRAMEFILL_OPAQUE},
};

// The attributes that every window has, in the order in which they are written.
enum WindowAttribute {
    ATTR_TEXT,
    ATTR_TEXT_COLOR,
    ATTR_TEXT_COLOR_GRAY,
    ATTR_TEXT_COLOR_SHADOW,
    ATTR_TEXT_COLOR_GRAY_SHADOW,
    ATTR_TEXT_ALIGN_HORI,
    ATTR_TEXT_ALIGN_VERT,
    ATTR_TEXT_SCALE,
    ATTR_IMAGE_RECT,
    ATTR_STYLE,
    ATTR_RECT,
    ATTR_IMAGESET_ID,
    ATTR_FONT_ID,
    ATTR_PARTICLE,
    WINDOW_ATTRIBUTES
};
inline constexpr std::string_view kWindowAttributeNames[WINDOW_ATTRIBUTES] = {
    "text",
    "text-color",
    "text-color-gray",
    "text-color-shadow",
    "text-color-gray-shadow",
    "text-align-hori",
    "text-align-vert",
    "text-scale",
    "image_rect",
    "style",
    "rect",
    "imagesetID",
    "fontID",
    "particle",
};

// By alignment number.
inline constexpr std::string_view kHorizontalNames[] = {"left", "right", "center"};
inline constexpr std::string_view kVerticalNames[] = {"top", "bottom", "center"};

// Path of the layout file of this name for the current language and design resolution.
std::string LayoutPath(std::string_view file);

// Gathers what is wrong with a layout while it is read, so that a broken file costs one line in the log.
class LayoutReport {
public:
    explicit LayoutReport(const std::string& file);
    ~LayoutReport();
    LayoutReport(const LayoutReport&) = delete;

    // Goes to the report of the file being read, or to the log when none is.
    static void Add(const tinyxml2::XMLElement* where, std::string_view fault);

private:
    std::string file_;
    std::string first_;
    int faults_ = 0;
    LayoutReport* outer_;
};

}  // namespace ga::ui
