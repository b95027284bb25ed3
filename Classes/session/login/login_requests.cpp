/*
 * Turns the player's choices into records for the login server and then carries the login over to
 * the game server. New links to the login server come from connectLogin, which holds up the caller
 * until the link stands or has failed. Link numbers are kept in GameManager's m_login; by them
 * later calls tell whether an answer can still come and whether the login server may lead the
 * player on. EnterGameServer needs GetLogicServerInfo to be filled, and OnEnteredGameServer
 * follows once the game server has accepted the player.
 */
#include "Classes/session/login/login_requests.h"

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "Classes/net/session_cipher.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/startup.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/device_texts.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "platform/settings.h"
#include "platform/shell.h"

using ga::console::OutputEx;

namespace {

constexpr unsigned kReportPatienceMs = 20000;

LoginProgress& progress()
{
    return GameManager::GetInstance()->m_login;
}

ga::net::ClientConnect& connection()
{
    return *GameManager::GetInstance()->m_pClientConnect;
}

std::string deviceId()
{
    return platform::shell().localMacAddress();
}

// Whether an answer can still come on it.
bool isOpen(uint32_t link)
{
    // Both tests are needed: a connection may be open and yet be a later one. If the report went
    // out on link 4 and the connection is now link 5, no answer to that report can come any more.
    return !connection().isOver() && connection().linkNumber() == link;
}

// Never the password.
void logAccountLogin(const Cmd::tagLoginMsgAccountLogin& login)
{
    OutputEx(14, "Login Account[byCmd:%d ,byParam:%d ,deviceid:%s ,account:%s ,zoneid:%u]\n", login.byCmd,
             login.byParam, login.deviceid, login.account, login.zoneid);
}

// The braces leave every other field at zero. FastLogin then fills in the zone, while LoginGame
// sends it as 0.
Cmd::tagLoginMsgAccountLogin accountLogin(const std::string& account, const std::string& password)
{
    Cmd::tagLoginMsgAccountLogin login{};
    Cmd::setText(login.deviceid, deviceId());
    Cmd::setText(login.account, account);
    Cmd::setText(login.password, password);
    return login;
}

bool connectLogin()
{
    ga::net::ClientConnect& link = connection();
    link.Disconnect();
    const auto server = versionupdate::GetRandLoginServerInfo();
    link.SetServerAddr(server.address, server.port, true);
    if (!link.ConnectServerBlock()) {
        OutputEx(12, "The login server %s:%d can't be reached.\n", server.address.c_str(), server.port);
        // GetRandLoginServerInfo stays with its pick, so without this the next try would go to the
        // same server that has just failed.
        versionupdate::ForgetLoginServer();
        return false;
    }
    ga::console::Output("connected Login----------------------------");
    return true;
}

// Takes the number after the connect, since a new link has a new one. As loginLink it keeps
// CheckAndPostInfoToServer from cutting the link under a running login; as entryLink it makes
// IsEntryAskedFor true for the answer.
bool requestLogin(RequestBytes request)
{
    if (!connectLogin())
        return false;
    progress().loginLink = progress().entryLink = connection().linkNumber();
    return SendMsgToServer(request);
}

// The token follows the fixed record and ends with a zero that tokenLength counts: a token of 10
// characters gives a length of 11, and 11 bytes after the record. Zone 0 or a token that is too
// long is refused before the connect, so the present link stays up.
bool requestTokenLogin(Cmd::tagAuthToken& login, const std::string& token, int zone)
{
    if (zone == 0 || token.size() > Cmd::kLongestAuthToken)
        return false;
    login.zoneid = zone;
    login.tokenLength = static_cast<uint32_t>(token.size() + 1);
    OutputEx(14, "ThreeParty Login \n");
    return requestLogin(RecordWriter(login).addBytes(token).add('\0').bytes());
}

}  // namespace

// Notes its link neither as a login nor as an entry, so IsEntryAskedFor is false on it.
// GameManager::HandleLoginCheck takes the answer.
bool CheckVersion()
{
    if (!connectLogin())
        return false;
    Cmd::tagLoginMsgLoginCheck request{};
    Cmd::setText(request.deviceid, deviceId());
    request.version = PublicDefineConfig::getInstance()->ClientVersion;
    return SendRequest(request, " ,version:%d ,deviceid:%s", request.version, request.deviceid);
}

// True while no new report is needed. A report sent at 5000 ms is waited for until 25000 ms, but
// if its link breaks or is replaced sooner, the wait ends at once. Once there are zones, it stays
// true whatever the link does.
bool IsPostInfoToServer()
{
    const bool isAnswerDue =
        isOpen(progress().reportLink) && ga::time::GetCurTime() - progress().reportTime < kReportPatienceMs;
    return isAnswerDue || !versionupdate::GetServerListInfo().empty();
}

// Can be called over and over: it does nothing while a report is pending, while zones are known or
// while a login is under way, because connectLogin would cut the link that these wait on.
void CheckAndPostInfoToServer()
{
    if (IsPostInfoToServer() || isOpen(progress().loginLink))
        return;
    if (progress().reportLink == connection().linkNumber())  // that server didn't answer
        versionupdate::ForgetLoginServer();
    if (!connectLogin())
        return;
    const platform::DeviceInfo device = platform::shell().deviceInfo();
    Cmd::tagClientInfo info{};
    Cmd::setText(info.model, device.model);
    Cmd::setText(info.osVersion, device.osVersion);
    Cmd::setText(info.imei, device.imei);
    Cmd::setText(info.ip, connection().GetLocalIP());
    Cmd::setText(info.mac, device.macAddress);
    Cmd::setText(info.channelCode, device.channelCode);
    Cmd::setText(info.provider, device.providerName);
    Cmd::setText(info.cpu, device.cpuInfo);
    Cmd::setText(info.memory, device.totalMemory);
    Cmd::setText(info.screen, device.screenSize);
    Cmd::setText(info.shellText, platform::shell().call(platform::kAskDeviceText, ""));
    connection().SetMsgDirect(RequestBytes(info));
    // Noted only after a connect that worked. After a failed one there is nothing to wait for, so
    // the next call tries again without the 20 seconds.
    progress().reportLink = connection().linkNumber();
    progress().reportTime = ga::time::GetCurTime();
}

