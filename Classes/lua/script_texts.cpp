#include "Classes/lua/script_texts.h"

#include "ga/resource/resource.h"

namespace {

std::unordered_map<std::string, std::string> s_texts;
ScriptCheck s_check = nullptr;

// The digests cover a text up to its first zero byte, so what follows that never reaches Lua.
std::optional<std::string> readText(const std::string& file)
{
    const auto data = ga::resource::OpenFile(file);
    if (!data)
        return {};
    return std::string(data->begin(), std::ranges::find(*data, 0));
}

}  // namespace

const std::string* GetScriptText(const std::string& file)
{
    if (const auto known = s_texts.find(file); known != s_texts.end())
        return &known->second;

    auto text = readText(file);
    if (s_check && !s_check(file, text ? &*text : nullptr))
        return nullptr;
    static const std::string missing;
    return text ? &(s_texts[file] = std::move(*text)) : &missing;
}

void SetScriptCheck(ScriptCheck check)
{
    s_check = check;
}

void ClearScriptTexts()
{
    s_texts.clear();
}
