// In the master's test: which stage it is, and what is left to kill.
#pragma once

#include "Classes/screens/stages/panel/scene_part.h"

class MasterPart : public ScenePart {
public:
    // So many of a kind; 0 for any.
    void SetNeedKillNum(int kind, int goal, int kills);

    bool IsFor(int sceneId) const override;
    void Open() override;
    void Draw(Page& panel) override;

private:
    int m_kind = 0;
    int m_goal = 0;
    int m_kills = 0;
    int m_stage = 0;
};
