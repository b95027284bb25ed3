// Whom the player can hire, or which star he can challenge.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/kit/row_list.h"
#include "Classes/net/records/mercenaries.h"

class CPlayer;

class CMercenaryPage2 : public Page {
public:
    enum OPENPAGETYPE { kRules, kStars, kHires };

    using Page::Open;
    void Open(OPENPAGETYPE type);
    void Close() override;

    // --- What the server tells

    // The strongest come first, those who cost gold before them.
    void SetMercenaries(const std::vector<Cmd::HirablePlayer>& players);
    void SetMingXingMercenaries(const std::vector<Cmd::StarPlayer>& stars);
    // Seconds; 0 ends the wait for the next one.
    void SetLastFightTime(uint32_t time);
    // The star who has accepted his challenge, and waits with the role for the arena. Null ends it.
    static void SetTiaoZhanMingXingPlayer(std::unique_ptr<CPlayer> star);

private:
    struct Entry {
        uint32_t id = 0;
        std::string name;
        int level = 0;
        int power = 0;
        bool isForGold = false;
        int price = 0;
        int occupation = 0;
        std::string title;  // of his occupation
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    static Entry describe(const Cmd::StarPlayer& player);
    void show(OPENPAGETYPE type);
    void leave();
    int64_t secondsToNextFight() const;
    void endCooldown();
    void challenge(int row);
    void choose(int index);
    void fillRow(int row);

    void drawStar(int row);
    void drawMercenary(int index, int row, float dx);

    OPENPAGETYPE m_type = kRules;
    RowPager<Entry> m_mercenaries{*this, 10};
    std::vector<Entry> m_stars;
    uint32_t m_selected = 0;   // an id
    uint32_t m_nextFight = 0;  // seconds
};
