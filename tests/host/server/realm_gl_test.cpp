// The small server's world, asked over the game's link; what it answers is kept from the game's handlers.
#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/lua/lua_script.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/net/records/escort.h"
#include "Classes/net/records/hunt.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/mercenaries.h"
#include "Classes/net/records/player.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/rewards.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/salary.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/net/records/shapes.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using Bytes = std::vector<uint8_t>;
// Holds copies of the messages in the order they came, so they can be read long after their
// handler has returned. It lies outside the fixture because the handler captures nothing.
std::map<int, std::vector<Bytes>> g_heard;  // by byParam

// Records are told apart by byParam alone, whatever table they came through. A kind that hasn't
// come yet gives an empty list, so its size can be asked at any time; back() needs at least one.
template <class Record>
std::vector<Bytes>& heard()
{
    return g_heard[Record{}.byParam];
}
// The last one of its kind, and what follows its fixed part.
template <class Record>
Record last()
{
    return RecordReader(heard<Record>().back()).template as<Record>();
}
// Takes the rest of the message as text, from the end of the record's fixed part.
template <class Record>
std::string textBehind()
{
    return RecordReader(heard<Record>().back()).text(sizeof(Record));
}

// Uses the client's link without its pages: a test sends a record with ask(), lets the game run a
// little, and reads what the server sent from g_heard. Since the replaced handlers no longer pass
// these messages on, the tests look at the records and the realm, not at the game's own player.
class RealmTest : public PlayedTrack {
protected:
    void SetUp() override
    {
        // The login is played while the game's own handlers are still in place. What came during
        // it is dropped, so that counts start at nothing.
        ASSERT_TRUE(playFile("login.track"));
        g_heard.clear();
        const auto keep = [](const RecordReader& msg) {
            g_heard[msg.as<Cmd::t_NullCmd>().byParam].emplace_back(msg.bytes().begin(), msg.bytes().end());
        };
        for (const int number : {5, 6, 9, 11, 13, 15, 21, 24, 26, 36, 63})
            GetMessageTables().game[number] = {keep, "", 17};
    }

    template <class Record>
    void ask(Record record)
    {
        // Sending alone brings nothing back; the answer is heard while the track waits.
        SendMsgToServer(record);
        play("wait 200");
    }
    // Asks for something, and gives the last record of its kind that comes.
    template <class Record>
    Record answer(Record request)
    {
        // Everything heard is dropped first, so an older record can't pass for the answer. Lists
        // gathered before this call are lost as well, which is why tests that count messages use
        // ask().
        g_heard.clear();
        ask(request);
        return last<Record>();
    }
    template <class Record>
    static std::string unpacked()
    {
        // The packed bytes begin right behind the fixed part, and the record's length says how
        // many there are. If they can't be inflated, the text is empty.
        const RecordReader record(heard<Record>().back());
        return record.inflate(sizeof(Record), last<Record>().length).value_or("");
    }

    void create(const char* name, uint8_t occupation)
    {
        Cmd::tagMsgCreateRole role{};
        Cmd::setText(role.name, name);
        role.occ = occupation;
        ask(role);
    }
    static std::vector<std::string> listedNames()
    {
        std::vector<std::string> names;
        for (const Json& role : Json::parse(unpacked<Cmd::tagRoleList>()).items())
            names.emplace_back(role["name"].text());
        return names;
    }
    void enterAsVeteran() { enterAs(0); }
    // The number is a place in the realm's whole list of roles, across accounts, not a place in
    // the list that the player is shown.
    void enterAs(int role)
    {
        Cmd::tagSelectRole choice{};
        choice.roleid = realm().roles[role].id;
        ask(choice);
        play("wait 1000");  // until he has been greeted
    }
    void enterTown(int line)
    {
        Cmd::tagRequestGoToCopyRoom request{};
        request.sceneid = 1000;
        request.line = line;
        ask(request);
    }
};

