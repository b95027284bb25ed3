/*
 * Owns the controls of a screen, chooses which one a touch makes active, passes touches, keys and
 * text on to the active one and draws them all. The order of controls_ counts: later ones lie on
 * top, and bringToTop moves a control to the end. GetControl searches byId_, a sorted index that
 * it rebuilds when byIdValid_ is false, so whatever changes the list or a number has to clear that
 * flag. A finger is followed from TouchBegan until its end, a cancel or Release. Showing and
 * hiding also decide which dialog the manager holds as the active one.
 */
#include "ga/ui/dialog.h"

#include "ga/console/console.h"
#include "ga/math/saturate.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/label.h"
#include "ga/ui/layout.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/gl/view.h"

using ga::math::saturate;

namespace ga::ui {
namespace {

// The frame's images, then those of the caption strip above it.
constexpr const char* szConstDialogImageRectName[] = {FRAME_NAMES("Frame"), FRAME_NAMES("Caption")};

// Few styles have them: ask only for a dialog with a caption.
FramePieces captionPieces(ImageSet& images, const std::string& style)
{
    // The caption's names are the second half of the array; the constructor gives the first half
    // to the window as the frame's own.
    const auto names = std::span(szConstDialogImageRectName).last<FRAME_PIECES>();
    return images.QueryIndexes(style, names).first<FRAME_PIECES>();
}

// These lie behind all other controls.
bool isBackdrop(const Control& control)
{
    return control.GetType() == CONTROL_GROUPBOX || control.GetType() == CONTROL_IMAGE;
}

// Where something of a length begins in a room, from the room's start. Scripts can give it any length and
// place.
int aligned(unsigned kind, int offset, float room, float length, float current)
{
    // Two saturated ints can differ by more than an int holds, hence 64 bits. In a room of 800, a
    // length of 200 leaves a rest of 600: with an offset of 10, kind 0 gives 10, kind 1 gives 610
    // and kind 2 gives 310. A length greater than the room makes the rest negative, and the place
    // may then lie before the room's start.
    const int64_t rest = int64_t{saturate<int>(room)} - saturate<int>(length);
    switch (kind) {
        case 0:
            return offset;
        case 1:
            return saturate<int>(offset + rest);
        case 2:
            return saturate<int>(offset + rest / 2);
        default:
            return saturate<int>(current);
    }
}

}  // namespace

Dialog::Dialog()
{
    SetPieceNames(std::span(szConstDialogImageRectName).first<FRAME_PIECES>());
}

// Defined here because the header only declares Label, and deleting caption_ needs the whole type.
Dialog::~Dialog() = default;

void Dialog::Destroy()
{
    for (const auto& control : controls_)
        control->Destroy();
    controls_.clear();
    byIdValid_ = false;
}

void Dialog::SetTemplateName(std::string_view name)
{
    layoutPath_ = LayoutPath(name);
}

void Dialog::Open()
{
    // Without an argument a dialog opens as a popup; Open(false) shows it without making it one.
    BeginPopup();
}

void Dialog::Open(bool popup)
{
    if (popup) {
        BeginPopup();
        return;
    }
    Manager::GetInstance()->ActiveDialog(this);
    ShowWindow(true);
}

void Dialog::Close()
{
    EndPopup();
}

void Dialog::BeginPopup()
{
    Manager::GetInstance()->ActiveDialog(this);
    popup_ = true;
    ShowWindow(true);
}

void Dialog::EndPopup()
{
    ShowWindow(false);
}

void Dialog::ShowWindow(bool show)
{
    // A dialog whose layout didn't load is hidden even when asked to show. The code below then
    // runs as for any hiding, which takes back the popup_ that BeginPopup has just set.
    Window::ShowWindow(show && !broken_);
    if (IsVisible())
        return;
    Release();
    // Scripts end the front popup, and typed text goes to the active one: both are now the one below.
    Manager& manager = *Manager::GetInstance();
    // popup_ is cleared before the manager is asked for the front popup, and hiding the dialog a
    // second time activates nothing.
    if (std::exchange(popup_, false))
        manager.ActiveDialog(manager.GetPopUpDialog());
}

void Dialog::Release()
{
    // From here on no finger is followed, so TouchMoved and TouchEnded turn away what the old one
    // still sends.
    Follow({});
    Window::TouchCancelled({});
    // Called directly, because visitActiveControls passes over a hidden control, and that may be
    // the one still pushed.
    if (Control* control = GetCurActiveCtl(); control && control->GetStatus() == STATUS_PUSHED)
        control->TouchCancelled({});
}

void Dialog::append(std::unique_ptr<Control> control)
{
    // Through this pointer Control::SetID can mark the index as out of date when the number
    // changes later.
    control->parent_ = this;
    controls_.push_back(std::move(control));
    byIdValid_ = false;
}

void Dialog::activate(Control& control)
{
    // This switches off the given control too if it was active. Control::SetActive cancels a push
    // then, so a new touch on it starts from a clean status.
    for (const auto& other : controls_) {
        if (other->IsActive())
            other->SetActive(false);
    }
    control.SetActive(true);
}

void Dialog::bringToTop(Control& control)
{
    const auto place = std::find_if(controls_.begin(), controls_.end(),
                                    [&](const auto& candidate) { return candidate.get() == &control; });
    // Bringing B to the top of A, B, C, D gives A, C, D, B: the others keep their order. Only the
    // owning pointers move, so addresses of controls stay good. The control must be in the list,
    // or place + 1 would go past its end.
    std::rotate(place, place + 1, controls_.end());
    byIdValid_ = false;
    activate(control);
}

Control& Dialog::AddControl(std::unique_ptr<Control> control)
{
    append(std::move(control));
    // Doesn't ask CanBeActive, unlike ActiveControl.
    activate(*controls_.back());
    return *controls_.back();
}

Control* Dialog::GetControl(unsigned id) const
{
    if (!byIdValid_) {
        // Each entry pairs a number with a place in controls_. Numbers 7, 3, 7 become (3,1),
        // (7,0), (7,2) after sorting, and the search for (7,0) finds place 0, the first control
        // with that number. A number that is missing leads to a greater one or to the end, and so
        // to null.
        byId_.clear();
        for (const auto& control : controls_)
            byId_.emplace_back(control->GetID(), byId_.size());
        std::sort(byId_.begin(), byId_.end());
        byIdValid_ = true;
    }
    const auto found = std::lower_bound(byId_.begin(), byId_.end(), std::pair(id, size_t{0}));
    return found != byId_.end() && found->first == id ? controls_[found->second].get() : nullptr;
}

Control* Dialog::findStandIn(unsigned id, bool (*isType)(const Control*)) const
{
    for (const auto& control : standIns_) {
        if (static_cast<unsigned>(control->GetID()) == id && isType(control.get()))
            return control.get();
    }
    return nullptr;
}

Control& Dialog::addStandIn(unsigned id, std::unique_ptr<Control> control)
{
    // A layout that didn't load has its line in the log already.
    if (loaded_ && !findStandIn(id, [](const Control*) { return true; }))
        console::OutputEx(12,
                          GetControl(id) ? "%s lacks the right kind of control %u" : "%s lacks control %u",
                          layoutPath_.c_str(), id);
    control->SetID(static_cast<int>(id));
    return *standIns_.emplace_back(std::move(control));
}

Control* Dialog::GetCurActiveCtl() const
{
    for (const auto& control : controls_) {
        if (control->IsActive())
            return control.get();
    }
    return nullptr;
}

void Dialog::ActiveControl(unsigned id)
{
    for (const auto& control : controls_) {
        if (static_cast<unsigned>(control->GetID()) != id || !(control->CanBeActive() || IsEditMode()))
            continue;
        // The return has to follow at once: this call reorders the list that the loop runs over.
        bringToTop(*control);
        return;
    }
}

void Dialog::DeleteCtl(Control* control)
{
    // Compares addresses only, so null or a control of another dialog deletes nothing.
    deleteControls([control](const Control& candidate) { return &candidate == control; });
}

void Dialog::DeleteCtl(int id)
{
    // Deletes all controls with this number, not just the first.
    deleteControls([id](const Control& candidate) { return candidate.GetID() == id; });
}

template <class Condition>
void Dialog::deleteControls(Condition condition)
{
    std::erase_if(controls_, [&](const auto& control) {
        if (!condition(*control))
            return false;
        control->Destroy();
        return true;
    });
    byIdValid_ = false;
}

unsigned Dialog::GetFreeControlID() const
{
    // Gaps aren't filled: numbers 3 and 12 give 13. A dialog without controls gives 1.
    unsigned highest = 0;
    for (const auto& control : controls_)
        highest = std::max(highest, static_cast<unsigned>(control->GetID()));
    return highest + 1;
}

void Dialog::ShowAllCtl()
{
    for (const auto& control : controls_)
        control->ShowWindow(true);
}

void Dialog::Center(bool horizontal, bool vertical)
{
    // Kind 3 is none that aligned knows, so that direction keeps its current place.
    constexpr unsigned kKeep = 3, kMiddle = 2;
    Align(horizontal ? kMiddle : kKeep, 0, vertical ? kMiddle : kKeep, 0);
}

void Dialog::Align(unsigned horizontal, int dx, unsigned vertical, int dy)
{
    const platform::Size screen = platform::gl::view().designSize();
    const RECTF& rect = GetRect();
    MoveTo(aligned(horizontal, dx, screen.width, rect.Width(), rect.left),
           aligned(vertical, dy, screen.height, rect.Height(), rect.top));
}

void Dialog::MoveWindow(int dx, int dy)
{
    // Controls have their places on the screen, not relative to the dialog, so they must move by
    // the same distance.
    Window::MoveWindow(dx, dy);
    for (const auto& control : controls_)
        control->MoveWindow(dx, dy);
}

void Dialog::MoveTo(int x, int y)
{
    // Goes through MoveWindow to take the controls along: from a left edge of 100, moving to 250
    // shifts everything by 150.
    MoveWindow(saturate<int>(x - GetRect().left), saturate<int>(y - GetRect().top));
}

void Dialog::SetBgImageColor(uint32_t color)
{
    Window::SetBgImageColor(color);
    for (const auto& control : controls_)
        control->SetBgImageColor(color);
}

void Dialog::SetTextColor(uint32_t text, uint32_t gray, uint32_t shadow)
{
    Window::SetTextColor(text, gray, shadow);
    for (const auto& control : controls_)
        control->SetTextColor(text, gray, shadow);
}

void Dialog::EditMode(bool edit)
{
    Window::EditMode(edit);
    for (const auto& control : controls_)
        control->EditMode(edit);
}

void Dialog::Render()
{
    Window::Render();
    DrawBackGround();
    DrawControl();
    DrawForeground();
}

void Dialog::DrawBackGround()
{
    if (HasImageGroup())
        drawFrame();
    if (IsEditMode())
        drawEditLabel();
    for (const auto& control : controls_) {
        if (isBackdrop(*control))
            control->Render();
    }
}

void Dialog::drawFrame()
{
    ImageSet* images = GetImages();
    if (!images)
        return;
    const bool tile = HasStyle(HWS_TILE);
    RECTF frame = GetRect();
    if (HasStyle(HWS_CAPTION)) {
        RECTF strip = frame;
        // The greater y, bottom, is the edge where the caption lies. A fill 20 high and a corner 8
        // high make a strip of 36, and the frame then ends where the strip starts, so the two
        // don't overlap.
        strip.top = strip.bottom -
                    std::trunc(captionPiece(FRAME_FILL).Height() + 2 * captionPiece(FRAME_TOPLEFT).Height());
        DrawFrame(images, captionPieces(*images, GetImageRectString()), strip, GetBgImageColor(), {tile});
        frame.bottom = strip.top;
    }
    DrawFrame(images, GetPieces().first<FRAME_PIECES>(), frame, GetBgImageColor(),
              {tile, HasStyle(HWS_FRAMEFILL_OPAQUE) ? FrameFill::Opaque : FrameFill::Blended});
}

void Dialog::DrawControl()
{
    Control* active = nullptr;
    for (const auto& control : controls_) {
        // The active control is held back and drawn over the others, wherever it stands in the
        // list. A group box is not, as it belongs behind them and DrawBackGround has drawn it.
        if (control->IsActive() && control->GetType() != CONTROL_GROUPBOX)
            active = control.get();
        else if (!control->IsActive() && control->IsVisible() && !isBackdrop(*control))
            control->Render();
    }
    if (active && active->IsVisible())
        active->Render();
}

void Dialog::DrawForeground()
{
    Window::Render();
    TypeFont* const font = GetFont();
    if (!HasStyle(HWS_CAPTION) || !HasImageGroup() || !*GetWindowText() || !font)
        return;
    const float border = captionPiece(FRAME_LEFT).Width();
    const float height = 2 * captionPiece(FRAME_TOPLEFT).Height() + captionPiece(FRAME_LEFT).Height();
    const RECTF& rect = GetRect();
    TextLook look = GetTextLook(*this);
    look.outline = IsEnable() ? GetShadowColor() : GetGrayShadowColor();
    // Layouts were arranged for a place that is reckoned with the text's width before it is scaled.
    look.horAlign = ALIGN_HORI_LEFT;
    const int room = static_cast<int>(rect.Width() - 2 * border);
    const int width = static_cast<int>(font->GetWidthFromString(GetWindowText()));
    // In a dialog 400 wide with borders of 10 the room is 380. A text 80 wide that is centred,
    // kind 2, starts 10 + 150 = 160 from the left edge.
    const float left = rect.left + border + static_cast<float>(aligned(GetHorAlign(), 0, room, width, 0));
    if (!caption_)
        caption_ = std::make_unique<Label>();
    caption_->Draw(font, GetWindowText(), look, {left, rect.right, rect.bottom - height, rect.bottom});
}

RECTF Dialog::captionPiece(int piece) const
{
    RECTF rect;
    if (ImageSet* images = GetImages())
        images->GetRect(captionPieces(*images, GetImageRectString())[piece], &rect);
    return rect;
}

// Touches, keys and typed text

PointHit Dialog::PtInWindowRect(POINTF point) const
{
    const PointHit hit = Window::PtInWindowRect(point);
    if (hit != POINT_OUTSIDE || !IsVisible())
        return hit;
    // A control may reach beyond the dialog's rectangle, and a touch there still counts as one on
    // the dialog. The test takes any value but 0 for a hit, so POINT_OUTSIDE has to be 0.
    for (const auto& control : controls_) {
        if (const PointHit controlHit = control->PtInWindowRect(point))
            return controlHit;
    }
    return POINT_OUTSIDE;
}

Control* Dialog::controlToActivate(POINTF point) const
{
    const bool locked = Manager::GetInstance()->IsLockMode();
    Control* topmost = nullptr;
    for (const auto& control : controls_) {
        if (control->PtInWindowRect(point) == POINT_OUTSIDE)
            continue;
        // In edit mode the first hit in the list is chosen, even a control that can't be active
        // otherwise; lock mode leaves the choice as it is.
        if (IsEditMode())
            return locked ? nullptr : control.get();
        // No early return: later controls lie on top, so the last hit wins.
        if (control->CanBeActive())
            topmost = control.get();
    }
    return topmost;
}

template <class Visit>
void Dialog::visitActiveControls(Visit visit)
{
    // By index, because a visited control may have a script change the list.
    for (size_t i = controls_.size(); i-- > 0;) {
        // The size is checked anew each time. If the visit at index 4 of five controls deletes
        // three, indexes 3 and 2 are skipped and the loop goes on at 1.
        if (i < controls_.size() && controls_[i]->IsActive() && controls_[i]->IsVisible())
            visit(*controls_[i]);
    }
}

void Dialog::updateHover(POINTF point)
{
    // Asks all controls, not just the active one, so that those the finger has left lose their
    // hover.
    for (const auto& control : controls_)
        control->SetHover(control->PtInWindowRect(point) != POINT_OUTSIDE);
}

bool Dialog::startsDrag(POINTF point) const
{
    if (IsEditMode())
        return true;
    // Without a caption the whole dialog serves as the handle; with one, only the strip below
    // does.
    if (!HasStyle(HWS_CAPTION) || !HasStyle(HWS_DRAG))
        return HasStyle(HWS_DRAG);
    // The strip lies at the lower edge, where the players know it.
    RECTF handle = GetRect();
    handle.bottom = handle.top + captionPiece(FRAME_FILL).Height() + captionPiece(FRAME_TOPLEFT).Height();
    return PtInRectF(&handle, point);
}

bool Dialog::TouchBegan(const platform::Touch& touch)
{
    Control* const touched = controlToActivate(touch.current);
    // A finger that is set down beside a pressed control takes it from nobody.
    if (const Control* pressed = GetCurActiveCtl();
        !touched && FollowsAnother(touch) && pressed && pressed->GetStatus() == STATUS_PUSHED)
        return true;
    const bool taken = Window::TouchBegan(touch);
    if (!TakesInput())
        return false;
    Follow(touch.id);
    // Has to come before the visit, which reaches active controls only: otherwise the touch would
    // go to the control that was active before.
    if (touched)
        bringToTop(*touched);

    bool takenByControl = false;
    visitActiveControls([&](Control& control) { takenByControl |= control.TouchBegan(touch); });
    // A control that takes the touch rules out a drag. Otherwise the window's own test is asked,
    // not the dialog's, so that a control that sticks out doesn't count as ground to drag by.
    if (takenByControl)
        SetDragging(false);
    else if (HasImageGroup() && Window::PtInWindowRect(touch.current) == POINT_INSIDE)
        SetDragging(startsDrag(touch.current));
    inputReached();
    return taken || takenByControl;
}

bool Dialog::TouchMoved(const platform::Touch& touch)
{
    if (!Follows(touch))
        return false;
    // Checked on each move, so SetIsCanMove(false) also stops a drag that is under way. Edit mode
    // ignores it.
    if (!canMove_ && !IsEditMode())
        SetDragging(false);
    Window::TouchMoved(touch);
    if (!TakesInput())
        return false;
    updateHover(touch.current);
    visitActiveControls([&](Control& control) { control.TouchMoved(touch); });
    inputReached();
    return true;
}

bool Dialog::TouchEnded(const platform::Touch& touch)
{
    if (!Follows(touch))
        return false;
    // Kept from before the visit, because a click's script may hide the dialog, and the touch was
    // taken all the same.
    const bool taken = TakesInput();
    if (taken) {
        Window::TouchEnded(touch);
        updateHover(touch.current);
        visitActiveControls([&](Control& control) { control.TouchEnded(touch); });
        inputReached();
    }
    Release();  // what was hidden or disabled under the finger hasn't heard of its end
    return taken;
}

bool Dialog::TouchCancelled(const platform::Touch& touch)
{
    Window::TouchCancelled(touch);
    const bool taken = TakesInput();
    // The finger is let go even if the dialog takes no input now.
    Follow({});
    if (!taken)
        return false;
    visitActiveControls([&](Control& control) { control.TouchCancelled(touch); });
    inputReached();
    return true;
}

void Dialog::OnKeyDown(unsigned key)
{
    if (!TakesInput())
        return;
    // Input was checked before this, so the active controls still hear of the key that closes the
    // dialog.
    if (closesOnKey_)
        Close();
    visitActiveControls([key](Control& control) { control.OnKeyDown(key); });
    if (IsEditMode())
        editWithKey(key);
}

void Dialog::OnKeyUp(unsigned key)
{
    if (TakesInput())
        visitActiveControls([key](Control& control) { control.OnKeyUp(key); });
}

void Dialog::OnMouseWheel(int delta)
{
    if (TakesInput())
        visitActiveControls([delta](Control& control) { control.OnMouseWheel(delta); });
}

void Dialog::OnInputingResult(std::string_view text)
{
    visitActiveControls([text](Control& control) { control.OnInputingResult(text); });
    inputReached();
}

void Dialog::OnDeleteBackward()
{
    visitActiveControls([](Control& control) { control.OnDeleteBackward(); });
}

std::string Dialog::GetContentText() const
{
    for (const auto& control : controls_) {
        // activate leaves one active control, so the first one found is the one that typed text
        // goes to.
        if (control->IsActive() && control->IsVisible())
            return control->GetContentText();
    }
    return {};
}

}  // namespace ga::ui
