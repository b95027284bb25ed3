// Makes what the game only reads: packed files and zip archives.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// The content of a ".gazpk" file.
std::string packed(std::string_view plain);

using ArchiveEntries = std::vector<std::pair<std::string, std::string>>;
void writeZip(const std::string& path, const ArchiveEntries& entries);
