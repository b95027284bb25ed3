// The ladder: five opponents to choose from, today's fights, the daily reward, and who has fought the player.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"
#include "Classes/world/rules/modes/ladder.h"

class CHighLadderChallengePage : public FullPage {
public:
    static constexpr int kPlaces = 5;

    using Page::Open;
    void Open() override;
    void Close() override;
    // Leaves the ladder's scene.
    void Leave() override;
    void ForgetRole() override;

    // --- What the server tells

    // The opponents of the last list are gone.
    void ClearHighLadderAllPlayer();
    // Into the scene, and into the first free place; nothing without one.
    void PushPlayer(std::unique_ptr<CPlayer> opponent);
    // The list is there.
    void EndWaiting() { m_isWaiting = false; }
    // A guide leads to the button of this one, whom the server plays.
    void SetRobitIndex(unsigned id);
    void ClearNews() { m_news.clear(); }
    void PushHighLadderNotice(const LadderNews& news);

    // Against the opponent in a place, unless the daily reward waits.
    void EnterChallengeScene(int place);

private:
    struct Opponent {
        unsigned id = 0;  // 0: the place is free
        std::string name;
        int rank = 0;
        int power = 0;
        float yaw = -90;
        RolePose pose = {};
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void showGroup();
    // All but this one leave the scene.
    void dismissOpponents(unsigned kept);
    void fight(int place);
    void buyFight();
    void offerVip();
    void openRewards();

    void showOpponent(int place);
    void drawOwn(const CPlayer& player);
    void drawOpponent(int place);
    void drawNews();
    void drawWaiting();
    void drawFightsLeft();

    std::array<Opponent, kPlaces> m_opponents;
    std::deque<std::string> m_news;  // the newest first
    LadderFights m_fights;
    int m_rewardRank = 0;  // whose reward is shown
    GoodsRow m_reward{*this};
    bool m_isWaiting = false;  // for the list
    SeqAnim m_light{16};
    PagePicture m_ground{*this, "interfacetexture/bj_2.png"};
    PagePicture m_card{*this, "interfacetexture/bj_5.png"};
};
