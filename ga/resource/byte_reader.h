// Reads little-endian binary data without ever leaving it. After the first read beyond the end all reads give
// 0 and empty texts, so a reader checks ok() once, at the end or before it uses a count.
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <type_traits>

namespace ga::resource {

class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> data) : data_(data) {}

    uint8_t u8() { return value<uint8_t>(); }
    uint16_t u16() { return value<uint16_t>(); }
    int16_t i16() { return value<int16_t>(); }
    uint32_t u32() { return value<uint32_t>(); }
    int32_t i32() { return value<int32_t>(); }
    float f32() { return value<float>(); }

    // A plain record or number as it lies in the data.
    template <class T>
    T value()
    {
        static_assert(std::is_trivially_copyable_v<T>);
        T result{};
        fill(std::span(&result, 1));
        return result;
    }

    // Fills all of `out`, or leaves it as it is.
    template <class T>
    void fill(std::span<T> out)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        const auto source = bytes(out.size_bytes());
        if (!source.empty())
            std::memcpy(out.data(), source.data(), source.size());
    }

    // The next bytes in place; they live as long as the data.
    std::span<const uint8_t> bytes(size_t count)
    {
        if (count > left())
            fail();
        if (failed_)
            return {};
        const auto result = data_.subspan(position_, count);
        position_ += count;
        return result;
    }
    void skip(size_t count) { bytes(count); }

    // Texts behind their length in bytes. Some exporters count a zero at the end, which is no part of the
    // text.
    std::string text16() { return text(u16()); }
    std::string text32() { return text(u32()); }
    std::string text(size_t length)
    {
        const auto source = bytes(length);
        return {source.begin(), std::ranges::find(source, 0)};
    }

    // Whether `count` entries of at least `size` bytes can still follow; fails when not. Ask before making
    // room for a count that the data states.
    bool holds(size_t count, size_t size)
    {
        if (size && count > left() / size)
            fail();
        return ok();
    }

    bool ok() const { return !failed_; }
    // For values that make no sense: everything after them is void, too.
    void fail() { failed_ = true; }
    size_t position() const { return position_; }
    size_t left() const { return data_.size() - position_; }

private:
    std::span<const uint8_t> data_;
    size_t position_ = 0;
    bool failed_ = false;
};

}  // namespace ga::resource
