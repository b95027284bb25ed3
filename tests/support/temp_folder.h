// A folder of its own for a test that reads or writes files; gone with the test.
#pragma once

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

class TempFolder {
public:
    TempFolder()
    {
        std::string pattern = std::filesystem::temp_directory_path() / "game-test-XXXXXX";
        path_ = std::string(mkdtemp(pattern.data())) + "/";
    }
    ~TempFolder() { std::filesystem::remove_all(path_); }
    TempFolder(const TempFolder&) = delete;

    // Ends with "/".
    const std::string& path() const { return path_; }

    // Makes missing folders; gives the whole path.
    std::string write(const std::string& name, std::string_view content) const
    {
        const std::filesystem::path file = path_ + name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << content;
        return file;
    }
    // "" when there is no such file.
    std::string read(const std::string& name) const
    {
        std::ifstream file(path_ + name, std::ios::binary);
        return {std::istreambuf_iterator(file), {}};
    }

private:
    std::string path_;
};
