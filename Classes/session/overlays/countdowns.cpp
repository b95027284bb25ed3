/*
 * Turns clock times into the numbers of two countdowns, and keeps a waiting text and the times of
 * the next monsters. Both countdowns store the length of one step, which is the divisor in
 * GetNumber and also the switch: 0 means off, so IsOn has to be checked before GetNumber. Their
 * Draw methods end them by setting that step to 0.
 */
#include "Classes/session/overlays/countdowns.h"

#include "Classes/openers/interface.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/view/view.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

class CBaWangCaculatePage;
class CMsgBoxPage;

using ga::language::formatText;
using ga::time::GetCurTime;

namespace {

// Its first ten icons are the digits.
constexpr unsigned kImages = 1;
constexpr unsigned kGoIcon = 17;
constexpr size_t kLongestText = 255;

// `part` of its step is left: it comes down from far too large, and then rings out.
void drawGo(float part)
{
    const auto alpha = static_cast<unsigned>(part * 255);
    // Falls from 9 to 0 as `part` goes from 1 to 0. At a part of 0.5 it is 2.25, so the sign
    // stands at size 3 with opacity 128, and two echoes at sizes 4 and 5 have 63 and 31. Below a
    // scale of 1 the echoes grow and get fainter.
    const float scale = 9 * part * part;
    if (scale >= 3)
        return DrawIcon(IconIn(ScreenRect(), kImages, kGoIcon, scale), kImages, kGoIcon,
                        WithAlpha(kWhite, alpha / 4));

    // Drawn by lot once a call, so the sign and its echoes shake together.
    const auto shake = [] { return static_cast<float>(ga::math::MathRandNumber(0, 4)) / 2; };
    const POINTF offset{shake(), shake()};
    const auto draw = [offset](float size, unsigned opacity) {
        DrawIcon(Moved(IconIn(ScreenRect(), kImages, kGoIcon, size), -offset.x * size, -offset.y * size),
                 kImages, kGoIcon, WithAlpha(kWhite, opacity));
    };
    const float echo = scale < 1 ? 4 - scale : 3;
    const unsigned echoAlpha = alpha / (scale < 1 ? 5 : 2);
    draw(3, 255 - alpha);
    draw(echo + 1, echoAlpha);
    draw(echo + 2, echoAlpha / 2);
}

}  // namespace

void SetShowReadyGo(int steps, int duration)
{
    GetOverlays().readyGo.Start(steps, duration);
}

bool GetShowReadyGo()
{
    return GetOverlays().readyGo.IsOn();
}

void SetShowReady(int steps, int duration)
{
    GetOverlays().ready.Start(steps, duration);
}

void ReadyCountdown::Start(int steps, int duration)
{
    // 3 steps in 4000 ms are four parts of 1000: the numbers 3, 2, 1 and the sign. The sum is in
    // 64 bits because the largest int plus 1 would overflow.
    m_step = static_cast<int>(duration / (int64_t{std::max(steps, 0)} + 1));
    m_duration = duration;
    m_end = GetCurTime() + static_cast<unsigned>(duration);
}

// At the start of those 4000 ms this gives 3999, and 3999 / 1000 is 3, not 4.
int ReadyCountdown::msLeft() const
{
    // Else the frame that starts it would show one number more.
    return std::min(TimeUntil(m_end), m_duration - 1);
}

void ReadyCountdown::Draw(bool withGo)
{
    if (!IsOn())
        return;
    // Without the sign the countdown ends as soon as the number would be 0, so the branch for 0
    // below is reached only with it.
    if (msLeft() < (withGo ? 0 : m_step)) {
        m_step = 0;
        if (GetMainPlayer() && (GetGameState() == E_JINGJICHANG || GetGameState() == E_SPIDERCAVE))
            GetGameView().StopAutoMove();
        return;
    }
    const int number = GetNumber();
    if (number == 0)
        return drawGo(Ratio(msLeft(), m_step));
    if (withGo) {
        return DrawDigits(std::min(number, 9999), IconIn(ScreenRect(), kImages, 0, 2),
                          {.step = 1, .align = Align::Centre, .imageSet = kImages, .zero = 0});
    }
    // The number itself is the icon's index, which gives a digit up to 9.
    const auto icon = static_cast<unsigned>(number);
    DrawIcon(IconIn(ScreenRect(), kImages, icon, 2), kImages, icon);
}

