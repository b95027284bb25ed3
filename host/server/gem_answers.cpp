// What improves equipment beside enhancing it: gems in its holes, washing, and the next level.
#include <algorithm>
#include <random>

#include "Classes/data/equip_refresh_config.h"
#include "Classes/net/records/requests.h"
#include "Classes/world/rules/gear/extra_properties.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Holes 1 and up hold gems and are counted by the piece itself. This number stands apart from that
// count and has a property of its own.
constexpr int kCrystalHole = 9;
constexpr int kLines = 4;          // that can be washed
constexpr int kIsBestGem = 60895;  // text

// Holes count from 1, so hole 1 is EGP_HOLE_GEM_1 itself and hole 3 lies two after it. The number
// isn't checked here: inlay and remove ask hasHole first.
int propertyOf(int hole)
{
    return hole == kCrystalHole ? EGP_HOLE_WEAPEAN : EGP_HOLE_GEM_1 + hole - 1;
}

bool hasHole(const Item& item, int hole)
{
    // The crystal's hole is there as soon as its property is, even at 0, which means empty. The
    // others go by number: a piece with EGP_HOLE_NUM at 3 has holes 1 to 3, but neither 0 nor 4.
    return hole == kCrystalHole ? item.properties.contains(EGP_HOLE_WEAPEAN)
                                : hole >= 1 && hole <= numberOf(item, EGP_HOLE_NUM);
}

// What the player has done to a piece: the gems in it, and the properties that he can wash.
bool isHisWork(int property)
{
    // Both ends belong to a range, so the test relies on the order of these numbers in their
    // enumeration.
    constexpr std::pair<int, int> kRanges[] = {{EGP_HOLE_WEAPEAN, EGP_HOLE_GEM_8},
                                               {EGP_EXTRA_1, EGP_EXTRA_6},
                                               {EGP_EXTRA_VALUE_1, EGP_EXTRA_VALUE_6},
                                               {EGP_EXTRA_COLOR_1, EGP_EXTRA_COLOR_6}};
    return std::ranges::any_of(
        kRanges, [=](const auto& range) { return property >= range.first && property <= range.second; });
}

// A better piece in its place, with all that was done to it. Its power is still the old one's.
void become(Item& piece, Item better)
{
    // The uuid is left alone, so clients and later lookups still find the piece under it.
    piece.key = better.key;
    // Without its entry the loop below can't overwrite the power that the piece has now.
    better.properties.erase(EGP_GOODS_POWER);
    for (const auto& [property, value] : better.properties) {
        // His work stays wherever the old piece has the property, even at 0, so an emptied hole
        // stays empty. What the old piece lacks comes from the better one, and what only the old
        // one has is kept.
        if (!isHisWork(property) || !piece.properties.contains(property))
            piece.properties[property] = value;
    }
}

// What washing costs and brings.
struct Washes : CEquipRefreshConfig {
    Washes() { loadxml("data/baptize.xml"); }
};

const Washes& washesOf(const Player& player)
{
    return player.realm.memory.get<Washes>();
}

int roll(const Player& player, int low, int high)
{
    // A type of its own, because the memory is asked by type. The seed follows from the realm's
    // luck: luck 5 seeds with 25.
    struct Dice : std::mt19937 {
        explicit Dice(uint32_t luck) : std::mt19937(luck + 20) {}
    };
    // Both ends can come up. The distribution needs low <= high, so a range that is the wrong way
    // round gives low.
    return std::uniform_int_distribution(
        low, std::max(low, high))(player.realm.memory.get<Dice>(player.realm.luck));
}

void giveGem(Player& player, int index)
{
    // A hole keeps the gem's index number, with 0 for none, while goods are given by key. The
    // table leads from one to the other.
    if (index != 0)
        player.give(player.realm.goods().cellindex("index", index), 1);
}

bool pay(Player& player, const Item& piece, const Cmd::tagEquipReFresh& wish, int locked)
{
    const Washes& washes = washesOf(player);
    const auto* cost = washes.GetSpend(numberOf(piece, EGP_LEVELLIMIT),
                                       std::clamp(numberOf(piece, EGP_PINZHI), 0, 4), wish.kind);
    const auto* kind = washes.GetRefreshContent(wish.kind);
    // Nothing has been taken yet when the tables don't know this wash. wash relies on this check
    // when it dereferences the same content afterwards.
    if (!cost || !kind)
        return false;
    // Each lock raises the price through its addon. With costaddon 1.5 and a lock addon of 2, a
    // cost of 100 becomes 300; fractions are cut off, not rounded.
    const float factor = kind->costaddon * washes.GetLockAddon(locked);
    return wish.payment == Cmd::tagEquipReFresh::kByStones
               ? player.take(cost->replacegoods,
                             static_cast<int>(static_cast<float>(cost->repalcenum) * factor))
               : player.take("gold", static_cast<int>(static_cast<float>(cost->gold) * factor));
}

