// The change of career: what it takes, and the three skills that it brings, each shown in a fight. Once the
// server has agreed, a script has the page celebrate.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/skills/demo_stage.h"

class CCareerChangePage : public Page {
public:
    CCareerChangePage();
    ~CCareerChangePage() override;

    using Page::Open;
    void Open() override;
    void Close() override;
    void ForgetRole() override { m_guided = -1; }

    // Whether the change is being celebrated.
    void SetPlayIsAnimation(bool plays);
    // The figure that celebrates it moves.
    void PlayModelAction();
    // A condition from 1 on that an arrow points at; -1 for none.
    void SetRenderArrowGuideIndex(int condition) { m_guided = condition; }

private:
    static constexpr int kConditions = 4, kSkills = 3;

    // While a skill is shown, the controls have slid off the screen.
    enum class Show { None, Hiding, Awakening, Skill };
    enum class Side { Up, Left, Down, Right };
    struct Sliding {
        ga::ui::Control* control;
        RECTF home;
        Side side;
        float extra;  // units that it goes further in each frame
        float way = 0;
    };
    struct CareerSkill {
        int id = 0;
        int name = 0;
        unsigned imageSet = 0;
        unsigned icon = 0;
        int unlockLevel = 0;
        std::vector<std::string> description;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    std::array<bool, kConditions> conditions() const;
    int metCount() const;
    void ReadTransformationSkill();
    void changeCareer();
    void guideTo(int condition);
    void setStage();
    void dismissFigure();

    void showSkill(int index);
    void stepShow();
    void useSkill(int skill, bool withDummies);
    void endShow();
    void slide();
    void ClntrolsReset();
    void SetClotrolsShow();
    StageCamera look() const;

    void drawSkills();
    void drawConditions();
    void drawButton();
    void drawArrow();
    void drawSuccess();

    std::vector<Sliding> m_sliding;
    DemoStage m_stage{true};
    Show m_show = Show::None;
    unsigned m_shownAt = 0;  // ms, as the next
    unsigned m_length = 0;
    float m_scale = 0;  // units of the world from the lower edge to the upper one
    float m_veil = 1;   // 0: it's gone

    std::array<CareerSkill, kSkills> m_skills;
    int m_chosen = -1;
    std::array<bool, kConditions> m_met{};
    int m_guided = -1;

    bool m_isSuccess = false;
    std::unique_ptr<CMonster> m_figure;
    CMainCamera m_camera{54.43f, 1.5f, 1, 300};
    ga::model::tagAnimInfo m_pedestal;
    PagePicture m_veilPicture{*this, "interfacetexture/quan_6.png"};
    PagePicture m_backdrop{*this, "interfacetexture/bj_2.png"};
    SeqAnim m_burst{11};
    ga::ui::Effect m_embers;
};
