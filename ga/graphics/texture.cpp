/*
 * Hands out small numbers for textures and counts their users, so that a picture file asked for
 * twice is loaded once. A table leads from handle to slot and from texture back to handle; store
 * fills both directions, and DeleteTextureImmediately empties both and corrects the pixel total.
 * Files go through the shared texture cache, blank textures are made directly. Lookups use
 * findSlot, for which 0, too large and free handles are all no texture.
 */
#include "ga/graphics/texture.h"

#include <algorithm>
#include <bit>
#include <unordered_map>
#include <vector>

#include "ga/console/console.h"
#include "ga/graphics/quad_merge.h"
#include "platform/gl/state.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

constexpr unsigned kLogLevel = 11;

struct Slot {
    std::shared_ptr<gl::Texture> texture;
    // Callers that have yet to give the texture back; at least 1 while the slot has one.
    int users = 0;
};

// Handle h is slot h - 1.
struct Table {
    std::vector<Slot> slots{kMaxTextures};
    std::unordered_map<const gl::Texture*, unsigned> handles;
    unsigned firstFree = 1;  // no handle below it is free
    int64_t pixels = 0;
};

// Never destroyed: at the program's end there is no GL surface left to free textures from.
Table& table()
{
    static Table& table = *new Table;
    return table;
}

Slot* findSlot(unsigned handle)
{
    if (handle == 0 || handle > kMaxTextures)
        return nullptr;
    Slot& slot = table().slots[handle - 1];
    return slot.texture ? &slot : nullptr;
}

// The lowest one, or 0.
unsigned freeHandle()
{
    // A reference, so the next search resumes where this one stopped. With 1 to 3 in use and 2
    // deleted, firstFree falls to 2, and the next two textures get 2 and 4.
    unsigned& handle = table().firstFree;
    while (handle <= kMaxTextures && findSlot(handle))
        ++handle;
    return handle <= kMaxTextures ? handle : 0;
}

int64_t pixelsOf(const gl::Texture& texture)
{
    return int64_t{texture.width()} * texture.height();
}

void store(unsigned handle, std::shared_ptr<gl::Texture> texture)
{
    table().handles[texture.get()] = handle;
    table().pixels += pixelsOf(*texture);
    // Comes last, as the move empties the pointer that the lines above read.
    table().slots[handle - 1] = {std::move(texture), 1};
}

}  // namespace

unsigned CreateTexture(const char* file, bool)
{
    if (!file || !*file)
        return 0;
    if (const auto loaded = gl::textureCache().find(file)) {
        const auto known = table().handles.find(loaded.get());
        if (known != table().handles.end()) {
            ++findSlot(known->second)->users;
            return known->second;
        }
    }
    // Looked for before loading, so a full table costs no file read. Nothing is reserved: if the
    // load fails, the handle is still free.
    const unsigned handle = freeHandle();
    if (!handle)
        return 0;
    auto texture = gl::textureCache().add(file);
    if (!texture)
        return 0;
    store(handle, std::move(texture));
    console::OutputEx(kLogLevel, "CreateTexture Suc[%d] [%s]------------------\n", handle, file);
    return handle;
}

unsigned CreateTexture(int width, int height, gl::PixelFormat format)
{
    const unsigned handle = freeHandle();
    if (!handle || width <= 0 || height <= 0)
        return 0;
    const auto side = [](int length) {
        // Where sizes must be powers of two, 100 by 60 becomes 128 by 64, while the content stays
        // 100 by 60.
        return gl::anyTextureSize() ? length : static_cast<int>(std::bit_ceil(static_cast<unsigned>(length)));
    };
    const platform::Size content = {static_cast<float>(width), static_cast<float>(height)};
    auto texture = gl::Texture::fromPixels(format, side(width), side(height), content, {});
    if (!texture)
        return 0;
    store(handle, std::move(texture));
    console::OutputEx(kLogLevel, "CreateTexture Suc[%d]------------------\n", handle);
    return handle;
}

void DeleteTexture(unsigned& texture)
{
    Slot* slot = findSlot(texture);
    if (!slot)
        return;
    // With two users the first call only counts down and leaves the caller's handle as it is; the
    // second frees the texture.
    if (slot->users > 1)
        --slot->users;
    else
        DeleteTextureImmediately(texture);
}

void SafeCreateTexture(unsigned& texture, const char* file)
{
    SafeDeleteTexture(texture);
    if (!file || !*file)
        return;  // tables leave out pictures that nothing needs
    texture = CreateTexture(file);
    if (texture == 0)
        console::OutputEx(12, "CreateTexture[%s] Failed!\n", file);
}

void SafeDeleteTexture(unsigned& texture)
{
    DeleteTexture(texture);
    texture = 0;
}

void DeleteTextureImmediately(unsigned& texture)
{
    Slot* slot = findSlot(texture);
    if (!slot)
        return;
    // Collected quads refer to the texture by its GL name, so they must be drawn while it still
    // exists.
    FlushQuads();
    // Everything that reads slot->texture has to come before the slot is emptied.
    table().pixels -= pixelsOf(*slot->texture);
    console::OutputEx(kLogLevel, "DeleteTexture Suc[%d]------------------", texture);
    table().handles.erase(slot->texture.get());
    gl::textureCache().remove(slot->texture.get());
    *slot = {};
    table().firstFree = std::min(table().firstFree, texture);
    texture = 0;
}

void DeleteAllTextures()
{
    table() = {};
    gl::textureCache().clear();
}

gl::Texture* GetTexture(unsigned texture)
{
    const Slot* slot = findSlot(texture);
    // The slot keeps ownership: the pointer is not to be kept beyond the texture's deletion.
    return slot ? slot->texture.get() : nullptr;
}

void SetTexture(int unit, unsigned texture)
{
    if (texture == 0 || texture > kMaxTextures)
        gl::bindTexture(0, 0);
    else if (const gl::Texture* found = GetTexture(texture))
        gl::bindTexture(unit, found->name());
}

void SetSampleTextureByEdge(unsigned texture)
{
    if (gl::Texture* found = GetTexture(texture))
        found->setParameters(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_CLAMP_TO_EDGE);
}

int GetTotalTextureNum()
{
    return static_cast<int>(table().handles.size());
}

float GetTotalTextureMemUse()
{
    // Counts 4 bytes a pixel whatever the format: 256 by 256 gives 256 KiB.
    return static_cast<float>(table().pixels) * 4 / 1024;
}

}  // namespace ga::graphics
