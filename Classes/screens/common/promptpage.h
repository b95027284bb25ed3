// The short notices that float over every screen, and the amounts that rise where the player picked something
// up.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "ga/math/km.h"
#include "ga/types.h"
#include "ga/ui/dialog.h"

class CPromptPage : public ga::ui::Dialog {
public:
    // Shows a notice after those that wait. "#RRGGBB" in it colours what follows.
    void Addprompt(const std::string& text);
    // Forgets all notices and amounts.
    void Addpromptclear();
    // Once a frame, above all else: moves the front notice on and draws it.
    void DrawPrompt();

    // Lets an amount rise from a point of the world; -1 for one that the server is yet to tell.
    void Addgoldprompt(const kmVec3& position, int amount);
    // Tells it, and its icon.
    void Setgoldnum(int amount, unsigned imageSet, unsigned icon);

    // "#" and the last hexadecimal digits of a value.
    static std::string ChangeUintColor2Str(unsigned value, int digits);
    // Whether it can stand in a colour tag.
    static bool ChangeIsColorText(unsigned short character);

    bool Create(const char* file) override;
    void Open() override;
    void Close() override;
    void Render() override;
};
