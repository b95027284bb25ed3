// A trial is lost. With a consolation, a touch has the line slide away and the rewards come.
#pragma once

#include <optional>

#include "Classes/screens/stages/results/exercise_result.h"

class CExerciseFailPage : public ExerciseResult {
public:
    void JsonData(const Json& data);
    void Open() override;

private:
    void Build() override;
    void DrawGround() override;
    void DrawOver() override;
    // How far the line has gone to the left; the next one follows it at twice the window's way.
    float slid() const;

    PagePicture m_picture{*this, "interfacetexture/shibai.png"};
    PagePicture m_band{*this, "interfacetexture/bj_6.png"};
    std::optional<unsigned> m_touchedAt;  // ms
};
