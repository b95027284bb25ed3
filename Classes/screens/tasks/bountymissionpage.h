// The board of bounties. The server offers some tasks, each with its stars; the player takes one at a time.
#pragma once

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/kinetic_list.h"

struct taskItem;

class CBountyMissionPage : public FullPage {
public:
    void Open() override { Open(false); }
    // It can first ask one who is in a team whether to leave that.
    void Open(bool asksTeam) override;
    void Close() override;
    void ForgetRole() override { m_isGuided = false; }

    // The server has changed the tasks.
    void RefurbishButtonType();
    // For guides: where a task is, which is chosen when the page opens next with a guide. Empty for a task
    // that isn't offered.
    RECTF GetTaskShowRect(int task);
    void SetGuide(bool on) { m_isGuided = on; }

private:
    // How many he can still take today.
    struct Quota {
        int left = 0;  // by his VIP level
        int paid = 0;  // of the free ones and those that he has bought
        int free = 0;
    };
    static Quota getQuota();

    void Build() override;
    void Update() override;
    void DrawOver() override;

    void init();
    void choose(int place);
    void showDescription();
    void ButtonShowState();
    void playChange(int state);

    void drawTask(const taskItem& task, const ListCell& row);
    void drawEmptyPlace(const ListCell& row);

    void refreshTasks();
    void accept();
    void giveUp();
    void goToTask();

    KineticList m_list{*this};
    GoodsRow m_rewards{*this};
    int m_selected = 0;   // place of a task
    int m_lastState = 0;  // that was seen of it
    bool m_isGuided = false;
    int m_guidedTask = -1;
    int m_left = 0;  // of today's tasks
    ga::ui::Effect m_burst;
    POINTF m_burstAt;
};
