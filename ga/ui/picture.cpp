/*
 * Draws one image of an image set, stretched over a rectangle with its own tint and flips, and
 * switches between the groups of that set.
 */
#include "ga/ui/picture.h"

#include "ga/graphics/quad.h"
#include "ga/math/util.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {

bool Picture::SetImageRectSet(std::string_view group)
{
    const ImageSet* images = Manager::GetInstance()->GetImageSet(GetImageSetID());
    // Asked before SetImageRect runs, since nothing here could undo the switch to a group that the
    // set lacks.
    if (!images || !images->Validate(group))
        return false;
    SetImageRect(group);
    return true;
}

bool Picture::HasPicture() const
{
    return HasImageGroup() && GetFont();
}

void Picture::DrawPicture(unsigned image, const RECTF& rect) const
{
    ImageSet* images = GetImages();
    if (!images)
        return;
    RECTF source;
    images->GetRect(image, &source);
    graphics::BeginUIQuad(images->GetImageTexture());
    graphics::SendUIQuadToCacheFlip(rect.left, rect.top, rect.Width(), rect.Height(), &source,
                                    math::MulColor(GetBgImageColor(), colour_), flipX_, flipY_);
    graphics::EndUIQuad();
}

}  // namespace ga::ui
