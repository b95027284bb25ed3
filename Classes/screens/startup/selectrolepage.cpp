/*
 * Shows the account's roles in a few slots and lets the player enter the game with one, delete
 * one, or go on to make a new one. AddRoleInfo fills m_roles; m_slots holds indexes into it in the
 * order shown, and m_selected is a slot, not a role's index. Open starts an intro whose clock,
 * advanced in Update, governs the fades, the buttons, the figure and the moment when touches begin
 * to count. While a request is under way, Update stands still and only the controls are drawn.
 */
#include "Classes/screens/startup/selectrolepage.h"

#include <algorithm>

#include "Classes/data/occupations.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/startup.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "platform/shell.h"

class CDeleteRolePage;

using ga::ui::Control;

namespace {

enum ControlId {
    PANEL = 1000,
    DECORATIONS = 1001,
    SHOWCASE = 1010,
    WAITING = 2000,
    ENTER = 2001,
    BACK = 2002,
    DELETE = 2006,
    FIRST_CHANNEL = 2007,
    SECOND_CHANNEL = 2008,
    NAMES = 5003,  // by slot, as the next three
    HEADS = 5006,
    LEVELS = 5009,
    FRAMES = 5100,
    BACK_PICTURE = 6000,
    DELETE_PICTURE = 6001,
    UNUSED = 6002,
    PREVIEW = 8000,
};

enum Icon { kSlotFrame = 11, kDeleteIcon = 13, kChosenFrame = 15, kEmptySlot = 16 };

constexpr int kLevelText = 11131;
constexpr unsigned kNameColour = 0xFFFEF1;
constexpr unsigned kShowcaseModel = 7007;
constexpr float kShowcaseSize = 2;
constexpr float kFigureScale = 0.6f;
const StageCamera kStage = {.eye = {0, 0, 4}, .target = {0, 0.7f, 0}, .world = 63};

// When things come in, in ms.
constexpr unsigned kSlotDelay = 200;
constexpr unsigned kButtonTime = 600;
constexpr unsigned kFigureTime = 800;
constexpr unsigned kIntroTime = 1000;
// From 0 it takes 32 frames to reach 255, whatever the frame rate.
constexpr unsigned kFadeStep = 8;    // a frame
constexpr float kSlotSpeed = 0.02f;  // units a ms

void fadeIn(unsigned& alpha)
{
    // The cap matters at the end: 248 + 8 would be 256, more than an alpha byte can hold.
    alpha = std::min(alpha + kFadeStep, 255u);
}

void callChannel(int command)
{
    platform::shell().call(
        command, ga::language::formatText("{\"userId\":%d}", versionupdate::GetLogicServerInfo().userId));
}

}  // namespace

CSelectRolePage::CSelectRolePage()
    : RoleDialog({DECORATIONS, PREVIEW, WAITING, "patcherresource/loading_3.png"})
{
    m_showcase.SetModelInfo(kShowcaseModel, kShowcaseSize, kShowcaseSize);
}

CSelectRolePage::~CSelectRolePage() = default;

// The roles

void CSelectRolePage::AddRoleInfo(roleinfo role)
{
    // Each new role lays the slots out afresh and selects the first, so a player's choice, or a
    // pointer got from GetRole, shouldn't be relied on across this call.
    m_roles.push_back(std::move(role));
    layOutSlots();
}

void CSelectRolePage::layOutSlots()
{
    m_slots.clear();
    // Roles beyond kSlots are kept but get no slot.
    m_slots.resize(std::min<size_t>(m_roles.size(), kSlots));
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i].role = i;
        m_slots[i].level = ga::language::formatText(kLevelText, m_roles[i].level);
    }
    // A negative time counts as 0, like a role that has never logged in; among equals the first
    // wins.
    const auto lastLogin = [this](const Slot& slot) { return std::max(m_roles[slot.role].lastLogin, 0); };
    const auto latest = std::ranges::max_element(m_slots, {}, lastLogin);
    // Moves the latest role to the front and keeps the order of the rest: times 5, 9, 7 give the
    // roles 1, 0, 2. There must be at least one slot, since latest + 1 would otherwise lie past
    // the end; AddRoleInfo sees to that by adding first.
    std::rotate(m_slots.begin(), latest, latest + 1);
    select(0);
}

