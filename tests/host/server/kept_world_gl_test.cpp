// What the small server keeps from one game to the next.
#include <gmock/gmock.h>

#include <algorithm>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/client_connect.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/player/player_records.h"
#include "host/server/player.h"
#include "platform/files.h"
#include "tests/support/played_track.h"
#include "tests/support/program.h"
#include "tests/support/source_path.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;

// Plays against the small server, which keeps its world in a file. A call to serve() ends the game
// before it, which writes that file, and the next one reads it; so a test changes the realm,
// serves again and takes its references into the realm anew.
struct KeptWorld : PlayedTrack {
    // The next game in the folder `kept`.
    void serve() { game_.serve(sourcePath("sample"), folder_.path() + "kept/"); }
    // The file, but for its time.
    std::string world() const
    {
        // With 0 in place of the time, two writings of the same world can be compared whole. A
        // file that can't be parsed gives an empty text.
        Json world = Json::parse(folder_.read("kept/roles.json"));
        return world ? world.set("time", 0).dump() : "";
    }
    // Types the password's next letters, and tries it.
    void logInWith(const std::string& letters)
    {
        // The field keeps what was typed before, so a refused first half and then the second add
        // up to the whole password.
        play("press loginpage.xml 2001\ntype " + letters + "\nkey back\npress loginpage.xml 8000\nwait 2000");
    }
};

TEST_F(KeptWorld, HasANewRoleWhereSheWasWhenTheProgramWasKilled)
{
    constexpr int kSecondTask = 1001;
    // The long wait keeps the client running until it is killed, so it can't write on an orderly
    // way out.
    folder_.write("evening", "include " + sourcePath("sample/tracks/first_tasks.track") +
                                 "\nserver scene 2000\narrive\nwait 100000000");
    // The loop looks at the file up to 900 times, 0.1 s apart, and stops as soon as the scene and
    // the second task stand in it. KILL can't be caught, so only what was written by then counts;
    // the last wait returns when the process is gone.
    folder_.write(
        "kill.sh", CLIENT
        " --offscreen --fast --data kept --track evening > log 2>&1 &\n"
        "for i in $(seq 900); do\n"
        "grep -q '\"SAVE_SCENE_ID\",2000.*\"mainTask\":{\"id\":1001' kept/roles.json 2> /dev/null && break\n"
        "sleep 0.1\n"
        "done\n"
        "kill -KILL $!; wait $!");
    run(folder_.path(), "sh kill.sh");
    ASSERT_NE(world(), "") << folder_.read("log");
    EXPECT_THAT(world(), Not(HasSubstr("paper-lantern"))) << "her password";

    serve();
    play("until loginpage.xml\nwait 3000\npress loginpage.xml 2000\ntype mei\nkey back");
    logInWith("paper-");
    EXPECT_FALSE(bIsConnect);
    logInWith("lantern");
    play("until selectrolepage.xml\nwait 1500\npress selectrolepage.xml 2001\narrive");
    const CPlayer& player = *GetMainPlayer();
    EXPECT_STREQ(player.GetName(), "阿梅");
    EXPECT_EQ(GetCurrentSceneID(), 2000) << "across the river";
    EXPECT_EQ(player.GetTaskState(kSecondTask), taskItem::kAccepted);
    EXPECT_EQ(countInBag(*realm().player(), "red_powder"), 5 + 3) << "and what the first task has brought";
}

