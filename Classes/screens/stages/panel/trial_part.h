// The stages of a trial, and what to do next in it.
#pragma once

#include "Classes/screens/stages/panel/scene_notice.h"
#include "Classes/screens/stages/panel/scene_part.h"

class TrialPart : public ScenePart {
public:
    explicit TrialPart(SceneNotice& notice) : m_notice(notice) {}

    // The notice outlives the next opening.
    void KeepNotice() { m_keepsNotice = true; }
    // Nothing for trials of other than 3 or 10 stages.
    void SetCurStage(int stage, int count);
    // The one that he is in, from 1 on.
    int GetGrade() const { return m_grade; }

    bool IsFor(int sceneId) const override;
    void Open() override;
    void Draw(Page& panel) override;

private:
    int m_stage = 0;
    int m_count = 0;
    int m_grade = 0;
    bool m_keepsNotice = false;
    SceneNotice& m_notice;
};
