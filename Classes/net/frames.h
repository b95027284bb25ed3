// How records lie in the byte stream between client and servers: a 4-byte header, then the record.
//
// Header bits 0-15 are the length behind it, bit 30 says that a zlib stream holds the record, bit 31 that the
// frame was enciphered: padded with zeros to whole cipher blocks, header and all.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "Classes/net/session_cipher.h"

namespace ga::net {

// Appends the record as a frame, enciphered when there is a key. False when it is too long for one. Only
// servers compress; the payload then is the zlib stream.
bool appendFrame(std::vector<uint8_t>& out, std::span<const uint8_t> payload, const SessionKey* key,
                 bool compressed = false);

// Cuts received bytes into frames.
class FrameReader {
public:
    struct Frame {
        std::span<const uint8_t> payload;  // good until the next append()
        bool compressed;
    };

    void append(std::span<const uint8_t> received);
    // The next whole frame. With a key, all that wasn't deciphered yet is taken as enciphered.
    std::optional<Frame> next(const SessionKey* key);
    void clear();

private:
    size_t plainEnd(const SessionKey* key);

    std::vector<uint8_t> m_bytes;
    size_t m_read = 0;   // up to here frames were cut
    size_t m_plain = 0;  // up to here bytes were deciphered
};

}  // namespace ga::net
