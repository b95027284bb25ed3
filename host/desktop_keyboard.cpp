/*
 * Edits a copy of the listener's text and passes the whole line on after each change. The copy is
 * taken at the first key and dropped when the keyboard is shown or hidden.
 */
#include "host/desktop_keyboard.h"

#include <SDL_keyboard.h>

#include "host/keys.h"

namespace host {

void DesktopKeyboard::show(bool visible)
{
    open_ = visible;
    line_.reset();
    if (visible)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

bool DesktopKeyboard::type(std::string_view text)
{
    std::string* edited = line();
    if (!edited)
        return false;
    *edited += text;
    platform::textInputListener()->insertText(*edited);
    return true;
}

bool DesktopKeyboard::press(int key)
{
    std::string* edited = line();
    if (!edited)
        return false;
    // show drops the line, so edited must not be used after it.
    if (key == kEnter || key == kEscape) {
        show(false);
    } else if (key == kBackspace && !edited->empty()) {
        // For é, the bytes C3 A9, the loop drops A9 and the line after it C3.
        while (edited->size() > 1 && (edited->back() & 0xC0) == 0x80)  // the tail of a character in UTF-8
            edited->pop_back();
        edited->pop_back();
        platform::textInputListener()->insertText(*edited);
    }
    // Other keys are taken too while a line is being edited.
    return true;
}

std::string* DesktopKeyboard::line()
{
    platform::TextInputListener* listener = platform::textInputListener();
    if (!open_ || !listener)
        return nullptr;
    if (!line_)
        line_ = listener->contentText();
    return &*line_;
}

}  // namespace host
