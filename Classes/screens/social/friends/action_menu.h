// The base of the small menus about a player: those of its buttons that are shown are stacked, and a touch
// beside it closes it, and so does whatever comes over it.
#pragma once

#include <initializer_list>
#include <optional>

#include "Classes/kit/page.h"

class ActionMenu : public Page {
public:
    // Beside a point of the screen.
    void MoveTo(int x, int y) override;
    void Close() override;

protected:
    // In Build.
    void CloseOnTapBeside();
    // From the lowest one up, with so much below the first and between them. Each keeps its own left edge
    // unless they get one.
    void Stack(std::initializer_list<unsigned> buttons, float start, float gap,
               std::optional<float> left = {});

    void Update() override;
};
