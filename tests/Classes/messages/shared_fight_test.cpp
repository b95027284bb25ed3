// The messages of a scene that several players share, as they come over the link.
#include <bit>
#include <ranges>

#include "Classes/lua/lua_script.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/shapes.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "host/server/game_link.h"
#include "tests/Classes/world/combat/fight.h"
#include "tests/support/bytes.h"

namespace {

using Record = TestWorld::Record;
using Name = std::array<char, 32>;

// A skill, a buff, players, monsters, and the server's number for the scene.
enum : uint32_t {
    // The ids of skills and buffs must agree with the tables and the script below, where they are
    // written out as plain numbers.
    kJab = 3,
    kPoison = 52,
    kRage = 64,
    kMe = 1,
    kFriend = 2,
    // The two names after it count on from here, to 502 and 503.
    kGuard = 501,
    kVictim,
    kWeakling,
    kRoom = 77
};
constexpr int kPlayer = kTypePlayer;
constexpr int kMonster = kTypeMonster;

const char kSkills[] =
    R"(ID,ATTACKTYPE,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE,BASENUM
3,0,0,5,1,1,9
4,0,0,0,0,0,0)";

// The jab can hit from 100 to 300 of its 500 milliseconds. Skill 4 has no function and no time to
// hit; it just lasts long enough to be still running when a test looks.
const char kStages[] = R"(<skills>
  <skill id="3" skilltime="500" functionname="Jab"><hurtstages><stage from="100" to="300"/></hurtstages></skill>
  <skill id="4" skilltime="9000"/>
</skills>)";

// Every client plays the skill and works out its hits; what else it does, they hear from its user's.
const char kSharedScript[] = R"(
function Jab(skill, window)
    skill:CalculateDestShapes(window)
    for i = 0, skill:GetDestCount() - 1 do
        local target = skill:GetDestShape(i)
        skill:LostHP(skill:GetSrcShape(), target, window)
        if target:GetHP() > 0 and skill:GetSrcID() == me then
            target:AddBuffer(64)
            skill:SendAddBufferArround(target, 64)
            target:BeginHardStraight(9000)
            skill:SendBeginHardStraightMsgArround(target, 9000)
            target:MoveOffset(5, -12, 0, 0, true, -1, -1)
            skill:SendMoveOffsetMsgArround(target, 5, -12, 0, 0)
        end
    end
end)";

// Builds a record of 17 header bytes, mostly zero, and then the fields without gaps. Each field
// takes the size of its C++ type, so uint8_t{1} adds one byte and a plain 1 adds four.
template <class... Fields>
Record game(uint8_t param, const Fields&... fields)
{
    return Bytes().add(uint8_t{1}, param, std::array<uint8_t, 15>{}, fields...).data;
}

// The sub-code is the first field behind the header, so those of the message itself begin at 21.
template <class... Fields>
Record extended(int subCode, const Fields&... fields)
{
    return game(247, subCode, fields...);
}

// Adds the bytes as they are, without a length or a closing zero. A record that needs a length
// must already have it.
Record operator+(Record record, std::string_view tail)
{
    record.insert(record.end(), tail.begin(), tail.end());
    return record;
}

void receive(const Record& record)
{
    GameManager::GetInstance()->msgParse(record);
}

Record playerComes(uint32_t id, float x, int isSeen = 1)
{
    protomsg::Playerinfo info;
    info.mutable_rolebase()->set_roleid(static_cast<int>(id));
    info.mutable_rolebase()->set_accid(1);
    info.mutable_rolebase()->set_occ(1);
    info.mutable_rolebase()->set_rname("Ann");
    // The body goes last and its length directly before it, so it must be serialized before the
    // record is built.
    const std::string body = info.SerializeAsString();
    return game(21, kRoom, isSeen, kPlayer, id, Name{"Ann"}, x, -2.f, std::array<char, 20>{}, 0,
                static_cast<uint32_t>(body.size())) +
           body;
}

// The room can be another than the scene's, and then the monster must not appear.
Record monsterComes(uint32_t id, float x, uint32_t hp, uint32_t row = Fight::kWolf, uint32_t room = kRoom)
{
    return extended(96, 9, room, row, id, x, -2.f, hp, hp, uint8_t{1});
}

// The id comes before the type here, unlike in most of the records below.
Record died(int type, uint32_t id, int isSlow = 0)
{
    return game(28, 0, id, type, 0, 0, Name{}, 0.f, 0.f, isSlow);
}

