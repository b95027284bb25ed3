// A role as the server sends it, and the attributes that come of it.
#include <google/protobuf/text_format.h>

#include "Classes/net/playerinfo.pb.h"
#include "Classes/world/player/offline_player.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/world_ui.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::Key;
using testing::Pair;

namespace {

// Small tables whose numbers can be followed into the sums expected below. Some row keys are put
// together from the role: wing 1 at level 5 reads row 10005, wing 2 at level 4 reads 20004, and
// the horcrux at level 2 reads 1002. Other rows are there to be passed over, such as the
// enhancement set of 8 with its attack of 900.
const std::vector<TestWorld::File> kFiles = {
    {TestWorld::kTexts, "1,recruit\n2,veteran\n7,pathfinder\n100181,camp %d of class %d\n"},
    {"public_lua/publicfunction.lua",
     "function GetWingMaxNum() return 2 end function GetWingAdvanceMaxNum() return 1 end"},
    {"data/createnewroleinfo.csv", table("ID,INDEX,OCC,MODELID,OCCNAMELIST\n1,1,2,1020,1#2")},
    {"data/occsound.csv", table("ID,BeAttackSound,DeadSound\n2,ouch.wav#oh.wav,fall.wav")},
    {"data/playerattribute.csv", table("ID,ATTACK,DEFENSE,HP,MP,OCCHP,OCCMP,OCCATTACK,OCCDEFENSE,HPRECOVER,"
                                       "MPRECOVER,BAOJI,SHANBI,BaseValue,"
                                       "HARDSTRAIGHTVALU\n"
                                       "10,100,50,1000,200,100,20,10,5,4,3,500,400,2000,2\n"
                                       "100,9999,1,1,1,0,0,0,0,0,0,0,0,0,0")},
    {"data/viplist.csv", table("ID,vipvalue,controlRatio\n0,0,2\n1,100,2\n2,300,2")},
    {"data/angercontinuoustime.csv", table("ID,28_CONTINUOUSTIME\n3,9000")},
    {"data/task.csv", table("ID,TTYPE,ISDELETE\n900,4,0\n901,2,1\n902,2,0")},
    {"data/title.csv", table("ID,origtitle,titletype,shownameid,property\n"
                             "hero,hero,2,7,EGP_EXTRA_ATTACK:40@EGP_EXTRA_BOSSHURT:100@EGP_EXTRA_HP:-5\n"
                             "fool,fool,1,7,EGP_EXTRA_ATTACK:1000")},
    {"data/goods.csv",
     table("ID,index,HARDSTRAIGHTVALU,randomproperty\n"
           "sword,1,3,\nplate,2,0,\nruby,901,0,EGP_GEM_LEVEL:0:0:1\nember,903,0,\nflame,904,0,")},
    {"data/inlayequipinfo.csv", table("ID,gongji,hp,light,fire,pofang,buffid,jilvvalue,probability\n"
                                      "ruby,12,0,5,0,20,77,300,0\n"
                                      "ember,0,30,0,7,0,78,2000,11\n"
                                      "flame,0,0,0,8,0,79,5000,12")},
    {"data/upgradexpand.csv", table("ID,propery,basepropery\n5,2500,1")},
    {"data/upstarexpand.csv", table("ID,propery,basepropery\n1,1000,2")},
    {"data/extraupgrade.csv", table("ID,upgradelevel,attack,attack_per\n3,3,1,100\n5,5,38,110\n8,8,900,100")},
    {"data/extraupstar.csv", table("ID,upstar,hp_per,deffence\n1,1,105,7")},
    {"data/extraxiangqian.csv", table("ID,prolevel,baoshilev,baoshinum,mp\n1,1,1,2,30")},
    {"data/extralev.csv", table("ID,prolevel,color,equiplevel,baoji\n1,1,2,10,50")},
    {"data/extraquality.csv", table("ID,prolevel,color,quality,dixiao,dixiao_per\n1,1,2,3,1000,150")},
    {"data/sprite.csv", table("ID,TYPE,STYLE,MAINAT,AT\n7,7,1,AT,80\n8,8,2,AT,80")},
    {"data/spriteup.csv", table("ID,COPRO,FIPRO,FREEPRO\n1,10000,5000,10000")},
    {"data/spriteconfig.csv", table("ID,CORA\n1,100")},
    {"data/horcrux.csv", table("ID,HP,HP1,AK,AK1,DC,DC1\n1002,70,1,500,2,9,1")},
    {"data/newwinglevel.csv", table("ID,HP,HP_AD,AS,MI,MI_AD\n10005,100,50,250,0,0\n20004,0,0,0,25,999")},
    {"data/wingaddtion.csv", table("ID,WINGID_1,WINGID_2,AK\n1,10005,20004,10")},
};

struct Piece {
    std::string name;
    std::string uuid;
    std::map<int, int> properties;
};

// Six plates and a sword: all enhanced to 5, with one star, and of one colour, level and quality.
std::vector<Piece> equipment()
{
    // Some pids work in pairs: 281 names the kind of an extra attribute and 291 gives its amount,
    // and 282 goes with 292 in the same way. So the sword's 262 and 15 add 15 attack. Pids 231 and
    // 232 hold its gems by their number in the goods table, and 230 holds the special gem.
    std::vector<Piece> pieces = {
        {"plate", "p0", {{301, 10}, {281, 270}, {291, 6000}, {230, 903}}},
        {"plate", "p1", {{301, 10}, {281, 270}, {291, 6000}}},
        {"plate", "p2", {{301, 10}}},
        {"plate", "p3", {{301, 10}}},
        {"plate", "p4", {{301, 10}}},
        {"plate", "p5", {{301, 10}}},
        {"sword",
         "s",
         {{300, 200},
          {305, 50},
          {320, 300},
          {281, 262},
          {291, 15},
          {282, 273},
          {292, 1000},
          {231, 901},
          {232, 901},
          {230, 904}}},
    };
    // insert leaves a pid that a piece already lists as it is, so one piece can be made to differ
    // in the list above. The values 2, 10 and 3 are the colour, level and quality that extralev
    // and extraquality ask for.
    for (Piece& piece : pieces)
        piece.properties.insert({{3, 5}, {251, 1}, {201, 2}, {202, 10}, {225, 3}});
    return pieces;
}

// Some entries are unusable on purpose: null and 7 among the equipment, an empty title and a
// fraction as a variable. They must end up as the blank or whole values that roleAsMessage states
// directly.
std::string roleAsJson()
{
    Json role = Json::parse(R"({
        "ismining": 1, "mineposx": 2.5,
        "rolebase": {"rname": "Ada", "roleid": 77, "accid": 4000000000, "datainit": 1, "occ": 2, "occlevel": 1,
                     "gm": 1, "money": 11, "gold": 12, "salary": 13, "hissalary": 14, "critters": 15,
                     "essence": 16, "vipexp": 150, "achievement": 17, "level": 10, "exp64": 1800},
        "skills": {"shift": 4, "skillarray": [{"id": 28, "level": 3}], "skillpos": [{"skillid": 28, "pos": 1}]},
        "bags": {"equip": ["p0", "p1", "p2", "p3", "p4", "p5", null, 7, "s"]},
        "titles": {"achpoint": 30,
                   "acharray": [{"achid": 5, "state": 2, "time": 6, "nreward": 1,
                                 "step": [{"index": 1, "curstep": 2, "breach": 1}]}],
                   "titlearray": [{"title": "hero", "time": 9, "state": 1}, {"title": "fool", "state": 0}, {}]},
        "union": {"unionid": 3, "logo": 4, "position": 5, "nclass": 1, "ndegree": 2, "unionname": "lanterns"},
        "svars": {"vars": [{"varsname": "PLAYER_POWER", "varvalue": 3000.9},
                           {"varsname": "UNION_CONTRIBUTE_VAL", "varvalue": 8}]},
        "sprite": {"sprite_num": 3, "sprite_0": {"type": 7, "state": 1, "colour": 1}, "sprite_1": {"type": 99},
                   "sprite_2": {"type": 8, "colour": 1}},
        "horcrux": {"steps": 0, "level": 2, "curexp": 5, "allexp": 6, "curwing": 1, "wingnum": 1, "wing0": 4},
        "wing": {"wingdatanum": 2, "curWingID": 1, "0wingdata": {"id": 1, "level": 5},
                 "1wingdata": {"id": 2, "level": 4}}})");
    Json items = Json::array();
    for (const Piece& piece : equipment()) {
        const Json item = itemJson(piece.name, piece.uuid, {});
        for (const auto& [id, value] : piece.properties)
            item["propertyarray"].append(Json::object({{"pid", id}, {"pvalue", value}}));
        items.append(Json::object({{"uid", piece.uuid}, {"item", item}}));
    }
    return role.set("items", items).dump();
}

