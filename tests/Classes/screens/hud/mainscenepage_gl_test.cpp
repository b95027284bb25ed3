// The screen over a fight, played in the sample world's first stage.

#include <fstream>
#include <regex>

#include "Classes/net/records/combat.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/talk.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/overlays/countdowns.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/ui/manager.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

namespace {

constexpr int kAttack = 100, kWhirl = 11, kAngerAttack = 10;

// Puts the veteran into scene 1001 with the fight screen open. The tests then touch the screen at
// fixed points, such as 1025 110 for the attack, and look at the skill that runs.
class FightScreen : public PlayedTrack {
protected:
    // The monsters stand still.
    void SetUp() override
    {
        play("include " + sourcePath("sample/tracks/veteran.track") +
             "\nserver scene 1001\narrive\nwait 600");
        ASSERT_TRUE(IsPageOpen<CMainScenePage>());
        for (CMonster* monster : GetCurrentScene()->Monsters())
            monster->SetIsDefaultAI(false);
    }

    static CMainScenePage& page() { return *GetPage<CMainScenePage>(); }
    static CPlayer& player() { return *GetMainPlayer(); }
    // Gives 0 when no skill runs, and asks for the current skill only after that check.
    static int runningSkill() { return player().IsSkillRunning() ? player().GetCurSkill()->GetSkillID() : 0; }

