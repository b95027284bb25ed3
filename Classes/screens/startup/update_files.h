// Brings the client's files up to date: finds those that changed on the server and fetches them one by one.
#pragma once

#include <string>
#include <vector>

namespace versionupdate {

class UpdateFiles {
public:
    // Whether this client is so old that its own list of files asks for one archive of all changes.
    static bool isArchiveWanted();

    // Takes the server's list of its files, packed as it came; false when it is damaged.
    bool receiveList(const std::string& packed);
    // Finds the files that the client lacks or has otherwise; false when the server's list is none.
    bool compare();

    int count() const { return static_cast<int>(m_changed.size()); }
    double bytes() const { return m_bytes; }

    enum class Progress { Running, Done, Failed };
    // Call it once a frame. Only when it's done the client takes the server's list for its own, so after a
    // failure all of it is fetched again.
    Progress fetch();

    // Of the file on its way: its place in the row, and its bytes as far as they are known.
    int current() const { return m_current; }
    float received() const;
    float total() const;

private:
    // Of the current file.
    bool request() const;
    std::string address() const;

    std::string m_packedList;
    std::string m_list;
    std::vector<std::string> m_changed;  // paths below the update address and the folder of downloads
    double m_bytes = 0;
    int m_current = 0;
    bool m_isRequested = false;  // the current one
};

}  // namespace versionupdate
