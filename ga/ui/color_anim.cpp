/*
 * Reads keys, each a time with its values, from the text of an XML root element and blends the two
 * keys around a given time. Create fills the list; Calculate searches it as a loop and leaves the
 * current values alone when there are no keys.
 */
#include "ga/ui/color_anim.h"

#include <tinyxml2.h>

#include <string_view>

#include "ga/anim/keyframes.h"
#include "ga/console/console.h"
#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"

namespace ga::ui {
namespace {

// Null, with a line in the log, when the file can't be read.
const tinyxml2::XMLElement* open(const char* file, tinyxml2::XMLDocument& document)
{
    if (resource::OpenXMLDocument(file, &document) && document.RootElement())
        return document.RootElement();
    console::OutputEx(12, "animation [%s]: can't be read\n", file);
    return nullptr;
}

}  // namespace

bool ColorAnim::Create(const char* file)
{
    tinyxml2::XMLDocument document;
    const tinyxml2::XMLElement* root = open(file, document);
    if (!root)
        return false;
    Key key;
    const char* text = root->GetText();
    // Ends at the first incomplete key: a time without a colour is not added.
    while ((text = resource::Scanf(text, &key.time, &key.color)))
        keys_.push_back(key);
    return true;
}

unsigned ColorAnim::Calculate(unsigned time)
{
    const auto [from, to, progress] = anim::FindKeysInLoop(keys_, time);
    if (!from)
        return color;
    const auto step = static_cast<unsigned>(progress * 255);
    color = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const unsigned a = from->color >> shift & 0xFF, b = to->color >> shift & 0xFF;
        // From 200 to 100 at step 127 this gives 38300 >> 8 = 149. A falling channel makes b - a
        // wrap, but the sum comes out right again. The result is at most 254, so it can't spill
        // into the next channel.
        color |= (step * (b - a) + a * 255) >> 8 << shift;
    }
    return color;
}

bool UVAnim::Create(const char* file)
{
    tinyxml2::XMLDocument document;
    const tinyxml2::XMLElement* root = open(file, document);
    if (!root)
        return false;
    interpolation_ = Attr(root, "interpolation") != std::string_view("false");
    Key key;
    const char* text = root->GetText();
    // A key is five numbers: time, scale x and y, offset x and y.
    while (
        (text = resource::Scanf(text, &key.time, &key.scale.x, &key.scale.y, &key.offset.x, &key.offset.y)))
        keys_.push_back(key);
    return true;
}

void UVAnim::Calculate(unsigned time)
{
    const auto [from, to, progress] = anim::FindKeysInLoop(keys_, time);
    if (!from)
        return;
    // Without interpolation the values of a key hold until the next one.
    const float share = interpolation_ ? progress : 0;
    KmVec2Lerp(&offset, &from->offset, &to->offset, share);
    KmVec2Lerp(&scale, &from->scale, &to->scale, share);
}

}  // namespace ga::ui
