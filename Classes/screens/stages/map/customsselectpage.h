// The stage map: the picture of a chapter with its stages, for one difficulty at a time. A tap on a stage
// shows what it holds, or which one must be won first.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/stages/map/stage_places.h"
#include "Classes/world/rules/modes/stages.h"

// The task whose stage is marked.
enum class StageMark { None, TrackedTask, HuntTask, FirstWeekTask };

class CCustomsSelectPage : public Page {
public:
    static constexpr int kMostStages = 14;  // of a difficulty
    static constexpr int kMostPaths = 9;

    // A target, if it isn't 0, decides which chapter and difficulty are shown, and is marked if it is kept.
    bool OpenLittleMap(int chapter, int target = 0, bool keepsTarget = true);
    void ForgetRole() override;

    // The next opening plays how a stage opens: one of the last four of its chapter.
    bool UnbindLockData(int chapter, int stage, int score);
    // Which task's stage is marked when there is no target.
    void SetSeqAnimShowType(StageMark mark);

    int GetMapId() const { return m_chapter.id; }
    int GetDifficulty() const { return m_difficulty; }

private:
    struct Spot {
        Stage stage;
        std::string label;
        bool hasBox = false;  // its label leaves room for one
    };
    struct Opening {
        int chapter = 0;
        int stage = 0;
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;
    void DrawUnder() override;
    void DrawOver() override;

    void reset();
    int difficultyToShow(int difficulty) const;
    bool isOpen() const { return m_difficulty < m_openDifficulties; }
    void showChapter();
    void showDifficulty(int difficulty);
    void markTaskStage();

    void drawPaths() const;
    void drawLock();
    void drawStage(int place);
    void drawStars(const Stage& stage, const RECTF& icon, const RECTF& label, float scale) const;
    void drawMarks(const Stage& stage, const RECTF& icon, bool isHeld);
    void drawTabs();
    void drawAmounts();

    void choose(int place);
    void explainLock(int place);

    StagePlaces m_stagePlaces;
    StagePlaces m_pathPlaces;
    std::array<RECTF, kMostStages> m_ownStagePlaces;  // of the layout, for chapters without any
    std::array<RECTF, kMostPaths> m_ownPathPlaces;

    std::vector<Chapter> m_chapters;
    Chapter m_chapter;
    int m_difficulty = 0;
    int m_openDifficulties = 1;
    int m_target = 0;
    StageMark m_mark{};
    Opening m_opening;

    std::vector<StagePlace> m_paths;
    std::vector<Spot> m_spots;  // of the shown difficulty
    int m_selected = -1;        // while what it has led to lies over the map
    int m_taskStage = 0;
    int m_openCount = 0;
    int m_bestCount = 0;
    int m_starGoal = 0;

    PagePicture m_picture{*this};
    unsigned m_emblemSet = 0;
    unsigned m_emblem = 0;
    SeqAnim m_pointer{14};
    SeqAnim m_taskMark{34};
    SeqAnim m_unlock{25};
    ga::ui::Effect m_sparks;
};
