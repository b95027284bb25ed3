/*
 * Draws a row of tabs over controls of a page and lets a tap move the choice from one to another.
 * Place stores the look before it prepares the labels, because SetLabel takes the wrap width and
 * text height from it. Draw reuses those lines, offers the rectangle of each shown tab for touch
 * and sends a tap to Choose, where the gate is asked and the callback runs.
 */
#include "Classes/kit/tab_row.h"

#include <algorithm>

#include "Classes/kit/scroll_text.h"
#include "ga/language/language.h"
#include "ga/ui/button.h"

// The chosen index survives a new call.
void TabRow::Place(std::vector<Tab> tabs, std::function<void(int)> chosen, const TabLook& look)
{
    m_look = look;
    m_onChosen = std::move(chosen);
    m_tabs.clear();
    for (const Tab& tab : tabs) {
        m_tabs.push_back({tab.control, tab.label ? tab.label : tab.control, {}});
        SetLabel(static_cast<int>(m_tabs.size()) - 1, ga::language::GetStringByID(tab.text));
    }
}

void TabRow::SetLabel(int tab, std::string_view label)
{
    Shown& shown = m_tabs.at(tab);
    shown.lines.clear();
    // A width control other than the tab wraps the text to its width, at least one text height. On
    // the tab itself, upright text 20 high wraps at 30; other text stays one line.
    const unsigned line = m_look.lineWidth ? m_look.lineWidth : shown.label;
    const float character = TextHeight(m_look.text);
    if (line != shown.control)
        WrapText(label, std::max(m_page.RectOf(line).Width(), character), m_look.text, shown.lines);
    else if (m_look.isUpright)
        WrapText(label, character * 1.5f, m_look.text, shown.lines);
    else
        shown.lines.emplace_back(label);
}

bool TabRow::Choose(int tab)
{
    if (tab == m_chosen || (m_allows && !m_allows(tab)))
        return false;
    // Set before the callback runs, so that GetChosen already tells the new tab there.
    m_chosen = tab;
    if (m_onChosen)
        m_onChosen(tab);
    return true;
}

void TabRow::Draw()
{
    for (int tab = 0; tab < std::ssize(m_tabs); ++tab) {
        if (!m_tabs[tab].isShown)
            continue;
        const RECTF& rect = m_page.RectOf(m_tabs[tab].control);
        const bool isChosen = tab == m_chosen;
        const bool isHeld = m_page.Touchable(
            rect, [this, tab] { return Choose(tab); }, m_look.when, m_look.sound);
        drawPlate(Grow(rect, isHeld ? m_look.heldGrow : 0), isChosen);
        TextStyle text = m_look.text;
        if (isChosen && m_look.chosenColour)
            text.colour = m_look.chosenColour;
        drawLabel(m_tabs[tab], text);
    }
}

void TabRow::drawPlate(const RECTF& rect, bool isChosen) const
{
    if (!isChosen && m_look.paintsChosenOnly)
        return;
    if (m_look.style)
        ga::ui::Button::DrawImage(rect, static_cast<int>(m_look.imageSet), m_look.style,
                                  isChosen ? ga::ui::STATUS_PUSHED : ga::ui::STATUS_NORMAL);
    else if (const unsigned icon = isChosen ? m_look.chosenIcon : m_look.icon)
        DrawIcon(rect, m_look.imageSet, icon);
}

void TabRow::drawLabel(const Shown& tab, TextStyle text) const
{
    const RECTF place = Moved(m_page.RectOf(tab.label), 0, -m_look.drop);
    const float pitch = m_look.lineHeight ? m_page.RectOf(m_look.lineHeight).Height() : 0;
    // Three lines of height 20 make 60: in a separate place 24 high they start at its top.
    const float height = TextHeight(text) * static_cast<float>(tab.lines.size());
    // A place of its own that is as high as one line shows where the first one stands.
    if (tab.label != tab.control && height > place.Height())
        text.level = Level::Upper;
    DrawLines(tab.lines, place, text, pitch);
}
