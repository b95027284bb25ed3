// Small values that outlive the program, also when it is killed right after one was set.
#pragma once

#include <string>

namespace platform::settings {

// Reads the stored values; an empty path keeps them in memory only. Until it is called they are in memory.
void open(const std::string& file);

int getInt(const std::string& key, int fallback = 0);
bool getBool(const std::string& key, bool fallback = false);
std::string getText(const std::string& key, const std::string& fallback = {});

void setInt(const std::string& key, int value);
void setBool(const std::string& key, bool value);
void setText(const std::string& key, const std::string& value);
void remove(const std::string& key);

}  // namespace platform::settings
