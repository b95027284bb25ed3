#include "tests/support/played_track.h"

#include <algorithm>

#include "platform/log.h"
#include "tests/support/source_path.h"

namespace {

// Whether the line tells of a table, layout, control, icon, picture, model or script that is missing, or of a
// script that has failed.
bool tellsOfFault(std::string_view line)
{
    constexpr std::string_view kSigns[] = {
        "Failed",   "Error",      "not found",     "not Found",   "lacks ",
        "no valid", "Can't",      "can't be read", "can not",     "doesn't exist",
        "left out", ".xml: line", "no script has", "doesn't run", "[LuaScriptModule]"};
    return std::ranges::any_of(kSigns, [&](std::string_view sign) { return line.find(sign) != line.npos; });
}

}  // namespace

PlayedTrack::PlayedTrack(int width, int height) : PlayedGame(width, height)
{
    game_.serve(sourcePath("sample"));
    platform::setLogSink([this](std::string_view line) {
        log_.append(line) += '\n';
        if (tellsOfFault(line))
            faults_.append(line) += '\n';
    });
}

PlayedTrack::~PlayedTrack()
{
    platform::setLogSink({});
    EXPECT_EQ(faults_, "");
}

bool PlayedTrack::playFile(const std::string& name)
{
    std::string error;
    play(host::Track::load(sourcePath("sample/tracks/" + name), error), error);
    EXPECT_EQ(faults_, "");
    return !HasFailure();
}
