/*
 * Formats diagnostic lines and passes them to the platform's log while a switch is on.
 */
#include "ga/console/console.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>

#include "platform/log.h"

namespace ga::console {

namespace {

// Atomic, as one thread may switch it while others write.
std::atomic<bool> ENABLE_CONSOLE_OUT = false;

void write(const char* format, va_list arguments)
{
    // Checked before formatting, so silent lines cost little.
    if (!ENABLE_CONSOLE_OUT)
        return;
    char line[1024];
    // A negative result means that formatting failed, and nothing is logged.
    if (std::vsnprintf(line, sizeof line, format, arguments) >= 0)
        platform::log(line);
}

}  // namespace

void EnableConsole(bool enable)
{
    ENABLE_CONSOLE_OUT = enable;
}

void Output(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    write(format, arguments);
    va_end(arguments);
}

void OutputEx(unsigned int /*level*/, const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    write(format, arguments);
    va_end(arguments);
}

}  // namespace ga::console
