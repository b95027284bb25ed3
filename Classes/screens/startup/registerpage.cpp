/*
 * Asks the login server for a new account from a typed name and password. registerAccount checks
 * the fields and sends the request; then m_isWaiting stays set until OnRegAccountResult brings the
 * answer, Update gives up, or the player leaves by the back button. The connection belongs to
 * GameManager and is shared, so stopWaiting closes it only for a request of this page. Meanwhile
 * an animated pointer leads through the two fields to the button.
 */
#include "Classes/screens/startup/registerpage.h"

#include "Classes/openers/notices.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "ga/graphics/quad.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"

using ga::ui::EditBox;
using versionupdate::CVersionUpdatePage;

namespace {

enum ControlId {
    REGISTER = 1001,
    ACCOUNT = 2000,
    PASSWORD = 2002,
    BACK = 4000,
    POINTER_PLACES = 5000,  // at the account, the password and the button
};

enum Text {
    kNoAccount = 40,
    kNoPassword = 41,
    kTypeAccount = 180005,
    kTypePassword = 180006,
    kRegistered = 180023,
    kRefused = 180045,
    kConnecting = 180067,
    kNoAnswer = 180071,
    kNoNetwork = 190008,
};

constexpr int kRegisterSound = 11;
constexpr int kBackSound = 39;

constexpr unsigned kPointerBeat = 500;  // ms
constexpr float kPointerStep = 5;
constexpr unsigned kPatience = 15000;  // ms

}  // namespace

void CRegisterPage::Build()
{
    m_account.Attach(Get<EditBox>(ACCOUNT), kTypeAccount);
    m_password.Attach(Get<EditBox>(PASSWORD), kTypePassword);
    m_password.GetBox().SetPassword(true);
    OnClick(REGISTER, kRegisterSound, [this] { registerAccount(); });
    OnClick(BACK, kBackSound, [this] {
        // A request under way is given up before the page is left, so that its connection doesn't
        // stay open behind the login.
        stopWaiting();
        CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_LOGIN);
    });
}

void CRegisterPage::ClearEditData()
{
    m_account.SetText("");
    m_password.SetText("");
    // Only forgets the wait; unlike stopWaiting it leaves the connection alone.
    m_isWaiting = false;
}

void CRegisterPage::registerAccount()
{
    // A second press during the wait must not send a second request.
    if (m_isWaiting)
        return;
    if (m_account.IsEmpty())
        return TNotify(kNoAccount);
    if (m_password.IsEmpty())
        return TNotify(kNoPassword);
    // RegAccount tells whether the request got out. If not, there is nothing to wait for and the
    // button works again at once.
    m_isWaiting = RegAccount(m_account.GetText(), m_password.GetText());
    m_waited = 0;
    TNotify(m_isWaiting ? kConnecting : kNoNetwork);
}

void CRegisterPage::stopWaiting()
{
    // The exchange clears the flag and tells its old value in one step, so a second call does
    // nothing.
    if (std::exchange(m_isWaiting, false))
        GameManager::GetInstance()->m_pClientConnect->Disconnect();
}

void CRegisterPage::OnRegAccountResult(int result, const std::string& account, const std::string& password)
{
    m_isWaiting = false;
    const bool isMade = result == 1;
    if (isMade) {
        // Stored before the return below, so that the login can already find the new account.
        SetAccAndPassward(account, password);
        SaveLocalInfo();
    }
    // On this page he can try another name. Who binds an account has left the game for it.
    if (isMade || !IsVisible())
        ReturnLogin();
    TNotify(isMade ? kRegistered : kRefused);
}

void CRegisterPage::Update()
{
    // Also counts while nothing is awaited; registerAccount sets it back to 0, so idle time
    // doesn't shorten the wait.
    m_waited += ga::time::GetTimeElapse();
    if (m_isWaiting && (m_waited >= kPatience || GameManager::GetInstance()->m_pClientConnect->isOver())) {
        stopWaiting();
        TNotify(kNoAnswer);
    }
}

void CRegisterPage::DrawOver()
{
    m_account.DrawHint();
    m_password.DrawHint();
    if (!ga::ui::Manager::GetInstance()->IsImeEnable())
        drawPointer();
}

// Shows what comes next, with a nod each second.
void CRegisterPage::drawPointer()
{
    // With no account the step is 0 and the place 5000; with an account but no password it is
    // 5001; with both it is 5002, the button.
    const unsigned step = m_account.IsEmpty() ? 0 : m_password.IsEmpty() ? 1 : 2;
    const RECTF& place = RectOf(POINTER_PLACES + step);
    // Wraps at 1000 ms: 980 plus a frame of 40 gives 20. From 0 to 499 the pointer rests, from 500
    // to 999 it stands 5 units to the right.
    m_pointingTime = (m_pointingTime + ga::time::GetTimeElapse()) % (2 * kPointerBeat);
    const float nod = m_pointingTime < kPointerBeat ? 0 : kPointerStep;
    ga::graphics::RenderTexture(place.left + nod, place.top, kWhite, m_pointer.Get());
}
