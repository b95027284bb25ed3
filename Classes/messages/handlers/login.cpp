// What the login server answers.
#include "Classes/net/records/login.h"

#include "Classes/data/client_defaults.h"
#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/startup/registerpage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "ga/console/console.h"

namespace {

// The order matters: HandleLoginCheck takes anything above the last value as unknown, so a new
// verdict has to be added at the end and the test there moved to it.
enum Verdict { kCurrent = 0, kReviewBuild = 1, kNewPackage = 2 };

constexpr int kLoggedInElsewhere = 180027;
// By the reason of the refusal.
constexpr int kAccountRefused[] = {180024, 180025};
// Reasons 1 to 7 give the texts 4024 to 4030. Reason 0 means that the token was accepted and has
// no text.
constexpr int kTokenRefused = 4023;  // plus the reason
constexpr uint32_t kTokenReasons = 7;

// 0 closed; 1 to 3 open, by how full it is.
int stateOf(const Cmd::tagZone& zone)
{
    // The result is one higher than the state sent, to keep 0 free for closed: an open zone with
    // state 2 gives 3. A state of 3 or more counts as closed even if the zone says it is open.
    return zone.open && zone.state < 3 ? zone.state + 1 : 0;
}

void HandleLoginCheck(const Cmd::tagLoginMsgLoginCheck& answer)
{
    auto* startUp = versionupdate::CVersionUpdatePage::GetInstance();
    // The answer counts just while the start page waits for it. One that comes late or twice would
    // otherwise throw the page back to an earlier step.
    if (startUp->GetState() != versionupdate::E_VERSIONCHECK)
        return;
    const std::string updates(Cmd::text(answer.updateUrl));
    // The addresses and the version are stored before the verdict is looked at, so they are kept
    // even if the verdict is unknown.
    versionupdate::SetUpdateURL(updates);
    versionupdate::SetUpdatePackURL(std::string(Cmd::text(answer.packageUrl)));
    versionupdate::SetCdnVersion(std::string(Cmd::text(answer.resourceVersion)));
    // An unknown verdict leaves the page in its state and the connection open.
    if (answer.verdict > kNewPackage)
        return;

    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    // With no address there is nowhere to fetch resources from, and a review build must run with
    // what it has, so both switch the update off.
    if (updates.empty() || answer.verdict == kReviewBuild)
        settings.ResourceUpdate = 0;
    if (answer.verdict == kReviewBuild)
        settings.submitVersion = true;

    // A player who needs a new package must not go on to the file list, which belongs to the
    // package he has.
    if (answer.verdict == kNewPackage)
        startUp->RequireNewPackage();
    else
        startUp->SetState(versionupdate::E_FILELIST);
    // The connection was needed for this one answer. HandleServerList closes its own in the same
    // way.
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
}

void HandleServerList(const Cmd::tagLoginMsgServerList& list, const RecordReader& msg)
{
    auto& zones = versionupdate::GetServerListInfo();
    auto& recommended = versionupdate::GetRecommendServerListInfo();
    // The answer holds the whole list. Without clearing both, asking again would show the zones
    // twice.
    zones.clear();
    recommended.clear();
    for (const auto& zone : msg.entries<Cmd::tagZone>(sizeof list, list.count)) {
        zones.push_back({static_cast<int>(zone.zoneid), std::string(Cmd::text(zone.name)),
                         std::string(Cmd::text(zone.group)), stateOf(zone)});
        // A recommended zone stands in both lists, as a copy of the entry just added, so a later
        // change to one doesn't show in the other.
        if (zone.recommended)
            recommended.push_back(zones.back());
    }
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
}

void HandleDeviceIdLogin(const Cmd::tagLoginMsgDeviceLogin& answer)
{
    // If he has given up waiting, a late answer must not move him to another screen.
    if (!IsEntryAskedFor())
        return;
    // Result 2 is written to the console and nothing more; the server list comes up all the same.
    if (answer.result == 2)
        ga::console::Output("查找失败");
    GameManager::GetInstance()->SetGameState(E_GAMESERVERLIST);
}

void HandleAccountLogin(const Cmd::tagLoginMsgAccountLogin& answer)
{
    // The wait is over whatever the reason, so this comes before any return.
    OnLoginEnded();
    // The reason is used as an index, so this test also guards the array: 0 and 1 have texts, and
    // 1 gives 180025. For higher reasons there is no notice, and the login controls aren't brought
    // back here.
    if (answer.reason >= std::size(kAccountRefused))
        return;
    TNotify(kAccountRefused[answer.reason]);
    ShowLoginControls();
}

void HandleLoginToGameLogic(const Cmd::tagLoginMsgGameServer& server)
{
    if (!IsEntryAskedFor())
        return;
    // Stored before the states change, so that the step to E_GAMESERVER finds the new address,
    // token and account.
    versionupdate::GetLogicServerInfo() = {
        std::string(Cmd::text(server.address)), static_cast<int>(server.port),
        std::string(Cmd::text(server.token)), std::string(Cmd::text(server.account)),
        static_cast<int>(server.userid)};
    GameManager::GetInstance()->SetGameState(E_VERSIONUPDATE);  // he may be among the zones
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_GAMESERVER);
}

