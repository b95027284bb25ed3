/*
 * Keeps the set of begun files on disk, where add appends one path at a time and keepOnly rewrites
 * or removes the whole.
 */
#include "Classes/session/login/unfinished_update.h"

#include <fstream>

#include "platform/files.h"

namespace versionupdate {

// Every path is ended by a zero, which none can hold.

UnfinishedUpdate::Paths UnfinishedUpdate::read() const
{
    Paths paths;
    std::ifstream file(m_file, std::ios::binary);
    // A last path without its zero was cut off while being written, and is dropped: "a", zero, "b"
    // gives only "a". A missing file gives an empty set.
    for (std::string path; std::getline(file, path, '\0') && !file.eof();)
        paths.insert(path);
    return paths;
}

bool UnfinishedUpdate::add(const std::string& path) const
{
    std::ofstream file(m_file, std::ios::binary | std::ios::app);
    // The flush comes before the test, so that a failed write shows in the result. A path added
    // twice is harmless, as read returns a set.
    return !!(file << path << '\0' << std::flush);
}

bool UnfinishedUpdate::keepOnly(const Paths& paths) const
{
    std::string text;
    for (const std::string& path : paths)
        text += path + '\0';
    return paths.empty() ? platform::files::remove(m_file) : platform::files::write(m_file, text);
}

}  // namespace versionupdate
