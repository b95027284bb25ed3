// Whom the leader can invite into the team: players near him, or friends who are there.
#pragma once

#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"

class CTeamInvitationListPage : public Page {
public:
    using Page::Open;
    // Of the team's scene; nothing for one that the game doesn't know.
    void Open(int sceneId, int difficulty);
    void Close() override;

    // Whether it shows players near him, and no friends.
    bool ShowsNearby() const;
    void clearplayer();
    // Not the player himself, nor those who are in the team or listed already.
    void addplayer(int occupation, const std::string& name, int level, uint32_t id);

private:
    struct Candidate {
        uint32_t id;
        std::string name;
        std::string shownName;
        std::string level;
        unsigned headSet;
        unsigned head;
        bool isInvited = false;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void fill(int tab);
    void invite(uint32_t id);
    void drawCandidate(const Candidate& shown, const ListCell& row);

    RowList<Candidate> m_candidates{*this};
    int m_sceneId = 0;
    int m_difficulty = 0;
    TabRow m_tabs{*this};
};
