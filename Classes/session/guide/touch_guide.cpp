/*
 * Keeps one touch guide in the overlays, which the openers fill and Draw shows each time it is
 * called, until Complete, Cancel or SetGuideState(false) takes it down. Both forms of OpenGuideNow
 * go through SetGuideParameter, which first switches the guide on and thereby resets arrow side
 * and black screen, so a caller that wants other settings has to make them after opening. The
 * picture guide is an overlay of its own, but takes its place from the touch rectangle of the same
 * TouchGuide.
 */
#include "Classes/session/guide/touch_guide.h"

#include "Classes/kit/by_layout.h"
#include "Classes/kit/taps.h"
#include "Classes/lua/lua_callbacks.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

class CGodGirlGuidePage;

namespace {

constexpr float kLettersInLine = 30;

// Gives no lines when font 0 is missing or the text is empty.
std::vector<std::string> linesOf(int textId)
{
    std::vector<std::string> lines;
    const ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (const char* text = ga::language::GetStringByID(textId); font && *text) {
        // If an "a" is 10 units wide and the scale is 1, lines are split at 30 * 10 = 300 units.
        const float width = kLettersInLine * font->GetWidthFromString("a") * kGuideTextScale;
        font->SplitText(text, width, lines, kGuideTextScale);
    }
    return lines;
}

void openAndHold(const RECTF& touch, int textId, bool force, bool frame)
{
    SetGuideParameter(frame, force, textId, touch, touch);
    // Has to follow SetGuideParameter, which clears m_holdsPlayer.
    GetTouchGuide().m_holdsPlayer = force;
}

}  // namespace

TouchGuide& GetTouchGuide()
{
    return GetOverlays().touchGuide;
}

void TouchGuide::Complete()
{
    // The guide goes down first, so that one opened from within OnTouchGuideControl stays up.
    SetGuideState(false);
    OnTouchGuideControl();
}

void TouchGuide::Cancel()
{
    m_bGuideTouchInControl = false;
    // Comes before Complete, whose call would otherwise still find the waiting functions.
    LuaCallbackManage::GetInstance()->clearcallbackfucntion();
    Complete();
}

void TouchGuide::Draw()
{
    if (!m_bGuideState)
        return;
    // The guide is completed here and not merely hidden, so that a script waiting for it goes on.
    if (GetGameState() == E_SELECTROLE || GetGameState() == E_CREATEROLE)
        return Complete();
    if (m_bGuideShowFrame)
        DrawPanel(m_rcGuideTouch, "StaticNormal12");
    if (m_bBlackScreenGuide)
        DrawShadeAround(m_rcGuideTouch, m_unBlackScreenGuideParam);
    // Drawn last, so that the shade does not cover the arrow and its lines.
    DrawGuideArrow(m_rcGuideTouch, m_lines, m_nGuideArrowTo);
}

bool OpenGuideNow(int left, int top, int right, int bottom, int textId, bool force, bool frame)
{
    // RECTF takes both x values before the y values: left 10, top 20, right 110, bottom 60 become
    // {10, 110, 20, 60}.
    openAndHold({static_cast<float>(left), static_cast<float>(right), static_cast<float>(top),
                 static_cast<float>(bottom)},
                textId, force, frame);
    return true;
}

bool OpenGuideNow(std::string_view page, int control, int textId, bool force, bool frame)
{
    // Cleared even if the call then fails. A guide that was up stays up in that case, but no
    // longer asks where the touch began.
    GetTouchGuide().m_bGuideBeginInRect = false;
    ga::ui::Dialog* dialog = FindPage(page);
    if (!dialog || !dialog->IsVisible())
        return false;
    ga::ui::Manager::GetInstance()->ActiveDialog(dialog);
    const ga::ui::Control* guided = dialog->GetControl(static_cast<unsigned>(control));
    if (!guided)
        return false;
    openAndHold(guided->GetRect(), textId, force, frame);
    // Set after openAndHold, which clears it by way of SetGuideParameter. On a button the touch
    // has to begin as well as end.
    GetTouchGuide().m_bGuideBeginInRect = guided->GetType() == ga::ui::CONTROL_BUTTON;
    return true;
}

void SetGuideParameter(bool frame, bool force, int textId, RECTF /*page*/, RECTF touch)
{
    SetGuideState(true);
    TouchGuide& guide = GetTouchGuide();
    guide.m_bGuideForce = force;
    guide.m_holdsPlayer = false;
    guide.m_bGuideBeginInRect = false;
    guide.m_bGuideTouchInControl = true;
    guide.m_rcGuideTouch = touch;
    guide.m_bGuideShowFrame = frame;
    guide.m_lines = linesOf(textId);
}

void SetGuideState(bool on)
{
    // News is noted only when the guide goes from off to on, not when one guide replaces another.
    // The two resets below run in either case.
    if (!std::exchange(GetTouchGuide().m_bGuideState, on) && on)
        NoteNews();
    GetTouchGuide().m_nGuideArrowTo = ArrowSide::Any;
    SetBlackScreenGuide(false, TouchGuide::kHalfDark);
}

void SetGuideArrowTo(int side)
{
    GetTouchGuide().m_nGuideArrowTo = static_cast<ArrowSide>(side);
}

void SetBlackScreenGuide(bool on, unsigned colour)
{
    GetTouchGuide().m_bBlackScreenGuide = on;
    GetTouchGuide().m_unBlackScreenGuideParam = colour;
}

bool IsGuideRunning()
{
    return GetTouchGuide().m_bGuideState || GameManager::GetInstance()->m_bIsDoingWaitTouchGuide ||
           IsPageOpen<CGodGirlGuidePage>();
}

void SetIsDoingWaitTouchGuide(bool isWaiting)
{
    // Without a main player nothing changes, not even the flag in GameManager.
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (!isWaiting) {
        player->BeginCannotMove(0);
        GetTouchGuide().m_holdsPlayer = false;
        GetTouchGuide().m_bIsGuideOver = true;
    }
    GameManager::GetInstance()->m_bIsDoingWaitTouchGuide = isWaiting;
}

void ClearAllSceneGuide()
{
    CloseTouchMoveGuide();
    CloseTouchButtonEffect();
    CloseTakeInBagGoodsArrow();
    CloseArrowInPage();
    GameManager::GetInstance()->m_input.SetCanInput(true);
    // Takes the guide down without Complete, so OnTouchGuideControl isn't called from here.
    SetGuideState(false);
    SetIsDoingWaitTouchGuide(false);
    StopScreenChangeRed();
    ClearHudGuides();
}

void PictureGuide::Draw() const
{
    DrawShade(0xA0000000);
    DrawIcon(GetTouchGuide().m_rcGuideTouch, m_nPictureGuideImageSet, m_nPictureGuideIcon);
}

void OpenPictureGuideNow(int imageSet, int icon)
{
    const PictureGuide picture{static_cast<unsigned>(imageSet), static_cast<unsigned>(icon)};
    GetOverlays().pictureGuide = picture;

    // On whole units.
    const auto half = [](float size) { return static_cast<float>(static_cast<int>(size) / 2); };
    const RECTF size = IconIn({}, picture.m_nPictureGuideImageSet, picture.m_nPictureGuideIcon);
    const RECTF middle = RectAt(half(ScreenRect().Width()), half(ScreenRect().Height()), 0, 0);
    // Halves are cut to whole units: an icon 101 wide reaches 50 to each side of the middle.
    GetTouchGuide().m_rcGuideTouch = Grow(middle, half(size.Width()), half(size.Height()));
}

void ClosePictureGuideNow()
{
    GetOverlays().pictureGuide.reset();
}
