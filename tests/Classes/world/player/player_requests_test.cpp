/*
 * Calls the player's request methods and compares the bytes he sends, or the script calls he
 * makes, with expected ones. A script stub logs its arguments and answers 7, so a result of 7
 * proves that the answer came back from the script. For records, header() and padded() build the
 * expected bytes and taken() hands over what was sent and then clears it, so each comparison
 * covers the calls since the one before.
 */
#include <gtest/gtest.h>

#include "Classes/lua/lua_script.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/bytes.h"
#include "tests/support/test_world.h"

namespace {

// Every "s_" function notes how it was called, and answers 7.
constexpr const char* kScript = R"(
    local calls = ""
    function taken() local all = calls; calls = ""; return all end
    for name in ("setskillpos addmoney takevit compundgem buyhunttask starttower relive sellgoods"):gmatch("%a+") do
        _G["s_" .. name] = function(...)
            calls = calls .. name
            for i = 1, select("#", ...) do
                local value = select(i, ...)
                calls = calls .. " " .. (type(value) == "string" and "'" .. value .. "'" or tostring(value))
            end
            calls = calls .. ";"
            return 7
        end
    end)";

// A record up to its body.
Bytes header(uint8_t param)
{
    Bytes bytes;
    // Two bytes are written and the rest up to 17 filled with zeros, which matches the serial
    // number that taken() blanks.
    bytes.add(uint8_t{1}, param).data.resize(17);
    return bytes;
}

Bytes& padded(Bytes& bytes, std::string_view text, size_t width)
{
    bytes.data.insert(bytes.data.end(), text.begin(), text.end());
    // The field ends up exactly width bytes long: shorter text is followed by zeros, longer text
    // is cut. The argument itself is changed and returned, so calls can be nested.
    bytes.data.resize(bytes.data.size() + width - text.size());
    return bytes;
}

class PlayerRequestsTest : public testing::Test {
protected:
    PlayerRequestsTest() { world.enter(TestWorld::kTown); }

    // What was sent since the last call, without the serial numbers.
    std::vector<uint8_t> taken()
    {
        std::vector<uint8_t> all;
        for (TestWorld::Record record : world.sent()) {
            // Bytes 13 to 16 hold the serial number, which differs from record to record.
            std::fill_n(record.begin() + 13, 4, 0);
            all.insert(all.end(), record.begin(), record.end());
        }
        world.forgetSent();
        return all;
    }

    TestWorld world{{{"public_lua/publicfunction.lua", kScript}}};
    CPlayer& player = world.player();
};

TEST_F(PlayerRequestsTest, RequestsGoThroughHisScript)
{
    // Before a script is started, each request falls back on an answer of its own, and nothing
    // reaches the log checked below.
    EXPECT_EQ(player.GetVitDaily(), 0);
    EXPECT_FALSE(player.BuyHuntTask());
    EXPECT_TRUE(player.Relive());
    EXPECT_TRUE(player.OnNotify("s_takevit", ""));

    player.StartScript("public_lua/publicfunction.lua");
    player.SetMaxHP(300);
    player.ClientSetSkillpos(3, 1201);
    player.RiseMoney(-5);
    EXPECT_EQ(player.GetVitDaily(), 7);
    EXPECT_TRUE(player.BuyHuntTask());
    player.Relive();
    // The quote and bracket must arrive as plain text, which shows that strings are passed as
    // arguments and not pasted into script code.
    player.CompundGem("a\")", "b", 1, 2, 3);
    EXPECT_EQ(player.SelGoods("s_sellgoods", "u1", 2), 7);
    for (const int floor : {0, 1, 2, 5, 6, 11})
        EXPECT_EQ(player.StartTower(floor), floor % 5 == 1);
    EXPECT_EQ(
        player.GetScript()->call<std::string>("taken"),
        "setskillpos 1201 3 0;addmoney '-5';takevit '';buyhunttask nil;relive 300 0 0;"
        "compundgem 'a\")' 'b' 1 2 3;sellgoods 'u1' 2;starttower 1 0 0;starttower 6 0 0;starttower 11 0 0;");
}

