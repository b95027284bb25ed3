// Whoever wants to know which dialogs come into sight and go out of it.
#pragma once

#include <functional>

namespace ga::ui {

class Dialog;

// Called with each of them. One that is hidden still is a popup then, if it was one.
void SetWatcher(std::function<void(const Dialog&)> watcher);

}  // namespace ga::ui