protomsg::Playerinfo roleAsMessage()
{
    protomsg::Playerinfo role;
    // The account 4000000000 is written here as a signed number of 32 bits, 4000000000 -
    // 4294967296 = -294967296, and must read back as the same account. A fatal assertion cannot
    // stand in a function that returns a value, so a text that fails to parse is reported and the
    // test goes on.
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(R"(
        mineinfo { ismining: true mineposx: 2.5 }
        rolebase { rname: "Ada" roleid: 77 accid: -294967296 datainit: 1 occ: 2 occlevel: 1 gm: 1 money: 11
                   gold: 12 salary: 13 hissalary: 14 critters: 15 essence: 16 vipexp: 150 achievement: 17
                   level: 10 exp64: 1800 }
        skillsys { shift: 4 skills { id: 28 level: 3 } skillposes { pos: 1 skillid: 28 } }
        equipsys { equips: ["p0", "p1", "p2", "p3", "p4", "p5", "", "", "s"] }
        titlesys { achpoint: 30
                   achievement { achid: 5 state: 2 time: 6 nreward: 1 steps { index: 1 curstep: 2 breach: 1 } }
                   titles { title: "hero" time: 9 state: 1 } titles { title: "fool" } }
        union { unionid: 3 logo: 4 position: 5 nclass: 1 ndegree: 2 unionname: "lanterns" }
        svarsys { svars { varsname: "PLAYER_POWER" varsvalue: 3000 }
                  svars { varsname: "UNION_CONTRIBUTE_VAL" varsvalue: 8 } }
        spritesys { sprites { type: 7 state: 1 color: 1 } sprites { type: 99 } sprites { type: 8 color: 1 } }
        horcrux { steps: 0 level: 2 curexp: 5 allexp: 6 curwing: 1 wingnum: 1 wingids: 4 }
        wingSys { curWingID: 1 wings { id: 1 level: 5 } wings { id: 2 level: 4 } })",
                                                              &role));
    for (const Piece& piece : equipment()) {
        protomsg::Item& item = *role.mutable_itemsys()->add_items();
        item.set_uid(piece.uuid);
        item.mutable_good()->set_oriname(piece.name);
        item.mutable_good()->set_uuid(piece.uuid);
        for (const auto& [id, value] : piece.properties) {
            protomsg::Property& property = *item.mutable_good()->add_properties();
            property.set_pid(id);
            property.set_pvalue(value);
        }
    }
    return role;
}

