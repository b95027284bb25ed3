/*
 * Draws two pieces of art straight from the image sets, placed by the rectangle of a page or a
 * control.
 */
#include "Classes/screens/common/page_art.h"

#include "ga/graphics/graphics.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"

void DrawBand(const ga::ui::Dialog& page)
{
    // A copy: the page gives the top and bottom, the design width the sides.
    RECTF band = page.GetRect();
    band.left = 0;
    band.right = static_cast<float>(ga::graphics::GetDesignWidth());
    ga::ui::Static::DrawImageBegin(0);
    ga::ui::Static::DrawImage(band, "StaticNormal2");
    ga::ui::Static::DrawImageEnd();
}

void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon)
{
    if (!control.IsVisible())
        return;
    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    images.DrawIconBegin(imageSet);
    images.DrawIcon(&control.GetRect(), 0xFFFFFFFF, icon);
    images.DrawIconEnd();
}
