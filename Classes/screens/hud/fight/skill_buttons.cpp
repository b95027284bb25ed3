/*
 * Turns keys and fingers into skills for the six round buttons, and keeps the layout that decides
 * which skills lie on them. A frame runs in a fixed order: Update ends the anger state if it is
 * over, refills the buttons from the player, finds presses, filters them, and starts skills.
 * enterAnger moves the layout from Normal to EnteringAnger, and leaveAngerIfOver moves it back to
 * Normal. The step from EnteringAnger to Anger is taken in Draw, when the entry animation ends, so
 * the state can't advance while nothing is drawn.
 */
#include "Classes/screens/hud/fight/skill_buttons.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/kit/page.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/input/joypad.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene_types.h"
#include "ga/input/input.h"

namespace {

// The place in this list is the button's index everywhere: 0 is the attack, 5 is anger. kRadii and
// the keys counted from joypad::kSkill1 follow the same order, so a change here must be made there
// too.
constexpr unsigned kControls[] = {3000, 6000, 5000, 4000, 4001, 4002};
constexpr float kRadii[] = {90, 60, 60, 60, 60, 60};

constexpr int kCarrySkill = 6;
constexpr int kAngerSkillType = 1;
constexpr int kFirstAngerSlot = 100;
constexpr int kLockedSkills[] = {34, 35, 300, 301, 304, 307, 309, 310};

// Gives null both when he has no skill and when his last one has finished, so callers need one
// test.
CSkill* runningSkill(const CPlayer& player)
{
    CSkill* skill = player.GetCurSkill();
    return skill && !skill->IsFinish() ? skill : nullptr;
}

}  // namespace

SkillButtons::SkillButtons(Page& page)
    : m_gauge(page, page.RectOf(kControls[kAnger])),
      m_entry(page),
      m_sweep(page, "interfacetexture/quan_2.png")
{
    for (int i = 0; i < kButtons; ++i) {
        m_buttons[i].control = &page.Get<ga::ui::Control>(kControls[i]);
        page.MakeInert({kControls[i]});  // a finger that holds it keeps no other from the page's buttons
    }
}

bool SkillButtons::IsCanUseThisSkill(int skillId)
{
    const zConfigTable* skills = GetSkillTable();
    const CPlayer* player = GetMainPlayer();
    if (!skills || !GetSkillUpGradeCostTable() || !player || player->GetHP() == 0)
        return false;
    // A skill that isn't in the cache has no cooldown to wait for, and goes on to the cost.
    if (const CSkill* skill = player->GetSkillFromCache(skillId); skill && skill->GetSkillLastCoolTime() != 0)
        return false;
    const SkillCost cost =
        SkillCost::of(skills->cellToInt32(skillId, "CONSUMETYPR"), player->GetSkillLevel(skillId));
    // The values are compared as signed numbers. A need of 0xFFFFFFFF counts as -1 and is covered
    // by 0, where an unsigned compare would refuse it.
    const auto covers = [](uint32_t has, uint32_t needs) {
        return static_cast<int>(has) >= static_cast<int>(needs);
    };
    return covers(player->GetHP(), cost.hp) && covers(player->GetMP(), cost.mp) &&
           covers(player->GetNq(), cost.nq);
}

void SkillButtons::Open(const CPlayer& player, bool keepLayout)
{
    m_entry.Open();
    m_gauge.Open(player);
    if (keepLayout)
        return;
    m_nSkillLayout = Layout::Normal;
    // Zero means not yet measured: drawAngerTime then takes the length of the next transformation
    // it meets.
    m_angerLength = 0;
}

void SkillButtons::LetGo()
{
    for (Button& button : m_buttons)
        button.isPressed = false;
    // A finger that is still there when the buttons come back buys nothing.
    m_wasAngerPressed = true;
}

// Tests the rectangles of the controls, while findPresses tests circles, so the two need not agree
// near a corner.
bool SkillButtons::Covers(POINTF point) const
{
    const CPlayer* player = GetMainPlayer();
    const auto hasSkill = [&](int slot) {
        if (!player)
            return false;
        const auto entry = player->m_skills.slots.find(slot);
        return entry != player->m_skills.slots.end() && entry->second != 0;
    };
    for (int i = 0; i < kButtons; ++i) {
        if (PtInRectF(&rectOf(i), point) && (i == kAttack || hasSkill(i)))
            return true;
    }
    return false;
}

