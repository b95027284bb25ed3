// The teams that gather for a scene, eight a page: the player joins one of them, or makes his own.
#pragma once

#include <map>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/kit/pager.h"

class CTeamListPage : public Page {
public:
    struct tagTeamInfo {
        int teamId = 0;
        int sceneId = 0;
        int difficulty = 0;
        std::string info;
        int value = 0;
        int memberCount = 0;
    };

    using Page::Open;
    // Whoever is in a team sees that.
    void Open() override;
    void Close() override;
    void ForgetRole() override { Close(); }

    // Of the teams that it asks for and makes.
    void SetScene(int sceneId, int difficulty);
    // The server has told them anew.
    void Clear();
    // One of the same id takes its place.
    void AddOneTeam(const tagTeamInfo& team);

private:
    static constexpr int kRows = 8;

    struct Listed {
        std::string scene;
        std::string info;
        std::string value;
        std::string members;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    void create();
    void join();
    void choose(int row);

    std::map<int, Listed> m_teams;
    int m_selected = 0;
    int m_sceneId = 0;
    int m_difficulty = 0;
    Pager m_pager{*this, kRows};
    Countdown m_request;
    SelectionFlash m_flash;
};
