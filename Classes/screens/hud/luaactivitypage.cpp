/*
 * Keeps a bar of icons whose set, states and tap actions come from a Lua script, while the code
 * here lays them out, hit-tests and draws them. The script adds icons under ids, 0 standing for
 * none, and Render asks it about once a second to bring them up to date. walk() works out the
 * places afresh from the lists, the grid and what is shown; drawing, touches and guides go through
 * it, so no rectangles are stored. A touch passes from TouchBegan to TouchEnded, which leaves an
 * id behind for HandleInput, and there the script's function is called.
 */
#include "Classes/screens/hud/luaactivitypage.h"

#include <algorithm>
#include <utility>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/kit/by_layout.h"
#include "Classes/kit/taps.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/free_draws.h"
#include "Classes/world/server_clock.h"
#include "ga/graphics/graphics.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

constexpr unsigned BADGE = 10000;  // its width centres the number of hunts

constexpr unsigned kHunt = 1004;  // the activity
constexpr unsigned kGlowModel = 7005;
constexpr float kGlowSize = 1.4f;
constexpr unsigned kCheckPeriod = 1000;

bool isAnotherPageOpen()
{
    return GetInterface() && GetInterface()->IsNotOnlyMainLoopPageOpen();
}

// Subtracts in 64 bits, so that it can't overflow. The result may be below 0, as with 3 allowed
// and 4 done, which the badge takes as nothing to show.
int64_t huntsLeft(const CPlayer& player)
{
    const zConfigTable* vip = GetVipListTable();
    return int64_t{vip ? vip->cellToInt32(player.GetVipLevel(), "hunttask") : 0} -
           player.GetVarInt("HUNAT_TASK_COUNT");
}

}  // namespace

CLuaActivityPage::CLuaActivityPage()
    : CDialogBase("CLuaActivityPage"), m_script(std::make_unique<CToLuaScript>(tolua_LuaInterface_open))
{
    // The file is run here, before Create, so that "Start" can be called by name there.
    m_script->ExecuteScriptFile("interface/luaactivitypage_lua.lua");
}

CLuaActivityPage::~CLuaActivityPage() = default;

bool CLuaActivityPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    // The flag goes up whether or not the layout loaded, as "Start" is called either way; Destroy
    // then pairs it with a single "Destroy".
    m_isScriptStarted = true;
    m_script->call("Start", this);
    return loaded;
}

void CLuaActivityPage::Destroy()
{
    // The icons go first, so the script's "Destroy" finds none by id.
    m_row.clear();
    m_groups.clear();
    if (std::exchange(m_isScriptStarted, false))
        m_script->call("Destroy", this);
    CDialogBase::Destroy();
}

void CLuaActivityPage::ShowWindow(bool show)
{
    CDialogBase::ShowWindow(show);
    if (!show)
        rest();
}

// Forgets the press, the tap, the guide and the icon kept hidden, so that nothing begun earlier
// acts later. Render comes here in each frame it can't draw. Without a main player the touched
// flags go too, and the icons want attention again.
void CLuaActivityPage::rest()
{
    if (!GetMainPlayer())
        ResetShowAnim();
    m_hiddenId = m_guideId = m_pressedId = m_tappedId = 0;
}

// The icons

void CLuaActivityPage::add(Icons& icons, tagactivityinfo icon)
{
    // An id this list already has is passed over, so a script may add an icon again without losing
    // its state. Other lists aren't searched.
    if (icon.id == 0 || std::ranges::count(icons, icon.id, &tagactivityinfo::id) > 0)
        return;
    icon.glow.SetModelInfo(kGlowModel, kGlowSize, kGlowSize);
    icons.push_back(std::move(icon));
}

void CLuaActivityPage::PushBackActivityInfo(unsigned id, unsigned imageSet, unsigned icon,
                                            const char* function, unsigned pressGrowth)
{
    add(m_row, {id, imageSet, icon, function, pressGrowth});
}

