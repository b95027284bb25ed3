// Shows the main player's team side by side, before they go into a scene together.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/modes/elite_checkpoints.h"
#include "Classes/world/team.h"

class CMyTeamPage : public Page {
public:
    CMyTeamPage();
    ~CMyTeamPage() override;

    using Page::Open;
    void Open() override;
    using Page::Close;
    void Close(bool reset);
    void ForgetRole() override { Reset(); }

    // The team has changed.
    void FreshMyTeam();
    // A member says one of the language's texts.
    void AddTalkContent(uint32_t id, int textId);
    // What a member looks like.
    void AddTeamMemberInfo(std::unique_ptr<CPlayer> role);

private:
    static constexpr int kNobody = -1;

    struct Talk {
        std::vector<std::string> lines = {};
        unsigned start = 0;  // ms
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void Reset();
    void showSlots();
    void showButtons();
    static bool isLeader();
    // Null for an empty one. The leader has the first.
    static const Team::Member* in(int slot);
    // Whether he leads and could invite somebody there.
    static bool isFree(int slot);

    void minimise();
    void invite();
    void start();
    void enter(int level);
    void chooseSlot(int slot);
    void remove(int slot);
    void goTo(const EliteCheckpoint& checkpoint);

    void drawMember(int slot, const Team::Member& shown);
    void drawTalk(int slot);
    void drawStages();

    int m_subtitle = 0;  // a text
    std::map<uint32_t, std::unique_ptr<CPlayer>> m_roles;
    std::map<uint32_t, Talk> m_talk;
    std::array<RolePose, Team::kMostMembers> m_poses;
    int m_selected = kNobody;
    bool m_showsStages = false;
    EliteCheckpoints m_stages;
    Countdown m_readyPause;
};
