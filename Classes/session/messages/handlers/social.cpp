// What other players ask of the main player, and his mail.
#include "Classes/net/records/social.h"

#include "Classes/net/records/login.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/interface.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/team_invites.h"

void HandleAddFriend(const RecordReader& msg)
{
    // The message itself goes along, so the bar can read more from it than the occupation. Without
    // the bar the request is dropped.
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->addfriendtishi(msg, static_cast<int>(msg.as<Cmd::tagAddFriend>().occupation));
}

// One into a scene that he may not enter is refused without a word to him.
void HandleInviteJoinTeam(const RecordReader& msg)
{
    const auto invite = msg.as<Cmd::tagInviteJoinTeam>();
    CPlayer& player = *GetMainPlayer();
    // Any reason but 0 refuses. The number goes back unchanged with the ids of team and inviter,
    // so the server can tell whose invitation it was.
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

void HandleNewMail(const RecordReader& msg)
{
    // The title starts right behind the general header, hence the offset.
    const auto mail = msg.as<stMailTitle>(sizeof(Cmd::tagGameMsg));
    // Stored before the bar is looked up, so the mail is kept even when there is no bar to show
    // it. The pointer is to a local copy that ends with this function.
    GetMainPlayer()->addmail(&mail);
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->setmailstate(true);
}

void HandleOnBeFightInLadder(const RecordReader& msg)
{
    if (CMainBarPage* bar = GetPage<CMainBarPage>())
        bar->addladderfightfailtishi(msg);
}
