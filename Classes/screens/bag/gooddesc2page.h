// Describes goods of the bag other than equipment, with what can be done with them.
#pragma once

#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/goods_text.h"
#include "Classes/screens/bag/action_column.h"

// Where a description is opened from.
enum GOODDESCPAGETYPE : int {
    GOODDESCPAGETYPE_BAG = 0,
    GOODDESCPAGETYPE_WORN = 1,
    GOODDESCPAGETYPE_READ = 4
};

class CGoodDesc2Page : public FullPage {
public:
    // Equipment is described on its own page.
    void ShowGoodDesc(const std::string& uuid, int type);

    const std::string& GetCurSeeGoodsUUID() const { return m_uuid; }

    // Presses a button that is shown.
    void TouchFunctionBt(int function);
    unsigned GetFunctionControlIndex(int function) const
    {
        return m_actions.GetFunctionControlIndex(function);
    }

    // The answers of the dialog that asks how many.
    void UseMyNumGoods(unsigned count);
    void UseMyNumSpecialPLHeChengGoods(unsigned count);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    // Null when he no longer has them.
    const CGoods* goods() const;
    void describe(const CGoods& goods);
    void chooseActions(const CGoods& goods);
    void addCombining(const CGoods& goods, std::vector<ActionButton>& buttons);

    void act(int function);
    void use(const CGoods& goods);
    void askHowManyToUse(const CGoods& goods);
    void exchange(const CGoods& goods);
    void combine(const CGoods& goods, bool several);
    void combineNow(unsigned times);

    std::string m_uuid;
    int m_type = GOODDESCPAGETYPE_BAG;
    Goods m_goods;
    DescLines m_header;
    DescView m_text{*this};
    ActionColumn m_actions{*this};

    // Of combining once.
    unsigned m_comboMoney = 0;
    unsigned m_comboGold = 0;
};