// Puts one client into a scene that messages fill with another player and three monsters. A test
// can call join() again to become the other client and start the same scene afresh.
struct SharedFight : testing::Test, Fight {
    SharedFight()
        : Fight({{"data/skill.csv", table(kSkills)},
                 {"data/skillset.xml", kStages},
                 {"data/skillupgrade.csv", table("ID\n1")},
                 {"data/monster.csv", table("ID,MONSTERTYPE,IS_CANHARDTRAIGHT\n7,TYPE_MONSTER_NORMAL,1\n"
                                            "600,TYPE_MONSTER_NORMAL,1")},
                 {"data/buffer.csv",
                  table("ID,TIME_LENGTH,TIME_ELAPSE,HURT_SCALE\n52,1,1,1\n64,60000,60000,0.25")},
                 {"public_lua/commonskill.lua", kSharedScript},
                 {"scene.lua",
                  "falls = 0 function Mourn() falls = falls + 1 end function Falls() return falls end"}})
    {
        join(kMe, kFriend);
    }

    // The same scene, as the client of one player or the other has it. The guard is the first one's.
    void join(uint32_t me, uint32_t other)
    {
        // The former main player goes first, so that no hit points, buffs or skills of his reach
        // the next client.
        GameManager::GetInstance()->m_pMainPlayer.reset();
        player().SetID(me);
        world.enter().SetSceneType(kReporting);
        // The arrivals below name this number, and those with another are ignored.
        world.scene().SetSceneObjectID(kRoom);
        // The script compares the user of a skill with this, so that just the user's own client
        // relays what the skill does besides its hits.
        GetCommonSkillScript()->SetVar("me", me);
        receive(playerComes(other, 2));
        for (CPlayer* fighter : world.scene().Players()) {
            arm(*fighter);
            fighter->SetCamp(kCampPlayers);
            fighter->SetDirAngle(90);
        }
        // The jab reaches the victim and the weakling, and 9 hit points are few enough for it to
        // kill the latter. The guard stands too far off.
        for (const auto& [id, x, hp] :
             {std::tuple(kGuard, 12.f, kHP), {kVictim, 5.f, kHP}, {kWeakling, 6.f, 9u}}) {
            receive(monsterComes(id, x, hp));
            // Gives this client the command of the monster. It then steers the monster itself and
            // takes no orders for it from others.
            receive(extended(36, kMonster, id, kMe, 2));
            monster(id).SetCamp(kCampMonsters);
            monster(id).SetModelID(kBody);
            monster(id).SetFinalXSpeed(4);
        }
        // One frame lets the arrivals settle, and what it sent is forgotten so that tests see just
        // their own messages. The dice are set last, which gives both clients the same ones for
        // the fight.
        world.frame();
        world.forgetSent();
        Dice{0.2, 0}.load();
    }

    // The id must be in the scene, as the result of the search is used without a check.
    CMonster& monster(uint32_t id) { return *world.scene().GetMonsterByID(id); }
    // Named from the first client's side. After join(kFriend, kMe) this is the player himself.
    CPlayer& other() { return *world.scene().GetPlayerByID(kFriend); }
};

// What the others get of it: what the client has relayed, and its paths, which the server passes on.
std::vector<Record> passedOn(const std::vector<Record>& sent)
{
    std::vector<Record> records;
    for (const Record& record : sent) {
        // The envelope is taken off, since the others receive what is inside it as a message of
        // its own. Paths stay whole, and everything else was meant for the server alone.
        if (record[1] == Cmd::tagRelay().byParam)
            records.emplace_back(record.begin() + sizeof(Cmd::tagRelay), record.end());
        else if (record[1] == Cmd::tagPlayerMoveTo().byParam)
            records.push_back(record);
    }
    return records;
}

// Copies the values, because join() replaces the scene and its actors before the two sides are
// compared.
struct Seen {
    float x, y;
    uint32_t hp;
    bool hasBuff, isStunned, usesSkill;

    explicit Seen(const CShape& shape)
        : x(shape.GetPosX()),
          y(shape.GetPosY()),
          hp(shape.GetHP()),
          hasBuff(shape.GetBuffer(kRage)),
          isStunned(shape.IsInHardStraight()),
          usesSkill(shape.IsSkillRunning())
    {
    }
};

