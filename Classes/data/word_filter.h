// Finds banned words in what players type: in chats, which are then masked, and in names.
#pragma once

#include <string>

// Reads the words anew from the data tables; loading the tables does it.
void LoadWordFilters();

// True when the text holds no banned word. Else `out` is the text with "*" for each character of such
// words. `out` stays as it is while there is no table. Texts that are no UTF-8 are masked whole.
bool CheckStrFiltrater(const std::string& text, std::string& out);
// Whether the name may be used.
bool CheckStrFiltraterName(const std::string& name);