void SetUpDaoShu(int total, int count)
{
    if (total >= 0 && count >= 0)
        GetOverlays().countingSentence.Start(total, count);
}

void CountingSentence::Start(int total, int count)
{
    m_step = count > 0 ? total / count : 0;
    m_total = total;
    m_count = count;
    m_start = GetCurTime();
}

// With a total of 9000 and a count of 3 it gives 3, then 2 from 3000 ms and 1 from 6000 ms.
int CountingSentence::GetNumber() const
{
    return m_count - static_cast<int>(TimeSince(m_start)) / m_step;
}

void CountingSentence::Draw()
{
    constexpr int kSentence = 40036;
    // Comes before IsOn, so that the frame in which the time runs out draws nothing and doesn't
    // divide by 0.
    if (TimeSince(m_start) >= static_cast<unsigned>(m_total))
        m_step = 0;
    if (!IsOn())
        return;
    const TextStyle style{.colour = 0xFF00CCFF, .hasTags = true};
    const std::string text = formatText(kSentence, GetNumber());
    const POINTF foot = OnScreen(0.5f, 0.8f);
    DrawText(ga::language::cutText(text, kLongestText), foot.x - TextWidth(text, style) / 2, foot.y, style);
}

void SetIsRenderWaitting(const std::string& text, bool on)
{
    GetOverlays().waitingText.Show(on ? text : "");
}

void SetIsRenderWaitting(int textId, int seconds, bool showsSeconds, bool on)
{
    if (on)
        GetOverlays().waitingText.Count(textId, seconds, showsSeconds);
    else
        GetOverlays().waitingText = {};
}

// Dropping the counter keeps a count that was running from writing over the new text.
void WaitingText::Show(const std::string& text)
{
    m_text = text;
    m_counter.reset();
}

void WaitingText::Count(int textId, int seconds, bool showsSeconds)
{
    m_counter = {textId, seconds, showsSeconds, GetCurTime()};
    m_text =
        ga::language::cutText(showsSeconds ? formatText(textId, seconds) : formatText(textId), kLongestText);
}

void WaitingText::Draw()
{
    // The count stands still under these pages. However long they were open, it falls by just one
    // when they close, since Count takes a new stamp.
    if (IsPageOpen<CBaWangCaculatePage>() || IsPageOpen<CMsgBoxPage>())
        return;
    // From 2 it shows 2, 1 and 0, each for a little over a second, and then switches itself off.
    if (m_counter && TimeSince(m_counter->stamp) > 1000) {
        if (m_counter->seconds < 1)
            Show("");
        else
            Count(m_counter->textId, m_counter->seconds - 1, m_counter->showsSeconds);
    }
    if (m_text.empty())
        return;
    constexpr TextStyle kStyle{.colour = 0xFFFFFFC1, .scale = 1.5f, .outline = kBlack, .foot = 0xFFF77424};
    const POINTF foot = OnScreen(0.5f, 0.7f);
    const float width = TextWidth(m_text, kStyle);
    DrawText(m_text, RectAt(foot.x - width / 2, foot.y, width, TextHeight(kStyle)), kStyle);
}

void SetMonsterreFreshTime(int interval)
{
    GetOverlays().monsterRefresh = {static_cast<unsigned>(interval), GetCurTime()};
}

unsigned GetBasicTime()
{
    return GetOverlays().monsterRefresh.interval;
}

// A moment on the game's clock, not a length: the time passed is the clock less this.
unsigned GetPassTime()
{
    return GetOverlays().monsterRefresh.since;
}
