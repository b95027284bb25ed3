/*
 * Draws one icon of an image set as a textured quad. The version that takes a corner only works
 * out a rectangle from the icon's size and hands it on. The version that takes a rectangle looks
 * up the set, mirrors the source and sends the quad.
 */
#include "ga/ui/icons.h"

#include <cmath>
#include <utility>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {
namespace {

// What it shows of the set's picture.
RECTF sourceOf(const ImageSet& images, unsigned icon, const IconLook& look)
{
    RECTF source;
    images.GetIconRect(icon, &source);
    if (!look.part)
        return source;
    return {source.left + look.part->left, source.left + look.part->right, source.top + look.part->top,
            source.top + look.part->bottom};
}

}  // namespace

void DrawIcon(const RECTF& place, unsigned imageSet, unsigned icon, const IconLook& look)
{
    ImageSet* images = Manager::GetInstance()->GetImageSet(imageSet);
    if (!images)
        return;
    RECTF source = sourceOf(*images, icon, look);
    // Swapped edges mirror the picture without moving its place: left 64 and right 128 become left
    // 128 and right 64.
    if (look.flipX)
        std::swap(source.left, source.right);
    if (look.flipY)
        std::swap(source.top, source.bottom);
    graphics::BeginUIQuad(images->GetImageTexture());
    // A tiled icon ignores the angle.
    if (look.tile)
        graphics::SendUIQuadToCacheTile(place.left, place.top, place.Width(), place.Height(), &source,
                                        look.colour);
    else
        graphics::SendUIQuadToCacheRotate(place.left, place.top, place.Width(), place.Height(), look.angle,
                                          &source, look.colour);
    graphics::EndUIQuad(look.gray);
}

void DrawIcon(POINTF corner, unsigned imageSet, unsigned icon, const IconLook& look, float scale)
{
    const ImageSet* images = Manager::GetInstance()->GetImageSet(imageSet);
    if (!images)
        return;
    const RECTF source = sourceOf(*images, icon, look);
    // Cut to whole units: 33 wide at scale 0.5 gives 16. With a part set, the part's size counts.
    const float width = std::trunc(source.Width() * scale), height = std::trunc(source.Height() * scale);
    DrawIcon({corner.x, corner.x + width, corner.y, corner.y + height}, imageSet, icon, look);
}

}  // namespace ga::ui
