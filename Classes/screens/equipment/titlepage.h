// All titles that there are, on a tab a type: what the chosen one is, lasts and adds beside what the worn one
// adds.
#pragma once

#include <string>

#include "Classes/kit/row_list.h"
#include "Classes/kit/tab_row.h"
#include "Classes/world/rules/role/titles.h"

class CTitlePage : public Page {
public:
    using Dialog::Open;
    // Not alone: closing it leads to the achievements.
    void Open(bool isAlone) override;
    void Close() override;

    // The main player's titles have changed.
    void FreshTitleFromMsg();

private:
    struct Shown {
        std::string name;
        unsigned imageSet;
        unsigned icon;
        int position;
        bool isOwned;
        unsigned obtainedAt;  // seconds, by the server's clock
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    void FreshPageShow();
    void readTitles();
    void SetCurSelectInfo(const std::string& name);
    const Shown* chosen() const;
    void freshTime();
    void drawBonuses(const std::string& title, unsigned names, unsigned values);

    bool m_isAlone = true;
    std::string m_chosen;
    std::string m_worn;  // of this type
    TabRow m_tabs{*this};
    RowList<Shown> m_titles{*this};
};
