// The attributes that every window has in a layout file. What is read and what is written stand side by side.
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "ga/ui/window.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {
namespace {

constexpr int kMaxCoordinate = 32767;
constexpr float kMaxTextScale = 100;

struct StyleName {
    std::string_view name;
    uint32_t bit;
};
// No name may begin with another one: parseStyle compares just the length of the listed name and
// would set both bits. The order here is the order in which styleText writes them.
constexpr StyleName CONST_szStyleString[] = {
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

// By alignment number.
constexpr std::string_view kHorizontalNames[] = {"left", "right", "center"};
constexpr std::string_view kVerticalNames[] = {"top", "bottom", "center"};

// How each kind of value is read and written.

constexpr std::identity kAsItIs;

uint32_t parseNumber(const char* text)
{
    return math::str2uint32(text);
}

std::string numberText(int64_t number)
{
    return std::to_string(number);
}

// Keeps the low 16 bits as a signed number, so 65535 becomes -1.
int parseImageSet(const char* text)
{
    return static_cast<int16_t>(parseNumber(text));
}

std::string colourText(uint32_t colour)
{
    return language::formatText("0x%x", colour);
}

template <const auto& names, uint8_t otherwise>
uint8_t parseAlignment(const char* text)
{
    // The match is exact and minds case: a missing value or "Center" gives the fallback.
    const auto found = std::ranges::find(names, text);
    return found != std::end(names) ? static_cast<uint8_t>(found - names) : otherwise;
}

template <const auto& names>
std::string_view alignmentText(uint8_t alignment)
{
    // The setters take any number; one beyond the table is written as empty and reads back as the
    // fallback.
    return alignment < std::size(names) ? names[alignment] : "";
}

float parseScale(const char* text)
{
    const float scale = math::str2float(text);
    // A value out of range, or a NaN, fails the test and becomes 1: 0.5 stays, 0 and 250 don't.
    return scale >= 0.0001 && scale <= kMaxTextScale ? scale : 1;
}

// Names may stand anywhere in the text, with anything between them.
uint32_t parseStyle(const char* text)
{
    // For "hws_drag|HWS_SIZE" this gathers 0x4 and 0x8, so 0xC.
    uint32_t style = 0;
    while ((text = std::strpbrk(text, "Hh"))) {
        for (const auto& [name, bit] : CONST_szStyleString) {
            if (strncasecmp(text, name.data(), name.size()) == 0)
                style |= bit;
        }
        // Past this letter, or the search would find it again forever. An h inside a name, as in
        // CHECK, costs a few comparisons and matches nothing.
        ++text;
    }
    return style;
}

// Whether every word of the text is, or holds, the name of a style.
bool areStyles(std::string_view text)
{
    // Both sides are in lower case. "default" must be the whole word, while a style may have other
    // characters around it.
    const auto isStyle = [](const std::string& word) {
        return word == "default" || std::ranges::any_of(CONST_szStyleString, [&](const StyleName& style) {
                   return word.find(resource::strToLower(style.name)) != word.npos;
               });
    };
    std::vector<std::string> words;
    resource::stringtok(words, resource::strToLower(text), " ,;|+\t\r\n");
    // A text without words passes, so a missing style isn't reported.
    return std::ranges::all_of(words, isStyle);
}

std::string styleText(uint32_t style)
{
    std::string text;
    for (const auto& [name, bit] : CONST_szStyleString) {
        // A bit without a name is dropped. 0x6 gives "HWS_VISIBLE,HWS_DRAG,"; the last comma does
        // no harm to parseStyle.
        if (style & bit)
            text.append(name) += ',';
    }
    return text;
}

// One that makes no sense counts as empty.
bool parseRect(const char* text, RECTF& rect)
{
    int x, y, width, height;
    const auto within = [](int value) { return -kMaxCoordinate <= value && value <= kMaxCoordinate; };
    // The numbers are looked at only once all four were read, and their bounds keep the sums
    // within 65534 either way, so they can't overflow. "10,20,100,50" gives left 10, right 110,
    // top 20 and bottom 70. A negative size passes. On failure rect stays as it was.
    const bool valid = resource::Scanf(text, &x, &y, &width, &height) && within(x) && within(y) &&
                       within(width) && within(height);
    if (valid)
        rect = {float(x), float(x + width), float(y), float(y + height)};
    return valid;
}

// The values of a table's attributes, found in one pass; "" for those that are missing.
template <class Attribute, size_t count>
std::array<const char*, count> findValues(const tinyxml2::XMLElement* element,
                                          const Attribute (&attributes)[count])
{
    std::array<const char*, count> values;
    values.fill("");
    size_t index = 0;  // most files have them in the table's order
    for (auto* attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
        const std::string_view name = attribute->Name();
        // The search goes round the table from the last match, which in table order takes one
        // step. An unknown name goes round once and ends where it began. The values point into the
        // element, so they hold only while it stays unchanged.
        size_t tried = 0;
        for (; tried < count && name != attributes[index].name; ++tried)
            index = (index + 1) % count;
        if (tried < count)
            values[index] = attribute->Value();
    }
    return values;
}

}  // namespace

std::string RectText(const RECTF& rect)
{
    return language::formatText("%d,%d,%d,%d", int(rect.left), int(rect.top), int(rect.Width()),
                                int(rect.Height()));
}

struct Window::LayoutAttribute {
    // From a string literal, as UpdateTemplate passes its data() on as text ending in a zero.
    std::string_view name;
    // The value is "" when it is missing. False when it makes no sense.
    bool (*read)(Window& window, const char* value);
    std::string (*write)(const Window& window);

