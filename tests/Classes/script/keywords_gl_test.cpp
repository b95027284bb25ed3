// The screens that scripts open, by keyword or by a function of their own.
#include "Classes/kit/by_layout.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "tests/support/played_track.h"

namespace {

// Plays a recorded track before each test. Its opens method proves that a line of Lua brings up a
// given layout, by showing that it was closed before and waiting for it after.
struct ScriptsOpen : PlayedTrack {
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }

    // With nothing else open.
    bool opens(const std::string& lua, const std::string& layout)
    {
        GetInterface()->HideAll();
        GetInterface()->ShowMainLoopPage();
        // Lets some time pass so that the hiding takes effect before the check below.
        play("wait 100");
        // A screen left over from the line before would otherwise count as opened by this one.
        EXPECT_FALSE(CheckUIPageVisible(layout)) << lua;
        // Lua's convention is 0 for success, so a line that raises an error is reported apart from
        // one that merely opens nothing.
        EXPECT_EQ(GetPublicScript()->ExecuteString(lua), 0) << lua;
        // Polls while the game runs on, since a screen need not appear in the same frame as the
        // call.
        return playUntil([&] { return CheckUIPageVisible(layout); });
    }
};

TEST_F(ScriptsOpen, ScreensByKeyword)
{
    // Pairs of keyword and layout, the layout without its ending. The arena entry stays at the
    // end, because it leads away from where the others are opened.
    const std::pair<const char*, const char*> screens[] = {
        {"worldmap", "customsselectpage"},
        {"msg", "msgboxpage"},
        {"npctalkbox", "npctalkboxpage"},
        {"skill", "skillordinarypage"},
        {"itemupgrade", "qianghuapage"},
        {"xunbaoduihua", "xunbaodialogpage"},
        {"packpage", "packagepage"},
        {"signday", "signinrewardpage"},
        {"teamcopyroomselect", "elitecheckpointpage"},
        {"huodong", "huodongpage"},
        {"bountymission", "bountymissionpage"},
        {"unionpage", "mygameunioninfopage"},
        {"taskpage", "taskpage"},
        {"dailytaskpage", "dailyactivitypointpage"},
        {"jiguancheng", "basicexercisepage"},
        {"spirit", "spritemainpage"},
        {"allgiftbag", "giftbaglistpage"},
        {"unionexercisepage", "myunionexercisespage"},
        {"thearenadirect", "thearenadirectpage"},  // leads into the arena
    };
    // Builds the call and the file name: "msg" runs OpenUI('msg') and expects msgboxpage.xml.
    for (const auto& [keyword, layout] : screens)
        EXPECT_TRUE(opens("OpenUI('" + std::string(keyword) + "')", layout + std::string(".xml"))) << keyword;
}

TEST_F(ScriptsOpen, ScreensByFunctionsOfTheirOwn)
{
    // The first line tries a keyword in the wrong case, an empty one and nil; these must raise no
    // error, and 'msg' after them must still open the box. Several functions share one layout, so
    // the test tells that the screen opens, not which page of it. The assert turns a false result
    // into an error that opens reports.
    const std::pair<const char*, const char*> screens[] = {
        {"OpenUI('Skill') OpenUI('') OpenUI(nil) OpenUI('msg')", "msgboxpage"},
        {"ShowWingUpdate()", "wingupdate"},
        {"ShowWingAdvancePage()", "wingadvance"},
        {"ShowHunQi()", "wingmain"},
        {"OpenCareerChangePage()", "careerchangepage"},
        {"OpenNewSkillPage()", "skillordinarypage"},
        {"OpenSkillPage()", "skillordinarypage"},
        {"ShowGoodsPage()", "showgoodspage"},
        {"ShowStoneCompose()", "stonecompose"},
        {"ShowComResult()", "comresultpage"},
        {"OpenEffectPage()", "effectpage"},
        {"CloseEffectPage() OpenInviteFriendsPage()", "invitefriendspage"},
        {"OpenCShoppingMallPage()", "shoppingmallpage"},
        {"OpenSevenDaysGiftPage()", "sevendaysgiftpage"},
        {"OpenQIFUPage(nil)", "praypage"},
        {"OpenShopConvertPage()", "shopconvertpage"},
        {"assert(OpenUnionShoppingPage(false, false, nil))", "shoppingunionpage"},
        {"OpenBasicExerciseRewardPage(true, 1, 10)", "jingjichangrewardpage"},
        {"OpenShouchongPage()", "newshouchongpage"},
        {"OpenZhunXiangPage()", "newshouchongpage"},
        {"OpenVip5WingPage()", "newshouchongpage"},
        {"OpneTeamCopyroomSelectPage()", "elitecheckpointpage"},
        {"OpenShopPage(1)", "shoppage"},
        {"OpenGetMonthCardReward(1, 2, 3, 4, 5, 6)", "monthcardpage"},
        {"InitChargeSuccessData('lamp', 1, 2, 3)", "chargesuccesspage"},
        {"OpenGrowUpPlanPage()", "growupplanpage"},
        {"OpenHuodongPage()", "huodongpage"},
        {"OpenJingJiChangRewardPage()", "jingjichangrewardpage"},
    };
    for (const auto& [lua, layout] : screens)
        EXPECT_TRUE(opens(lua, layout + std::string(".xml"))) << lua;
}

}  // namespace
