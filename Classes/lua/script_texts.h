// The texts of scripts: read once for all Lua states, and checked before they run.
#pragma once

#include <string>

// Null for a script that the check refuses, "" for a missing one that it lets pass. The text stays until they
// are cleared.
const std::string* GetScriptText(const std::string& file);

// The next ones are read anew.
void ClearScriptTexts();
// The same for somebody who edits scripts in the game's own folder. From now on they run as they lie there,
// though an update list may know others. What was downloaded is checked as ever.
void ReadEditedScripts();

// Whether a script may run that has this text; null when it can't be read. Without a check all may.
using ScriptCheck = bool (*)(const std::string& file, const std::string* text);
void SetScriptCheck(ScriptCheck check);
