// Makes a new role: an occupation, shown by its figure, and a name.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/screens/startup/role_dialog.h"
#include "Classes/screens/startup/role_names.h"
#include "Classes/world/scene/main_camera.h"
#include "ga/model/anim_info.h"

class CMonster;
struct tagNewRoleInfo;
namespace ga::ui {
class EditBox;
}

class CCreateRolePage : public RoleDialog {
public:
    CCreateRolePage();
    ~CCreateRolePage() override;

    // Of a role in the server's list: enters the game with it, and gives true, when it is the one just made.
    bool CheckNewRole(const std::string& name, int roleId);
    // What the server says of a random name.
    void SetRandNameFromSer(bool isTaken, const std::string& name);
    // 0 while none is chosen.
    int GetSelectOcc() const;
    // What was asked for last: a gift code repeats it.
    const std::string& GetSentName() const { return m_sentName; }
    int GetSentOccupation() const { return m_sentOccupation; }
    // Whether a finger can turn the figure.
    void SetChangeDir(bool can) { m_canTurn = can; }

    void PreLoadMonsterResource();
    void DestroyMonsterResource();

    void Destroy() override;
    using RoleDialog::Open;
    void Open() override;
    void OnImeClose() override;
    bool TouchBegan(const platform::Touch& touch) override;

private:
    static constexpr int kOccupations = 4;

    // Controls that can leave their places together.
    class Panel {
    public:
        void Attach(Page& page, std::initializer_list<unsigned> controls);
        void SetOffset(int x, int y);
        // A frame's way back.
        void SlideIn();

    private:
        struct Member {
            ga::ui::Control* control;
            RECTF home;
        };
        std::vector<Member> m_members;
        int m_x = 0;
        int m_y = 0;
    };
    struct Suggestion {
        bool isPending = false;
        std::optional<unsigned> askedAt;
        std::string approved;
    };

    void Build() override;
    void Update() override;
    void ShowForm(bool show) override;
    void DrawForm() override;
    void TurnFigure(float degrees) override;

    // Null while none is chosen.
    const tagNewRoleInfo* chosen() const;
    CMonster* figure() const;
    void FirstSelectOne();
    void choose(int index);
    void SrandName();
    void rollDie();
    void setName(std::string_view name);
    void createRole();
    void goBack();

    void drawFigure();
    void drawOccupations();
    void drawDie();

    std::array<std::unique_ptr<CMonster>, kOccupations> m_figures;
    CMainCamera m_camera;
    ga::model::tagAnimInfo m_pedestal;
    int m_chosen = 0;  // an index of the occupations' table, from 1 on
    bool m_canTurn = true;

    ga::ui::EditBox* m_name = nullptr;
    std::string m_ownName;  // which the page wrote into the field, and may replace
    RandomNames m_randomNames;
    Suggestion m_suggestion;
    SeqAnim m_rollingDie{13};

    Panel m_nameField;
    Panel m_namePanel;
    Panel m_occupationPanel;

    std::string m_sentName;
    int m_sentOccupation = 0;
    std::string m_awaitedName;
};
