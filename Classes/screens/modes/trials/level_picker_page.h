// A mode that has levels: a card each to choose from, what the chosen one brings and costs, and the button
// that leads there.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/modes/mode_levels.h"

class LevelPickerPage : public FullPage {
public:
    using Page::Open;
    void Open() override;

protected:
    // What differs in their layouts.
    struct Look {
        unsigned lock;  // controls of the first card
        unsigned name;
        unsigned badge;
        unsigned badgeIcon;  // of image set 11
        float nameScale;
        unsigned power;          // the first digit's control
        unsigned purseIcon;      // of image set 16
        unsigned cardFrame = 0;  // a control; 0 for cards without one
    };
    explicit LevelPickerPage(const Look& look) : m_look(look) {}

    // First thing in Build.
    void arrange(unsigned title, unsigned titleText);
    // Those of the mode, in their order.
    virtual std::vector<ModeLevel> listLevels() const = 0;
    // In the line of its control.
    virtual void drawCost(const ModeLevel& level, const RECTF& line) = 0;
    void Update() override;
    void DrawOver() override;
    void OnHidden() override;

    // Null without levels.
    const ModeLevel* getChosen() const;
    int getChosenPlace() const { return m_chosen; }
    void choose(int place);

    struct Card {
        ModeLevel level;
        PagePicture picture;
    };
    RowList<Card> m_cards{*this};

private:
    void fill();
    void drawCard(Card& card, const ListCell& cell);

    const Look m_look;
    int m_chosen = 0;
    RowList<Goods> m_goods{*this};
    SelectionFlash m_flash;
};
