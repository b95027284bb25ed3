// The way from the login server into the game and back, over real links.
#include <gmock/gmock.h>

#include "Classes/net/login_records.h"
#include "Classes/screens/pages.h"
#include "Classes/session/clientdefaults.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login_info.h"
#include "Classes/session/return_roads.h"
#include "host/game_server.h"
#include "platform/log.h"
#include "platform/secret_store.h"
#include "platform/settings.h"
#include "tests/support/played_game.h"

using namespace versionupdate;
using testing::HasSubstr;

namespace {

// The host server is built with this key.
constexpr const char* kLoginKey = "lantern-and-moon";
constexpr const char* kOkay = "tap 568 230\nwait 100";

class LoginRoadTest : public PlayedGame {
protected:
    // The login port is taken from server_ and set before playUntil runs the client, which then
    // has to fill its server list before a test begins.
    LoginRoadTest()
    {
        platform::setLogSink([this](std::string_view line) { log_ += line; });
        PublicDefineConfig::getInstance()->LoginPort = server_.loginPort();
        EXPECT_TRUE(playUntil([] { return !GetServerListInfo().empty(); }));
    }
    // The sink holds this and writes to log_, so it is taken away before the members are
    // destroyed.
    ~LoginRoadTest() override { platform::setLogSink({}); }

    static GameManager& game() { return *GameManager::GetInstance(); }
    static bool isAsked()
    {
        const ga::ui::Dialog* box = GetPageDialog<CMsgBoxPage>();
        return box && box->IsVisible();
    }
    // What a server got last.
    template <class Record>
    Record lastRequest()
    {
        return RecordReader(server_.requests().back()).as<Record>();
    }
    // Waits for a message of this name.
    bool hears(const char* message)
    {
        // The search starts at the end of the log as it stands now, so a message of the same name
        // that was logged before this call doesn't count.
        const size_t from = log_.size();
        return playUntil([&] { return log_.find(message, from) != log_.npos; });
    }
    bool isInGame()
    {
        return playUntil([] { return bIsConnect; });
    }

    host::GameServer server_{kLoginKey};
    std::string log_;
};

TEST_F(LoginRoadTest, LeadsANewAccountIntoTheGame)
{
    ASSERT_TRUE(game().RegAccount("mei", "paper-lantern"));
    EXPECT_TRUE(hears("MSG_CL_PARAM_REG_ACC"));
    // The wrong password still gives true here: the refusal shows later, in the message that is
    // heard and in bIsConnect staying false.
    ASSERT_TRUE(game().FastLogin("mei", "tin-lantern", 1));
    EXPECT_TRUE(hears("MSG_CL_PARAM_ACCOUNTLOGIN"));
    EXPECT_FALSE(bIsConnect);

    ASSERT_TRUE(game().FastLogin("mei", "paper-lantern", 1));
    EXPECT_TRUE(isInGame());
    EXPECT_EQ(GetLogicServerInfo().account, "mei");
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_LOGIN);

    // The log has been gathered since the constructor, so neither password, the wrong one
    // included, nor the token may have been written at any step up to here.
    for (const char* secret : {"paper-lantern", "tin-lantern", GetLogicServerInfo().token.c_str()})
        EXPECT_THAT(log_, Not(HasSubstr(secret)));
}

}  // namespace
