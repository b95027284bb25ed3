// Pages that are opened over one another, and closed in any order.
#include <numeric>

#include "Classes/kit/by_layout.h"
#include "Classes/kit/questions.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/shop/shoppingblackpage.h"
#include "Classes/screens/social/friends/popuppage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/ui/manager.h"
#include "tests/support/played_track.h"

// Opens pages on top of each other and checks which one is in front after each close. Every test
// here first plays veteran.track, then opens pages directly or by pressing their buttons, and
// compares inFront() with the layout name it expects. The first test tries every closing order of
// a few stacks, the next ones check that a closed page leads back to its opener, and the last two
// look at what a page keeps, or asks for later, when help has covered it.
class CFriendPage;
class CLuckyDrawPage;
class CPackagePage;
class CSpriteMainPage;

using ga::ui::Dialog;
using ga::ui::Manager;

namespace {

struct StackedPages : PlayedTrack {
    // Who takes a touch in the middle of the screen.
    static std::string inFront()
    {
        // With no page the path is empty, rfind gives npos, and npos + 1 wraps to 0, so the result
        // is an empty string. For "a/vippage.xml" the slash is at 1, and the part from 2 on is
        // "vippage.xml".
        const Dialog* page = Manager::GetInstance()->TouchTarget({568, 320});
        const std::string path = page ? page->GetTemplateName() : "";
        return path.substr(path.rfind('/') + 1);
    }
    // Closing a whole stack must leave the main bar usable: its button has to open the bag, and
    // the bag's own button has to close it again.
    void expectFreeBars()
    {
        EXPECT_FALSE(Manager::GetInstance()->GetPopUpDialog());
        play("press mainbarpage.xml 7008\npress packagepage.xml 1001\ngone packagepage.xml");
    }
};

void describeGoods()
{
    CallPage(&CGoodDesc2Page::ShowGoodDesc, GetMainPlayer()->GetGoodsByOriName("moonlight")->GetUUID(), 0);
}

TEST_F(StackedPages, GiveWayToTheOnesBelow)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The page is the bare file name, the form that inFront() returns and FindPage() is given. The
    // opener is a plain function pointer, so the lambdas below cannot capture anything.
    struct Layer {
        std::string page;
        void (*open)();
    };
    const Layer bag = {"packagepage.xml", [] { OpenPackagePage(0, 0); }};
    const Layer goods = {"gooddesc2page.xml", describeGoods};
    const Layer source = {"notifyoutputpage.xml", [] { ShowSource("moonlight"); }};
    const Layer tip = {"seekgoodslockpage.xml", [] { ShowGoodsTip("moonlight"); }};
    const Layer draws = {"luckydrawpage.xml", OpenPage<CLuckyDrawPage>};
    const Layer vip = {"vippage.xml", [] { OpenVipPage(); }};
    const Layer mall = {"shoppingmallpage.xml", [] { OpenCShoppingMallPage(0); }};
    const Layer help = {"bossdescpage.xml", [] { ShowHelp(160037); }};
    const Layer question = {"msgboxpage.xml", [] { Ask("?", {}); }};
    const Layer friends = {"friendpage.xml", OpenPage<CFriendPage>};
    const Layer menu = {"popuppage.xml", [] { OpenPage<CPopUpPage>("青松", 7, CPopUpPage::kFromFriends); }};

    for (const std::vector<Layer>& layers : {std::vector{bag, goods, source, tip},
                                             {draws, vip, mall, question},
                                             {vip, help, question},
                                             {friends, menu}}) {
        std::vector<size_t> order(layers.size());
        // Starts sorted, so that next_permutation goes through all orders before found turns
        // false: 24 for each stack of four, 6 for the three and 2 for the pair, 56 in all.
        std::iota(order.begin(), order.end(), 0);
        do {
            for (const Layer& layer : layers) {
                layer.open();
                play("until " + layer.page + "\nwait 70");
            }
            std::vector<Layer> open = layers;
            // With bag, goods, source and tip and the order 1, 3, 0, 2, the goods go first and the
            // tip stays in front; then the tip goes and the source is expected.
            for (const size_t next : order) {
                EXPECT_EQ(inFront(), open.back().page);
                FindPage(layers[next].page)->Close();
                play("wait 70");
                // The names within a stack differ, so exactly one layer goes, and the last one
                // left is again the topmost page.
                std::erase_if(open, [&](const Layer& layer) { return layer.page == layers[next].page; });
            }
            // Checked after each order, since a bar blocked by one would spoil the next. After a
            // failure no further order is tried, though each later stack still runs its first one.
            expectFreeBars();
        } while (!HasFailure() && std::ranges::next_permutation(order).found);
    }
}

