/*
 * Turns the text of a track into one flat list of steps and plays it frame by frame. Loading
 * matches each line against kCommands, which holds both the grammar and the code of a command, and
 * puts the steps of included files in place of the include. play() then calls the current step's
 * function once a frame until it returns true. A step that fails returns true as well, but leaves
 * error_ set, and that ends the track. The steps share the times that play() takes, the current
 * finger and the last place of each finger.
 */
#include "host/track.h"

#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <utility>

#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/server/game_server.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/gl/image.h"
#include "platform/gl/view.h"
#include "platform/loop.h"

namespace host {

using platform::TouchPhase;

// Words in lower case stand for themselves; TEXT, WORDS and FILE take the rest of the line, LAYOUT a word,
// all others a number.
struct Track::Command {
    // The command's name, then its parameters in order, as readParameters() takes them apart. It
    // is also quoted in error messages.
    std::string_view usage;
    // Called every frame until it returns true.
    bool (*play)(Track&, Runner&, const Step&);

    // A usage without a blank, such as "up", is all name: find() gives npos, and substr() then
    // takes everything.
    std::string_view name() const { return usage.substr(0, usage.find(' ')); }
};

// Rows of the same name are variants, and readStep() takes the first that fits the line. A row
// without a function has to be replaced in addSteps(), since play() calls the pointer unchecked.
const Track::Command Track::kCommands[] = {
    {"wait MS", [](Track& track, Runner&, const Step& step) { return track.elapsedMs_ >= step.numbers[0]; }},
    {"until LAYOUT", [](Track& track, Runner& runner, const Step& step) { return track.awaitScreen(runner, step, true); }},
    {"until LAYOUT SECONDS", [](Track& track, Runner& runner, const Step& step) { return track.awaitScreen(runner, step, true); }},
    {"gone LAYOUT", [](Track& track, Runner& runner, const Step& step) { return track.awaitScreen(runner, step, false); }},
    {"arrive", nullptr},  // "until" and "gone" of the loading screen take its place
    {"arrive SECONDS", nullptr},
    {"press LAYOUT ID", [](Track& track, Runner& runner, const Step& step) { return track.press(runner, step); }},
    {"tap X Y", [](Track& track, Runner& runner, const Step& step) { return track.tap(runner, step); }},
    {"drag X1 Y1 X2 Y2 MS", [](Track& track, Runner& runner, const Step& step) { return track.drag(runner, step); }},
    {"down X Y",
     [](Track& track, Runner& runner, const Step& step) {
         return track.touch(runner, TouchPhase::Began, {step.numbers[0], step.numbers[1]});
     }},
    {"move X Y",
     [](Track& track, Runner& runner, const Step& step) {
         return track.touch(runner, TouchPhase::Moved, {step.numbers[0], step.numbers[1]});
     }},
    {"up", [](Track& track, Runner& runner, const Step&) { return track.lift(runner, TouchPhase::Ended); }},
    {"cancel", [](Track& track, Runner& runner, const Step&) { return track.lift(runner, TouchPhase::Cancelled); }},
    {"finger N",
     [](Track& track, Runner&, const Step& step) {
         // Stays in force for all later touches until the next "finger", as the id that is sent
         // and the key into places_.
         track.finger_ = static_cast<int>(step.numbers[0]);
         return true;
     }},
    {"type TEXT",
     [](Track& track, Runner& runner, const Step& step) {
         // fail() returns true, so the step ends either way and only error_ tells the two apart.
         return runner.keyboard().type(step.text) || track.fail("no text is being edited");
     }},
    {"key back",
     [](Track&, Runner& runner, const Step&) {
         runner.back();
         return true;
     }},
    {"key CODE down|up",
     [](Track&, Runner& runner, const Step& step) {
         runner.key(static_cast<int>(step.numbers[0]), step.text == "down");
         return true;
     }},
    {"shot FILE.png", [](Track& track, Runner&, const Step& step) { return track.shot(step); }},
    {"stall MS",
     [](Track&, Runner& runner, const Step& step) {
         runner.stall(static_cast<int>(step.numbers[0]));
         return true;
     }},
    {"lose-surface",
     [](Track& track, Runner& runner, const Step&) {
         return runner.loseSurface() || track.fail("there is no new GL surface");
     }},
    {"background",
     [](Track&, Runner&, const Step&) {
         platform::pause();
         return true;
     }},
    {"foreground",
     [](Track&, Runner&, const Step&) {
         platform::resume();
         return true;
     }},
    {"server WORDS", [](Track& track, Runner& runner, const Step& step) { return track.order(runner, step); }},
    {"include FILE", nullptr},  // its steps take its place
    {"quit",
     [](Track&, Runner&, const Step&) {
         platform::quit();
         return true;
     }},
};

namespace {

// For "until" and "gone" without SECONDS, and for "press".
constexpr float kPatienceSeconds = 30;
constexpr std::string_view kBlanks = " \t\r";

std::string_view trimmed(std::string_view text)
{
    // In a text of nothing but blanks the search gives npos, which min() cuts to the size. The
    // search below then finds nothing either, and npos + 1 wraps to 0, so the result is empty.
    text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
    return text.substr(0, text.find_last_not_of(kBlanks) + 1);
}

// Cuts the first word off `text`. There must be no blank in front, or the word would be empty;
// trimming the rest keeps that true for the next call.
std::string_view takeWord(std::string_view& text)
{
    const std::string_view word = text.substr(0, text.find_first_of(kBlanks));
    text = trimmed(text.substr(word.size()));
    return word;
}

std::string inQuotes(std::string_view text)
{
    return "'" + std::string(text) + "'";
}

// Positions may lie outside of the picture; times and key codes are never negative.
bool readNumber(std::string_view kind, std::string_view word, std::vector<float>& numbers)
{
    constexpr float kLargest = 1e8f;
    // The first letter decides, so X1 and Y2 are positions too: "tap -5 10" is accepted, "wait -5"
    // is not.
    const float least = kind[0] == 'X' || kind[0] == 'Y' ? -kLargest : 0;
    float number = 0;
    const auto [end, failure] = std::from_chars(word.data(), word.data() + word.size(), number);
    numbers.push_back(number);
    // from_chars() stops at the first character that doesn't belong to a number, so "12px" is only
    // caught by comparing `end`. The range check also turns away "nan", for which both comparisons
    // are false.
    return failure == std::errc() && end == word.data() + word.size() && number >= least &&
           number <= kLargest;
}

// Reads the parameters of a line as `usage` names them.
bool readParameters(std::string_view usage, std::string_view line, std::vector<float>& numbers,
                    std::string& text)
{
    // Walks through usage and line side by side. The command's name is the first pair and passes
    // as a lower-case word that stands for itself.
    while (!usage.empty()) {
        const std::string_view kind = takeWord(usage);
        // Takes what is left with its inner blanks and ends the reading, so such a parameter has
        // to be the last of its usage.
        if (kind == "TEXT" || kind == "WORDS" || kind.starts_with("FILE")) {
            text = line;
            return !text.empty();
        }
        const std::string_view word = takeWord(line);
        if (kind == "LAYOUT" || kind == "down|up") {
            text = word;
            if (kind == "LAYOUT" ? word.empty() : word != "down" && word != "up")
                return false;
        } else if (std::islower(kind[0]) ? word != kind : !readNumber(kind, word, numbers)) {
            // A fixed word that differs, or no number within its range; a parameter that is absent
            // reads as an empty word and ends here too.
            return false;
        }
    }
    // Words left over make the line unfit. That is how "until a.xml 5" fails the usage "until
    // LAYOUT" and goes on to "until LAYOUT SECONDS".
    return line.empty();
}

}  // namespace

bool Track::readStep(std::string_view line, Step& step, std::string& error)
{
    const std::string_view name = line.substr(0, line.find_first_of(kBlanks));
    std::string usages;
    for (const Command& command : kCommands) {
        if (command.name() != name)
            continue;
        step.command = &command;
        // Numbers from a variant that didn't fit must not stay in front of those of the next one.
        step.numbers.clear();
        if (readParameters(command.usage, line, step.numbers, step.text))
            return true;
        // Collects every variant of the name for the message: a bare "key" gives "expected 'key
        // back' or 'key CODE down|up', not 'key'."
        usages += (usages.empty() ? "" : " or ") + inQuotes(command.usage);
    }
    error = step.place + ": ";
    error += usages.empty() ? "there is no command " + inQuotes(name) + "."
                            : "expected " + usages + ", not " + inQuotes(line) + ".";
    return false;
}

bool Track::addFile(const std::string& file, int depth, std::string& error)
{
    std::ifstream stream(file);
    std::stringstream text;
    // Inserting a buffer that yields no characters sets the fail bit, so an empty file is reported
    // like one that can't be opened.
    if (text << stream.rdbuf())
        return addSteps(text.str(), file, depth, error);
    error = "The track " + inQuotes(file) + " can't be read.";
    return false;
}

bool Track::addSteps(std::string_view text, const std::string& file, int depth, std::string& error)
{
    constexpr int kDeepest = 16;
    // Includes are relative to the file that names them: in "tracks/a.txt", "b.txt" means
    // "tracks/b.txt". Without a slash npos + 1 wraps to 0 and the folder is empty.
    const std::string folder = file.substr(0, file.rfind('/') + 1);
    const std::string ofFile = depth > 0 ? " of " + inQuotes(file.substr(folder.size())) : "";
    // Skipped lines are counted as well, so the numbers in messages match the text file.
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = trimmed(text.substr(0, end));
        // The last line may lack its line break; end + 1 would then be past the end of the text.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.empty() || line[0] == '#')
            continue;
        Step step{"Line " + std::to_string(number) + ofFile, nullptr, {}, {}};
        if (!readStep(line, step, error))
            return false;
        // One line becomes two steps, which wait for the loading screen to open and then to close,
        // each with the optional SECONDS. find() gives the first row of the name, the one without
        // SECONDS; that is enough, as both rows call awaitScreen(), which looks at the numbers
        // itself.
        if (step.command->name() == "arrive") {
            step.text = "waitingenterscenepage.xml";
            for (const std::string_view part : {"until", "gone"}) {
                step.command = std::ranges::find(kCommands, part, &Command::name);
                steps_.push_back(step);
            }
        } else if (step.command->name() != "include") {
            if (depth == 0 || step.command->name() != "shot")
                steps_.push_back(std::move(step));
        } else if (depth == kDeepest) {
            // A file that includes itself would otherwise recurse until the stack is full.
            error = step.place + ": tracks include each other without end.";
            return false;
        } else if (!addFile(step.text[0] == '/' ? step.text : folder + step.text, depth + 1, error)) {
            return false;
        }
    }
    return true;
}

