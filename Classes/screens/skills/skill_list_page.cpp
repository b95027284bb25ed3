/*
 * The common part of pages that list skills: rows, description, texts of the chosen skill and
 * slots. Fill takes the entries and chooses the first; SetSel then wraps the description, calls
 * ShowTexts and ends with OnChosen for the derived page. The setters for single entries change
 * only the data. Rows are drawn from that data in each frame, but the texts beside the list stay
 * as they are until ShowTexts runs again.
 */
#include "Classes/screens/skills/skill_list_page.h"

#include <algorithm>

#include "Classes/kit/scroll_text.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kRaise = 10069,
    kLearn = 10080,
    kUnlockLevel = 10081,
    kCanBeLearned = 10083,
    kSlot = 10267,
    kNotLearned = 10355,
    kNoNextLevel = 10356,
    kNextStage = 11313,
    kStageOfRow = 14229,
    kNextLevel = 40048,
    kStage = 40049,
};

constexpr float kPitch = 98;
constexpr int kRowsInSight = 5;
constexpr unsigned kUnmet = 0xFFDF0000;
constexpr unsigned kSlotIcons = 5, kEmpty = 0, kFrame = 16, kHint = 17, kLocked = 20;

// Within the row.
RECTF iconIn(const RECTF& row)
{
    // Here bottom is the larger y: in a row from 0 to 96 the icon reaches from 12 to 84, with 12
    // units free on either side.
    return RectAt(row.left + 15, row.bottom - 12 - 72, 75, 72);
}

}  // namespace

void SkillListPage::Build()
{
    Center();
    for (const unsigned text : {TEXT, NEXT_NEEDS, STAGE})
        SetText(text, "");
    MakeInert({LAST_SLOT});
    m_list.Place(LIST, ROW, {.pitch = kPitch, .rowsInSight = kRowsInSight});
    // A second tap on the chosen row doesn't set its texts again, but it still hints at the slots.
    // By then GetChosen gives the tapped skill, as SetSel has moved the choice.
    m_list.OnTap(m_look.tapSound, [this](int index) {
        if (index != m_chosen)
            SetSel(index);
        if (GetChosen()->IsKnown())
            HintAtSlots();
    });
}

// Replaces the whole list, so pointers from GetChosen must not be kept across it. An empty list
// gives false and chooses nothing; the page then shouldn't be opened.
bool SkillListPage::Fill(std::vector<SkillEntry> skills)
{
    m_list.Set(std::move(skills));
    m_list.Reset();
    if (m_list.empty())
        return false;
    SetSel(0);
    m_hintStart = ga::time::GetCurTime() - 1000;  // it shines already
    return true;
}

SkillEntry* SkillListPage::GetChosen()
{
    // The choice can outlive its list; once the list is too short for it, the result is null.
    return m_chosen < std::ssize(m_list) ? &m_list[m_chosen] : nullptr;
}

void SkillListPage::SetSel(int index)
{
    // An index outside the list leaves the former choice and its texts in place.
    if (index < 0 || index >= std::ssize(m_list))
        return;
    m_chosen = index;
    m_description.clear();
    const RECTF& panel = RectOf(DESCRIPTION);
    // Wrapped once for each choice and drawn in every frame. DrawOver has to use the same scale,
    // or the lines no longer fit the panel.
    WrapText(GetStringByID(m_list[index].description), panel.Width() - 30, {.scale = m_look.descriptionScale},
             m_description);
    ShowTexts();
    OnChosen();
}

