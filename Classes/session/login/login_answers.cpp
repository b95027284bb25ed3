// What the login server answers.
#include "Classes/net/records/login.h"
#include "Classes/screens/pages.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/data/client_defaults.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/text/notices.h"
#include "ga/console/console.h"

namespace {

// The order matters: HandleLoginCheck() takes anything above the last value as unknown.
enum Verdict { kCurrent = 0, kReviewBuild = 1, kNewPackage = 2 };

constexpr int kLoggedInElsewhere = 180027;
// By the reason of the refusal.
constexpr int kAccountRefused[] = {180024, 180025};
// Reasons 1 to 7 give the notices 4024 to 4030.
constexpr int kTokenRefused = 4023;  // plus the reason
constexpr uint32_t kTokenReasons = 7;

// 0 closed; 1 to 3 open, by how full it is.
int stateOf(const Cmd::tagZone& zone)
{
    // An open zone in state 0 becomes 1 and one in state 2 becomes 3. State 3 or more counts as
    // closed even if the zone is marked open.
    return zone.open && zone.state < 3 ? zone.state + 1 : 0;
}

}  // namespace

void GameManager::HandleLoginCheck(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgLoginCheck>();
    const std::string updates(Cmd::text(answer.updateUrl));
    // The addresses and the version are kept before the verdict is looked at, so they also change
    // when it is unknown. In that case nothing else happens and the link stays up.
    versionupdate::SetUpdateURL(updates);
    versionupdate::SetUpdatePackURL(std::string(Cmd::text(answer.packageUrl)));
    versionupdate::SetCdnVersion(std::string(Cmd::text(answer.resourceVersion)));
    if (answer.verdict > kNewPackage)
        return;

    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    // Without an update address there is nowhere to fetch from. Both settings are made before the
    // start-up page is told to go on, so its next state already finds them.
    if (updates.empty() || answer.verdict == kReviewBuild)
        settings.ResourceUpdate = 0;
    if (answer.verdict == kReviewBuild)
        settings.submitVersion = true;

    auto* startUp = versionupdate::CVersionUpdatePage::GetInstance();
    if (answer.verdict == kNewPackage)
        startUp->RequireNewPackage();
    else
        startUp->SetState(versionupdate::E_FILELIST);
    m_pClientConnect->Disconnect();
}

void GameManager::HandleServerList(const RecordReader& msg)
{
    auto& zones = versionupdate::GetServerListInfo();
    auto& recommended = versionupdate::GetRecommendServerListInfo();
    // Each answer replaces both lists whole; without clearing, a second answer would list every
    // zone twice.
    zones.clear();
    recommended.clear();
    const auto list = msg.as<Cmd::tagLoginMsgServerList>();
    for (const auto& zone : msg.entries<Cmd::tagZone>(sizeof list, list.count)) {
        zones.push_back({static_cast<int>(zone.zoneid), std::string(Cmd::text(zone.name)),
                         std::string(Cmd::text(zone.group)), stateOf(zone)});
        // A recommended zone stands in both lists. The second entry is a copy, so later changes to
        // one don't reach the other.
        if (zone.recommended)
            recommended.push_back(zones.back());
    }
    m_pClientConnect->Disconnect();
}

void GameManager::HandleDeviceIdLogin(const RecordReader& msg)
{
    constexpr size_t kResult = 262;
    // Only the value 2 writes a line to the console. The game goes on to the server list with any
    // result.
    if (msg.as<uint8_t>(kResult) == 2)
        ga::console::Output("查找失败");
    SetGameState(E_GAMESERVERLIST);
}

void GameManager::HandleAccountLogin(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgAccountLogin>();
    m_unLoginLink = 0;
    // Reason 0 gives notice 180024 and reason 1 gives 180025. Any other reason shows nothing and
    // doesn't bring the login controls back.
    if (answer.reason >= std::size(kAccountRefused))
        return;
    TNotify(kAccountRefused[answer.reason]);
    ShowLoginControls();
}

void GameManager::HandleLoginToGameLogic(const RecordReader& msg)
{
    const auto server = msg.as<Cmd::tagLoginMsgGameServer>();
    // Filled before the state changes, so that whatever E_GAMESERVER starts finds the address and
    // token of this answer rather than those of an earlier one.
    versionupdate::GetLogicServerInfo() = {
        std::string(Cmd::text(server.address)), static_cast<int>(server.port),
        std::string(Cmd::text(server.token)), std::string(Cmd::text(server.account)),
        static_cast<int>(server.userid)};
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_GAMESERVER);
}

void GameManager::HandleRegAcc(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgRegister>();
    m_unLoginLink = 0;
    WithPage<CRegisterPage>([&](auto& page) {
        page.OnRegAccountResult(answer.result, std::string(Cmd::text(answer.account)),
                                std::string(Cmd::text(answer.password)));
    });
}

void GameManager::HandleAccountRelogin(const RecordReader&)
{
    ShowMessage(kLoggedInElsewhere, OnYseOtherAccountLogin);
}

void GameManager::HandleAuthToken(const RecordReader& msg)
{
    const uint32_t reason = msg.as<Cmd::tagAuthToken>().result;
    // Reason 0 is no refusal and leaves everything as it is, m_unLoginLink included.
    if (reason == 0)
        return;
    m_unLoginLink = 0;
    ShowLoginControls();
    // A reason above 7 has no notice of its own, but the player still gets the login controls
    // back.
    if (reason <= kTokenReasons)
        TNotify(kTokenRefused + static_cast<int>(reason), "");
}

void GameManager::HandleLoginNotice(const RecordReader& msg)
{
    const auto piece = msg.as<Cmd::tagLoginMsgNotice>();
    std::string& notice = piece.selector == 0 ? m_strLoginNotice : m_strLoginNotice2;
    const auto text = msg.bytes(sizeof piece, piece.length);
    // Pieces are joined in the order in which they arrive. They are added as raw bytes, so a
    // character of several bytes may be split between two of them.
    notice.append(text.begin(), text.end());
}
