// The counter of a shop: its goods in a list, what the chosen ones are, how many he wants, and a button that
// asks whether he really does.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/shop/count_stepper.h"

class CounterShop : public Page {
public:
    // What lies on it.
    struct Ware {
        Ware() = default;
        // With what the goods table says of it.
        explicit Ware(std::string key);

        std::string key;
        GoodsInfo goods;
        int levelLimit = 0;
        int occupation = 0;
        int description = 0;
        int most = 0;          // that one can buy at once
        int least = 0;         // pieces that are offered at first
        int price = 0;         // of one piece
        std::string paidWith;  // "gold", "money", or goods
        unsigned coinImageSet = 0;
        unsigned coinIcon = 0;
        int index = 0;  // its number on the server
    };

    void Close() override;
    const RowList<Ware>& GetWares() const { return m_wares; }

protected:
    struct Style {
        unsigned title;
        Framed frame;
        unsigned nameColour;  // of a quality that nobody knows
        int anyOccupation;
    };

    // First thing in Build.
    void Furnish(const Style& style);
    // The first one is chosen.
    void Fill(std::vector<Ware> wares);
    // Without choosing any.
    void FillBroken(std::vector<Ware> wares);
    void ChooseNone();
    unsigned NameColourOf(const GoodsInfo& goods) const;

    virtual void Describe(const Ware& ware) = 0;
    virtual void DrawPrice(const Ware& ware, const RECTF& place) = 0;
    virtual void Buy(const Ware& ware, int count) = 0;
    void DrawOver() override;

private:
    void DrawUnder() override;

    void choose(int row);
    void tell(const Ware& ware, int least);
    void drawPlace(const ListCell& row);

    Style m_style = {};
    int m_chosen = -1;
    RowList<Ware> m_wares{*this};
    CountStepper m_count{*this};
};
