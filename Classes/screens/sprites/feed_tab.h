// Feeds a sprite, piece by piece or all that its next level takes.
#pragma once

#include <array>

#include "Classes/screens/sprites/training_tab.h"
#include "Classes/world/rules/role/sprite_training.h"

class FeedTab : public TrainingTab {
public:
    explicit FeedTab(CSpriteAttributePage& page);

private:
    void Enter() override;
    void Read(CSpirit& sprite) override;
    void ShowResult(int experience) override;
    void Act(CSpirit& sprite) override;
    void Draw(CSpirit& sprite) override;

    void readFoods();
    void followBag(const CSpirit& sprite);
    void chooseMeal(const CSpirit& sprite);
    void feedOne(size_t food);
    bool refusesAtLimit(const CSpirit& sprite);
    void drawGrowth(const CSpirit& sprite);
    void drawFood(size_t food);

    SpriteRows m_now, m_then;
    SpriteFoods m_foods;
    std::array<RisingTexts, kSpriteFoods.size()> m_changes = {RisingTexts(0.25f), RisingTexts(0.25f),
                                                              RisingTexts(0.25f)};
    FoodCounts m_meal{};
    int64_t m_price = 0;  // of the meal
};
