// The lobby of the ranked arena: how the player stands, the best three, his last bouts, and the search for an
// opponent.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"

class CPlayer;
class Json;

class CTheArenaDirectPage : public FullPage {
public:
    CTheArenaDirectPage();
    ~CTheArenaDirectPage() override;

    // False when something is missing; what came before it counts.
    bool Init(const Json& data);
    using Page::Open;
    void Open() override;
    // Leaves the arena.
    void TrueClose();
    // His bouts go with him.
    void ForgetRole() override;

    void SetPairing(bool isPairing);
    bool IsPairing() const { return m_isPairing; }
    void AddFightInfo(bool hasWon, const std::string& enemy);

private:
    static constexpr int kPlaces = 3;

    // One of the best.
    struct Leader {
        std::unique_ptr<CPlayer> player;
        int score = 0;
        float yaw = 0;
        RolePose pose;
    };

    void Build() override;
    void Leave() override;
    void Update() override;
    void DrawOver() override;

    void pair();
    void drawOwn();
    void drawRank();
    void drawReward();
    void drawLeader(int place);
    void drawToday();
    void drawSearch();

    int m_kind = 1;  // of the arena's period
    int m_rank = 0;
    int m_score = 0;
    int m_totalScore = 0;
    int m_scoresToday = 0;
    int m_honourToday = 0;
    int m_mostHonour = 0;  // in a day
    Countdown m_settlement;
    Countdown m_start;
    Countdown m_penalty;  // for leaving a bout
    bool m_isPairing = false;
    unsigned m_pairedAt = 0;  // ms

    std::array<Leader, kPlaces> m_leaders;
    PagePicture m_noLeader{*this, "interfacetexture/paiweisai01.png"};
    GoodsRow m_reward{*this};
    RowList<std::string> m_log{*this};  // the last bout first
};
