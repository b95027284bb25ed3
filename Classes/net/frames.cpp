/*
 * Builds frames for sending and cuts received bytes back into them. appendFrame() writes behind
 * what the buffer already holds and enciphers in place; FrameReader deciphers whole blocks as they
 * arrive and hands out views into its own buffer, which is why only append() may move the bytes.
 */
#include "Classes/net/frames.h"

#include <algorithm>
#include <cstring>

namespace ga::net {

namespace {

constexpr size_t kHeaderSize = sizeof(uint32_t);
constexpr size_t kBlockSize = 8;
constexpr size_t kLongestPayload = 0xFFFF;
constexpr uint32_t kCompressed = 1u << 30;
constexpr uint32_t kEnciphered = 1u << 31;

size_t roundUp(size_t size)
{
    return (size + kBlockSize - 1) / kBlockSize * kBlockSize;
}

}  // namespace

bool appendFrame(std::vector<uint8_t>& out, std::span<const uint8_t> payload, const SessionKey* key,
                 bool compressed)
{
    // Padding counts into the length: a record of 10 bytes makes 14 with the header, rounded up to
    // 16, so the header says 12 and the reader gets two zeros behind the record.
    const size_t size = key ? roundUp(kHeaderSize + payload.size()) : kHeaderSize + payload.size();
    const size_t length = size - kHeaderSize;
    if (length > kLongestPayload)
        return false;

    const uint32_t header =
        static_cast<uint32_t>(length) | (key ? kEnciphered : 0) | (compressed ? kCompressed : 0);
    const size_t start = out.size();
    out.resize(start + size);
    const auto frame = std::span(out).subspan(start);
    std::memcpy(frame.data(), &header, sizeof header);
    std::ranges::copy(payload, frame.begin() + kHeaderSize);
    if (key)
        CryptNetBuffer(frame, *key, true);
    return true;
}

void FrameReader::append(std::span<const uint8_t> received)
{
    // Both marks are offsets into m_bytes and move back by what is erased. Without a key m_plain
    // stays where it was and can be less than m_read, hence the min.
    m_bytes.erase(m_bytes.begin(), m_bytes.begin() + static_cast<ptrdiff_t>(m_read));
    m_plain -= std::min(m_plain, m_read);
    m_read = 0;
    m_bytes.insert(m_bytes.end(), received.begin(), received.end());
}

std::optional<FrameReader::Frame> FrameReader::next(const SessionKey* key)
{
    const auto bytes = std::span(m_bytes).subspan(m_read, plainEnd(key) - m_read);
    if (bytes.size() < kHeaderSize)
        return std::nullopt;
    uint32_t header;
    std::memcpy(&header, bytes.data(), sizeof header);
    const size_t length = header & kLongestPayload;
    if (bytes.size() < kHeaderSize + length)
        return std::nullopt;
    m_read += kHeaderSize + length;
    return Frame{bytes.subspan(kHeaderSize, length), (header & kCompressed) != 0};
}

// Deciphers each block once, in place, and skips what was cut before there was a key. With 16 of
// 45 bytes plain, 24 more are deciphered and 5 wait for the rest of their block.
size_t FrameReader::plainEnd(const SessionKey* key)
{
    if (!key)
        return m_bytes.size();
    m_plain = std::max(m_plain, m_read);
    const size_t whole = (m_bytes.size() - m_plain) / kBlockSize * kBlockSize;
    if (whole > 0)
        CryptNetBuffer(std::span(m_bytes).subspan(m_plain, whole), *key, false);
    return m_plain += whole;
}

void FrameReader::clear()
{
    // The bytes stay until the next append(): a record in them may be in use.
    m_read = m_bytes.size();
}

}  // namespace ga::net
