// The base of every screen: a window with controls, loaded from a layout file. Those of the game are
// scripted, or Pages (Classes/kit/page.h), which call what a control does. By itself a dialog asks its
// controls:
//
//     bool Shop::Create(const char* file)
//     {
//         const bool loaded = Dialog::Create(file);
//         buy_ = &Get<Control>(12);  // never null; as a Control it works whatever type the layout gives it
//         return loaded;
//     }
//
//     void Shop::HandleInput()
//     {
//         if (buy_->TestClick())
//             ...
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ga/ui/control.h"
#include "ga/ui/window.h"

namespace ga::ui {

class Label;

class Dialog : public Window {
public:
    Dialog();
    ~Dialog() override;

    // Loads the layout of this name for the current language and design resolution. Without it the dialog
    // never shows.
    virtual bool Create(const char* file);
    bool Create(const tinyxml2::XMLElement* element) override;
    // Deletes the controls.
    void Destroy() override;
    // Path of the layout file.
    const std::string& GetTemplateName() const { return layoutPath_; }
    void SetTemplateName(std::string_view name);
    // Writes the layout file anew, as the dialog is now, or as it fits another resolution. It goes to the
    // folder of downloads, where it is found before the packaged one. False, and a line in the log, when it
    // can't be written.
    bool UpdateTemplate() const;
    bool UpdateTemplate(int width, int height) const;
    using Window::UpdateTemplate;

    // Called once a frame after input has reached the dialog: here screens ask their controls.
    virtual void HandleInput() {}
    // The soft keyboard was closed.
    virtual void OnImeClose() {}

    // Opening brings it to the front; a popup then takes all touches and keys until it closes.
    virtual void Open();
    virtual void Open(bool popup);
    void Open(const char*) = delete;  // would pop it up; pages that take a text take a std::string
    virtual void Close();
    virtual void BeginPopup();
    virtual void EndPopup();
    bool IsPopUpDlg() const { return popup_; }
    // Hiding ends a popup.
    void ShowWindow(bool show) override;

    // The control with this number, or a hidden stand-in when the layout has no such control of this type.
    template <class T>
    T& Get(unsigned id);
    // The same, but null when there is none; the first in drawing order when several have the number.
    Control* GetControl(unsigned id) const;
    // In drawing order.
    const std::vector<std::unique_ptr<Control>>& GetControls() const { return controls_; }
    Control* GetCurActiveCtl() const;

    // Puts it on top of the others and makes it the active one.
    Control& AddControl(std::unique_ptr<Control> control);
    // Makes one from layout attributes and adds it; null for an unknown type.
    Control* AddControl(const char* type, const char* id, const char* rect, const char* imageRect,
                        const char* imageSetId, const char* text = "", const char* style = "",
                        const char* textColor = "0xff000000", const char* textScale = "1.0",
                        const char* fontId = "0");
    // Puts a control on top and makes it the active one, when it may be.
    void ActiveControl(unsigned id);
    void DeleteCtl(Control* control);
    void DeleteCtl(int id);
    // Above all others.
    unsigned GetFreeControlID() const;
    void ShowAllCtl();

    // Centres it in what is visible.
    void Center(bool horizontal = true, bool vertical = true);
    // Kinds: 0 at the near edge, 1 at the far one, 2 in the middle, each moved by the offset; others keep it.
    void Align(unsigned horizontal, int dx, unsigned vertical, int dy);
    void SetIsCanMove(bool can) { canMove_ = can; }
    bool GetIsCanMove() const { return canMove_; }
    // Whether any key closes it.
    void SetIsCanEscClose(bool can) { closesOnKey_ = can; }
    bool GetIsCanEscClose() const { return closesOnKey_; }

    // Frame, controls and caption, drawn in this order by Render.
    void Render() override;
    void DrawBackGround();
    void DrawControl();
    void DrawForeground();

    // What concerns the controls, too.
    void MoveWindow(int dx, int dy) override;
    void MoveTo(int x, int y) override;
    void SetBgImageColor(uint32_t color) override;
    void SetTextColor(uint32_t text, uint32_t gray, uint32_t shadow) override;
    void EditMode(bool edit) override;
    PointHit PtInWindowRect(POINTF point) const override;

    bool TouchBegan(const platform::Touch& touch) override;
    // In its place for a finger that presses nothing. True when that has taken hold of something to drag.
    virtual bool DragBegan(const platform::Touch& /*touch*/) { return false; }
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    // The finger that is down does nothing more, and nothing stays pressed.
    void Release();
    void OnKeyDown(unsigned key) override;
    void OnKeyUp(unsigned key) override;
    void OnMouseWheel(int delta) override;
    void OnInputingResult(std::string_view text);
    void OnDeleteBackward();
    std::string GetContentText() const;
    // What a finger would press there, for dialogs that know; empty for the ground.
    struct Pressable {
        RECTF place = {};
        bool isCross = false;
    };
    virtual Pressable ButtonAt(POINTF /*point*/) const { return {}; }

protected:
    // HandleInput is called before it is drawn next.
    void inputReached() { inputPending_ = inputPending_ || !IsEditMode(); }

private:
    friend class Control;
    friend class Manager;

    // From the top one down; `visit` may change the list.
    template <class Visit>
    void visitActiveControls(Visit visit);
    template <class Condition>
    void deleteControls(Condition condition);
    void append(std::unique_ptr<Control> control);
    // Makes it the only active one.
    void activate(Control& control);
    void bringToTop(Control& control);
    // Which one a touch there makes the active one; null to leave it as it is.
    Control* controlToActivate(POINTF point) const;
    void updateHover(POINTF point);
    bool startsDrag(POINTF point) const;

    Control* findStandIn(unsigned id, bool (*isType)(const Control*)) const;
    Control& addStandIn(unsigned id, std::unique_ptr<Control> control);

    // The rectangle of a FramePiece of the caption strip in the image set's picture.
    RECTF captionPiece(int piece) const;
    void drawFrame();
    bool saveLayout(const std::string& file, int width, int height) const;
    void drawEditLabel() const;
    void editWithKey(unsigned key);

    std::string layoutPath_;
    std::vector<std::unique_ptr<Control>> controls_;
    std::vector<std::unique_ptr<Control>> standIns_;
    // Numbers and places of the controls, sorted; made anew after a change.
    mutable std::vector<std::pair<unsigned, size_t>> byId_;
    mutable bool byIdValid_ = false;
    std::unique_ptr<Label> caption_;  // made when it is first drawn
    bool loaded_ = false;
    bool broken_ = false;  // its layout didn't load
    bool closesOnKey_ = false;
    bool canMove_ = true;
    bool popup_ = false;
    bool inputPending_ = false;
};

template <class T>
T& Dialog::Get(unsigned id)
{
    if (auto* control = dynamic_cast<T*>(GetControl(id)))
        return *control;
    const auto isType = [](const Control* control) { return dynamic_cast<const T*>(control) != nullptr; };
    Control* standIn = findStandIn(id, isType);
    return static_cast<T&>(standIn ? *standIn : addStandIn(id, std::make_unique<T>()));
}

}  // namespace ga::ui
