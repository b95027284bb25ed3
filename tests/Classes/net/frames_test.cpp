/*
 * Checks how records become frames in a byte stream and how they are taken out again. appendFrame
 * puts a four-byte header before a record and, given a key, pads and enciphers both together;
 * FrameReader collects the bytes and gives out a frame once it is complete. The key is passed with
 * each call, so one stream can hold clear and enciphered frames. The length in the header counts
 * the padding, which a reader therefore gets along with the record.
 */
#include "Classes/net/frames.h"

using namespace ga::net;

namespace {

using Bytes = std::vector<uint8_t>;

const SessionKey kKey = sessionKeyFrom("0123456789abcdef");

Bytes frame(const Bytes& record, const SessionKey* key)
{
    Bytes out;
    EXPECT_TRUE(appendFrame(out, record, key));
    return out;
}

TEST(Frames, CountPaddingOnlyWhenEnciphered)
{
    struct Case {
        size_t record, plain, enciphered;
        Bytes header;  // of the enciphered frame before enciphering
    };
    // Header and record are filled up to a multiple of 8, and the length leaves out the header: 21
    // + 4 = 25 becomes 32, and 32 - 4 = 28 is 0x1C. With 12 + 4 = 16 there is nothing to fill.
    const Case cases[] = {
        {2, 6, 8, {0x04, 0, 0, 0x80}},    {4, 8, 8, {0x04, 0, 0, 0x80}},    {5, 9, 16, {0x0C, 0, 0, 0x80}},
        {12, 16, 16, {0x0C, 0, 0, 0x80}}, {21, 25, 32, {0x1C, 0, 0, 0x80}},
    };
    for (const Case& c : cases) {
        const Bytes record(c.record, 7);
        const Bytes plain = frame(record, nullptr);
        EXPECT_EQ(plain.size(), c.plain);
        EXPECT_EQ(plain[0], c.record);
        Bytes enciphered = frame(record, &kKey);
        EXPECT_EQ(enciphered.size(), c.enciphered);
        // Deciphers in place, header included, as that is enciphered too.
        CryptNetBuffer(enciphered, kKey, false);
        EXPECT_EQ(Bytes(enciphered.begin(), enciphered.begin() + 4), c.header);
    }
}

TEST(Frames, RefuseWhatTheirLengthCannotTell)
{
    Bytes out;
    EXPECT_TRUE(appendFrame(out, Bytes(65535), nullptr));
    // The length has 16 bits. 65532 + 4 is a multiple of 8 and just fits; 65533 would be padded to
    // 65544, with a length of 65540.
    EXPECT_TRUE(appendFrame(out, Bytes(65532), &kKey));
    const size_t size = out.size();
    EXPECT_FALSE(appendFrame(out, Bytes(65536), nullptr));
    EXPECT_FALSE(appendFrame(out, Bytes(65533), &kKey));
    // A refusal leaves the frames already in the buffer as they were, with no half of a new one.
    EXPECT_EQ(out.size(), size);
}

// Every record once, in order, wherever the stream is split.
TEST(Frames, SurviveASplitAtEveryByte)
{
    // 60 + 4 needs no padding, 2 and 21 do, and the empty record must still count as a frame.
    const std::vector<Bytes> records = {Bytes(2, 1), Bytes(21, 2), {}, Bytes(60, 3)};
    for (const SessionKey* key : {static_cast<const SessionKey*>(nullptr), &kKey}) {
        Bytes stream;
        for (const Bytes& record : records)
            appendFrame(stream, record, key);
        // Both ends are included, so one of the two parts may be empty.
        for (size_t split = 0; split <= stream.size(); ++split) {
            FrameReader reader;
            std::vector<Bytes> got;
            const auto take = [&](std::span<const uint8_t> part) {
                reader.append(part);
                while (const auto frame = reader.next(key))
                    got.emplace_back(frame->payload.begin(), frame->payload.end());
            };
            take(std::span(stream).first(split));
            take(std::span(stream).subspan(split));
            ASSERT_EQ(got.size(), records.size()) << split;
            for (size_t i = 0; i < records.size(); ++i) {
                // A record that came too short would be filled with zeros here and still differ,
                // as none of these contains a zero.
                got[i].resize(records[i].size());  // without the padding
                EXPECT_EQ(got[i], records[i]) << split;
            }
        }
    }
}

// A server gets the token in clear and everything behind it enciphered, possibly at once.
TEST(Frames, CanBeEncipheredFromAnyFrameOn)
{
    Bytes stream = frame({1, 2, 3}, nullptr);
    appendFrame(stream, Bytes{4, 5, 6, 7}, &kKey);
    FrameReader reader;
    // Both frames are in the reader before the first is taken, so it mustn't decipher ahead of the
    // call that brings the key.
    reader.append(stream);
    EXPECT_THAT(reader.next(nullptr)->payload, testing::ElementsAre(1, 2, 3));
    EXPECT_THAT(reader.next(&kKey)->payload, testing::ElementsAre(4, 5, 6, 7));
    EXPECT_FALSE(reader.next(&kKey));
}

}  // namespace
