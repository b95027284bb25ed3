// Gift bags, signing in, achievements, and the opening of gifts.
#include "Classes/kit/questions.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/tasks/achievementguidepage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/screens/tasks/libaoopenpage.h"
#include "Classes/screens/tasks/signinrewardpage.h"
#include "Classes/screens/tasks/signnotifypage.h"
#include "Classes/script/page_binding.h"

using namespace lua;

namespace {

using Gifts = CGiftBagListPage;
using Dialog = ga::ui::Dialog;

// A refresh matters only to a page on show, so with the page closed the call does nothing.
void freshGift(int row)
{
    if (IsPageOpen<Gifts>())
        GetPage<Gifts>()->FreshGiftCanGet(row);
}

// The icon is that of goods, or a given one.
void openNoticeOfGoods(const char* goods, int title, int second, int list, Dialog* parent)
{
    // InitData can refuse the goods. It is therefore asked first, and on a refusal neither the way
    // back to the parent nor the page is touched.
    CSignNotifyPage* page = GetPage<CSignNotifyPage>();
    if (page && page->InitData(goods, title, second, list)) {
        LeadBackTo(parent);
        page->Open();
    }
}

// Entered under the same script name as openNoticeOfGoods, so the parameters must keep the two
// apart: five beginning with a text there, six beginning with two numbers here. The result of
// InitData is not looked at, so this notice opens whenever the page exists.
void openNotice(int imageSet, int icon, int title, int second, int list, Dialog* parent)
{
    if (CSignNotifyPage* page = GetPage<CSignNotifyPage>()) {
        page->InitData(imageSet, icon, title, second, list);
        LeadBackTo(parent);
        page->Open();
    }
}

void addOpenedGoods(const char* key, int count)
{
    // Goods without a key, or with no page to hold them, are dropped silently.
    if (CLiBaoOpenPage* page = GetPage<CLiBaoOpenPage>(); page && key)
        page->addGoods(key, count);
}

constexpr Row kGlobals[] = {
    {"FreshGiftListPageGiftByIndex", call<freshGift>},
    {"GetIsHaveGiftCanGet", onPage<&Gifts::GetIsHaveCanGet>},
    {"TouchGiftBagListPageByPageID", onPage<&Gifts::FreshShowChapter>},
    {"TouchGiftBagListPageByChapterID", onPage<&Gifts::FreshShowGift>},
    {"GetPageRectfInGiftBagListPageByID", onPage<&Gifts::GetPageRectfByID>},
    {"GetChapterRectfInGiftBagListPageByID", onPage<&Gifts::GetChapterRectfByID>},
    {"GetGiftBtRectfInGiftBagListPageByID", onPage<&Gifts::GetGiftBtRectfByID>},

    {"OpenNotifyPage", call<openNoticeOfGoods>},
    {"OpenNotifyPage", call<openNotice>},
    {"OpenSignNotifyPage", call<OpenSignNotifyPage>},
    {"OpneSignInReward", openPage<CSignInRewardPage>},

    {"AddLiBaoGoods", call<addOpenedGoods>},
    {"OpenLiBaoPage", openPage<CLiBaoOpenPage>},
    {"TouchLiBaoOpenPage", onPage<&CLiBaoOpenPage::TouchClose>},
    {"CloseLiBaoPage", closePage<CLiBaoOpenPage>},

    {"OpenAchGuidePage", call<OpenAchGuidePage>},
    {"OpneAchievementPage",
     call<[](bool flag, int chapter, int unused, int achievement) {
         // All four arguments have values in the row, so a call without arguments runs
         // OpneAchievementPage(true, 0, 0, -1). The third is passed on like the rest, whatever its
         // name says.
         OpneAchievementPage(flag, chapter, unused, achievement);
     }>,
     {true, 0, 0, -1}},
};

}  // namespace

void bindRewards(Package& package)
{
    package.addGlobals(kGlobals);
}