void CSelectRolePage::CleanRoleInfo()
{
    // The slots point into m_roles by index, so both must be emptied together.
    m_slots.clear();
    m_roles.clear();
    m_selected.reset();
    m_isShowcaseHidden = false;
}

const CSelectRolePage::roleinfo* CSelectRolePage::GetRole(int slot) const
{
    // Null stands for an empty slot, and for a number out of range.
    return slot >= 0 && slot < std::ssize(m_slots) ? &m_roles[m_slots[slot].role] : nullptr;
}

bool CSelectRolePage::SetSelectRole()
{
    if (m_slots.empty())
        return false;
    select(0);
    return true;
}

void CSelectRolePage::select(int slot)
{
    // An empty slot may be selected too; it has no role, so the angle falls back to -90. The pose
    // starts anew, which also undoes any turn by the player.
    m_selected = slot;
    const roleinfo* role = GetRole(slot);
    m_angle = role ? -GetModelInfo(role->occupation).roleAngle : -90;
    m_pose = {};
}

void CSelectRolePage::touchSlot(int slot)
{
    // A press on the chosen slot must not reset the figure's angle and pose.
    if (slot == m_selected)
        return;
    select(slot);
    if (!GetRole(slot))
        SetGameState(E_CREATEROLE);
}

void CSelectRolePage::enterGame()
{
    m_isShowcaseHidden = true;
    const roleinfo* role = GetSelectedRole();
    if (!role)
        return;
    // The main player, if there is one already, gets the name before the server answers.
    if (CPlayer* player = GetMainPlayer())
        player->SetName(role->name.c_str());
    HideAll();
    RequestRole(role->id);
    SendSynServerTime();
}

// Only asks the server: the role stays in m_roles and in its slot here.
void CSelectRolePage::DeleteRole()
{
    const roleinfo* role = GetSelectedRole();
    if (!role)
        return;
    Cmd::tagDeleteRole request{};
    request.roleid = role->id;
    SendRequest(request, " ,roleid:%d", role->id);
}

// The page

void CSelectRolePage::Build()
{
    RoleDialog::Build();
    Show(UNUSED, false);
    OnClick(FIRST_CHANNEL, kNoSound, [] { callChannel(platform::kFirstChannelButton); });
    OnClick(SECOND_CHANNEL, kNoSound, [] { callChannel(platform::kSecondChannelButton); });
    OnClick(BACK, kNoSound, [this] { AskToLogOut(); });
    OnClick(ENTER, [this] { enterGame(); });
    OnClick(DELETE, OpenPage<CDeleteRolePage>);
}

void CSelectRolePage::Open()
{
    // Asked before RoleDialog::Open, because that leads to ShowForm, which needs the answer.
    m_hasSecondChannelButton = platform::shell().call(platform::kAskSecondChannelButton, "") == "1";
    RoleDialog::Open();
    // Must follow RoleDialog::Open, which has just shown the buttons that the intro hides again.
    SetPlayAnimation();
    // Selecting the same slot again turns the figure back to its first angle and pose.
    if (m_selected)
        select(*m_selected);
    Dialog::Open(false);
}

void CSelectRolePage::ShowForm(bool show)
{
    for (const unsigned id : {ENTER, BACK, DELETE})
        Show(id, show);
    for (unsigned slot = 0; slot < kSlots; ++slot)
        for (const unsigned first : {NAMES, HEADS, LEVELS, FRAMES})
            Show(first + slot, show);
    Show(FIRST_CHANNEL, false);
    Show(SECOND_CHANNEL, show && m_hasSecondChannelButton);
}

void CSelectRolePage::SetPlayAnimation()
{
    // Sets the intro's clock, offset and alphas back to their start; Update brings the buttons in
    // again after kButtonTime.
    m_intro = {};
    for (const unsigned id : {ENTER, BACK, DELETE, SECOND_CHANNEL})
        Show(id, false);
}

// The frame

bool CSelectRolePage::TouchBegan(const platform::Touch& touch)
{
    // Until the intro is over, and during a wait, touches end here and reach no control or slot.
    if (m_intro.time <= kIntroTime || IsWaiting())
        return true;
    // The showcase disappears while ENTER is pressed; a touch elsewhere brings it back.
    m_isShowcaseHidden = PtInRectF(&RectOf(ENTER), touch.current);
    return RoleDialog::TouchBegan(touch);
}

