// Dialogs by the name of their layout file, "packagepage.xml", as scripts and guides know them. Hidden ones
// count, too.
#pragma once

#include <string_view>

#include "ga/types.h"

namespace ga::ui {
class Control;
class Dialog;
}  // namespace ga::ui

// Which dialog is meant when several fit. All but `Name` take any part of the layout's path.
enum class PageMatch {
    Name,       // the front one of that plain name that has the control
    First,      // the front one that has the control
    Last,       // the rear one that has it
    FirstPage,  // the front one, whether it has it or not
};

// Null when there is none. The page is the front one that has these letters in its path.
ga::ui::Dialog* FindPage(std::string_view page);
ga::ui::Control* FindControl(std::string_view page, int id, PageMatch match);

// By the plain name. All 0 without the control.
RECTF GetPageControlRectf(std::string_view layout, int control);
bool CheckUIPageVisible(std::string_view layout);
