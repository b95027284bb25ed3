// The task tracker of the main map: the tracked task and two circle tasks. A touch on one does what is next
// for it. Where it leads is in minimap_actions.cpp.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/player/tracked_task.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "ga/model/model_to_ui.h"

class CMiniMapPage : public Page {
public:
    using Page::Open;
    void Open() override;
    void ForgetRole() override { m_isFinishSoundDue = false; }
    // Only its controls take touches from the world.
    ga::ui::PointHit PtInWindowRect(POINTF point) const override;

    // Its sound comes as soon as no guide runs.
    void SetTaskFinished() { m_isFinishSoundDue = true; }
    // Shows the first reward of a task until that is touched, also after the next login.
    void SetMiniPageTaskInfo(int task);

    // --- Where it leads

    // Negative values stand for the tracked ones.
    void TouchControlToTask(int task, int state);
    // To the last stage that the main tasks have led to.
    void NormalLevels();
    // To the highest open stage of a difficulty; -1 opens the hard stages for teams.
    void TouchHelpSceneLevel(int difficulty);

private:
    // One of the three tasks in sight.
    struct Entry {
        int task = kNoTask;  // of a circle task, as its state
        int state = 0;
        bool isPressed = false;
        SeqAnim running{32};
        SeqAnim finished{27};
        SeqAnim acceptable{28};
    };

    void Build() override;
    void Update() override;
    void Draw() override;

    void showTracked();
    void FreshCircleTaskShow();
    void showCircleTask(size_t place, int task, int state);
    void markGoods(const std::string& name, int task);
    void showMarkedTask();
    void drawState(Entry& entry, int state, unsigned anchor);
    void drawMarkedGoods();

    TrackedTask m_tracked;  // as it is shown
    int m_circleTaskLevel = 20;
    bool m_isFinishSoundDue = false;

    Entry m_tracker;
    std::array<Entry, 2> m_circle;
    ga::model::RenderModelToUI m_shimmer;

    bool m_hasMark = false;
    int m_markedTask = 0;
    GoodsInfo m_markedGoods;
    SeqAnim m_markAnim{47};
};
