#include "platform/log.h"

#ifdef __ANDROID__
#include <android/log.h>
#endif

#include <cstdio>
#include <mutex>
#include <string>

namespace platform {

namespace {
std::mutex g_mutex;
std::function<void(std::string_view)> g_sink;

void write(const std::string& line)
{
#ifdef __ANDROID__
    __android_log_write(ANDROID_LOG_INFO, "game", line.c_str());  // standard error is thrown away there
#else
    std::fprintf(stderr, "%s\n", line.c_str());
#endif
}
}  // namespace

void log(std::string_view line)
{
    while (line.ends_with('\n'))
        line.remove_suffix(1);
    const std::lock_guard lock(g_mutex);
    if (g_sink)
        g_sink(line);
    else
        write(std::string(line));
}

void setLogSink(std::function<void(std::string_view)> sink)
{
    const std::lock_guard lock(g_mutex);
    g_sink = std::move(sink);
}

}  // namespace platform
