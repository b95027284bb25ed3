/*
 * Launches the whole game on a test surface and drives it frame by frame, until a condition holds
 * or a touch track ends. Failed launches and track errors are reported as test failures.
 */
#include "tests/support/played_game.h"

#include <chrono>
#include <thread>

#include "platform/files.h"
#include "tests/support/source_path.h"

using namespace std::chrono_literals;

PlayedGame::PlayedGame(int width, int height) : GlTest(width, height)
{
    // Replaces the folder that GlTest has set; the paths must be in place before the launch below.
    platform::files::setWritablePath(folder_.path());
    platform::files::setPackagedResources(sourcePath("sample/"));
    runner_.drawOnlyForShots();
    EXPECT_TRUE(game_.launch());
}

void PlayedGame::restart()
{
    EXPECT_TRUE(game_.launch());
}

bool PlayedGame::playUntil(const std::function<bool()>& condition)
{
    const auto end = std::chrono::steady_clock::now() + 90s;
    while (!condition() && std::chrono::steady_clock::now() < end) {
        runner_.frame(nullptr);
        // Without a server of the runner's own, frames would otherwise spin faster than an outside
        // server can answer.
        if (!runner_.server())
            std::this_thread::sleep_for(1ms);  // for servers that go by the wall clock
    }
    // Asked once more, so that a condition met by the last frame still counts.
    return condition();
}

bool PlayedGame::reaches(versionupdate::E_STARTUPSTATE state)
{
    return playUntil([&] { return versionupdate::CVersionUpdatePage::GetInstance()->GetState() == state; });
}

void PlayedGame::play(const std::string& text)
{
    std::string error;
    play(host::Track::parse(text, error), error);
}

uint32_t PlayedGame::pixel(int x, int y)
{
    runner_.drawnFrame();
    return GlTest::pixel(x, y);
}

void PlayedGame::play(std::optional<host::Track> track, const std::string& error)
{
    ASSERT_TRUE(track) << error;
    // There is no time limit here: the track itself must come to an end.
    while (!track->isFinished())
        runner_.frame(&*track);
    EXPECT_EQ(track->error(), "");
}
