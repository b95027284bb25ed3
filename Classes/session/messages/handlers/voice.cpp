// Voice messages.
#include "Classes/net/records/voice.h"

#include "Classes/screens/hud/fightscenechatpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/social/chatroompage.h"

void HandleVchageSend(const RecordReader& msg)
{
    const auto voice = msg.as<Cmd::tagVChatMessageSegment>();
    // Outside of fights only the description of the message is passed on, with its uuid but
    // without sound data.
    if (voice.chatType != voice.kInFight)
        return GetPage<CChatRoomPage>()->OnRecieveVoice(
            std::string(Cmd::text(voice.sender)), std::string(Cmd::text(voice.uuid)), voice.chatType,
            std::string(Cmd::text(voice.receiver)), voice.seconds, voice.vipLevel);
    const auto data = msg.bytes(sizeof voice, voice.length);
    // In a fight the sound follows the fixed part of the record. If the bytes read don't match the
    // announced length, nothing is pushed.
    if (CFightSceneChatPage* bar = GetPage<CFightSceneChatPage>(); bar && data.size() == voice.length)
        bar->PushVoiceInfo(std::string(Cmd::text(voice.sender)), voice.seconds, voice.occupation, data,
                           std::string(Cmd::text(voice.uuid)));
}
