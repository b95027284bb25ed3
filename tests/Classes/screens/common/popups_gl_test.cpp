// The dialogs that everybody opens, over the town. Their pictures are in build/tracks/dialogs.
#include <gmock/gmock.h>

#include "Classes/data/user_options.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/rewards.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/cdkpage.h"
#include "Classes/screens/common/comresultpage.h"
#include "Classes/screens/common/effectpage.h"
#include "Classes/screens/common/evaluatepage.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/common/notifyoutputpage.h"
#include "Classes/screens/common/seekgoodslockpage.h"
#include "Classes/screens/common/systempage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/ui/edit_box.h"
#include "platform/sound.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

// Named only in IsPageOpen, which needs no more than the declaration.
class CMsgBoxPage;

using testing::ElementsAre;

namespace {

// Adds pictures, scripts and a look at the server's side to the played tracks. The tests first
// play a file, then go on by hand from the state in which it ends.
class PopupsTest : public PlayedTrack {
protected:
    void shoot(const std::string& name)
    {
        play("wait 70\nshot " + sourcePath("build/tracks/dialogs/" + name + ".png"));
    }
    void runScript(const std::string& text) { GetCommonPageScript()->ExecuteString(text); }

    // Those that the server has got.
    template <class Record>
    std::vector<Record> received()
    {
        // The wait lets requests arrive. What was received earlier stays in the list, so a later
        // call counts it again.
        play("wait 200");
        return sent<Record>();
    }
};

TEST_F(PopupsTest, FromTheSettingsToTheFerryAndBackToTheLogin)
{
    ASSERT_TRUE(playFile("dialogs.track"));
    EXPECT_EQ(GetCurrentSceneID(), 2000);
    // One purchase explains these three lines: it adds 60 points, takes 20 gold and raises the
    // price of the next one to 40.
    EXPECT_EQ(GetMainPlayer()->GetVarInt("VIT_POINT"), 30 + 60);
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'000u - 20);
    EXPECT_EQ(GetMainPlayer()->GetVitBuyCost(), 40);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("plum_wine"), 3);
    // Kept as a number, because the player object is gone by the time his options are read again
    // at the end.
    const int veteran = GetMainPlayer()->GetID();

    // Leaves a punishment, a running effect and an open page behind, so that the way back to the
    // login has something to clear.
    GetRoleState().m_vecPunishData.push_back({1001, 60});
    runScript("OpenEffectPage() StartPageEffect(2)");
    GetPage<CSystemPage>()->Open();
    play("press systempage.xml 7000\npress msgboxpage.xml 1002\nuntil loginpage.xml\nwait 500");
    shoot("login");
    EXPECT_FALSE(GetMainPlayer() || GetCurrentScene() || IsConnected());
    EXPECT_FALSE(IsPageOpen<CSystemPage>() || IsPageOpen<CEffectPage>());

    // In again, as another role.
    realm().roles = {realm().makeRole("阿梅", 2)};
    play(
        "press loginpage.xml 8000\nuntil selectrolepage.xml\nwait 1500\npress selectrolepage.xml 2001\n"
        "arrive\nwait 500");
    ASSERT_TRUE(GetMainPlayer());
    // The new role must show his own values and none of the veteran's: no purchase today, no wine,
    // no punishments, and his own setting for potions.
    EXPECT_EQ(GetMainPlayer()->GetLevel(), 1);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("TODAY_BUY"), 0);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("plum_wine"), 0);
    EXPECT_TRUE(GetRoleState().m_vecPunishData.empty());
    EXPECT_FALSE(options::drinksPotions(GetMainPlayer()->GetID()));

    // Raised past the options, so that the zero after the restart isn't just a value left
    // standing.
    platform::sound().setMusicVolume(1);
    restart();
    play("until loginpage.xml");
    EXPECT_EQ(platform::sound().musicVolume(), 0);
    EXPECT_TRUE(options::areEffectsOn());
    EXPECT_EQ(options::shownPlayers(), 5);
    // The setting for potions is kept by role: it is off for the new one above, and the veteran
    // still finds his own after the restart.
    EXPECT_TRUE(options::drinksPotions(veteran));
}

