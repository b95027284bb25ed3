// In the scenes of the overlords' fights: who has killed whom, and a button that calls others to come.
#pragma once

#include <array>
#include <deque>
#include <optional>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/screens/stages/panel/scene_part.h"

class OverlordPart : public ScenePart {
public:
    // How many the player's side has killed, and how many the other one.
    void AddPlayerKillInfo(int own, int theirs) { m_ownKills = own, m_theirKills = theirs; }

    // --- Lines, of which the newest three are seen

    void AddOtherInfo(const std::string& text);
    void AddScoresInfo(int kind, int score);
    // By the ids of players in the scene. `streak` is how many the killer has killed one after the other.
    void AddKillerInfo(unsigned killer, unsigned victim, unsigned overlord, int streak);

    bool IsFor(int sceneId) const override;
    void Open() override;
    void Draw(Page& panel) override;

private:
    static constexpr size_t kMostLines = 3;

    void drawCall(Page& panel);
    void callOthers();
    // Until he can call again, in ms.
    unsigned pause() const;

    std::deque<std::string> m_lines;                  // the oldest first
    std::array<ga::ui::Effect, kMostLines> m_sparks;  // by their places
    int m_ownKills = 0;
    int m_theirKills = 0;
    std::optional<unsigned> m_calledAt;  // ms
};
