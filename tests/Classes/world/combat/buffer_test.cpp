/*
 * Tests what each kind of buff does to its carrier when it starts, is given again, ticks and ends.
 * Most cases are stories in a table: each step acts on a Bearer, whose state() then describes the
 * carrier in one line that has to match. The tests after it cover areas, auras, pushes, the report
 * to the server, the description of a buff and its use from Lua. Bearer::restart gives each story
 * a new carrier.
 */
#include <functional>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/combat.h"
#include "tests/Classes/world/combat/fight.h"
#include "tests/support/bytes.h"

namespace {

// All last 3000 ms and tick every 1000 ms, with a tenth of the attack: 101.
std::vector<TestWorld::File> bufferFiles()
{
    // The rows differ only in their ID, so whatever sets two kinds apart in these tests comes from
    // the code and not from the table.
    std::string rows = "ID,TIME_LENGTH,TIME_ELAPSE,HURT_SCALE,ARROUND,VARIATE";
    for (const int kind : {1,  4,  5,  6,  7,  8,  9,  11, 13, 14, 21, 50, 51, 52,  53,   56,   57,
                           60, 64, 67, 72, 81, 83, 85, 90, 92, 93, 96, 98, 99, 101, 1001, 1002, 9001})
        rows += "\n" + std::to_string(kind) + ",3000,1000,0.1,5,0.1@0@1@0@1@1@0.5#0.2@0@1@0@1@1";
    return {{"data/buffer.csv", table(rows)}, {"bare.lua", ""}};
}

// A wolf carries the buffs, and the main player, who looks its way, gives them.
struct Bearer : Fight {
    Bearer() : Fight(bufferFiles()) { restart(); }

    // The carrier has to be taken anew each time: a story may have pointed it at the player. The
    // kind is left as it is, so the caller sets it.
    void restart()
    {
        Fight::restart();
        carrier = &addMonster(3);
        world.frame();
    }

    CBuffer& add(float scale = 0.1f, uint32_t value = 0, int length = 0, uint32_t interval = 0)
    {
        // Length and interval come in another order here than value and scale in add(). Left at 0,
        // they give way to the table's 3000 and 1000. The result is dereferenced, so the kind must
        // be one that AddBufferEx accepts.
        return *carrier->AddBufferEx(kind, scale, length, kTypePlayer, TestWorld::kPlayerId, interval, value);
    }
    // In frames of 100 ms.
    void run(int milliseconds)
    {
        // Anything short of a full 100 ms is dropped: run(150) is one frame.
        for (int i = 0; i < milliseconds / 100; ++i)
            world.frame(100);
    }
    // One long frame.
    void doze(int milliseconds) { world.frame(milliseconds); }

    // Whatever sets the carrier apart from a fresh one.
    std::string state() const
    {
        std::ostringstream text;
        // Prints a value only if it differs from the usual one, so a buff without visible effect
        // reads just "on". The usual value is converted to the type of the other before they are
        // compared.
        const auto show = [&](const char* name, auto value, auto usual) {
            if (value != static_cast<decltype(value)>(usual))
                text << ' ' << name << '=' << value;
        };
        const auto flag = [&](const char* name, bool isSet) {
            text << (isSet ? " " : "") << (isSet ? name : "");
        };
        text << (carrier->GetBuffer(kind) ? "on" : "off");
        show("hp", carrier->GetHP(), kHP);
        show("max", carrier->GetMaxHP(), kHP);
        show("mp", carrier->GetMP(), 0);
        show("model", carrier->GetModelID(), kBody);
        show("weapon", carrier->GetWeaponModelID(), 0);
        show("scale", carrier->GetScale(), 1);
        show("group", carrier->GetShowGroupLevel(), 0);
        show("attack", carrier->GetBufferAttackAddNum(), 0);
        show("attack+", carrier->GetBufferAttackAdd(), 0);
        show("attack-", carrier->GetBufferAttackSub(), 0);
        show("defence-", carrier->GetBufferDefenseSub(), 0);
        show("hp+", carrier->GetBufferHPAdd(), 0);
        show("mp+", carrier->GetBufferMPAdd(), 0);
        show("speed", carrier->GetSpeedAdd(), 1);
        show("rebound", carrier->GetBufferAddReboundRate(), 0);
        flag("rooted", carrier->IsInCannotMove());
        flag("silenced", carrier->IsInCannotUseSkill());
        flag("stunned", carrier->IsInHardStraight());
        flag("immune", carrier->IsInCannotHardStraight());
        // Effects marked for deletion can still be among the children, so they are passed over.
        // "fx2510@22" is effect model 2510 at attach point 22.
        for (CEffect* effect : carrier->Children<CEffect>(kTypeEffect)) {
            if (!effect->IsDelete())
                text << " fx" << effect->GetModelID() << '@' << effect->GetFixWhichAttachPoint();
        }
        return text.str();
    }

