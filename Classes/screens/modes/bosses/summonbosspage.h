// Two bosses that the player summons with goods, and then fights.
#pragma once

#include <array>

#include "Classes/kit/full_page.h"
#include "Classes/screens/modes/bosses/boss_view.h"
#include "Classes/world/rules/modes/game_modes.h"

class Json;

class CSummonBossPage : public FullPage {
public:
    // Takes [{"bossindex", "isopen", "haveboss", "bosslev"}, ...]. False, and nothing changes, with fewer
    // than two, or when he or a boss is below level 11.
    bool InitData(const Json& bosses);
    using Page::Open;
    void Open() override;
    // The server has made the boss ready.
    void EnterFight(int sceneId);

private:
    struct Slot : CalledBoss {
        bool isOpen = false;
        bool isThere = false;
        int summonsLeft = 0;
        Goods price = {};  // of a summons, with how many
        Goods shown = {};  // beside the price
    };

    void Build() override;
    void DrawUnder() override;

    static Slot readSlot(const Json& boss, int bossBand, int playerBand);
    const Slot& chosen() const { return m_slots[m_chosen]; }
    void choose(int slot);
    void act();
    void summon();
    void buyGoods(const Goods& goods);
    void drawSlot(int index);

    std::array<Slot, 2> m_slots;
    int m_chosen = 0;
    int m_rewardsLeft = 0;
    BossView m_view;
};

// For scripts: fills and opens it with a JSON text. One that is none changes nothing.
void OpenSummonBossPage(const char* bosses);
