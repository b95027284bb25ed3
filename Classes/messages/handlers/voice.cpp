// Voice messages.
#include "Classes/net/records/voice.h"

#include "Classes/messages/dispatch.h"
#include "Classes/screens/hud/fightscenechatpage.h"
#include "Classes/screens/social/chat/chatroompage.h"

namespace {

void HandleVchageSend(const Cmd::tagVChatMessageSegment& voice, const RecordReader& msg, CChatRoomPage& room,
                      CFightSceneChatPage& bar)
{
    const std::string sender(Cmd::text(voice.sender)), uuid(Cmd::text(voice.uuid));
    // Outside a fight the chat room gets only the description of the voice, with its uuid, and no
    // sound bytes are read.
    if (voice.chatType != voice.kInFight) {
        room.OnRecieveVoice(sender, uuid, voice.chatType, std::string(Cmd::text(voice.receiver)),
                            voice.seconds, voice.vipLevel);
        return;
    }
    // In a fight the sound itself follows the record. It is passed on only when all the bytes that
    // length promises are there, so a voice that was cut short is dropped.
    const auto data = msg.bytes(sizeof voice, voice.length);
    if (data.size() == voice.length)
        bar.PushVoiceInfo(sender, voice.seconds, voice.occupation, data, uuid);
}

}  // namespace

void addVoiceMessages(MessageTables& tables)
{
    tables.on(HandleVchageSend, "MSG_GC_VCHAGE_SEND");
}
