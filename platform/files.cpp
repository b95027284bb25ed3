/*
 * Finds files by name across an ordered list of folders, reads them whole and unpacks them, and
 * writes them by way of a second file. A name goes through fullPath(), which tries its plain and
 * its packed form in one folder after the other. The path it gives tells read() where to look: a
 * leading slash means the file system, a leading "assets/" the package, which is a folder or a zip
 * archive. Package, search list and writable folder are shared by the whole program.
 * setPackagedResources() has to come before setSearchPaths(), since it resets the list.
 */
#include "platform/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <unordered_map>

#include "platform/log.h"
#include "platform/zip.h"

namespace platform::files {

namespace {

namespace fs = std::filesystem;

const std::string kPackagedRoot = "assets/";
constexpr std::string_view kPackedSuffix = ".gazpk";
// Deflate can't pack tighter than this, so a larger plain size is a lie.
constexpr size_t kMaxInflation = 1032;

std::optional<Bytes> readPlain(const std::string& path)
{
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return {};
    // Zeroed, so that after a failed fstat() the mode is no regular file's and the result is
    // nothing.
    struct stat info {};
    Bytes content(fstat(file, &info) == 0 ? static_cast<size_t>(info.st_size) : 0);
    size_t done = 0;
    ssize_t count = 0;
    // One read() may give less than was asked for. The loop ends at the size found above, at the
    // end of a file that has shrunk since, or on an error.
    while (done < content.size() && (count = ::read(file, content.data() + done, content.size() - done)) > 0)
        done += static_cast<size_t>(count);
    ::close(file);
    // A folder can be opened for reading too, so the mode is tested. An empty regular file passes
    // and gives empty content, which isn't the same as nothing.
    if (count < 0 || !S_ISREG(info.st_mode))
        return {};
    content.resize(done);
    return content;
}

// The resources that came with the app. Those in an archive are found through a table made once.
class Package {
public:
    bool open(const std::string& path, const std::string& prefix)
    {
        std::error_code error;
        archive_.reset();
        entries_.clear();
        // A folder_ that isn't empty marks the package as a folder; the other methods choose their
        // way by it. After a failed open both folder_ and the table are empty, so has() finds
        // nothing and read() stops before it touches the archive.
        folder_ = fs::is_directory(path, error) ? fs::absolute(path).string() + "/" : "";
        if (!folder_.empty())
            return true;
        archive_ = openZip(path);
        if (!archive_)
            return false;
        for (int at = unzGoToFirstFile(archive_.get()); at == UNZ_OK; at = unzGoToNextFile(archive_.get())) {
            const auto name = zipEntryName(archive_.get());
            unz64_file_pos place;
            // The table's names lack the prefix: with "assets/", the entry "assets/ui/a.png" is
            // found as "ui/a.png". The stored place lets read() jump to an entry without walking
            // through the archive again.
            if (name && name->starts_with(prefix) && unzGetFilePos64(archive_.get(), &place) == UNZ_OK)
                entries_[name->substr(prefix.size())] = place;
        }
        return true;
    }

    bool has(const std::string& name) const
    {
        return folder_.empty() ? entries_.contains(name) : ::access((folder_ + name).c_str(), F_OK) == 0;
    }

    std::optional<Bytes> read(const std::string& name)
    {
        if (!folder_.empty())
            return readPlain(folder_ + name);
        const auto entry = entries_.find(name);
        // This moves the archive's one current entry, so two reads must not run at the same time.
        if (entry == entries_.end() || unzGoToFilePos64(archive_.get(), &entry->second) != UNZ_OK ||
            unzOpenCurrentFile(archive_.get()) != UNZ_OK)
            return {};
        Bytes content;
        if (readZipEntry(archive_.get(), content) != UNZ_OK)
            return {};
        return content;
    }

