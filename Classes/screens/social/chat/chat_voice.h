// Voice messages of the chat room: a button that is held to speak, and the bubbles that are heard.
//
// What was spoken goes to those who were meant when the finger left the button, once its file is complete.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>

#include "Classes/kit/page.h"
#include "Classes/session/voice/voice.h"

class ChatVoice : public PagePiece {
public:
    struct Listeners {
        uint8_t chatType;
        std::string receiver;  // of a private message
    };

    using PagePiece::PagePiece;

    // `ask` says who is to hear what was spoken, or that it can't be sent. `sign` is the first of the places
    // that show how long one has spoken.
    void Place(unsigned button, unsigned sign, std::function<std::optional<Listeners>()> ask);
    // The microphone is off from now on. What was spoken before is still sent.
    void StopRecording();
    // As if nothing had been spoken yet.
    void Reset();

    // Every frame, also while the page is hidden. Gives the chat type of a message that it has sent.
    std::optional<uint8_t> Update();
    void Draw();

    // Fetches it first if need be.
    void PlayVoiceData(const std::string& uuid, int seconds);
    void OnGetVoiceData(const std::string& uuid, std::span<const uint8_t> data);
    // Since so many ms; -1 unless this one is heard.
    int GetPlayed(const std::string& uuid) const;

private:
    struct Voice {
        std::string uuid;
        int seconds = 0;
    };

    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override;
    void Lift(const platform::Touch& touch) override;
    void Step(bool isHeld) override;

    void finish();

    unsigned m_button = 0;
    unsigned m_sign = 0;
    std::function<std::optional<Listeners>()> m_ask;

    VoiceRecorder m_recorder;
    std::optional<unsigned> m_lastStart;  // ms
    std::optional<Listeners> m_listeners;
    bool m_mayRecord = true;
    bool m_isCancelled = false;  // by a finger that is still down

    VoicePlayer m_player;
    Voice m_heard;
    std::map<std::string, int> m_awaited;  // those that the server is asked for, with their seconds
};