// Plays a short fight as one client, keeps by frame what it passes on, then joins as the other and
// plays that back. Both worlds must end alike.
TEST_F(SharedFight, WhatOneClientRelaysGivesTheSameWorldOnAnother)
{
    constexpr int kFrames = 75;
    const auto look = [&] {
        std::map<uint32_t, Seen> seen;
        for (const CShape* actor : world.scene().Actors())
            seen.emplace(actor->GetID(), *actor);
        return seen;
    };
    std::vector<std::vector<Record>> relayed;
    for (int frame = 0; frame < kFrames; ++frame) {
        player().m_keys.state[1] = frame < 10;
        // The steps are spread out so that walking, hitting and being pushed each get frames of
        // their own. The guard's long skill begins late and still runs at the end.
        if (frame == 5)
            monster(kGuard).AutoMoveTo(9.5f, -1);
        if (frame == 20)
            player().UseSkill(kJab);
        if (frame == 40)
            player().AutoMoveTo(2.5f, -1);
        if (frame == 60)
            monster(kGuard).UseSkill(4);
        world.steer();
        // Kept apart for each frame, even when empty, so that the playback has the same timing.
        relayed.push_back(passedOn(world.sent()));
        world.forgetSent();
    }
    const auto here = look();
    EXPECT_EQ(std::pair(here.at(kMe).x, here.at(kMe).y), std::pair(2.5f, -1.f));
    EXPECT_NEAR(here.at(kGuard).x, 9.5, 0.2);
    EXPECT_TRUE(here.at(kGuard).usesSkill);
    // The script pushes the victim away from where it stood at 5. It survives the hit and so gets
    // the buff and the stun as well, which the weakling doesn't.
    EXPECT_GT(here.at(kVictim).x, 5.5);
    EXPECT_LT(here.at(kVictim).hp, kHP);
    EXPECT_TRUE(here.at(kVictim).hasBuff && here.at(kVictim).isStunned);
    EXPECT_EQ(here.at(kWeakling).hp, 0u);

    join(kFriend, kMe);
    for (const auto& records : relayed) {
        // The records were sent during the frame of the same number, so the copy plays its own
        // frame first and then hears them.
        world.steer();
        std::ranges::for_each(records, receive);
    }
    const auto there = look();
    ASSERT_EQ(there.size(), here.size());
    for (const auto& [id, seen] : here) {
        SCOPED_TRACE(id);
        const Seen& copy = there.at(id);
        // Positions may differ a little, as each client works out the movement itself. Hit points
        // and states must be equal.
        EXPECT_NEAR(copy.x, seen.x, 0.01);
        EXPECT_NEAR(copy.y, seen.y, 0.01);
        EXPECT_EQ(std::tie(copy.hp, copy.hasBuff, copy.isStunned, copy.usesSkill),
                  std::tie(seen.hp, seen.hasBuff, seen.isStunned, seen.usesSkill));
    }
}

TEST_F(SharedFight, AMonsterObeysOnlyWhileAnotherClientCommandsIt)
{
    // Each of the four orders would take the guard to 20, and the last also starts skill 4.
    const Record orders[] = {
        extended(37, kMonster, kGuard, 20.f, -1.f, 22.f, -1.f), extended(421, kMonster, kGuard, 20.f, -1.f),
        extended(40, kMonster, kGuard, 20.f, -1.f, 1), extended(38, kMonster, kGuard, 20.f, -1.f, 4, 1, -90)};
    for (const uint32_t commander : {kMe, kFriend}) {
        receive(extended(36, kMonster, kGuard, commander, 2));
        for (const Record& order : orders) {
            // Back to the start before each order, so that one that is obeyed can't hide another
            // that isn't.
            monster(kGuard).SetPosX(12);
            receive(order);
            EXPECT_EQ(monster(kGuard).GetPosX(), commander == kMe ? 12 : 20);
        }
        EXPECT_EQ(monster(kGuard).IsSkillRunning(), commander == kFriend);
    }
    // Orders that came from others are not relayed again, or they would go round between the
    // clients.
    EXPECT_TRUE(world.sentAround().empty());

    const CScene& scene = world.scene();
    // The last field chooses what the client has to report: 1 asks for deaths and 2 for what the
    // monsters do.
    receive(extended(36, kMonster, kVictim, kMe, 1));
    EXPECT_TRUE(!scene.GetNeedSyncAIMessage() && scene.GetNeedSyncDeaths());
    // Names no monster and no commander, and yet the guard, last given to the friend, is under
    // this client's command again.
    receive(extended(36, 0, 0, 0, 2));
    EXPECT_TRUE(monster(kGuard).IsCommander() && scene.GetNeedSyncAIMessage() && !scene.GetNeedSyncDeaths());
    // A death that another player reports counts even for a monster that this client commands.
    receive(extended(41, kMonster, kGuard, kFriend, kPlayer));
    EXPECT_EQ(monster(kGuard).GetHP(), 0u);
}

