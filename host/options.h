// What the program is told on its command line.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace host {

// Where the game logs in.
struct ServerAddress {
    std::string host;
    uint16_t port = 0;
};

struct Options {
    std::string assets;  // the sample world unless another is named
    std::string data;    // the folder the game may write to; empty: one of the user's own
    std::string track;   // empty: played by hand
    std::optional<ServerAddress> server;
    int width = 1136;
    int height = 640;
    int frames = 0;  // 0: until the game ends
    bool offscreen = false;
    bool fast = false;
    bool help = false;
};

// Nothing, with one sentence in `error`, when an option is unknown, lacks its value or has a bad one.
std::optional<Options> parseOptions(std::span<const char* const> arguments, std::string& error);

// A line an option.
std::string optionsHelp();

}  // namespace host
