/*
 * Queues announcements, moves them across a strip and passes them on to the chat. AddNotify places
 * a notice just beyond the right edge, with its width measured in the style it is drawn in.
 * RenderNotify then draws, shifts and drops notices by the time the frame took, and outside a
 * scene they keep their places.
 */
#include "Classes/screens/hud/publicnotifypage.h"

#include "Classes/kit/clip.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/manager.h"

using ga::ui::Control;

namespace {

enum Id { STRIP = 1000 };

constexpr TextStyle kNotice = {.align = Align::Left, .hasTags = true};
constexpr float kCrossingMs = 10000;
constexpr float kGap = 100;
constexpr size_t kLongestChatLine = 1023;

}  // namespace

void AddPublicNotify(const std::string& text)
{
    CallPage(&CPublicNotifyPage::AddNotify, text);
}

void CPublicNotifyPage::AddNotify(const std::string& text)
{
    if (text.empty() || !ga::ui::Manager::GetInstance()->GetTypeFont(0))
        return;
    m_notices.push_back({text, RectOf(STRIP).Width(), TextWidth(text, kNotice)});
    if (!IsVisible())
        ShowWindow(true);
    CallPage(&CChatRoomPage::AddNotice, std::string(ga::language::cutText(text, kLongestChatLine)));
}

void CPublicNotifyPage::RenderNotify()
{
    if (m_notices.empty() || !IsInScene(GetGameState()))
        return;
    Get<Control>(STRIP).Render();
    const RECTF& area = RectOf(STRIP);
    const float step = area.Width() / kCrossingMs * static_cast<float>(ga::time::GetTimeElapse());

    const Clip clip(area);
    float free = 0;  // where the next one may begin
    // Only until a notice has been drawn in this frame is free 0; after that the next one waits
    // unmoved for room. On a strip 500 wide, one of width 300 lets it start on reaching x = 100,
    // as 100 + 300 + 100 = 500.
    for (auto notice = m_notices.begin(); notice != m_notices.end() && (free <= 0 || notice->x >= free);) {
        if (notice->x + notice->width < 0) {
            notice = m_notices.erase(notice);
            continue;
        }
        free = notice->x + notice->width + kGap;
        DrawText(notice->text, Moved(area, notice->x, 0), kNotice);
        notice->x -= step;
        ++notice;
    }
}