void SkillButtons::BlinkSkill(int button)
{
    if (button >= 0 && button < kAnger)
        m_buttons[button].blinks = true;
}

// The anger state

void SkillButtons::enterAnger()
{
    // The gauge is emptied before the layout changes. From here Update lets all buttons go until
    // the entry has played.
    m_gauge.Spend();
    m_entry.Begin();
    m_nSkillLayout = Layout::EnteringAnger;
}

void SkillButtons::SetNuState()
{
    const bool isPrologue = GetCurrentSceneID() == scene_id::kPrologue;
    // An earlier lock is kept even outside the prologue; Unlock is what lifts it.
    m_bAngerSkillLock |= isPrologue;
    enterAnger();
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    player->ClearSkillCooldown();
    if (!isPrologue)
        return;
    player->SetMP(100000);
    // The only one that isn't locked lies on the first button.
    std::array skills = GetOccupationTraits(player->GetOcupation()).trialSkills;
    // Works on a copy, so the traits stay as they are. With 20 as an unlocked skill, {34, 0, 20,
    // 35} becomes {0, 20, 34, 35}. The 0 counts as unlocked, but the loop below skips it without
    // using up a slot, so 20 gets slot 100.
    std::ranges::stable_partition(skills,
                                  [](int skill) { return !std::ranges::count(kLockedSkills, skill); });
    int slot = kFirstAngerSlot;
    for (const int skill : skills) {
        if (skill != 0)
            player->StudySkillID(slot++, skill);
    }
}

void SkillButtons::leaveAngerIfOver(const CPlayer& player)
{
    // The anger layout outlasts the change of group as long as a skill of the anger type still
    // runs.
    CSkill* skill = runningSkill(player);
    if (m_nSkillLayout == Layout::Normal || player.GetChangeGroup() ||
        (skill && skill->GetSkillInfo()->skillType == kAngerSkillType))
        return;
    m_entry.BeginReturn();
    m_gauge.Settle(player);
    m_angerLength = 0;
    m_nSkillLayout = Layout::Normal;
}

// A frame

void SkillButtons::Update(CPlayer& player, bool isArenaFight)
{
    // This has to come before fill, because skillOf picks the slots by the layout.
    leaveAngerIfOver(player);
    const bool isNormal = m_nSkillLayout == Layout::Normal;
    for (int i = 0; i < kButtons; ++i)
        fill(player, i);
    if (m_nSkillLayout == Layout::Anger && !m_bAngerAttackReady) {
        // The frame that finds the first skill ended still lets go of everything, so presses count
        // from the next frame on.
        m_bAngerAttackReady = !runningSkill(player);
        return LetGo();
    }
    if (m_nSkillLayout == Layout::EnteringAnger || m_entry.IsReturning())
        return LetGo();

    findPresses();
    // Taken before the filters below. A finger that stays down under a pop-up is remembered as
    // pressed, so closing the pop-up doesn't make it a new press.
    const bool isNewPress = !std::exchange(m_wasAngerPressed, m_buttons[kAnger].isPressed);
    const bool isCovered = ga::ui::Manager::GetInstance()->GetPopUpDialog();
    for (int i = 0; i < kButtons; ++i) {
        Button& button = m_buttons[i];
        const bool isLocked = m_bAngerSkillLock && std::ranges::count(kLockedSkills, button.skill);
        if (isLocked && !isNormal)
            button.icon = {7, 53};
        button.isUsable &= !isLocked;
        button.isPressed &= !isCovered && !isLocked && button.skill != kNoSkill;
        if (button.isPressed)
            press(player, i);
    }

    const Button& anger = m_buttons[kAnger];
    // The layout is asked again because press may have just entered anger, and then the gauge must
    // not be updated or bought.
    if (m_nSkillLayout != Layout::Normal || anger.skill == kNoSkill)
        return;
    m_gauge.Update(player, anger.isPressed);
    if (anger.isPressed && isNewPress && !IsAutoFight() && !isArenaFight)
        m_gauge.Buy(player);
}

