// A trial is won: a stamp comes down, rewards land, and where time counted its grade is shown.
#pragma once

#include "Classes/kit/landing_goods.h"
#include "Classes/kit/result_seal.h"
#include "Classes/screens/stages/results/exercise_result.h"

class CExerciseScorePage : public ExerciseResult {
public:
    enum Kind { kPlain, kGraded };

    void JsonData(int kind, const Json& data);
    void Open() override;

private:
    enum Grade { kNone, kS, kA, kB };

    void Build() override;
    void Update() override;
    void DrawOver() override;
    void drawGrade();

    Grade m_grade = kNone;
    unsigned m_limits[2] = {};  // seconds, of S and A
    ResultSeal m_seal{*this, {.disc = 1001, .left = 2000, .right = 2001, .rays = 2002, .stamp = 1002}, 0.5f};
    LandingGoods m_landing;
    ga::ui::Effect m_lineSparks;
    bool m_isLineShown = false;
};
