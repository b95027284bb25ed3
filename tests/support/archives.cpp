/*
 * Makes archives for tests: packing is left to the server's own function, while zips are written
 * entry by entry with minizip. Each entry must be closed before the next is opened.
 */
#include "tests/support/archives.h"

#include <zip.h>
#include <zlib.h>

#include "host/server/updates.h"

std::string packed(std::string_view plain)
{
    return host::packFile(plain);
}

void writeZip(const std::string& path, const ArchiveEntries& entries)
{
    const zipFile archive = zipOpen64(path.c_str(), APPEND_STATUS_CREATE);
    for (const auto& [name, content] : entries) {
        zipOpenNewFileInZip(archive, name.c_str(), nullptr, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
        zipWriteInFileInZip(archive, content.data(), static_cast<unsigned int>(content.size()));
        zipCloseFileInZip(archive);
    }
    zipClose(archive, nullptr);
}
