// A new player's first evening, from the login to the second stage.

#include <fstream>
#include <map>
#include <string>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

namespace {

// Plays one track twice, first as written and then with troubles spliced into its text, and
// demands the same end of both. The client's player and the server's role are read side by side,
// so a level or a sum of money that only one of them has is noticed. The second text is built from
// the same file, so a change to the track reaches both tests.
constexpr int kSecondStage = 1002;

class FirstEvening : public PlayedTrack {
protected:
    using PlayedTrack::PlayedTrack;

    // What she and the server have when all went well.
    void expectHappyEnd()
    {
        // Neither pointer is checked, so a track must have logged her in before this is called.
        const CPlayer& player = *GetMainPlayer();
        const host::Role& role = *realm().player();
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        EXPECT_EQ(player.GetLevel(), 3);
        EXPECT_EQ(role.level, 3);
        EXPECT_EQ(player.GetMoney(), role.purse.money);
        EXPECT_EQ(player.GetGoodsAmountInBags("plum_wine"), 1) << "for the first win";
        EXPECT_EQ(player.GetCritters(), 1u) << "they raise skills";
        EXPECT_EQ(role.mainTask.id, 1001);
        EXPECT_EQ(role.mainTask.state, taskItem::kHandedIn);
        EXPECT_GT(role.scores.at(kFirstStage), 0);
        // at() throws for a stage that isn't listed, so one that never opened fails here too.
        EXPECT_EQ(role.scores.at(kSecondStage), 0) << "open, but not won";
    }
};

TEST_F(FirstEvening, LeadsANewPlayerToTheSecondStage)
{
    ASSERT_TRUE(playFile("first_evening.track"));
    expectHappyEnd();
    EXPECT_EQ(std::get<int>(realm().player()->variables.at("DW_MONEY_RELIVE_NUM")), 0)
        << "the next fight asks the first price again";
}

// On a tablet, with something happening where the track takes these pictures.
class TroubledEvening : public FirstEvening {
protected:
    TroubledEvening() : FirstEvening(1024, 768) {}

    static std::string troubledTrack()
    {
        const std::string pause = "background\nwait 100\nforeground\n";
        const std::string cut = "server cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 1500\n";
        const std::map<std::string, std::string> troubles = {
            {"stage", "lose-surface\n"}, {"fight", pause},      {"auto_fight", cut},
            {"score", "lose-surface\n"}, {"home", cut + pause}, {"next", "lose-surface\n" + pause},
        };
        const std::string folder = sourcePath("sample/tracks/");
        std::ifstream file(folder + "first_evening.track");
        std::string track, line;
        while (std::getline(file, line)) {
            if (line.starts_with("include ")) {
                // play() gets the text alone, so the folder is put before the included name; 8 is
                // the length of "include ".
                track += "include " + folder + line.substr(8) + "\n";
            } else if (line.starts_with("shot ")) {
                // In "shot a/b/home.png" name is 9 and the last dot stands at 13, so the key is
                // "home". The picture itself is dropped, and its trouble, if it has one, takes its
                // place.
                const size_t name = line.rfind('/') + 1;
                if (const auto trouble = troubles.find(line.substr(name, line.rfind('.') - name));
                    trouble != troubles.end())
                    track += trouble->second;
            } else {
                track += line + "\n";
            }
        }
        return track;
    }
};

TEST_F(TroubledEvening, EndsAsWell)
{
    play(troubledTrack());
    ASSERT_FALSE(HasFailure());
    expectHappyEnd();
}

}  // namespace
