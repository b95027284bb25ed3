/*
 * Checks that taps which come too soon after a pay button appears buy nothing, and that the next
 * one buys exactly once. Each case of a table tells how to open its page, which button pays, what
 * to count and by how much it changes. One loop takes every case through the same steps: find the
 * button, hide it, open the page again, tap early twice, then tap in earnest.
 */
#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/action_column.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/skills/skillupgradepage.h"
#include "Classes/screens/sprites/spritecollectpage.h"
#include "Classes/screens/sprites/spritecollecttenresultpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "platform/files.h"
#include "tests/support/played_track.h"

namespace {

// The button appears below his finger. His first tap comes before he has seen it, his second one before he
// can have read the price.
TEST_F(PlayedTrack, WhoComesTooSoonToPayLosesNothingAndPaysWithTheNextTap)
{
    constexpr int kNewSkill = 16;
    ASSERT_TRUE(playFile("veteran.track"));
    // Skills without a price.
    const char* const kPrices = "data/skillupgradeparam.csv";
    const auto table = platform::files::read(kPrices).value();
    std::string prices(table.begin(), table.end());
    // Only the first ",1_money", eight characters long, is renamed, so the values stay but their
    // column no longer goes by that name. The tables are loaded anew afterwards, as those in
    // memory still have the price.
    folder_.write(std::string("morel/") + kPrices, prices.replace(prices.find(",1_money"), 8, ",none"));
    UnloadDataTables();
    LoadDataTables();
    play("server give xingshi 6\nwait 5000");

    const CPlayer& player = *GetMainPlayer();
    const struct {
        const char* what;
        std::function<void()> open;
        const char* layout;
        unsigned button;
        std::function<int()> count;
        // Signed: gold falls by 1680, while skills and stones are gained.
        int change;
    } payments[] = {
        {"a skill",
         [] {
             GetPage<CSkillUpgradePage>()->Open();
             GetPage<CSkillUpgradePage>()->SetSel(6);
         },
         "skillupgradepage.xml", 2001, [&] { return int(realm().player()->skills.contains(kNewSkill)); }, 1},
        {"ten sprites", [] { GetPage<CSpriteCollectPage>()->Open(SPRITE_PAGE_NONE); },
         "spritecollectpage.xml", 5000, [&] { return int(player.GetGold()); }, -1680},
        {"ten more",
         [this] {
             GetPage<CSpriteCollectPage>()->Open(SPRITE_PAGE_NONE);
             play("wait 2000");
             GetPage<CSpriteCollectTenResultPage>()->Open();
         },
         "spritecollecttenresultpage.xml", 5100, [&] { return int(player.GetGold()); }, -1680},
        {"better stones",
         [] {
             const CGoods* stones = GetMainPlayer()->GetGoodsByOriName("xingshi");
             CallPage(&CGoodDesc2Page::ShowGoodDesc, stones->GetUUID(), GOODDESCPAGETYPE_BAG);
             CallPage(&CGoodDesc2Page::TouchFunctionBt, int{BUTTONFUNCTIONTYPE_SPPLHECHENG});
         },
         "inputnumortextpage.xml", 1000, [&] { return player.GetGoodsAmountInBags("xingshi1"); }, 2},
    };
    for (const auto& [what, open, layout, button, count, change] : payments) {
        SCOPED_TRACE(what);
        open();
        // The first opening only serves to learn where the button is. The place is kept, since the
        // page is hidden before the taps.
        std::optional<platform::Point> place;
        ASSERT_TRUE(
            playUntil([&] { return (place = platform::app()->findControl(layout, button)).has_value(); }));
        const std::string tap = ga::language::formatText("tap %d %d\n", int(place->x), int(place->y));
        GetInterface()->HideAll();
        play("wait 2000\n" + tap);
        open();
        // Counted after opening, so that only the taps can make a difference.
        const int before = count();
        // The taps fall 100 and 550 after the opening. The long wait lets a wrong payment reach
        // the count before it is checked.
        play("wait 100\n" + tap + "wait 450\n" + tap + "wait 1500");
        EXPECT_EQ(count(), before);
        play(tap + "wait 1500");
        EXPECT_EQ(count() - before, change);
        GetInterface()->HideAll();
        // The next case must start from the plain game, whatever this page has left behind.
        SetGameState(E_MAINLOOP);
        play("wait 2000");
    }
}

}  // namespace
