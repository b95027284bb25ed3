#include "Classes/kit/tab_row.h"

#include "Classes/kit/scroll_text.h"
#include "ga/language/language.h"
#include "ga/ui/button.h"

void TabRow::Place(std::vector<Tab> tabs, std::function<void(int)> chosen, const TabLook& look)
{
    m_look = look;
    m_onChosen = std::move(chosen);
    m_tabs.clear();
    for (const Tab& tab : tabs) {
        m_tabs.push_back({tab.control, tab.control, {}});
        SetLabel(static_cast<int>(m_tabs.size()) - 1, ga::language::GetStringByID(tab.text));
    }
}

void TabRow::SetLabel(int tab, std::string_view label)
{
    std::vector<std::string>& lines = m_tabs.at(tab).lines;
    lines.clear();
    if (m_look.isUpright)
        WrapText(label, TextHeight(m_look.text) * 1.5f, m_look.text, lines);
    else
        lines.emplace_back(label);
}

void TabRow::MoveLabel(int tab, unsigned control, int text)
{
    Shown& shown = m_tabs.at(tab);
    shown.label = control;
    shown.lines.clear();
    WrapText(ga::language::GetStringByID(text), m_page.RectOf(control).Width(), m_look.text, shown.lines);
}

void TabRow::Choose(int tab)
{
    if (tab == m_chosen || (m_allows && !m_allows(tab)))
        return;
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
        m_page.Touchable(
            rect, [this, tab] { Choose(tab); }, m_look.when, isChosen ? kNoSound : kButtonSound);
        if (m_look.style)
            ga::ui::Button::DrawImage(rect, static_cast<int>(m_look.imageSet), m_look.style,
                                      isChosen ? ga::ui::STATUS_PUSHED : ga::ui::STATUS_NORMAL);
        else if (const unsigned icon = isChosen ? m_look.chosenIcon : m_look.icon)
            DrawIcon(rect, m_look.imageSet, icon);
        TextStyle text = m_look.text;
        if (isChosen && m_look.chosenColour)
            text.colour = m_look.chosenColour;
        DrawLines(m_tabs[tab].lines, m_page.RectOf(m_tabs[tab].label), text);
    }
}
