// The settlement of a fight that was won: first the grade and the rewards, then the cards, if it brings any.
#pragma once

#include "Classes/screens/stages/results/reward_cards.h"
#include "Classes/screens/stages/results/score_sheet.h"

class CSorcePage : public Page {
public:
    void Open() override { Open(false); }
    // Or with the cards alone. Without a link to the server it waits for the next one.
    void Open(bool isCardsOnly) override;
    void Close() override;
    void ForgetRole() override { m_cards.ForgetRole(); }

    ScoreSheet& GetSheet() { return m_sheet; }
    RewardCards& GetCards() { return m_cards; }
    // Whether the fight brings rewards, and cards with them.
    void SetHasRewards(bool has) { m_hasRewards = has; }
    // Those of the current fight so far.
    static void ClearRewards();
    // Whether the player may fight in this scene again.
    void CheckShowFightAgainBt();
    void ForbidFightAgain() { m_canFightAgain = false; }

    // For scripts: whether a card of either row was turned.
    bool IsOpenPtCard() const { return m_cards.IsPicked(0); }
    bool IsOpenGoldCard() const { return m_cards.IsPicked(1); }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void goOn();
    void showCards();

    ScoreSheet m_sheet{*this};
    RewardCards m_cards{*this};
    bool m_hasRewards = true;
    bool m_canFightAgain = true;
    bool m_isInCards = false;
    bool m_isArmed = false;  // the first touch may still belong to the fight
};
