// What the small login server answers.
#include <unistd.h>

#include <algorithm>
#include <random>

#include "Classes/net/records/login.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Reasons to refuse an account.
constexpr uint8_t kWrongPassword = 0;

// The three pieces around the choice in sendNotice are joined without anything between them, so
// each has to bring its own line breaks.
constexpr std::string_view kGreeting =
    "\n#F3CE9F欢迎来到玉京夜行\n"
    "月满之夜，玉京的城门只为提灯的人打开。带上你的灯笼，沿青石桥一路向北，天亮之前赶到城下。\n";
constexpr std::string_view kIsKept =
    "#F3CE9F灯市记得你\n"
    "游戏关了，灯也不灭：你的行者留在这台机器上，下回接着上路。\n";
constexpr std::string_view kIsLost =
    "#F3CE9F灯市只记今夜\n"
    "游戏一关，今夜走过的路就散了。\n";
constexpr std::string_view kNews =
    "#F3CE9F今晚的夜市\n"
    "灯铺新到一批走马灯；听雨巷的说书人正讲到旧王陵；渡口的船家说，子时以后不再载客。\n"
    "#F3CE9F行路小记\n"
    "夜里起雾时，跟着萤火走。遇见白衣人不要回头。灯油用尽之前，记得回到最近的驿站。\n"
    "祝各位行者一路平安。";

// How full a zone is.
enum Crowd : uint8_t { Free, Full, Busy };

// A zone's number is its place here plus one: sendZones counts them out and isClosed looks them up
// by it, so moving a line renumbers zones for the client. The last, number 12, is closed.
constexpr struct {
    const char* name;
    const char* group;
    Crowd crowd;
    bool recommended = false;
    bool open = true;
} kZones[] = {
    {"青石桥", "月华区", Free, true}, {"长灯街", "月华区", Busy}, {"听雨巷", "月华区", Full},
    {"望月楼", "月华区", Busy},       {"旧王陵", "月华区", Full}, {"白鹿驿", "月华区", Free},
    {"夜市口", "月华区", Busy},       {"红药桥", "月华区", Free}, {"龙门渡", "月华区", Free},
    {"渡云津", "星河区", Free, true}, {"落星坡", "星河区", Free}, {"玉京城下", "星河区", Free, false, false},
};

void sendNotice(GameLink& link, bool isKept)
{
    const std::string notice = std::string(kGreeting).append(isKept ? kIsKept : kIsLost).append(kNews);
    Cmd::tagLoginMsgNotice piece{};
    // Counts bytes, not characters: in UTF-8 a Chinese character takes three. The cast would cut a
    // larger size silently, so the joined texts must fit the field's type.
    piece.length = static_cast<decltype(piece.length)>(notice.size());
    link.send(RecordWriter(piece).addBytes(notice));
}

// Sixteen letters that nobody guesses.
std::string makeSecret()
{
    // All of these may stand in a salt for crypt, as makeSetting needs. There are 64, which
    // divides the range of a 32-bit random number evenly, so % favours none; sixteen of them give
    // 64^16 = 2^96 secrets.
    constexpr std::string_view kDigits = "./0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    std::string secret;
    std::random_device random;
    for (int i = 0; i < 16; ++i)
        secret += kDigits[random() % kDigits.size()];
    return secret;
}

// The salt and the cost of a new hash: as many rounds as take a twentieth of a second.
std::string makeSetting()
{
    // $6$ picks SHA-512 in crypt. Each stored hash carries its own rounds and salt, so another
    // number here leaves existing accounts usable.
    return "$6$rounds=100000$" + makeSecret();
}

// An earlier hash does for the setting. "" when there can be none.
std::string hashOf(std::string_view password, const std::string& setting)
{
    // crypt wants text that ends in a null, which a string_view needn't have. Its result lies in
    // storage that the next call may overwrite, so it is copied at once. Failure shows as null or
    // as text that begins with *.
    const char* hash = crypt(std::string(password).c_str(), setting.c_str());
    return hash && *hash != '*' ? hash : "";
}

// Takes as long whatever differs.
bool isSame(std::string_view one, std::string_view other)
{
    // Unequal lengths count from the start, as the loop sees only the shared part: "ab" and "abc"
    // would pass it.
    unsigned difference = one.size() != other.size();
    for (size_t i = 0; i < std::min(one.size(), other.size()); ++i)
        difference |= static_cast<unsigned>(one[i] ^ other[i]);
    return difference == 0;
}

// The account of somebody whom a channel lets in, without a password of ours. No one that is registered has
// such a name, as nobody can type it.
constexpr char kOfChannel = '\n';
// loginType 3 and uuid "abc" give "3\nabc", so the same user name in two channels makes two
// accounts.
std::string outsider(std::string_view channel, std::string_view user)
{
    return std::string(channel).append(1, kOfChannel).append(user);
}

