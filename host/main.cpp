// The game as a desktop program.
#include <SDL_filesystem.h>
#include <signal.h>
#include <unistd.h>

#include <cstdio>

#include "host/desktop_game.h"
#include "host/desktop_shell.h"
#include "host/options.h"
#include "host/sdl_sound.h"
#include "host/secret_file.h"
#include "host/surface.h"
#include "host/temp_folder.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "platform/settings.h"

using namespace host;

namespace {

enum ExitStatus { kPlayed = 0, kFailed = 1, kMisused = 2 };

int stop(ExitStatus status, const std::string& reason)
{
    std::fprintf(stderr, "client: %s\n", reason.c_str());
    return status;
}

// False when there is no folder to write to.
bool openData(std::string folder)
{
    if (folder.empty()) {
        char* own = SDL_GetPrefPath(nullptr, "game");
        folder = own ? own : "";
        SDL_free(own);
    }
    if (folder.empty() || !platform::files::makeFolders(folder))
        return false;
    platform::files::setWritablePath(folder);
    platform::settings::open(platform::files::writablePath() + "settings");
    return true;
}

// Lets the game end in order when it is told to, such as by Ctrl+C. One that hangs is ended soon after, or at
// once by a second signal.
void heedSignals()
{
    struct sigaction action {};
    action.sa_flags = static_cast<int>(SA_RESETHAND);
    action.sa_handler = [](int) {
        constexpr unsigned kSecondsToEnd = 5;
        platform::quit();
        alarm(kSecondsToEnd);
    };
    for (const int signal : {SIGINT, SIGTERM})
        sigaction(signal, &action, nullptr);
}

// Until the game, the track or the count of frames ends it. Off screen nobody can play on after the track.
void playFrames(Runner& runner, Track* track, const Options& options)
{
    for (int frames = 0; !platform::shouldQuit() && (options.frames == 0 || frames < options.frames);
         ++frames) {
        runner.frame(track);
        if (track && track->isFinished() && (options.offscreen || !track->error().empty()))
            platform::quit();
    }
}

// Gives what went wrong, if anything, once the game has ended.
std::string play(Surface& surface, Track* track, const Options& options)
{
    DesktopShell shell;
    SdlSound sound(!options.offscreen && !options.fast);
    SecretFile secrets(platform::files::writablePath() + "secrets");
    platform::setShell(&shell);
    platform::setSound(&sound);
    platform::setSecretStore(&secrets);

    DesktopGame game(surface, options.fast);
    if (options.offscreen && options.fast)
        game.runner.drawOnlyForShots();
    if (!game.launch())
        return "The game can't start.";
    if (options.server)
        useLoginServer(options.server->host, options.server->port);
    else
        game.serve(options.assets, platform::files::writablePath());
    playFrames(game.runner, track, options);
    return track ? track->error() : "";
}

}  // namespace

int main(int argc, char** argv)
{
    std::string error;
    std::optional<Options> options = parseOptions({argv + 1, static_cast<size_t>(argc - 1)}, error);
    if (!options)
        return stop(kMisused, error);
    if (options->help) {
        std::fputs(optionsHelp().c_str(), stdout);
        return kPlayed;
    }
    std::optional<Track> track;
    if (!options->track.empty() && !(track = Track::load(options->track, error)))
        return stop(kMisused, error);
    if (!platform::files::setPackagedResources(options->assets) ||
        !platform::files::exists("EngineConfig/engine_config.xml"))
        return stop(kMisused, "There are no resources in '" + options->assets + "'.");
    std::optional<TempFolder> fresh;  // a track finds the game as it was installed
    if (track && options->data.empty() && (options->data = fresh.emplace().path()).empty())
        return stop(kFailed, "There is no temporary folder to play in; name one with --data.");
    if (!openData(options->data))
        return stop(kMisused,
                    "The game can't write to '" + options->data + "'; name another folder with --data.");

    if (!options->offscreen && !hasDisplay()) {
        platform::log("No display here: playing off screen.");
        options->offscreen = true;
    }
    const auto surface = Surface::open(options->width, options->height, options->offscreen, error);
    if (!surface)
        return stop(kFailed, "No OpenGL ES surface: " + error);
    heedSignals();
    const std::string failure = play(*surface, track ? &*track : nullptr, *options);
    return failure.empty() ? kPlayed : stop(kFailed, failure);
}
