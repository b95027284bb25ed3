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
    content.clear();
    // The library gives no more than the stated size.
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.uncompressed_size > files::kLargestFile) {
        unzCloseCurrentFile(archive);
        return UNZ_BADZIPFILE;
    }
    // A smaller one isn't trusted with memory either: room grows with what really comes.
    constexpr size_t kChunk = 64 * 1024;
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
