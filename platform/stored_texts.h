// Texts by key in a file of their own, for the user's eyes only (mode 0600).
#pragma once

#include <map>
#include <optional>
#include <string>

namespace platform {

// Every change is on the disk when the call returns. Damaged lines of the file are left out, the others hold.
class StoredTexts {
public:
    // An empty path keeps the texts in memory only.
    explicit StoredTexts(std::string path = {});

    std::optional<std::string> get(const std::string& key) const;
    // False when it couldn't be written; it holds until the end of the program all the same.
    bool set(const std::string& key, const std::string& text);
    bool remove(const std::string& key);

private:
    bool save();

    std::string path_;
    std::map<std::string, std::string> texts_;
    bool saved_ = true;
};

}  // namespace platform
