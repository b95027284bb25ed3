/*
 * Draws the buttons in one of five ways: entry, return, normal, waiting and anger, picked from the
 * layout and the entry animation. It relies on Update having filled in each button's skill, icon
 * and press. Drawing also changes state: the end of the entry animation switches the layout to
 * Anger, the cooldown passes mark buttons that are to flash, and the first sight of the
 * transformation fixes the length that the sweep is measured by.
 */
#include <algorithm>
#include <cmath>
#include <string>

#include "Classes/screens/hud/fight/skill_buttons.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/time/time.h"
#include "ga/ui/control.h"

using ga::time::GetCurTime;

namespace {

constexpr unsigned kMarks = 5, kRing = 17, kZero = 50;
constexpr int kAlmostCool = 100;  // ms

// Caps the number at 9999, so a row has at most four digits.
std::string secondsText(int seconds)
{
    return std::to_string(std::min(seconds, 9999));
}

void drawCooldown(const RECTF& button, int ms)
{
    constexpr float kPitch = 20, kHeight = 26;
    // Rounds so that the last second reads 1 and not 0: 2500 ms shows 3, and 400 ms shows 1.
    const std::string digits = secondsText(ms / 1000 + 1);
    const RECTF size = IconIn(button, kMarks, kZero);
    const RECTF row = CentredIn(button, kPitch * static_cast<float>(digits.size()), kHeight);
    // An empty size would mean a division by zero in the step. The step is a share of the digit's
    // width: at a width of 16 it is 1.25, which keeps the pitch at 20.
    if (!IsEmpty(size))
        DrawDigits(digits, RectAt(row.left, row.top, size.Width(), size.Height()),
                   {.step = kPitch / size.Width()});
}

void drawAngerSeconds(const RECTF& button, int seconds)
{
    DrawDigits(secondsText(seconds), IconIn(button, kMarks, kZero, 1.2f),
               {.step = 1, .align = Align::Centre});
}

// Widens to 64 bits, so that 32-bit costs compare by value whether they are signed or not. The
// costs come from the skill itself, while IsCanUseThisSkill works them out from the table and the
// level.
bool canPayAgain(const CPlayer& player, CSkill& skill)
{
    const tagSkillInfo& info = *skill.GetSkillInfo();
    return int64_t{player.GetHP()} >= info.costHp && int64_t{player.GetMP()} >= info.costMp &&
           int64_t{player.GetNq()} >= info.costNq;
}

// Null means that he isn't transformed, and drawAngerTime then shows a full sweep and no seconds.
const CBuffer* findTransformation(const CPlayer& player)
{
    for (const CBuffer* buff : player.Children<CBuffer>(kTypeBuffer)) {
        if (buff->GetBufferID() == GetAngerTraits(player.GetOcupation()).buff)
            return buff;
    }
    return nullptr;
}

}  // namespace

// Asks the control each time, so presses and drawing both follow it when it moves.
const RECTF& SkillButtons::rectOf(int button) const
{
    return m_buttons[button].control->GetRect();
}

// Where its icon lies while it isn't pressed.
RECTF SkillButtons::faceOf(int button) const
{
    const RECTF& rect = rectOf(button);
    return Grow(rect, std::trunc(rect.Width()) * -0.06f, std::trunc(rect.Height()) * -0.06f);
}

void SkillButtons::Draw(const CPlayer& player)
{
    if (m_nSkillLayout == Layout::EnteringAnger)
        return drawEntry(player);
    // A cycle lasts about a quarter of a second. At 100 ms the phase is short, at 200 ms it isn't,
    // and at 250 ms the clock restarts.
    if (GetCurTime() - m_blinkClock > 249)
        m_blinkClock = GetCurTime();
    const bool isShortPhase = GetCurTime() - m_blinkClock <= 124;
    // The return is asked for first, because leaveAngerIfOver has already set the layout to Normal
    // when it starts. Otherwise the normal buttons would hide the animation.
    if (m_entry.IsReturning())
        m_entry.DrawReturn(rectOf(kAttack));
    else if (m_nSkillLayout == Layout::Normal)
        drawNormal(player);
    else if (m_bAngerAttackReady)
        drawAnger(player, isShortPhase);
    else
        drawWaiting(player, isShortPhase);
}

void SkillButtons::drawFace(int index) const
{
    const Button& button = m_buttons[index];
    const RECTF face = button.isPressed ? PressedFace(faceOf(index)) : faceOf(index);
    DrawIcon(face, button.icon.imageSet, button.icon.number, kWhite, !button.isUsable);
    if (button.isPressed)
        DrawIcon(face, kMarks, kRing, kWhite, !button.isUsable);
}

void SkillButtons::drawFlash(const CPlayer& player, int index, CSkill* skill)
{
    Button& button = m_buttons[index];
    if (index == kAttack || index == kAnger || !button.hasCooled)
        return;
    if (!button.flash.HasPlayed() && skill && canPayAgain(player, *skill)) {
        const POINTF centre = Centre(rectOf(index));
        return button.flash.Draw(centre.x - 83.2f, centre.y - 83.2f, 1.3f);
    }
    // Reached when the flash has played, when he can't pay, or when the skill is gone. Both the
    // mark and the animation are reset, ready for the next cooldown.
    button.hasCooled = false;
    button.flash.Restart();
}

