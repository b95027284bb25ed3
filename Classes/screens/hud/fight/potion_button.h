// The button that restores health and mana: free the first time, then for a potion or for a price, and not
// within 12 seconds of the last time.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/world/answers_due.h"

class CPlayer;
class Page;

class PotionButton {
public:
    explicit PotionButton(Page& page);

    void Open(CPlayer& player);
    void SetShowBuyHP(bool on);
    // With the boxes of its price.
    bool Covers(POINTF point) const;

    void TouchAddHPBt(bool isTouch);
    void SetRenderAddHp(int hp, int mp);

    void Update(const CPlayer& player);
    void Draw(const CPlayer& player, bool isHeld);

private:
    // "money", "gold" or the key of goods.
    struct tagAddHpNeed {
        unsigned imageSet;
        unsigned icon;
        std::string key;
        int count;
    };
    struct RisingText {
        int hp;
        int mp;
        float seconds = 0;
        float rise = 0;
        unsigned alpha = 255;
    };

    bool isInUse() const { return m_bAddHPEnabled && m_nRecoverLimit != 0; }
    // Null when his VIP level has no prices.
    const tagAddHpNeed* needOf(const CPlayer& player, int taken) const;
    void noteRequest();

    void drawButton(bool isHeld) const;
    void drawPrice(const CPlayer& player) const;
    void drawAround(SeqAnim& anim) const;
    void drawRisingText();
    void RenderBuyHpGuide(int textId) const;

    ga::ui::Control& m_button;
    ga::ui::Control& m_countBox;
    ga::ui::Control& m_costBox;
    std::array<std::vector<tagAddHpNeed>, 21> m_vecAddHpNeed;  // by VIP level, then by recoveries taken

    bool m_bAddHPEnabled = false;
    int m_nRecoverLimit = 1;
    int m_taken = 0;
    int m_potions = 0;
    std::optional<AnswersDue> m_answer;  // to the last request
    std::optional<unsigned> m_coolsSince;

    std::optional<RisingText> m_risingText;
    bool m_bAddHPReadyAnim = false;
    SeqAnim m_ready{33};
    SeqAnim m_urge{45};
};
