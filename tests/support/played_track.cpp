#include "tests/support/played_track.h"

#include <algorithm>
#include <fstream>
#include <vector>

#include "platform/log.h"
#include "tests/support/source_path.h"

namespace {

// Whether the line tells of a table, layout, control, icon, picture, model or script that is missing, or of a
// script that has failed.
bool tellsOfFault(std::string_view line)
{
    // Never destroyed: the game logs until the process ends.
    static const auto& signs = *[] {
        std::ifstream file(sourcePath("tests/support/signs_of_faults"));
        auto* lines = new std::vector<std::string>;
        for (std::string sign; std::getline(file, sign);)
            lines->push_back(sign);
        EXPECT_FALSE(lines->empty());
        return lines;
    }();
    return std::ranges::any_of(signs, [&](const std::string& sign) { return line.find(sign) != line.npos; });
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
