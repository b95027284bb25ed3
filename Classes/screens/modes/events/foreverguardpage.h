// In an eternal guard: how the flag does that is guarded, and what the waves have brought.
#pragma once

#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

class CMonster;

class CForeverGuardPage : public Page {
public:
    // Whether the next opening forgets what the waves have brought.
    void SetReset(bool reset) { m_reset = reset; }
    void ClearTotals() { m_totals = {}; }
    // What the last guard's level has brought. Not when it opens: a scene may have told its first one by
    // then.
    void ForgetLevel();
    using Page::Open;
    void Open() override;
    // What the wave of this level brings.
    void SetCurReward(int first, const std::string& firstGoods, int second, const std::string& secondGoods,
                      int level);
    // What comes next. While it is told, the flag isn't shown.
    void SetWaveTipsText(const std::string& text, int seconds);

private:
    struct Amounts {
        int first = 0;
        int second = 0;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;
    void OnHidden() override;

    void countRewards();
    void drawFlag(const CMonster& flag);
    // The controls of a line: its text, how large its icons are, and how high its second text stands.
    void drawRewards(unsigned line, unsigned icon, unsigned second, const std::string& text, int amount,
                     float rise);
    float rise();

    bool m_reset = true;
    Amounts m_current;
    Amounts m_before;  // in the last frame
    Amounts m_totals;
    int m_level = 1;
    int m_countedLevel = 1;
    GoodsInfo m_firstGoods;
    GoodsInfo m_secondGoods;
    int m_plays = 0;  // today
    int m_playsADay = 0;
    Countdown m_wave;
    bool m_isAlarmed = false;
};
