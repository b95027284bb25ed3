// A fresh folder that is gone with the object.
#pragma once

#include <filesystem>
#include <string>

namespace host {

class TempFolder {
public:
    TempFolder()
    {
        std::error_code none;
        std::string pattern = std::filesystem::temp_directory_path(none) / "game-XXXXXX";
        if (mkdtemp(pattern.data()))
            path_ = pattern + "/";
    }
    ~TempFolder()
    {
        std::error_code none;
        std::filesystem::remove_all(path_, none);
    }
    TempFolder(const TempFolder&) = delete;

    // Ends with "/"; empty when none could be made.
    const std::string& path() const { return path_; }

private:
    std::string path_;
};

}  // namespace host
