// What the client asks the login server, and how it gets into the game server.
#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/net/session_cipher.h"
#include "Classes/openers/stages.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/device_texts.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/request_log.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "platform/settings.h"
#include "platform/shell.h"

using ga::console::OutputEx;

namespace {

constexpr unsigned kReportPatienceMs = 20000;

template <Cmd::Packed Record>
std::span<uint8_t> bytesOf(Record& record)
{
    return {reinterpret_cast<uint8_t*>(&record), sizeof record};
}

std::string deviceId()
{
    return platform::shell().localMacAddress();
}

// Whether an answer can still come on it.
bool isOpen(const ga::net::ClientConnect& connection, uint32_t link)
{
    return !connection.isOver() && connection.linkNumber() == link;
}

// Never the password.
void logAccountLogin(const Cmd::tagLoginMsgAccountLogin& login)
{
    OutputEx(14, "Login Account[byCmd:%d ,byParam:%d ,deviceid:%s ,account:%s ,zoneid:%u]\n", login.byCmd,
             login.byParam, login.deviceid, login.account, login.zoneid);
}

Cmd::tagLoginMsgAccountLogin accountLogin(const std::string& account, const std::string& password)
{
    Cmd::tagLoginMsgAccountLogin login{};
    Cmd::setText(login.deviceid, deviceId());
    Cmd::setText(login.account, account);
    Cmd::setText(login.password, password);
    return login;
}

}  // namespace

bool GameManager::connectLogin()
{
    m_pClientConnect->Disconnect();
    const auto server = versionupdate::GetRandLoginServerInfo();
    m_pClientConnect->SetServerAddr(server.address, server.port, true);
    if (!m_pClientConnect->ConnectServerBlock()) {
        OutputEx(12, "The login server %s:%d can't be reached.\n", server.address.c_str(), server.port);
        versionupdate::ForgetLoginServer();
        return false;
    }
    ga::console::Output("connected Login----------------------------");
    return true;
}

bool GameManager::requestLogin(std::span<uint8_t> request)
{
    if (!connectLogin())
        return false;
    m_login.loginLink = m_login.entryLink = m_pClientConnect->linkNumber();
    return SendMsgToServer(request);
}

bool GameManager::isLoggingIn() const
{
    return isOpen(*m_pClientConnect, m_login.loginLink);
}

bool GameManager::CheckVersion()
{
    if (!connectLogin())
        return false;
    Cmd::tagLoginMsgLoginCheck request{};
    Cmd::setText(request.deviceid, deviceId());
    request.version = PublicDefineConfig::getInstance()->ClientVersion;
    OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,version:%d ,deviceid:%s]\n", request.byCmd,
             request.byParam, request.version, request.deviceid);
    return SendMsgToServer(request);
}

bool GameManager::IsPostInfoToServer() const
{
    const bool isAnswerDue = isOpen(*m_pClientConnect, m_login.reportLink) &&
                             ga::time::GetCurTime() - m_login.reportTime < kReportPatienceMs;
    return isAnswerDue || !versionupdate::GetServerListInfo().empty();
}

void GameManager::CheckAndPostInfoToServer()
{
    if (IsPostInfoToServer() || isLoggingIn())
        return;
    if (m_login.reportLink == m_pClientConnect->linkNumber())  // that server didn't answer
        versionupdate::ForgetLoginServer();
    if (!connectLogin())
        return;
    const platform::DeviceInfo device = platform::shell().deviceInfo();
    Cmd::tagClientInfo info{};
    Cmd::setText(info.model, device.model);
    Cmd::setText(info.osVersion, device.osVersion);
    Cmd::setText(info.imei, device.imei);
    Cmd::setText(info.ip, m_pClientConnect->GetLocalIP());
    Cmd::setText(info.mac, device.macAddress);
    Cmd::setText(info.channelCode, device.channelCode);
    Cmd::setText(info.provider, device.providerName);
    Cmd::setText(info.cpu, device.cpuInfo);
    Cmd::setText(info.memory, device.totalMemory);
    Cmd::setText(info.screen, device.screenSize);
    Cmd::setText(info.shellText, platform::shell().call(platform::kAskDeviceText, ""));
    m_pClientConnect->SetMsgDirect(bytesOf(info));
    m_login.reportLink = m_pClientConnect->linkNumber();
    m_login.reportTime = ga::time::GetCurTime();
}

