// Text from the soft keyboard to whoever edits it, and the keyboard itself. Render thread only.
#pragma once

#include <string>
#include <string_view>

namespace platform {

class TextInputListener {
public:
    virtual ~TextInputListener() = default;
    // The whole text of the keyboard's line, UTF-8, in place of what was there; one "\n" is the enter key, an
    // empty text means that all was deleted.
    virtual void insertText(std::string_view text) = 0;
    virtual void deleteBackward() = 0;
    // What is being edited.
    virtual std::string contentText() = 0;
};

// Where the device's soft keyboard is shown.
class Keyboard {
public:
    virtual ~Keyboard() = default;
    virtual void show(bool visible) = 0;
    virtual bool isOpen() = 0;
};

// True when the listener now receives text, also when it did already.
bool attachTextInput(TextInputListener* listener);
// True only when the listener was attached; costs nothing otherwise.
bool detachTextInput(TextInputListener* listener);
// Who receives text, or null.
TextInputListener* textInputListener();

// Without one, show() does nothing and isOpen() is false.
void setKeyboard(Keyboard* keyboard);
Keyboard& keyboard();

}  // namespace platform
