// Touch tracks: text files that play the game without hands, a command a line. Positions are in design units
// with the origin at the lower left corner. Empty lines and those that begin with "#" are skipped.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/types.h"

namespace host {

class Runner;

class Track {
public:
    // Nothing, with one sentence in `error`, when a line is no command or a file can't be read. A file
    // includes others from its own folder, without their shots.
    static std::optional<Track> load(const std::string& file, std::string& error);
    static std::optional<Track> parse(std::string_view text, std::string& error);

    // Goes on with the track; called after each frame was drawn and before it is shown. Every command takes a
    // frame at least, so each one sees what the one before it did.
    void play(Runner& runner);

    // Whether the next frame will be saved.
    bool needsPicture() const;
    // True after the last command, and after one that failed.
    bool isFinished() const { return next_ == steps_.size() || !error_.empty(); }
    // One sentence when a command failed.
    const std::string& error() const { return error_; }

private:
    struct Command;
    struct Step {
        std::string place;  // "Line 3"
        const Command* command;
        std::vector<float> numbers;
        std::string text;
    };
    static const Command kCommands[];

    static bool readStep(std::string_view line, Step& step, std::string& error);
    // `depth` counts the files that include this one.
    bool addFile(const std::string& file, int depth, std::string& error);
    bool addSteps(std::string_view text, const std::string& file, int depth, std::string& error);

    bool awaitScreen(Runner& runner, const Step& step, bool open);
    // Fails with "<what> within <seconds> seconds" once they are over.
    bool giveUpAfter(Runner& runner, float seconds, const std::string& what);
    bool press(Runner& runner, const Step& step);
    bool order(Runner& runner, const Step& step);
    bool tap(Runner& runner, const Step& step);
    bool drag(Runner& runner, const Step& step);
    bool shot(const Step& step);
    bool touch(Runner& runner, platform::TouchPhase phase, platform::Point point);
    bool lift(Runner& runner, platform::TouchPhase phase) { return touch(runner, phase, places_[finger_]); }
    bool fail(std::string reason);

    std::vector<Step> steps_;
    size_t next_ = 0;
    std::string error_;

    // Of the command that is being played.
    bool first_ = true;         // it is called for the first time
    float elapsedMs_ = 0;       // unscaled time of the game
    uint32_t gameStart_ = 0;    // when it began: by the game's unscaled clock
    uint32_t steadyStart_ = 0;  // and by the wall clock, which a fast run leaves behind
    bool isPressing_ = false;

    int finger_ = 0;
    std::map<int, platform::Point> places_;  // where each finger was last
};

}  // namespace host
