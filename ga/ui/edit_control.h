// What all edit boxes have in common: a framed text with caret and selection that the player types, and that
// screens fill and read.
//
// The soft keyboard opens when a touch makes the box the active control. What it sends replaces the whole
// text.
#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "ga/ui/control.h"
#include "ga/ui/edit_text.h"

namespace ga::ui {

class EditControl : public Control {
public:
    // UTF-8, without its control characters, at most 512 characters; without a position it goes to the caret.
    // The caret moves behind it. False when nothing was inserted: there is no such position, the text is
    // empty or malformed, the box is disabled or read-only, or the layout is being edited.
    bool InsertText(int position, std::string_view text);
    bool InsertText(std::string_view text);
    void Clear();

    // UTF-16; positions count its units.
    const std::u16string& GetEditText() const { return text_.Get(); }
    int GetLength() const { return text_.GetLength(); }
    // The first 1024 characters.
    std::string GetEditTextUTF8() const;

    void Begin() { moveCaret(0); }
    void End() { moveCaret(GetLength()); }
    void SelectAll() { text_.SelectAll(); }
    std::u16string GetMarkText() const { return std::u16string(text_.GetSelectedText()); }
    void DeleteMark();
    // What is selected, or else the character before the caret, or behind it.
    void BackSpace();
    void Delete();

    // The player can't change the text then, nor can InsertText.
    void SetReadOnly(bool readOnly) { readOnly_ = readOnly; }
    bool IsReadOnly() const { return readOnly_; }
    // Whether the enter key was pressed since the last call. It empties the box.
    bool TestEnter() { return std::exchange(entered_, false); }
    // Whether the player changed the text since the last call.
    bool TestChange() { return std::exchange(changed_, false); }

    void SetRect(const RECTF* rect) override;
    // The rectangle inside the frame.
    RECTF GetRoom() const;

    void Render() override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    void OnInputingResult(std::string_view typed) override;
    void OnDeleteBackward() override;
    std::string GetContentText() override { return GetEditTextUTF8(); }

protected:
    explicit EditControl(CONTROL_TYPE type);

    const EditText& GetText() const { return text_; }

    // Whether a typed text may stand in the box.
    virtual bool Accepts(std::string_view /*typed*/) const { return true; }
    // It does now.
    virtual void OnTyped() {}
    // The text is another one: measure it.
    virtual void LayOutText() = 0;
    // Scrolls to the caret.
    virtual void ShowCaret() = 0;
    virtual int FindPosition(POINTF point) const = 0;
    virtual void DrawText(TypeFont& font) = 0;
    // The caret's lower left corner; it blinks.
    void DrawCaret(POINTF place) const;

private:
    bool canChange() const { return IsEnable() && !readOnly_ && !IsEditMode(); }
    void moveCaret(int position);
    void startSelecting(POINTF point);
    void textChanged();

    EditText text_;
    bool selecting_ = false;
    bool readOnly_ = false;
    bool entered_ = false;
    bool changed_ = false;
};

}  // namespace ga::ui
