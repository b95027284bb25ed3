// Textures that come back by themselves after the GL surface was lost, and a cache of those from files.
#pragma once

#include <GLES2/gl2.h>

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/types.h"

namespace platform::gl {

enum class PixelFormat { Rgba8888, A8 };

class Texture {
public:
    // From a picture file (see platform/files.h); null when it can't be read.
    static std::shared_ptr<Texture> fromFile(const std::string& name);
    // From pixels, which are kept for the next loss of the surface; none at all means all zero. The content
    // may be smaller than the texture. Null when there are too few pixels or the GPU has no such size.
    static std::shared_ptr<Texture> fromPixels(PixelFormat format, int width, int height, Size content,
                                               std::span<const uint8_t> pixels);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    GLuint name() const { return name_; }
    int width() const { return width_; }
    int height() const { return height_; }
    Size contentSize() const { return content_; }
    PixelFormat format() const { return format_; }
    GLint wrap() const { return parameters_[2]; }

    // Filters and wrapping; repeated calls with the same values cost no GL call.
    void setParameters(GLint minFilter, GLint magFilter, GLint wrapS, GLint wrapT);
    // New content for a texture made from pixels; all of it, in its own format.
    void update(std::span<const uint8_t> pixels);
    // The same for a part of it, which must lie inside. Such parts go to the GPU together.
    void update(int x, int y, int width, int height, std::span<const uint8_t> pixels);

private:
    Texture(PixelFormat format, int width, int height, Size content);
    size_t byteCount() const;
    GLenum glFormat() const;
    void upload(std::span<const uint8_t> pixels);
    void applyParameters();
    void restore();
    friend void restoreTextures();

    GLuint name_ = 0;
    PixelFormat format_ = PixelFormat::Rgba8888;
    int width_ = 0;
    int height_ = 0;
    Size content_;
    std::array<GLint, 4> parameters_ = {GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE};
    std::string file_;             // empty when made from pixels
    std::vector<uint8_t> pixels_;  // of those made from pixels
};

// Textures by file name. It holds one reference to each.
class TextureCache {
public:
    // What is there already, or null.
    std::shared_ptr<Texture> find(const std::string& file) const;
    // Loads it when it isn't there; null when that fails.
    std::shared_ptr<Texture> add(const std::string& file);
    void remove(const Texture* texture);
    void clear();

private:
    std::unordered_map<std::string, std::shared_ptr<Texture>> textures_;
};

TextureCache& textureCache();

// Before something is drawn with a texture of which a part was updated.
void uploadTextureChanges();

// Makes every living texture again, from its file or its pixels, on a new GL surface.
void restoreTextures();

// Whether sides may be other than powers of two with every filter and wrapping.
bool anyTextureSize();

}  // namespace platform::gl
