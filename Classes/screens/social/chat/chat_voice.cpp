/*
 * A press on the button starts the recorder, a long enough drag cancels it, and a lift over the
 * button ends in finish(), which asks the page for the listeners and keeps them. Update() then
 * offers the recording to SendWhenReady() frame after frame, and returns its chat type when it has
 * gone out. Hearing runs beside this: a voice is played at once if the player can, else it is
 * requested, and OnGetVoiceData() saves and plays what comes back.
 */
#include "Classes/screens/social/chat/chat_voice.h"

#include <cmath>
#include <utility>

#include "Classes/net/records/chat.h"
#include "Classes/openers/notices.h"
#include "Classes/session/voice/voice_records.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

enum Text { kTooSoon = 30661, kNoMicrophone = 30749 };

constexpr unsigned kPause = 10'000;    // from one start to the next
constexpr unsigned kLongest = 20'000;  // then it is sent by itself
constexpr float kCancelReach = 50;

// The sign: its frame, 100 further on the microphone, the bars, and words below them.
constexpr unsigned kMicrophone = 100, kBars = 101, kBarCount = 5, kWords = 106;
constexpr unsigned kBarsFrom[] = {200, 400, 800, 1000};  // ms
constexpr unsigned kBarsCycle = 1200;

}  // namespace

void ChatVoice::Place(unsigned button, unsigned sign, std::function<std::optional<Listeners>()> ask)
{
    m_button = button;
    m_sign = sign;
    m_ask = std::move(ask);
    // These controls only mark places: Draw() paints the sign over them itself, so they stay
    // hidden.
    GetOwner().Show(sign, false);
    for (unsigned part = kMicrophone; part <= kWords; ++part)
        GetOwner().Show(sign + part, false);
}

void ChatVoice::StopRecording()
{
    m_isCancelled = false;
    if (m_recorder.IsRecording())
        m_recorder.Cancel();
}

void ChatVoice::Reset()
{
    StopRecording();
    // StopRecording() cancels only while recording; this call also drops a message that is
    // finished and still waits to be sent. Playing and requested voices go on.
    m_recorder.Cancel();
    m_listeners.reset();
    m_lastStart.reset();
    m_mayRecord = true;
}

// Speaking

bool ChatVoice::Press(const platform::Touch& touch)
{
    const ga::ui::Control& button = GetOwner().Get<ga::ui::Control>(m_button);
    if (!button.IsVisible() || !PtInRectF(&button.GetRect(), touch.current) || m_recorder.IsRecording())
        return false;
    // The answer is kept because PlayVoiceData() and OnGetVoiceData() do nothing while it is
    // false.
    m_mayRecord = VoiceRecorder::MayRecord();
    if (!m_mayRecord) {
        TNoastL(kNoMicrophone);
    } else if (m_lastStart && GetCurTime() - *m_lastStart < kPause) {
        TNotify(kTooSoon);
    } else if (m_recorder.Start(m_mayRecord)) {
        // The pause counts from the start, so cancelling doesn't shorten it: after a start at
        // 5'000 ms a press at 14'999 is refused, one at 15'000 is not.
        m_lastStart = GetCurTime();
        // Listeners of the message before must not remain, or Update() would offer the new one to
        // them before finish() has asked.
        m_listeners.reset();
    }
    return m_recorder.IsRecording();
}

void ChatVoice::Drag(const platform::Touch& touch)
{
    // Only the height counts, up or down: from y 300 the finger may reach 251, and 250 cancels.
    if (!m_recorder.IsRecording() || std::abs(touch.current.y - touch.start.y) < kCancelReach)
        return;
    m_recorder.Cancel();
    m_isCancelled = true;
}

void ChatVoice::Lift(const platform::Touch& touch)
{
    // finish() has to come first, since StopRecording() cancels whatever still records. Lifted
    // beside the button, the recording is dropped.
    if (PtInRectF(&GetOwner().RectOf(m_button), touch.current))
        finish();
    StopRecording();
}

