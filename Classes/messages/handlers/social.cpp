// The player's friends, who is near him, and what others ask of him.
#include "Classes/net/records/social.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/bag/playersinfopage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/modes/events/thousandkillpage.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/chat/redpacketpage.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/team_invites.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kIsYourFriend = 30471, kHasRefused = 100010 };

void HandleRespondAddFriend(const Cmd::tagMsgRespondAddFriend& answer)
{
    // Only a refusal is told here. A friend who is really added is announced by
    // HandleUpdateFriend.
    if (answer.respond == answer.kRefused)
        TNotify3(ga::language::formatText(kHasRefused, MakePlain(Cmd::text(answer.name))).c_str());
}

// Applies one change to the player's own list of friends, then has the page redraw from it. A kind
// that is none of the three returns early, so neither the page nor the player hears of it.
void HandleUpdateFriend(const Cmd::tagUpdateFriend& known, CPlayer& player, CFriendPage& page)
{
    const int id = static_cast<int>(known.playerId), level = static_cast<int>(known.level);
    if (known.kind == known.kState)
        player.OnlineUpdate(level, id, known.isOnline);
    else if (known.kind == known.kAdded)
        player.AddFriend(known.isOnline, level, id, static_cast<int>(known.occupation), known.occLevel,
                         Cmd::text(known.name), static_cast<int>(known.power));
    else if (known.kind == known.kRemoved)
        player.RemoveFriend(known.playerId);
    else
        return;
    // This has to follow the change above, or the page would show the list as it was before.
    page.UpDateFriend();
    if (known.kind == known.kAdded)
        TNotify(kIsYourFriend);
}

void HandleFriendUpdateMsg(const Cmd::tagFriendUpdateMsg& update, const RecordReader& msg, CPlayer& player,
                           CFriendPage& page)
{
    // The friends lie straight after the fixed record, so its size is the offset where reading
    // starts and its count says how many to read.
    const auto friends = msg.entries<Cmd::tagFriendUpdateMsg::Friend>(sizeof update, update.count);
    if (update.result != update.kValid || friends.empty())
        return;
    // These entries carry no name or occupation: they refresh friends with level, presence, scene
    // and time offline. The page is redrawn once after the loop, not for each friend.
    for (const auto& known : friends)
        player.OnLineFirendUpDate(static_cast<int>(known.level), known.isOnline,
                                  static_cast<int>(known.playerId), static_cast<int>(known.sceneId),
                                  known.occLevel, known.offlineTime);
    page.UpDateFriend();
}

// One answer may feed two pages. The friends' page always takes the list, and the team's page
// takes it as well while it is showing those nearby. Each page that is filled is cleared first, so
// a new list replaces the former one and a repeated answer doesn't double the names.
void HandleQuestNearby(const Cmd::tagQuestNearby& list, const RecordReader& msg,
                       CTeamInvitationListPage& team, CAddfriendPage& page)
{
    // Asked once and kept, so that clearing and filling the team's page go by the same answer.
    const bool isForTeam = team.ShowsNearby();  // else he has turned to his friends since
    if (isForTeam)
        team.clearplayer();
    page.clearplayer();
    for (const auto& player : msg.entries<Cmd::tagQuestNearby::Player>(sizeof list, list.count)) {
        const std::string name(Cmd::text(player.name));
        const int occupation = static_cast<int>(player.occupation), level = static_cast<int>(player.level);
        if (isForTeam)
            team.addplayer(occupation, name, level, player.id);
        page.addplayer(occupation, name, level, static_cast<int>(player.id));
    }
}

void HandleAddFriend(const Cmd::tagAddFriend& request, const RecordReader& msg, CMainBarPage& bar)
{
    bar.addfriendtishi(msg, static_cast<int>(request.occupation));
}

