/*
 * Draws story effects over the screen, as scripts switch them on. StartPageEffect makes an effect
 * visible, StartPageEffectChange lets a fade move, and Update advances a fade only when both have
 * been called, in either order. Draw then paints from the state that Update left.
 */
#include "Classes/screens/common/effectpage.h"

#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/text_ex.h"

namespace {

enum Id { HEARTH = 50001, TALK = 50002 };

// A ms
constexpr float kDarkening = 0.05f;
// 255 steps of alpha at this rate take 2550 ms; at the rate of darkening they take 5100 ms.
constexpr float kBrightening = 0.1f;
constexpr float kFlashSpeedUp = 0.05f;

constexpr int kFaintestFlash = 100;
constexpr int kLargestFlashStep = 10;
constexpr float kTalkFade = 10;

}  // namespace

void CEffectPage::Build()
{
    m_fire.Load("particles_effect/huo.plist");
    m_smoke.Load("particles_effect/yanwu.plist");
}

void CEffectPage::Open()
{
    // A fresh state drops the effects and also puts the fades back to their beginnings, clear for
    // one and black for the other.
    m_state = {};
    Show(TALK, false);
    ShowWindow(true);
}

void CEffectPage::StartPageEffect(unsigned effect)
{
    // The number comes from a script, and bitset::set throws beyond its size.
    if (effect < kEffectsEnd)
        m_state.isShown.set(effect);
}

void CEffectPage::StartPageEffectChange(unsigned effect)
{
    if (effect < kEffectsEnd)
        m_state.isRunning.set(effect);
}

void CEffectPage::SetTalkContent(int textId)
{
    SetText(TALK, ga::language::GetStringByID(textId));
    Get<ga::ui::TextEx>(TALK).BeginTextFadeOut(kTalkFade);
    Show(TALK, true);
}

void CEffectPage::Update()
{
    const auto elapsed = static_cast<float>(ga::time::GetTimeElapse());
    const auto moves = m_state.isShown & m_state.isRunning;
    if (moves[kToBlack])
        m_state.toBlack = std::min(m_state.toBlack + elapsed * kDarkening, 255.0f);
    if (moves[kFromBlack])
        m_state.fromBlack = std::max(m_state.fromBlack - elapsed * kBrightening, 0.0f);
    if (!m_state.isShown[kFlash])
        return;
    m_flashAlpha += m_flashStep;
    m_flashStep += static_cast<int>(elapsed * kFlashSpeedUp);
    // Falls back to 100 instead of 0, so the picture doesn't vanish between flashes. It also keeps
    // the alpha within a byte for Draw.
    if (m_flashAlpha > 255)
        m_flashAlpha = kFaintestFlash;
    if (m_flashStep > kLargestFlashStep)
        m_flashStep = 0;
}

void CEffectPage::Draw()
{
    if (m_state.isShown[kFire]) {
        const POINTF hearth = Centre(RectOf(HEARTH));
        m_fire.DrawAt(hearth);
        m_smoke.DrawAt(hearth);
    }
    if (m_state.isShown[kToBlack])
        DrawShade(WithAlpha(kBlack, static_cast<unsigned>(m_state.toBlack)));
    if (m_state.isShown[kFromBlack])
        DrawShade(WithAlpha(kBlack, static_cast<unsigned>(m_state.fromBlack)));
    if (m_state.isShown[kFlash])
        DrawPicture(ScreenRect(), m_flash.Get(), WithAlpha(kWhite, static_cast<unsigned>(m_flashAlpha)));
    // Comes last, so that the line of talk stays readable on a black screen.
    Page::Draw();
}
