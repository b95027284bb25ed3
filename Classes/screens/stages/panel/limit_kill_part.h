// In scenes where as many monsters as possible are to be killed: what the scene's script has counted, and
// four tasks one after the other, each worth a star.
#pragma once

#include <array>
#include <cstdint>

#include "Classes/kit/motion.h"
#include "Classes/screens/stages/panel/scene_part.h"

bool IsLimitKillScene(int sceneId);

class LimitKillPart : public ScenePart {
public:
    // The one that he has paid for, from 1 on. In a scene of another one the scene tells.
    void SetLevel(int level) { m_level = level; }
    // The player has read what he has to do.
    void Begin();

    bool IsFor(int sceneId) const override { return IsLimitKillScene(sceneId); }
    void Open() override;
    void Update() override;
    void Draw(Page& panel) override;

private:
    static constexpr int kTasks = 4;

    // What counts for a task begins when those before it are done.
    int64_t killsFor(int task) const;
    void pointOut(int task);

    int m_level = 0;
    std::array<int, kTasks> m_needed = {};
    int m_stars = 0;
    int m_current = -1;    // the task that is pointed out; -1 for none
    unsigned m_since = 0;  // ms
    bool m_hasBadge = false;
    ga::ui::Effect m_sparks;
    SelectionFlash m_flash;
    SeqAnim m_glow{16};
};