// The members must not be empty, because the comma before them is already written. The rolebase
// carries the name and the two IDs without which json_decode refuses a role, and a level that has
// a row in the attribute table.
std::string roleWith(const std::string& members)
{
    return R"({"rolebase": {"rname": "Bo", "roleid": 5, "accid": 6, "level": 10}, )" + members + "}";
}

class PlayerRole : public testing::Test {
protected:
    TestWorld world{kFiles};
};

TEST_F(PlayerRole, IsTheSameAsJsonAndAsAMessage)
{
    CPlayer fromJson, fromMessage;
    ASSERT_TRUE(fromJson.json_decode(roleAsJson()));
    fromMessage.proto_decode(roleAsMessage());

    for (CPlayer* player : {&fromJson, &fromMessage}) {
        SCOPED_TRACE(player == &fromJson ? "JSON" : "message");
        EXPECT_STREQ(player->GetName(), "Ada");
        EXPECT_EQ(player->GetID(), 77u);
        EXPECT_EQ(player->m_szAccountID, "4000000000");
        // The VIP level is worked out, not sent: 150 vipexp lies between the 100 and 300 of
        // viplist, which makes 1. The career name below is text 2, the entry at occlevel 1 of the
        // list 1#2, counted from 0.
        EXPECT_EQ(*player->GetPlayerProperty(),
                  (tagPlayerProperty{2, 1, 11, 12, 13, 14, 15, 16, 17, 1800, 150, 1, 1, /*VIP*/ 1}));
        EXPECT_EQ(player->GetModelID(), 1020u);
        EXPECT_EQ(player->GetOccName(), "veteran");
        EXPECT_TRUE(player->GetIsMining());
        EXPECT_EQ(player->Traits().miningX, 2.5f);
        EXPECT_THAT(player->Traits().hurtSounds, ElementsAre("ouch.wav", "oh.wav"));
        EXPECT_EQ(player->m_skills.shift, 4);
        EXPECT_EQ(player->GetSkillID(1), 28);
        EXPECT_EQ(player->GetNPTime(), 9000u);
        // Unusable entries keep their place as empty texts, so the sword stays at place 8. The
        // last place was not sent and is empty too.
        EXPECT_THAT(player->m_bag.equipUuid,
                    ElementsAre("p0", "p1", "p2", "p3", "p4", "p5", "", "", "s", ""));
        // The title fool is owned, but its state is 0, so it is not shown and its 1000 attack must
        // stay out of the sums. The empty title is dropped.
        EXPECT_THAT(player->m_titles.owned, ElementsAre(Key("fool"), Key("hero")));
        EXPECT_THAT(player->m_titles.shown, ElementsAre(Key("hero")));
        EXPECT_EQ(int{player->GetTitle("hero")->type}, 2);
        EXPECT_THAT(*player->GetAchMap(),
                    ElementsAre(Pair(5, stAchieveInfo{5, 2, {{1, {1, 2, true}}}, 1, 6})));
        EXPECT_EQ(player->GetAchpoint(), 30);
        EXPECT_EQ(player->GetUnionName(), "camp 2 of class 1");
        EXPECT_EQ(player->GetUnionContribute(), 8);
        EXPECT_EQ(player->GetFightPowerValue(), 3000u);
        EXPECT_EQ(player->GetSpriteNum(), 2) << "no table knows kind 99";
        EXPECT_EQ(*player->GetWingInfo(), (tagPlayerWing{0, 2, 5, 1, 1, {4}}));
        EXPECT_EQ(*player->GetAllWingInfo(), (tagAllWingInfo{1, 2, {{1, {1, 5}}, {2, {2, 4}}}}));
    }
    EXPECT_EQ(*fromJson.GetPlayerFinalProperty(), *fromMessage.GetPlayerFinalProperty());
}