// Whether nobody gets into this zone now. Says so.
bool isClosed(GameLink& link, uint32_t zone)
{
    constexpr int32_t kInMaintenance = 4026;  // a text
    // Numbers outside the table count as not closed. The range is checked first, since zone - 1
    // would wrap for 0.
    if (zone < 1 || zone > std::size(kZones) || kZones[zone - 1].open)
        return false;
    Cmd::tagLoginLock lock{};
    lock.textId = kInMaintenance;
    link.send(lock);
    return true;
}

void sendZones(GameLink& link)
{
    Cmd::tagLoginMsgServerList list{};
    list.count = std::size(kZones);
    RecordWriter answer(list);
    uint32_t id = 0;
    for (const auto& [name, group, crowd, recommended, open] : kZones) {
        Cmd::tagZone zone{};
        Cmd::setText(zone.name, name);
        Cmd::setText(zone.group, group);
        zone.zoneid = ++id;
        zone.recommended = recommended;
        zone.state = crowd;
        zone.open = open;
        answer.add(zone);
    }
    link.send(answer);
}

}  // namespace

bool GameServer::makeAccount(std::string_view account, std::string_view password)
{
    // Comes before the hash, which is slow on purpose; the password of a name that is taken stays
    // as it was.
    if (passwords_.contains(account))
        return false;
    const std::string hash = hashOf(password, makeSetting());
    if (hash.empty())
        return false;
    passwords_.emplace(account, hash);
    save();  // the client remembers it from now on
    return true;
}

bool GameServer::opensAccount(std::string_view account, std::string_view password)
{
    const auto known = passwords_.find(account);
    // While there are no accounts at all, the first login makes one from what was typed; later an
    // unknown name is refused.
    if (known == passwords_.end())
        return passwords_.empty() && makeAccount(account, password);
    const std::string hash = hashOf(password, known->second);
    return !hash.empty() && isSame(hash, known->second);
}

// Checks nothing itself: callers decide beforehand who gets in. admitted_ holds the full account
// name under the token before the client learns the token.
void GameServer::assignGameServer(GameLink& link, const std::string& account)
{
    const std::string token = makeSecret();
    admitted_[token] = account;

    Cmd::tagLoginMsgGameServer server{};
    Cmd::setText(server.address, "127.0.0.1");
    server.port = game_.port();
    Cmd::setText(server.token, token);
    // Cuts the channel off: "3\nabc" becomes "abc". A name without kOfChannel stays whole, as npos
    // + 1 is 0.
    Cmd::setText(server.account, account.substr(account.find(kOfChannel) + 1));
    server.userid = kAccountId;
    link.send(server);
}

void GameServer::addLoginAnswers()
{
    on<Cmd::tagLoginMsgLoginCheck>(
        [](GameLink& link, Cmd::tagLoginMsgLoginCheck check) { link.send(check); });
    on<Cmd::tagLoginMsgAccountLogin>([this](GameLink& link, Cmd::tagLoginMsgAccountLogin login) {
        if (isClosed(link, login.zoneid))
            return;
        // A uuid that isn't empty marks a login through a channel; || then skips opensAccount, so
        // neither a password is compared nor a first account made.
        const bool isOutsider = *login.uuid;
        const bool isOpen = isOutsider || opensAccount(Cmd::text(login.account), Cmd::text(login.password));
        if (isOpen && !scenario_.refuseLogin)
            return assignGameServer(
                link, isOutsider ? outsider(std::to_string(login.loginType), Cmd::text(login.uuid))
                                 : std::string(Cmd::text(login.account)));
        // A refusal set in the scenario wins even over a right password; without one, only the
        // password can have failed.
        login.reason = scenario_.refuseLogin.value_or(kWrongPassword);
        link.send(login);
    });
    on<Cmd::tagLoginMsgRegister>([this](GameLink& link, Cmd::tagLoginMsgRegister registration) {
        registration.result = makeAccount(Cmd::text(registration.account), Cmd::text(registration.password));
        link.send(registration);
    });
    on<Cmd::tagAuthToken>([this](GameLink& link, Cmd::tagAuthToken login) {
        if (isClosed(link, login.zoneid))
            return;
        if (!scenario_.refuseLogin)
            return assignGameServer(link, outsider(Cmd::text(login.channel), Cmd::text(login.userid)));
        login.result = *scenario_.refuseLogin;
        link.send(login);
    });
    on<Cmd::tagClientInfo>([this](GameLink& link) {
        sendNotice(link, !kept_.path.empty());
        sendZones(link);
    });
    on<Cmd::tagLoginMsgDebugLogin>([this](GameLink& link, Cmd::tagLoginMsgDebugLogin login) {
        assignGameServer(link, outsider("", std::to_string(login.id)));
    });
}

}  // namespace host