    void setHP(uint32_t hp, uint32_t maximum) { carrier->SetMaxHP(maximum), carrier->SetHP(hp); }

    CShape* carrier = nullptr;
    int kind = 0;
};

// One move of a story, and the exact text that state() must give right after it.
struct Step {
    std::function<void(Bearer&)> act;
    const char* state;
};

// clang-format off
auto add(float scale = 0.1f, uint32_t value = 0) { return [=](Bearer& b) { b.add(scale, value); }; }
// These don't act themselves but return the action for a Step, to be carried out on the Bearer
// when the story is played.
auto run(int milliseconds) { return [=](Bearer& b) { b.run(milliseconds); }; }
auto doze(int milliseconds) { return [=](Bearer& b) { b.doze(milliseconds); }; }
void takeOff(Bearer& b) { b.carrier->DelBuffer(b.kind); }

// Ends are exclusive: a buff of 3000 ms is still on after run(3000) and off one frame later.
// Giving it again starts the time anew, but the value depends on the kind: 9 takes the new 0.25,
// while 64 keeps its 0.5. Kind 8 adds the same amount to HP and maximum, so 15000 of 20000 becomes
// 20000 of 25000. Kind 11 keeps the proportion: 8000 of 10000 becomes 9600 of 12000. The state
// carries over from step to step, so the order within a story matters.
const std::pair<int, std::vector<Step>> kStories[] = {
    {1, {{[](Bearer& b) { b.carrier->SetWeaponModelID(700), b.add(); }, "on model=9 scale=1.1 immune"},
         {run(2000), "on model=9 scale=1.1 immune"},
         {add(), "on model=9 scale=1.1 immune"},
         {run(3000), "on model=9 scale=1.1 immune"},
         {run(100), "off weapon=700 fx2510@22"}}},
    {4, {{add(), "on model=22 scale=1.1 immune"},
         {[](Bearer& b) { b.run(2000), b.add(), b.run(2000); }, "on model=22 scale=1.1"},
         {takeOff, "off model=12"}}},
    {6, {{add(), "on weapon=2650 stunned"}, {run(9000), "on weapon=2650 stunned"}, {takeOff, "off"}}},
    {7, {{add(0.25f), "on attack=250"}, {run(3100), "off"},
         {[](Bearer& b) { b.run(100), b.kind = 9, b.add(0.5f); }, "on attack+=0.5 fx2006@22"}}},
    {9, {{add(0.5f), "on attack+=0.5 fx2006@22"}, {run(2000), "on attack+=0.5"},
         {add(0.25f), "on attack+=0.25 fx2006@22"}, {run(3000), "on attack+=0.25"}, {run(100), "off"},
         {add(0.5f), "on attack+=0.5 fx2006@22"}}},
    {64, {{add(0.5f), "on attack+=0.5 fx1214@0"},
          {[](Bearer& b) { b.run(2000), b.add(0.25f), b.run(2000); }, "on attack+=0.5 fx1214@0"},
          {takeOff, "off"}}},
    {8, {{[](Bearer& b) { b.setHP(15000, 20000), b.add(0.5f); }, "on hp=20000 max=25000 scale=1.2 hp+=5000 immune fx1207@0"},
         {add(0.7f), "on hp=22000 max=27000 scale=1.2 hp+=7000 immune fx1207@0"},
         {add(0.7f), "on hp=22000 max=27000 scale=1.2 hp+=7000 immune fx1207@0"},
         {run(3100), "off hp=22000 max=27000"}}},
    {11, {{[](Bearer& b) { b.setHP(8000, 10000), b.add(0.2f); }, "on hp=9600 max=12000 hp+=2000 fx1108@22"},
          {add(0.9f), "on hp=9600 max=12000 hp+=2000 fx1108@22 fx1108@22"}}},
    {98, {{[](Bearer& b) { b.setHP(800, 1000), b.add(1.5f); }, "on hp=1200 max=1500"}, {run(9000), "on hp=1200 max=1500"}}},
    {1001, {{add(1, 500), "on hp=50500 max=50500 hp+=500"}, {add(1, 900), "on hp=50500 max=50500 hp+=900"}}},
    {1002, {{add(1, 500), "on mp=500 mp+=500"}}},
    {9001, {{add(1.2f), "on"},
            {[](Bearer& b) { b.carrier = &b.player(), b.carrier->SetWeaponModelID(0), b.player().SetFinalMP(1000), b.add(1.2f); }, "on mp+=200"}}},
    {13, {{add(1), "on"}, {run(1900), "on attack-=0.1 defence-=0.2"}, {run(1100), "on attack-=0.5 defence-=1.8"},
          {add(1), "on attack+=1 attack-=0.5 defence-=1.8"}, {run(3100), "off"}}},
    {14, {{add(), "on"}, {run(9000), "on"}}},
    {81, {{add(0.5f), "on speed=0.5 fx1200@22"}, {add(2), "on speed=0.5 fx1200@22 fx1200@22"}}},
    {101, {{add(), "on rebound=1 fx1102@11"}}},

    {53, {{add(), "on rooted silenced fx2025@0"}, {[](Bearer& b) { b.run(2000), b.add(), b.run(2000); }, "on fx2025@0"}}},
    {57, {{[](Bearer& b) { b.add(), b.run(2000), b.add(), b.run(2000); }, "on rooted silenced fx2016@0"}}},
    {56, {{add(), "on silenced fx1100@0"}, {[](Bearer& b) { b.run(2000), takeOff(b), b.run(1100); }, "off"}}},
    {83, {{[](Bearer& b) { b.carrier->ShowGroup(0, 1), b.add(); }, "on group=3 rooted fx1105@22"},
          {add(), "on group=3 rooted fx1105@22"}, {run(3100), "off group=1"}}},
    {96, {{[](Bearer& b) { b.add(1, 2, 10000), b.run(2000); }, "on stunned"}, {run(100), "off"}}},

    // These catch up on their ticks...
    {50, {{add(), "on fx2013@22"}, {doze(1), "on hp=49899 fx2013@22"}, {doze(999), "on hp=49899 fx2013@22"},
          {doze(1500), "on hp=49697 fx2013@22"}, {add(), "on hp=49697 fx2013@22"},
          {run(3000), "on hp=49394 fx2013@22"}, {run(100), "off hp=49394"}}},
    {51, {{add(), "on fx2014@22"}, {[](Bearer& b) { b.carrier->DelAllEffect(), b.add(); }, "on fx2014@11"},
          {doze(5000), "off hp=49697"}}},
    {52, {{[](Bearer& b) { b.carrier->AddBufferEx(52, 1, 1000, 0, 0, 300, 0, 40), b.run(1000); }, "on hp=49880 fx1004@11"},
          {takeOff, "off hp=49880"}}},
    {52, {{[](Bearer& b) { b.add().SetBufferElapse(500), b.run(3100); }, "off hp=49394"}}},
    {52, {{[](Bearer& b) { b.add().SetBufferElapse(0), b.run(3100); }, "off"}}},
    {52, {{[](Bearer& b) { b.add(0.001f, 0, -1, 1), b.doze(30); }, "on hp=49970 fx1004@11"}}},
    {52, {{[](Bearer& b) { b.setHP(150, Fight::kHP), b.add(), b.doze(2500); }, "off hp=0 stunned"}}},
    // ...and these don't.
    {92, {{add(), "on"}, {doze(2500), "on hp=49899"}, {run(600), "off hp=49899"}}},
    {90, {{[](Bearer& b) { b.setHP(100, Fight::kHP), b.add(1, 7), b.run(3100); }, "off hp=121"}}},
    {93, {{[](Bearer& b) { b.carrier->SetMaxMP(20), b.carrier->SetMP(20), b.add(1, 7), b.run(1500); }, "on mp=6"}, {run(1600), "off"}}},
    {67, {{[](Bearer& b) { b.setHP(100, Fight::kHP), b.add().AddHPRecover(30), b.run(1100); }, "on hp=130 fx2016@0"},
          {run(100), "on hp=160 fx2016@0"}}},
};
// clang-format on

TEST(Buffer, KindsStartRepeatTickAndEnd)
{
    Bearer bearer;
    for (const auto& [kind, steps] : kStories) {
        // Restart comes first, as stories change HP, models and even which shape is the carrier.
        bearer.restart();
        bearer.kind = kind;
        for (const Step& step : steps) {
            // Kind 50 shows the ticks: the first comes with the first frame, so 50000 drops by 101
            // to 49899. At exactly 1000 ms there is no second one yet. The next frame of 1500 ms
            // makes up for two at once, which gives 49697. With an interval of 1 ms, a frame of 30
            // ms holds thirty ticks; with an interval of 0 there are none. Kind 92 loses only 101
            // in a frame of 2500 ms.
            step.act(bearer);
            // Kind 93 shows the lower bound: two ticks of 7 leave 6 of 20 MP, and the third takes
            // just what is left. The step number in the message counts from 0.
            EXPECT_EQ(bearer.state(), step.state) << "kind " << kind << ", step " << &step - steps.data();
        }
    }
}

TEST(Buffer, AreasHurtTheEnemiesInThem)
{
    struct Area {
        // The x positions lie on either side of the area's edge, close to it for kinds 21 and 99.
        // The loss is a number of ticks at 101 each: 303 is three, 404 four.
        int kind;
        float inside, outside;
        uint32_t loss;
    };
    Bearer bearer;
    for (const Area area : {Area{21, 11.9f, 12.1f, 303}, {99, 7.9f, 8.1f, 303}, {85, 2.1f, 6, 404}}) {
        SCOPED_TRACE(area.kind);
        bearer.restart();
        // Puts the carrier, which stands at x 3, on the player's side, to show that the area
        // spares friends.
        bearer.carrier->SetCamp(kCampPlayers);
        const CShape& inside = bearer.addMonster(area.inside);
        const CShape& outside = bearer.addMonster(area.outside);
        bearer.player().AddBuffer(area.kind);
        bearer.run(4500);
        EXPECT_EQ(inside.GetHP(), Fight::kHP - area.loss);
        // Only kind 99 also leaves buff 72 on those it hurts.
        EXPECT_EQ(inside.GetBuffer(72), area.kind == 99);
        EXPECT_EQ(outside.GetHP(), Fight::kHP);
        EXPECT_EQ(bearer.carrier->GetHP(), Fight::kHP) << "a friend";
        // Kind 85 goes on after 3000 ms, which is why it gets to a fourth tick.
        EXPECT_EQ(bearer.player().GetBuffer(area.kind), area.kind == 85);
    }
}

TEST(Buffer, AnAuraHandsRegenerationToFriendsInRange)
{
    Bearer bearer;
    CPlayer& near = bearer.addPlayer(6.9f, kCampPlayers);
    CPlayer& blessed = bearer.addPlayer(3, kCampPlayers);
    const CPlayer& far = bearer.addPlayer(7.1f, kCampPlayers);
    const CPlayer& enemy = bearer.addPlayer(3, kCampMonsters);
    // This friend already has a stronger regeneration of its own, which the aura's 30 must not
    // replace.
    blessed.AddBuffer(67)->AddHPRecover(50);
    bearer.player().AddBufferEx(60, 30);
    bearer.run(5000);
    EXPECT_EQ(near.GetReHP(), 30u);
    EXPECT_EQ(blessed.GetReHP(), 50u);
    // The aura passes over whoever is out of reach or in the other camp, and its giver as well.
    EXPECT_FALSE(far.GetBuffer(67) || enemy.GetBuffer(67) || bearer.player().GetBuffer(67));
    bearer.run(300);
    EXPECT_EQ(near.GetReHP(), 0u);
}

TEST(Buffer, APushGoesTheCastersWayOrBackwards)
{
    Bearer bearer;
    CShape& orphan = bearer.addMonster(10);
    orphan.SetDirAngle(90);
    // Names 77 as the caster instead of the main player. This one is pushed against its own
    // facing, from 10 to below 9.5, while the carrier goes the way the player looks, from 3 to
    // beyond 3.5.
    orphan.AddBufferEx(96, 1, 0, kTypePlayer, 77, 0, 2);
    bearer.kind = 96;
    bearer.add(1, 2);
    bearer.run(200);
    EXPECT_GT(bearer.carrier->GetPosX(), 3.5f);
    EXPECT_LT(orphan.GetPosX(), 9.5f);
}

TEST(Buffer, TheServerHearsOfTheMainPlayersNewMaximum)
{
    Bearer bearer;
    bearer.carrier->AddBufferEx(8, 0.5f);
    CPlayer& player = bearer.player();
    player.SetMaxHP(20000), player.SetHP(15000), player.SetMaxMP(90), player.SetMP(80);
    player.GetPlayerFinalProperty()->hpRecover = 4;
    player.GetPlayerFinalProperty()->mpRecover = 3;
    // Drops what was sent up to here, so that only the two calls below count.
    bearer.world.forgetSent();
    player.AddBufferEx(8, 0.5f);
    player.AddBufferEx(8, 0.5f);

    // The second call brings no new maximum and therefore no second report.
    ASSERT_EQ(bearer.world.sent().size(), 1u);
    const TestWorld::Record& report = bearer.world.sent()[0];
    EXPECT_EQ(report[1], 247);
    // The first 17 bytes are left out of the comparison. After two leading values come the maximum
    // HP and MP, the current HP and MP, then the recoveries 4 and 3. HP and its maximum have both
    // grown by 5000.
    EXPECT_EQ(TestWorld::Record(report.begin() + 17, report.end()),
              Bytes().add(95, 2, 25000, 90, 20000, 80, 4, 3, 0, 0).data);
}

TEST(Buffer, DescribesWhatItHas)
{
    CBuffer buff;
    buff.InitByBufferID(5);
    buff.SetHurtScale(0.5f);
    buff.AddAttackNum(-3);
    buff.SetSpeedScale(-1);
    const std::vector<std::string> lines = buff.DescribeAttributes();
    ASSERT_GE(lines.size(), 3u);
    // Only the first three lines are fixed, and they don't follow the order of the calls: the
    // attack comes before the scale that was set first.
    EXPECT_EQ(std::vector(lines.begin(), lines.begin() + 3),
              (std::vector<std::string>{"bufferID = 5", "attackAddNum = -3", "HurtScale = 0.500000"}));
}

TEST(Buffer, AScriptMakesOneAndHandsItOver)
{
    Bearer bearer;
    // The script is empty and only gives the carrier something for ExecuteString to run in.
    bearer.carrier->StartScript("bare.lua");
    // AddObject hands the buff from Lua to the carrier. Clearing the variable and forcing a
    // collection would destroy it if Lua still owned it. A failed assert raises an error, so a
    // result of 0 means that they all held.
    EXPECT_EQ(bearer.carrier->ExecuteString(R"(
        CBuffer:new():delete()
        local buff = CBuffer(9)
        assert(buff:GetType() == 30 and buff:GetBufferLastTime() == 3000 and buff:GetSrcShape() == nil)
        buff:StartBuffer()
        assert(buff:AddAttack(0.5) == nil)
        buff:AddAttack(0.25)
        this:AddObject(buff)
        buff = nil
        collectgarbage())"),
              0);
    // The buff has survived the collection, and the later AddAttack(0.25) has left the 0.5 as it
    // was.
    EXPECT_EQ(bearer.carrier->GetBufferAttackAdd(), 0.5f);
}

}  // namespace
