// The chat room: what was said in each channel, a line to type into, faces, voices, and links to tap.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/kit/scroller.h"
#include "Classes/screens/social/chat/chat_history.h"
#include "Classes/screens/social/chat/chat_voice.h"

class CChatRoomPage : public Page {
public:
    using Page::Open;
    // With the world's channel; the callers then turn to theirs.
    void Open() override;
    void Close() override;
    void ForgetRole() override { ClearMsg(); }
    void OnImeClose() override { Center(); }

    // The list of a channel; what is typed goes there, too, if it takes any.
    void TurnTo(uint32_t channel);
    // He writes to this player from now on.
    void InsertPrivateChatName(const std::string& name);
    // The code of a face, to where he types.
    void InsertFaceAnim(unsigned face);
    ChatVoice& GetVoice() { return m_voice; }
    // Every frame, also while it is hidden.
    void UpdateVoice();

    // --- What is said. Lines of players whom he has blocked are dropped.

    void decodechatcontent(const std::string& sender, const std::string& receiver, uint32_t chatType,
                           std::string_view text, int vipLevel);
    void AddNotice(const std::string& line) { decodechatcontent("", "", Cmd::kChatSystem, line, 0); }
    void OnRecieveVoice(const std::string& sender, const std::string& voiceId, uint32_t chatType,
                        const std::string& receiver, int seconds, int vipLevel);
    // Somebody looks for others to go to a scene with.
    void decodesysteaminfo(const std::string& leader, int teamId, int sceneId);
    // An invitation to an overlord's fight, with the two values that accept it.
    void CreateBaInvitationMsg(int first, const std::string& inviter, int second);
    void decoderedpacket(const std::string& sender, int packetId, int amount);
    void ClearMsg();
    ChatHistory& GetHistory() { return m_history; }

private:
    void Build() override;
    void DrawOver() override;
    void OnHidden() override { m_voice.StopRecording(); }

    // Typing
    void nameChannels();
    void showVoiceButton();
    void sendTyped();
    void sendLine(const std::string& text);
    bool hasListener() const;
    std::string getReceiver() const;
    bool IsCanSendMsg() const;
    void prepareShout(const std::string& text);

    // Lines
    void addLine(tagMSGInfo line, uint32_t channel);
    void refill(bool toNewest);
    RECTF rowOf(int row) const;
    void RenderChatContent();
    void drawLine(const tagMSGInfo& line, const RECTF& firstRow);
    void drawContent(const tagMSGInfo& line, const tagMsgContent& content, const RECTF& row);
    void drawShout(const tagMSGInfo& line, float x, float y);
    void drawRedPacket(int packetId, float x, float y);
    void openMenuOf(const std::string& player, POINTF at);

    ChatHistory m_history;
    Scroller m_list{*this};
    ChatVoice m_voice{*this};
    uint32_t m_tab = Cmd::kChatWorld;
    uint32_t m_channel = Cmd::kChatWorld;  // where typed lines go
    std::string m_receiver;                // of private ones
    std::vector<uint32_t> m_otherChannels;
    int m_rowsGone = 0;
    std::optional<unsigned> m_lastWorldLine;  // when he has sent it, in ms
};
