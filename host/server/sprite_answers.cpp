// The role's sprites: draws, places in the team, and training.
#include "host/server/sprite_answers.h"

#include <algorithm>
#include <random>
#include <ranges>

#include "Classes/data/sprite_data.h"
#include "Classes/net/records/sprites.h"
#include "Classes/world/rules/role/sprite_training.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/spirit/spirit_steps.h"
#include "host/server/game_server.h"

namespace host {

namespace {

using Lotto = Cmd::tagSpriteLotto;
using Training = Cmd::tagMsgSpriteFeed;

// In the stored price a 0 means a free draw; the first single draw replaces it with this one.
constexpr int kOncePrice = 180;  // after the free draw
constexpr int kFineQuality = 4, kBestQuality = 5;
constexpr int kMostLuck = 9;  // as the player's script has it
// Both are multiplied by the quality drawn: a repeat of quality 3 brings 60 essence, a better one
// of quality 4 brings 20 star experience.
constexpr int kEssenceOfQuality = 20, kExperienceOfQuality = 5;

// Null when he has none of that type. The pointer leads into role.sprites, so it no longer holds
// once a sprite is added or erased.
Role::Sprite* findSprite(Role& role, int type)
{
    const auto sprite = std::ranges::find(role.sprites, type, &Role::Sprite::type);
    return sprite == role.sprites.end() ? nullptr : &*sprite;
}

// With what it has gained: as many steps as that brings, up to the limit of its colour.
void climb(const SpiritSteps& steps, int colour, int& reached, int& experience)
{
    // If the steps from 1 need 10 and then 20, 25 experience leads to 2 and keeps 15 for the next
    // time. With a limit of 3, 40 leads to 3 and the last 10 are dropped below.
    while (reached < steps.limit(colour)) {
        const int need = steps.experienceFor(colour, reached);
        if (experience < need)
            return;
        experience -= need;
        ++reached;
    }
    // Only the limit leads here, so nothing is saved up towards the next colour.
    experience = 0;
}

// The dice keep their place in the sequence between draws, because drawOne takes them from the
// realm's memory. The seed is nothing but luck + 7, so equal luck starts an equal sequence.
struct Draws {
    explicit Draws(uint32_t luck) : dice(luck + 7) {}

    std::minstd_rand dice;

