/*
 * Runs four small pages that speak to the player: a band that grows open, a notice with a button,
 * and two speakers, the goddess and the lady. Apart from the notice, they report back to the guide
 * when they are touched or go away. The band and the goddess do so from OnHidden, so the report
 * also goes out when another page hides them; the lady does it in Close. She can be drawn in two
 * ways, by her own window or by MyRender, and both share drawLady and what SetShowInfo has stored.
 */
#include "Classes/screens/hud/guide_pages.h"

#include <algorithm>
#include <utility>

#include "Classes/kit/by_layout.h"
#include "Classes/lua/script_events.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/graphics/quad.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/text_ex.h"

using ga::language::GetStringByID;
using ga::time::GetCurTime;

class CSkillOrdinaryPage;

namespace {

namespace band {
enum : unsigned { ICON = 1000, TEXT = 1001, CONTINUE = 1002 };

// It has no row in the task table.
constexpr int kBuiltInTask = 10000;
constexpr int kBuiltInText = 10629;
constexpr int kTouchToGoOn = 30198;

constexpr uint32_t kGrowTime = 200;
constexpr float kWidth = 1380;
// Below this height the band is drawn in another panel style than above it.
constexpr float kLargeFrom = 104;
constexpr Pulse kContinueSize{1, 0.75f, 250};
}  // namespace band

namespace notice {
enum : unsigned { ICON = 1000, GO = 3000 };
}

// The bubbles of the goddess and the lady.
constexpr const char* kBubbleStyle = "StaticNormal2";
constexpr unsigned kBubbleSet = 8;
constexpr int kLineHeight = 40;

namespace goddess {
enum : unsigned { BUBBLE = 1000, PICTURE = 1001, TEXT = 1002, NEXT = 1003 };

constexpr Dress kDress[] = {
    dress::Frame(BUBBLE, kBubbleStyle, kBubbleSet),
    dress::Picture(PICTURE, "interfacetexture/bj_6.png"),
};
}  // namespace goddess

namespace lady {
enum : unsigned {
    BUBBLE = 1000,
    FIRST_PICTURE = 2000,
    FIRST_TEXT = 2001,
    SECOND_PICTURE = 3000,
    SECOND_TEXT = 3001,
    POINTER = 4000,
};
}

void moveToLowerEdge(Page& page)
{
    // Center settles only the horizontal place, which MoveTo then reads and keeps, so the order
    // matters.
    page.Center(true, false);
    page.MoveTo(static_cast<int>(page.GetRect().left), 0);
}

// To what is said next.
void goOn()
{
    LetNextTapCount();
    OnTouchGuideControl();
}

}  // namespace

// The new function

void OpenFunctionGuidePage(int taskId, int textId)
{
    OpenPage<CFunctionGuidePage>(taskId, textId);
}

void CFunctionGuidePage::Build()
{
    Center();
    OnClick(band::CONTINUE, kNoSound, [this] { CloseFunctionGuidePage(); });
}

// The task goes before the text: with a task id above 0 the text id is ignored. Open(0, 55) shows
// text 55 and remembers task 0, so closing it later hands nothing on.
void CFunctionGuidePage::Open(int taskId, int textId)
{
    if (taskId == band::kBuiltInTask)
        OpenFunctionGuidePage(taskId, GetStringByID(band::kBuiltInText));
    else if (taskId > 0)
        OpenFunctionGuidePage(taskId, GetStringByID(TaskRow{taskId}.number("FUNCTIONSTRID")));
    else if (textId > 0)
        OpenFunctionGuidePage(0, GetStringByID(textId));
}

void CFunctionGuidePage::OpenFunctionGuidePage(int taskId, const char* text)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    player->SetPlayerStand();
    GetInterface()->HideAll();
    BeginPopup();
    m_nTaskID = taskId;
    m_dwOpenTime = GetCurTime();
    // The controls stay hidden until Update finds that the band has had its time to grow.
    showControls(false);
    SetText(band::TEXT, text);
    // Without its layout nobody could close it.
    if (!IsVisible())
        SetGameState(GetGameState());
}

