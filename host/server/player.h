// Whoever plays: his role, the link to his client, and the realm around him. What he has changes by these
// calls, which tell his client.
#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <utility>

#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "host/server/game_link.h"
#include "host/server/realm.h"

namespace host {

// What a shop asks for one purchase, an amount or goods, and gives for it.
struct Deal {
    std::string price;
    int cost = 0;
    std::string key;
    int pieces = 1;
    std::string counter = {};  // a variable of the player that counts his purchases; none are counted without
    int most = 0;
};

inline constexpr int kBagIsFull = 30339;  // a text

struct Player {
    // A role must be in the game.
    Player(GameLink& link, Realm& realm) : link(link), realm(realm), role(*realm.player()), visit(realm.visit)
    {
    }

    GameLink& link;
    Realm& realm;
    Role& role;
    Visit& visit;

    // As GameLink has them.
    void send(const auto& record) { link.send(record); }
    void send(RecordWriter& record) { link.send(record); }
    void sendList(const auto& list, const auto& entries) { link.sendList(list, entries); }
    void sendPacked(const auto& record, std::string_view text) { link.sendPacked(record, text); }

    // Calls a function of his script, or of his scene's.
    void call(std::string_view function, std::string_view text = "");
    void call(std::string_view function, const std::same_as<Json> auto& arguments)
    {
        call(function, arguments.dumpCompact());
    }
    void callScene(std::string_view function, std::string_view text = "");
    void callScene(std::string_view function, const std::same_as<Json> auto& arguments)
    {
        callScene(function, arguments.dumpCompact());
    }
    // Shows him a text, with a number for its place if it has one.
    void tell(int text, int number = 0);
    void goTo(int scene);

    // Seconds since 1970.
    uint32_t now() const { return link.time().calendar(); }

    // What an area knows of his stay.
    template <class Type>
    Type& stay()
    {
        return realm.stay.get<Type>();
    }

    // Of a variable; 0 without it.
    int number(const std::string& variable) const { return numberOf(role, variable); }
    // What his VIP level allows, by the column of its table.
    int ofVip(std::string_view column) const
    {
        return realm.vips().cellToInt32(realm.vipLevelOf(role), column);
    }
    void set(const std::string& variable, const Role::Variable& value);
    // To a number, which never falls below 0.
    void add(const std::string& variable, int by = 1);
    // One that counts what he may do so often a day: what he began yesterday doesn't count any more.
    void countForDay(const std::string& variable, uint32_t begunAt);
    // The variable that tells how strong his wings, for one, make him: he grows by as much as they do. What
    // they were worth when they were first told was part of his power already.
    void setPowerOf(const std::string& variable, int power);

    // An amount of the purse by its name. False for other names.
    bool setAmount(const std::string& name, uint32_t value);
    // Whether the bag takes them; amounts need no room.
    bool hasRoom(const std::string& key, int count);
    // Goods of the table, or an amount. Of goods he is told, unless a screen shows them. What the bag has no
    // room for comes by letter.
    bool give(const std::string& key, int count, bool tells = true);
    // A list such as "money:800@dew:1".
    void giveAll(const std::string& list, bool tells = true);
    // The same; false, and nothing happens, when he has less.
    bool take(const std::string& key, int count);
    // False, and nothing is paid, when he lacks the price or the room, or may not buy so many.
    bool sell(const Deal& deal, int times);

    // So many of one item, all of them without a count.
    bool takeItem(const std::string& uuid, int count = 0);
    // An item's properties have been changed.
    void sendItem(const Item& item, bool showGain = false);
    // The same for a piece of equipment, which may have more or fewer holes now, and be stronger or weaker,
    // and with it the role who wears it.
    void sendPiece(Item& piece);
    // Items have been moved: tells what lies in this place of the bag, or in this slot.
    void sendBagPlace(int place);
    void sendEquipSlot(int slot);
    void sendBag();
};

// What a piece of equipment has cost in levels and stars comes back when it is taken apart: the properties
// that count it.
inline constexpr std::pair<EGoodProperty, std::string_view> kMaterialsPutIn[] = {
    {EGP_ALL_CAST_ITEM, "qianghuafuwen"},
    {EGP_ALL_STAR_ITEM_ZS, "xingshi"},
    {EGP_ALL_STAR_ITEM_CS, "xingshi1"},
    {EGP_ALL_STAR_ITEM_HS, "xingshi2"},
};

}  // namespace host
