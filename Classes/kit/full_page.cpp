/*
 * Sets up what full-screen pages share from one Furniture, and draws the title and the purse after
 * the base class has drawn their layer. Furnish has to precede the page's own Wear, or the
 * backdrop would cover what was worn before it in the same layer.
 */
#include "Classes/kit/full_page.h"

#include "Classes/openers/common.h"
#include "ga/language/language.h"

void FullPage::Furnish(const Furniture& furniture)
{
    // Kept because drawing and the help button read it later.
    m_furniture = furniture;
    Center();
    Wear(std::array{dress::Backdrop().In(furniture.backdropLayer)});
    if (furniture.emblem)
        Wear(std::array{dress::Icon(furniture.emblem, 14, 1).In(furniture.emblemLayer)});
    m_purse.Place(furniture.purse);
    if (furniture.close)
        OnClose(furniture.close, kCloseSound, [this] { Leave(); });
    if (furniture.help)
        OnClick(furniture.help, [this] { ShowHelp(ga::language::GetStringByID(m_furniture.helpText)); });
}

void FullPage::DrawLayer(Dress::Layer layer)
{
    Page::DrawLayer(layer);
    if (m_furniture.title && layer == m_furniture.titleLayer)
        DrawText(static_cast<int>(m_furniture.titleText), RectOf(m_furniture.title), m_furniture.titleStyle);
    if (layer == m_furniture.purseLayer)
        m_purse.Draw();
}
