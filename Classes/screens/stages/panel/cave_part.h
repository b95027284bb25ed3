// In the game state of spider caves: what has been gained, how much of the cave is cleared, and messages.
#pragma once

#include "Classes/screens/stages/panel/scene_notice.h"
#include "Classes/screens/stages/panel/scene_part.h"

class CavePart : public ScenePart {
public:
    explicit CavePart(SceneNotice& notice) : m_notice(notice) {}

    // In percent; it can exceed 100.
    void SetCompleteness(unsigned percent) { m_completeness = percent; }
    unsigned GetCompleteness() const { return m_completeness; }
    // A text, for so long.
    void ShowMessage(int textId, unsigned seconds);

    bool IsFor(int sceneId) const override;
    void Open() override;
    void Draw(Page& panel) override;

private:
    SceneNotice& m_notice;
    unsigned m_completeness = 0;
    int m_message = 0;
    unsigned m_shownAt = 0;  // ms
    unsigned m_length = 0;
};

// In this text, or beyond 100 in one for that.
std::string CompletenessText(int text, unsigned percent);