// The finger may have been taken away.
void ChatVoice::Step(bool isHeld)
{
    if (!isHeld)
        StopRecording();
}

void ChatVoice::finish()
{
    // The length limit or a drag may have ended the recording before the finger is lifted.
    if (!m_recorder.IsRecording())
        return;
    m_recorder.Finish();
    if (m_recorder.IsSending())
        m_listeners = m_ask();
    // Press() has emptied m_listeners, so it is empty here if nothing is being sent or if m_ask()
    // refused.
    if (!m_listeners)
        m_recorder.Cancel();
}

std::optional<uint8_t> ChatVoice::Update()
{
    if (m_recorder.IsRecording() && m_recorder.GetLength() >= kLongest)
        finish();
    if (m_player.IsPlaying() && GetGameState() != E_MAINLOOP)
        m_player.Stop();
    else if (m_player.IsPlaying())
        m_player.Update();
    if (m_listeners && m_recorder.SendWhenReady(m_listeners->chatType, m_listeners->receiver))
        return m_listeners->chatType;
    return std::nullopt;
}

void ChatVoice::Draw()
{
    MarkAsDrawn();
    if (!m_recorder.IsRecording() && !m_isCancelled)
        return;
    Page& page = GetOwner();
    DrawPanel(page.RectOf(m_sign), "StaticNormal3");
    DrawIcon(page.RectOf(m_sign + kMicrophone), 1, 36);
    // After 1'700 ms the time is 500, so bars 0 and 1 are lit; at 2'500 ms it is 100 and all are
    // dark again. The fifth bar has no time of its own and shows only in the cancelled sign.
    const unsigned time = m_recorder.GetLength() % kBarsCycle;
    for (unsigned bar = 0; bar < kBarCount; ++bar) {
        if (m_isCancelled || (bar < std::size(kBarsFrom) && time >= kBarsFrom[bar]))
            DrawIcon(page.RectOf(m_sign + kBars + bar), 1, 37 + bar);
    }
    if (m_isCancelled) {
        const RECTF& first = page.RectOf(m_sign + kBars);
        // RECTF takes left, right, top, bottom: one icon spans from the first bar to the last.
        DrawIcon({first.left, page.RectOf(m_sign + kBars + kBarCount - 1).right, first.top, first.bottom}, 1,
                 19);
    }
    ga::ui::Control& words = page.Get<ga::ui::Control>(m_sign + kWords);
    words.ShowWindow(true);
    words.Render();
    words.ShowWindow(false);
}

// Hearing

void ChatVoice::PlayVoiceData(const std::string& uuid, int seconds)
{
    if (!m_mayRecord || uuid.empty() || GetPlayed(uuid) >= 0)
        return;
    if (m_player.Play(uuid, seconds)) {
        m_heard = {uuid, seconds};
        return;
    }
    // The seconds are kept here because OnGetVoiceData() is given only the id and the data.
    m_awaited[uuid] = seconds;
    Cmd::tagGetVoice request{};
    Cmd::setText(request.uuid, uuid);
    SendRequest(request, ", uuid:%s", request.uuid);
}

void ChatVoice::OnGetVoiceData(const std::string& uuid, std::span<const uint8_t> data)
{
    std::string path;
    const auto awaited = m_awaited.find(uuid);
    // The order matters: data that nobody asked for is turned away before it is saved.
    if (!m_mayRecord || awaited == m_awaited.end() ||
        !SaveVoiceRecord(uuid, reinterpret_cast<const char*>(data.data()), static_cast<int>(data.size()),
                         path))
        return;
    // The seconds must be copied before erase(), which makes the iterator invalid.
    m_heard = {uuid, awaited->second};
    m_awaited.erase(awaited);
    m_player.Play(uuid, m_heard.seconds);
}

int ChatVoice::GetPlayed(const std::string& uuid) const
{
    // m_heard stays set after the voice has ended, so the player has to be asked as well.
    return m_player.IsPlaying() && m_heard.uuid == uuid ? static_cast<int>(m_player.GetPlayed()) : -1;
}
