// Speaking into the microphone, and hearing what others have spoken. The game is silent meanwhile.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

void StopMusic(bool keepEffects);
// Music and effects are as loud again as the settings say.
void ResetMusic();

// The game is silent while any lives.
class Hush {
public:
    Hush();
    ~Hush();
    Hush(const Hush&) = delete;
};

//     press:        m_recorder.Start();
//     release:      m_recorder.Finish();
//     every frame:  m_recorder.SendWhenReady(kChatType);
class VoiceRecorder {
public:
    ~VoiceRecorder() { Cancel(); }

    // Whether there is a microphone that the shell lets the game use.
    static bool MayRecord();
    // False when it may not, and while the last one is not sent yet. Who has asked just now says so.
    bool Start(bool mayRecord = false);
    // What has lasted more than a second waits to be sent.
    void Finish();
    // Also forgets what waits.
    void Cancel();
    // Whichever records: nobody is heard while another app is in front.
    static void CancelAny();
    // Sends it in the main player's name once its file is complete, after two seconds as it is, and then
    // gives true.
    bool SendWhenReady(uint8_t chatType, const std::string& receiver = {});

    bool IsRecording() const { return m_hush.has_value(); }
    bool IsSending() const { return m_finished.has_value(); }
    // In ms, while it records.
    uint32_t GetLength() const;

private:
    struct Finished {
        uint32_t at;
        uint32_t length;
    };

    std::optional<Hush> m_hush;
    uint32_t m_start = 0;
    std::optional<Finished> m_finished;
};

// Plays stored messages (voice_records.h), one at a time.
class VoicePlayer {
public:
    // The length is what its sender says. False without its file.
    bool Play(const std::string& uuid, int seconds);
    // Once a frame; false when its time is over.
    bool Update();
    // Ends the silence; the shell can't be stopped.
    void Stop() { m_hush.reset(); }

    bool IsPlaying() const { return m_hush.has_value(); }
    // In ms.
    uint32_t GetPlayed() const;

private:
    std::optional<Hush> m_hush;
    uint32_t m_start = 0;
    uint32_t m_length = 0;
};
