// The files that an update has begun to replace. The client's list of files is stored last, so until then it
// says nothing true about these: after a kill they are fetched again, whichever version the server has by
// then.
#pragma once

#include <set>
#include <string>

namespace versionupdate {

// Kept in a file in the folder of downloads. Paths lie below that folder.
class UnfinishedUpdate {
public:
    using Paths = std::set<std::string>;

    static constexpr const char* kFile = "unfinished.list";

    explicit UnfinishedUpdate(const std::string& folder) : m_file(folder + kFile) {}

    Paths read() const;
    // Before the file is touched; false when that can't be noted.
    bool add(const std::string& path) const;
    // Forgets all others.
    bool keepOnly(const Paths& paths) const;

private:
    std::string m_file;
};

}  // namespace versionupdate
