// Whole fights in the sample world's stage. FIGHT_MINUTES=60 fights it again and again for so much game time,
// and prints the memory in use after each; FIGHT_OCCUPATION=3 leaves that to a beginner.
#include <gmock/gmock.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <set>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/data/skill_set.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "tests/support/long_runs.h"
#include "tests/support/played_track.h"
#include "tests/support/source_path.h"

namespace {

// The scene where the fights take place. Scene 1000 is where the player stands before and after.
constexpr int kStage = 1001;
// 30 frames a second for 60 seconds, 1800 in all.
constexpr int kFramesOfMinute = 30 * 60;

// A record as the server has heard it.
using Report = std::vector<uint8_t>;

// Sub-codes count from 1000 on.
int kindOf(const Report& report)
{
    // An extended message carries its real kind in subCode: sub-code 92 becomes 1092, while a
    // plain 28 stays 28. So the two can stand in one list of numbers.
    const auto header = RecordReader(report).as<Cmd::tagGameMsgEx>();
    return header.byParam == Cmd::kExtendedMessage ? 1000 + header.subCode : header.byParam;
}

// Carries a player from the login through a whole stage. logIn comes first, then enter or win, and
// win enters by itself. Their assertions end just the method they stand in, so a caller has to
// wrap them in ASSERT_NO_FATAL_FAILURE to stop as well. frames_ and openings_ go on counting over
// several fights.
class Fight : public PlayedTrack {
public:
    // logIn has put screens_ in place of the game's own, and screens_ goes with this object.
    // Without the exchange the game would keep a pointer to it.
    ~Fight() override { SetWorldUi(gameScreens_); }

    // As the veteran; or a beginner of this occupation takes his place.
    void logIn(unsigned occupation = 0)
    {
        // The role is replaced before the track logs in, so the client meets the beginner from the
        // start. He keeps the veteran's name; 0 leaves the veteran as he is.
        if (host::Role& veteran = realm().roles.front(); occupation != 0)
            veteran = realm().makeRole(veteran.name, static_cast<int>(occupation));
        play("include " + sourcePath("sample/tracks/veteran.track"));
        ASSERT_EQ(GetCurrentSceneID(), 1000);
        // Done after the login, which needs the game's real pages. The ones that were set before
        // are kept for the destructor.
        gameScreens_ = SetWorldUi(&screens_);
    }

    void enter()
    {
        EnterScene(kStage);
        play("arrive");
        ASSERT_EQ(GetCurrentSceneID(), kStage);
    }

    // Lets the automatic fight run frame by frame until the stage is won. It fails if the player
    // dies or if four minutes of game time, 7200 frames, go by.
    void win()
    {
        ASSERT_NO_FATAL_FAILURE(enter());
        play("server call autofight");
        bool isWayOpen = false;
        // The limit is counted from the present frames_, since earlier fights have already added
        // theirs.
        for (const int end = frames_ + 4 * kFramesOfMinute; !GetMainPlayer()->GetIsWinInCopy(); ++frames_) {
            ASSERT_LT(frames_, end) << "in wave " << GetCurrentScene()->GetCurRefreshNum();
            ASSERT_GT(GetMainPlayer()->GetHP(), 0u);
            runner_.frame(nullptr);
            // exchange hands back the last frame's state, so an opening counts when it begins and
            // not for each frame it lasts: closed, open, open, closed, open makes two.
            const bool wasOpen = std::exchange(isWayOpen, GetCurrentScene()->InShowGoState());
            openings_ += isWayOpen && !wasOpen;
        }
    }

