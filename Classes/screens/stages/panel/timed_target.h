// What a timed stage wants of the player lies over it, and holds scene and player until he has read it.
#pragma once

#include "Classes/kit/page.h"
#include "Classes/kit/page_art.h"

class TimedTarget : public Page {
protected:
    void begin();
    void drawPrompt(const RECTF& rect, const TextStyle& style);

private:
    // He has read it, and goes on whatever a script has held until now.
    void OnHidden() override;
};