// The dearer the wash, the rarer are plain colours.
int rollColour(const Player& player, const CEquipRefreshConfig::RefreshContent& kind)
{
    int colour = 0, rest = roll(player, 0, 99);
    // The odds are used up one after another. With 50, 30, 15 and 5, a roll of 85 leaves 35, then
    // 5, which is below 15: colour 2, purple. If they add up to 90 only, rolls from 90 on pass all
    // four and give 4, red.
    for (const int odds : {kind.white, kind.blue, kind.purple, kind.orange}) {
        if (rest < odds)
            break;
        rest -= odds;
        ++colour;
    }
    return colour;
}

// One that the piece's table allows, and that differs from the last. Its colour tells how much of the
// best value it has.
void rollLine(Player& player, Item& piece, int line, const CEquipRefreshConfig::RefreshContent& wash)
{
    const Washes& washes = washesOf(player);
    // In each choice the first field names the property, and the third and fourth are the bounds
    // of its value.
    const auto choices = cellItems(player.realm.goods().cell(piece.key, "extrapropery"), 4);
    if (choices.empty())
        return;
    // In the order of the colours that rollColour returns, 0 for white to 4 for red. The shares
    // are percentages of the way from the lowest to the highest value.
    const std::pair<int, int> shares[] = {{washes.white_min, washes.white_max},
                                          {washes.blue_min, washes.blue_max},
                                          {washes.purple_min, washes.purple_max},
                                          {washes.orange_min, washes.orange_max},
                                          {washes.red_min, washes.red_max}};
    // These are references, so what is written below changes the piece at once and the loop's
    // condition sees it.
    int &kind = piece.properties[EGP_EXTRA_1 + line], &value = piece.properties[EGP_EXTRA_VALUE_1 + line];
    const std::pair before(kind, value);
    // A new property or a new value ends the loop; a new colour alone doesn't. The limit is for
    // tables that can yield nothing else, such as a single choice with equal bounds.
    for (int i = 0; i < 20 && std::pair(kind, value) == before; ++i) {
        const auto& choice = choices[roll(player, 0, static_cast<int>(choices.size()) - 1)];
        const int rolled = FindExtraProperty(choice[0]);
        // A name that isn't known uses up a try and leaves the line as it was.
        if (rolled == 0)
            continue;
        const int low = std::stoi(choice[2]), high = std::stoi(choice[3]);
        const int colour = rollColour(player, wash);
        const auto [least, most] = shares[colour];
        kind = rolled;
        // With bounds 100 and 200, a share of 35 gives 135. The product is divided last, since 35
        // / 100 alone would be 0.
        value = low + (high - low) * roll(player, least, most) / 100;
        piece.properties[EGP_EXTRA_COLOR_1 + line] = colour;
    }
}

void inlay(Player& player, const std::string& into, const std::string& jewel, int hole)
{
    Item* piece = findItem(player.role, into);
    const Item* gem = findItem(player.role, jewel);
    if (!piece || !gem || !hasHole(*piece, hole))
        return;
    int& inHole = piece->properties[propertyOf(hole)];
    const int before = inHole;
    // The gem's number must be read before the gem is taken from the bag, as the pointer may not
    // outlast that.
    inHole = numberOf(*gem, EGP_GOODSID_LOW32);
    // Taking and giving can move the items, so the piece is looked up again by a copy of its uuid.
    const std::string uuid = piece->uuid;
    player.takeItem(gem->uuid, 1);
    giveGem(player, before);
    player.sendPiece(*findItem(player.role, uuid));
    player.call("inlaid", std::to_string(hole));
}

void remove(Player& player, const std::string& from, int hole)
{
    Item* piece = findItem(player.role, from);
    if (!piece || !hasHole(*piece, hole))
        return;
    // The property is set to 0 and not erased: hasHole would no longer find the crystal's hole
    // without it. The piece is sent before the gem is given, while the pointer still holds.
    const int gem = std::exchange(piece->properties[propertyOf(hole)], 0);
    player.sendPiece(*piece);
    giveGem(player, gem);
    player.call("removed", std::to_string(hole));
}

