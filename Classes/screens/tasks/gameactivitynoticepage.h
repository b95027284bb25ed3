// The server's notices: texts, goods, and buttons that run a function of the player's script.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/screens/tasks/announcement_page.h"
#include "Classes/world/rules/tasks/activity_feed.h"

class CGameActivityNotice : public AnnouncementPage {
public:
    using Page::Open;
    // Also tells the server, whose answer calls RealOpen.
    void Open() override;
    // Shows the board, or the list of activities while there is no notice.
    void RealOpen();
    void ForgetRole() override { Clear(); }

    // Reads the notices anew.
    void loadfile();
    bool GetIsHaveNewNotice() const;
    void DataToEliminate(int id);
    void Clear();

private:
    struct Row {
        GameNotice notice;
        bool isNew;
    };
    // Part of the chosen notice, below those before it.
    struct Block {
        GameNotice::Part::Kind kind;
        std::vector<std::string> lines;
        std::vector<GameNotice::Entry> entries;
        float top;  // its upper edge
        float height;
    };

    void Build() override;
    void DrawOver() override;

    void choose(int index);
    void drawList();
    float middleOfColumn();
    void drawGoods(const Block& block);
    void drawButton(const Block& block);

    RowList<Row> m_list{*this};
    Scroller m_content{*this};
    std::vector<Block> m_blocks;
};
