/*
 * Checks how one hit of a skill turns into lost HP, a stun or a buff, with random numbers fixed
 * beforehand so that results can be worked out by hand. Blow adds a hitter, a target and the
 * arguments of a hit to the common scene. For each row of kHits the loop restarts that scene, lets
 * the row change it, loads the dice, strikes once and compares the losses and the number of draws.
 * The other tests ask CSkill directly for a stun and for a random buff. The dice are loaded last,
 * since a draw before the tested call would shift its numbers.
 */
#include <functional>

#include "Classes/net/records/combat.h"
#include "tests/Classes/world/combat/fight.h"

namespace {

enum { kPlain = 5, kUpgraded = 6, kLucky = 7, kDrifting = 8, kLevelless = 9, kSteadfast = 10, kBasic = 20 };

// The upgrade row gives kUpgraded a flat 30 and a factor of 2: with half a factor the hit is 610 *
// 2 * 0.5 + 30 = 640, and 636 after the spread. Buffs 9 on the hitter and 12 on the target are
// summed, not multiplied: 1 + 0.5 - 0.2 = 1.3, and 610 * 1.3 * 0.995 = 789.
const std::vector<TestWorld::File> kFiles = {
    {"data/skill.csv",
     table(
         "ID,BUFFER_RATE,BUFF_ADDTO_DEST,BUFF_ADDTO_SRC,BASENUM,ISGETDRIFT,DRIFTNUM,SKILLMAXLEVEL,BATISTATE\n"
         "5,0,,,0,0,0,0,0\n6,0,,,0,0,0,0,0\n7,0.9,61@63,9,1,0,0,0,0\n8,0,,,0.2,1,0.5,10,0\n"
         "9,0,,,0.2,1,0.5,0,0\n10,0,,,0,0,0,0,1\n20,0,,,0,0,0,0,0")},
    {"data/skillupgrade.csv", table("ID,6_power,6_powervalue,12_power\n1,30,2,50")},
    {"data/buffer.csv", table("ID,TIME_LENGTH,HURT_SCALE\n9,5000,0.5\n12,5000,0.2\n58,5000,0\n73,5000,0")},
    {"stun.lua", "function CanBeHardStraightLua(mine, its) return mine > its and 5 or -5 end"},
};

// The main player hits a wolf, unless a case says otherwise.
struct Blow : Fight {
    // Fight's constructor runs Fight::restart, which knows nothing of the fields here, so they are
    // unset until this call.
    Blow() : Fight(kFiles) { restart(); }

    // Puts back whatever a case may change. Fight::restart comes first because it replaces the
    // player and the scene, which leaves the old hitter and target pointing at nothing.
    void restart()
    {
        Fight::restart();
        hitter = &player();
        target = &addMonster(3);
        skill = kPlain;
        factor = 1;
        isForced = false;
        dice = {};
    }

    // Stays with the main player even after turnAround, when he is the one who is hit.
    tagPlayerFinalProperty& mine() { return *player().GetPlayerFinalProperty(); }
    // Names are by role, so a case that turns around first and then sets up the hitter means the
    // monster.
    void turnAround() { std::swap(hitter, target); }
    void duel() { target = &addPlayer(3, kCampMonsters); }
    // Needs a player as target, so call duel first; a wolf has no such values.
    tagPlayerFinalProperty& its() { return *target->AsPlayer()->GetPlayerFinalProperty(); }