    // Where the file lies; "" in an archive.
    std::string pathOf(const std::string& name) const { return folder_.empty() ? "" : folder_ + name; }

private:
    std::string folder_;
    ZipArchive archive_;
    std::unordered_map<std::string, unz64_file_pos> entries_;
};

Package g_package;
std::string g_writablePath = "./";
std::vector<std::string> g_searchPaths = {kPackagedRoot};

std::string asFolder(std::string path)
{
    if (!path.ends_with('/'))
        path += '/';
    return path;
}

// The name within the package of a full path that lies there.
std::optional<std::string> packagedName(const std::string& path)
{
    if (!path.starts_with(kPackagedRoot))
        return {};
    return path.substr(kPackagedRoot.size());
}

// Whether a full path leads to something.
bool isThere(const std::string& path)
{
    // A relative path counts only when it starts with the package's root. Any other is taken as
    // missing, whatever the working directory holds.
    if (path.starts_with('/'))
        return ::access(path.c_str(), F_OK) == 0;
    const auto name = packagedName(path);
    return name && g_package.has(*name);
}

// What lies at a full path, plain or packed.
std::optional<std::string> plainOrPacked(std::string path)
{
    // Plain comes before packed, so a plain file hides a packed one in the same folder.
    if (isThere(path))
        return path;
    path = packedName(path);
    if (isThere(path))
        return path;
    return {};
}

// Little-endian, whatever the machine's own order. The caller makes sure that four bytes follow
// `at`. The last byte is cast first, because as an int a value from 128 up would be shifted into
// the sign bit.
uint32_t u32At(std::span<const uint8_t> data, size_t at)
{
    return data[at] | data[at + 1] << 8 | data[at + 2] << 16 | static_cast<uint32_t>(data[at + 3]) << 24;
}

// write() may take only part of the content, so the loop goes on with the rest. A count of 0 is a
// failure too, or the loop might never end.
bool writeAll(int file, std::span<const uint8_t> content)
{
    while (!content.empty()) {
        const ssize_t count = ::write(file, content.data(), content.size());
        if (count <= 0)
            return false;
        content = content.subspan(static_cast<size_t>(count));
    }
    return true;
}

// ForDisk puts an fsync() before the rename, so the target's name doesn't come to stand for
// content that isn't on the disk yet.
enum class Wait { No, ForDisk };

// What the game writes is for its user alone: mode 0600.
bool replace(const std::string& path, std::span<const uint8_t> content, Wait wait)
{
    if (const auto slash = path.rfind('/');
        slash != std::string::npos && !makeFolders(path.substr(0, slash + 1)))
        return false;
    // In the same folder, and so on the same file system, as rename() needs to swap the file in
    // one step. A leftover from an earlier run is cut to nothing by O_TRUNC.
    const std::string beside = path + ".part";
    const int file = ::open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0)
        return false;
    bool done = writeAll(file, content) && (wait == Wait::No || ::fsync(file) == 0);
    // close() stands first so that it runs after a failed write as well. It can itself report a
    // late write error, and then the old file stays.
    done = ::close(file) == 0 && done && ::rename(beside.c_str(), path.c_str()) == 0;
    if (!done)
        ::unlink(beside.c_str());
    return done;
}

}  // namespace

bool isPacked(std::string_view name)
{
    // The name must be longer than the whole suffix of 6 characters: "a.gazpk" is packed, a bare
    // ".gazpk" isn't.
    return name.size() > kPackedSuffix.size() && name.ends_with(kPackedSuffix.substr(1));
}

std::string packedName(std::string_view plain)
{
    return std::string(plain).append(kPackedSuffix);
}

std::string plainName(std::string_view name)
{
    if (name.ends_with(kPackedSuffix))
        name.remove_suffix(kPackedSuffix.size());
    return std::string(name);
}

void setWritablePath(const std::string& folder)
{
    // Made absolute because isThere() and read() go to the file system only for paths with a
    // leading slash.
    g_writablePath = asFolder(fs::absolute(folder).string());
    if (!makeFolders(g_writablePath))
        log("can't make the folder " + g_writablePath);
}

const std::string& writablePath()
{
    return g_writablePath;
}

std::string downloadFolder()
{
    return g_writablePath + "morel/";
}

bool setPackagedResources(const std::string& folderOrArchive, const std::string& prefix)
{
    // Reset even when the opening fails. Folders to be searched before the package have to be set
    // after this call.
    g_searchPaths = {kPackagedRoot};
    return g_package.open(folderOrArchive, prefix);
}

const std::string& packagedRoot()
{
    return kPackagedRoot;
}

std::vector<std::string> searchPaths()
{
    return g_searchPaths;
}

void setSearchPaths(std::vector<std::string> folders)
{
    // fullPath() joins folder and name without a separator, so each folder needs its slash at the
    // end.
    std::ranges::transform(folders, folders.begin(), asFolder);
    g_searchPaths = std::move(folders);
}

std::string fullPath(const std::string& name)
{
    if (name.empty() || name.starts_with('/'))
        return name;
    if (const auto path = plainOrPacked(name))  // a full path into the package
        return *path;
    // With the folders "/data/morel/" and "assets/", "a.png" is tried as "/data/morel/a.png",
    // "/data/morel/a.png.gazpk", "assets/a.png" and "assets/a.png.gazpk", in this order.
    for (const std::string& folder : g_searchPaths) {
        if (const auto path = plainOrPacked(folder + name))
            return *path;
    }
    return name;
}

bool exists(const std::string& name)
{
    return isThere(fullPath(name));
}

std::optional<Bytes> read(const std::string& name)
{
    const std::string path = fullPath(name);
    const auto packaged = packagedName(path);
    std::optional<Bytes> content;
    if (path.starts_with('/'))
        content = readPlain(path);
    else if (packaged)
        content = g_package.read(*packaged);
    // The path that was found decides, not the name asked for: "a.png" may have led to
    // "a.png.gazpk".
    if (content && isPacked(path))
        return unpack(*content);
    return content;
}

