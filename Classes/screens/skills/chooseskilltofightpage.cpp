/*
 * Lets the main player put skills from his list into the slots of the trial. m_slots is a working
 * copy: Open reads it from the trial's page, placeIn changes it and confirm alone writes it back,
 * so leaving by the close button drops the changes. The list, the choice and the texts come from
 * SkillListPage, whose Fill has to succeed before the page appears.
 */
#include "Classes/screens/skills/chooseskilltofightpage.h"

#include <algorithm>

#include "Classes/openers/interface.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

namespace {

constexpr int kConfirm = 180230;
constexpr int kConfirmSound = 27, kTapSound = 8;
constexpr unsigned kPurse = 6000;
constexpr int kLastStage = 45;  // the level after which it begins

constexpr Dress kDress[] = {
    dress::Backdrop(),
    dress::Frame(1003, "ScrollbarNormal").IfShown(),
    dress::Icon(1005, 16, 22),
    dress::TitleBand(1006),
    dress::Frame(3002, "StaticNormal5"),
    dress::Frame(3012, "StaticNormal8"),
    dress::Frame(3013, "StaticNormal8"),
    dress::Frame(3014, "StaticNormal8"),
    dress::Frame(4000, "StaticNormal8").Grown(5),
    dress::Frame(4002, "StaticNormal3"),
    dress::Frame(5000, "StaticNormal3"),
};

}  // namespace

CChooseSkillToFightPage::CChooseSkillToFightPage()
    : SkillListPage({.time = SkillTime::Tenths,
                     .stageNeeds = 163006,
                     .row = "StaticNormal6",
                     .chosenRow = "StaticNormal7",
                     .imageSet = 16,
                     .name = kBlueText,
                     .learnable = 0xFF00A600,
                     .known = 0xFFCCC3BA,
                     .locked = 0xFFDF0000,
                     .stateScale = 1,
                     .tapSound = kTapSound,
                     .descriptionScale = 0.8f})
{
}

void CChooseSkillToFightPage::Build()
{
    SkillListPage::Build();
    Wear(kDress);
    m_purse.Place(PurseFields(kPurse, Purse::Early::DoesNothing));
    // No sound is given here, since leave plays the closing sound itself, and only when it doesn't
    // go back to the trial.
    OnClose(CLOSE, kNoSound, [this] { leave(); });
    OnClick(ACT, kConfirmSound, [this] { confirm(); });
    for (int slot = 0; slot < kSlots; ++slot)
        OnClick(FIRST_SLOT + slot, kNoSound, [this, slot] { placeIn(slot); });
}

void CChooseSkillToFightPage::Open(bool isFromTrial)
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_isFromTrial = isFromTrial;
    // The trial's page counts its slots from 1, this one from 0; confirm shifts them in the same
    // way.
    for (int slot = 0; slot < kSlots; ++slot)
        m_slots[slot] = CallPage(&CMasterTestPage::GetSkillByIndex, slot + 1);
    if (!Fill(ListSkills(*player, {.type = SkillType::Ordinary, .keepsGaps = true})))
        return;
    // The next level of the first one appears when it is chosen anew, if its stage is the last.
    if (GetChosen()->level > kLastStage)
        SetText(NEXT_TEXT, "");
    PlayUiSoundEffect(kOpenSound);
    BeginPopup();
}

void CChooseSkillToFightPage::leave()
{
    if (m_isFromTrial)
        GetPageDialog<CMasterTestPage>()->BeginPopup();
    else
        PlayUiSoundEffect(kCloseSound);
    Close();
}

void CChooseSkillToFightPage::confirm()
{
    const SkillEntry* skill = GetChosen();
    if (!m_isFromTrial || !skill || skill->state == SkillState::Locked)
        return;
    for (int slot = 0; slot < kSlots; ++slot) {
        // An open slot without a skill holds -1 and isn't sent.
        if (const TrialSlot& chosen = m_slots[slot]; chosen.isOpen && chosen.skill != -1)
            CallPage(&CMasterTestPage::SetCurSelectSkill, slot + 1, chosen.skill, chosen.imageSet,
                     chosen.icon);
    }
    GetPageDialog<CMasterTestPage>()->BeginPopup();
    Close();
}

// Keeps a skill in one slot at most. Its former slot is emptied before the new one is written:
// with skill 7 in slot 0 and a tap on slot 2, slot 0 keeps only isOpen and slot 2 gets the skill.
// In the reverse order the search could find the new slot and wipe it.
void CChooseSkillToFightPage::placeIn(int slot)
{
    const SkillEntry* skill = GetChosen();
    if (!m_slots[slot].isOpen || !skill || skill->level <= 0 || skill->type != SkillType::Ordinary)
        return;
    if (const auto before = std::ranges::find(m_slots, skill->id, &TrialSlot::skill); before != m_slots.end())
        *before = {.isOpen = before->isOpen};
    m_slots[slot] = {true, skill->id, static_cast<int>(skill->imageSet), static_cast<int>(skill->icon)};
}

bool CChooseSkillToFightPage::ShowsNextLevel(const SkillEntry& skill) const
{
    // Level 48 still announces 49; from 49 on ShowTexts leaves the texts of the next level empty.
    return skill.IsKnown() && skill.level <= 48;
}

void CChooseSkillToFightPage::Update()
{
    const SkillEntry* skill = GetChosen();
    Show(TRACK, GetList().GetMaxOffset() <= 0);
    // In the trial it is enough that the skill isn't locked; elsewhere its next level must also be
    // one that can be had.
    Show(ACT, skill && skill->state != SkillState::Locked && (m_isFromTrial || skill->CanBeRaised()));
    if (skill)
        SetText(ACT, ga::language::GetStringByID(m_isFromTrial ? kConfirm : CaptionOf(*skill)));
}

void CChooseSkillToFightPage::DrawUnder()
{
    m_purse.Draw();
    // The mark ends after level 45, the same limit from which Open blanks the text of the next
    // level.
    if (const SkillEntry* skill = GetChosen(); skill && skill->IsKnown() && skill->level <= kLastStage)
        DrawIcon(RectOf(NEXT_MARK), 16, 6, kWhite, true);
}

void CChooseSkillToFightPage::DrawOver()
{
    for (int slot = 0; slot < kSlots; ++slot) {
        const TrialSlot& chosen = m_slots[slot];
        DrawSlot(slot, chosen.imageSet, chosen.icon, chosen.skill != -1, chosen.isOpen);
    }
    SkillListPage::DrawOver();
}
