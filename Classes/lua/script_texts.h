// The texts of scripts: read once for all Lua states, and checked before they run.
#pragma once

#include <string>

// Null for a script that the check refuses, "" for a missing one that it lets pass. The text stays until they
// are cleared.
const std::string* GetScriptText(const std::string& file);

// The next ones are read anew.
void ClearScriptTexts();

// Whether a script may run that has this text; null when it can't be read. Without a check all may.
using ScriptCheck = bool (*)(const std::string& file, const std::string* text);
void SetScriptCheck(ScriptCheck check);
