// The whole game with its own servers, as ./play --offscreen --fast has it, for tests of the sample's tracks:
//
//     TEST_F(PlayedTrack, Bag)
//     {
//         ASSERT_TRUE(playFile("bag.track"));
//         EXPECT_EQ(GetMainPlayer()->...);
//         play("server cut\nwait 3000");
#pragma once

#include "tests/support/messages.h"
#include "tests/support/played_game.h"

class PlayedTrack : public PlayedGame {
protected:
    // Two towns and a stage.
    static constexpr int kLanternMarket = 1000, kFerry = 2000, kFirstStage = 1001;

    explicit PlayedTrack(int width = 1136, int height = 640);
    ~PlayedTrack() override;

    // A file of sample/tracks. False when it or anything before it has failed, or the log names a fault.
    bool playFile(const std::string& name);
    host::GameServer& server() { return game_.servers->game; }
    // The records of a kind that it has got.
    template <class Record>
    std::vector<Record> sent()
    {
        return only<Record>(server().requests());
    }
    // What the server has.
    host::Realm& realm() { return game_.servers->realm; }

    std::string log_;  // all that the game has logged
    // The lines that tell of something missing or of a script that has failed. There must be none in the end:
    // a test that brings one about clears it.
    std::string faults_;
};
