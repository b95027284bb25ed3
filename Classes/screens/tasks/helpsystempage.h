// The daily guide: what the player can do today, in four chapters, and the way there.
#pragma once

#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"
#include "Classes/world/rules/tasks/daily_activities.h"

class CHelpSystemPage : public FullPage {
public:
    void Open() override { Open(true); }
    // Only for who has this function. It can first ask one who is in a team whether to leave that.
    void Open(bool asksTeam);
    void ForgetRole() override { m_stage = -1; }

    void SetCurSelChapter(int chapter);
    // Finds out anew what is available; the order stays.
    void ViewTimeRefresh();
    // The stage that the map shall mark; -1 for none. It is forgotten.
    int TakeStage() { return std::exchange(m_stage, -1); }

private:
    void Build() override;
    void DrawGround() override;

    void listChapter();
    void noteStage();
    void drawRow(const HelpEntry& entry, const ListCell& cell);
    static void drawStars(const HelpEntry& entry, RECTF icon);

    std::vector<HelpEntry> m_entries;
    int m_stage = -1;
    TabRow m_chapters{*this};
    RowList<const HelpEntry*> m_list{*this};  // those of the chapter
};
