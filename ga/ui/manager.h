// The one owner of all dialogs, fonts and image sets: hands touches, keys and typed text to the dialog they
// belong to, and draws the dialogs.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ga/input/input.h"
#include "ga/types.h"
#include "platform/text_input.h"

namespace ga::ui {

class Control;
class Dialog;
class ImageSet;
class ScriptProtocol;
class TypeFont;

class Manager final : public input::InputSink, public platform::TextInputListener {
public:
    static constexpr unsigned kFonts = 8;
    static constexpr unsigned kImageSets = 500;

    static Manager* GetInstance();
    Manager();
    ~Manager() override;

    // Loads fonts, image sets and sequence animations as the engine's configuration file lists them. False
    // when it lists none; single files that fail are logged and left out.
    bool Create(const char* configFile);
    // Deletes all dialogs, fonts and image sets, while the GL surface still stands.
    void Destroy();

    // Once a frame, before Render: each dialog handles what has reached it since the last time.
    void HandleInput();
    // Draws the visible dialogs.
    void Render();

    // --- Dialogs, the front one first

    // Puts it in front, behind topmost dialogs unless it is one, and makes it the active one.
    Dialog* AddDialog(std::unique_ptr<Dialog> dialog);
    // Hides it at once and deletes it before the next frame.
    void RemoveDialog(Dialog* dialog);
    // Brings it to the very front and makes it the active one, when it may be.
    void ActiveDialog(Dialog* dialog);
    void HideAll();
    // A copy: dialogs may be opened and closed while one walks through it.
    std::vector<Dialog*> GetDialogList() const;
    // The front visible dialog when it is a popup, else null.
    Dialog* GetPopUpDialog();
    void BeginPopup(Dialog* dialog);
    // Of the front dialog.
    void EndPopup();

    // Whether a visible dialog lies under the point, and which.
    bool HitTest(POINTF point);
    Dialog* GetCurHitTestDlgName() const { return hitTestDialog_; }
    // The dialog that a touch there would go to.
    Dialog* TouchTarget(POINTF point);
    // Whether a touch there would go to this control, or to its dialog alone if the control takes none.
    bool WouldTouch(const Control& control, POINTF point);
    // The dialog under the finger during a touch.
    Dialog* GetHoverDialog() const { return hoverDialog_; }

    // --- Fonts and image sets; null for one that isn't loaded

    TypeFont* GetTypeFont(unsigned id) const;
    // Keeps the set's texture alive for another minute.
    ImageSet* GetImageSet(unsigned id) const;
    // Frees the textures that nobody used for a minute; they come back with their next use.
    void DeleteNotUseImageSet();

    // --- Sequence animations: icons that follow one another

    // What a screen keeps for each one that it shows. It adds the frame's time before it draws.
    struct tagSequecenAnim {
        unsigned index = 0;    // place in the animation file
        unsigned elapsed = 0;  // ms
        int loops = 0;         // how often it has come to its end
    };
    void DrawSequenceAnim(float x, float y, tagSequecenAnim& anim, unsigned colour, float scale);
    void DrawSequenceAnim(float x, float y, float w, float h, tagSequecenAnim& anim, unsigned colour);

    // --- Input

    void dispatchInput(const input::tagTouchesEvent& event) override;
    bool TouchBegan(const platform::Touch& touch);
    void TouchMoved(const platform::Touch& touch);
    void TouchEnded(const platform::Touch& touch);
    void TouchCancelled(const platform::Touch& touch);
    void keyBackClicked();
    void keyMenuClicked();
    void OnKeyDown(unsigned key);
    void OnKeyUp(unsigned key);
    void OnMouseWheel(int delta);

    // --- Soft keyboard and typed text

    // Typed text goes to the active dialog from now on, and the keyboard opens.
    bool attachWithIME();
    // Costs nothing when it wasn't attached.
    bool detachWithIME();
    void insertText(std::string_view text) override;
    void deleteBackward() override;
    std::string contentText() override;
    // The player closed the keyboard.
    void OnImeClose();
    bool IsImeEnable() const;
    // Whether the active edit box takes digits only.
    bool IsOnlyInputNumber() const;
    unsigned GetCaretColor() const { return 0xFFFFFFFF; }

    // --- Layout editor and scripts

    // For all dialogs and controls: touches move and resize them instead of using them.
    void EditMode(bool edit);
    bool IsEditMode() const { return editMode_; }
    // The editor stays with the dialog touched last, and dialogs with their active control.
    bool IsLockMode() const { return lockMode_; }
    void SetLuaScript(ScriptProtocol* scripts) { scripts_ = scripts; }
    ScriptProtocol* GetLuaScript() const { return scripts_; }

private:
    struct SequenceKeyframe {
        int imageSet = 0;
        int icon = 0;
        bool flipX = false;
        bool flipY = false;
        float offsetX = 0;
        float offsetY = 0;
        float scale = 1;
        bool scaleByCentre = false;
        unsigned time = 0;  // ms from the animation's start
    };
    struct Sequence {
        int id = 0;
        std::vector<SequenceKeyframe> keyframes;
    };

    using Dialogs = std::vector<std::unique_ptr<Dialog>>;

    Dialogs::iterator find(const Dialog* dialog);
    // Puts it before `target` and makes it the only active one.
    void moveTo(Dialogs::iterator target, Dialog& dialog);
    // As far as topmost dialogs allow.
    void bringToFront(Dialog& dialog);
    bool canBeActive(const Dialog& dialog) const;

    void deleteRemoved();
    // A copy, like GetDialogList, from the rear to the front. Who has walked through it moves it back to
    // `frame_`.
    std::vector<Dialog*> listForFrame();

    // Calls `action` for the popup when one is up, else for all visible dialogs.
    template <class Action>
    void visitForInput(Action action);
    // For all active and visible dialogs.
    template <class Action>
    void visitForText(Action action);

    Dialog* firstHit(POINTF point) const;
    Dialog* firstTouchable(POINTF point) const;
    void setHover(Dialog* dialog);
    // Brings the dialog that takes a touch there to the front.
    Dialog* chooseTouchTarget(POINTF point);
    void dragBegan(const platform::Touch& touch);
    void editWithKey(unsigned key);
    void drawLockMode() const;
    // Reads the file of the sequence animations.
    void loadSequences(const char* file);

    Dialogs dialogs_;
    Dialogs removed_;             // someone may still be walking through a list with them
    std::vector<Dialog*> frame_;  // keeps the memory of the last list; empty while somebody walks through it
    unsigned lastPurge_ = 0;
    Dialog* touchTarget_ = nullptr;   // of the last touch
    std::map<int, Dialog*> fingers_;  // who took the touch of each that is down, if anybody did
    Dialog* hoverDialog_ = nullptr;
    Dialog* hitTestDialog_ = nullptr;
    bool editMode_ = false;
    bool lockMode_ = false;
    ScriptProtocol* scripts_ = nullptr;

    std::array<std::unique_ptr<TypeFont>, kFonts> fonts_;
    std::array<std::unique_ptr<ImageSet>, kImageSets> imageSets_;
    std::vector<Sequence> sequences_;
};

// One text for the whole game.
bool CopyToClipboard(std::u16string_view text);
std::u16string GetTextFromClipboard();

}  // namespace ga::ui
