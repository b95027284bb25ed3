// Layouts edited in the running game. While edit mode is on, windows show their outlines and numbers, touches
// drag them by the middle or the edges, and keys nudge them; what comes out can be saved.
#include "ga/graphics/graphics.h"
#include "ga/input/input.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

namespace ga::ui {
namespace {

enum Key : uint8_t {
    kEnter = 13,
    kLeft = 37,
    kUp = 38,
    kRight = 39,
    kDown = 40,
    kPad2 = 98,
    kPad4 = 100,
    kPad6 = 102,
    kPad8 = 104,
    kShift = 160,
    kControl = 162,
    kAlt = 164
};

bool isHeld(Key key)
{
    return input::Manager::GetInstance().GetKeyState(key);
}

// What a key adds to a window's position and size. y grows upwards, so the up key has +1.
struct Nudge {
    unsigned key;
    int x, y, width, height;
};
// For one window, and for all controls of a dialog.
constexpr Nudge kNudges[] = {{kLeft, -1, 0, 0, 0}, {kRight, 1, 0, 0, 0}, {kUp, 0, 1, 0, 0},
                             {kDown, 0, -1, 0, 0}, {kPad4, 0, 0, -1, 0}, {kPad6, 0, 0, 1, 0},
                             {kPad8, 0, 0, 0, 1},  {kPad2, 0, 0, 0, -1}};
constexpr Nudge kNudgesForAll[] = {
    {'A', -1, 0, 0, 0}, {'D', 1, 0, 0, 0}, {'W', 0, 1, 0, 0}, {'S', 0, -1, 0, 0}};

// Applies the row with this key; a key without a row does nothing. The two tables have no key in
// common, so one key never means both.
void nudge(Window& window, unsigned key, std::span<const Nudge> nudges)
{
    const auto found = std::ranges::find(nudges, key, &Nudge::key);
    if (found == nudges.end())
        return;
    window.MoveWindow(found->x, found->y);
    window.SizeWindow(found->width, found->height);
}

void drawText(TypeFont* font, float x, float y, const std::string& text, unsigned colour, unsigned outline)
{
    font->BeginRenderText();
    font->RenderText(x, y, text, colour, outline, 1, 1);
    font->EndRenderText();
}

}  // namespace

// Controls

void Control::Render()
{
    Window::Render();
    TypeFont* font = IsEditMode() && IsActive() ? GetFont() : nullptr;
    if (!font)
        return;
    const RECTF& rect = GetRect();
    // Counts from the parent's corner, unlike the rectangle in a layout file: a control at 120 in
    // a dialog at 100 shows 20.
    const RECTF origin = parent_ ? parent_->GetRect() : RECTF();
    drawText(font, rect.left, rect.bottom,
             language::formatText("%s,ID[%d] Rect[%d %d %d %d]", GetTypeString(type_), id_,
                                  int(rect.left - origin.left), int(rect.top - origin.top), int(rect.Width()),
                                  int(rect.Height())),
             0xFFFFFFFF, 0x80808080);
}

void Control::OnKeyDown(unsigned key)
{
    // With the Ctrl key held these keys belong to the dialog, see Dialog::editWithKey; without
    // this test a control would take the same key press for itself.
    if (IsEditMode() && !isHeld(kControl))
        nudge(*this, key, kNudges);
}

// Dialogs

void Dialog::drawEditLabel() const
{
    TypeFont* font = GetFont();
    if (!font)
        return;
    const RECTF& rect = GetRect();
    // Starts one font size below the upper edge, while a control's label starts right at its upper
    // edge. These numbers aren't taken relative to anything.
    drawText(font, rect.left, rect.bottom - font->GetFontSize(),
             language::formatText("[%d,%d,%d,%d] (%s)", int(rect.left), int(rect.top), int(rect.Width()),
                                  int(rect.Height()), layoutPath_),
             GetTextColor(), IsEnable() ? GetShadowColor() : GetGrayShadowColor());
}

void Dialog::editWithKey(unsigned key)
{
    // The Ctrl key makes the arrows and the number pad act on the dialog itself. Without it, the
    // letters shift all its controls by one unit.
    if (isHeld(kControl)) {
        nudge(*this, key, kNudges);
    } else {
        for (const auto& control : controls_)
            nudge(*control, key, kNudgesForAll);
    }

    // In lock mode the control touched last can be aligned with the active one.
    Control* touched = nullptr;
    const Control* active = nullptr;
    // Runs through the whole list, so where controls overlap under the touch the last one counts.
    for (const auto& control : controls_) {
        if (control->PtInWindowRect(GetTouchPoint()) != POINT_OUTSIDE)
            touched = control.get();
        if (control->IsActive())
            active = control.get();
    }
    if (!touched || !active)
        return;
    const RECTF& from = touched->GetRect();
    const RECTF& to = active->GetRect();
    // Each key takes one thing from the active control: X its left edge, Y its lower edge, Enter
    // its size. The rest of the touched control's place is kept.
    if (key == 'X')
        touched->MoveTo(int(to.left), int(from.top));
    if (key == 'Y')
        touched->MoveTo(int(from.left), int(to.top));
    if (key == kEnter) {
        // The corner stays and the size is cut to whole units: left 10 and a width of 50.7 give
        // right 60.
        const RECTF rect = {from.left, from.left + std::trunc(to.Width()), from.top,
                            from.top + std::trunc(to.Height())};
        touched->SetRect(&rect);
    }
}

// The manager

void Manager::EditMode(bool edit)
{
    editMode_ = edit;
    for (const auto& dialog : dialogs_)
        dialog->EditMode(edit);
}

void Manager::editWithKey(unsigned key)
{
    // L works by itself; the keys further down need Shift, Ctrl and Alt held together.
    if (key == 'L')
        lockMode_ = !lockMode_;
    if (!isHeld(kShift) || !isHeld(kControl) || !isHeld(kAlt))
        return;
    if (key == 'O') {
        // Lock mode is off whenever this key starts or ends edit mode.
        lockMode_ = false;
        EditMode(!editMode_);
    }
    // P saves each active dialog for the current resolution, A once for each design resolution.
    for (const auto& dialog : dialogs_) {
        if (!dialog->IsActive())
            continue;
        if (key == 'P')
            dialog->UpdateTemplate();
        if (key == 'A') {
            for (const auto& [width, height] : graphics::GetAllDesignResolutionSet())
                dialog->UpdateTemplate(width, height);
        }
    }
}

void Manager::drawLockMode() const
{
    constexpr const char* kText = "Lock Mode";
    constexpr float kScale = 1.5;
    constexpr unsigned kPeriod = 2000;  // ms; shown for half of it
    TypeFont* font = GetTypeFont(0);
    // At 2500 ms the remainder is 500 and the text shows; at 3500 ms it is 1500 and the text is
    // hidden.
    if (!font || time::GetCurTime() % kPeriod >= kPeriod / 2)
        return;
    // The font measures at scale 1, so the scale is applied by hand, here and to the height below.
    const int width = static_cast<int>(font->GetWidthFromString(kText) * kScale);
    font->BeginRenderText();
    font->RenderText((graphics::GetDesignWidth() - width) / 2,
                     std::trunc(graphics::GetDesignHeight() - font->GetFontSize() * kScale), kText,
                     0xBF00FF00, kScale);
    font->EndRenderText();
}

}  // namespace ga::ui
