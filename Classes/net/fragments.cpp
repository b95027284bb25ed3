/*
 * Collects the fragments of long messages by packet id and joins them once none is missing. Each
 * add() stores a copy, lets makeRoomFor() enforce the byte limit and only then tests for
 * completeness; join() keeps one fixed part and rewrites the length and the summed count. What
 * waits is bounded both in messages and in bytes.
 */
#include "Classes/net/fragments.h"

#include <algorithm>

#include "Classes/net/limits.h"
#include "ga/console/console.h"

namespace {

using Bytes = FragmentJoiner::Bytes;

// More never are under way at once; what doesn't complete must not pile up.
constexpr size_t kMostMessages = 16;

// The number that is summed over the fragments; null when this one has none.
uint8_t* summedCount(Bytes& record)
{
    // The sender names the offset, so it must lie behind the 17-byte header and leave room for
    // four bytes; 0 thus means no count.
    const size_t offset = RecordReader(record).as<Cmd::t_NullCmd>().countOffset;
    const bool inBody = offset >= sizeof(Cmd::t_NullCmd) && offset + sizeof(uint32_t) <= record.size();
    return inBody ? &record[offset] : nullptr;
}

uint32_t payloadLength(const Bytes& fragment)
{
    return RecordReader(fragment).as<Cmd::t_NullCmd>().payloadLength;
}

size_t sizeOf(const std::map<size_t, Bytes>& fragments)
{
    size_t size = 0;
    for (const auto& [index, fragment] : fragments)
        size += fragment.size();
    return size;
}

std::optional<Bytes> join(std::map<size_t, Bytes>& fragments, size_t fixedLength)
{
    // Summed in 64 bits so that a huge payloadLength can't wrap round and pass. The copies below
    // rely on this test to stay within each fragment.
    for (const auto& [index, fragment] : fragments)
        if (fragment.size() < fixedLength + uint64_t{payloadLength(fragment)})
            return std::nullopt;
    if (fragments.size() == 1)
        return fragments[0];

    Bytes message(fragments[0].begin(), fragments[0].begin() + fixedLength);
    uint32_t count = 0;
    for (auto& [index, fragment] : fragments) {
        const auto payload = fragment.begin() + fixedLength;
        message.insert(message.end(), payload, payload + payloadLength(fragment));
        if (const uint8_t* part = summedCount(fragment))
            count += RecordReader({part, sizeof count}).as<uint32_t>();
    }
    const auto length = static_cast<uint32_t>(message.size() - fixedLength);
    // The header copied from fragment 0 tells only that fragment's length: payloads of 1000, 1000
    // and 300 bytes make this 2300.
    std::memcpy(&message[offsetof(Cmd::t_NullCmd, payloadLength)], &length, sizeof length);
    if (uint8_t* sum = summedCount(message))
        std::memcpy(sum, &count, sizeof count);
    return message;
}

}  // namespace

std::optional<Bytes> FragmentJoiner::add(const RecordReader& fragment, size_t fixedLength)
{
    const auto header = fragment.as<Cmd::t_NullCmd>();
    // 0x85, for example, is index 2 and the last one, so the message has three fragments.
    const size_t index = header.fragment >> 1 & 0x3F;
    const bool last = header.fragment & 0x80;

    find(header.packetId).fragments[index] = Bytes(fragment.bytes().begin(), fragment.bytes().end());
    if (!makeRoomFor(header.packetId))
        return std::nullopt;
    // Looked up again, since dropping other messages moves the entries of the vector.
    Message& message = find(header.packetId);
    if (last)
        message.count = index + 1;
    if (message.count == 0 || message.fragments.size() < message.count)
        return std::nullopt;

    auto fragments = std::move(message.fragments);
    // The number alone can mislead: indices 0, 1 and 5 with a count of 3 aren't a whole message,
    // and all of it is dropped. Read before the erase, which ends the life of message.
    const bool whole = fragments.rbegin()->first + 1 == message.count;
    std::erase_if(m_messages, [&](const Message& m) { return m.packetId == header.packetId; });
    return whole ? join(fragments, fixedLength) : std::nullopt;
}

bool FragmentJoiner::makeRoomFor(uint32_t packetId)
{
    const size_t own = sizeOf(find(packetId).fragments);
    size_t held = 0;
    for (const Message& message : m_messages)
        held += sizeOf(message.fragments);
    const bool fits = own <= kLargestMessage;
    // If this message fits by itself, the others go; if not, it goes alone, which is enough
    // because the rest was within the limit after the previous add().
    while (held > kLargestMessage) {
        const auto dropped = std::ranges::find_if(
            m_messages, [&](const Message& message) { return (message.packetId == packetId) != fits; });
        ga::console::OutputEx(12, "Too many bytes in fragments: message %u dropped\n", dropped->packetId);
        held -= sizeOf(dropped->fragments);
        m_messages.erase(dropped);
    }
    return fits;
}

FragmentJoiner::Message& FragmentJoiner::find(uint32_t packetId)
{
    const auto found = std::ranges::find(m_messages, packetId, &Message::packetId);
    if (found != m_messages.end())
        return *found;
    if (m_messages.size() == kMostMessages)
        m_messages.erase(m_messages.begin());
    return m_messages.emplace_back(Message{packetId});
}
