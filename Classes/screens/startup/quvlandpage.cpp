/*
 * Logs the player in through the channel's SDK or through one of two outside services;
 * LastGameLandType decides which buttons are seen. Build picks a zone, and a button only starts a
 * login. The outcome arrives later, through m_listener for the channel or an On...Return method
 * for an outside account, and those that bring an account end in LogIn with a function that makes
 * the request. m_zone, set through SetCurInfo, is the zone that the outside logins send when their
 * function runs.
 */
#include "Classes/screens/startup/quvlandpage.h"

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/startup/zone_choice.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "ga/language/format_text.h"
#include "platform/shell.h"

using ga::ui::Control;
using platform::channelSdk;

namespace {

enum ControlId {
    CHANNEL_LOGIN = 1000,
    SWITCH_ACCOUNT = 1001,
    CHANGE_ZONE = 1002,
    REPLAY_VIDEO = 1003,
    FIRST_SERVICE = 1004,
    SECOND_SERVICE = 1005,
    CARD = 1006,
    VERSION = 2001,
    ZONE_NAME = 2002,
    CANCEL = 8004,
    SERVICES = 9000,
};
constexpr unsigned kChannelControls[] = {CHANNEL_LOGIN, CARD, SWITCH_ACCOUNT};
constexpr unsigned kServiceControls[] = {FIRST_SERVICE, SECOND_SERVICE};
constexpr unsigned kSharedControls[] = {CHANGE_ZONE, VERSION, ZONE_NAME};

constexpr int kLoginFailed = 46;  // a text

// A grey of 192 out of 255 in red, green and blue with full alpha, so a held icon gets darker but
// not transparent.
constexpr unsigned kPressed = 0xFFC0C0C0;

// Asked anew at each use and not kept, so ShowForm and Draw follow the current setting.
bool usesServices()
{
    return PublicDefineConfig::getInstance()->LastGameLandType == 2;
}

}  // namespace

