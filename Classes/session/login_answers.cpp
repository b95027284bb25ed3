// What the login server answers.
#include "Classes/net/login_records.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/clientdefaults.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login_info.h"

namespace {

enum Verdict { kCurrent = 0, kReviewBuild = 1, kNewPackage = 2 };

// 0 closed; 1 to 3 open, by how full it is.
int stateOf(const Cmd::tagZone& zone)
{
    // An open zone's 0, 1 and 2 become 1, 2 and 3, which keeps 0 free for closed. An open zone
    // with a state of 3 or more counts as closed.
    return zone.open && zone.state < 3 ? zone.state + 1 : 0;
}

}  // namespace

void GameManager::HandleLoginCheck(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagLoginMsgLoginCheck>();
    const std::string updates(Cmd::text(answer.updateUrl));
    versionupdate::SetUpdateURL(updates);
    versionupdate::SetUpdatePackURL(std::string(Cmd::text(answer.packageUrl)));
    versionupdate::SetCdnVersion(std::string(Cmd::text(answer.resourceVersion)));
    // An unknown verdict starts no step of the update; only the two addresses and the version have
    // been taken over.
    if (answer.verdict > kNewPackage)
        return;

    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    // Without an address there is nothing to update from. The 0 also makes MayScriptRun let all
    // scripts run, as no list will come to compare them with.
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

// Replaces both lists, so a repeated answer leaves no doubles. A recommended zone stands in both,
// as two separate entries.
void GameManager::HandleServerList(const RecordReader& msg)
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
    // The zones were all that this link was for. If there are some, IsPostInfoToServer stays true
    // from now on; an empty list lets the client ask again.
    m_pClientConnect->Disconnect();
}
