#include "Classes/screens/startup/login_dialog.h"

#include <utility>

#include "Classes/screens/interface.h"
#include "Classes/screens/kit/page_art.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/text/notices.h"
#include "Classes/session/view/view.h"
#include "ga/language/format_text.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "ga/ui/image_set.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/static.h"
#include "ga/ui/type_font.h"
#include "platform/shell.h"

class CGameServerListPage;

using ga::language::GetStringByID;
using ga::ui::Control;
using ga::ui::Static;
using ga::ui::TypeFont;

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

constexpr unsigned kGold = 0xFFF3CE9F;

constexpr unsigned kTitleModel = 7013;
constexpr unsigned kTitleEnd = 1999;  // ms; it stands still then
constexpr unsigned kLanternModel = 7015;
constexpr unsigned kWheelAnimation = 57;

// Until the notice has come; what comes follows it.
constexpr std::string_view kPlaceholder = "Loading...";
constexpr float kNoticeScale = 0.9f;
constexpr unsigned kNoticeColour = 0xFFC3EFF3;
constexpr unsigned kNoticeOutline = 0xFF043C56;
constexpr int kScrollRange = 8192;

constexpr unsigned kPatience = 100000;  // ms
constexpr unsigned kCloudImages = 38;
constexpr unsigned kCloudIcon = 5;
constexpr float kCloudSpeed = 0.05f;  // units a ms
constexpr float kCloudGap = 10;

}  // namespace

LoginDialog::LoginDialog(Places places) : m_places(std::move(places))
{
    m_title.SetModelInfo(kTitleModel, 4, 4);
    m_lanterns.SetModelInfo(kLanternModel, 2, 2);
    m_wheel.index = kWheelAnimation;
}

bool LoginDialog::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    m_noticeList.Place(Get<Control>(NOTICE).GetRect(), Get<Control>(NOTICE_LINE).GetRect());
    m_scrollbar = &Get<ga::ui::Scrollbar>(m_places.scrollbar);
    m_scrollbar->SetMaxPos(kScrollRange);
    m_scrollbar->ShowWindow(false);
    return loaded;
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
    return m_waited >= kPatience ||
           (m_hasRequested && GameManager::GetInstance()->m_pClientConnect->isOver());
}

void LoginDialog::giveUp(int notice)
{
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
    TNotify(notice);
    SetConnecting(false);
}

void LoginDialog::HandleInput()
{
    if (!m_isConnecting || !Get<Control>(CANCEL).TestClick())
        return;
    GameManager::GetInstance()->m_pClientConnect->Disconnect();
    SetConnecting(false);
    OpenZoneList();
}

// Drawing

void LoginDialog::Render()
{
    if (!IsVisible())
        return;
    requestLogin();
    if (m_isConnecting) {
        m_waited += ga::time::GetTimeElapse();
        if (isAnswerLost())
            giveUp(kNoAnswer);
    }

    drawScene();
    DrawBackGround();
    drawNotice();
    if (m_isConnecting)
        drawWait();
    else
        DrawForm();
    DrawControl();
    DrawForeground();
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
        m_effects[i].DrawAt(place.left + place.Width() / 2, place.top + place.Height() / 2);
    }
}

void LoginDialog::drawWait()
{
    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    Static::DrawImageBegin(0);
    Static::DrawImage(Get<Control>(WAIT).GetRect(), "GroupBoxNormal");
    Static::DrawImageEnd();
    drawClouds(Get<Control>(CLOUDS).GetRect());

    const RECTF& wheel = Get<Control>(WHEEL).GetRect();
    m_wheel.elapsed += ga::time::GetTimeElapse();
    images.DrawSequenceAnim(wheel.left, wheel.top, wheel.Width(), wheel.Height(), m_wheel, 0xFFFFFFFF);

    const RECTF& cancel = Get<Control>(CANCEL).GetRect();
    images.DrawIconBegin(15);
    images.DrawIcon(&cancel, 0xFFFFFFFF, 14);
    images.DrawIconEnd();

    TypeFont* font = images.GetTypeFont(0);
    if (!font)
        return;
    const std::string text = m_queuePosition >= 0 ? ga::language::formatText(kQueue, m_queuePosition)
                                                  : std::string(GetStringByID(kConnecting));
    font->BeginRenderText();
    font->RenderText(Get<Control>(m_places.waitingText).GetRect(), text, 0xFFFFFFFF, 0x80000000, 1, 1);
    font->RenderText(cancel, GetStringByID(kCancel), kGold, 1);
    font->EndRenderText();
}