std::optional<Track> Track::load(const std::string& file, std::string& error)
{
    Track track;
    // Moving the track leaves its steps intact, because their command pointers lead into the
    // static table.
    return track.addFile(file, 0, error) ? std::optional(std::move(track)) : std::nullopt;
}

std::optional<Track> Track::parse(std::string_view text, std::string& error)
{
    Track track;
    // With no file name the folder is empty, so includes are looked up from the working directory.
    return track.addSteps(text, "", 0, error) ? std::optional(std::move(track)) : std::nullopt;
}

bool Track::needsPicture() const
{
    return !isFinished() && steps_[next_].command->name() == "shot";
}

void Track::play(Runner& runner)
{
    if (isFinished())
        return;
    const uint32_t now = platform::gameClock().realMs();
    // Both clocks start at the step's first call, so it sees an elapsed time of 0 and doesn't pay
    // for the steps before it.
    if (first_) {
        gameStart_ = now;
        steadyStart_ = platform::steadyMs();
    }
    elapsedMs_ = static_cast<float>(now - gameStart_);
    const Step& step = steps_[next_];
    // The result serves as the next first_: false while this step goes on, true when the next call
    // will begin another one.
    first_ = step.command->play(*this, runner, step);
    // Only after the call, since fail() takes the place for its message from steps_[next_].
    if (first_)
        ++next_;
}

