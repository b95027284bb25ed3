#include "Classes/screens/startup/gameserverlistpage.h"

#include <map>

#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/kit/page_art.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/zone_choice.h"
#include "Classes/session/data/client_defaults.h"
#include "Classes/session/game.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/type_font.h"
#include "platform/settings.h"

using ga::graphics::RenderSolidQuad;
using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::TypeFont;
using versionupdate::GetRecommendServerListInfo;
using versionupdate::GetServerListInfo;
using versionupdate::tagGameServerInfo;

namespace {

enum ControlId {
    MORE_ZONES = 1002,
    MORE_TABS = 1003,
    FIRST_TAB = 2000,
    TITLE_PLATE = 2001,
    TITLE = 2002,
    TABS = 2003,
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

constexpr unsigned kWhite = 0xFFFFFFFF;
constexpr unsigned kBlack = 0xFF000000;
constexpr unsigned kDim = 0xFF7080A0;
constexpr unsigned kGold = 0xFFF3CE9F;
constexpr unsigned kDimGold = 0xFFD47C25;
constexpr unsigned kPressed = 0x80FFFFFF;
constexpr unsigned kLineEnd = 0xFF201B15;
constexpr unsigned kLineMiddle = 0xFF60513E;

constexpr unsigned kMoreAnimation = 42;
constexpr float kMoreWidth = 27.65f;
constexpr float kMoreHeight = 25.2f;
constexpr float kStateIcon = 25;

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

// The part of a place that lies in a column of the layout.
RECTF inColumn(const RECTF& place, const RECTF& column, const RECTF& area)
{
    return {column.left - area.left, column.right - area.left, place.top, place.bottom};
}

}  // namespace

bool CGameServerListPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    Center();
    m_tabList.Place(Get<Control>(TABS).GetRect(), Get<Control>(FIRST_TAB).GetRect());
    m_zoneList.Place(Get<Control>(ZONES).GetRect(), Get<Control>(FIRST_ZONE).GetRect());
    m_more.index = kMoreAnimation;
    return loaded;
}

void CGameServerListPage::Open()
{
    PlayUiSoundEffect(1);
    Init();
    m_tabList.Reset();
    m_zoneList.Reset();
    m_finger.Forget();
    BeginPopup();
    if (CPromptPage* page = GetPage<CPromptPage>())
        page->Addpromptclear();  // they would hide zones
}

// Tabs

void CGameServerListPage::Init()
{
    m_tabs.clear();
    addTab(GetStringByID(kRecent), recentZones());
    addTab(GetStringByID(kRecommended), GetRecommendServerListInfo());
    m_selected = m_tabs.empty() ? KineticList::kNone : 0;

    std::map<std::string, std::vector<tagGameServerInfo>> groups;
    for (const tagGameServerInfo& zone : GetServerListInfo())
        groups[zone.group].push_back(zone);
    for (auto& [name, zones] : groups)
        addTab(name, std::move(zones));
    if (m_selected == KineticList::kNone)
        m_selected = tabOfChosenZone();
}

