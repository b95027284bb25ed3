// The list of zones, from which the player picks the one that the next login enters.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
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
    // Of the selected tab.
    std::span<const versionupdate::tagGameServerInfo> zones() const;

    void choose(const versionupdate::tagGameServerInfo& zone);
    void backToLogin();

    void drawTab(const ListCell& tab) const;
    void drawZone(const ListCell& row) const;

    std::vector<ServerInfo> m_tabs;
    int m_selected = KineticList::kNone;
    KineticList m_tabList{*this};
    KineticList m_zoneList{*this};
};
