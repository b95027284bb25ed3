// Icons and sequence animations: how the manager draws them.
#include <cmath>
#include <optional>
#include <vector>

#include "ga/graphics/quad.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {

namespace {

// What Begin and the icons so far have chosen.
unsigned g_imageSet = 0;
// Belongs to the whole queue, not to a single icon: EndUIQuad takes one flag for what was queued
// since the last begin.
bool g_gray = false;

void beginQuads(bool repeat)
{
    ImageSet* set = Manager::GetInstance()->GetImageSet(g_imageSet);
    graphics::BeginUIQuad(set ? set->GetImageTexture() : 0, repeat);
}

// Where the icon lies in the picture; nothing without an image set. What is queued already is drawn first
// when the icon differs from it in being gray.
std::optional<RECTF> pick(unsigned icon, bool gray)
{
    // A change between gray and coloured costs a batch: coloured, gray, coloured makes three.
    // Icons of one kind are best drawn together.
    if (g_gray != gray) {
        // The queue ends with the old flag before g_gray changes; otherwise the icons already
        // queued would be drawn with the new icon's look.
        graphics::EndUIQuad(g_gray);
        g_gray = gray;
        beginQuads(false);
    }
    const ImageSet* set = Manager::GetInstance()->GetImageSet(g_imageSet);
    if (!set)
        return std::nullopt;
    RECTF source;
    set->GetIconRect(icon, &source);
    return source;
}

// Cuts toward zero: 2.7 becomes 2 and -2.7 becomes -2, where floor would give -3.
float whole(float value)
{
    return std::trunc(value);
}

// The keyframe to show now; null before the first one. The last one begins the animation anew.
template <class Sequence>
auto currentKeyframe(const std::vector<Sequence>& sequences, Manager::tagSequecenAnim& anim)
    -> decltype(sequences[0].keyframes.data())
{
    // The index is a position in sequences_, not a sequence's id. One out of range, or a sequence
    // without keyframes, shows nothing and leaves anim as it is.
    if (anim.index >= sequences.size() || sequences[anim.index].keyframes.empty())
        return nullptr;
    const auto& keyframes = sequences[anim.index].keyframes;
    // A keyframe holds from its time up to, but not including, the next one's. With times 0, 100
    // and 200, elapsed 99 gives the first and 100 the second. The times must ascend; of two equal
    // ones the earlier has no span and is skipped.
    for (size_t i = 0; i + 1 < keyframes.size(); ++i)
        if (keyframes[i].time <= anim.elapsed && anim.elapsed < keyframes[i + 1].time)
            return &keyframes[i];
    if (anim.elapsed < keyframes.back().time)
        return nullptr;
    // This writes to the caller's anim: at 200 or later in that example, elapsed returns to 0 and
    // loops rises by one. A second call in the same frame would therefore start from the changed
    // state.
    anim.elapsed = 0;
    ++anim.loops;
    return &keyframes.back();
}

// Scales first, so that centring uses the final size; the offset itself isn't scaled. With x 100,
// w 40, scale 2 and offsetX 5, w becomes 80 and x becomes 65 when centred, 105 otherwise.
void drawKeyframe(const auto& keyframe, float x, float y, float w, float h, unsigned colour)
{
    w *= keyframe.scale;
    h *= keyframe.scale;
    x += keyframe.offsetX - (keyframe.scaleByCentre ? w / 2 : 0);
    y += keyframe.offsetY - (keyframe.scaleByCentre ? h / 2 : 0);
    Manager& manager = *Manager::GetInstance();
    // Opens and ends a queue of its own and leaves g_imageSet at the keyframe's set, so sequences
    // belong outside a caller's DrawIconBegin and DrawIconEnd.
    manager.DrawIconBegin(keyframe.imageSet);
    manager.DrawIconFlip(x, y, w, h, colour, keyframe.icon, keyframe.flipX, keyframe.flipY);
    manager.DrawIconEnd();
}

}  // namespace

