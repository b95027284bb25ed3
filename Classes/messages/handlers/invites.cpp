// What the main player's invitations have brought him.
#include "Classes/net/records/invites.h"

#include "Classes/messages/dispatch.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/friends/invitefriendspage.h"

namespace {

void HandleInviteCode(const Cmd::tagInviteCode& info, const RecordReader& msg, CInviteFriendsPage& page)
{
    // The entries behind the fixed part are the rewards already taken. All three values go over in
    // one call, so the page doesn't see a new count beside an old state.
    page.SetProgress({.invited = static_cast<int>(info.invited),
                      .taken = msg.entries<int32_t>(sizeof info, info.count),
                      .state = static_cast<int>(info.state)});
    page.SetMyCode(Cmd::text(info.code));
}

void HandleInviteCodeUse(const Cmd::tagInviteCodeUse& answer, CInviteFriendsPage& page)
{
    // Anything but acceptance is itself the id of the text to show, and the code isn't marked as
    // used then, so he can try another.
    if (answer.result == answer.kAccepted)
        page.MarkCodeAsUsed();
    else
        TNotify(static_cast<int>(answer.result));
}

void HandleQueryShareInfo(const Cmd::tagMsgQueryShareInfo& post, CInviteFriendsPage& page)
{
    // Generic, so that one lambda serves all four fields even if their types differ. It returns a
    // string of its own, which doesn't depend on the message.
    const auto text = [](const auto& field) { return std::string(Cmd::text(field)); };
    page.SetFaekBookString(text(post.caption), text(post.description), text(post.link), text(post.picture));
}

}  // namespace

void addInviteMessages(MessageTables& tables)
{
    tables.on(HandleInviteCode, "MSG_CG_INVITECODEINFO");
    tables.on(HandleInviteCodeUse, "MSG_CG_INVITECODEUSE");
    tables.on(HandleQueryShareInfo, "", &Cmd::tagMsgQueryShareInfo::subCode);
}
