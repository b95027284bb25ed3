// Finds banned words in what players type: in chats, which are then masked, and in names.
#pragma once

#include <string>

// Reads the words anew from the data tables; loading the tables does it.
void LoadWordFilters();

// 1 when the text holds no banned word. Else 0, and `out` is the text with "*" for each character of such
// words. `out` stays as it is while there is no table. Texts that are no UTF-8 are masked whole.
int CheckStrFiltrater(const std::string& text, std::string& out);
// 1 when the name may be used, else 0.
int CheckStrFiltraterName(const std::string& name);