// Must come before the icons and be matched by DrawIconEnd, as the draw methods take the image set
// from here. Gray is off at first, so a gray first icon makes pick end an empty queue.
void Manager::DrawIconBegin(unsigned imageSet, bool repeat)
{
    g_imageSet = imageSet;
    g_gray = false;
    beginQuads(repeat);
}

void Manager::DrawIconEnd()
{
    graphics::EndUIQuad(g_gray);
}

// DrawIcon forwards to the gray variants with false, so a plain icon after a gray one also makes
// pick switch the queue back.
void Manager::DrawIconGray(float x, float y, float w, float h, unsigned colour, unsigned icon, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCache(x, y, w, h, &*source, colour);
}

void Manager::DrawIcon(float x, float y, float w, float h, unsigned colour, unsigned icon)
{
    DrawIconGray(x, y, w, h, colour, icon, false);
}

void Manager::DrawIconGray(const RECTF* rect, unsigned colour, unsigned icon, bool gray)
{
    // Position and size are cut, not the edges: a rect from 10.6 to 20.4 is drawn at 10 with width
    // 9, so it ends at 19 rather than 20.
    DrawIconGray(whole(rect->left), whole(rect->top), whole(rect->Width()), whole(rect->Height()), colour,
                 icon, gray);
}

void Manager::DrawIcon(const RECTF* rect, unsigned colour, unsigned icon)
{
    DrawIconGray(rect, colour, icon, false);
}

void Manager::DrawIconGray(float x, float y, unsigned colour, unsigned icon, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCache(x, y, &*source, colour);
}

void Manager::DrawIcon(float x, float y, unsigned colour, unsigned icon)
{
    DrawIconGray(x, y, colour, icon, false);
}

void Manager::DrawIconGray(float x, float y, float scale, unsigned colour, unsigned icon, bool gray)
{
    // The scaled size loses its fraction, as 33 * 0.5 = 16.5 gives 16, but x and y go on as given.
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCache(x, y, whole(source->Width() * scale), whole(source->Height() * scale),
                                    &*source, colour);
}

void Manager::DrawIcon(float x, float y, float scale, unsigned colour, unsigned icon)
{
    DrawIconGray(x, y, scale, colour, icon, false);
}

void Manager::DrawIconGray(float x, float y, RECTF part, float scale, unsigned colour, unsigned icon,
                           bool gray)
{
    const auto source = pick(icon, gray);
    if (!source)
        return;
    // The part counts from the icon's upper left corner. An icon at left 100 with a part from 10
    // to 30 takes 110 to 130 of the picture, drawn 40 wide at scale 2. The part isn't clipped, so
    // it must fit the icon to keep the neighbours out.
    const RECTF shown = {source->left + part.left, source->left + part.right, source->top + part.top,
                         source->top + part.bottom};
    graphics::SendUIQuadToCache(x, y, whole(part.Width() * scale), whole(part.Height() * scale), &shown,
                                colour);
}

void Manager::DrawIcon(float x, float y, RECTF part, float scale, unsigned colour, unsigned icon)
{
    DrawIconGray(x, y, part, scale, colour, icon, false);
}

void Manager::DrawIconFlipGray(float x, float y, unsigned colour, unsigned icon, bool flipX, bool flipY,
                               bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheFlip(x, y, &*source, colour, flipX, flipY);
}

void Manager::DrawIconFlip(float x, float y, unsigned colour, unsigned icon, bool flipX, bool flipY)
{
    DrawIconFlipGray(x, y, colour, icon, flipX, flipY, false);
}

void Manager::DrawIconFlipGray(float x, float y, float scale, unsigned colour, unsigned icon, bool flipX,
                               bool flipY, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheFlip(x, y, whole(source->Width() * scale), whole(source->Height() * scale),
                                        &*source, colour, flipX, flipY);
}

void Manager::DrawIconFlip(float x, float y, float scale, unsigned colour, unsigned icon, bool flipX,
                           bool flipY)
{
    DrawIconFlipGray(x, y, scale, colour, icon, flipX, flipY, false);
}

