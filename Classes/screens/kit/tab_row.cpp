/*
 * Prepares the tabs' labels once in Place, then draws them and registers their touches anew in
 * each Draw. A tap leads to Choose, which tells the page through its callback.
 */
#include "Classes/screens/kit/tab_row.h"

#include "Classes/screens/kit/scroll_text.h"
#include "ga/language/language.h"

void TabRow::Place(std::vector<Tab> tabs, std::function<void(int)> chosen, const TabLook& look)
{
    m_look = look;
    m_onChosen = std::move(chosen);
    m_tabs.clear();
    for (const Tab& tab : tabs) {
        Shown& shown = m_tabs.emplace_back(Shown{tab.control, {}});
        const char* label = ga::language::GetStringByID(tab.text);
        // Upright labels are wrapped to a column 1.5 text heights wide.
        if (look.isUpright)
            WrapText(label, TextHeight(look.text) * 1.5f, look.text, shown.lines);
        else
            shown.lines = {label};
    }
}

void TabRow::Choose(int tab)
{
    if (tab == m_chosen || (m_allows && !m_allows(tab)))
        return;
    // Set before the callback, so a callback that chooses the same tab again ends at the check
    // above.
    m_chosen = tab;
    if (m_onChosen)
        m_onChosen(tab);
}

void TabRow::Draw()
{
    for (int tab = 0; tab < std::ssize(m_tabs); ++tab) {
        if (!m_tabs[tab].isShown)
            continue;
        const RECTF& rect = m_page.RectOf(m_tabs[tab].control);
        const bool isChosen = tab == m_chosen;
        // The chosen tab takes touches too, but silently, and Choose ignores them.
        m_page.Touchable(
            rect, [this, tab] { Choose(tab); }, m_look.when, isChosen ? kNoSound : kButtonSound);
        DrawIcon(rect, m_look.imageSet, isChosen ? m_look.chosenIcon : m_look.icon);
        TextStyle text = m_look.text;
        // A chosenColour of 0 keeps the normal colour.
        if (isChosen && m_look.chosenColour)
            text.colour = m_look.chosenColour;
        DrawLines(m_tabs[tab].lines, rect, text);
    }
}
