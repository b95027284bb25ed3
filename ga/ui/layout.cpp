#include "ga/ui/layout.h"

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"
#include "ga/ui/dialog.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {
namespace {

constexpr int kMaxCoordinate = 32767;
constexpr float kMaxTextScale = 100;

LayoutReport* g_report = nullptr;

// The window attributes of an element, found in one pass; "" for those that are missing.
class WindowAttributes {
public:
    explicit WindowAttributes(const tinyxml2::XMLElement* element)
    {
        values_.fill("");
        int next = 0;  // most files have them in our order
        for (auto* attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
            const std::string_view name = attribute->Name();
            for (int tried = 0; tried < WINDOW_ATTRIBUTES; ++tried) {
                const int index = (next + tried) % WINDOW_ATTRIBUTES;
                if (name != kWindowAttributeNames[index])
                    continue;
                values_[index] = attribute->Value();
                next = index + 1;
                break;
            }
        }
    }

    const char* operator[](WindowAttribute attribute) const { return values_[attribute]; }
    uint32_t number(WindowAttribute attribute) const { return math::str2uint32(values_[attribute]); }

private:
    std::array<const char*, WINDOW_ATTRIBUTES> values_;
};

// Names may stand anywhere in the text, with anything between them.
uint32_t parseStyle(const char* text)
{
    uint32_t style = 0;
    while ((text = std::strpbrk(text, "Hh"))) {
        for (const auto& [name, bit] : CONST_szStyleString) {
            if (strncasecmp(text, name.data(), name.size()) == 0)
                style |= bit;
        }
        ++text;
    }
    return style;
}

unsigned parseAlignment(std::string_view text, std::span<const std::string_view> names, unsigned otherwise)
{
    const auto found = std::find(names.begin(), names.end(), text);
    return found != names.end() ? static_cast<unsigned>(found - names.begin()) : otherwise;
}

float parseTextScale(const char* text)
{
    const float scale = math::str2float(text);
    return scale >= 0.0001 && scale <= kMaxTextScale ? scale : 1;
}

// "x,y,width,height". A rectangle that makes no sense becomes an empty one.
RECTF parseRect(const tinyxml2::XMLElement* element, const char* text)
{
    int values[4] = {};
    for (int& value : values)
        text = resource::Scanf(text, &value);
    const auto [x, y, width, height] = values;
    const auto within = [](int value, int lowest) { return lowest <= value && value <= kMaxCoordinate; };
    if (!text || !within(x, -kMaxCoordinate) || !within(y, -kMaxCoordinate) || !within(width, 0) ||
        !within(height, 0)) {
        LayoutReport::Add(element, "no valid rect");
        return {};
    }
    return {float(x), float(x + width), float(y), float(y + height)};
}

}  // namespace

std::string LayoutPath(std::string_view file)
{
    return language::formatText("worldlanguagefiles/%s/interface/%dx%d/%s", language::GetCurLanguageName(),
                                graphics::GetDesignWidth(), graphics::GetDesignHeight(), file);
}

LayoutReport::LayoutReport(const std::string& file) : file_(file), outer_(std::exchange(g_report, this)) {}

LayoutReport::~LayoutReport()
{
    g_report = outer_;
    if (faults_ == 1)
        console::OutputEx(12, "%s: %s", file_.c_str(), first_.c_str());
    else if (faults_ > 1)
        console::OutputEx(12, "%s: %s (and %d more faults)", file_.c_str(), first_.c_str(), faults_ - 1);
}

void LayoutReport::Add(const tinyxml2::XMLElement* where, std::string_view fault)
{
    if (g_report && g_report->faults_++)
        return;
    const std::string text = language::formatText("line %d, %s %s: %s", where->GetLineNum(), where->Name(),
                                                  Attr(where, "id"), fault);
    if (g_report)
        g_report->first_ = text;
    else
        console::OutputEx(12, "%s", text.c_str());
}

bool Window::Create(const tinyxml2::XMLElement* element)
{
    const WindowAttributes attributes(element);
    textId_ = attributes[ATTR_TEXT];
    text_ = language::GetStringByID(math::str2int32(textId_.c_str()));
    textColor_ = attributes.number(ATTR_TEXT_COLOR);
    grayTextColor_ = attributes.number(ATTR_TEXT_COLOR_GRAY);
    shadowColor_ = attributes.number(ATTR_TEXT_COLOR_SHADOW);
    grayShadowColor_ = attributes.number(ATTR_TEXT_COLOR_GRAY_SHADOW);
    SetHorAlign(parseAlignment(attributes[ATTR_TEXT_ALIGN_HORI], kHorizontalNames, horAlign_));
    SetVerAlign(parseAlignment(attributes[ATTR_TEXT_ALIGN_VERT], kVerticalNames, verAlign_));
    textScale_ = parseTextScale(attributes[ATTR_TEXT_SCALE]);
    style_ = parseStyle(attributes[ATTR_STYLE]);
    const RECTF rect = parseRect(element, attributes[ATTR_RECT]);
    SetRect(&rect);
    particleFile_ = attributes[ATTR_PARTICLE];
    fontId_ = attributes.number(ATTR_FONT_ID);
    if (fontId_ >= Manager::kFonts)
        LayoutReport::Add(element, language::formatText("ID:%d Font not found!", fontId_));

    imageSetId_ = static_cast<int16_t>(attributes.number(ATTR_IMAGESET_ID));
    imageGroup_ = attributes[ATTR_IMAGE_RECT];
    findImages();
    if (imageGroupValid_ || imageGroup_.empty())
        return true;
    if (Manager::GetInstance()->GetImageSet(imageSetId_))
        LayoutReport::Add(element, language::formatText("%s not found", imageGroup_));
    else
        LayoutReport::Add(element, language::formatText("ID:%d ImageSet not found!", imageSetId_));
    return true;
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

    tinyxml2::XMLDocument document;
    tinyxml2::XMLElement* element = document.NewElement(type);
    document.InsertEndChild(element);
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
