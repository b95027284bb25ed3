// Players whom the main player could ask for friendship: those near him, or one whom he looks for.
#pragma once

#include <string>

#include "Classes/data/occupations.h"
#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"

class CAddfriendPage : public FullPage {
public:
    using FullPage::Open;
    void Open(ga::ui::Dialog* parent);

    void clearplayer() { m_found.Clear(); }
    // Unless he is a friend already, or listed.
    void addplayer(int occupation, const std::string& name, int level, int id);

private:
    struct Found {
        int id;
        std::string name;
        std::string shownName;
        std::string level;
        tagNewRoleInfo::Picture head;
        bool isRequested = false;
    };

    void Build() override;
    void DrawOver() override;

    void findNearby();
    void find(const std::string& name);
    void ask(int id);
    void drawRow(const Found& found, const ListCell& row);
    // A column's control, amid the row's height.
    RECTF cell(const ListCell& row, unsigned column);

    RowList<Found> m_found{*this};
};
