// The skills that a player has learned, their slots, and the ghost that replaces them.
#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::math::MathRandNumber;

namespace {

// Stands for an empty slot in results, and as an id it tells SetSkillPos to empty one.
constexpr int kNone = -1;
constexpr int kSuperSlots = 3;
// The slot numbers include 0, so there are six fight slots.
constexpr int kLastFightSlot = 5;

// A hidden skill looks like an empty slot though it keeps its place: with `hidden` 12 and skill 12
// in slot 2, slot 2 gives -1. A negative `hidden` hides nothing.
int shownIn(const PlayerSkills::Map& slots, int slot, int hidden)
{
    const auto found = slots.find(slot);
    return found == slots.end() || (hidden >= 0 && found->second == hidden) ? kNone : found->second;
}

// The anger that a skill takes, when it is ready and he has its HP and MP.
std::optional<uint32_t> angerToUse(const CPlayer& player, int id)
{
    // Empty means that he can't use it now; 0 means that he can and it takes no anger. Whether he
    // has the anger is left to the caller.
    const zConfigTable* skills = GetSkillTable();
    if (!skills || !GetSkillUpGradeCostTable())
        return {};
    // A skill that isn't in the cache counts as having no cool-down to wait for.
    const CSkill* cached = player.GetSkillFromCache(id);
    if (cached && cached->GetSkillTimeElapse() < cached->GetSkillCoolDownLen())
        return {};
    const SkillCost cost = SkillCost::of(skills->cellToInt32(id, "CONSUMETYPR"), player.GetSkillLevel(id));
    if (player.GetHP() < cost.hp || player.GetMP() < cost.mp)
        return {};
    return cost.nq;
}

// One wolf at a time.
bool wouldCallSecondWolf(const CPlayer& player, int id)
{
    constexpr int kWolfOccupation = 3, kCallWolf = 42;
    const CPlayer* main = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    return id == kCallWolf && player.GetSkillFromCache(id) && main &&
           main->GetOcupation() == kWolfOccupation && scene && scene->IsWolfDead();
}

}  // namespace

int CPlayer::GetSkillLevel(int id) const
{
    const auto found = m_skills.levels.find(id);
    return found == m_skills.levels.end() ? 0 : found->second;
}

// Changes the level of a skill that he has and adds none; level 0 is accepted.
bool CPlayer::UpdateSkill(int id, int level)
{
    if (level < 0 || !IsHaveSkillId(id))
        return false;
    m_skills.levels[id] = level;
    return true;
}

// Also resets a known skill to level 1. With a negative slot, a real skill is learned without
// getting a place.
void CPlayer::StudySkillID(int slot, int id)
{
    SetSkillPos(slot, id);
    m_skills.levels[id] = 1;
}

void CPlayer::ForgetSkillID(int id)
{
    const auto slot = std::ranges::find(m_skills.slots, id, &PlayerSkills::Map::value_type::second);
    // A skill may be learned without standing in a slot, and erasing `end()` would be undefined.
    if (slot != m_skills.slots.end())
        m_skills.slots.erase(slot);
    m_skills.levels.erase(id);
}

// Slot and id are erased independently, so the caller must pass a pair that belongs together.
// ForgetSkillID finds the slot itself.
void CPlayer::CleanSkillID(int slot, int id)
{
    m_skills.slots.erase(slot);
    m_skills.levels.erase(id);
}

void CPlayer::RemovePosSikll()
{
    if (const CPlayer* main = GetMainPlayer())
        for (const int id : GetOccupationTraits(main->GetOcupation()).trialSkills)
            ForgetSkillID(id);
}

// Moves rather than copies: `to` loses what it had and `from` ends empty. Passing one map as both
// would empty it.
void CPlayer::CopySkill(std::map<int, int>& from, std::map<int, int>& to)
{
    to = from;
    from.clear();
}

int CPlayer::GetSkillID(int slot) const
{
    return shownIn(m_skills.slots, slot, m_skills.hidden);
}

int CPlayer::GetSuperSkillID(int slot) const
{
    return shownIn(m_skills.superSlots, slot, m_skills.hidden);
}

// Takes no notice of `hidden`, so a skill that GetSkillID doesn't show still has its position
// here.
int CPlayer::GetSkillPosBySkillID(int id) const
{
    const auto slot = std::ranges::find(m_skills.slots, id, &PlayerSkills::Map::value_type::second);
    return slot == m_skills.slots.end() ? kNone : slot->first;
}

// There is none while slot 0, that of the plain attack, is empty.
int CPlayer::GetSkillFreePos() const
{
    // Slots 0, 1 and 3 filled give 2; all six filled give -1.
    for (int slot = 0; slot <= kLastFightSlot; ++slot)
        if (!m_skills.slots.contains(slot))
            return slot > 0 ? slot : kNone;
    return kNone;
}

void CPlayer::SetSkillPos(int slot, int id)
{
    if (id == kNone) {
        m_skills.slots.erase(slot);
    } else if (slot >= 0) {
        // Keeps a skill from standing in two slots. With 7 in slot 1 and 9 in slot 2, putting 7
        // into slot 2 leaves slot 1 empty and 9 without a slot, though 9 keeps its level.
        std::erase_if(m_skills.slots, [id](const auto& entry) { return entry.second == id; });
        m_skills.slots[slot] = id;
    }
}