void CFunctionGuidePage::CloseFunctionGuidePage()
{
    // The task is taken out before the window is hidden, so a second call finds 0 and can't hand
    // the same task on twice.
    const int task = std::exchange(m_nTaskID, 0);
    // Whoever has hidden it shows something else now.
    if (IsVisible()) {
        ShowWindow(false);
        // Setting the state that already holds brings back the screens that HideAll took away at
        // the opening.
        SetGameState(GetGameState());
    }
    // The built-in task is checked first because it has no row in which SPECIALSHOW could be
    // looked up. Other tasks are handed on only if that cell isn't 0.
    if (GetMainPlayer() && (task == band::kBuiltInTask || (task > 0 && TaskRow{task}.number("SPECIALSHOW"))))
        CallPage(&CSpecialGuidePage::PushBackSpecialGuideIndex, task);
}

void CFunctionGuidePage::OnHidden()
{
    // Reported here and not in CloseFunctionGuidePage, so that it also happens when HideAll or
    // another page takes the band away.
    OnFunctionGuideTouch();
}

void CFunctionGuidePage::showControls(bool show)
{
    for (const unsigned id : {band::ICON, band::TEXT, band::CONTINUE})
        Show(id, show);
}

void CFunctionGuidePage::Update()
{
    showControls(GetCurTime() - m_dwOpenTime >= band::kGrowTime);
}

void CFunctionGuidePage::Draw()
{
    const RECTF screen = ScreenRect();
    // With a page 300 high, the band is 75 high after 50 of the 200 and gets the small style;
    // after 100 it is 150 high and has passed kLargeFrom.
    const float height = GetRect().Height() * Ratio(GetCurTime() - m_dwOpenTime, band::kGrowTime);
    DrawPanel(CentredIn(GetRect(), std::min(band::kWidth, 2 * screen.Width()),
                        std::min(height, 2 * screen.Height())),
              height < band::kLargeFrom ? "StaticNormal13" : "StaticNormal9");
    DrawControl();
    DrawIconOver(Get<ga::ui::Control>(band::ICON), 0, 191);
    RenderTouchContinue();
    // The whole page closes the band, even while it still grows and its button is hidden.
    Touchable(GetRect(), [this] { CloseFunctionGuidePage(); });
}

void CFunctionGuidePage::RenderTouchContinue()
{
    if (const auto& place = Get<ga::ui::Control>(band::CONTINUE); place.IsVisible())
        DrawText(band::kTouchToGoOn, place.GetRect(),
                 {.colour = 0xFF977C64, .scale = band::kContinueSize.Get()});
}

// The notice

void CGameNotifyPage::Build()
{
    Center();
    // Without a main player the touch does nothing, and the notice stays. Otherwise it closes even
    // if its kind leads nowhere.
    OnClick(notice::GO, [this] {
        if (!GetMainPlayer())
            return;
        if (m_nKind == kSkill)
            OpenPage<CSkillOrdinaryPage>();
        else if (m_nKind == kBag)
            OpenPackagePage(1, 0);
        Close();
    });
}

void CGameNotifyPage::Draw()
{
    // In other game states the notice stays open but unseen, and appears again with the main loop.
    if (GetGameState() == E_MAINLOOP)
        Page::Draw();
}

void CGameNotifyPage::DrawOver()
{
    // m_nKind is a plain int open to others, so a value outside the two kinds gets no icon.
    if (m_nKind == kSkill || m_nKind == kBag)
        DrawIcon(RectOf(notice::ICON), 12, m_nKind == kSkill ? 4 : 5);
}

// The goddess

void OpenGodGirlGuideNow(const char* text)
{
    OpenPage<CGodGirlGuidePage>(text);
}

void CGodGirlGuidePage::Build()
{
    Center(true, false);
    Wear(goddess::kDress);
    MakeInert({goddess::PICTURE, goddess::TEXT, goddess::NEXT});
    Get<ga::ui::TextEx>(goddess::TEXT).SetLineHeight(kLineHeight);
    OnClick(goddess::BUBBLE, kNoSound, goOn);
}

