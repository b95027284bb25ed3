// The bars of up to two players who fight on the main player's side, in scenes that want them.
#pragma once

#include <array>

#include "Classes/kit/page.h"

class CTeammemberNameBarPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override { ShowWindow(false); }
    // Of the frame of a bar, by its control; all 0 for another one.
    RECTF GetControlRectf(int id);

private:
    static constexpr std::array<unsigned, 2> kBars = {1000, 2000};

    void Update() override;
    void Draw() override;
    void DrawGround() override;

    std::array<unsigned, kBars.size()> m_mates{};  // ids, 0 for none
};
