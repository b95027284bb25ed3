/*
 * What pages about a player share: drawing the slots with what he wears, gathering these items,
 * and turning his properties and experience into something to show. PlayUp and PlayDown only start
 * an effect; DrawEffects draws it and also ends it, so a page has to go on calling that while one
 * runs.
 */
#include "Classes/screens/bag/role_view.h"

#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::time::GetCurTime;

// What he wears

namespace {

constexpr unsigned kSlotSigns = 23;  // an image set
constexpr unsigned kSlotLights = 113;
constexpr unsigned kDownLength = 1100;

// Slot 3 has sign 27, for instance. The weapon's sign depends on the occupation, with 30 for those
// not named.
unsigned signOf(int slot, int occupation)
{
    if (slot != kWeaponSlot)
        return 24 + static_cast<unsigned>(slot);
    return occupation == 2 ? 32 : occupation == 3 ? 31 : occupation == 4 ? 33 : 30;
}

}  // namespace

void WornSlots::Draw(const std::map<int, Equip>& worn, int occupation, const EquipLook& look, bool showsAll)
{
    for (int slot = 0; slot < kSlots; ++slot) {
        if (!HoldsItems(slot) && !showsAll)
            continue;
        const RECTF& rect = rectOf(slot);
        DrawIcon(rect, 0, 83);
        if (const auto item = worn.find(slot); item != worn.end())
            m_cells[slot].Draw(item->second, rect, look);
        else if (HoldsItems(slot) && occupation != kNoSigns)
            DrawIcon(rect, kSlotSigns, signOf(slot, occupation));
    }
}

void WornSlots::PlayUp()
{
    m_isUp = true;
    m_up.Restart();
}

void WornSlots::PlayDown()
{
    m_downSince = GetCurTime();
}

void WornSlots::DrawEffects(int slot)
{
    // Effects that have run out end here, before the slot is checked, so they don't linger when no
    // valid slot is given.
    m_isUp = m_isUp && !m_up.HasPlayed();
    if (m_downSince && GetCurTime() - *m_downSince >= kDownLength)
        m_downSince.reset();
    if (slot < 0 || slot >= kSlots)
        return;
    const RECTF& rect = rectOf(slot);
    if (m_isUp) {
        // The light reaches 21 beyond its slot.
        const float size = IconIn({}, kSlotLights, 1).Width() + 21;
        // With a width of 100 including the margin, a slot 50 wide gives a scale of 0.5, and the
        // light starts 10.5 before the slot. The 64 avoids dividing by zero when the icon has no
        // width.
        const float scale = rect.Width() / (size > 0 ? size : 64);
        m_up.Draw(rect.left - 21 * scale, rect.top - 21 * scale, scale);
    }
    if (m_downSince) {
        // Fades out evenly: after 275 of 1100 the part left is 0.75 and the alpha 191.
        const float left = 1 - Ratio(GetCurTime() - *m_downSince, kDownLength);
        DrawIcon(Grow(rect, 19), kSlotLights, 2, WithAlpha(kWhite, static_cast<unsigned>(255 * left)));
    }
}

// Empty slots get no entry, which is how Draw tells them apart.
std::map<int, Equip> GetWornItems(const CPlayer& player, Equip::GemChoice choice)
{
    std::map<int, Equip> worn;
    for (int slot = 0; slot < WornSlots::kSlots; ++slot) {
        if (const CGoods* item = player.GetGoodsByPosInEquip(static_cast<unsigned>(slot)))
            worn[slot] = Equip(*item, choice);
    }
    return worn;
}

// What he can do

std::vector<Attribute> ListAttributes(const tagPlayerFinalProperty& has, bool withRace)
{
    const auto count = [](unsigned value) { return formatText("%d", value); };
    const auto regained = [](unsigned value) { return formatText("%d/%ds", value, 5); };
    const auto percent = [](float part) { return formatText("%.2lf%%", part * 100); };
    std::vector<Attribute> list = {
        {10252, count(has.hp), 11400},
        {10253, count(has.mp), 11401},
        {10254, count(has.attack), 11402},
        {10255, count(has.defense), 11403},
        {10261, regained(has.hpRecover), 11404},
        {10262, regained(has.mpRecover), 11405},
        {10258, count(has.baoJi), 11406},
        {30716, count(has.kangBao), 30718},
        {30715, formatText("%.0f", has.hit), 30717},
        {10530, count(has.sanBi), 11407},
        {10259, count(has.suckHP), 11408},
        {10531, percent(has.rebound), 11409},
        {10532, percent(has.bossHurt), 11410},
        {10535, percent(has.penetrate), 11412},
        {10536, percent(has.refugeHurt), 11413},
    };
    if (withRace)
        list.insert(list.end() - 2, {10533, percent(has.raceAdd), 11411});
    return list;
}

Experience::Experience(const CPlayer& player)
{
    const unsigned start = player.GetCurEXP();
    const bool isAtTop = player.GetNextEXP() == 0;
    // The smaller of both is taken off, so experience below the level's start gives 0 instead of
    // wrapping. With a start of 1000, 1300 now and 2000 next he has gained 300 of 1000. At the top
    // both numbers are equal, which makes the bar full.
    gained = isAtTop ? player.GetUpNeedEXP() : player.GetExp() - std::min(start, player.GetExp());
    needed = isAtTop ? gained : player.GetNextEXP() - start;
    part = Ratio(gained, needed);
}
