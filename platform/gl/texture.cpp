/*
 * Creates GL textures from picture files or raw pixels and keeps what is needed to make them
 * again: the file's name or a copy of the pixels. Each texture is in a set while it lives, and
 * restoreTextures walks that set on a new surface. Partial updates change the kept copy and note
 * the rows, which uploadTextureChanges sends before the next draw. Binding goes through the
 * remembered GL state, so invalidateState has to come before restoreTextures: a new name equal to
 * a remembered one would not be bound.
 */
#include "platform/gl/texture.h"

#include <algorithm>
#include <deque>
#include <future>
#include <optional>
#include <string_view>
#include <thread>
#include <unordered_set>
#include <utility>

#include "platform/files.h"
#include "platform/gl/image.h"
#include "platform/gl/state.h"

namespace platform::gl {

namespace {

// Never destroyed: textures that outlive the program's end still sign off here.
std::unordered_set<Texture*>& livingTextures()
{
    static auto& textures = *new std::unordered_set<Texture*>;
    return textures;
}

// Rows of a texture that GL doesn't have yet.
struct ChangedRows {
    int first;
    int end;
    GLenum format;
    std::span<const uint8_t> pixels;  // of the whole texture
};
// At most one entry per texture. Its span looks into that texture's pixels_, so the entry must go
// before those are freed or replaced.
std::unordered_map<const Texture*, ChangedRows>& changedRows()
{
    static auto& rows = *new std::unordered_map<const Texture*, ChangedRows>;
    return rows;
}

std::optional<Image> readImage(const std::string& file)
{
    const auto content = files::read(file);
    return content ? decodeImage(*content) : std::nullopt;
}

bool fitsGpu(int width, int height)
{
    GLint largest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    return width > 0 && height > 0 && std::max(width, height) <= largest;
}

Size sizeOf(const Image& image)
{
    return {static_cast<float>(image.width), static_cast<float>(image.height)};
}

}  // namespace

Texture::Texture(PixelFormat format, int width, int height, Size content)
    : format_(format), width_(width), height_(height), content_(content)
{
    livingTextures().insert(this);
}

Texture::~Texture()
{
    livingTextures().erase(this);
    changedRows().erase(this);
    if (name_)
        deleteTexture(name_);
}

std::shared_ptr<Texture> Texture::fromFile(const std::string& name)
{
    const auto image = readImage(name);
    if (!image || !fitsGpu(image->width, image->height))
        return nullptr;
    std::shared_ptr<Texture> texture(
        new Texture(PixelFormat::Rgba8888, image->width, image->height, sizeOf(*image)));
    texture->file_ = name;
    texture->upload(image->pixels);
    return texture;
}

std::shared_ptr<Texture> Texture::fromPixels(PixelFormat format, int width, int height, Size content,
                                             std::span<const uint8_t> pixels)
{
    if (!fitsGpu(width, height))
        return nullptr;
    std::shared_ptr<Texture> texture(new Texture(format, width, height, content));
    if (!pixels.empty() && pixels.size() < texture->byteCount())
        return nullptr;
    texture->pixels_.assign(pixels.begin(), pixels.end());
    texture->upload(texture->pixels_);
    return texture;
}

GLenum Texture::glFormat() const
{
    return format_ == PixelFormat::A8 ? GL_ALPHA : GL_RGBA;
}

size_t Texture::byteCount() const
{
    // Four bytes a pixel, or one for A8: 64 x 32 gives 8192 or 2048. Starting with size_t keeps
    // the product from overflowing an int.
    return size_t{4} * width_ * height_ / (format_ == PixelFormat::A8 ? 4 : 1);
}

void Texture::setParameters(GLint minFilter, GLint magFilter, GLint wrapS, GLint wrapT)
{
    const std::array<GLint, 4> wanted = {minFilter, magFilter, wrapS, wrapT};
    if (parameters_ == wanted)
        return;
    parameters_ = wanted;
    applyParameters();
}

void Texture::applyParameters()
{
    bindTexture(0, name_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, parameters_[0]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, parameters_[1]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, parameters_[2]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, parameters_[3]);
}

void Texture::update(std::span<const uint8_t> pixels)
{
    if (!file_.empty() || pixels.size() < byteCount())
        return;
    // The full upload covers the waiting rows, and assign could move the pixels that their span
    // looks at.
    changedRows().erase(this);
    pixels_.assign(pixels.begin(), pixels.end());
    upload(pixels_);
}

void Texture::update(int x, int y, int width, int height, std::span<const uint8_t> pixels)
{
    const size_t pixelSize = byteCount() / width_ / height_, rowSize = pixelSize * width;
    if (!file_.empty() || pixels.size() < rowSize * height)
        return;
    // A texture that began blank has no copy yet; this makes one of zeros, as on the GPU. It also
    // makes the size exact, from which uploadTextureChanges derives the row size.
    pixels_.resize(byteCount());
    for (int row = 0; row < height; ++row)
        std::ranges::copy(pixels.subspan(row * rowSize, rowSize),
                          pixels_.begin() + (size_t{1} * (y + row) * width_ + x) * pixelSize);
    const ChangedRows added = {y, y + height, glFormat(), pixels_};
    // A first change stands as it is; later ones widen it. Rows 2 to 4 and then 10 to 11 become
    // first 2, end 12, and the untouched rows between are sent again from the kept copy.
    ChangedRows& changed = changedRows().try_emplace(this, added).first->second;
    changed.first = std::min(changed.first, y);
    changed.end = std::max(changed.end, y + height);
}

void uploadTextureChanges()
{
    for (const auto& [texture, rows] : changedRows()) {
        const size_t rowSize = rows.pixels.size() / texture->height();
        bindTexture(0, texture->name());
        // Rows are packed; with GL's default alignment of 4, A8 rows of a width not divisible by 4
        // would be read askew.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        // ES 2 can't skip bytes between rows in memory, so rows go in full width even when a
        // narrow part changed.
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, texture->width(), rows.end - rows.first, rows.format,
                        GL_UNSIGNED_BYTE, &rows.pixels[rowSize * rows.first]);
    }
    changedRows().clear();
}