TEST_F(RealmTest, KeepsThreeRolesWithNamesOfTheirOwn)
{
    // Five roles are asked for and two are made. Just the three refusals bring a
    // tagCreateRoleAnswer: one for a name, one for the occupation 5 and one for a fourth role.
    // Nothing is cleared in between, so the count at the end covers them all.
    create("阿梅", 2);
    EXPECT_THAT(listedNames(), ElementsAre("沈归舟", "阿梅"));
    create("柳如烟", 2);
    EXPECT_EQ(last<Cmd::tagCreateRoleAnswer>().result, 1);
    create("阿竹", 5);
    EXPECT_EQ(last<Cmd::tagCreateRoleAnswer>().result, 2);
    create("阿竹", 3);
    create("阿松", 3);
    EXPECT_EQ(heard<Cmd::tagCreateRoleAnswer>().size(), 3u);

    Cmd::tagDeleteRole deletion{};
    // Place 0 is the veteran, so place 1 is the first role made here.
    deletion.roleid = realm().roles[1].id;
    ask(deletion);
    EXPECT_THAT(listedNames(), ElementsAre("沈归舟", "阿竹"));
}

TEST_F(RealmTest, KeepsTheRolesOfAnAccountFromOthers)
{
    const auto logIn = [&](const char* account, const char* password) {
        // Goes back to the login first, since the account before is still logged in.
        ReturnLogin();
        ASSERT_TRUE(FastLogin(account, password, 1));
        play("wait 1000");
    };
    create("阿梅", 2);
    ReturnLogin();
    ASSERT_TRUE(RegAccount("lan", "tin-lantern"));
    play("wait 1000");
    logIn("lan", "tin-lantern");
    EXPECT_THAT(listedNames(), ElementsAre("沈归舟2"));
    // Places 0 and 1 belong to the first account and place 2 to the new one. Asking to enter or
    // delete another's role must change nothing: no player comes into the game, and both roles are
    // listed again at the end.
    for (int role = 0; role < 2; ++role) {
        enterAs(role);
        EXPECT_EQ(realm().player(), nullptr);
        Cmd::tagDeleteRole deletion{};
        deletion.roleid = realm().roles[role].id;
        ask(deletion);
    }
    enterAs(2);
    EXPECT_EQ(realm().player()->name, "沈归舟2");
    // The new account's veteran is a copy with a name of its own, but he has the same friends as
    // the first.
    EXPECT_EQ(realm().player()->friends, realm().roles[0].friends);

    logIn("mei", "paper-lantern");
    EXPECT_THAT(listedNames(), ElementsAre("沈归舟", "阿梅"));
}

TEST_F(RealmTest, KeepsForEachRoleWhatIsItsOwn)
{
    create("阿梅", 2);
    MessageTables& tables = GetMessageTables();
    // The handler set up for message 5 is used for these too, so their answers land in g_heard
    // instead of reaching the game.
    tables.game[105] = tables.game[5];
    for (const int number : {32, 101, 418})
        tables.extended[number] = tables.game[5];
    // How many he has hired and what he has earned by being hired, the first cart, what he has got for
    // salary, and what the dice shows.
    const auto find = [&] {
        // Each answer() clears what was heard before, so a value is taken out of its record before
        // the next question.
        const auto hires = answer(Cmd::tagHiredPlayerInterface());
        ask(Cmd::tagGetDartVehicles());
        const RecordReader carts(heard<Cmd::tagDartVehicleInfo>().back());
        // The list of carts follows the fixed part, and its first number is the star of the first
        // cart.
        const int star = carts.as<int32_t>(sizeof(Cmd::tagDartVehicleInfo));
        const auto exchanges = answer(Cmd::tagMsgSalaryRecords());
        const auto thrown = answer(Cmd::tagBeginSceneHunt());
        // Ends the hunt, so that the next find() can begin one again. The place he has reached
        // stays with the role.
        ask(Cmd::tagEndSceneHunt());
        return std::vector<uint32_t>{hires.count, hires.moneyIncome, static_cast<uint32_t>(star),
                                     exchanges.count, static_cast<uint32_t>(thrown.steps)};
    };
    // No hires, 2600 earned, a first cart of 2 stars, no exchanges and a throw of 3. The new role
    // must show the same numbers after the veteran has changed his.
    const std::vector<uint32_t> untouched = {0, 2600, 2, 0, 3};

    enterAsVeteran();
    EXPECT_EQ(find(), untouched);
    Cmd::tagHireListedPlayer hire;
    hire.roleId = realm().strangers[0].id;
    ask(hire);
    ask(Cmd::tagHireIncome());
    ask(Cmd::tagRefreshDartVehicles());
    Cmd::tagMsgSalaryGetCDKey exchange;
    exchange.commodity = 1;
    ask(exchange);

    enterAs(1);
    EXPECT_EQ(find(), untouched);
    enterAsVeteran();
    // One is hired, the earnings are taken, the cart has gone from 2 stars to 3, and one exchange
    // is noted. The first throw of 3 brought him onto the trap, so this one shows 0.
    EXPECT_THAT(find(), ElementsAre(1, 0, 3, 1, 0)) << "he waits in the trap on the third cell";
}

