// The base of all controls of a dialog: pressed by touches, asked by its screen whether it was clicked.
//
//     if (ok_.TestClick())
//         Close();
#pragma once

#include <memory>
#include <utility>

#include "ga/ui/window.h"

namespace ga::ui {

class Dialog;

class Control : public Window {
public:
    explicit Control(CONTROL_TYPE type = CONTROL_STATIC) : type_(type) {}

    // Makes the control of a layout element's name; null for a name that stands for none.
    static std::unique_ptr<Control> CreateControl(std::string_view type);
    // The name of a type in layouts.
    static const char* GetTypeString(CONTROL_TYPE type);

    // Whether a click finished since the last call.
    virtual bool TestClick() { return std::exchange(clicked_, false); }

    CONTROL_TYPE GetType() const { return type_; }
    // The number that its layout gave it.
    int GetID() const { return id_; }
    void SetID(int id);
    // Null for a control outside a dialog.
    Dialog* GetParentDialog() const { return parent_; }
    CONTROL_STATUS GetStatus() const { return status_; }

    // Script functions that it runs on an event; 0 for none.
    void SetClickCallBackFun(int handler) { clickHandler_ = handler; }
    void SetSelChangeCallBackFun(int handler) { selChangeHandler_ = handler; }
    void SetEditBoxEnterCallBackFun(int handler) { enterHandler_ = handler; }
    void SetSliderSlidingCallBackFun(int handler) { slidingHandler_ = handler; }
    int GetClickCallBackHander() const { return clickHandler_; }
    int GetSelChangeCallBackHander() const { return selChangeHandler_; }
    int GetEditBoxEnterCallBackHander() const { return enterHandler_; }
    int GetSliderSlidingCallBackHander() const { return slidingHandler_; }

    // Text input, UTF-8. The text typed replaces what the control holds; a single "\n" is the enter key.
    virtual void OnInputingResult(std::string_view /*text*/) {}
    virtual void OnDeleteBackward() {}
    virtual std::string GetContentText() { return {}; }
    // Whether it takes digits only.
    virtual bool IsNumberOnly() const { return false; }

    bool Create(const tinyxml2::XMLElement* element) override;
    void UpdateTemplate(tinyxml2::XMLElement* element) const override;
    // In edit mode its outline and its numbers; controls draw themselves after it.
    void Render() override;
    void SetActive(bool active) override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    // Moves and resizes it in edit mode.
    void OnKeyDown(unsigned key) override;

protected:
    void SetStatus(CONTROL_STATUS status) { status_ = status; }
    // A touch pressed it: the place to start an effect.
    virtual void OnPushed() {}
    // Call it last in a touch or key method: the script may do anything. Nothing happens for 0.
    static void ReportToScript(int handler);
    uint32_t GetOutlineColor() const override { return 0xFFFF0000; }

private:
    friend class Dialog;

    Dialog* parent_ = nullptr;
    int id_ = -1;
    CONTROL_TYPE type_;
    CONTROL_STATUS status_ = STATUS_NORMAL;
    bool clicked_ = false;
    int clickHandler_ = 0;
    int selChangeHandler_ = 0;
    int enterHandler_ = 0;
    int slidingHandler_ = 0;
};

}  // namespace ga::ui
