// Reading zip archives entry by entry. Which entry is current is the archive's own state.
#pragma once

#include <unzip.h>

#include <memory>
#include <optional>
#include <string>

#include "platform/files.h"

namespace platform {

struct CloseZip {
    void operator()(unzFile archive) const { unzClose(archive); }
};
using ZipArchive = std::unique_ptr<void, CloseZip>;

// Null when there is no such archive.
ZipArchive openZip(const std::string& path);
// Name of the current entry, whatever its length.
std::optional<std::string> zipEntryName(unzFile archive);
// Reads the opened entry whole and closes it. 0 on success, else the library's error code.
int readZipEntry(unzFile archive, files::Bytes& content);

}  // namespace platform