void Manager::DrawIconFlipGray(float x, float y, float w, float h, unsigned colour, unsigned icon, bool flipX,
                               bool flipY, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheFlip(x, y, w, h, &*source, colour, flipX, flipY);
}

void Manager::DrawIconFlip(float x, float y, float w, float h, unsigned colour, unsigned icon, bool flipX,
                           bool flipY)
{
    DrawIconFlipGray(x, y, w, h, colour, icon, flipX, flipY, false);
}

// The angle goes through unchanged, so its unit and direction are those of
// SendUIQuadToCacheRotate.
void Manager::DrawIconRotationGray(float x, float y, unsigned colour, unsigned icon, float angle, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheRotate(x, y, angle, &*source, colour);
}

void Manager::DrawIconRotation(float x, float y, unsigned colour, unsigned icon, float angle)
{
    DrawIconRotationGray(x, y, colour, icon, angle, false);
}

void Manager::DrawIconRotationGray(float x, float y, float w, float h, unsigned colour, unsigned icon,
                                   float angle, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheRotate(x, y, w, h, angle, &*source, colour);
}

void Manager::DrawIconRotation(float x, float y, float w, float h, unsigned colour, unsigned icon,
                               float angle)
{
    DrawIconRotationGray(x, y, w, h, colour, icon, angle, false);
}

void Manager::DrawIconRotationGray(float x, float y, float w, float h, unsigned colour, unsigned icon,
                                   float angleX, float angleY, float angleZ, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheRotate(x, y, w, h, angleX, angleY, angleZ, &*source, colour);
}

void Manager::DrawIconTileGray(float x, float y, float w, float h, unsigned colour, unsigned icon, bool gray)
{
    if (const auto source = pick(icon, gray))
        graphics::SendUIQuadToCacheTile(x, y, w, h, &*source, colour);
}

void Manager::DrawIconTile(float x, float y, float w, float h, unsigned colour, unsigned icon)
{
    DrawIconTileGray(x, y, w, h, colour, icon, false);
}

void Manager::DrawIconUVAnim(float x, float y, float w, float h, unsigned colour, unsigned icon,
                             float uOffset, float vOffset, float uScale, float vScale)
{
    // There is no gray parameter: passing false here ends a gray queue that may still be open.
    if (const auto source = pick(icon, false))
        graphics::SendUIQuadToCacheUVAnim(x, y, w, h, &*source, colour, uOffset, vOffset, uScale, vScale);
}

void Manager::DrawIconRotationUVAnim(float x, float y, float w, float h, unsigned colour, unsigned icon,
                                     float angle, float uOffset, float vOffset, float uScale, float vScale)
{
    if (const auto source = pick(icon, false))
        graphics::SendUIQuadToCacheRotateUVAnim(x, y, w, h, angle, &*source, colour, uOffset, vOffset, uScale,
                                                vScale);
}

void Manager::DrawSequenceAnim(float x, float y, tagSequecenAnim& anim, unsigned colour, float scale)
{
    const SequenceKeyframe* keyframe = currentKeyframe(sequences_, anim);
    // By now currentKeyframe may have reset elapsed and counted a loop, so the animation runs on
    // even when the image set is missing and nothing is drawn.
    const ImageSet* set = keyframe ? GetImageSet(keyframe->imageSet) : nullptr;
    if (!set)
        return;
    RECTF icon;
    set->GetIconRect(keyframe->icon, &icon);
    // Both scales multiply: an icon 20 wide with scale 1.5 and keyframe scale 2 becomes 60 wide.
    drawKeyframe(*keyframe, x, y, icon.Width() * scale, icon.Height() * scale, colour);
}

void Manager::DrawSequenceAnim(float x, float y, float w, float h, tagSequecenAnim& anim, unsigned colour)
{
    // The set isn't looked up here, since the size comes from the caller; pick deals with a
    // missing one.
    if (const SequenceKeyframe* keyframe = currentKeyframe(sequences_, anim))
        drawKeyframe(*keyframe, x, y, w, h, colour);
}

}  // namespace ga::ui