void CLuaActivityPage::PushBackActivityInfo2(unsigned id, unsigned imageSet, unsigned icon,
                                             const char* function, const std::string& layout,
                                             unsigned control, int side, unsigned pressGrowth)
{
    if (layout.empty())
        return PushBackActivityInfo(id, imageSet, icon, function, pressGrowth);
    const ga::ui::Control* beside = FindControl(layout, static_cast<int>(control), PageMatch::Name);
    if (id == 0 || !beside)
        return;
    // The control's place is read when the first icon of a group comes; later ones join the group
    // and its anchor stays as it was.
    const RECTF& rect = beside->GetRect();
    tagactivityinfoEx group{{rect.left - GetRect().left, rect.top - GetRect().top}, kLeft};
    // walk() indexes tables of four with the side, so it must be in range before the cast. y grows
    // upwards on these screens: rect.bottom is the upper edge, where a group above begins.
    if (side >= kLeft && side <= kBelow) {
        group.anchor = {side == kRight ? rect.right : rect.left, side == kAbove ? rect.bottom : rect.top};
        group.side = static_cast<Side>(side);
    }
    // Layout "a", control 5 and side 1 give "a:5:1", so two sides of one control are two groups.
    const std::string key =
        layout + ':' + std::to_string(static_cast<int>(control)) + ':' + std::to_string(side);
    add(m_groups.try_emplace(key, std::move(group)).first->second.icons,
        {id, imageSet, icon, function, pressGrowth});
}

// Looks in the row first, then in the groups by the order of their keys. The pointer leads into a
// vector, so adding an icon to that list may leave it dangling.
CLuaActivityPage::tagactivityinfo* CLuaActivityPage::find(unsigned id)
{
    if (const auto icon = std::ranges::find(m_row, id, &tagactivityinfo::id); icon != m_row.end())
        return &*icon;
    for (auto& [key, group] : m_groups) {
        if (const auto icon = std::ranges::find(group.icons, id, &tagactivityinfo::id);
            icon != group.icons.end())
            return &*icon;
    }
    return nullptr;
}

void CLuaActivityPage::FreshActivityIcon(unsigned id, unsigned imageSet, unsigned icon)
{
    if (tagactivityinfo* found = find(id)) {
        found->imageSet = imageSet;
        found->icon = icon;
    }
}

void CLuaActivityPage::SetFunctionIconWidHid(unsigned size, unsigned spacing)
{
    m_grid = {static_cast<float>(size), static_cast<float>(spacing)};
}

void CLuaActivityPage::PushDiffScreenIconWidDistance(unsigned area, float size, float spacing)
{
    m_gridByArea[area] = {size, spacing};
}

void CLuaActivityPage::SetShowOut(unsigned id, bool show)
{
    if (tagactivityinfo* icon = find(id))
        icon->isShown = show;
}

void CLuaActivityPage::SetBeTouch(unsigned id, bool isTouched)
{
    if (tagactivityinfo* icon = find(id))
        icon->isTouched = isTouched;
}

bool CLuaActivityPage::GetBeTouch(unsigned id)
{
    const tagactivityinfo* icon = find(id);
    // An unknown id counts as touched, so a script sees nothing there that wants attention.
    return !icon || icon->isTouched;
}

void CLuaActivityPage::ResetShowAnim()
{
    for (tagactivityinfo& icon : m_row)
        icon.isTouched = false;
    for (auto& [key, group] : m_groups) {
        for (tagactivityinfo& icon : group.icons)
            icon.isTouched = false;
    }
}

int CLuaActivityPage::Functioname() const
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return 0;
    // Widened before subtracting: 5 in all and 7 used give -2, which ends as 0.
    const int64_t left =
        int64_t{player->GetVarInt("dj_totalhunttimes")} - player->GetVarInt("dj_alreadyhunttimes");
    return std::max(ga::math::saturate<int>(left), 0);
}

// Marks

