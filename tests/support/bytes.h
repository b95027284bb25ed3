// Binary data put together piece by piece: Bytes().add(uint16_t{1}, 2.5f).text("name").
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct Bytes {
    // As they lie in memory.
    template <class... Values>
    Bytes& add(const Values&... values)
    {
        const auto append = [this](const auto& value) {
            const auto* bytes = reinterpret_cast<const uint8_t*>(&value);
            data.insert(data.end(), bytes, bytes + sizeof value);
        };
        (append(values), ...);
        return *this;
    }
    // Behind its length of 16 bits.
    Bytes& text(std::string_view text)
    {
        add(static_cast<uint16_t>(text.size()));
        data.insert(data.end(), text.begin(), text.end());
        return *this;
    }
    // For functions that write texts.
    std::string_view chars() const { return {reinterpret_cast<const char*>(data.data()), data.size()}; }

    std::vector<uint8_t> data;
};