void SkillListPage::ShowTexts(int ahead)
{
    const SkillEntry& skill = m_list[m_chosen];
    const SkillStage now(skill.level);
    SetText(TEXT, DescribeSkill(skill, m_look.time, ahead));
    SetText(STAGE, formatText(kStage, now.stage, now.step));
    // Both are emptied before the early return, so that nothing of the skill chosen before
    // remains.
    SetText(NEXT_NEEDS, "");
    SetText(NEXT_TEXT, "");
    if (!ShowsNextLevel(skill))
        return;
    const SkillStage next(skill.level + 1);
    const int limit = SkillPrice::of(skill.costType, skill.level + 1).levelLimit;
    const unsigned colour = Me().GetLevel() < limit ? kUnmet : kBlueText;
    Get<ga::ui::Control>(NEXT_NEEDS).SetTextColor(colour, colour, kBlack);
    // Levels that divide by 5 take the page's own text, the others the common one: level 10 uses
    // stageNeeds, level 11 kNextLevel. Both texts get stage, step and level limit in this order.
    SetText(NEXT_NEEDS, formatText(skill.level % 5 == 0 ? m_look.stageNeeds : int{kNextLevel}, next.stage,
                                   next.step, limit));
    SetText(NEXT_TEXT, DescribeNextSkillLevel(skill, m_look.time));
}

int SkillListPage::CaptionOf(const SkillEntry& skill) const
{
    // Whether it is known is asked first, so the end of a stage matters only for a learned skill.
    return !skill.IsKnown() ? kLearn : EndsSkillStage(skill.level) ? kNextStage : kRaise;
}

// Single entries

void SkillListPage::SetSkill(int index, SkillState state, int name, int level, int id, int icon, int critters,
                             int unlockLevel, int money, bool needsCareer)
{
    // One bad value rejects the whole call and leaves the entry as it was. Level and icon aren't
    // tested.
    if (!hasEntry(index) || state < SkillState::Locked || state > SkillState::Learned ||
        std::min({id, critters, unlockLevel, money}) < 0)
        return;
    SkillEntry& skill = m_list[index];
    const CPlayer* player = GetMainPlayer();
    // The player's level outranks the given state, but the skill's level below follows the given
    // one: Learnable with unlock level 40 for a player of level 35 is stored as Locked with level
    // 0. Without a main player the given state stands.
    skill.state = player && player->GetLevel() < unlockLevel ? SkillState::Locked : state;
    skill.level = state == SkillState::Learnable ? 0 : level;
    skill.id = id;
    skill.name = name;
    skill.icon = static_cast<unsigned>(icon);
    skill.unlockLevel = unlockLevel;
    skill.needsCareer = needsCareer;
    SetSkillSpend(index, money, critters);
}

void SkillListPage::SetSkillState(int index, SkillState state)
{
    if (!hasEntry(index) || state < SkillState::Locked || state > SkillState::Learned)
        return;
    m_list[index].state = state;
    // The comparison serves as the number: Learned sets level 1, whatever it was before, and
    // Learnable sets 0. Locked keeps the level.
    if (state != SkillState::Locked)
        m_list[index].level = state == SkillState::Learned;
}

void SkillListPage::SetUpLevel(int index)
{
    // The row shows the new level in the next frame; price and texts don't follow by themselves.
    if (hasEntry(index))
        ++m_list[index].level;
}

void SkillListPage::SetUnbindGrade(int index, int unlockLevel)
{
    if (hasEntry(index))
        m_list[index].unlockLevel = unlockLevel;
}

int SkillListPage::GetUnbindGrade(int index) const
{
    return hasEntry(index) ? m_list[index].unlockLevel : -1;
}

void SkillListPage::SetSkillSpend(int index, int money, int critters)
{
    if (!hasEntry(index))
        return;
    m_list[index].next.money = static_cast<unsigned>(money);
    m_list[index].next.critters = static_cast<unsigned>(critters);
}

int SkillListPage::GetSkillSpend(int index, int which) const
{
    // 0 asks for the money, 1 for the critters; -1 means that there is no such entry or price.
    if (!hasEntry(index) || which < 0 || which > 1)
        return -1;
    const SkillPrice& price = m_list[index].next;
    return static_cast<int>(which == 0 ? price.money : price.critters);
}

// Drawing