void CLuaActivityPage::startMark(tagactivityinfo& icon)
{
    // An icon that has the mark already is left alone, so repeated checks don't keep restarting
    // the animation. Animation and start time are shared: marking a second icon starts them anew
    // for the first as well.
    if (std::exchange(icon.mark, Mark::Exclamation) == Mark::Exclamation)
        return;
    m_exclamation.Restart();
    icon.flash.Load("particles_effect/renwushanyixia.plist");
    m_markedAt = GetCurTime();
}

void CLuaActivityPage::ExclamationPointTip(unsigned id)
{
    tagactivityinfo* icon = find(id);
    if (!icon || !GetMainPlayer())
        return;
    const int wait = GetFreeDrawWait(*GetMainPlayer(), GetServerClock().calendar());
    if (wait == 0) {
        startMark(*icon);
    } else if (wait < 0) {
        // A countdown still running is left alone, since the script may ask again at any time; at
        // 0 it starts with the new wait. One countdown serves all icons.
        icon->mark = Mark::None;
    } else if (icon->mark != Mark::Countdown || m_countdown.GetSeconds() == 0) {
        icon->mark = Mark::Countdown;
        m_countdown.Start(wait);
    }
}

void CLuaActivityPage::ExclamationPointTip_Any(unsigned id, bool on)
{
    tagactivityinfo* icon = find(id);
    if (!icon || !GetMainPlayer())
        return;
    if (on)
        startMark(*icon);
    else
        icon->mark = Mark::None;
}

// Places

template <class Visit>
void CLuaActivityPage::walk(unsigned skipped, Visit visit) const
{
    // With size 80 and spacing 10 the pitch is 90: in a row that ends at x = 1000 the first place
    // spans 910 to 990, the next 820 to 900.
    const float size = m_grid.size, pitch = size + m_grid.spacing;
    const auto line = [&](const Icons& icons, POINTF anchor, Side side, const tagactivityinfoEx* group) {
        const POINTF steps[] = {{-pitch, 0}, {pitch, 0}, {0, pitch}, {0, -pitch}};
        const POINTF starts[] = {{-pitch, 0}, {m_grid.spacing, 0}, {0, m_grid.spacing}, {0, -pitch}};
        // To the left and upwards the places run away from the anchor, so the list is taken from
        // its end. Read from left to right, or from the top down, it is still in the order of
        // adding.
        const bool isBackwards = side == kLeft || side == kAbove;
        RECTF rect = RectAt(anchor.x + starts[side].x, anchor.y + starts[side].y, size, size);
        for (size_t i = 0; i < icons.size(); ++i) {
            const tagactivityinfo& icon = icons[isBackwards ? icons.size() - 1 - i : i];
            // Icons that aren't shown are visited too, so a visitor has to filter for itself. The
            // slot refers into the list: no icon may be added during the walk.
            visit(Slot{icon, rect, group});
            if (icon.isShown && icon.id != skipped)
                rect = Moved(rect, steps[side].x, steps[side].y);
        }
    };
    line(m_row, {GetRect().right, GetRect().bottom - size}, kLeft, nullptr);
    for (const auto& [key, group] : m_groups)
        line(group.icons, group.anchor, group.side, &group);
}

unsigned CLuaActivityPage::iconAt(POINTF point, bool inGroupsOnly) const
{
    unsigned id = 0;
    walk(m_hiddenId, [&](const Slot& slot) {
        // The walk can't be stopped, so testing id keeps the first hit.
        if (id == 0 && (slot.group || !inGroupsOnly) && isDrawn(slot.icon) && PtInRectF(&slot.rect, point))
            id = slot.icon.id;
    });
    return id;
}

std::optional<RECTF> CLuaActivityPage::rectOf(unsigned id) const
{
    std::optional<RECTF> rect;
    walk(0, [&](const Slot& slot) {
        if (!rect && slot.icon.id == id)
            rect = slot.rect;
    });
    return rect;
}

RECTF CLuaActivityPage::GetActivityControlRectf(unsigned id) const
{
    return rectOf(id).value_or(RECTF{});
}

