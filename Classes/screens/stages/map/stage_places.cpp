/*
 * Reads from an XML file where things lie on each chapter's picture, keeping what is laid out for
 * the current design size. LoadStagePlaces walks from screen to map to place, and each level drops
 * what doesn't fit before readPlace turns the rest into rectangles with picture numbers.
 */
#include "Classes/screens/stages/map/stage_places.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cmath>

#include "Classes/data/xml_list.h"
#include "Classes/kit/rects.h"
#include "ga/graphics/graphics.h"
#include "ga/resource/resource.h"
#include "ga/ui/xml_attr.h"

using ga::ui::FloatAttr;
using ga::ui::IntAttr;
using tinyxml2::XMLElement;

namespace {

constexpr int kFirstChapter = 1, kLastChapter = 9;
constexpr float kUsualSize = 20;

float sizeOf(const XMLElement* element, const char* attribute)
{
    // The fraction goes first, so 0.7 becomes 0 and then the usual 20, while 33.9 stays as 33.
    const float size = std::trunc(FloatAttr(element, attribute));
    return size > 0 ? size : kUsualSize;
}

StagePlace readPlace(const XMLElement* element)
{
    const float left = std::max(FloatAttr(element, "left"), 0.0f);
    const float top = std::max(FloatAttr(element, "top"), 0.0f);
    return {RectAt(left, top, sizeOf(element, "wide"), sizeOf(element, "high")),
            static_cast<unsigned>(IntAttr(element, "imagesetid")),
            static_cast<unsigned>(IntAttr(element, "iconid"))};
}

bool isForThisScreen(const XMLElement* screen)
{
    return IntAttr(screen, "wide") == ga::graphics::GetDesignWidth() &&
           IntAttr(screen, "high") == ga::graphics::GetDesignHeight();
}

}  // namespace

StagePlaces LoadStagePlaces(const char* file)
{
    StagePlaces places;
    tinyxml2::XMLDocument document;
    if (!ga::resource::OpenXMLDocument(file, &document) || !document.RootElement())
        return places;
    forEachChild(document.RootElement(), "screen", [&](const XMLElement* screen) {
        if (!isForThisScreen(screen))
            return;
        forEachChild(screen, "mapinformation", [&](const XMLElement* map) {
            const int chapter = IntAttr(map, "mapid");
            // A chapter out of range is skipped before places[chapter] could make an entry for it.
            if (chapter < kFirstChapter || chapter > kLastChapter)
                return;
            forEachChild(map, "rectanglesize", [&](const XMLElement* place) {
                // Places keep the order of the file; one with id 0 leaves no gap, so a position in
                // the vector needn't match an id.
                if (IntAttr(place, "id") != 0)
                    places[chapter].push_back(readPlace(place));
            });
        });
    });
    return places;
}
