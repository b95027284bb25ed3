// A line of Lua for the game's makers: the enter key opens it, and runs what was typed.
#pragma once

#include <string>
#include <vector>

class GmConsole {
public:
    // Without the console's layout file no key does anything.
    void OnKeyDown(int code);

private:
    void recall(size_t entry);
    void run(const std::string& text);

    std::vector<std::string> m_history;  // the newest first
    size_t m_entry = 0;
};
