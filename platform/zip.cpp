#include "platform/zip.h"

namespace platform {

ZipArchive openZip(const std::string& path)
{
    return ZipArchive(unzOpen64(path.c_str()));
}

std::optional<std::string> zipEntryName(unzFile archive)
{
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK)
        return {};
    std::string name(info.size_filename, '\0');
    if (unzGetCurrentFileInfo64(archive, &info, name.data(), name.size(), nullptr, 0, nullptr, 0) != UNZ_OK)
        return {};
    return name;
}

int readZipEntry(unzFile archive, files::Bytes& content)
{
    // The size that the archive states isn't trusted with memory: room grows with what really comes.
    constexpr size_t kChunk = 64 * 1024;
    content.clear();
    int count = 0;
    do {
        const size_t end = content.size();
        content.resize(end + kChunk);
        count = unzReadCurrentFile(archive, content.data() + end, kChunk);
        content.resize(end + static_cast<size_t>(std::max(count, 0)));
    } while (count > 0);
    const int closed = unzCloseCurrentFile(archive);  // tells a wrong checksum
    return count < 0 ? count : closed;
}

}  // namespace platform