    bool isShown(unsigned control) { return page().GetControl(control)->IsVisible(); }
    void shoot(const std::string& name)
    {
        play("shot " + sourcePath("build/tracks/hud_fightbar/" + name + ".png"));
    }
};

TEST_F(FightScreen, StartsSkillsBesideTheJoystickAndLetsGo)
{
    const float x = player().GetPosX();
    // Finger 0 pulls the joystick 74 to the right and stays there while finger 3 presses a skill,
    // so both have to work at once.
    play("down 156 156\nmove 230 156\nwait 200\nfinger 3\ndown 852 64\nwait 100");
    EXPECT_GT(player().GetPosX(), x);
    EXPECT_TRUE(player().IsKeyMove());
    ASSERT_EQ(runningSkill(), kWhirl);
    // A skill remembers the number of the finger that started it, and lasts or ends with that
    // touch.
    EXPECT_EQ(player().GetCurSkill()->GetTouchID(), 3);
    EXPECT_FALSE(page().IsCanUseThisSkill(kWhirl));
    // Both touches are cancelled rather than lifted. If the skill still believed in its finger, it
    // would start again within these four seconds and couldn't be used at the end.
    play("finger 3\ncancel\nfinger 0\ncancel\nwait 4000");
    EXPECT_FALSE(player().IsKeyMove());
    EXPECT_TRUE(page().IsCanUseThisSkill(kWhirl)) << "it has not started again";

    // The attack's centre is at height 110. A touch at 201 is 91 away and misses, while one at 198
    // is 88 away and strikes.
    play("down 1025 201\nwait 100\nup");
    EXPECT_EQ(runningSkill(), 0) << "91 from the attack's centre";
    play("down 1025 198\nwait 100");
    EXPECT_EQ(runningSkill(), kAttack);
    // The page is hidden with the finger still on the attack, which must end the skill. The "up"
    // follows only after the check.
    page().ShowWindow(false);
    play("wait 2000");
    EXPECT_EQ(runningSkill(), 0);
    play("up");
    page().Open();

    // A key starts a skill as a finger does. The skill has a touch number here as well, and that
    // touch counts as ended once the key is released.
    joypad::OnKeyDown(joypad::kSkill1 + 1);
    play("wait 100");
    ASSERT_EQ(runningSkill(), kWhirl);
    EXPECT_FALSE(IsTouchEnd(player().GetCurSkill()->GetTouchID()));
    joypad::OnKeyUp(joypad::kSkill1 + 1);
    EXPECT_TRUE(IsTouchEnd(player().GetCurSkill()->GetTouchID()));
}

TEST_F(FightScreen, StrikesOnlyWhereAForcedGuideLeads)
{
    // The order is left, right and then the two heights. The second rectangle runs from 960 to
    // 1090 and from 45 to 175, so its middle is 1025 110, the point that is touched.
    constexpr RECTF kElsewhere{100, 200, 500, 600}, kAttackButton{960, 1090, 45, 175};
    SetGuideParameter(false, true, 0, {}, kElsewhere);
    play("down 1025 110\nwait 100");
    EXPECT_EQ(runningSkill(), 0);
    // The finger has stayed down since the first guide, so the attack starts without a new press
    // as soon as the guide leads to it.
    SetGuideParameter(false, true, 0, {}, kAttackButton);
    play("wait 100");
    EXPECT_EQ(runningSkill(), kAttack);
    play("up");
}

TEST_F(FightScreen, SellsAngerOnceAPressAndChangesItsButtonsMeanwhile)
{
    const unsigned gold = player().GetGold();
    player().SetNq(0);
    // One press of two seconds costs 5 gold once, however long the finger rests there.
    play("down 728 64\nwait 2000\nup");
    EXPECT_EQ(player().GetGold(), gold - 5);
    ASSERT_TRUE(playUntil([] { return player().GetChangeGroup(); })) << "the finger has stayed for the skill";

    // While the buttons are changed, pressing this one doesn't start the automatic fight, as it
    // does otherwise. The attack button runs skill 10 instead of 100.
    play("press mainscenepage.xml 8009\nwait 100");
    EXPECT_FALSE(IsAutoFight());
    play("wait 2000\ndown 1025 110\nwait 100");
    EXPECT_EQ(runningSkill(), kAngerAttack);
    play("up");

    // Nor does a finger buy that was there before the button came back.
    play("down 728 64");
    ASSERT_TRUE(playUntil([] { return !player().GetChangeGroup(); }));
    // The finger stays for another 1500 ms after the buttons have changed back. The gold is still
    // only 5 less than at the start, and the attack is the usual one again.
    play("wait 1500\nup\ndown 1025 110\nwait 100");
    EXPECT_EQ(runningSkill(), kAttack);
    EXPECT_EQ(player().GetGold(), gold - 5);
}

TEST_F(FightScreen, RecoversOnceInTwelveSecondsAtRisingPrices)
{
    const unsigned money = player().GetMoney(), gold = player().GetGold();
    const auto taken = [] { return player().GetVarInt("DW_COPYROMM_RECOVER_NUM"); };
    // Lowers him to a tenth of his health, holds the button for 300 ms and ends the touch as told:
    // "up" drinks, "cancel" doesn't.
    const auto drink = [&](const char* then) {
        player().SetHP(player().GetMaxHP() / 10);
        play(std::string("down 940 400\nwait 300\n") + then + "\nwait 300");
    };
    play("press mainscenepage.xml 8005\nwait 300");
    EXPECT_EQ(taken(), 0) << "he lacks nothing";
    drink("cancel");
    EXPECT_EQ(taken(), 0);
    shoot("low_health");

    // Three calls in a row, before a frame has run, count as one recovery.
    for (int i = 0; i < 3; ++i)
        page().TouchAddHPBt(false);
    play("wait 300");
    EXPECT_EQ(taken(), 1);
    EXPECT_GT(player().GetHP(), player().GetMaxHP() / 2);
    const auto reports = sent<Cmd::tagPlayerStateReport>();
    // Healing is reported to the server as a negative loss, so a gain of at least half his health
    // is a value at or below minus that half. The maximum becomes an int before the minus sign is
    // applied.
    const auto report = std::ranges::find_if(
        reports, [](const auto& each) { return each.kind == Cmd::tagPlayerStateReport::kHealed; });
    ASSERT_NE(report, reports.end());
    EXPECT_LE(report->hpLost, -static_cast<int>(player().GetMaxHP() / 2));

    // Too early: less than a second has passed since the last recovery, so nothing is taken.
    drink("up");
    EXPECT_EQ(taken(), 1);
    // By the time the finger lifts again, 300 + 600 + 11500 + 300 = 12700 ms have passed since the
    // first recovery, which is more than twelve seconds.
    play("wait 11500");
    drink("up");
    // The first two recoveries cost 200 money together, and the gold is touched only by later
    // ones.
    EXPECT_EQ(player().GetMoney(), money - 200);
    // Four more attempts, each after a full wait, but only three succeed: the count stops at 5,
    // and those three cost 15 gold.
    for (int i = 0; i < 4; ++i) {
        play("wait 12000");
        drink("up");
    }
    EXPECT_EQ(taken(), 5);
    EXPECT_EQ(player().GetGold(), gold - 3 * 5);
    EXPECT_EQ(GetCurrentScene()->m_figures.recoveries, 5u);
    shoot("used_up");
}

TEST_F(FightScreen, FightsByItselfUntilHeTakesOver)
{
    // He takes over either by pressing the same button again or by striking himself.
    for (const char* end : {"press mainscenepage.xml 8009", "tap 1025 110"}) {
        play("press mainscenepage.xml 8009\nwait 400");
        EXPECT_TRUE(ga::ui::Manager::GetInstance()->HitTest({1025, 110}));
        EXPECT_TRUE(IsAutoFight() && player().InAAI()) << "nobody has touched the attack";
        play(std::string(end) + "\nwait 400");
        EXPECT_FALSE(IsAutoFight() || player().InAAI()) << end;
    }

    play("wait 1500");
    // Walks a copy of the numbers, so that the loop stays valid if a death changes the scene's
    // list.
    for (const uint32_t id : std::vector(GetCurrentScene()->m_waves.m_stageMonsters))
        GetCurrentScene()->GetMonsterByID(id)->KillSelf();
    ASSERT_TRUE(playUntil([&] { return isShown(2001); }));
    shoot("go");
    GetCurrentScene()->ShowGo(0);
    play("wait 100");
    EXPECT_FALSE(isShown(2001));
}

TEST_F(FightScreen, TalksInPlaceOfItsButtons)
{
    const auto height = [](unsigned control) { return page().RectOf(control).top; };
    const float rest = height(7004);
    // The automatic fight is on when the talk begins, to show that the talk interrupts it.
    page().SetIsAutoFight(true);
    page().SetMonsterTalkText(60801, 61016, 101, 60901);
    EXPECT_FALSE(player().InAAI());
    // The attack is pressed where its button normally lies. The buttons have moved down by more
    // than 100, and the touch must not strike.
    play("down 1025 110\nwait 100");
    EXPECT_LT(height(7004), rest - 100);
    EXPECT_EQ(runningSkill(), 0);
    // The buttons are back in place 400 ms later. The sign for the end of a talk isn't shown
    // before ShowTalkEnd asks for it.
    play("up\nwait 400");
    EXPECT_EQ(height(7004), rest);
    EXPECT_FALSE(page().IsShowTalkEnd() || isShown(8007));
    page().ShowTalkEnd();
    play("wait 600");
    EXPECT_TRUE(page().IsShowTalkEnd() && isShown(8007));
    shoot("speaker");

    page().SetMainPlayerTalkText("灯还亮着，路就还在。", nullptr);
    play("wait 50");
    EXPECT_EQ(height(7000), rest) << "it follows without sliding";
    play("wait 1100");
    shoot("player");
    page().SetFullScreenTalkText(61022);
    play("wait 1200");
    EXPECT_TRUE(isShown(8008));
    shoot("full_screen");
    page().AddFixPosTalkText(60913, 400, 300, 2000, 0xFF402010);
    shoot("fixed");

    page().EndTalk();
    EXPECT_EQ(getTalkState(), ET_TALK_NONE);
    // Once the talk has ended, the same touch that did nothing above strikes again.
    play("down 1025 110\nwait 100");
    EXPECT_EQ(runningSkill(), kAttack);
}

TEST_F(FightScreen, OffersAQuickBlowOnce)
{
    CMonster& target = *GetCurrentScene()->GetMonsterByID(9011);
    EXPECT_FALSE(isShown(8006));
    // Offers the quick blow against this one monster, which brings up button 8006. The skill that
    // the button starts must be locked on the same monster, and using it withdraws the offer.
    EnableQTESkill(target.GetType(), target.GetID());
    // These signs have nothing to do with the blow. They are started together so that one picture
    // shows them all.
    page().BeginXuli(1000);
    page().ShowBossTip(3000);
    page().GetGoods("dew");
    page().SetRenderOpenNewSkillAnim(5000, 33);
    play("wait 700");
    shoot("signs");
    play("press mainscenepage.xml 8006\nwait 100");
    ASSERT_EQ(runningSkill(), 11);
    EXPECT_EQ(player().GetCurSkill()->GetLockDestShape(), &target);
    EXPECT_FALSE(isShown(8006) || IsQTEIsEnable());
}

// Its attack is a button that is shown, and a skill has none.
class FightScreenOfButtons : public FightScreen {
protected:
    // Writes a changed layout before the base class plays its track, because the page has to find
    // it when it is loaded.
    void SetUp() override
    {
        std::ifstream file(sourcePath("sample/" + kLayout));
        std::string layout(std::istreambuf_iterator<char>(file), {});
        // In this regular expression a dot doesn't match a line break, so only the rest of that
        // line goes with control 4001.
        layout = std::regex_replace(layout, std::regex(R"(<Static id="4001".*)"), "");
        layout = std::regex_replace(layout, std::regex(R"(<Static id="3000")"),
                                    R"(<Button style="HWS_VISIBLE" id="3000")");
        folder_.write("morel/" + kLayout, layout);
        FightScreen::SetUp();
    }

