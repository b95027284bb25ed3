// Takes packed lists apart that arrive inflated: numbers, and texts that follow their length.
#pragma once

#include <cstdint>
#include <string>

// A stream that runs short gives zeros and empty texts.
class zBytesStream {
public:
    void Add(const void* source, unsigned length);

    // Little-endian.
    int GetInt() { return static_cast<int>(GetUInt()); }
    unsigned GetUInt();
    // Any bytes, zeros included. A length that can't be is read over, and the text is empty.
    std::string GetString();

private:
    std::string m_content;
    size_t m_readPosition = 0;
};
