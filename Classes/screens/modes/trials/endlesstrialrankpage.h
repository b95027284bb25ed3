// Who has climbed the tower highest. A tap on a player shows him.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/row_list.h"

// Who has climbed how high.
struct TowerRank {
    int playerId = 0;
    int rank = 0;
    int value = 0;  // those with more come first
    int occupation = 0;
    int second = 0;
    std::string name = {};
};

class CEndlessTrialRankPage : public Page {
public:
    using Page::Open;
    // Asks the server; the page is shown with its answer.
    void Open() override;
    // Leads back to the tower.
    void Close() override;

    void SetRanks(std::vector<TowerRank> ranks);
    // In place of the tower's page.
    void Appear();

private:
    void Build() override;
    void DrawOver() override;

    void lookAt(const TowerRank& player);
    void drawRow(const TowerRank& player, const ListCell& row);

    RowList<TowerRank> m_list{*this};
    std::optional<unsigned> m_askedAt;  // ms
};
