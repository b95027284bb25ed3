// What a server may have a script do by a text, in place of running that text.
#pragma once

#include <string_view>

class CToLuaScript;

// Calls a global function that is written as "name", or as "name(1, true, \"text\")" with nothing but
// literals. Any other text does nothing and gives false.
bool CallAsWritten(CToLuaScript& script, std::string_view text);