TEST_F(SharedFight, AHitChangesWhomItsKindMeans)
{
    // The source is the friend and the victim a monster. Some kinds change the source and leave
    // the victim alone. The amount ~0u shows that sums stop at the maximum and at 0 and don't
    // wrap. One who has no hit points left isn't revived by sucking blood.
    const struct {
        int kind;
        uint8_t isMiss;
        uint32_t amount, hpBefore;
        uint32_t victimHP, sourceHP, sourceMP;
    } cases[] = {
        {BLOOD_ATTACK, 1, 30, 100, kHP, 100, 100},
        {BLOOD_ZHUOSHAO, 0, 30, 100, kHP - 30, 100, 100},
        {BLOOD_FANTAN, 0, 30, 100, kHP - 30, 100, 100},
        {BLOOD_SUCK, 0, 30, 100, kHP, 130, 100},
        {BLOOD_SUCK, 0, 30, 0, kHP, 0, 100},
        {BLOOD_ADDHP, 0, ~0u, 100, kHP, kHP, 100},
        {BLOOD_ADDMP, 0, 30, 100, kHP, 100, 130},
        {BLOOD_SUBMP, 0, 101, 100, kHP, 100, 0},
        {BLOOD_SUBHP, 0, ~0u, 100, kHP, 0, 100},
        {BLOOD_ATTACK, 0, ~0u, 100, 0, 100, 100},
    };
    // Leaves room for the 130 that one case reaches.
    other().SetMaxMP(500);
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // Both are set back before each case, as a hit may have killed either of them.
        monster(kVictim).SetHP(kHP);
        receive(game(52, kPlayer, kFriend, c.hpBefore, 100));
        receive(game(53, kMonster, kVictim, kPlayer, kFriend, c.kind, c.amount, c.isMiss, uint8_t{0}));
        EXPECT_EQ(std::tuple(monster(kVictim).GetHP(), other().GetHP(), other().GetMP()),
                  std::tie(c.victimHP, c.sourceHP, c.sourceMP));
    }
    EXPECT_TRUE(monster(kVictim).IsInHardStraight());

    // A value of -1 leaves the magic points as they were, at 100. The loss of 99 then takes the
    // hit points from 100 to 1.
    receive(game(52, kPlayer, kFriend, 100, -1));
    receive(game(122, kPlayer, kFriend, 99));
    EXPECT_EQ(std::pair(other().GetHP(), other().GetMP()), std::pair(1u, 100u));
    receive(game(122, kPlayer, kFriend, ~0u));
    EXPECT_TRUE(other().GetHP() == 0 && other().IsInHardStraight());
}

TEST_F(SharedFight, APoisonTakesWhatItsGiverSays)
{
    // The times and the damage come from the message and not from the table, where the buff lasts
    // 1. Within 1000 milliseconds a step of 300 fits three times, at 300, 600 and 900, so 3 * 40
    // are lost although the frames go on to 1200.
    receive(game(226, kMonster, kVictim, uint8_t{1}, kPoison, 1.f, 1000, kPlayer, kFriend, 300, 40));
    for (int i = 0; i < 12; ++i)
        world.frame(100);
    EXPECT_EQ(monster(kVictim).GetHP(), kHP - 3 * 40);
}

