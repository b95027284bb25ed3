// The horcrux: materials and money raise its level, and a breakthrough ends each of its steps.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/wings/table_model.h"
#include "Classes/world/rules/gear/horcrux.h"

class CWingUpdate : public FullPage {
public:
    void Open() override;
    void Close() override;
    void ForgetRole() override { m_hasOffer = false; }

    // The server has told how far the horcrux is.
    void Reset();
    // An upgrade has succeeded.
    void PlayEffect();
    // Of one place to get a material, counted from 1 and not scrolled; "" for the material that is shown. All
    // 0 for none.
    RECTF GetRectfGoodsFromByPos(int position, const std::string& material);

private:
    static constexpr int kMaterials = 4;

    struct Source {
        std::string name;
        int kind;
        int map;
        int scene;
        unsigned icon;
        std::string guide;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void ReadWingUpdateGoodsFrom();
    void CreateHurcruxMeterial();
    void describe();
    void FreshPageShow();
    void showSources(int material);
    float sourcePitch();
    void goTo(Source source);

    void upgrade();
    void changeCount(int material, int by);

    void DrawNewLeft();
    void drawAttributes();
    void DrawLeft();
    void drawMaterials();
    void drawCost();
    void drawSources();

    HorcruxRow m_row{0};
    bool m_isBreakthrough = false;
    int m_experience = 0;  // that fills the level
    HorcruxRow::Price m_price;
    int m_neededLevel = 0;              // for an ordinary upgrade
    std::optional<int> m_upgradesLeft;  // of today, where there is a limit
    std::array<int, kMaterials> m_offered = {};
    bool m_hasOffer = false;  // it stays until the horcrux has changed
    bool m_showsNext = false;

    struct Attribute {
        int label;
        std::string value;
        std::string gain;
        bool isLocked;
    };
    RowList<Attribute> m_attributes{*this};

    std::map<std::string, std::vector<Source>, std::less<>> m_sources;  // by material
    std::string m_sourcesOf;                                            // "" while the materials are shown
    RowList<Source> m_sourceList{*this};

    TableModel m_model;
    ga::model::tagAnimInfo m_aura;
    ga::model::tagAnimInfo m_glow;
    unsigned m_glowsSince = 0;
    bool m_isGlowing = false;
    SecondTicker m_ticker;
    SeqAnim m_breakthroughMark{16};
    SeqAnim m_shortageMark{47};
    SeqAnim m_goMark{40};
};
