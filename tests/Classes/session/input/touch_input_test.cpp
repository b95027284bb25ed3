/*
 * Follows fingers from TouchInput through the joystick and the input manager's queue to the
 * dialogs, and checks which taps press a button. TouchInputTest makes itself the sink and sees the
 * kinds of events that come out of the queue. Taps makes the TouchInput the sink instead, so that
 * real pages get the touches. Time there moves by a hand clock, and each frame passes the time,
 * notes the picture, empties the queue and lets the dialogs act, in this order. The manager, the
 * game and the remembered taps are shared by all tests, so the fixtures clear them when they end.
 */
#include "Classes/session/input/touch_input.h"

#include <gtest/gtest.h>

#include "Classes/kit/page.h"
#include "Classes/kit/taps.h"
#include "Classes/net/client_connect.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/server_clock.h"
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
    // It covers every point while it is visible, so whichever listener is open and on top gets the
    // touch.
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
    // Grows by words such as "down1 up1 ", with the finger's number, so the order can be compared
    // as well.
    std::string heard;
};

struct TouchInputTest : testing::Test, ga::input::InputSink {
    TouchInputTest()
    {
        platform::gl::view().setFrameSize({960, 640});
        ga::graphics::LoadDesignResolutionSet("");
        // Steering depends on the state of the game: a later test shows that the joystick isn't
        // held in E_VERSIONUPDATE.
        GameManager::GetInstance()->SetGameState(E_FIGHTLOOP);
        ga::input::Manager::GetInstance().SetSink(this);
    }
    // The manager must drop its pointer to this fixture before the fixture goes.
    ~TouchInputTest() override
    {
        ga::input::Manager::GetInstance().SetSink(nullptr);
        GameManager::DestroyManager();
    }

    void dispatchInput(const ga::input::tagTouchesEvent& event) override
    {
        events.push_back(event.eTouchEventType);
    }

    // Goes to the fixture's own TouchInput, not to that of the GameManager. All three points of
    // the touch are the same, so it carries no movement of its own.
    void touch(TouchPhase phase, Point point, int id = 0)
    {
        const platform::Touch touch{id, point, point, point};
        input.touches(phase, {&touch, 1});
    }
    // What reached the screens since the last call.
    std::vector<int> seen()
    {
        // Cleared first, so just what these eight updates deliver is returned.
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
    // The offsets are from where the finger came down. A direction turns diagonal at 22.5 degrees,
    // whose tangent is about 0.414: 16 / 40 = 0.4 is still east, 17 / 40 = 0.425 is north-east. An
    // offset of 19 is too short to give a direction at first, and the short 10, 10 later keeps the
    // west that was there before.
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

    // 200 to the right is further than the stick reaches, so its centre is pulled along and stays
    // 196 / 3, about 65.3, behind the finger, at about 284.7.
    touch(TouchPhase::Moved, {350, 150});
    EXPECT_NEAR(input.joystick().centre().x, 350 - 196 / 3.0f, 0.01f) << "the base follows";
    EXPECT_FLOAT_EQ(input.joystick().centre().y, 150);
    touch(TouchPhase::Ended, {350, 150});
    EXPECT_EQ(direction(), "");
}

TEST_F(TouchInputTest, LetOnlyAFingerInTheCornerSteer)
{
    // Ends its touch before it returns, so that no finger is left on the joystick for the next
    // question.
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

TEST_F(TouchInputTest, OnlySteerFromBesideThePicture)
{
    // A finger left of the picture, with a negative x, can still hold the joystick.
    touch(TouchPhase::Began, {-40, 150}, 3);
    EXPECT_TRUE(input.joystick().isHeld());
    touch(TouchPhase::Ended, {-40, 150}, 3);
    EXPECT_FALSE(input.joystick().isHeld());
    // Right of, below and above the picture of 960 by 640. The manager doesn't even remember these
    // fingers.
    for (const Point point : {Point{1000, 500}, {500, -1}, {500, 641}}) {
        touch(TouchPhase::Began, point, 3);
        EXPECT_TRUE(ga::input::Manager::GetInstance().GetCurTouchesPoint().empty());
        touch(TouchPhase::Ended, point, 3);
    }
    // None of the touches above has reached the screens, not even the one that steered.
    EXPECT_TRUE(seen().empty());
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
    // The manager has forgotten the finger too, so nothing goes on treating it as held.
    EXPECT_FALSE(ga::input::Manager::GetInstance().GetTouchPointByID(3, point));
    // One event for each call above, in their order: begun, moved, cancelled.
    EXPECT_EQ(seen(), std::vector<int>({0, 2, 3}));
}

TEST_F(TouchInputTest, TellAScreenWhenEachOfItsFingersLeaves)
{
    using enum TouchPhase;
    HandClock clock;
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    // Takes the fixture's place as the sink, so the touches reach the dialogs. From here on seen()
    // serves to empty the queue, and its result isn't used.
    ga::input::Manager::GetInstance().SetSink(&input);
    const auto both = [&](TouchPhase phase) {
        const platform::Touch fingers[] = {{1, {500, 500}, {500, 500}, {500, 500}},
                                           {2, {600, 500}, {600, 500}, {600, 500}}};
        input.touches(phase, fingers);
    };
    // Input goes off while both fingers are down. After they have left, finger 1 comes and goes
    // once more, which the screen must not hear of.
    const auto withoutInput = [&](TouchPhase phase) {
        input.SetCanInput(false);
        both(phase);
        touch(Began, {500, 500}, 1);
        touch(Ended, {500, 500}, 1);
    };
    // Declared before the table because a case refers to it, while the loop sets it anew for each
    // case.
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
        // Cases that switch input off leave it so.
        input.SetCanInput(true);
        NotePicture();
        // A second passes before the fingers come, so the screen has not just appeared under them.
        clock.pass(1000);
        touch(Began, {500, 500}, 1);
        touch(Began, {600, 500}, 2);
        seen();
        then();
        seen();
        EXPECT_EQ(screen->heard, heard) << what;
        // Deletes both listeners, so they can't take the touches of the next case. After this the
        // pointers must not be used.
        ui.Destroy();
    }
}

// Of 200 by 200 units in the middle, with two buttons all over. Notes what their presses do.
struct Pad : Page {
    Pad()
    {
        // Left, right, top, bottom: from 400 to 600 both ways.
        const RECTF rect{400, 600, 400, 600};
        SetRect(&rect);
        // Button 1 covers x from 450 to 600 and button 2 from 400 to 449.
        AddControl("Button", "1", "450,400,150,200", "", "0", "", "HWS_VISIBLE,");
        AddControl("Button", "2", "400,400,49,200", "", "0", "", "HWS_VISIBLE,");
        for (const unsigned button : {1, 2}) {
            OnClick(button, kNoSound, [this] {
                // Counted before act() runs, so act can already read the number of this press.
                ++presses;
                act();
            });
        }
    }
    // Sets the count back to 0, so each check sees the presses since the last one.
    int takePresses() { return std::exchange(presses, 0); }

