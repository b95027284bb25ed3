/*
 * Helpers for loading resources and for taking their text apart. File functions hand their work to
 * the platform layer or the standard library, and OpenXMLDocument builds on OpenFile to parse what
 * was read. The Scanf family picks numbers out of free text: each call returns where the next one
 * goes on, or null at the end, which the next call accepts. The rest splits texts, compares them
 * and converts Base64. The record of faulty files in IsNewFault is the only state kept here, and
 * it has no lock.
 */
#include "ga/resource/resource.h"

#include <sys/stat.h>
#include <tinyxml2.h>
#include <zlib.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <map>
#include <utility>

#include "ga/console/console.h"
#include "ga/math/util.h"
#include "platform/files.h"
#include "platform/log.h"

namespace ga::resource {

namespace {

constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

bool isLetterOrDigit(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

// Letters belong to a token so that forms such as 1e-5 stay in one piece. Commas, spaces and
// brackets separate, but a minus doesn't: "1-2" is a single token.
bool isTokenCharacter(char c)
{
    return isLetterOrDigit(c) || c == '+' || c == '-' || c == '.';
}

// Copies the first token, cut to 63 characters, and gives what follows it; null when there is none.
const char* nextToken(const char* text, char (&token)[64])
{
    // Lets calls be chained without a check after each one.
    if (!text)
        return nullptr;
    while (*text && !isTokenCharacter(*text))
        ++text;
    if (!*text)
        return nullptr;
    size_t length = 0;
    // Leaves room for the closing zero. The remainder of a longer token is what the next call
    // reads.
    while (length < sizeof token - 1 && isTokenCharacter(*text))
        token[length++] = *text++;
    token[length] = '\0';
    return text;
}

template <class Number>
const char* scanInteger(const char* text, Number* value)
{
    char token[64];
    const char* rest = nextToken(text, token);
    // Without a token the value stays as it was, so callers can set a default beforehand. A number
    // too large for the type loses its upper bits: 300 read into an unsigned char gives 44.
    if (rest)
        *value = static_cast<Number>(math::str2uint32(token));
    return rest;
}

}  // namespace

std::string GetFileFullPath(const std::string& name)
{
    return platform::files::fullPath(name);
}

bool IsExistFile(const std::string& name)
{
    return platform::files::exists(name);
}

const std::string& GetRootPath()
{
    return platform::files::packagedRoot();
}

std::optional<FileData> OpenFile(const std::string& name)
{
    const std::string path = GetFileFullPath(name);
    console::OutputEx(11, "%s\n", path.c_str());
    return platform::files::read(path);
}

// Keeps a file that is read again and again from repeating its message. True comes back for the
// first fault and whenever the faulty content has changed; a good read forgets the file, so a
// later fault is reported again.
bool IsNewFault(const std::string& file, std::string_view content, bool isFaulty)
{
    static std::map<std::string, size_t> known;
    if (!isFaulty) {
        known.erase(file);
        return false;
    }
    const size_t hash = std::hash<std::string_view>()(content);
    const auto [fault, isFirst] = known.try_emplace(file, hash);
    // On the first fault try_emplace has just stored this very hash, so the comparison finds no
    // difference and isFirst must decide. The exchange stands first so that the new hash is stored
    // in either case.
    return std::exchange(fault->second, hash) != hash || isFirst;
}

bool OpenXMLDocument(const std::string& name, tinyxml2::XMLDocument* document)
{
    const auto data = OpenFile(name);
    if (!data)
        return false;
    // The view points into data, which may go when the function returns because tinyxml2 parses a
    // copy of the text.
    const std::string_view text(reinterpret_cast<const char*>(data->data()), data->size());
    const bool isFaulty = document->Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS;
    if (IsNewFault(name, text, isFaulty))
        console::OutputEx(12, "%s: line %d: no valid XML, so nothing of it is read (%s)\n", name.c_str(),
                          document->ErrorLineNum(), document->ErrorName());
    return !isFaulty;
}

bool OpenXMLDocumentFromText(const char* text, tinyxml2::XMLDocument* document)
{
    return text && document->Parse(text) == tinyxml2::XML_SUCCESS;
}

bool createDirectory(const std::string& path)
{
    platform::log("create Dir [" + path + "]");
    ::mkdir(path.c_str(), 0755);
    // The result of mkdir isn't used, since it also fails when the folder is already there. What
    // counts is whether a folder exists now. Parents aren't created.
    std::error_code error;
    return std::filesystem::is_directory(path, error);
}

bool CreateDirEx(const std::string& path)
{
    std::string folder = path;
    // Elsewhere than on Windows a backslash would be an ordinary character of the name.
    std::ranges::replace(folder, '\\', '/');
    return platform::files::makeFolders(folder);
}

bool CommonCopyFile(const std::string& from, const std::string& to)
{
    std::error_code error;
    // With an error code the copy reports failure there instead of throwing.
    std::filesystem::copy_file(from, to, std::filesystem::copy_options::overwrite_existing, error);
    if (error)
        console::OutputEx(12, "can not copy %s to %s: %s", from.c_str(), to.c_str(), error.message().c_str());
    return !error;
}

std::string SplitePath(std::string_view path)
{
    const auto slash = path.find_last_of("/\\");
    return slash == std::string_view::npos || slash == 0 ? "." : std::string(path.substr(0, slash));
}

std::string SpliteName(std::string_view path)
{
    // Without a slash, npos + 1 wraps round to 0 and the whole text is the name. A path that ends
    // in a slash gives an empty one.
    return std::string(path.substr(path.find_last_of("/\\") + 1));
}

int UnCompressZip(unsigned char* out, unsigned long* outSize, const unsigned char* data, unsigned long size)
{
    // On entry outSize holds the room in out, afterwards the bytes written. The result is zlib's
    // code, where 0 means success, unlike the bool of the overload for archives.
    return uncompress(out, outSize, data, size);
}

std::string strToLower(std::string_view text)
{
    std::string lower(text);
    // Changes ASCII letters only, regardless of the locale, so the bytes of UTF-8 characters stay
    // intact.
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z')
            c += 'a' - 'A';
    return lower;
}

bool CompareStrNoCase(std::string_view a, std::string_view b)
{
    return strToLower(a) == strToLower(b);
}

bool CompareStr(std::string_view a, std::string_view b)
{
    return a == b;
}

// Counts the places where a token begins: "1, 2.5 -3" has 3. Unlike Scanf, it needs a text that
// isn't null.
int ScanfCount(const char* text)
{
    int count = 0;
    for (bool inside = false; *text; ++text) {
        count += !inside && isTokenCharacter(*text);
        inside = isTokenCharacter(*text);
    }
    return count;
}

const char* Scanf(const char* text, float* value)
{
    char token[64];
    const char* rest = nextToken(text, token);
    if (rest)
        *value = math::str2float(token);
    return rest;
}

const char* Scanf(const char* text, int* value)
{
    return scanInteger(text, value);
}

const char* Scanf(const char* text, unsigned int* value)
{
    return scanInteger(text, value);
}

const char* Scanf(const char* text, unsigned short* value)
{
    return scanInteger(text, value);
}

const char* Scanf(const char* text, unsigned char* value)
{
    return scanInteger(text, value);
}

// Keeps empty pieces: "a,,b" split at "," gives "a", "" and "b", and "a," gives "a" and "". An
// empty text gives no pieces at all.
std::vector<std::string> split(std::string_view text, std::string_view separator)
{
    if (text.empty() || separator.empty())
        return {};
    std::vector<std::string> pieces;
    for (size_t end = 0; (end = text.find(separator)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

// Appends to pieces without clearing them. Any character of delimiters separates, and a run of
// them counts as one, so no piece is empty.
void stringtok(std::vector<std::string>& pieces, std::string_view text, std::string_view delimiters,
               int limit)
{
    for (int count = 0;; ++count) {
        const auto begin = text.find_first_not_of(delimiters);
        if (begin == std::string_view::npos)
            return;
        text.remove_prefix(begin);
        // After `limit` pieces the rest follows whole, delimiters included: "a b c d" with a limit
        // of 2 gives "a", "b" and "c d". A limit of 0 or less means none.
        const bool isLast = limit > 0 && count == limit;
        const auto end = isLast ? text.size() : std::min(text.find_first_of(delimiters), text.size());
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end);
    }
}

std::string Base64EncodeData(const unsigned char* data, unsigned int size)
{
    std::string text;
    for (unsigned int i = 0; i < size; i += 3) {
        const unsigned int left = std::min(size - i, 3u);
        const unsigned int bits =
            data[i] << 16 | (left > 1 ? data[i + 1] << 8 : 0) | (left > 2 ? data[i + 2] : 0);
        // Three bytes make four digits of 6 bits, and `left` bytes fill left + 1 of them. The
        // single byte "M" (77) gives 77 >> 2 = 19, "T", then its last two bits as 16, "Q", and two
        // "=" as filling.
        for (unsigned int digit = 0; digit < 4; ++digit)
            text += digit <= left ? kBase64[bits >> (18 - 6 * digit) & 63] : '=';
    }
    return text;
}

std::string Base64DecodeData(std::string_view text)
{
    std::string data;
    unsigned int bits = 0;
    int count = 0;
    for (const char c : text) {
        const auto digit = kBase64.find(c);
        // Ends at the first character outside the alphabet, be it "=" or a line break, and returns
        // what was decoded up to there.
        if (digit == std::string_view::npos)
            break;
        bits = bits << 6 | static_cast<unsigned int>(digit);
        count += 6;
        if (count >= 8) {
            count -= 8;
            // The cast keeps the lowest 8 bits, so digits already used may stay in bits and run
            // out at the top. "TQ" gives 19 * 64 + 16 = 1232 with 12 bits; shifted by 4 that is
            // 77, "M", and the 4 bits left over are dropped.
            data += static_cast<char>(bits >> count);
        }
    }
    return data;
}

}  // namespace ga::resource
