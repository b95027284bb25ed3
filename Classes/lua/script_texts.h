// The texts of scripts: read once for all Lua states, and checked against the downloaded file list.
#pragma once

#include <string>

// Null for a script that isn't as the file list says, or can't be read; the server is then told. "" for a
// missing one while nothing is checked. The text stays until they are cleared.
const std::string* GetScriptText(const std::string& file);

// The next ones are read anew.
void ClearScriptTexts();
