// What improves equipment beside enhancing it: gems in its holes, washing, and the next level.
#include <algorithm>
#include <memory>
#include <random>

#include "Classes/data/equip_refresh_config.h"
#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/net/records/requests.h"
#include "Classes/world/rules/gear/extra_properties.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kCrystalHole = 9;
constexpr int kLines = 4;          // that can be washed
constexpr int kIsBestGem = 60895;  // text

int propertyOf(int hole)
{
    return hole == kCrystalHole ? EGP_HOLE_WEAPEAN : EGP_HOLE_GEM_1 + hole - 1;
}

bool hasHole(const Item& item, int hole)
{
    return hole == kCrystalHole ? item.properties.contains(EGP_HOLE_WEAPEAN)
                                : hole >= 1 && hole <= numberOf(item, EGP_HOLE_NUM);
}

// What the player has done to a piece: the gems in it, and the properties that he can wash.
bool isHisWork(int property)
{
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
    piece.key = better.key;
    better.properties.erase(EGP_GOODS_POWER);
    for (const auto& [property, value] : better.properties) {
        if (!isHisWork(property) || !piece.properties.contains(property))
            piece.properties[property] = value;
    }
}

class Gems {
public:
    explicit Gems(Realm& realm) : m_realm(realm) {}

    void inlay(GameLink& link, const Json& arguments)
    {
        Role* role = m_realm.player();
        const int hole = arguments.at(2).number();
        Item* piece = role ? findItem(*role, arguments.at(0).text()) : nullptr;
        const Item* gem = role ? findItem(*role, arguments.at(1).text()) : nullptr;
        if (!piece || !gem || !hasHole(*piece, hole))
            return;
        int& inHole = piece->properties[propertyOf(hole)];
        const int before = inHole;
        inHole = numberOf(*gem, EGP_GOODSID_LOW32);
        const std::string uuid = piece->uuid;
        takeItem(link, m_realm, std::string(gem->uuid), 1);
        giveGem(link, before);
        sendPiece(link, m_realm, *findItem(*role, uuid));
        callClient(link, "inlaid", std::to_string(hole));
    }

    void remove(GameLink& link, const Json& arguments)
    {
        Role* role = m_realm.player();
        const int hole = arguments.at(1).number();
        Item* piece = role ? findItem(*role, arguments.at(0).text()) : nullptr;
        if (!piece || !hasHole(*piece, hole))
            return;
        const int gem = std::exchange(piece->properties[propertyOf(hole)], 0);
        sendPiece(link, m_realm, *piece);
        giveGem(link, gem);
        callClient(link, "removed", std::to_string(hole));
    }

    // Four gems always make a better one; two and three sometimes do.
    void compose(GameLink& link, const Json& arguments)
    {
        std::vector<std::string> gems;
        for (const Json& gem : arguments.items()) {
            if (const std::string key = gem.text(); !key.empty())
                gems.push_back(key);
        }
        Role* role = m_realm.player();
        const auto hasAll = [&](const std::string& gem) {
            return countInBag(*role, gem) >= std::ranges::count(gems, gem);
        };
        if (!role || gems.size() < 2 || gems.size() > 4 || !std::ranges::all_of(gems, hasAll))
            return;
        const auto isBest = [&](const std::string& gem) {
            return *m_realm.goods().cell(gem, "nextname") == '\0';
        };
        if (std::ranges::any_of(gems, isBest))
            return tell(link, kIsBestGem);
        for (const std::string& gem : gems)
            take(link, m_realm, gem, 1);
        const std::string next =
            m_realm.goods().cell(gems[roll(0, static_cast<int>(gems.size()) - 1)], "nextname");
        const bool succeeds =
            m_realm.roll(25 * static_cast<int>(gems.size())) && give(link, m_realm, next, 1);
        callClient(link, "composed", succeeds ? next : "");
    }

    // Two to four gems of a kind, for money. The more there are, the likelier it is.
    void combine(GameLink& link, const std::string& gem, const std::string& next, int count)
    {
        constexpr int kPrice = 10000, kChances[] = {0, 0, 35, 65, 100};
        Role* role = m_realm.player();
        if (!role || count < 2 || count >= std::ssize(kChances) || countInBag(*role, gem) < count ||
            !take(link, m_realm, "money", kPrice))
            return;
        take(link, m_realm, gem, count);
        const bool succeeds = m_realm.roll(kChances[count]) && give(link, m_realm, next, 1);
        callClient(link, "combined", succeeds ? "1" : "0");
    }

    void wash(GameLink& link, const RecordReader& request)
    {
        auto wish = request.as<Cmd::tagEquipReFresh>();
        const auto locked = request.entries<int32_t>(sizeof wish, wish.lockedCount);
        Role* role = m_realm.player();
        Item* piece = role ? findItem(*role, std::string(Cmd::text(wish.uuid))) : nullptr;
        if (!piece || !pay(link, *piece, wish, static_cast<int>(locked.size())))
            return;
        piece = findItem(*role, std::string(Cmd::text(wish.uuid)));  // paying may have moved it
        const auto& kind = *m_prices.GetRefreshContent(wish.kind);
        for (int line = 0; line < kLines; ++line) {
            if (numberOf(*piece, EGP_EXTRA_1 + line) != 0 && !std::ranges::count(locked, EGP_EXTRA_1 + line))
                rollLine(*piece, line, kind);
        }
        sendPiece(link, m_realm, *piece);
        link.send(wish);
    }

