// The list of zones, from which the player picks the one that the next login enters.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/session/login/login_info.h"

class CGameServerListPage : public Page {
public:
    using Dialog::Open;
    // With the zones as they are now.
    void Open() override;

private:
    struct ServerInfo {
        std::string name;
        std::vector<versionupdate::tagGameServerInfo> zones;
    };

    void Build() override;
    void DrawOver() override;

    void Init();
    void select(int tab);
    void addTab(const std::string& name, std::vector<versionupdate::tagGameServerInfo> zones);
    int tabOfChosenZone() const;

    void choose(const versionupdate::tagGameServerInfo& zone);
    void backToLogin();

    void drawTab(const ServerInfo& tab, const ListCell& cell) const;
    static void drawZone(const versionupdate::tagGameServerInfo& zone, const ListCell& row);

    RowList<ServerInfo> m_tabs{*this};
    int m_selected = KineticList::kNone;
    RowList<versionupdate::tagGameServerInfo> m_zones{*this};  // of the selected tab
};