    CShape* hitter;
    CShape* target;
    int skill;
    float factor;
    bool isForced;
    Dice dice;
};

// One row of the table. prepare runs on a fresh scene, and the remaining fields are what the hit
// must then give.
struct HitCase {
    const char* name;
    std::function<void(Blow&)> prepare;
    // Whole points, with the fraction cut off: 606.95 is 606. It is measured from kHP, so prepare
    // must leave the target's HP alone.
    int loss;
    // Guards the order of the draws, on which the worked numbers rest. With a step of 0.1 the
    // numbers repeat after ten, so a case must stay below that.
    int draws;
    // Negative when the hitter gains: stealing 40 is -40. Thorns cost him 0.3 of the blow, 606.95
    // * 0.3 = 182.
    int hitterLoss = 0;
    // What LostHP returns. It is not the same as a loss of nothing: the monster to talk to loses 1
    // and still gives false.
    bool lands = true;
};

// A player's hit on a monster draws: 0.05 to land, 0.15 the sound, 0.25 for nothing, 0.35 its luck, 0.45 the
// spread (times 0.995), 0.55 the special gem. Without anything else it takes (1010 - 2 * 200) * 0.995 =
// 606.95.
// clang-format off
const HitCase kHits[] = {
    {"plain", [](Blow&) {}, 606, 6},
    {"a tenth of the attack at least", [](Blow& b) { b.target->SetBaseDefense(600); }, 100, 6},
    {"three in ten land anyway", [](Blow& b) { b.target->SetMingZhongRate(0.1f), b.dice.first = 0.29; }, 621, 6},
    {"missed", [](Blow& b) { b.target->SetMingZhongRate(0.1f), b.dice.first = 0.31; }, 0, 1, 0, false},
    {"forced critical", [](Blow& b) { b.isForced = true; }, 910, 6},
    {"critical by luck", [](Blow& b) { b.mine().baoJi = 360; }, 910, 6},
    {"the second draw is the luck", [](Blow& b) { b.mine().baoJi = 340; }, 606, 6},
    {"half are critical at most", [](Blow& b) { b.mine().baoJi = 900, b.dice.first = 0.25; }, 619, 6},
    {"penetration", [](Blow& b) { b.mine().penetrate = 0.25f; }, 706, 6},
    {"a penetrating hit has it twice", [](Blow& b) { b.mine().penetrate = 0.25f, b.mine().penetrateAddon = 0.4f; }, 781, 6},
    {"no defence below nothing", [](Blow& b) { b.mine().penetrate = 3, b.mine().penetrateAddon = 1; }, 1004, 6},
    {"the factor spares the flat power", [](Blow& b) { b.skill = kUpgraded, b.factor = 0.5f; }, 636, 6},
    {"a boss", [](Blow& b) { b.target->AsMonster()->SetMonsterType(TYPE_MONSTER_BOSS), b.mine().bossHurt = 0.5f; }, 910, 6},
    {"no boss", [](Blow& b) { b.mine().bossHurt = 0.5f; }, 606, 6},
    {"buffs add up", [](Blow& b) { b.hitter->AddBuffer(9), b.target->AddBuffer(12); }, 789, 6},
    {"petrified, but burning", [](Blow& b) { b.target->AddBuffer(83), b.mine().fireHurt = 7; }, 8, 6},
    {"thorns", [](Blow& b) { b.target->AddBuffer(58); }, 606, 7, 182},
    {"the power of skill 12", [](Blow& b) { b.hitter->AddBuffer(73); }, 656, 6},
    {"stolen life", [](Blow& b) { b.hitter->SetHP(100), b.mine().suckHP = 40; }, 606, 6, -40},
    {"a stone: 121 + 84 + 30", [](Blow& b) { b.target = &b.addMonster(3, Fight::kFireStone), b.mine().fireHurt = 7, b.mine().iceHurt = 3; }, 235, 6},
    {"two gems of 50% fire at 0.65", [](Blow& b) { b.player().m_gemEffects = {{.probability = 5000}, {.probability = 5000}}, b.player().m_specialGemHurt.fireHurt = 5; }, 611, 7},
    {"one doesn't", [](Blow& b) { b.player().m_gemEffects = {{.probability = 5000}}, b.player().m_specialGemHurt.fireHurt = 5; }, 606, 7},
    {"a summoned hitter, by the skill that called it", [](Blow& b) {
         // Its own attack is 1, yet the player's 1010 and kUpgraded count, though the skill that
         // strikes is kPlain: 610 * 2 + 30 = 1250, times 0.995 is 1243.
         b.hitter = &b.addMonster(2);
         b.hitter->SetBaseAttack(1);
         b.hitter->SetSummonSourceShape(kTypePlayer, TestWorld::kPlayerId);
         b.hitter->SetSummonSrcSkillID(kUpgraded);
     }, 1243, 6},

    // A monster draws: to land, the sound, its luck, whether the player's refuge counts.
    {"a monster", [](Blow& b) { b.turnAround(), b.mine().refugeHurt = 0.5f; }, 610, 4},
    {"refuge at 0.29", [](Blow& b) { b.turnAround(), b.mine().refugeHurt = 0.5f, b.dice.step = 0.08; }, 410, 4},
    {"a tyrant", [](Blow& b) { b.target = &b.addMonster(3, Fight::kTyrant), b.turnAround(); }, 3000, 4},
    {"a commander feels the rebound at 0.33", [](Blow& b) {
         // Turned around first, so that the commander is the wolf. The step of 0.07 brings the
         // fifth draw to 0.05 + 4 * 0.07 = 0.33, and half of 610 comes back as 305.
         b.turnAround();
         b.hitter->SetIsCommander(true);
         b.target->SetReboundValueScale(0.5f);
         b.dice.step = 0.07;
     }, 610, 5, 305},

    // Between players there is no spread, but a draw for the rebound.
    {"a duel", [](Blow& b) { b.duel(), b.mine().penetrate = 0.25f, b.its().refugeHurt = 0.5f; }, 610, 6},
    {"a duel, penetrating", [](Blow& b) { b.duel(), b.mine().penetrate = 0.25f, b.mine().penetrateAddon = 1, b.its().refugeHurt = 0.5f; }, 635, 6},
    {"a duel, critical resisted", [](Blow& b) { b.duel(), b.mine().baoJi = 400, b.its().kangBao = 100; }, 610, 6},

    {"blocked", [](Blow& b) { b.target->BeginGeDang(500); }, 0, 0, 0, false},
    {"one to talk to", [](Blow& b) { b.target->AsMonster()->SetTouchFunction("Talk"); }, 1, 0, 0, false},
    {"lying, for a basic attack", [](Blow& b) { b.target->PlayActionImmediately("c000", -1), b.world.frame(), b.skill = kBasic; }, 0, 0, 0, false},
    {"lying, for a skill", [](Blow& b) { b.target->PlayActionImmediately("c000", -1), b.world.frame(); }, 606, 8},  // it has a body now, on which two draws place the number
};
// clang-format on

TEST(SkillDamage, HitsTakeWhatTheFormulaSays)
{
    Blow blow;
    for (const HitCase& hit : kHits) {
        SCOPED_TRACE(hit.name);
        blow.restart();
        hit.prepare(blow);
        CSkill skill(blow.skill);
        skill.SetSrcShape(blow.hitter->GetType(), blow.hitter->GetID());
        // Read after prepare, since a case may lower it: the thief of life starts at 100 and ends
        // at 140.
        const int hitterHP = blow.hitter->GetHP();

        blow.dice.load();
        EXPECT_EQ(skill.LostHP(blow.hitter, blow.target, blow.factor, blow.isForced), hit.lands);
        // Must follow the hit at once, because it finds the count from the next number.
        EXPECT_EQ(blow.dice.drawn(), hit.draws);
        EXPECT_EQ(static_cast<int>(Fight::kHP - blow.target->GetHP()), hit.loss);
        EXPECT_EQ(hitterHP - static_cast<int>(blow.hitter->GetHP()), hit.hitterLoss);
    }
}

TEST(SkillDamage, StunsByLevelAndPower)
{
    Blow blow;
    // Loads the dice after the skill is set up, so that roll is the first number CanBeHardStraight
    // can draw.
    const auto stuns = [&](int id, int level, double roll) {
        CSkill skill(id);
        skill.SetSrcShape(kTypePlayer, TestWorld::kPlayerId);
        skill.SetSkillLevel(level);
        Dice{roll}.load();
        return skill.CanBeHardStraight(blow.target);
    };
    // kPlain has a base chance of 0, so it is the missing power alone that lets this one through.
    EXPECT_TRUE(stuns(kPlain, 1, 0.99)) << "nobody has any power";
    blow.target->AsMonster()->SetFinalPower(100);
    EXPECT_TRUE(stuns(kDrifting, 9, 0.19));
    EXPECT_FALSE(stuns(kDrifting, 9, 0.21));
    // At its highest level, 10, the drift of 0.5 joins the base of 0.2, so 0.69 is still below
    // 0.7. Level 9 has just the 0.2.
    EXPECT_TRUE(stuns(kDrifting, 10, 0.69));
    // A highest level of 0 means that there is none to reach, and the chance stays 0.2.
    EXPECT_FALSE(stuns(kLevelless, 10, 0.21));

    // The script answers 5 or -5, far more than may count: 0.7 - 0.3 leaves 0.4, between the two
    // rolls below.
    blow.player().StartScript("stun.lua");
    EXPECT_TRUE(stuns(kDrifting, 10, 0.39)) << "the script takes 0.3 at most";
    EXPECT_FALSE(stuns(kDrifting, 10, 0.41));
    // kLucky has a chance of 1 and the roll is 0, so a refusal can come only from the target:
    // first from this trait, then, with the trait restored, from the skill it is using.
    blow.target->Traits().canBeHard = false;
    EXPECT_FALSE(stuns(kLucky, 1, 0));
    blow.target->Traits().canBeHard = true;
    ASSERT_TRUE(blow.target->UseSkill(kSteadfast));
    EXPECT_FALSE(stuns(kLucky, 1, 0));
}

// The rate of kLucky is 0.9. A first number of 0.39 passes and 0.49 picks the target; 0.40 passes
// and 0.50 picks the hitter.
TEST(SkillDamage, ARandomBuffGoesToEitherSideAndIsTold)
{
    Blow blow;
    blow.world.scene().SetSceneType(Fight::kReporting);
    CSkill skill(kLucky);
    skill.SetSrcShape(kTypePlayer, TestWorld::kPlayerId);
    for (const double first : {0.39, 0.40, 0.90}) {  // then 49 and 50 choose the side; 90 is no buff
        Dice{first}.load();
        skill.RandBufferAdd(blow.hitter, blow.target);
    }
    EXPECT_TRUE(blow.target->GetBuffer(63));
    EXPECT_TRUE(blow.hitter->GetBuffer(9));

    const auto told = blow.world.sentAround<Cmd::tagAddBuffer>();
    // Two records for three tries: the one that gave no buff isn't told either. The test stops
    // here otherwise, as both are indexed below.
    ASSERT_EQ(told.size(), 2u);
    using Fields = std::array<uint32_t, 5>;
    const auto fields = [](const Cmd::tagAddBuffer& r) {
        return Fields{r.type, r.id, r.giverType, r.giverId, r.bufferId};
    };
    // Type and ID of the one who has the buff, then of the giver, who is the player both times,
    // even for the buff on himself.
    EXPECT_EQ(fields(told[0]), (Fields{2, blow.target->GetID(), 1, 1, 63}));
    EXPECT_EQ(fields(told[1]), (Fields{1, 1, 1, 1, 9}));
}

}  // namespace
