#include "tests/support/archives.h"

#include <zip.h>
#include <zlib.h>

std::string packed(std::string_view plain)
{
    constexpr size_t kHeader = 8;
    uLongf size = compressBound(plain.size());
    std::string file(kHeader + size, '\0');
    compress(reinterpret_cast<Bytef*>(file.data()) + kHeader, &size,
             reinterpret_cast<const Bytef*>(plain.data()), plain.size());
    file.resize(kHeader + size);
    for (int i = 0; i < 4; ++i) {
        file[i] = static_cast<char>(plain.size() >> (8 * i));
        file[4 + i] = static_cast<char>(size >> (8 * i));
    }
    return file;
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
