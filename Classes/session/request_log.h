// The line that the log gets for a request.
#pragma once

#include "Classes/net/record.h"

void LogRequest(const Cmd::t_NullCmd& request);
// The same with more of what it says: LogRequest(request, " ,id:%d", id).
[[gnu::format(printf, 2, 3)]] void LogRequest(const Cmd::t_NullCmd& request, const char* more, ...);
