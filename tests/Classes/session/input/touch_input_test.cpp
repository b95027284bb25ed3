#include "Classes/session/input/touch_input.h"

#include <gtest/gtest.h>

#include "Classes/kit/page.h"
#include "Classes/kit/questions.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "ga/graphics/graphics.h"
#include "ga/input/input.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/gl/view.h"
#include "tests/support/hand_clock.h"

using platform::Point;
using platform::TouchPhase;

namespace {

// Notes what it hears of each finger.
struct Listener : ga::ui::Dialog {
    Listener() { ModifyStyle(ga::ui::HWS_VISIBLE, 0); }
    ga::ui::PointHit PtInWindowRect(POINTF) const override
    {
        return IsVisible() ? ga::ui::POINT_INSIDE : ga::ui::POINT_OUTSIDE;
    }
    bool TouchBegan(const platform::Touch& touch) override { return note("down", touch); }
    bool TouchEnded(const platform::Touch& touch) override { return note("up", touch); }
    bool TouchCancelled(const platform::Touch& touch) override { return note("gone", touch); }
    bool note(const char* what, const platform::Touch& touch)
    {
        heard += what + std::to_string(touch.id) + " ";
        return true;
    }
    std::string heard;
};

struct TouchInputTest : testing::Test, ga::input::InputSink {
    TouchInputTest()
    {
        platform::gl::view().setFrameSize({960, 640});
        ga::graphics::LoadDesignResolutionSet("");
        ga::ui::Manager::GetInstance();  // it listens from its first use on
        ga::input::Manager::GetInstance().SetSink(this);
        GameManager::GetInstance()->SetGameState(E_FIGHTLOOP);
    }
    ~TouchInputTest() override
    {
        ga::input::Manager::GetInstance().SetSink(nullptr);
        GameManager::DestroyManager();
    }

    void dispatchInput(const ga::input::tagTouchesEvent& event) override
    {
        events.push_back(event.eTouchEventType);
    }

    void touch(TouchPhase phase, Point point, int id = 0)
    {
        const platform::Touch touch{id, point, point, point};
        input.touches(phase, {&touch, 1});
    }
    // What reached the screens since the last call.
    std::vector<int> seen()
    {
        events.clear();
        for (int frame = 0; frame < 8; ++frame)
            ga::input::Manager::GetInstance().Update();
        return events;
    }
    // As on a compass with the top of the screen in the north.
    std::string direction() const
    {
        const Joystick::Directions flags = input.joystick().directions();
        return std::string(flags.up ? "n" : "") + (flags.down ? "s" : "") + (flags.left ? "w" : "") +
               (flags.right ? "e" : "");
    }

