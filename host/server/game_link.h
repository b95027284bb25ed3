// One client of the small game server: its socket, its key and what is on its way to it.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/net/frames.h"
#include "Classes/net/record.h"
#include "host/server/server_time.h"

namespace host {

// How the server behaves. Tests change it while the server runs.
struct Scenario {
    // The login server lets nobody in and gives this reason.
    std::optional<uint8_t> refuseLogin = {};
    // The game server lets nobody in: it is full, and says so with a text of the client, or it knows no
    // token, not even from those who reconnect.
    std::optional<int32_t> isFull = {};
    bool refuseToken = false;
    int queue = 0;                          // players who are let in before, one after the other
    std::optional<std::string> roles = {};  // the account's roles as JSON, in place of the welcome

    uint32_t delayMs = 0;              // before an answer goes out
    size_t pieceSize = 0;              // so many bytes go out in a millisecond, 0 for all
    std::optional<int> cutAfter = {};  // so many frames of a link, then half of one, and the link breaks
};

// A zlib stream of the bytes.
std::vector<uint8_t> packZlib(std::span<const uint8_t> plain);

// What the player was told and may not have heard yet. When his link breaks, the next one begins with it.
struct Unheard {
    struct Record {
        std::vector<uint8_t> payload;
        bool isCompressed;
    };
    uint64_t end() const { return begin + records.size(); }

    std::string account;
    std::deque<Record> records;
    uint64_t begin = 0;  // how many he has heard
};

class GameLink {
public:
    // Takes over the socket. The scenario is looked at whenever something is sent.
    GameLink(int socket, bool isGameServer, const Scenario& scenario, const ServerTime& time,
             Unheard& unheard);
    ~GameLink();
    GameLink(const GameLink&) = delete;

    void send(std::span<const uint8_t> record);
    void send(RecordWriter& record) { send(record.bytes()); }
    template <Cmd::Packed Record>
    void send(const Record& record)
    {
        send({reinterpret_cast<const uint8_t*>(&record), sizeof record});
    }
    // The text follows as a zlib stream, whose size goes into the record's `length`.
    template <Cmd::Packed Record>
    void sendPacked(Record record, std::string_view text)
    {
        const auto packed = packZlib({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        record.length = static_cast<decltype(record.length)>(packed.size());
        send(RecordWriter(record).addBytes(packed));
    }
    // The entries follow the record, and their number goes into its `count`.
    template <Cmd::Packed List, class Entries>
    void sendList(List list, const Entries& entries)
    {
        list.count = static_cast<decltype(list.count)>(std::size(entries));
        RecordWriter record(list);
        for (const auto& entry : entries)
            record.add(entry);
        send(record);
    }
    void sendCompressed(std::span<const uint8_t> record) { sendFrame(packZlib(record), true); }
    // What would come too late on the next link.
    template <Cmd::Packed Record>
    void sendOnce(const Record& record)
    {
        transmit({reinterpret_cast<const uint8_t*>(&record), sizeof record}, false);
    }

    // A role is in the game. What this link loses from now on the next one tells him, by goOn().
    void beginStay();
    void goOn();

    // Enciphers what follows, both ways.
    void setKey(std::string_view text) { key_ = sessionKeyFrom(text); }
    // Lets time pass between what was sent and what follows.
    void pause(uint32_t milliseconds);
    // Answers nothing more, and breaks the link once what was sent is heard.
    void cut();
    // As where a phone finds no network: nobody notices at first that what is sent from now on is lost.
    void loseAnswers() { losesAnswers_ = true; }
    void loseAll() { losesRequests_ = losesAnswers_ = true; }

    bool isGameServer() const { return isGameServer_; }
    // Its token was good, and is this account's: it may be sent what it didn't ask for.
    void admit(const std::string& account) { account_ = account; }
    bool isAdmitted() const { return account_ && !isEnding_; }
    // Whose roles it can have; none before it is admitted.
    const std::optional<std::string>& account() const { return account_; }
    const ServerTime& time() const { return time_; }

    // For the server's loop.
    int socket() const { return socket_; }
    bool isOver() const { return isOver_ || (isEnding_ && outgoing_.empty() && asked_.empty()); }
    void receive();
    // The next record that came whole.
    std::optional<RecordReader> next();
    // Sends what is due. Gives the milliseconds until more is, -1 when nothing waits.
    int flush();

private:
    struct Piece {
        uint32_t readyAt;
        std::vector<uint8_t> bytes;
    };
    void sendFrame(std::span<const uint8_t> payload, bool compressed);
    void transmit(std::span<const uint8_t> payload, bool compressed);
    void askWhatIsHeard();
    bool tellsWhatIsHeard(std::span<const uint8_t> payload);
    // After `milliseconds`, or at the end of a longer pause.
    uint32_t timeIn(uint32_t milliseconds) const;

    const Scenario& scenario_;
    const ServerTime& time_;
    Unheard& unheard_;
    const int socket_;
    const bool isGameServer_;
    std::optional<std::string> account_;
    bool isInStay_ = false;
    bool isEnding_ = false;
    bool losesRequests_ = false;
    bool losesAnswers_ = false;
    bool isOver_ = false;
    int framesSent_ = 0;
    uint32_t pauseEnd_;
    std::optional<SessionKey> key_;
    ga::net::FrameReader received_;
    std::deque<Piece> outgoing_;
    uint64_t askedUpTo_ = 0;      // of what is unheard
    std::deque<uint64_t> asked_;  // and the questions on their way
};

}  // namespace host
