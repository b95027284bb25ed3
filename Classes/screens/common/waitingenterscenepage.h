// The loading screen: a picture of the scene and a tip, while the scene's models and monsters are made ready.
#pragma once

#include <string>

#include "Classes/kit/page.h"

class CWaitingEnterScenePage : public Page {
public:
    // Starts to load the current scene as this one. The game waits until IsDone.
    void EnterScene(unsigned sceneId, int level);
    bool IsDone() const { return m_isDone; }
    // Any of the tips for the player's level.
    static std::string GetShowPromptTextId();

    using Page::Open;
    void Open() override;
    void Close() override;

private:
    void Update() override;
    void Draw() override;
    void drawProgress();

    unsigned m_sceneId = 0;
    int m_level = 0;
    int m_step = 0;  // frames since it opened
    bool m_isDone = false;
    PagePicture m_smallPicture{*this};
    PagePicture m_bigPicture{*this};
    PagePicture m_logo{*this, "patcherresource/youxilogo.png"};
};
