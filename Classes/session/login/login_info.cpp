/*
 * Keeps what the steps of a login hand to each other: server lists, the chosen login server, the
 * game server, update addresses and file digests. The values live as long as the process and have
 * no lock. Several getters return a reference that callers fill in place, so a change is seen by
 * all who read later.
 */
#include "Classes/session/login/login_info.h"

#include <algorithm>
#include <utility>

#include "Classes/data/client_defaults.h"
#include "Classes/net/session_cipher.h"
#include "ga/math/util.h"
#include "ga/resource/md5.h"
#include "platform/files.h"

namespace versionupdate {

namespace {

constexpr int kNone = -1;

std::vector<tagDownLoginServerInfo> g_vLoginServerList;
int g_lastRequestLoginServerIndex = kNone;

tagLogicServerInfo g_logicServer;
std::vector<tagGameServerInfo> g_listGameServer;
std::vector<tagGameServerInfo> g_listRecommentServer;

std::string g_loginNotice = "Loading...";

std::string g_strUpdateUrl;
std::string g_strUpdatePackUrl;
std::string g_strCdnVersion;
std::unordered_map<std::string, std::string> g_fileName2Code;

}  // namespace

std::vector<tagDownLoginServerInfo>& GetLoginServerList()
{
    return g_vLoginServerList;
}

tagDownLoginServerInfo GetRandLoginServerInfo()
{
    const PublicDefine& defaults = *PublicDefineConfig::getInstance();
    // Installed at every call, even when the server stays the same, so asking for a server also
    // resets the session key.
    installSessionKey(defaults.LoginKey);
    if (g_vLoginServerList.empty())
        return {defaults.DefineIP, defaults.LoginPort};
    const int count = static_cast<int>(g_vLoginServerList.size());
    // The draw is kept, so repeated calls give the same server until ForgetLoginServer(). If index
    // 3 was drawn and the list now has two entries, a new draw from 0 to 1 keeps it in range.
    if (g_lastRequestLoginServerIndex == kNone || g_lastRequestLoginServerIndex >= count)
        g_lastRequestLoginServerIndex = ga::math::MathRandNumber(0, count - 1);
    return g_vLoginServerList[static_cast<size_t>(g_lastRequestLoginServerIndex)];
}

void ForgetLoginServer()
{
    g_lastRequestLoginServerIndex = kNone;
}

tagLogicServerInfo& GetLogicServerInfo()
{
    return g_logicServer;
}

std::vector<tagGameServerInfo>& GetServerListInfo()
{
    return g_listGameServer;
}

std::vector<tagGameServerInfo>& GetRecommendServerListInfo()
{
    return g_listRecommentServer;
}

std::string& GetLoginNotice()
{
    return g_loginNotice;
}

void SetUpdateURL(const std::string& url)
{
    g_strUpdateUrl = url;
}

const std::string& GetUpdateURL()
{
    return g_strUpdateUrl;
}

void SetUpdatePackURL(const std::string& url)
{
    g_strUpdatePackUrl = url;
}

const std::string& GetUpdatePackURL()
{
    return g_strUpdatePackUrl;
}

void SetCdnVersion(const std::string& version)
{
    g_strCdnVersion = version;
}

const std::string& GetCdnVersion()
{
    return g_strCdnVersion;
}

void SetFileCodes(std::unordered_map<std::string, std::string> codes)
{
    g_fileName2Code = std::move(codes);
}

std::string GetMd5CodeByFileName(const std::string& name)
{
    // The codes are keyed by packed names, so the name is converted first. An empty result means
    // that no digest is known.
    const auto found = g_fileName2Code.find(platform::files::packedName(name));
    return found == g_fileName2Code.end() ? "" : found->second;
}

std::string GetScriptDigest(std::span<const uint8_t> content)
{
    // Only the bytes before the first zero count: "ab", 0, "c" has the digest of "ab". Without a
    // zero the whole content is used.
    return ga::resource::Md5(std::span(content.begin(), std::ranges::find(content, 0)));
}

}  // namespace versionupdate
