#include "tests/support/played_track.h"

#include "platform/log.h"
#include "tests/support/source_path.h"

PlayedTrack::PlayedTrack(int width, int height) : PlayedGame(width, height), servers_(sourcePath("sample"))
{
    runner_.setServer(&server());
    platform::setKeyboard(&keyboard_);
    platform::setChannelSdk(&channel_);
    platform::setLogSink([this](std::string_view line) { log_.append(line) += '\n'; });
}

PlayedTrack::~PlayedTrack()
{
    platform::setLogSink({});
    platform::setChannelSdk(nullptr);
    platform::setKeyboard(nullptr);
}

void PlayedTrack::restart()
{
    PlayedGame::restart();
    // The launch has read the packaged address again.
    host::useLoginServer("127.0.0.1", server().loginPort());
}

bool PlayedTrack::playFile(const std::string& name)
{
    std::string error;
    play(host::Track::load(sourcePath("sample/tracks/" + name), error), error);
    return !HasFailure();
}
