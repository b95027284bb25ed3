/*
 * Turns the command line into Options by way of one table, kOptions, which also yields the help
 * text. parseOptions() looks up each name there and hands the value to the entry's setter, which
 * checks it and stores it. A setter may leave a half-changed Options behind when it fails, because
 * the parser then gives none back.
 */
#include "host/options.h"

#include <algorithm>
#include <charconv>
#include <string_view>

namespace host {

namespace {

// The whole text has to be the number: "12px", " 12", "+12" and an empty text fail, as does one
// too large for int. A number out of range has already been written to `number` when this returns
// false.
bool readNumber(std::string_view text, int least, int most, int& number)
{
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    return failure == std::errc() && end == text.data() + text.size() && number >= least && number <= most;
}

bool setSize(Options& options, std::string_view text)
{
    constexpr int kLargestSide = 8192;
    // "1136x640" splits into 1136 and 640. With a second "x" the height isn't a pure number, and
    // the size is refused.
    const size_t cross = text.find('x');
    return cross != text.npos && readNumber(text.substr(0, cross), 1, kLargestSide, options.width) &&
           readNumber(text.substr(cross + 1), 1, kLargestSide, options.height);
}

bool setServer(Options& options, std::string_view text)
{
    // The last colon separates the port, so a host may contain colons itself: "::1:9000" is host
    // "::1", port 9000. The port is read into an int of its own, and the server is set only when
    // both parts are good.
    const size_t colon = text.rfind(':');
    int port = 0;
    if (colon == text.npos || colon == 0 || !readNumber(text.substr(colon + 1), 1, 65535, port))
        return false;
    options.server = {std::string(text.substr(0, colon)), static_cast<uint16_t>(port)};
    return true;
}

bool setText(std::string& option, std::string_view text)
{
    option = text;
    return !text.empty();
}

struct Option {
    const char* name;
    const char* value;  // what follows the name; null for a switch
    const char* help;
    bool (*set)(Options&, std::string_view value);  // false: a bad value
};

// The brackets in a help text name the default. The setters of switches return the true they have
// just assigned, so a switch can't fail.
constexpr Option kOptions[] = {
    {"--assets", "DIR", "the game's resources: a folder or a zip archive (the sample world)",
     [](Options& o, std::string_view text) { return setText(o.assets, text); }},
    {"--data", "DIR", "the folder the game may write to (one in your home; a fresh one for a track)",
     [](Options& o, std::string_view text) { return setText(o.data, text); }},
    {"--size", "WxH", "size of the picture in pixels (1136x640)", setSize},
    {"--offscreen", nullptr, "open no window; chosen by itself where there is no display",
     [](Options& o, std::string_view) { return o.offscreen = true; }},
    {"--server", "HOST:PORT", "where to log in (a small server of its own)", setServer},
    {"--track", "FILE", "play the touches of this file",
     [](Options& o, std::string_view text) { return setText(o.track, text); }},
    {"--fast", nullptr, "steps of 1/30 s, as fast as the machine allows",
     [](Options& o, std::string_view) { return o.fast = true; }},
    {"--frames", "N", "end after N frames",
     [](Options& o, std::string_view text) { return readNumber(text, 1, 1'000'000'000, o.frames); }},
    {"--help", nullptr, "show this list", [](Options& o, std::string_view) { return o.help = true; }},
};

}  // namespace

std::optional<Options> parseOptions(std::span<const char* const> arguments, std::string& error)
{
    Options options;
    options.assets = SAMPLE_WORLD;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        const auto option = std::ranges::find(kOptions, name, &Option::name);
        if (option == std::end(kOptions)) {
            error = "There is no option '" + name + "'; --help lists them.";
            return std::nullopt;
        }
        const bool missing = option->value && i + 1 == arguments.size();
        // The next argument is taken as the value whatever it looks like: "--data --fast" names a
        // folder "--fast".
        const std::string value = option->value && !missing ? arguments[++i] : "";
        if (missing || !option->set(options, value)) {
            // option->value is not null here, since only options that take a value can get this
            // far. A bad size reads "--size needs WxH, not 'abc'."
            error = name + " needs " + option->value + (missing ? "." : ", not '" + value + "'.");
            return std::nullopt;
        }
    }
    return options;
}

std::string optionsHelp()
{
    std::string text;
    for (const Option& option : kOptions) {
        std::string name =
            std::string("  ") + option.name + (option.value ? std::string(" ") + option.value : "");
        // Help texts line up at column 22; a longer name still gets one space after it.
        name.resize(std::max<size_t>(name.size() + 1, 22), ' ');
        text += name + option.help + "\n";
    }
    return text;
}

}  // namespace host
