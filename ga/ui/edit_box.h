// A line of text that the player types:
//
//     const std::string name = name_->GetEditTextUTF8();
//     amount_->SetDigitsOnly(true);
//     const int amount = amount_->GetEditTextByInt();
//
// With the style HWS_EBS_TITLE its window text stands to the left of it.
#pragma once

#include "ga/ui/edit_control.h"
#include "ga/ui/edit_line.h"
#include "ga/ui/label.h"

namespace ga::ui {

class EditBox : public EditControl {
public:
    EditBox();

    // Numbers go to the start of the text, to the caret, or to a position.
    bool InsertInt(int value) { return InsertInt(0, value); }
    bool InsertInt(int position, int value);
    bool InsertFloat(float value);
    bool InsertFloat(int position, float value);
    // 0 for what is no number.
    int GetEditTextByInt() const;
    float GetEditTextByFloat() const;

    // Shows "*" for each character.
    void SetPassword(bool password);
    // What is typed must begin with a digit or a sign, or with a digit. The keyboard offers digits then.
    void SetNumberOnly(bool only) { numberOnly_ = only; }
    void SetDigitsOnly(bool only) { digitsOnly_ = only; }
    // The keyboard begins with an empty line then, and so what is typed replaces the text.
    void SetTypedAnew(bool anew) { typedAnew_ = anew; }
    bool IsNumberOnly() const override { return numberOnly_ || digitsOnly_; }

    void Render() override;
    std::string GetContentText() override { return typedAnew_ ? "" : EditControl::GetContentText(); }

protected:
    bool Accepts(std::string_view typed) const override;
    void OnTyped() override;
    void LayOutText() override;
    void ShowCaret() override;
    int FindPosition(POINTF point) const override;
    void DrawText(TypeFont& font) override;

private:
    EditLine line_;
    int scroll_ = 0;  // units of the text hidden at the left
    bool password_ = false;
    bool numberOnly_ = false;
    bool digitsOnly_ = false;
    bool typedAnew_ = false;
    Label title_;
};

}  // namespace ga::ui
