// The fights between players: the ladder, the overlord's fight and the arenas, each on a card that starts it.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"

class CExerciseBrowsePage : public FullPage {
public:
    using Page::Open;
    // Asks one who is in a team to leave it first, if it is to.
    void Open(bool asksAboutTeam) override;

    // These start the activity with this place in the list, if it is open to the player, without a word about
    // his team. The list can be read anew before that.
    void TouchVsByIndex(int index, bool rereads);
    void TianTi(int index, bool rereads);
    void BaWangVs(int index, bool rereads);
    void OnLineVs(int index, bool rereads);
    void OffLineVs(int index, bool rereads);

    // For guides: the button of the n-th card, in sight or not.
    RECTF GetButtonRectF(unsigned number) const;

private:
    enum Kind { kLadder = 1, kOverlord = 2, kArena = 3 };
    struct Activity {
        int id;
        int kind;
        bool isOpen;
        int level;  // from which on it is
        bool hasEvent;
        int rewardDay;  // on which it brings twice as much; 0 for none
        std::vector<std::string> synopsis;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    bool readTable();
    // Reads the table first if it is to, or hasn't been read.
    bool isListed(int index, bool rereads);
    // False, mostly with a notice, for one that he can't start.
    bool canStart(int index, bool rereads);
    void touch(const Activity& activity, int index);
    void drawCard(const Activity& activity, const ListCell& card);
    void drawButton(const Activity& activity, const ListCell& card);

    RowList<Activity> m_cards{*this};
    RedDot m_ladderMark;
    RedDot m_arenaMark;
};