TEST_F(SharedFight, TheServerKillsAndBringsBack)
{
    receive(monsterComes(600, 9, 10, 600));
    receive(died(kMonster, 600));
    // This one is taken away at once, with its hit points left as they were.
    EXPECT_TRUE(monster(600).IsDelete() && monster(600).GetHP() == 10);
    // Hits take just 1 from such a monster, but a death that the server declares isn't a hit and
    // takes everything.
    monster(kVictim).Traits().fixedHitLoss = 1;
    receive(died(kMonster, kVictim, 1));
    EXPECT_TRUE(world.scene().m_waves.m_killedMonsters.empty());  // it belongs to no stage
    EXPECT_TRUE(monster(kVictim).GetHP() == 0 && IsBlackEffectRunning());
    // The slow effect would otherwise go on into what follows.
    BlackEffect(false);

    player().SetMaxMP(80);
    // With 0 the player comes back with full hit points, and with 500 he has just these. Magic
    // points are full both times, whether the message says 5 or 0.
    for (const uint32_t hp : {0, 500}) {
        receive(died(kPlayer, kMe));
        // Names another room, so the player must stay dead.
        receive(game(103, kMe, kRoom + 1, hp, 0, 7.f, -1.f));
        EXPECT_TRUE(player().GetHP() == 0 && player().IsInHardStraight());
        world.forgetSent();
        receive(game(103, kMe, kRoom, hp, hp ? 0 : 5, 7.f, -1.f));
        EXPECT_EQ(std::tuple(player().GetHP(), player().GetMP(), player().GetPosX(),
                             GetGameView().GetCurViewPos().x),
                  std::tuple(hp ? hp : kHP, 80u, 7.f, 7.f));
        EXPECT_FALSE(player().IsInHardStraight());
        // After the return the client reports its state once, including what is missing: with 500
        // that is kHP - 500. The first 17 bytes are left out of the comparison, since the header
        // built here is mostly zeros.
        const Record expected = extended(95, hp ? 1 : 0, kHP, 80, 0, 0, 0, 0, hp ? kHP - hp : 0, 0);
        ASSERT_EQ(world.sent().size(), 1u);
        EXPECT_TRUE(
            std::ranges::equal(world.sent()[0] | std::views::drop(17), expected | std::views::drop(17)));
    }
}

TEST_F(SharedFight, OfADeclaredDeathOnlyTheMonstersOwnScriptHears)
{
    // Two places can hear of a death: DeadEffect in the monster's own script, and the function
    // named in its AI, which is in the public script.
    world.write("wild.lua",
                "ends = 0 function DeadEffect() ends = ends + 1 end function Ends() return ends end");
    GetPublicScript()->ExecuteString("function Avenge(monster) monster:SetExtraValue(0, 1) end");
    for (const uint32_t id : {kVictim, kWeakling}) {
        monster(id).StartScript("wild.lua");
        monster(id).Ai().deathFunction = "Avenge";
    }
    receive(died(kMonster, kVictim));
    // A death that happens here and isn't declared by the server calls both.
    monster(kWeakling).KillSelf();
    const auto heard = [&](uint32_t id) {
        return std::pair(monster(id).ExcuteScriptFunction("Ends"), monster(id).GetExtraValue(0));
    };
    EXPECT_EQ(heard(kVictim), std::pair(1, 0));
    EXPECT_EQ(heard(kWeakling), std::pair(1, 1));
}

TEST_F(SharedFight, TheSceneHearsOnceOfEachFallOfThePlayer)
{
    world.scene().regPlayerDieFunction("Mourn");
    const Record death = died(kPlayer, kMe);
    // A fall may be told twice, first by a loss or by new hit points of 0 and then by the death
    // itself. The scene must count it once, whichever came first.
    const std::vector<Record> news[] = {
        {death}, {game(122, kPlayer, kMe, ~0u), death}, {game(52, kPlayer, kMe, 0, 0), death}};
    for (int falls = 0; const auto& fall : news) {
        // He must be alive again, or the next death would be no new fall.
        player().SetHP(kHP);
        std::ranges::for_each(fall, receive);
        EXPECT_EQ(world.scene().GetScript()->call("Falls"), ++falls);
    }
}

