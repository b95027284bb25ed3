// The salary's other views: its rules, what the player has exchanged, what there is to exchange, and the
// tasks that bring more.
#pragma once

#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/tasks/salary.h"

// Scripts know the numbers.
enum class SalaryExchangeStyle { Rules = 1, Records, Exchange, Tasks };

class CSalaryExchangePage : public Page {
public:
    using Page::Open;
    // It opens in a view only.
    void Open() override {}
    // Closing it opens the parent again, or without one the tasks.
    void Open(SalaryExchangeStyle view, ga::ui::Dialog* parent);
    // The server has told of other exchanges or tasks.
    void Refill();

    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;

private:
    struct Record {
        std::string date;
        std::string commodity;
        int state;
    };
    struct Task {
        int id;
        int state;
        int name;  // texts
        int goal;
        std::string progress;
    };

    void Build() override;
    void DrawGround() override;

    void setView(SalaryExchangeStyle view, ga::ui::Dialog* parent);
    void goBack();

    // These take rows of their tables.
    void exchange(int id);
    void claim(int taskId);
    // Whose button is there.
    const Task* taskAt(POINTF point) const;

    void drawTitle();
    void drawRecords();
    void drawCommodities();
    void drawFigures();
    void drawTasks();

    SalaryExchangeStyle m_view = SalaryExchangeStyle::Rules;
    ga::ui::Dialog* m_parent = nullptr;
    RowList<Record> m_records{*this};
    RowList<Commodity> m_commodities{*this};
    RowList<Task> m_tasks{*this};
    int m_pressedTask = 0;
    std::string m_bonus;  // that all tasks bring for a while
    SeqAnim m_shine{16};
};

void OpenSalaryExchangePage(SalaryExchangeStyle view, ga::ui::Dialog* parent);
