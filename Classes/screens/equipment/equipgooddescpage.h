// Describes a piece of equipment, with what can be done with it: one of the bag beside the worn one that it
// would replace, a worn one beside those that should replace it.
#pragma once

#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/screens/bag/action_column.h"
#include "Classes/screens/equipment/equip_panel.h"
#include "Classes/screens/equipment/equip_recommendations.h"

class CEquipGoodDescPage : public FullPage {
public:
    using Dialog::Open;
    void Open(const std::string& uuid, int type);

    // Presses a button that is shown. Scripts can't wear or decompose.
    void TouchFunctionBt(int function);
    unsigned GetFunctionControlIndex(int function) const
    {
        return m_actions.GetFunctionControlIndex(function);
    }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void SetControlShow(bool second, bool recommendations);
    void chooseActions(const CGoods& piece);
    void act(int function);

    int m_type = 0;
    std::string m_uuid;  // of the piece that the buttons are for
    EquipPanel m_left{*this};
    EquipPanel m_right{*this};
    EquipRecommendations m_recommendations{*this};
    ActionColumn m_actions{*this};
};
