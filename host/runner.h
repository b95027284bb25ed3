// Runs the installed app: frames at their pace, the window's events, and a touch track where there is one.
#pragma once

#include <chrono>
#include <cstdint>

#include "platform/loop.h"

union SDL_Event;
struct SDL_KeyboardEvent;

namespace host {

class DesktopKeyboard;
class GameServer;
class Surface;
class Track;

// How frames and touches reach the game. A phone's come through Java.
class Entrance {
public:
    virtual ~Entrance() = default;
    virtual void frame();
    virtual void touch(platform::TouchPhase phase, const platform::RawTouch& touch);
};

class Runner {
public:
    // A fast run drives the game's clock by hand, in steps of 1/30 s, and never waits.
    Runner(Surface& surface, DesktopKeyboard& keyboard, bool fast);
    ~Runner();
    Runner(const Runner&) = delete;
    Runner& operator=(const Runner&) = delete;

    // The game's own server, or null. In a fast run it follows the game's clock, and a frame begins only when
    // all that the last one sent or asked for is answered.
    void setServer(GameServer* server) { server_ = server; }
    GameServer* server() const { return server_; }
    void setEntrance(Entrance& entrance) { entrance_ = &entrance; }
    // Spares the driver the frames that no shot needs, where nobody looks on.
    void drawOnlyForShots(bool only = true) { drawsAll_ = !only; }

    // One frame with all that belongs to it; the track may be null.
    void frame(Track* track);
    // One that is drawn in any case.
    void drawnFrame() { frame(nullptr, true); }

    // What a track does.
    void touch(platform::TouchPhase phase, const platform::RawTouch& touch)
    {
        entrance_->touch(phase, touch);
    }
    DesktopKeyboard& keyboard() { return keyboard_; }
    // A virtual-key code goes to the soft keyboard while that is open, else to the app.
    void key(int code, bool down);
    // The back key closes an open soft keyboard before it reaches the app.
    void back();
    // Makes the next frame's step longer.
    void stall(int ms);
    // Drops the GL surface and brings it back. False when there is no new one.
    bool loseSurface();

private:
    using Time = std::chrono::steady_clock;

    void frame(Track* track, bool isDrawn);
    void awaitServer();
    void handle(const SDL_Event& event);
    void handle(const SDL_KeyboardEvent& event);
    void waitForNextFrame();

    Surface& surface_;
    DesktopKeyboard& keyboard_;
    Entrance ownEntrance_;
    Entrance* entrance_ = &ownEntrance_;
    const bool fast_;
    GameServer* server_ = nullptr;
    bool drawsAll_ = true;
    int64_t fastFrames_ = 0;
    int64_t stalledMs_ = 0;
    Time::time_point due_ = Time::now();
};

}  // namespace host
