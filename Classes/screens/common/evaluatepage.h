// Asks whether the player would like to rate the game, and stores his answer.
#pragma once

#include "Classes/kit/page.h"

class CEvaluatePage : public Page {
public:
    using Page::Open;
    // Not in the build that a store reviews.
    void Open() override;

private:
    void Build() override;
    void Draw() override;

    void answer(const char* word);
};