bool Track::awaitScreen(Runner& runner, const Step& step, bool open)
{
    // While the screen isn't as wanted, the result is that of giveUpAfter(): false to ask again
    // next frame, true with an error once time is up.
    return platform::app()->isScreenVisible(step.text.c_str()) == open ||
           giveUpAfter(runner, step.numbers.empty() ? kPatienceSeconds : step.numbers[0],
                       inQuotes(step.text) + (open ? " did not open" : " did not close"));
}

bool Track::giveUpAfter(Runner& runner, float seconds, const std::string& what)
{
    // Somebody else's server lives by the wall clock.
    const float wallMs = static_cast<float>(platform::steadyMs() - steadyStart_);
    // In a fast run 30 seconds of game time may pass in 2 real ones, too few for a foreign server
    // to answer. The lesser of the two times counts there, so both must have run out.
    const float waitedMs = runner.server() ? elapsedMs_ : std::min(elapsedMs_, wallMs);
    return waitedMs >= seconds * 1000 &&
           fail(what + " within " + std::to_string(std::lround(seconds)) + " seconds");
}

bool Track::press(Runner& runner, const Step& step)
{
    // Second half of a press, a frame after the finger went down. lift() uses the remembered
    // place, so it doesn't matter whether the control has moved since.
    if (std::exchange(isPressing_, false))
        return lift(runner, TouchPhase::Ended);
    const auto id = static_cast<unsigned>(step.numbers[0]);
    // Asked anew each frame until the control can be pressed. That may take many frames, which is
    // why isPressing_ and not first_ tells the two halves apart.
    const auto point = platform::app()->findControl(step.text.c_str(), id);
    if (!point)
        return giveUpAfter(
            runner, kPatienceSeconds,
            platform::app()->isScreenVisible(step.text.c_str())
                ? "control " + std::to_string(id) + " of " + inQuotes(step.text) + " could not be pressed"
                : inQuotes(step.text) + " did not open");
    isPressing_ = touch(runner, TouchPhase::Began, *point);
    return false;
}

