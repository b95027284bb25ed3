/*
 * Drives the runner with tracks and with SDL events and compares what reaches the app, in order,
 * with a list of expected lines. Recorder is the installed app and turns its callbacks into
 * strings in the fixture's events_. Each play() hands that list over and empties it, so one
 * expectation doesn't see the events of another, while the app, the keyboard and the quit flag
 * last for the whole test.
 */
#include <SDL.h>

#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/track.h"
#include "platform/clock.h"
#include "platform/gl/view.h"
#include "platform/loop.h"
#include "tests/support/gl_surface.h"

using namespace platform;

namespace {

using Events = std::vector<std::string>;

// Writes down what reaches it, and edits a text.
class Recorder : public App, public TextInputListener {
public:
    explicit Recorder(Events& events) : events_(events) {}
    // The listener is this object itself, so it must not stay attached once it is gone.
    ~Recorder() override { detachTextInput(this); }

    bool launch() override
    {
        gl::view().setDesignResolution({320, 240});
        return true;
    }
    void frame() override
    {
        // Ordinary frames leave no trace. Only a step of more than a second is noted, which shows
        // a stall, or background time wrongly counted.
        if (gameClock().frameMs() > 1000)
            events_.push_back("long frame");
    }
    void pause() override { events_.push_back("pause"); }
    void resume() override { events_.push_back("resume"); }
    void surfaceRestored() override { events_.push_back("restored"); }
    void backKey() override { events_.push_back("back"); }
    void keyDown(int code) override { events_.push_back("down " + std::to_string(code)); }
    void keyUp(int code) override { events_.push_back("up " + std::to_string(code)); }
    bool isScreenVisible(const char* layout) override
    {
        // The name is compared first, so questions about other layouts don't count. Being true on
        // the third question only makes a track really wait for the screen.
        return std::string("bag.xml") == layout && ++asked_ == 3;
    }

    std::optional<Point> findControl(const char*, unsigned id) override
    {
        // Control 7 is found from the third search on, so 'press' has to keep trying over several
        // attempts.
        return id == 7 && ++sought_ == 3 ? std::optional(Point{70, 80}) : std::nullopt;
    }

    void mouseWheel(int delta) override { events_.push_back("wheel " + std::to_string(delta)); }

    void touches(TouchPhase phase, std::span<const Touch> touches) override
    {
        const char* const names[] = {"began", "moved", "ended", "cancelled"};
        // Only the first touch of a call is written down, so each call must carry at least one.
        const Point point = touches[0].current;
        events_.push_back(std::string(names[static_cast<int>(phase)]) + " " +
                          std::to_string(std::lround(point.x)) + " " + std::to_string(std::lround(point.y)));
    }

    void insertText(std::string_view text) override { events_.push_back("text " + std::string(text)); }
    void deleteBackward() override {}
    std::string contentText() override { return "old "; }

private:
    Events& events_;
    // Counts on through the whole test and equals 3 just once, so a second 'until bag.xml' in the
    // same test would find no open screen.
    int asked_ = 0;
    int sought_ = 0;
};

class RunnerTest : public GlTest {
protected:
    RunnerTest()
    {
        setKeyboard(&keyboard_);
        auto app = std::make_unique<Recorder>(events_);
        // The pointer is taken before install() receives the app, as the unique_ptr is empty
        // afterwards. It may be used only while the app is installed.
        listener_ = app.get();
        install(std::move(app));
        surfaceCreated(surface_->width(), surface_->height());
    }
    ~RunnerTest() override
    {
        // Runs in the destructor's body, while events_ and keyboard_ still exist and the keyboard
        // is still set.
        end();
        setKeyboard(nullptr);
    }

    Events play(const std::string& text)
    {
        std::string error;
        auto track = host::Track::parse(text, error);
        EXPECT_TRUE(track) << error;
        host::Runner runner(*surface_, keyboard_, true);
        // One call plays one frame, so a track with waits takes several. The call without a track
        // afterwards gives the app one more frame once the last command is done.
        while (!track->isFinished())
            runner.frame(&*track);
        runner.frame(nullptr);
        EXPECT_EQ(track->error(), "");
        return std::exchange(events_, {});
    }

    // What a person does at the window.
    Events play(std::vector<SDL_Event> done)
    {
        // SDL copies each event into its queue, and the single frame below has to deliver them
        // all.
        for (SDL_Event& event : done)
            SDL_PushEvent(&event);
        host::Runner(*surface_, keyboard_, true).frame(nullptr);
        return std::exchange(events_, {});
    }

