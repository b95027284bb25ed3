// The end of a bout on the ladder: what it brought, and both fighters, who change places after a win.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"

class CHighLadderChallengeRewardPage : public Page {
public:
    using Page::Open;
    void Open(bool isWon) override;
    // Back to the ladder.
    void Close() override;

    // Whom the player has fought.
    void SetOpponent(int occupation, const std::string& name);
    void ClearRewardGoods() { m_reward.Set({}); }
    void AddRewardGoods(const std::string& list);
    // His own rank and the other's.
    void SetChangePlayerInfo(bool isWon, int ownRank, int otherRank);

private:
    struct Card {
        int occupation = 0;
        std::string name;
        std::string rank;
        bool isOwn = false;
        int arrow = 0;  // of image set 0
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;
    unsigned age() const;
    bool isStill() const;
    void drawCard(const Card& card, float fromRow, float toRow);

    int m_opponentOccupation = 0;
    std::string m_opponentName;
    bool m_isWon = false;
    PagePicture m_banner{*this};
    PagePicture m_ground{*this, "interfacetexture/bj_2.png"};
    GoodsRow m_reward{*this};
    std::array<Card, 2> m_cards;  // the upper one first
    bool m_changesPlaces = false;
    unsigned m_openedAt = 0;  // ms
};
