// Files of the source tree, for tests that use the sample world.
#pragma once

#include <string>

// sourcePath("sample/") and its like: where it lies on this machine.
std::string sourcePath(const std::string& name);

// What the sample world enciphers its login with.
inline constexpr const char* kLoginKey = "lantern-and-moon";
