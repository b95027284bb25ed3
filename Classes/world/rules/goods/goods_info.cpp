/*
 * Holds one GoodsInfo for each key of the goods table and turns the lists in table cells into
 * Goods that carry a copy of it. initAllGoodsSimpInfo has to run before any list is parsed,
 * because a Goods made earlier keeps the empty info that it found.
 */
#include "Classes/world/rules/goods/goods_info.h"

#include <map>
#include <optional>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::math::str2int32;

namespace {

// None is ever erased: copies point to the keys.
std::map<std::string, GoodsInfo, std::less<>> g_goods;

int gemLevelOf(const char* properties)
{
    // A plain search spares splitting the cells that do not mention a gem level at all.
    if (std::string_view(properties).find("EGP_GEM_LEVEL") == std::string_view::npos)
        return -1;
    for (const auto& property : cellItems(properties, 4)) {
        if (property[0] == "EGP_GEM_LEVEL")
            return str2int32(property[3].c_str());
    }
    return -1;
}

std::optional<Goods> parseItem(const std::vector<std::string>& fields, const GoodsForm& form)
{
    const std::string_view letters = form.fields;
    // The place of a letter in the form is the place of its field. With "okf", the item "2:a:1"
    // has its key at 1 and its flag at 2, and is kept only if the main player's occupation is 2;
    // without a main player it is dropped.
    const size_t key = letters.find('k');
    if (fields.size() < letters.size() || (form.isExact && fields.size() > letters.size()) ||
        key == letters.npos || fields[key].empty())
        return std::nullopt;
    Goods goods(fields[key]);
    for (size_t i = 0; i < letters.size(); ++i) {
        const int number = i == key ? 0 : str2int32(fields[i].c_str());
        switch (letters[i]) {
            case 'n':
                goods.count = number;
                break;
            case 'f':
                goods.flag = number;
                break;
            case 's':
                goods.imageSet = static_cast<unsigned>(number);
                break;
            case 'i':
                goods.icon = static_cast<unsigned>(number);
                break;
            case 'q':
                if (number < 1)
                    return std::nullopt;
                // Replaces the quality that the constructor took from the goods table.
                goods.quality = number;
                break;
            case 'o':
                if (!GetMainPlayer() || GetMainPlayer()->GetOcupation() != number)
                    return std::nullopt;
                break;
        }
    }
    return goods;
}

}  // namespace

const char* GoodsInfo::GetName() const
{
    return nameId ? ga::language::GetStringByID(nameId) : "";
}

void initAllGoodsSimpInfo()
{
    // Emptied in place, so that goods which a reloaded table no longer has are reported as
    // lacking.
    for (auto& [key, info] : g_goods)
        info = {};
    const zConfigTable* table = GetGoodsTable();
    if (!table)
        return;
    for (const zConfigTable::Row& row : table->rows()) {
        const auto cell = [&](const char* column) { return row[table->rowIndex(column)]; };
        const auto number = [&](const char* column) { return str2int32(cell(column)); };
        // Finds the old entry on a reload. The nodes of a std::map do not move, so key.c_str()
        // stays valid while others are added.
        auto& [key, info] = *g_goods.try_emplace(row.key()).first;
        info = {.key = key.c_str(),
                .nameId = number("nameid"),
                .imageSet = static_cast<unsigned>(number("imagesetid")),
                .icon = static_cast<unsigned>(number("iconid")),
                .type = number("goodstype"),
                .quality = number("pinzhi"),
                .hasBackground = number("showpinzhicolorbg") > 0,
                .gemLevel = gemLevelOf(cell("randomproperty"))};
    }
}

const GoodsInfo& GetGoodsInfo(std::string_view key)
{
    // Static, because the function returns a reference to it.
    static constexpr GoodsInfo kNone;
    const auto found = g_goods.find(key);
    return found != g_goods.end() ? found->second : kNone;
}

std::vector<Goods> ParseGoods(std::string_view cell, const GoodsForm& form)
{
    using ga::resource::split;
    std::vector<Goods> list;
    for (const std::string& item : split(cell, {&form.betweenItems, 1})) {
        // A key that the goods table lacks still makes an entry, with its count but an empty info;
        // callers can test for that with the bool conversion.
        if (const auto goods = parseItem(split(item, {&form.betweenFields, 1}), form))
            list.push_back(*goods);
    }
    return list;
}
