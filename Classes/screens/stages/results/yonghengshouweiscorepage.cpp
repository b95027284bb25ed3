/*
 * Turns the server's result into ready-made lines and draws them as a table on a result board.
 * InitData looks each fighter up in the current scene and stores name, damage and kills as text,
 * so drawRow only places them. The player's own damage is kept apart, for the line at the title.
 */
#include "Classes/screens/stages/results/yonghengshouweiscorepage.h"

#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/data/text_tools.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

enum Id {
    TITLE = 1001,
    SPARKS = 1002,
    NAME = 2000,
    DAMAGE = 2001,
    KILLS = 2002,
    ROW = 3000,
    COUNTDOWN = 4000,
};

enum Text { kOwnDamage = 30636, kDamage = 30637, kKills = 30638, kCloses = 30639 };

std::string amount(const Json& value)
{
    // A negative number counts as 0 before it is shortened.
    std::string text;
    ChangeNum2Simple(std::max(value.number(), 0), text);
    return text;
}

}  // namespace

void OpenYonghengshouweiscorepage(unsigned seconds)
{
    CYonghengshouweiscorePage* page = GetPage<CYonghengshouweiscorePage>();
    if (!page)
        return;
    GetInterface()->HideAll();
    page->Open(seconds);
}

CYonghengshouweiscorePage::CYonghengshouweiscorePage()
    : ResultBoard({.row = ROW, .lines = ROW, .title = TITLE, .sparks = SPARKS})
{
}

int CYonghengshouweiscorePage::InitData(const Json& result)
{
    // Cleared before the checks, so that a call without a player or scene leaves no old rows.
    m_rows.clear();
    const CPlayer* player = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!player || !scene)
        return 0;
    for (const Json& fighter : result["slaybeast"].items()) {
        const int id = fighter["playerid"].number();
        // Ids of 0 or less are not looked up, as the cast would turn -1 into a huge number.
        const CPlayer* known = id > 0 ? scene->FindMonsterById(static_cast<unsigned>(id)) : nullptr;
        if (!known)
            continue;
        const Json kills = fighter["killnum"], damage = fighter["dps"];
        if (!kills || !damage)
            return 0;
        const bool isOwn = known->GetID() == player->GetID();
        m_rows.push_back({known->GetName(), formatText(kDamage, amount(damage)),
                          formatText(kKills, amount(kills)), isOwn});
        if (isOwn)
            m_ownDamage = formatText(kOwnDamage, amount(damage));
    }
    return !m_rows.empty();
}

// Drawing

void CYonghengshouweiscorePage::DrawOver()
{
    ResultBoard::DrawOver();
    DrawText(m_ownDamage, RectOf(TITLE), {.colour = kGoldText, .scale = 1.5f});
    DrawText(formatText(kCloses, getSecondsLeft()), RectOf(COUNTDOWN), {.colour = kGoldText});
}

void CYonghengshouweiscorePage::drawRow(int index)
{
    const Row& row = m_rows[index];
    const RECTF name = placeIn(index, NAME);
    // Drawn before the texts so that they lie on it; it runs from 10 left of the name to 10 right
    // of the kills.
    if (row.isOwn)
        m_flash.Draw({name.left - 10, RectOf(KILLS).right + 10, name.top, name.bottom});
    write(index, NAME, row.name);
    write(index, DAMAGE, row.damage);
    write(index, KILLS, row.kills);
}
