// The column of buttons beside the description of goods.
//
//     ActionColumn m_actions{*this};
//     m_actions.Place(COLUMN, {...});  // in Build
//     m_actions.Set({{BUTTONFUNCTIONTYPE_SELL, GetStringByID(kSell)}, ...});
//     m_actions.Draw([this](int function) { act(function); });
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"

// Scripts know the numbers.
enum BUTTONFUNCTIONTYPE : int {
    BUTTONFUNCTIONTYPE_TAKEUP = 1,
    BUTTONFUNCTIONTYPE_TAKEDOWN = 2,
    BUTTONFUNCTIONTYPE_SELL = 3,
    BUTTONFUNCTIONTYPE_USE = 4,
    BUTTONFUNCTIONTYPE_ALLUSE = 5,
    BUTTONFUNCTIONTYPE_UPSTAR = 6,
    BUTTONFUNCTIONTYPE_QIANGHUA = 7,
    BUTTONFUNCTIONTYPE_HECHENG = 8,
    BUTTONFUNCTIONTYPE_INLAY = 9,
    BUTTONFUNCTIONTYPE_XILIAN = 11,
    BUTTONFUNCTIONTYPE_FENJIE = 12,
    BUTTONFUNCTIONTYPE_SPHECHENG = 14,
    BUTTONFUNCTIONTYPE_SPPLHECHENG = 15,
    BUTTONFUNCTIONTYPE_DUIHUAN = 16,
    BUTTONFUNCTIONTYPE_SPHECHENG_UNABLE = 17,
};

struct ActionButton {
    BUTTONFUNCTIONTYPE function;
    std::string label;
    unsigned back = 109;  // an icon of image set 0
    int coin = -1;        // another, behind the label
    bool isOff = false;
    bool isShown = true;  // else it leaves its place empty
};

struct ActionLook {
    float shrink = 0;  // lower than its icon is
    int sound = kNoSound;
    TextStyle text = {.colour = kGoldText};
};

class ActionColumn {
public:
    explicit ActionColumn(Page& page) : m_page(page) {}

    // The control's lower left corner is that of the first button; the others stand above it.
    void Place(unsigned column, const ActionLook& look);
    // They stand in the order of their functions. The layout's controls from 5000 on mark them for guides.
    void Set(std::vector<ActionButton> buttons);
    void Clear() { m_buttons.clear(); }
    void ShowButton(int function, bool show);

    bool Has(int function) const { return GetFunctionControlIndex(function) != 0; }
    // The control that marks a button; 0 for one that isn't shown.
    unsigned GetFunctionControlIndex(int function) const;

    template <class Act>
    void Draw(Act act)
    {
        for (size_t i = 0; i < m_buttons.size(); ++i) {
            if (!m_buttons[i].isShown)
                continue;
            const int function = m_buttons[i].function;
            const bool isHeld = !m_buttons[i].isOff && m_page.Touchable(
                                                           placeOf(i), [act, function] { act(function); },
                                                           Fires::OnLift, m_look.sound);
            draw(i, isHeld);
        }
    }

private:
    static constexpr unsigned kFirstMark = 5000;

    RECTF placeOf(size_t index) const;
    void draw(size_t index, bool isHeld) const;

    Page& m_page;
    unsigned m_column = 0;
    ActionLook m_look;
    std::vector<ActionButton> m_buttons;
};
