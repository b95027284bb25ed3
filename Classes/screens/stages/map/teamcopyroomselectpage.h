// The stages that are made for teams, a card each, with their bosses, and how often the player may still go
// there today.
#pragma once

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/social/team_rooms.h"

class CTeamCopyroomSelectPage : public Page {
public:
    void Open() override { Open(false); }
    // It can first show one who is in a team his team instead.
    void Open(bool asksTeam) override;

private:
    void Build() override;
    void DrawUnder() override;

    // The last one that is open comes into view, third from the left.
    void placeCards();
    void leave();
    void choose(const TeamRoom& room);
    void enter(const TeamRoom& room);

    void drawCard(const TeamRoom& room, const ListCell& card);

    RowList<TeamRoom> m_cards{*this};
    // Of the scores from 1 on.
    PagePicture m_grades[3] = {PagePicture(*this, "interfacetexture/b.png"),
                               PagePicture(*this, "interfacetexture/a.png"),
                               PagePicture(*this, "interfacetexture/s.png")};
};
