// A purchase in the whole game, through the channel's SDK on the Java side.
#include "Classes/data/json.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "platform/jni/names.h"
#include "tests/phone/jvm.h"
#include "tests/support/played_track.h"

class CMsgBoxPage;
class CShoppingMallPage;

namespace {

using namespace platform;

const jni::StaticMethod<std::string()> takeNotes{jni::helperClass, "takeNotes"};
const jni::StaticMethod<void()> startChannel{jni::proxyClass, "start"};

struct PurchaseTest : PlayedTrack {};

TEST_F(PurchaseTest, ReachesTheChannelAndWaitsForTheServer)
{
    ASSERT_TRUE(playFile("veteran.track"));
    startJvm();
    startChannel();
    takeNotes();
    play(
        "press simpleinfopage.xml 2007\nuntil shoppingmallpage.xml\nwait 300\ntap 540 237\nuntil "
        "msgboxpage.xml\n"
        "press msgboxpage.xml 1002\ngone msgboxpage.xml");
    const std::string notes = takeNotes();
    const std::string call = "yujing.gold1 元宝 1 650 ";
    const size_t start = notes.find(call);
    ASSERT_NE(start, notes.npos) << notes;
    const std::string rest = notes.substr(start + call.size());
    const Json extra = Json::parse(rest.substr(0, rest.find(" null\n")));
    EXPECT_STREQ(extra["peltoprodID"].text(), "1003") << rest;
    EXPECT_EQ(extra.size(), 8u);

    // The SDK has told of success, delay and failure. What counts is what the server says.
    play("wait 500");
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'000u);
    EXPECT_TRUE(IsPageOpen<CShoppingMallPage>());
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    play("server give gold 130\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'130u);
}

}  // namespace
