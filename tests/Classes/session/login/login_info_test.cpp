/*
 * Checks how a login server is chosen and kept, and how digests of packed files are looked up.
 * Both tests work on shared state, so the order of their steps matters.
 */
#include "Classes/session/login/login_info.h"

#include <set>

#include "Classes/data/client_defaults.h"
#include "Classes/net/session_cipher.h"

using namespace versionupdate;

TEST(LoginInfoTest, StaysWithOneLoginServerUntilItFails)
{
    PublicDefineConfig::getInstance()->DefineIP = "10.0.0.1";
    PublicDefineConfig::getInstance()->LoginKey = "a login key of 16";
    // With no list yet, the configured address serves, and the session key is made from LoginKey.
    EXPECT_EQ(GetRandLoginServerInfo().address, "10.0.0.1");
    EXPECT_TRUE(bIsEncypt);
    EXPECT_EQ(key, sessionKeyFrom("a login key of 16"));

    GetLoginServerList() = {{"a", 1}, {"b", 2}, {"c", 3}};
    std::set<std::string> chosen;
    for (int run = 0; run < 200; ++run) {
        const std::string address = GetRandLoginServerInfo().address;
        EXPECT_EQ(GetRandLoginServerInfo().address, address);
        chosen.insert(address);
        ForgetLoginServer();
    }
    // With an even choice, 200 draws practically can't miss one of three. A fourth entry would
    // mean that the configured address had been kept.
    EXPECT_EQ(chosen.size(), 3u);

    // A newer list can be shorter.
    while (GetRandLoginServerInfo().address != "c")
        ForgetLoginServer();
    GetLoginServerList().pop_back();
    // The kept server is no longer listed, so another must be chosen without ForgetLoginServer.
    EXPECT_NE(GetRandLoginServerInfo().address, "c");
}

TEST(LoginInfoTest, KnowsTheDigestsOfPackedFilesByTheirPlainName)
{
    EXPECT_EQ(GetMd5CodeByFileName("script/a.lua"), "");
    SetFileCodes({{"script/a.lua.gazpk", "12ab"}, {"script/b.lua", "34cd"}});
    EXPECT_EQ(GetMd5CodeByFileName("script/a.lua"), "12ab");
    // This file is listed without the packed ending, so it has no digest here.
    EXPECT_EQ(GetMd5CodeByFileName("script/b.lua"), "");
}
