// What the server tells the player of himself, and the functions of his scripts that it calls.
#include <gtest/gtest.h>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/quests.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/session.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "platform/settings.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/test_world.h"

using std::string_literals::operator""s;

namespace {

// Heard() gives back what Hear() was last called with, and nothing before the first call, which
// arrives in C++ as an empty text.
constexpr const char* kScript = "function Hear(text) heard = text end function Heard() return heard end";

// Sends records through msgParse to a player who stands in the tower. The world is a member, so it
// is complete before the constructor enters the scene.
struct PlayerMessages : testing::Test {
    PlayerMessages() { world.enter(scene_id::kEndlessTower); }

    template <class Record>
    void hear(const Record& record, std::string_view tail = "")
    {
        GameManager::GetInstance()->msgParse(RecordWriter(record).addBytes(tail).bytes());
    }
    // The count is given apart from the list, so that a test can claim more places than it sends.
    template <class Record>
    void place(Record record, const std::vector<Cmd::tagGoodsPlace>& places, int count)
    {
        record.count = count;
        hear(record, {reinterpret_cast<const char*>(places.data()), places.size() * sizeof places[0]});
    }

    TestWorld world{
        {"data/sceneconfig.xml",
         R"(<Scenes><Scene id="994" isfightmap="1" Maxx="40" SceneAI="scene.lua"><Easy><Stages/></Easy></Scene></Scenes>)"},
        {"data/goods.csv", table("ID,goodstype\nherb,1")},
        {"scene.lua", kScript},
        {"player.lua", kScript}};
    CPlayer& player = world.player();
};

TEST_F(PlayerMessages, VariablesAreWholeNumbersOrTexts)
{
    player.SaveVarInt("price", 5);
    // The entry without a name and the bare 7 are passed over, and what follows them is still
    // read.
    hear(Cmd::tagSetVar{}, R"([{"varsname": "days", "varsvalue": 3}, {"varsvalue": 4}, 7,
        {"varsname": "price", "varsvalue": 3.7}, {"varsname": "open", "varsvalue": true},
        {"varsname": "motto", "varsvalue": "on"}])");
    // One object without a list around it counts as well.
    hear(Cmd::tagSetVar{}, R"({"varsname": "alone", "varsvalue": 9})");
    // The closing bracket is missing, so the whole text is refused and days stays 3.
    hear(Cmd::tagSetVar{}, R"([{"varsname": "days", "varsvalue": 8})");
    EXPECT_EQ(player.GetVarInt("days"), 3);
    EXPECT_EQ(player.GetVarInt("alone"), 9);
    // A number with a fraction and a truth value are neither whole numbers nor texts, so no text
    // is found under either name.
    EXPECT_STREQ(player.GetVar("price"), "");
    EXPECT_STREQ(player.GetVar("open"), "");
    EXPECT_STREQ(player.GetVar("motto"), "on");
}

// The record holds the total, and the gain is worked out from the one before. 10 and 15 add up to
// 15; the same 15 again sets the gain to 0, and 18 makes it 3. 19 comes from another scene and
// gives 0, but 21 is still counted from it. The 20 after it is a loss and gives 0.
TEST_F(PlayerMessages, ExperienceOfTheTowerAddsUpUntilTheServerTakesSomeOrTellsOfAnotherScene)
{
    Cmd::tagMoneyChanged now{};
    const struct {
        uint32_t exp, sceneid, gained;
    } cases[] = {{10, 994, 10}, {15, 994, 15}, {15, 994, 0}, {18, 994, 3},
                 {19, 1000, 0}, {21, 994, 2},  {20, 994, 0}};
    for (const auto& [exp, sceneid, gained] : cases) {
        now.exp = exp;
        now.sceneid = sceneid;
        now.gold = 100 + exp;
        hear(now);
        EXPECT_EQ(player.m_nTowerExp, gained) << exp;
        EXPECT_EQ(player.GetGold(), 100 + exp);
    }
}

TEST_F(PlayerMessages, GoodsComeMoveChangeAndGo)
{
    hear(Cmd::tagAddGoods{}, itemJson("herb", "h1", {{EGP_CURRENTACCOUNT, 2}}).dump());
    // An id that the player already has is not added again and keeps its amount of 2. The broken
    // text after it adds nothing.
    hear(Cmd::tagAddGoods{}, itemJson("herb", "h1", {{EGP_CURRENTACCOUNT, 9}}).dump());
    hear(Cmd::tagAddGoods{}, "{");
    ASSERT_TRUE(player.GetGoodsByID("h1"));
    EXPECT_EQ(player.GetGoodsByID("h1")->getEGP(EGP_CURRENTACCOUNT), 2u);
    EXPECT_EQ(player.m_bag.goods.size(), 1u);

    Cmd::tagGoodsPlace there{4, {}};
    Cmd::setText(there.uuid, "h1");
    const Cmd::tagGoodsPlace nothing{0, {}};
    // Claims 1000 places and sends two, so reading has to stop where the record ends. The place
    // without an id leaves slot 0 empty.
    place(Cmd::tagSetGoodsInBags{}, {there, nothing}, 1000);
    EXPECT_EQ(player.m_bag.bagUuid[4], "h1");
    EXPECT_EQ(player.m_bag.bagUuid[0], "");

    Cmd::tagRefreshGoodsProperty change{};
    Cmd::setText(change.uuid, "h1");
    hear(change, itemJson("herb", "h1", {{EGP_CURRENTACCOUNT, 7}}).dump());
    EXPECT_EQ(player.GetGoodsByID("h1")->getEGP(EGP_CURRENTACCOUNT), 7u);
    // An unknown id takes nothing away.
    hear(Cmd::tagDelGoods{}, "h2");
    EXPECT_TRUE(player.GetGoodsByID("h1"));
    // The id may come with its closing zero, which must not make it another id.
    hear(Cmd::tagDelGoods{}, "h1\0"s);
    EXPECT_FALSE(player.GetGoodsByID("h1"));
}

TEST_F(PlayerMessages, AnotherLineIsConfirmedWithoutAList)
{
    platform::settings::setInt("lineid", 3);
    Cmd::tagLineList answer{};
    answer.result = 1;
    // Cuts the record behind the result, at 21 bytes, so no list is there to read. The line then
    // comes from the setting made above.
    GameManager::GetInstance()->msgParse(RecordWriter(answer).bytes().first(21));
    EXPECT_EQ(player.GetLineId(), 3);
}

TEST_F(PlayerMessages, ACallReachesTheSceneAtOnceAndThePlayerInHisTurn)
{
    // The zero in the middle shows that the text is passed on with its length and isn't cut there.
    const std::string text = "all of it\0, zeros too"s;
    const auto packed = host::packZlib({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    const auto heardBy = [](CGameObject& listener) {
        return listener.GetScript()->call<std::string>("Heard");
    };
    player.StartScript("player.lua");

    // Target 1 is the player and 0 the scene. After the first round the scene has heard nothing,
    // and after the second it has the text at once.
    for (const uint32_t target : {1, 0}) {
        Cmd::tagParamNotify call{};
        call.target = target;
        Cmd::setText(call.function, "Hear");
        call.length = static_cast<int32_t>(packed.size());
        hear(call, {reinterpret_cast<const char*>(packed.data()), packed.size()});
        EXPECT_EQ(heardBy(world.scene()), target == 0 ? text : "");
    }
    // The player's call came first but still waits. It runs when steer() gives him his turn.
    EXPECT_EQ(heardBy(player), "");
    world.steer();
    EXPECT_EQ(heardBy(player), text);
}

}  // namespace
