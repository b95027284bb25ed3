// The gifts for a first recharge, a larger one and the fifth VIP level, a tab each. The server grants them.
#pragma once

#include <array>
#include <memory>

#include "Classes/screens/shop/gift_page.h"
#include "Classes/screens/shop/gift_preview.h"
#include "ga/model/model_to_ui.h"
#include "ga/ui/effect.h"

class CEffect;
class CSpirit;

class CNewShouChongPage : public Page {
public:
    static constexpr int kTiers = 3;

    CNewShouChongPage();
    ~CNewShouChongPage() override;

    // False without a player or the tables.
    bool InitData(int tier);
    void Open() override;
    void Close() override;
    // Where a goods of the gift is shown; empty for others.
    RECTF GetRectfByOriname(const char* key);
    int GetTier() const { return m_tier; }
    bool IsReached() const { return m_isReached; }

private:
    struct AddInfo {
        int label;
        int value;
    };
    // What a gift adds, seen alone or on the player.
    struct Gain {
        int power = 0;
        std::vector<AddInfo> lines;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void turnTo(int tier);
    void recharge();
    void readGoods(std::string_view list);
    void makeSprites();
    void makeStage();
    RECTF cellOf(size_t index);

    void drawSprites();
    void drawWing();
    void drawTabs();
    void drawCaption();
    void drawGoods();
    void drawPower(const Gain& gain);
    void drawLines(const std::vector<AddInfo>& lines, unsigned label, unsigned value, const TextStyle& style,
                   const TextStyle& valueStyle);
    void drawRecharge();

    int m_tier = 0;
    bool m_isReached = false;
    std::vector<Goods> m_goods;
    std::string m_weaponName;
    std::array<Gain, 2> m_gains;  // alone, and on him
    std::vector<AddInfo> m_titleLines;

    GiftPreview m_preview;
    std::array<std::unique_ptr<CSpirit>, 2> m_sprites;
    std::unique_ptr<CEffect> m_stage;  // of the sprites
    ga::ui::Effect m_sparks;
    ga::ui::Effect m_groundSparks;
    std::vector<ga::model::RenderModelToUI> m_glows;  // a place for each goods
    SeqAnim m_light{16};
};
