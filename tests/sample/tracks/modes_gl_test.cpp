// Every mode that has a scene can be won, lost and left, and leads back to the town. A new one is a row here.

#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

namespace {

// What is to be done is told first.
constexpr const char* kGoal =
    "\nuntil movingtargetpage1.xml\nwait 1200\ntap 568 100\ngone movingtargetpage1.xml";
// The result ends by itself.
constexpr const char* kGrade = "until exercisescorepage.xml 60";
constexpr const char* kCards =
    "until copyactivitytallypage.xml 60\npress copyactivitytallypage.xml 2002\nuntil scorepage.xml\n"
    "wait 1000\npress scorepage.xml 10001\npress scorepage.xml 20000";

constexpr const char* kTimed =
    "\nuntil movingtargetpage.xml\nwait 1200\ntap 568 100\ngone movingtargetpage.xml";
constexpr const char* kKills =
    "until LimitKillOverPage.xml 60\npress LimitKillOverPage.xml 4000\nuntil scorepage.xml\n"
    "wait 1000\npress scorepage.xml 10001\npress scorepage.xml 20000";
// The overlord's fight ends with a table, and goes on unless he leaves.
constexpr const char* kTable = "until bawangcaculatepage.xml 90\npress bawangcaculatepage.xml 3001";

constexpr const char* kGiveUp = "press namebarpage.xml 2000\nuntil msgboxpage.xml\npress msgboxpage.xml 1002";

constexpr struct {
    int scene;
    const char* beforeFight;
    const char* afterWin;  // how its result is read
} kModes[] = {
    {972, kGoal, kGrade},  {973, kGoal, kGrade},  {978, kGoal, kGrade},  {979, "\nwait 3000", kGrade},
    {980, kTimed, kCards}, {984, kTimed, kKills}, {1111, "", kCards},    {1116, "", kTable},
    {1121, "", kCards},    {1123, "", kCards},    {1141, kGoal, kGrade}, {1143, kGoal, kGrade},
};

struct Modes : PlayedTrack {
    void enter(int scene, const std::string& beforeFight)
    {
        play("server scene " + std::to_string(scene) + "\narrive\nwait 1500" + beforeFight);
        EXPECT_EQ(GetCurrentSceneID(), scene);
    }
    void goHome(const std::string& way)
    {
        play(way + "\narrive 60\nwait 300");
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        const CPlayer& player = *GetMainPlayer();
        EXPECT_GT(player.GetHP(), 0);
        EXPECT_TRUE(player.CanBeAttack());
        EXPECT_FALSE(player.IsInCannotMove());
        EXPECT_FALSE(GetCurrentScene()->IsSleep());
    }
    // One blow fells whoever is there.
    static void weakenAll()
    {
        EXPECT_EQ(GetPublicScript()->ExecuteString("for id = 9000, 9099 do "
                                                   "local monster = GetCurrentScene():GetMonsterByID(id) "
                                                   "if monster then monster:SetHP(1) end end "
                                                   "StAAI(GetMainPlayer())"),
                  0);
    }
};

TEST_F(Modes, AreWonLostAndLeft)
{
    ASSERT_TRUE(playFile("veteran.track"));
    for (const auto& [scene, beforeFight, afterWin] : kModes) {
        SCOPED_TRACE(scene);
        enter(scene, beforeFight);
        weakenAll();
        goHome(afterWin);
        enter(scene, beforeFight);
        goHome("server kill\nuntil failpage.xml\npress failpage.xml 2001");
        enter(scene, beforeFight);
        goHome(kGiveUp);
    }
}

// The way home is asked for on a link that has died unnoticed.
TEST_F(Modes, AreLeftThoughTheLinkBreaks)
{
    ASSERT_TRUE(playFile("veteran.track"));
    for (const auto& [scene, beforeFight, afterWin] : kModes) {
        SCOPED_TRACE(scene);
        const std::string won = afterWin == kGrade ? std::string(kGrade) + "\nwait 25000" : afterWin;
        for (const std::string& way : {won, std::string(kGiveUp)}) {
            enter(scene, beforeFight);
            if (way == won)
                weakenAll();
            const size_t last = way.rfind('\n') + 1;
            goHome(way.substr(0, last) + "server deaf\n" + way.substr(last) +
                   "\nwait 300\nserver cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002");
            play("wait 11000");  // for ten seconds nobody would be asked whether to reconnect
        }
    }
}

}  // namespace
