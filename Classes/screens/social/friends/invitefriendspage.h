// Codes that bring friends into the game: what the player's own code has brought him, and the reward for
// having used somebody else's.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/kit/tab_row.h"

class CInviteFriendsPage : public Page {
public:
    // How far he has come, as the server tells it.
    struct Progress {
        int invited = 0;
        std::vector<int> taken;  // the rewards for invited friends, from 1
        int state = 0;           // of the reward for a code: 1 can be taken, 2 was
    };

    void Open() override;
    void ForgetRole() override;

    void SetProgress(Progress progress) { m_progress = std::move(progress); }
    void MarkCodeAsUsed() { m_progress.state = kReady; }
    // 7 characters at most.
    void SetMyCode(std::string_view code);
    // What he can tell the world.
    void SetFaekBookString(std::string caption, std::string description, std::string link,
                           std::string picture);

private:
    enum Side { kInvites, kCode };
    enum State { kNotYet, kReady, kTaken };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    bool DataLoading();
    void ShowElement();
    void drawInvites();
    void drawMilestone(int index, float dy);
    void drawCode();
    void drawClaim(const RECTF& rect, int state, unsigned dimColour);
    void drawButton(unsigned id, const ButtonLook& look, void (CInviteFriendsPage::*act)());

    void tellCode();
    void share();
    void useCode();

    struct Post {
        std::string caption, description, link, picture;
    };

    std::string m_code;
    Progress m_progress;
    Post m_post;
    std::vector<std::array<Goods, 3>> m_milestones;  // from the first on
    std::vector<std::array<Goods, 3>> m_codeRewards;
    TabRow m_sides{*this};
    SeqAnim m_shine{16};
};
