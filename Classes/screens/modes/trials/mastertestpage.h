// The master's test: six stages, of which one can be tried a day, each against a master whose calling is
// drawn. The player fights it with four skills that he chooses.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/purse_bar.h"

struct MasterFigures {
    int attack = 0;
    int health = 0;
    int power = 0;
    int defence = 0;
    int dodge = 0;
    int critical = 0;
};

// The skills that it allows, in slots from 1 on.
struct TrialSlot {
    bool isOpen = false;
    int skill = -1;
    int imageSet = 0;
    int icon = 0;
};

class CMasterTestPage : public Page {
public:
    // The plain attack, the four that he chooses, and the one in anger.
    static constexpr int kSlots = 6;

    using Page::Open;
    void Open() override;
    void Close() override;
    void ForgetRole() override;

    // Refuses those that his calling has anyway. One that lies in another slot moves.
    void SetCurSelectSkill(int slot, int skill, int imageSet, int icon);
    // An empty, closed one for the last and for what is no slot.
    TrialSlot GetSkillByIndex(int index) const;
    void ClearSelectSkill() { m_slots.fill({.isOpen = true}); }
    bool IsHaveSelectSkill(int skill) const;

    // Begins the fight against him.
    void SetMonsterData(const MasterFigures& master);
    const MasterFigures& GetMaster() const { return m_master; }
    // The next opening shows it.
    void SetWon(bool hasWon) { m_hasWon = hasWon; }

private:
    static constexpr int kStages = 6;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void choose(int stage);
    void InitSkill();
    void InitReward();
    void openNextStage();
    int GetRandOccInStage() const;
    // Of the card to fight next; 1 to 6.
    int openStage() const;
    bool canChallenge() const;
    void challenge();
    void chooseSkill();

    void drawCard(const ListCell& card);
    void drawRewards();
    void drawSlots();

    std::array<TrialSlot, kSlots> m_slots = {{{true}, {true}, {true}, {true}, {true}, {true}}};
    MasterFigures m_master;
    int m_cleared = 0;
    int m_selected = 0;
    bool m_hasWon = false;
    std::optional<unsigned> m_wonAt;  // ms; while the win is shown
    bool m_hasOpened = false;         // the next stage, just now
    std::vector<Goods> m_rewards;
    std::vector<std::string> m_description;  // in lines
    PagePicture m_portrait{*this};
    KineticList m_list{*this};
    PurseBar m_purse{*this};
    SeqAnim m_chosen{46};
    SeqAnim m_hint{49};
    ga::ui::Effect m_clearedSparks, m_openedSparks;
};
