/*
 * Collects the actors under one touch and lets the player choose among them. The caller pushes
 * each actor and then calls Open, which clicks a lone one directly or sorts the list and shows it
 * in pages. Draw makes a touchable row of each actor that can still be found, and a tap goes to
 * GameObjectClickFuncAtIndex with the index in the whole list. Actors are looked up anew at each
 * use, as they may vanish while the page is open.
 */
#include "Classes/screens/hud/wanjiaxuanzhepage.h"

#include <string>
#include <utility>

#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"

namespace {

enum Id : unsigned {
    CLOSE = 1,
    ICON,
    NAME_HEADING,
    OCCUPATION_HEADING,
    LEVEL_HEADING,
    POWER_HEADING,
    PREVIOUS,
    NEXT,
    NUMBER,
    NAME,
    OCCUPATION,
    LEVEL,
    POWER,
    SECOND_NAME,
    FRAME,
};
enum Text { kPageOfPages = 10094, kNpc = 191001 };

constexpr TextStyle kHeadingStyle = {.colour = kGoldText};
constexpr Dress kDress[] = {
    dress::Frame(FRAME, "DialogNormal3"),
    dress::Icon(ICON, 0, 135).Over(),
    dress::Text(NAME_HEADING, 30366, kHeadingStyle).Over(),
    dress::Text(OCCUPATION_HEADING, 30077, kHeadingStyle).Over(),
    dress::Text(LEVEL_HEADING, 30017, kHeadingStyle).Over(),
    dress::Text(POWER_HEADING, 30016, kHeadingStyle).Over(),
};

// Whether two change places. It is no ordering that std::sort could take.
bool compareData(const CShape* a, const CShape* b)
{
    if (!a || !b)
        return false;
    // With a monster on either side the answer is yes in both directions, which is why a sort that
    // needs a strict order can't use this.
    if (dynamic_cast<const CMonster*>(a) || dynamic_cast<const CMonster*>(b))
        return true;
    const auto* first = dynamic_cast<const CPlayer*>(a);
    const auto* second = dynamic_cast<const CPlayer*>(b);
    if (!first || !second)
        return false;
    // The stronger or higher one moves back. One with power 500 at level 10 and one with 300 at
    // level 20 change places whichever comes first, since either test is enough.
    if (first->GetFightPowerValue() > second->GetFightPowerValue() || first->GetLevel() > second->GetLevel())
        return true;
    const int occupation = first->GetOcupation();
    // Reached only if the first exceeds the second in neither value. Occupation 1 always moves
    // back; 2 and 4 do so only before an occupation above 2, so 2 passes 3 but stays before 1.
    return occupation == 1 || ((occupation == 2 || occupation == 4) && second->GetOcupation() > 2);
}

}  // namespace

void NpcAndPlayerTouchedPage::Build()
{
    Wear(kDress);
    OnClose(CLOSE, kNoSound);
    OnClick(PREVIOUS, kNoSound, [this] { m_entries.Turn(-1); });
    OnClick(NEXT, kNoSound, [this] { m_entries.Turn(1); });
}

void NpcAndPlayerTouchedPage::pushSceneTouchedGameObject(const CShape* shape, POINTF point)
{
    m_entries.Add({ShapeRef(shape), point});
}

void NpcAndPlayerTouchedPage::Open()
{
    if (m_entries.size() == 1) {
        GameObjectClickFuncAtIndex(0);
        // The click closes the page only if it finds something to click, so the list is emptied
        // here in any case. An entry left over would count as a second actor at the next touch.
        return m_entries.Clear();
    }
    if (m_entries.empty() || IsVisible())
        return;
    sortNpcAndPlayerSequence();
    m_entries.TurnTo(0);
    Center();
    BeginPopup();
}

void NpcAndPlayerTouchedPage::OnHidden()
{
    m_entries.Clear();
}

void NpcAndPlayerTouchedPage::sortNpcAndPlayerSequence()
{
    for (size_t i = 0; i < m_entries.size(); ++i) {
        for (size_t j = i + 1; j < m_entries.size(); ++j) {
            // Each pair of positions is compared once, so this ends whatever compareData answers:
            // four entries take six comparisons. An actor that is gone gives null and causes no
            // swap.
            if (compareData(m_entries[i].actor.find(), m_entries[j].actor.find()))
                std::swap(m_entries[i], m_entries[j]);
        }
    }
}

void NpcAndPlayerTouchedPage::GameObjectClickFuncAtIndex(int index)
{
    if (index < 0 || index >= std::ssize(m_entries))
        return;
    // A copy, because Close leads to OnHidden, which empties the list, while the point is still
    // needed afterwards. If neither branch fits, the page stays open.
    const Entry entry = m_entries[index];
    CShape* actor = entry.actor.find();
    if (auto* monster = dynamic_cast<CMonster*>(actor); monster && monster->HasTouchFunction()) {
        Close();
        monster->OnClickedByPlayer();
        ga::console::OutputEx(10, "点击Monster\n");
    } else if (auto* player = dynamic_cast<CPlayer*>(actor)) {
        Close();
        player->MainPlayerOnClickedPlayer(entry.point);
        ga::console::OutputEx(10, "点击PLAYER_END\n");
    }
}

void NpcAndPlayerTouchedPage::Draw()
{
    SetText(NUMBER, ga::language::formatText(kPageOfPages, m_entries.GetIndex() + 1, m_entries.GetPages()));
    Page::Draw();

    RECTF first = RectOf(NAME);
    first.right = RectOf(POWER).right;
    // The second name's control only gives the distance between rows: with tops at 100 and 150,
    // slot 3 lies at 250.
    const float pitch = RectOf(SECOND_NAME).top - first.top;
    for (int slot = 0; slot < kRows; ++slot) {
        const float dy = static_cast<float>(slot) * pitch;
        const RECTF row = Moved(first, 0, dy);
        DrawDivider(RectAt(row.left, row.top - 1, row.Width(), 1), 0x80000000, 0x80FFFFFF);
        const Entry* entry = m_entries.GetShown(slot);
        // A vanished actor leaves its slot blank rather than moving the others up, so slots and
        // indices still match. On a second page starting at 8, slot 3 stands for index 11.
        if (const CShape* actor = entry ? entry->actor.find() : nullptr) {
            drawRow(*actor, dy);
            Touchable(row,
                      [this, index = m_entries.GetFirst() + slot] { GameObjectClickFuncAtIndex(index); });
        }
    }
}

void NpcAndPlayerTouchedPage::drawRow(const CShape& actor, float dy)
{
    const auto draw = [&](Id column, std::string_view text) {
        DrawText(text, Moved(RectOf(column), 0, dy + 8), {.level = Level::Lower});
    };
    const auto* player = dynamic_cast<const CPlayer*>(&actor);
    draw(NAME, actor.GetName());
    draw(OCCUPATION, player ? player->GetOccName() : ga::language::GetStringByID(kNpc));
    draw(LEVEL, std::to_string(actor.GetLevel()));
    // Whatever isn't a player gets this fixed text in place of a fight power; compareData doesn't
    // use it.
    draw(POWER, player ? std::to_string(player->GetFightPowerValue()) : "999999");
}
