#include "Classes/screens/startup/login_dialog.h"

#include <utility>

#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "Classes/world/view/view.h"
#include "ga/language/format_text.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "platform/shell.h"

class CGameServerListPage;

using ga::language::GetStringByID;
using ga::ui::Control;

namespace {

enum ControlId {
    NOTICE_FRAME = 3011,
    NOTICE_TITLE = 3012,
    NOTICE = 4000,
    NOTICE_LINE = 4001,
    WAIT = 6000,
    WHEEL = 6001,
    CLOUDS = 6002,
    TITLE = 7001,
    LANTERNS = 7002,
    CANCEL = 8004,
};

enum Text {
    kNoticeTitle = 40054,
    kConnecting = 180067,
    kNoAnswer = 180071,
    kQueue = 180685,
    kCancel = 180687,
    kNoNetwork = 190008,
};

constexpr unsigned kTitleModel = 7013;
constexpr unsigned kTitleEnd = 1999;  // ms; it stands still then
constexpr unsigned kLanternModel = 7015;
constexpr unsigned kWheelAnimation = 57;

// Until the notice has come; what comes follows it.
constexpr std::string_view kPlaceholder = "Loading...";
constexpr TextStyle kNoticeStyle = {.colour = 0xFFC3EFF3, .scale = 0.9f, .outline = 0xFF043C56};

constexpr unsigned kCloudImages = 38;
constexpr unsigned kCloudIcon = 5;
constexpr float kCloudSpeed = 0.05f;  // units a ms
constexpr float kCloudGap = 10;

}  // namespace

LoginDialog::LoginDialog(Places places) : m_places(std::move(places))
{
    m_title.SetModelInfo(kTitleModel, 4, 4);
    m_lanterns.SetModelInfo(kLanternModel, 2, 2);
    m_wheel.Restart(kWheelAnimation);
}

void LoginDialog::Build()
{
    RECTF line = RectOf(NOTICE_LINE);
    line.right = line.left + RectOf(NOTICE).Width();
    m_noticeText.PlaceLines(RectOf(NOTICE), line, kNoticeStyle);
    m_noticeText.Drive(m_places.scrollbar, true);
    OnClick(CANCEL, kNoSound, [this] { cancelLogin(); });
}

void LoginDialog::OnFormClick(unsigned id, Action action, int sound)
{
    const auto unlessConnecting = [this, action = std::move(action)] {
        if (!m_isConnecting)
            action();
    };
    OnClick(id, sound, unlessConnecting);
}

void LoginDialog::Open()
{
    Open(false);
}

void LoginDialog::Open(bool popup)
{
    Dialog::Open(popup);
    if (!m_isConnecting) {
        m_title.ResetAnimInfo();
        m_title.EnableAnim(true);
    }
    m_effects.clear();
    for (const char* file : m_places.effectFiles)
        m_effects.emplace_back(file);
}

void LoginDialog::Close()
{
    Dialog::Close();
    m_effects.clear();
}

void LoginDialog::OpenZoneList()
{
    Close();
    OpenPage<CGameServerListPage>();
}

void LoginDialog::PlayIntroVideo()
{
    platform::shell().call(platform::kPlayIntroVideo, "");
}

// A login under way

void LoginDialog::SetConnecting(bool connecting)
{
    m_isConnecting = connecting;
    m_noticeText.Enable(!connecting);
    m_request = nullptr;
    m_hasRequested = false;
    SetQueuePosition(-1);
    ShowForm(!connecting);
    for (const unsigned id :
         {unsigned{WAIT}, unsigned{WHEEL}, unsigned{CLOUDS}, m_places.waitingText, unsigned{CANCEL}})
        Get<Control>(id).ShowWindow(connecting);
}

void LoginDialog::SetQueuePosition(int position)
{
    m_queuePosition = position;
    m_waited = 0;
}

void LoginDialog::LogIn(std::function<bool()> request)
{
    SetConnecting(true);
    m_request = std::move(request);
    m_isWaitSeen = false;
}

void LoginDialog::requestLogin()
{
    if (!m_request || !std::exchange(m_isWaitSeen, true))
        return;
    m_hasRequested = std::exchange(m_request, nullptr)();
    if (!m_hasRequested)
        giveUp(kNoNetwork);
}

