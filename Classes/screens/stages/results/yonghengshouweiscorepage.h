// The end of an eternal guard: who has felled how many, and hurt how much.
#pragma once

#include <string>
#include <vector>

#include "Classes/screens/stages/results/result_board.h"

class Json;

class CYonghengshouweiscorePage : public ResultBoard {
public:
    CYonghengshouweiscorePage();
    using Page::Open;
    void Open(unsigned seconds) { begin(seconds); }
    void ForgetRole() override { m_ownDamage.clear(); }
    // Those who are still in the scene; one who lacks a number ends the table. 0 then, and when nobody is in
    // it.
    int InitData(const Json& result);

private:
    struct Row {
        std::string name;
        std::string damage;
        std::string kills;
        bool isOwn;
    };

    void DrawOver() override;
    size_t countRows() const override { return m_rows.size(); }
    void drawRow(int row) override;

    std::vector<Row> m_rows;
    std::string m_ownDamage;  // a line; that of the last table he was in
    SelectionFlash m_flash;
};

// For scripts: it is alone on the screen.
void OpenYonghengshouweiscorepage(unsigned seconds);
