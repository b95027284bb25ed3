// Sells stamina for gold, and shows when the next point comes by itself.
#pragma once

#include <string>

#include "Classes/kit/page.h"

class CPhysicalBuying : public Page {
public:
    using Page::Open;
    // The server is told the scene and its level for which he lacks stamina, or 0 and 0.
    void Open(int sceneId, int level);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    int m_sceneId = 0;
    int m_level = 0;
    float m_restored = 0;  // of the next point
    std::string m_barText;
};