TEST_F(PlayerRole, AddsUpItsAttributesAlikeEachTime)
{
    CPlayer player;
    ASSERT_TRUE(player.json_decode(roleAsJson()));

    // The first round sees what decoding worked out and the second a fresh calculation. Sums that
    // grew from their former values instead of starting over would fail in the second.
    for (int run = 0; run < 2; ++run, player.UpdatePlayerFinalProperty()) {
        // The sword's gains come from its own 200: enhancement 5 gives a quarter plus 1, so 51,
        // and one star a tenth plus 2, so 22; two rubies give 12 each. Together with level,
        // career, title and the extra 15 this makes 462. The set then raises what is there, (462 +
        // 38) * 1.1 = 550. Spirit and wings are added after it and are not raised, which gives 550
        // + 40 + 10 = 600.
        const tagPlayerFinalProperty& sum = *player.GetPlayerFinalProperty();
        // Level 100, career 10, title 40; the sword 200 + 15, enhanced 51, its star 22, its gems 24; the set
        // 38 and a tenth of all that; the spirit 40, the wings' advance 10.
        EXPECT_EQ(sum.attack, 600u);
        EXPECT_EQ(sum.defense, 50u + 5 + 6 * (10 + 3) + 7);
        // The 30 come from the ember, the 70 from the horcrux, and 100 and 50 from wing 1, the
        // current one. The title's -5 takes nothing away.
        EXPECT_EQ(sum.hp, 1000u + 100 + 30 + 70 + 100 + 50) << "a set's percent needs a flat value beside it";
        EXPECT_EQ(sum.mp, 200u + 20 + 30);
        EXPECT_EQ(sum.baoJi, 500u + 50 + 50);
        // Wing 2 is not the current one, so its MI of 25 counts but its MI_AD of 999 does not.
        EXPECT_EQ(sum.sanBi, 400u + 25);
        EXPECT_EQ(sum.kangBao, 9u);
        EXPECT_EQ(sum.lightHurt, 10u);
        EXPECT_EQ(sum.fireHurt, 0u);
        // Two plates bring 6000 ten-thousandths each, and their sum of 1.2 is held at 1.
        EXPECT_FLOAT_EQ(sum.rebound, 1);
        EXPECT_FLOAT_EQ(sum.penetrate, 0.14f);
        EXPECT_FLOAT_EQ(sum.refugeHurt, 0.15f);
        // The title's 100 and the 250 of wing 1 are ten-thousandths: 0.01 + 0.025.
        EXPECT_FLOAT_EQ(sum.bossHurt, 0.035f);
        EXPECT_THAT(sum.gemBuffID, ElementsAre(77, 77, 0, 0, 0, 0, 0, 0, 0));
        // Place 8 belongs to the special gems. Ember and flame act with a chance of 0.2 and 0.5,
        // and the chance that at least one does is 1 - 0.8 * 0.5 = 0.6.
        EXPECT_FLOAT_EQ(sum.gemBuffRate[8], 0.6f);
        // The fire damage of special gems is kept apart, 7 + 8 = 15, which is why fireHurt above
        // stays 0. The ember's HP, in contrast, went into the common sum.
        EXPECT_EQ(player.m_specialGemHurt.fireHurt, 15u);
        ASSERT_EQ(player.m_gemEffects.size(), 2u);
        EXPECT_EQ(player.m_gemEffects[1].probability, 12u);
        EXPECT_EQ(player.m_gemEffects[1].gemBuffID[8], 79u);

        EXPECT_EQ(player.GetBaseAttack(), 600u);
        EXPECT_EQ(player.GetHP(), 1350u);
        EXPECT_EQ(player.GetMP(), 250u);
        EXPECT_EQ(player.GetRace(), 4);
        EXPECT_EQ(player.GetHardStraight(), 5);
        EXPECT_FLOAT_EQ(player.GetReboundRate(), 12);
        // The BaseValue of the level, 2000, is the divisor: 600 / 2000 = 0.3, and the chance to
        // hit is 1 - 425 / 2000 = 0.7875.
        EXPECT_FLOAT_EQ(player.GetBaojiRate(), 0.3f);
        EXPECT_FLOAT_EQ(player.GetShanBiRate(), 0.2f);
        EXPECT_FLOAT_EQ(player.GetMingZhongRate(), 0.7875f);
    }

    // The new piece has the same enhancement and star as the others, but with it worn the set's 38
    // and its tenth are lost. It brings no attack of its own, so 462 remains before spirit and
    // wings.
    wear(player, 9, {{3, 5}, {251, 1}});
    player.UpdatePlayerFinalProperty();
    EXPECT_EQ(player.GetFinalAttack(), 462u + 40 + 10) << "eight pieces are no set";

    // Level 0 has no row and ends up with that of level 100, whose attack is 9999 and whose
    // BaseValue is 0.
    player.SetRoleLevel(0);
    player.UpdatePlayerFinalProperty();
    EXPECT_GT(player.GetFinalAttack(), 9999u);
    EXPECT_EQ(player.GetMingZhongRate(), 1) << "that level has no divisor";
}