bool LoginDialog::isAnswerLost() const
{
    return (m_places.patience && m_waited >= m_places.patience) ||
           (m_hasRequested && GameManager::GetInstance()->m_pClientConnect->isOver());
}

void LoginDialog::giveUp(int notice)
{
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
    TNotify(notice);
    SetConnecting(false);
}

void LoginDialog::cancelLogin()
{
    if (!m_isConnecting)
        return;
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
    SetConnecting(false);
    OpenZoneList();
}

void LoginDialog::Update()
{
    requestLogin();
    if (m_isConnecting) {
        m_waited += ga::time::GetTimeElapse();
        if (isAnswerLost())
            giveUp(kNoAnswer);
    }
    if (const std::string& notice = versionupdate::GetLoginNotice(); notice != m_notice)
        breakNotice(notice);
}

// Drawing

void LoginDialog::Draw()
{
    if (m_places.isSceneInFront)
        DrawBackGround();
    drawScene();
    if (!m_places.isSceneInFront) {
        DrawBackGround();
        drawNotice();
    }
    if (m_isConnecting)
        drawWait();
    else
        DrawForm();
    DrawControl();
    DrawForeground();
    if (m_places.isSceneInFront) {
        drawNotice();
        if (Control& scrollbar = Get<Control>(m_places.scrollbar); scrollbar.IsVisible())
            scrollbar.Render();
    }
}

void LoginDialog::drawScene()
{
    CMainCamera& camera = GameManager::GetInstance()->m_pView->camera();
    ga::model::Manager::GetInstance()->Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
    m_lanterns.Render(&Get<Control>(LANTERNS).GetRect());
    if (m_title.GetCurAnimElapse() >= kTitleEnd || m_title.GetAnimPlayCount() > 0) {
        m_title.EnableAnim(false);
        m_title.JumpToFrameTime(kTitleEnd);
    }
    m_title.Render(&Get<Control>(TITLE).GetRect());

    for (unsigned i = 0; i < m_effects.size(); ++i) {
        const RECTF& place = Get<Control>(m_places.effects + i).GetRect();
        m_effects[i].DrawAt({place.left + place.Width() / 2, place.top + place.Height() / 2});
    }
}

void LoginDialog::drawWait()
{
    drawClouds(RectOf(CLOUDS));
    m_wheel.Draw(RectOf(WHEEL).left, RectOf(WHEEL).top);
    DrawButton(RectOf(CANCEL), {.imageSet = 15, .icon = 14}, ButtonState::Normal, GetStringByID(kCancel));
    DrawText(
        m_queuePosition >= 0 ? ga::language::formatText(kQueue, m_queuePosition) : GetStringByID(kConnecting),
        RectOf(m_places.waitingText), {.colour = kWhite, .outline = 0x80000000});
}

// Two copies follow each other, so that there is never a gap wider than that between them.
void LoginDialog::drawClouds(const RECTF& area)
{
    const float width = IconIn(area, kCloudImages, kCloudIcon).Width();
    const float step = width + kCloudGap;
    m_cloudOffset =
        std::fmod(m_cloudOffset + static_cast<float>(ga::time::GetTimeElapse()) * kCloudSpeed, step);

    const Clip clip(area);
    for (const float x : {-m_cloudOffset, step - m_cloudOffset})
        DrawIcon(RectAt(area.left + x, area.top, width, area.Height()), kCloudImages, kCloudIcon);
}

// Notice

void LoginDialog::breakNotice(std::string_view notice)
{
    m_notice = notice;
    if (notice.starts_with(kPlaceholder) && notice.size() > kPlaceholder.size())
        notice.remove_prefix(kPlaceholder.size());
    m_noticeText.Clear();
    for (size_t start = 0; start < notice.size();) {
        const size_t end = std::min(notice.find_first_of("\r\n", start), notice.size());
        if (end > start)
            m_noticeText.AddText(notice.substr(start, end - start));
        start = end + 1;
    }
}

void LoginDialog::drawNotice()
{
    DrawPanel(RectOf(NOTICE_FRAME), m_places.noticeFrame);
    DrawHeading(Get<Control>(NOTICE_TITLE), GetStringByID(kNoticeTitle), 1.1f);
    m_noticeText.Draw();
}
