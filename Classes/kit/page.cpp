/*
 * Turns touches and drawn frames into at most one action a frame. Render collects the places that
 * can be pressed in m_buttons and learns which pieces were drawn; the touch methods test the
 * finger against what that frame left. HandleInput then takes the action due, steps the pieces and
 * calls Update before the next Render. One finger is followed in m_finger, and m_isFingerBusy
 * shuts out others while it holds something. Hiding the page, losing input and a cancelled touch
 * all end in LetGo.
 */
#include "Classes/kit/page.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/kit/taps.h"
#include "Classes/world/game.h"

using ga::ui::Control;

// Pieces register in the order they are built, which is also the order in which they step and are
// offered the finger. Nothing takes them off the list again, so a piece must live as long as its
// page, as a member does.
PagePiece::PagePiece(Page& page) : m_page(page)
{
    page.m_pieces.push_back(this);
}

bool PagePiece::IsDrag(const platform::Touch& touch) const
{
    return !m_page.IsTap(touch);
}

bool Page::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    Build();
    return loaded;
}

RECTF Page::RectAround(std::initializer_list<unsigned> ids)
{
    RECTF all = {};
    for (const unsigned id : ids)
        all = Around(all, RectOf(id));
    return all;
}

void Page::Show(std::initializer_list<unsigned> ids, bool show)
{
    for (const unsigned id : ids)
        Show(id, show);
}

void Page::setClick(unsigned id, Action action, bool isByPlace)
{
    Control* control = &Get<Control>(id);
    // The old entry goes first, so a control has one action at most. The new one lands at the
    // back, where OnClose marks it as the cross.
    std::erase_if(m_clicks, [&](const Click& old) { return old.control == control; });
    m_clicks.push_back({control, std::move(action), isByPlace});
}

bool Page::IsHeld(unsigned id)
{
    const auto click = std::ranges::find(m_clicks, &Get<Control>(id), &Click::control);
    return click != m_clicks.end() && click->isHeld;
}

void Page::MakeInert(std::initializer_list<unsigned> ids)
{
    for (const unsigned id : ids) {
        Get<Control>(id).SetCanBeActive(false);
        Get<Control>(id).SetActive(false);
    }
}

void Page::play(int sound)
{
    if (sound != kNoSound)  // tables may have a row of that number
        PlayUiSoundEffect(sound);
}

bool Page::canBeThere() const
{
    return !m_needsPlayer || GetMainPlayer();
}

void Page::ShowWindow(bool show)
{
    const bool wasVisible = IsVisible();
    Dialog::ShowWindow(show && canBeThere());
    if (IsVisible()) {
        inputReached();
        if (!wasVisible) {
            NoteShown(*this);
            OnShown();
        }
        return;
    }
    LetGo();
    // Taken only to be dropped: a tap that still waits must not act when the page is shown again.
    takeAction();
    m_buttons.BeginFrame();
    for (PagePiece* piece : m_pieces)
        piece->m_isDrawn = false;
    for (PagePicture* picture : m_pictures)
        picture->free();
    // Last, because OnHidden may show this page again, and the clearing above would then undo
    // that.
    if (wasVisible)
        OnHidden();
}

void Page::MoveWindow(int dx, int dy)
{
    Dialog::MoveWindow(dx, dy);
    for (PagePiece* piece : m_pieces)
        piece->MoveWithPage(static_cast<float>(dx), static_cast<float>(dy));
}

// The frame

void Page::HandleInput()
{
    if (!IsVisible())
        return;
    if (!canBeThere())
        return ShowWindow(false);
    if (!TakesInput())
        LetGo();
    if (const Action action = takeAction())
        ActForTap(action);
    if (!IsVisible())
        return;
    for (PagePiece* piece : m_pieces)
        piece->Step(piece->m_isHeld);
    Update();
}

ga::ui::Dialog::Pressable Page::ButtonAt(POINTF point) const
{
    for (const Click& click : m_clicks) {
        const Control& control = *click.control;  // while it is gray, too: it comes back as the same
        if (!click.isByPlace && control.IsVisible() && PtInRectF(&control.GetRect(), point))
            return {control.GetRect(), click.isCross};
    }
    const RECTF place = m_buttons.At(point);
    return {place == ScreenRect() ? RECTF{} : place};  // what any touch does is no button
}

// A control lies above what the page has drawn.
Action Page::takeAction()
{
    Action due = m_buttons.TakeAction();
    // The loop goes on after a hit, so of two clicked controls the later entry wins. The action is
    // copied out, so it may replace the entries, its own too, while it runs.
    for (const Click& click : m_clicks) {
        if (!click.isByPlace && click.control->TestClick())
            due = click.action;
    }
    return due;
}

void Page::Render()
{
    if (!IsVisible() || !canBeThere())
        return;
    for (PagePiece* piece : m_pieces)
        piece->m_isDrawn = false;
    m_buttons.BeginFrame();
    if (m_onTapBeside) {
        // The whole screen comes first and the page's rectangle covers it, so what Draw adds
        // afterwards lies above both.
        Touchable(ScreenRect(), m_onTapBeside, m_whenBeside);
        Cover(GetRect());
    }
    Draw();
    offerPlaces();
    m_buttons.EndFrame();
    inputReached();  // for the next frame's Update
}

