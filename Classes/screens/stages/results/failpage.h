// The player has fallen, or his time is up: he can buy his life back, or give up and go home. After half a
// minute he gives up.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/rules/role/relive_offer.h"

class CFailPage : public Page {
public:
    // Nothing happens while a script keeps it from opening, or when it may not.
    void Open() override { Open(false); }
    void Open(bool isTimeUp) override;
    // Not over a settlement or shortly before it: who falls when his fight is won has lost nothing.
    bool MayOpen(bool isTimeUp);
    void Close() override;
    void ForgetRole() override { m_wantsHelp = false; }

    // For the script that opening it runs.
    void SetFailPageNotOpen(bool isBarred) { m_isBarred = isBarred; }
    bool GetIsGiveUpRelive() const { return m_hasGivenUp; }
    // The end of the fight has begun to count down: it goes on once he lives, or gives up.
    void SetCountdownPending(bool isPending) { m_isCountdownPending = isPending; }
    // True once after he has asked for help.
    bool TakeHelpRequest();

private:
    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawOver() override;

    void makeOffer();
    void relive(int kind, int cost, int replaced);
    bool isReliving() const;
    bool mayBuy() const;
    void buy();
    void giveUp();
    void leave();
    bool isTallyDue() const;
    void countDown();
    void resumeFight();
    void drawPrice(const RECTF& button);

    ReliveOffer m_offer;
    int m_secondsToGiveUp = 0;
    SecondTicker m_ticker;
    std::optional<AnswersDue> m_answer;  // to his wish to live
    bool m_isTimeUp = false;
    bool m_isBarred = false;
    bool m_hasGivenUp = false;
    bool m_isCountdownPending = false;
    bool m_wantsHelp = false;
    PagePicture m_state{*this};
};

// For scripts: the fight is lost because its time is up.
void FailedForTimeOut();
// For scripts: closes what a death has opened, and brings the player back to life.
void ReliveByFightFail();
