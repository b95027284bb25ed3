// The main player and another one side by side: what they are able to, their horcruxes, sprites or wings.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/kit/scroller.h"
#include "Classes/screens/bag/role_view.h"

class CPropertyContrastPage : public Page {
public:
    enum View { kRole, kHorcrux, kSprites, kWings };

    using Page::Open;
    // What it shows of both is noted now.
    void Open(const CPlayer& other, int view);

private:
    // A sprite or a wing.
    struct PLAYERDATA {
        std::string name;
        unsigned colour = kBlueText;
        unsigned imageSet = 0;
        unsigned icon = 0;
        int level = 0;
        int stars = 0;
        unsigned power = 0;
    };
    struct Side {
        std::string name;
        int occupation = 0;
        // The first difference decides who is ahead.
        std::array<int64_t, 2> rank{};
        std::vector<Attribute> attributes{};
        std::vector<PLAYERDATA> items{};
    };

    void Build() override;
    void DrawUnder() override;

    Side read(const CPlayer& player) const;
    static void readHorcrux(const CPlayer& player, Side& side);
    static void readSprites(const CPlayer& player, Side& side);
    static void readWings(const CPlayer& player, Side& side);
    bool listsItems() const { return m_view == kSprites || m_view == kWings; }

    // How far what is the right side's stands from its counterpart.
    float columnShift(int side);
    float headShift(int side);
    float rowPitch();
    // Of the values from their labels.
    float valueShift();

    void drawFrame(int side);
    void drawHead(int side);
    void drawPower(int side);
    void drawHorcruxTitle(int side);
    void drawAttributes(int side);
    void drawItems(int side);
    void drawItem(const PLAYERDATA& item, float dx, float dy);

    int m_view = kRole;
    std::array<Side, 2> m_sides;  // the main player's first
    Scroller m_scroller{*this};
};