TEST_F(PopupsTest, SettingsCountsAndCodes)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetPage<CSystemPage>()->Open();
    // 2002 adds five players up to 20, and 2003 takes five away down to zero, where duels are
    // declined too. Raising the number accepts them again, also when 5003 had declined them with
    // the number left at 5.
    const struct {
        int button, count;
        bool declines;
    } presses[] = {{2003, 5, false},  {2003, 0, true},   {2003, 0, true},  {2002, 5, false},
                   {2003, 0, true},   {5002, 5, false},  {5003, 5, true},  {2002, 10, false},
                   {2002, 15, false}, {2002, 20, false}, {2002, 20, false}};
    for (const auto& [button, count, declines] : presses) {
        play("press systempage.xml " + std::to_string(button) + "\nwait 400");
        EXPECT_EQ(options::shownPlayers(), count) << button;
        EXPECT_EQ(options::declinesDuels(), declines) << button;
    }

    // Gold that just suffices buys; after that the mall is offered.
    play("server set VIT_POINT 0\nserver set gold 20\nwait 200");
    play("server set VIT_RESTORE_TIME " + std::to_string(GetServerClock().calendar() + 90));
    play("press systempage.xml 1014\nwait 100");
    shoot("restoring");
    // The first purchase uses up the 20 gold exactly. The second finds none left and brings up the
    // message box, so stamina ends at 60 and not at 120.
    play(
        "press physicalbuying.xml 2000\nwait 200\npress systempage.xml 1014\npress physicalbuying.xml 2000\n"
        "press msgboxpage.xml 1003\nwait 200");
    EXPECT_EQ(GetStamina(), 60);

    play("press systempage.xml 7003");
    // Four and 63 are the ends of the allowed range, three and 64 lie just outside. So two of the
    // four codes are to reach the server.
    for (const size_t length : {3, 64, 4, 63})
        play("press conversioncodepage.xml 1003\ntype " + std::string(length, 'a') +
             "\npress conversioncodepage.xml 2000\nwait 200");
    EXPECT_EQ(received<Cmd::tagUseCode>().size(), 2u);
    play("press conversioncodepage.xml 2001\npress systempage.xml 1000\ngone systempage.xml");

    GetPage<CdkPage>()->Open();
    // Twenty letters are one too many: the only request that arrives carries the 19.
    for (const size_t length : {20, 19})
        play("press cdkpage.xml 1003\ntype " + std::string(length, 'a') +
             "\npress cdkpage.xml 2000\nwait 70");
    shoot("invitation");
    const auto roles = received<Cmd::tagMsgCreateRole>();
    ASSERT_EQ(roles.size(), 1u);
    EXPECT_EQ(Cmd::text(roles[0].giftCode).size(), 19u);
    EXPECT_EQ(roles[0].occ, 0);
}