void CSelectRolePage::Update()
{
    if (IsWaiting())
        return;
    const unsigned step = ga::time::GetTimeElapse();
    // Has to run past 1000 and not just up to it: TouchBegan wants more than kIntroTime, so a
    // clock stopped at exactly 1000 would shut out touches for good.
    if (m_intro.time <= kIntroTime)
        m_intro.time += step;
    // The offset climbs to 0, where the slots are in place, at 20 units a second.
    m_intro.slotOffset = std::min(m_intro.slotOffset + kSlotSpeed * static_cast<float>(step), 0.0f);
    // The slots begin to fade in at 0, 200, 400 ms and so on; the loop ends at the first that
    // isn't due.
    for (unsigned slot = 0; slot < kSlots && m_intro.time >= slot * kSlotDelay; ++slot)
        fadeIn(m_intro.slotAlpha[slot]);
    if (m_intro.time < kButtonTime)
        return;
    fadeIn(m_intro.panelAlpha);
    Show(SECOND_CHANNEL, m_hasSecondChannelButton);
    // With no slot selected, the three buttons below stay hidden.
    if (!m_selected)
        return;
    for (const unsigned id : {ENTER, BACK, DELETE})
        Show(id, true);
    Get<Control>(BACK).SetBgImageColor(WithAlpha(kWhite, m_intro.panelAlpha));
}

void CSelectRolePage::DrawForm()
{
    if (IsWaiting())
        return Dialog::Render();
    // Needed in each frame that shows the form; it isn't reached during a wait, so the figure
    // can't be turned then.
    OfferFigure();
    DrawPicture(RectOf(PANEL), m_panel.Get(), WithAlpha(kWhite, m_intro.panelAlpha));
    Dialog::Render();
    if (m_intro.time >= kFigureTime)
        drawFigure();
    for (int slot = 0; slot < kSlots; ++slot)
        drawSlot(slot);
    drawButtons();
}

void CSelectRolePage::drawFigure()
{
    // A role may have no figure yet; then the preview stays empty.
    if (const roleinfo* role = GetSelectedRole(); role && role->figure)
        DrawRole(*role->figure, RectOf(PREVIEW), m_pose, m_angle, "s000", kFigureScale, kStage);
}

void CSelectRolePage::drawSlot(int slot)
{
    // The touch area is the slot's final place, while the pictures below are still shifted by the
    // offset.
    Touchable(
        RectOf(FRAMES + slot), [this, slot] { touchSlot(slot); }, Fires::OnPress);
    const auto placeOf = [&](unsigned first) { return Moved(RectOf(first + slot), m_intro.slotOffset, 0); };
    const auto faded = [&](unsigned colour) { return WithAlpha(colour, m_intro.slotAlpha[slot]); };
    const roleinfo* role = GetRole(slot);
    // An empty slot gets a frame of its own and neither name, level nor head.
    if (!role)
        return DrawIcon(placeOf(FRAMES), kRoleImages, kEmptySlot, faded(kWhite));
    DrawIcon(placeOf(FRAMES), kRoleImages, slot == m_selected ? kChosenFrame : kSlotFrame, faded(kWhite));
    DrawText(role->name, placeOf(NAMES), {.colour = faded(kNameColour), .align = Align::Left});
    DrawText(m_slots[slot].level, placeOf(LEVELS), {.colour = faded(kBlueText), .align = Align::Left});
    const tagNewRoleInfo::Picture& head = GetModelInfo(role->occupation).selectHead;
    DrawIcon(placeOf(HEADS), head.imageSet, head.icon, faded(kWhite));
}

void CSelectRolePage::drawButtons()
{
    // These pictures are drawn apart from their controls, so each checks that its control is
    // visible; otherwise they would appear before the intro brings the buttons in.
    if (Get<Control>(DELETE).IsVisible())
        DrawIcon(RectOf(DELETE_PICTURE), kRoleImages, kDeleteIcon);
    if (Get<Control>(ENTER).IsVisible() && !m_isShowcaseHidden)
        m_showcase.Render(&RectOf(SHOWCASE));
    if (Get<Control>(BACK).IsVisible())
        DrawIcon(RectOf(BACK_PICTURE), kRoleImages, kBackIcon);
}

void CleanRoleInfo()
{
    CallPage(&CSelectRolePage::CleanRoleInfo);
}
