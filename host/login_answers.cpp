// What the small login server answers.
#include "Classes/net/login_records.h"
#include "host/game_server.h"

namespace host {

namespace {

// Reasons to refuse an account.
constexpr uint8_t kWrongPassword = 0;

// The count in the head has to match the number of zones added behind it.
void sendZones(GameLink& link)
{
    Cmd::tagZone zone{};
    Cmd::setText(zone.name, "Loopback");
    zone.zoneid = 1;
    zone.recommended = 1;
    zone.open = 1;

    Cmd::tagLoginMsgServerList list{};
    list.count = 1;
    link.send(RecordWriter(list).add(zone));
}

}  // namespace

// An unknown account is created with the password it comes with, so its first login succeeds.
// try_emplace leaves a known one untouched, and the comparison is then with the password stored
// first.
bool GameServer::opensAccount(std::string_view account, std::string_view password)
{
    return passwords_.try_emplace(std::string(account), password).first->second == password;
}

// Ends each login that succeeds. The number in the token is one more than the tokens handed out
// before, so the first is "token 1 of the small server"; it is kept in tokens_ as well as sent.
// Whatever the account, the user id is the same.
void GameServer::assignGameServer(GameLink& link, std::string_view account)
{
    const std::string token = "token " + std::to_string(tokens_.size() + 1) + " of the small server";
    tokens_.push_back(token);

    Cmd::tagLoginMsgGameServer server{};
    Cmd::setText(server.address, "127.0.0.1");
    server.port = game_.port();
    Cmd::setText(server.token, token);
    Cmd::setText(server.account, account);
    server.userid = kAccountId;
    link.send(server);
}

// The answers that capture this use the server's passwords, tokens and scenario, so they must not
// be called after it is gone.
void GameServer::addLoginAnswers()
{
    setAnswer(Request::Login, 1, [](GameLink& link, const RecordReader& request) {
        link.send(request.as<Cmd::tagLoginMsgLoginCheck>());
    });
    setAnswer(Request::Login, 3, [this](GameLink& link, const RecordReader& request) {
        auto login = request.as<Cmd::tagLoginMsgAccountLogin>();
        const bool isOutsider = *login.uuid;
        // A login with a uuid needs no password and leaves no entry in passwords_, since
        // opensAccount() is then not called. The scenario is asked afterwards and can refuse
        // either kind.
        const bool isOpen = isOutsider || opensAccount(Cmd::text(login.account), Cmd::text(login.password));
        if (isOpen && !scenario_.refuseLogin)
            return assignGameServer(link, Cmd::text(isOutsider ? login.uuid : login.account));
        login.reason = scenario_.refuseLogin.value_or(kWrongPassword);
        link.send(login);
    });
    setAnswer(Request::Login, 7, [this](GameLink& link, const RecordReader& request) {
        auto registration = request.as<Cmd::tagLoginMsgRegister>();
        const std::string account(Cmd::text(registration.account));
        // 1 for a new account, 0 for a name that is taken, whose old password stays.
        registration.result = passwords_.try_emplace(account, Cmd::text(registration.password)).second;
        link.send(registration);
    });
    setAnswer(Request::Login, 9, [this](GameLink& link, const RecordReader& request) {
        auto login = request.as<Cmd::tagAuthToken>();
        if (!scenario_.refuseLogin)
            return assignGameServer(link, Cmd::text(login.userid));
        login.result = *scenario_.refuseLogin;
        link.send(login);
    });
    setAnswer(Request::Login, 10, [](GameLink& link, const RecordReader&) { sendZones(link); });
    // The number itself, in decimal, serves as the account name, and neither a password nor the
    // scenario is asked for.
    setAnswer(Request::Login, 11, [this](GameLink& link, const RecordReader& request) {
        assignGameServer(link, std::to_string(request.as<Cmd::tagLoginMsgDebugLogin>().id));
    });
}

}  // namespace host
