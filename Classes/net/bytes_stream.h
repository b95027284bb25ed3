// Packed lists, which travel deflated: numbers and structs, and texts that follow their length.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Classes/net/record.h"

// A stream that runs short gives zeros and empty texts.
class zBytesStream {
public:
    void Add(const void* source, unsigned length);
    void AddString(std::string_view text);
    const std::string& GetContent() const { return m_content; }

    bool IsAtEnd() const { return m_readPosition == m_content.size(); }
    // The next struct, as much of it as is there.
    template <Cmd::Packed T>
    T Get()
    {
        T value{};
        m_readPosition += m_content.copy(reinterpret_cast<char*>(&value), sizeof value, m_readPosition);
        return value;
    }
    // Little-endian.
    int GetInt() { return static_cast<int>(GetUInt()); }
    unsigned GetUInt();
    // Any bytes, zeros included. A length that can't be is read over, and the text is empty.
    std::string GetString();

private:
    std::string m_content;
    size_t m_readPosition = 0;
};