TEST_F(SharedFight, PlayersComeHearOfMyBuffsAndGo)
{
    CScene& scene = world.scene();
    // The buff is there before the newcomer, who can't know of it and has to be told.
    player().AddBufferEx(kRage, 0.5f, 7000, kMonster, kGuard, 900, 33);
    receive(playerComes(9, 4, 0));
    ASSERT_TRUE(scene.GetPlayerByID(9));
    EXPECT_FALSE(scene.GetPlayerByID(9)->CheckVisible());
    const auto told = world.sent<Cmd::tagSynSelfBuffer>();
    const Record expected = game(126, kPlayer, 9, kPlayer, kMe, kRage, 0.5f, 7000, kMonster, kGuard, 900, 33);
    ASSERT_EQ(told.size(), 1u);
    // Compares the 11 fields of four bytes behind the header, beginning with the newcomer's type
    // and id as the one it is meant for.
    EXPECT_EQ(std::memcmp(&told[0].destShapeType, &expected[17], 44), 0);

    // The first two fields name the reader. What is meant for player 9 must change nothing here,
    // and the same record for this player gives the friend his buff.
    for (const uint32_t reader : {9u, uint32_t{kMe}}) {
        receive(game(126, kPlayer, reader, kPlayer, kFriend, kRage, 0.5f, 7000, 0, 0, 900, 33));
        ASSERT_EQ(other().GetBuffer(kRage), reader == kMe);
    }
    // The scale comes from the table, as the message doesn't carry it.
    EXPECT_EQ(other().FindBuffer(kRage)->GetHurtScale(), 0.25f);

    const auto packed = host::packZlib(Record() + R"({"rolebase": {"roleid": 30, "accid": 1, "occ": 1}})");
    // A hired fighter who is dead isn't added. There are three players already, and the living one
    // makes four.
    for (const uint8_t isDead : {1, 0}) {
        Record hired = game(98, uint8_t{1}, isDead, uint8_t{0}, 5, 6, uint16_t{0}, uint32_t(packed.size()));
        hired.insert(hired.end(), packed.begin(), packed.end());
        receive(hired);
        EXPECT_EQ(scene.GetPlayerNumber(), isDead ? 3 : 4);
    }
    receive(game(22, 9));
    // The player himself stays, even when the server says that he left.
    receive(game(22, kMe));
    receive(monsterComes(8, 9, 10, kWolf, kRoom + 1));
    EXPECT_TRUE(!scene.GetPlayerByID(9) && scene.GetPlayerByID(kMe) && !scene.GetMonsterByID(8));
}

TEST_F(SharedFight, TheServerLeadsThroughTheStagesAndSettles)
{
    CScene& scene = world.scene();
    receive(game(68, 14.f, 30.f));
    scene.SetSceneType(4);
    // In a scene of type 4 the right border still moves on, to 35, while the left one stays at 14.
    receive(game(68, 20.f, 35.f));
    EXPECT_EQ(std::pair(scene.GetNextMinPosX(), scene.GetMaxPosX()), std::pair(14.f, 35.f));

    using Text = std::array<char, 128>;
    // Claims 99 entries but holds two and a scrap of a third, so reading has to stop at the last
    // whole one.
    const Record drops = extended(94, 0, 0, 99, kVictim, 2, Text{"%s"}, kVictim, 3, Text{"herb"}) + "cut off";
    receive(drops);
    // A scene of type 4 keeps no list of drops. The same record is taken once the type is 0.
    EXPECT_TRUE(scene.m_waves.m_monsterDrops.empty());
    scene.SetSceneType(0);
    receive(drops);
    ASSERT_EQ(scene.m_waves.m_monsterDrops[kVictim].size(), 2u);
    EXPECT_EQ(scene.m_waves.m_monsterDrops[kVictim][1].name, "herb");
    EXPECT_EQ(scene.m_waves.m_monsterDrops[kVictim][1].count, 3);

    // A result of 0 settles nothing and leaves the guard alive, so it has to come first. The other
    // two end the fight and kill him, but just 3 counts as won.
    for (const int result : {0, -1, 3}) {
        Record end = game(66, std::array<char, 29>{}, result);
        // Fills up with zeros to the length that this message needs to reach its handler.
        end.resize(2537);
        receive(end);
        EXPECT_EQ(monster(kGuard).GetHP() == 0, result != 0);
        EXPECT_EQ(player().GetIsWinInCopy(), result == 3);
    }
}

