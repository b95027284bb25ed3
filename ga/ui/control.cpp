/*
 * Turns touches into a status and a click. TouchBegan sets STATUS_PUSHED, and TouchEnded makes a
 * click of a push that ends inside the control: it sets clicked_ for TestClick, then runs the
 * click script. Activation also attaches typed text to edit boxes and detaches it for other types.
 */
#include "ga/ui/control.h"

#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"

namespace ga::ui {

void Control::SetID(int id)
{
    id_ = id;
    // The dialog looks controls up in an index sorted by number, which is out of date now.
    if (parent_)
        parent_->byIdValid_ = false;
}

void Control::SetActive(bool active)
{
    Window::SetActive(active);
    if (!active && status_ == STATUS_PUSHED)
        TouchCancelled({});  // it won't hear of its finger's end
    if (!active || g_bCreateDlg || IsEditMode())
        return;
    if (type_ != CONTROL_EDITBOX && type_ != CONTROL_LISTEDITBOX) {
        Manager::GetInstance()->detachWithIME();
        return;
    }
    g_bTouchedInEditBox = true;
    g_bInputNumberOnly = IsNumberOnly();
    Manager::GetInstance()->attachWithIME();
}

bool Control::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Window::TouchBegan(touch);
    // A control that is pushed already keeps its push, so a second touch doesn't run OnPushed
    // again.
    if (status_ == STATUS_PUSHED || status_ == STATUS_DISABLED)
        return taken;
    status_ = STATUS_NORMAL;
    if (IsEnable() && PtInWindowRect(GetTouchPoint()) != POINT_OUTSIDE) {
        status_ = STATUS_PUSHED;
        OnPushed();
    }
    return taken;
}

bool Control::TouchMoved(const platform::Touch& touch)
{
    Window::TouchMoved(touch);
    if (!IsEnable() || !IsVisible())
        return false;
    if (status_ == STATUS_HOVER || status_ == STATUS_NORMAL)
        status_ = PtInWindowRect(GetTouchPoint()) != POINT_OUTSIDE ? STATUS_HOVER : STATUS_NORMAL;
    return true;
}

bool Control::TouchEnded(const platform::Touch& touch)
{
    Window::TouchEnded(touch);
    if (!IsEnable() || !IsVisible())
        return false;
    // Reckoned before the status is reset, because a click needs the push.
    const bool clicked =
        status_ == STATUS_PUSHED && !IsEditMode() && PtInWindowRect(GetTouchPoint()) != POINT_OUTSIDE;
    status_ = STATUS_NORMAL;
    if (clicked) {
        // Set before the script runs, as that may delete this control.
        clicked_ = true;
        ReportToScript(clickHandler_);
    }
    return true;
}

bool Control::TouchCancelled(const platform::Touch& touch)
{
    Window::TouchCancelled(touch);
    if (status_ == STATUS_PUSHED)
        status_ = STATUS_NORMAL;
    return TakesInput();
}

void Control::ReportToScript(int handler)
{
    if (ScriptProtocol* scripts = Manager::GetInstance()->GetLuaScript(); scripts && handler)
        scripts->ExecuteCallBackFun(handler, 0);
}

}  // namespace ga::ui
