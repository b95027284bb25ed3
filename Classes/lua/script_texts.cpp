/*
 * Hands out the texts of scripts by file name and keeps each one it has read in a map that all
 * callers share. While editing is on, an edited copy comes before the packaged file and skips the
 * check; any other text is stored only after the check has let it pass.
 */
#include "Classes/lua/script_texts.h"

#include "ga/resource/resource.h"
#include "platform/files.h"

namespace {

std::unordered_map<std::string, std::string> s_texts;
ScriptCheck s_check = nullptr;
bool s_isEditing = false;

// The digests cover a text up to its first zero byte, so what follows that never reaches Lua.
std::string textOf(const ga::resource::FileData& data)
{
    return {data.begin(), std::ranges::find(data, 0)};
}

std::optional<std::string> readText(const std::string& file)
{
    const auto data = ga::resource::OpenFile(file);
    return data ? std::optional(textOf(*data)) : std::nullopt;
}

}  // namespace

const std::string* GetScriptText(const std::string& file)
{
    if (const auto known = s_texts.find(file); known != s_texts.end())
        return &known->second;
    if (const auto edited = s_isEditing ? platform::files::readEdited(file) : std::nullopt)
        return &(s_texts[file] = textOf(*edited));

    // Neither a refused nor a missing script is stored, so the next request reads and checks it
    // again.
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

void ReadEditedScripts()
{
    s_isEditing = true;
    ClearScriptTexts();
}