    // One that is kept in this member.
    template <auto member, auto parse, auto text>
    static constexpr LayoutAttribute Of(std::string_view name)
    {
        // Member and converters are template arguments, so the lambdas capture nothing and can
        // become plain function pointers. Reading never reports failure here: a bad value turns
        // into whatever the parser makes of it.
        return {name,
                [](Window& window, const char* value) {
                    window.*member = parse(value);
                    return true;
                },
                [](const Window& window) { return std::string(text(window.*member)); }};
    }

    static bool readText(Window& window, const char* value)
    {
        // The number is kept for writing. The text is set directly, without the virtual
        // SetWindowText.
        window.textId_ = value;
        window.text_ = language::GetStringByID(math::str2int32(value));
        return true;
    }

    static bool readStyle(Window& window, const char* value)
    {
        // Known names count even if others are reported: "HWS_DRAG,HWS_FOO" sets 0x4 and returns
        // false.
        window.style_ = parseStyle(value);
        return areStyles(value);
    }

    static bool readRect(Window& window, const char* value)
    {
        RECTF rect;
        const bool valid = parseRect(value, rect);
        // Called even for a bad rectangle, so that an override in a subclass gets its turn each
        // time.
        window.SetRect(&rect);
        return valid;
    }
};

// clang-format off
constexpr Window::LayoutAttribute Window::kLayoutAttributes[] = {
    {"text", LayoutAttribute::readText, [](const Window& window) { return window.textId_; }},
    LayoutAttribute::Of<&Window::textColor_, parseNumber, colourText>("text-color"),
    LayoutAttribute::Of<&Window::grayTextColor_, parseNumber, colourText>("text-color-gray"),
    LayoutAttribute::Of<&Window::shadowColor_, parseNumber, colourText>("text-color-shadow"),
    LayoutAttribute::Of<&Window::grayShadowColor_, parseNumber, colourText>("text-color-gray-shadow"),
    LayoutAttribute::Of<&Window::horAlign_, parseAlignment<kHorizontalNames, ALIGN_HORI_LEFT>, alignmentText<kHorizontalNames>>("text-align-hori"),
    LayoutAttribute::Of<&Window::verAlign_, parseAlignment<kVerticalNames, ALIGN_VERT_CENTER>, alignmentText<kVerticalNames>>("text-align-vert"),
    LayoutAttribute::Of<&Window::textScale_, parseScale, FloatText>("text-scale"),
    LayoutAttribute::Of<&Window::imageGroup_, kAsItIs, kAsItIs>("image_rect"),
    {"style", LayoutAttribute::readStyle, [](const Window& window) { return styleText(window.style_); }},
    {"rect", LayoutAttribute::readRect, [](const Window& window) { return RectText(window.rect_); }},
    LayoutAttribute::Of<&Window::imageSetId_, parseImageSet, numberText>("imagesetID"),
    LayoutAttribute::Of<&Window::fontId_, parseNumber, numberText>("fontID"),
    LayoutAttribute::Of<&Window::particleFile_, kAsItIs, kAsItIs>("particle"),
};
// clang-format on

bool Window::Create(const tinyxml2::XMLElement* element)
{
    // A missing attribute is read as "" and so replaces what its member held, defaults included.
    const auto values = findValues(element, kLayoutAttributes);
    for (size_t i = 0; i < values.size(); ++i) {
        const auto& [name, read, write] = kLayoutAttributes[i];
        if (!read(*this, values[i]))
            LayoutReport::Add(element, "no valid " + std::string(name));
    }
    if (fontId_ >= Manager::kFonts)
        LayoutReport::Add(element, language::formatText("ID:%d Font not found!", fontId_));

    // Needs both set and group, so it waits until the whole table is read.
    findImages();
    if (imageGroupValid_ || imageGroup_.empty())
        return true;
    if (Manager::GetInstance()->GetImageSet(imageSetId_))
        LayoutReport::Add(element, language::formatText("%s not found", imageGroup_));
    else
        LayoutReport::Add(element, language::formatText("ID:%d ImageSet not found!", imageSetId_));
    // Problems go to the report; the window is made all the same.
    return true;
}

void Window::UpdateTemplate(tinyxml2::XMLElement* element) const
{
    for (const auto& [name, read, write] : kLayoutAttributes)
        element->SetAttribute(name.data(), write(*this).c_str());
    if (particleFile_.empty())
        element->DeleteAttribute("particle");
}

}  // namespace ga::ui
