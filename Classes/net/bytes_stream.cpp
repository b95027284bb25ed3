/*
 * Appends bytes and texts to one string and reads them back from a position that only moves
 * forward, so reads must follow the order of the writes.
 */
#include "Classes/net/bytes_stream.h"

namespace {
constexpr unsigned kLongestText = 4095999;
}

void zBytesStream::Add(const void* source, unsigned length)
{
    m_content.append(static_cast<const char*>(source), length);
}

void zBytesStream::AddString(std::string_view text)
{
    const auto length = static_cast<uint32_t>(text.size());
    Add(&length, sizeof length);
    Add(text.data(), length);
}

unsigned zBytesStream::GetUInt()
{
    // Fewer than four bytes are left unread.
    return m_content.size() - m_readPosition < sizeof(uint32_t) ? 0 : Get<uint32_t>();
}

std::string zBytesStream::GetString()
{
    const unsigned length = GetUInt();
    if (length > kLongestText || length > m_content.size() - m_readPosition)
        return {};
    m_readPosition += length;
    return m_content.substr(m_readPosition - length, length);
}