TEST_F(KeptWorld, GoesOnWithAllThatARoleHas)
{
    serve();
    ASSERT_TRUE(playFile("veteran.track"));
    server().forPlayers([](host::Player& player) {
        host::Role& role = player.role;
        // The long number is beyond 32 bits, so a narrower type on the way to the file or back
        // would show.
        role.idling = {{role.lastLogin, 1'750'000'000'123}, 600};
        role.mining = {{role.lastLogin, 1'750'000'000'123}, 5, 2, {{1, 120}, {36, 1}}};
        role.hunt.target = 0;
        role.mercenaries.hires = {{5001, 1'750'000'000}};
        role.invites.code = host::Role::Invites::kUsed;
        role.ladder.fights = {{"沈归舟", "白芷", true, 4, 3, 1'750'000'000}};
        player.set("a text", "\"灯\"\n");
    });
    serve();  // the one before ends, and writes
    const std::string before = world();
    for (const char* part : {"1750000000123", "提灯会", "night_boots"})
        EXPECT_THAT(before, HasSubstr(part));
    // This ends a game that had read the file and makes it write again, so whatever reading or
    // writing drops would make the texts differ.
    serve();
    EXPECT_EQ(world(), before);
}

TEST_F(KeptWorld, LaysAnAngerSkillOnItsButtonThatHasNone)
{
    serve();
    realm().roles.front().skillSlots.erase(5);
    serve();
    EXPECT_EQ(realm().roles.front().skillSlots.at(5), 5);
}

TEST_F(KeptWorld, KnowsSkillsByTheNumbersThatTheyHaveNow)
{
    serve();
    host::Role& earlier = realm().roles.front();
    // Skills 12 and 15 come back as 1 and 4, while 100 keeps its number. The slots follow: slot 1
    // held 15 and then holds 4.
    earlier.skills = {{12, 7}, {15, 2}, {100, 3}};
    earlier.skillSlots = {{0, 100}, {1, 15}};
    serve();
    EXPECT_THAT(realm().roles.front().skills, ElementsAre(Pair(1, 7), Pair(4, 2), Pair(100, 3)));
    EXPECT_THAT(realm().roles.front().skillSlots, ElementsAre(Pair(0, 100), Pair(1, 4)));

    // In a world that has another one by such a number.
    const auto skills = platform::files::read("data/skill.csv").value();
    folder_.write("morel/data/skill.csv", std::string(skills.begin(), skills.end()) + "12,60402,1,8\n");
    // The added row makes 12 a skill of this world, so it must stay 12.
    realm().roles.front().skills = {{12, 7}};
    serve();
    EXPECT_THAT(realm().roles.front().skills, ElementsAre(Pair(12, 7)));
}

TEST_F(KeptWorld, BringsGoodsUpToDate)
{
    serve();
    host::Role& earlier = realm().roles.front();
    const uint32_t critters = earlier.purse.critters;
    ASSERT_EQ(realm().addToBag(earlier, "dew", 3).size(), 1u);
    host::Item& dew = *std::ranges::find(earlier.items, "dew", &host::Item::key);
    const int count = host::countOf(dew);
    dew.key = "molijinghua";  // they lay in the bag once
    const std::string uuid = dew.uuid;
    host::Item& boots = *std::ranges::find(earlier.items, "night_boots", &host::Item::key);
    // One property is set to 0 and another is taken out altogether; the next game must give both
    // their former values.
    const int quality = std::exchange(boots.properties[EGP_PINZHI], 0);
    ASSERT_GT(quality, 0);
    const int starred = earlier.items.front().properties.extract(EGP_MAIN_BASEPRO_1).mapped();

    serve();
    const host::Role& role = realm().roles.front();
    // The goods under the old key leave the bag, and their count goes to the critters.
    EXPECT_EQ(role.purse.critters, critters + static_cast<uint32_t>(count));
    EXPECT_EQ(std::ranges::count(role.bag, uuid), 0);
    EXPECT_EQ(std::ranges::find(role.items, "night_boots", &host::Item::key)->properties.at(EGP_PINZHI),
              quality);
    EXPECT_EQ(role.items.front().properties.at(EGP_MAIN_BASEPRO_1), starred);
}

TEST_F(KeptWorld, SetsADamagedFileAsideAndLeavesAnotherGamesAlone)
{
    const std::string damaged = R"({"roles":[{"id":1001,"name":"阿)";
    folder_.write("kept/roles.json", damaged);
    serve();
    EXPECT_EQ(realm().roles.size(), 1u) << "the veteran";
    EXPECT_EQ(folder_.read("kept/roles.json.damaged1"), damaged);
    EXPECT_THAT(faults_, HasSubstr("roles.json can't be read"));
    faults_.clear();

    {
        // A second server takes the same folder while the first still runs. It must not write
        // there, even when it ends: no world is found until the first game ends and writes its
        // own.
        host::OwnServers second(sourcePath("sample"));
        second.game.keepIn(folder_.path() + "kept/");
    }
    EXPECT_EQ(world(), "");
    realm().roles.front().name = "阿梅";
    serve();
    EXPECT_EQ(realm().roles.front().name, "阿梅");
}

}  // namespace
