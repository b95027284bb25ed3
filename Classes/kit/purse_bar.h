// What the main player has of gold, money and a third thing, each with a "+" that leads to more. A FullPage
// has one; elsewhere:
//
//     PurseBar m_purse{*this};
//     m_purse.Place(PurseBoxes(1009));  // in Build
//     m_purse.Draw();                   // in DrawUnder
#pragma once

#include <array>
#include <string>

#include "Classes/kit/page.h"

enum class Coin { None, Gold, Money, Stamina, Critters, Essence, Material };

// Its controls. Without one for the icon and the amount they lie within the frame; 0 for no button.
struct PurseCell {
    Coin coin = Coin::None;
    unsigned frame = 0;
    unsigned icon = 0;
    unsigned amount = 0;
    unsigned button = 0;
};

struct Purse {
    // What the "+" of money does while he is too young for it.
    enum class Early { Works, DoesNothing, IsHidden };

    std::array<PurseCell, 3> cells = {};
    bool hasCommas = false;
    bool indentsAll = false;   // the icons within the frames, and not only the first one
    bool hasOwnSizes = false;  // the same, and they aren't fitted to the frames
    unsigned sizedAs = 0;      // they are as large as this icon of image set 0 instead, if any
    unsigned frameColour = kWhite;
    float scale = 0.9f;
    Level level = Level::Middle;  // of the amounts
    int sound = kNoSound;
    Early moneyButton = Early::Works;
    int mallTab = 0;  // of gold

    constexpr Purse Scaled(float to) const
    {
        Purse changed = *this;
        changed.scale = to;
        return changed;
    }
};

// Three frames from `first` on, then their three buttons; plain numbers.
constexpr Purse PurseBoxes(unsigned first, Coin third = Coin::Stamina)
{
    return {.cells = {
                {{Coin::Gold, first, 0, 0, first + 3},
                 {Coin::Money, first + 1, 0, 0, first + 4},
                 {third, first + 2, 0, 0, third == Coin::None || third == Coin::Critters ? 0 : first + 5}}}};
}

// Frame, icon, amount and button, three times over; numbers with commas.
constexpr Purse PurseFields(unsigned first, Purse::Early moneyButton = Purse::Early::IsHidden,
                            Coin third = Coin::Stamina)
{
    const auto field = [](Coin coin, unsigned id) { return PurseCell{coin, id, id + 1, id + 2, id + 3}; };
    return {.cells = {field(Coin::Gold, first), field(Coin::Money, first + 4), field(third, first + 8)},
            .hasCommas = true,
            .sound = kButtonSound,
            .moneyButton = moneyButton};
}

class PurseBar : public PagePiece {
public:
    using PagePiece::PagePiece;

    void Place(const Purse& purse);
    // The goods that Coin::Material counts, and their icon in image set 0. Their "+" leads to the mall.
    // Without a key its cell isn't shown.
    void ShowMaterial(std::string key, unsigned icon, int mallTab = 1);
    void Draw() const;

private:
    void Step(bool isHeld) override;

    std::string amountOf(Coin coin) const;
    unsigned iconOf(Coin coin) const;
    // Within its frame.
    RECTF placeOfIcon(const RECTF& frame, size_t cell) const;
    bool isShown(const PurseCell& cell) const;
    // False when he may not yet.
    bool getMore(Coin coin) const;

    Purse m_purse;
    std::array<std::string, 3> m_amounts;
    std::string m_material;
    unsigned m_materialIcon = 0;
    int m_materialTab = 0;
};

// Whether the main player's level lets him ask where money is to be had.
bool IsOldEnoughForMoney();
