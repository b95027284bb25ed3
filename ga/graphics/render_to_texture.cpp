/*
 * Redirects drawing into a texture through a short-lived framebuffer, then shows, reads back or
 * saves the result. Create makes the texture and tries a Target on it once; Begin and End hold one
 * open together with a viewport and matrices, and newGaImage opens its own to read from. A Target
 * draws the collected quads at both switches, so that they land in the framebuffer they were meant
 * for.
 */
#include "ga/graphics/render_to_texture.h"

#include <GLES2/gl2ext.h>

#include <algorithm>

#include "ga/graphics/quad_merge.h"
#include "ga/graphics/texture.h"
#include "platform/files.h"
#include "platform/gl/state.h"

namespace ga::graphics {

namespace gl = platform::gl;

CRenderToTexture::Target::Target(const gl::Texture& texture, unsigned depthFormat)
    : wasUnseen_(gl::isUnseen())
{
    // Must come before the binding changes: quads collected so far belong to the framebuffer that
    // is still bound.
    FlushQuads();
    gl::setUnseen(false);  // a later frame may show the texture
    // Asked for instead of taken as 0, so that Targets nest: newGaImage may open one between Begin
    // and End and hand the outer one back.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before_);
    gl::forgetDepth();
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture.name(), 0);
    if (!depthFormat)
        return;
    glGenRenderbuffers(1, &depth_);
    glBindRenderbuffer(GL_RENDERBUFFER, depth_);
    glRenderbufferStorage(GL_RENDERBUFFER, depthFormat, texture.width(), texture.height());
    glBindRenderbuffer(GL_RENDERBUFFER, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
    // This format packs both, so one renderbuffer serves as depth and stencil.
    if (depthFormat == GL_DEPTH24_STENCIL8_OES)
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

CRenderToTexture::Target::~Target()
{
    FlushQuads();
    gl::setUnseen(wasUnseen_);
    gl::forgetDepth();
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before_));
    glDeleteFramebuffers(1, &framebuffer_);
    // Still 0 when no depth was wanted, which GL ignores.
    glDeleteRenderbuffers(1, &depth_);
}

bool CRenderToTexture::Target::isComplete() const
{
    return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

CRenderToTexture::~CRenderToTexture()
{
    SafeDeleteTexture(texture_);
}

bool CRenderToTexture::Create(int width, int height, gl::PixelFormat format, unsigned depthFormat)
{
    SafeDeleteTexture(texture_);
    if (format == gl::PixelFormat::A8)
        return false;
    texture_ = CreateTexture(width, height, format);
    gl::Texture* texture = GetTexture(texture_);
    if (!texture)
        return false;
    texture->setParameters(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
    depthFormat_ = depthFormat;
    // The temporary ends with the condition, so the former framebuffer is bound again before the
    // texture is kept or deleted.
    if (Target(*texture, depthFormat).isComplete())
        return true;
    SafeDeleteTexture(texture_);
    return false;
}

void CRenderToTexture::Begin(const kmMat4* modelView, const kmMat4* projection)
{
    const gl::Texture* texture = GetTexture(texture_);
    if (!texture || target_)
        return;
    // The Target comes first, since it draws the waiting quads, which still need the old viewport.
    target_.emplace(*texture, depthFormat_);
    glGetIntegerv(GL_VIEWPORT, viewportBefore_);
    glViewport(0, 0, texture->width(), texture->height());
    matrices_.emplace(*projection, *modelView);
}

void CRenderToTexture::End()
{
    if (!target_)
        return;
    // Its flush needs the texture's viewport, so the old one is put back only afterwards.
    target_.reset();
    matrices_.reset();
    glViewport(viewportBefore_[0], viewportBefore_[1], viewportBefore_[2], viewportBefore_[3]);
}

// GL keeps the lowest row first, a picture the highest.
void CRenderToTexture::RenderTexture(float x, float y, unsigned colour, bool gray) const
{
    graphics::RenderTexture(x, y, colour, texture_, false, true, gray);
}

void CRenderToTexture::RenderTexture(const RECTF* rect, unsigned colour, bool gray) const
{
    graphics::RenderTexture(rect->left, rect->top, rect->Width(), rect->Height(), colour, texture_, false,
                            true, gray);
}

std::optional<gl::Image> CRenderToTexture::newGaImage(bool flip) const
{
    const gl::Texture* texture = GetTexture(texture_);
    if (!texture)
        return std::nullopt;
    const Target target(*texture, 0);
    gl::Image image = gl::readPixels(0, 0, texture->width(), texture->height());
    const auto row = [&](int y) { return image.pixels.begin() + size_t{4} * image.width * y; };
    // Mirrors the rows unless flip is set: of 5 rows, 0 and 4 change places, then 1 and 3, and 2
    // stays.
    for (int y = 0; !flip && y < image.height / 2; ++y)
        std::swap_ranges(row(y), row(y + 1), row(image.height - 1 - y));
    return image;
}

bool CRenderToTexture::saveToFile(const char* name) const
{
    namespace files = platform::files;
    const auto image = newGaImage(true);
    const auto path = files::pathBelow(files::writablePath(), name);
    return image && path && files::write(*path, gl::encodePng(*image, false));
}

}  // namespace ga::graphics