void Texture::upload(std::span<const uint8_t> pixels)
{
    // GL leaves the content undefined when given no data, so zeros are passed instead.
    const std::vector<uint8_t> blank(pixels.empty() ? byteCount() : 0);
    const GLenum format = glFormat();
    const bool isNew = name_ == 0;
    if (isNew)
        glGenTextures(1, &name_);
    bindTexture(0, name_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), width_, height_, 0, format, GL_UNSIGNED_BYTE,
                 pixels.empty() ? blank.data() : pixels.data());
    // Filters and wrapping belong to the GL name. A new one starts with a mipmap filter, and
    // without mipmaps it couldn't be sampled properly.
    if (isNew)
        applyParameters();
}

void Texture::restore()
{
    name_ = 0;  // it went with its GL surface
    upload(pixels_);
}

std::shared_ptr<Texture> TextureCache::find(const std::string& file) const
{
    const auto found = textures_.find(file);
    return found == textures_.end() ? nullptr : found->second;
}

std::shared_ptr<Texture> TextureCache::add(const std::string& file)
{
    if (auto known = find(file))
        return known;
    auto texture = Texture::fromFile(file);
    if (texture)
        textures_[file] = texture;
    return texture;
}

void TextureCache::remove(const Texture* texture)
{
    std::erase_if(textures_, [&](const auto& entry) { return entry.second.get() == texture; });
}

void TextureCache::clear()
{
    textures_.clear();
}

TextureCache& textureCache()
{
    // Never destroyed: at the program's end there is no GL surface to free textures on.
    static auto& cache = *new TextureCache;
    return cache;
}

void restoreTextures()
{
    // Pictures are decoded side by side, but only so many, since they are large.
    const size_t atOnce = std::clamp(std::thread::hardware_concurrency(), 1u, 4u);
    // Oldest first. Files are read and GL is called on this thread, which has the GL surface; only
    // the decoding goes to other threads.
    std::deque<std::pair<Texture*, std::future<std::optional<Image>>>> decoding;
    const auto finishFirst = [&] {
        Texture& texture = *decoding.front().first;
        const auto image = decoding.front().second.get();
        decoding.pop_front();
        // A picture that can't be had comes back blank in its old size, since a texture from a
        // file has no pixels_.
        if (!image || !fitsGpu(image->width, image->height))
            return texture.restore();
        texture.name_ = 0;
        texture.width_ = image->width;  // an update may have replaced the file
        texture.height_ = image->height;
        texture.content_ = sizeOf(*image);
        texture.upload(image->pixels);
    };
    for (Texture* texture : livingTextures()) {
        if (texture->file_.empty()) {
            texture->restore();
            continue;
        }
        // With the limit reached, the oldest is finished before another starts. Eight cores allow
        // four at once; an unknown count, reported as 0, allows one.
        if (decoding.size() == atOnce)
            finishFirst();
        decoding.emplace_back(texture, std::async(std::launch::async, [file = files::read(texture->file_)] {
                                  return file ? decodeImage(*file) : std::nullopt;
                              }));
    }
    while (!decoding.empty())
        finishFirst();
}

bool anyTextureSize()
{
    const auto text = [](GLenum name) {
        const auto* value = reinterpret_cast<const char*>(glGetString(name));
        return std::string_view(value ? value : "");
    };
    // ES 2 by itself allows other sizes only with clamping and without mipmaps; the extension
    // lifts that, as ES 3 does.
    return !text(GL_VERSION).starts_with("OpenGL ES 2") ||
           text(GL_EXTENSIONS).find("GL_OES_texture_npot") != std::string_view::npos;
}

}  // namespace platform::gl