void Page::offerPlaces()
{
    for (Click& click : m_clicks) {
        const Control& control = *click.control;
        click.isHeld = click.isByPlace && control.IsVisible() && control.IsEnable() &&
                       Touchable(control.GetRect(), click.action);
    }
}

void Page::Draw()
{
    using enum Dress::Layer;
    DrawLayer(Behind);
    DrawLayer(Ground);
    DrawGround();
    DrawBackGround();
    DrawLayer(Under);
    DrawUnder();
    DrawControl();
    DrawForeground();
    DrawLayer(Over);
    DrawOver();
}

// The finger

bool Page::IsTap(const platform::Touch& touch) const
{
    // The reach is a square: at 30, a finger that moved 30 across and 30 down still taps, one that
    // moved 31 across doesn't.
    return std::abs(touch.current.x - touch.start.x) <= m_tapReach &&
           std::abs(touch.current.y - touch.start.y) <= m_tapReach;
}

bool Page::TouchBegan(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchBegan(touch);
    if (isFingerBusy(touch))
        return true;
    LetGo();
    const bool taken = Dialog::TouchBegan(touch);
    const Control* control = GetCurActiveCtl();
    const bool isOnControl = control && control->GetStatus() == ga::ui::STATUS_PUSHED;
    if (!TakesInput())
        return taken;
    const bool isOnPlace = m_buttons.Press(touch.current);
    // ButtonAt gives an empty rectangle for the screen-wide place of OnTapBeside, so pressing that
    // alone doesn't make the finger busy.
    m_isFingerBusy = isOnControl || (isOnPlace && !IsEmpty(ButtonAt(touch.current).place));
    follow(touch);
    return taken || isOnPlace || m_isFingerBusy;
}

bool Page::DragBegan(const platform::Touch& touch)
{
    if (!TakesInput() || isFingerBusy(touch))
        return false;
    LetGo();
    // The drawn buttons aren't pressed here: a finger that arrives dragging either takes hold of a
    // piece or is forgotten.
    follow(touch);
    if (!m_isFingerBusy)
        m_finger.reset();
    return m_isFingerBusy;
}

// A finger that rests beside a page, or on one that lies beside the game, keeps no other from pressing.
bool Page::isFingerBusy(const platform::Touch& other) const
{
    if (!m_finger || follows(other))
        return false;
    return m_isFingerBusy || (IsPopUpDlg() && PtInWindowRect(m_finger->start) != ga::ui::POINT_OUTSIDE);
}

void Page::follow(const platform::Touch& touch)
{
    m_finger = touch;
    for (PagePiece* piece : m_pieces) {
        piece->m_isHeld = piece->m_isDrawn && piece->Press(touch);
        m_isFingerBusy |= piece->m_isHeld;
    }
}

bool Page::TouchMoved(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchMoved(touch);
    if (!follows(touch))
        return true;
    // While a piece holds the finger, a row may slide from under it without losing the press; only
    // IsDrag below ends that.
    if (std::ranges::none_of(m_pieces, &PagePiece::m_isHeld) && !m_buttons.IsOnHeld(touch.current))
        m_buttons.Leave(touch.current);
    for (PagePiece* piece : m_pieces) {
        if (!piece->m_isHeld)
            continue;
        if (piece->IsDrag(touch))
            m_buttons.LetGo();
        piece->Drag(touch);
    }
    return Dialog::TouchMoved(touch);
}

bool Page::TouchEnded(const platform::Touch& touch)
{
    if (IsEditMode())
        return Dialog::TouchEnded(touch);
    if (!follows(touch))
        return true;
    m_finger.reset();
    m_isFingerBusy = false;
    bool wasDrag = false;
    for (PagePiece* piece : m_pieces) {
        if (std::exchange(piece->m_isHeld, false)) {
            piece->Lift(touch);
            // Asked after Lift, so a piece must still know then whether it was dragged.
            wasDrag |= piece->IsDrag(touch);
        }
    }
    m_hasDrifted = !IsTap(touch);
    if (wasDrag)
        ForgetTap();
    if (wasDrag || (m_keepsTapReach && m_hasDrifted))
        m_buttons.LetGo();
    else
        m_buttons.Lift(touch.current);
    // Who has dragged a list doesn't click the control that lies over it.
    if (Control* control = GetCurActiveCtl(); control && wasDrag)
        control->TouchCancelled(touch);
    return Dialog::TouchEnded(touch);
}

bool Page::TouchCancelled(const platform::Touch& touch)
{
    LetGo();
    return Dialog::TouchCancelled(touch);
}

void Page::LetGo()
{
    m_buttons.LetGo();
    m_isFingerBusy = false;
    for (PagePiece* piece : m_pieces)
        piece->m_isHeld = false;
    // Emptied before Release, so that is called once for a finger, and not when none is down.
    if (std::exchange(m_finger, std::nullopt))
        Release();
}
