// Files by name: found in the search folders, read whole, unpacked where they are packed; and safe writing.
//
// Names are looked up on the render thread only; what takes a path or a folder may be called on any.
//
// A packed file bears the plain name plus ".gazpk": u32 plain size, u32 packed size (both little-endian), one
// zlib stream. isPacked(), packedName() and plainName() know these names.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform::files {

using Bytes = std::vector<uint8_t>;

// The most that is unpacked or fetched into memory at once, whatever a file or a server claims.
inline constexpr size_t kLargestFile = 128 << 20;

// Whether a file of this name is unpacked when it is read: one that ends so, with the dot or without.
bool isPacked(std::string_view name);
std::string packedName(std::string_view plain);
// The name itself when it isn't that of a packed file.
std::string plainName(std::string_view name);

// The folder the game may write to; ends with "/". Made when it is missing.
void setWritablePath(const std::string& folder);
const std::string& writablePath();
// In there, for what takes the place of packaged files: downloads, edited layouts. Searched first.
std::string downloadFolder();

// The resources that came with the app: a folder, or a zip archive with them below `prefix` ("assets/").
// Sets the search folders to this one. False when it can't be opened.
bool setPackagedResources(const std::string& folderOrArchive, const std::string& prefix = "assets/");
// What stands for the packaged resources in a search list and in full paths.
const std::string& packagedRoot();

// Folders in the order in which they are searched; each ends with "/".
std::vector<std::string> searchPaths();
void setSearchPaths(std::vector<std::string> folders);

// The first of name and packedName(name) that exists, folder by folder; the name itself when none does, or
// when it is absolute. Nothing is remembered between calls, so the answer holds whoever changed the folders.
std::string fullPath(const std::string& name);
bool exists(const std::string& name);

// The whole file, unpacked; nothing when it can't be found or is damaged.
std::optional<Bytes> read(const std::string& name);
// The file as it lies in the folder of the packaged resources; nothing when they are an archive, or when a
// newer file, such as a download, takes its place.
std::optional<Bytes> readEdited(const std::string& name);
// Unpacks the content of a packed file.
std::optional<Bytes> unpack(std::span<const uint8_t> packed);
// Inflates a zlib or gzip stream of unknown plain size; nothing on bad data. One that holds more than `limit`
// bytes gives nothing either, and a log line.
std::optional<Bytes> inflate(std::span<const uint8_t> packed, size_t limit = kLargestFile);

// `folder` + `name` when that stays below the folder: relative, no "..", "\" taken as "/". Else nothing.
std::optional<std::string> pathBelow(const std::string& folder, std::string_view name);

// Creates a folder with all missing parents; true when it is there.
bool makeFolders(const std::string& folder);
// Writes beside the target and renames, so a full disk or a kill leaves the old file whole. Makes missing
// folders. The content is on the disk when it returns.
bool write(const std::string& path, std::span<const uint8_t> content);
bool write(const std::string& path, std::string_view content);
// Stores a downloaded file below `folder` and removes its twin. Doesn't wait for the disk, since an update
// stores thousands.
bool store(const std::string& folder, std::string_view name, std::span<const uint8_t> content);
// The twin of a plain file is its packed form, and the other way round: it would be found instead.
bool removeTwin(const std::string& path);
// These are true when the file or folder is gone, also when it never was there.
bool remove(const std::string& path);
// Removes a folder and all below it.
bool removeFolder(const std::string& folder);

}  // namespace platform::files
