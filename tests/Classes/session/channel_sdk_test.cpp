/*
 * Checks what SetRoleDate() reports about the main player to a channel SDK. The Sdk registers
 * itself for as long as it lives and hands out intents that write into its own map, while
 * extFunc() keeps the last event. The test can therefore compare the reported values after the
 * intent is gone.
 */
#include "platform/channel_sdk.h"

#include <map>

#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

using namespace UBUserGameDateImpl;

namespace {

using Values = std::map<std::string, std::string>;

// Writes down what it is told.
class Sdk : public platform::UBVexilProxy {
public:
    Sdk() { platform::setChannelSdk(this); }
    ~Sdk() override { platform::setChannelSdk(nullptr); }

    std::unique_ptr<platform::Intent> newIntent() override { return std::make_unique<Report>(*this); }
    void extFunc(platform::UBExtFuncListener*, int event, const platform::Intent&) override
    {
        lastEvent = event;
    }

    int lastEvent = 0;
    Values values;

private:
    struct Report : platform::Intent {
        explicit Report(Sdk& sdk) : values(sdk.values) {}
        void putText(const std::string& key, const std::string& value) override { values[key] = value; }
        void putInt(const std::string& key, int32_t value) override { values[key] = std::to_string(value); }
        // The L tells a 64-bit value from one given to putInt(), so a change of type shows in the
        // comparison.
        void putLong(const std::string& key, int64_t value) override
        {
            values[key] = std::to_string(value) + "L";
        }
        void putBool(const std::string&, bool) override {}
        std::string getText(const std::string&) const override { return {}; }
        int32_t getInt(const std::string&) const override { return 0; }
        int64_t getLong(const std::string&) const override { return 0; }
        bool getBool(const std::string&) const override { return false; }
        Values& values;
    };
};

TEST(ChannelSdk, HearsOfTheMainPlayersRole)
{
    TestWorld world({{TestWorld::kTexts, "6110,no union\n6111,no name\n"}});
    Sdk sdk;
    SetRoleDate(kEnteredGame);
    EXPECT_EQ(sdk.lastEvent, 0) << "there is no role yet";

    // This time and the role id below are both too large for a signed 32-bit number and must still
    // arrive whole, the time as a long and the id as text.
    GameManager::GetInstance()->FreshServiceTime(3'000'000'000);
    CPlayer& role = world.player();
    role.SetID(4'000'000'000);
    *role.GetPlayerProperty() = {.m_dwGold = 5, .m_nVipLevel = 6, .m_nRoleCreateTime = -1};
    // A server id of -1 is reported as "0", whereas the creation time of -1 goes out as it is.
    role.m_nServerID = -1;
    SetRoleDate(kEnteredGame);
    const Values unnamed = {
        {"ubsdk_roleId", "4000000000"},
        {"ubsdk_roleName", "no name"},
        {"ubsdk_roleLevel", "1"},
        {"ubsdk_roleCreateTime", "-1L"},
        {"ubsdk_roleLevelUpTime", "3000000000L"},
        {"ubsdk_balance", "5"},
        {"ubsdk_vipLevel", "6"},
        {"ubsdk_serverId", "0"},
        {"ubsdk_serverName", "no name"},
        {"ubsdk_partyName", "no union"},
    };
    EXPECT_EQ(sdk.lastEvent, 1003);
    EXPECT_EQ(sdk.values, unnamed);

    role.SetUnionMyInfo({.m_nUnionID = 1, .m_szUnionName = "lanterns"});
    SetRoleDate(kLevelUp);
    // The map isn't cleared between calls, so "0L" was written by this one; a leftover would read
    // "3000000000L".
    EXPECT_EQ(sdk.values["ubsdk_roleLevelUpTime"], "0L");
    EXPECT_EQ(sdk.values["ubsdk_partyName"], "lanterns");
}

}  // namespace
