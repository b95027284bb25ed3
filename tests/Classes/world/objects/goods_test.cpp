/*
 * Follows an item from the text or message that describes it, through the lookup tables, to its
 * pickup by the player. The fixture is itself the world's user interface, so each reported gain
 * lands in a list that the tests can compare. Its frame method first advances the world and then
 * draws the items, because pickup depends on both.
 */
#include "Classes/world/objects/goods.h"

#include <gtest/gtest.h>

#include "Classes/data/json.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "tests/support/test_world.h"

namespace {

struct GoodsTest : testing::Test, WorldUi {
    // SetWorldUi returns the interface it replaces, which the destructor puts back before this
    // object goes.
    GoodsTest() : m_before(SetWorldUi(this)) {}
    ~GoodsTest() override { SetWorldUi(m_before); }

    void OnGain(int amount, int imageSet, int icon) override { gains.push_back({amount, imageSet, icon}); }

    // Items notice the player while they are drawn.
    void frame(int milliseconds)
    {
        world.frame(milliseconds);
        for (CGoods* goods : world.scene().Goods())
            goods->Display(nullptr, world.frustum());
    }

    TestWorld world{
        {"data/goods.csv",
         table("name,index,nameid,modelid,dropbox,pinzhi,goodstype,pickupImage,pickupIcon,extrapropery\n"
               "ruby,40,501,,3001,2,9,60,33\n"
               "garnet,40,501\n"
               "sword,41,502,80,,,,,,EGP_HUARTREBOUND_ADDON:1:2@EGP_HUARTREBOUND_ADDON:1:35:9")},
        {TestWorld::kTexts, "501,Ruby\n502,Sword\n"},
    };
    std::vector<std::array<int, 3>> gains;

private:
    WorldUi* m_before;
};

TEST_F(GoodsTest, ReadsWhatTheServerSendsAndWritesItBack)
{
    CGoods sword;
    // Values become whole numbers of 32 unsigned bits: 40.7 is cut to 40, -3 becomes 0 and 1e30
    // stops at 4294967295. The entry without a value is dropped, and the rest is written back in
    // order of pid, not in the order received.
    ASSERT_TRUE(sword.json_decode(R"({"origname": "sword", "uuid": "u1", "propertyarray": [
        {"pid": 231, "pvalue": 40.7}, {"pid": 101, "pvalue": -3}, {"pid": 297, "pvalue": 1e30}, {"pid": 5}]})"));
    EXPECT_STREQ(sword.GetName(), "Sword");
    EXPECT_EQ(sword.tojsonstring(), R"({"origname": "sword", "uuid": "u1", "propertyarray": [)"
                                    R"({"pid": 101, "pvalue": 0}, {"pid": 231, "pvalue": 40}, )"
                                    R"({"pid": 297, "pvalue": 4294967295}]})");
    EXPECT_EQ(sword.GetExtraPropertyValue(EGoodProperty{297}), 0u);
    EXPECT_STREQ(sword.GetHoleGoodsOriname(EGP_HOLE_GEM_1), "garnet");
    sword.AnalyzeProperty();
    EXPECT_EQ(sword.GetEuipeHurtBoundAddSuc(), 35u);

    // A false result does not mean that the item is unchanged: the new UUID has been taken and the
    // old properties are gone.
    EXPECT_FALSE(sword.json_decode(R"({"origname": "ruby", "uuid": "u2"})"));
    EXPECT_STREQ(sword.GetUUID(), "u2");
    EXPECT_FALSE(sword.checkEGP(EGP_HOLE_GEM_1));

    protomsg::Good message;
    message.set_oriname("ruby");
    message.set_uuid("u3");
    sword.proto_decode(message);
    EXPECT_STREQ(sword.GetOrigName(), "") << "a message without properties";
    protomsg::Property& quality = *message.add_properties();
    quality.set_pid(EGP_PINZHI);
    quality.set_pvalue(3);
    sword.proto_decode(message);
    EXPECT_STREQ(sword.GetShowName(), "Ruby");
    EXPECT_EQ(sword.GetGoodsBackgroundIconID(), 7);
}

TEST_F(GoodsTest, KnowsItsKinds)
{
    EXPECT_EQ(CGoods::origname2id("ruby"), 40);
    EXPECT_EQ(CGoods::origname2id(nullptr), 0);
    // Ruby and garnet share the number 40, and the later row wins the way back from number to
    // name. The gem in the hole above becomes a garnet for the same reason.
    EXPECT_STREQ(CGoods::id2origname(40), "garnet");
    EXPECT_FALSE(CGoods::id2origname(42));
    EXPECT_FALSE(CGoods::CreateGoods("sword"));
    EXPECT_EQ(CGoods::CreateGoods("ruby")->getEGP(EGP_DROPBOXID), 3001u);
}

TEST_F(GoodsTest, IsPickedUpAfterASecondWhileThePlayerHasRoom)
{
    CScene& scene = world.enter();
    CGoods& ruby = *scene.CreateGoods(3, -2, "ruby", 5);
    EXPECT_EQ(ruby.GetModelID(), 3001u);
    world.sounds().clear();
    frame(1001);
    EXPECT_FALSE(ruby.IsPicked());
    EXPECT_EQ(world.sounds(), std::vector<std::string>{"sounds/ui/u7.wav"}) << "it bounces";

    world.player().SaveVarInt("p_pickupnumber", 1);
    // The wait must exceed a second: 1000 ms after its first drawing the ruby still lies there,
    // and one more millisecond picks it up. The two frames after that must not report the gain
    // again.
    frame(1000);
    EXPECT_FALSE(ruby.IsPicked());
    frame(1);
    EXPECT_TRUE(ruby.IsPicked());
    frame(33);
    frame(33);
    EXPECT_EQ(gains, (std::vector<std::array<int, 3>>{{5, 60, 33}}));
    EXPECT_EQ(scene.GetChildNumber(), 1);
}

TEST_F(GoodsTest, FliesToThePlayer)
{
    CScene& scene = world.enter();
    CGoods& far = *scene.CreateGoods(10, -2, "ruby", 1);
    CGoods& there = *scene.CreateGoods(2, -1, "ruby", 1);
    scene.PickupAllGoods();
    world.frame(100);
    // In 100 ms the item covers a tenth of its way to (2, -1): 10 - 0.8 and -2 + 0.1. The other
    // one already lies there, so its way has no length and it must stay put.
    EXPECT_FLOAT_EQ(far.GetPosX(), 9.2f);
    EXPECT_FLOAT_EQ(far.GetPosY(), -1.9f);
    EXPECT_EQ(there.GetPosX(), 2);
    EXPECT_EQ(there.GetPosY(), -1);
}

}  // namespace
