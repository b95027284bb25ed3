// What the main player has picked up in a scene. He takes an item by dragging it out of the panel.
#pragma once

#include <array>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CGoods;

class CGetItemPage : public Page {
public:
    using Page::Open;
    // Beside the scene, which goes on.
    void Open() override { Page::Open(false); }

    // An item has come into a slot. A new one shows nothing but its icon until it has landed.
    void OnAddGoods(int slot, bool isNew);
    // The server has opened another slot.
    void OnInlargePickupItem(int slot);

private:
    static constexpr int kSlots = 8;
    static constexpr int kNone = -1;

    // The finger that drags an item.
    class Hand : public PagePiece {
    public:
        explicit Hand(CGetItemPage& page) : PagePiece(page), m_page(page) {}

        using PagePiece::MarkAsDrawn;
        int GetSlot() const { return m_slot; }
        POINTF GetPoint() const { return m_point; }

    private:
        bool Press(const platform::Touch& touch) override;
        void Drag(const platform::Touch& touch) override { m_point = touch.current; }
        void Lift(const platform::Touch& touch) override;
        void Step(bool isHeld) override;

        CGetItemPage& m_page;
        int m_slot = kNone;
        POINTF m_point{};
    };

    void DrawOver() override;

    int openSlots() const;
    static const CGoods* itemIn(int slot);
    const RECTF& rectOf(int slot) { return RectOf(1000 + static_cast<unsigned>(slot)); }
    void take(int slot);
    void sparkleOver(int slot);
    void offerSlot(int slot);
    void drawSlot(int slot);

    struct Fall {
        float height = 0;  // above its slot
        bool isNew = true;
    };
    std::array<Fall, kSlots> m_falls;
    Hand m_hand{*this};
    PlacedEffect m_sparkle;
};
