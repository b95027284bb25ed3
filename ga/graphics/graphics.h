// Drawing as a whole: its start, the design resolution that every layout is made for, and the shader
// programs.
//
// All 2D drawing is in design units, origin at the lower left corner, y upward. In a RECTF on the screen
// `top` is therefore the lower edge. Rectangles of a texture are in its pixels, y downward from the top row.
#pragma once

#include <cstdint>
#include <vector>

namespace platform::gl {
class Program;
}

namespace ga::graphics {

// What a vertex carries and which program draws it.
enum MULTI_STREAM_TYPE : unsigned {
    kStreamUniformColour,     // position; one colour for all
    kStreamColour,            // position, colour
    kStreamTexture,           // position, colour, texture coordinate; so are all that follow
    kStreamTextureScale,      // the result times the uniform "f_colorScale"
    kStreamTextureAlphaTest,  // nothing where the resulting alpha is 0.6 or less
    kStreamGlyph,             // only the texture's alpha counts
    kStreamTextureGray,
    kStreamTypes
};

enum E_SCREENCOORD_MODE { kYDownward, kYUpward };

struct DesignResolution {
    int width = 0;
    int height = 0;
    bool operator==(const DesignResolution&) const = default;
};

// Once before the first frame, with the engine's configuration file.
void Init(const char* configFile);
// Reads the file again and chooses the design resolution anew.
void LoadDesignResolutionSet(const char* configFile);
// Frees every texture, while the GL surface still stands.
void Destroy();

// The design resolution in use.
int GetDesignWidth();
int GetDesignHeight();
// Chooses the resolution for the window as it is now: the entry of its size, else the first of the nearest
// shape.
const DesignResolution* GetDesignResolutionSize();
const std::vector<DesignResolution>& GetAllDesignResolutionSet();
// Whether the last choice has exactly the window's size.
bool IsFindDesignResolutionSize();

// The window in pixels.
int GetWindowWidth();
int GetWindowHeight();

// Milliseconds after which textures of the UI, or models, that nobody draws are dropped.
uint32_t GetPurgeUITimeElapse();
uint32_t GetPurgeModelTimeElapse();

// Null for an unknown type.
platform::gl::Program* GetShaderProgramByMST(MULTI_STREAM_TYPE type);

// Textured quads are drawn at 1 + value of their brightness from now on: -0.6 dims what lies behind a pop-up.
void SetCurrentUIBrightAdd(float value);
float GetCurrentUIBright();

E_SCREENCOORD_MODE Get2DScreenCoordinatesMode();
void Set2DScreenCoordinatesMode(E_SCREENCOORD_MODE mode);
// Textures carry straight alpha.
constexpr bool IsOpenPremultipLiedAlpha()
{
    return false;
}

// Clear one buffer and leave the clear value as it was.
void ClearColor(float red, float green, float blue, float alpha);
void ClearDepth(float depth);
void ClearStencil(int value);

// OpenGL ES knows no wireframe mode: the key for it stays without effect.
inline void EnableWireFrame(bool /*enable*/) {}

}  // namespace ga::graphics
