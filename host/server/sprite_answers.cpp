// The role's sprites: draws, places in the team, and training.
#include <algorithm>
#include <memory>
#include <random>

#include "Classes/data/config_db.h"
#include "Classes/data/json.h"
#include "Classes/data/sprite_data.h"
#include "Classes/net/records/sprites.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/spirit/spirit_steps.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

using Lotto = Cmd::tagSpriteLotto;
using Training = Cmd::tagMsgSpriteFeed;

constexpr int kOncePrice = 180;  // after the free draw
constexpr int kFineQuality = 4, kBestQuality = 5;
constexpr int kMostLuck = 9;  // as the player's script has it
constexpr int kEssenceOfQuality = 20, kExperienceOfQuality = 5;

Role::Sprite* findSprite(Role& role, int type)
{
    const auto sprite = std::ranges::find(role.sprites, type, &Role::Sprite::type);
    return sprite == role.sprites.end() ? nullptr : &*sprite;
}

// With what it has gained: as many steps as that brings, up to the limit of its colour.
void climb(const SpiritSteps& steps, int colour, int& reached, int& experience)
{
    while (reached < steps.limit(colour)) {
        const int need = steps.experienceFor(colour, reached);
        if (experience < need)
            return;
        experience -= need;
        ++reached;
    }
    experience = 0;
}

class Sprites {
public:
    explicit Sprites(Realm& realm) : m_realm(realm)
    {
        constexpr int kIsDrawn = 60616;  // the text that says where one comes from
        for (const zConfigTable::Row row : realm.sprites().rows()) {
            if (realm.sprites().cellToInt32(row.key(), "GETPATH") == kIsDrawn)
                m_types.push_back(realm.sprites().cellToInt32(row.key(), "TYPE"));
        }
    }

    void draw(GameLink& link, Lotto wish)
    {
        Role* role = m_realm.player();
        const bool isOnce = wish.kind == Lotto::kOnce;
        const int price =
            role ? numberOf(*role, isOnce ? "SPRITE_LOTTO_ONE_PRICE" : "SPRITE_LOTTO_TEN_PRICE") : 0;
        if (!role || m_types.empty() || (price > 0 && !take(link, m_realm, "gold", price)))
            return;
        if (isOnce)
            setVariable(link, m_realm, "SPRITE_LOTTO_ONE_PRICE", kOncePrice);
        drawFor(link, *role, wish.kind, isOnce ? 1 : 10);
    }

    // One that was won elsewhere.
    void drawWon(GameLink& link)
    {
        Role* role = m_realm.player();
        if (!role || numberOf(*role, "jf_spritecollect") != 1)
            return;
        setVariable(link, m_realm, "jf_spritecollect", 0);
        drawFor(link, *role, Lotto::kOnce, 1);
    }

    // Two sprites may change places.
    void move(GameLink& link, Cmd::tagSpriteChange change)
    {
        Role* role = m_realm.player();
        const bool rests = change.state == 0;
        Role::Sprite* sprite = role ? findSprite(*role, rests ? change.replaced : change.chosen) : nullptr;
        if (!sprite)
            return;
        if (Role::Sprite* other = rests ? nullptr : findSprite(*role, change.replaced))
            other->state = sprite->state;
        sprite->state = change.state;
        link.send(change);
        sendSprites(link, m_realm, *role);
    }

    // Food, essence or goods for its next colour. It has no answer for what can't be done.
    void train(GameLink& link, const RecordReader& request)
    {
        auto training = request.as<Training>();
        Role* role = m_realm.player();
        Role::Sprite* sprite = role ? findSprite(*role, training.type) : nullptr;
        if (!sprite)
            return;
        if (training.kind == Training::kFeed) {
            training.amount =
                eat(link, *sprite, request.entries<Training::Food>(sizeof training, training.count));
            if (training.amount == 0)
                return;
        } else if (training.kind == Training::kAddStar) {
            if (sprite->star >= kSpiritStars.limit(sprite->colour) ||
                !take(link, m_realm, "essence", training.amount))
                return;
            sprite->starExp += training.amount;
            climb(kSpiritStars, sprite->colour, sprite->star, sprite->starExp);
        } else if (!advance(link, *sprite)) {
            return;
        }
        training.colour = sprite->colour;
        training.star = sprite->star;
        training.level = sprite->level;
        training.starExp = sprite->starExp;
        training.levelExp = sprite->levelExp;
        training.count = 0;
        link.send(training);
        tellPowerOfSprites(link, m_realm);
    }