bool RegAccount(const std::string& account, const std::string& password)
{
    Cmd::tagLoginMsgRegister request{};
    Cmd::setText(request.account, account);
    Cmd::setText(request.password, password);
    OutputEx(14, "Register Account[byCmd:%d ,byParam:%d ,account:%s]\n", request.byCmd, request.byParam,
             request.account);
    return requestLogin(request);
}

// Zone 0 ends this before requestLogin, so the present link isn't dropped for a login that can't
// work.
bool FastLogin(const std::string& account, const std::string& password, int zone)
{
    auto login = accountLogin(account, password);
    login.zoneid = zone;
    logAccountLogin(login);
    return zone != 0 && requestLogin(login);
}

// Needs a link that is already up, such as the one that RegAccount made, and marks that one for
// entry.
bool LoginGame(const std::string& account, const std::string& password)
{
    auto login = accountLogin(account, password);
    logAccountLogin(login);
    progress().entryLink = connection().linkNumber();
    return SendMsgToServer(login);
}

bool LoginByTypeAndUUID(int type, const std::string& uuid, int zone)
{
    Cmd::tagLoginMsgAccountLogin login{};
    login.loginType = type;
    Cmd::setText(login.uuid, uuid);
    login.zoneid = zone;
    OutputEx(14, "ThreeParty Login \n");
    return zone != 0 && requestLogin(login);
}

bool TokenLogin(const std::string& platform, const std::string& user, const std::string& token, int zone)
{
    Cmd::tagAuthToken login{};
    Cmd::setText(login.channel, platform);
    Cmd::setText(login.userid, user);
    return requestTokenLogin(login, token, zone);
}

// The zone comes from the settings; if 0 is stored there, requestTokenLogin refuses and nothing is
// sent.
bool TokenLogin(const std::string& payChannel, const std::string& user, const std::string& token,
                const std::string& time, const std::string& sign)
{
    Cmd::tagAuthToken login{};
    Cmd::setText(login.channel, payChannel);
    Cmd::setText(login.userid, user);
    Cmd::setText(login.time, time);
    Cmd::setText(login.sign, sign);
    return requestTokenLogin(login, token, platform::settings::getInt("lastzoneid"));
}

// atoi gives 0 for a text that doesn't start with a number, and that id is sent as it is. Only the
// number is checked.
bool DebugLogin(const std::string& id, int number)
{
    Cmd::tagLoginMsgDebugLogin login{};
    login.id = std::atoi(id.c_str());
    login.number = number;
    return number != 0 && requestLogin(login);
}

bool SelectGameLogic(int zone)
{
    if (zone == 0)
        return false;
    Cmd::tagLoginMsgSelectZone request{};
    request.zoneid = zone;
    progress().entryLink = connection().linkNumber();
    return SendRequest(request, " ,zoneid:%u", request.zoneid);
}

// The number ties the permission to one link: as soon as another connection is made, an entry
// asked for on the earlier one no longer counts.
bool IsEntryAskedFor()
{
    return IsStartUpAtLogin() && progress().entryLink == connection().linkNumber();
}

// Lets CheckAndPostInfoToServer connect again even while the link is open. entryLink stays, so a
// login can still go on over the same link.
void OnLoginEnded()
{
    progress().loginLink = 0;
}

bool EnterGameServer()
{
    const auto& server = versionupdate::GetLogicServerInfo();
    connection().Disconnect();
    connection().SetServerAddr(server.address, server.port, false);
    if (!connection().ConnectServerBlock())
        return false;
    // The game server's link is noted as a login too, so that CheckAndPostInfoToServer leaves it
    // alone while it is open. entryLink keeps the older number, which makes IsEntryAskedFor false
    // here.
    progress().loginLink = connection().linkNumber();

    Cmd::tagMsgTokenCheck check{};
    Cmd::setText(check.token, server.token);
    Cmd::setText(check.szAccName, server.account);
    setDeviceTexts(check);
    SendRequest(
        check,
        " ,push_id:%s ,mac:%s ,clientid:%s ,szAccName:%s ,client_os:%s ,union_alias:%s ,client_screen:%s",
        check.push_id, check.mac, check.clientid, check.szAccName, check.client_os, check.union_alias,
        check.client_screen);
    // The server knows the key from the record itself, which goes out in clear.
    installSessionKey(Cmd::text(check.token));
    return true;
}

// OnReconnected calls this as well, so whatever is added here also happens after each broken link
// that was mended.
void OnEnteredGameServer(uint32_t serverTime)
{
    GetServerClock().set(serverTime);
    GetServerClock().restartWatch();
    bIsConnect = true;
    ResetSceneFlash();
}

void ReportClientId()
{
    // The flag is set before anything is sent and outlives the link, so a later call returns at
    // once even if this sending fails.
    if (std::exchange(progress().isClientIdReported, true))
        return;
    Cmd::tagClientId report{};
    Cmd::setText(report.clientId, platform::shell().call(platform::kAskClientId, ""));
    SendRequest(report, " ,deveicetype:%d ,res:%d ,clientid:%s", report.deviceType, report.result,
                report.clientId);
}