bool CLuaActivityPage::BinActivityControl(POINTF point) const
{
    return IsVisible() && iconAt(point) != 0;
}

std::optional<POINTF> CLuaActivityPage::FindIcon(unsigned id) const
{
    std::optional<POINTF> middle;
    walk(m_hiddenId, [&](const Slot& slot) {
        if (slot.icon.id == id && isDrawn(slot.icon))
            middle = {(slot.rect.left + slot.rect.right) / 2, (slot.rect.top + slot.rect.bottom) / 2};
    });
    return IsVisible() && !isAnotherPageOpen() ? middle : std::nullopt;
}

ga::ui::PointHit CLuaActivityPage::PtInWindowRect(POINTF point) const
{
    if (!IsVisible())
        return ga::ui::POINT_OUTSIDE;
    // Groups stand beside other screens' controls and may lie outside the bar's own rectangle, so
    // their icons are asked for before the base class.
    return iconAt(point, true) != 0 ? ga::ui::POINT_INSIDE : CDialogBase::PtInWindowRect(point);
}

// Drawing

void CLuaActivityPage::Render()
{
    if (!IsVisible() || !GetMainPlayer() || GetGameState() != E_MAINLOOP)
        return rest();
    if (!GetTouchGuide().m_bGuideState)
        m_guideId = 0;  // one that was missed holds no other icon back
    // Done once, in the first frame that gets this far: on 960 by 640 it takes the entry for
    // 614400, if the script gave one. A grid set later stays.
    if (!std::exchange(m_hasChosenGrid, true)) {
        const auto area =
            static_cast<unsigned>(ga::graphics::GetDesignWidth() * ga::graphics::GetDesignHeight());
        if (m_gridByArea.contains(area))
            m_grid = m_gridByArea[area];
    }
    // Comes before the drawing, so what the script changes shows in the same frame. The time is
    // noted before the call, so that a Close() made by the script still brings the next check
    // forward.
    if (!m_checkedAt || GetCurTime() - *m_checkedAt >= kCheckPeriod) {
        m_checkedAt = GetCurTime();
        m_script->call("Check_AllActivitys", this);
    }
    ParentRender();
    walk(m_hiddenId, [this](const Slot& slot) {
        if (isDrawn(slot.icon))
            draw(slot);
    });
}

void CLuaActivityPage::draw(const Slot& slot)
{
    const tagactivityinfo& icon = slot.icon;
    const bool isHeld = icon.id == m_pressedId && m_isOnPressed;
    DrawIcon(Grow(slot.rect, isHeld ? static_cast<float>(icon.pressGrowth) : 0), icon.imageSet, icon.icon);
    if (!slot.group && icon.id == kHunt)
        drawHuntBadge(slot);
    const bool isAbove = slot.group && slot.group->side == kAbove;
    // In a group above a control GetLuckyFreeBe has to agree as well; elsewhere the mark alone
    // decides.
    if (icon.mark != Mark::None && (!isAbove || GetLuckyFreeBe(Me(), GetServerClock().calendar())))
        drawMark(slot);
}

void CLuaActivityPage::drawHuntBadge(const Slot& slot)
{
    constexpr TextStyle kNumber = {.colour = 0xFFFFFAD1, .outline = 0xFF6B1200};
    const int64_t left = huntsLeft(Me());
    if (left <= 0)
        return;
    const RECTF& rect = slot.rect;
    slot.icon.glow.Render(&rect);
    m_huntBadge.Draw(rect.right - 86, rect.bottom - 85);
    const std::string number = std::to_string(left);
    const float room = Get<ga::ui::Control>(BADGE).GetRect().Width() - TextWidth(number, kNumber);
    DrawText(number, rect.left + room / 2 + 51, rect.bottom - 20, kNumber);
}

