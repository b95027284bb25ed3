// One line to the system's log, from any thread. The text is never taken as a format.
#pragma once

#include <functional>
#include <string_view>

namespace platform {

void log(std::string_view line);

// Sends every line to `sink` instead; an empty function restores the system's log, which on a computer is
// standard error.
void setLogSink(std::function<void(std::string_view)> sink);

}  // namespace platform
