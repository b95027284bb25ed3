// The small server with tables that aren't those of the sample world.
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "Classes/data/json.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

namespace {

using testing::ElementsAre;
using testing::Pair;

// The game looks among its downloads first.
struct OtherWorld : PlayedTrack {
    static std::string sampleFile(const std::string& name)
    {
        std::ifstream file(sourcePath("sample/" + name), std::ios::binary);
        return {std::istreambuf_iterator(file), {}};
    }
    // Puts a file among the downloads, where it is found before the sample's file of the same
    // name.
    void write(const std::string& name, const std::string& content)
    {
        const std::filesystem::path path = folder_.path() + "/morel/" + name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
    }
    // Changes the first place alone. If the text isn't there, the expectation names it and
    // replace() throws, so a changed sample can't pass unseen.
    static std::string replaced(std::string text, const std::string& from, const std::string& to)
    {
        const size_t place = text.find(from);
        EXPECT_NE(place, text.npos) << from;
        return text.replace(place, from.size(), to);
    }
};

TEST_F(OtherWorld, HasTownsStagesAndTasksOfItsOwn)
{
    constexpr int kTown = 3000, kStage = 7401, kNextStage = 7402, kErrand = 7000;
    std::string scenes = sampleFile("data/sceneconfig.xml");
    scenes = replaced(scenes, R"(<Scene id="2000")", R"(<Scene id="3000")");
    scenes = replaced(scenes, R"(<Scene id="1005" mapid="1")", R"(<Scene id="7401" mapid="4")");
    write("data/sceneconfig.xml", scenes);
    // Stage 7402 names 7401 as the one before it, so it opens once 7401 has been given a score.
    write("data/customspassinformation.csv",
          "关卡\nID,INCHAPTER,PRESCENEID,OPENCORRESPONDING\n7401,4,0,0\n7402,4,7401,0\n");
    // The 70 in this row is the money that handing in the task must bring.
    write("data/task.csv", sampleFile("data/task.csv") +
                               "7000,60501,60502,2,1,70,0,0,0,0,0,0,1,lamp_keeper,lamp_keeper,60831,60832\n");
    // The tables are written before the restart, so that the game and the server both start with
    // them.
    restart();
    game_.serve(sourcePath("sample"));
    host::Role& veteran = realm().roles.front();
    EXPECT_THAT(veteran.scores, ElementsAre(Pair(kStage, 0)));
    EXPECT_EQ(describe(veteran)["maps"].at(0)["mapid"].number(), 4);
    veteran.scores[kStage] = 1;
    EXPECT_THAT(realm().openStages(veteran), ElementsAre(kNextStage));

    play("include " + sourcePath("sample/tracks/veteran.track"));
    // He goes from the new town into scene 1001 and leaves it by the message box. The way out must
    // lead back to 3000, which the sample's own tables don't have as a town.
    play(
        "server scene 3000\narrive\nserver scene 1001\narrive\n"
        "press namebarpage.xml 2000\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\narrive");
    EXPECT_EQ(GetCurrentSceneID(), kTown) << "where he came from";

    CPlayer& player = *GetMainPlayer();
    const uint32_t money = player.GetMoney();
    player.ExcuteScriptFunction("s_addquest", kErrand);
    play("wait 500");
    EXPECT_EQ(player.GetTaskState(kErrand), taskItem::kFinished);
    // The errand is finished as soon as it is taken on, so it can be handed in at once; each wait
    // leaves time for the server's answer.
    player.ExcuteScriptFunction("s_shelloutquest", kErrand);
    play("wait 500");
    EXPECT_EQ(player.GetTaskState(kErrand), taskItem::kHandedIn);
    EXPECT_EQ(player.GetMoney(), money + 70);
}

}  // namespace
