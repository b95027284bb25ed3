// What lies over a fight: the skill buttons, the potion and auto fight, story talks, and the signs that come
// and go. Each is a piece of its own in fight/; the page says when each acts, and in which order they are
// drawn.
#pragma once

#include <memory>
#include <optional>

#include "Classes/kit/page.h"

class CMainScenePage : public Page {
public:
    CMainScenePage();
    ~CMainScenePage() override;

    using Page::Open;
    // Nothing while it is shown, and without a main player.
    void Open() override;
    // Switches auto fight off, but leaves the player's AI running.
    void Close() override;
    // The player was reset: no button is held, and auto fight is off.
    void Reset();
    // Its cooldown, locks, marks and talks.
    void ForgetRole() override;

    // --- Talks. The page must be open; a null text and an id without one leave what was there.

    void SetMainPlayerTalkText(const char* text, const char* side);
    void SetMainPlayerTalkText(int textId, int sideId);
    void SetMonsterTalkText(const char* name, const char* text, int monsterId, const char* side);
    void SetMonsterTalkText(int nameId, const char* text, int monsterId, const char* side);
    void SetMonsterTalkText(int nameId, int textId, int monsterId, int sideId);
    void SetFullScreenTalkText(int textId);
    void AddFixPosTalkText(int textId, int x, int y, unsigned ms, unsigned colour);
    // Brings the screens of the game's state back.
    void EndTalk();
    // Shows the whole text of a bubble at once. Always true.
    bool ShowTalkEnd();
    bool IsShowTalkEnd() const;
    // The next Open leaves the buttons of the anger state as they are.
    void KeepSkillLayout() { m_bKeepSkillLayout = true; }

    // --- Skills

    // Whether the main player lives, can pay for it, and needn't wait.
    static bool IsCanUseThisSkill(int skillId);
    // The anger state begins without its skill.
    void SetNuState();
    // Frees the anger skills that the first stage has locked.
    void ReastSkillShowNoTouch();
    void SetClickAngerState(bool on) { m_bAngerBtnDown = on; }
    void BlinkSkill(int button);
    // Marks a control until it is told control 0.
    void SetRenderOpenNewSkillAnim(unsigned controlId, unsigned anim);
    void EnableQTE();
    // The bar of a skill that is charged.
    void BeginXuli(unsigned ms);
    void EndXuli();

    // --- Auto fight

    // Sets the switch; then BeginAutoFight.
    void SetIsAutoFight(bool on);
    // Starts or stops the main player's AI as the switch says.
    void BeginAutoFight();
    void EndAutoFight();
    // Whether the scene lets everybody use it.
    static bool CheckShowAutoFight();
    void ShowAutoFightBt(bool show);

    // --- The potion

    void SetShowBuyHP(bool on);
    // Asks for one recovery. A key and the fighting AI are no touch.
    void TouchAddHPBt(bool isTouch);
    // It has come: tells the others, shows it, and starts the cooldown.
    void SetRenderAddHp(int hp, int mp);

    // --- Signs

    void ShowBossTip(unsigned ms = 3000);
    // Its icon flies in.
    void GetGoods(const char* key);
    // The combo, which the frame draws below all screens.
    void RenderBattleNum();
    void SetTimeShow(bool on) { m_bTimeShow = on; }

    // --- A bout in the arena

    void BeginArenaBout();
    // Above 0 he has won, below 0 lost; 0 forgets it, and that it was shown.
    void SetArenaResult(int result);
    void SetEnemyName(const char* name);
    // The opponent has left: shows it as a win.
    void PopReward();

    // Skill buttons count whether the layout shows their controls or not.
    ga::ui::PointHit PtInWindowRect(POINTF point) const override;
    // On a skill button it ends auto fight.
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

private:
    struct Pieces;
    // The ids of those that began there.
    struct Fingers {
        std::optional<int> potion, autoFight;
    };

    void Build() override;
    void Update() override;
    void Draw() override;
    void OnHidden() override;
    void strikeQte();
    void switchAutoFight();
    void forget(const platform::Touch& touch);

    std::unique_ptr<Pieces> m_pieces;  // from Build on
    Fingers m_fingers;
    bool m_bKeepSkillLayout = false;
    // Scripts set these two, and nothing asks for them.
    bool m_bAngerBtnDown = false;
    bool m_bTimeShow = true;
};

// For the message box: PopReward.
void QuitOk();