    // Those of fights, from the end of the stage's loading on, without their headers' numbers and times.
    std::vector<Report> reports()
    {
        std::vector<Report> heard;
        for (Report& report : server().requests()) {
            // Numbers and times differ from launch to launch and would spoil a comparison. What
            // kindOf reads lies outside these 15 bytes. A report must have at least 17.
            std::memset(&report[2], 0, 15);
            // Loading starts the list over, so of several visits the last one remains.
            if (kindOf(report) == 23)
                heard.clear();
            // Keeps loading, arrival, deaths, the check of the battle and its end; whatever else
            // the client sends would depend on the moment.
            if (std::ranges::count(std::array{23, 1092, 28, 1282, 1094}, kindOf(report)))
                heard.push_back(std::move(report));
        }
        return heard;
    }

protected:
    WorldUi screens_;  // none of them
    WorldUi* gameScreens_ = nullptr;
    int frames_ = 0;
    int openings_ = 0;
};

TEST_F(Fight, IsWonByTheAutomaticFightAndReported)
{
    ASSERT_NO_FATAL_FAILURE(logIn());
    const uint32_t money = GetMainPlayer()->GetMoney();
    ASSERT_NO_FATAL_FAILURE(win());
    CPlayer& player = *GetMainPlayer();
    // Four waves have three ways between them.
    EXPECT_EQ(openings_, 3);

    constexpr size_t kMonsters = 4 + 5 + 6 + 3;
    const std::vector<Report> heard = reports();
    // Two reports on arrival, a death for each of the 18 monsters, and two at the end, in exactly
    // this order. The lines below rely on it, as heard.back() has to be the result.
    std::vector<int> numbers, expected{23, 1092};
    expected.insert(expected.end(), kMonsters, 28);
    expected.insert(expected.end(), {1282, 1094});
    std::ranges::transform(heard, std::back_inserter(numbers), kindOf);
    ASSERT_EQ(numbers, expected);

    const auto arrival = sent<Cmd::tagPlayerLoadingFinished>().back();
    EXPECT_EQ(arrival.sceneid, 1001u);
    EXPECT_EQ(arrival.id, player.GetID());
    EXPECT_STREQ(arrival.name, "沈归舟");
    EXPECT_EQ(sent<Cmd::tagSingleSceneRequest>().back().lastTime, 0u);

    // The tens of a monster's id are its wave. The boss's guards may die with him, by nobody's hand.
    std::vector<uint32_t> waves;
    uint32_t kills = 0;
    for (const auto& death : sent<Cmd::tagShapeDied>()) {
        // Integer division drops the last digit: 9011 gives 901 and so wave 1, 9041 gives 904 and
        // so wave 4.
        waves.push_back(death.bekillid / 10 - 900);
        // A death without a killer is accepted in the fourth wave alone. In an earlier one it
        // still counts as a kill here, and the check of killerid below fails.
        const bool isKill = death.killerid != 0 || waves.back() < 4;
        kills += isKill;
        EXPECT_EQ(static_cast<int>(death.sceneid), realm().visit.objectId);
        EXPECT_EQ(death.bekilltype, 2u);
        EXPECT_EQ(death.killerid, isKill ? player.GetID() : 0);
        EXPECT_EQ(death.killertype, isKill ? 1u : 0);
        // Anywhere on the stage: x from 0 to 56, y from -4 to -0.8.
        EXPECT_NEAR(death.x, 28, 28);
        EXPECT_NEAR(death.y, -2.4, 1.6);
    }
    EXPECT_THAT(waves, testing::ElementsAre(1, 1, 1, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4));

    const auto check = sent<Cmd::tagBattleCheck>().back();
    EXPECT_EQ(check.sceneid, 1001u);
    EXPECT_EQ(check.level, 0u);
    EXPECT_GT(check.x, 40);
    EXPECT_EQ(check.maxHP, player.GetMaxHP());
    EXPECT_EQ(check.maxMP, player.GetMaxMP());
    EXPECT_GT(check.skills, 10u);
    EXPECT_GT(check.damageTaken, 0u);
    EXPECT_GT(check.mpSpent, 0u);
    // Each frame is 33 ms. The two slow seconds count as 200 ms instead of 2000, hence 1800 less.
    EXPECT_NEAR(check.milliseconds, frames_ * 33 - 1800, 300)
        << "two seconds passed at a tenth of their speed";
    EXPECT_EQ(check.kills, kills);
    EXPECT_GT(check.hits, kills);

    const auto result = sent<Cmd::tagClientSceneOver>().back();
    EXPECT_NEAR(result.seconds, check.milliseconds / 1000.0, 6) << "but for the gathering of the loot";
    EXPECT_EQ(result.result, 0);
    EXPECT_EQ(result.count, check.rewards);
    std::map<std::string, uint32_t> loot;
    // The goods follow the fixed part of the record, so reading starts after sizeof result and
    // goes on for count entries.
    for (const auto& goods :
         RecordReader(heard.back()).entries<Cmd::tagClientSceneOver::Goods>(sizeof result, result.count)) {
        EXPECT_EQ(goods.monsterId, 0u);
        loot[std::string(Cmd::text(goods.name))] = goods.count;
    }
    // Equal sizes show that no name came twice, since the map would have merged them.
    ASSERT_EQ(loot.size(), result.count);
    EXPECT_GE(loot.size(), 3u);
    // Looking up "money" adds a 0 to the map if no coins were dropped, which does no harm now that
    // its size has been checked.
    EXPECT_EQ(player.GetMoney(), money + loot["money"] + 150);
}

TEST(Fights, TakeTheSameCourseFromTheSameSeed)
{
    // Two launches have to live and end within one test, so the fixture is made by hand. gtest
    // then calls no SetUp or TearDown for it, and TestBody is there because the class would be
    // abstract without it.
    struct Launch : Fight {
        void TestBody() override
        {
            logIn(2);
            // Seeded after the login, which may draw numbers of its own, and before the stage
            // draws its first.
            srand48(7);
            enter();
            play("server call autofight");
            // Not "wait": by the clock's fraction from the last launch that may take a frame more.
            for (int frame = 0; frame < kFramesOfMinute / 2; ++frame)
                runner_.frame(nullptr);
            // Ends the fight by the clock after 900 frames, so both launches stop at the same one.
            GetCurrentScene()->SetSceneTime(true, 0);
            play("wait 200");
        }
    };
    const auto fight = [] {
        Launch game;
        game.TestBody();
        return game.reports();
    };
    const std::vector<Report> first = fight();
    // Two nearly empty lists would be equal as well, so there must have been some fighting.
    EXPECT_GT(first.size(), 8u);
    // Compared within EXPECT_TRUE, which prints no bytes when it fails.
    EXPECT_TRUE(fight() == first);
}

TEST_F(Fight, IsLostWhenTimeIsUpAndTheFallenComeBack)
{
    ASSERT_NO_FATAL_FAILURE(logIn());
    ASSERT_NO_FATAL_FAILURE(enter());
    CPlayer& player = *GetMainPlayer();
    // With one point left, the first blow that lands is enough.
    player.SetHP(1);
    ASSERT_TRUE(playUntil([&] { return player.GetHP() == 0; })) << "the monsters come for him";
    const float x = player.GetPosX();
    const uint32_t gold = player.GetGold();
    // Costs 20 gold, and he gets up where he fell with full health.
    player.Relive(3, 20, 3);
    ASSERT_TRUE(playUntil([&] { return player.GetHP() == player.GetMaxHP(); }));
    EXPECT_EQ(player.GetPosX(), x);
    EXPECT_EQ(player.GetGold(), gold - 20);

    // Cuts the remaining time to almost nothing instead of playing it out. The report still names
    // the stage's full 300 seconds, and a result of 1 where a win has 0.
    GetCurrentScene()->SetSceneTime(true, 100);
    play("wait 500");
    const auto result = sent<Cmd::tagClientSceneOver>().back();
    EXPECT_EQ(result.seconds, 300u);
    EXPECT_EQ(result.result, 1);
    EXPECT_FALSE(player.GetIsWinInCopy());
}

// The link breaks while the stage loads, and again when the server hears that the boss has fallen.
class BrokenFight : public Fight {
protected:
    void winDespite(const std::function<void(host::GameLink&)>& trouble)
    {
        constexpr uint32_t kBoss = 9041;
        // Waits for the question that follows a lost link and agrees to it.
        const std::string reconnect = "until msgboxpage.xml 400\npress msgboxpage.xml 1002\nwait 1000";
        ASSERT_NO_FATAL_FAILURE(logIn());
        EnterScene(kStage);
        play("until waitingenterscenepage.xml\nserver cut\ngone waitingenterscenepage.xml\n" + reconnect);
        // Exactly one loading and one arrival: after the cut the stage is neither left unreported
        // nor entered twice.
        const std::vector<Report> loaded = reports();
        ASSERT_EQ(loaded.size(), 2u);
        EXPECT_EQ(kindOf(loaded[1]), 1092);

        // Stays with the server after this method has returned, so it holds its own copy of
        // trouble. Other deaths pass without any trouble.
        server().setAnswer(host::Request::Game, 28, [=](host::GameLink& link, const RecordReader& request) {
            if (request.as<Cmd::tagShapeDied>().bekillid == kBoss)
                trouble(link);
        });
        play("server call autofight\n" + reconnect);
        EXPECT_TRUE(playUntil([] { return GetMainPlayer()->GetIsWinInCopy(); }));
        constexpr const char* kStagesWon = "ACTIVITY_9001";
        EXPECT_EQ(numberOf(*realm().player(), kStagesWon), 1) << "though it may have been reported twice";
    }
};

TEST_F(BrokenFight, IsReportedAndSettledOnTheNextLink)
{
    winDespite([](host::GameLink& link) { link.cut(); });
}

TEST_F(BrokenFight, IsSettledThoughTheServerFellSilent)
{
    // An hour of silence on a link that isn't cut. No error tells the client about it, so it has
    // to notice by itself.
    winDespite([](host::GameLink& link) { link.pause(3'600'000); });
}

TEST_F(Fight, EverySkillHurtsOrHelps)
{
    ASSERT_NO_FATAL_FAILURE(logIn());
    ASSERT_NO_FATAL_FAILURE(enter());
    CScene& scene = *GetCurrentScene();
    CPlayer& player = *GetMainPlayer();
    play("wait 1000");
    // The monsters stand still from here on, so hits and losses come from the skill alone.
    for (CMonster* monster : scene.Monsters())
        monster->SetIsDefaultAI(false);
    CMonster& target = *scene.GetMonsterByID(9011);
    // A million points outlast all the skills together, and the same target serves to the end.
    target.SetMaxHP(1'000'000);
    target.SetHP(1'000'000);
    target.SetMingZhongRate(1);

    // The number of his hits.
    const auto use = [&](int skill, int presses = 1) {
        player.DeleteAllBuffer();
        // Half of his health leaves room for a healing skill to show.
        player.SetHP(player.GetMaxHP() / 2);
        player.SetMP(player.GetMaxMP());
        player.SetNq(100);
        player.SetPosXY(2, -2.4f);
        player.SetDir(90);
        for (CMonster* monster : scene.Monsters())
            monster->DeleteAllBuffer();
        target.CancelHurtCount();
        target.StopMove(false);
        target.SetPosXY(4, -2.4f);
        const uint32_t hits = scene.m_figures.hits;
        EXPECT_TRUE(player.UseSkill(skill));
        for (int i = 1; i < presses; ++i) {
            play("wait 350");
            // Further presses may come while the first skill is still running, so their answer
            // isn't checked; the number of hits tells whether they were taken.
            player.UseSkill(skill);
        }
        EXPECT_TRUE(playUntil(
            [&] { return !player.IsSkillRunning() && !target.IsInHardStraight() && !target.IsFloating(); }));
        play("wait 200");
        return scene.m_figures.hits - hits;
    };
    EXPECT_EQ(use(100), 1u);
    EXPECT_EQ(use(100, 2), 2u);
    EXPECT_EQ(use(100, 3), 3u);

    for (int skill = 1; skill < 100; ++skill) {
        // The ids have gaps, which are skipped.
        if (!GetSkillTable()->row(skill))
            continue;
        SCOPED_TRACE(skill);
        player.m_skills.levels[skill] = 1;
        const bool hurts = use(skill) > 0;
        // Two kinds of buffer count as help, and so does healing by more than 50 points above the
        // half he began with.
        const bool helps =
            player.GetBuffer(9) || player.GetBuffer(10) || player.GetHP() > player.GetMaxHP() / 2 + 50;
        // With two truth values, unequal means exactly one: a skill that does nothing fails just
        // as one that does both.
        EXPECT_NE(hurts, helps);
        EXPECT_EQ(player.GetChangeGroup() != 0, GetSkillTable()->cellToInt32(skill, "SKILLTYPE") == 1)
            << "angered";
    }
    use(1);
    // It stood at 4 when the skill began.
    EXPECT_GT(target.GetPosX(), 5) << "knocked back";
    player.m_skills.levels[303] = 1;
    use(303);
    // He starts 2 to the left of the target, so he has to pass it.
    EXPECT_GT(player.GetPosX(), target.GetPosX() + 1) << "behind him";
}

// Each calling, by its keys, against one enemy who stands firm.
class FightByHand : public Fight, public testing::WithParamInterface<int> {
protected:
    void begin()
    {
        // Taught here, because the role must have its skills before it logs in. logIn is then
        // called without an occupation, or it would replace the role once more.
        host::Role& role = realm().roles.front();
        role = realm().makeRole(role.name, GetParam());
        host::Realm::teach(role, 5, 1);
        ASSERT_NO_FATAL_FAILURE(logIn());
        ASSERT_NO_FATAL_FAILURE(enter());
        play("wait 1000");
        for (CMonster* monster : GetCurrentScene()->Monsters()) {
            monster->SetIsDefaultAI(false);
            monster->StopMove(false);
            // Out of the way, 20 to the right of the player's place. The enemy is fetched back by
            // stand.
            monster->SetPosXY(kPlace + 20, -2.4f);
        }
        enemy_ = GetCurrentScene()->GetMonsterByID(9011);
        enemy_->SetMaxHP(1'000'000);
        enemy_->SetHP(1'000'000);
        enemy_->SetMingZhongRate(1);
        // For an hour no blow makes him stagger, so he stays within reach of the next.
        enemy_->BeginCannotHardStraight(3'600'000);
    }

