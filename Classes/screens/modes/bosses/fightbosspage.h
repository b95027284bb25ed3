// The bosses that can be fought beside the stages: the elite ones, those that the player summons, and the one
// that the whole world fights.
#pragma once

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/modes/game_modes.h"

class CFightBossPage : public FullPage {
public:
    // Above 0 for those that are open now. False without the table.
    bool InitData(int world, int summoned, int elite);
    using Page::Open;
    void Open() override;

private:
    struct Row {
        BossMode mode;
        bool isOpen;
        PagePicture picture;
    };

    void Build() override;
    void DrawGround() override;

    void drawRow(Row& row, const ListCell& cell);
    void drawArrows();

    RowList<Row> m_list{*this};
    SeqAnim m_glow{16};
    SeqAnim m_backArrow{41};
    SeqAnim m_onArrow{42};
};

// For scripts: fills and opens it.
void InitFightBossData(int world, int summoned, int elite);
