/*
 * Tells the player about activities that his level has opened, one tip at a time. Build reads the
 * tips from the table and sorts them, DetectionActivitiesOpenTipShow marks those that are due, and
 * Open shows the first of these. On confirm the script is told to set the tip's variable to 1,
 * which is what keeps it from being due again, and an effect with its icon leads to the control
 * that belongs to the activity.
 */
#include "Classes/screens/tasks/activitiesopentippage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/kit/by_layout.h"
#include "Classes/kit/motion.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/session/overlays/celebrations.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id : unsigned {
    CONFIRM = 1000,
    PANEL = 1001,
    HALO = 2000,
    ICON = 2001,
    BADGE = 2002,
    NAME = 2003,
    DESCRIPTION = 2004,
    YIELD = 2005,
};

constexpr int kYields = 11199;  // a text
constexpr unsigned kArt = 38;   // an image set
constexpr int kBadges = 3;
constexpr unsigned kTextColour = 0xFFCCC3BA;

}  // namespace

// Renews the marks from outside the page, without opening it.
void DetectionActivitiesOpenTipShow()
{
    CallPage(&CActivitiesOpenTipPage::DetectionActivitiesOpenTipShow);
}

void CActivitiesOpenTipPage::Build()
{
    Center();
    Wear(std::array{dress::Shade(0xA8000000).In(Dress::Layer::Under), dress::Icon(PANEL, kArt, 0)});
    OnClick(CONFIRM, [this] { confirm(); });
    const zConfigTable* table = GetActivitiesOpenInformationTable();
    if (!table)
        return;
    for (const zConfigTable::Row& row : table->rows()) {
        const char* key = row.key();
        const auto number = [&](const char* column) { return table->cellToInt32(key, column); };
        // The row's key is also its place in the order. A key that gives 0 is left out.
        if (const int order = ga::math::str2int32(key))
            m_tips.push_back({.order = order,
                              .name = number("NAMETEXTID"),
                              .description = number("DESCRIBETEXTID"),
                              .yield = number("OUTPUTDESCRIPTIONID"),
                              .openLevel = number("OPENLEVEL"),
                              .type = number("TYPE"),
                              .variable = table->cell(key, "VARIABLENAME"),
                              .activity = table->cellToUInt32(key, "CORRESPONDID"),
                              .imageSet = table->cellToUInt32(key, "IMAGESETID"),
                              .icon = table->cellToUInt32(key, "ICONID"),
                              .targetPage = table->cell(key, "TARGETPAGE"),
                              .control = number("CONTROLID")});
    }
    // Being stable, the sort keeps the table's order for equal numbers. firstDue relies on it to
    // find the lowest one.
    std::ranges::stable_sort(m_tips, {}, &tagActivitiesOpneTip::order);
}

void CActivitiesOpenTipPage::DetectionActivitiesOpenTipShow()
{
    const CPlayer* player = GetMainPlayer();
    // With an openLevel of 30, a player of level 30 whose variable is 0 gets the tip; at level 29,
    // or with the variable at 1, he doesn't. Without a player no tip is due.
    for (tagActivitiesOpneTip& tip : m_tips)
        tip.isDue = player && player->GetRoleLevel() >= tip.openLevel && player->GetVarInt(tip.variable) <= 0;
}

const CActivitiesOpenTipPage::tagActivitiesOpneTip* CActivitiesOpenTipPage::firstDue() const
{
    const auto tip = std::ranges::find_if(m_tips, &tagActivitiesOpneTip::isDue);
    return tip == m_tips.end() ? nullptr : &*tip;
}

bool CActivitiesOpenTipPage::HasTip() const
{
    // Goes by the marks of the last detection and doesn't renew them, so a new level counts only
    // after the next one.
    return firstDue();
}

void CActivitiesOpenTipPage::Open()
{
    if (IsVisible())
        return;
    PlayUiSoundEffect(kOpenSound);
    // Marks the tips anew, so that the choice fits the player's present level and variables.
    DetectionActivitiesOpenTipShow();
    const tagActivitiesOpneTip* tip = firstDue();
    if (!tip)
        return;
    // A copy, so drawing and confirm don't depend on the list or on later changes to its marks.
    m_shown = *tip;
    auto& description = Get<ga::ui::Control>(DESCRIPTION);
    description.SetTextColor(kTextColour, kTextColour, description.GetShadowColor());
    description.SetTextScale(0.9f);
    description.SetWindowText(GetStringByID(tip->description));
    BeginPopup();
}

void CActivitiesOpenTipPage::Close()
{
    Page::Close();
    // With the marks renewed, HasTip tells whether another tip waits after this one.
    DetectionActivitiesOpenTipShow();
}

void CActivitiesOpenTipPage::DrawOver()
{
    DrawHalo(RectOf(HALO), m_halo.Get());
    DrawIcon(RectOf(ICON), m_shown.imageSet, m_shown.icon);
    // Type 2 draws icon 2 of the set kArt. Type 0 has no badge, and any other type outside 1 to 3
    // draws icon 0 of set 0.
    if (m_shown.type >= 1 && m_shown.type <= kBadges)
        DrawIcon(RectOf(BADGE), kArt, static_cast<unsigned>(m_shown.type));
    else if (m_shown.type != 0)
        DrawIcon(RectOf(BADGE), 0, 0);
    DrawText(m_shown.name, RectOf(NAME), {.colour = kBlueText});
    DrawText(formatText(kYields, GetStringByID(m_shown.yield)), RectOf(YIELD),
             {.colour = kWhite, .scale = 0.9f, .hasTags = true});
}

void CActivitiesOpenTipPage::confirm()
{
    // Copied before Close, so that the effect below still has this tip even if m_shown changes
    // meanwhile.
    const tagActivitiesOpneTip tip = m_shown;
    // Has to come before Close, which checks the variables again and would otherwise mark this tip
    // as due once more.
    callIn(GetPublicScript(), "s_savecurvarforever", tip.variable, 1);
    Close();
    const RECTF target = targetOf(tip);
    RenderSkillEffect(static_cast<int>(tip.imageSet), static_cast<int>(tip.icon), target.left, target.top,
                      target.Width(), target.Height());
}

RECTF CActivitiesOpenTipPage::targetOf(const tagActivitiesOpneTip& tip)
{
    // A tip either names a page and a control on it, or is looked up on the activity page by its
    // activity. A named control that isn't found gives an empty rectangle at 0, 0.
    if (!tip.targetPage.empty()) {
        const ga::ui::Control* control = FindControl(tip.targetPage, tip.control, PageMatch::Last);
        return control ? control->GetRect() : RECTF{};
    }
    return CallPage(&CLuaActivityPage::GetActivityControlRectf, tip.activity);
}
