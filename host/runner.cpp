/*
 * Drives the app frame by frame. Each frame first hands on the waiting window events, then lets
 * the app run, then the track, and then shows the picture. Touches go through the Entrance, keys
 * first to the soft keyboard and then to the app. A fast run counts frames to make the game's
 * time, while a normal one sleeps until the next frame is due.
 */
#include "host/runner.h"

#include <SDL.h>

#include <algorithm>
#include <thread>

#include "host/desktop_keyboard.h"
#include "host/keys.h"
#include "host/server/game_server.h"
#include "host/surface.h"
#include "host/track.h"
#include "platform/clock.h"
#include "platform/gl/state.h"
#include "platform/loop.h"

namespace host {

using platform::TouchPhase;

namespace {

// The left button is the first finger.
platform::RawTouch mouse(const auto& event)
{
    return {0, {static_cast<float>(event.x), static_cast<float>(event.y)}};
}

}  // namespace

void Entrance::frame()
{
    platform::runFrame();
}

void Entrance::touch(TouchPhase phase, const platform::RawTouch& touch)
{
    platform::touches(phase, {&touch, 1});
}

Runner::Runner(Surface& surface, DesktopKeyboard& keyboard, bool fast)
    : surface_(surface), keyboard_(keyboard), fast_(fast)
{
    // In microseconds. Multiplying before dividing keeps the rounding from adding up: frame 1 is
    // at 33333, frame 30 at exactly 1000000. A stall of 500 ms adds 500000.
    if (fast_)
        platform::gameClock().setSource([this] { return fastFrames_ * 1'000'000 / 30 + stalledMs_ * 1'000; });
}

Runner::~Runner()
{
    // The clock's source refers to this runner, so it has to go first.
    if (fast_)
        platform::gameClock().setSource({});
}

void Runner::frame(Track* track)
{
    frame(track, drawsAll_ || (track && track->needsPicture()));
}

void Runner::frame(Track* track, bool isDrawn)
{
    SDL_Event event;
    while (SDL_PollEvent(&event))
        handle(event);
    if (fast_ && server_)
        awaitServer();
    platform::gl::setUnseen(!isDrawn);
    entrance_->frame();
    // Taken back at once, so that it covers the app's frame alone and not what the track does
    // next.
    platform::gl::setUnseen(false);
    if (track)
        track->play(*this);
    // Comes after the track, which may need the picture just drawn. An undrawn frame isn't
    // presented.
    if (isDrawn)
        surface_.present();
    if (fast_)
        ++fastFrames_;
    else
        waitForNextFrame();
}

void Runner::awaitServer()
{
    using namespace std::chrono_literals;
    server_->step(platform::gameClock());
    // Measured in real time, as the game's clock stands still here. After 5 seconds the frame goes
    // ahead even if something is still being fetched.
    for (const auto end = Time::now() + 5s; platform::app()->isFetching() && Time::now() < end;)
        std::this_thread::sleep_for(200us);
}

void Runner::key(int code, bool down)
{
    // A release goes to the app even when the soft keyboard took the press, so the app can get a
    // keyUp without its keyDown.
    if (!down)
        platform::app()->keyUp(code);
    else if (!keyboard_.press(code))
        platform::app()->keyDown(code);
}

void Runner::back()
{
    if (!keyboard_.press(kEscape))
        platform::app()->backKey();
}

void Runner::stall(int ms)
{
    if (fast_)
        stalledMs_ += ms;
    else
        std::this_thread::sleep_for(std::chrono::milliseconds(ms));
}

bool Runner::loseSurface()
{
    return surface_.recreate() && platform::surfaceCreated(surface_.width(), surface_.height());
}

void Runner::handle(const SDL_Event& event)
{
    constexpr int kWheelNotch = 120;
    switch (event.type) {
        case SDL_QUIT:
            platform::quit();
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED)
                platform::pause();
            else if (event.window.event == SDL_WINDOWEVENT_RESTORED)
                platform::resume();
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                touch(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
                      mouse(event.button));
            break;
        case SDL_MOUSEMOTION:
            // Movement counts only while the left button is held, as a finger that isn't down
            // sends nothing.
            if (event.motion.state & SDL_BUTTON_LMASK)
                touch(TouchPhase::Moved, mouse(event.motion));
            break;
        case SDL_MOUSEWHEEL:
            platform::app()->mouseWheel(event.wheel.y * kWheelNotch);
            break;
        case SDL_TEXTINPUT:
            keyboard_.type(event.text.text);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            handle(event.key);
            break;
        default:
            break;
    }
}

void Runner::handle(const SDL_KeyboardEvent& event)
{
    const bool down = event.type == SDL_KEYDOWN;
    const SDL_Keycode sym = event.keysym.sym;
    // Holding a key repeats it only for the open soft keyboard, such as backspace; the app gets a
    // single keyDown. Once escape has closed the keyboard, its own repeats are dropped here too.
    if (event.repeat && !keyboard_.isOpen())
        return;
    if (sym == SDLK_ESCAPE || sym == SDLK_AC_BACK) {
        if (down)
            back();
    } else if (sym == SDLK_APPLICATION || sym == SDLK_MENU) {
        if (down)
            platform::app()->menuKey();
    } else if (const int code = virtualKey(sym)) {
        key(code, down);
    }
}

void Runner::waitForNextFrame()
{
    const auto interval = std::chrono::duration<double>(platform::frameInterval());
    // A late frame moves the schedule instead of being caught up by a burst: due at 100 ms with an
    // interval of 20, but finished at 150, the next is due at 150, not 120.
    due_ = std::max(due_ + std::chrono::duration_cast<Time::duration>(interval), Time::now());
    std::this_thread::sleep_until(due_);
}

}  // namespace host
