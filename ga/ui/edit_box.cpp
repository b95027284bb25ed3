/*
 * Shows the edited text as one line that scrolls sideways. The base class owns the text and the
 * caret and calls the hooks here: LayOutText() measures a changed text into line_, ShowCaret()
 * then adjusts scroll_, and FindPosition() turns a touch back into a position. The caret is looked
 * up in line_, so that must be laid out for the current text first.
 */
#include "ga/ui/edit_box.h"

#include <algorithm>

#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

// How many characters before the caret stay in view while the text is deleted.
constexpr int kLead = 4;

}  // namespace

EditBox::EditBox() : EditControl(CONTROL_EDITBOX) {}

bool EditBox::InsertInt(int position, int value)
{
    return InsertText(position, std::to_string(value));
}

bool EditBox::InsertFloat(float value)
{
    return InsertText(language::formatText("%.4f", value));
}

bool EditBox::InsertFloat(int position, float value)
{
    return InsertText(position, std::to_string(value));
}

int EditBox::GetEditTextByInt() const
{
    return math::str2int32(GetEditTextUTF8().c_str());
}

float EditBox::GetEditTextByFloat() const
{
    return math::str2float(GetEditTextUTF8().c_str());
}

void EditBox::SetPassword(bool password)
{
    password_ = password;
    LayOutText();
}

bool EditBox::Accepts(std::string_view typed) const
{
    // OnInputingResult() has ruled out an empty text, which front() needs. Only the first byte
    // counts: "-5" passes with numberOnly_ alone but not with digitsOnly_.
    const char first = typed.front();
    const bool isDigit = first >= '0' && first <= '9';
    const bool isSign = first == '.' || first == '-' || first == '+';
    return !IsNumberOnly() || isDigit || (isSign && !digitsOnly_);
}

void EditBox::OnTyped()
{
    ReportToScript(GetEditBoxEnterCallBackHander());
}

void EditBox::LayOutText()
{
    const std::u16string& text = GetText().Get();
    // One star per UTF-16 unit keeps positions in the masked line equal to those in the text.
    line_ = EditLine(GetFont(), password_ ? std::u16string(text.size(), u'*') : text);
    scroll_ = std::min(scroll_, line_.GetOffset(std::max(GetText().GetCaret() - kLead, 0)));
}

void EditBox::ShowCaret()
{
    const int width = std::max(static_cast<int>(GetRoom().Width()), 0);
    const int caret = line_.GetOffset(GetText().GetCaret());
    scroll_ = std::clamp(scroll_, std::max(caret - width, 0), caret);
    scroll_ = std::clamp(scroll_, 0, std::max(line_.GetWidth() - width, 0));
}

int EditBox::FindPosition(POINTF point) const
{
    return line_.FindPosition(point.x - GetRoom().left + static_cast<float>(scroll_));
}

void EditBox::DrawText(TypeFont& font)
{
    const RECTF room = GetRoom();
    const RECTF& rect = GetRect();
    const POINTF pen = {room.left, rect.top + std::trunc((rect.Height() - font.GetFontSize()) / 2)};
    line_.Draw(font, pen, scroll_, static_cast<int>(room.Width()), GetTextColor(), GetText().GetSelection());
    DrawCaret({pen.x + static_cast<float>(line_.GetOffset(GetText().GetCaret()) - scroll_), pen.y});
}

void EditBox::Render()
{
    EditControl::Render();
    if (IsVisible() && HasStyle(HWS_EBS_TITLE))
        title_.DrawTitle(*this);
}

}  // namespace ga::ui
