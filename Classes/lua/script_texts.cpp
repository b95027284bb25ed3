#include "Classes/lua/script_texts.h"

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "ga/resource/md5.h"
#include "ga/resource/resource.h"

namespace {

std::unordered_map<std::string, std::string> s_texts;

// The digests cover a text up to its first zero byte, so what follows that never reaches Lua.
std::optional<std::string> readText(const std::string& file)
{
    const auto data = ga::resource::OpenFile(file);
    if (!data)
        return {};
    return std::string(data->begin(), std::ranges::find(*data, 0));
}

void reportRefusal()
{
    GameManager* manager = GameManager::GetInstance();
    if (!manager->m_pClientConnect->isConnected())
        return;
    Cmd::tagCheatReport report{};
    report.kind = 1;
    manager->SendMsgToServer(report);
}

}  // namespace

const std::string* GetScriptText(const std::string& file)
{
    if (const auto known = s_texts.find(file); known != s_texts.end())
        return &known->second;

    auto text = readText(file);
    const bool isChecked = PublicDefineConfig::getInstance()->ResourceUpdate != 0;
    if (isChecked && (!text || ga::resource::Md5(*text) != versionupdate::GetMd5CodeByFileName(file))) {
        reportRefusal();
        return nullptr;
    }
    static const std::string missing;
    return text ? &(s_texts[file] = std::move(*text)) : &missing;
}

void ClearScriptTexts()
{
    s_texts.clear();
}
