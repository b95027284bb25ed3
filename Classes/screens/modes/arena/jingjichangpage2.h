// The arena against other players' copies: up to five opponents, and how often and how soon the player may
// fight.
#pragma once

#include <memory>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/page.h"

class CPlayer;

class CJingJiChangPage2 : public Page {
public:
    using Page::Open;
    // Leads into the arena; there it asks for the opponents.
    void Open() override;
    void Close() override;
    // Leaves the arena.
    void TrueClose();

    // The arena is loaded. False unless this page has led there.
    bool Arrive();
    // In place of the last ones. They wait in the scene, unseen.
    void ShowOpponents(std::vector<std::unique_ptr<CPlayer>> opponents);

private:
    static constexpr size_t kPlaces = 5;

    struct Opponent {
        unsigned id = 0;
        int rank = 0;
        RolePose pose = {};
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    void RequestList();
    // All but this one leave the scene.
    void dismissOpponents(unsigned kept = 0);
    void fight(unsigned id);
    void buyFight();
    void endPause();

    // From the left edge of the row to their places.
    void moveCards();
    bool haveCardsArrived() const;

    void drawOwn(const CPlayer& player);
    void drawOpponent(Opponent& opponent, unsigned card);

    std::vector<Opponent> m_opponents;  // the best first
    bool m_isAwaited = false;           // while the arena is loaded for it
    bool m_isWaiting = false;           // for the list
    unsigned m_shownAt = 0;             // ms
    PagePicture m_card{*this, "interfacetexture/bj_5.png"};
};
