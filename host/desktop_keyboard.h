// The computer's keyboard in place of a phone's soft keyboard: a line of text that starts as what is being
// edited and is handed over whole after each change.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/text_input.h"

namespace host {

class DesktopKeyboard : public platform::Keyboard {
public:
    void show(bool visible) override;
    bool isOpen() override { return open_; }

    // Adds to the line. False when it is closed or nobody takes text.
    bool type(std::string_view text);
    // Backspace shortens the line, enter and escape close the keyboard. False as above.
    bool press(int key);

private:
    // The line, or null when there is nobody to edit it for.
    std::string* line();

    bool open_ = false;
    std::optional<std::string> line_;  // none until it is first changed
};

}  // namespace host
