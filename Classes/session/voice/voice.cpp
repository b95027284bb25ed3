/*
 * Records the player's speech through the shell, sends it as a chat message and plays stored
 * messages. A recording goes from Start() through Finish() to SendWhenReady(), which is asked
 * every frame until the encoder is done. Recorder and player each hold a Hush while at work, and
 * the shared count g_hushes keeps the game silent until the last one is gone. Holding a Hush is
 * also what tells that they record or play.
 */
#include "Classes/session/voice/voice.h"

#include <algorithm>
#include <utility>

#include "Classes/data/user_options.h"
#include "Classes/net/records/voice.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "ga/tool/voice.h"
#include "platform/files.h"
#include "platform/shell.h"
#include "platform/sound.h"

using ga::console::OutputEx;
using ga::time::GetCurTime;

namespace {

constexpr int kAskMayRecord = 26;  // "1" when it may
constexpr uint32_t kTooShort = 1000;
constexpr uint32_t kEncoderPatience = 2000;
constexpr size_t kLargestFile = 59773;
constexpr int kLeastSeconds = 2, kMostSeconds = 60;

int g_hushes = 0;
VoiceRecorder* g_recorder = nullptr;  // the one that records

std::string ownRecording()
{
    return platform::shell().externalStoragePath() + "/audiorecordtest.spx";
}

}  // namespace

void StopMusic(bool keepEffects)
{
    platform::sound().setMusicVolume(0);
    if (!keepEffects)
        platform::sound().setEffectsVolume(0);
}

void ResetMusic()
{
    platform::sound().resumeMusic();
    platform::sound().setMusicVolume(options::isMusicOn() ? 1.2f : 0);
    platform::sound().resumeAllEffects();
    platform::sound().setEffectsVolume(options::areEffectsOn() ? 1.1f : 0);
}

Hush::Hush()
{
    ++g_hushes;
    StopMusic(false);
}

Hush::~Hush()
{
    // A recorder and a player may overlap, so the volumes come back only with the last Hush.
    if (--g_hushes == 0)
        ResetMusic();
}

bool VoiceRecorder::MayRecord()
{
    return platform::shell().call(kAskMayRecord, "") == "1";
}

bool VoiceRecorder::Start(bool mayRecord)
{
    if (IsRecording() || m_finished || !(mayRecord || MayRecord()))
        return false;
    // Whatever becomes of this one, the last one isn't sent in its place.
    platform::files::remove(ownRecording());
    m_start = GetCurTime();
    platform::shell().startRecording();
    m_hush.emplace();
    g_recorder = this;
    return true;
}

uint32_t VoiceRecorder::GetLength() const
{
    return GetCurTime() - m_start;
}

void VoiceRecorder::Finish()
{
    if (!IsRecording())
        return;
    // Cancel() clears m_finished, so the new entry must be made after it. It leaves m_start alone,
    // which GetLength() still needs. A length of 1000 ms is dropped, 1001 ms is kept.
    Cancel();
    if (GetLength() > kTooShort)
        m_finished = {GetCurTime(), GetLength()};
}

void VoiceRecorder::Cancel()
{
    if (IsRecording()) {
        platform::shell().stopRecording();
        g_recorder = nullptr;
    }
    m_hush.reset();
    m_finished.reset();
}

void VoiceRecorder::CancelAny()
{
    if (g_recorder)
        g_recorder->Cancel();
}

bool VoiceRecorder::SendWhenReady(uint8_t chatType, const std::string& receiver)
{
    // If the encoder doesn't report its end, a recording finished at 10000 goes out from 12000 on.
    if (!m_finished || (!ga::tool::IsEncodeFinish() && GetCurTime() - m_finished->at < kEncoderPatience))
        return false;
    // Taken out before anything below can fail, so a message that can't be sent is dropped instead
    // of being tried again each frame, and Start() is free again.
    const uint32_t length = std::exchange(m_finished, std::nullopt)->length;
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return false;
    const std::string path = ownRecording();
    const auto data = platform::files::read(path);
    if (!data || data->empty() || data->size() > kLargestFile) {
        OutputEx(12, "not open%s\n", path.c_str());
        return false;
    }
    Cmd::tagVChatMessageSegment message{};
    if (chatType == message.kInFight)
        message.occupation = player->GetOcupation();
    message.vipLevel = player->GetVipLevel();
    message.chatType = chatType;
    Cmd::setText(message.sender, player->GetName());
    Cmd::setText(message.receiver, receiver);
    // Whole seconds, rounded down: 2700 ms are sent as 2.
    message.seconds = static_cast<int32_t>(length / 1000);
    message.length = static_cast<uint32_t>(data->size());
    SendRequest(RecordWriter(message).addBytes(*data).bytes(),
                ", chattype:%d ,num:%d ,timelen:%d ,data:%s ,receiver:%s", chatType,
                static_cast<int>(message.length), message.seconds, "", message.receiver);
    return true;
}

bool VoicePlayer::Play(const std::string& uuid, int seconds)
{
    const std::string path = GetVoiceRecordPathByUuid(uuid);
    if (path.empty())
        return false;
    // emplace() on a filled optional destroys the old Hush first, which could bring the music back
    // for a moment, so a running silence is kept.
    if (!m_hush)
        m_hush.emplace();
    platform::shell().playVoice(path);
    m_start = GetCurTime();
    // The length comes from the sender, so it is limited: 0 or -5 becomes 2 seconds, 500 becomes
    // 60. The lower bound also keeps the cast from wrapping a negative number.
    m_length = static_cast<uint32_t>(std::clamp(seconds, kLeastSeconds, kMostSeconds)) * 1000;
    return true;
}

uint32_t VoicePlayer::GetPlayed() const
{
    return GetCurTime() - m_start;
}

bool VoicePlayer::Update()
{
    if (GetPlayed() > m_length)
        Stop();
    return IsPlaying();
}
