// What comes and goes over a fight and takes no touch.
#pragma once

#include <optional>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

class BossTip {
public:
    void Show(unsigned ms);
    void Draw(const RECTF& anchor);

private:
    std::optional<unsigned> m_dwBossTipStart;
    unsigned m_dwBossTipTime = 0;
    SeqAnim m_anim{58};
};

// Shines around the button of a skill that he has just got.
class NewSkillMark {
public:
    void Set(unsigned controlId, unsigned anim);
    void RenderOpenNewSkillAnim(const ga::ui::Dialog& page);

private:
    unsigned m_nNewSkillCtrlID = 0;
    SeqAnim m_anim;
};

// What he has picked up: it spins down to its size, rests, and drifts away.
class FlyInGoods {
public:
    void Add(std::string_view key);
    void Clear() { m_listFlyGoods.clear(); }
    void Draw(const RECTF& anchor);

private:
    struct tagFlyInGoods {
        GoodsInfo goods;
        unsigned start;
        int lift = 0;
        int size = 100;  // beyond its own, on each side
        int alpha = 255;
        int rotation = 360;
    };

    std::vector<tagFlyInGoods> m_listFlyGoods;
};

// Points onward while the way is open: it blinks three times, and rests.
void RenderGoGoGo(ga::ui::Control& place);
// His hits in a row.
void DrawCombo(const CPlayer& player, const RECTF& anchor);
// An arrow at the edge of the screen for each monster of the stage that is out of sight.
void DrawMonsterArrows(const CPlayer& player);
