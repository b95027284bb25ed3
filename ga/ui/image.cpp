/*
 * Draws one image of a set as a background, and looks its index up again after each change of
 * group or set so that drawing needs no search by name.
 */
#include "ga/ui/image.h"

#include <GLES2/gl2.h>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"

namespace ga::ui {
namespace {

constexpr const char* kNormal = "Normal";
constexpr const char* kFill = "FrameFill";

}  // namespace

bool Image::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Picture::Create(element);
    findImage(kNormal, kFill);
    return created;
}

bool Image::SetImageRectSet(std::string_view group)
{
    const bool known = Picture::SetImageRectSet(group);
    if (known)
        findImage(kNormal, kFill);
    return known;
}

void Image::SetImageRect(std::string_view group)
{
    Picture::SetImageRect(group);
    // Here FrameFill wins in a group that has both names, the reverse of Create and
    // SetImageRectSet.
    findImage(kFill, kNormal);
}

void Image::SetImageSetID(int id)
{
    Picture::SetImageSetID(id);
    findImage(kFill, kNormal);
}

void Image::findImage(const char* name, const char* otherwise)
{
    const std::string& group = GetImageRectString();
    // Without a set the old index stays; with neither name in the group it becomes 0.
    if (const ImageSet* images = GetImages())
        image_ = images->QueryIndex(group, images->Validate(group, name) ? name : otherwise);
}

void Image::Render()
{
    Control::Render();
    if (!HasPicture())
        return;
    const bool opaque = HasStyle(HWS_FRAMEFILL_OPAQUE);
    // GL_ONE, GL_ZERO overwrites what lies behind. It ends before DrawEffect, or the effect would
    // be drawn that way too.
    if (opaque)
        graphics::BeginSelfAlphaBlendMode(GL_ONE, GL_ZERO);
    DrawPicture(image_, GetRect());
    if (opaque)
        graphics::EndSelfAlphaBlendMode();
    DrawEffect();
}

}  // namespace ga::ui
