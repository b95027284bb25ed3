// A player's items and where they are.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class CGoods;

enum EquipSlot : unsigned {
    kNecklaceSlot = 0,
    kShoulderSlot = 1,
    kClothesSlot = 2,
    kBeltSlot = 3,
    kBootsSlot = 4,
    kRingSlot = 5,
    kWeaponSlot = 8,
};

// A place holds the uuid of an item, or "". The server may name an item there that it hasn't sent.
class PlayerBag {
public:
    static constexpr unsigned kSlots = 10;
    static constexpr unsigned kPositions = 256;
    static constexpr unsigned kPageSize = 16;
    using Equipment = std::array<std::string, kSlots>;

    PlayerBag();
    ~PlayerBag();

    // Null when there is none.
    CGoods* find(std::string_view uuid) const;
    CGoods* inSlot(unsigned slot) const;
    CGoods* atPosition(unsigned position) const;
    // The items that are there, by slot or position.
    std::vector<CGoods*> worn() const;
    std::vector<CGoods*> carried() const;

    std::map<std::string, std::unique_ptr<CGoods>, std::less<>> goods;  // all of them, by uuid
    Equipment equipUuid;
    std::array<std::string, kPositions> bagUuid;
    int lastEquipSlot = -1;
    std::vector<std::unique_ptr<CGoods>> pickedUp;  // in this scene
};
