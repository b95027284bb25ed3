/*
 * Collects tasks under a mutex and runs them in a batch on the thread that calls runPostedTasks().
 */
#include "platform/tasks.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace platform {

namespace {
std::mutex g_mutex;
std::vector<std::function<void()>> g_tasks;
std::atomic<std::thread::id> g_renderThread;
}  // namespace

void post(std::function<void()> task)
{
    const std::lock_guard lock(g_mutex);
    g_tasks.push_back(std::move(task));
}

void runPostedTasks()
{
    g_renderThread = std::this_thread::get_id();
    std::vector<std::function<void()>> due;
    {
        const std::lock_guard lock(g_mutex);
        // The lock is held for the swap only, so a running task can post without a deadlock.
        due.swap(g_tasks);
    }
    for (const auto& task : due)
        task();
}

void clearPostedTasks()
{
    // Declared before the lock and so destroyed after it is released: what a dropped task frees
    // may call post().
    std::vector<std::function<void()>> dropped;
    const std::lock_guard lock(g_mutex);
    dropped.swap(g_tasks);
}

bool isRenderThread()
{
    return g_renderThread.load() == std::this_thread::get_id();
}

}  // namespace platform
