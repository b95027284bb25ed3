// A player as the pages of his equipment show him: his figure, which a finger turns, what he wears, and what
// he can do.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "Classes/screens/kit/goods_cell.h"
#include "Classes/screens/kit/model_stage.h"
#include "Classes/screens/kit/motion.h"
#include "Classes/screens/kit/page.h"

// Draw it once a frame: below the page's controls, or above them while it is turned.
class RoleFigure : public PagePiece {
public:
    using PagePiece::PagePiece;

    // He is seen in a window and follows a finger that goes down anywhere in the area.
    void Place(unsigned area, unsigned window, int world);
    // Turns his face to the viewer again.
    void Reset(int occupation);
    bool IsTurned() const { return m_isTurned; }
    void Draw(CPlayer& player);

private:
    bool Press(const platform::Touch& touch) override;
    void Drag(const platform::Touch& touch) override;
    void Step(bool isHeld) override { m_isTurned = isHeld; }

    unsigned m_area = 0;
    unsigned m_window = 0;
    int m_world = 0;
    bool m_isTurned = false;
    float m_yaw = 0;
    RolePose m_pose;
};

// Slot 0 lies over control `first`, and so on. The two that hold no items are left out.
class WornSlots {
public:
    static constexpr int kSlots = 9;
    static constexpr bool HoldsItems(int slot) { return slot != 6 && slot != 7; }

    WornSlots(Page& page, unsigned first) : m_page(page), m_first(first) {}

    void Draw(const std::map<int, Equip>& worn, int occupation, const EquipLook& look = kWornLook);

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

// What adds to his strength in a fight.
struct Attribute {
    int labelText;
    std::string value;
    int explanationText;
};
std::vector<Attribute> ListAttributes(const CPlayer& player);

// How far he is on the way to the next level.
struct Experience {
    explicit Experience(const CPlayer& player);

    unsigned gained;
    unsigned needed;
    float part;
};
