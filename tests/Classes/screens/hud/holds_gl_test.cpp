// Scripts hold the player and his fight, too.
#include "Classes/openers/interface.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/stages/panel/movingtargetpage1.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

namespace {

constexpr int kText = 180072;

TEST_F(PlayedTrack, WhoHasReadAMessageIsHeldNoMore)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 1000");
    // Each message has a way to show it and a track that waits for it, reads it and waits until it
    // has gone. The question has nothing to show because its track presses the button that asks.
    const struct {
        const char* what;
        std::function<void()> show;
        const char* read;
        // A card releases the player but leaves the scene asleep. The other two wake both.
        bool wakesScene = true;
    } kMessages[] = {
        {"a target", [] { OpenPage<CMovingTargetPage1>(kText, 0, 0, false, 0, 0); },
         "until movingtargetpage1.xml\nwait 3000\ntap 568 300\ngone movingtargetpage1.xml"},
        {"a card", [] { GetPage<CGamePromptPage>()->AddPromptNow(0, 31, kText, kText, -1); },
         "until gamepromptpage.xml\nwait 500\ntap 568 320\ngone gamepromptpage.xml", false},
        {"a question", [] {},
         "press namebarpage.xml 2000\nuntil msgboxpage.xml\nwait 300\npress msgboxpage.xml 1003\n"
         "gone msgboxpage.xml"},
    };
    for (const auto& [what, show, read, wakesScene] : kMessages) {
        SCOPED_TRACE(what);
        // Both holds are set before the message appears, so the checks below can pass only if
        // reading it has lifted them.
        GetMainPlayer()->BeginCannotMove(-1);
        GetCurrentScene()->Sleep(-1);
        show();
        play(std::string(read) + "\nwait 100");
        EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
        EXPECT_EQ(GetCurrentScene()->IsSleep(), !wakesScene);
    }
}

}  // namespace
