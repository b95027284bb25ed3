// In the endless tower: the floor, what it brings, and the money that has been gained.
#pragma once

#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/screens/stages/panel/scene_part.h"
#include "Classes/world/rules/goods/goods_info.h"

class TowerPart : public ScenePart {
public:
    void SetReward(int floor);

    bool IsFor(int sceneId) const override;
    void Open() override;
    void Update() override;
    void Draw(Page& panel) override;
    bool Takes(POINTF point) const override;

private:
    RECTF placeOf(int index) const;
    RECTF firstPrizePlace() const;
    bool hasFirstPrize() const;
    void drawFirstPrize(Page& panel);

    int m_floor = 0;
    std::vector<Goods> m_rewards;
    int m_firstPrize = 0;  // how many
    float m_top = 0;       // below the heading
    SeqAnim m_glow{47};
};
