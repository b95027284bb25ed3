/*
 * Records the player's voice while a finger holds the button, and plays the voices of others one
 * after another. PushVoiceInfo saves a voice as a record and queues it; the frame's Update starts
 * the front one, lets it run, then deletes its record and drops it. While the player is playing,
 * the front of the queue is what is heard, and the sender's name and head are read from there.
 * Closing, hiding and destroying therefore stop the player and empty the queue together.
 */
#include "Classes/screens/hud/fightscenechatpage.h"

#include <utility>

#include "Classes/data/occupations.h"
#include "Classes/net/records/voice.h"
#include "Classes/session/voice/voice_records.h"

namespace {

enum Id { HEAD = 1000, LOUDSPEAKER = 1001, SENDER = 1002, RECORD = 2000, RECORD_SIGN = 2001 };

constexpr unsigned kWaves[] = {10, 12, 9};
constexpr unsigned kWaveMs = 300;
constexpr unsigned kFirstBar = 37;
// How far into the cycle each bar appears. After 900 ms three are drawn (200, 400 and 800 have
// passed); after 1500 ms the cycle is at 100 again and there are none.
constexpr unsigned kBarsFrom[] = {200, 400, 800, 1000, 1200};  // ms
constexpr unsigned kBarsCycle = 1400;

}  // namespace

CFightSceneChatPage::~CFightSceneChatPage()
{
    forgetVoices();
}

void CFightSceneChatPage::Open()
{
    ShowWindow(true);
    Close();
}

void CFightSceneChatPage::Close()
{
    m_speaker.reset();
    m_recorder.Cancel();
    forgetVoices();
    ResetMusic();
}

void CFightSceneChatPage::OnHidden()
{
    m_speaker.reset();
    m_recorder.Cancel();
    forgetVoices();
}

void CFightSceneChatPage::forgetVoices()
{
    // The player stops first, because the record it plays is among those deleted next.
    m_player.Stop();
    for (const tagVoiceInfo& voice : std::exchange(m_listVoice, {}))
        DeleteVoiceRecordByUuid(voice.uuid);
}

void CFightSceneChatPage::PushVoiceInfo(const std::string& sender, int seconds, int occupation,
                                        std::span<const uint8_t> data, const std::string& uuid)
{
    std::string path;
    // A voice that couldn't be saved isn't queued, so what stands in the queue had a record to
    // play.
    if (IsVisible() && SaveVoiceRecord(uuid, reinterpret_cast<const char*>(data.data()),
                                       static_cast<int>(data.size()), path))
        m_listVoice.push_back({sender, uuid, seconds, occupation});
}

// Speaking

bool CFightSceneChatPage::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Page::TouchBegan(touch);
    // The finger is remembered only once the recorder has really started; otherwise its lifting
    // has nothing to finish.
    if (taken && !IsEditMode() && PtInRectF(&RectOf(RECORD), touch.current) && m_recorder.Start())
        m_speaker = touch.id;
    return taken;
}

bool CFightSceneChatPage::TouchEnded(const platform::Touch& touch)
{
    // An empty m_speaker equals no id, so other fingers pass by. Lifting on the button finishes
    // the recording, and sliding off it first throws it away.
    if (m_speaker == touch.id) {
        m_speaker.reset();
        PtInRectF(&RectOf(RECORD), touch.current) ? m_recorder.Finish() : m_recorder.Cancel();
    }
    return Page::TouchEnded(touch);
}

bool CFightSceneChatPage::TouchCancelled(const platform::Touch& touch)
{
    if (std::exchange(m_speaker, std::nullopt))
        m_recorder.Cancel();
    return Page::TouchCancelled(touch);
}

// The frame

void CFightSceneChatPage::Update()
{
    m_recorder.SendWhenReady(Cmd::tagVChatMessageSegment::kInFight);
    // This has to run before the name is set, as it may drop the front voice or start a new one.
    playVoices();
    SetText(SENDER, m_player.IsPlaying() ? m_listVoice.front().sender : "");
}

void CFightSceneChatPage::playVoices()
{
    if (m_listVoice.empty())
        return;
    const tagVoiceInfo& first = m_listVoice.front();
    // False means that the voice has ended or couldn't be started. Either way it is dropped, so a
    // bad record can't block the queue, and the next one starts in the next frame.
    if (m_player.IsPlaying() ? m_player.Update() : m_player.Play(first.uuid, first.seconds))
        return;
    DeleteVoiceRecordByUuid(first.uuid);
    m_listVoice.pop_front();
}

void CFightSceneChatPage::DrawGround()
{
    DrawIcon(RectOf(RECORD), 1, 36);
    if (m_player.IsPlaying())
        RenderVoice();
    if (m_recorder.IsRecording())
        RenderRecordSign();
}

void CFightSceneChatPage::RenderVoice()
{
    const auto head = GetModelInfo(m_listVoice.front().occupation).circleHead;
    const RECTF& loudspeaker = RectOf(LOUDSPEAKER);
    DrawIcon(Grow(RectOf(HEAD), 5), 5, 17);
    DrawIcon(RectOf(HEAD), head.imageSet, head.icon);
    DrawMirroredIcon(loudspeaker, 0, 133);
    // After 700 ms of playing, 700 / 300 gives 2 and the third wave, 9, is drawn; from 900 ms it
    // starts over with 10.
    DrawMirroredIcon(RectAt(loudspeaker.right - 34, Centre(loudspeaker).y - 15, 24, 30), 0,
                     kWaves[m_player.GetPlayed() / kWaveMs % std::size(kWaves)]);
}

// The bars are drawn upright, and turned onto their sides.
void CFightSceneChatPage::RenderRecordSign()
{
    constexpr float kThickness = 30;
    const RECTF sign = Grow(RectOf(RECORD_SIGN), 50, 0);
    // The middle of the upright rectangle lies at sign.bottom + 30 * i whatever the width of the
    // sign, so the bars follow one another in steps of their thickness.
    for (unsigned i = 0; i < std::size(kBarsFrom) && m_recorder.GetLength() % kBarsCycle >= kBarsFrom[i]; ++i)
        DrawIcon(RectAt(Centre(sign).x - kThickness,
                        sign.bottom - sign.Width() / 2 + kThickness * static_cast<float>(i), kThickness,
                        sign.Width()),
                 1, kFirstBar + i, {.angle = 270});
}