CQuvLandPage::CQuvLandPage()
    : LoginDialog({.effects = 2003,
                   .effectFiles = {"particles_effect/huo.plist", "particles_effect/yanwu.plist",
                                   "particles_effect/huoxing.plist", "particles_effect/huoxing2.plist",
                                   "particles_effect/shandian.plist"},
                   .waitingText = 2000,
                   .scrollbar = 3000,
                   .noticeFrame = "StaticNormal3",
                   .patience = 100'000})
{
}

CQuvLandPage::~CQuvLandPage()
{
    // The SDK holds the address of m_listener, which dies with this page, so it has to be
    // withdrawn here or a late answer would reach a dead object.
    channelSdk().setUserActionListener(nullptr);
}

// For callers that have no page at hand: the answer is a copy of the label's text, or "" while the
// page doesn't exist.
std::string GetCurZoneName()
{
    CQuvLandPage* page = GetPage<CQuvLandPage>();
    return page ? page->GetCurZoneName() : "";
}

void CQuvLandPage::Build()
{
    LoginDialog::Build();
    Center();
    Get<Control>(VERSION).SetWindowText(
        ga::language::formatText("Ver:1.0.%d", PublicDefineConfig::getInstance()->ClientVersion));
    OnTap(CHANNEL_LOGIN, kLoginSound, [this] { logInToChannel(); });
    OnFormClick(
        SWITCH_ACCOUNT, [] { channelSdk().logout(); }, kLoginSound);
    OnTap(CHANGE_ZONE, kZoneSound, [this] { OpenZoneList(); });
    OnTap(REPLAY_VIDEO, kNoSound, [this] {
        if (!IsConnecting())
            PlayIntroVideo();
    });
    OnTap(FIRST_SERVICE, kLoginSound, [] { platform::shell().call(platform::kLogInAtFirstService, ""); });
    OnTap(SECOND_SERVICE, kLoginSound, [] { platform::shell().call(platform::kLogInAtSecondService, ""); });
    // The server list may still be empty here; then Update tries again once it has arrived.
    ServerDetected();
    ShowDrox(true);
}

// Zone

void CQuvLandPage::ServerDetected()
{
    // Held in a local so that the name's characters stay valid until SetCurInfo is done with them.
    const versionupdate::tagGameServerInfo zone = ChooseZoneForChannels().zone;
    SetCurInfo(zone.id, zone.name.c_str());
}

// Keeps the member, the stored zone and the label in step. The page has no other copy of the name,
// so a change of zone should go through here.
void CQuvLandPage::SetCurInfo(int zone, const char* name)
{
    m_zone = zone;
    StoreSerZoneId(zone);
    Get<Control>(ZONE_NAME).SetWindowText(name);
}

const char* CQuvLandPage::GetCurZoneName()
{
    return Get<Control>(ZONE_NAME).GetWindowText();
}

// Input

void CQuvLandPage::ShowForm(bool show)
{
    // The two sets exclude each other. With show true and LastGameLandType 2, controls 1000, 1006
    // and 1001 are hidden, 1004 and 1005 appear, and the shared 1002, 2001 and 2002 appear too.
    // With show false all of them are hidden.
    for (const unsigned id : kChannelControls)
        Get<Control>(id).ShowWindow(show && !usesServices());
    for (const unsigned id : kServiceControls)
        Get<Control>(id).ShowWindow(show && usesServices());
    for (const unsigned id : kSharedControls)
        Get<Control>(id).ShowWindow(show);
    Get<Control>(SERVICES).ShowWindow(false);
}

void CQuvLandPage::SetChangeServerEnble(bool enable)
{
    Get<Control>(CANCEL).Enable(enable);
}

void CQuvLandPage::Update()
{
    // 0 means that no zone is chosen yet. The test runs on each update but stops choosing as soon
    // as a zone has a number, so it doesn't override the player's own pick.
    if (!m_zone && !versionupdate::GetServerListInfo().empty())
        ServerDetected();
    LoginDialog::Update();
}

// Ways to log in

void CQuvLandPage::logInToChannel()
{
    // The listener must be in place before login() is called, or a quick answer would find nobody.
    // The view changes first, so that a failure's ControlsShow comes after it and not before.
    StoreSerZoneId(m_zone);
    ControlsHideAll();
    SetChangeServerEnble(true);
    channelSdk().setUserActionListener(&m_listener);
    channelSdk().login();
}

void CQuvLandPage::LogInWith(const platform::UBUser& user)
{
    // The user is copied into the function, because the reference needs to last only as long as
    // the SDK's call. Unlike the outside logins, this one passes no zone to the request.
    LogIn(
        [user] { return TokenLogin(user.payChannel, user.channelUserId, user.token, user.time, user.sign); });
}

// Neither pointer may be null, as a std::string is built from both. The strings are copied now,
// while m_zone is read through this when the function runs.
void CQuvLandPage::OnThreePartyReturnToken(const char* platform, const char* token)
{
    LogIn([this, service = std::string(platform), token = std::string(token)] {
        return TokenLogin(service, "123", token, m_zone);
    });
}

void CQuvLandPage::OnFaceBookLoginReturn(const char* id)
{
    logInByType(Cmd::kFacebookAccount, id);
}

void CQuvLandPage::OnGoogleLoginReturn(const char* id)
{
    logInByType(Cmd::kGoogleAccount, id);
}

void CQuvLandPage::OnTaiWanLoginReturn(const char* id)
{
    logInByType(Cmd::kTaiwanAccount, id);
}

// The common end of the three logins that bring just an id; they differ only in the account type.
void CQuvLandPage::logInByType(int type, const char* id)
{
    LogIn([this, type, id = std::string(id)] { return LoginByTypeAndUUID(type, id, m_zone); });
}

// The channel's answers

void UBUserActionListenerImpl::onLoginSuccess(const platform::UBUser& user)
{
    // The return to the login comes first, so that the new login starts only after it.
    onLogout();
    CallPage(&CQuvLandPage::LogInWith, user);
}

// The reason is dropped: the player gets the same text for any failure, after the connection is
// closed and the controls are back.
void UBUserActionListenerImpl::onLoginFailed(const char*)
{
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
    CallPage(&CQuvLandPage::ControlsShow);
    TNotify(kLoginFailed, "");
}

void UBUserActionListenerImpl::onLogout()
{
    ReturnLogin();
}

// Drawing

void CQuvLandPage::DrawForm()
{
    DrawPicture(RectOf(CARD), m_card.Get());
    DrawPanel(RectOf(ZONE_NAME), "StaticNormal", 100);
}

void CQuvLandPage::Draw()
{
    LoginDialog::Draw();
    // These icons belong to the channel's login mode, so with services even the zone button gets
    // none.
    if (IsConnecting() || usesServices())
        return;
    for (const auto& [id, icon] : {std::pair{CHANGE_ZONE, 4u}, std::pair{CHANNEL_LOGIN, 1u}})
        DrawIconOver(Get<Control>(id), 3, icon, IsHeld(id) ? kPressed : kWhite);
}
