/*
 * Joins the text model to touches, the keyboard and the frame, and leaves measuring and drawing
 * the text to subclasses. A change goes through text_ and then textChanged(), which lays the text
 * out before it scrolls to the caret; a mere caret move only scrolls. Most changes ask canChange()
 * first, but Clear() does not, so screens can empty a read-only box.
 */
#include "ga/ui/edit_control.h"

#include "ga/console/console.h"
#include "ga/graphics/quad.h"
#include "ga/language/encoding.h"
#include "ga/time/time.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

// Limits one call, not the box: repeated inserts can make the text longer than this, and longer
// than what GetEditTextUTF8() returns.
constexpr size_t kMostInserted = 512;
constexpr size_t kMostRead = 1024;
constexpr unsigned kBlinkPhase = 500;  // ms hidden, and as long shown

// The order matters: Render() skips the first nine names for a disabled box, and DrawCaret() takes
// the last one.
constexpr const char* szConstEditBoxImageRectName[] = {FRAME_NAMES("Frame"), FRAME_NAMES("FrameDisable"),
                                                       "CursorFill"};

}  // namespace

EditControl::EditControl(CONTROL_TYPE type) : Control(type)
{
    SetPieceNames(szConstEditBoxImageRectName);
}

RECTF EditControl::GetRoom() const
{
    return GetFrameRoom(GetImages(), GetPieces().first<FRAME_PIECES>(), GetRect());
}

void EditControl::SetRect(const RECTF* rect)
{
    // The new rectangle must be in place first, because scrolling depends on the room inside the
    // frame.
    Control::SetRect(rect);
    LayOutText();
    ShowCaret();
}

// Changing the text

void EditControl::textChanged()
{
    LayOutText();
    ShowCaret();
}

void EditControl::moveCaret(int position)
{
    text_.SetCaret(position);
    ShowCaret();
}

void EditControl::Clear()
{
    if (GetLength() == 0)
        return;
    text_.Clear();
    textChanged();
}

bool EditControl::InsertText(int position, std::string_view text)
{
    if (!canChange() || position < 0 || position > GetLength())
        return false;
    std::u16string characters = language::utf8_to_ucs2(text);
    // Line breaks and tabs go too, as they lie below the space.
    std::erase_if(characters, [](char16_t unit) { return unit < ' '; });
    // This also drops the selection, so an insertion never replaces the selected text. The caret
    // stays moved even when nothing is left to insert.
    moveCaret(position);
    if (characters.empty())
        return false;
    text_.Insert(language::CutText(characters, kMostInserted));
    textChanged();
    return true;
}

bool EditControl::InsertText(std::string_view text)
{
    return InsertText(text_.GetCaret(), text);
}

void EditControl::BackSpace()
{
    if (canChange() && text_.BackSpace())
        textChanged();
}

void EditControl::Delete()
{
    if (canChange() && text_.Delete())
        textChanged();
}

void EditControl::DeleteMark()
{
    if (canChange() && text_.DeleteSelection())
        textChanged();
}

std::string EditControl::GetEditTextUTF8() const
{
    return language::ucs2_to_utf8(language::CutText(text_.Get(), kMostRead));
}

void EditControl::OnInputingResult(std::string_view typed)
{
    if (!IsVisible() || !canChange())
        return;
    // Set before the text is checked, because the old text goes in either case: "abc" sent to a
    // box for digits leaves it empty and changed.
    changed_ = true;
    Clear();
    if (typed == "\n")
        entered_ = true;
    else if (!typed.empty() && Accepts(typed) && InsertText(typed))
        OnTyped();
}

void EditControl::OnDeleteBackward()
{
    const int length = GetLength();
    BackSpace();
    // Comparing lengths leaves the flag alone when there was nothing to delete, and an earlier
    // change that TestChange() has not yet fetched is kept.
    changed_ = changed_ || GetLength() != length;
}

// Touches

void EditControl::startSelecting(POINTF point)
{
    if (!TakesInput() || !PtInRectF(&GetRect(), point))
        return;
    text_.SetCaret(FindPosition(point));
    selecting_ = true;
}

bool EditControl::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Control::TouchBegan(touch);
    startSelecting(touch.current);
    return taken;
}

bool EditControl::TouchMoved(const platform::Touch& touch)
{
    Control::TouchMoved(touch);
    // A finger may come from beside it.
    if (!selecting_ && !readOnly_)
        startSelecting(touch.current);
    if (selecting_) {
        // The caret follows the finger while the anchor stays where the selection began. Scrolling
        // to the caret then brings hidden text into view when the finger passes the edge.
        text_.SelectTo(FindPosition(touch.current));
        ShowCaret();
    }
    return true;
}

bool EditControl::TouchEnded(const platform::Touch& touch)
{
    Control::TouchEnded(touch);
    selecting_ = false;
    return true;
}

bool EditControl::TouchCancelled(const platform::Touch& touch)
{
    console::Output("%s TouchCancelled\n", GetTypeString(GetType()));
    selecting_ = false;
    Manager::GetInstance()->detachWithIME();
    return Control::TouchCancelled(touch);
}

// Drawing

void EditControl::Render()
{
    // Done before the visibility check, so that a hidden box loses its selection as well.
    if (!IsActive()) {
        text_.Deselect();
        selecting_ = false;
    }
    if (!IsVisible())
        return;
    DrawFrame(GetImages(), GetPieces().subspan(IsEnable() ? 0 : FRAME_PIECES).first<FRAME_PIECES>(),
              GetRect(), Manager::GetInstance()->GetCaretColor(), {HasStyle(HWS_TILE)});
    if (TypeFont* font = GetFont())
        DrawText(*font);
    Control::Render();
}

void EditControl::DrawCaret(POINTF place) const
{
    ImageSet* images = GetImages();
    // At 1250 ms the quotient is 2, even, and the caret is hidden; at 1700 ms it is 3 and the
    // caret shows.
    if (!images || !IsActive() || time::GetCurTime() / kBlinkPhase % 2 == 0)
        return;
    RECTF source;
    images->GetRect(GetPieces().back(), &source);
    graphics::BeginUIQuad(images->GetImageTexture());
    graphics::SendUIQuadToCache(place.x, place.y, &source, Manager::GetInstance()->GetCaretColor());
    graphics::EndUIQuad();
}

}  // namespace ga::ui
