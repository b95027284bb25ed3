/*
 * Holds the account and password in memory and moves them to and from the platform's secret store,
 * while zone numbers go to the plain settings. SetAccAndPassward() changes memory alone, so
 * SaveLocalInfo() has to follow for the pair to outlast the run. LoadLocalInfo() fills memory
 * again, and the getters give only what is there, nothing before the first load or set.
 */
#include "Classes/session/login/account_store.h"

#include "ga/resource/resource.h"
#include "platform/secret_store.h"
#include "platform/settings.h"

namespace settings = platform::settings;

namespace {

constexpr const char* kAccount = "acc";
constexpr const char* kPassword = "passward";
constexpr const char* kLastZone = "lastzoneid";

std::string g_account;
std::string g_password;

void store(const char* key, const std::string& text)
{
    const auto* bytes = reinterpret_cast<const unsigned char*>(text.data());
    platform::secretStore().put(key,
                                ga::resource::Base64EncodeData(bytes, static_cast<unsigned>(text.size())));
}

// Older versions kept the texts among the settings, where others could read them.
void moveFromSettings(const char* key)
{
    // The text moves as it stands, because load() decodes it like one that store() wrote.
    const std::string text = settings::getText(key);
    if (text.empty())
        return;
    // A text already in the secret store wins over the one in the settings. If put() fails, the
    // settings keep theirs and the next load tries again.
    if (!platform::secretStore().get(key).empty() || platform::secretStore().put(key, text))
        settings::remove(key);
}

std::string load(const char* key)
{
    moveFromSettings(key);
    return ga::resource::Base64DecodeData(platform::secretStore().get(key));
}

}  // namespace

void SetAccAndPassward(const std::string& account, const std::string& password)
{
    g_account = account;
    g_password = password;
}

void SaveLocalInfo()
{
    store(kAccount, g_account);
    store(kPassword, g_password);
}

void LoadLocalInfo()
{
    g_account = load(kAccount);
    g_password = load(kPassword);
}

const std::string& GetAccount()
{
    return g_account;
}

const std::string& GetPassword()
{
    return g_password;
}

void StoreSerZoneId(int zone)
{
    if (zone == 0)
        return;
    settings::setInt(kLastZone, zone);
    const int count = settings::getInt("recentZoneNum");
    const auto key = [](int i) { return "recentZoneID" + std::to_string(i); };
    // The list counts from 1 and holds a zone once. With two entries and a new zone 7, the count
    // becomes 3 and "recentZoneID3" becomes 7.
    for (int i = 1; i <= count; ++i)
        if (settings::getInt(key(i)) == zone)
            return;
    settings::setInt("recentZoneNum", count + 1);
    settings::setInt(key(count + 1), zone);
}

void StoreEnteredZone(int zone)
{
    const int last = settings::getInt(kLastZone);
    if (zone == 0 || zone == last)
        return;
    const int recent = settings::getInt("recentzoneid1");
    // With last 5 and recent 3, entering 8 leaves 8, 5, 3. Going back to 5 then gives 5, 8, 3:
    // recent equals the new zone, so it isn't pushed down to second place and listed twice.
    if (last != 0) {
        if (recent != 0 && recent != zone)
            settings::setInt("recentzoneid2", recent);
        settings::setInt("recentzoneid1", last);
    }
    settings::setInt(kLastZone, zone);
}
