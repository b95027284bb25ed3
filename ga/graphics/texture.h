// Textures by handle, the small number that screens keep in their members; 0 is no texture.
#pragma once

#include "platform/gl/texture.h"

namespace ga::graphics {

inline constexpr unsigned kMaxTextures = 5000;

// The texture of a picture file. A file that is loaded already gets one more user and keeps its handle.
// 0 when the file can't be read or no handle is free.
unsigned CreateTexture(const char* file, bool unused = false);
// Gives back the texture that the handle had, and loads the file into it. A failure is logged and leaves 0.
void SafeCreateTexture(unsigned& texture, const char* file);
// A blank texture.
unsigned CreateTexture(int width, int height, platform::gl::PixelFormat format);

// Gives one user back; the last one frees the texture and sets the handle to 0.
void DeleteTexture(unsigned& texture);
// Gives one user back and sets the handle to 0 in any case: what a screen wants.
void SafeDeleteTexture(unsigned& texture);
// Frees the texture whoever still uses it.
void DeleteTextureImmediately(unsigned& texture);
void DeleteAllTextures();

// Null for a handle without a texture.
platform::gl::Texture* GetTexture(unsigned texture);
// Binds it to a texture unit; a number that can't be a handle binds none, a free one changes nothing.
void SetTexture(int unit, unsigned texture);
// Smooth, and without the opposite edge showing through.
void SetSampleTextureByEdge(unsigned texture);

int GetTotalTextureNum();
// In KiB.
float GetTotalTextureMemUse();

}  // namespace ga::graphics
