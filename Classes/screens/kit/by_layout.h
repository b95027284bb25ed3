// Dialogs by the plain name of their layout file, "packagepage.xml", as scripts and guides know them.
#pragma once

#include <string_view>

#include "ga/types.h"

// Of the front one that has the control, be it hidden; all 0 when none has.
RECTF GetPageControlRectf(std::string_view layout, int control);
bool CheckUIPageVisible(std::string_view layout);