bool Track::order(Runner& runner, const Step& step)
{
    if (!runner.server())
        return fail("only the game's own server takes orders");
    return runner.server()->obey(step.text) || fail("the server can't " + inQuotes(step.text));
}

bool Track::tap(Runner& runner, const Step& step)
{
    // Takes two frames: the first call puts the finger down and returns false, the second lifts it
    // at the same point and returns true.
    touch(runner, first_ ? TouchPhase::Began : TouchPhase::Ended, {step.numbers[0], step.numbers[1]});
    return !first_;
}

bool Track::drag(Runner& runner, const Step& step)
{
    const platform::Point from{step.numbers[0], step.numbers[1]};
    const platform::Point to{step.numbers[2], step.numbers[3]};
    if (first_) {
        touch(runner, TouchPhase::Began, from);
        return false;
    }
    const float length = step.numbers[4];
    // For "drag 0 0 400 0 200", 50 ms after the start gives 0.25 and X 100. From the full length
    // on it is exactly 1, which the comparison below relies on; a length of 0 gives 1 at once,
    // without a division.
    const float part = elapsedMs_ < length ? elapsedMs_ / length : 1;
    touch(runner, TouchPhase::Moved, {std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)});
    return part == 1 && touch(runner, TouchPhase::Ended, to);
}

bool Track::shot(const Step& step)
{
    const platform::Size size = platform::gl::view().frameSize();
    const auto picture =
        platform::gl::readPixels(0, 0, static_cast<int>(size.width), static_cast<int>(size.height));
    // Tests that run side by side play the same tracks.
    const std::string own = step.text + "." + std::to_string(getpid());
    // The picture is written under a name of this process and then renamed, so a reader of the
    // final name never meets half a file.
    return (platform::files::write(own, platform::gl::encodePng(picture, false)) &&
            std::rename(own.c_str(), step.text.c_str()) == 0) ||
           fail(inQuotes(step.text) + " can't be written");
}

bool Track::touch(Runner& runner, TouchPhase phase, platform::Point point)
{
    // Kept in design units for lift(), which has no position of its own; only the runner gets
    // pixels.
    places_[finger_] = point;
    runner.touch(phase, {finger_, platform::gl::view().toPixel(point)});
    return true;
}

bool Track::fail(std::string reason)
{
    // The caller returns this true as "done"; from then on isFinished() holds because of error_,
    // and no further step is played.
    error_ = steps_[next_].place + ": " + reason + ".";
    return true;
}

}  // namespace host
