#include "Classes/net/bytes_stream.h"

#include <cstring>

namespace {
constexpr unsigned kLongestText = 4095999;
}

void zBytesStream::Add(const void* source, unsigned length)
{
    m_content.append(static_cast<const char*>(source), length);
}

unsigned zBytesStream::GetUInt()
{
    uint32_t value = 0;
    if (m_content.size() - m_readPosition < sizeof value)
        return 0;
    std::memcpy(&value, &m_content[m_readPosition], sizeof value);
    m_readPosition += sizeof value;
    return value;
}

std::string zBytesStream::GetString()
{
    const unsigned length = GetUInt();
    if (length > kLongestText || length > m_content.size() - m_readPosition)
        return {};
    m_readPosition += length;
    return m_content.substr(m_readPosition - length, length);
}