TEST_F(PlayerRole, OfTheMainPlayerTakesTheServersAdvancesAndShowsItsChanges)
{
    struct Ui : WorldUi {
        void OnAttributeChanged(int attribute, int difference) override
        {
            changes.emplace_back(attribute, difference);
        }
        std::vector<std::pair<int, int>> changes;
    } ui;
    CPlayer& main = world.player();
    main.json_decode(roleAsJson());
    // This is 10 less than another player gets from the same role. For the main player the wings'
    // advance waits for the list of advances and is not worked out from the wings he has.
    EXPECT_EQ(main.GetFinalAttack(), 590u);

    WorldUi* const before = SetWorldUi(&ui);
    main.GetAllWingAdvance()->wingAdvance = {{1, 1}};
    // There is no row 1003 in the horcrux table, so the 70 HP of row 1002 fall away, while the
    // advance set above adds its 10 attack. The listener was installed after decoding and hears of
    // these two changes alone.
    main.GetWingInfo()->curLevel = 3;
    main.UpdatePlayerFinalProperty();
    SetWorldUi(before);
    EXPECT_THAT(ui.changes, ElementsAre(Pair(1, 10), Pair(3, -70)));
}

TEST_F(PlayerRole, OfAFarStrongerCopyFollowsTheMainPlayers)
{
    world.player().json_decode(roleWith(R"("team": 0)"));
    COfflinePlayer copy;
    copy.json_decode(roleAsJson());
    // Set after decoding, so it takes effect with the updates in the loop below.
    copy.m_copy.isOfflineCopy = true;
    EXPECT_TRUE(copy.IsHiredShape() && copy.GetHandleCanBeAttack() && copy.Traits().countsForDuel);

    // The copy has a power of 3000. Beside a main player of 1000 it is three times as strong, and
    // its attack becomes three times his 100 instead of its own 600. At 1500 the ratio is 2, which
    // is not yet too much, and it keeps its 600.
    for (const auto& [mainPower, attack] : {std::pair{1000, 3 * 100u}, {1500, 600u}}) {
        world.player().SaveVarInt("PLAYER_POWER", mainPower);
        copy.UpdatePlayerFinalProperty();
        EXPECT_EQ(copy.GetFinalAttack(), attack);
    }
}