TEST_F(RealmTest, RedeemsTheCodeThatSalaryBringsOnce)
{
    MessageTables& tables = GetMessageTables();
    // Sends the answers to the exchange and to the use of a code to the same list of heard
    // messages.
    for (const int number : {117, 419})
        tables.extended[number] = tables.game[5];
    enterAsVeteran();
    Cmd::tagMsgSalaryGetCDKey exchange;
    exchange.commodity = 6;
    // The code comes in the field named phone, and the same code must stand in his newest mail.
    const std::string code(Cmd::text(answer(exchange).phone));
    const host::Role& role = *realm().player();
    EXPECT_THAT(role.mails.back().text, HasSubstr(code));

    Cmd::tagUseCode use{};
    Cmd::setText(use.code, code);
    // The same code is sent twice: the first time it is accepted, the second time it is known as
    // used.
    for (const uint32_t expected : {Cmd::tagUseCodeResult::kAccepted, Cmd::tagUseCodeResult::kUsed}) {
        ask(use);
        EXPECT_EQ(last<Cmd::tagUseCodeResult>().result, expected);
    }
    EXPECT_GT(std::ranges::count(role.items, "market_box", &host::Item::key), 0);
}

TEST_F(RealmTest, DescribesTheVeteranAlikeToHimselfAndToOthers)
{
    enterAsVeteran();
    CPlayer own, seen;
    // He gets his own description as packed JSON, others get theirs as a protobuf message. Both
    // are read by the game's own player class, so what the two loops over must agree.
    ASSERT_TRUE(own.json_decode(unpacked<Cmd::tagInitData>()));
    protomsg::Playerinfo info;
    ASSERT_TRUE(info.ParseFromString(describeToOthers(*realm().player())));
    seen.proto_decode(info);

    EXPECT_EQ(own.GetGoodsAmountInBags("red_powder"), 35);
    EXPECT_TRUE(own.CheckSkill(4) && !own.CheckSkill(16));
    EXPECT_EQ(own.GetVarInt("function_inlay"), 1);
    for (CPlayer* player : {&own, &seen}) {
        EXPECT_EQ(player->GetLevel(), 55);
        EXPECT_TRUE(player->GetWeapon());
        EXPECT_TRUE(player->GetShowTitleByName("night_walker"));
        EXPECT_EQ(player->GetSpriteNumByType(1), 1);
    }
}

TEST_F(RealmTest, ObeysTracksAndScripts)
{
    EXPECT_FALSE(server().obey("set gold 1")) << "before a role is in the game";
    enterAsVeteran();
    // Refused are, among others, a value that isn't a number, a word too many and a count of 0. An
    // order that is refused must say so by its return value.
    for (const char* order :
         {"set gold much", "set gold 1 2", "give pearls 1", "give dew 0", "give iron_sword 99"})
        EXPECT_FALSE(server().obey(order)) << order;

    play("server set gold 7\nserver give gold 5\nserver give dew 2\nserver give plum_wine 3\nwait 300");
    // Gold was set to 7 and 5 were given, so the last message must say 12.
    EXPECT_EQ(last<Cmd::tagMoneyChanged>().gold, 12u);
    EXPECT_THAT(textBehind<Cmd::tagRefreshGoodsProperty>(), testing::HasSubstr(R"({"pid":101,"pvalue":32})"));
    // Dew joins what he has and comes as a changed property, while plum_wine comes as new goods. A
    // second message then gives the wine its place, and the uuid ties the two together.
    const Json wine = Json::parse(textBehind<Cmd::tagAddGoods>());
    EXPECT_STREQ(wine["origname"].text(), "plum_wine");
    const RecordReader places(heard<Cmd::tagSetGoodsInBags>().back());
    const auto place = places.as<Cmd::tagGoodsPlace>(sizeof(Cmd::tagSetGoodsInBags));
    EXPECT_EQ(Cmd::text(place.uuid), wine["uuid"].text());

    // The raw string leaves the backslashes to Lua, which halves them before the decoder sees
    // them. Lua counts from 1, so a[3] is the object, and a[2] is -2.5e1, saved as -25. A failing
    // assert would end the script before it saves anything.
    GetPublicScript()->ExecuteString(R"(
        local json = require("public_lua/json")
        local read = json.decode(' {"a": [1, -2.5e1, {"\\u591c": "\\"\\n"}], "b": null, "c": false} ')
        assert(read.a[3]["夜"] == '"\n' and read.c == false and json.decode('[1,') == nil)
        s_savevarint(json.decode(json.encode('a"b')), read.a[2]))");
    play("wait 200");
    EXPECT_EQ(textBehind<Cmd::tagSetVar>(), R"({"varsname":"a\"b","varsvalue":-25})");
}

