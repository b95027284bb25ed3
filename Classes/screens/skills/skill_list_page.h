// A plain list of skills beside what the chosen one does: the base of the page that raises them, and of the
// one that chooses them for a trial.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/role/skill_list.h"
#include "ga/time/time.h"

class SkillListPage : public Page {
public:
    void SetSel(int index);

    // --- These change an entry of the list until it is filled anew. Without the entry they do nothing.

    // One that the player is too young for is locked. Nothing happens either when a number is below 0.
    void SetSkill(int index, SkillState state, int name, int level, int id, int icon, int critters,
                  int unlockLevel, int money, bool needsCareer);
    void SetSkillState(int index, SkillState state);
    void SetUpLevel(int index);
    void SetUnbindGrade(int index, int unlockLevel);
    int GetUnbindGrade(int index) const;
    void SetSkillSpend(int index, int money, int critters);
    // 0: money, 1: critters; -1 for anything else.
    int GetSkillSpend(int index, int which) const;

protected:
    enum Id {
        NEXT_TEXT = 1001,
        TRACK = 1003,
        CLOSE = 2000,
        ACT = 2001,
        NEXT_MARK = 2002,
        TEXT = 3000,
        NEXT_NEEDS = 3010,
        STAGE = 3011,
        TEXT_PANEL = 3012,
        NEXT_PANEL = 3013,
        DESCRIPTION = 3014,
        LIST = 4000,
        ROW = 4001,
        FIRST_SLOT = 4003,
        LAST_SLOT = 4007,
    };
    static constexpr int kSlots = 4;

    struct Look {
        SkillTime time;
        int stageNeeds;  // the text of what another stage needs
        const char* row;
        const char* chosenRow;
        unsigned imageSet;  // of these two
        unsigned name;      // colours
        unsigned learnable;
        unsigned known;
        unsigned locked;
        float stateScale;
        int tapSound;
        float descriptionScale;
    };
    explicit SkillListPage(const Look& look) : m_look(look) {}

    void Build() override;
    void DrawOver() override;

    // The first skill is chosen. False, and nothing is shown, without any.
    bool Fill(std::vector<SkillEntry> skills);
    virtual void OnChosen() {}
    virtual void DrawRowMark(const SkillEntry&, const RECTF& /*icon*/) {}
    virtual bool ShowsNextLevel(const SkillEntry& skill) const = 0;

    SkillEntry* GetChosen();
    RowList<SkillEntry>& GetList() { return m_list; }
    // `ahead` shows it as if it had so many levels more.
    void ShowTexts(int ahead = 0);
    // The button's text for one that can be raised.
    int CaptionOf(const SkillEntry& skill) const;
    // Of a place for a skill. A hint shines over it while one that is known is chosen.
    void DrawSlot(int slot, unsigned imageSet, unsigned icon, bool hasSkill, bool isOpen);
    void HintAtSlots() { m_hintStart = ga::time::GetCurTime(); }

private:
    bool hasEntry(int index) const { return index >= 0 && index < std::ssize(m_list); }
    void drawRow(const SkillEntry& skill, const ListCell& row);
    void drawUnlearned(const SkillEntry& skill);

    const Look m_look;
    int m_chosen = 0;
    std::vector<std::string> m_description;
    unsigned m_hintStart = 0;  // ms
    RowList<SkillEntry> m_list{*this};
};
