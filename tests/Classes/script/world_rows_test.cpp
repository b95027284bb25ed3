// The world and its fights through the functions that every script has.
#include "Classes/lua/lua_script.h"
#include "Classes/lua/script_events.h"
#include "Classes/net/records/activities.h"
#include "Classes/net/records/requests.h"
#include "Classes/session/guide/guide_waits.h"
#include "Classes/session/requests.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "ga/time/time.h"
#include "tests/Classes/world/combat/fight.h"
#include "tests/support/bytes.h"
#include "tests/support/messages.h"

namespace {

// Fight gets the tables and a CommonPage.lua whose Hear() appends its text to the global heard.
// One string thus tells a test which callbacks ran and in what order.
struct WorldRows : testing::Test, Fight {
    WorldRows()
        : Fight({{"data/skill.csv", table("ID,ATTACKTYPE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE,"
                                          "RIGHT_OFFSET\n3,0,3,1,1,9")},
                 {"data/skillset.xml", R"(<skills><skill id="3" skilltime="200"/></skills>)"},
                 {"data/vipfunction.csv", table("ID,vip_level,show_vip_lev\n4,2,0")},
                 {"interface/CommonPage.lua", "heard = '' function Hear(text) heard = heard .. text end"}})
    {
        // The wolf is a member with its initialiser below, and members are initialised before this
        // body runs, so its address can be handed to Lua here.
        script().SetVar("me", &player());
        script().SetVar("wolf", &wolf);
    }

    static CToLuaScript& script() { return *GetCommonPageScript(); }
    // What the expression gives, as a text.
    static std::string value(const std::string& expression)
    {
        // Defines the global Value() anew for each expression. tostring lets numbers, booleans and
        // nil be compared in the same way, so a missing time comes back as "nil".
        script().ExecuteString("function Value() return tostring(" + expression + ") end");
        return script().call<std::string>("Value");
    }
    // The world moves first and the waiting scripts get their turn after it, so a script resumed
    // here sees what the frame has changed.
    void frames(int count)
    {
        for (int i = 0; i < count; ++i) {
            world.frame();
            ContinueScripts();
        }
    }

