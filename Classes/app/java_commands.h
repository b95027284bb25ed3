// The commands that the app's Java side gives the game.
#pragma once

#include <string>

namespace JavaCallNativeFun {

// Any thread. Commands that only ask are answered at once; all others give "" and take effect with the next
// frame, or at once on the render thread.
std::string CallNativeFunction(int code, const std::string& text);

}  // namespace JavaCallNativeFun