void CGodGirlGuidePage::Open(const char* text)
{
    SetText(goddess::TEXT, text);
    moveToLowerEdge(*this);
    // While she already speaks only her words change; the animation and the popup go on as they
    // were.
    if (IsVisible())
        return;
    m_animNext.Restart();
    BeginPopup();
}

void CGodGirlGuidePage::Close()
{
    // Hiding reports the touch through OnHidden. If she is already hidden that wouldn't come, so
    // it is reported directly, and a script that waits for it can go on.
    if (IsVisible())
        return ShowWindow(false);
    OnTouchGuideControl();
}

void CGodGirlGuidePage::OnHidden()
{
    OnTouchGuideControl();
}

void CGodGirlGuidePage::DrawOver()
{
    m_animNext.Draw(RectOf(goddess::NEXT));
    // A touch beside the bubble but still on the page counts like one on the bubble.
    Touchable(GetRect(), goOn);
}

// The lady

bool IsGuideLadyShown()
{
    return CallPage(&CLaddyGuidePage::IsArmed);
}

void CLaddyGuidePage::Build()
{
    moveToLowerEdge(*this);
    MakeInert({lady::FIRST_TEXT, lady::SECOND_TEXT});
    for (const unsigned id : {lady::FIRST_TEXT, lady::SECOND_TEXT})
        Get<ga::ui::TextEx>(id).SetLineHeight(kLineHeight);
}

void CLaddyGuidePage::SetShowInfo(unsigned textId, int side, const char* picture, bool flip,
                                  unsigned dimColour, std::string_view page, int control)
{
    m_bFirstSide = side < 1;
    // Both texts get the words, but only that of the chosen side is shown. With side 1,
    // m_bFirstSide is false, so the first is hidden and the second shown.
    for (const unsigned id : {lady::FIRST_TEXT, lady::SECOND_TEXT}) {
        SetText(id, GetStringByID(static_cast<int>(textId)));
        Show(id, m_bFirstSide == (id == lady::FIRST_TEXT));
    }
    // A loaded picture is what arms the page: from here on MyRender draws her.
    m_texPicture.Load(picture);
    m_bFlipPicture = flip;
    m_dwDimColor = dimColour;
    const ga::ui::Control* meant = page.empty() ? nullptr : FindControl(page, control, PageMatch::FirstPage);
    // The place is copied once, so the bright spot doesn't follow a control that moves later.
    // Without a page name, or if the control isn't found, it is an empty rectangle.
    m_rcHighlight = meant ? meant->GetRect() : RECTF{};
}

void CLaddyGuidePage::drawLady()
{
    // The shade comes first, so that the bubble and the picture lie on top of it.
    DrawShadeAround(m_rcHighlight, m_dwDimColor);
    DrawPanel(RectOf(lady::BUBBLE), kBubbleStyle, kBubbleSet);
    const RECTF& place = RectOf(m_bFirstSide ? lady::FIRST_PICTURE : lady::SECOND_PICTURE);
    ga::graphics::RenderTexture(place.left, place.top, place.Width(), place.Height(), kWhite,
                                m_texPicture.Get(), m_bFlipPicture, false);
}

void CLaddyGuidePage::MyRender()
{
    if (!IsArmed())
        return;
    drawLady();
    // Draw, with its DrawControl, belongs to her own window. Here the text of the chosen side has
    // to be rendered by hand.
    Get<ga::ui::Control>(m_bFirstSide ? lady::FIRST_TEXT : lady::SECOND_TEXT).Render();
    const POINTF pointer = Centre(RectOf(lady::POINTER));
    m_animPoint.Draw(pointer.x - 64, pointer.y - 44);
}

void CLaddyGuidePage::Draw()
{
    drawLady();
    DrawControl();
    Touchable(ScreenRect(), [this] { Close(); });
}

void CLaddyGuidePage::Close()
{
    // Only a visible window reports the touch, and only with a main player. The picture is freed
    // in either case, which disarms the page and ends MyRender.
    if (IsVisible()) {
        ShowWindow(false);
        if (GetMainPlayer())
            OnTouScreen();
    }
    m_texPicture.Free();
}
