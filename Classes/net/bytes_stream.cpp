#include "Classes/net/bytes_stream.h"

#include <cstring>

namespace {
constexpr unsigned kLongestText = 4095999;
}

void zBytesStream::Add(const void* source, unsigned length)
{
    content_.append(static_cast<const char*>(source), length);
}

unsigned zBytesStream::GetUInt()
{
    uint32_t value = 0;
    if (content_.size() - readPosition_ < sizeof value)
        return 0;
    std::memcpy(&value, &content_[readPosition_], sizeof value);
    readPosition_ += sizeof value;
    return value;
}

std::string zBytesStream::GetString()
{
    const unsigned length = GetUInt();
    if (length > kLongestText || length > content_.size() - readPosition_)
        return {};
    readPosition_ += length;
    return content_.substr(readPosition_ - length, length);
}
