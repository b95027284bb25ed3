/*
 * Lists the places where an item can be had, from numbered columns of the goods table, and marks
 * those that the main player's level and variables open to him.
 */
#include "Classes/world/rules/goods_sources.h"

#include "Classes/session/data/data_tables.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"

std::vector<GoodsSource> GetGoodsSources(std::string_view key)
{
    const zConfigTable* table = GetGoodsTable();
    const CPlayer* player = GetMainPlayer();
    std::vector<GoodsSource> sources;
    // Places count from 1, and without a table the list stays empty.
    for (int i = 1; table && i <= table->cellToInt32(key, "output_totalnum"); ++i) {
        const auto column = [i](const char* name) { return name + std::to_string(i); };
        const auto number = [&](const char* name) { return table->cellToInt32(key, column(name)); };
        const char* variable = table->cell(key, column("output_openvar"));
        // Level and variable must both allow it; a place that names no variable needs the level
        // only.
        const bool isOpen = player && player->GetRoleLevel() >= number("output_openlev") &&
                            (!*variable || player->GetVarInt(variable) >= 1);
        sources.push_back({isOpen, number("output_placedesc"), number("output_mapid"),
                           number("output_sceneid"), table->cell(key, column("output_touch"))});
    }
    return sources;
}