void SkillListPage::DrawOver()
{
    SkillEntry* skill = GetChosen();
    // Without a choice the rows aren't drawn either. Fill chooses the first entry, so after it
    // this means an empty list.
    if (!skill)
        return;
    DrawLines(m_description, RectOf(DESCRIPTION),
              {.colour = kWhite, .scale = m_look.descriptionScale, .outline = kBlack});
    if (!skill->IsKnown())
        drawUnlearned(*skill);
    m_list.Draw([this](const SkillEntry& entry, const ListCell& row) { drawRow(entry, row); });
}

void SkillListPage::drawUnlearned(const SkillEntry& skill)
{
    const CPlayer& player = Me();
    // Money, critters and career decide the colour; the player's level has no part in it.
    const bool isWithinReach = player.GetMoney() >= skill.next.money &&
                               player.GetCritters() >= skill.next.critters &&
                               (!skill.needsCareer || player.GetProQuealif() != 0);
    DrawText(skill.level >= kTopSkillLevel ? kNoNextLevel : kNotLearned, RectOf(NEXT_PANEL),
             {.colour = isWithinReach ? 0xFF009900 : 0xFFFF0000});
}

void SkillListPage::drawRow(const SkillEntry& skill, const ListCell& row)
{
    const RECTF icon = iconIn(row.rect);
    DrawPanel(row.rect, row.index == m_chosen ? m_look.chosenRow : m_look.row, m_look.imageSet);
    // A skill not yet learned hides its own icon behind a common one, which differs only by
    // whether it is locked.
    if (skill.IsKnown())
        DrawIcon(icon, skill.imageSet, skill.icon);
    else
        DrawIcon(icon, kSlotIcons, skill.state == SkillState::Locked ? kLocked : kEmpty);

    const float middle = Centre(row.rect).y;
    // The name gets the half next to bottom, the state the half next to top, each 8 units from the
    // edge: in a row from 0 to 96 these are 48 to 88 and 8 to 48.
    const RECTF upper = {icon.right + 10, row.rect.right - 15, middle, row.rect.bottom - 8};
    const RECTF lower = {upper.left, upper.right, row.rect.top + 8, middle};
    DrawText(skill.name, upper,
             {.colour = skill.type == SkillType::Ordinary ? m_look.name : 0xFFFC3B27,
              .align = Align::Left,
              .outline = kBlack});
    const TextStyle state = {.scale = m_look.stateScale, .align = Align::Right};
    if (skill.IsKnown()) {
        const SkillStage stage(skill.level);
        DrawText(formatText(kStageOfRow, stage.stage, stage.step), lower, state.Coloured(m_look.known));
    } else if (skill.state == SkillState::Learnable) {
        DrawText(kCanBeLearned, lower, state.Coloured(m_look.learnable));
    } else {
        DrawText(formatText(kUnlockLevel, skill.unlockLevel), lower, state.Coloured(m_look.locked));
    }
    // Called last, so the derived page's mark lies over the icon.
    DrawRowMark(skill, icon);
}

void SkillListPage::DrawSlot(int slot, unsigned imageSet, unsigned icon, bool hasSkill, bool isOpen)
{
    const RECTF& rect = RectOf(FIRST_SLOT + slot);
    DrawIcon(rect, kSlotIcons, kFrame);
    // A closed slot shows the icon it is given even without a skill; only an open, empty one shows
    // its number, counted from 1.
    if (hasSkill || !isOpen)
        DrawIcon(rect, imageSet, icon);
    else
        DrawText(formatText(kSlot, slot + 1), rect, {.scale = 0.8f});
    const SkillEntry* skill = GetChosen();
    // The hint shines on every open slot, filled or not, while the chosen skill is a known
    // ordinary one.
    if (!isOpen || !skill || !skill->IsKnown() || skill->type != SkillType::Ordinary)
        return;
    // The hint fades in with the time since m_hintStart and is held at 255, the most that the
    // alpha of a colour can be.
    const float alpha = Travelled(ga::time::GetCurTime() - m_hintStart, 16);
    DrawIcon(rect, kSlotIcons, kHint, WithAlpha(kWhite, static_cast<unsigned>(std::min(alpha, 255.0f))));
}
