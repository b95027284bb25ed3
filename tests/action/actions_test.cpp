/*
 * Runs actions on an icon in steps of half a second and compares its place or looks with what the
 * action should have reached. The first update after an action is added shows its start, and time
 * counts from the next one. An icon owns the actions it runs, and creation or reversal gives null
 * where no valid action can result.
 */
#include "action/actions.h"

#include "action/icon.h"
#include "tests/support/floats.h"

using namespace action;

namespace {

// Holds a function rather than an action, since an action is moved into the icon that runs it.
struct Case {
    const char* what;
    std::function<std::unique_ptr<Action>()> make;
    std::vector<kmVec2> path;  // after each step
};

const kmVec2 kRight = {100, 0}, kUp = {0, 60};

TEST(ActionsTest, MoveAnIconAlongTheirWay)
{
    const Case cases[] = {
        {"the first step shows the start",
         [] { return MoveBy::create(1, kRight); },
         {{0, 0}, {50, 0}, {100, 0}, {100, 0}}},
        {"to a place and back",
         [] { return MoveTo::create(1, kmVec2(20, 40)); },
         {{0, 0}, {10, 20}, {20, 40}}},
        {"in jumps",
         [] { return JumpBy::create(2, kRight, 10, 2); },
         {{0, 0}, {25, 10}, {50, 0}, {75, 10}, {100, 0}}},
        {"along a curve",
         [] {
             // The end comes first, then the two control points. Halfway, x is 3/8 * 0 + 3/8 * 80
             // + 1/8 * 80 = 40 and y is 3/8 * 80 + 3/8 * 80 = 60.
             return BezierBy::create(1, BezierConfig{{80, 0}, {0, 80}, {80, 80}});
         },
         {{0, 0}, {40, 60}, {80, 0}}},
        {"in a sequence with a repeat, as long as the rest",
         [] {
             // The repeat takes 2 seconds and the pause half a second. MoveTo takes its start when
             // its turn comes, at (200, 120), so halfway it is at (100, 60).
             return Sequence::create(
                 Repeat::create(Sequence::create(MoveBy::create(0.5f, kRight), MoveBy::create(0.5f, kUp)), 2),
                 DelayTime::create(0.5f), MoveTo::create(1, kmVec2(0, 0)));
         },
         {{0, 0}, {100, 0}, {100, 60}, {200, 60}, {200, 120}, {200, 120}, {100, 60}, {0, 0}, {0, 0}}},
        {"the other way round",
         [] { return Sequence::create(MoveBy::create(0.5f, kRight), MoveBy::create(1, kUp))->reverse(); },
         {{0, 0}, {0, -30}, {0, -60}, {-100, -60}}},
        {"for ever",
         [] { return RepeatForever::create(MoveBy::create(1, kRight)); },
         {{0, 0}, {50, 0}, {100, 0}, {150, 0}, {200, 0}}},
    };
    for (const auto& [what, make, path] : cases) {
        ActionIcon icon(0, 0), copy(0, 0);
        // The copy is taken before the first update, so both icons must go the same way from the
        // start.
        copy.runAction(icon.runAction(make())->clone());
        for (const kmVec2& place : path) {
            icon.update(0.5f);
            copy.update(0.5f);
            EXPECT_THAT(Floats(icon.getPosition()), Near(Floats(place), 0.001f)) << what;
            EXPECT_THAT(Floats(copy.getPosition()), Near(Floats(place), 0.001f)) << what << ", copied";
        }
    }
}

TEST(ActionsTest, MovesAddUpWhileOthersPause)
{
    ActionIcon icon(0, 0);
    icon.runAction(MoveBy::create(1, kRight));
    Action* up = icon.runAction(MoveBy::create(1, kUp));
    up->setTag(7);
    // An update without time uses up the first step, so that the next half second counts in full.
    icon.update(0);
    icon.getActions().pauseActionByTag(7);
    // Up is paused and stays at 0 while right reaches 50. Each move adds its own change, so the
    // two don't overwrite each other.
    icon.update(0.5f);
    icon.getActions().resumeAction(up);
    icon.update(0.5f);
    EXPECT_TRUE(vecEquals(icon.getPosition(), {100, 30}));
    // This ends the action, so its pointer isn't used any more. The upward move stops at 30 of 60.
    icon.getActions().removeActionByTag(7);
    icon.update(0.5f);
    EXPECT_TRUE(vecEquals(icon.getPosition(), {100, 30}));
}

TEST(ActionsTest, ChangeHowAnIconLooks)
{
    ActionIcon icon(0, 0);
    // Of the four steps the first starts the action and the next two complete one second, which
    // leaves one to spare.
    const auto run = [&icon](std::unique_ptr<Action> action) {
        icon.runAction(std::move(action));
        for (int i = 0; i < 4; ++i)
            icon.update(0.5f);
    };
    icon.setRotation(350);
    run(RotateTo::create(1, 90.0f));
    // From 350 to 90 the short way is 100 forward, and the sum isn't brought back below 360.
    EXPECT_FLOAT_EQ(icon.getRotation(), 450) << "the short way";
    icon.setScale(2, 3);
    run(ScaleBy::create(1, 2.0f));
    EXPECT_FLOAT_EQ(icon.getScaleY(), 6);
    run(TintBy::create(1, -55, -300, 20));
    // Each channel is held between 0 and 255: 255 - 55 = 200, 255 - 300 gives 0, and 255 + 20
    // gives 255.
    EXPECT_EQ(icon.getColor3B(), (Color3B{200, 0, 255}));
    run(Sequence::create(Blink::create(1, 3), DelayTime::create(0.1f)));
    EXPECT_TRUE(icon.isVisible());

    // The way back ends where the way there began, though that is gone by then.
    icon.setOpacity(90);
    auto out = FadeOut::create(1);
    auto back = out->reverse();
    run(std::move(out));
    EXPECT_EQ(icon.getOpacity(), 0);
    run(std::move(back));
    EXPECT_EQ(icon.getOpacity(), 90);
}

TEST(ActionsTest, RefuseWhatCantBe)
{
    EXPECT_FALSE(JumpBy::create(1, kUp, 10, -1));
    EXPECT_FALSE(Blink::create(1, -1));
    EXPECT_FALSE(Sequence::create(std::vector<std::unique_ptr<Action>>()));
    // A part that couldn't be created makes the whole sequence null, so checking the outermost
    // result is enough.
    EXPECT_FALSE(Sequence::create(MoveBy::create(1, kUp), Blink::create(1, -1)));
    EXPECT_FALSE(RepeatForever::create(nullptr));
    // RotateTo has no way back, so the sequence around it has none either.
    EXPECT_FALSE(Sequence::create(MoveBy::create(1, kUp), RotateTo::create(1, 90.0f))->reverse());
}

}  // namespace
