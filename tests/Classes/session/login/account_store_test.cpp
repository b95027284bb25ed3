/*
 * Checks that the account leaves the settings for a secret store, and that used zones are
 * remembered. The account test loads entries in the old form, then saves and loads again through a
 * second store on the same path. The zone test feeds in numbers and reads the settings keys back.
 */
#include "Classes/session/login/account_store.h"

#include "host/secret_file.h"
#include "platform/settings.h"
#include "tests/support/temp_folder.h"

namespace settings = platform::settings;

TEST(AccountStoreTest, MovesTheAccountOutOfTheSettings)
{
    const TempFolder folder;
    settings::open(folder.path() + "settings");
    settings::setText("acc", "bWVp");
    settings::setText("passward", "cGFwZXItbGFudGVybg==");
    const std::string secrets = folder.path() + "secrets";
    host::SecretFile store(secrets);
    platform::setSecretStore(&store);

    LoadLocalInfo();
    EXPECT_EQ(GetAccount(), "mei");
    EXPECT_EQ(GetPassword(), "paper-lantern");
    EXPECT_EQ(folder.read("settings"), "");

    SetAccAndPassward("\xE6\xA2\x85", "");
    SaveLocalInfo();
    host::SecretFile sameStore(secrets);
    platform::setSecretStore(&sameStore);
    // Overwrites the values in memory, so what is read below has to come from the store; even the
    // empty password must replace "else".
    SetAccAndPassward("somebody", "else");
    LoadLocalInfo();
    EXPECT_EQ(GetAccount(), "\xE6\xA2\x85");
    EXPECT_EQ(GetPassword(), "");
    EXPECT_EQ(folder.read("settings"), "");
    // The stores are local objects, so the pointer is withdrawn before they go.
    platform::setSecretStore(nullptr);
}

TEST(AccountStoreTest, RemembersZones)
{
    for (const int zone : {3, 5, 3, 0})
        StoreSerZoneId(zone);
    // The final 0 is passed over, and the second 3 adds no entry, which leaves two zones.
    EXPECT_EQ(settings::getInt("lastzoneid"), 3);
    EXPECT_EQ(settings::getInt("recentZoneNum"), 2);
    EXPECT_EQ(settings::getInt("recentZoneID1"), 3);
    EXPECT_EQ(settings::getInt("recentZoneID2"), 5);

    for (const int zone : {3, 7, 3, 9})
        StoreEnteredZone(zone);
    EXPECT_EQ(settings::getInt("lastzoneid"), 9);
    EXPECT_EQ(settings::getInt("recentzoneid1"), 3);
    EXPECT_EQ(settings::getInt("recentzoneid2"), 7);
}
