// Who has felled the most in the event of the thousand kills, with the first of them as a model.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/row_list.h"

class CThousandKillPage : public Page {
public:
    struct tagThousandKillRankPlayer {
        std::string name;
        unsigned id = 0;
        int level = 0;
        int occupation = 0;
        int occupationLevel = 0;
        int score = 0;
        unsigned tieBreak = 0;  // of equal scores the lowest comes first
    };
    struct tagThousandKillRankList {
        int firstFigure = 0;  // the player's own
        int secondFigure = 0;
        std::vector<tagThousandKillRankPlayer> killers;
    };

    CThousandKillPage();
    ~CThousandKillPage() override;

    void SetRankListData(tagThousandKillRankList ranks);
    // The first of them, for whom Open asks.
    void SetCurTopPlayer(std::unique_ptr<CPlayer> player);
    using Page::Open;
    void Open() override;
    void Close() override;

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    static void view(const tagThousandKillRankPlayer& killer);
    void drawTop();
    void drawOwn();
    void drawKiller(const tagThousandKillRankPlayer& killer, const ListCell& row);

    int m_firstFigure = 0;  // the player's own
    int m_secondFigure = 0;
    std::string m_time;
    std::unique_ptr<CPlayer> m_top;
    float m_yaw = 0;
    RolePose m_pose;
    PagePicture m_ground{*this, "interfacetexture/bj_5.png"};  // behind him
    RowList<tagThousandKillRankPlayer> m_list{*this};
    GoodsRow m_firstReward{*this};
};
