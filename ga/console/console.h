// Diagnostic lines to the system's log, silent until they are switched on. Any thread.
#pragma once

namespace ga::console {

void EnableConsole(bool enable);

// Writes one line of at most 1023 characters, formatted as by printf.
[[gnu::format(printf, 1, 2)]] void Output(const char* format, ...);
// The level only tells the reader of the code what kind of line it is: every level is written.
[[gnu::format(printf, 2, 3)]] void OutputEx(unsigned int level, const char* format, ...);

}  // namespace ga::console
