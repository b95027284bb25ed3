// What the main player's invitations have brought him.
#include "Classes/net/records/invites.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/friends/invitefriendspage.h"

void HandleInviteCode(const RecordReader& msg)
{
    const auto info = msg.as<Cmd::tagInviteCode>();
    CInviteFriendsPage& page = *GetPage<CInviteFriendsPage>();
    page.SetProgress({.invited = static_cast<int>(info.invited),
                      .taken = msg.entries<int32_t>(sizeof info, info.count),
                      .state = static_cast<int>(info.state)});
    page.SetMyCode(Cmd::text(info.code));
}

void HandleInviteCodeUse(const RecordReader& msg)
{
    const auto answer = msg.as<Cmd::tagInviteCodeUse>();
    if (answer.result == answer.kAccepted)
        GetPage<CInviteFriendsPage>()->MarkCodeAsUsed();
    else
        TNotify(static_cast<int>(answer.result));
}

void HandleQueryShareInfo(const RecordReader& msg)
{
    const auto post = msg.as<Cmd::tagMsgQueryShareInfo>();
    const auto text = [](const auto& field) { return std::string(Cmd::text(field)); };
    GetPage<CInviteFriendsPage>()->SetFaekBookString(text(post.caption), text(post.description),
                                                     text(post.link), text(post.picture));
}
