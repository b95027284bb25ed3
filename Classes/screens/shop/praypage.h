// The blessing: gold becomes money, one time or up to ten times at once. A coin turns and flies to the bag
// while the results come up.
#pragma once

#include <cstdint>
#include <deque>
#include <optional>

#include "Classes/kit/page.h"
#include "Classes/kit/purse_bar.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/net/record.h"
#include "Classes/screens/shop/blessing.h"
#include "ga/ui/effect.h"

class CPrayPage : public Page {
public:
    // Of the turning coin: where it begins, where it slows down no more, and by how much it does each time.
    struct FlipSpeed {
        float start = 40;
        float slowest = 20;
        float step = 6;
    };

    using Page::Open;
    void Open() override;
    void Close() override;
    void ForgetRole() override { ClearShowData(); }
    void SetReward(const RecordReader& msg);
    // Forgets what earlier blessings brought.
    void ClearShowData();
    void SetFlipSpeed(const FlipSpeed& speed) { m_flipSpeed = speed; }
    const std::vector<std::string>& GetResults() const { return m_lines.GetLines(); }

private:
    enum class State { Idle, Praying, ShowingResults };
    struct RewardMoney {
        int money;
        bool isCrit;
    };

    void Build() override;
    void Update() override;
    void Draw() override;
    void DrawUnder() override;
    void DrawOver() override;

    void pray(uint32_t type);
    bool canPray(uint32_t type);
    void offerMore();
    void explainLimit();
    void takeWaitingMoney();

    bool turnCoin(float frames);
    void startFlight();
    void showResults(float seconds);
    void showNextResult();
    void showAllResults();
    void rest();

    void drawButtons();
    static void drawPrice(const RECTF& button, std::string_view text, unsigned imageSet, int icon,
                          bool isGray);
    void drawCoin();

    Blessing m_blessing;
    State m_state = State::Idle;
    unsigned m_since = 0;  // ms; when he pressed, then when the last result came up
    bool m_isAnswered = false;
    std::deque<RewardMoney> m_rewards;  // still to be shown
    bool m_isCrit = false;

    FlipSpeed m_flipSpeed;
    struct Coin {
        float inset = 0;  // on both sides
        float speed = 0;
        bool isNarrowing = true;
        bool isFlying = false;
        POINTF moved = {};
        POINTF velocity = {};  // a second
    };
    std::optional<Coin> m_coin;
    std::optional<unsigned> m_flashSince;  // ms
    float m_haloAngle = 0;
    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
    ga::ui::Effect m_glow, m_blessed, m_blessedTwice, m_stars;

    PurseBar m_purse{*this};
    ScrollText m_lines{*this};
};