    TouchInput input;
    std::vector<int> events;
};

TEST_F(TouchInputTest, TurnADragIntoOneOfEightDirections)
{
    touch(TouchPhase::Began, {150, 150});
    const struct {
        Point offset;
        const char* direction;
    } track[] = {
        {{19, 0}, ""},     {{40, 0}, "e"},   {{40, 16}, "e"},    {{40, 17}, "ne"},  {{40, 40}, "ne"},
        {{16, 40}, "n"},   {{17, 40}, "ne"}, {{-16, 40}, "n"},   {{-17, 40}, "nw"}, {{-40, 40}, "nw"},
        {{-40, 0}, "w"},   {{10, 10}, "w"},  {{-40, -17}, "sw"}, {{0, -40}, "s"},   {{17, -40}, "se"},
        {{40, -17}, "se"}, {{40, -16}, "e"},
    };
    for (const auto& [offset, expected] : track) {
        touch(TouchPhase::Moved, {150 + offset.x, 150 + offset.y});
        EXPECT_EQ(direction(), expected) << offset.x << " " << offset.y;
    }

    touch(TouchPhase::Moved, {350, 150});
    EXPECT_NEAR(input.joystick().centre().x, 350 - 196 / 3.0f, 0.01f) << "the base follows";
    EXPECT_FLOAT_EQ(input.joystick().centre().y, 150);
    touch(TouchPhase::Ended, {350, 150});
    EXPECT_EQ(direction(), "");
}

TEST_F(TouchInputTest, LetOnlyAFingerInTheCornerSteer)
{
    const auto steers = [&](Point point) {
        touch(TouchPhase::Began, point);
        const bool isHeld = input.joystick().isHeld();
        touch(TouchPhase::Ended, point);
        return isHeld;
    };
    EXPECT_TRUE(steers({100, 100}));
    EXPECT_FALSE(steers({300, 300}));

    input.EnableOperation(false);
    EXPECT_FALSE(steers({100, 100}));
    input.EnableOperation(true);
    GameManager::GetInstance()->SetGameState(E_VERSIONUPDATE);
    EXPECT_FALSE(steers({100, 100}));
}

TEST_F(TouchInputTest, ForgetFingersThatTheSystemTakesAway)
{
    touch(TouchPhase::Began, {100, 100}, 3);
    touch(TouchPhase::Moved, {200, 100}, 3);
    EXPECT_EQ(direction(), "e");
    touch(TouchPhase::Cancelled, {200, 100}, 3);
    EXPECT_FALSE(input.joystick().isHeld());
    EXPECT_EQ(direction(), "");
    Point point;
    EXPECT_FALSE(ga::input::Manager::GetInstance().GetTouchPointByID(3, point));
    EXPECT_EQ(seen(), std::vector<int>({0, 2, 3}));
}

TEST_F(TouchInputTest, TellAScreenWhenEachOfItsFingersLeaves)
{
    using enum TouchPhase;
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    ga::input::Manager::GetInstance().SetSink(&ui);
    const auto both = [&](TouchPhase phase) {
        const platform::Touch fingers[] = {{1, {500, 500}, {500, 500}, {500, 500}},
                                           {2, {600, 500}, {600, 500}, {600, 500}}};
        input.touches(phase, fingers);
    };
    const auto withoutInput = [&](TouchPhase phase) {
        input.SetCanInput(false);
        both(phase);
        touch(Began, {500, 500}, 1);
        touch(Ended, {500, 500}, 1);
    };
    Listener* popup = nullptr;
    const struct {
        const char* what;
        std::function<void()> then;
        const char* heard;
    } cases[] = {
        {"two lifted at once", [&] { both(Ended); }, "down1 down2 up1 up2 "},
        {"two taken away at once", [&] { both(Cancelled); }, "down1 down2 gone1 gone2 "},
        {"lifted while input is off", [&] { withoutInput(Ended); }, "down1 down2 gone1 gone2 "},
        {"taken away while input is off", [&] { withoutInput(Cancelled); }, "down1 down2 gone1 gone2 "},
        {"when input is on again",
         [&] {
             input.SetCanInput(false);
             input.SetCanInput(true);
             both(Ended);
         },
         "down1 down2 up1 up2 "},
        {"behind a popup",
         [&] {
             popup->Open(true);
             both(Cancelled);
         },
         "down1 down2 gone1 gone2 "},
    };
    for (const auto& [what, then, heard] : cases) {
        popup = static_cast<Listener*>(ui.AddDialog(std::make_unique<Listener>()));
        popup->Close();
        auto* screen = static_cast<Listener*>(ui.AddDialog(std::make_unique<Listener>()));
        input.SetCanInput(true);
        touch(Began, {500, 500}, 1);
        touch(Began, {600, 500}, 2);
        seen();
        then();
        seen();
        EXPECT_EQ(screen->heard, heard) << what;
        ui.Destroy();
    }
}

TEST_F(TouchInputTest, LetNoSecondTapPayOrHitWhatTheFirstOneHasBroughtUp)
{
    HandClock clock;
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    ga::input::Manager::GetInstance().SetSink(&ui);
    auto* screen = static_cast<Listener*>(ui.AddDialog(std::make_unique<Listener>()));
    auto* popup = static_cast<Listener*>(ui.AddDialog(std::make_unique<Listener>()));
    auto* notice = static_cast<Page*>(ui.AddDialog(std::make_unique<Page>()));
    notice->OnTapBeside([] {});
    const auto tap = [&](Point point) {
        touch(TouchPhase::Began, point);
        ga::input::Manager::GetInstance().Update();
        touch(TouchPhase::Ended, point);
        ga::input::Manager::GetInstance().Update();
    };
    const struct {
        const char* what;
        ga::ui::Dialog* first;
        ga::ui::Dialog* then;
        int pause;  // ms
        Point second;
        bool isHeard, canPay;
        int firstLag = 0, secondLag = 0;  // how long after the beginning of its frame each one is heard
    } cases[] = {
        {"a double tap", screen, screen, 100, {510, 500}, true, false},
        {"two taps", screen, screen, 400, {510, 500}, true, true},
        {"two places", screen, screen, 100, {540, 500}, true, true},
        {"a double tap that opens something", screen, popup, 100, {510, 500}, false, false},
        {"a double tap that closes something", popup, screen, 100, {510, 500}, false, false},
        {"a tap that waves something away", notice, screen, 100, {510, 500}, true, true},
        {"a double tap that begins in a long frame", screen, popup, 500, {510, 500}, false, false, 400},
        {"a double tap that ends in a long frame", screen, popup, 30, {510, 500}, false, false, 0, 400},
    };
    for (const auto& [what, first, then, pause, second, isHeard, canPay, firstLag, secondLag] : cases) {
        clock.pass(1000);
        first->BeginPopup();
        clock.lag(firstLag);
        tap({500, 500});
        first->Close();
        then->BeginPopup();
        screen->heard = popup->heard = "";
        clock.pass(pause - firstLag);
        clock.lag(secondLag);
        tap(second);
        EXPECT_EQ(screen->heard + popup->heard, isHeard ? "down0 up0 " : "") << what;
        if (isHeard) {
            EXPECT_EQ(CanPay(1, 1, [] {}), canPay) << what;
        }
        then->Close();
    }

    // Of many quick taps some count, and a second half stays one whatever other fingers do.
    clock.pass(1000);
    screen->BeginPopup();
    std::string paid;
    for (int taps = 0; taps < 5; ++taps) {
        tap({500, 500});
        paid += CanPay(1, 1, [] {}) ? "y" : "n";
        clock.pass(200);
    }
    EXPECT_EQ(paid, "ynyny");
    clock.pass(1000);
    tap({500, 500});
    touch(TouchPhase::Began, {500, 500});
    touch(TouchPhase::Began, {900, 500}, 1);
    touch(TouchPhase::Ended, {500, 500});
    for (int frame = 0; frame < 3; ++frame)
        ga::input::Manager::GetInstance().Update();
    EXPECT_FALSE(CanPay(1, 1, [] {}));
    touch(TouchPhase::Ended, {900, 500}, 1);
    seen();

    // Nor does it complete the guide that the first one has brought.
    clock.pass(1000);
    tap({500, 500});
    SetGuideParameter(false, true, 0, {}, {400, 600, 400, 600});
    tap({500, 500});
    EXPECT_TRUE(GetTouchGuide().m_bGuideState);
    clock.pass(300);
    tap({500, 500});
    EXPECT_FALSE(GetTouchGuide().m_bGuideState);

    // Both halves may come before the first one does anything.
    const auto tapTwiceAtOnce = [&](const std::function<void()>& does) {
        clock.pass(1000);
        screen->BeginPopup();
        screen->heard = popup->heard = "";
        for (int half = 0; half < 2; ++half) {
            touch(TouchPhase::Began, {500, 500});
            touch(TouchPhase::Ended, {500, 500});
        }
        for (int frame = 0; frame < 2; ++frame)
            ga::input::Manager::GetInstance().Update();
        does();
        seen();
        return screen->heard + popup->heard;
    };
    EXPECT_EQ(tapTwiceAtOnce([] {}), "down0 up0 down0 up0 ");
    EXPECT_EQ(tapTwiceAtOnce([&] { popup->BeginPopup(); }), "down0 up0 ");
    popup->Close();

    // Or the second finger is down already.
    tapTwiceAtOnce([] {});
    touch(TouchPhase::Began, {500, 500});
    popup->BeginPopup();
    touch(TouchPhase::Ended, {500, 500});
    seen();
    EXPECT_EQ(popup->heard, "gone0 ");
    ui.Destroy();
}

TEST_F(TouchInputTest, ReachNothingWhileInputIsOff)
{
    input.SetCanInput(false);
    touch(TouchPhase::Began, {100, 100}, 5);
    EXPECT_FALSE(input.joystick().isHeld());
    Point point;
    EXPECT_TRUE(ga::input::Manager::GetInstance().GetTouchPointByID(5, point));
    touch(TouchPhase::Ended, {100, 100}, 5);
    EXPECT_TRUE(seen().empty());
    touch(TouchPhase::Cancelled, {100, 100}, 6);
    EXPECT_EQ(seen(), std::vector<int>({3})) << "screens may hold a finger that nothing else ends";

    input.keyBackClicked();
    input.keyMenuClicked();
    EXPECT_EQ(seen(), std::vector<int>({4, 5}));
}

}  // namespace