    std::function<void()> act = [] {};
    int presses = 0;
};

struct Taps : TouchInputTest {
    // The pad is open for 20 frames of 30 ms, or 600 ms, before the first tap, so it isn't new
    // under the finger.
    Taps()
    {
        ga::input::Manager::GetInstance().SetSink(&input);
        pad->Open(false);
        frames(20);
    }
    ~Taps() override
    {
        // What is remembered of taps outlives the fixture and would change how the next test's
        // first tap counts.
        ForgetAllTaps();
        ui.Destroy();
    }

    // The manager owns the dialog, so the pointer holds until ui.Destroy(). It starts hidden;
    // tests open it when they need it.
    template <class T>
    T* add()
    {
        auto* dialog = static_cast<T*>(ui.AddDialog(std::make_unique<T>()));
        dialog->ShowWindow(false);
        return dialog;
    }
    void frame(int ms)
    {
        clock.pass(ms);
        // The picture is noted before the touches are handed out, so they are judged by what was
        // visible when the frame began.
        NotePicture();
        ga::input::Manager::GetInstance().Update();
        ui.HandleInput();
    }
    void frames(int count)
    {
        for (int i = 0; i < count; ++i)
            frame(30);
    }
    // Both halves go into the queue with no frame between them.
    void tap(Point point, int id = 0)
    {
        touch(TouchPhase::Began, point, id);
        touch(TouchPhase::Ended, point, id);
    }
    void tapAndWait(Point point, int count)
    {
        tap(point);
        frames(count);
    }

