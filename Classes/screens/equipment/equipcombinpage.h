// Composes a piece of equipment by a blueprint.
#pragma once

#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"

class CEquipCombinPage : public Page {
public:
    // By a blueprint; false for what is none.
    bool SetEquipCombin(const std::string& uuid);
    // A piece has arrived. It shows the one that it has asked for.
    void SetCompundQuip(const std::string& uuid);
    using Page::Open;
    void Open() override;
    // By this blueprint, if it is one.
    void Open(const std::string& uuid);
    void Close() override;

private:
    enum class State { Offered, Awaited, Composed };
    struct Material : Goods {
        int owned = 0;
        const char* story = "";
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    void tell(int level, int attack, int defence);
    void compose();

    std::string m_blueprint;
    GoodsInfo m_product;
    bool m_canCompose = false;
    State m_state = State::Offered;
    RowList<Material> m_materials{*this};
};
