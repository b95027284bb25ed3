// A player as the pages of his equipment show him: what he wears, and what he can do.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CPlayer;
struct tagPlayerFinalProperty;

// Slot 0 lies over control `first`, and so on. The two that hold no items are left out, unless a page shows
// what a server has put there all the same.
class WornSlots {
public:
    static constexpr int kSlots = 9;
    static constexpr bool HoldsItems(int slot) { return slot != 6 && slot != 7; }

    // In place of an occupation: empty slots don't say what belongs there.
    static constexpr int kNoSigns = -1;

    WornSlots(Page& page, unsigned first) : m_page(page), m_first(first) {}

    void Draw(const std::map<int, Equip>& worn, int occupation, const EquipLook& look = kWornLook,
              bool showsAll = false);

    // What greets an item that is put on, and follows one that is taken off.
    void PlayUp();
    void PlayDown();
    void StopDown() { m_downSince.reset(); }
    // Over the slot that has changed last.
    void DrawEffects(int slot);

private:
    const RECTF& rectOf(int slot) const { return m_page.RectOf(m_first + static_cast<unsigned>(slot)); }

    Page& m_page;
    const unsigned m_first;
    std::array<EquipCell, kSlots> m_cells;
    SeqAnim m_up{24};
    bool m_isUp = false;
    std::optional<unsigned> m_downSince;
};

// What he wears, by slot.
std::map<int, Equip> GetWornItems(const CPlayer& player, Equip::GemChoice choice = Equip::kLastGem);

// What adds to his strength in a fight.
struct Attribute {
    int labelText;
    std::string value;
    int explanationText;
};
std::vector<Attribute> ListAttributes(const tagPlayerFinalProperty& has, bool withRace = false);

// How far he is on the way to the next level.
struct Experience {
    explicit Experience(const CPlayer& player);

    unsigned gained;
    unsigned needed;
    float part;
};