    // The player looks to the right, and has him there or behind him.
    void stand(float distance)
    {
        CPlayer& player = *GetMainPlayer();
        player.SetPosXY(kPlace, -2.4f);
        player.SetDir(90);
        player.SetMP(player.GetMaxMP());
        enemy_->SetPosXY(kPlace + distance, -2.4f);
    }

    static constexpr float kPlace = 10;
    CMonster* enemy_ = nullptr;
};

TEST_P(FightByHand, StrikesWhoIsBehindUnlessSteeredAway)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    // A reference, so each later look at it gives the present figure without asking the scene
    // again.
    const uint32_t& hits = GetCurrentScene()->m_figures.hits;
    const std::string strike = "key 72 down\nwait 100\nkey 72 up\nwait 1500\n";
    stand(-1.5f);
    play(strike);
    EXPECT_GT(hits, 0u);

    // A copy this time, to compare the moving figure with.
    const uint32_t before = hits;
    stand(-1.5f);
    // Key 68 is D, which steers to the right while the enemy stands to the left. The blow then has
    // to go where he is steered.
    play("key 68 down\n" + strike + "key 68 up");
    EXPECT_EQ(hits, before);
}

TEST_P(FightByHand, TappedSkillsFollowEachOtherAndStrike)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    CPlayer& player = *GetMainPlayer();
    const uint32_t& hits = GetCurrentScene()->m_figures.hits;
    std::vector<int> skills;
    std::set<int> striking;  // the others help him
    for (const int slot : {1, 2, 3, 4}) {
        const int skill = skills.emplace_back(player.GetSkillID(slot));
        // A skill whose stages name no function is taken for one that helps, and is not expected
        // to hit anybody.
        if (!CSkillSet::GetInstance()->GetSkillStagesInfo(skill)->functionname.empty())
            striking.insert(skill);
    }

    // His own game says when his skills end.
    CPlayer& mate = *GetCurrentScene()->AddObject(std::make_unique<CPlayer>());
    mate.GetPlayerFinalProperty()->hp = 100;
    constexpr int kMateBegins = 16, kMateGoesOn = kMateBegins + 30;

    constexpr int kKeys[] = {'J', 'K', 'L', 0xBA};
    constexpr int kUnhurried = 18, kHasty = 4;  // frames from tap to tap
    // Slow and quick taps, each with and without the attack key held down.
    for (const auto& [gap, holdsAttack] :
         {std::pair(kUnhurried, false), {kUnhurried, true}, {kHasty, false}, {kHasty, true}}) {
        SCOPED_TRACE(testing::Message() << gap << " frames, attack held: " << holdsAttack);
        stand(1.5f);
        player.ResetSkillCoolDownTime();
        runner_.key('H', holdsAttack);
        std::vector<int> begun;
        std::set<int> struck;
        for (int frame = 0; frame < 150; ++frame) {
            for (int i = 0; i < std::ssize(kKeys); ++i) {
                // Key i goes down in frame i x gap and up two frames later: with a gap of 4 that
                // is down at 0, 4, 8, 12 and up at 2, 6, 10, 14.
                if (const int since = frame - i * gap; since == 0 || since == 2)
                    runner_.key(kKeys[i], since == 0);
            }
            if (frame == kMateBegins) {
                mate.SetHP(100);
                EXPECT_TRUE(mate.UseSkill(player.GetSkillID(0)));
            }
            // 30 frames on, the mate must still be busy with his attack, whatever the main player
            // has begun in the meantime.
            if (frame == kMateGoesOn) {
                EXPECT_TRUE(mate.IsSkillRunning());
            }
            const uint32_t before = hits;
            runner_.frame(nullptr);
            const int skill = player.GetCurSkill() ? player.GetCurSkill()->GetSkillID() : 0;
            // Frames without a skill or with the plain attack are left out, as a held attack may
            // slip in between.
            if (skill == 0 || skill == player.GetSkillID(0))
                continue;
            // Noted when it changes, so a skill that lasts many frames is listed once, and one
            // that came back later would be listed again and fail.
            if (begun.empty() || begun.back() != skill)
                begun.push_back(skill);
            // The hit is credited to the skill that runs after the frame in which the figure rose.
            if (hits > before)
                struck.insert(skill);
        }
        // A key left down would reach into the next round.
        runner_.key('H', false);
        play("wait 1500");
        EXPECT_EQ(begun, skills);
        EXPECT_EQ(struck, striking);
    }
}