// Whatever lies between.
TEST_F(StackedPages, LeadToTheOneThatTheirOpenerNames)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The same pointer serves as the opener in every round. The lambdas capture it, hence
    // std::function instead of the plain pointers of the first test.
    Dialog* const bag = GetPageDialog<CPackagePage>();
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"shoppingmallpage.xml", [&] { OpenCShoppingMallPage(0, bag); }},
        {"vippage.xml", [&] { OpenVipPage(bag); }},
        {"praypage.xml", [&] { OpenQIFUPage(bag); }},
        {"notifyoutputpage.xml", [&] { OpenNotifyOutputPage("moonlight", "", bag); }},
    };
    for (const auto& [page, open] : cases) {
        // The goods are opened after the bag and cover it. A page that then names the bag as its
        // opener must, when closed, bring the bag forward over the goods, and closing the bag must
        // uncover the goods.
        OpenPackagePage(0, 0);
        describeGoods();
        open();
        play("until " + std::string(page) + "\nwait 70");
        FindPage(page)->Close();
        EXPECT_EQ(inFront(), "packagepage.xml") << page;
        bag->Close();
        EXPECT_EQ(inFront(), "gooddesc2page.xml");
        FindPage("gooddesc2page.xml")->Close();
    }
    expectFreeBars();
}

TEST_F(StackedPages, TheMallLeadsBackToWhoeverLacksGold)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenPackagePage(0, 0);
    describeGoods();
    // The test names no opener here. The way back to the goods has to come from the button that
    // was pressed.
    play("press gooddesc2page.xml 1012\nuntil shoppingmallpage.xml\nwait 70");
    FindPage("shoppingmallpage.xml")->Close();
    EXPECT_EQ(inFront(), "gooddesc2page.xml");
}

TEST_F(StackedPages, HelpLeadsBackToTheSprites)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenPage<CSpriteMainPage>();
    play("press spritemainpage.xml 1008\nuntil bossdescpage.xml\nwait 70");
    FindPage("bossdescpage.xml")->Close();
    EXPECT_EQ(inFront(), "spritemainpage.xml");
}

TEST_F(StackedPages, StayAsTheyAreBelowTheirHelp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenPage<CGiftBagListPage>(2, 4);
    const auto button = [] { return GetPage<CGiftBagListPage>()->GetGiftBtRectfByID(7); };
    const RECTF before = button();
    // Two empty rectangles would be equal, and the last check would pass without any button.
    EXPECT_FALSE(IsEmpty(before));
    play("press giftbaglistpage.xml 1004\npress bossdescpage.xml 1001\ngone bossdescpage.xml\nwait 70");
    EXPECT_EQ(inFront(), "giftbaglistpage.xml");
    EXPECT_EQ(button(), before);
}

TEST_F(StackedPages, AskAnewOnceTheyAreInFrontWhenTheirTimeIsUp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const struct {
        void (*open)();
        bool (*isAnswered)();
    } kPages[] = {
        {OpenPage<CShoppingBlackPage>, [] { return !GetPage<CShoppingBlackPage>()->GetOffers().empty(); }},
        {[] {
             CallPage(&CUnionBattlePage::SetNextBattle, 1u);
             OpenPage<CUnionBattlePage>();
         },
         [] { return GetPage<CUnionBattlePage>()->Get<ga::ui::Control>(46).IsEnable(); }},
    };
    for (const auto& page : kPages) {
        page.open();
        // Help covers the page for 2.5 s, so the time it waits for runs out while it is not in
        // front. Once uncovered, it gets as long again to ask and be answered.
        ShowHelp(160037);
        play("wait 2500");
        EXPECT_EQ(inFront(), "bossdescpage.xml");
        FindPage("bossdescpage.xml")->Close();
        play("wait 2500");
        EXPECT_TRUE(page.isAnswered());
        Manager::GetInstance()->GetPopUpDialog()->Close();
    }
}

}  // namespace
