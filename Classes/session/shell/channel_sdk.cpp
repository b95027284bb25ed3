/*
 * Reports about the role are built from a source that is set from outside, and go to the channel's
 * SDK as an intent of named values. Leaving runs through the SDK too: AskToExit hands it a
 * listener, whose answer either opens the game's own exit page or reports the role once more and
 * shuts the SDK down.
 */
#include "Classes/session/shell/channel_sdk.h"

#include "Classes/screens/interface.h"
#include "Classes/screens/openers.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "platform/channel_sdk.h"

using namespace UBUserGameDateImpl;

namespace {

enum Text { kNoUnion = 6110, kNoName = 6111 };

// The back key may be held down.
constexpr unsigned kExitPauseMs = 300;

// Empty until SetRoleSource is called; until then SetRoleDate reports nothing.
std::function<std::optional<ChannelRole>()> g_roleSource;

std::string textOr(const std::string& text, Text other)
{
    return text.empty() ? ga::language::GetStringByID(other) : text;
}

// Empty when the page doesn't exist; SetRoleDate then sends the text for a missing name.
std::string zoneName()
{
    CQuvLandPage* page = GetPage<CQuvLandPage>();
    return page ? page->GetCurZoneName() : "";
}

struct ExitListener : platform::UBExitListener {
    void onExit(uint8_t flag) override
    {
        if (flag != 0) {
            OpenSystemPageToExit();
            return;
        }
        // The report has to come before destroy, because it goes through the same SDK.
        SetRoleDate(kExitsGame);
        platform::channelSdk().destroy();
        OnUcExitAppSuc();
    }
};

}  // namespace

void UBUserGameDateImpl::SetRoleSource(std::function<std::optional<ChannelRole>()> source)
{
    g_roleSource = std::move(source);
}

void UBUserGameDateImpl::SetRoleDate(RoleEvent event)
{
    const auto role = g_roleSource ? g_roleSource() : std::nullopt;
    const auto intent = platform::channelSdk().newIntent();
    if (!role || !intent)
        return;
    const unsigned now = GameManager::GetInstance()->GetServiceTimeUN();
    intent->putText("ubsdk_roleId", std::to_string(role->id));
    intent->putText("ubsdk_roleName", textOr(role->name, kNoName));
    // A level below 1 is reported as 1, and further down a zone below 0 as 0.
    intent->putInt("ubsdk_roleLevel", std::max(role->level, 1));
    intent->putLong("ubsdk_roleCreateTime", role->createTime);
    intent->putLong("ubsdk_roleLevelUpTime", event == kLevelUp ? 0 : now);
    intent->putInt("ubsdk_balance", role->gold);
    intent->putInt("ubsdk_vipLevel", role->vipLevel);
    intent->putInt("ubsdk_serverId", std::max(role->zoneId, 0));
    intent->putText("ubsdk_serverName", textOr(zoneName(), kNoName));
    intent->putText("ubsdk_partyName", textOr(role->unionName, kNoUnion));
    platform::channelSdk().extFunc(nullptr, event, *intent);
}

void AskToExit()
{
    // Static, so that the pointer given to the SDK stays valid after this function has returned.
    static ExitListener listener;
    static unsigned lastAsked = 0;
    const unsigned now = ga::time::GetCurTime();
    // Measured from the last call that got through: after one at 1000, a call at 1200 is ignored
    // and one at 1350 passes. That call counts even if the state of the game then keeps the SDK
    // from being asked.
    if (now - lastAsked <= kExitPauseMs)
        return;
    lastAsked = now;
    const E_GAMESTATE state = GetGameState();
    if (GetMainPlayer() && (state == E_MAINLOOP || state == E_FIGHTLOOP))
        platform::channelSdk().exit(&listener);
}