void SkillButtons::drawNormal(const CPlayer& player)
{
    for (int i = 0; i < kButtons; ++i) {
        Button& button = m_buttons[i];
        if (button.skill == kNoSkill)
            continue;
        // At rest the gauge alone draws the anger button. When pressed, the face goes first and
        // the gauge over it.
        if (i != kAnger || button.isPressed)
            drawFace(i);
        if (i == kAnger)
            m_gauge.Draw(player, faceOf(i), button.icon.imageSet, button.icon.number, button.isPressed);
        CSkill* skill = player.GetSkillFromCache(button.skill);
        if (skill && skill->GetSkillCoolDownLen() != 0 && skill->GetSkillLastCoolTime() != 0) {
            // Marked while up to 100 ms are left, because at 0 the condition above no longer lets
            // the skill in. With 80 ms left the button is marked and still shows a 1.
            button.hasCooled |= skill->GetSkillLastCoolTime() <= kAlmostCool;
            drawCooldown(rectOf(i), skill->GetSkillLastCoolTime());
        }
        drawFlash(player, i, skill);
    }
}

// The anger state

// In the prologue he is angered without having learned the skill.
SkillButtons::Icon SkillButtons::angerIcon(const CPlayer& player, int skill) const
{
    const Icon icon = iconOf(skill);
    // iconOf gives two zeros when it has no table, and the same is taken here to mean that the
    // skill has no icon.
    if (icon.imageSet == 0 && icon.number == 0 && GetCurrentSceneID() == scene_id::kPrologue)
        return iconOf(GetAngerTraits(player.GetOcupation()).skill);
    return icon;
}

void SkillButtons::drawEntry(const CPlayer& player)
{
    const int skill = slotSkill(player, kAnger, kAnger);
    const Icon icon = angerIcon(player, skill);
    DrawIcon(rectOf(kAttack), icon.imageSet, icon.number);
    if (skill != kNoSkill)
        DrawIcon(faceOf(kAnger), icon.imageSet, icon.number);
    // Draw gives true when the entry is over. The ready flag is cleared first, so the anger layout
    // begins with drawWaiting until Update sees that the skill which began it has ended.
    if (m_entry.Draw(rectOf(kAttack), {rectOf(1), rectOf(2), rectOf(3), rectOf(4), rectOf(5)})) {
        m_bAngerAttackReady = false;
        m_nSkillLayout = Layout::Anger;
    }
}

// Bridges the time between the entry and the end of the first skill. The attack's icon comes from
// the traits and not from the button, and pulses by 5.
void SkillButtons::drawWaiting(const CPlayer& player, bool isShortPhase)
{
    const Icon attack = iconOf(GetAngerTraits(player.GetOcupation()).attack);
    DrawIcon(Grow(rectOf(kAttack), isShortPhase ? -5 : 0), attack.imageSet, attack.number);
    if (const int skill = slotSkill(player, kAnger, kAnger); skill != kNoSkill) {
        const Icon icon = angerIcon(player, skill);
        DrawIcon(faceOf(kAnger), icon.imageSet, icon.number);
    }
    m_entry.DrawKindling(rectOf(kAttack));
}

void SkillButtons::drawAnger(const CPlayer& player, bool isShortPhase)
{
    for (int i = 0; i < kButtons; ++i) {
        const Button& button = m_buttons[i];
        if (button.skill == kNoSkill)
            continue;
        // A held attack stops flickering and is drawn like the others, with its ring.
        const bool flickers = i == kAttack && !button.isPressed;
        if (flickers && isShortPhase)
            DrawIcon(Grow(rectOf(i), -5), button.icon.imageSet, button.icon.number);
        else
            drawFace(i);
        if (flickers)
            m_entry.DrawFire(rectOf(i));
    }

    const int angerSkill = slotSkill(player, kAnger, kAnger);
    // Called before the test for a cached skill, so the sweep is drawn and the length is measured
    // even without one.
    const int seconds = drawAngerTime(player, angerIcon(player, angerSkill), angerSkill != kNoSkill);
    CSkill* skill = player.GetSkillFromCache(angerSkill);
    if (!skill)
        return;
    for (int i = 0; i < kButtons; ++i) {
        Button& button = m_buttons[i];
        // The anger button shows the time even if it has no skill in this layout, except in the
        // mentor's trial.
        const bool showsTime = i == kAnger && GetCurrentSceneID() != scene_id::kMasterTest;
        if (button.skill == kNoSkill && !showsTime)
            continue;
        // Here the anger skill's cooldown, not the button's own, sets the mark for each button.
        button.hasCooled |= skill->GetSkillLastCoolTime() <= kAlmostCool;
        if (player.GetChangeGroup())
            drawAngerSeconds(rectOf(i), seconds);
        drawFlash(player, i, skill);
    }
}

// The sweep over the anger skill's button. Gives the seconds that are left.
int SkillButtons::drawAngerTime(const CPlayer& player, Icon icon, bool hasSkill)
{
    const CBuffer* buff = findTransformation(player);
    const unsigned length = buff ? buff->GetBufferLastTime() : 0;
    const unsigned age = buff ? GetCurTime() - buff->GetBufferAddTime() : 0;
    // Keeps the first length it sees until Open or leaveAngerIfOver clears it, so the sweep has a
    // steady measure.
    if (m_angerLength == 0)
        m_angerLength = length;
    if (hasSkill) {
        // With a length of 10000 ms and an age of 2500 the share is 0.25, and the sweep covers 90
        // degrees.
        const float passed = buff ? Ratio(age, m_angerLength) : 1;
        DrawIcon(faceOf(kAnger), icon.imageSet, icon.number);
        if (m_sweep.Get())
            RenderCircleIcon(m_sweep.Get(), faceOf(kAnger), kWhite, static_cast<int>(passed * 360));
    }
    // The age is checked first, because the unsigned difference would wrap once the buffer has
    // outlived its length. With 10000 and 2500, 7500 ms are left and it gives 8.
    return buff && age <= length ? static_cast<int>((length - age) / 1000 + 1) : 0;
}
