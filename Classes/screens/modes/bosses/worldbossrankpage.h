// Who has hurt the boss of the world most, while he is fought.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/page.h"

class CWorldBossRankPage : public Page {
public:
    // The rows from this index on are emptied first. The share is of the boss's life, 1 for all of it.
    // Nothing for ranks but 1 to 10.
    void AddHurtInfo(int clearFrom, int rank, int roleId, const std::string& name, int damage, int number,
                     float share);
    void ClearData() { m_rows = {}; }
    using Page::Open;
    // The fight goes on beside it.
    void Open() override { ShowWindow(true); }
    void Close() override;

private:
    struct Row {
        int roleId = 0;
        std::string name = {};
        int damage = 0;
        float share = 0;
        int number = 0;
    };

    void DrawOver() override;

    std::array<Row, 10> m_rows;
};

// For the scripts of scenes. Nothing in a town.
void AddBossHurtList(int clearFrom, int rank, int roleId, const char* name, int damage, int number,
                     float share);