    // What went into it comes back in part.
    void takeApart(GameLink& link, int type)
    {
        Role* role = m_realm.player();
        const Role::Sprite* found = role ? findSprite(*role, type) : nullptr;
        if (!found || found->state != 0)
            return;
        const Role::Sprite sprite = *found;
        std::erase_if(role->sprites, [type](const Role::Sprite& other) { return other.type == type; });
        sendSprites(link, m_realm, *role);
        const SpriteRefund refund =
            RefundFor({type, sprite.colour, sprite.star, sprite.level, sprite.starExp, sprite.levelExp});
        give(link, m_realm, "essence", refund.essence);
        int rest = refund.experience;
        for (auto food = kSpriteFoods.rbegin(); food != kSpriteFoods.rend(); ++food) {
            if (const int each = experienceOf(*food)) {
                give(link, m_realm, *food, rest / each);
                rest %= each;
            }
        }
    }

private:
    int experienceOf(const std::string& food) { return m_realm.makeItem(food, 1).properties[EGP_SPIRIT_EXP]; }

    // Gives the experience that it gained.
    int eat(GameLink& link, Role::Sprite& sprite, const std::vector<Training::Food>& foods)
    {
        if (sprite.level >= kSpiritLevels.limit(sprite.colour))
            return 0;
        int gained = 0;
        for (const Training::Food& food : foods) {
            const std::string key(Cmd::text(food.name));
            const int count = static_cast<int>(std::min(food.count, 9999u));
            const int price = m_realm.goods().cellToInt32(key, "useneedmoney") * count;
            const int experience = experienceOf(key);
            if (experience == 0 || std::cmp_less(m_realm.player()->purse.money, price) ||
                !take(link, m_realm, key, count))
                continue;
            take(link, m_realm, "money", price);
            gained += experience * count;
        }
        sprite.levelExp += gained;
        climb(kSpiritLevels, sprite.colour, sprite.level, sprite.levelExp);
        return gained;
    }

    bool advance(GameLink& link, Role::Sprite& sprite)
    {
        Role& role = *m_realm.player();
        const auto cost = CSpriteData::GetInstance()->GetSpriteAdvanceConsume(sprite.colour).cost;
        const auto isCovered = [&](const auto& line) {
            return countInBag(role, line.first) >= line.second.count;
        };
        if (cost.empty() || sprite.star < kSpiritStars.limit(sprite.colour) ||
            sprite.level < kSpiritLevels.limit(sprite.colour) || !std::ranges::all_of(cost, isCovered))
            return false;
        for (const auto& [key, goods] : cost)
            take(link, m_realm, key, goods.count);
        ++sprite.colour;
        sprite.star = sprite.level = 1;
        sprite.starExp = sprite.levelExp = 0;
        return true;
    }

    void drawFor(GameLink& link, Role& role, uint32_t kind, int times)
    {
        Lotto answer{};
        answer.kind = kind;
        answer.count = times;
        RecordWriter record(answer);
        int essence = 0;
        for (int i = 0; i < times; ++i) {
            const Lotto::Draw drawn = drawOne(link, role);
            essence += drawn.amount;
            record.add(drawn);
        }
        sendSprites(link, m_realm, role);
        link.send(record);
        if (essence > 0)
            give(link, m_realm, "essence", essence);
        addToVariable(link, m_realm, "FM_ADD_SRPITE_COUNT", times);
    }

    int roll(int low, int high) { return std::uniform_int_distribution(low, high)(m_chance); }

