// What comes and goes over a fight and takes no touch.
#pragma once

#include <ctime>
#include <optional>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

// Points onward: it blinks three times, and rests.
class GoArrow {
public:
    // One that runs is only ended, by 0.
    void ShowGo(int seconds);
    bool InShowGoState() const;
    void RenderGoGoGo(ga::ui::Control& place);

private:
    std::time_t m_tGoStart = 0;
    unsigned m_nGoSeconds = 0;
    bool m_bGoBlinkOn = false;
    unsigned m_dwGoNextBlink = 0;
    int m_nGoBlinkCount = 0;
};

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

// His hits in a row.
void DrawCombo(const CPlayer& player, const RECTF& anchor);
// An arrow at the edge of the screen for each monster of the stage that is out of sight.
void DrawMonsterArrows(const CPlayer& player);
