/*
 * Carries records between the server and one client, over a socket that is never waited for. What
 * is sent becomes a frame, enciphered if there is a key, and lies in a queue of timed pieces until
 * flush() finds them due; what arrives is gathered by receive() and taken out frame by frame by
 * next(). During a stay each kept record also goes into the Unheard that the server shares among
 * its links, so that goOn() on a later link can repeat it. Keep-alive frames serve as questions,
 * and their return tells which records may be forgotten.
 */
#include "host/server/game_link.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <cerrno>

namespace host {

namespace {

// Reads errno, so it must directly follow the call that failed. An interrupted call counts as one
// to try again.
bool wouldBlock()
{
    return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

// A client gives it back as soon as it has dealt with all that came before.
constexpr std::array<uint8_t, 2> kKeepAlive = {Cmd::kKeepAlive, 0};

void switchOn(int socket, int option)
{
    const int on = 1;
    setsockopt(socket, IPPROTO_TCP, option, &on, sizeof on);
}

}  // namespace

std::vector<uint8_t> packZlib(std::span<const uint8_t> plain)
{
    // compressBound() gives the worst case, so the buffer always suffices; compress() then puts
    // the real size into `size`.
    std::vector<uint8_t> packed(compressBound(plain.size()));
    uLongf size = packed.size();
    compress(packed.data(), &size, plain.data(), plain.size());
    packed.resize(size);
    return packed;
}

GameLink::GameLink(int socket, bool isGameServer, const Scenario& scenario, const ServerTime& time,
                   Unheard& unheard)
    : scenario_(scenario),
      time_(time),
      unheard_(unheard),
      socket_(socket),
      isGameServer_(isGameServer),
      pauseEnd_(time.ms())
{
    // Otherwise the system may hold a small record back until earlier ones are acknowledged.
    switchOn(socket_, TCP_NODELAY);
}

GameLink::~GameLink()
{
    // The client learns at once that the link is gone.
    const linger reset{1, 0};
    // Has to come before close(): with a linger time of zero, close() resets the connection
    // instead of ending it in the usual way.
    setsockopt(socket_, SOL_SOCKET, SO_LINGER, &reset, sizeof reset);
    close(socket_);
}

void GameLink::send(std::span<const uint8_t> record)
{
    sendFrame(record, false);
}

void GameLink::beginStay()
{
    // The numbering goes on rather than starting at 0: with `begin` at 4 and 3 records, the new
    // stay begins at 7. An answer to an older question, say up to 6, then removes nothing of the
    // new stay.
    unheard_ = {.account = account_.value_or(""), .records = {}, .begin = unheard_.end()};
    isInStay_ = true;
}

void GameLink::goOn()
{
    if (unheard_.account != account_)
        return;
    isInStay_ = true;
    // Uses transmit(), as sendFrame() would add to the very records this loop walks through.
    for (const auto& [payload, isCompressed] : unheard_.records)
        transmit(payload, isCompressed);
}

void GameLink::askWhatIsHeard()
{
    if (!isInStay_ || isEnding_ || losesAnswers_ || askedUpTo_ >= unheard_.end() || unheard_.records.empty())
        return;
    // Goes past sendFrame(), so the question isn't itself kept as something to be heard. One is
    // asked only if records came since the last: after asking up to 5, an end of 7 asks again.
    transmit(kKeepAlive, false);
    asked_.push_back(askedUpTo_ = unheard_.end());
}

bool GameLink::tellsWhatIsHeard(std::span<const uint8_t> payload)
{
    // Only the first bytes are compared, as an enciphered payload may carry padding. A keep-alive
    // that answers no question is left to next().
    if (asked_.empty() || payload.size() < kKeepAlive.size() ||
        !std::ranges::equal(payload.first(kKeepAlive.size()), kKeepAlive))
        return false;
    // With `begin` at 3 and a question up to 5, two records go and `begin` becomes 5.
    for (; unheard_.begin < asked_.front(); ++unheard_.begin)
        unheard_.records.pop_front();
    asked_.pop_front();
    return true;
}

void GameLink::cut()
{
    // Must come before `isEnding_` is set, which stops all further questions and frames. isOver()
    // then waits for the answer.
    askWhatIsHeard();
    isEnding_ = true;
}

void GameLink::pause(uint32_t milliseconds)
{
    // Starts from the end of a pause still running, so pauses add up.
    pauseEnd_ = timeIn(0) + milliseconds;
}

uint32_t GameLink::timeIn(uint32_t milliseconds) const
{
    const uint32_t time = time_.ms() + milliseconds;
    // The signed difference stays right when the 32-bit clock wraps. With a pause until 900, a
    // time of 250 gives 900 and one of 1050 stays.
    return static_cast<int32_t>(pauseEnd_ - time) > 0 ? pauseEnd_ : time;
}

void GameLink::sendFrame(std::span<const uint8_t> payload, bool compressed)
{
    // Kept before transmit() may drop it, so a record sent while the link is cut or mute still
    // reaches the player by the next one.
    if (isInStay_)
        unheard_.records.push_back({{payload.begin(), payload.end()}, compressed});
    transmit(payload, compressed);
}

void GameLink::transmit(std::span<const uint8_t> payload, bool compressed)
{
    if (isEnding_ || losesAnswers_)
        return;
    std::vector<uint8_t> frame;
    ga::net::appendFrame(frame, payload, key_ ? &*key_ : nullptr, compressed);
    // With a limit of 2, two frames go out whole, the third is halved, and nothing follows it.
    if (scenario_.cutAfter && framesSent_ >= *scenario_.cutAfter) {
        frame.resize(frame.size() / 2);
        isEnding_ = true;
    }
    ++framesSent_;

    const size_t pieceSize = scenario_.pieceSize ? scenario_.pieceSize : frame.size();
    uint32_t readyAt = timeIn(scenario_.delayMs);
    for (size_t start = 0; start < frame.size(); start += pieceSize) {
        const auto piece = std::span(frame).subspan(start, std::min(pieceSize, frame.size() - start));
        // A frame of 10 bytes in pieces of 4 gives 4, 4 and 2 bytes, a millisecond apart. A later
        // frame may be due earlier, but the queue keeps the order.
        outgoing_.push_back({readyAt++, {piece.begin(), piece.end()}});
    }
}

void GameLink::receive()
{
    std::array<uint8_t, 65536> bytes;
    const ssize_t count = recv(socket_, bytes.data(), bytes.size(), MSG_DONTWAIT);
    if (count > 0)
        received_.append(std::span(bytes).first(count));
    else if (count == 0 || !wouldBlock())
        isOver_ = true;
    switchOn(socket_, TCP_QUICKACK);  // the client's system holds small records back until then
}

std::optional<RecordReader> GameLink::next()
{
    // Heard answers are looked for first, even on a link that is ending or deaf, since a cut link
    // is over only when they have come. Other frames are then taken out and dropped.
    while (const auto frame = received_.next(key_ ? &*key_ : nullptr))
        if (!tellsWhatIsHeard(frame->payload) && !isEnding_ && !losesRequests_)
            return RecordReader(frame->payload);
    return std::nullopt;
}

int GameLink::flush()
{
    askWhatIsHeard();
    while (!outgoing_.empty()) {
        auto& [readyAt, bytes] = outgoing_.front();
        const int wait = static_cast<int>(readyAt - time_.ms());
        if (wait > 0)
            return wait;
        const ssize_t count = ::send(socket_, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
        // The socket's buffer is full. The server's poll watches only for input, so a short wait
        // brings it back here.
        if (count < 0 && wouldBlock())
            return 1;
        if (count < 0) {
            isOver_ = true;
            return -1;
        }
        // The system may take just part of a piece; the rest stays in front.
        bytes.erase(bytes.begin(), bytes.begin() + count);
        if (bytes.empty())
            outgoing_.pop_front();
    }
    return -1;
}

}  // namespace host
