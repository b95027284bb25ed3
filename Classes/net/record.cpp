/*
 * Reads records within their bounds and builds them piece by piece. The reading here goes through
 * bytes(), which shortens a request to what the record holds, so a length told by the sender can't
 * lead past the end.
 */
#include "Classes/net/record.h"

#include "Classes/net/limits.h"
#include "platform/files.h"

std::span<const uint8_t> RecordReader::bytes(size_t offset, int64_t length) const
{
    if (offset >= m_record.size() || length <= 0)
        return {};
    return m_record.subspan(offset, std::min<uint64_t>(length, m_record.size() - offset));
}

std::string RecordReader::text(size_t offset, size_t width) const
{
    // The default width, SIZE_MAX, would become -1 as an int64_t and give an empty text.
    const auto field = bytes(offset, static_cast<int64_t>(std::min<uint64_t>(width, INT64_MAX)));
    return {field.begin(), std::find(field.begin(), field.end(), 0)};
}

std::optional<std::string> RecordReader::inflate(size_t offset, int64_t length) const
{
    const auto plain = platform::files::inflate(bytes(offset, length), kLargestMessage);
    if (!plain)
        return std::nullopt;
    return std::string(plain->begin(), plain->end());
}

RecordWriter& RecordWriter::addBytes(std::span<const uint8_t> bytes)
{
    m_record.insert(m_record.end(), bytes.begin(), bytes.end());
    return *this;
}

RecordWriter& RecordWriter::addBytes(std::string_view text)
{
    m_record.insert(m_record.end(), text.begin(), text.end());
    return *this;
}

RecordWriter& RecordWriter::addText(std::string_view text, size_t width)
{
    // Width 4 makes "abcdef" into "abc" and a zero. Width 0 adds nothing, and the test keeps width
    // - 1 from wrapping round.
    const size_t end = m_record.size() + width;
    if (width > 0)
        addBytes(text.substr(0, width - 1));
    m_record.resize(end);
    return *this;
}
