// Sweeps a stage one, five or ten times, half a second apart, and lists what each sweep has brought.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/goods/goods_info.h"

class CSweepingPage : public Page {
public:
    using Page::Open;
    // The other two are those of the stage's own page, which comes back with them.
    void Open(int sceneId, int state, int chapter);
    void Close() override;

    // Another sweep is done.
    void SetSweepingReward(int exp, int money, int spirit, std::string first, int firstCount,
                           std::string second, int secondCount);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    void begin(int sweeps);
    void sweep();
    // The series is over.
    void end();
    void clearNews();

    int m_sceneId = 0;
    int m_state = 0;
    int m_chapter = 0;
    bool m_hasOption = false;
    int m_sweepsLeft = 0;                             // to ask for
    unsigned m_askedAt = 0;                           // ms
    RowList<std::vector<std::string>> m_news{*this};  // the lines of each sweep
};
