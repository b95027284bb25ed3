/*
 * Plays how skills are learned, raised and laid on buttons, the change of career, and the pages
 * around them. Most tests start from the same veteran, take something away from him or set it, and
 * then act through the pages or straight through the player's methods. What is taken away has to
 * go from the server's role too where the server's answer depends on it. The results are read from
 * the client's player, from the server's role, or from the requests that went out in between.
 */
#include <gmock/gmock.h>

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/skills/careerchangepage.h"
#include "Classes/screens/skills/chooseskilltofightpage.h"
#include "Classes/screens/skills/skillangerpage.h"
#include "Classes/screens/skills/skillordinarypage.h"
#include "Classes/screens/skills/skilltalentpage.h"
#include "Classes/screens/skills/skillupgradepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/language.h"
#include "tests/support/played_track.h"

namespace {

// Learned during play: one test brings it to level 2, the other stops at 1. Both lay it on button
// 2.
constexpr int kNewSkill = 16;
// Requests that go out whatever the player does. Left in, they would spoil the tests that expect
// silence.
constexpr int kPing = 125, kServerTime = 117;

class SkillTrack : public PlayedTrack {
protected:
    // What the server is asked while this plays, but for what every client sends all the time.
    std::vector<int> requestsDuring(const std::string& track)
    {
        // The server's list goes on growing from the start of the test, so its length before the
        // track marks where the new requests begin.
        const size_t before = server().requests().size();
        play(track);
        // A copy taken when the track is over, so the list can't change while it is walked
        // through.
        const auto requests = server().requests();
        std::vector<int> numbers;
        for (size_t i = before; i < requests.size(); ++i) {
            // The number is the second byte of a request, so every request has to be at least two
            // bytes long.
            if (const int number = requests[i][1]; number != kPing && number != kServerTime)
                numbers.push_back(number);
        }
        return numbers;
    }
};

TEST_F(SkillTrack, ASkillIsLearnedRaisedAndLaidOnAButton)
{
    ASSERT_TRUE(playFile("skills.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetSkillLevel(kNewSkill), 2);
    EXPECT_EQ(player.GetSkillID(2), kNewSkill);
    // The server has to know the place too, or it would be gone at the next login. If nothing was
    // laid there, at() throws and the test fails.
    EXPECT_EQ(realm().player()->skillSlots.at(2), kNewSkill);
}

TEST_F(SkillTrack, SkillsChangePlacesButTheBlowStays)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const CPlayer& player = *GetMainPlayer();
    const int blow = player.GetSkillID(0), first = player.GetSkillID(1), third = player.GetSkillID(3);
    // The first round swaps: the third skill goes to button 1, and the one that was there moves to
    // 3. The second round tries to put the blow on button 1 and must change nothing, so the same
    // three checks hold for both.
    for (const int skill : {third, blow}) {
        GetMainPlayer()->ClientSetSkillpos(1, skill);
        play("wait 300");
        EXPECT_EQ(player.GetSkillID(0), blow);
        EXPECT_EQ(player.GetSkillID(1), third);
        EXPECT_EQ(player.GetSkillID(3), first);
    }
}

// No page lays it there.
TEST_F(SkillTrack, TheAngerSkillIsOnItsButtonAsSoonAsItIsLearned)
{
    constexpr int kAnger = 5, kSlot = 5;
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    // Both sides have to forget the skill, and the server its button as well. Otherwise the check
    // at the end could be met by what was there before.
    realm().player()->skills.erase(kAnger);
    realm().player()->skillSlots.erase(kSlot);
    player.ForgetSkillID(kAnger);
    player.StudyNewSkill(kAnger, 0);
    play("wait 300");
    EXPECT_EQ(player.GetSkillID(kSlot), kAnger);
}

// Before he changes his career.
TEST_F(SkillTrack, TheBarTellsASwordsmanOfWhatHeCanRaise)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Changed on the client alone. That is enough, because the prompt is read at once, with no
    // word from the server in between.
    GetMainPlayer()->SetOccLevel(0);
    GetMainPlayer()->ForgetSkillID(5);
    EXPECT_EQ(GetPage<CMainBarPage>()->SkillPrompt(), 4);
}

TEST_F(SkillTrack, ALateAnswerNamesTheSkillThatHasRisen)
{
    constexpr int kRisen = 1;  // another one is chosen
    ASSERT_TRUE(playFile("veteran.track"));
    GetPage<CSkillOrdinaryPage>()->Open();
    // A reference to the live list, so the condition below sees the notice as soon as it is added.
    const auto& notices = GetOverlays().skillNotices.m_notices;
    GetMainPlayer()->UpgradeOldSkill(kRisen);
    ASSERT_TRUE(playUntil([&] { return !notices.empty(); }));
    // The table holds the number of a text, not the name itself. It is looked up for the risen
    // skill, so a notice that went by the page's choice would fail.
    const int name = GetSkillTable()->cellToInt32(kRisen, "SKILLNAME");
    EXPECT_THAT(notices[0].text, testing::HasSubstr(ga::language::GetStringByID(name)));
}

TEST_F(SkillTrack, TheFightForShowIsNobodysBusiness)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetPage<CSkillOrdinaryPage>()->Open();
    // The pages fight in a scene of their own. The dummy may not be there yet in the first frames,
    // hence the test for null; it counts as hit once its health is below the full value.
    const auto isDummyHit = [] {
        const CMonster* dummy = GameManager::GetInstance()->m_pPageScene->GetMonsterByID(1);
        return dummy && dummy->GetHP() < dummy->GetMaxHP();
    };
    EXPECT_TRUE(playUntil(isDummyHit));
    // The fight runs for 24 seconds with a tap halfway, and not one request may reach the server
    // apart from the two that are filtered out.
    EXPECT_THAT(requestsDuring("wait 12000\ntap 190 330\nwait 12000"), testing::IsEmpty());
    GetPage<CSkillOrdinaryPage>()->Close();
    // The scene outlives the page, so closing has to clear out the fighters.
    EXPECT_EQ(GameManager::GetInstance()->m_pPageScene->GetChildNumber(), 0);
}

