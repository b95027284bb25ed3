// Voice in fights side by side: a button to hold while speaking, and who of the others is heard.
#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <span>
#include <string>

#include "Classes/kit/page.h"
#include "Classes/session/voice/voice.h"

class CFightSceneChatPage : public Page {
public:
    ~CFightSceneChatPage() override;

    using Page::Open;
    // Both forget what waits to be heard. Close doesn't hide it.
    void Open() override;
    void Close() override;
    // It is heard after those that came before it; never, if the page is hidden.
    void PushVoiceInfo(const std::string& sender, int seconds, int occupation, std::span<const uint8_t> data,
                       const std::string& uuid);

    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

private:
    struct tagVoiceInfo {
        std::string sender;
        std::string uuid;
        int seconds;
        int occupation;
    };

    void Update() override;
    void DrawGround() override;
    // Switches the microphone off, and ends the silence.
    void OnHidden() override;

    void forgetVoices();
    void playVoices();
    void RenderVoice();
    void RenderRecordSign();

    std::deque<tagVoiceInfo> m_listVoice;  // the first is heard
    VoicePlayer m_player;
    VoiceRecorder m_recorder;
    std::optional<int> m_speaker;  // the finger that holds the button
};
