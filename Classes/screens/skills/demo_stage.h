// A fight for show: a copy of the main player uses his skills on dummies, in a scene that belongs to the
// pages. Nobody else learns of it.
//
//     m_stage.Cast();  // in Open
//     m_stage.SetDummy(0, 410);
//     m_stage.Step(kLook);  // in Update
//     m_stage.Draw(RectOf(WINDOW), kLook);
#pragma once

#include <functional>

#include "Classes/kit/model_stage.h"
#include "Classes/world/scene/main_camera.h"
#include "ga/math/bounds.h"

class CMonster;

class DemoStage {
public:
    // The change of career has a scene of its own.
    explicit DemoStage(bool isForCareer = false) : m_isForCareer(isForCareer) {}

    // Null while the game starts up.
    CScene* scene() const;
    // In place of who was there. The player wears what the main player does.
    void Cast();
    void Clear();
    // A monster of the table; the dummies are counted from 0.
    void SetDummy(int index, unsigned monster);
    // Each frame.
    void Step(const StageCamera& look);
    void Draw(const RECTF& rect, const StageCamera& look);

    // --- These direct those who are there.

    // Runs on the stage, with the player; not at all when he isn't there.
    void Direct(const std::function<void(CPlayer& player)>& act) const;
    void DirectDummies(const std::function<void(CMonster& dummy, int index)>& act) const;
    // Ends what it does and what has befallen it. Its effects go.
    static void Free(CShape& actor);
    // With all that a skill can cost.
    static void Fill(CShape& actor);
    void KillSummoned() const;

private:
    const bool m_isForCareer;
    unsigned m_playerId = 0;
    CMainCamera m_camera{54.43f, 1.5f, 1, 300};
    ga::math::Frustum m_frustum;
};