TEST_F(PopupsTest, ANumberOrATextIsTypedAndSent)
{
    ASSERT_TRUE(playFile("veteran.track"));
    realm().player()->guild = {};  // nobody answers by showing his union
    CInputNumOrTextPage& page = *GetPage<CInputNumOrTextPage>();
    const std::string press = "\npress inputnumortextpage.xml ";
    // Each input starts inside a press command, so it begins with the number of a control. 2002
    // adds one, 42 to 43, but stops at the limit of 500; 2001 doesn't go below 1. A lone 0 leaves
    // the field empty, a number beyond the limit becomes 500, and typing after a new press
    // replaces the 1 instead of making 15.
    const std::pair<std::string, const char*> inputs[] = {
        {"2000\ntype 42" + press + "2002", "43"}, {"2000\ntype 0", ""},
        {"2000\ntype 99999999999", "500"},        {"2000\ntype 500" + press + "2002", "500"},
        {"2002" + press + "2001", "1"},           {"2002" + press + "2000\ntype 5", "5"},
    };
    for (const auto& [input, shown] : inputs) {
        page.Open(EINPUT_UNION_POWER_LIMIT, "数量", 500, 0, {4'000'000'000, 0});
        play(press + input + "\nwait 70");
        EXPECT_EQ(page.Get<ga::ui::EditBox>(2000).GetEditTextUTF8(), shown) << input;
        // Compares the texts; two plain pointers would compare addresses.
        if (shown == std::string("43"))
            shoot("count");
        play(press + "1000\ngone inputnumortextpage.xml");
    }
    std::vector<uint32_t> limits;
    for (const auto& request : received<Cmd::tagSetUnionInfo>())
        limits.push_back(uint32_t{request.powerlimit});
    // Six inputs give five requests, since the empty field closes the page without sending one.
    EXPECT_THAT(limits, ElementsAre(43, 500, 500, 1, 5));

    // The longest text allowed: 36 characters, which are 108 bytes in UTF-8. With one letter more,
    // a message box comes up instead.
    std::string longest;
    for (int i = 0; i < 36; ++i)
        longest += "灯";
    page.Open(EINPUT_UNION_DECLARATION, "宣言", 0, 0);
    play(press + "2100\ntype " + longest + "a" + press + "1000\npress msgboxpage.xml 1001");
    play(press + "2100\ntype " + longest + press + "1000\ngone inputnumortextpage.xml");
    const auto requests = received<Cmd::tagSetUnionInfo>();
    // The five limits from above and one declaration, so the text that was too long was not sent.
    ASSERT_EQ(requests.size(), 6u);
    EXPECT_EQ(Cmd::text(requests.back().decl), longest);
}

TEST_F(PopupsTest, TooltipsAndSources)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSeekGoodsLockPage& tip = *GetPage<CSeekGoodsLockPage>();
    // Puts a bar after each line, so one match can reach over several lines and two bars together
    // stand for an empty line.
    const auto lines = [&] {
        std::string all;
        for (const std::string& line : tip.GetLines())
            all += line + "|";
        return all;
    };
    EXPECT_TRUE(tip.LookUp("leaf_stone", -1));
    EXPECT_THAT(lines(), testing::HasSubstr("气血#efe3d0+60||")) << "and no dodge, whose gate is 999";
    EXPECT_TRUE(tip.LookUp("water_stone", -1));
    EXPECT_THAT(lines(), testing::HasSubstr("冰伤+10，8%几率冻结2秒"));
    EXPECT_TRUE(tip.LookUp("exp", 120366, 3, 7));
    EXPECT_THAT(lines(), testing::HasSubstr("3小时7分"));

    // What he could wear in place of his own is compared; a failure doesn't show the goods before.
    EXPECT_FALSE(tip.LookUp("night_boots", -1));
    EXPECT_FALSE(tip.LookUp("iron_sword", -1));
    EXPECT_TRUE(tip.LookUp("hunting_bow", -1));
    EXPECT_FALSE(tip.LookUp("exp", 120366, -1, 7));
    tip.Open();
    EXPECT_FALSE(tip.IsVisible());

    // Takes the player out for a single look-up. std::exchange moves him, so he isn't destroyed
    // and can be put back before the dialog opens.
    auto player = std::exchange(GameManager::GetInstance()->m_pMainPlayer, nullptr);
    EXPECT_TRUE(tip.LookUp("night_boots", 1));
    GameManager::GetInstance()->m_pMainPlayer = std::move(player);
    // The escaped bars are the line ends from lines(); the pattern asks for the two ranges, an
    // empty line, the two bonuses and another empty line, in this order.
    EXPECT_THAT(lines(),
                testing::ContainsRegex("\\+18~22\\|.*\\+120~150\\|\\|.*攻击加成\\|.*防御加成\\|\\|"));
    tip.Open();
    play("tap 400 530\ndrag 560 150 560 330 200\nwait 1000");
    shoot("equipment");
    play("tap 100 100\ngone seekgoodslockpage.xml");

    runScript("OpenNotifyOutputPage2('dew:2@ember:1@money:2', 7)");
    std::vector<std::string> keys;
    for (const Goods& goods : GetPage<CNotifyOutputPage>()->GetGoods())
        keys.push_back(goods.key);
    // Not the order of the script: ember, given with 1, comes before dew and money, both given
    // with 2.
    EXPECT_THAT(keys, ElementsAre("ember", "dew", "money"));
    shoot("several");
    play("press notifyoutputpage.xml 2000\ngone notifyoutputpage.xml");
    // An empty key opens nothing, while the blueprint brings up a message box in place of the
    // page.
    runScript("OpenNotifyOutputPage('', 'x')");
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    runScript("OpenNotifyOutputPage('sword_blueprint', 'x')");
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    EXPECT_FALSE(IsPageOpen<CNotifyOutputPage>());
}

TEST_F(PopupsTest, ResultRatingAndEffects)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The head claims 2^30 rewards, but only four follow, and three of them are expected in the
    // result. The 3725 seconds are 3600 + 120 + 5, shown as one hour, two minutes and five
    // seconds.
    Cmd::tagMiningReward mined{};
    mined.gain = 14;
    mined.seconds = 3725;
    mined.count = 1 << 30;
    RecordWriter record(mined);
    for (const uint32_t kind : {1, 0, 2, 17})
        record.add(Cmd::tagMiningReward::Reward{kind, 250});
    hear(record);
    play("until comresultpage.xml");
    shoot("result");
    CComResultPage& result = *GetPage<CComResultPage>();
    EXPECT_EQ(std::string(result.GetControl(3001)->GetWindowText()), "1小时2分5秒");
    ASSERT_EQ(result.GetRewards().size(), 3u);
    EXPECT_EQ(result.GetRewards()[2].icon, 32u);
    play("press comresultpage.xml 5000\ngone comresultpage.xml");

    runScript("OpenEvaluatePage()");
    shoot("rating");
    play("press evaluatepage.xml 2000\nwait 200");
    // The mark in the settings begins with the player's id, so it holds for this role only.
    EXPECT_EQ(platform::settings::getText("evalueategame"),
              std::to_string(GetMainPlayer()->GetID()) + "_havego");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("evaluategame"), 1);

    // A fade waits until it is let run, and takes 255 / 0.1 ms.
    const auto isBlack = [&] { return pixel(568, 600) == pixel(100, 100); };
    runScript("OpenEffectPage() StartPageEffect(4) StartPageEffect(5) StartPageEffectChange(1)");
    play("wait 1000");
    EXPECT_TRUE(isBlack());
    runScript("StartPageEffectChange(4) StartPageEffect(1) StartPageEffect(3) SetEffectPageTalk(60812)");
    // By the formula above a fade takes 2550 ms, so this wait ends just after it.
    play("wait 2600");
    EXPECT_FALSE(isBlack());
    shoot("effects");
    runScript("OpenEffectPage() StartPageEffect(2) StartPageEffectChange(2)");
    // Longer than two such fades, 5100 ms, so what is read is the state at the end.
    play("wait 5400");
    EXPECT_TRUE(isBlack());
}

}  // namespace