// Four gems always make a better one; two and three sometimes do.
void compose(Player& player, const Json& arguments)
{
    std::vector<std::string> gems;
    for (const Json& gem : arguments.items()) {
        // Places left empty don't count as gems.
        if (const std::string key = gem.text(); !key.empty())
            gems.push_back(key);
    }
    const auto hasAll = [&](const std::string& gem) {
        // A gem named twice must be in the bag twice, so each is compared with its own count in
        // the list.
        return countInBag(player.role, gem) >= std::ranges::count(gems, gem);
    };
    if (gems.size() < 2 || gems.size() > 4 || !std::ranges::all_of(gems, hasAll))
        return;
    const auto isBest = [&](const std::string& gem) {
        return *player.realm.goods().cell(gem, "nextname") == '\0';
    };
    if (std::ranges::any_of(gems, isBest))
        return player.tell(kIsBestGem);
    for (const std::string& gem : gems)
        player.take(gem, 1);
    // One of the gems, picked at random, decides what comes out: of two alike and one other, the
    // pair's successor has two chances in three.
    const std::string next =
        player.realm.goods().cell(gems[roll(player, 0, static_cast<int>(gems.size()) - 1)], "nextname");
    // The chance is 50 percent for two gems, 75 for three and 100 for four. The gems are gone
    // either way, and an empty name tells the client that nothing came of it.
    const bool succeeds = player.realm.roll(25 * static_cast<int>(gems.size())) && player.give(next, 1);
    player.call("composed", succeeds ? next : "");
}

// Two to four gems of a kind, for money. The more there are, the likelier it is.
void combine(Player& player, const std::string& gem, const std::string& next, int count)
{
    // The count is the index, so the first two entries only fill places: smaller counts are turned
    // away before the lookup.
    constexpr int kPrice = 10000, kChances[] = {0, 0, 35, 65, 100};
    // The money is taken last, once the count and the bag are known to be right, so a refused
    // request costs nothing.
    if (count < 2 || count >= std::ssize(kChances) || countInBag(player.role, gem) < count ||
        !player.take("money", kPrice))
        return;
    player.take(gem, count);
    const bool succeeds = player.realm.roll(kChances[count]) && player.give(next, 1);
    player.call("combined", succeeds ? "1" : "0");
}

void wash(Player& player, Cmd::tagEquipReFresh wish, const RecordReader& request)
{
    // The locked lines follow the record as property numbers, EGP_EXTRA_1 for the first, and not
    // as line numbers.
    const auto locked = request.entries<int32_t>(sizeof wish, wish.lockedCount);
    Item* piece = findItem(player.role, std::string(Cmd::text(wish.uuid)));
    if (!piece || !pay(player, *piece, wish, static_cast<int>(locked.size())))
        return;
    piece = findItem(player.role, std::string(Cmd::text(wish.uuid)));  // paying may have moved it
    const auto& kind = *washesOf(player).GetRefreshContent(wish.kind);
    for (int line = 0; line < kLines; ++line) {
        // A line at 0 holds no property yet, and washing doesn't open it.
        if (numberOf(*piece, EGP_EXTRA_1 + line) != 0 && !std::ranges::count(locked, EGP_EXTRA_1 + line))
            rollLine(player, *piece, line, kind);
    }
    player.sendPiece(*piece);
    player.send(wish);
}

void raise(Player& player, const std::string& uuid)
{
    Item* piece = findItem(player.role, uuid);
    // A missing piece and one without a next level both end up as an empty name.
    const std::string next = piece ? player.realm.goods().cell(piece->key, "nextlevgoods") : "";
    if (next.empty())
        return;
    const std::string row = priceRowOf(*piece);
    const zConfigTable& prices = player.realm.table("data/equipuplevellimit.csv");
    const int gold = prices.cellToInt32(row, "gold"), money = prices.cellToInt32(row, "money"),
              materials = prices.cellToInt32(row, "materialnum");
    // Gold and money are only compared here, and the materials are taken as the last condition. So
    // nothing is lost when one of the three falls short.
    if (static_cast<int64_t>(player.role.purse.gold) < gold ||
        static_cast<int64_t>(player.role.purse.money) < money ||
        (materials > 0 && !player.take(prices.cell(row, "materialname"), materials)))
        return;
    player.role.purse.gold -= gold;
    player.setAmount("money", player.role.purse.money - money);
    // Taking the materials may have moved the piece.
    piece = findItem(player.role, uuid);
    become(*piece, player.realm.makeItem(next, 1));
    player.sendPiece(*piece);
    player.call("raised");
}

}  // namespace

void addGemAnswers(GameServer& server)
{
    server.realm().memory.get<Washes>();  // read now, as files are found on the render thread only
    server.onCall("inlaygem", inlay);
    server.onCall("remove", remove);
    // Two screens ask for it, each in its own way.
    server.onCall("compundgem", [](Player& player, const Json& call) {
        // With a count as third argument the client names the gem and its successor; otherwise all
        // arguments are gems.
        if (const int count = call.at(2).number())
            combine(player, call.at(0).text(), call.at(1).text(), count);
        else
            compose(player, call);
    });
    server.onCall("equipuplevellimit", raise);
    server.onRelayed<Cmd::tagEquipReFresh>(wash);
}

}  // namespace host
