// Data files by name, archives, and the small text functions that their readers share.
//
// Names are looked up in the search folders, downloads before packaged files; packed files are unpacked.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tinyxml2 {
class XMLDocument;
}

namespace ga::resource {

using FileData = std::vector<uint8_t>;

// The name itself when no search folder has the file.
std::string GetFileFullPath(const std::string& name);
bool IsExistFile(const std::string& name);
// What stands for the packaged resources in a full path.
const std::string& GetRootPath();

// The whole file; nothing when it can't be read, which is not the same as an empty file.
std::optional<FileData> OpenFile(const std::string& name);
// Whether a fault found in this content of a file is still to be logged: once, until the file changes. Ask
// at every reading, also of a file that is in order.
bool IsNewFault(const std::string& file, std::string_view content, bool isFaulty);
// False when the file is missing, empty or no XML; the log names the line of a fault.
bool OpenXMLDocument(const std::string& name, tinyxml2::XMLDocument* document);
bool OpenXMLDocumentFromText(const char* text, tinyxml2::XMLDocument* document);

// One folder; true when it is there.
bool createDirectory(const std::string& path);
// A folder with all that lead to it.
bool CreateDirEx(const std::string& path);
bool CommonCopyFile(const std::string& from, const std::string& to);

// The folder of a path without its last "/" or "\"; "." when there is none.
std::string SplitePath(std::string_view path);
// What stands behind the last "/" or "\".
std::string SpliteName(std::string_view path);

// Unpacks a zlib stream into `out`. `outSize` is its room, then the length produced. Gives zlib's code: 0 on
// success.
int UnCompressZip(unsigned char* out, unsigned long* outSize, const unsigned char* data, unsigned long size);
// Extracts a zip archive. Entries that would leave the folder are refused and end the extraction.
bool UnCompressZip(const char* archive, const char* folder);
// Called with the path of every file that an archive brought.
void SetFileExtractedHook(std::function<void(const std::string& path)> hook);

std::string strToLower(std::string_view text);
bool CompareStrNoCase(std::string_view a, std::string_view b);
bool CompareStr(std::string_view a, std::string_view b);

// Lists of numbers such as "12, 0x1F, -3.5", separated by anything that can't be part of a number or word.
int ScanfCount(const char* text);
// Converts the first number and gives where to go on. Null when there is none; the value then stays.
const char* Scanf(const char* text, float* value);
const char* Scanf(const char* text, int* value);
const char* Scanf(const char* text, unsigned int* value);
const char* Scanf(const char* text, unsigned short* value);
const char* Scanf(const char* text, unsigned char* value);
// Several at once; null when there are fewer.
template <class First, class Second, class... Rest>
const char* Scanf(const char* text, First* first, Second* second, Rest*... rest)
{
    return Scanf(Scanf(text, first), second, rest...);
}

// Pieces between separators, empty ones too; none for an empty text.
std::vector<std::string> split(std::string_view text, std::string_view separator);
// Appends the non-empty pieces between any of the delimiter characters. With a limit above 0 whatever follows
// that many pieces becomes the last one.
void stringtok(std::vector<std::string>& pieces, std::string_view text, std::string_view delimiters,
               int limit = 0);

std::string Base64EncodeData(const unsigned char* data, unsigned int size);
// Stops at the first character that isn't Base64.
std::string Base64DecodeData(std::string_view text);

}  // namespace ga::resource

namespace kpMisc {
using ga::resource::stringtok;
}
