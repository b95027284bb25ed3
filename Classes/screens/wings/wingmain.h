// The horcrux amid the wings that it has brought, six to a page, and what it gives.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/screens/wings/table_model.h"
#include "Classes/world/player/player_records.h"
#include "ga/ui/effect.h"

class CWingMain : public Page {
public:
    void Open() override;

private:
    static constexpr int kSlots = 6;

    struct Wing {
        int id;
        const char* name;
        const char* unlock;  // what brings it
        TableModel model = {};
    };
    struct Attribute {
        int label;
        std::string value;
        std::string gain;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void UpdateHorcruxInfo();
    void turnTo(int page);

    void drawSlots();
    void drawHorcrux();
    void drawAttributes();
    RECTF pageButton(int page);
    void drawPages();

    std::vector<Wing> m_wings;
    int m_pages = 0;
    int m_page = 0;
    std::optional<unsigned> m_turnedAt;

    std::optional<tagPlayerWing> m_horcrux;  // as it was described
    TableModel m_model;
    ga::model::tagAnimInfo m_aura;
    int m_name = 0;
    int m_topLevel = 0;
    int m_experience = 0;  // that fills the level
    bool m_showsNext = false;
    RowList<Attribute> m_attributes{*this};

    ga::ui::Effect m_smoke;
    std::array<SeqAnim, kSlots> m_turns;
    SeqAnim m_goMark{40};
    RedDot m_ready;
};
