// Writes dialogs back to layout files: the counterpart of layout.cpp.
#include <tinyxml2.h>

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/resource/resource.h"
#include "ga/ui/dialog.h"
#include "ga/ui/layout.h"
#include "platform/files.h"

namespace ga::ui {
namespace {

// Takes rectangles of the current design resolution to another one, which shows the whole design in its
// middle.
class Conversion {
public:
    Conversion(int width, int height)
    {
        const float ownWidth = graphics::GetDesignWidth(), ownHeight = graphics::GetDesignHeight();
        // The smaller ratio lets the whole design fit, and the offsets halve the space left over.
        // From 1280x720 to 1024x768 the ratios are 0.8 and about 1.07, so scale_ is 0.8, x_ is 0
        // and y_ is (768 - 576) / 2 = 96.
        scale_ = std::min(width / ownWidth, height / ownHeight);
        x_ = (width - scale_ * ownWidth) / 2;
        y_ = (height - scale_ * ownHeight) / 2;
    }

    RECTF operator()(const RECTF& rect) const
    {
        // With those numbers left 100 becomes 80, and top 50 becomes 40 + 96 = 136.
        return {scale_ * rect.left + x_, scale_ * rect.right + x_, scale_ * rect.top + y_,
                scale_ * rect.bottom + y_};
    }

private:
    float scale_, x_, y_;
};

void write(const Window& window, tinyxml2::XMLElement* element, const Conversion& convert)
{
    window.UpdateTemplate(element);
    // Set last, so that the converted rectangle replaces any that UpdateTemplate wrote.
    element->SetAttribute("rect", RectText(convert(window.GetRect())).c_str());
}

bool save(const tinyxml2::XMLDocument& document, const std::string& file)
{
    namespace files = platform::files;
    tinyxml2::XMLPrinter printer;
    document.Print(&printer);
    // Keeps the layout's own path below the download folder. Without a usable path nothing is
    // written and the result is false.
    const auto path = files::pathBelow(files::downloadFolder(), file);
    const bool saved = path && files::write(*path, printer.CStr());
    if (saved)
        console::OutputEx(12, "saved %s", path->c_str());
    else
        console::OutputEx(12, "Can't write \"%s\"", file.c_str());
    return saved;
}

}  // namespace

void Control::UpdateTemplate(tinyxml2::XMLElement* element) const
{
    element->SetAttribute("id", id_);
    Window::UpdateTemplate(element);
}

bool Dialog::UpdateTemplate() const
{
    // At the current resolution the conversion changes nothing: the scale is 1 and the offsets are
    // 0.
    return saveLayout(layoutPath_, graphics::GetDesignWidth(), graphics::GetDesignHeight());
}

bool Dialog::UpdateTemplate(int width, int height) const
{
    // The resolution is part of the path, so the path is built anew: a folder 1280x720 becomes
    // 1024x768.
    return saveLayout(LayoutPath(resource::SpliteName(layoutPath_), width, height), width, height);
}

bool Dialog::saveLayout(const std::string& file, int width, int height) const
{
    if (broken_)
        return false;  // it is empty and would hide the file that should be mended
    const Conversion convert(width, height);
    tinyxml2::XMLDocument document;
    tinyxml2::XMLElement* root = document.NewElement("Dialog");
    document.InsertEndChild(root);
    write(*this, root, convert);
    tinyxml2::XMLElement* list = root->InsertNewChildElement("Control");
    // The order matters, as Dialog::Create appends the controls in file order and activates the
    // last. The type's name becomes the element's name, from which CreateControl makes the control
    // again.
    for (const auto& control : controls_)
        write(*control, list->InsertNewChildElement(Control::GetTypeString(control->GetType())), convert);
    return save(document, file);
}

}  // namespace ga::ui
