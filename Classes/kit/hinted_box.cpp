/*
 * Shows a hint in an edit box while it is empty and not being edited, and sets or cuts its text.
 * Attach has to come before the other calls, as they go through m_box.
 */
#include "Classes/kit/hinted_box.h"

#include "Classes/kit/page_art.h"
#include "ga/language/encoding.h"
#include "ga/language/language.h"
#include "ga/ui/manager.h"

namespace {

constexpr unsigned kHintColour = 0xFF6D5650;

}  // namespace

void HintedBox::Attach(ga::ui::EditBox& box, int hint)
{
    m_box = &box;
    m_hint = hint;
    box.SetTextColor(kGoldText, box.GetGrayTextColor(), box.GetShadowColor());
}

void HintedBox::SetText(std::string_view text)
{
    m_box->Clear();
    if (!text.empty())
        m_box->InsertText(text);
}

void HintedBox::Limit(size_t characters)
{
    // Lengths are in UTF-16 units. The cut text is converted to UTF-8 before SetText clears the
    // box that this refers to.
    const std::u16string& text = m_box->GetEditText();
    if (text.size() > characters)
        SetText(ga::language::ucs2_to_utf8(ga::language::CutText(text, characters)));
}

void HintedBox::DrawHint()
{
    if (!m_box->IsVisible() || m_box->IsActive() || !IsEmpty())
        return;
    const ga::ui::TextLook look{
        .colour = kHintColour, .scale = m_box->GetTextScale(), .verAlign = ga::ui::ALIGN_VERT_CENTER};
    m_label.Draw(ga::ui::Manager::GetInstance()->GetTypeFont(m_box->GetFontID()),
                 ga::language::GetStringByID(m_hint), look, m_box->GetRoom());
}
