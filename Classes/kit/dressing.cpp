/*
 * Turns tables of Dress into a list of worn things and draws those of one layer at a time, in the
 * order in which they were added. Controls are looked up once, in Add, and their rectangles are
 * read at each Draw, so that what is drawn follows them. Each Dress is copied, so a table may be
 * temporary, but the text behind `name` must outlive the Dressing.
 */
#include "Classes/kit/dressing.h"

#include "Classes/kit/page.h"

using Kind = Dress::Kind;

void Dressing::Add(Page& page, std::span<const Dress> table, Dress::Layer layer)
{
    for (const Dress& dress : table) {
        const bool fillsScreen = dress.kind == Kind::Backdrop || dress.kind == Kind::Shade;
        const bool hasPicture = dress.kind == Kind::Backdrop || dress.kind == Kind::Picture;
        // Only `Under` gives way to the layer asked for; a Dress put elsewhere stays there. A null
        // control marks the kinds that fill the screen.
        m_worn.push_back({dress.layer == Dress::Layer::Under ? dress.In(layer) : dress,
                          fillsScreen ? nullptr : &page.Get<ga::ui::Control>(dress.control),
                          PagePicture(page, hasPicture ? dress.name : "")});
    }
}

void Dressing::Draw(Dress::Layer layer)
{
    for (Worn& worn : m_worn) {
        if (worn.dress.layer != layer)
            continue;
        // A hidden control still marks the place unless the Dress needs it shown; one with an
        // empty rectangle draws nothing.
        if (!worn.control)
            draw(worn, ScreenRect());
        else if (!IsEmpty(worn.control->GetRect()) &&
                 (worn.control->IsVisible() || !worn.dress.needsControlShown))
            draw(worn, Grow(worn.control->GetRect(), worn.dress.grow));
    }
}

void Dressing::draw(Worn& worn, const RECTF& rect)
{
    const Dress& dress = worn.dress;
    switch (dress.kind) {
        case Kind::Backdrop:
            return DrawBackdrop(worn.picture.Get());
        case Kind::Shade:
            return DrawShade(dress.style.colour);
        case Kind::Frame:
            return DrawPanel(rect, dress.name, dress.imageSet);
        case Kind::Icon:
            return DrawIcon(rect, dress.imageSet, dress.number, dress.style.colour);
        case Kind::Band:
        case Kind::TurnedBand:
            return DrawTitleBand(rect, dress.imageSet, dress.number, dress.kind == Kind::TurnedBand);
        case Kind::Divider:
            // The style carries both colours here: `colour` for the ends and `foot` for the
            // middle.
            return DrawDivider(rect, worn.dress.style.colour, worn.dress.style.foot);
        case Kind::Text:
            return DrawText(static_cast<int>(dress.number), rect, dress.style);
        case Kind::Picture:
            return DrawPicture(rect, worn.picture.Get(), dress.style.colour);
    }
}
