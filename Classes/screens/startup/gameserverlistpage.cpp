#include "Classes/screens/startup/gameserverlistpage.h"

#include <map>

#include "Classes/data/client_defaults.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/zone_choice.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

using ga::language::GetStringByID;
using versionupdate::GetRecommendServerListInfo;
using versionupdate::GetServerListInfo;
using versionupdate::tagGameServerInfo;

namespace {

enum ControlId {
    MORE_ZONES = 1002,
    MORE_TABS = 1003,
    FIRST_TAB = 2000,  // where the tabs begin
    TITLE_PLATE = 2001,
    TITLE = 2002,
    TABS = 2003,
    TAB_HEIGHT = 2004,
    ZONE_NAME = 3002,
    ZONE_STATE = 3003,
    ZONES = 3004,
    FIRST_ZONE = 3005,
};

enum Text {
    kRecent = 180610,
    kRecommended = 180611,
    kTitle = 180613,
    kNoZone = 180007,
};

constexpr unsigned kDimGold = 0xFFD47C25;
constexpr unsigned kPressed = 0x80FFFFFF;
constexpr float kStateIcon = 25;

constexpr Dress kDress[] = {
    dress::Icon(TITLE_PLATE, 10, 1, kBlack),
    dress::Text(TITLE, kTitle, {.colour = kDimGold, .scale = 1.3f}).Over(),
};

// How full a zone is, by its state.
struct StateLook {
    unsigned icon;
    int text;
    unsigned colour;
};
constexpr StateLook kStates[] = {
    {26, 180354, 0xFFD8CAB4},
    {25, 180355, 0xFF00FF00},
    {42, 180672, 0xFFED3421},
    {68, 180356, 0xFFFD7D17},
};

const StateLook& lookOf(const tagGameServerInfo& zone)
{
    return kStates[zone.state > 0 && zone.state < static_cast<int>(std::size(kStates)) ? zone.state : 0];
}

bool usesAccounts()
{
    return PublicDefineConfig::getInstance()->LastGameLandType == 0;
}

// The zones that the player has entered, in the order of his first visits.
std::vector<tagGameServerInfo> recentZones()
{
    std::vector<tagGameServerInfo> zones;
    const int count = platform::settings::getInt("recentZoneNum");
    for (int i = 1; i <= count; ++i) {
        const int id = platform::settings::getInt(ga::language::formatText("recentZoneID%d", i));
        if (const tagGameServerInfo* zone = id > 0 ? FindZone(id) : nullptr)
            zones.push_back(*zone);
    }
    return zones;
}

}  // namespace

void CGameServerListPage::Build()
{
    Center();
    Wear(kDress);
    RECTF firstTab = RectOf(FIRST_TAB);
    firstTab.top = firstTab.bottom - RectOf(TAB_HEIGHT).Height();
    m_tabs.Place(RectOf(TABS), firstTab);
    m_tabs.OnTap(kButtonSound, [this](int tab) { select(tab); });
    m_zones.Place(ZONES, FIRST_ZONE);
    m_zones.OnTap([this](const tagGameServerInfo& zone) { choose(zone); });
    OnTapBeside([this] { backToLogin(); });
}

void CGameServerListPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    Init();
    BeginPopup();
    CallPage(&CPromptPage::Addpromptclear);  // they would hide zones
}

// Tabs

void CGameServerListPage::Init()
{
    m_tabs.Clear();
    addTab(GetStringByID(kRecent), recentZones());
    addTab(GetStringByID(kRecommended), GetRecommendServerListInfo());
    const bool hasFavourites = !m_tabs.empty();

    std::map<std::string, std::vector<tagGameServerInfo>> groups;
    for (const tagGameServerInfo& zone : GetServerListInfo())
        groups[zone.group].push_back(zone);
    for (auto& [name, zones] : groups)
        addTab(name, std::move(zones));
    m_tabs.Reset();
    select(hasFavourites ? 0 : tabOfChosenZone());
}

void CGameServerListPage::select(int tab)
{
    m_selected = tab;
    m_zones.Set(tab == KineticList::kNone ? std::vector<tagGameServerInfo>() : m_tabs[tab].zones);
    m_zones.Reset();
}

void CGameServerListPage::addTab(const std::string& name, std::vector<tagGameServerInfo> zones)
{
    if (!zones.empty())
        m_tabs.Add({name, std::move(zones)});
}

int CGameServerListPage::tabOfChosenZone() const
{
    int chosen = 0;
    if (CLoginPage* page = GetPage<CLoginPage>(); page && usesAccounts())
        chosen = page->GetCurZoneID();
    else if (CQuvLandPage* page = GetPage<CQuvLandPage>())
        chosen = page->GetCurZoneID();
    const auto hasChosen = [=](const ServerInfo& tab) {
        return std::ranges::find(tab.zones, chosen, &tagGameServerInfo::id) != tab.zones.end();
    };
    if (m_tabs.empty())
        return KineticList::kNone;
    const auto tab = std::ranges::find_if(m_tabs, hasChosen);
    return tab == m_tabs.end() ? 0 : static_cast<int>(tab - m_tabs.begin());
}

// Choice

void CGameServerListPage::choose(const tagGameServerInfo& zone)
{
    backToLogin();  // where he may find another one chosen for him
    if (CLoginPage* page = GetPage<CLoginPage>(); page && usesAccounts())
        page->SetCurZoneID(zone.id);
    else
        CallPage(&CQuvLandPage::SetCurInfo, zone.id, zone.name.c_str());
}

void CGameServerListPage::backToLogin()
{
    PlayUiSoundEffect(kButtonSound);
    Close();
    if (GetGameState() != E_VERSIONUPDATE)
        return ReturnLogin();
    Dialog* page = usesAccounts() ? GetPageDialog<CLoginPage>() : GetPageDialog<CQuvLandPage>();
    if (page)
        page->Open(false);
}

// Drawing

void CGameServerListPage::DrawOver()
{
    m_tabs.Draw([this](const ServerInfo& tab, const ListCell& cell) { drawTab(tab, cell); });
    m_tabs.DrawArrows(0, MORE_TABS);
    m_zones.Draw(drawZone);
    m_zones.DrawArrows(0, MORE_ZONES);
    if (m_zones.empty())
        DrawText(kNoZone, RectOf(ZONES), {.colour = kDimGold});
}

void CGameServerListPage::drawTab(const ServerInfo& tab, const ListCell& cell) const
{
    const bool isSelected = cell.index == m_selected;
    DrawIcon(isSelected ? cell.rect : Grow(cell.rect, -5, -2), 15, 14, kWhite, !isSelected);
    DrawText(tab.name, cell.rect, {.colour = isSelected ? kGoldText : kDimGold});
}

void CGameServerListPage::drawZone(const tagGameServerInfo& zone, const ListCell& row)
{
    const StateLook& look = lookOf(zone);
    const TextStyle style = {.colour = look.colour, .align = Align::Left, .outline = kBlack};
    const RECTF state = row.InColumn(ZONE_STATE);

    DrawDivider({row.rect.left, row.rect.right, row.rect.bottom - 1, row.rect.bottom});
    DrawText(zone.name, row.InColumn(ZONE_NAME), style);
    DrawIcon(RectAt(state.left, Centre(state).y - kStateIcon / 2, kStateIcon, kStateIcon), 5, look.icon);
    DrawText(look.text, Moved(state, kStateIcon + 8, 0), style);
    if (row.isPressed)
        DrawFill(row.rect, kPressed);
}
