// What the scripts of screens draw with. Where a row takes an int, the fraction is lost on purpose.
#include "Classes/kit/rects.h"
#include "Classes/script/binding.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/ui/dialog.h"
#include "ga/ui/icons.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/particle_system.h"
#include "ga/ui/type_font.h"

using namespace lua;
using namespace ga::graphics;
using namespace ga::ui;

namespace {

using Colour = unsigned;
using Id = unsigned;  // of a texture or an icon
using Text = const char*;

// The one of several functions that takes such arguments.
template <class... P>
void renderText(TypeFont& font, P... arguments)
{
    // The types written out in a kFont row fix P, and they alone decide which RenderText overload
    // this line reaches. Changing an int to a float in a row can switch the overload without any
    // message.
    font.RenderText(arguments...);
}

// RenderTexture is overloaded, so its bare name gives call<> no single address. With the types
// spelled out, this template is one function per row, and a row whose types fit no overload does
// not compile.
template <class... P>
void texture(P... arguments)
{
    RenderTexture(arguments...);
}

template <class... P>
void rotation(P... arguments)
{
    RenderTextureRotation(arguments...);
}

// Takes the rect by value because RenderSolidQuad wants a pointer: the address stays good until
// this call returns. The kGraphics rows use it with one colour or with four.
template <class... Colours>
void solidQuad(RECTF rect, Colours... colours)
{
    RenderSolidQuad(&rect, colours...);
}

// A script has single vectors only: one is a point, and no line.
void points(const kmVec3& point, int count, Colour colour, float size)
{
    // The count passed on is 1 and not the script's, since there is one vector behind the pointer
    // and a larger count would read past it. A count of 5 draws one point, and 0 or -3 draws none.
    if (count > 0)
        RenderPointArray(&point, 1, colour, size);
}

// Rows may share a name as long as their parameter types differ, as the eight RenderTexture rows
// do. The first RenderTextureRotation row takes an int after the texture, so 22.5 loses its half
// there, while the other three take a float and keep it.
constexpr Row kGraphics[] = {
    {"GetWindowWidth", call<GetWindowWidth>},
    {"GetWindowHeight", call<GetWindowHeight>},
    {"GetDesignWidth", call<GetDesignWidth>},
    {"GetDesignHeight", call<GetDesignHeight>},
    {"IsFindDesignResolutionSize", call<IsFindDesignResolutionSize>},
    {"SetSampleTextureByEdge", call<SetSampleTextureByEdge>},
    {"RenderTexture", call<&texture<float, float, Colour, Id, bool>>, {false}},
    {"RenderTexture", call<&texture<float, float, float, float, Colour, Id, bool>>, {false}},
    {"RenderTexture", call<&texture<float, float, float, float, Colour, Id, RECTF, bool>>, {false}},
    {"RenderTexture", call<&texture<float, float, Colour, Id, RECTF, bool>>, {false}},
    {"RenderTexture", call<&texture<float, float, Colour, Id, bool, bool, bool>>, {false}},
    {"RenderTexture", call<&texture<float, float, float, float, Colour, Id, bool, bool, bool>>, {false}},
    {"RenderTexture",
     call<&texture<float, float, float, float, Colour, Id, RECTF, bool, bool, bool>>,
     {false}},
    {"RenderTexture", call<&texture<float, float, Colour, Id, RECTF, bool, bool, bool>>, {false}},
    {"RenderTextureRotation", call<&rotation<float, float, Colour, Id, int, bool>>, {false}},
    {"RenderTextureRotation", call<&rotation<float, float, float, float, Colour, Id, float, bool>>, {false}},
    {"RenderTextureRotation",
     call<&rotation<float, float, float, float, Colour, Id, RECTF, float, bool>>,
     {false}},
    {"RenderTextureRotation", call<&rotation<float, float, Colour, Id, RECTF, float, bool>>, {false}},
    {"RenderLine",
     call<[](kmVec3 from, kmVec3 to, Colour colour, bool depth) { RenderLine(&from, &to, colour, depth); }>,
     {true}},
    {"RenderLine", call<[](kmVec2 from, kmVec2 to, Colour colour) { RenderLine(&from, &to, colour); }>},
    {"RenderLineArray", nothing<const kmVec3*, int, Colour>},
    {"RenderPointArray", call<points>},
    {"RenderWireQuad", call<RenderWireQuad>},
    {"RenderSolidQuad",
     call<[](float x, float y, float w, float h, Colour colour) { RenderSolidQuad(x, y, w, h, colour); }>},
    {"RenderSolidQuad", call<&solidQuad<Colour>>},
    {"RenderSolidQuad", call<&solidQuad<Colour, Colour, Colour, Colour>>},
};

int widthOfText(const TypeFont& font, Text text)
{
    return ga::math::saturate<int>(font.GetWidthFromString(text));
}

// A script has a single code only.
int widthOfCodes(const TypeFont& font, unsigned short& code, int count)
{
    // unsigned short and char16_t are distinct types even at the same size, so the view below
    // cannot point at the script's code directly. The copy gives it a char16_t to point at.
    const char16_t text = code;
    // The comparison serves as the length, 1 or 0. A count of 4 still measures one code, because a
    // longer view would run past text, and a count of 0 or -1 measures an empty view.
    return ga::math::saturate<int>(font.GetWidthFromString(std::u16string_view(&text, count > 0)));
}

void outlinedText(TypeFont& font, int x, int y, Text text, Colour colour, Colour outline, int width,
                  float scale)
{
    // The outline width is an int for scripts but a float for the font, so a width of 2.7 has
    // already lost its fraction before the cast.
    font.RenderText(x, y, text, colour, outline, static_cast<float>(width), scale);
}

// The braces at the end of a row hold values for its last parameters. {1, 1} belongs to the width
// and scale of outlinedText, and {0, 1, 1} to the last colour, the int and the float of the long
// RECTF row. Adding a parameter at the end of a function therefore means revising its braces too.
constexpr Row kFont[] = {
    {"BeginRenderText", call<&TypeFont::BeginRenderText>},
    {"RenderText", call<&renderText<int, int, Text, Colour, Colour, Colour, Colour, float>>, {1}},
    {"RenderText", call<&renderText<int, int, Text, Colour, float>>, {1}},
    {"RenderText", call<outlinedText>, {1, 1}},
    {"RenderText",
     call<&renderText<RECTF, Text, Colour, Colour, Colour, Colour, Colour, int, float>>,
     {0, 1, 1}},
    {"RenderText", call<&renderText<RECTF, Text, Colour, Colour, int, float>>, {1, 1}},
    {"RenderText", call<&renderText<RECTF, Text, Colour, float>>, {1}},
    {"RenderText", call<&renderText<int, int, Text, RECTF, Colour>>},
    {"EndRenderText", call<pick<>(&TypeFont::EndRenderText)>},
    {"GetFontSize", call<&TypeFont::GetFontSize>},
    {"GetWidthFromString", call<widthOfText>},
    {"GetWidthFromU16Array", call<widthOfCodes>},
};

// GetIconRect fills a rect through a pointer. The lambda takes a reference instead, so the address
// passed on is that of the caller's rect and not of a local copy.
constexpr Row kImageSet[] = {
    {"GetIconRect",
     call<[](const ImageSet& images, uint16_t id, RECTF& rect) { images.GetIconRect(id, &rect); }>},
};

constexpr Row kParticles[] = {
    {"isActive", call<&ParticleSystem::isActive>},
    {"create", staticCall<&ParticleSystem::create>},
};

constexpr Row kParticleQuads[] = {
    {"create", staticCall<&ParticleSystemQuad::create>},
    {"draw", call<&ParticleSystemQuad::draw>},
};

using Sequence = Manager::tagSequecenAnim;

// loops is signed in C++ but unsigned for scripts, and the two casts undo each other. A loops of
// -1 reads as 4294967295, and writing 4294967295 back gives -1 again.
constexpr Row kSequence[] = {
    {"new", constructor<Sequence>},
    {"dwAnimID", field<&Sequence::index>},
    {"dwCurTime", field<&Sequence::elapsed>},
    {"dwTimes", property<[](const Sequence& anim) { return static_cast<unsigned>(anim.loops); },
                         [](Sequence& anim, unsigned loops) { anim.loops = static_cast<int>(loops); }>},
};

// Icons wait for DrawIconEnd, which alone draws them. Another DrawIconBegin drops them.
unsigned g_imageSet = 0;
// Each entry is a complete draw call with its own copies of place, look and number, so nothing a
// script changes after DrawIcon reaches an icon already kept. The image set is the exception: it
// stays in g_imageSet.
std::vector<std::function<void()>> g_icons;

void keep(std::function<void()> icon)
{
    // Once kMaxQuads icons are waiting, later ones are dropped without notice, so the icons added
    // first are the ones that get drawn.
    if (g_icons.size() < kMaxQuads)
        g_icons.push_back(std::move(icon));
}

void beginIcons(Manager&, unsigned imageSet)
{
    g_imageSet = imageSet;
    // The old icons have to go along with the old set number. They read g_imageSet only when
    // drawn, so any left here would be drawn from the new set.
    g_icons.clear();
}

void endIcons(Manager&)
{
    // The exchange empties g_icons before the first icon is drawn, and the loop runs over the list
    // it returned. A second DrawIconEnd without new icons therefore draws nothing, and the loop
    // does not depend on g_icons staying unchanged.
    for (const auto& draw : std::exchange(g_icons, {}))
        draw();
}

void add(Id id, const IconLook& look, int x, int y, float scale = 1)
{
    const POINTF corner{static_cast<float>(x), static_cast<float>(y)};
    // The lambda copies corner, id, look and scale, although look came in as a reference.
    // g_imageSet is a global and is not captured, so its value is the one current at DrawIconEnd.
    keep([=] { DrawIcon(corner, g_imageSet, id, look, scale); });
}

// Takes look by value, unlike its neighbours, so that it can set the part on its own copy. Passing
// the scale on then selects the overload with a corner and a scale.
void add(Id id, IconLook look, int x, int y, RECTF part, float scale)
{
    look.part = part;
    add(id, look, x, y, scale);
}

void add(Id id, const IconLook& look, RECTF rect)
{
    // The rect is copied into the lambda, and Whole runs on that copy only when the icon is drawn.
    keep([=] { DrawIcon(Whole(rect), g_imageSet, id, look); });
}

// Four ints as a place end up in the RECTF overload, so the AtArea and InRect rows share one way
// of drawing. InPart also hands over four values, but its third is a RECTF, which keeps the two
// overloads apart.
void add(Id id, const IconLook& look, int x, int y, int w, int h)
{
    add(id, look,
        RectAt(static_cast<float>(x), static_cast<float>(y), static_cast<float>(w), static_cast<float>(h)));
}

// The icon calls: where, its colour and number, and what their names add.
template <class... Place>
struct IconCall {
    // Place comes from the class, not from the call, which is why more parameters can follow the
    // pack. AtArea::plain thus takes a Manager, four ints, a colour and an id, and the types in
    // Place choose the add overload. The Manager is only the object the script calls on.
    static void plain(Manager&, Place... place, Colour colour, Id id)
    {
        add(id, {.colour = colour}, place...);
    }
    static void gray(Manager&, Place... place, Colour colour, Id id, bool isGray)
    {
        add(id, {.colour = colour, .gray = isGray}, place...);
    }
    static void flip(Manager& ui, Place... place, Colour colour, Id id, bool flipX, bool flipY)
    {
        // The forms without gray pass false to their gray twin, so a change to how a flipped icon
        // looks is made in flipGray alone. Rotation and tile work the same way.
        flipGray(ui, place..., colour, id, flipX, flipY, false);
    }
    static void flipGray(Manager&, Place... place, Colour colour, Id id, bool flipX, bool flipY, bool isGray)
    {
        add(id, {.colour = colour, .gray = isGray, .flipX = flipX, .flipY = flipY}, place...);
    }
    static void rotation(Manager& ui, Place... place, Colour colour, Id id, int angle)
    {
        rotationGray(ui, place..., colour, id, angle, false);
    }
    static void rotationGray(Manager&, Place... place, Colour colour, Id id, int angle, bool isGray)
    {
        // The angle arrives as an int and becomes a float only for the look, so scripts can turn
        // an icon in whole steps only.
        add(id, {.colour = colour, .gray = isGray, .angle = static_cast<float>(angle)}, place...);
    }
    static void tile(Manager& ui, Place... place, Colour colour, Id id)
    {
        tileGray(ui, place..., colour, id, false);
    }
    static void tileGray(Manager&, Place... place, Colour colour, Id id, bool isGray)
    {
        add(id, {.colour = colour, .gray = isGray, .tile = true}, place...);
    }
};
using AtPoint = IconCall<int, int>;
using AtArea = IconCall<int, int, int, int>;
using Scaled = IconCall<int, int, float>;
using InPart = IconCall<int, int, RECTF, float>;
using InRect = IconCall<RECTF>;

void sequence(Manager& ui, int x, int y, Sequence& anim, Colour colour, float scale)
{
    ui.DrawSequenceAnim(x, y, anim, colour, scale);
}

// The rows list just the places offered for each kind: tile takes an area only, flip and rotation
// a point or an area, plain and gray all five. A script's new and delete leave the manager as it
// is, since new returns the existing instance. DrawSequenceAnim has 0xFFFFFFFF as its spare colour
// and 1 as its spare scale.
constexpr Row kManager[] = {
    // There is only the one.
    {"GetInstance", staticCall<&Manager::GetInstance>},
    {"new", staticCall<&Manager::GetInstance>},
    {"delete", nothing<Manager&>},
    {"GetPopUpDialog", call<&Manager::GetPopUpDialog>},
    {"GetHoverDialog", call<&Manager::GetHoverDialog>},
    {"GetImageSet", call<&Manager::GetImageSet>},
    {"GetTypeFont", call<&Manager::GetTypeFont>},
    {"IsImeEnable", call<&Manager::IsImeEnable>},
    {"IsEditMode", call<&Manager::IsEditMode>},
    {"EditMode", call<&Manager::EditMode>},
    {"DrawIconBegin", call<beginIcons>},
    {"DrawIcon", call<&AtPoint::plain>},
    {"DrawIcon", call<&AtArea::plain>},
    {"DrawIcon", call<&Scaled::plain>},
    {"DrawIcon", call<&InPart::plain>},
    {"DrawIcon", call<&InRect::plain>},
    {"DrawIconFlip", call<&AtArea::flip>},
    {"DrawIconFlip", call<&AtPoint::flip>},
    {"DrawIconRotation", call<&AtPoint::rotation>},
    {"DrawIconRotation", call<&AtArea::rotation>},
    {"DrawIconTile", call<&AtArea::tile>},
    {"DrawIconGray", call<&AtPoint::gray>},
    {"DrawIconGray", call<&AtArea::gray>},
    {"DrawIconGray", call<&Scaled::gray>},
    {"DrawIconGray", call<&InPart::gray>},
    {"DrawIconGray", call<&InRect::gray>},
    {"DrawIconFlipGray", call<&AtArea::flipGray>},
    {"DrawIconFlipGray", call<&AtPoint::flipGray>},
    {"DrawIconRotationGray", call<&AtPoint::rotationGray>},
    {"DrawIconRotationGray", call<&AtArea::rotationGray>},
    {"DrawIconTileGray", call<&AtArea::tileGray>},
    {"DrawIconEnd", call<endIcons>},
    {"DrawSequenceAnim", call<sequence>, {0xFFFFFFFF, 1}},
};

}  // namespace

// The drawing functions go into a module, the rest into classes. ParticleSystemQuad names
// ParticleSystem as its base and is added after it, and the sequence sits under the name of
// Manager. The spelling tagSequecenAnim is part of what scripts write, so correcting it would
// break them.
void bindDrawing(Package& package)
{
    package.addModule("ga.graphics", kGraphics);
    package.addClass<TypeFont>("ga.ui.TypeFont", kFont);
    package.addClass<ImageSet>("ga.ui.ImageSet", kImageSet);
    package.addClass<ParticleSystem>("ga.ui.ParticleSystem", kParticles);
    package.addClass<ParticleSystemQuad, ParticleSystem>("ga.ui.ParticleSystemQuad", kParticleQuads);
    package.addClass<Manager>("ga.ui.Manager", kManager);
    package.addClass<Sequence>("ga.ui.Manager.tagSequecenAnim", kSequence);
}