void CGameServerListPage::addTab(const std::string& name, std::vector<tagGameServerInfo> zones)
{
    if (!zones.empty())
        m_tabs.push_back({name, std::move(zones)});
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

std::span<const tagGameServerInfo> CGameServerListPage::zones() const
{
    if (m_selected == KineticList::kNone)
        return {};
    return m_tabs[m_selected].zones;
}

// Choice

void CGameServerListPage::choose(const tagGameServerInfo& zone)
{
    if (CLoginPage* page = GetPage<CLoginPage>(); page && usesAccounts())
        page->SetCurZoneID(zone.id);
    else if (CQuvLandPage* page = GetPage<CQuvLandPage>())
        page->SetCurInfo(zone.id, zone.name.c_str());
    backToLogin();
}

void CGameServerListPage::backToLogin()
{
    PlayUiSoundEffect(3);
    Close();
    Dialog* page = usesAccounts() ? GetPageDialog<CLoginPage>() : GetPageDialog<CQuvLandPage>();
    if (page)
        page->Open(false);
}

// Touches

bool CGameServerListPage::TouchBegan(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchBegan(touch);
    if (!m_finger.Begins(touch))
        return true;
    m_isOutside = !PtInRectF(&GetRect(), touch.current);
    if (m_zoneList.TouchBegan(touch) || m_tabList.TouchBegan(touch))
        PlayUiSoundEffect(3);
    return true;
}

bool CGameServerListPage::TouchMoved(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchMoved(touch);
    if (m_finger.Is(touch)) {
        m_zoneList.TouchMoved(touch);
        m_tabList.TouchMoved(touch);
    }
    return true;
}

bool CGameServerListPage::TouchEnded(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchEnded(touch);
    if (!m_finger.Is(touch))
        return true;
    m_finger.Forget();

    const int tab = m_tabList.TouchEnded(touch);
    const int zone = m_zoneList.TouchEnded(touch);
    if (m_isOutside && !PtInRectF(&GetRect(), touch.current)) {
        backToLogin();
    } else if (zone != KineticList::kNone) {
        choose(tagGameServerInfo(zones()[zone]));
    } else if (tab != KineticList::kNone) {
        m_selected = tab;
        m_zoneList.Reset();
    }
    return true;
}

bool CGameServerListPage::TouchCancelled(const platform::Touch& touch)
{
    m_finger.Forget();
    m_zoneList.TouchCancelled();
    m_tabList.TouchCancelled();
    return Dialog::TouchCancelled(touch);
}

// Drawing

void CGameServerListPage::Render()
{
    if (!IsVisible())
        return;
    DrawBackGround();
    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    images.DrawIconBegin(10);
    images.DrawIcon(&Get<Control>(TITLE_PLATE).GetRect(), kBlack, 1);
    images.DrawIconEnd();
    DrawControl();
    DrawForeground();
    DrawIconOver(Get<Control>(TITLE), 10, 37);
    DrawHeading(Get<Control>(TITLE), GetStringByID(kTitle), 1.3f);
    if (TypeFont* font = images.GetTypeFont(0)) {
        m_more.elapsed += ga::time::GetTimeElapse();
        RenderSelectList(*font);
        RenderServerLisr(*font);
    }
}

void CGameServerListPage::RenderSelectList(TypeFont& font)
{
    m_tabList.SetCount(m_tabs.size());
    {
        const KineticList::Clip clip(m_tabList);
        ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
        images.DrawIconBegin(15);
        m_tabList.VisitRows([&](int row, RECTF place) {
            const bool selected = row == m_selected;
            if (!selected)
                place = {place.left + 5, place.right - 5, place.top + 2, place.bottom - 2};
            images.DrawIconGray(&place, selected ? kWhite : kDim, 14, !selected);
        });
        images.DrawIconEnd();
        font.BeginRenderText();
        m_tabList.VisitRows([&](int row, const RECTF& place) {
            font.RenderText(place, m_tabs[row].name, row == m_selected ? kGold : kDimGold, 1);
        });
        font.EndRenderText();
    }
    drawMore(m_tabList, MORE_TABS);
}

void CGameServerListPage::RenderServerLisr(TypeFont& font)
{
    const std::span<const tagGameServerInfo> zones = this->zones();
    m_zoneList.SetCount(zones.size());
    if (zones.empty()) {
        font.BeginRenderText();
        font.RenderText(Get<Control>(ZONES).GetRect(), GetStringByID(kNoZone), kDimGold, 1);
        font.EndRenderText();
        return;
    }
    {
        const KineticList::Clip clip(m_zoneList);
        m_zoneList.VisitRows([&](int row, const RECTF& place) { drawZone(font, zones[row], place); });
        m_zoneList.VisitRows([&](int row, const RECTF& place) {
            if (row == m_zoneList.GetPressed())
                RenderSolidQuad(&place, kPressed);
        });
    }
    drawMore(m_zoneList, MORE_ZONES);
}

void CGameServerListPage::drawZone(TypeFont& font, const tagGameServerInfo& zone, const RECTF& place)
{
    const RECTF& area = Get<Control>(ZONES).GetRect();
    const RECTF name = inColumn(place, Get<Control>(ZONE_NAME).GetRect(), area);
    const RECTF state = inColumn(place, Get<Control>(ZONE_STATE).GetRect(), area);
    const StateLook& look = lookOf(zone);

    const float middle = place.left + place.Width() / 2;
    const RECTF leftLine{place.left, middle, place.bottom - 1, place.bottom};
    const RECTF rightLine{middle, place.right, place.bottom - 1, place.bottom};
    RenderSolidQuad(&leftLine, kLineEnd, kLineMiddle, kLineEnd, kLineMiddle);
    RenderSolidQuad(&rightLine, kLineMiddle, kLineEnd, kLineMiddle, kLineEnd);

    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    images.DrawIconBegin(5);
    images.DrawIcon(state.left, state.top + (state.Height() - kStateIcon) / 2, kStateIcon, kStateIcon, kWhite,
                    look.icon);
    images.DrawIconEnd();

    const float y = place.top + (place.Height() - font.GetFontSize()) / 2;
    font.BeginRenderText();
    font.RenderText(name.left, y, zone.name, look.colour, kBlack, 1, 1);
    font.RenderText(state.left + kStateIcon + 8, y, GetStringByID(look.text), look.colour, kBlack, 1, 1);
    font.EndRenderText();
}

// Points down while there is more below.
void CGameServerListPage::drawMore(const KineticList& list, unsigned place)
{
    if (list.GetOffset() >= list.GetMaxOffset())
        return;
    const RECTF& rect = Get<Control>(place).GetRect();
    ga::ui::Manager::GetInstance()->DrawSequenceAnim(rect.left + (rect.Width() - kMoreWidth) / 2,
                                                     rect.top + (rect.Height() - kMoreHeight) / 2, m_more,
                                                     kWhite, 0.7f);
}
