// Messages as the server sends them, but with other lengths, counts, ids and texts, while a veteran plays.
#include <chrono>
#include <cmath>
#include <limits>

#include "Classes/messages/dispatch.h"
#include "Classes/net/client_connect.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/fuzzed_game.h"

namespace {

using Bytes = std::vector<uint8_t>;

// Keeps real records as samples while the game runs and gives altered copies of them to msgParse,
// so that handlers meet input that is nearly right and not mere noise. The tests state no
// expectation of their own beyond getting to the end.
class MessageFuzz : public FuzzedGame {
protected:
    void fuzz(int scene);

private:
    struct Message {
        std::vector<Bytes> received;  // a few, to be changed
        // Taken from the handler tables. A made-up record is no shorter than this, or it would be
        // dropped before its handler saw it.
        size_t leastLength;
    };

    void restart() override;
    void hear(std::span<const uint8_t> record);
    Bytes next();
    void changeFields(Bytes& record, size_t first);
    std::string changeText(std::string text);
    int32_t anyNumber();

    std::map<std::pair<int, int>, Message> messages_;  // by number and sub-code
};

// The game hears all, and so does this test.
void MessageFuzz::restart()
{
    // The base comes first, because the link made below replaces the one that the manager holds by
    // then. The new link copies a record in hear() and then passes it on unaltered.
    FuzzedGame::restart();
    GameManager* const manager = GameManager::GetInstance();
    manager->m_pClientConnect = std::make_unique<ga::net::ClientConnect>([=, this](auto record) {
        hear(record);
        manager->msgParse(record);
    });
    // Plain messages are filed with sub-code 0, extended ones under the extended number with their
    // own sub-code. The [] keeps samples from before an earlier restart and renews just the
    // length.
    for (const auto& [number, row] : GetMessageTables().game)
        messages_[{number, 0}].leastLength = row.leastLength;
    for (const auto& [number, row] : GetMessageTables().extended)
        messages_[{Cmd::kExtendedMessage, number}].leastLength = row.leastLength;
    // The extended number with sub-code 0 is no message of its own, so next() must not pick it.
    messages_.erase({Cmd::kExtendedMessage, 0});
}

void MessageFuzz::hear(std::span<const uint8_t> record)
{
    const auto header = RecordReader(record).as<Cmd::tagGameMsgEx>();
    if (header.byCmd != Cmd::kGameMessage)
        return;
    const bool isExtended = header.byParam == Cmd::kExtendedMessage;
    // Other messages have their first field where an extended one has its sub-code, so 0 stands in
    // for it, as in restart().
    const auto message = messages_.find({header.byParam, isExtended ? header.subCode : 0});
    if (message == messages_.end())
        return;
    auto& received = message->second.received;
    received.emplace_back(record.begin(), record.end());
    // A ninth sample pushes out one of the eight older ones at random. The newest is at index 8,
    // which below(8) can't give, so it stays.
    if (received.size() > 8)
        received.erase(received.begin() + static_cast<long>(below(8)));
}

// Ids of objects that exist are mixed in, since a handler that looks up an object would otherwise
// mostly stop there and leave the rest of its code untried.
int32_t MessageFuzz::anyNumber()
{
    constexpr auto kLimits = std::numeric_limits<int32_t>();
    const CScene* const scene = GetCurrentScene();
    if (scene && scene->GetChildNumber() > 0 && chance(3))
        return static_cast<int32_t>(
            scene->GetChildObjectByIndex(static_cast<int>(below(scene->GetChildNumber())))->GetID());
    if (GetMainPlayer() && chance(4))
        return static_cast<int32_t>(GetMainPlayer()->GetID());
    // The last three are bit patterns of floats, because the place they are written to may be read
    // as one.
    return oneOf({0, 1, 2, 3, -1, 17, 255, 1001, 9001, 70'000, kLimits.max(), kLimits.min(),
                  std::bit_cast<int32_t>(NAN), std::bit_cast<int32_t>(-1e30f), std::bit_cast<int32_t>(0.5f)});
}

// Overwrites bytes from first on and leaves the length alone. The header before it stays whole, so
// the record still reaches its handler. With fewer than four bytes behind the header no number is
// written.
void MessageFuzz::changeFields(Bytes& record, size_t first)
{
    for (size_t changes = 1 + below(4); changes > 0 && record.size() >= first + 4; --changes) {
        const int32_t number = anyNumber();
        // Most fields lie at a multiple of four behind the header.
        const size_t place =
            first + below(record.size() - first - 3) / (chance(4) ? 1 : 4) * (chance(4) ? 1 : 4);
        // The divisor and the factor above are drawn separately, so the place can lie beyond the
        // end. With 41 bytes and first at 21, the draw is at most 16, and times four that gives
        // 85; the limit brings it back to 37.
        std::memcpy(&record[std::min(place, record.size() - 4)], &number, 4);
    }
    if (chance(3) && record.size() > first) {
        const std::string_view text =
            oneOf({"%s%n%d", "<A href=\"7\">", "<BR>#ff00", "\xFF\xFE", "iron_sword"});
        // The text is cut at the end of the record and gets no closing zero, so it may run
        // straight into the next field.
        const size_t place = first + below(record.size() - first);
        std::copy_n(text.data(), std::min(text.size(), record.size() - place), &record[place]);
    }
}

// Of JSON, a list, or a call: other numbers, and pieces that are missing or come twice.
std::string MessageFuzz::changeText(std::string text)
{
    for (size_t changes = 1 + below(4); changes > 0 && !text.empty(); --changes) {
        // The search starts at a random place and may find nothing behind it. That change is then
        // simply left out.
        const size_t start = text.find_first_of("0123456789\":,[{@", below(text.size()));
        if (start == std::string::npos)
            continue;
        // A piece reaches from its mark to just before the next one, or to the end of the text. In
        // {"a":12,"b":3} the colon at 4 gives the piece :12, which may vanish, be doubled to
        // :12,:12 or become null.
        const size_t end = std::min(text.find_first_of(",:]}@", start + 1), text.size());
        const std::string piece = text.substr(start, end - start);
        text.replace(
            start, end - start,
            oneOf({std::string(), piece + "," + piece, std::to_string(anyNumber()), std::string("[]"),
                   std::string("{}"), std::string("null"), std::string("\"%s\""), std::string("1e99")}));
    }
    return text;
}

// Picks among the kinds and then among the samples of one, so a message that came once is tried as
// often as one that comes all the time. A kind without samples gets a record of zeros with a few
// changed fields.
Bytes MessageFuzz::next()
{
    const auto& [number, message] = *std::next(messages_.begin(), static_cast<long>(below(messages_.size())));
    // The header takes 17 bytes, and the sub-code of an extended message another four.
    const size_t header = number.first == Cmd::kExtendedMessage ? 21 : 17;
    if (message.received.empty()) {
        RecordWriter writer(Cmd::tagGameMsgEx(number.second));
        Bytes record(writer.bytes().begin(), writer.bytes().end());
        // The writer has put in the header of an extended message. For a plain one the number is
        // replaced here, and the sub-code, which is 0, becomes the start of its body.
        record[1] = static_cast<uint8_t>(number.first);
        record.resize(std::max(header, message.leastLength + below(200)));
        changeFields(record, header);
        return record;
    }
    Bytes record = oneOf(message.received);
    // A packed text comes last, and its length before it.
    constexpr uint8_t kZlib[] = {0x78, 0x9C};
    // These two bytes begin a zlib stream of the usual kind. The four before them must lie behind
    // the header, as the new length is written there.
    const auto packed = std::ranges::search(record, kZlib).begin();
    const auto packedAt = static_cast<size_t>(packed - record.begin());
    if (packed != record.end() && packedAt >= header + 4 && !chance(4)) {
        // Changing packed bytes would mostly just make the unpacking fail, so the text is
        // unpacked, changed and packed again. A stream that can't be unpacked gives an empty text,
        // which changeText() returns as it is.
        const std::string text =
            changeText(RecordReader(record)
                           .inflate(packedAt, static_cast<int64_t>(record.size() - packedAt))
                           .value_or(""));
        const Bytes stream = host::packZlib({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        record.resize(packedAt);
        const auto length = static_cast<uint32_t>(stream.size());
        // The new stream has another length, and with the old one the game might stop before it
        // reads the changed text.
        std::memcpy(&record[packedAt - 4], &length, 4);
        record.insert(record.end(), stream.begin(), stream.end());
    } else if (const auto text =
                   std::ranges::find(record.begin() + static_cast<long>(header), record.end(), '{');
               text != record.end() && !chance(4)) {
        // The tail is copied out before the erase, which makes the iterator invalid.
        const std::string changed = changeText({text, record.end()});
        record.erase(text, record.end());
        record.insert(record.end(), changed.begin(), changed.end());
    } else {
        changeFields(record, header);
    }
    // Cuts the record or lengthens it with zeros, but spares the header: 60 bytes with a header of
    // 17 become 17 to 76.
    if (chance(8))
        record.resize(header + below(record.size()));
    return record;
}

void MessageFuzz::fuzz(int scene)
{
    size_t count = 0;
    size_t away = 0;
    for (goTo(scene); goesOn(3);) {
        // Many a message leads away, where some of the next ones may find the game.
        away = isAt(scene) ? 0 : away + 1;
        // The count goes back to 0 when isAt() sees the scene again, so a journey that hasn't got
        // there is asked for anew in the next round.
        if (away > 20)
            goTo(scene);
        openScreen();  // it may be the one that a message feeds; most stay open
        if (chance(8))
            playFrames(1 + below(8));
        // One to eight messages come without a frame between them, as they may over a real link.
        // One of them can end the connection, and then the rest are not sent.
        for (size_t messages = 1 + below(8); messages > 0 && IsConnected(); --messages, ++count)
            GameManager::GetInstance()->msgParse(next());
        // With no frame at all the next burst meets what this one left half done.
        for (size_t frames = below(3); frames > 0; --frames)
            runner_.frame(nullptr);
    }
    // The figures tell how many kinds were changed from real samples and how many had to be made
    // up.
    const auto wasReceived = [](const auto& message) { return !message.second.received.empty(); };
    std::printf("%zu messages; %td of %zu kinds were received\n", count,
                std::ranges::count_if(messages_, wasReceived), messages_.size());
}

TEST_F(MessageFuzz, NothingThatTheServerSaysBreaksTheTown)
{
    fuzz(kLanternMarket);
}

TEST_F(MessageFuzz, NothingThatTheServerSaysBreaksAFight)
{
    fuzz(kFirstStage);
}

}  // namespace
