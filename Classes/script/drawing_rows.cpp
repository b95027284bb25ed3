// What the scripts of screens draw with. Where a row takes an int, the fraction is lost on purpose.
#include "Classes/script/binding.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/ui/dialog.h"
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

// Each of these calls the one of several functions that takes such arguments.
#define OVERLOADS(name, Self, function)   \
    template <class... P>                 \
    void name(Self& self, P... arguments) \
    {                                     \
        self.function(arguments...);      \
    }
OVERLOADS(renderText, TypeFont, RenderText)
OVERLOADS(icon, Manager, DrawIcon)
OVERLOADS(iconGray, Manager, DrawIconGray)
OVERLOADS(iconFlip, Manager, DrawIconFlip)
OVERLOADS(iconFlipGray, Manager, DrawIconFlipGray)
OVERLOADS(iconRotation, Manager, DrawIconRotation)
OVERLOADS(iconRotationGray, Manager, DrawIconRotationGray)
OVERLOADS(iconTile, Manager, DrawIconTile)
OVERLOADS(iconTileGray, Manager, DrawIconTileGray)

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

template <class... Colours>
void solidQuad(RECTF rect, Colours... colours)
{
    RenderSolidQuad(&rect, colours...);
}

// A script has single vectors only: one is a point, and no line.
void points(const kmVec3& point, int count, Colour colour, float size)
{
    if (count > 0)
        RenderPointArray(&point, 1, colour, size);
}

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
    const char16_t text = code;
    return ga::math::saturate<int>(font.GetWidthFromString(std::u16string_view(&text, count > 0)));
}

void outlinedText(TypeFont& font, int x, int y, Text text, Colour colour, Colour outline, int width,
                  float scale)
{
    font.RenderText(x, y, text, colour, outline, static_cast<float>(width), scale);
}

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

constexpr Row kSequence[] = {
    {"new", constructor<Sequence>},
    {"dwAnimID", field<&Sequence::index>},
    {"dwCurTime", field<&Sequence::elapsed>},
    {"dwTimes", property<[](const Sequence& anim) { return static_cast<unsigned>(anim.loops); },
                         [](Sequence& anim, unsigned loops) { anim.loops = static_cast<int>(loops); }>},
};

void iconInRect(Manager& ui, RECTF rect, Colour colour, Id id)
{
    ui.DrawIcon(&rect, colour, id);
}

void grayIconInRect(Manager& ui, RECTF rect, Colour colour, Id id, bool isGray)
{
    ui.DrawIconGray(&rect, colour, id, isGray);
}

void sequence(Manager& ui, int x, int y, Sequence& anim, Colour colour, float scale)
{
    ui.DrawSequenceAnim(x, y, anim, colour, scale);
}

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
    {"DrawIconBegin", call<[](Manager& ui, unsigned imageSet) { ui.DrawIconBegin(imageSet); }>},
    {"DrawIcon", call<&icon<int, int, Colour, Id>>},
    {"DrawIcon", call<&icon<int, int, int, int, Colour, Id>>},
    {"DrawIcon", call<&icon<int, int, float, Colour, Id>>},
    {"DrawIcon", call<&icon<int, int, RECTF, float, Colour, Id>>},
    {"DrawIcon", call<iconInRect>},
    {"DrawIconFlip", call<&iconFlip<int, int, int, int, Colour, Id, bool, bool>>},
    {"DrawIconFlip", call<&iconFlip<int, int, Colour, Id, bool, bool>>},
    {"DrawIconRotation", call<&iconRotation<int, int, Colour, Id, int>>},
    {"DrawIconRotation", call<&iconRotation<int, int, int, int, Colour, Id, int>>},
    {"DrawIconTile", call<&iconTile<int, int, int, int, Colour, Id>>},
    {"DrawIconGray", call<&iconGray<int, int, Colour, Id, bool>>},
    {"DrawIconGray", call<&iconGray<int, int, int, int, Colour, Id, bool>>},
    {"DrawIconGray", call<&iconGray<int, int, float, Colour, Id, bool>>},
    {"DrawIconGray", call<&iconGray<int, int, RECTF, float, Colour, Id, bool>>},
    {"DrawIconGray", call<grayIconInRect>},
    {"DrawIconFlipGray", call<&iconFlipGray<int, int, int, int, Colour, Id, bool, bool, bool>>},
    {"DrawIconFlipGray", call<&iconFlipGray<int, int, Colour, Id, bool, bool, bool>>},
    {"DrawIconRotationGray", call<&iconRotationGray<int, int, Colour, Id, int, bool>>},
    {"DrawIconRotationGray", call<&iconRotationGray<int, int, int, int, Colour, Id, int, bool>>},
    {"DrawIconTileGray", call<&iconTileGray<int, int, int, int, Colour, Id, bool>>},
    {"DrawIconEnd", call<&Manager::DrawIconEnd>},
    {"DrawSequenceAnim", call<sequence>, {0xFFFFFFFF, 1}},
};

}  // namespace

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
