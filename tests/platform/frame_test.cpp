// What happens before the game draws a frame, also when it changes what is still to happen.
#include <thread>

#include "platform/tasks.h"

using namespace platform;

namespace {

TEST(TasksTest, ComeFromAnyThreadAndKeepTheirOrder)
{
    constexpr int kThreads = 4, kTasks = 1000;
    std::vector<int> seen[kThreads];
    std::vector<std::thread> threads;
    // The threads only post; the vectors are filled by runPostedTasks on this thread and need no
    // lock.
    for (auto& mine : seen)
        threads.emplace_back([&mine] {
            for (int i = 0; i < kTasks; ++i)
                post([&mine, i] { mine.push_back(i); });
        });
    // Runs while tasks still arrive. The call after the join takes the rest.
    for (int frame = 0; frame < 100; ++frame)
        runPostedTasks();
    for (std::thread& thread : threads)
        thread.join();
    runPostedTasks();
    for (const auto& mine : seen) {
        EXPECT_EQ(mine.size(), kTasks);
        EXPECT_TRUE(std::ranges::is_sorted(mine));
    }
}

TEST(TasksTest, ATaskOfATaskWaitsForTheNextFrame)
{
    int runs = 0;
    // The inner task is queued during a run and must wait, or a task that posts itself would never
    // let a frame begin.
    post([&] { post([&] { ++runs; }); });
    runPostedTasks();
    EXPECT_EQ(runs, 0);
    runPostedTasks();
    EXPECT_EQ(runs, 1);
}

}  // namespace
