// The whole game for tests that play it: on a surface, with settings and downloads in a folder of its own.
#pragma once

#include <functional>
#include <string>

#include "Classes/screens/startup/versionupdatepage.h"
#include "host/desktop_game.h"
#include "host/track.h"
#include "tests/support/gl_surface.h"
#include "tests/support/temp_folder.h"

class PlayedGame : public GlTest {
protected:
    // Launches it, in a picture of this size.
    explicit PlayedGame(int width = 1136, int height = 640);

    // Ends the game and launches it again.
    virtual void restart();

    // Plays until the condition holds, for 90 seconds at most.
    bool playUntil(const std::function<bool()>& condition);
    // Until the start-up is that far.
    bool reaches(versionupdate::E_STARTUPSTATE state);
    // Plays a touch track to its end.
    void play(const std::string& track);
    void play(std::optional<host::Track> track, const std::string& error);
    // Of one more frame: the others are drawn only for shots.
    uint32_t pixel(int x, int y);

    TempFolder folder_;
    host::DesktopGame game_{*surface_, true};
    host::Runner& runner_ = game_.runner;
};
