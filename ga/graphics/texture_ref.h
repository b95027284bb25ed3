// A texture for as long as its holder lives.
//
//     backdrop_.Load("interfacetexture/bj_2.png");
//     RenderTexture(x, y, 0xFFFFFFFF, backdrop_.Get());
#pragma once

#include <utility>

#include "ga/graphics/texture.h"

namespace ga::graphics {

class TextureRef {
public:
    TextureRef() = default;
    TextureRef(TextureRef&& other) noexcept : handle_(std::exchange(other.handle_, 0)) {}
    TextureRef& operator=(TextureRef other) noexcept
    {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~TextureRef() { Free(); }

    // In place of the one it holds. A failure is logged and leaves it without one.
    bool Load(const char* file)
    {
        SafeCreateTexture(handle_, file);
        return handle_ != 0;
    }
    void Free() { SafeDeleteTexture(handle_); }

    // 0, which draws nothing, without a texture.
    unsigned Get() const { return handle_; }
    explicit operator bool() const { return handle_ != 0; }

private:
    unsigned handle_ = 0;
};

}  // namespace ga::graphics
