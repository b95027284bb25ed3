/*
 * Feeds key codes to the joypad and checks which keys it calls held and which touches it makes of
 * them. Outside cursor mode a key is just held; in cursor mode some keys begin a touch and end it
 * on release. These touches pass through the input manager's queue, so the fixture makes itself
 * the sink and updates the manager before it looks.
 */
#include "Classes/session/input/joypad.h"

#include "Classes/session/game_manager.h"
#include "ga/graphics/graphics.h"
#include "ga/input/input.h"
#include "ga/ui/manager.h"
#include "platform/gl/view.h"

using platform::Point;

namespace {

struct JoypadTest : testing::Test, ga::input::InputSink {
    JoypadTest()
    {
        platform::gl::view().setFrameSize({960, 640});
        ga::graphics::LoadDesignResolutionSet("");
        GameManager::GetInstance();  // it listens from its first use on
        ga::input::Manager::GetInstance().SetSink(this);
    }
    // The sink is this fixture, so the manager has to let go of it before it is gone.
    ~JoypadTest() override
    {
        ga::input::Manager::GetInstance().SetSink(nullptr);
        GameManager::DestroyManager();
    }

    void dispatchInput(const ga::input::tagTouchesEvent& event) override
    {
        touches.push_back(event.eTouchEventType);
        // The cursor starts in the middle of the frame of 960 by 640, hence 480 and 320.
        EXPECT_EQ(event.touches[0].current, (Point{480, 320}));
    }
    // Whether touches began or ended with the key, since the last call.
    std::vector<int> press(int key)
    {
        joypad::OnKeyDown(key);
        return seen();
    }
    std::vector<int> release(int key)
    {
        joypad::OnKeyUp(key);
        return seen();
    }
    // Updates the manager so that queued touches arrive, then hands them over and leaves the list
    // empty for the next call.
    std::vector<int> seen()
    {
        for (int frame = 0; frame < 4; ++frame)
            ga::input::Manager::GetInstance().Update();
        return std::exchange(touches, {});
    }

    std::vector<int> touches;
};

using Touches = std::vector<int>;
constexpr int kBegan = ga::input::TET_TOUCHES_BEGIN;
constexpr int kEnded = ga::input::TET_TOUCHES_END;

TEST_F(JoypadTest, HoldsKeysUntilTheyAreReleased)
{
    // Numbers that are no keys, below and above the range, must be ignored and not remembered.
    for (const int key : {-1, 20, 1 << 30}) {
        joypad::OnKeyDown(key);
        EXPECT_FALSE(joypad::IsKeyDown(key)) << key;
        joypad::OnKeyUp(key);
    }
    EXPECT_EQ(press(joypad::kSkill1), Touches());
    EXPECT_TRUE(joypad::IsKeyDown(joypad::kSkill1));
    EXPECT_EQ(release(joypad::kSkill1), Touches());
    EXPECT_FALSE(joypad::IsKeyDown(joypad::kSkill1));
}

TEST_F(JoypadTest, TouchesWithTheCursorAndEndsWhatItBegan)
{
    // Both keys go down before the mode changes. In cursor mode kUp no longer counts as held, and
    // releasing kSkill1 ends no touch because it began none.
    press(joypad::kUp);
    press(joypad::kSkill1);
    press(joypad::kCursorMode);
    EXPECT_FALSE(joypad::IsKeyDown(joypad::kUp));
    EXPECT_EQ(release(joypad::kSkill1), Touches()) << "held since before";
    EXPECT_EQ(press(joypad::kSkill1), Touches{kBegan});
    EXPECT_EQ(press(joypad::kSkill1), Touches()) << "some pads repeat keys";
    EXPECT_EQ(release(joypad::kSkill1), Touches{kEnded});
    EXPECT_EQ(press(joypad::kDown), Touches());

    EXPECT_EQ(press(joypad::kHealthPotion), Touches{kBegan});
    // Leaving the mode ends the touch that the potion key still holds, so its later release has
    // nothing left to end. kUp was not released in all this time and counts as held again.
    EXPECT_EQ(press(joypad::kCursorMode), Touches{kEnded});
    EXPECT_EQ(release(joypad::kHealthPotion), Touches());
    EXPECT_TRUE(joypad::IsKeyDown(joypad::kUp));
}

}  // namespace