TEST_F(RealmTest, TakesOnlyGoodsThatHaveAnEffect)
{
    enterAsVeteran();
    enterTown(1);
    host::Role& role = *realm().player();
    // The numbers are differences, not totals: goods without an effect stay in the bag, the map is
    // taken without bringing stamina, and one dew is taken and brings 5.
    constexpr struct {
        const char* key;
        int taken, stamina;
    } kCases[] = {{"red_powder", 0, 0}, {"moonlight", 0, 0}, {"treasure_map", 1, 0}, {"dew", 1, 5}};
    for (const auto& goods : kCases) {
        SCOPED_TRACE(goods.key);
        const int count = countInBag(role, goods.key), stamina = numberOf(role, "VIT_POINT");
        Cmd::tagUseGoods request{};
        Cmd::setText(request.uuid, std::ranges::find(role.items, goods.key, &host::Item::key)->uuid);
        request.count = 1;
        ask(request);
        EXPECT_EQ(countInBag(role, goods.key), count - goods.taken);
        EXPECT_EQ(numberOf(role, "VIT_POINT"), stamina + goods.stamina);
    }
}

TEST_F(RealmTest, GivesAllStaminaThatHasComeSinceHeLeft)
{
    enterAsVeteran();
    // A restore time of 1 lies so far back that the stamina due since then would go beyond the
    // limit; from 10 it must rise to 153 and stop there.
    play("server set VIT_POINT 10\nserver set VIT_RESTORE_TIME 1\nwait 1500");
    EXPECT_EQ(numberOf(*realm().player(), "VIT_POINT"), 153) << "as much as he can have";
}

TEST_F(RealmTest, ShowsTheNeighboursOfTheLineAndLetsOneWalk)
{
    enterAsVeteran();
    enterTown(9);
    EXPECT_EQ(last<Cmd::tagRequestGoToCopyRoom>().result, 0);
    enterTown(2);
    ask(Cmd::tagPlayerLoadingFinished{});
    EXPECT_EQ(heard<Cmd::tagShapeAdd>().size(), 1u);

    enterTown(1);
    ask(Cmd::tagPlayerLoadingFinished{});
    play("wait 7000");
    EXPECT_EQ(heard<Cmd::tagShapeAdd>().size(), 4u);
    EXPECT_EQ(last<Cmd::tagShapeAdd>().sceneobjectid, last<Cmd::tagRequestGoToCopyRoom>().sceneobjectid);
    std::vector<std::tuple<float, int, int>> walk;  // where, and the keys left and right
    for (const auto& state : only<Cmd::tagSyncKeyMoveState>(heard<Cmd::tagSyncKeyMoveState>()))
        walk.emplace_back(state.x, state.keys[0], state.keys[1]);
    // He starts to the right at 4.5, stops at 9.5, turns left and stops where he began. Both
    // places are exact in binary, so the floats can be compared as they are.
    EXPECT_THAT(walk, ElementsAre(std::tuple(4.5f, 0, 1), std::tuple(9.5f, 0, 0), std::tuple(9.5f, 1, 0),
                                  std::tuple(4.5f, 0, 0)));
}

}  // namespace
