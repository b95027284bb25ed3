// What the main player's invitations have brought him.
#include "Classes/net/records/invites.h"

#include "Classes/messages/dispatch.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/friends/invitefriendspage.h"

namespace {

void HandleInviteCode(const Cmd::tagInviteCode& info, const RecordReader& msg)
{
    CInviteFriendsPage& page = *GetPage<CInviteFriendsPage>();
    page.SetProgress({.invited = static_cast<int>(info.invited),
                      .taken = msg.entries<int32_t>(sizeof info, info.count),
                      .state = static_cast<int>(info.state)});
    page.SetMyCode(Cmd::text(info.code));
}

void HandleInviteCodeUse(const Cmd::tagInviteCodeUse& answer)
{
    if (answer.result == answer.kAccepted)
        GetPage<CInviteFriendsPage>()->MarkCodeAsUsed();
    else
        TNotify(static_cast<int>(answer.result));
}

void HandleQueryShareInfo(const Cmd::tagMsgQueryShareInfo& post)
{
    const auto text = [](const auto& field) { return std::string(Cmd::text(field)); };
    GetPage<CInviteFriendsPage>()->SetFaekBookString(text(post.caption), text(post.description),
                                                     text(post.link), text(post.picture));
}

}  // namespace

void addInviteMessages(MessageTables& tables)
{
    tables.on(HandleInviteCode, "MSG_CG_INVITECODEINFO", Pages);
    tables.on(HandleInviteCodeUse, "MSG_CG_INVITECODEUSE", Pages);
    tables.on(HandleQueryShareInfo, "", Pages, 21);
}
