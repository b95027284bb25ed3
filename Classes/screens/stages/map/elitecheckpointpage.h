// The stages that teams go through, and the teams that gather for the chosen one: the player joins one of
// them, makes his own, or lets the server find one.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/modes/elite_checkpoints.h"

class CEliteCheckpointPage : public FullPage {
public:
    struct TEAMINFO {
        enum State { kGathers, kFights };

        uint32_t id = 0;
        int sceneId = 0;
        int sceneLevel = 0;
        std::string captain = {};
        int memberCount = 0;
        int state = kGathers;
        uint32_t captainPower = 0;
    };

    using Page::Open;
    // Chooses the stage with both of these, if there is one; else the first that is open.
    void Open(unsigned mapId, unsigned sceneId);
    void Close() override;
    // Nothing for a scene that isn't listed.
    void SetSellectSceneId(int sceneId);

    // In place of those that it lists: first who still gathers, then the strongest captains, then the
    // smallest.
    void SetTeams(std::vector<TEAMINFO> teams);

private:
    static constexpr unsigned kNoTeam = -1;

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void choose(int sceneId);
    // Null before there are any.
    const EliteCheckpoint* chosen() const;
    // True, with his team in place of this page, when he is in one for the chosen stage.
    bool showOwnTeam();
    void leaveOtherTeam();

    void joinAny();
    void create();
    void sendCreation();
    void chooseTeam(const TEAMINFO& team);
    void offerCreation(int textId);

    void drawCheckpoint(const EliteCheckpoint& checkpoint, const ListCell& row);
    void drawDrops(const EliteCheckpoint& checkpoint, const ListCell& row);
    void drawStripes();
    void drawTeam(const TEAMINFO& team, const ListCell& row);

    int m_sceneId = -1;
    unsigned m_teamId = kNoTeam;
    RowList<EliteCheckpoint> m_list{*this};
    RowList<TEAMINFO> m_teams{*this};
    SelectionFlash m_flash;
};
