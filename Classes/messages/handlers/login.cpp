// What the login server answers.
#include "Classes/net/records/login.h"

#include "Classes/data/client_defaults.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/startup/registerpage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/return_roads.h"
#include "ga/console/console.h"

namespace {

enum Verdict { kCurrent = 0, kReviewBuild = 1, kNewPackage = 2 };

constexpr int kLoggedInElsewhere = 180027;
// By the reason of the refusal.
constexpr int kAccountRefused[] = {180024, 180025};
constexpr int kTokenRefused = 4023;  // plus the reason
constexpr uint32_t kTokenReasons = 7;

// 0 closed; 1 to 3 open, by how full it is.
int stateOf(const Cmd::tagZone& zone)
{
    return zone.open && zone.state < 3 ? zone.state + 1 : 0;
}

// Answers that nobody asked for would lead the start-up past steps that it needs.
bool isEntryAskedFor()
{
    const GameManager& manager = *GameManager::GetInstance();
    return versionupdate::CVersionUpdatePage::GetInstance()->IsAtLogin() &&
           manager.m_login.entryLink == manager.m_pClientConnect->linkNumber();
}

}  // namespace

void HandleLoginCheck(const RecordReader& msg)
{
    auto* startUp = versionupdate::CVersionUpdatePage::GetInstance();
    if (startUp->GetState() != versionupdate::E_VERSIONCHECK)
        return;
    const auto answer = msg.as<Cmd::tagLoginMsgLoginCheck>();
    const std::string updates(Cmd::text(answer.updateUrl));
    versionupdate::SetUpdateURL(updates);
    versionupdate::SetUpdatePackURL(std::string(Cmd::text(answer.packageUrl)));
    versionupdate::SetCdnVersion(std::string(Cmd::text(answer.resourceVersion)));
    if (answer.verdict > kNewPackage)
        return;

    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    if (updates.empty() || answer.verdict == kReviewBuild)
        settings.ResourceUpdate = 0;
    if (answer.verdict == kReviewBuild)
        settings.submitVersion = true;

    if (answer.verdict == kNewPackage)
        startUp->RequireNewPackage();
    else
        startUp->SetState(versionupdate::E_FILELIST);
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
}

void HandleServerList(const RecordReader& msg)
{
    auto& zones = versionupdate::GetServerListInfo();
    auto& recommended = versionupdate::GetRecommendServerListInfo();
    zones.clear();
    recommended.clear();
    const auto list = msg.as<Cmd::tagLoginMsgServerList>();
    for (const auto& zone : msg.entries<Cmd::tagZone>(sizeof list, list.count)) {
        zones.push_back({static_cast<int>(zone.zoneid), std::string(Cmd::text(zone.name)),
                         std::string(Cmd::text(zone.group)), stateOf(zone)});
        if (zone.recommended)
            recommended.push_back(zones.back());
    }
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
}

void HandleDeviceIdLogin(const RecordReader& msg)
{
    constexpr size_t kResult = 262;
    if (!isEntryAskedFor())
        return;
    if (msg.as<uint8_t>(kResult) == 2)
        ga::console::Output("查找失败");
    GameManager::GetInstance()->SetGameState(E_GAMESERVERLIST);
}

void HandleAccountLogin(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgAccountLogin>();
    GameManager::GetInstance()->m_login.loginLink = 0;
    if (answer.reason >= std::size(kAccountRefused))
        return;
    TNotify(kAccountRefused[answer.reason]);
    ShowLoginControls();
}

void HandleLoginToGameLogic(const RecordReader& msg)
{
    if (!isEntryAskedFor())
        return;
    const auto server = msg.as<Cmd::tagLoginMsgGameServer>();
    versionupdate::GetLogicServerInfo() = {
        std::string(Cmd::text(server.address)), static_cast<int>(server.port),
        std::string(Cmd::text(server.token)), std::string(Cmd::text(server.account)),
        static_cast<int>(server.userid)};
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_GAMESERVER);
}

void HandleRegAcc(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgRegister>();
    GameManager::GetInstance()->m_login.loginLink = 0;
    if (CRegisterPage* page = GetPage<CRegisterPage>())
        page->OnRegAccountResult(answer.result, std::string(Cmd::text(answer.account)),
                                 std::string(Cmd::text(answer.password)));
}

void HandleAccountRelogin(const RecordReader&)
{
    ShowMessage(kLoggedInElsewhere, OnYseOtherAccountLogin);
}

void HandleAuthToken(const RecordReader& msg)
{
    const uint32_t reason = msg.as<Cmd::tagAuthToken>().result;
    if (reason == 0)
        return;
    GameManager::GetInstance()->m_login.loginLink = 0;
    ShowLoginControls();
    if (reason <= kTokenReasons)
        TNotify(kTokenRefused + static_cast<int>(reason), "");
}

void HandleLoginNotice(const RecordReader& msg)
{
    GameManager& manager = *GameManager::GetInstance();
    const auto piece = msg.as<Cmd::tagLoginMsgNotice>();
    std::string& notice = piece.selector == 0 ? manager.m_login.notice : manager.m_login.secondNotice;
    const auto text = msg.bytes(sizeof piece, piece.length);
    notice.append(text.begin(), text.end());
}
