// What other players ask of the main player, and his mail.
#include "Classes/net/records/social.h"

#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/playersinfopage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/modes/events/thousandkillpage.h"
#include "Classes/screens/social/chat/redpacketpage.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/team_invites.h"
#include "Classes/world/scene/scene.h"

void HandleAddFriend(const Cmd::tagAddFriend& request, const RecordReader& msg)
{
    CallPage(&CMainBarPage::addfriendtishi, msg, static_cast<int>(request.occupation));
}

// One into a scene that he may not enter is refused without a word to him.
void HandleInviteJoinTeam(const Cmd::tagInviteJoinTeam& invite, const RecordReader& msg)
{
    CPlayer& player = *GetMainPlayer();
    if (const int reason = GetTeamInviteRefusal(player, static_cast<int>(invite.sceneId),
                                                static_cast<ESCENELEVEL>(invite.sceneLevel))) {
        Cmd::tagResInviteJoinTeam refusal{};
        refusal.teamId = invite.teamId;
        refusal.inviterId = invite.inviterId;
        refusal.reason = reason;
        player.SendCmdToMe(RecordWriter(refusal).bytes());
    } else if (CMainBarPage* bar = GetPage<CMainBarPage>()) {
        bar->yaoqingtishi(msg, static_cast<int>(invite.occupation));
    }
}

void HandleNewMail(const Cmd::GameMsg<41>&, const RecordReader& msg)
{
    const auto mail = msg.as<stMailTitle>(sizeof(Cmd::tagGameMsg));
    GetMainPlayer()->addmail(&mail);
    CallPage(&CMainBarPage::setmailstate, true);
}

void HandleOnBeFightInLadder(const Cmd::tagBeFightInLadder&, const RecordReader& msg)
{
    CallPage(&CMainBarPage::addladderfightfailtishi, msg);
}

// He was asked for by a screen, which the purpose tells.
void HandleSearchPlayer(const Cmd::tagSearchPlayer& answer, const RecordReader& msg)
{
    if (answer.result != Cmd::tagSearchPlayer::kFound)
        return TNotify(static_cast<int>(answer.result));
    if (answer.type != answer.kShow && answer.type != answer.kTeam && answer.type != answer.kRedPacket &&
        answer.type != answer.kTopKiller)
        return;
    auto player = std::make_unique<CPlayer>();
    player->json_decode(msg.text(sizeof answer));
    if (answer.type == answer.kTeam) {
        player->SaveVarInt("PLAYER_POWER", static_cast<int>(answer.fightPower));
        return GetPage<CMyTeamPage>()->AddTeamMemberInfo(std::move(player));
    }
    if (answer.type == answer.kRedPacket)
        return GetPage<CRedPacketPage>()->SetOwnerInfo(std::move(player));
    if (answer.type == answer.kTopKiller)
        return GetPage<CThousandKillPage>()->SetCurTopPlayer(std::move(player));
    // One who is in sight may have grown since.
    const CScene* scene = GetCurrentScene();
    const CPlayer* seen = scene ? scene->GetPlayerByID(player->GetID()) : nullptr;
    player->SaveVarInt("PLAYER_POWER",
                       static_cast<int>(seen ? seen->GetFightPowerValue() : answer.fightPower));
    CallPage(&CAddfriendPage::addplayer, player->GetOcupation(), player->GetName(), player->GetRoleLevel(),
             static_cast<int>(player->GetID()));
    CallPage(&CPlayersinfoPage::SetPlayerinfo, std::move(player));
}
