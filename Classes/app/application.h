// The game as the platform drives it: from the launch to the end, with its pauses, touches and keys.
#pragma once

#include "Classes/app/gm_console.h"
#include "Classes/app/statistics.h"
#include "platform/app.h"

class CGameApplication : public platform::App {
public:
    bool launch() override;
    void frame() override;
    void exit() override;

    void pause() override;
    void resume() override;

    void touches(platform::TouchPhase phase, std::span<const platform::Touch> touches) override;
    void backKey() override;
    void menuKey() override;
    void keyDown(int code) override;
    void keyUp(int code) override;
    void mouseWheel(int delta) override;

    bool isScreenVisible(const char* layout) override;
    std::optional<platform::Point> findControl(const char* layout, unsigned id) override;
    bool isFetching() override;

private:
    GmConsole m_console;
    Statistics m_statistics;
};