void CLuaActivityPage::drawMark(const Slot& slot)
{
    const RECTF& rect = slot.rect;
    if (slot.icon.mark == Mark::Exclamation) {
        slot.icon.glow.Render(&rect);
        m_exclamation.Draw(rect.right - 86, rect.bottom - 85);
        if (GetCurTime() - m_markedAt >= 600)
            slot.icon.flash.DrawAt({rect.right - 14, rect.bottom - 10});
        return;
    }
    constexpr TextStyle kClock = {.colour = 0xFFD47C25, .scale = 0.8f, .outline = kBlack};
    std::string clock;
    ChangeUint2TimeStrNoHour(m_countdown.GetSeconds(), clock);
    DrawText(clock, rect.left + (rect.Width() - 0.85f * TextWidth(clock)) / 2, rect.top - 15, kClock);
    // At 0 the free draws are asked again, which changes the mark or starts the next wait. That
    // may be done inside walk(), as it changes no list.
    if (m_countdown.GetSeconds() == 0)
        ExclamationPointTip(slot.icon.id);
}

// Touches

void CLuaActivityPage::TouchActivityByID(unsigned id)
{
    const tagactivityinfo* icon = find(id);
    if (!icon || (m_guideId != 0 && id != m_guideId))
        return;
    // The script may start the next guide, and add icons.
    m_guideId = 0;
    // An icon that isn't drawn calls nothing, yet counts as touched. The name is copied and the
    // flag set by id, because the icon may have moved in memory during the call.
    if (isDrawn(*icon))
        m_script->call(std::string(icon->function).c_str());
    SetBeTouch(id, true);
}

bool CLuaActivityPage::OpenGuideNow(unsigned id, int textId, bool force, bool frame)
{
    // The icon needn't be shown to have a place. From here on TouchActivityByID refuses the others
    // until this one is tapped or Render finds the guide over.
    const std::optional<RECTF> rect = rectOf(id);
    if (!rect)
        return false;
    SetGuideParameter(frame, force, textId, GetRect(), *rect);
    m_guideId = id;
    return true;
}

void CLuaActivityPage::HandleInput()
{
    // Taken out before the state is tested, so a tap at the wrong time is lost rather than acted
    // on later.
    const unsigned id = std::exchange(m_tappedId, 0);
    if (id == 0 || GetGameState() != E_MAINLOOP)
        return;
    ActForTap([&] { TouchActivityByID(id); });
}

ga::ui::Dialog::Pressable CLuaActivityPage::ButtonAt(POINTF point) const
{
    return {GetActivityControlRectf(iconAt(point))};
}

bool CLuaActivityPage::TouchBegan(const platform::Touch& touch)
{
    const bool taken = CDialogBase::TouchBegan(touch);
    m_pressedId = isAnotherPageOpen() ? 0 : iconAt(touch.current);
    m_isOnPressed = true;
    return taken;
}

bool CLuaActivityPage::TouchMoved(const platform::Touch& touch)
{
    // With no icon pressed and none under the finger this is 0 == 0 and true, which does no harm:
    // draw() compares ids, and no icon has 0.
    m_isOnPressed = iconAt(touch.current) == m_pressedId;
    return CDialogBase::TouchMoved(touch);
}

bool CLuaActivityPage::TouchEnded(const platform::Touch& touch)
{
    // A tap has to end on the icon where it began. It waits for HandleInput, so the script doesn't
    // run inside the touch event.
    const unsigned pressed = std::exchange(m_pressedId, 0);
    if (!isAnotherPageOpen() && iconAt(touch.current) == pressed)
        m_tappedId = pressed;
    return CDialogBase::TouchEnded(touch);
}

bool CLuaActivityPage::TouchCancelled(const platform::Touch& touch)
{
    m_pressedId = 0;
    return CDialogBase::TouchCancelled(touch);
}

bool OpenActivityGuide(unsigned id, int textId, bool force, bool frame)
{
    return CallPage(&CLuaActivityPage::OpenGuideNow, id, textId, force, frame);
}

bool BinActivityControl(float x, float y)
{
    const CLuaActivityPage* bar = GetPage<CLuaActivityPage>();
    return bar && bar->BinActivityControl({x, y});
}
