// The leaderboards: players by what they have reached, and guilds.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"

class CPlayer;

class CTheChartsPage : public FullPage {
public:
    // Lists of players.
    enum Kind { kLevels = 1, kMoney, kPowers, kOnlineTimes, kFloors, kArena, kFormerArena, kLadder = 10 };
    struct CHARTS {
        int kind = kLevels;
        int rank = 0;
        unsigned id = 0;
        std::string name = {};
        int occupation = 1;
        int occupationLevel = 0;
        int level = 0;
        int value = 0;  // what the list is about
        int power = 0;  // in the lists of fights
    };
    struct UNIONS {
        int rank = 0;
        std::string name = {};
        std::string leader = {};
        int level = 0;
        int power = 0;
    };

    using Page::Open;
    // Asks for all lists. The first that comes shows the page.
    void Open(int chapter);
    void Close() override;
    void ForgetRole() override { m_askedForUnions.reset(); }

    // --- What the server says

    // How many places a list has: who comes after them isn't ranked.
    void SetShowSize(int kind, int places);
    void AllPlayerRefresh(CHARTS player);
    void PlayerOneselfRefresh(int kind, int rank, int value);
    void SetUnionListInfo(std::vector<UNIONS> unions);
    // Shows what has come.
    void TrueOpen();

private:
    enum Chapter { kTowerChapter = 4, kArenaChapter = 5, kUnionChapter = 8, kLadderChapter = 9 };
    struct Own {
        int places = 0;
        int rank = 0;
        int value = 0;
    };
    // As the list shows it.
    struct Line {
        int rank;
        unsigned playerId;
        std::string name;
        std::array<std::string, 4> cells;
    };

    void Build() override;
    void DrawOver() override;

    void FreShCurSelChapter(int chapter);
    void showArena(int kind);
    void showHeadings();
    void showOwn();
    void showOwnUnion(const CPlayer& player);
    // Of the list that is shown.
    void fill();
    void askForUnions();
    void touch(const Line& line) const;

    bool hasFiveColumns() const { return m_chapter >= kTowerChapter; }
    void drawTabs();
    void drawLine(const Line& line, const ListCell& row);

    int m_chapter = 0;
    int m_kind = kLevels;
    std::vector<CHARTS> m_players;
    std::vector<UNIONS> m_unions;
    std::optional<unsigned> m_askedForUnions;  // ms
    std::array<Own, kFormerArena + 1> m_own;   // by kind

    RowList<Line> m_list{*this};
};
