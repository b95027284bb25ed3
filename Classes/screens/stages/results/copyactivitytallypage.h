// How an instance, a trial or a timed event has ended: a banner, a line, what was gained, and ways to go on.
#pragma once

#include <map>
#include <string>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

class CCopyActivityTallyPage : public Page {
public:
    static constexpr int kKinds = 10;  // from 1 on
    static constexpr int kOfArena = 10;

    using Page::Open;
    // The line is the text, or else the time, or else what is usual for the kind. Nothing for other kinds.
    void Open(int kind, int number, int textId, const std::string& text);
    void ForgetRole() override { m_goods.clear(); }

    // Before or after it is opened. Goods that are there keep their count.
    void ObtainRewardGoods(const std::string& key, int count);
    // What its button does in place of leaving the instance: "zzd_end" draws the cave's lottery.
    void SetEndAction(const std::string& action) { m_endAction = action; }

    // It shows what a fight that is over has brought, and its button leads out of the scene.
    bool IsLast() const;

    // After a bout: the arena is as it was before, and so is the player.
    static void DeletData();

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;
    // Goods that come while it is hidden are for the next opening.
    void OnHidden() override { m_goods.clear(); }

    std::string lineFor(int number, int textId, const std::string& text) const;
    void leave();
    void goOn();
    void confirm();

    int m_kind = 0;
    std::string m_endAction;
    PagePicture m_banner{*this};
    std::map<std::string, Goods> m_goods;
    int m_secondsToGoOn = 0;
    SecondTicker m_ticker;
};

// For scripts.
void RewardObtain(const std::string& key, int count);
void OpenTally(int kind, int number, int textId, const std::string& text, const std::string& endAction);
