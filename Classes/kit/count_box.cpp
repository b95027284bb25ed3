/*
 * Keeps a number in an edit box between 0 and a most. The text of the box is the only store of the
 * count: Get reads it, and Step writes back what Get made of it. Place must come before Reset and
 * Get, which use the box unchecked.
 */
#include "Classes/kit/count_box.h"

#include <charconv>
#include <string>

#include "ga/ui/edit_box.h"

void CountBox::Place(unsigned box, unsigned minus, unsigned plus)
{
    m_box = &GetOwner().Get<ga::ui::EditBox>(box);
    m_box->SetNumberOnly(true);
    m_box->SetTypedAnew(true);
    // The comparison adds or takes 1 or 0, so minus stops at 1 and plus at the most.
    GetOwner().OnClick(minus, [this] { LetNextTapCount(), show(Get() - (Get() > 1)); });
    GetOwner().OnClick(plus, [this] { LetNextTapCount(), show(Get() + (Get() < m_most)); });
}

void CountBox::Reset(unsigned count, unsigned most)
{
    m_most = most;
    show(std::min(count, most));
}

unsigned CountBox::Get() const
{
    const std::string text = m_box->GetEditTextUTF8();
    unsigned count = 0;
    if (text.starts_with('0'))
        return 0;
    // On overflow from_chars leaves `count` at 0, so that case is told apart and gives the most.
    const auto failure = std::from_chars(text.data(), text.data() + text.size(), count).ec;
    return failure == std::errc::result_out_of_range ? m_most : std::min(count, m_most);
}

void CountBox::Step(bool)
{
    if (m_box)
        show(Get());
}

void CountBox::show(unsigned count)
{
    // 0 is shown as an empty box.
    const std::string text = count ? std::to_string(count) : "";
    if (text == m_box->GetEditTextUTF8())
        return;
    m_box->Clear();
    m_box->InsertText(text);
}