// Each field of each record in turn holds each of the worst numbers.
TEST_F(SharedFight, NoNumberThatOthersWriteDoesHarm)
{
    // Typed as bytes, since a plain 0 or 1 among the fields would take four and move those behind
    // it.
    const uint8_t no = 0;
    const uint8_t yes = 1;
    const Record records[] = {
        game(20, kPlayer, kFriend, 2.f, -2.f, 4.f, -2.f, 4.f),
        game(36, kFriend, 0, 0, 3.f, -2.f, 1.f, 4.f, 0x100),
        game(37, kPlayer, kFriend, kJab, 0),
        game(37, kMonster, kGuard, 2510, 9, 1.f, 1.f, 1.f, 1.f),
        game(38, kPlayer, kFriend, kJab),
        game(51, kPlayer, kFriend, Name{"d000"}, 1, yes),
        game(52, kPlayer, kFriend, 5, 5),
        game(53, kMonster, kVictim, kPlayer, kFriend, 7, 1, no, no),
        game(54, kMonster, kVictim, kPlayer, kFriend, kRage, 0),
        game(67, kFriend, kPlayer, 3.f, -2.f, 0, 0.f, 40.f),
        game(68, 0.f, 40.f),
        game(70, kRoom, 5.f, -2.f, 0) + R"({"origname": "herb"})",
        game(93, kGuard, 0, 5, 5, 4.f, 9.f, -2.f, kPlayer, kMe),
        game(103, kFriend, kRoom, 0, 0, 3.f, -2.f),
        game(122, kMonster, kVictim, 1),
        game(126, kPlayer, kMe, kPlayer, kFriend, kRage, 1.f, 100, kPlayer, kFriend, 10, 1),
        game(128, kRoom, kPlayer, kFriend, 3.f, -2.f),
        game(145, kFriend, 1, std::array<char, 140>{}),
        game(222, kPlayer, kFriend, kJab),
        game(224, kMonster, kVictim, 10, 5.f, -2.f),
        game(225, kMonster, kVictim, 5.f, -12.f, 3.f, -20.f, 1.f, 5.f, -2.f),
        game(226, kMonster, kVictim, yes, kRage, 1.f, 100, kPlayer, kFriend, 1, 1),
        game(246, 600, kFriend, kRage),
        extended(29, 4),
        extended(30, 4, 1, 0, 80, 80, 0, 3, 0.f, 0.f, 5.f, -2.f),
        extended(34, kPlayer, kMe, 3.f, -2.f),
        extended(37, kMonster, kGuard, 9.f, -2.f, 12.f, -1.f),
        extended(38, kMonster, kGuard, 9.f, -2.f, kJab, 1, 90),
        extended(40, kMonster, kGuard, 9.f, -2.f, 1),
        extended(41, kMonster, kVictim, kGuard, kMonster),
        extended(44, kPlayer, kFriend, 80, 100, 11),
        extended(62, 1, kPlayer, kFriend),
        extended(271, Name{"herb"}, Name{}, 1, 5.f, -2.f),
        extended(421, kMonster, kGuard, 9.f, -2.f),
        died(kMonster, kVictim),
        playerComes(kFriend, 3),
        monsterComes(kVictim + 9, 5, 10),
    };
    const auto bits = [](float number) { return std::bit_cast<uint32_t>(number); };
    // Each is tried as a whole number and as a float. ~0u and 0x7FFFFFFF are not numbers when read
    // as floats, and 0x80000000 is the least signed number and also minus zero.
    const uint32_t worst[] = {0,           ~0u,        0x7FFFFFFF, 0x80000000, bits(INFINITY),
                              bits(3e38f), bits(9e5f), bits(-9e5f)};
    for (const Record& sound : records) {
        // Each record starts with a fresh scene, so what an earlier one killed or moved can't keep
        // it from having an effect.
        join(kMe, kFriend);
        // The guard must belong to the other client, or its orders would be ignored and their
        // numbers left untried.
        receive(extended(36, kMonster, kGuard, kFriend, 2));
        // The one with a byte among its fields has them at odd places.
        const size_t first = sound[1] == 247 ? 21 : sound[1] == 226 ? 18 : 17;
        for (size_t at = first; at + 4 <= std::min<size_t>(sound.size(), 77); at += 4) {
            for (const uint32_t number : worst) {
                // Just one field is wrong at a time, but the scene keeps what the earlier records
                // did to it.
                Record record = sound;
                std::memcpy(&record[at], &number, 4);
                receive(record);
                world.frame();
                for (const CShape* shape : world.scene().Shapes()) {
                    // One value that is infinite or not a number makes the sum so too, so a single
                    // check covers all three.
                    ASSERT_TRUE(std::isfinite(shape->GetPosX() + shape->GetPosY() + shape->GetDir()))
                        << int{sound[1]} << '/' << int{sound[17]} << " at " << at << ": " << number;
                }
            }
            // The same record cut off just before this field, beginning with a header that has
            // nothing behind it.
            receive({sound.begin(), sound.begin() + static_cast<std::ptrdiff_t>(at)});
        }
        // No record may remove the main player from the scene or put another object in his place.
        ASSERT_EQ(world.scene().GetPlayerByID(kMe), &player());
    }
}

}  // namespace
