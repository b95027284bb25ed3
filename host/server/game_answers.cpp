// What the small game server answers.
#include <istream>

#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr uint32_t kFirstSerial = 1000;
constexpr uint32_t kQueueMs = 300;  // for each player in it

// Blocks nothing: each pause() only moves the earliest send time of what follows. Without a delay,
// a length of 3 sends positions 3, 2 and 1 at 0, 300 and 600 ms, and the token's answer follows at
// 900.
void sendQueue(GameLink& link, int length)
{
    for (; length > 0; --length) {
        Cmd::tagGameQueue queue{};
        queue.position = length;
        link.send(queue);
        link.pause(kQueueMs);
    }
}

void tellTime(GameLink& link)
{
    Cmd::tagServerTime answer{};
    answer.seconds = link.time().calendar();
    link.sendOnce(answer);
}

}  // namespace

void sendRoleList(GameLink& link, const std::string& roles)
{
    Cmd::tagRoleList list{};
    list.accid = kAccountId;
    link.sendPacked(list, roles);
}

// A refusing scenario overrides even a known token. The pointer leads into `admitted_` itself, so
// it holds only while that entry stays.
const std::string* GameServer::findAccount(std::string_view token) const
{
    const auto known = admitted_.find(token);
    return scenario_.refuseToken || known == admitted_.end() ? nullptr : &known->second;
}

void GameServer::addGameAnswers()
{
    on<Cmd::tagMsgTokenCheck>([this](GameLink& link, Cmd::tagMsgTokenCheck check) {
        // Comes before any reply, so that even the refusals below go out enciphered with the
        // token.
        link.setKey(Cmd::text(check.token));
        if (scenario_.isFull) {
            Cmd::tagLoginLock full{};
            full.textId = *scenario_.isFull;
            return link.send(full);
        }
        const std::string* account = findAccount(Cmd::text(check.token));
        // Only a known token queues; an unknown one gets its -2 without waiting.
        if (account)
            sendQueue(link, scenario_.queue);
        Cmd::tagMsgTokenCheck answer{};
        answer.result = account ? 1 : -2;
        answer.serverTime = time_.ms();
        answer.nextSerial = kFirstSerial;
        link.send(answer);
        if (!account)
            return;
        link.admit(*account);
        if (scenario_.roles)
            sendRoleList(link, *scenario_.roles);
        else if (welcome_)
            welcome_(link);
    });
    on<Cmd::tagTokenReconnection>([this](GameLink& link, Cmd::tagTokenReconnection reconnection) {
        link.setKey(Cmd::text(reconnection.token));
        const std::string* account = findAccount(Cmd::text(reconnection.token));
        // Before the answer, as that has him ask again for what he still awaits.
        if (account) {
            // Must precede goOn(), which compares the link's account with that of the unheard
            // records and sends nothing when they differ.
            link.admit(*account);
            link.goOn();
        }
        Cmd::tagTokenReconnection answer{};
        answer.result = account ? 1 : -1;
        answer.serverTime = time_.ms();
        // goOn() may have begun the stay again, and then send() would keep this answer and repeat
        // it on a later link, where it answers nothing.
        link.sendOnce(answer);
        if (account && welcomeBack_)
            welcomeBack_(link);
    });
    on<Cmd::tagPing>([](GameLink& link, Cmd::tagPing ping) { link.sendOnce(ping); });
    on<Cmd::tagServerTime>(tellTime);
    onOrder("later", [this](GameLink& link, std::istream& words) {
        constexpr int kHour = 3600, kMost = 1000;
        int hours = 0;
        // Keeps the product small: 1000 hours make 3,600,000, which fits an int. "later 2" skips
        // 7200, and "later 0" is turned down before the clock moves.
        if (!(words >> hours) || hours < 1 || hours > kMost)
            return false;
        time_.skip(static_cast<uint32_t>(hours * kHour));
        tellTime(link);
        return true;
    });
}

}  // namespace host
