// The six round buttons of the skills. They ask the keys and fingers themselves, so that several can be held
// beside the joystick, and a held one strikes again and again.
#pragma once

#include <array>

#include "Classes/kit/page_picture.h"
#include "Classes/screens/hud/fight/anger_entry.h"
#include "Classes/screens/hud/fight/anger_gauge.h"

class CSkill;
class Page;

class SkillButtons {
public:
    enum class Layout { Normal, EnteringAnger, Anger };

    explicit SkillButtons(Page& page);

    static bool IsCanUseThisSkill(int skillId);

    void Open(const CPlayer& player, bool keepLayout);
    // Finds what is pressed, and starts its skill.
    void Update(CPlayer& player, bool isArenaFight);
    void Draw(const CPlayer& player);
    void LetGo();

    Layout GetLayout() const { return m_nSkillLayout; }
    // Whether the point is on the attack, or on a button that has a skill.
    bool Covers(POINTF point) const;
    void SetNuState();
    void Unlock() { m_bAngerSkillLock = false; }
    void BlinkSkill(int button);

private:
    static constexpr int kAttack = 0, kAnger = 5, kButtons = 6;
    static constexpr int kNoSkill = -1;

    struct Icon {
        unsigned imageSet = 0;
        unsigned number = 0;
    };
    struct Button {
        const ga::ui::Control* control = nullptr;
        int skill = kNoSkill;  // without one it isn't shown
        Icon icon;
        bool isUsable = false;
        bool isPressed = false;
        int touchId = 0;
        bool blinks = false;     // scripts mark it, and nothing shows that
        bool hasCooled = false;  // it flashes
        SeqAnim flash{33};
    };

    // Acting (skill_buttons.cpp)
    static Icon iconOf(int skill);
    int skillOf(const CPlayer& player, int button) const;
    void leaveAngerIfOver(const CPlayer& player);
    void enterAnger();
    void findPresses();
    void fill(const CPlayer& player, int index);
    void press(CPlayer& player, int index);

    // Drawing (skill_buttons_draw.cpp)
    const RECTF& rectOf(int button) const;
    RECTF faceOf(int button) const;
    Icon angerIcon(const CPlayer& player, int skill) const;
    void drawFace(int index) const;
    void drawFlash(const CPlayer& player, int index, CSkill* skill);
    void drawNormal(const CPlayer& player);
    void drawEntry(const CPlayer& player);
    void drawWaiting(const CPlayer& player, bool isShortPhase);
    void drawAnger(const CPlayer& player, bool isShortPhase);
    int drawAngerTime(const CPlayer& player, Icon icon, bool hasSkill);
    static int slotSkill(const CPlayer& player, int button, int slot);

    std::array<Button, kButtons> m_buttons;
    Layout m_nSkillLayout = Layout::Normal;
    bool m_bAngerSkillLock = false;
    bool m_wasAngerPressed = false;
    AngerGauge m_gauge;

    // The anger state
    AngerEntry m_entry;
    bool m_bAngerAttackReady = false;  // the skill that began it has ended
    unsigned m_angerLength = 0;        // ms
    unsigned m_blinkClock = 0;
    PagePicture m_sweep;
};
