/*
 * Enciphers and deciphers byte buffers in place with RC5 and holds the key state for the link.
 * CryptNetBuffer expands the 16-byte key into a table of round words on each call, then runs every
 * whole block through it. Its key parameter hides the global one, so the caller must pass the
 * installed key and check the flag itself.
 */
#include "Classes/net/session_cipher.h"

#include <algorithm>
#include <bit>
#include <cstring>

SessionKey key;
bool bIsEncypt = false;

namespace {

constexpr int kBlockSize = 8;
constexpr int kRounds = 8;

int low5(uint32_t amount)
{
    return static_cast<int>(amount & 31);
}

}  // namespace

void RC5_32_set_key(rc5_key_st& schedule, std::span<const uint8_t> key, int rounds)
{
    schedule.rounds = rounds == 8 || rounds == 12 ? rounds : 16;
    const size_t size = 2 * (schedule.rounds + 1);
    auto& table = schedule.data;
    table[0] = 0xB7E15163;
    for (size_t i = 1; i < size; ++i)
        table[i] = table[i - 1] + 0x9E3779B9;

    // 255 bytes fill (255 + 3) / 4 = 64 words, just what this array holds.
    std::array<uint32_t, 64> words{};  // a key has at most 255 bytes
    key = key.first(std::min<size_t>(key.size(), 255));
    for (size_t i = 0; i < key.size(); ++i)
        words[i / 4] |= static_cast<uint32_t>(key[i]) << (8 * (i % 4));
    // An empty key counts as one zero word, or the modulo below would divide by zero.
    const size_t wordCount = std::max<size_t>(1, (key.size() + 3) / 4);

    uint32_t a = 0;
    uint32_t b = 0;
    // Three passes over the longer array: 8 rounds and 16 key bytes give 18 entries and 4 words,
    // so 54 steps.
    for (size_t step = 0; step < 3 * std::max(size, wordCount); ++step) {
        uint32_t& entry = table[step % size];
        uint32_t& word = words[step % wordCount];
        a = entry = std::rotl(entry + a + b, 3);
        b = word = std::rotl(word + a + b, low5(a + b));
    }
}

void RC5_32_encrypt(uint32_t (&block)[2], const rc5_key_st& schedule)
{
    const auto& table = schedule.data;
    uint32_t a = block[0] + table[0];
    uint32_t b = block[1] + table[1];
    for (int i = 1; i <= schedule.rounds; ++i) {
        a = std::rotl(a ^ b, low5(b)) + table[2 * i];
        // Uses the a just computed, so decryption must restore b before a.
        b = std::rotl(b ^ a, low5(a)) + table[2 * i + 1];
    }
    block[0] = a;
    block[1] = b;
}

void RC5_32_decrypt(uint32_t (&block)[2], const rc5_key_st& schedule)
{
    const auto& table = schedule.data;
    uint32_t a = block[0];
    uint32_t b = block[1];
    for (int i = schedule.rounds; i > 0; --i) {
        b = std::rotr(b - table[2 * i + 1], low5(a)) ^ a;
        a = std::rotr(a - table[2 * i], low5(b)) ^ b;
    }
    block[0] = a - table[0];
    block[1] = b - table[1];
}

SessionKey sessionKeyFrom(std::string_view text)
{
    SessionKey result{};
    std::copy_n(text.data(), std::min(text.size(), result.size()), result.begin());
    return result;
}

void CryptNetBuffer(std::span<uint8_t> buffer, const SessionKey& key, bool encrypt)
{
    rc5_key_st schedule;
    RC5_32_set_key(schedule, key, kRounds);
    const auto cryptBlock = encrypt ? RC5_32_encrypt : RC5_32_decrypt;
    // 21 bytes make two blocks and leave 5 bytes unchanged.
    for (; buffer.size() >= kBlockSize; buffer = buffer.subspan(kBlockSize)) {
        uint32_t block[2];
        std::memcpy(block, buffer.data(), sizeof block);
        cryptBlock(block, schedule);
        std::memcpy(buffer.data(), block, sizeof block);
    }
}

void installSessionKey(std::string_view text)
{
    key = sessionKeyFrom(text);
    bIsEncypt = true;
}
