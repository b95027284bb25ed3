// The small server's side of scripts: requests that go by a name, and calls of the client's functions.
#pragma once

#include <string_view>

namespace host {

class GameLink;

// Calls a function of the main player's script as soon as the record arrives.
void callClient(GameLink& link, std::string_view function, std::string_view text);

// Calls one of the scene's script, or has the main player call one of his own when his turn comes.
enum class Script { Scene, Player };
void notifyClient(GameLink& link, Script script, std::string_view function, std::string_view text);

}  // namespace host
