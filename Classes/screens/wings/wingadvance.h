// What the player gains by having several wings: the advances with what each takes, and what all of it adds
// up to.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/role/wings.h"

class CWingAdvance : public FullPage {
public:
    void Open() override;
    // By how many levels he lacks, or by their ids.
    void SortAdvance(bool byLack);

private:
    enum class Detail { None, Advance, Wing };
    struct Line {
        int label;
        std::string value;
    };

    void Build() override;
    void DrawUnder() override;

    static std::vector<Line> linesOf(const WingValues& values);
    void openDetail(Detail kind, int id);
    void closeDetail();
    void goToWing(int wing);

    void DrawLeft();
    void DrawMid();
    void drawWings(const ListCell& row, const tagWingAdvanceNode& advance);
    void drawDetail();
    void DrawInfo();
    void DrawWingInfo();

    bool m_isSorted = false;

    Detail m_detail = Detail::None;
    int m_detailId = 0;

    RowList<Line> m_totals{*this};
    RowList<int> m_advances{*this};  // ids
    RowList<Line> m_details{*this};
};
