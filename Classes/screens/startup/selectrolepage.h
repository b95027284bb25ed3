// The roles of the account in three slots, the chosen one as a figure; enters the game with it, or deletes
// it.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/screens/startup/role_dialog.h"
#include "ga/model/model_to_ui.h"

class CPlayer;

class CSelectRolePage : public RoleDialog {
public:
    static constexpr int kSlots = 3;

    struct roleinfo {
        int id = 0;
        std::string name;
        int occupation = 0;
        int level = 0;
        int lastLogin = 0;
        std::unique_ptr<CPlayer> figure;  // with what he wears
    };

    CSelectRolePage();
    ~CSelectRolePage() override;

    // The first three are shown: the one played last in front, and chosen.
    void AddRoleInfo(roleinfo role);
    void CleanRoleInfo();
    // Chooses the first role; false when there is none.
    bool SetSelectRole();
    // Null for an empty slot.
    const roleinfo* GetRole(int slot) const;
    const roleinfo* GetSelectedRole() const { return m_selected ? GetRole(*m_selected) : nullptr; }
    // Has the server delete the chosen one.
    void DeleteRole();

    using RoleDialog::Open;
    void Open() override;
    bool TouchBegan(const platform::Touch& touch) override;

private:
    struct Slot {
        size_t role = 0;
        std::string level;
    };
    // How the page comes in.
    struct Intro {
        unsigned time = 0;  // ms
        float slotOffset = -5;
        std::array<unsigned, kSlots> slotAlpha{};
        unsigned panelAlpha = 0;
    };

    void Build() override;
    void Update() override;
    void ShowForm(bool show) override;
    void DrawForm() override;
    void TurnFigure(float degrees) override { m_angle += degrees; }

    void layOutSlots();
    void select(int slot);
    void touchSlot(int slot);
    void enterGame();

    void SetPlayAnimation();
    void drawFigure();
    void drawSlot(int slot);
    void drawButtons();

    std::vector<roleinfo> m_roles;
    std::vector<Slot> m_slots;  // those that hold a role
    std::optional<int> m_selected;

    float m_angle = 0;  // degrees
    RolePose m_pose;

    Intro m_intro;
    PagePicture m_panel{*this, "interfacetexture/bj_10.png"};
    ga::model::RenderModelToUI m_showcase;
    bool m_isShowcaseHidden = false;
    bool m_hasSecondChannelButton = false;
};
