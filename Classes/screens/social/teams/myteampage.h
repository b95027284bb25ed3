// The team of the main player: up to three side by side, before they go into a scene together. Others ask it
// who is in the team, and where it goes.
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

class CMyTeamPage : public Page {
public:
    static constexpr int kMostMembers = 3;
    static constexpr int kNoScene = -1;

    struct member {
        uint32_t id = 0;
        std::string name;
        int occupation = 0;
        int level = 0;
    };
    struct tagMyTeamInfo {
        uint32_t teamId = 0;
        int sceneId = 0;
        int difficulty = 0;  // less than 0: the highest one that the scene has
        uint32_t leaderId = 0;
        std::vector<member> members = {};
    };

    CMyTeamPage();
    ~CMyTeamPage() override;

    using Page::Open;
    // Remembers the scene, unless it knows one.
    void Open(int sceneId);
    using Page::Close;
    void Close(bool reset);
    void ForgetRole() override;

    // In place of the one it had, and with an empty one he is in none. One for an unknown scene is ignored.
    void FreshMyTeam(tagMyTeamInfo team);
    const tagMyTeamInfo& GetTeam() const { return m_team; }
    // Whether a role is in the team; 0 for the main player.
    bool IsMeInTeam(uint32_t id = 0) const;
    bool IsTeamScene(int sceneId, int level) const;
    void SetScene(int sceneId) { m_sceneId = sceneId; }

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
    const member* in(int slot) const;
    // Whether he leads and could invite somebody there.
    bool isFree(int slot) const;

    void leave();
    void minimise();
    void invite();
    void start();
    void enter(int level);
    void chooseSlot(int slot);
    void remove(int slot);
    void goTo(const EliteCheckpoint& checkpoint);

    void drawMember(int slot, const member& shown);
    void drawTalk(int slot);
    void drawStages();

    tagMyTeamInfo m_team;
    int m_subtitle = 0;  // a text
    int m_sceneId = kNoScene;
    std::map<uint32_t, std::unique_ptr<CPlayer>> m_roles;
    std::map<uint32_t, Talk> m_talk;
    std::array<int, kMostMembers> m_slots = {kNobody, kNobody, kNobody};  // who is in them, of the members
    std::array<RolePose, kMostMembers> m_poses;
    int m_selected = kNobody;
    bool m_showsStages = false;
    EliteCheckpoints m_stages;
    Countdown m_readyPause;
};
