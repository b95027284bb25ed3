/*
 * Drawing shared by the tabs that train a sprite. Each tab brings a Look whose firstControl is the
 * base of its boxes, and the code here reaches them by adding fixed offsets, so one layout routine
 * serves different ranges of controls.
 */
#include "Classes/screens/sprites/training_tab.h"

#include <algorithm>

#include "Classes/screens/sprites/spriteattributepage.h"
#include "ga/language/language.h"

namespace {

constexpr int kIsAtLimit = 31320;

}  // namespace

TrainingTab::TrainingTab(CSpriteAttributePage& page, Look look) : SpriteTab(page, std::move(look))
{
    // Reads GetLook() because the parameter has already been moved into the base.
    const Dress backdrop =
        dress::Picture(GetLook().firstControl + kBackdrop, "interfacetexture/bj_5.png").IfShown().Over();
    m_page.Wear({&backdrop, 1});
}

// Takes an offset, not a control: with a firstControl of 40000, place 5 is control 40005.
const RECTF& TrainingTab::At(unsigned place) const
{
    return m_page.RectOf(GetLook().firstControl + place);
}

void TrainingTab::Tell(int text)
{
    Tell(std::string(ga::language::GetStringByID(text)));
}

void TrainingTab::DrawSprite(CSpirit& sprite, std::string_view behindName) const
{
    const unsigned first = GetLook().firstControl;
    DrawPortrait(m_page, sprite,
                 {.model = first + kFigure, .style = first + kStyle, .place = first + kPlaceInTeam});
    std::string name;
    unsigned colour = 0;
    sprite.GetName(name, colour, 0, false, false);
    DrawText(name.append(behindName), At(kName), {.colour = colour, .scale = 0.9f});
}

void TrainingTab::DrawColumns(const CSpirit& sprite, const SpriteRows& now, const SpriteRows* then,
                              int moreStars) const
{
    // A sprite that is in no place of the team has none of its rows marked as reached.
    const bool counts = sprite.m_posType != SPRITE_POS_FREE;
    // Negative when the second row has the greater top: tops of 100 and 130 give -30, and moving
    // by -pitch then adds 30 for each row.
    const float pitch = At(kFirstRow).top - At(kSecondRow).top;
    RECTF place = At(kFirstRow);
    // Sides come from the column and height from the current row; place is captured by reference,
    // so the result follows it down.
    const auto inColumn = [&](Place column) {
        return RECTF{At(column).left, At(column).right, place.top, place.bottom};
    };
    for (size_t i = 0; i < now.size(); ++i) {
        const SpriteRow& row = now[i];
        if (i % 2 == 0)
            DrawIcon(place, 0, 68);
        const bool isReached = counts && IsReached(row, sprite);
        DrawRowName(row, isReached, Moved(place, 10, 0));
        DrawRowValue(row, isReached, inColumn(kNow));
        if (then) {
            // Matched by kind and name, as the two lists needn't have the same order or length. A
            // row without a partner shows "0".
            const auto grown = std::ranges::find_if(*then, [&](const SpriteRow& other) {
                return other.kind == row.kind && other.name == row.name;
            });
            DrawRowValue(grown == then->end() ? SpriteRow{row.kind, row.name, "0"} : *grown,
                         counts && IsReached(row, sprite, moreStars), inColumn(kThen));
        } else {
            DrawText(kIsAtLimit, inColumn(kThen), {.colour = kNoStep, .scale = 0.9f, .align = Align::Left});
        }
        place = Moved(place, 0, -pitch);
    }
}

void TrainingTab::DrawResults()
{
    m_results.Draw(m_page.RectOf(GetLook().shared.front()), {.colour = 0xFF00FF00, .outline = kBlack});
}
