// The first seven days of a new player: each has three kinds of tasks, and goods at a special price.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/kit/purse_bar.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"

class CSevenDaysGiftPage : public Page {
public:
    static constexpr int kDays = 7;
    static constexpr int kSale = 4;  // of the kinds; those before it are tasks

    // Of a task or a sale.
    enum State { kRunning = 1, kFinished = 2, kBought = 4, kClosed = 7, kClosedToo = 8 };

    struct tagTask {
        int row = 0;  // of the table of these days
        int day = 0;  // from 1 on
        int kind = 0;
        int task = 0;
        int state = 0;
        int text = 0;
        int progress = 0;
        int goal = 0;
        std::vector<Goods> rewards = {};  // flagged when one can look into them
    };

    // What the server has sent, in its order. It opens the page with that.
    void SetAllTasks(std::vector<tagTask> tasks);
    using Page::Open;
    void Open() override;
    void Close() override;
    // What he has seen, and where he went.
    void ForgetRole() override;

    void SetTaskState(int task, int progress, int state);
    void SetCurSaleGoodsState(int row, int state);
    // The one that the player went to last, 0 for none.
    int GetCurTask() const { return m_currentTask; }

private:
    // Goods at a special price.
    struct tagSaleGoods {
        Goods goods = {};
        bool isForGold = false;
        int price = 0;  // before
        int costPrice = 0;
        int state = 0;
        int row = 0;
    };

    void Build() override;
    void DrawGround() override;

    void choose(int day, int kind);
    // Lists what belongs to the chosen day and kind.
    void refresh();
    static tagSaleGoods readSale(const tagTask& entry);
    bool wantsAttention(const tagTask& task) const;
    void goToTask(int task);
    void buySale();

    void drawTask(const tagTask& task, const ListCell& row);
    void drawTaskButton(const tagTask& task, const RECTF& rect);
    void drawSale();
    void drawSaleButton(const RECTF& rect);
    void drawMarks();

    std::vector<tagTask> m_tasks;
    int m_day = 1;
    std::optional<tagSaleGoods> m_sale;
    std::array<bool, kDays> m_isSaleSeen = {};
    int m_currentTask = 0;

    RowList<tagTask> m_list{*this};
    TabRow m_kinds{*this};
    PurseBar m_purse{*this};
    PagePicture m_picture{*this, "interfacetexture/chengzhangzhushou03.png"};  // beside a sale
    SeqAnim m_light{16};
    std::array<RedDot, kDays> m_dayMarks;
    std::array<RedDot, kSale> m_kindMarks;
};
