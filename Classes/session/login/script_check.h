// Keeps scripts from running that aren't as the downloaded file list says.
#pragma once

#include <string>

// Tells the server of one that isn't. While files aren't updated, all may run.
bool MayScriptRun(const std::string& file, const std::string* text);
