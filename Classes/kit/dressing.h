// What a page draws over its layout whatever happens, as a table:
//
//     constexpr Dress kDress[] = {
//         dress::Shade(),
//         dress::Frame(PANEL, "StaticNormal3"),
//         dress::TitlePlate(PLATE),
//         dress::Text(TITLE, 41068, kHeading).Over(),
//     };
//     Wear(kDress);  // in Build
//
// They are drawn in their order, under the controls. Those of a table that is worn on the ground lie also
// under the panels and pictures that the layout itself has.
#pragma once

#include <span>
#include <vector>

#include "Classes/kit/page_art.h"
#include "Classes/kit/page_picture.h"

struct Dress {
    enum class Kind { Backdrop, Shade, Frame, Icon, Band, TurnedBand, Divider, Text, Picture };
    // Behind what the page is, below the layout's own panels, below its controls, and above them.
    enum class Layer { Behind, Ground, Under, Over };

    Kind kind;
    unsigned control = 0;
    unsigned imageSet = 0;
    unsigned number = 0;    // of an icon or a text
    const char* name = "";  // of a style or a file
    TextStyle style = {.colour = kWhite};
    Layer layer = Layer::Under;
    bool needsControlShown = false;
    float grow = 0;

    constexpr Dress In(Layer where) const
    {
        Dress changed = *this;
        changed.layer = where;
        return changed;
    }
    constexpr Dress Over() const { return In(Layer::Over); }
    // Only while its control is shown; else a hidden one marks the place just as well.
    constexpr Dress IfShown() const
    {
        Dress changed = *this;
        changed.needsControlShown = true;
        return changed;
    }
    constexpr Dress Grown(float by) const
    {
        Dress changed = *this;
        changed.grow = by;
        return changed;
    }
};

namespace dress {

// These two fill the screen, behind the page unless they are told where.
constexpr Dress Backdrop(const char* file = "interfacetexture/bj.png")
{
    return {.kind = Dress::Kind::Backdrop, .name = file, .layer = Dress::Layer::Behind};
}
constexpr Dress Shade(unsigned colour = kShade)
{
    return {.kind = Dress::Kind::Shade, .style = {.colour = colour}, .layer = Dress::Layer::Behind};
}

constexpr Dress Frame(unsigned control, const char* style, unsigned imageSet = 0)
{
    return {.kind = Dress::Kind::Frame, .control = control, .imageSet = imageSet, .name = style};
}
constexpr Dress Icon(unsigned control, unsigned imageSet, unsigned icon, unsigned colour = kWhite)
{
    return {.kind = Dress::Kind::Icon,
            .control = control,
            .imageSet = imageSet,
            .number = icon,
            .style = {.colour = colour}};
}
// An icon in the left half, and mirrored in the right one.
constexpr Dress TitleBand(unsigned control, unsigned imageSet = 25, unsigned icon = 24)
{
    return {.kind = Dress::Kind::Band, .control = control, .imageSet = imageSet, .number = icon};
}
// The same with the mirrored one at the left.
constexpr Dress TurnedBand(unsigned control, unsigned imageSet, unsigned icon)
{
    return {.kind = Dress::Kind::TurnedBand, .control = control, .imageSet = imageSet, .number = icon};
}
// Behind the title of a dialog, which is in kDialogTitle.
constexpr Dress TitlePlate(unsigned control)
{
    return Icon(control, 10, 37);
}
constexpr Dress Divider(unsigned control, unsigned ends = kDividerEnds, unsigned middle = kDividerMiddle)
{
    return {.kind = Dress::Kind::Divider, .control = control, .style = {.colour = ends, .foot = middle}};
}
constexpr Dress Text(unsigned control, unsigned textId, const TextStyle& style = {})
{
    return {.kind = Dress::Kind::Text, .control = control, .number = textId, .style = style};
}
constexpr Dress Picture(unsigned control, const char* file, unsigned colour = kWhite)
{
    return {.kind = Dress::Kind::Picture, .control = control, .name = file, .style = {.colour = colour}};
}

}  // namespace dress

class Dressing {
public:
    // Those of the table that lie under the controls lie in this layer.
    void Add(Page& page, std::span<const Dress> table, Dress::Layer layer = Dress::Layer::Under);
    void Draw(Dress::Layer layer);

private:
    struct Worn {
        Dress dress;
        const ga::ui::Control* control;
        PagePicture picture;
    };

    static void draw(Worn& worn, const RECTF& rect);

    std::vector<Worn> m_worn;
};