    const std::string kLayout = "worldlanguagefiles/commonfiles/interface/1136x640/mainscenepage.xml";
};

TEST_F(FightScreenOfButtons, TakesSeveralFingers)
{
    // Finger 1 holds the attack while finger 2 taps the button of the automatic fight. A touch
    // that was there before doesn't count as taking over.
    play("finger 1\ndown 1025 110\nwait 100\nfinger 2\ntap 1042 402\nwait 100");
    EXPECT_TRUE(IsAutoFight()) << "though another finger strikes";
    // The last touch is close to the corner of the screen, where a missing control would be hit if
    // its place were taken as zero.
    play("finger 1\nup\ntap 1025 110\nwait 1000\ndown 20 20\nwait 100");
    EXPECT_EQ(runningSkill(), 0) << "the missing button lies nowhere";
    // The missing control is reported once, and this expected fault is cleared afterwards.
    EXPECT_EQ(faults_, kLayout + " lacks control 4001\n");
    faults_.clear();
}

TEST_F(FightScreen, EndsADuelByKnockoutWithItsOwnResult)
{
    // The blow is offered before he leaves for the duel, so that the change of scene has something
    // to withdraw.
    EnableQTESkill(kTypeMonster, 9011);
    // The bout ends when this test says so.
    server().setFunction("duel_over", [](host::GameLink&, const std::string&) { return ""; });
    play("server scene 1000\narrive\nserver scene 1112\narrive");
    ASSERT_EQ(GetCurrentSceneID(), scene_id::kDuel);
    EXPECT_FALSE(isShown(8006) || IsQTEIsEnable()) << "what was offered in another scene";
    EXPECT_EQ(player().GetCamp(), 2u);
    player().BeginGodTime(-1);
    // This result comes before the opponent has appeared and must not decide the bout that
    // follows.
    page().SetArenaResult(-1);
    // The opponent arrives some time after the scene. He is still held two seconds later, and the
    // fight starts when that hold ends.
    ASSERT_TRUE(playUntil([] { return GetCurrentScene()->GetOtherPlayer() != nullptr; }));
    CPlayer& opponent = *GetCurrentScene()->GetOtherPlayer();
    play("wait 2000");
    EXPECT_TRUE(player().IsInCannotMove());
    ASSERT_TRUE(playUntil([] { return !player().IsInCannotMove(); }));

    // Without health the opponent is beaten, but without a result for this bout the scene stays,
    // even after 16 seconds.
    opponent.SetHP(0);
    play("wait 16000");
    EXPECT_EQ(GetCurrentSceneID(), scene_id::kDuel) << "the last bout's result doesn't count";
    // With a single point of health left, full health at the end proves that he was healed on the
    // way out.
    player().SetHP(1);
    page().SetArenaResult(1);
    // The page stays for at least 9.5 seconds after the result, then it hides, and only afterwards
    // is he back in scene 1000.
    play("wait 9500");
    EXPECT_TRUE(page().IsVisible());
    ASSERT_TRUE(playUntil([] { return !page().IsVisible(); }));
    EXPECT_EQ(player().GetHP(), player().GetMaxHP());
    EXPECT_TRUE(playUntil([] { return GetCurrentSceneID() == 1000; }));
}

TEST_F(PlayedTrack, FightIsPlayedFromItsButtons)
{
    ASSERT_TRUE(playFile("hud_fightbar.track"));
    EXPECT_EQ(GetMainPlayer()->GetVarInt("PAY_SKILL_COUNT"), 1);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_COPYROMM_RECOVER_NUM"), 1);
    EXPECT_TRUE(GetMainPlayer()->InAAI());
}

}  // namespace
