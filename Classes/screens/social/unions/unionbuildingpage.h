// The two buildings of the player's union, side by side: how far they are, what raises them, and a way in.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/kinetic_list.h"

class CUnionBuildingPage : public FullPage {
public:
    enum EU_BUILDING_TYPE { kHall, kShop };

    void Open() override;
    void ForgetRole() override { m_levels = {}; }

    using Levels = std::array<int, 2>;  // by building; 0 while it isn't open
    void SetBuildingLevel(const Levels& levels);
    // Nothing, and 0, for a number that is no building.
    void SetBuildLevel(int building, int level);
    int GetBuildingLevel(int building) const;

    // Asks whether to raise the union itself, and tells what that takes.
    void _HandleUpgradeUnionButton();

private:
    void Build() override;
    void Leave() override;
    void DrawUnder() override;
    void DrawOver() override;

    // What a building does at one of its levels, and what that takes.
    struct Stage {
        std::array<std::string, 2> effects;
        int percent = 0;         // of the second one
        std::string exp, funds;  // as they are shown
        uint32_t needsExp = 0, needsFunds = 0, needsLevel = 0;
    };
    static Stage readStage(int building, int level);
    void readStages(int building);

    void drawBuilding(const ListCell& panel);
    void drawEffects(const ListCell& panel);
    void drawCost(const ListCell& panel);
    void drawUnion();
    bool mayRaise(int building) const;
    void enter(int building);

    Levels m_levels{};
    std::array<std::array<Stage, 2>, 2> m_stages;  // by building: the one now, and the next
    std::array<int, 2> m_limits{};                 // of their levels
    KineticList m_strip{*this};
    std::array<PagePicture, 2> m_pictures{PagePicture(*this, "interfacetexture/jianzhu_dating.jpg"),
                                          PagePicture(*this, "interfacetexture/jianzhu_shangdian.jpg")};
};
