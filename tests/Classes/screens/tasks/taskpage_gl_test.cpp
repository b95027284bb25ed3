/*
 * Opens the task page over small tables of its own and taps at the places the page reports for its
 * tasks. One test follows a task to where it leads, the other pays gold to finish a task of the
 * union. Rows, prices and progress are all set up before the page opens, so the numbers in the
 * tests refer to the tables written here.
 */
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/taskpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "platform/files.h"
#include "tests/support/played_track.h"

namespace {

class TaskPage : public PlayedTrack {
protected:
    void SetUp() override
    {
        // The tables go into the download folder before the track is played, so that the game
        // finds them when it reads its data.
        const auto write = [](const char* name, const char* text) {
            ASSERT_TRUE(platform::files::write(platform::files::downloadFolder() + name, text));
        };
        write("data/task.csv",
              "tasks\nID,TTYPE,TNAME,TDESTDESC,TLEVEL,TASKALLTIME,TAYMONEY,TAYGOLD,TPAYEXP,TAYMLJH,TAYRYZ,"
              "TAYTL,"
              "REWARDGOODS,TTARGETRANSNPC,TFINISHNPC\n"
              "1,2,60501,60502,1,1,100,5,20,7,3,6,dew:2:1:60:29,herbalist,herbalist\n"
              "2,2,60503,60504,1,4,180,0,0,0,0,0,,herbalist,herbalist\n"
              "3,6,60505,60506,1,8\n4,2,60507,60508,1,1\n");
        write("data/unioncircletask.csv",
              "prices\nID,REWARD,QUICKFINISHNEEDGOLD\n0,moonlight:1:2:60:31\n1,,20\n");
        ASSERT_TRUE(playFile("veteran.track"));
        PlayerTasks& tasks = GetMainPlayer()->m_tasks;
        // Task 4 is finished with a progress of 1, while 1 and 2 are accepted with 0.
        for (const int id : {1, 2, 4})
            tasks.circle[id] = {
                .id = id, .progress = id == 4, .state = id == 4 ? taskItem::kFinished : taskItem::kAccepted};
        tasks.unionTask = {.id = 3, .progress = 5, .state = taskItem::kAccepted};
        OpenPage<CTaskPage>();
    }

    static std::string tapOn(const RECTF& rect)
    {
        const POINTF middle = Centre(rect);
        return "tap " + std::to_string(middle.x) + " " + std::to_string(middle.y) + "\nwait 100\n";
    }
};

TEST_F(TaskPage, AGuideBringsATaskIntoSightAndItsButtonLeadsThere)
{
    play(
        "wait 100\nshot build/tracks/tasks/first.png\ndrag 300 100 300 300 300\nwait 100\nshot "
        "build/tracks/tasks/last.png");
    CTaskPage& page = *GetPage<CTaskPage>();
    // No task has this number, so the place is empty.
    EXPECT_EQ(page.GetTaskRenderRect(9), RECTF());
    const RECTF first = page.GetTaskRenderRect(4), second = page.GetTaskRenderRect(1);
    EXPECT_GT(first.top, second.bottom);
    // The button of a task closes the page, makes it the tracked task and queues commands that
    // lead the player there.
    play("wait 100\nshot build/tracks/tasks/guided.png\n" + tapOn(second));
    EXPECT_FALSE(page.IsVisible());
    EXPECT_EQ(GetTrackedTask().id, 1);
    EXPECT_FALSE(GetMainPlayer()->m_autoCommands.empty());
}

TEST_F(TaskPage, GoldFinishesATaskOfTheUnionAfterAQuestion)
{
    // Replaces the script that would finish the task with one that notes its number, so the test
    // can tell whether it was called.
    GetMainPlayer()->ExecuteString(
        "function s_quickfinishtask(task) GetMainPlayer():SaveVarInt('asked', task) end");
    // The button lies outside the rectangle of the task itself, 51 units away from its middle.
    const RECTF button = Moved(GetPage<CTaskPage>()->GetTaskRenderRect(3), 0, -51);
    const std::string ask = "wait 100\n" + tapOn(button) + "until msgboxpage.xml\n";
    // The price in the table is 20. With 19 the same answer to the question must not call the
    // script, so the note stays 0; with 20 it becomes 3, the number of the task.
    GetMainPlayer()->SetGold(19);
    play(ask + "press msgboxpage.xml 1002\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("asked"), 0);
    GetMainPlayer()->SetGold(20);
    play(ask + "shot build/tracks/tasks/question.png\npress msgboxpage.xml 1002\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("asked"), 3);
    EXPECT_TRUE(GetPage<CTaskPage>()->IsVisible());
}

}  // namespace
