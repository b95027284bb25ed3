// The list of zones, from which the player picks the one that the next login enters.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/screens/kit/kinetic_list.h"
#include "Classes/session/login/login_info.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

namespace ga::ui {
class TypeFont;
}

class CGameServerListPage : public ga::ui::Dialog {
public:
    bool Create(const char* file) override;
    using Dialog::Open;
    // With the zones as they are now.
    void Open() override;
    void Render() override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

private:
    struct ServerInfo {
        std::string name;
        std::vector<versionupdate::tagGameServerInfo> zones;
    };

    void Init();
    void addTab(const std::string& name, std::vector<versionupdate::tagGameServerInfo> zones);
    int tabOfChosenZone() const;
    // Of the selected tab.
    std::span<const versionupdate::tagGameServerInfo> zones() const;

    void choose(const versionupdate::tagGameServerInfo& zone);
    void backToLogin();

    void RenderSelectList(ga::ui::TypeFont& font);
    void RenderServerLisr(ga::ui::TypeFont& font);
    void drawZone(ga::ui::TypeFont& font, const versionupdate::tagGameServerInfo& zone, const RECTF& place);
    void drawMore(const KineticList& list, unsigned place);

    std::vector<ServerInfo> m_tabs;
    int m_selected = KineticList::kNone;
    KineticList m_tabList;
    KineticList m_zoneList;
    FirstFinger m_finger;
    bool m_isOutside = false;  // where the touch began
    ga::ui::Manager::tagSequecenAnim m_more;
};