    CMonster& wolf = addMonster(4);
};

TEST_F(WorldRows, AnswerScripts)
{
    player().SetCamp(kCampPlayers);
    wolf.SetCamp(kCampMonsters);
    // With far there are three monsters, but this one has no HP, and after the frame below the
    // first case counts 2.
    addMonster(9).SetHP(0);
    script().SetVar("far", &addMonster(12));
    world.frame();
    // The cases share one world and one Lua state, so their order matters: what a row does in
    // before lasts for later rows. SetPauseSound(true) makes PlaySoundEffect return 0, and the row
    // after it needs RecoverPlayMusic() to get a value above 0.
    const struct {
        const char* before;
        const char* expression;
        const char* expected;
    } cases[] = {
        {"", "GetCurSceneMonsterNum()", "2"},
        {"", "CheckCanAttack(me, wolf, 3)", "true"},
        {"", "CheckCanAttack(kmVec3(30, -2, 0), 1.57, wolf, 3)", "false"},
        {"", "CheckCanAttack(me, wolf, 0, 0, 3, 1, 1, 0)", "true"},
        {"far:SetCamp(2)", "CheckCanAttack(me, far, 3)", "false"},
        {"", "CheckCanAttackEx(me, far, 3)", "true"},
        {"", "IsCanHurt(me, nil)", "false"},
        {"AllShapeCanBeAttack(false)", "IsCanHurtEx(me, wolf)", "false"},
        {"wolf:SetDir(0) AutoDir(wolf)", "wolf:GetDir() < -1.57", "true"},
        {"", "AddEffectByCellIndex(1, 80, 5, -2, 90, 180):GetDir() > 3.14", "true"},
        {"", "GetWorldBossSkillPosByIndex(-1).x + GetWorldBossSkillPosByIndex(6).y", "0"},
        {"SetPlayerAppearCoordType(2)", "GameManager:GetInstance():GetPlayerAppearCoordType()", "2"},
        {"BlackEffect(true)", "GetBlackEffectTime() and GetBlackEffectAliveTime()", "1000"},
        {"BlackEffect(false)", "GetBlackEffectTime()", "nil"},
        {"AutoMoveCamera(9, 1) ShockCamera()", "GameManager:GetInstance():IsAutoMoveCamera()", "true"},
        {"GameManager:GetInstance():SetPauseSound(true)", "PlaySoundEffect('a.wav')", "0"},
        {"RecoverPlayMusic()", "PlaySoundEffect('a.wav') > 0", "true"},
        {"may, level = CheckVipFunction(4, 7)", "not may and level", "2"},
        {"", "CheckVipShowFunction(4, 7)", "true"},
        {"", "CheckHaveJiShi()", "false"},
        {"FinishQTESkill()", "IsQTEIsEnable() or GetQTEDestShape()", "nil"},
        {"StAAI(me)", "me:InAAI()", "true"},
        {"game = GameManager:GetInstance() SetSlayBeastNum(5, 2)", "game:GetKillTNum() .. game:GetKillENum()",
         "52"},
        {"game:setTalkState(ET_TALK_NPC)", "GetTalkState()", "2"},
    };
    for (const auto& c : cases) {
        script().ExecuteString(c.before);
        EXPECT_EQ(value(c.expression), c.expected) << c.expression;
    }
}

TEST_F(WorldRows, SendTheRequestsOfFights)
{
    // Both functions leave a trace on the player when they are called: HP becomes 7, or MP becomes
    // the length of the uuid.
    world.write("player.lua",
                "function s_requestenterworldboss() this:SetHP(7) end "
                "function s_takeupequip(uuid) this:SetMP(#uuid) end");
    player().StartScript("player.lua");
    player().SetMaxMP(100);
    const auto body = [](auto... fields) { return Bytes().add(fields...).data; };
    const std::array<uint8_t, 12> answer{};
    // byParam is compared with the byte at index 1 and body with all that follows the first 17
    // bytes. The text 'ab' is expected as 64 bytes, with zeros after the b.
    const struct {
        const char* call;
        uint8_t byParam;
        TestWorld::Record body;
    } cases[] = {
        {"RequestEnterHuntScene()", 247, body(35, answer)},
        {"RequestGuaJi(wolf:GetID())", 247, body(277, 1, answer)},
        {"Enter5V1PVPScene()", 206, body(0)},
        {"HireNow(5)", 97, body(5, 0, 0)},
        {"PlayInheritSuccEffect(true, 'ab')", 17, body(std::array<char, 64>{'a', 'b'})},
    };
    for (const auto& c : cases) {
        // Drops what was sent before, so the count of one below covers this call alone.
        world.forgetSent();
        script().ExecuteString(c.call);
        ASSERT_EQ(world.sent().size(), 1u) << c.call;
        const TestWorld::Record& record = world.sent()[0];
        EXPECT_EQ(record[1], c.byParam) << c.call;
        EXPECT_EQ(TestWorld::Record(record.begin() + 17, record.end()), c.body) << c.call;
    }
    player().GetAAI().UpdateAnemy();
    EXPECT_EQ(player().GetAAI().GetTarget(), &wolf);

    world.forgetSent();
    // MP 2 is still the length of 'ab' from the table. Had the call with false reached
    // s_takeupequip, 'abc' would have made it 3.
    script().ExecuteString("PlayInheritSuccEffect(false, 'abc') RequestEnterWorldBoss()");
    EXPECT_EQ(std::pair(player().GetHP(), player().GetMP()), std::pair(7u, 2u));

    Aggre1V1VS(8);
    player().BeginMining();
    Aggre1V1VS(8);
    DisAggre1V1VS(8);
    ASSERT_EQ(world.sent<Cmd::tagPVPRequest>().size(), 2u);
    EXPECT_EQ(TestWorld::Record(world.sent()[1].begin() + 17, world.sent()[1].end()),
              body(51, 2, 8, TestWorld::kPlayerId));
}

TEST_F(WorldRows, AnActivityIsOnWhileTheServerListsIt)
{
    Cmd::tagGameActivitySign list{};
    list.count = 2;
    hear(RecordWriter(list).add(7).add(200010));
    EXPECT_EQ(value("IsActivityEnabled(7) and IsActivityEnabled(200010) and not IsActivityEnabled(8)"),
              "true");

    // With length 0 the record carries no data, and the game sends one record of the same type in
    // return. Once data follows and length gives its size, the activity is off although the list
    // named it.
    Cmd::tagUpdateGameActivity update{};
    update.id = 200010;
    hear(RecordWriter(update));
    EXPECT_EQ(world.sent<Cmd::tagUpdateGameActivity>().size(), 1u);
    Cmd::tagUpdateGameActivity::acData data{};
    data.minLevel = 1;
    update.length = sizeof data;
    hear(RecordWriter(update).add(data));
    EXPECT_EQ(value("IsActivityEnabled(200010)"), "false");

    // count still says 2, but no ids follow the record this time, and activity 7 is no longer on.
    hear(RecordWriter(list));
    EXPECT_EQ(value("IsActivityEnabled(7)"), "false");
}

TEST_F(WorldRows, ScriptsWaitForTheEndOfASkill)
{
    world.write("waits.lua", "waitskilfinish(1, 1) this:SetHP(5) slowanimuntilskillend() this:SetHP(6)");
    ASSERT_TRUE(player().UseSkill(3));
    wolf.StartScript("waits.lua");
    script().ExecuteString(
        "g_waitskillfinish(1, 1, 'Hear', 'a') g_slowanimuntilskillend('Hear', 'b')"
        "g_waitskillfinish(99, 1, 'Hear', 'c') TimeRadioEffect(0.5, 9000)");
    // No wait may end within ten frames, and after twenty those on the player's skill have ended.
    // HP 6 shows that the wolf's script got past both of its waits; the c registered for 99 is not
    // heard.
    frames(10);
    EXPECT_EQ(std::pair(value("heard"), wolf.GetHP()), std::pair(std::string(), kHP));
    frames(10);
    EXPECT_EQ(std::pair(value("heard"), wolf.GetHP()), std::pair(std::string("ab"), 6u));
    const uint32_t before = ga::time::GetCurTime();
    world.frame(100);
    EXPECT_EQ(ga::time::GetCurTime() - before, 100u);
}

TEST_F(WorldRows, ScriptsWaitForTheButtonOverAMonster)
{
    const auto press = [&] { OnPressFreeUseBtn(wolf.GetID()); };
    // Each row ends the wait in its own way, and answer is what waitfreebtn() then returns. The
    // disconnect has to stay last, because the loop resets position, HP and direction but not the
    // connection.
    const struct {
        std::function<void()> event;
        int answer;
        bool keepsButton;
    } cases[] = {{press, 1, true},
                 {[&] { player().SetPosX(7.1f); }, 0, false},
                 {[&] { wolf.SetHP(0); }, -1, true},
                 {[&] { world.disconnect(); }, 1, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        player().SetPosX(2);
        wolf.SetHP(kHP);
        // The answers are -1, 0 and 1, so a direction of 9 means that the script is still waiting.
        wolf.SetDir(9);
        const std::string file = std::to_string(&c - cases) + ".lua";  // the same one would not run again
        world.write(file, "this:SetDir(waitfreebtn(this:GetID()))");
        wolf.StartScript(file.c_str());
        // The callback for the wolf must run after each of the four events, the one for 99 after
        // none of them.
        script().ExecuteString(
            "heard = '' g_ontouchfreeusebtn(wolf:GetID(), 'Hear', 'a')"
            "g_ontouchfreeusebtn(99, 'Hear', 'b')");
        frames(2);
        EXPECT_TRUE(wolf.checkFreeBtnShow() && value("heard").empty() && wolf.GetDir() == 9);
        c.event();
        frames(1);
        EXPECT_EQ(value("heard"), "a");
        EXPECT_EQ(wolf.GetDir(), c.answer);
        EXPECT_EQ(wolf.checkFreeBtnShow(), c.keepsButton);
    }
}

}  // namespace
