// The main player's friends, and who is near him.
#include "Classes/net/records/social.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chat_line.h"
#include "Classes/screens/social/friends/addfriendpage.h"
#include "Classes/screens/social/friends/friendpage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kIsYourFriend = 30471, kHasRefused = 100010 };

}  // namespace

void HandleRespondAddFriend(const Cmd::tagMsgRespondAddFriend& answer)
{
    // Other answers bring no text here. A new friend is announced by HandleUpdateFriend when it
    // adds him.
    if (answer.respond == answer.kRefused)
        TNotify3(ga::language::formatText(kHasRefused, MakePlain(Cmd::text(answer.name))).c_str());
}

void HandleUpdateFriend(const Cmd::tagUpdateFriend& known)
{
    const int id = static_cast<int>(known.playerId), level = static_cast<int>(known.level);
    CPlayer& player = *GetMainPlayer();
    // A change of state carries just the level and whether he is online. Name, occupation and
    // power are read when a friend is added.
    if (known.kind == known.kState)
        player.OnlineUpdate(level, id, known.isOnline);
    else if (known.kind == known.kAdded)
        player.AddFriend(known.isOnline, level, id, static_cast<int>(known.occupation), known.occLevel,
                         Cmd::text(known.name), static_cast<int>(known.power));
    else if (known.kind == known.kRemoved)
        player.RemoveFriend(known.playerId);
    else
        return;
    // An unknown kind has returned by now, so the page is refreshed after a real change to the
    // list and not otherwise.
    GetPage<CFriendPage>()->UpDateFriend();
    if (known.kind == known.kAdded)
        TNotify(kIsYourFriend);
}

void HandleFriendUpdateMsg(const Cmd::tagFriendUpdateMsg& update, const RecordReader& msg)
{
    const auto friends = msg.entries<Cmd::tagFriendUpdateMsg::Friend>(sizeof update, update.count);
    // Entries behind a result that isn't valid are not read, and an empty list leaves the page as
    // it stands.
    if (update.result != update.kValid || friends.empty())
        return;
    for (const auto& known : friends)
        GetMainPlayer()->OnLineFirendUpDate(static_cast<int>(known.level), known.isOnline,
                                            static_cast<int>(known.playerId), static_cast<int>(known.sceneId),
                                            known.occLevel, known.offlineTime);
    // Refreshed once, after the last friend, rather than for each of them.
    GetPage<CFriendPage>()->UpDateFriend();
}

void HandleQuestNearby(const Cmd::tagQuestNearby& list, const RecordReader& msg)
{
    CTeamInvitationListPage& team = *GetPage<CTeamInvitationListPage>();
    CAddfriendPage& page = *GetPage<CAddfriendPage>();
    const bool isForTeam = team.ShowsNearby();  // else he has turned to his friends since
    // The team page uses the same rows for nearby players and for friends. Clearing them without
    // this test would wipe the friends he is looking at now.
    if (isForTeam)
        team.clearplayer();
    // This page takes the answer in either case, so its old rows go without a test, and each
    // player below is added here even when the team page is left out.
    page.clearplayer();
    for (const auto& player : msg.entries<Cmd::tagQuestNearby::Player>(sizeof list, list.count)) {
        const std::string name(Cmd::text(player.name));
        const int occupation = static_cast<int>(player.occupation), level = static_cast<int>(player.level);
        if (isForTeam)
            team.addplayer(occupation, name, level, player.id);
        page.addplayer(occupation, name, level, static_cast<int>(player.id));
    }
}