// Two copies follow each other, so that there is never a gap wider than that between them.
void LoginDialog::drawClouds(const RECTF& area)
{
    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    const ga::ui::ImageSet* set = images.GetImageSet(kCloudImages);
    if (!set)
        return;
    RECTF cloud;
    set->GetIconRect(kCloudIcon, &cloud);
    const float step = cloud.Width() + kCloudGap;
    m_cloudOffset =
        std::fmod(m_cloudOffset + static_cast<float>(ga::time::GetTimeElapse()) * kCloudSpeed, step);

    ga::graphics::BeginClipRectRender(&area, 3);
    images.DrawIconBegin(kCloudImages);
    for (const float x : {-m_cloudOffset, step - m_cloudOffset})
        images.DrawIcon(x, 0, cloud.Width(), area.Height(), 0xFFFFFFFF, kCloudIcon);
    images.DrawIconEnd();
    ga::graphics::EndClipRectRender();
}

// Notice

void LoginDialog::breakNotice(std::string_view notice)
{
    m_notice = notice;
    if (notice.starts_with(kPlaceholder) && notice.size() > kPlaceholder.size())
        notice.remove_prefix(kPlaceholder.size());
    m_noticeLines.clear();
    const TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!font)
        return;
    const float width = Get<Control>(NOTICE).GetRect().Width();
    for (size_t start = 0; start < notice.size();) {
        const size_t end = std::min(notice.find_first_of("\r\n", start), notice.size());
        if (end > start)
            font->SplitText(notice.substr(start, end - start), width, m_noticeLines, kNoticeScale);
        start = end + 1;
    }
}

void LoginDialog::drawNotice()
{
    Static::DrawImageBegin(0);
    Static::DrawImage(Get<Control>(NOTICE_FRAME).GetRect(), m_places.noticeFrame);
    Static::DrawImageEnd();
    DrawHeading(Get<Control>(NOTICE_TITLE), GetStringByID(kNoticeTitle), 1.1f);

    if (const std::string& notice = GameManager::GetInstance()->GetLoginNotice(); notice != m_notice)
        breakNotice(notice);
    m_noticeList.SetCount(m_noticeLines.size());
    moveScrollbar();
    TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!font)
        return;

    const KineticList::Clip clip(m_noticeList);
    font->BeginRenderText();
    m_noticeList.VisitRows([&](int row, const RECTF& place) {
        const float y = place.top + (place.Height() - font->GetFontSize() * kNoticeScale) / 2;
        font->RenderTextShadowEx(place.left, y, m_noticeLines[row], kNoticeColour, kNoticeOutline, 1,
                                 kNoticeScale);
    });
    font->EndRenderText();
}

void LoginDialog::moveScrollbar()
{
    const float hidden = m_noticeList.GetMaxOffset();
    m_scrollbar->ShowWindow(hidden > 0);
    if (hidden <= 0)
        return;
    if (m_scrollbar->IsSliding())
        m_noticeList.SetOffset(hidden * static_cast<float>(m_scrollbar->GetPos()) /
                               static_cast<float>(m_scrollbar->GetMaxPos()));
    m_scrollbar->SetMaxPos(
        static_cast<int>(hidden / m_noticeList.GetLength() * m_scrollbar->GetRect().Height()));
    m_scrollbar->SetPos(
        static_cast<int>(m_noticeList.GetOffset() / hidden * static_cast<float>(m_scrollbar->GetMaxPos())));
}

// Touches

bool LoginDialog::TouchBegan(const platform::Touch& touch)
{
    if (!m_finger.Begins(touch))
        return true;
    if (!m_isConnecting)
        m_noticeList.TouchBegan(touch);
    return Dialog::TouchBegan(touch);
}

bool LoginDialog::TouchMoved(const platform::Touch& touch)
{
    if (!m_finger.Is(touch))
        return true;
    m_noticeList.TouchMoved(touch);
    return Dialog::TouchMoved(touch);
}

bool LoginDialog::TouchEnded(const platform::Touch& touch)
{
    if (!m_finger.Is(touch))
        return true;
    m_finger.Forget();
    m_noticeList.TouchEnded(touch);
    return Dialog::TouchEnded(touch);
}

bool LoginDialog::TouchCancelled(const platform::Touch& touch)
{
    m_finger.Forget();
    m_noticeList.TouchCancelled();
    return Dialog::TouchCancelled(touch);
}
