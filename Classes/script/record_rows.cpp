// Rectangles, points, vectors and touch events.
#include "Classes/script/binding.h"
#include "ga/input/input.h"
#include "ga/math/km.h"
#include "ga/types.h"

using namespace lua;
using ga::input::tagTouchesEvent;

namespace {

// Scripts give left, top, right, bottom, but the initialiser must follow the order in which RECTF
// declares its fields. So new(10, 20, 110, 70) gives left 10, right 110, top 20 and bottom 70.
RECTF makeRect(float left, float top, float right, float bottom)
{
    return {.left = left, .right = right, .top = top, .bottom = bottom};
}

// Edges that touch count.
bool intersect(const RECTF& a, const RECTF& b)
{
    // Names the four ways two rectangles can lie apart and negates them. It needs left <= right
    // and top <= bottom. Spans 0 to 10 and 10 to 20 meet, since 10 < 10 is false.
    return !(a.left > b.right || a.right < b.left || a.bottom < b.top || a.top > b.bottom);
}

// Goes through makeRect because filling the fields in script order would swap top and right.
constexpr Row kRect[] = {
    {"new", staticCall<makeRect>}, {"left", field<&RECTF::left>},     {"right", field<&RECTF::right>},
    {"top", field<&RECTF::top>},   {"bottom", field<&RECTF::bottom>},
};

constexpr Row kPoint[] = {
    {"new", constructor<POINTF, float, float>},
    {"x", field<&POINTF::x>},
    {"y", field<&POINTF::y>},
};

constexpr Row kVec2[] = {
    {"new", constructor<kmVec2, float, float>},
    {"x", field<&kmVec2::x>},
    {"y", field<&kmVec2::y>},
};

constexpr Row kVec3[] = {
    {"new", constructor<kmVec3, float, float, float>},
    {"x", field<&kmVec3::x>},
    {"y", field<&kmVec3::y>},
    {"z", field<&kmVec3::z>},
};

constexpr Row kTouchesEvent[] = {
    {"new", constructor<tagTouchesEvent>},
    {"eTouchEventType", field<&tagTouchesEvent::eTouchEventType>},
};

constexpr Row kGlobals[] = {
    {"PtInRectF", call<[](const RECTF& rect, POINTF point) { return PtInRectF(&rect, point); }>},
    {"CheckRectIntersection", call<intersect>},
};

}  // namespace

void bindRecords(Package& package)
{
    // An alias shares its kType entry with the type it stands for, so this name holds for both.
    kType<POINTF>->name = "POINTF";  // only another name in C++
    package.addClass<RECTF>("RECTF", kRect);
    package.addClass<POINTF>("POINTF", kPoint);
    package.addClass<kmVec2>("kmVec2", kVec2);
    package.addClass<kmVec3>("kmVec3", kVec3);
    package.addClass<tagTouchesEvent>("ga.input.tagTouchesEvent", kTouchesEvent);
    package.addGlobals(kGlobals);
}