TEST_P(FightByHand, ATappedSkillFollowsABlowThatMisses)
{
    ASSERT_NO_FATAL_FAILURE(begin());
    CPlayer& player = *GetMainPlayer();
    const int attack = player.GetSkillID(0), tapped = player.GetSkillID(1);
    // The cache has to hold the attack before its extra time can be set below.
    player.PreLoadSkill(attack);
    constexpr int kFrame = 33;
    // Tries 0, 8, 16, 24 and 32 ms, spread over one frame, since the moment at which a blow ends
    // may fall anywhere between two frames.
    for (int late = 0; late < kFrame; late += 8) {
        SCOPED_TRACE(testing::Message() << "frames that fall " << late << " ms later");
        // 20 away is out of reach, so the blow hits nobody and the tapped skill can't wait for a
        // hit.
        stand(20);
        player.ResetSkillCoolDownTime();
        player.GetSkillFromCache(attack)->GetSkillExInfo()->mSkillElapseAdd = late;
        play("key 72 down\nwait 30\nkey 72 up\nkey 74 down\nwait 30\nkey 74 up");
        // The tap must not break off the blow; it has to wait for its turn.
        ASSERT_EQ(player.GetCurSkill()->GetSkillID(), attack);
        play("wait 400");
        EXPECT_EQ(player.GetCurSkill()->GetSkillID(), tapped);
        play("wait 1500");
    }
}

