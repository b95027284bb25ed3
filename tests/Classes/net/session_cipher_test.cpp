/*
 * Checks the cipher at two depths: the bare RC5 block routines against published vectors, and
 * CryptNetBuffer on a buffer whose length is no multiple of eight. Both tests write their input as
 * hex and turn it into bytes with fromHex. Both encrypt, look at the result, then decrypt with the
 * same key material and expect the input back.
 */
#include "Classes/net/session_cipher.h"

#include <algorithm>
#include <cstring>

namespace {

using Bytes = std::vector<uint8_t>;

// Takes two digits at a time, so "0102" gives the bytes 1 and 2. The digits must come in pairs, or
// the last one makes a byte by itself.
Bytes fromHex(std::string_view hex)
{
    Bytes bytes;
    for (size_t i = 0; i < hex.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16)));
    return bytes;
}

// From RFC 2040, whose chaining adds the initial vector to the first block.
struct Vector {
    int rounds;
    const char* key;
    const char* initial;
    const char* plain;
    const char* cipher;
};
constexpr Vector kVectors[] = {
    {8, "00", "0102030405060708", "1020304050607080", "9646fb77638f9ca8"},
    {12, "00", "0102030405060708", "1020304050607080", "b2b3209db6594da4"},
    {16, "00", "0102030405060708", "1020304050607080", "545f7f32a5fc3836"},
    {8, "01020304", "0000000000000000", "ffffffffffffffff", "8285e7c1b5bc7402"},
    {8, "01020304050607081020304050607080", "0102030405060708", "1020304050607080", "c533771cd0110e63"},
    {12, "01020304050607081020304050607080", "0102030405060708", "1020304050607080", "294ddb46b3278d60"},
    {16, "01020304050607081020304050607080", "0102030405060708", "1020304050607080", "dad6bda9dfe8f7e8"},
};

TEST(SessionCipher, GivesThePublishedCiphertexts)
{
    for (const Vector& v : kVectors) {
        uint32_t plain[2], initial[2], cipher[2];
        // Copies eight bytes whatever the string holds, so the three block fields of a vector need
        // sixteen digits each.
        std::memcpy(plain, fromHex(v.plain).data(), 8);
        std::memcpy(initial, fromHex(v.initial).data(), 8);
        std::memcpy(cipher, fromHex(v.cipher).data(), 8);

        rc5_key_st schedule;
        RC5_32_set_key(schedule, fromHex(v.key), v.rounds);
        // The block routines don't chain, so the initial vector is mixed in here by hand and taken
        // out again after decrypting.
        uint32_t block[2] = {plain[0] ^ initial[0], plain[1] ^ initial[1]};
        RC5_32_encrypt(block, schedule);
        EXPECT_THAT(block, testing::ElementsAreArray(cipher)) << v.rounds << " rounds, key " << v.key;
        RC5_32_decrypt(block, schedule);
        EXPECT_EQ(block[0] ^ initial[0], plain[0]);
        EXPECT_EQ(block[1] ^ initial[1], plain[1]);
    }
}

TEST(SessionCipher, WorksOnWholeBlocksEachAlone)
{
    const SessionKey key = sessionKeyFrom("a token longer than sixteen bytes");
    const Bytes plain = fromHex("00112233445566770011223344556677aabbcc");
    Bytes bytes = plain;
    CryptNetBuffer(bytes, key, true);
    // The first two plain blocks are equal, so equal ciphertexts show that no block depends on the
    // one before.
    EXPECT_TRUE(std::equal(&bytes[0], &bytes[8], &bytes[8]));
    EXPECT_NE(bytes[0], plain[0]);
    // Nineteen bytes are two blocks and three bytes over, which stay as they were.
    EXPECT_TRUE(std::equal(&plain[16], &plain[16] + 3, &bytes[16]));
    CryptNetBuffer(bytes, key, false);
    EXPECT_EQ(bytes, plain);
}

}  // namespace