// One into a scene that he may not enter is refused without a word to him.
void HandleInviteJoinTeam(const Cmd::tagInviteJoinTeam& invite, const RecordReader& msg, CPlayer& player,
                          CMainBarPage& bar)
{
    // A reason of 0 means that he may enter, and the invitation goes to the bar for him to decide.
    // Any other value, say 7, is sent back at once as a refusal with that 7 as its reason.
    if (const int reason = GetTeamInviteRefusal(player, static_cast<int>(invite.sceneId),
                                                static_cast<ESCENELEVEL>(invite.sceneLevel))) {
        AnswerTeamInvite(invite, false, reason);
    } else {
        bar.yaoqingtishi(msg, static_cast<int>(invite.occupation));
    }
}

void HandleOnBeFightInLadder(const Cmd::tagBeFightInLadder&, const RecordReader& msg, CMainBarPage& bar)
{
    bar.addladderfightfailtishi(msg);
}

// He was asked for by a screen, which the purpose tells.
void HandleSearchPlayer(const Cmd::tagSearchPlayer& answer, const RecordReader& msg)
{
    // Any result other than kFound is itself the number of the text to show.
    if (answer.result != Cmd::tagSearchPlayer::kFound)
        return TNotify(static_cast<int>(answer.result));
    // Unknown purposes are dropped before a player is built and his description parsed.
    if (answer.type != answer.kShow && answer.type != answer.kTeam && answer.type != answer.kRedPacket &&
        answer.type != answer.kTopKiller)
        return;
    // This player is made for display and belongs to the handler until it is moved into one page.
    // Each path below hands it over once, as its last step.
    auto player = std::make_unique<CPlayer>();
    // The description is the text that follows the fixed record, hence the record's size as the
    // offset.
    player->json_decode(msg.text(sizeof answer));
    if (answer.type == answer.kTeam) {
        // The power comes in the record, so it is put on the player by hand before the page takes
        // him.
        player->SaveVarInt("PLAYER_POWER", static_cast<int>(answer.fightPower));
        return CallPage(&CMyTeamPage::AddTeamMemberInfo, std::move(player));
    }
    // Neither this page nor the next is given PLAYER_POWER here; they get the player just as he
    // was decoded.
    if (answer.type == answer.kRedPacket)
        return CallPage(&CRedPacketPage::SetOwnerInfo, std::move(player));
    if (answer.type == answer.kTopKiller)
        return CallPage(&CThousandKillPage::SetCurTopPlayer, std::move(player));
    // One who is in sight may have grown since.
    const CScene* scene = GetCurrentScene();
    // With no scene, or when he isn't in it, this stays null and the power from the answer is
    // used. If the answer says 900 and the player in sight has 1000, the page shows 1000.
    const CPlayer* seen = scene ? scene->GetPlayerByID(player->GetID()) : nullptr;
    player->SaveVarInt("PLAYER_POWER",
                       static_cast<int>(seen ? seen->GetFightPowerValue() : answer.fightPower));
    // This must come before the move below, which leaves the pointer null. The page gets plain
    // values here, not the player himself.
    CallPage(&CAddfriendPage::addplayer, player->GetOcupation(), player->GetName(), player->GetRoleLevel(),
             static_cast<int>(player->GetID()));
    CallPage(&CPlayersinfoPage::SetPlayerinfo, std::move(player));
}

}  // namespace

void addSocialMessages(MessageTables& tables)
{
    tables.on(HandleRespondAddFriend, "", &Cmd::tagMsgRespondAddFriend::respond);
    tables.on(HandleUpdateFriend, "MSG_CG_UPDATE_FRIEND", &Cmd::tagUpdateFriend::kind);
    tables.on(HandleFriendUpdateMsg, "MSG_CGEX_FriendUpdateMsg");
    tables.on(HandleQuestNearby, "MSG_QUEST_NEARBY");
    tables.on(HandleAddFriend, "MSG_CG_ADDFRIEND", &Cmd::tagAddFriend::serial);
    tables.on(HandleInviteJoinTeam, "MSG_INVITE_JOIN_TEAM");
    tables.on(HandleOnBeFightInLadder, "", &Cmd::tagBeFightInLadder::subCode);
    tables.on(HandleSearchPlayer, "MSG_SEARCH_PLAYER");
}
