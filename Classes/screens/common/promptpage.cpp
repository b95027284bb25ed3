/*
 * Shows short notices one after another on a banner, and amounts that rise and fade over a place
 * in the world. Addprompt queues a notice; DrawPrompt draws the first in the queue and moves it
 * through opening, showing and closing. Amounts come in through Addgoldprompt and may get their
 * number later from Setgoldnum, while Draw raises them and closes the page once nothing is left of
 * either kind.
 */
#include "Classes/screens/common/promptpage.h"

#include <cmath>

#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/tasks/libaoopenpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene_types.h"
#include "Classes/world/view/view.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/icons.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

namespace {

constexpr unsigned kArea = 1000;  // control
constexpr size_t kMaxLength = 1024;
constexpr size_t kMaxChatText = 2047;

constexpr unsigned kBannerImages = 107;
constexpr float kBannerMargin = 100;
constexpr float kLetterWidth = 1.3f;
constexpr float kLetterHeight = 1.5f;
constexpr float kPieceWidth = 1.5f;  // the room that a piece gets
constexpr unsigned kOutline = 0x7F000000;

constexpr float kOpeningTime = 250;     // ms
constexpr unsigned kShowingTime = 999;  // ms
constexpr int kFade = 10;               // a frame
constexpr int kFaded = 20;

constexpr float kGainScale = 1.3f;
constexpr float kGainRise = 0.01f;  // a frame, in the world
constexpr int kGainFade = 2;        // a frame

// How much of the opening or closing the current frame does.
float step()
{
    // A frame of 50 ms does 0.2 of it. Sizes thus follow time, while the fades below go by frames.
    return static_cast<float>(ga::time::GetTimeElapse()) / kOpeningTime;
}

}  // namespace

void CPromptPage::Build()
{
    Center();
    // Without this control m_area stays null. isBlocked then refuses every notice, so the code
    // that draws one can rely on the area.
    if (const ga::ui::Control* area = GetControl(kArea))
        m_area = &area->GetRect();
}

void AddPrompt(const std::string& line)
{
    CallPage(&CPromptPage::Addprompt, line);
}

// Notices

void CPromptPage::Addprompt(const std::string& text)
{
    // Drops a text equal to the last in the queue; the same text further ahead doesn't matter.
    if (text.empty() || isBlocked() || (!m_notices.empty() && m_notices.back().text == text))
        return;
    // A notice that joins a queue starts at full size but with alpha 0, and fades in. The first of
    // an empty queue starts flat and opaque instead, and unfolds.
    Notice notice = {text, cut(text), *m_area, 0, kLetterHeight};
    if (m_notices.empty()) {
        notice.banner.top = notice.banner.bottom = Centre(*m_area).y;
        notice.alpha = 255;
        notice.scale = 0;
    }
    m_notices.push_back(std::move(notice));
    Open();
    CallPage(&CChatRoomPage::AddNotice, std::string(ga::language::cutText(text, kMaxChatText)));
}

bool CPromptPage::isBlocked() const
{
    return !m_area || GetCurrentSceneID() == scene_id::kFirstLesson || IsPageOpen<CLiBaoOpenPage>() ||
           CallPage(&CLiBaoOpenPage::HasGoods);
}

void CPromptPage::Addpromptclear()
{
    m_notices.clear();
    // The next notice will be the first of an empty queue and start flat; in another phase it
    // would not unfold.
    m_phase = Phase::Opening;
    m_gains.clear();
}

bool CPromptPage::ChangeIsColorText(unsigned short character)
{
    // The range is checked first, because isxdigit isn't defined for values beyond a byte.
    return character < 128 && std::isxdigit(character);
}

// Cuts a text at its colour tags, a # and up to six hex digits. Text before the first tag is
// white. Pieces and colours grow together, so an index fits both.
std::vector<CPromptPage::Piece> CPromptPage::cut(const std::string& text)
{
    const std::u16string all = ga::language::utf8_to_ucs2(text);
    std::u16string_view rest = ga::language::CutText(all, kMaxLength);
    std::vector<std::u16string> pieces(1);
    std::vector<unsigned> colours = {0xFFFFFF};
    while (!rest.empty()) {
        // Shorter than six just at the end of the text, where a shorter tag counts too.
        const std::u16string_view digits = rest.substr(1, 6);
        if (rest[0] != '#' || !std::ranges::all_of(digits, ChangeIsColorText)) {
            pieces.back() += rest[0];
            rest.remove_prefix(1);
            continue;
        }
        pieces.emplace_back();
        colours.push_back(ga::ui::ParseHexDigits(ga::language::ucs2_to_utf8(digits)));
        rest.remove_prefix(1 + digits.size());
    }
    // A tag at the end colours what stands before it.
    if (pieces.back().empty()) {
        pieces.pop_back();
        // Dropping the white moves each colour one piece forward: "a#FF0000b#00FF00" gives a red
        // and b green.
        colours.erase(colours.begin());
    }
    std::vector<Piece> result;
    for (size_t i = 0; i < pieces.size(); ++i)
        result.push_back({ga::language::ucs2_to_utf8(pieces[i]), colours[i]});
    return result;
}

