/*
 * Lays a black shade over the screen, moves its opacity between 0 and 255, and calls the scene's
 * script at set points. There is one fade, so a new one takes over the fields of the old. Its two
 * flags choose a single direction after a delay, and with neither set it darkens and brightens
 * again. Draw shows the present value first and then moves it, one stage at most in a call.
 */
#include "Classes/session/overlays/fade.h"

#include <algorithm>
#include <utility>

#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"

namespace {

constexpr int kClear = 0;
constexpr int kOpaque = 255;
constexpr double kChangePerMs = 0.15;

// Both sets of stages use m_iScreenStage, and both begin at 0, which start() sets.
enum OneWayStage { kWaits, kMoves };
enum RoundStage { kDarkens, kIsBlack, kBrightens, kIsClear };

// Last of all: the function may start the next fade.
void callOnce(std::string& functionField, std::string& textField)
{
    // The fields are emptied before the call, because a fade begun by the script fills them again.
    // Without a scene the call is lost.
    const std::string function = std::exchange(functionField, {});
    const std::string text = std::exchange(textField, {});
    CScene* scene = GetCurrentScene();
    if (function.empty() || !scene)
        return;
    if (text.empty())
        scene->ExcuteScriptFunction(function.c_str());
    else
        scene->ExcuteScriptFunction(function.c_str(), text.c_str());
}

ScreenFade& start(int from, const std::string& function, const std::string& text)
{
    ScreenFade& fade = GetOverlays().fade;
    // Clears flags left by a fade that is over, since goOneWay lowers only its own. A fade that
    // still runs keeps them, and the new one's flag is added.
    if (!std::exchange(fade.m_bIsBeginScreenBlack, true))
        fade.m_bIsBlackToBright = fade.m_bIsBrightToBlack = false;
    fade.m_unScreenVal = from;
    fade.m_iScreenStage = 0;
    if (!function.empty() || !text.empty()) {
        fade.m_ScreenBlackRcall1 = function;
        fade.m_ScreenBlackParam1 = text;
    }
    return fade;
}

ScreenFade& startAfter(unsigned delay, int from, const std::string& function, const std::string& text)
{
    ScreenFade& fade = start(from, function, text);
    fade.m_unBeginBlackTime = ga::time::GetCurTime();
    fade.m_unBlackTime = delay;
    return fade;
}

}  // namespace

void BeginScreenBlack(const std::string& first, const std::string& firstText, const std::string& second,
                      const std::string& secondText)
{
    ScreenFade& fade = start(kClear, first, firstText);
    if (!second.empty() || !secondText.empty()) {
        fade.m_ScreenBlackRcall2 = second;
        fade.m_ScreenBlackParam2 = secondText;
    }
}

void BrightToBlack(unsigned delay, const std::string& function, const std::string& text)
{
    startAfter(delay, kClear, function, text).m_bIsBrightToBlack = true;
}

void BlackToBright(unsigned delay, const std::string& function, const std::string& text)
{
    startAfter(delay, kOpaque, function, text).m_bIsBlackToBright = true;
}

void ScreenFade::Draw()
{
    if (!m_bIsBeginScreenBlack)
        return;
    DrawShade(WithAlpha(kBlack, static_cast<unsigned>(std::clamp(m_unScreenVal, kClear, kOpaque))));
    if (m_bIsBlackToBright)
        goOneWay(m_bIsBlackToBright, kClear);
    else if (m_bIsBrightToBlack)
        goOneWay(m_bIsBrightToBlack, kOpaque);
    else
        goThereAndBack();
}

void ScreenFade::goOneWay(bool& direction, int goal)
{
    if (m_iScreenStage == kWaits) {
        if (TimeSince(m_unBeginBlackTime) > m_unBlackTime)
            m_iScreenStage = kMoves;
    } else if (moveTo(goal)) {
        // All is put back before the call, or a fade that the function starts would be undone. The
        // value returns to 0 in the same step that reaches the goal, so no shade is left for the
        // next frame.
        m_bIsBeginScreenBlack = direction = false;
        m_unScreenVal = kClear;
        m_iScreenStage = kWaits;
        m_unBeginBlackTime = m_unBlackTime = 0;
        callOnce(m_ScreenBlackRcall1, m_ScreenBlackParam1);
    }
}

void ScreenFade::goThereAndBack()
{
    switch (m_iScreenStage) {
        case kDarkens:
            if (moveTo(kOpaque))
                m_iScreenStage = kIsBlack;
            return;
        // Reached one Draw after the value came to 255, so full black has been drawn before the
        // script changes the scene.
        case kIsBlack:
            m_iScreenStage = kBrightens;
            return callOnce(m_ScreenBlackRcall1, m_ScreenBlackParam1);
        case kBrightens:
            if (moveTo(kClear))
                m_iScreenStage = kIsClear;
            return;
        case kIsClear:
            m_bIsBeginScreenBlack = false;
            m_iScreenStage = kDarkens;
            return callOnce(m_ScreenBlackRcall2, m_ScreenBlackParam2);
    }
}

bool ScreenFade::moveTo(int goal)
{
    // At 0.15 a ms the whole way takes 1700 ms. A frame of 16 ms gives 2.4: it moves by 2 and
    // carries 0.4, so slow changes aren't lost to rounding. The limit of 255 keeps a very long
    // frame within the range of int.
    m_change += std::min<double>(ga::time::GetTimeElapse() * kChangePerMs, kOpaque);
    const int change = static_cast<int>(m_change);
    m_change -= change;
    // Clamped before the step because scripts may have written any value, and after it because the
    // step may pass the goal.
    m_unScreenVal = std::clamp(m_unScreenVal, kClear, kOpaque) + (goal == kClear ? -change : change);
    m_unScreenVal = std::clamp(m_unScreenVal, kClear, kOpaque);
    return m_unScreenVal == goal;
}