// Slots outside 0 to 2 are ignored. Here -1 is stored instead of erasing the entry, and
// GetSuperSkillID reads both alike.
void CPlayer::SetSuperSkillID(int slot, int id)
{
    if (slot >= 0 && slot < kSuperSlots)
        m_skills.superSlots[slot] = id;
}

// Counts the filled slots in ascending order: with 0, 2 and 5 filled, index 1 means slot 2. An
// index out of range gives 0, not -1.
int CPlayer::GetSkillId(int index) const
{
    return index >= 0 && index < GetSkillNum() ? std::next(m_skills.slots.begin(), index)->second : 0;
}

void CPlayer::PreLoadAllSkill()
{
    // A copy: loading runs scripts.
    for (const auto& [slot, id] : PlayerSkills::Map(m_skills.slots))
        PreLoadSkill(id);
}

// Goes through the slots from the lowest and takes the first usable skill that needs no anger. The
// occupation's plain skill is passed over in the loop, being the answer when nothing else fits.
unsigned CPlayer::GetCanUseSkillID()
{
    const OccupationTraits& occupation = GetOccupationTraits(GetOcupation());
    if (GetChangeGroup())
        return occupation.transformedSkill;
    for (const auto& [slot, id] : m_skills.slots) {
        if (slot == kNone || id == kNone || id == occupation.defaultSkill)
            continue;
        // An empty optional doesn't equal `0u`, so a skill that isn't ready fails here together
        // with those that take anger.
        if (angerToUse(*this, id) == 0u && !wouldCallSecondWolf(*this, id))
            return id;
    }
    return occupation.defaultSkill;
}

unsigned CPlayer::GetRandSkillID(float chance)
{
    const OccupationTraits& occupation = GetOccupationTraits(GetOcupation());
    const int roll = MathRandNumber(0, 100);
    const int index = MathRandNumber(0, GetSkillNum() - 1);
    if (GetChangeGroup())
        return occupation.transformedSkill;
    // GetSkillId would answer 0 for an index beyond the end, which the test for `kNone` below
    // wouldn't notice.
    const int id = index < GetSkillNum() ? GetSkillId(index) : kNone;
    // The chance is a fraction: 0.3 becomes 30, so a roll of 45 gives the default skill and a roll
    // of 20 goes on with the drawn one.
    if (std::clamp(chance, 0.f, 1.f) * 100 < static_cast<float>(roll) || id == kNone)
        return occupation.defaultSkill;
    const std::optional<uint32_t> anger = angerToUse(*this, id);
    // Unlike GetCanUseSkillID, this allows a skill that takes anger, provided that he has enough.
    return anger && GetNq() >= *anger ? id : occupation.defaultSkill;
}

unsigned CPlayer::GetNPTime() const
{
    const int id = GetOccupationTraits(GetOcupation()).angerSkill;
    const zConfigTable* table = GetAngerContinuousTimeTable();
    if (!table || !IsHaveSkillId(id))
        return 0;
    // The skill's level is the row and its id is part of the column: skill 42 reads
    // "42_CONTINUOUSTIME".
    return table->cellToUInt32(GetSkillLevel(id), ga::language::formatText("%d_CONTINUOUSTIME", id));
}

// `id` has two meanings: a row of the ghost table when possession begins, and the model to go back
// to when it ends.
void CPlayer::SetGhostPossessed(bool isPossessed, unsigned id)
{
    m_look.isGhostPossessed = isPossessed;
    // Empties the whole ghost record but saves his own skills out of it first. Both the end of
    // possession and a change of ghost need them.
    std::optional<PlayerGhost::Skills> own = std::exchange(m_ghost, {}).own;
    if (!isPossessed) {
        // If no skills were put aside, there was no possession to end, and skills and model stay
        // as they are.
        if (own) {
            m_skills.levels = std::move(own->levels);
            m_skills.slots = std::move(own->slots);
            SetModelID(id);
        }
        return;
    }

    // When one ghost follows another, his own skills are put aside already.
    m_ghost.own = own ? std::move(*own) : PlayerGhost::Skills{m_skills.levels, m_skills.slots};
    m_skills.levels.clear();
    m_skills.slots.clear();
    const zConfigTable* table = GetGhostPossessedTable();
    // His own skills are put aside by now, so without the table he has none until the possession
    // ends and restores them.
    if (!table)
        return;
    m_ghost.id = static_cast<int>(id);
    m_ghost.name = table->cell(id, "ghost");
    m_ghost.model = table->cellToUInt32(id, "model");
    std::vector<std::string> skills;
    ga::resource::stringtok(skills, table->cell(id, "skills"), "#");
    // The order in the cell decides the slots: "11#12#13" puts 11 into slot 0, 12 into slot 1 and
    // 13 into slot 2.
    for (int slot = 0; slot < std::ssize(skills); ++slot) {
        const int skill = ga::math::str2int32(skills[slot].c_str());
        m_skills.levels[skill] = slot;
        m_skills.slots[slot] = skill;
        m_ghost.skills.push_back(skill);
    }
    SetModelID(m_ghost.model);
}
