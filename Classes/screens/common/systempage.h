// The settings, and the doors out of the game. What it changes is stored at once (user_options.h).
#pragma once

#include "Classes/kit/full_page.h"

class CSystemPage : public FullPage {
public:
    using Page::Open;
    void Open() override { Open(false, false); }
    // Nothing happens during a talk or a guide, nor when it is open.
    void Open(bool asksToLeaveTeam, bool asksToExit);
    // Closes a message that lies over it, or itself. Over anything else, such as an offer to relive, it asks.
    void StepBack();
    // Asks whether to end the game.
    void SDKExitGame();

private:
    void Build() override;
    void Update() override;

    void showFewer();
    void showMore();
    void allowDuels();
    void confirm();

    // How many other players can be shown.
    int m_fewest = 0;
    int m_most = 20;
};
