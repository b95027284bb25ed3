#include "ga/language/language.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <string_view>
#include <vector>

#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

namespace ga::language {

namespace {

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
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of("\r\n"), text.size());
        ParseLineString(std::string(text.substr(0, std::min(end, kMaxLine))).c_str());
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

void ParseLineString(const char* line)
{
    const char* comma = std::strchr(line, ',');
    if (!comma || comma == line)
        return;
    const long id = std::strtol(line, nullptr, 10);
    const std::string_view text = comma + 1;
    if (text.empty() || id < 0 || id >= static_cast<long>(g_offsets.size()) ||
        g_free + text.size() >= kPoolSize)
        return;
    const std::lock_guard lock(g_mutex);
    std::copy(text.begin(), text.end(), g_pool.begin() + static_cast<std::ptrdiff_t>(g_free));
    g_offsets[static_cast<size_t>(id)] = g_free;
    g_free += text.size() + 1;
}

const char* GetStringByID(int id)
{
    const auto index = static_cast<size_t>(id);
    return index < g_offsets.size() ? &g_pool[g_offsets[index]] : "";
}

std::string CopyStringByID(int id)
{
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
