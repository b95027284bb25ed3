/*
 * Keeps the settings that all drawing shares: the design resolution, the purge times, the
 * brightness of the interface and the direction of the screen's y axis. Init() empties the
 * textures and reads the configuration, from which the design size that best suits the window is
 * chosen. That size is then stored, and GetDesignWidth() and GetDesignHeight() return it until the
 * next loading. The view must be there before Init(), as the window's size comes from it. The
 * clearing functions leave GL's clear values as they found them.
 */
#include "ga/graphics/graphics.h"

#include <GLES2/gl2.h>
#include <tinyxml2.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "ga/graphics/quad_merge.h"
#include "ga/graphics/texture.h"
#include "ga/resource/resource.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "platform/gl/view.h"

namespace ga::graphics {

namespace {

constexpr DesignResolution kUsualResolution = {960, 640};

// Indexed by MULTI_STREAM_TYPE, so the order has to follow that enumeration.
constexpr std::array<const char*, kStreamTypes> kProgramKeys = {
    "ShaderPosition_uColor",
    "ShaderPositionColor",
    "ShaderPositionTextureColor",
    "Shader_PositionTextureColor_Scale",
    "ShaderPositionTextureColorAlphaTest",
    "ShaderPositionTextureA8Color",
    "ShaderPositionTextureColor_Gray",
};

uint32_t g_purgeUI = 10000;
uint32_t g_purgeModels = 60000;

std::vector<DesignResolution> g_resolutions;
DesignResolution g_fallback = kUsualResolution;
DesignResolution g_current;
bool g_exactMatch = false;

E_SCREENCOORD_MODE g_coordinates = kYUpward;
float g_uiBright = 1;

void readConfiguration(const tinyxml2::XMLElement& root)
{
    // A missing attribute leaves the variable as it is, so the previous value stays in force.
    root.QueryUnsignedAttribute("purgeui_timeElapse", &g_purgeUI);
    root.QueryUnsignedAttribute("purgemodel_timeElapse", &g_purgeModels);

    const auto* ui = root.FirstChildElement("UI");
    if (!ui)
        return;
    // GetDesignResolutionSize() leaves its last choice in here, so a new configuration has to
    // start again from the usual size.
    g_fallback = kUsualResolution;
    const auto* sizes = ui->FirstChildElement("DesignResolutionSize");
    if (!sizes)
        return;
    for (const auto* size = sizes->FirstChildElement(); size; size = size->NextSiblingElement())
        g_resolutions.push_back({size->IntAttribute("w"), size->IntAttribute("h")});
}

float shapeOf(DesignResolution size)
{
    return static_cast<float>(size.width) / static_cast<float>(size.height);
}

void clear(GLbitfield buffers)
{
    if (!platform::gl::isUnseen())
        glClear(buffers);
}

}  // namespace

void Init(const char* configFile)
{
    DeleteAllTextures();
    LoadDesignResolutionSet(configFile);
}

void LoadDesignResolutionSet(const char* configFile)
{
    g_resolutions.clear();
    tinyxml2::XMLDocument document;
    if (resource::OpenXMLDocument(configFile, &document) && document.RootElement())
        readConfiguration(*document.RootElement());
    // Copied, because the pointer leads into g_resolutions or to g_fallback, and both change
    // later.
    g_current = *GetDesignResolutionSize();
}

void Destroy()
{
    // The stored design size outlasts this and can still be asked for.
    DeleteAllTextures();
    g_resolutions.clear();
}

int GetDesignWidth()
{
    return g_current.width;
}

int GetDesignHeight()
{
    return g_current.height;
}

// An exact match wins; otherwise the entry whose width to height ratio is nearest, the first of
// equals. A window of 1920 by 1080 has 1.78, so of 960 by 640 (1.5) and 1280 by 720 (1.78) it gets
// the latter. Without entries the fallback stays. Each call also renews what
// IsFindDesignResolutionSize() reports, and the result points to data that a later call or loading
// may change.
const DesignResolution* GetDesignResolutionSize()
{
    const DesignResolution window = {GetWindowWidth(), GetWindowHeight()};
    const auto exact = std::find(g_resolutions.begin(), g_resolutions.end(), window);
    g_exactMatch = exact != g_resolutions.end();
    if (g_exactMatch)
        return &*exact;

    float best = 99999;
    for (const DesignResolution& size : g_resolutions) {
        const float difference = std::abs(shapeOf(size) - shapeOf(window));
        if (!(difference < best))  // nor when it is no number, for an entry without a size
            continue;
        best = difference;
        g_fallback = size;
    }
    return &g_fallback;
}

const std::vector<DesignResolution>& GetAllDesignResolutionSet()
{
    return g_resolutions;
}

bool IsFindDesignResolutionSize()
{
    return g_exactMatch;
}

int GetWindowWidth()
{
    return static_cast<int>(platform::gl::view().frameSize().width);
}

int GetWindowHeight()
{
    return static_cast<int>(platform::gl::view().frameSize().height);
}

uint32_t GetPurgeUITimeElapse()
{
    return g_purgeUI;
}

uint32_t GetPurgeModelTimeElapse()
{
    return g_purgeModels;
}

platform::gl::Program* GetShaderProgramByMST(MULTI_STREAM_TYPE type)
{
    // The check keeps a type beyond the table from reading past its end; the caller gets null
    // instead.
    return type < kStreamTypes ? platform::gl::program(kProgramKeys[type]) : nullptr;
}

void SetCurrentUIBrightAdd(float value)
{
    // Stored as a factor: 0 gives the normal 1, and 0.2 gives 1.2.
    g_uiBright = 1 + value;
}

float GetCurrentUIBright()
{
    return g_uiBright;
}

E_SCREENCOORD_MODE Get2DScreenCoordinatesMode()
{
    return g_coordinates;
}

void Set2DScreenCoordinatesMode(E_SCREENCOORD_MODE mode)
{
    g_coordinates = mode;
}

void ClearColor(float red, float green, float blue, float alpha)
{
    // Quads still waiting belong before the clearing; sent later, they would appear on top of the
    // cleared screen.
    FlushQuads();
    GLfloat before[4];
    glGetFloatv(GL_COLOR_CLEAR_VALUE, before);
    glClearColor(red, green, blue, alpha);
    clear(GL_COLOR_BUFFER_BIT);
    // The clear colour is GL state that others may rely on, so it is put back, even when clear()
    // did nothing because the view is unseen.
    glClearColor(before[0], before[1], before[2], before[3]);
}

void ClearDepth(float depth)
{
    FlushQuads();
    platform::gl::clearDepth(depth);
}

void ClearStencil(int value)
{
    // Waiting quads have to meet the stencil as it was when they were asked for, so they go out
    // first.
    FlushQuads();
    GLint before;
    glGetIntegerv(GL_STENCIL_CLEAR_VALUE, &before);
    glClearStencil(value);
    clear(GL_STENCIL_BUFFER_BIT);
    glClearStencil(before);
}

}  // namespace ga::graphics