std::optional<Bytes> readEdited(const std::string& name)
{
    const std::string own = g_package.pathOf(name);
    const std::string found = fullPath(name);
    std::error_code error;
    const auto written = fs::last_write_time(own, error);
    // For an archive `own` is empty, so its time can't be read and the result is nothing. With
    // equal times the package's file is taken.
    if (error || (found.starts_with('/') && fs::last_write_time(found, error) > written))
        return {};
    return readPlain(own);
}

std::optional<Bytes> unpack(std::span<const uint8_t> packed)
{
    constexpr size_t kHeader = 8;
    if (packed.size() < kHeader)
        return {};
    uLongf plainSize = u32At(packed, 0);
    const size_t packedSize = u32At(packed, 4);
    // Both sizes come from the file and are checked before memory is taken for them. A packed size
    // of 100 allows a plain size of up to 103200. The product is made in 64 bits, so it can't
    // wrap.
    if (packedSize > packed.size() - kHeader || plainSize > uint64_t{packedSize} * kMaxInflation)
        return {};
    if (plainSize > kLargestFile) {
        log("packed file of " + std::to_string(plainSize) + " bytes refused");
        return {};
    }
    Bytes plain(plainSize);
    if (uncompress(plain.data(), &plainSize, packed.data() + kHeader, packedSize) != Z_OK)
        return {};
    // uncompress() has set plainSize to the bytes it really wrote, which may be fewer than the
    // header says.
    plain.resize(plainSize);
    return plain;
}

std::optional<Bytes> inflate(std::span<const uint8_t> packed, size_t limit)
{
    constexpr int kZlibOrGzip = 15 + 32;
    constexpr size_t kChunk = 64 * 1024;
    z_stream stream{};
    if (inflateInit2(&stream, kZlibOrGzip) != Z_OK)
        return {};
    stream.next_in = const_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    Bytes plain;
    int result = Z_OK;
    // The output grows chunk by chunk and may pass the limit by less than one chunk before the
    // loop stops. Input that ends too early makes inflate() return Z_BUF_ERROR, which ends the
    // loop as well.
    while (result == Z_OK && plain.size() <= limit) {
        const size_t end = plain.size();
        plain.resize(end + kChunk);
        stream.next_out = plain.data() + end;
        stream.avail_out = kChunk;
        result = ::inflate(&stream, Z_NO_FLUSH);
        // Cuts the unused end off: if the first round writes 100 bytes, avail_out is 65436 and the
        // size becomes 100.
        plain.resize(end + kChunk - stream.avail_out);
    }
    inflateEnd(&stream);
    if (plain.size() > limit) {
        log("deflated data of more than " + std::to_string(limit) + " bytes dropped");
        return {};
    }
    if (result != Z_STREAM_END)
        return {};
    return plain;
}

std::optional<std::string> pathBelow(const std::string& folder, std::string_view name)
{
    std::string path(name);
    std::ranges::replace(path, '\\', '/');
    // The added slashes let one search find ".." at the start, in the middle and at the end, while
    // a name such as "a..b" passes. A zero byte would cut the path short in system calls.
    if (path.empty() || path.starts_with('/') || path.find('\0') != std::string::npos ||
        ("/" + path + "/").find("/../") != std::string::npos)
        return {};
    return asFolder(folder) + path;
}

bool makeFolders(const std::string& folder)
{
    // For "/a/b/" this makes "/a" and then "/a/b"; the search starts at 1 to pass over the root.
    // Results of mkdir() are ignored, since it also fails for a folder that exists. The test at
    // the end decides.
    for (size_t slash = folder.find('/', 1); slash != std::string::npos; slash = folder.find('/', slash + 1))
        ::mkdir(folder.substr(0, slash).c_str(), 0755);
    ::mkdir(folder.c_str(), 0755);
    std::error_code error;
    return fs::is_directory(folder, error);
}

bool write(const std::string& path, std::span<const uint8_t> content)
{
    return replace(path, content, Wait::ForDisk);
}

bool write(const std::string& path, std::string_view content)
{
    return write(path, std::span(reinterpret_cast<const uint8_t*>(content.data()), content.size()));
}

bool store(const std::string& folder, std::string_view name, std::span<const uint8_t> content)
{
    const auto path = pathBelow(folder, name);
    // The twin goes only after the new file is in place, so a failed write leaves the old form to
    // be found.
    return path && replace(*path, content, Wait::No) && removeTwin(*path);
}

bool removeTwin(const std::string& path)
{
    // For "a.png" the twin is "a.png.gazpk". For "a.png.gazpk" plainName() gives another name,
    // "a.png", and that is the twin.
    const std::string plain = plainName(path);
    return remove(plain == path ? packedName(path) : plain);
}

bool remove(const std::string& path)
{
    std::error_code error;
    fs::remove(path, error);
    return !error;
}

bool removeFolder(const std::string& folder)
{
    std::error_code error;
    fs::remove_all(folder, error);
    return !error;
}

}  // namespace platform::files
