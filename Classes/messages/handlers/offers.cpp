// Offers of a few days.
#include "Classes/net/records/offers.h"

#include "Classes/data/data_tables.h"
#include "Classes/kit/wanted.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/quests.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/tasks/fivegodofwealthpage.h"
#include "Classes/screens/tasks/growupplanpage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"

namespace {

void refreshPlan()
{
    CallPage(&CGrowUpPlanPage::UpdateGrowupStatus);
}

std::vector<Goods> rewardsOf(int task)
{
    std::vector<Goods> rewards = ParseGoods(TaskRow{task}.text("REWARDGOODS"));
    for (Goods& goods : rewards)
        goods.flag = GetGoodsTable() && GetGoodsTable()->cellToInt32(goods.key, "previewtype") == 1;
    return rewards;
}

void HandleChargeBoxUpdate(const Cmd::tagChargeBox& box, CPlayer& player)
{
    *player.GetChargeBoxInfo() = {.boxId = box.id,
                                  .status = box.state,
                                  .openCost = box.price,
                                  .reward = box.amount,
                                  .dueTime = box.endTime};
    CallPage(&CFiveGodOfWealthPage::FreshData);
}

// The plan for growing up

void HandleGrowUpBuy(const Cmd::tagBuyGrowUpPlan& answer)
{
    constexpr int kDone = 160083;  // the refusals follow
    if (answer.result == 1) {
        TNotify(kDone);
        refreshPlan();
    } else if (answer.result >= -4 && answer.result <= -1) {
        TNotify(kDone - answer.result);
    }
}

void HandleGrowUpGet(const Cmd::tagTakeGrowUpStep& answer)
{
    enum Text { kRefused = 160088, kDone = 160089, kRefusedToo = 160090 };
    switch (answer.result) {
        case 1:
            refreshPlan();
            return TNotify(kDone);
        case -1:
            return TNotify(kRefused);
        case -2:
            return TNotify(kRefusedToo);
    }
}

// The first seven days

void HandleSevenDaysGiftData(const Cmd::tagSevenDaysGifts& list, const RecordReader& msg,
                             CSevenDaysGiftPage& page)
{
    const zConfigTable* table = GetSevenDaysGiftTable();
    if (!table)
        return;
    std::vector<CSevenDaysGiftPage::tagTask> tasks;
    for (const auto& entry : msg.entries<Cmd::tagSevenDaysGifts::Entry>(sizeof list, list.count)) {
        const int task = table->cellToInt32(int{entry.row}, "taskid");
        tasks.push_back({.row = entry.row,
                         .day = entry.day,
                         .kind = entry.kind,
                         .task = task,
                         .state = entry.state,
                         .text = table->cellToInt32(int{entry.row}, "explainid"),
                         .progress = entry.progress,
                         .goal = entry.goal,
                         .rewards = rewardsOf(task)});
    }
    page.SetAllTasks(std::move(tasks));
    // A late one doesn't cover a fight.
    if (GetGameState() == E_MAINLOOP && IsStillWanted(page))
        page.Open();
}

void HandleSevenDaysGiftGetRewards(const Cmd::tagBuySevenDaysGoods& answer)
{
    enum Text { kDone = 100084, kFailed = 192006 };
    if (answer.result == Cmd::tagBuySevenDaysGoods::kFailed)
        TNotify(kFailed);
    if (answer.result != Cmd::tagBuySevenDaysGoods::kBought)
        return;
    TNotify(kDone);
    CallPage(&CSevenDaysGiftPage::SetCurSaleGoodsState, static_cast<int>(answer.row),
             CSevenDaysGiftPage::kBought);
}

void HandleRefreshSevenDayTask(const Cmd::tagSevenDaysTasks& list, const RecordReader& msg, CPlayer& player)
{
    for (const auto& entry : msg.entries<Cmd::tagTaskEntry>(sizeof list, list.count))
        player.m_tasks.sevenDay[entry.id] = {.id = entry.id,
                                             .progress = entry.progress,
                                             .state = entry.state,
                                             .star = entry.star,
                                             .maxProgress = entry.maxProgress};
}

}  // namespace

void addOfferMessages(MessageTables& tables)
{
    tables.on(HandleChargeBoxUpdate, "");
    tables.on(HandleGrowUpBuy, "");
    tables.on(HandleGrowUpGet, "");
    tables.on(HandleSevenDaysGiftData, "");
    tables.on(HandleSevenDaysGiftGetRewards, "");
    tables.on(HandleRefreshSevenDayTask, "");
}