    host::DesktopKeyboard keyboard_;
    Events events_;
    TextInputListener* listener_;
};

TEST_F(RunnerTest, PlaysTracks)
{
    EXPECT_EQ(play("tap 10 20"), Events({"began 10 20", "ended 10 20"}));
    // The 100 ms are covered in three equal steps: (30, 10), (60, 20) and (90, 30). The finger is
    // lifted where the last step ended.
    EXPECT_EQ(play("drag 0 0 90 30 100"),
              Events({"began 0 0", "moved 30 10", "moved 60 20", "moved 90 30", "ended 90 30"}));
    EXPECT_EQ(play("down 1 2\nmove 3 4\nup"), Events({"began 1 2", "moved 3 4", "ended 3 4"}));
    // Cancelling finger 1 leaves finger 0 down, which then ends at its own place, 1 2.
    EXPECT_EQ(play("down 1 2\nfinger 1\ndown 5 6\ncancel\nfinger 0\nup"),
              Events({"began 1 2", "began 5 6", "cancelled 5 6", "ended 1 2"}));
    EXPECT_EQ(play("press bag.xml 7"), Events({"began 70 80", "ended 70 80"}));
    EXPECT_EQ(play("key 65 down\nkey 65 up\nkey back"), Events({"down 65", "up 65", "back"}));
    EXPECT_EQ(play("background\nforeground\nlose-surface"), Events({"pause", "resume", "restored"}));
    EXPECT_EQ(play("until bag.xml\nstall 2000"), Events({"long frame"}));
    EXPECT_FALSE(shouldQuit());
    play("quit");
    EXPECT_TRUE(shouldQuit());
}

TEST_F(RunnerTest, TypesWhileTheKeyboardIsOpen)
{
    attachTextInput(listener_);
    keyboard().show(true);
    // The listener gets the whole text each time, beginning with its old content. Key 8 removes
    // one whole character, though 行 takes three bytes in UTF-8. Key 65 is swallowed while the
    // keyboard is open and reaches the app only after key 13 has closed it.
    EXPECT_EQ(play("type 夜行\nkey 8 down\ntype 市\nkey 65 down\nkey 13 down\nkey 65 down"),
              Events({"text old 夜行", "text old 夜", "text old 夜市", "down 65"}));
    EXPECT_FALSE(keyboard().isOpen());

    keyboard().show(true);
    // The first back key only closes the keyboard, and the second one reaches the app.
    EXPECT_EQ(play("key back\nkey back"), Events({"back"}));
}

TEST_F(RunnerTest, TimeInTheBackgroundDoesNotPass)
{
    int64_t now = 0;
    gameClock().setSource([&] { return now; });
    runFrame();
    platform::pause();
    // The clock jumps between pause and resume. If that time counted, the next frame would add
    // "long frame" to the events.
    now += 60'000'000;
    resume();
    runFrame();
    // The source refers to the local variable now, so it is taken away before the test returns.
    gameClock().setSource({});
    EXPECT_EQ(play(""), Events({"pause", "resume"}));
}

SDL_Event button(SDL_EventType type, int x, int y, uint8_t which = SDL_BUTTON_LEFT)
{
    SDL_Event event{.type = type};
    event.button.button = which;
    event.button.x = x;
    event.button.y = y;
    return event;
}

SDL_Event drag(int x, int y)
{
    SDL_Event event{.type = SDL_MOUSEMOTION};
    // Marks the left button as held during the motion, as SDL does for a drag.
    event.motion.state = SDL_BUTTON_LMASK;
    event.motion.x = x;
    event.motion.y = y;
    return event;
}

SDL_Event press(SDL_EventType type, SDL_Keycode key, bool isRepeat = false)
{
    SDL_Event event{.type = type};
    event.key.repeat = isRepeat;
    event.key.keysym.sym = key;
    return event;
}

TEST_F(RunnerTest, PassesOnMouseAndKeys)
{
    // Window points become design points with y counted from the bottom: with a window 480 high
    // and a scale of 2, (20, 440) becomes (20 / 2, (480 - 440) / 2) = (10, 20). The motion after
    // the release and the right button must leave nothing.
    EXPECT_EQ(play({button(SDL_MOUSEBUTTONDOWN, 20, 440), drag(40, 440), button(SDL_MOUSEBUTTONUP, 40, 440),
                    drag(60, 440), button(SDL_MOUSEBUTTONDOWN, 0, 0, SDL_BUTTON_RIGHT)}),
              Events({"began 10 20", "moved 20 20", "ended 20 20"}));
    // Letters arrive as the code of their capital, so 'w' gives 87. The repeated key press is
    // dropped, and Escape acts as the back key.
    EXPECT_EQ(
        play({press(SDL_KEYDOWN, SDLK_w), press(SDL_KEYDOWN, SDLK_w, true), press(SDL_KEYUP, SDLK_w),
              press(SDL_KEYDOWN, SDLK_KP_5), press(SDL_KEYDOWN, SDLK_F2), press(SDL_KEYDOWN, SDLK_ESCAPE)}),
        Events({"down 87", "up 87", "down 101", "down 113", "back"}));
    EXPECT_FALSE(shouldQuit());
    play({SDL_Event{.type = SDL_QUIT}});
    EXPECT_TRUE(shouldQuit());
}

}  // namespace
