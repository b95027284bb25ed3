// What a player's equipment earns as a whole: on a tab a kind, the tier that he has reached and the next one.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/kit/tab_row.h"
#include "Classes/world/rules/gear/set_bonuses.h"

class CEquipSetAttributePage : public Page {
public:
    using Dialog::Open;
    // He may be another one than the main player. The type is a SetBonuses::Kind.
    void Open(const CPlayer* player, int type);

private:
    struct Gain {
        std::string name;
        std::string value;
    };
    struct TierText {
        std::string header;
        std::string condition;
        std::vector<Gain> gains;
    };
    struct KindText {
        TierText current;
        TierText next;
    };

    void Build() override;
    void DrawOver() override;

    void Init(const CPlayer& player);
    static KindText describeLevels(SetBonuses::Kind kind, const CPlayer& player);
    static KindText describeCounts(SetBonuses::Kind kind, const CPlayer& player);
    static std::vector<Gain> InitAddProText(const SetTier& tier);
    void drawTier(const TierText& tier, unsigned first);

    std::map<int, KindText> m_texts;  // by kind
    int m_type = 0;                   // it can differ from the chosen tab until the player chooses one
    TabRow m_tabs{*this};
};
