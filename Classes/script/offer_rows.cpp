// The lucky draws, and offers that cost gold or come with a purchase.
#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/wanted.h"
#include "Classes/net/records/offers.h"
#include "Classes/screens/tasks/chargesuccesspage.h"
#include "Classes/screens/tasks/fivegodofwealthpage.h"
#include "Classes/screens/tasks/growupplanpage.h"
#include "Classes/screens/tasks/korvanlevelgiftbagpage.h"
#include "Classes/screens/tasks/libaoopenpage.h"
#include "Classes/screens/tasks/luckydrawpage.h"
#include "Classes/screens/tasks/rewardpage2.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"

// Declaring the class is enough here, because it serves only as a type argument for Want.
class CSevenDaysGiftPage;

using namespace lua;

namespace {

// A plain function gives the row a bool that can default to false.
void openLuckyDraw(bool isFromHelp)
{
    OpenPage<CLuckyDrawPage>(isFromHelp);
}

// What a draw has brought: {"goodsarray": [{"goodsname": "dew", "goodsnum": 2}]}.
void GetLuckDrawGoods(const char* text)
{
    constexpr int kSound = 55;
    // Without a reward page or any entries, the function ends before it changes anything.
    const Json list = Json::parse(text)["goodsarray"];
    CRewardPage2* page = GetPage<CRewardPage2>();
    if (!page || list.size() == 0)
        return;
    CallPage(&CLiBaoOpenPage::ClearGoodsData);
    for (const Json& entry : list.items()) {
        const Json key = entry["goodsname"], count = entry["goodsnum"];
        // An entry that lacks its name or count ends the whole call: goods already added stay on
        // the page, and no sound is played.
        if (!key || !count)
            return;
        page->SetGoodsData(Goods(key.text(), count.number()));
    }
    // The goods are filled in either way; the sound belongs to the lucky draw page and is heard
    // only while that is open.
    if (IsPageOpen<CLuckyDrawPage>())
        PlayUiSoundEffect(kSound);
}

void openFiveGods()
{
    CFiveGodOfWealthPage* page = GetPage<CFiveGodOfWealthPage>();
    // InitData can refuse, in which case the page stays closed.
    if (page && page->InitData())
        page->Open();
}

bool showsFiveGods()
{
    CPlayer* player = GetMainPlayer();
    // A copy, so that a default record can stand in when there is no player and one test covers
    // both cases.
    const ChargeBoxInfo box = player ? *player->GetChargeBoxInfo() : ChargeBoxInfo();
    // Shown for states 1 to 3 up to and including the due time: a box due at 1000 still shows at
    // 1000 and no longer at 1001.
    return box.status >= 1 && box.status <= 3 &&
           static_cast<unsigned>(box.dueTime) >= GetServerClock().calendar();
}

// The answer opens the page.
void askForSevenDays()
{
    // Noted before the request goes out, so that the answer finds the page wanted.
    Want<CSevenDaysGiftPage>();
    Cmd::tagSevenDaysGifts request;
    SendMsgToServer(Repeatable(request));
}

// One finished task is enough, and the search stops there. Without a player or tasks the answer is
// false.
bool hasFinishedSevenDaysTask()
{
    const CPlayer* player = GetMainPlayer();
    return player && std::ranges::any_of(player->m_tasks.sevenDay, [](const auto& held) {
               return held.second.state == taskItem::kFinished;
           });
}

void thankForCharge(const char* text, int level, int experience, int amount)
{
    CChargeSuccessPage* page = GetPage<CChargeSuccessPage>();
    // Only a page that accepted its data is handed to the manager, which takes charge of showing
    // it as a pop dialog.
    if (page && page->InitData(text, level, experience, amount))
        GameManager::GetInstance()->AddPopDialog(page);
}

// Rows with openPage name just a class. OpenFiveGodOfWealthPage and OpenSevenDaysGiftPage go
// through the functions above instead, so a script can't count on the page being open when the
// call returns.
constexpr Row kGlobals[] = {
    {"OpenLuckyDrawPage", call<openLuckyDraw>, {false}},
    {"OnTouchLuckyDrawPageBt", onPage<&CLuckyDrawPage::OnTouchBt>},
    {"PrayReward", call<PrayReward>},
    {"GetLuckDrawGoods", call<GetLuckDrawGoods>},

    {"OpenGrowUpPlanPage", openPage<CGrowUpPlanPage>},
    {"IsGrowUpPlanOpen", onPage<&CGrowUpPlanPage::IsActivityOpen>},
    {"GetIsHaveGrowUpPlanActivityCanGet", onPage<&CGrowUpPlanPage::GetIsHaveOneCanGet>},
    {"OpenKorvanLevelGiftBagPage", openPage<CKorvanLevelGiftBagPage>},
    {"IsHaveLevelGiftCanBuy", onPage<&CKorvanLevelGiftBagPage::IsHaveLvGigtCanBuy>},
    {"OpenFiveGodOfWealthPage", call<openFiveGods>},
    {"CheckShowFiveGodIcon", call<showsFiveGods>},
    {"OpenSevenDaysGiftPage", call<askForSevenDays>},
    {"IsHasSevenDayTaskFinished", call<hasFinishedSevenDaysTask>},
    {"InitChargeSuccessData", call<thankForCharge>},
};

}  // namespace

void bindOffers(Package& package)
{
    package.addGlobals(kGlobals);
}
