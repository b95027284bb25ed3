// What waits for the player's answer. Nothing pops up when it arrives: he asks for one after the other.
#pragma once

#include <deque>
#include <optional>
#include <string>

#include "Classes/net/records/social.h"

class PendingNotices {
public:
    struct Icon {
        unsigned imageSet;
        unsigned icon;
    };

    // False for what isn't kept: it is too long, is there already, or he has what it offers. An invitation
    // into a team is refused while he fights. The occupation chooses the head that stands for it.
    bool AddTeamInvite(const RecordReader& msg, int occupation);
    bool AddFriendRequest(const RecordReader& msg, int occupation);
    bool AddLadderNotice(const RecordReader& msg);
    // `type` is a row of the table of world bosses.
    void AddBossNotice(int type, Icon icon);
    void ForgetUnionBattle() { m_unionBattle.reset(); }

    // Of the most urgent one; empty when nothing waits.
    std::optional<Icon> GetIcon() const;
    // Takes the next one out and asks the player.
    void ShowNextInviteNotice();
    // Drops what doesn't outlast a scene: invitations into teams, which it refuses, and the ladder's notice.
    void Reset();

private:
    struct tagBossType {
        int nType;
        Icon icon;
    };
    struct FriendRequest {
        Cmd::tagAddFriend record;
        int occupation;
    };
    struct TeamInvite {
        Cmd::tagInviteJoinTeam record;
        std::string inviter;
        int occupation;
    };

    static void ask(const TeamInvite& invite);

    std::optional<tagBossType> m_unionBattle;
    std::deque<tagBossType> m_bosses;
    std::deque<FriendRequest> m_friendRequests;
    std::deque<TeamInvite> m_teamInvites;
    std::optional<unsigned> m_ladderRank;
};
