/*
 * Holds one app with its flags and turns the driver's calls into calls on that app. Until
 * surfaceCreated() has launched it, frames, touches, pause and resume do nothing. Touches are kept
 * by finger id between calls, so that each one handed on carries its start and previous point.
 */
#include "platform/loop.h"

#include <atomic>
#include <map>
#include <utility>
#include <vector>

#include "platform/clock.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/program.h"
#include "platform/gl/state.h"
#include "platform/gl/texture.h"
#include "platform/gl/view.h"
#include "platform/tasks.h"

namespace platform {

namespace {

std::unique_ptr<App> g_app;
bool g_launched = false;
bool g_paused = false;
// Atomic because a signal may set it while the loop reads it.
std::atomic<bool> g_quit = false;  // signals set it, too
double g_interval = 1.0 / 60;
std::map<int, Touch> g_fingers;

}  // namespace

void install(std::unique_ptr<App> app)
{
    g_app = std::move(app);
    g_launched = false;
    g_paused = false;
    g_quit = false;
    g_fingers.clear();
}

App* app()
{
    return g_app.get();
}

bool surfaceCreated(int width, int height)
{
    if (!g_app)
        return false;
    gl::invalidateState();
    gl::view().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
    // Programs and textures come back before the app is told, so it can use them at once. The
    // default state is set last, over whatever the restoring left behind.
    if (g_launched) {
        gl::restorePrograms();
        gl::restoreTextures();
        g_app->surfaceRestored();
        gl::setDefaultState();
        return true;
    }
    gl::resetMatrices();
    gl::setDefaultState();
    // After a failed launch the flag stays false, so another surfaceCreated() tries the launch
    // again instead of restoring.
    g_launched = g_app->launch();
    return g_launched;
}

void runFrame()
{
    if (!g_launched)
        return;
    gameClock().tick();
    runPostedTasks();
    gl::resetDrawCalls();
    gl::setDefaultState();
    g_app->frame();
}

void touches(TouchPhase phase, std::span<const RawTouch> raw)
{
    if (!g_launched)
        return;
    std::vector<Touch> due;
    for (const RawTouch& touch : raw) {
        const Point point = gl::view().toDesign(touch.position);
        // An id that is still in the map starts afresh, with all three points the same.
        if (phase == TouchPhase::Began)
            g_fingers[touch.id] = {touch.id, point, point, point};
        const auto finger = g_fingers.find(touch.id);
        if (finger == g_fingers.end())
            continue;  // began before the app did, or was cancelled
        // A finger that began at (10, 10) and is now at (15, 10) is passed on with previous (10,
        // 10) and current (15, 10); its start never changes.
        finger->second.previous = finger->second.current;
        finger->second.current = point;
        due.push_back(finger->second);
        if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled)
            g_fingers.erase(finger);
    }
    if (!due.empty())
        g_app->touches(phase, due);
}

bool isLaunched()
{
    return g_launched;
}

void pause()
{
    // A second pause in a row doesn't reach the app, and one before the launch leaves the flag
    // alone.
    if (!g_launched || std::exchange(g_paused, true))
        return;
    g_app->pause();
}

void resume()
{
    if (!g_launched || !std::exchange(g_paused, false))
        return;
    gameClock().skipNextStep();
    g_app->resume();
}

bool isPaused()
{
    return g_paused;
}

void quit()
{
    g_quit = true;
}

bool shouldQuit()
{
    return g_quit;
}

void end()
{
    // A second end() doesn't call exit() again, as the flag is false by then.
    if (g_launched)
        g_app->exit();
    clearPostedTasks();
    g_launched = false;
    // The app goes before textures and programs, so its destructor still finds them.
    g_app.reset();
    gl::textureCache().clear();
    gl::destroyPrograms();
}

double frameInterval()
{
    return g_interval;
}

void setFrameInterval(double seconds)
{
    g_interval = seconds;
}

}  // namespace platform
