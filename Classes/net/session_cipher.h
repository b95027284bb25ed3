// RC5 with 32-bit words, and the key that the link to the server uses now.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

struct rc5_key_st {
    int rounds;                     // 8, 12 or 16
    std::array<uint32_t, 34> data;  // 2 * (rounds + 1) words are in use
};

// Other numbers of rounds are taken as 16.
void RC5_32_set_key(rc5_key_st& schedule, std::span<const uint8_t> key, int rounds);
void RC5_32_encrypt(uint32_t (&block)[2], const rc5_key_st& schedule);
void RC5_32_decrypt(uint32_t (&block)[2], const rc5_key_st& schedule);

using SessionKey = std::array<uint8_t, 16>;

// The first 16 bytes of a text, zeros after a shorter one.
SessionKey sessionKeyFrom(std::string_view text);

// Enciphers or deciphers each 8-byte block of the buffer in place; a shorter rest stays as it is.
void CryptNetBuffer(std::span<uint8_t> buffer, const SessionKey& key, bool encrypt);

// The installed key, and whether frames are enciphered. Every disconnect switches the cipher off.
extern SessionKey key;
extern bool bIsEncypt;

// Installs the first 16 bytes of `text` as the key and switches the cipher on.
void installSessionKey(std::string_view text);