    void raise(GameLink& link, const std::string& uuid)
    {
        Role* role = m_realm.player();
        Item* piece = role ? findItem(*role, uuid) : nullptr;
        const std::string next = piece ? m_realm.goods().cell(piece->key, "nextlevgoods") : "";
        if (next.empty())
            return;
        const std::string row = priceRowOf(*piece);
        const int gold = m_levelPrices.cellToInt32(row, "gold"),
                  money = m_levelPrices.cellToInt32(row, "money"),
                  materials = m_levelPrices.cellToInt32(row, "materialnum");
        if (static_cast<int64_t>(role->purse.gold) < gold ||
            static_cast<int64_t>(role->purse.money) < money ||
            (materials > 0 && !take(link, m_realm, m_levelPrices.cell(row, "materialname"), materials)))
            return;
        role->purse.gold -= gold;
        setAmount(link, m_realm, "money", role->purse.money - money);
        piece = findItem(*role, uuid);
        become(*piece, m_realm.makeItem(next, 1));
        sendPiece(link, m_realm, *piece);
        callClient(link, "raised", "");
    }

private:
    int roll(int low, int high) { return std::uniform_int_distribution(low, std::max(low, high))(m_chance); }

    void giveGem(GameLink& link, int index)
    {
        if (index != 0)
            give(link, m_realm, m_realm.goods().cellindex("index", index), 1);
    }

    bool pay(GameLink& link, const Item& piece, const Cmd::tagEquipReFresh& wish, int locked)
    {
        if (!m_hasPrices)
            m_hasPrices = m_prices.loadxml("data/baptize.xml");
        const auto* cost = m_prices.GetSpend(numberOf(piece, EGP_LEVELLIMIT),
                                             std::clamp(numberOf(piece, EGP_PINZHI), 0, 4), wish.kind);
        const auto* kind = m_prices.GetRefreshContent(wish.kind);
        if (!cost || !kind)
            return false;
        const float factor = kind->costaddon * m_prices.GetLockAddon(locked);
        return wish.payment == Cmd::tagEquipReFresh::kByStones
                   ? take(link, m_realm, cost->replacegoods,
                          static_cast<int>(static_cast<float>(cost->repalcenum) * factor))
                   : take(link, m_realm, "gold", static_cast<int>(static_cast<float>(cost->gold) * factor));
    }

    // The dearer the wash, the rarer are plain colours.
    int rollColour(const CEquipRefreshConfig::RefreshContent& kind)
    {
        int colour = 0, rest = roll(0, 99);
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
    void rollLine(Item& piece, int line, const CEquipRefreshConfig::RefreshContent& wash)
    {
        const auto choices = cellItems(m_realm.goods().cell(piece.key, "extrapropery"), 4);
        if (choices.empty())
            return;
        const std::pair<int, int> shares[] = {{m_prices.white_min, m_prices.white_max},
                                              {m_prices.blue_min, m_prices.blue_max},
                                              {m_prices.purple_min, m_prices.purple_max},
                                              {m_prices.orange_min, m_prices.orange_max},
                                              {m_prices.red_min, m_prices.red_max}};
        int &kind = piece.properties[EGP_EXTRA_1 + line], &value = piece.properties[EGP_EXTRA_VALUE_1 + line];
        const std::pair before(kind, value);
        for (int i = 0; i < 20 && std::pair(kind, value) == before; ++i) {
            const auto& choice = choices[roll(0, static_cast<int>(choices.size()) - 1)];
            const int rolled = FindExtraProperty(choice[0]);
            if (rolled == 0)
                continue;
            const int low = std::stoi(choice[2]), high = std::stoi(choice[3]);
            const int colour = rollColour(wash);
            const auto [least, most] = shares[colour];
            kind = rolled;
            value = low + (high - low) * roll(least, most) / 100;
            piece.properties[EGP_EXTRA_COLOR_1 + line] = colour;
        }
    }

    Realm& m_realm;
    std::mt19937 m_chance{20};
    CEquipRefreshConfig m_prices;
    bool m_hasPrices = false;
    zConfigTable m_levelPrices{readTable("data/equipuplevellimit.csv")};
};

}  // namespace

void addGemAnswers(GameServer& server, Realm& realm)
{
    const auto gems = std::make_shared<Gems>(realm);
    const auto answer = [&](const char* name, auto act) {
        server.setFunction(name, [gems, act](GameLink& link, const std::string& text) {
            act(*gems, link, Json::parse(text));
            return "";
        });
    };
    answer("inlaygem",
           [](Gems& gems, GameLink& link, const Json& arguments) { gems.inlay(link, arguments); });
    answer("remove", [](Gems& gems, GameLink& link, const Json& arguments) { gems.remove(link, arguments); });
    // Two screens ask for it, each in its own way.
    answer("compundgem", [](Gems& gems, GameLink& link, const Json& arguments) {
        if (const int count = arguments.at(2).number())
            gems.combine(link, arguments.at(0).text(), arguments.at(1).text(), count);
        else
            gems.compose(link, arguments);
    });
    answer("equipuplevellimit", [](Gems& gems, GameLink& link, const Json& arguments) {
        gems.raise(link, arguments.at(0).text());
    });
    server.setAnswer(Request::Relayed, 74,
                     [gems](GameLink& link, const RecordReader& request) { gems->wash(link, request); });
}

}  // namespace host
