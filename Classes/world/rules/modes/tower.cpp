/*
 * Copies a floor's row of the tower table into a TowerFloor: its numbers, four goods, the prize
 * for a first clearing if there is one, and whether the goods of a reward floor are complete.
 */
#include "Classes/world/rules/modes/tower.h"

#include "Classes/data/data_tables.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::formatText;

TowerFloor GetTowerFloor(int floor)
{
    TowerFloor found{.floor = floor};
    const zConfigTable* table = GetTowerrewardTable();
    // The result keeps its number but isn't sound, as isSound is set only further down.
    if (!table || !table->row(floor))
        return found;
    const auto number = [&](const char* column) { return table->cellToInt32(floor, column); };
    found.exp = number("FR_Exp");
    found.money = number("FR_Money");
    found.condition = number("Condition");

    found.goods[0] = Goods(table->cell(floor, "FR_Goods"), number("FR_G_NUM"));
    found.isSound = true;
    for (int i = 1; i < std::ssize(found.goods); ++i) {
        const char* key = table->cell(floor, formatText("FR_Goods%d", i));
        const int count = table->cellToInt32(floor, formatText("FR_G_NUM%d", i));
        found.goods[i] = Goods(key, count);
        // A key with a count of 0 fails, and so does a count of 3 without a key. One failure
        // holds, whatever follows.
        if (i <= 2)
            found.isSound &= *key ? count != 0 : count <= 0;
    }

    // Key and count, as in "7:5"; with fewer than two parts there is no prize.
    const auto prize = ga::resource::split(table->cell(floor, "FIRST_LOST"), ":");
    found.hasFirstPrize = prize.size() >= 2;
    if (found.hasFirstPrize)
        found.firstPrize = Goods(prize[0], ga::math::str2int32(prize[1].c_str()));
    return found;
}