bool GameManager::RegAccount(const std::string& account, const std::string& password)
{
    Cmd::tagLoginMsgRegister request{};
    Cmd::setText(request.account, account);
    Cmd::setText(request.password, password);
    OutputEx(14, "Register Account[byCmd:%d ,byParam:%d ,account:%s]\n", request.byCmd, request.byParam,
             request.account);
    return requestLogin(bytesOf(request));
}

bool GameManager::FastLogin(const std::string& account, const std::string& password, int zone)
{
    auto login = accountLogin(account, password);
    login.zoneid = zone;
    logAccountLogin(login);
    return zone != 0 && requestLogin(bytesOf(login));
}

bool GameManager::LoginGame(const std::string& account, const std::string& password)
{
    auto login = accountLogin(account, password);
    logAccountLogin(login);
    m_login.entryLink = m_pClientConnect->linkNumber();
    return SendMsgToServer(login);
}

bool GameManager::LoginByTypeAndUUID(int type, const std::string& uuid, int zone)
{
    Cmd::tagLoginMsgAccountLogin login{};
    login.loginType = type;
    Cmd::setText(login.uuid, uuid);
    login.zoneid = zone;
    OutputEx(14, "ThreeParty Login \n");
    return zone != 0 && requestLogin(bytesOf(login));
}

bool GameManager::TokenLogin(const std::string& platform, const std::string& user, const std::string& token,
                             int zone)
{
    Cmd::tagAuthToken login{};
    Cmd::setText(login.channel, platform);
    Cmd::setText(login.userid, user);
    return requestTokenLogin(login, token, zone);
}

bool GameManager::TokenLogin(const std::string& payChannel, const std::string& user, const std::string& token,
                             const std::string& time, const std::string& sign)
{
    Cmd::tagAuthToken login{};
    Cmd::setText(login.channel, payChannel);
    Cmd::setText(login.userid, user);
    Cmd::setText(login.time, time);
    Cmd::setText(login.sign, sign);
    return requestTokenLogin(login, token, platform::settings::getInt("lastzoneid"));
}

bool GameManager::requestTokenLogin(Cmd::tagAuthToken& login, const std::string& token, int zone)
{
    if (zone == 0 || token.size() > Cmd::kLongestAuthToken)
        return false;
    login.zoneid = zone;
    login.tokenLength = static_cast<uint32_t>(token.size() + 1);
    OutputEx(14, "ThreeParty Login \n");
    return requestLogin(RecordWriter(login).addBytes(token).add('\0').bytes());
}

bool GameManager::DebugLogin(const std::string& id, int number)
{
    Cmd::tagLoginMsgDebugLogin login{};
    login.id = std::atoi(id.c_str());
    login.number = number;
    return number != 0 && requestLogin(bytesOf(login));
}

bool GameManager::SelectGameLogic(int zone)
{
    if (zone == 0)
        return false;
    Cmd::tagLoginMsgSelectZone request{};
    request.zoneid = zone;
    OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,zoneid:%u]\n", request.byCmd, request.byParam,
             request.zoneid);
    m_login.entryLink = m_pClientConnect->linkNumber();
    return SendMsgToServer(request);
}

bool GameManager::enterGameServer()
{
    const auto& server = versionupdate::GetLogicServerInfo();
    m_pClientConnect->Disconnect();
    m_pClientConnect->SetServerAddr(server.address, server.port, false);
    if (!m_pClientConnect->ConnectServerBlock())
        return false;
    m_login.loginLink = m_pClientConnect->linkNumber();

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

void GameManager::acceptedByServer(uint32_t serverTime)
{
    m_serverClock.set(serverTime);
    m_serverClock.restartWatch();
    bIsConnect = true;
    ResetSceneFlash();
}
