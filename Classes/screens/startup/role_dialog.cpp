/*
 * Holds what the role pages have in common: the scenery, the switch between form and waiting view,
 * the request for a role, and the logout. A page derived from it draws its form in DrawForm,
 * between the decorations and the waiting picture, and shows or hides its controls in ShowForm.
 * setWaiting is the one place that changes m_isWaiting, so the flag and the view agree. The figure
 * turns only if the page offers it while drawing.
 */
#include "Classes/screens/startup/role_dialog.h"

#include "Classes/kit/questions.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/social.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/send_request.h"
#include "Classes/world/server_clock.h"
#include "ga/graphics/graphics.h"
#include "platform/settings.h"

namespace {

constexpr unsigned kFireflies = 3010;
constexpr int kAskToLogOut = 180108;

}  // namespace

void RoleDialog::Build()
{
    SetIsCanMove(false);
    m_fireflies.Load("particles_effect/yinghuo.plist");
}

void RoleDialog::Open()
{
    ForgetLastRole();
    // A page closed during a wait would otherwise open again with its controls hidden.
    ReShow();
}

void RoleDialog::setWaiting(bool waiting)
{
    m_isWaiting = waiting;
    GetServerClock().restartWatch();  // who chooses may not have heard of the server for long
    LetGo();
    ShowForm(!waiting);
    Show(m_places.waiting, waiting);
}

void RoleDialog::AskToLogOut()
{
    Ask(kAskToLogOut, [this] { BackToLogin(); });
}

void RoleDialog::BackToLogin()
{
    Close();
    ReturnLogin();
}

void RoleDialog::RequestRole(int roleId)
{
    ClearChatMessages();  // what was said until here was not said to him
    Cmd::tagSelectRole request{};
    request.roleid = roleId;
    SendRequest(request, " ,roleid:%d", roleId);
    // Kept as soon as the role is asked for, without waiting for the server's consent.
    platform::settings::setInt("lastloginroleid", roleId);
}

void RoleDialog::Draw()
{
    const float half = static_cast<float>(ga::graphics::GetDesignWidth()) / 2;
    const auto height = static_cast<float>(ga::graphics::GetDesignHeight());
    // The rectangle's order is left, right, top, bottom. At a design width of 1000 the halves
    // cover 0 to 500 and 500 to 1000.
    DrawPicture({0, half, 0, height}, m_leftBackdrop.Get());
    DrawPicture({half, 2 * half, 0, height}, m_rightBackdrop.Get());
    DrawPicture(RectOf(m_places.decorations), m_leftDecoration.Get());
    DrawPicture(RectOf(m_places.decorations + 1), m_rightDecoration.Get());
    DrawForm();
    if (m_isWaiting) {
        DrawPicture(RectOf(m_places.waiting), m_waitingPicture.Get());
        DrawControl();
    }
    const RECTF& nest = RectOf(kFireflies);
    m_fireflies.DrawAt({nest.left, nest.top});
}

bool RoleDialog::Turner::Press(const platform::Touch& touch)
{
    // Only where the finger lands counts; once the press is taken, the drag may leave the preview.
    return PtInRectF(&m_page.RectOf(m_page.m_places.preview), touch.current);
}

void RoleDialog::Turner::Drag(const platform::Touch& touch)
{
    // One unit of movement is one degree, against the finger's direction: from x 100 to 110 gives
    // -10.
    m_page.TurnFigure(touch.previous.x - touch.current.x);
}
