// What the members of a union can do together, a card each. The last one leads to the battle of the unions.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/screens/social/unions/activity_entry.h"

class CMyUnionActivitiesPage : public FullPage {
public:
    // Both hold until the page closes.
    void SetBattleIsOpen(bool isOpen) { m_isBattleOpen = isOpen; }
    void SetLastBattle(std::string first, std::string second);

    using FullPage::Open;
    // For members of a full union.
    void Open() override;
    void Close() override;

private:
    struct SOCIATYEXERCISE : UnionActivity {
        explicit SOCIATYEXERCISE(Page& page) : picture(page) {}

        int id = 0;
        int description = 0;
        int name = 0;
        std::string go;      // the caption of the button that leads there
        std::string script;  // what that calls, in place of entering the map
        bool needsNetwork = false;
        std::vector<Goods> rewards;
        PagePicture picture;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void readActivities();
    void select(int index);
    void go();
    const SOCIATYEXERCISE* chosen() const;
    bool isBattle(int index) const { return index + 1 == std::ssize(m_activities); }
    void drawActivity(SOCIATYEXERCISE& activity, const ListCell& row);
    void drawArrows();

    RowList<SOCIATYEXERCISE> m_activities{*this};
    int m_selected = 0;
    bool m_isBattleOpen = false;
    std::string m_lastBattle[2];

    ScrollText m_description{*this};
    GoodsRow m_rewards{*this};
    SelectionFlash m_flash;
    SeqAnim m_back{41};
    SeqAnim m_on{42};
    SeqAnim m_glow{16};
};
