#include "Classes/screens/startup/loginpage.h"

#include "Classes/data/client_defaults.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/openers/startup.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/screens/startup/registerpage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/screens/startup/zone_choice.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/login_requests.h"
#include "ga/language/format_text.h"
#include "platform/settings.h"

using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::EditBox;

namespace {

enum ControlId {
    ACCOUNT = 2000,
    PASSWORD = 2001,
    ZONE_LABEL = 3002,
    ZONE_NAME = 3003,
    ACCOUNT_FRAME = 3004,
    PASSWORD_FRAME = 3005,
    FORM = 3006,
    REMEMBER = 5000,
    LOG_IN = 8000,
    REGISTER = 8001,
    CHANGE_ZONE = 8002,
    REPLAY_VIDEO = 8003,
};
constexpr unsigned kFormControls[] = {ACCOUNT, PASSWORD, ZONE_LABEL, ZONE_NAME, ACCOUNT_FRAME, PASSWORD_FRAME,
                                      FORM,    REMEMBER, LOG_IN,     REGISTER,  CHANGE_ZONE,   REPLAY_VIDEO};

enum Text {
    kLastZone = 180002,
    kGoodZone = 180003,
    kChosenZone = 180004,
    kTypeAccount = 180005,
    kTypePassword = 180006,
    kNoZone = 180007,
    kIncomplete = 180018,
};

constexpr TextStyle kVersionStyle = {.colour = kWhite, .align = Align::Right, .level = Level::Lower};
constexpr int kRegisterSound = 11;
constexpr unsigned kGlowAnimation = 16;

}  // namespace

CLoginPage::CLoginPage()
    : LoginDialog({.effects = 3007,
                   .effectFiles = {"particles_effect/huo.plist", "particles_effect/yanwu.plist",
                                   "particles_effect/huoxing.plist", "particles_effect/huoxing2.plist"},
                   .waitingText = 3001,
                   .scrollbar = 1000,
                   .noticeFrame = "StaticNormal8",
                   .isSceneInFront = true})
{
    m_glow.Restart(kGlowAnimation);
}

void ShowLoginControls()
{
    const int mode = PublicDefineConfig::getInstance()->LastGameLandType;
    if (CLoginPage* page = GetPage<CLoginPage>(); page && mode == 0)
        page->ReShow();
    if (CQuvLandPage* page = GetPage<CQuvLandPage>(); page && mode >= 1 && mode <= 3)
        page->ControlsShow();
}

void CLoginPage::Build()
{
    LoginDialog::Build();
    m_account.Attach(Get<EditBox>(ACCOUNT), kTypeAccount);
    m_password.Attach(Get<EditBox>(PASSWORD), kTypePassword);
    m_password.GetBox().SetPassword(true);
    m_version = ga::language::formatText("Ver:1.0.%d", PublicDefineConfig::getInstance()->ClientVersion);
    OnFormClick(
        REGISTER, [this] { openRegistration(); }, kRegisterSound);
    OnFormClick(
        LOG_IN, [this] { logIn(); }, kLoginSound);
    OnFormClick(
        CHANGE_ZONE, [this] { OpenZoneList(); }, kZoneSound);
    OnFormClick(REPLAY_VIDEO, PlayIntroVideo, kNoSound);
    OnFormClick(
        REMEMBER, [this] { m_isRemembered = !m_isRemembered; }, kNoSound);
    ReShow();
}

// Zone

void CLoginPage::InitData()
{
    m_isRemembered = platform::settings::getInt("ischeck", 1) != 0;
    const auto [choice, zone] = ChooseZoneForAccounts();
    showZone(choice == ZoneChoice::None      ? kNoZone
             : choice == ZoneChoice::LastOne ? kLastZone
                                             : kGoodZone,
             zone);
}

void CLoginPage::SetCurZoneID(int zone)
{
    if (const auto* found = FindZone(zone))
        showZone(kChosenZone, *found);
}

void CLoginPage::showZone(int label, const versionupdate::tagGameServerInfo& zone)
{
    m_zone = zone.id;
    StoreSerZoneId(zone.id);
    Get<Control>(ZONE_LABEL).SetWindowText(GetStringByID(label));
    Get<Control>(ZONE_NAME).SetWindowText(zone.name);
}

// Input

void CLoginPage::Update()
{
    if (!m_zone && !versionupdate::GetServerListInfo().empty())
        InitData();
    LoginDialog::Update();
}

void CLoginPage::openRegistration()
{
    versionupdate::CVersionUpdatePage::GetInstance()->SetState(versionupdate::E_REGISTER);
    CallPage(&CRegisterPage::ClearEditData);
}

void CLoginPage::logIn()
{
    StoreSerZoneId(m_zone);
    if (m_account.IsEmpty() || m_password.IsEmpty()) {
        TNotify(kIncomplete);
        return;
    }
    SetAccAndPassward(GetName(), GetPWD());  // they stand here again when it fails
    LogIn([this] {
        return PublicDefineConfig::getInstance()->InternalVersion ? FastLogin(GetName(), GetPWD(), m_zone)
                                                                  : DebugLogin(GetName(), m_zone);
    });
}

// Drawing

void CLoginPage::ShowForm(bool show)
{
    for (const unsigned id : kFormControls)
        Get<Control>(id).ShowWindow(show);
}

void CLoginPage::Draw()
{
    LoginDialog::Draw();
    DrawText(m_version, ScreenRect(), kVersionStyle);
    if (IsConnecting())
        return;
    m_account.DrawHint();
    m_password.DrawHint();
    m_glow.Draw(RectOf(LOG_IN).left, RectOf(LOG_IN).top);
    DrawIconOver(Get<Control>(REMEMBER), 0, 61);
    if (m_isRemembered)
        DrawIconOver(Get<Control>(REMEMBER), 0, 60);
}

void CLoginPage::DrawForm()
{
    DrawIconOver(Get<Control>(ACCOUNT_FRAME), 2, 4);
    DrawIconOver(Get<Control>(PASSWORD_FRAME), 2, 6);
}
