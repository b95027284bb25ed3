/*
 * Owns the dialogs in a list from front to rear, routes touches, keys and typed text to them, and
 * draws them from the rear forward. A finger is bound to a dialog when it goes down, and its moves
 * and its end go there wherever it wanders. A removed dialog leaves the list at once but is
 * deleted only when the next Render starts, so that pointers in lists being walked stay valid.
 * Fonts and image sets are lent out by number, and textures unused for a while are freed between
 * frames.
 */
#include "ga/ui/manager.h"

#include <tinyxml2.h>

#include <span>

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad_merge.h"
#include "ga/language/language.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"
#include "ga/ui/cover.h"
#include "ga/ui/dialog.h"
#include "ga/ui/image_set.h"
#include "ga/ui/type_font.h"
#include "ga/ui/xml_attr.h"
#include "platform/gl/state.h"

namespace ga::ui {
namespace {

constexpr unsigned kTextureLifetime = 60000;  // ms without use
constexpr unsigned kPurgePeriod = 1000;       // ms

std::u16string g_clipboard;

// The front one that covered the screen in the last frame.
const Dialog* g_cover = nullptr;
bool g_coversNow = false;  // the one that is being drawn
bool g_leavesOutCovered = false;

// Ends the unseen state only if LeaveOutCovered began it, so one that somebody else set stays.
// Further calls do nothing.
void endCovered()
{
    if (std::exchange(g_leavesOutCovered, false))
        platform::gl::setUnseen(false);
}

// Calls `visit` for each element of a list in the configuration.
template <class Visit>
void visitList(const tinyxml2::XMLElement* parent, const char* list, const char* name, Visit visit)
{
    // A missing or empty list visits nothing.
    const auto* element = parent->FirstChildElement(list);
    element = element ? element->FirstChildElement(name) : nullptr;
    for (; element; element = element->NextSiblingElement())
        visit(UintAttr(element, "ID"), Attr(element, "file"));
}

}  // namespace

Manager* Manager::GetInstance()
{
    // An app may end its process in the middle of the game: then the pages stay, for what they lean on is
    // gone.
    static Manager* const manager = new Manager;
    return manager;
}

Manager::Manager()
{
    input::Manager::GetInstance().SetSink(this);
}

Manager::~Manager()
{
    Destroy();
}

bool Manager::Create(const char* configFile)
{
    sequences_.clear();
    tinyxml2::XMLDocument config;
    const bool read = resource::OpenXMLDocument(configFile, &config) && config.RootElement();
    const tinyxml2::XMLElement* ui = read ? config.RootElement()->FirstChildElement("UI") : nullptr;
    // Null stands for a file that can't be read, one without a root and one without the UI element
    // alike.
    if (!ui) {
        console::OutputEx(12, "Create [%s] Failed!\n", configFile);
        return false;
    }

    visitList(ui, "FontSet", "Font", [this](unsigned id, const char* file) {
        auto font = std::make_unique<TypeFont>();
        // The slot changes only after the font has loaded, so a failure leaves what was there
        // before. Numbers from kFonts on are skipped before anything is read.
        if (id < kFonts && font->CreateFont(language::GetLanguageFile("font", file).c_str()))
            fonts_[id] = std::move(font);
    });
    if (const auto* sequences = ui->FirstChildElement("seqAnim"))
        loadSequences(Attr(sequences, "file"));
    visitList(ui, "ImageSetAll", "ImageSet", [this](unsigned id, const char* file) {
        if (id >= kImageSets)
            return;
        auto images = std::make_unique<ImageSet>();
        const std::string path = language::GetLanguageFile("imageset", file);
        if (images->Create(path.c_str()))
            imageSets_[id] = std::move(images);
        else
            console::OutputEx(12, "Create [%s] Failed!\n", path.c_str());
    });
    return true;
}

void Manager::Destroy()
{
    // Taken from the rear, so the front dialog goes last and no other is made active on the way.
    // The dialogs go before the image sets and fonts that are lent to them.
    while (!dialogs_.empty())
        RemoveDialog(dialogs_.back().get());
    deleteRemoved();
    for (auto& images : imageSets_)
        images.reset();
    for (auto& font : fonts_)
        font.reset();
    sequences_.clear();
}

void Manager::deleteRemoved()
{
    // Each gets its Destroy call while all the removed ones still exist; only then is their memory
    // freed.
    for (const auto& dialog : removed_)
        dialog->Destroy();
    removed_.clear();
}

// Dialogs

Dialog* Manager::AddDialog(std::unique_ptr<Dialog> dialog)
{
    Dialog* added = dialog.get();
    dialogs_.push_back(std::move(dialog));
    bringToFront(*added);
    return added;
}

void Manager::RemoveDialog(Dialog* dialog)
{
    // Compares pointers only, so null or a dialog that was removed already is ignored without
    // being touched.
    const auto place = find(dialog);
    if (place == dialogs_.end())
        return;
    // Must be asked before the erase, which makes the iterator useless.
    const bool wasFront = place == dialogs_.begin();
    removed_.push_back(std::move(*place));
    dialogs_.erase(place);
    dialog->ModifyStyle(0, HWS_VISIBLE);
    dialog->inputPending_ = false;
    // The dialog will soon be deleted, so each place here that remembers it has to let go: these
    // three, the fingers and the cover. A finger still down then belongs to nobody, and its moves
    // only change the hover.
    for (Dialog** reference : {&touchTarget_, &hoverDialog_, &hitTestDialog_}) {
        if (*reference == dialog)
            *reference = nullptr;
    }
    std::erase_if(fingers_, [dialog](const auto& finger) { return finger.second == dialog; });
    if (g_cover == dialog)
        g_cover = nullptr;
    if (wasFront && !dialogs_.empty())
        dialogs_.front()->SetActive(true);
}

Manager::Dialogs::iterator Manager::find(const Dialog* dialog)
{
    return std::find_if(dialogs_.begin(), dialogs_.end(),
                        [dialog](const auto& candidate) { return candidate.get() == dialog; });
}

void Manager::moveTo(Dialogs::iterator target, Dialog& dialog)
{
    const auto place = find(&dialog);
    // Both rotations keep the order of the other dialogs. With A B C D, moving D before A gives D
    // A B C; moving A before C gives B A C D, as the target itself stays where it is.
    if (target <= place)
        std::rotate(target, place, place + 1);
    else
        std::rotate(place, place + 1, target);
    // Runs over the moved dialog, too: if it was active, it is switched off and then on again.
    for (const auto& other : dialogs_) {
        if (other->IsActive())
            other->SetActive(false);
    }
    dialog.SetActive(true);
}

void Manager::bringToFront(Dialog& dialog)
{
    // Leaves out the dialog itself, so the target is the first other one that isn't topmost. With
    // T topmost before A and B, bringing B forward gives T B A, and bringing A forward changes
    // nothing. If all others are topmost, the target is the end of the list.
    const auto isBehind = [&](const auto& other) {
        return other.get() != &dialog && !other->HasStyle(HWS_TOPMOST);
    };
    const bool topmost = dialog.HasStyle(HWS_TOPMOST);
    moveTo(topmost ? dialogs_.begin() : std::find_if(dialogs_.begin(), dialogs_.end(), isBehind), dialog);
}

void Manager::ActiveDialog(Dialog* dialog)
{
    // The search comes first, so canBeActive sees only a dialog that is in the list.
    if (find(dialog) == dialogs_.end() || !canBeActive(*dialog))
        return;
    // Others that hold a finger must release before this one takes the front. Unlike bringToFront,
    // the move below also passes topmost dialogs.
    for (const auto& [finger, other] : fingers_) {
        if (other && other != dialog)
            other->Release();
    }
    moveTo(dialogs_.begin(), *dialog);
}

void Manager::HideAll()
{
    for (Dialog* dialog : GetDialogList())
        dialog->ShowWindow(false);
}

std::vector<Dialog*> Manager::GetDialogList() const
{
    std::vector<Dialog*> list;
    list.reserve(dialogs_.size());
    for (const auto& dialog : dialogs_)
        list.push_back(dialog.get());
    return list;
}

Dialog* Manager::GetPopUpDialog()
{
    for (const auto& dialog : dialogs_) {
        if (!dialog->IsVisible())
            continue;
        // The first visible dialog decides: a popup behind an ordinary one doesn't count. Hidden
        // ones are passed over.
        if (!dialog->IsPopUpDlg())
            return nullptr;
        // Asking has an effect: the popup becomes active, and the others aren't switched off here
        // as moveTo does.
        dialog->SetActive(true);
        return dialog.get();
    }
    return nullptr;
}

void Manager::BeginPopup(Dialog* dialog)
{
    if (dialog)
        dialog->BeginPopup();
}

void Manager::EndPopup()
{
    if (!dialogs_.empty())
        dialogs_.front()->EndPopup();
}

bool Manager::HitTest(POINTF point)
{
    const auto isHit = [point](const auto& dialog) { return dialog->PtInWindowRect(point) != POINT_OUTSIDE; };
    // Searches from the rear, so where dialogs overlap it remembers the rearmost, while firstHit
    // takes the front one.
    const auto rearmost = std::find_if(dialogs_.rbegin(), dialogs_.rend(), isHit);
    hitTestDialog_ = rearmost != dialogs_.rend() ? rearmost->get() : nullptr;
    return hitTestDialog_;
}

// Fonts and image sets

TypeFont* Manager::GetTypeFont(unsigned id) const
{
    return id < kFonts ? fonts_[id].get() : nullptr;
}

ImageSet* Manager::GetImageSet(unsigned id) const
{
    ImageSet* images = id < kImageSets ? imageSets_[id].get() : nullptr;
    // The lookup itself counts as use. Who keeps the pointer and doesn't ask again doesn't renew
    // the time through this method.
    if (images)
        images->SetLastUseTime(time::GetCurTime());
    return images;
}

void Manager::DeleteNotUseImageSet()
{
    const unsigned now = time::GetCurTime();
    for (const auto& images : imageSets_) {
        // The unsigned difference stays right when the clock wraps round. A set last used at 5000
        // loses its texture from 65001 on; the set itself stays, so pointers to it remain good.
        if (images && images->HasTexture() && now - images->GetLastUseTime() > kTextureLifetime)
            images->DeleteImageSetTexture();
    }
}

// The frame

void CoverScreen()
{
    // Speaks for the dialog whose Render is running, which Manager::Render then records as the
    // cover.
    g_coversNow = true;
}

void LeaveOutCovered()
{
    // Relies on the cover of the last frame, and Render takes that away at its start, so this
    // belongs before it. If drawing is unseen already, that state isn't claimed, and endCovered
    // won't end it.
    if (!g_cover || !g_cover->IsVisible() || platform::gl::isUnseen())
        return;
    g_leavesOutCovered = true;
    platform::gl::setUnseen(true);
}

std::vector<Dialog*> Manager::listForFrame()
{
    // Takes the vector out of the member, so a walk begun during another one gets a list of its
    // own instead of overwriting the first. Its memory is used again once the walker hands it
    // back.
    std::vector<Dialog*> dialogs = std::exchange(frame_, {});
    dialogs.clear();
    for (const auto& dialog : std::views::reverse(dialogs_))
        dialogs.push_back(dialog.get());
    return dialogs;
}

void Manager::HandleInput()
{
    std::vector<Dialog*> waiting = listForFrame();
    // One that another opens has its turn, too, before it is drawn.
    for (bool isAnyNew = true; isAnyNew;) {
        isAnyNew = false;
        for (Dialog*& dialog : waiting) {
            if (!dialog || !std::exchange(dialog->inputPending_, false))
                continue;
            // The entry is emptied before the call, so each dialog has at most one turn a frame
            // and the passes must end. One removed meanwhile is skipped, as RemoveDialog clears
            // its pending flag and the object still exists.
            std::exchange(dialog, nullptr)->HandleInput();
            isAnyNew = true;
        }
    }
    frame_ = std::move(waiting);
}

void Manager::Render()
{
    // Done before the list for this frame is made, so that it holds no dialog about to be deleted.
    deleteRemoved();
    const unsigned now = time::GetCurTime();
    if (now > graphics::GetPurgeUITimeElapse() && now - lastPurge_ >= kPurgePeriod) {
        DeleteNotUseImageSet();
        lastPurge_ = now;
    }

    // Lives until the method returns, so its scope spans all dialogs and the lock mode drawing.
    const graphics::MergeQuads merge;
    std::vector<Dialog*> dialogs = listForFrame();
    // A dialog has to declare itself the cover anew in each frame. If the last one is gone or
    // hidden, nothing hides the rest, and drawing is seen again from the rearmost dialog on.
    const Dialog* cover = std::exchange(g_cover, nullptr);
    if (!cover || !cover->IsVisible())
        endCovered();
    for (Dialog* dialog : dialogs) {
        if (!dialog->IsVisible())
            continue;
        // What lies behind the cover has run its Render unseen; from the cover on, drawing must
        // show.
        if (dialog == cover)
            endCovered();
        g_coversNow = false;
        dialog->Render();
        // Drawing goes forward, so the last to be recorded is the front one that covers.
        if (g_coversNow)
            g_cover = dialog;
    }
    frame_ = std::move(dialogs);
    // Needed if the cover was hidden during the loop and its turn never came; the unseen state
    // would otherwise last beyond this frame.
    endCovered();
    if (editMode_ && lockMode_)
        drawLockMode();
}

// Touches and keys

void Manager::dispatchInput(const input::tagTouchesEvent& event)
{
    const auto touches = std::span(event.touches).first(event.count);
    switch (event.eTouchEventType) {
        case input::TET_TOUCHES_BEGIN:
            // Only the first touch of a begin is used, so the event must hold one. The cast gives
            // both branches the type void.
            event.isBlind ? dragBegan(touches[0]) : void(TouchBegan(touches[0]));
            break;
        case input::TET_TOUCHES_MOVE:
            std::ranges::for_each(touches, [this](auto& touch) { TouchMoved(touch); });
            break;
        case input::TET_TOUCHES_END:
            std::ranges::for_each(touches, [this](auto& touch) { TouchEnded(touch); });
            break;
        case input::TET_TOUCHES_CANCEL:
            std::ranges::for_each(touches, [this](auto& touch) { TouchCancelled(touch); });
            break;
        case input::TET_KEY_BACK:
            keyBackClicked();
            break;
        case input::TET_KEY_MENU:
            keyMenuClicked();
            break;
        case input::TET_TOUCHES_UNKNOWEN:
            break;
    }
}

bool Manager::canBeActive(const Dialog& dialog) const
{
    // In edit mode a touch reaches dialogs that otherwise let it through.
    return editMode_ || dialog.CanBeActive();
}

Dialog* Manager::firstHit(POINTF point) const
{
    for (const auto& dialog : dialogs_) {
        if (dialog->PtInWindowRect(point) != POINT_OUTSIDE)
            return dialog.get();
    }
    return nullptr;
}

Dialog* Manager::firstTouchable(POINTF point) const
{
    for (const auto& dialog : dialogs_) {
        if (canBeActive(*dialog) && dialog->PtInWindowRect(point) != POINT_OUTSIDE)
            return dialog.get();
    }
    return nullptr;
}

void Manager::setHover(Dialog* dialog)
{
    for (const auto& other : dialogs_)
        other->SetHover(other.get() == dialog);
    hoverDialog_ = dialog;
}

Dialog* Manager::chooseTouchTarget(POINTF point)
{
    // A popup in front takes the touch even when the point lies outside it.
    if (Dialog* popup = GetPopUpDialog()) {
        setHover(popup);
        return popup;
    }
    // Hover goes to the front dialog under the point, even one that can't be active; the touch
    // passes through that one to the next that can.
    setHover(firstHit(point));
    Dialog* target = firstTouchable(point);
    if (!target)
        return nullptr;
    // A popup behind something else brings the others along, so that closing it still leads to them.
    for (Dialog* dialog : std::views::reverse(GetDialogList())) {
        // Going from the rear forward keeps the popups' order among themselves: of P1 before P2,
        // P2 moves first and P1 then lands before it. The walk needs a copy, since bringToFront
        // reorders the list.
        if (target->IsPopUpDlg() && dialog->IsPopUpDlg())
            bringToFront(*dialog);
    }
    bringToFront(*target);
    return target;
}

Dialog* Manager::TouchTarget(POINTF point)
{
    // Chooses as chooseTouchTarget does but moves no dialog and leaves the hover alone. A popup in
    // front still becomes active through this call.
    Dialog* popup = GetPopUpDialog();
    return popup ? popup : firstTouchable(point);
}

bool Manager::WouldTouch(const Control& control, POINTF point)
{
    const Dialog* target = TouchTarget(point);
    if (!target || target != control.GetParentDialog())
        return false;
    return !control.CanBeActive() || target->controlToActivate(point) == &control;
}

bool Manager::TouchBegan(const platform::Touch& touch)
{
    // Cleared before the dialog sees the touch and read afterwards: unless something sets it in
    // between, the keyboard closes.
    g_bTouchedInEditBox = false;
    // With the editor locked, the target of the last touch stays, wherever this one lands.
    if (!editMode_ || !lockMode_)
        touchTarget_ = chooseTouchTarget(touch.current);
    fingers_[touch.id] = touchTarget_;
    if (touchTarget_)
        touchTarget_->TouchBegan(touch);
    if (!g_bTouchedInEditBox)
        detachWithIME();
    return true;
}

void Manager::dragBegan(const platform::Touch& touch)
{
    Dialog* const target = TouchTarget(touch.current);
    // The finger is bound only if the dialog accepts the drag. Unlike TouchBegan, this neither
    // reorders dialogs nor changes the hover or the keyboard.
    fingers_[touch.id] = target && target->DragBegan(touch) ? target : nullptr;
}

void Manager::TouchMoved(const platform::Touch& touch)
{
    // A finger that isn't known gets an empty entry, so its move only changes the hover.
    Dialog* const target = fingers_[touch.id];
    setHover(target && target->IsPopUpDlg() ? target : firstHit(touch.current));
    if (target)
        target->TouchMoved(touch);
}

void Manager::TouchEnded(const platform::Touch& touch)
{
    // The entry is cleared before the call, so whatever the dialog sets off no longer finds it
    // holding this finger.
    if (Dialog* target = std::exchange(fingers_[touch.id], nullptr))
        target->TouchEnded(touch);
}

template <class Action>
void Manager::visitForInput(Action action)
{
    if (Dialog* popup = GetPopUpDialog()) {
        action(*popup);
        return;
    }
    for (Dialog* dialog : GetDialogList()) {
        // Asked at each one's turn, so a dialog that an earlier action hid or removed is left out.
        if (dialog->IsVisible())
            action(*dialog);
    }
}

void Manager::TouchCancelled(const platform::Touch& touch)
{
    // Who holds the finger may lie behind a popup by now.
    Dialog* const target = std::exchange(fingers_[touch.id], nullptr);
    if (target)
        target->TouchCancelled(touch);
    // The others hear of it as well; the holder is left out so that it isn't told twice.
    visitForInput([&](Dialog& dialog) {
        if (&dialog != target)
            dialog.TouchCancelled(touch);
    });
}

void Manager::keyBackClicked()
{
    visitForInput([](Dialog& dialog) { dialog.keyBackClicked(); });
}

void Manager::keyMenuClicked()
{
    visitForInput([](Dialog& dialog) { dialog.keyMenuClicked(); });
}

void Manager::OnKeyDown(unsigned key)
{
    visitForInput([key](Dialog& dialog) { dialog.OnKeyDown(key); });
    editWithKey(key);
}

void Manager::OnKeyUp(unsigned key)
{
    visitForInput([key](Dialog& dialog) { dialog.OnKeyUp(key); });
}

void Manager::OnMouseWheel(int delta)
{
    visitForInput([delta](Dialog& dialog) { dialog.OnMouseWheel(delta); });
}

// Soft keyboard and typed text

bool Manager::attachWithIME()
{
    const bool attached = platform::attachTextInput(this);
    if (attached) {
        console::Output("attachWithIME-----------attachWithIME\n");
        platform::keyboard().show(true);
    }
    return attached;
}

bool Manager::detachWithIME()
{
    const bool detached = platform::detachTextInput(this);
    // TouchBegan calls this for touches that no edit box claims, so the keyboard is told to close
    // only if there was something to detach.
    if (detached) {
        console::Output("detachWithIME-----------detachWithIME\n");
        platform::keyboard().show(false);
    }
    return detached;
}

template <class Action>
void Manager::visitForText(Action action)
{
    for (Dialog* dialog : GetDialogList()) {
        // More than one dialog can match, as GetPopUpDialog activates a popup without switching
        // others off here; each then gets the text. contentText asks only the first from the
        // front.
        if (dialog->IsActive() && dialog->IsVisible())
            action(*dialog);
    }
}

void Manager::insertText(std::string_view text)
{
    visitForText([text](Dialog& dialog) { dialog.OnInputingResult(text); });
}

void Manager::deleteBackward()
{
    visitForText([](Dialog& dialog) { dialog.OnDeleteBackward(); });
}

std::string Manager::contentText()
{
    for (const auto& dialog : dialogs_) {
        if (dialog->IsActive() && dialog->IsVisible())
            return dialog->GetContentText();
    }
    return {};
}

void Manager::OnImeClose()
{
    bool closed = false;
    visitForText([&](Dialog& dialog) {
        if (closed)
            return;
        // Goes from the front and stops behind the first popup, which is still told itself.
        closed = dialog.IsPopUpDlg();
        dialog.OnImeClose();
    });
}

bool Manager::IsImeEnable() const
{
    return platform::keyboard().isOpen();
}

bool Manager::IsOnlyInputNumber() const
{
    return g_bInputNumberOnly;
}

bool CopyToClipboard(std::u16string_view text)
{
    // The text is kept in the game's own memory, and the platform's clipboard isn't involved.
    g_clipboard = text;
    return true;
}

std::u16string GetTextFromClipboard()
{
    return g_clipboard;
}

}  // namespace ga::ui
