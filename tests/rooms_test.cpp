// The folders of the source lie one above the other: a file includes only what is beside or below it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "tests/support/source_path.h"

namespace {

// From the bottom.
constexpr std::string_view kRooms[] = {
    "platform/",
    "ga/",
    "action/",
    "Classes/net/",
    "Classes/lua/",
    "Classes/data/",
    "Classes/world/",
    "Classes/openers/",
    "Classes/kit/",
    "Classes/session/",
    "Classes/screens/",
    "Classes/messages/",
    "Classes/script/",
    "Classes/app/",
    "host/",
    "phone/",
    "tests/",
    "bench/",
};

// By the path below the source folder; past all of them for a file of no room.
auto roomOf(std::string_view path)
{
    return std::ranges::find_if(kRooms, [&](std::string_view room) { return path.starts_with(room); });
}

std::vector<std::string> includesOf(const std::filesystem::path& file)
{
    constexpr std::string_view kInclude = "#include \"";
    std::vector<std::string> included;
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);) {
        if (line.starts_with(kInclude))
            included.push_back(line.substr(kInclude.size(), line.rfind('"') - kInclude.size()));
    }
    return included;
}

TEST(Rooms, IncludeNothingFromAbove)
{
    int includes = 0;
    for (const char* top : {"platform", "ga", "action", "Classes", "host", "phone"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(sourcePath(top))) {
            if (!entry.is_regular_file())
                continue;
            const std::string file = std::filesystem::relative(entry.path(), sourcePath("")).string();
            EXPECT_NE(roomOf(file), std::end(kRooms)) << file << " is in no room";
            for (const std::string& included : includesOf(entry.path())) {
                const auto room = roomOf(included);
                EXPECT_TRUE(room <= roomOf(file) || room == std::end(kRooms))
                    << file << " includes " << included;
                ++includes;
            }
        }
    }
    EXPECT_GT(includes, 0);
}

}  // namespace