TEST_F(PlayerRequestsTest, MailsAndTitlesTravelInAnEnvelope)
{
    const auto enveloped = [](const Bytes& record) {
        // The envelope has its own header, a 0 and the length of the record, which then follows
        // unchanged.
        Bytes bytes = header(50).add(0, static_cast<int>(record.data.size()));
        return padded(bytes, record.chars(), record.data.size()).data;
    };
    const auto mail = [](std::string_view receiver) {
        // Fixed widths for title, text and receiver: with the header that makes 17 + 64 + 256 + 32
        // = 369 bytes before the attachments.
        Bytes bytes = header(39);
        return padded(padded(padded(bytes, "Hi", 64), "text", 256), receiver, 32);
    };

    // The name of 40 characters is cut to the field's 32, leaving no zero at its end.
    player.SendMail(std::string(40, 'x').c_str(), "Hi", "text");
    EXPECT_EQ(taken(), enveloped(mail(std::string(32, 'x')).add(uint8_t{0}, 0)));

    // The first has no uuid and the second no value; the JSON leaves out the empty member of each.
    const accessinfo attachments[] = {{1, 20, ""}, {3, 0, "u1"}};
    const std::string json =
        "[\n    {\n        \"ntype\": 1,\n        \"value\": 20\n    },\n"
        "    {\n        \"ntype\": 3,\n        \"gooduuid\": \"u1\"\n    }\n]";
    player.SendMail("Ann", "Hi", "text", attachments);
    // The length counts the zero that ends the JSON, hence the 1 added to both length and width.
    EXPECT_EQ(taken(), enveloped(padded(mail("Ann").add(uint8_t{2}, static_cast<int>(json.size() + 1)), json,
                                        json.size() + 1)));

    player.TakeDownTitle("hero");
    Bytes title = header(143);
    EXPECT_EQ(taken(), enveloped(padded(title, "hero", 128).add(2, 0)));

    player.SendMail(nullptr, "Hi", "text");
    // With the 25 bytes that an envelope puts in front, this record would take 60001 bytes, and it
    // is not sent.
    player.SendCmdToMe(std::vector<uint8_t>(59976));
    EXPECT_TRUE(taken().empty());
}

TEST_F(PlayerRequestsTest, TheResultOfAFightDependsOnItsKind)
{
    const auto result = [&](FIGHTSCENESTATE kind, int won) {
        GetRoleState().m_eFightSceneState = kind;
        player.OnFight(won, 77, 12, 5, "Bob");
        return taken();
    };
    // An online fight sends nothing at its end. The other kinds send a record of their own, a star
    // fight when it is lost.
    EXPECT_TRUE(result(FIGHTSCENESTATE_ONLINE, 1).empty());
    EXPECT_EQ(result(FIGHTSCENESTATE_STAR, 0), header(115).add(77, 1).data)
        << "whether the star is still there";
    EXPECT_TRUE(result(FIGHTSCENESTATE_STAR, 1).empty()) << "he has given up";
    EXPECT_EQ(result(FIGHTSCENESTATE_OUTLINE, 1), header(57).add(77, 12, 1).data);
    EXPECT_TRUE(player.m_arena.isResultSent);
    // Records under 247 begin their body with a second number that tells them apart, here 293. The
    // opponent's name has a fixed 32 bytes.
    EXPECT_EQ(result(FIGHTSCENESTATE_LADDER, 1),
              padded(padded(header(247).add(293, 77, 12, 1), "", 85), "Bob", 32).add(0).data);
}

TEST_F(PlayerRequestsTest, OtherRecordsHaveTheirBytes)
{
    player.ReQuestGetBuffer(9, 4);
    EXPECT_EQ(taken(), header(246).add(9, 1, 4).data);
    player.SendMsgRequireMyLadderRecord();
    EXPECT_EQ(taken(), header(247).add(295, 0, 0).data);
    player.SendMsgRequireMyLadderRank();
    EXPECT_EQ(taken(), padded(header(247).add(297), "", 156).data);
    player.slaybeast_sceneover(1, 2, 3);
    // The arguments 1, 2, 3 travel in the order 3, 1, 2.
    EXPECT_EQ(taken(), header(247).add(276, 3, 1, 2).data);

    player.SetMaxHP(100), player.SetHP(80), player.SetMaxMP(100), player.SetMP(30);
    player.GetPlayerFinalProperty()->hpRecover = 6;
    player.GetPlayerFinalProperty()->mpRecover = 2;
    player.ResetServerPlayer();
    EXPECT_EQ(taken(), header(247).add(95, 0, 80, 30, 0, 0, 6, 2, 0, 0).data);

    // Nothing is sent until the scene has type 9.
    player.zzd_sceneover();
    EXPECT_TRUE(taken().empty());
    world.scene().SetSceneType(9);
    world.scene().AddLoot("silk", 3);
    world.scene().AddScriptValue("EXP_ZZD", 500);
    world.scene().AddScriptValue("ZZD_RECORD_2", 40);
    player.zzd_sceneover();
    // The script value 500 comes first and 40 third; the loot goes as its number, 3, followed by
    // its name in 32 bytes.
    EXPECT_EQ(taken(), padded(header(247).add(251, 500, 0, 40, 1, 0, 3), "silk", 32).data);
}

}  // namespace
