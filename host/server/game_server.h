// A small login server and game server on loopback, in a thread of their own: they lead a client into the
// game over real sockets, for playing without a server and for tests.
//
// Each request has an answer in a table. Those of the login, the link and scripts are there from the start;
// those of a world with roles and scenes are in the areas that areas.inc lists. An answer is a function, and
// its parameters say what it needs (acts.h):
//
//     void breakThrough(Player& player, Cmd::tagHorcruxStep request);
//     void exchange(Player& player, int index, int count);
//
//     server.on<Cmd::tagHorcruxStep>(breakThrough);
//     server.onCall("convertgoods", exchange);
//
// What it sends to a player reaches him once: his next link brings what a broken one has lost.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "host/server/acts.h"
#include "host/server/game_link.h"
#include "host/server/loopback.h"

namespace host {

// The number that clients know their accounts by, whoever plays here.
inline constexpr uint32_t kAccountId = 1;

// The account's roles, as JSON.
void sendRoleList(GameLink& link, const std::string& roles);

class GameServer {
public:
    // All run on the server's thread, which waits for nothing else: use the link, not the server.
    using Answer = std::function<void(GameLink&, const RecordReader& request)>;
    using Function = std::function<std::string(GameLink&, const std::string& text)>;
    using Order = std::function<bool(GameLink&, std::istream& words)>;
    using Action = std::function<void(GameLink&)>;

    // The login server enciphers with this key from the first byte. Port 0 picks a free one.
    explicit GameServer(std::string loginKey, uint16_t loginPort = 0);
    ~GameServer();
    GameServer(const GameServer&) = delete;

    // 0 when it couldn't listen.
    uint16_t loginPort() const { return login_.port(); }
    uint16_t gamePort() const { return game_.port(); }

    // Changes hold from the next request on.
    void setScenario(Scenario scenario);
    // Whose player plays here. It must outlive the server.
    void setRealm(Realm& realm);
    // Goes on with the accounts, roles and unions that an earlier server has left in this folder, and keeps
    // them there from now on: twice a second, when a client goes, and at its own end. Comes after
    // setRealm() and before the first client. Only one server at a time keeps a folder.
    void keepIn(const std::string& folder);
    // For an area that answers before a role is in the game.
    Realm& realm() const { return *realm_; }

    // Answers records of this type, whichever number it bears.
    template <class Record>
    void on(auto act)
    {
        const auto [kind, number] = requestOf<Record>();
        setAnswer(kind, number, answerBy<Record>(realm_, std::function(act)));
    }
    // The same for records that come in an envelope.
    template <class Record>
    void onRelayed(auto act)
    {
        const auto [kind, number] = requestOf<Record>();
        setAnswer(kind == Request::Extended ? Request::RelayedExtended : Request::Relayed, number,
                  answerBy<Record>(realm_, std::function(act)));
    }
    // What scripts notify or call by name.
    void onCall(const std::string& name, auto act)
    {
        setFunction(name, functionBy(realm_, std::function(act)));
    }
    // What a track tells the server, for the client that plays. The act gets the words behind the name, and
    // gives false when they make no sense.
    void onOrder(const std::string& name, auto act) { setOrder(name, byLink(realm_, std::function(act))); }
    // Calls `act` so often for the client that plays, while there is one.
    void every(uint32_t milliseconds, auto act) { addPush(milliseconds, byLink(realm_, std::function(act))); }

    // What the first three come down to: an answer by its kind and number, and a function that gets the text
    // as it came. A remote call gets the result of one for its answer; a name without a function gives "".
    // They return what has answered so far.
    Answer setAnswer(Request kind, int number, Answer answer);
    Function setFunction(const std::string& name, Function function);
    // What a client gets once its login is accepted; without it, nothing.
    void setWelcome(Action welcome);
    // What one gets who comes back after his link broke: records of the broken one may be lost.
    void onReturn(auto act) { setWelcomeBack(byLink(realm_, std::function(act))); }
    // Calls `act` for every client of the game server: for what happens without a request.
    void forPlayers(auto act) { forLinks(byLink(realm_, std::function(act))); }
    // Carries out what a track tells it, such as "cut". False when it can't.
    bool obey(const std::string& words);
    // Answers all that has come, at the time of this clock. From the first call on it does nothing between
    // two calls, so that every run takes the same course; that one should come before the first client.
    void step(const platform::Clock& clock);
    // The last thousand records that came, in order; enciphered ones with their padding.
    std::vector<std::vector<uint8_t>> requests() const;

private:
    struct Push {
        uint32_t interval;
        Action action;
        uint32_t last = 0;
    };

    // What outlasts it.
    struct Kept {
        std::string path;     // the folder; empty when nothing does
        std::string content;  // as it was written last
        uint32_t at = 0;      // when it was looked through last, by the steady clock
        int lock = -1;        // the folder, locked as long as it is open
        bool hasFailed = false;
    };

    void setOrder(const std::string& name, Order order);
    void setWelcomeBack(Action welcome);
    void forLinks(const Action& action);
    void addPush(uint32_t milliseconds, Action action);
    void addLoginAnswers();
    void addGameAnswers();
    void addScriptAnswers();
    template <class Call>
    std::string runFunction(GameLink& link, const RecordReader& request);
    template <class Envelope>
    void answerRelayed(GameLink& link, const RecordReader& request);
    // False for one that is known, or can't be made.
    bool makeAccount(std::string_view account, std::string_view password);
    // Whether the password fits. While there are no accounts the first one is made with it: the client may
    // remember one that was lost with its folder.
    bool opensAccount(std::string_view account, std::string_view password);
    // Names the game server to a client, with the token that admits it there.
    void assignGameServer(GameLink& link, const std::string& account);
    // The account that has got this token; null when it admits nobody.
    const std::string* findAccount(std::string_view token) const;
    void save();

    void run();
    void stopThread();
    void wake();
    // Waits so long for something to come, -1 for ever, and deals with it. False when nothing came.
    bool serveFor(std::unique_lock<std::mutex>& lock, int milliseconds);
    // The client that was admitted last; null without one.
    GameLink* player() const;
    int push();
    int flush();
    void accept(const Listener& listener);
    void serve(GameLink& link);
    void answer(GameLink& link, const RecordReader& request);

    const std::string loginKey_;
    const Listener login_;
    const Listener game_;
    int wakePipe_[2] = {-1, -1};
    std::thread thread_;

    // Held by the server's thread but while it waits; guards all that follows.
    mutable std::mutex mutex_;
    bool isStopping_ = false;
    Realm* realm_ = nullptr;
    Scenario scenario_;
    ServerTime time_;
    Unheard unheard_;
    std::map<std::string, Order> orders_;
    Action welcome_;
    Action welcomeBack_;
    std::vector<Push> pushes_;
    std::map<std::pair<Request, int>, Answer> answers_;
    std::map<std::string, Function, std::less<>> functions_;
    std::vector<std::unique_ptr<GameLink>> links_;
    std::deque<std::vector<uint8_t>> requests_;
    std::map<std::string, std::string, std::less<>> passwords_;  // hashed, by account
    std::map<std::string, std::string, std::less<>> admitted_;   // accounts by token
    Kept kept_;
};

}  // namespace host
