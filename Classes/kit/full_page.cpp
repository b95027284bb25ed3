#include "Classes/kit/full_page.h"

#include "Classes/openers/common.h"
#include "ga/language/language.h"

void FullPage::Furnish(const Furniture& furniture)
{
    m_furniture = furniture;
    Center();
    Wear(std::array{dress::Backdrop()});
    m_purse.Place(furniture.purse);
    if (furniture.close)
        OnClick(furniture.close, kCloseSound, [this] { Leave(); });
    if (furniture.help)
        OnClick(furniture.help,
                [this] { ShowHelp(ga::language::GetStringByID(m_furniture.helpText), this); });
}

void FullPage::DrawUnder()
{
    if (m_furniture.emblem)
        DrawIcon(RectOf(m_furniture.emblem), 14, 1);
    if (m_furniture.title)
        DrawText(static_cast<int>(m_furniture.titleText), RectOf(m_furniture.title), m_furniture.titleStyle);
    m_purse.Draw();
    DrawContent();
}