    // Both ends can come up. low must not be above high, which is why nobody may draw from an
    // empty list of types.
    int roll(int low, int high) { return std::uniform_int_distribution(low, high)(dice); }
};

// May be empty. Callers check that before they take a price or use up a won draw, as drawOne picks
// from the list without looking.
std::vector<int> drawnTypes(const Realm& realm)
{
    constexpr int kIsDrawn = 60616;  // the text that says where one comes from
    std::vector<int> types;
    for (const zConfigTable::Row row : realm.sprites().rows()) {
        if (realm.sprites().cellToInt32(row.key(), "GETPATH") == kIsDrawn)
            types.push_back(realm.sprites().cellToInt32(row.key(), "TYPE"));
    }
    return types;
}

// All his sprites, after any of them has changed.
void sendSprites(Player& player)
{
    // The style isn't kept with the role but read from the table by type, and the quality travels
    // under the name of character.
    const auto tell = [&](const Role::Sprite& sprite) {
        return Cmd::tagSpriteData::Sprite{
            .type = sprite.type,
            .style = player.realm.sprites().cellToInt32(sprite.type, "STYLE"),
            .state = sprite.state,
            .colour = sprite.colour,
            .character = sprite.quality,
            .star = sprite.star,
            .level = sprite.level,
            .starExp = sprite.starExp,
            .levelExp = sprite.levelExp,
        };
    };
    player.sendList(Cmd::tagSpriteData{}, std::views::transform(player.role.sprites, tell));
    // The power is summed from the same sprites, so it is told again whenever they are.
    tellPowerOfSprites(player);
}

// Makes one piece just to read what it is worth. Both callers take 0 as a sign that it can't be
// used as food.
int experienceOf(const Player& player, const std::string& food)
{
    return player.realm.makeItem(food, 1).properties[EGP_SPIRIT_EXP];
}

// Gives the experience that it gained.
int eat(Player& player, Role::Sprite& sprite, const std::vector<Training::Food>& foods)
{
    // At the limit of its colour it eats nothing, so no food is used up for experience that climb
    // would drop. train takes the 0 as a refusal.
    if (sprite.level >= kSpiritLevels.limit(sprite.colour))
        return 0;
    int gained = 0;
    for (const Training::Food& food : foods) {
        const std::string key(Cmd::text(food.name));
        // The count comes from the request. Capping it before it becomes an int keeps it positive
        // and the products below small.
        const int count = static_cast<int>(std::min(food.count, 9999u));
        const int price = player.realm.goods().cellToInt32(key, "useneedmoney") * count;
        const int experience = experienceOf(player, key);
        // Taking the food stands last, so it is only touched when it is worth something and he can
        // pay for it. A food that fails is passed over, and the rest are still eaten.
        if (experience == 0 || std::cmp_less(player.role.purse.money, price) || !player.take(key, count))
            continue;
        player.take("money", price);
        gained += experience * count;
    }
    sprite.levelExp += gained;
    climb(kSpiritLevels, sprite.colour, sprite.level, sprite.levelExp);
    // The whole gain, even if climb reached the limit and dropped some of it.
    return gained;
}

bool advance(Player& player, Role::Sprite& sprite)
{
    // The cost belongs to the colour it has now. An empty one means that it can't go further.
    const auto cost = CSpriteData::GetInstance()->GetSpriteAdvanceConsume(sprite.colour).cost;
    const auto isCovered = [&](const auto& line) {
        return countInBag(player.role, line.first) >= line.second.count;
    };
    // Stars and level must both be full, and every line of the cost covered, before anything is
    // taken. So a refusal costs nothing.
    if (cost.empty() || sprite.star < kSpiritStars.limit(sprite.colour) ||
        sprite.level < kSpiritLevels.limit(sprite.colour) || !std::ranges::all_of(cost, isCovered))
        return false;
    for (const auto& [key, goods] : cost)
        player.take(key, goods.count);
    ++sprite.colour;
    // Stars and level are counted anew within each colour, from 1 and with no experience carried
    // over.
    sprite.star = sprite.level = 1;
    sprite.starExp = sprite.levelExp = 0;
    return true;
}

Lotto::Draw drawOne(Player& player)
{
    Lotto::Draw drawn{};
    Draws& draws = player.realm.memory.get<Draws>(player.realm.luck);
    const std::vector<int> types = drawnTypes(player.realm);
    // types must not be empty here: with no entries the range would be 0 to -1.
    drawn.type = types[draws.roll(0, static_cast<int>(types.size()) - 1)];
    // The better the rarer, but for the one that is due.
    const int luck = player.number("SPRITE_LOTTO_LUCK");
    // Taking the least of three makes high ones rare: a 5 needs all three, 1/5 * 1/5 * 1/4 or one
    // in 100, and a 4 or better comes in 2/5 * 2/5 * 2/4, or 8 of 100. The draw that is due skips
    // the dice and is exactly 4.
    drawn.character = luck > kMostLuck ? kFineQuality
                                       : std::min({draws.roll(1, kBestQuality), draws.roll(1, kBestQuality),
                                                   draws.roll(2, kBestQuality)});
    // Counts the draws in a row below 4. Ten of them lead from 0 to 10, which is above kMostLuck,
    // so the eleventh is the one that is due; a lucky 4 or 5 before that also starts the count
    // again.
    player.set("SPRITE_LOTTO_LUCK", drawn.character < kFineQuality ? luck + 1 : 0);
    drawn.colour = 1;
    Role::Sprite* known = findSprite(player.role, drawn.type);
    if (!known) {
        // Adding may move the whole vector, so the pointer is taken from the new last element
        // afterwards.
        player.role.sprites.push_back({.type = drawn.type, .quality = drawn.character});
        known = &player.role.sprites.back();
        drawn.kind = Lotto::kNew;
    } else {
        // An equal quality isn't better and turns into essence.
        const bool isBetter = drawn.character > known->quality;
        drawn.kind = isBetter ? Lotto::kBetter : Lotto::kEssence;
        // What it was has to be noted before the quality is raised below.
        drawn.formerColour = known->colour;
        drawn.formerCharacter = known->quality;
        drawn.formerStar = known->star;
        if (isBetter) {
            known->quality = drawn.character;
            drawn.starExp = drawn.character * kExperienceOfQuality;
            // No star is gained here. The experience waits until essence is added in train, where
            // climb counts it too.
            known->starExp += drawn.starExp;
        } else {
            // Only noted in the draw; drawFor adds these up and gives them.
            drawn.amount = drawn.character * kEssenceOfQuality;
        }
    }
    // Taken after the change, so a better draw shows the new quality beside the former one.
    drawn.shownColour = known->colour;
    drawn.shownCharacter = known->quality;
    drawn.shownStar = known->star;
    return drawn;
}

void drawFor(Player& player, uint32_t kind, int times)
{
    std::vector<Lotto::Draw> drawn;
    int essence = 0;
    for (int i = 0; i < times; ++i) {
        drawn.push_back(drawOne(player));
        // Only repeats carry an amount. Repeats of quality 1, 2 and 3 among ten draws make 20 + 40
        // + 60 = 120 essence, given in one go below.
        essence += drawn.back().amount;
    }
    sendSprites(player);
    Lotto answer{};
    answer.kind = kind;
    player.sendList(answer, drawn);
    if (essence > 0)
        player.give("essence", essence);
    // Counts draws, not requests: ten at once add 10.
    player.add("FM_ADD_SRPITE_COUNT", times);
}

void draw(Player& player, Lotto wish)
{
    // Every kind but kOnce is treated as ten draws.
    const bool isOnce = wish.kind == Lotto::kOnce;
    const int price = player.number(isOnce ? "SPRITE_LOTTO_ONE_PRICE" : "SPRITE_LOTTO_TEN_PRICE");
    // The types are checked first, so no gold goes when there is nothing to draw. A price of 0
    // skips the payment.
    if (drawnTypes(player.realm).empty() || (price > 0 && !player.take("gold", price)))
        return;
    // Set after each single draw, which ends the free one. The price for ten stays as it is.
    if (isOnce)
        player.set("SPRITE_LOTTO_ONE_PRICE", kOncePrice);
    drawFor(player, wish.kind, isOnce ? 1 : 10);
}

// One that was won elsewhere.
void drawWon(Player& player)
{
    if (player.number("jf_spritecollect") != 1 || drawnTypes(player.realm).empty())
        return;
    // Cleared before the draw, so one win gives one draw. If nothing can be drawn, the return
    // above leaves it for later.
    player.set("jf_spritecollect", 0);
    drawFor(player, Lotto::kOnce, 1);
}

// Two sprites may change places.
void move(Player& player, Cmd::tagSpriteChange change)
{
    // State 0 means out of the team, and then the request names the sprite as the replaced one
    // instead of the chosen one.
    const bool rests = change.state == 0;
    Role::Sprite* sprite = findSprite(player.role, rests ? change.replaced : change.chosen);
    if (!sprite)
        return;
    // Must come before the chosen one gets its new state. If that rested at 0 and takes place 2,
    // the replaced one gets 0 and rests; if it stood at 1, the two swap 1 and 2.
    if (Role::Sprite* other = rests ? nullptr : findSprite(player.role, change.replaced))
        other->state = sprite->state;
    sprite->state = change.state;
    player.send(change);
    sendSprites(player);
}

// Food, essence or goods for its next colour. It has no answer for what can't be done.
void train(Player& player, Training training, const RecordReader& request)
{
    Role::Sprite* sprite = findSprite(player.role, training.type);
    if (!sprite)
        return;
    if (training.kind == Training::kFeed) {
        // The entries of food follow right behind the record. Its amount is overwritten with the
        // experience gained, which goes back in the answer.
        training.amount =
            eat(player, *sprite, request.entries<Training::Food>(sizeof training, training.count));
        if (training.amount == 0)
            return;
    } else if (training.kind == Training::kAddStar) {
        // The essence is taken last, so a sprite with all its stars costs him none.
        if (sprite->star >= kSpiritStars.limit(sprite->colour) || !player.take("essence", training.amount))
            return;
        sprite->starExp += training.amount;
        climb(kSpiritStars, sprite->colour, sprite->star, sprite->starExp);
    } else if (!advance(player, *sprite)) {
        return;
    }
    // The request itself becomes the answer, with the sprite's new values filled in.
    training.colour = sprite->colour;
    training.star = sprite->star;
    training.level = sprite->level;
    training.starExp = sprite->starExp;
    training.levelExp = sprite->levelExp;
    // No food follows the answer, so its count must not stay as it came.
    training.count = 0;
    player.send(training);
    tellPowerOfSprites(player);
}

// What went into it comes back in part.
void takeApart(Player& player, int type)
{
    const Role::Sprite* found = findSprite(player.role, type);
    // One that has a place in the team must rest first.
    if (!found || found->state != 0)
        return;
    // A copy, as erasing destroys what found points to and the refund still needs its values.
    const Role::Sprite sprite = *found;
    std::erase_if(player.role.sprites, [type](const Role::Sprite& other) { return other.type == type; });
    sendSprites(player);
    const SpriteRefund refund =
        RefundFor({type, sprite.colour, sprite.star, sprite.level, sprite.starExp, sprite.levelExp});
    player.give("essence", refund.essence);
    int rest = refund.experience;
    // Goes from the last food to the first and gives as many whole ones as fit. If the last is
    // worth 100 and the one before it 30, 250 comes back as 2 and 1; the remaining 20 are lost if
    // no other food is small enough.
    for (auto food = kSpriteFoods.rbegin(); food != kSpriteFoods.rend(); ++food) {
        // Skips what is worth nothing, which also keeps the division from failing.
        if (const int each = experienceOf(player, *food)) {
            player.give(*food, rest / each);
            rest %= each;
        }
    }
}

}  // namespace

void tellPowerOfSprites(Player& player)
{
    int power = 0;
    for (const Role::Sprite& known : player.role.sprites) {
        CSpirit sprite;
        // Each one is passed as JSON to the class that reckons its power, so no second formula is
        // kept here. Resting sprites count as well.
        sprite.json_decode(describe(known));
        power += sprite.GetFightPower();
    }
    player.setPowerOf("SPRITE_ALL_POWER", power);
}

void callSprite(Player& player, int type)
{
    Role::Sprite* sprite = findSprite(player.role, type);
    // A new one gets the best quality. One he already has keeps its quality, colour and level and
    // only has its stars filled.
    if (!sprite)
        sprite = &player.role.sprites.emplace_back(Role::Sprite{.type = type, .quality = kBestQuality});
    sprite->star = kSpiritStars.limit(sprite->colour);
    sendSprites(player);
}

void addSpriteAnswers(GameServer& server)
{
    server.on<Lotto>(draw);
    server.on<Cmd::tagSpriteChange>(move);
    server.on<Training>(train);
    server.onCall("sprite_sell", takeApart);
    server.onCall("spritecollect", drawWon);
}

}  // namespace host
