// What the reader and the writer of layout files share.
//
// A layout is an XML element a dialog, with the attributes of a window, and in its child "Control" one
// element a control, named by the control's type. Each `rect` is "x,y,width,height" in design units, and counts
// from the lower left corner of the screen, also that of a control.
#pragma once

#include <string>
#include <string_view>

#include "ga/types.h"

namespace tinyxml2 {
class XMLElement;
}

namespace ga::ui {

// Path of the layout file of this name for the current language and design resolution.
std::string LayoutPath(std::string_view file);
// The same for another resolution.
std::string LayoutPath(std::string_view file, int width, int height);

// As layouts give a rectangle.
std::string RectText(const RECTF& rect);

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
