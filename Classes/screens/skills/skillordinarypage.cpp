/*
 * Gives the skill page its ordinary form and lets the player put the chosen skill on one of the
 * fight's buttons. Prepare works out the open slots from the player's level at opening, and the
 * slots' taps and drawing go by that number until the next one. Choosing a skill decides whether
 * the slots blink, and a risen skill starts a glint that DrawCelebration plays once.
 */
#include "Classes/screens/skills/skillordinarypage.h"

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

class CSkillAngerPage;
class CSkillTalentPage;

namespace {

enum Text { kPlaced = 10194, kSlotIsClosed = 11642 };

constexpr unsigned kGlint = 7011;
constexpr int kRageLevel = 20;

}  // namespace

CSkillOrdinaryPage::CSkillOrdinaryPage()
    : SkillTabPage({SkillType::Ordinary, SkillTime::Tenths, 6, 6, 0xFF00FF00, {.colour = 0xFF12E0FF}})
{
}

void CSkillOrdinaryPage::Build()
{
    SkillTabPage::Build();
    m_glint.SetModelInfo(kGlint, 1, 1);
    GetTabs().SetGate([](int) {
        PlayUiSoundEffect(kButtonSound);
        OpenPage<CSkillAngerPage>();
        return false;  // it has tabs of its own
    });
    // Positions count from 0: with 3 open slots, positions 0 to 2 take a skill and 3 only brings
    // the notice. The number is read at the tap, not now.
    for (int position = 0; position < kSlots; ++position) {
        OnClick(FIRST_SLOT + position, [this, position] {
            if (position < m_openSlots)
                OnTouchEquipPos(position);
            else
                TNoastL(kSlotIsClosed);
        });
    }
}

bool CSkillOrdinaryPage::Prepare(const CPlayer& player)
{
    const int level = player.GetLevel();
    // Level 0 has no slots, levels 1 and 2 have two, 3 to 5 three, and 6 or more four.
    m_openSlots = level > 5 ? 4 : level > 2 ? 3 : level > 0 ? 2 : 0;
    // Open does not call OnChosen, so the slots stay still until another skill is chosen.
    m_blinks = m_isGlinting = false;
    // The tab goes by level, while the rage page itself goes by career and may still be closed.
    GetTabs().ShowTab(1, level >= kRageLevel);
    return true;
}

void CSkillOrdinaryPage::OnOpening()
{
    if (!ClosePage<CSkillAngerPage>())
        ClosePage<CSkillTalentPage>();
}

void CSkillOrdinaryPage::OnChosen()
{
    const SkillState state = GetChosen()->state;
    m_blinks = (m_openSlots > 0 && state == SkillState::Learned) || state == SkillState::Mastered;
}

void CSkillOrdinaryPage::OnTouchEquipPos(int position)
{
    CPlayer* player = GetMainPlayer();
    const SkillEntry* skill = GetChosen();
    if (!IsVisible() || !player || !skill || !skill->IsKnown())
        return;
    TNoastL(kPlaced);
    // Slot 0 is the plain attack, so the first button is slot 1.
    player->ClientSetSkillpos(position + 1, skill->id);
}

void CSkillOrdinaryPage::Celebrate()
{
    m_glint.ResetAnimInfo();
    // Read after the reset, since DrawCelebration takes any other count as the end of the glint.
    m_glintsSeen = m_glint.GetAnimPlayCount();
    m_isGlinting = true;
}

void CSkillOrdinaryPage::DrawCelebration(const RECTF& icon)
{
    // Once off it stays off until the next Celebrate.
    m_isGlinting = m_isGlinting && m_glint.GetAnimPlayCount() == m_glintsSeen;
    if (m_isGlinting)
        Clip::Render(m_glint, icon);
}

int CSkillOrdinaryPage::SkillInSlot(const CPlayer& player, int slot) const
{
    return player.GetSkillID(slot);
}

void CSkillOrdinaryPage::DrawOverSlot(const RECTF& rect)
{
    constexpr Pulse kBlink = {50, 255, 300};
    DrawIcon(rect, 5, 17, m_blinks ? kBlink.Tint() : kWhite);
}
