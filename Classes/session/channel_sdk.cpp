/*
 * Passes the player's role to the channel's SDK and lets that SDK handle leaving the game.
 * AskToExit calls its exit with a listener. There a flag of 0 reports the role a last time,
 * destroys the SDK and then calls OnUcExitAppSuc; any other flag opens the system page instead.
 */
#include "platform/channel_sdk.h"

#include "Classes/openers/common.h"
#include "Classes/openers/startup.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/language.h"
#include "ga/time/time.h"

using namespace UBUserGameDateImpl;

namespace {

enum Text { kNoUnion = 6110, kNoName = 6111 };

// The back key may be held down.
constexpr unsigned kExitPauseMs = 300;

std::string textOr(const std::string& text, Text other)
{
    return text.empty() ? ga::language::GetStringByID(other) : text;
}

struct ExitListener : platform::UBExitListener {
    void onExit(uint8_t flag) override
    {
        if (flag != 0) {
            OpenSystemPageToExit();
            return;
        }
        // Before destroy, since the report itself goes through the SDK.
        SetRoleDate(kExitsGame);
        platform::channelSdk().destroy();
        OnUcExitAppSuc();
    }
};

}  // namespace

void UBUserGameDateImpl::SetRoleDate(RoleEvent event)
{
    const CPlayer* role = GetMainPlayer();
    const auto intent = platform::channelSdk().newIntent();
    if (!role || !intent)
        return;
    const unsigned now = GameManager::GetInstance()->GetServiceTimeUN();
    intent->putText("ubsdk_roleId", std::to_string(role->GetID()));
    intent->putText("ubsdk_roleName", textOr(role->GetName(), kNoName));
    // A level of 0 goes out as 1, and below a negative server number goes out as 0.
    intent->putInt("ubsdk_roleLevel", std::max(role->GetRoleLevel(), 1));
    intent->putLong("ubsdk_roleCreateTime", role->GetRoleCreateTime());
    intent->putLong("ubsdk_roleLevelUpTime", event == kLevelUp ? 0 : now);
    intent->putInt("ubsdk_balance", static_cast<int32_t>(role->GetGold()));
    intent->putInt("ubsdk_vipLevel", role->GetVipLevel());
    intent->putInt("ubsdk_serverId", std::max(role->m_nServerID, 0));
    intent->putText("ubsdk_serverName", textOr(GetCurZoneName(), kNoName));
    intent->putText("ubsdk_partyName", textOr(role->GetUnionName(), kNoUnion));
    platform::channelSdk().extFunc(nullptr, event, *intent);
}

void AskToExit()
{
    // Static because the SDK is given its address, which must hold after this function has
    // returned.
    static ExitListener listener;
    static unsigned lastAsked = 0;
    const unsigned now = ga::time::GetCurTime();
    // Dropped calls don't move lastAsked: after one at 1000, those at 1100 and 1300 are dropped,
    // and 1301 gets through.
    if (now - lastAsked <= kExitPauseMs)
        return;
    lastAsked = now;
    if (GetMainPlayer() && IsInScene(GetGameState()))
        platform::channelSdk().exit(&listener);
}
