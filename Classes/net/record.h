// The records that client and servers exchange: their headers, and how to read, fill and build them.
//
// A record is a packed struct. Make one with {}, so that what isn't filled is zero:
//
//     Cmd::tagResInviteJoinTeam answer{};
//     answer.teamId = team;
//     Cmd::setText(answer.name, name);
//     SendRequest(answer);
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "ga/language/format_text.h"

// Holds a record to the length and the places that the servers know:
//
//     ON_WIRE(tagPing, 21, AT(17, serverClock));
//
// The client, its small server and the tests share the structs, so nothing else would notice a wrong place.
#define ON_WIRE(Record, length, ...)                                         \
    static_assert([] {                                                       \
        using Wired = Record;                                                \
        const bool fits[] = {Cmd::same(sizeof(Wired), length), __VA_ARGS__}; \
        return fits[0];                                                      \
    }())
#define AT(byte, field) Cmd::same(offsetof(Wired, field), byte)
#pragma GCC diagnostic ignored "-Winvalid-offsetof"  // packed structs lie the same with a base

namespace Cmd {

consteval bool same(size_t is, size_t shouldBe)
{
    return is == shouldBe ? true : throw "a record isn't as the servers know it";
}

// What byCmd says about a record.
enum : uint8_t { kKeepAlive = 0, kGameMessage = 1, kLoginMessage = 2 };

// The header of game messages. The server alone splits messages; the connection alone writes the serial.
struct [[gnu::packed]] t_NullCmd {
    uint8_t byCmd = 0;
    uint8_t byParam = 0;
    uint8_t fragment = 0;        // bit 0: one of several, bits 1-6: which one, bit 7: the last one
    uint32_t packetId = 0;       // the same in every fragment of a message
    uint32_t payloadLength = 0;  // bytes behind the fixed part
    uint16_t countOffset = 0;    // where the fragment holds a uint32 that is summed over all of them
    uint32_t serial = 0;
};
ON_WIRE(t_NullCmd, 17, AT(0, byCmd), AT(1, byParam), AT(2, fragment), AT(3, packetId), AT(7, payloadLength),
        AT(11, countOffset), AT(13, serial));

struct [[gnu::packed]] tagGameMsg : t_NullCmd {
    explicit tagGameMsg(uint8_t param = 0)
    {
        byCmd = kGameMessage;
        byParam = param;
    }
};

// Messages that didn't fit into a byte of numbers.
inline constexpr uint8_t kExtendedMessage = 247;

struct [[gnu::packed]] tagGameMsgEx : tagGameMsg {
    explicit tagGameMsgEx(int32_t code = 0) : tagGameMsg(kExtendedMessage), subCode(code) {}
    int32_t subCode;
};
ON_WIRE(tagGameMsgEx, 21, AT(17, subCode));

// The header of messages to and from the login server.
struct [[gnu::packed]] tagLoginMsg {
    explicit tagLoginMsg(uint8_t param = 0) : byParam(param) {}
    uint8_t byCmd = kLoginMessage;
    uint8_t byParam;
};
ON_WIRE(tagLoginMsg, 2, AT(0, byCmd), AT(1, byParam));

// What a record derives from, so that it always bears its number.
template <uint8_t Param>
struct [[gnu::packed]] GameMsg : tagGameMsg {
    GameMsg() : tagGameMsg(Param) {}
};
template <int32_t SubCode>
struct [[gnu::packed]] GameMsgEx : tagGameMsgEx {
    GameMsgEx() : tagGameMsgEx(SubCode) {}
};
template <uint8_t Param>
struct [[gnu::packed]] LoginMsg : tagLoginMsg {
    LoginMsg() : tagLoginMsg(Param) {}
};

// A number or a packed struct: what can lie at any byte of a record.
template <class T>
concept Packed = (std::is_arithmetic_v<T> || alignof(T) == 1) && std::is_trivially_copyable_v<T>;

// Fills a text field: cut between two characters to fit, always ended, the rest zero.
template <size_t Width>
void setText(char (&field)[Width], std::string_view text)
{
    const std::string_view fitting = ga::language::cutText(text, Width - 1);
    std::ranges::copy(fitting, field);
    std::fill(field + fitting.size(), field + Width, '\0');
}

// The text of a field, also when the sender didn't end it.
template <size_t Width>
std::string_view text(const char (&field)[Width])
{
    return {field, strnlen(field, Width)};
}

}  // namespace Cmd

// Reads a received record; what lies past its end is 0, "" or nothing. Doesn't own the bytes.
class RecordReader {
public:
    explicit RecordReader(std::span<const uint8_t> record) : m_record(record) {}

    size_t size() const { return m_record.size(); }
    std::span<const uint8_t> bytes() const { return m_record; }
    // At most `length` bytes from `offset` on, fewer where the record ends; a negative length gives none.
    std::span<const uint8_t> bytes(size_t offset, int64_t length) const;

    // A number or a packed struct: msg.as<Cmd::tagPing>() is the fixed part, msg.as<int32_t>(17) a field.
    template <Cmd::Packed T>
    T as(size_t offset = 0) const
    {
        T value{};
        const auto found = bytes(offset, sizeof value);
        std::copy(found.begin(), found.end(), reinterpret_cast<uint8_t*>(&value));
        return value;
    }

    // The text at `offset`; it ends at the first zero, after `width` bytes, or with the record.
    std::string text(size_t offset, size_t width = SIZE_MAX) const;

    // A list of `count` entries that starts at `first`, as far as whole ones are there.
    template <Cmd::Packed Entry>
    std::vector<Entry> entries(size_t first, int64_t count) const
    {
        const int64_t whole = first < size() ? static_cast<int64_t>((size() - first) / sizeof(Entry)) : 0;
        std::vector<Entry> list;
        for (int64_t i = 0; i < std::min(count, whole); ++i)
            list.push_back(as<Entry>(first + i * sizeof(Entry)));
        return list;
    }

    // Inflates `length` bytes at `offset`; nothing when that yields nothing.
    std::optional<std::string> inflate(size_t offset, int64_t length) const;

private:
    std::span<const uint8_t> m_record;
};

// Builds a record whose end varies: the fixed part first, then one piece after the other.
class RecordWriter {
public:
    template <Cmd::Packed Fixed>
    explicit RecordWriter(const Fixed& fixed)
    {
        add(fixed);
    }

    template <Cmd::Packed T>
    RecordWriter& add(const T& value)
    {
        return addBytes({reinterpret_cast<const uint8_t*>(&value), sizeof value});
    }
    RecordWriter& addBytes(std::span<const uint8_t> bytes);
    // The characters alone, without an ending zero.
    RecordWriter& addBytes(std::string_view text);
    // A field of `width` bytes: the text cut to it and ended, the rest zero.
    RecordWriter& addText(std::string_view text, size_t width);

    std::span<uint8_t> bytes() { return m_record; }

private:
    std::vector<uint8_t> m_record;
};
