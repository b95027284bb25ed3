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
    const size_t offset = RecordReader(record).as<Cmd::t_NullCmd>().countOffset;
    const bool inBody = offset >= sizeof(Cmd::t_NullCmd) && offset + sizeof(uint32_t) <= record.size();
    return inBody ? &record[offset] : nullptr;
}

uint32_t payloadLength(const Bytes& fragment)
{
    return RecordReader(fragment).as<Cmd::t_NullCmd>().payloadLength;
}

// How many bytes at its end can be the zeros that fill an enciphered frame up to whole blocks.
size_t possiblePadding(const Bytes& fragment)
{
    constexpr size_t kFrameHeader = 4, kBlock = 8;
    if ((kFrameHeader + fragment.size()) % kBlock != 0)
        return 0;
    size_t zeros = 0;
    while (zeros < kBlock - 1 && fragment[fragment.size() - 1 - zeros] == 0)
        ++zeros;
    return zeros;
}

// The size of the fixed part, which all fragments repeat. No field tells it, and a fragment's frame can end
// in padding: it is the least that leaves only padding behind every payload, and that holds the summed
// number.
std::optional<size_t> fixedSize(std::map<size_t, Bytes>& fragments)
{
    size_t least = sizeof(Cmd::t_NullCmd);
    size_t most = SIZE_MAX;
    for (auto& [index, fragment] : fragments) {
        if (fragment.size() < sizeof(Cmd::t_NullCmd) + uint64_t{payloadLength(fragment)})
            return std::nullopt;
        const size_t rest = fragment.size() - payloadLength(fragment);
        most = std::min(most, rest);
        least = std::max(least, rest - possiblePadding(fragment));
        if (const uint8_t* count = summedCount(fragment))
            least = std::max(least, static_cast<size_t>(count - fragment.data()) + sizeof(uint32_t));
    }
    return fragments.size() == 1 ? most : std::min(least, most);  // behind the last payload it does no harm
}

size_t sizeOf(const std::map<size_t, Bytes>& fragments)
{
    size_t size = 0;
    for (const auto& [index, fragment] : fragments)
        size += fragment.size();
    return size;
}

std::optional<Bytes> join(std::map<size_t, Bytes>& fragments)
{
    const auto fixed = fixedSize(fragments);
    if (!fixed)
        return std::nullopt;

    Bytes message(fragments[0].begin(), fragments[0].begin() + *fixed);
    uint32_t count = 0;
    for (auto& [index, fragment] : fragments) {
        const auto payload = fragment.begin() + *fixed;
        message.insert(message.end(), payload, payload + payloadLength(fragment));
        if (const uint8_t* part = summedCount(fragment))
            count += RecordReader({part, sizeof count}).as<uint32_t>();
    }
    const auto length = static_cast<uint32_t>(message.size() - *fixed);
    std::memcpy(&message[offsetof(Cmd::t_NullCmd, payloadLength)], &length, sizeof length);
    if (uint8_t* sum = summedCount(message))
        std::memcpy(sum, &count, sizeof count);
    return message;
}

}  // namespace

std::optional<Bytes> FragmentJoiner::add(const RecordReader& fragment)
{
    const auto header = fragment.as<Cmd::t_NullCmd>();
    const size_t index = header.fragment >> 1 & 0x3F;
    const bool last = header.fragment & 0x80;

    find(header.packetId).fragments[index] = Bytes(fragment.bytes().begin(), fragment.bytes().end());
    if (!makeRoomFor(header.packetId))
        return std::nullopt;
    Message& message = find(header.packetId);
    if (last)
        message.count = index + 1;
    if (message.count == 0 || message.fragments.size() < message.count)
        return std::nullopt;

    auto fragments = std::move(message.fragments);
    const bool whole = fragments.rbegin()->first + 1 == message.count;
    std::erase_if(m_messages, [&](const Message& m) { return m.packetId == header.packetId; });
    return whole ? join(fragments) : std::nullopt;
}

bool FragmentJoiner::makeRoomFor(uint32_t packetId)
{
    const size_t own = sizeOf(find(packetId).fragments);
    size_t held = 0;
    for (const Message& message : m_messages)
        held += sizeOf(message.fragments);
    const bool fits = own <= kLargestMessage;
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
