// What is said, and what is offered in the chat.
#include "Classes/net/records/chat.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/chat/redpacketnotifypage.h"
#include "Classes/screens/social/chat/redpacketpage.h"
#include "Classes/session/requests.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

// Ids of texts. The two without a value count on from kPacketRefused, so kGotMoney is 124036 and
// kGotOther 124037; an entry put between them would shift them.
enum Text {
    kTooSoon = 30172,
    kBattleAccepted = 40100,
    kBattleOver = 40103,
    kNotice = 100161,
    kPacketRefused = 124035,
    kGotMoney,
    kGotOther,
    kPacketIsEmpty = 124048,
};

void HandleChat(const Cmd::tagMsgChat& line, const RecordReader& msg, CChatRoomPage& room)
{
    if (line.result == line.kTooSoon)
        TNotify(kTooSoon);
    // A negative result means that there is no line to show, whatever else the record holds.
    if (line.result < 0)
        return;
    std::string text = msg.text(sizeof line, line.num);
    const bool isNotice = line.chattype == Cmd::kChatNotice;
    if (isNotice)
        text = formatText(kNotice, text);
    // Tested after formatting, and for notices only: an ordinary line is passed on even when it is
    // empty.
    if (isNotice && text.empty())
        return;
    // A notice changes its channel here and appears among the system lines.
    room.decodechatcontent(std::string(Cmd::text(line.sender)), std::string(Cmd::text(line.receiver)),
                           isNotice ? Cmd::kChatSystem : line.chattype, text,
                           static_cast<int>(line.vipLevel));
}

void HandleVchatGetVMessage(const Cmd::tagGetVoice& voice, const RecordReader& msg, CChatRoomPage& room)
{
    const auto data = msg.bytes(sizeof voice, voice.length);
    // A recording that didn't arrive in full is dropped, not played in part.
    if (data.size() == voice.length)
        room.GetVoice().OnGetVoiceData(std::string(Cmd::text(voice.uuid)), data);
}

void HandleTeamNew(const Cmd::tagTeamNew& team, CChatRoomPage& room)
{
    room.decodesysteaminfo(std::string(Cmd::text(team.leader)), static_cast<int>(team.teamId),
                           static_cast<int>(team.sceneId));
}

void HandleBaWangYaoQing(const Cmd::tagBaWangInvitation& invitation, CChatRoomPage& room)
{
    // The same message brings an invitation or the answer to one, told apart by its kind. An
    // answer only gives a notice, and none for results other than 1, 2, 3 and -1.
    if (invitation.kind == invitation.kAnswer) {
        if (invitation.result == 1)
            TNotify(kBattleAccepted);
        else if (invitation.result == 2 || invitation.result == 3 || invitation.result == -1)
            TNotify(kBattleOver);
        return;
    }
    if (invitation.kind == invitation.kInvitation)
        room.CreateBaInvitationMsg(static_cast<int>(invitation.first),
                                   std::string(Cmd::text(invitation.inviter)),
                                   static_cast<int>(invitation.second));
}

void HandleHongBaoResponse(const Cmd::tagRedPacketGrabbed& answer, CChatRoomPage& room,
                           CRedPacketNotifyPage& banner)
{
    // Results outside the range from kRefused to kGrabbed change nothing and show nothing.
    if (answer.result > answer.kGrabbed || answer.result < answer.kRefused)
        return;
    auto& packets = room.GetHistory().GetRedPackets();
    if (const auto packet = packets.find(answer.id); packet != packets.end()) {
        // The marks are only ever set, so a later refusal doesn't undo that a packet was grabbed
        // or found empty. A packet that the history doesn't have is passed over, but the player
        // still gets his notice.
        packet->second.isGrabbed |= answer.result == answer.kGrabbed;
        packet->second.isEmpty |= answer.result == answer.kEmpty;
    }
    // Whatever the answer was, the banner has no more use for this packet. If it shows another one
    // by now, that one stays.
    if (banner.GetCurInfo() && banner.GetCurInfo()->id == answer.id)
        banner.ClearCurInfo();
    if (answer.result == answer.kGrabbed)
        TNotify3(formatText(answer.isOther ? kGotOther : kGotMoney, answer.amount).c_str());
    else
        TNotify(answer.result == answer.kEmpty ? kPacketIsEmpty : kPacketRefused);
}

void HandleHongBaoList(const Cmd::tagHongBaoList& packet, const RecordReader& msg, CRedPacketPage& page)
{
    // The page is filled from the record at once; what the record lacks about the owner is asked
    // for afterwards, marked as being for a red packet.
    page.Init(packet, msg.entries<Cmd::tagHongBaoList::Receiver>(sizeof packet, packet.receiverCount));
    RequestPlayerInfoByIdAndType(static_cast<int>(packet.ownerId), std::string(Cmd::text(packet.ownerName)),
                                 Cmd::tagSearchPlayer::kRedPacket);
}

}  // namespace

void addChatMessages(MessageTables& tables)
{
    tables.on(HandleChat, "MSG_CG_CHAT");
    tables.on(HandleVchatGetVMessage, "MSG_GC_VCHAT_GETVMESSAGE");
    tables.on(HandleTeamNew, "MSG_CG_TEAM_NEW", &Cmd::tagTeamNew::sceneId);
    tables.on(HandleBaWangYaoQing, "MSG_CG_5V1_INVITE_PLAYER", &Cmd::tagBaWangInvitation::kind);
    // With an empty name the message is handled but leaves no line in the log.
    tables.on(HandleHongBaoResponse, "", &Cmd::tagRedPacketGrabbed::result);
    tables.on(HandleHongBaoList, "");
}