// The mentor's trial lends him the skills that he has chosen for it.
int SkillButtons::slotSkill(const CPlayer& player, int button, int slot)
{
    // In the trial the slot is ignored and the button's index alone picks the skill, in either
    // layout.
    return GetCurrentSceneID() == scene_id::kMasterTest
               ? CallPage(&CMasterTestPage::GetSkillByIndex, button).skill
               : player.GetSkillID(slot);
}

int SkillButtons::skillOf(const CPlayer& player, int button) const
{
    const int scene = GetCurrentSceneID();
    const bool isLone = IsBarrelTrial(scene);
    // A button with an empty rectangle has no skill, and the barrel trial leaves him the attack
    // alone.
    if (IsEmpty(rectOf(button)) || (isLone && button != kAttack))
        return kNoSkill;
    if (m_nSkillLayout == Layout::Normal) {
        const int skill = slotSkill(player, button, button);
        return skill == 0 ? kNoSkill : skill;
    }
    if (button == kAttack && scene != scene_id::kMasterTest)
        return GetAngerTraits(player.GetOcupation()).attack;
    // The attack has no anger slot, so button 1 reads slot 100 and button 5 reads slot 104, the
    // order in which SetNuState fills them.
    return slotSkill(player, button, kFirstAngerSlot + button - 1);
}

SkillButtons::Icon SkillButtons::iconOf(int skill)
{
    const zConfigTable* skills = GetSkillTable();
    if (!skills)
        return {};
    return {skills->cellToUInt32(skill, "IMAGESETID"), skills->cellToUInt32(skill, "SKILLNORMALICON")};
}

void SkillButtons::fill(const CPlayer& player, int index)
{
    Button& button = m_buttons[index];
    button.skill = skillOf(player, index);
    button.icon = iconOf(button.skill);
    // The test for kNoSkill stands first, so that the tables aren't asked for the cost of skill
    // -1.
    button.isUsable =
        button.skill != kNoSkill && !player.IsInCannotUseSkill() && IsCanUseThisSkill(button.skill);
}

void SkillButtons::findPresses()
{
    const auto fingers = ga::input::Manager::GetInstance().GetCurTouchesPoint();
    for (int i = 0; i < kButtons; ++i) {
        Button& button = m_buttons[i];
        button.isPressed = joypad::IsKeyDown(joypad::kSkill1 + i);
        button.touchId = kSkillKeyTouch;
        const POINTF centre = Centre(rectOf(i));
        for (const auto& [id, point] : fingers) {
            // The edge itself doesn't count. A finger 36 across and 48 down from the centre is 60
            // away: it presses the attack, whose radius is 90, but none of the others. If several
            // fingers are inside, the last one gives the touch id.
            if (std::hypot(point.x - centre.x, point.y - centre.y) < kRadii[i] &&
                GetTouchGuide().Allows(point)) {
                button.isPressed = true;
                button.touchId = id;
            }
        }
    }
}

void SkillButtons::press(CPlayer& player, int index)
{
    Button& button = m_buttons[index];
    button.blinks = false;
    if (!button.isUsable)
        return;
    // While the carry skill runs, a usable button calls its script and starts nothing. This stands
    // before the test for auto fight, so it works there too.
    if (CSkill* skill = runningSkill(player); skill && skill->GetSkillID() == kCarrySkill) {
        skill->ExcuteScriptFunction("diuchuqu");
        return;
    }
    if (IsAutoFight())
        return;
    // Read before enterAnger changes the layout. A press that would begin anger passes no touch id
    // on, even if UseSkill refuses it.
    const bool beginsAnger = index == kAnger && m_nSkillLayout == Layout::Normal;
    const bool isUsed = player.UseSkill(button.skill);
    if (beginsAnger && isUsed)
        enterAnger();
    else if (CSkill* skill = player.GetCurSkill(); skill && !beginsAnger)
        skill->SetTouchID(button.touchId);
}
