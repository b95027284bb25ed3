#include "platform/log.h"

#include <cstdio>
#include <mutex>

namespace platform {

namespace {
std::mutex g_mutex;
std::function<void(std::string_view)> g_sink;
}  // namespace

void log(std::string_view line)
{
    while (line.ends_with('\n'))
        line.remove_suffix(1);
    const std::lock_guard lock(g_mutex);
    if (g_sink)
        g_sink(line);
    else
        std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
}

void setLogSink(std::function<void(std::string_view)> sink)
{
    const std::lock_guard lock(g_mutex);
    g_sink = std::move(sink);
}

}  // namespace platform
