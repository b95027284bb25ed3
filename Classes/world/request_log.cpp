/*
 * Logs a request's two command numbers, in one form followed by text that the caller formats.
 */
#include "Classes/world/request_log.h"

#include <cstdarg>
#include <cstdio>

#include "ga/console/console.h"

void LogRequest(const Cmd::t_NullCmd& request)
{
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d]\n", request.byCmd, request.byParam);
}

void LogRequest(const Cmd::t_NullCmd& request, const char* more, ...)
{
    // Longer text is cut to 1023 characters, as vsnprintf keeps the last byte for the terminator.
    char text[1024];
    va_list arguments;
    va_start(arguments, more);
    std::vsnprintf(text, sizeof text, more, arguments);
    va_end(arguments);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d%s]\n", request.byCmd, request.byParam,
                          text);
}
