/*
 * Keeps the language texts end to end in one block of memory, with a table that maps each id to
 * its offset. Init must come first: it allocates both, hooks in files extracted later and loads
 * the language's folder. Lines pass through parseLine and then keep, which only appends, so a
 * newer text moves the id's offset while the older bytes stay where they were. Lookups are a
 * bounds check and an index.
 */
#include "ga/language/language.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <optional>
#include <string_view>
#include <vector>

#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

namespace ga::language {

namespace {

// The pool never grows after Init: a reallocation would break the pointers that GetStringByID gave
// out.
constexpr size_t kPoolSize = 2 * 1024 * 1024;
constexpr int kIds = 200000;
constexpr int kIdsPerFile = 10000;
constexpr size_t kMaxLine = 4095;
constexpr size_t kMaxName = 196;

// Held by the render thread while it changes the texts, and by others while they read one.
std::mutex g_mutex;
// All texts, each ended by a zero, and where the text of each id begins. The first byte is the empty text.
std::vector<char> g_pool;
std::vector<size_t> g_offsets;
size_t g_free = 0;
std::string g_languageName = "commonfiles";

std::vector<std::string> fileNames()
{
    std::vector<std::string> names;
    for (int first = 0; first <= kIds; first += kIdsPerFile)
        names.push_back(formatText("language_%d_%d.txt", first, first + kIdsPerFile));
    return names;
}

struct Line {
    long id;
    std::string text;
};

// Only the first comma separates, so "12,a,b" is the text "a,b" of id 12. A line without an id or
// a text gives nothing.
std::optional<Line> parseLine(const std::string& line)
{
    const size_t comma = line.find(',');
    if (comma == line.npos || comma == 0 || comma + 1 == line.size())
        return {};
    return Line{std::strtol(line.c_str(), nullptr, 10), line.substr(comma + 1)};
}

// Before Init and after Destroy the table is empty, so no id has a place and keep drops the line.
bool hasPlace(long id)
{
    return id >= 0 && id < static_cast<long>(g_offsets.size());
}

void keep(const Line& line)
{
    // The >= leaves a byte for the closing zero, which is there already because Init fills the
    // pool with zeros. The first text, "Hi", takes bytes 1 and 2, and g_free moves to 4.
    if (!hasPlace(line.id) || g_free + line.text.size() >= kPoolSize)
        return;
    const std::lock_guard lock(g_mutex);
    std::ranges::copy(line.text, g_pool.begin() + static_cast<std::ptrdiff_t>(g_free));
    g_offsets[static_cast<size_t>(line.id)] = g_free;
    g_free += line.text.size() + 1;
}

// Texts that an update brought hold at once.
void loadExtracted(const std::string& path)
{
    for (const std::string& name : fileNames()) {
        if (path.find(name) != path.npos)
            LoadStringFromFile(path.c_str());
    }
}

}  // namespace

void Init(bool patch)
{
    {
        const std::lock_guard lock(g_mutex);
        g_pool.assign(kPoolSize, 0);
        // Offset 0 is the empty text, so ids without a line read as "". That is why texts start at
        // byte 1.
        g_offsets.assign(kIds, 0);
        g_free = 1;
    }
    resource::SetFileExtractedHook(loadExtracted);

    const std::string folder = formatText(
        patch ? "patcherresource/%s/languagetext" : "worldlanguagefiles/%s/languagetext", g_languageName);
    for (const std::string& name : fileNames()) {
        const std::string path = folder + "/" + name;
        if (resource::IsExistFile(path))  // many ranges of ids have no texts
            LoadStringFromFile(path.c_str());
    }
}

void Destroy()
{
    const std::lock_guard lock(g_mutex);
    g_pool = {};
    g_offsets = {};
}

void LoadStringFromFile(const char* file)
{
    const auto data = resource::OpenFile(file);
    if (!data)
        return;
    std::string_view text(reinterpret_cast<const char*>(data->data()), data->size());
    if (text.starts_with("\xEF\xBB\xBF"))
        text.remove_prefix(3);
    int strays = 0;
    while (!text.empty()) {
        // "\r\n" ends a line twice; the empty one between gives nothing in parseLine.
        const size_t end = std::min(text.find_first_of("\r\n"), text.size());
        // What exceeds kMaxLine is dropped and doesn't become a line of its own, as the step below
        // goes by the full length.
        if (const auto line = parseLine(std::string(text.substr(0, std::min(end, kMaxLine))))) {
            // Counted here because keep drops such lines silently.
            strays += !hasPlace(line->id);
            keep(*line);
        }
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    if (strays > 0)
        console::OutputEx(12, "%s: %d texts are left out: their ids aren't from 0 to %d\n", file, strays,
                          kIds - 1);
}

void ParseLineString(const char* line)
{
    if (const auto parsed = parseLine(line))
        keep(*parsed);
}

const char* GetStringByID(int id)
{
    // A negative id becomes a huge index, so one comparison catches both ends.
    const auto index = static_cast<size_t>(id);
    return index < g_offsets.size() ? &g_pool[g_offsets[index]] : "";
}

std::string CopyStringByID(int id)
{
    // The string is built before the lock is released, so a text being added meanwhile can't
    // disturb the copy. GetStringByID takes no lock itself; this mutex can't be locked twice by
    // one thread.
    const std::lock_guard lock(g_mutex);
    return GetStringByID(id);
}

void SetCurLanguageName(const char* name)
{
    g_languageName = cutText(name, kMaxName);
}

std::string GetCurLanguageName()
{
    return g_languageName;
}

std::string GetLanguageFile(std::string_view folder, std::string_view file)
{
    const std::string own = formatText("worldlanguagefiles/%s/%s/%s", g_languageName, folder, file);
    return resource::IsExistFile(own) ? own
                                      : formatText("worldlanguagefiles/commonfiles/%s/%s", folder, file);
}

}  // namespace ga::language
