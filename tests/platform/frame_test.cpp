// What happens before the game draws a frame, also when it changes what is still to happen.
#include <thread>

#include "platform/frame_callbacks.h"
#include "platform/notifications.h"
#include "platform/tasks.h"

using namespace platform;

namespace {

TEST(TasksTest, ComeFromAnyThreadAndKeepTheirOrder)
{
    constexpr int kThreads = 4, kTasks = 1000;
    std::vector<int> seen[kThreads];
    std::vector<std::thread> threads;
    for (auto& mine : seen)
        threads.emplace_back([&mine] {
            for (int i = 0; i < kTasks; ++i)
                post([&mine, i] { mine.push_back(i); });
        });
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
    post([&] { post([&] { ++runs; }); });
    runPostedTasks();
    EXPECT_EQ(runs, 0);
    runPostedTasks();
    EXPECT_EQ(runs, 1);
}

TEST(FrameCallbacksTest, MayAddAndRemoveEachOther)
{
    std::string calls;
    int first = 0, second = 0, added = 0;
    first = addFrameCallback([&](float) {
        calls += '1';
        removeFrameCallback(first);
        removeFrameCallback(second);
        added = addFrameCallback([&](float) { calls += 'a'; });
    });
    second = addFrameCallback([&](float) { calls += '2'; });
    const int third = addFrameCallback([&](float seconds) { calls += seconds == 0.5f ? '3' : '?'; });
    runFrameCallbacks(0.5f);
    EXPECT_EQ(calls, "13");
    runFrameCallbacks(0.5f);
    EXPECT_EQ(calls, "133a");
    removeFrameCallback(third);
    removeFrameCallback(added);
}

TEST(NotificationsTest, ReachWhoeverStillListens)
{
    std::string calls;
    Subscription second;
    const Subscription first("back", [&] {
        calls += '1';
        second = {};
    });
    second = Subscription("back", [&] { calls += '2'; });
    const Subscription other("gone", [&] { calls += '?'; });
    Subscription third("back", [&] { calls += '3'; });
    const Subscription moved = std::move(third);
    notify("back");
    EXPECT_EQ(calls, "13");
}

}  // namespace