TEST_F(SkillTrack, WhoIsShortOfMoneyAsksForNothing)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The 300 ms let the new sum reach the client. The page must see the 50 and refuse by itself,
    // without asking the server.
    play("server set money 50\nwait 300");
    GetPage<CSkillOrdinaryPage>()->Open();
    EXPECT_THAT(requestsDuring("wait 300\npress skillordinarypage.xml 1006\nwait 500\nshot "
                               "build/tracks/skills/short_of_money.png"),
                testing::IsEmpty());
    EXPECT_EQ(GetMainPlayer()->GetMoney(), 50u);
}

TEST_F(SkillTrack, TheCareerChanges)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Set on both sides: the client's pages go by the player, and the server by its role when it
    // is asked for the change.
    realm().player()->occupationLevel = 0;
    GetMainPlayer()->SetOccLevel(0);
    GetPage<CSkillAngerPage>()->Open();
    play(
        "wait 500\nshot build/tracks/skills/rage_closed.png\npress skillangerpage.xml 6002\n"
        "until npctalkboxpage.xml\nwait 500\nshot build/tracks/skills/mentor.png\npress npctalkboxpage.xml "
        "2000\n"
        "until careerchangepage.xml");
    play(
        "wait 1000\nshot build/tracks/skills/career.png\ntap 150 440\nwait 3000\n"
        "shot build/tracks/skills/career_skill.png");
    EXPECT_GE(GetPage<CCareerChangePage>()->RectOf(4008).left, 1136);  // it has made room
    play("wait 6000\nshot build/tracks/skills/career_skill_over.png");

    // A condition leads to where it can be met, and counts as soon as it is.
    GetPage<CCareerChangePage>()->Close();
    // With the goods gone the condition is open again, and a tap on it leads to the mall. Ten are
    // given back while the page is open, so it has to notice them without being opened anew.
    play("server remove moonlight\nwait 300");
    GetPage<CCareerChangePage>()->Open();
    play("wait 500\ntap 920 396\nuntil shoppingmallpage.xml");
    GetPage<CShoppingMallPage>()->Close();
    play("server give moonlight 10\nwait 300");

    // The master's trial is what he lacks.
    play(
        "press careerchangepage.xml 4000\narrive\nwait 500\nshot build/tracks/skills/trial.png\n"
        "server call autofight\nuntil scorepage.xml 120\nwait 500\nserver scene 1000\narrive\nwait 500");
    // The trial's win is the last condition. The rest makes no sense without it, so the test ends
    // here if it is lacking.
    ASSERT_EQ(GetMainPlayer()->GetVarInt("scenewin_1132"), 1);
    GetPage<CCareerChangePage>()->Open();
    // The same button that led to the trial before now changes the career, as all conditions are
    // met.
    play(
        "wait 500\nshot build/tracks/skills/career_ready.png\npress careerchangepage.xml 4000\nwait 1500\n"
        "shot build/tracks/skills/career_changed.png\nwait 6000\nshot build/tracks/skills/career_after.png");
    EXPECT_EQ(GetMainPlayer()->GetProQuealif(), 1u);
    EXPECT_TRUE(IsPageOpen<CCareerChangePage>());
    play("press careerchangepage.xml 1001\ngone careerchangepage.xml");
}

TEST_F(SkillTrack, TheListsOfSkills)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSkillUpgradePage* page = GetPage<CSkillUpgradePage>();
    page->Open();
    play("wait 500\nshot build/tracks/skills/list.png\ndrag 190 150 190 450 300\nwait 1000");
    // The row is chosen directly, as the drag before it has moved the list. The press of 2001 then
    // learns this skill, and 4004 lays it on button 2.
    page->SetSel(6);
    play(
        "wait 300\nshot build/tracks/skills/list_learnable.png\npress skillupgradepage.xml 2001\nwait "
        "300\nshot build/tracks/skills/list_learned.png");
    EXPECT_EQ(GetMainPlayer()->GetSkillLevel(kNewSkill), 1);
    play("press skillupgradepage.xml 4004\nwait 1000");
    EXPECT_EQ(GetMainPlayer()->GetSkillID(2), kNewSkill);
    page->Close();

    GetPage<CChooseSkillToFightPage>()->Open(false);
    play("wait 500\nshot build/tracks/skills/choice.png\npress chooseskilltofightpage.xml 2000\nwait 300");
    GetPage<CSkillTalentPage>()->Open();
    play("wait 500\nshot build/tracks/skills/talents.png\ntap 100 540\nuntil skillordinarypage.xml");
    EXPECT_FALSE(IsPageOpen<CSkillTalentPage>());

    // Guides point at its rows. For one out of sight they get the last that isn't.
    CSkillOrdinaryPage& skills = *GetPage<CSkillOrdinaryPage>();
    const RECTF last = skills.GetSkillRectfByRenderIndex(7);
    // The rows follow each other without a gap, and y grows upwards: from row 7 to row 1 it is 7 -
    // 1 = 6 heights.
    EXPECT_EQ(skills.GetSkillRectfByRenderIndex(1).top - last.top, 6 * last.Height());
    // Rows count from 1, so 0 is as much out of range as 99. Both give the last row in sight
    // instead of an empty rectangle.
    EXPECT_EQ(skills.GetSkillRectfByRenderIndex(0), last);
    EXPECT_EQ(skills.GetSkillRectfByRenderIndex(99), last);
}

}  // namespace
