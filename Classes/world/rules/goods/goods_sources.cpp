/*
 * Reads from the goods table where an item can be had and whether the main player may go there
 * yet. Each place owns a numbered set of "output_" columns, and both lists walk the places from 1
 * through the same helper, so they differ only in what ends the walk.
 */
#include "Classes/world/rules/goods/goods_sources.h"

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"

namespace {

// For place 2 this reads "output_openlev2", "output_mapid2" and so on. Without a main player every
// place is closed; an empty variable name means that the level alone decides.
GoodsSource sourceAt(const zConfigTable& table, std::string_view key, int place)
{
    const auto column = [place](const char* name) { return name + std::to_string(place); };
    const auto number = [&](const char* name) { return table.cellToInt32(key, column(name)); };
    const CPlayer* player = GetMainPlayer();
    const char* variable = table.cell(key, column("output_openvar"));
    const bool isOpen = player && player->GetRoleLevel() >= number("output_openlev") &&
                        (!*variable || player->GetVarInt(variable) >= 1);
    return {isOpen, number("output_placedesc"), number("output_mapid"), number("output_sceneid"),
            table.cell(key, column("output_touch"))};
}

}  // namespace

std::vector<GoodsSource> GetGoodsSources(std::string_view key)
{
    const zConfigTable* table = GetGoodsTable();
    std::vector<GoodsSource> sources;
    for (int i = 1; table && i <= table->cellToInt32(key, "output_totalnum"); ++i)
        sources.push_back(sourceAt(*table, key, i));
    return sources;
}

std::vector<GoodsSource> GetNamedGoodsSources(std::string_view key)
{
    const zConfigTable* table = GetGoodsTable();
    std::vector<GoodsSource> sources;
    for (int i = 1; table; ++i) {
        GoodsSource source = sourceAt(*table, key, i);
        // Nothing else bounds the loop while there is a table.
        if (source.placeText == 0 || !*ga::language::GetStringByID(source.placeText))
            break;
        sources.push_back(std::move(source));
    }
    return sources;
}