void HandleRegAcc(const Cmd::tagLoginMsgRegister& answer)
{
    OnLoginEnded();
    // Success and refusal both go to the page, which gets the account and password back along with
    // the result.
    CallPage(&CRegisterPage::OnRegAccountResult, answer.result, std::string(Cmd::text(answer.account)),
             std::string(Cmd::text(answer.password)));
}

void HandleAccountRelogin(const Cmd::LoginMsg<8>&)
{
    ShowMessage(kLoggedInElsewhere, OnYseOtherAccountLogin);
}

void HandleAuthToken(const Cmd::tagAuthToken& answer)
{
    // An accepted token needs nothing here, and the login isn't marked as ended, because it is
    // still under way.
    if (answer.result == 0)
        return;
    OnLoginEnded();
    ShowLoginControls();
    // He gets the login controls back after any refusal, but a reason above 7 has no text and is
    // passed over in silence.
    if (answer.result <= kTokenReasons)
        TNotify(kTokenRefused + static_cast<int>(answer.result), "");
}

void HandleLoginNotice(const Cmd::tagLoginMsgNotice& piece, const RecordReader& msg)
{
    if (piece.selector != 0)
        return;  // of another notice, which is shown nowhere
    // The notice comes in pieces, each added to the end of what is there, so they must arrive in
    // order. The length is taken from the record, not from a closing zero.
    const auto text = msg.bytes(sizeof piece, piece.length);
    versionupdate::GetLoginNotice().append(text.begin(), text.end());
}

}  // namespace

void addLoginMessages(MessageTables& tables)
{
    tables.on(HandleLoginCheck, "MSG_CL_PARAM_LOGINCHECK", &Cmd::tagLoginMsgLoginCheck::verdict);
    tables.on(HandleServerList, "MSG_CL_PARAM_SERVERLIST");
    tables.on(HandleDeviceIdLogin, "MSG_CL_PARAM_DEVICEIDLOGIN");
    tables.on(HandleAccountLogin, "MSG_CL_PARAM_ACCOUNTLOGIN");
    tables.on(HandleLoginToGameLogic, "rev MSG_CL_PARAM_LOGINTOGAMELOGIC");
    tables.on(HandleRegAcc, "MSG_CL_PARAM_REG_ACC");
    tables.on(HandleAccountRelogin, "MSG_cl_PARAM_ACCOUNTRELOGIN");
    tables.on(HandleAuthToken, "rev MSG_cl_PARAM_AUTH_TOKEN", &Cmd::tagAuthToken::result);
    tables.on(HandleLoginNotice, "");
}
