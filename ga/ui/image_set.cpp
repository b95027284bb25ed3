/*
 * Reads the names and rectangles of a picture's small images from XML and answers lookups by name,
 * icon number or index. An image's index is its position in the list that Create fills in file
 * order, and the name and icon tables store that index. The texture goes its own way: it is loaded
 * on demand from the file name that Create kept, and dropping it leaves the tables and indexes as
 * they are. Destroy ends both, and with them the spans that QueryIndexes gave out.
 */
#include "ga/ui/image_set.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cstdlib>

#include "ga/console/console.h"
#include "ga/graphics/texture.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"
#include "ga/ui/lifetime.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {

namespace {

// Low enough for each index to fit in uint16_t.
constexpr size_t kMaxImages = 65531;
// Sizes are stored as int16_t.
constexpr int kLongestSide = INT16_MAX;
constexpr unsigned kRetryDelay = 1000;  // ms
constexpr unsigned kLogErrors = 12, kLogPurge = 14;

std::string keyOf(std::string_view group, std::string_view name)
{
    std::string key;
    key.reserve(group.size() + 1 + name.size());
    key.append(group).append("/").append(name);
    return resource::strToLower(key);
}

// Icons are named with four digits. Out of range for any other name.
unsigned iconNumber(std::string_view name)
{
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    if (name.size() != 4 || !std::ranges::all_of(name, isDigit))
        return ImageSet::kIcons;
    // "0042" gives 42. "1500" gives 1500, which is not below kIcons, so addImage doesn't take it
    // for an icon.
    return static_cast<unsigned>(std::atoi(std::string(name).c_str()));
}

}  // namespace

ImageSet::~ImageSet()
{
    g_onDestroyed(this);
    Destroy();
}

bool ImageSet::Create(const char* path)
{
    static unsigned sets = 0;
    Destroy();
    // Taken before the file is read, so the serial changes even when loading fails.
    serial_ = ++sets;
    tinyxml2::XMLDocument document;
    if (!resource::OpenXMLDocument(path, &document) || !document.RootElement())
        return false;
    file_ = Attr(document.RootElement(), "imagefile");
    int broken = 0;
    for (auto* group = document.RootElement()->FirstChildElement(); group;
         group = group->NextSiblingElement()) {
        groups_.insert(group->Name());
        for (auto* image = group->FirstChildElement("Image"); image; image = image->NextSiblingElement())
            broken += !addImage(group->Name(), *image);
    }
    if (broken > 0)
        console::OutputEx(kLogErrors, "image set [%s]: %d images left out or without a size\n", path, broken);
    return true;
}

// False when there is nothing of it to draw.
bool ImageSet::addImage(std::string_view group, const tinyxml2::XMLElement& element)
{
    if (images_.size() == kMaxImages)
        return false;
    const auto index = static_cast<uint16_t>(images_.size());
    const std::string_view name = Attr(&element, "name");
    // When a name comes twice in a group, in whatever case, it means the later image; the earlier
    // one can still be reached by its index.
    indexes_[keyOf(group, name)] = index;
    if (const unsigned icon = iconNumber(name); icon < kIcons && resource::CompareStrNoCase(group, "Icon"))
        icons_[icon] = index;

    const int width = IntAttr(&element, "width"), height = IntAttr(&element, "height");
    const bool sound = std::min(width, height) >= 0 && std::max(width, height) <= kLongestSide;
    // An image with a bad size is stored as 0 by 0 and not skipped, because its index is already
    // in the tables and would otherwise point at the next image.
    images_.push_back({static_cast<int16_t>(IntAttr(&element, "xpos")),
                       static_cast<int16_t>(IntAttr(&element, "ypos")),
                       static_cast<int16_t>(sound ? width : 0), static_cast<int16_t>(sound ? height : 0)});
    return sound;
}

void ImageSet::Destroy()
{
    graphics::SafeDeleteTexture(texture_);
    file_.clear();
    images_.clear();
    groups_.clear();
    indexes_.clear();
    resolved_.clear();
    icons_ = {};
}

bool ImageSet::Validate(std::string_view group) const
{
    return groups_.contains(group);
}

bool ImageSet::Validate(std::string_view group, std::string_view name) const
{
    return indexes_.contains(keyOf(group, name));
}

uint16_t ImageSet::QueryIndex(std::string_view group, std::string_view name) const
{
    const auto found = indexes_.find(keyOf(group, name));
    if (found != indexes_.end())
        return found->second;
    // An empty group gives 0 without a line in the log.
    if (!group.empty())
        console::Output("ImageSet::QueryIndex(%s/%s) Name doesn't exist.\n", std::string(group).c_str(),
                        std::string(name).c_str());
    return 0;
}

std::span<const uint16_t> ImageSet::QueryIndexes(std::string_view group, std::span<const char* const> names)
{
    // A table is known by its address and length, not by its contents, so it must be a lasting
    // array whose names don't change.
    auto& byGroup = resolved_[{names.data(), names.size()}];
    if (const auto known = byGroup.find(group); known != byGroup.end())
        return known->second;
    std::vector<uint16_t> indexes;
    for (const char* name : names)
        indexes.push_back(QueryIndex(group, name));
    // Entries of a std::map stay where they are when others are added, so spans given out earlier
    // remain good until Destroy clears resolved_.
    return byGroup.emplace(group, std::move(indexes)).first->second;
}

void ImageSet::GetRect(unsigned index, RECTF* rect) const
{
    if (index >= images_.size())
        return;
    // Right and bottom lie just past the image: x 10 and width 32 give left 10 and right 42.
    const auto& [x, y, width, height] = images_[index];
    *rect = {static_cast<float>(x), static_cast<float>(x + width), static_cast<float>(y),
             static_cast<float>(y + height)};
}

unsigned ImageSet::GetImageTexture()
{
    if (texture_ || file_.empty())
        return texture_;
    const unsigned now = time::GetCurTime();
    // The wait applies only after a failure; a texture that was merely deleted is loaded again at
    // once. The unsigned difference also holds when the clock wraps around.
    if (failed_ && now - lastTry_ < kRetryDelay)
        return 0;
    lastTry_ = lastUse_ = now;
    texture_ = graphics::CreateTexture(file_.c_str(), false);
    const auto* texture = graphics::GetTexture(texture_);
    // Logs the first failure of a row only, or a missing picture would add a line with each new
    // try.
    if (!texture && !failed_)
        console::OutputEx(kLogErrors, "image set: can't load [%s]\n", file_.c_str());
    failed_ = !texture;
    textureWidth_ = texture ? texture->width() : 0;
    textureHeight_ = texture ? texture->height() : 0;
    return texture_;
}

void ImageSet::DeleteImageSetTexture()
{
    console::OutputEx(kLogPurge, "DeleteImageSetTexture[%s %u]\n", file_.c_str(), lastUse_);
    graphics::SafeDeleteTexture(texture_);
}

}  // namespace ga::ui