    Lotto::Draw drawOne(GameLink& link, Role& role)
    {
        Lotto::Draw drawn{};
        drawn.type = m_types[roll(0, static_cast<int>(m_types.size()) - 1)];
        // The better the rarer, but for the one that is due.
        const int luck = numberOf(role, "SPRITE_LOTTO_LUCK");
        drawn.character =
            luck > kMostLuck
                ? kFineQuality
                : std::min({roll(1, kBestQuality), roll(1, kBestQuality), roll(2, kBestQuality)});
        setVariable(link, m_realm, "SPRITE_LOTTO_LUCK", drawn.character < kFineQuality ? luck + 1 : 0);
        drawn.colour = 1;
        Role::Sprite* known = findSprite(role, drawn.type);
        if (!known) {
            role.sprites.push_back({.type = drawn.type, .quality = drawn.character});
            known = &role.sprites.back();
            drawn.kind = Lotto::kNew;
        } else {
            const bool isBetter = drawn.character > known->quality;
            drawn.kind = isBetter ? Lotto::kBetter : Lotto::kEssence;
            drawn.formerColour = known->colour;
            drawn.formerCharacter = known->quality;
            drawn.formerStar = known->star;
            if (isBetter) {
                known->quality = drawn.character;
                drawn.starExp = drawn.character * kExperienceOfQuality;
                known->starExp += drawn.starExp;
            } else {
                drawn.amount = drawn.character * kEssenceOfQuality;
            }
        }
        drawn.shownColour = known->colour;
        drawn.shownCharacter = known->quality;
        drawn.shownStar = known->star;
        return drawn;
    }

    Realm& m_realm;
    std::vector<int> m_types;
    std::minstd_rand m_chance{7};
};

}  // namespace

void tellPowerOfSprites(GameLink& link, Realm& realm)
{
    int power = 0;
    for (const Role::Sprite& known : realm.player()->sprites) {
        CSpirit sprite;
        sprite.json_decode(describe(known));
        power += sprite.GetFightPower();
    }
    setPowerOf(link, realm, "SPRITE_ALL_POWER", power);
}

void sendSprites(GameLink& link, Realm& realm, const Role& role)
{
    Cmd::tagSpriteData data{};
    data.count = static_cast<int32_t>(role.sprites.size());
    RecordWriter record(data);
    for (const Role::Sprite& sprite : role.sprites) {
        record.add(Cmd::tagSpriteData::Sprite{
            .type = sprite.type,
            .style = realm.sprites().cellToInt32(sprite.type, "STYLE"),
            .state = sprite.state,
            .colour = sprite.colour,
            .character = sprite.quality,
            .star = sprite.star,
            .level = sprite.level,
            .starExp = sprite.starExp,
            .levelExp = sprite.levelExp,
        });
    }
    link.send(record);
    tellPowerOfSprites(link, realm);
}

void callSprite(GameLink& link, Realm& realm, int type)
{
    Role& role = *realm.player();
    Role::Sprite* sprite = findSprite(role, type);
    if (!sprite)
        sprite = &role.sprites.emplace_back(Role::Sprite{.type = type, .quality = kBestQuality});
    sprite->star = kSpiritStars.limit(sprite->colour);
    sendSprites(link, realm, role);
}

void addSpriteAnswers(GameServer& server, Realm& realm)
{
    const auto sprites = std::make_shared<Sprites>(realm);
    server.setAnswer(Request::Extended, 314, [sprites](GameLink& link, const RecordReader& request) {
        sprites->draw(link, request.as<Lotto>());
    });
    server.setAnswer(Request::Extended, 317, [sprites](GameLink& link, const RecordReader& request) {
        sprites->move(link, request.as<Cmd::tagSpriteChange>());
    });
    server.setAnswer(Request::Extended, 316, [sprites](GameLink& link, const RecordReader& request) {
        sprites->train(link, request);
    });
    server.setFunction("sprite_sell", [sprites](GameLink& link, const std::string& text) {
        sprites->takeApart(link, Json::parse(text).at(0).number());
        return "";
    });
    server.setFunction("spritecollect", [sprites](GameLink& link, const std::string&) {
        sprites->drawWon(link);
        return "";
    });
}

}  // namespace host
