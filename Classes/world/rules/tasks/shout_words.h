// The words that call others to an activity, as the table of shouts lists them.
#pragma once

#include <string>

// The "ID" of the activity whose word the text is; 0 when it is none.
int GetShoutActivity(const std::string& text);
// The first such word that stands anywhere in the text; "" without one.
std::string FindShoutWord(const std::string& text);
