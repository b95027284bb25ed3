// The battle of the unions: who leads, how the fights have ended, and the ranks of fighters and unions. Here
// a member looks for his next opponent.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/motion.h"

class CUnionBattlePage : public Page {
public:
    struct tagRankData {
        int id = 0;  // of a fighter
        std::string name;
        int points = 0;
    };
    struct tagRankDataList {
        unsigned myRank = 0;  // 0 for none
        unsigned myPoints = 0;
        std::vector<tagRankData> rows;  // the best first
    };

    CUnionBattlePage();
    ~CUnionBattlePage() override;

    using Page::Open;
    void Open() override;
    void Close() override;
    // Forgets the reports and both rankings.
    void Reset();
    void ForgetRole() override;

    // --- What the server's script tells before it opens the page; all of it goes when the page closes

    void SetBattleIsOpen(bool isOpen) { m_isBattleOpen = isOpen; }
    // Looks for an opponent by itself, ten seconds after the page has opened.
    void SetAutoMatch(bool isOn) { m_isAutoMatch = isOn; }
    // Seconds from now.
    void SetSettlement(unsigned seconds);
    void SetNextBattle(unsigned seconds);
    // Null for nobody.
    void SetTheFirstPlayerInfo(std::unique_ptr<CPlayer> player);
    void SetTheFirstPlayerUnionName(std::string name) { m_firstUnion = std::move(name); }
    void SetTheFirstPlayerPoints(int points) { m_firstPoints = points; }

    // --- What the server tells of the battle

    void SetFighterRankDataList(tagRankDataList ranks) { m_fighters = std::move(ranks); }
    void SetUnionRankDataList(tagRankDataList ranks) { m_unions = std::move(ranks); }
    const tagRankDataList& GetFighterRanks() const { return m_fighters; }
    const tagRankDataList& GetUnionRanks() const { return m_unions; }
    // A kind of Cmd::tagUnionFightReport, from 3 to 5.
    void AddBatteleInfo(std::string_view text, unsigned kind);
    // The lines of those on show, the newest last.
    const std::deque<std::string>& GetReports() const { return m_reports[m_tab]; }
    void SetReportValue(unsigned value) { m_reportValue = value; }
    void AcceptMatch(unsigned value);
    void RefuseMatch() { m_isMatching = m_isAutoMatch = false; }

    bool IsMatching() const { return m_isMatching; }
    // Coming out of the scene of the battle opens the page again, unless he has left it for something else.
    void NoteScene(bool isInBattle);

private:
    enum Reports { kAll, kOfUnion, kOwn, kReportTabs };
    enum Ranking { kFighters, kUnions };
    struct Moment {
        unsigned seconds = 0;  // after it was set
        unsigned setAt = 0;    // by the server's calendar
    };

    void Build() override;
    void Update() override;
    void DrawGround() override;

    // What was told of this battle.
    void forget();
    void match();
    void leave();
    void view(int id, const std::string& name) const;
    void showReports(Reports tab);
    // Until the end of the battle, or until the next one.
    int64_t secondsLeft() const;
    void askForRanks();

    void drawLeader();
    void drawMiddle();
    void drawReports();
    void drawOwnStanding();
    void drawRanking();
    void drawRank(int index, const tagRankDataList& ranks);
    void drawCountdown();

    std::unique_ptr<CPlayer> m_first;
    std::string m_firstUnion;
    int m_firstPoints = 0;
    RolePose m_pose;
    PagePicture m_ground{*this, "interfacetexture/bj_5.png"};  // behind him
    PagePicture m_nobody{*this, "interfacetexture/paiweisai01.png"};

    tagRankDataList m_fighters;
    tagRankDataList m_unions;
    Ranking m_ranking = kFighters;

    std::array<std::deque<std::string>, kReportTabs> m_reports;  // lines, the newest last
    Reports m_tab = kAll;
    KineticList m_log{*this};
    unsigned m_reportValue = 0;

    bool m_isBattleOpen = false;
    bool m_isAutoMatch = false;
    bool m_isMatching = false;
    bool m_isInBattle = false;
    bool m_hasAskedAnew = false;  // when a countdown ran out
    std::optional<unsigned> m_matchValue;
    int m_dots = 0;
    SecondTicker m_dotTicker;
    Moment m_settlement;
    Moment m_nextBattle;
    Countdown m_autoMatchIn;
    Countdown m_nextRanks;
};