// The end of Range is left out, so the callings are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Callings, FightByHand, testing::Range(1, 5));

// An app may end its process whenever it likes, without a word to the game.
TEST_F(Fight, LetsTheProcessEnd)
{
    // The child process starts the test program anew and runs this test from its beginning,
    // instead of going on from a fork in the middle of threads.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    setenv("LSAN_OPTIONS", "detect_leaks=0", 1);  // what still stands then isn't lost
    const auto endInFight = [this] {
        logIn();
        enter();
        play("server call autofight\nwait 6000");
        // std::exit doesn't destroy local or member objects of the running test, so the folder
        // would stay on the disk.
        std::filesystem::remove_all(folder_.path());  // no destructor will
        // HasFailure turns a failed login or entry into exit code 1, which the parent sees as a
        // failure.
        std::exit(HasFailure());
    };
    EXPECT_EXIT(endInFight(), testing::ExitedWithCode(0), "");
}

TEST_F(Fight, GoesOnForHoursInTheSameMemory)
{
    constexpr int kWarmUp = 5;
    // Without the setting there are no minutes to fight, and the test is skipped.
    const int minutes = static_cast<int>(setting("FIGHT_MINUTES", 0));
    if (minutes == 0)
        GTEST_SKIP();
    ASSERT_NO_FATAL_FAILURE(logIn(setting("FIGHT_OCCUPATION", 0)));
    size_t warm = 0;
    // frames_ grows in win alone, so the minutes are those of fighting; the way home and the
    // waiting come on top.
    for (int fight = 1; frames_ < minutes * kFramesOfMinute; ++fight) {
        play("server set VIT_POINT 100");  // each fight costs some
        ASSERT_NO_FATAL_FAILURE(win());
        ReturnToMainLoopGame();
        play("arrive\nwait 61000");  // pictures that are no longer shown are kept for a while
        // Swapping with an empty string gives the log's memory back, which clearing need not do.
        // Otherwise the growing log would look like a leak.
        std::string().swap(log_);
        const size_t memory = heapInUse();
        std::printf("minute %5.1f: %zu KB in use\n", static_cast<double>(frames_) / kFramesOfMinute,
                    memory / 1024);
        std::fflush(stdout);
        if (fight == kWarmUp)
            warm = memory;
        // The first five fights fill the caches and aren't judged. After them the memory may rise
        // by less than 2000 KB above that of the fifth, however many fights follow.
        ASSERT_TRUE(fight <= kWarmUp || memory < warm + 2000 * 1024)
            << "beyond what Lua collects now and then";
    }
}

TEST_F(PlayedTrack, AWonStageIsFoughtAndWonAgain)
{
    ASSERT_TRUE(playFile("fight_again.track"));
    std::vector<int> results;
    // Two reports of an ended stage, both won: the second fight really took place and was not the
    // first reported again.
    for (const auto& end : sent<Cmd::tagClientSceneOver>())
        results.push_back(static_cast<int>(end.result));
    EXPECT_THAT(results, testing::ElementsAre(0, 0));

    // The first card brought dew, the next one brings coins.
    const auto coins = GetMainPlayer()->GetMoney();
    play("tap 568 60\ntap 568 60\nwait 2000\npress scorepage.xml 10000\nwait 500");
    EXPECT_GT(GetMainPlayer()->GetMoney(), coins);
}

TEST_F(PlayedTrack, FightEndsInAWin)
{
    ASSERT_TRUE(playFile("fight.track"));
    EXPECT_TRUE(GetMainPlayer()->GetIsWinInCopy());
}

}  // namespace
