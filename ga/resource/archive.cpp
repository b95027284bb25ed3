/*
 * Unpacks a zip archive into a folder and reports progress and failures on the console.
 * UnCompressZip opens the archive, makes the folder and steps through the entries, while
 * extractEntry handles the one that is current. The first failure ends the work, and files stored
 * before it stay on disk. A hook shared by all archives hears of each stored file.
 */
#include "ga/console/console.h"
#include "ga/resource/resource.h"
#include "platform/zip.h"

namespace ga::resource {

namespace {

constexpr unsigned int kStep = 10;
constexpr unsigned int kFailure = 12;

std::function<void(const std::string&)> g_extracted;

bool extractEntry(unzFile archive, const std::string& folder)
{
    const auto name = platform::zipEntryName(archive);
    if (!name) {
        console::OutputEx(kFailure, "can not read file info");
        return false;
    }
    // Gives nothing for a name that leads out of the folder, so this has to come before anything
    // is created.
    const auto path = platform::files::pathBelow(folder, *name);
    if (!path) {
        console::OutputEx(kFailure, "%s leads out of the folder", name->c_str());
        return false;
    }
    // Zip archives mark a folder by a slash at the end of its name; it has no content to read, and
    // the hook isn't called for it.
    if (path->ends_with('/')) {
        const bool made = CreateDirEx(*path);
        if (!made)
            console::OutputEx(kFailure, "can not create directory %s", path->c_str());
        return made;
    }
    if (unzOpenCurrentFile(archive) != UNZ_OK) {
        console::OutputEx(kFailure, "can not open file %s", name->c_str());
        return false;
    }
    // The content is read completely before it is stored, so an entry that can't be unpacked
    // leaves no partial file.
    platform::files::Bytes content;
    if (const int error = platform::readZipEntry(archive, content)) {
        console::OutputEx(kFailure, "can not read zip file %s, error code is %d", name->c_str(), error);
        return false;
    }
    if (!platform::files::store(folder, *name, content)) {
        console::OutputEx(kFailure, "can not open destination file %s", path->c_str());
        return false;
    }
    // Calling an empty std::function would throw.
    if (g_extracted)
        g_extracted(*path);
    return true;
}

}  // namespace

bool UnCompressZip(const char* archiveName, const char* folder)
{
    const auto archive = platform::openZip(archiveName);
    if (!archive || !CreateDirEx(folder)) {
        console::OutputEx(kFailure, "can not open downloaded zip file %s", archiveName);
        return false;
    }
    unz_global_info64 info;
    if (unzGetGlobalInfo64(archive.get(), &info) != UNZ_OK) {
        console::OutputEx(kFailure, "can not read file global info of %s", archiveName);
        return false;
    }
    console::OutputEx(kStep, "start uncompressing");
    for (uint64_t entry = 0; entry < info.number_entry; ++entry) {
        // An opened archive already stands at its first entry, so three entries need two steps. An
        // archive without entries succeeds.
        if (entry > 0 && unzGoToNextFile(archive.get()) != UNZ_OK) {
            console::OutputEx(kFailure, "can not read next file");
            return false;
        }
        if (!extractEntry(archive.get(), folder))
            return false;
    }
    console::OutputEx(kStep, "end uncompressing");
    return true;
}

void SetFileExtractedHook(std::function<void(const std::string& path)> hook)
{
    // An empty function turns the hook off. No lock guards it, so set it while no other thread is
    // unpacking.
    g_extracted = std::move(hook);
}

}  // namespace ga::resource
