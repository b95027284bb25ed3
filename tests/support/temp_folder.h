// A folder of its own for a test that reads or writes files; gone with the test.
#pragma once

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

#include "host/temp_folder.h"

class TempFolder : public host::TempFolder {
public:
    // Makes missing folders; gives the whole path.
    std::string write(const std::string& name, std::string_view content) const
    {
        const std::filesystem::path file = path() + name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << content;
        return file;
    }
    // "" when there is no such file.
    std::string read(const std::string& name) const
    {
        std::ifstream file(path() + name, std::ios::binary);
        return {std::istreambuf_iterator(file), {}};
    }
};