TEST_F(PlayerRole, HasPartsThatOnlyJsonCarries)
{
    CPlayer player;
    ASSERT_TRUE(player.json_decode(roleWith(R"(
        "bags": {"bags": ["", "b"]}, "team": 9, "arenarank": {"rank": 4, "fightlev": 2},
        "tasks": {"maintask": {"taskid": 1000, "taskstate": 2, "taskprocess": 3},
                  "circletask": [{"taskid": 901}, {"taskid": 902}, {"taskid": 903}],
                  "hunttask": [{"taskid": 900}, {"taskid": 900, "star": 5}], "sevendaytask": [{"taskid": 1}],
                  "dailytask": [{"taskid": 900}], "chargebox": {"boxid": 1, "opencost": 2, "nduetime": 3}},
        "friends": [{"blackname": "Eve"}, {"roleid": 8, "name": "Cy", "bonline": true}],
        "svars": {"vars": [{"varsname": "motto", "varvalue": "onward"}]},
        "maps": [{"mapid": 3, "sceneid": 2, "score": 80}], "spirit": {"type": 7})")));
    EXPECT_EQ(player.GetGoodsPosInBags("b"), 1);
    EXPECT_EQ(player.m_nTeamID, 9);
    EXPECT_EQ(player.GetFightLevel(), 2);
    EXPECT_EQ(player.GetCurMainTaskId(), 1000);
    // Circle tasks are checked against the task table: 901 is marked as deleted there and 903 is
    // unknown, so 902 alone remains. Hunt tasks are numbered by their place, because 900 occurs
    // twice. The main and the seven-day task are kept although the table has no row for them.
    EXPECT_THAT(player.m_tasks.circle, ElementsAre(Key(902)));
    EXPECT_THAT(player.m_tasks.hunt, ElementsAre(Key(0), Key(1)));
    EXPECT_THAT(player.m_tasks.sevenDay, ElementsAre(Key(1)));
    EXPECT_EQ(player.GetChargeBoxInfo()->openCost, 2);
    EXPECT_TRUE(player.IsPlayerBlocked("Eve"));
    EXPECT_EQ(player.GetFrinedId("Cy"), 8);
    EXPECT_TRUE(player.GetFriend(8)->online && player.GetFriend(8)->occ == 1);
    EXPECT_STREQ(player.GetVar("motto"), "onward");
    // The lower score does not replace the 80 already there.
    player.SaveMapScore(3, 2, 50);
    EXPECT_EQ(player.GetMapScrore(3, 2), 80);
    EXPECT_EQ(player.GetSprit()->GetOrigid(), 7);
    player.json_decode(roleWith(R"("spirit": null)"));
    EXPECT_EQ(player.GetSprit()->GetOrigid(), 7) << "null is no spirit";
    for (const char* level : {"1", "2"})
        player.json_decode(roleWith(R"("wing": {"wingdatanum": 1, "0wingdata": {"id": 3, "level": )" +
                                    std::string(level) + "}}"));
    EXPECT_EQ(player.GetAllWingInfo()->wingMap.at(3).level, 2);

    player.GetAllWingAdvance()->wingAdvance = {{1, 1}};
    // Reset clears only a part: the wings, their advances, the spirit and the circle and hunt
    // tasks go, while the bag, the daily tasks and the friends stay.
    player.Reset();
    EXPECT_TRUE(player.GetAllWingInfo()->wingMap.empty() && player.GetAllWingAdvance()->wingAdvance.empty());
    EXPECT_TRUE(!player.GetSprit() && player.m_tasks.circle.empty() && player.m_tasks.hunt.empty());
    EXPECT_TRUE(player.GetGoodsInBagsByPos(1) && !player.m_tasks.daily.empty() && player.GetFriend(8));
}

TEST_F(PlayerRole, KeepsAllBitsOfExperienceOnlyInAMessage)
{
    CPlayer player;
    protomsg::Playerinfo message = roleAsMessage();
    message.mutable_rolebase()->set_exp64(5'000'000'000);
    player.proto_decode(message);
    EXPECT_EQ(player.GetPlayerProperty()->m_qwExp, 5'000'000'000u);
    // An empty name is accepted; only a missing one is refused. Had this role been refused,
    // 5000000000 would have remained from the message, and its upper half is 1.
    player.json_decode(R"({"rolebase": {"rname": "", "roleid": 1, "accid": 1, "exp64": 5000000000}})");
    EXPECT_EQ(player.GetPlayerProperty()->m_qwExp >> 32, 0u);
}

TEST_F(PlayerRole, IsRefusedWithoutItsIdentity)
{
    // A role needs a name, a role ID and an account ID. Two of these texts lack one of the IDs but
    // carry 5 gold, so finding 0 shows that nothing was taken before the refusal. The 250 is the
    // maximum HP of a player who has decoded nothing.
    for (const char* text :
         {"", "{", "[]", "{}", R"({"rolebase": 3})", R"({"rolebase": {"roleid": 1, "accid": 1}})",
          R"({"rolebase": {"rname": "a", "accid": 1, "gold": 5}})",
          R"({"rolebase": {"rname": "a", "roleid": 1, "gold": 5}})"}) {
        CPlayer player;
        EXPECT_FALSE(player.json_decode(text)) << text;
        EXPECT_EQ(player.GetGold(), 0u);
        EXPECT_EQ(player.GetMaxHP(), 250u);
    }

    CPlayer player;
    protomsg::Playerinfo message = roleAsMessage();
    message.mutable_rolebase()->clear_accid();
    player.proto_decode(message);
    // Without the account a message is not dropped as a whole: its mine part is taken, its
    // rolebase is not.
    EXPECT_TRUE(player.GetIsMining());
    EXPECT_EQ(player.GetGold(), 0u);
}

TEST_F(PlayerRole, StandsHostileTexts)
{
    // This is far longer than a name or a union name may become, as the checks at the end show.
    // The list below likewise has many more entries than there are places for equipment.
    const std::string longText = '"' + std::string(5000, 'x') + '"';
    std::string manyPlaces = "[\"a\"";
    for (int i = 0; i < 1000; ++i)
        manyPlaces += ",\"a\"";
    manyPlaces += "]";
    // Each is tried with each value in place of "?".
    const char* const kShapes[] = {
        R"("rolebase": {"rname": ?, "roleid": ?, "accid": ?, "occ": ?, "occlevel": ?, "level": ?, "exp64": ?})",
        R"("items": ?, "skills": ?, "bags": ?, "tasks": ?, "friends": ?, "mails": ?, "titles": ?, "union": ?)",
        R"("svars": ?, "sprite": ?, "maps": ?, "team": ?, "arenarank": ?, "horcrux": ?, "wing": ?, "spirit": ?)",
        R"("bags": {"equip": ?, "bags": ?}, "ismining": ?, "mineposx": ?)",
        R"("items": [{"uid": ?, "item": ?}, {"uid": "a", "item": {"origname": ?, "uuid": ?, "propertyarray": [
            {"pid": ?, "pvalue": ?}, {"pid": 300, "pvalue": ?}, {"pid": 3, "pvalue": 5}, {"pid": 281, "pvalue": ?},
            {"pid": 231, "pvalue": ?}]}}], "bags": {"equip": ["a", "a", "gone"]})",
        R"("titles": {"titlearray": [?, {"title": ?, "state": 1}], "curtitle": {"title": ?}, "acharray": [{"step": ?}]})",
        R"("union": {"unionid": 1, "unionname": ?}, "friends": [?, {"name": ?, "roleid": ?}])",
        R"("svars": {"vars": [?, {"varsname": ?, "varvalue": ?}, {"varsname": "BAG_COUNT", "varvalue": ?},
            {"varsname": "DW_TIME_VIP_LEVEL", "varvalue": ?}, {"varsname": "TODAY_BUY", "varvalue": ?}]})",
        R"("sprite": {"sprite_num": ?, "sprite_0": {"type": 7, "state": 1, "star": ?, "level": ?, "colour": ?}})",
        R"("horcrux": {"steps": ?, "level": ?, "curexp": ?, "allexp": 0, "wingnum": ?})",
        R"("wing": {"wingdatanum": ?, "0wingdata": {"id": ?, "level": ?}}, "maps": [{"mapid": ?, "sceneid": ?}])",
    };
    for (const std::string value :
         {"null", "true", "-1", "2147483647", "-2147483648", "1e300", "-1e300", "\"%s%n\"", "{}",
          "[null, [], {}]", longText.c_str(), manyPlaces.c_str()}) {
        for (const std::string_view shape : kShapes) {
            std::string members;
            for (const char letter : shape)
                members += letter == '?' ? value : std::string(1, letter);
            // A new player for each text keeps leftovers of one from hiding a failure in the next.
            // Decoding must succeed, because roleWith supplies a valid rolebase. The calls after
            // it work on whatever was stored; their results are not compared, they only have to
            // return.
            CPlayer player;
            ASSERT_TRUE(player.json_decode(roleWith(members))) << shape;
            player.CheckLevelUP();
            player.GetFinalOccName();
            player.GetBagsEmptyPosNum();
            player.GetVitBuyCost();
            EXPECT_LT(strlen(player.GetName()), 64u);
            EXPECT_LT(player.GetUnionName().size(), 128u);
        }
    }
}

}  // namespace
