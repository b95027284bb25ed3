// The page of a kind of skills: their list, what the chosen one does now and at its next level, and a fight
// for show in which it is used again and again. Ordinary skills and those of rage have a page each.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/tab_row.h"
#include "Classes/screens/skills/demo_stage.h"
#include "Classes/world/rules/role/skill_list.h"

class SkillTabPage : public FullPage {
public:
    using FullPage::Open;
    void Open() override;
    void Close() override;

    // From the main player. With `refresh` a skill has been learned or raised, which is celebrated.
    void ReadPlayerOrdinarySkill(bool refresh);
    // Learns the chosen skill, or raises it.
    void OntouchStudyOrUpSkill();
    // Guides press the button that does it.
    void OnTouchBt(int control);
    // Of the row with this number, from 1 on; of the last one in sight when it is out of sight.
    RECTF GetSkillRectfByRenderIndex(int number);

protected:
    enum Id {
        CLOSE_MARK = 1001,
        CLOSE = 1002,
        ORDINARY_TAB = 1003,
        RAGE_TAB = 1004,
        RAISE = 1006,
        HEAD = 1007,
        HELP = 1008,
        PURSE = 1009,
        TITLE = 1015,
        FRAME = 1016,
        ATTACK = 2006,
        FIRST_SLOT = 2007,
        LIST = 3000,
        TRACK = 3001,
        SCROLLBAR = 3002,
        ROW = 3003,
        ROW_ICON = 3004,
        ROW_NAME = 3005,
        ROW_STATE = 3006,
        NOW_FRAME = 4001,
        NEXT_FRAME = 4002,
        PRICE_FRAME = 4003,
        STAR_LABEL = 4004,
        STARS = 4005,
        DESCRIPTION = 4006,
        ARROW = 4007,
        PRICE_LABEL = 4008,
        MONEY_PRICE = 4009,
        CRITTERS_PRICE = 4010,
        NOW_STAGE = 4011,
        NOW_TEXT = 4012,
        NEXT_STAGE = 4013,
        NEXT_TEXT = 4014,
        MORE = 4015,
        WINDOW = 5000,
    };
    static constexpr int kSlots = 4;

    struct Kind {
        SkillType type;
        SkillTime time;
        int rowsInSight;
        int emptyRows;        // so many rows are shown at least
        unsigned nextColour;  // of the next level, once he is old enough for it
        TextStyle stars;      // of their label
        TextStyle description = {.scale = 0.8f};
    };
    explicit SkillTabPage(const Kind& kind) : m_kind(kind) {}

    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawUnder() override;
    void DrawOver() override;

    // Reads what the page knows of the main player while it is open. False when it can't open.
    virtual bool Prepare(const CPlayer& player) = 0;
    // It has its skills and will open: the other tabs close.
    virtual void OnOpening() = 0;
    // The player of the fight for show is about to use the skill.
    virtual void ReadyHero(CPlayer&, const SkillEntry&) {}
    virtual void OnChosen() {}
    virtual void Celebrate() = 0;
    virtual void DrawCelebration(const RECTF& icon) = 0;
    // Slot 0 shows the plain attack, the others what is on the fight's buttons.
    virtual int SkillInSlot(const CPlayer& player, int slot) const = 0;
    virtual int CountOpenSlots() const = 0;
    virtual void DrawOverSlot(const RECTF&) {}
    virtual void DrawPrice(const CPlayer& player, const SkillEntry& skill);
    virtual bool ShowsSkills() const { return true; }

    void DrawAmount(const RECTF& rect, unsigned icon, unsigned amount, bool isEnough);

    const SkillEntry* GetChosen() const;
    const std::vector<SkillEntry>& GetSkills() const { return m_skills; }
    TabRow& GetTabs() { return m_tabs; }
    std::optional<int> m_spiritPower;  // where it counts

private:
    struct Demo {
        bool isRunning = false;
        bool isStarted = false;
        unsigned wait = 0;  // ms
        unsigned time = 0;  // of its start, and then of its end
    };
    struct Slot {
        int skill = -1;
        unsigned imageSet = 0;
        unsigned icon = 0;
    };

    void choose(int index);
    void celebrateRisen(const std::vector<SkillEntry>& former);
    void showTexts();
    void showButton();
    void readSlots();
    void setDummy();
    void ResetDemoSkillState();
    void stepDemo();
    void startDemo(const SkillEntry& skill);

    void drawRow(const ListCell& row);
    void drawChosen(const CPlayer& player, const SkillEntry& skill);
    void drawStars();
    void drawSlots();

    const Kind m_kind;
    std::vector<SkillEntry> m_skills;
    int m_chosen = 0;
    int m_celebrated = -1;  // its place in the list
    std::vector<std::string> m_description;
    int m_stars = 0;
    std::array<Slot, kSlots + 1> m_slots;
    TabRow m_tabs{*this};
    KineticList m_list{*this};
    std::array<SelectionFlash, 2> m_stageFlash;
    DemoStage m_stage;
    Demo m_demo;
};
