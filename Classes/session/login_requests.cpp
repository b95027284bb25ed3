// What the client asks the login server.
#include "Classes/net/login_records.h"
#include "Classes/session/clientdefaults.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login_info.h"
#include "ga/console/console.h"
#include "platform/shell.h"

namespace {

// What the app's Java side answers to.
constexpr int kAskDeviceText = 20;

}  // namespace

// Drops whatever link is open before picking a random server, then blocks until the attempt has
// succeeded or failed. A failure also passes through ForgetLoginServer, so callers only have to
// look at the result.
bool GameManager::connectLogin()
{
    m_pClientConnect->Disconnect();
    const auto server = versionupdate::GetRandLoginServerInfo();
    m_pClientConnect->SetServerAddr(server.address, server.port, true);
    if (m_pClientConnect->ConnectServerBlock())
        return true;
    versionupdate::ForgetLoginServer();
    return false;
}

// True means that the link stands and SendMsg took the record. It says nothing about the server's
// verdict on the version.
bool GameManager::CheckVersion()
{
    if (!connectLogin())
        return false;
    ga::console::Output("connected Login----------------------------");

    Cmd::tagLoginMsgLoginCheck request{};
    Cmd::setText(request.deviceid, platform::shell().deviceInfo().localMacAddress);
    request.version = PublicDefineConfig::getInstance()->ClientVersion;
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,version:%d ,deviceid:%s]\n",
                          request.byCmd, request.byParam, request.version, request.deviceid);
    return SendMsgToServer(request);
}

// The flag is tested before connectLogin, so a repeated call doesn't drop a working link. When
// connecting fails the flag stays false, and a later call tries again.
void GameManager::CheckAndPostInfoToServer()
{
    if (m_bPostClientInfoToServer || !connectLogin())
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
    Cmd::setText(info.shellText, platform::shell().call(kAskDeviceText, ""));
    // The struct's bytes are the message as they lie in memory. Moving or resizing a field of
    // tagClientInfo therefore changes what the server reads.
    m_pClientConnect->SetMsgDirect({reinterpret_cast<const uint8_t*>(&info), sizeof info});
    m_bPostClientInfoToServer = true;
}