    // kLeft lies on button 2 and kRight on button 1 of a pad. All pads share one place, so the
    // same points hit whichever is on top.
    static constexpr Point kLeft{425, 500}, kRight{500, 500};
    HandClock clock;
    // Has to stand before the pads, whose initialisers call add() and so use it.
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    Pad* pad = add<Pad>();
    Pad* popup = add<Pad>();
};

TEST_F(Taps, EachCountsOnWhatStaysButTheSecondHalfOfADoubleTap)
{
    // Four frames of 30 ms put taps 120 ms apart, too close for both to count: of nine such taps
    // the 1st, 3rd, 5th, 7th and 9th press, which makes 5. With 330 ms between them all count, and
    // so do quick ones if each press calls LetNextTapCount(). The long frame checks that a delay
    // of 600 ms doesn't turn a double tap into two.
    const struct {
        const char* what;
        std::vector<int> framesBetween;  // ms
        int taps, presses;
        bool isStep = false;
        int lag = 0;  // ms of the frame in which the next one comes
    } cases[] = {
        {"three a second", {100, 100, 100, 30}, 5, 5},
        {"a double tap", {30, 30, 30, 30}, 2, 1},
        {"two within one frame", {}, 2, 1},
        {"two, the second during a long frame", {30, 30, 30}, 2, 1, false, 600},
        {"who hammers on it", {30, 30, 30, 30}, 9, 5},
        {"who steps through something", {30, 30}, 9, 9, true},
    };
    for (const auto& [what, framesBetween, taps, presses, isStep, lag] : cases) {
        // This stays set after the loop, so with the last case's flag the presses further down
        // call LetNextTapCount() too.
        pad->act = [isStep = isStep] {
            if (isStep)
                LetNextTapCount();
        };
        for (int i = 0; i < taps; ++i) {
            tap({500, 500});
            for (const int ms : framesBetween)
                frame(ms);
            clock.lag(lag);
        }
        // Gives the last press time to act before it is counted.
        frames(20);
        EXPECT_EQ(pad->takePresses(), presses) << what;
    }

    // After a near miss, and after a finger was dragged there.
    tap({500, 380});
    frames(2);
    tap({500, 405});
    frames(20);
    touch(TouchPhase::Began, {300, 500});
    touch(TouchPhase::Moved, {500, 500});
    touch(TouchPhase::Ended, {500, 500});
    frames(3);
    tap({500, 500});
    frames(20);
    // One press from each half. The tap at 380 was 20 below the pad's edge and pressed nothing, so
    // the one at 405 isn't its second half. The dragged finger came down outside, at 300, and
    // pressed nothing either.
    EXPECT_EQ(pad->takePresses(), 2);

    // Thumbs rest on what they press.
    tap({500, 500});
    frames(4);
    touch(TouchPhase::Began, {500, 500});
    // The second finger comes 120 ms after the tap and stays for 300 ms. Its press must count when
    // it leaves.
    frames(10);
    touch(TouchPhase::Ended, {500, 500});
    frames(5);
    EXPECT_EQ(pad->takePresses(), 2);
}

TEST_F(Taps, OfAThumbThatRestsMeanWhatLayThereWhenItCame)
{
    constexpr Point kPlace{500, 500}, kBeside{420, 420};
    // Leaves a thumb on the pad: a first tap presses, 150 ms later a finger comes down and stays
    // for 450 ms. Just the first press has been counted then, and the caller has to end the touch.
    const auto rest = [&] {
        frames(20);
        tap(kPlace);
        frames(5);
        touch(TouchPhase::Began, kPlace);
        frames(15);
        EXPECT_EQ(pad->takePresses(), 1);
    };
    rest();
    touch(TouchPhase::Ended, kPlace);
    touch(TouchPhase::Began, kBeside);
    frames(5);
    touch(TouchPhase::Ended, kBeside);
    frames(5);
    // One press is from the lifted thumb and one from the tap beside it, which lies on the other
    // button.
    EXPECT_EQ(pad->takePresses(), 2) << "it taps elsewhere at once";

    rest();
    popup->BeginPopup();
    frames(15);
    // The thumb came down on the pad but leaves over the popup. Neither may be pressed: the next
    // rest() would count a press too many on the pad.
    touch(TouchPhase::Ended, kPlace);
    frames(5);
    EXPECT_EQ(popup->takePresses(), 0) << "this came later";
    popup->Close();

    rest();
    // The cancel frees the thumb. The next one comes while input is off, and turning it on before
    // the thumb leaves must not make a press of it.
    touch(TouchPhase::Cancelled, kPlace);
    input.SetCanInput(false);
    touch(TouchPhase::Began, kPlace);
    input.SetCanInput(true);
    touch(TouchPhase::Ended, kPlace);
    frames(5);
    EXPECT_EQ(pad->takePresses(), 0) << "it came while input was off";
}

TEST_F(Taps, MeanNothingThatHasJustComeUnderTheFinger)
{
    const auto tapTwice = [&] {
        tap({500, 500});
        frames(5);
        tap({500, 500});
        frames(20);
    };
    // The first tap opens the popup over the pad, so the second, 150 ms later, lands on something
    // its finger wasn't meant for. After a pause of 600 ms the popup can be pressed.
    pad->act = [&] { popup->BeginPopup(); };
    tapTwice();
    EXPECT_EQ(popup->takePresses(), 0);
    tap({500, 500});
    frames(20);
    EXPECT_EQ(popup->takePresses(), 1);

    // It closes by itself, and whoever meant it hits nothing below.
    popup->Close();
    frames(5);
    tap({500, 500});
    frames(20);
    // The one press is the first tap of tapTwice(). The tap 150 ms after the popup closed was
    // aimed at the popup and must not reach the pad.
    EXPECT_EQ(pad->takePresses(), 1);

    // Nor does whoever has meant it too soon.
    tap({500, 500});
    frames(5);
    tap({500, 500});
    frames(2);
    popup->Close();
    frames(4);
    tap({500, 500});
    frames(20);
    // Again just the opening tap counts. The second fell on the popup too early, and the third was
    // meant for the popup, which had closed 120 ms before.
    EXPECT_EQ(pad->takePresses(), 1);

    // Who was tapping on and on has to notice first.
    pad->act = [&] {
        // Lets taps 120 ms apart count one by one. The third opens the popup, and the four that
        // follow must not press it.
        LetNextTapCount();
        if (pad->presses == 3)
            popup->BeginPopup();
    };
    for (int taps = 0; taps < 7; ++taps) {
        tap({500, 500});
        frames(4);
    }
    EXPECT_EQ(pad->takePresses(), 3);
    EXPECT_EQ(popup->takePresses(), 0);
    // After this pause of 600 ms the finger has stopped, and the next tap counts within two
    // frames.
    frames(20);
    tap({500, 500});
    frames(2);
    EXPECT_EQ(popup->takePresses(), 1);
}

// Its buttons lie where others do that have been pressed before.
TEST_F(Taps, AnswerAQuestionAtOnce)
{
    Pad* question = add<Pad>();
    // Pad, popup and question lie on the same spot, and a press on one opens the next.
    pad->act = [&] { popup->BeginPopup(); };
    popup->act = [&] { question->BeginPopup(); };
    tapAndWait(kRight, 30);
    tapAndWait(kLeft, 30);
    question->Close();
    frames(30);
    tapAndWait(kRight, 10);
    // The popup's left button was pressed earlier. The question, opened 300 ms ago by the right
    // one, has to take this tap all the same.
    tapAndWait(kLeft, 10);
    EXPECT_EQ(question->takePresses(), 1);
}

TEST_F(Taps, GoOnAtOnceBehindWhatTheyHaveClosed)
{
    Pad* question = add<Pad>();
    // Button 1 becomes the closing cross of both, while button 2 keeps its act.
    for (Pad* page : {popup, question})
        page->OnClose(1, kNoSound);
    popup->act = [&] { question->BeginPopup(); };
    popup->BeginPopup();
    frames(30);
    tapAndWait(kLeft, 30);
    // The first tap closes the question and the second, 300 ms later at the same place, the popup.
    // So the left tap that follows reaches the pad.
    for (int crosses = 0; crosses < 2; ++crosses)
        tapAndWait(kRight, 10);
    tapAndWait(kLeft, 10);
    EXPECT_EQ(pad->takePresses(), 1);
}

// It has uncovered a page before.
TEST_F(Taps, GoOnAtOnceBehindAButtonThatClosesItsDialog)
{
    Pad* question = add<Pad>();
    question->act = [&] { question->Close(); };
    popup->BeginPopup();
    frames(30);
    tapAndWait(kLeft, 30);
    // The first round uncovers the popup. In the last one the popup is closed beforehand, so the
    // same button uncovers the pad, which the tap after the loop has to press.
    for (const bool isLast : {false, true}) {
        if (isLast)
            popup->Close();
        question->BeginPopup();
        frames(30);
        tapAndWait(kRight, 20);
    }
    tapAndWait(kLeft, 10);
    EXPECT_EQ(pad->takePresses(), 1);
}

TEST_F(Taps, GoOnWhereAButtonHasNothingToAskThisTime)
{
    // With frames of 30 ms, the cases wait 3600, 600 and 300 ms after the answer, and 300, 720 and
    // 300 ms between the two taps that follow.
    const struct {
        const char* what;
        int framesSince, framesBetween;
        int presses;
    } cases[] = {
        {"at once, when he has answered long ago", 120, 10, 2},
        {"calmly, when he has just answered", 20, 24, 2},
        {"but not while he goes to and fro", 10, 10, 1},
    };
    // Any press on the popup answers it and closes it.
    popup->act = [&] { popup->Close(); };
    for (const auto& [what, framesSince, framesBetween, presses] : cases) {
        SCOPED_TRACE(what);
        pad->act = [&] { popup->BeginPopup(); };
        tapAndWait(kLeft, 30);
        tapAndWait(kRight, framesSince);
        EXPECT_EQ(popup->takePresses(), 1);
        // From now on the pad opens nothing. The press that opened the popup is dropped from the
        // count below, so two taps can give two presses at most.
        pad->act = [] {};
        pad->takePresses();
        tapAndWait(kLeft, framesBetween);
        tapAndWait(kRight, 40);
        EXPECT_EQ(pad->takePresses(), presses);
    }
}

TEST_F(Taps, LeaveOtherFingersAlone)
{
    // One steers, and so fills the queue.
    touch(TouchPhase::Began, {100, 100}, 1);
    for (int taps = 0; taps < 2; ++taps) {
        tap({500, 500});
        // A move in each frame keeps the queue busy for 600 ms after each tap. The tap must
        // neither be lost nor take the steering finger for its own.
        for (int i = 0; i < 20; ++i) {
            touch(TouchPhase::Moved, {150, 100.f + static_cast<float>(i)}, 1);
            frames(1);
        }
    }
    EXPECT_EQ(pad->takePresses(), 2);
    // The finger has ended 50 to the right and 19 up. 19 / 50 = 0.38 is below the limit of about
    // 0.414, so this is still plain east.
    EXPECT_EQ(direction(), "e");

    // It takes hold of the joystick however soon it comes back.
    touch(TouchPhase::Ended, {150, 120}, 1);
    touch(TouchPhase::Began, {100, 100}, 1);
    frames(1);
    EXPECT_TRUE(input.joystick().isHeld());
    touch(TouchPhase::Ended, {100, 100}, 1);
}

// Phones give each new finger the lowest number that is free.
TEST_F(Taps, AreTheSameThumbsWhileTheOtherOneSteers)
{
    constexpr Point kPlace{500, 500};
    // Once in the joystick's corner and once beside the picture, since fingers there take another
    // way through the input.
    for (const Point steering : {Point{100, 100}, {-40, 150}}) {
        pad->act = [&] { popup->BeginPopup(); };
        touch(TouchPhase::Began, steering, 0);
        frames(1);
        tap(kPlace, 1);
        touch(TouchPhase::Ended, steering, 0);
        frames(8);
        // The steering finger has left, so the same thumb now comes as 0 instead of 1. It taps 240
        // ms after it opened the popup and must not be taken for a new finger that knows what it
        // sees.
        tap(kPlace, 0);
        frames(20);
        EXPECT_EQ(popup->takePresses(), 0) << "it hasn't seen this";
        popup->Close();
        frames(20);

        pad->act = [] {};
        pad->takePresses();
        touch(TouchPhase::Began, steering, 0);
        frames(1);
        touch(TouchPhase::Began, kPlace, 1);
        frames(1);
        // Finger 0 leaves first, so number 0 is free when the thumb comes back 90 ms later.
        touch(TouchPhase::Ended, steering, 0);
        touch(TouchPhase::Ended, kPlace, 1);
        frames(3);
        tap(kPlace, 0);
        frames(20);
        EXPECT_EQ(pad->takePresses(), 1) << "a double tap";
    }
}

TEST_F(Taps, PayWithoutAPauseWhereAGuideLeads)
{
    int payments = 0;
    tap({500, 500});
    frames(5);
    EXPECT_TRUE(HasPausedToPay()) << "a script presses for him";
    // Adds 1 if the pause was long enough, so a press that is refused leaves the sum as it is.
    pad->act = [&] { payments += HasPausedToPay(); };
    // The guide covers the whole pad, so the taps below fall into it.
    const auto lead = [] { SetGuideParameter(false, false, 0, {}, {400, 600, 400, 600}); };
    lead();
    frames(20);
    touch(TouchPhase::Began, {500, 500});
    frames(2);
    // The guide changes while the finger is down. The press began under the first and ends under
    // the second, and still has to pay.
    SetGuideState(false);
    lead();  // the next one
    touch(TouchPhase::Ended, {500, 500});
    frames(5);
    EXPECT_EQ(payments, 1);
    SetGuideState(false);
    frames(15);
    tap({500, 500});
    frames(5);
    EXPECT_EQ(payments, 2) << "he goes on by himself";
}

// A guide goes on with the question's yes, which has to be there.
TEST_F(Taps, BringAQuestionWhereAGuideLeads)
{
    // Each press here acts like a purchase: it asks about the pause and then raises the number of
    // messages sent, so an answer is due.
    pad->act = [] {
        HasPausedToPay();
        ++g_externMsgIncresID;
    };
    tap({500, 500});
    frames(5);
    // Starts as true, so the first check fails as well if the button isn't pressed at all.
    bool isAsked = true;
    pad->act = [&] { isAsked = !HasToWaitForSale(); };
    tap({425, 500});
    frames(5);
    EXPECT_FALSE(isAsked) << "the server owes an answer";
    // Puts a guide on the left button alone, x from 400 to 450. With it the question comes
    // although no answer has arrived since.
    SetGuideParameter(false, true, 0, {}, {400, 450, 400, 600});
    frames(18);
    tap({425, 500});
    frames(5);
    EXPECT_TRUE(isAsked);
}

// Others may lie there after the next launch, which has a clock of its own.
TEST_F(Taps, AreForgottenWithTheScreens)
{
    // One exchange with the server's clock, asked and answered.
    const auto hearTheTime = [] {
        GetServerClock().timeAsked();
        GetServerClock().timeTold();
    };
    for (int i = 0; i < 9; ++i)
        hearTheTime();
    // Each press counts as a message to the server, so a second tap on the same place waits for
    // the answer, even after 600 ms.
    pad->act = [] { ++g_externMsgIncresID; };
    auto screens = std::make_unique<CInterface>();
    tap({500, 500});
    frames(20);
    tap({500, 500});
    frames(20);
    EXPECT_EQ(pad->takePresses(), 1) << "the server owes an answer";
    // With the screens the remembered taps go. The clock is replaced as well and has then heard
    // one answer instead of nine, yet the next tap has to count.
    screens.reset();
    GetServerClock() = {};
    hearTheTime();
    tap({500, 500});
    frames(20);
    EXPECT_EQ(pad->takePresses(), 1);
}

TEST_F(Taps, EndNoGuideThatTheLastOneHasBrought)
{
    // The press brings a guide over the pad and then clears its own action, so the second tap
    // can't bring another.
    pad->act = [&] {
        SetGuideParameter(false, true, 0, {}, {400, 600, 400, 600});
        pad->act = [] {};
    };
    tap({500, 500});
    frames(5);
    tap({500, 500});
    frames(20);
    // The second tap came 150 ms after the one that brought the guide, too soon to be an answer to
    // it.
    EXPECT_TRUE(GetTouchGuide().m_bGuideState);
    // A script keeps it on something that moves.
    for (float x = 600; x > 560; --x) {
        // Narrows the guide from 600 to 561 in 40 frames, or 1200 ms. Setting it again each frame
        // must not make it count as new, or the tap below would not end it.
        SetGuideParameter(false, true, 0, {}, {400, x, 400, 600});
        frame(30);
    }
    tap({500, 500});
    frames(2);
    EXPECT_FALSE(GetTouchGuide().m_bGuideState);
}

TEST_F(TouchInputTest, ReachNothingWhileInputIsOff)
{
    input.SetCanInput(false);
    touch(TouchPhase::Began, {100, 100}, 5);
    EXPECT_FALSE(input.joystick().isHeld());
    Point point;
    // The manager still keeps track of the finger, though neither the joystick nor a screen hears
    // of it.
    EXPECT_TRUE(ga::input::Manager::GetInstance().GetTouchPointByID(5, point));
    touch(TouchPhase::Ended, {100, 100}, 5);
    EXPECT_TRUE(seen().empty());
    // A cancel is passed on even for a finger whose beginning wasn't seen here.
    touch(TouchPhase::Cancelled, {100, 100}, 6);
    EXPECT_EQ(seen(), std::vector<int>({3})) << "screens may hold a finger that nothing else ends";

    input.keyBackClicked();
    input.keyMenuClicked();
    // The back and menu keys come through while input is off, one event each.
    EXPECT_EQ(seen(), std::vector<int>({4, 5}));
}

}  // namespace
