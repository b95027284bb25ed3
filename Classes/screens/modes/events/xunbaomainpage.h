// Lies over the board of a treasure hunt: the player throws a dice, his figure walks, and the server tells
// what happens where it arrives.
#pragma once

#include <array>
#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/answers_due.h"

namespace Cmd {
struct tagBeginSceneHunt;
struct tagHuntTips;
}  // namespace Cmd

class CXunBaoMainPage : public Page {
public:
    using Page::Open;
    void Open() override;
    // The log, and the time that he had to wait.
    void ForgetRole() override;

    // --- What the server says

    void BeginSceneHunt(const Cmd::tagBeginSceneHunt& thrown);
    void HandleTips(const Cmd::tagHuntTips& event);
    void HandleQueryAnswer(int type, int textId, int value);
    // He must wait so many ms until he can throw again; or he needn't wait any longer.
    void SetBasicExerciseTime(int length);
    void EndCoolDown() { m_coolDown.reset(); }

    void AddRecord(const std::string& text);
    void AskToLeave();

private:
    enum class State { Idle, Rolling, Landed, Walking };
    struct CoolDown {
        unsigned start;
        int length;  // ms

        int getLeft() const;
    };
    // How the face of the dice asks to be touched.
    struct Beckoning {
        unsigned next = 0;  // ms
        int alpha = 255;
        float grow = 0;
        float bounce = 0;
        bool isRunning = true;

        void step();
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    void throwDice();
    void walk();
    void arrive();
    void countDown();
    void askForThrows();

    void drawCoolDown(int left);
    void drawThrows();
    void drawLog();
    void drawButtons();
    void drawDice();

    State m_state = State::Idle;
    std::optional<unsigned> m_thrownAt;  // ms; while the answer is awaited
    std::optional<AnswersDue> m_event;   // that awaits him where he has arrived
    int m_face = 6;
    std::array<int, 3> m_walk{};
    unsigned m_landedAt = 0;  // ms
    SeqAnim m_roll{13};
    int m_rounds = 0;
    Beckoning m_beckoning;

    int m_throwsLeft = 0;
    std::optional<CoolDown> m_coolDown;
    int m_doubled = 0;  // how much more the next reward brings
    int m_chestLevel = 0;
    bool m_hasAskedForThrows = false;
    bool m_isTold = false;  // what the last throw has brought

    std::deque<std::vector<std::string>> m_log;  // the lines of each event
    bool m_showsLog = true;
    PagePicture m_ground{*this, "interfacetexture/jineng_putong2.png"};
    ga::ui::Effect m_luck;
    bool m_isLucky = false;
};
