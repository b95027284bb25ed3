/*
 * Builds dialogs and controls from XML, either read from a layout file or put together in memory.
 * Dialog::Create with a file name opens a LayoutReport, parses the file and passes its first
 * element to the other Dialog::Create, which makes each control by its element's name and lets it
 * read its own attributes. AddControl goes the same way for a single control, after writing its
 * arguments into an element. Faults met while reading reach the current report through g_report.
 */
#include "ga/ui/layout.h"

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"
#include "ga/ui/dialog.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {
namespace {

// The innermost report alive, or null.
LayoutReport* g_report = nullptr;

}  // namespace

std::string LayoutPath(std::string_view file)
{
    return LayoutPath(file, graphics::GetDesignWidth(), graphics::GetDesignHeight());
}

std::string LayoutPath(std::string_view file, int width, int height)
{
    return language::formatText("worldlanguagefiles/%s/interface/%dx%d/%s", language::GetCurLanguageName(),
                                width, height, file);
}

// Reports nest: each remembers the one before it and puts it back when it ends, so they must end
// in reverse order, as local objects do.
LayoutReport::LayoutReport(const std::string& file) : file_(file), outer_(std::exchange(g_report, this)) {}

LayoutReport::~LayoutReport()
{
    g_report = outer_;
    // Three faults give the text of the first "and 2 more faults".
    if (faults_ == 1)
        console::OutputEx(12, "%s: %s", file_.c_str(), first_.c_str());
    else if (faults_ > 1)
        console::OutputEx(12, "%s: %s (and %d more faults)", file_.c_str(), first_.c_str(), faults_ - 1);
}

void LayoutReport::Add(const tinyxml2::XMLElement* where, std::string_view fault)
{
    // The count before the increment decides: at 0 the fault goes on to be kept as the first,
    // later ones are only counted.
    if (g_report && g_report->faults_++)
        return;
    const std::string text = language::formatText("line %d, %s %s: %s", where->GetLineNum(), where->Name(),
                                                  Attr(where, "id"), fault);
    if (g_report)
        g_report->first_ = text;
    else
        console::OutputEx(12, "%s", text.c_str());
}

bool Control::Create(const tinyxml2::XMLElement* element)
{
    if (!element->Attribute("id"))
        LayoutReport::Add(element, "no id");
    SetID(std::atoi(Attr(element, "id")));
    return Window::Create(element);
}

bool Dialog::Create(const char* file)
{
    layoutPath_ = LayoutPath(file);
    tinyxml2::XMLDocument document;
    // Ends with the function, so its line comes after the message below.
    const LayoutReport report(layoutPath_);
    loaded_ = resource::OpenXMLDocument(layoutPath_, &document) && document.FirstChildElement() &&
              Create(document.FirstChildElement());
    broken_ = !loaded_;
    if (broken_)
        console::OutputEx(12, "Can't Load Template File \"%s\"!\n", layoutPath_.c_str());
    return loaded_;
}

bool Dialog::Create(const tinyxml2::XMLElement* element)
{
    g_bCreateDlg = true;
    const bool created = Window::Create(element);
    const tinyxml2::XMLElement* list = element->FirstChildElement("Control");
    for (auto* child = list ? list->FirstChildElement() : nullptr; child;
         child = child->NextSiblingElement()) {
        // An unknown type or a control that fails to load costs only that control; the result is
        // that of Window::Create alone.
        auto control = Control::CreateControl(child->Name());
        if (!control)
            LayoutReport::Add(child, "ga::ui: Create Control Type " + std::string(child->Name()) + " error.");
        else if (control->Create(child))
            append(std::move(control));
    }
    if (!controls_.empty())
        activate(*controls_.back());
    g_bCreateDlg = false;
    return created;
}

Control* Dialog::AddControl(const char* type, const char* id, const char* rect, const char* imageRect,
                            const char* imageSetId, const char* text, const char* style,
                            const char* textColor, const char* textScale, const char* fontId)
{
    auto control = type ? Control::CreateControl(type) : nullptr;
    if (!control)
        return nullptr;

    // The element is gone after the return, so a control mustn't keep pointers into it.
    tinyxml2::XMLDocument document;
    tinyxml2::XMLElement* element = document.NewElement(type);
    document.InsertEndChild(element);
    // Null arguments become empty strings, except that a null or empty style becomes HWS_VISIBLE.
    const std::pair<const char*, const char*> attributes[] = {
        {"id", id},
        {"text", text},
        {"text-color", textColor},
        {"text-color-gray", "0x80808080"},
        {"text-color-shadow", "0x80808080"},
        {"text-scale", textScale},
        {"style", style && *style ? style : "HWS_VISIBLE,"},
        {"rect", rect},
        {"image_rect", imageRect},
        {"imagesetID", imageSetId},
        {"fontID", fontId},
        {"text-align-hori", "center"},
        {"text-align-vert", "center"},
    };
    for (const auto& [name, value] : attributes)
        element->SetAttribute(name, value ? value : "");
    if (!control->Create(element))
        return nullptr;
    console::OutputEx(10, "AddControl[%d] [%s]", control->GetID(), type);
    return &AddControl(std::move(control));
}

}  // namespace ga::ui
