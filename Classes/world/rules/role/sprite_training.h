// What it takes to raise the main player's sprites, and what comes back for one that is taken apart.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

class CSpirit;

// In the goods table. The better food comes later.
inline constexpr std::array kSpriteFoods = {"jinglingkouliang1", "jinglingkouliang2", "jinglingkouliang3"};
inline constexpr const char* kSpriteEssence = "shengmingjinghua";

// --- Feeding

struct SpriteFood {
    int experience = 0;  // that a piece gives
    int owned = 0;
    int price = 0;  // in money, to feed a piece
};
using SpriteFoods = std::array<SpriteFood, kSpriteFoods.size()>;
using FoodCounts = std::array<int, kSpriteFoods.size()>;

// The food that gives so much experience, or all there is when that isn't enough.
FoodCounts ChooseFood(int64_t experience, const SpriteFoods& foods);
int64_t PriceOf(const FoodCounts& counts, const SpriteFoods& foods);

// --- Buying what it lacks

enum class SpriteGain { Stars, Levels };

// The experience that each further star or level takes, up to the limit; the first one less what it has.
std::vector<int64_t> StepsAhead(const CSpirit& sprite, SpriteGain gain);
// How many of them so much experience brings.
int StepsReached(std::span<const int64_t> steps, int64_t experience);
// So many purchases give so much experience.
int PurchasesFor(int64_t experience, int64_t each);
// For as many steps as he can afford, but always for the first one.
int MostPurchases(std::span<const int64_t> steps, int64_t each, int64_t affordable);

// --- Taking one apart

struct SpriteGrown {
    int type;
    int colour;
    int star;
    int level;
    int starExp = 0;
    int levelExp = 0;
};
struct SpriteRefund {
    int essence = 0;
    int experience = 0;  // comes back as food
};
SpriteRefund RefundFor(const SpriteGrown& sprite);

// --- Asks the server to feed it, to give it a star for essence, or to advance it: a kind of the record.

struct SpriteGoods {
    std::string key;
    int count;
};
void SendSpriteTraining(uint32_t kind, int type, std::span<const SpriteGoods> goods, int essence = 0);
