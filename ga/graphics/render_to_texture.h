// Drawing into a texture in place of the screen.
#pragma once

#include <GLES2/gl2.h>

#include <optional>

#include "ga/graphics/use_matrices.h"
#include "ga/math/km.h"
#include "ga/types.h"
#include "platform/gl/image.h"
#include "platform/gl/texture.h"

namespace ga::graphics {

class CRenderToTexture {
public:
    CRenderToTexture() = default;
    ~CRenderToTexture();
    CRenderToTexture(const CRenderToTexture&) = delete;
    CRenderToTexture& operator=(const CRenderToTexture&) = delete;

    // A GL renderbuffer format gives a depth buffer, 0 none. False when the format can't be drawn to or no
    // texture is free.
    bool Create(int width, int height, platform::gl::PixelFormat format, unsigned depthFormat);

    // Between the two all drawing goes to the texture, through these matrices. Begin with clearing.
    void Begin(const kmMat4* modelView, const kmMat4* projection);
    void End();

    // Upright, as it was drawn.
    void RenderTexture(float x, float y, unsigned colour, bool gray) const;
    void RenderTexture(const RECTF* rect, unsigned colour, bool gray) const;

    // What was drawn, nothing without a texture; the lowest row comes first unless `flip` is set.
    std::optional<platform::gl::Image> newGaImage(bool flip) const;
    // Writes a PNG picture without alpha below the writable folder.
    bool saveToFile(const char* name) const;

private:
    // While it lives a texture is what GL draws to. Made anew each time, it needs no care when the GL surface
    // is lost.
    class Target {
    public:
        Target(const platform::gl::Texture& texture, unsigned depthFormat);
        ~Target();
        Target(const Target&) = delete;
        Target& operator=(const Target&) = delete;
        bool isComplete() const;

    private:
        bool wasUnseen_;
        GLint before_ = 0;
        GLuint framebuffer_ = 0;
        GLuint depth_ = 0;
    };

    unsigned texture_ = 0;
    unsigned depthFormat_ = 0;
    std::optional<Target> target_;
    std::optional<UseMatrices> matrices_;
    GLint viewportBefore_[4] = {};
};

}  // namespace ga::graphics