void CPromptPage::DrawPrompt()
{
    if (GetGameState() == E_WAITINGENTERSCENE || IsPageOpen<CLiBaoOpenPage>())
        Addpromptclear();
    if (m_notices.empty())
        return;
    Notice& notice = m_notices.front();
    // Comes before the step, which may take the notice out of the queue and leave the reference
    // dangling.
    draw(notice);
    switch (m_phase) {
        case Phase::Opening:
            return unfold(notice);
        case Phase::Showing:
            return stay(notice);
        case Phase::Closing:
            return fold(notice);
    }
}

void CPromptPage::draw(const Notice& notice) const
{
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!font)
        return;
    const auto widthOf = [font](const Piece& piece) {
        return static_cast<float>(font->GetRichTextWidth(piece.text));
    };
    float width = 0;
    // Must add up the same room that the loop below moves x by: pieces 40 and 30 wide need 60 + 45
    // = 105.
    for (const Piece& piece : notice.pieces)
        width = std::trunc(width + widthOf(piece) * kPieceWidth);
    const RECTF& banner = notice.banner;
    float x = (banner.left + banner.right - width) / 2;
    ga::ui::DrawIcon({x - kBannerMargin, x + width + kBannerMargin, banner.top, banner.bottom}, kBannerImages,
                     0, {});

    const float y = Centre(banner).y - font->GetFontSize() * notice.scale / 2;
    font->BeginRenderText();
    for (const Piece& piece : notice.pieces) {
        // Centres the letters in their room: a piece 40 wide gets 60, its letters take 52, and 4
        // stay free on either side.
        const float margin = widthOf(piece) * (kPieceWidth - kLetterWidth) / 2;
        font->RenderTextShadowEx(x + margin, y, piece.text, WithAlpha(piece.colour, notice.alpha), kOutline,
                                 1, kLetterWidth, notice.scale);
        x += widthOf(piece) * kPieceWidth;
    }
    font->EndRenderText();
}

void CPromptPage::unfold(Notice& notice)
{
    // Both edges move out from the middle, so half the height is enough for each.
    const float grown = m_area->Height() / 2 * step();
    notice.banner.top = std::max(notice.banner.top - grown, m_area->top);
    notice.banner.bottom = std::min(notice.banner.bottom + grown, m_area->bottom);
    notice.scale = std::min(notice.scale + kLetterHeight * step(), kLetterHeight);
    // Comparing floats for equality works because min returns the limit itself once it is reached.
    if (notice.banner.bottom == m_area->bottom && notice.scale == kLetterHeight)
        m_phase = Phase::Showing;
}

void CPromptPage::stay(Notice& notice)
{
    if (notice.shown <= kShowingTime) {
        // Time counts at full alpha only. A notice that fades in from 0 needs 26 frames to get
        // there.
        if (notice.alpha == 255)
            notice.shown += ga::time::GetTimeElapse();
        notice.alpha = std::min(notice.alpha + kFade, 255);
    } else if (m_notices.size() == 1) {
        m_phase = Phase::Closing;
    } else {
        // Others are waiting, so this one fades out from 255 in 24 frames. The phase stays
        // Showing, and the next fades in on the open banner.
        notice.alpha -= kFade;
        if (notice.alpha <= kFaded)
            m_notices.pop_front();
    }
}

void CPromptPage::fold(Notice& notice)
{
    const float shrunk = m_area->Height() / 2 * step();
    notice.banner.top += shrunk;
    notice.banner.bottom -= shrunk;
    notice.scale = std::max(notice.scale - kLetterHeight * step(), 0.0f);
    notice.alpha = std::max(notice.alpha - kFade, kFaded);
    if (notice.banner.bottom > Centre(*m_area).y)
        return;
    m_notices.pop_front();
    // A notice queued during the closing has its full size already, so unfold passes it on to
    // Showing in one frame.
    m_phase = Phase::Opening;
}

// Amounts

void CPromptPage::Addgoldprompt(const kmVec3& position, int amount)
{
    // Doesn't open the page. A negative amount marks a gain that waits for Setgoldnum.
    m_gains.push_back({position, amount});
}

void CPromptPage::Setgoldnum(int amount, unsigned imageSet, unsigned icon)
{
    for (Gain& gain : m_gains) {
        // Every waiting gain gets the same amount and icon, but keeps its own place and alpha.
        if (gain.amount < 0)
            gain = {gain.position, amount, gain.alpha, imageSet, static_cast<int>(icon)};
    }
    Open();
}

void CPromptPage::Draw()
{
    for (Gain& gain : m_gains) {
        // Waiting gains are neither drawn nor faded, and they keep the page open.
        if (gain.amount > 0)
            raise(gain);
    }
    std::erase_if(m_gains, [](const Gain& gain) { return gain.alpha == 0; });
    if (m_gains.empty() && m_notices.empty())
        Close();
}

void CPromptPage::raise(Gain& gain) const
{
    gain.position.y += kGainRise;
    // Projected anew in each frame, so the amount stays over its place when the view moves.
    const POINTF point = GameManager::GetInstance()->m_pView->Coordinate3DTo2D(gain.position);
    DrawText(ga::language::formatText("+%d", gain.amount), point.x, point.y + 26,
             {.colour = WithAlpha(0xFFFF00, gain.alpha),
              .scale = kGainScale,
              .outline = WithAlpha(kBlack, gain.alpha)});
    if (gain.icon >= 0)
        DrawIcon(RectAt(point.x - 40, point.y + 20, 35, 35), gain.imageSet, gain.icon,
                 {.colour = WithAlpha(kWhite, gain.alpha)});
    gain.alpha = std::max(gain.alpha - kGainFade, 0);
}
