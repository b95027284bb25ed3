// Items for tests of a player.
#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"

using Properties = std::initializer_list<std::pair<int, int>>;

inline Json itemJson(const std::string& name, const std::string& uuid, Properties properties)
{
    Json list = Json::array();
    for (const auto& [id, value] : properties)
        list.append(Json::object({{"pid", id}, {"pvalue", value}}));
    return Json::object({{"origname", name}, {"uuid", uuid}, {"propertyarray", list}});
}

// Into the first free place of his bag.
inline CGoods* give(CPlayer& player, const std::string& name, const std::string& uuid,
                    Properties properties = {})
{
    std::unique_ptr<CGoods> item = CGoods::Take();
    item->json_decode(itemJson(name, uuid, properties));
    // The bag takes the item over and the local pointer is empty afterwards, so the result is
    // looked up again by its UUID.
    player.AddGoods(std::move(item), false);
    return player.GetGoodsByID(uuid);
}

inline void wear(CPlayer& player, unsigned slot, Properties properties)
{
    // The UUID is made from the number of items held, so it is new as long as nothing is taken out
    // of the bag between two calls.
    const std::string uuid = "worn" + std::to_string(player.m_bag.goods.size());
    player.SetGoodsInEquip(slot, give(player, "piece", uuid, properties));
}
