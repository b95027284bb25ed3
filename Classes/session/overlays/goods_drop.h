// What the player has got is shown in a row for a moment, and then flies into the bag.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"

// False when nothing will fly: without a bag in sight, in a talk, or while a page shows such things itself.
bool GoodsDropKnapsack(const std::string& origname, int count = 1);
// Forgets what hasn't appeared yet.
void GoodsDropoutClear();
// Where it flies to: the middle of the main bar's bag.
POINTF GetBagButtonPlace();

class GoodsDrop {
public:
    struct Item {
        std::string origname;
        int count = 0;
        POINTF corner = {};
        POINTF velocity = {};  // units a second
        unsigned alpha = 255;
        unsigned elapsed = 0;
    };

    // More of what waits already is counted with it.
    void Add(const std::string& origname, int count);
    void ClearPending() { m_pending.clear(); }
    // What comes within a moment appears together. `withSparks` has particles drawn, too.
    void Draw(bool withSparks);

    const std::vector<Item>& GetShown() const { return m_shown; }

private:
    static constexpr size_t kMostShown = 4;

    void gather();
    void showPending();
    void fly();
    void drawSparks();

    std::vector<Item> m_pending;
    std::vector<Item> m_shown;
    std::optional<unsigned> m_gatheringSince;
    std::array<PlacedEffect, kMostShown> m_sparks;
    PlacedEffect m_arrival;
};
