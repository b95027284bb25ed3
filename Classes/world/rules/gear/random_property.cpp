/*
 * Splits the "randomproperty" cell of a goods row into records of a name and three numbers. Fields
 * beyond the end of an item read as 0, which matters when `least` is below 4.
 */
#include "Classes/world/rules/gear/random_property.h"

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "ga/math/util.h"

std::vector<RandomProperty> GetRandomProperties(std::string_view key, size_t least)
{
    std::vector<RandomProperty> properties;
    for (const auto& fields : cellItems(cellText(GetGoodsTable(), key, "randomproperty"), least)) {
        const auto number = [&](size_t field) {
            return field < fields.size() ? ga::math::str2int32(fields[field].c_str()) : 0;
        };
        // Tables have two names for one property.
        const std::string& name = fields[0] == "EGP_BASE_MPRECOVER" ? "EGP_BASE_HMRECOVER" : fields[0];
        properties.push_back({name, number(1), number(2), number(3)});
    }
    return properties;
}
