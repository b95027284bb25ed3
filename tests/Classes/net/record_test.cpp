/*
 * Checks that the readers of received data stop at its end. RecordReader fills a cut record with
 * zeros and clips texts, bytes and entries to what is there; zBytesStream gives zero or an empty
 * text when it runs short. The last test sends a player through the protobuf schema and back, to
 * see that wide numbers and raw bytes survive.
 */
#include "Classes/net/record.h"

#include "Classes/net/bytes_stream.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/net/records/login.h"
#include "host/server/game_link.h"

namespace {

// Only a view: the text must live as long as the span is used.
std::span<const uint8_t> bytesOf(std::string_view text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

TEST(RecordReader, GivesNothingPastTheEnd)
{
    Cmd::tagResInviteJoinTeam sent{};
    sent.teamId = 7;
    std::fill(std::begin(sent.name), std::end(sent.name), 'x');  // without an end
    RecordWriter writer(sent);
    // The record takes 97 bytes, so the numbers stand at 97 and 101, the text field at 105 and the
    // tail at 109. A field of 4 keeps three letters, "lon", and an end.
    writer.add(uint32_t{1}).add(uint32_t{2}).addText("longer than the field", 4).addBytes("tail");

    const RecordReader whole(writer.bytes());
    const auto got = whole.as<Cmd::tagResInviteJoinTeam>();
    EXPECT_EQ(got.byParam, 83);
    EXPECT_EQ(got.teamId, 7u);
    EXPECT_EQ(Cmd::text(got.name), std::string(32, 'x'));
    EXPECT_THAT(whole.entries<uint32_t>(97, 2), testing::ElementsAre(1, 2));
    EXPECT_EQ(whole.text(105, 4), "lon");
    EXPECT_EQ(whole.text(109), "tail");

    // Cut in the middle of the team's id, which then keeps its first byte.
    const RecordReader cut(writer.bytes().first(22));
    EXPECT_EQ(cut.as<Cmd::tagResInviteJoinTeam>().teamId, 7u);
    EXPECT_EQ(cut.as<Cmd::tagResInviteJoinTeam>().inviterId, 0u);
    EXPECT_EQ(cut.as<uint32_t>(22), 0u);
    EXPECT_EQ(cut.text(500), "");
    EXPECT_TRUE(cut.bytes(17, -1).empty());
    // 22 - 17 leaves 5 bytes, however many are asked for. They hold two whole 16-bit numbers, and
    // the odd byte is dropped.
    EXPECT_EQ(cut.bytes(17, INT64_MAX).size(), 5u);
    EXPECT_TRUE(cut.entries<uint32_t>(500, 3).empty());
    EXPECT_EQ(cut.entries<uint16_t>(17, INT32_MAX).size(), 2u);
    EXPECT_TRUE(cut.entries<uint16_t>(17, -5).empty());
}

TEST(RecordReader, InflatesWhatIsThere)
{
    const auto packed = host::packZlib(bytesOf("inflated"));
    const RecordReader msg(packed);
    EXPECT_EQ(msg.inflate(0, packed.size()), "inflated");
    // One byte in, the data no longer starts with its zlib header. Failure is no value at all, not
    // an empty text.
    EXPECT_FALSE(msg.inflate(1, packed.size()));
    EXPECT_FALSE(msg.inflate(0, 0));
}

TEST(BytesStream, ReadsNumbersAndTextsUntilItRunsShort)
{
    zBytesStream stream;
    EXPECT_EQ(stream.GetInt(), 0);
    const auto add = [&](std::string_view bytes) { stream.Add(bytes.data(), bytes.size()); };
    // A text is its length in four bytes, lowest first, and then its bytes. The sizes are given
    // because of the zeros inside.
    add({"\x05\0\0\0he\0lo", 9});
    add({"\xFF\xFF\xFF\xFF", 4});
    add({"\x0A\0\0\0\x01\0\0\0xy", 10});
    EXPECT_EQ(stream.GetString(), std::string_view("he\0lo", 5));
    EXPECT_EQ(stream.GetInt(), -1);
    // Only the length is used up by the failed read, so the next number is the 1 behind it. The
    // two letters left are too few for another.
    EXPECT_EQ(stream.GetString(), "");  // ten bytes announced, six there
    EXPECT_EQ(stream.GetUInt(), 1u);
    EXPECT_EQ(stream.GetUInt(), 0u);
    EXPECT_EQ(stream.GetString(), "");
}

TEST(PlayerSchema, KeepsWideNumbersAndRawBytes)
{
    protomsg::Playerinfo sent;
    sent.mutable_rolebase()->set_exp64(INT64_MIN);
    // Not valid UTF-8, so the field has to take bytes as they are.
    sent.mutable_union_()->set_unionname("\xB0\xEF\xFF");
    sent.mutable_titlesys()->add_achievement()->add_steps()->set_breach(3);
    protomsg::Playerinfo got;
    ASSERT_TRUE(got.ParseFromString(sent.SerializeAsString()));
    EXPECT_EQ(got.rolebase().exp64(), INT64_MIN);
    EXPECT_EQ(got.union_().unionname(), "\xB0\xEF\xFF");
    EXPECT_EQ(got.titlesys().achievement(0).steps(0).breach(), 3);
    // No bytes at all are a valid message, and parsing clears what was there before.
    EXPECT_TRUE(got.ParseFromString(""));
    EXPECT_FALSE(got.has_rolebase());
}

}  // namespace
