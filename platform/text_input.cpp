/*
 * Keeps one listener and one keyboard, neither of them owned; a keyboard that does nothing stands
 * in when none is set.
 */
#include "platform/text_input.h"

namespace platform {

namespace {

class NoKeyboard : public Keyboard {
    void show(bool) override {}
    bool isOpen() override { return false; }
};

NoKeyboard g_none;
Keyboard* g_keyboard = &g_none;
TextInputListener* g_listener = nullptr;

}  // namespace

bool attachTextInput(TextInputListener* listener)
{
    g_listener = listener;
    return listener != nullptr;
}

bool detachTextInput(TextInputListener* listener)
{
    // A former listener that detaches late doesn't take the input from the one that followed it.
    if (!listener || g_listener != listener)
        return false;
    g_listener = nullptr;
    return true;
}

TextInputListener* textInputListener()
{
    return g_listener;
}

void setKeyboard(Keyboard* keyboard)
{
    g_keyboard = keyboard ? keyboard : &g_none;
}

Keyboard& keyboard()
{
    return *g_keyboard;
}

}  // namespace platform
