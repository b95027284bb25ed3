/*
 * Loads, saves and draws icons that are animated by keys. Loading fills one list of icons for each
 * of three design resolutions and chooses the one that fits the current design size; drawing and
 * the length then use that list, while saving writes all three. For a frame, each icon's keys are
 * blended into one key for the given time, and that key is drawn as a rotated quad. The animation
 * itself holds no time, so one object can be shown at several places with different progress. The
 * design size has to be set before loading, since it isn't looked at again later.
 */
#include "ga/anim/frame_anim.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cstdio>

#include "ga/anim/keyframes.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "platform/files.h"

namespace ga::anim {

namespace {

struct Resolution {
    const char* element;
    int width, height;
};
// The index here is also the index in lists_, so both need the same number of entries. The names
// are the elements in the file, for loading and saving alike.
constexpr Resolution kResolutions[] = {
    {"DesignResolution1280_720", 1280, 720},
    {"DesignResolution960_640", 960, 640},
    {"DesignResolution1024_768", 1024, 768},
};

// A key is eleven numbers. Scanf() returns where the next key starts, and null ends the loop
// before an incomplete key is added.
std::vector<tagQuadAnim::Key> readKeys(const char* text)
{
    std::vector<tagQuadAnim::Key> keys;
    tagQuadAnim::Key key;
    while ((text = resource::Scanf(text, &key.time, &key.position.x, &key.position.y, &key.scale.x,
                                   &key.scale.y, &key.rotation.x, &key.rotation.y, &key.rotation.z,
                                   &key.color, &key.imageSet, &key.icon)))
        keys.push_back(key);
    return keys;
}

// The order of the values has to be that of readKeys(). Each key ends with a comma, which parts it
// from the next. Two decimals are kept: a scale of 1.256 is saved as 1.26. A plain key becomes
// "0,0.00,0.00,1.00,1.00,0.00,0.00,0.00,0xffffffff,0,0,".
std::string writeKeys(const std::vector<tagQuadAnim::Key>& keys)
{
    std::string text;
    for (const auto& [time, position, scale, rotation, color, imageSet, icon] : keys) {
        char key[512];
        std::snprintf(key, sizeof key, "%u,%.2f,%.2f,%.2f,%.2f,%.2f,%.2f,%.2f,0x%x,%d,%d,", time, position.x,
                      position.y, scale.x, scale.y, rotation.x, rotation.y, rotation.z, color, imageSet,
                      icon);
        text += key;
    }
    return text;
}

void draw(const tagQuadAnim::Key& key, float x, float y)
{
    ui::ImageSet* images = ui::Manager::GetInstance()->GetImageSet(key.imageSet);
    if (!images)
        return;
    RECTF rect;
    images->GetIconRect(key.icon, &rect);
    const float width = rect.Width() * key.scale.x, height = rect.Height() * key.scale.y;
    graphics::BeginUIQuad(images->GetImageTexture());
    // Half of the growth is taken off, so that the icon grows about its centre: 40 wide at scale 2
    // becomes 80 and starts 20 further left, and its centre stays 20 right of the unscaled edge.
    graphics::SendUIQuadToCacheRotate(x + key.position.x - (width - rect.Width()) / 2,
                                      y + key.position.y - (height - rect.Height()) / 2, width, height,
                                      key.rotation.x, key.rotation.y, key.rotation.z, &rect, key.color);
    graphics::EndUIQuad();
}

}  // namespace

tagQuadAnim::Key tagQuadAnim::GetKeyFrameDataByTime(unsigned time) const
{
    // A single key holds at any time, even before its own. From the last key on there is no pair
    // to blend, so this has to come before FindKeys(), whose empty result would give a plain key.
    if (keys.size() == 1 || (!keys.empty() && time >= keys.back().time))
        return keys.back();
    const auto [from, to, progress] = FindKeys(keys, time);
    if (!from)
        return {};
    // An image set and an icon can't be blended, so they come from the nearer key, and the other
    // values are overwritten below. With keys at 100 and 300 ms, 199 still shows the first icon
    // and 200, at exactly half, the second.
    Key now = progress < 0.5f ? *from : *to;
    now.time = time;
    KmVec2Lerp(&now.position, &from->position, &to->position, progress);
    KmVec2Lerp(&now.scale, &from->scale, &to->scale, progress);
    KmVec3Lerp(&now.rotation, &from->rotation, &to->rotation, progress);
    now.color = math::ColorLerp(from->color, to->color, progress);
    return now;
}

std::unique_ptr<FrameAnim> FrameAnim::Create(const char* file)
{
    auto anim = std::make_unique<FrameAnim>();
    // The move is needed because a conditional expression doesn't move a local variable by itself.
    return anim->LoadFromFile(file) ? std::move(anim) : nullptr;
}

bool FrameAnim::LoadFromFile(const char* file)
{
    tinyxml2::XMLDocument document;
    return resource::OpenXMLDocument(file, &document) && LoadFromDocument(document);
}

bool FrameAnim::LoadFromDocument(const tinyxml2::XMLDocument& document)
{
    const tinyxml2::XMLElement* root = document.FirstChildElement("FrameAnim");
    if (!root)
        return false;
    for (size_t i = 0; i < lists_.size(); ++i) {
        const auto& [name, width, height] = kResolutions[i];
        // When none of the three fits, current_ stays as it was, 0 for a new object.
        if (graphics::GetDesignWidth() == width && graphics::GetDesignHeight() == height)
            current_ = i;
        lists_[i].clear();
        const tinyxml2::XMLElement* list = root->FirstChildElement(name);
        const tinyxml2::XMLElement* quad = list ? list->FirstChildElement("QuadAnim") : nullptr;
        // The order in the file is kept, and it is the order of drawing. A resolution without an
        // element ends up with an empty list.
        for (; quad; quad = quad->NextSiblingElement())
            lists_[i].push_back({readKeys(quad->GetText())});
    }
    return true;
}

bool FrameAnim::SaveToFile(const char* file) const
{
    tinyxml2::XMLPrinter printer;
    printer.OpenElement("FrameAnim");
    for (size_t i = 0; i < lists_.size(); ++i) {
        printer.OpenElement(kResolutions[i].element);
        for (const tagQuadAnim& quad : lists_[i]) {
            printer.OpenElement("QuadAnim");
            printer.PushText(writeKeys(quad.keys).c_str());
            printer.CloseElement();
        }
        printer.CloseElement();
    }
    printer.CloseElement();
    return platform::files::write(file, std::string_view(printer.CStr()));
}

void FrameAnim::Render(float x, float y, const tagFrameAnimInfo& info) const
{
    for (const tagQuadAnim& quad : lists_[current_])
        draw(quad.GetKeyFrameDataByTime(info.time), x, y);
}

// The time at which the last icon reaches its last key; 0 when there are no icons. Rendering
// beyond it shows all icons at rest.
unsigned FrameAnim::GetTimeLength() const
{
    unsigned length = 0;
    for (const tagQuadAnim& quad : lists_[current_])
        length = std::max(length, quad.GetLength());
    return length;
}

}  // namespace ga::anim
