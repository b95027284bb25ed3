// Sequence animations: how the manager reads and draws them.
#include <tinyxml2.h>

#include <vector>

#include "ga/console/console.h"
#include "ga/resource/resource.h"
#include "ga/ui/icons.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {

namespace {

// The keyframe to show now; null before the first one. The last one begins the animation anew.
template <class Sequence>
auto currentKeyframe(const std::vector<Sequence>& sequences, Manager::tagSequecenAnim& anim)
    -> decltype(sequences[0].keyframes.data())
{
    // Checked before keyframes.back() below, which must not be called on an empty vector.
    if (anim.index >= sequences.size() || sequences[anim.index].keyframes.empty())
        return nullptr;
    const auto& keyframes = sequences[anim.index].keyframes;
    for (size_t i = 0; i + 1 < keyframes.size(); ++i)
        if (keyframes[i].time <= anim.elapsed && anim.elapsed < keyframes[i + 1].time)
            return &keyframes[i];
    if (anim.elapsed < keyframes.back().time)
        return nullptr;
    anim.elapsed = 0;
    ++anim.loops;
    return &keyframes.back();
}

void drawKeyframe(const auto& keyframe, float x, float y, float w, float h, unsigned colour)
{
    w *= keyframe.scale;
    h *= keyframe.scale;
    x += keyframe.offsetX - (keyframe.scaleByCentre ? w / 2 : 0);
    y += keyframe.offsetY - (keyframe.scaleByCentre ? h / 2 : 0);
    // The rect wants edges, not sizes: x 65 and w 80 give 65 to 145. It uses the scaled w and h,
    // so the scaling has to come first.
    DrawIcon({x, x + w, y, y + h}, keyframe.imageSet, keyframe.icon,
             {.colour = colour, .flipX = keyframe.flipX, .flipY = keyframe.flipY});
}

}  // namespace

// Appends to sequences_, so files loaded one after another share one numbering by position. That
// position is what anim.index selects; the ID is merely stored here.
void Manager::loadSequences(const char* file)
{
    tinyxml2::XMLDocument document;
    if (!resource::OpenXMLDocument(file, &document) || !document.RootElement()) {
        // A file that can't be opened or has no root leaves sequences_ untouched.
        console::OutputEx(12, "Create [%s] Failed!\n", file);
        return;
    }
    const auto* anim = document.RootElement()->FirstChildElement("anim");
    for (; anim; anim = anim->NextSiblingElement()) {
        // Added before its keyframes are read, so an anim without them still takes a position and
        // those after it keep theirs. The reference stays valid because nothing else is appended
        // until the next round.
        Sequence& sequence = sequences_.emplace_back();
        sequence.id = anim->IntAttribute("ID");
        const auto* keyframe = anim->FirstChildElement("keyframe");
        for (; keyframe; keyframe = keyframe->NextSiblingElement()) {
            // What an element leaves out becomes 0 or false, except scale, whose 0 would leave the
            // icon without a size. The times go in unsorted; currentKeyframe relies on the file
            // listing them in ascending order.
            sequence.keyframes.push_back({.imageSet = keyframe->IntAttribute("srcImageSetID"),
                                          .icon = keyframe->IntAttribute("iconID"),
                                          .flipX = keyframe->BoolAttribute("flipx"),
                                          .flipY = keyframe->BoolAttribute("flipy"),
                                          .offsetX = keyframe->FloatAttribute("xoffset"),
                                          .offsetY = keyframe->FloatAttribute("yoffset"),
                                          .scale = keyframe->FloatAttribute("scale", 1),
                                          .scaleByCentre = keyframe->BoolAttribute("scalebycenter"),
                                          .time = static_cast<unsigned>(keyframe->IntAttribute("time"))});
        }
    }
}

void Manager::DrawSequenceAnim(float x, float y, tagSequecenAnim& anim, unsigned colour, float scale)
{
    const SequenceKeyframe* keyframe = currentKeyframe(sequences_, anim);
    // The base size is read from the icon's rect, which the set holds, so without a set there is
    // no size to draw with.
    const ImageSet* set = keyframe ? GetImageSet(keyframe->imageSet) : nullptr;
    if (!set)
        return;
    RECTF icon;
    set->GetIconRect(keyframe->icon, &icon);
    drawKeyframe(*keyframe, x, y, icon.Width() * scale, icon.Height() * scale, colour);
}

void Manager::DrawSequenceAnim(float x, float y, float w, float h, tagSequecenAnim& anim, unsigned colour)
{
    if (const SequenceKeyframe* keyframe = currentKeyframe(sequences_, anim))
        drawKeyframe(*keyframe, x, y, w, h, colour);
}

}  // namespace ga::ui
