/*
 * Turns a role into the two forms that clients get, and holds the lookups and small rules that
 * other code applies to roles and items. The describe() overloads build nested JSON for the role's
 * own client, while describeToOthers() fills a protobuf message with a smaller selection through
 * the add... helpers. Both only read the role. The lookups treat absent entries as defaults,
 * whereas findItem() and findAmount() hand out pointers into the role, through which callers can
 * change it.
 */
#include "host/server/role.h"

#include <algorithm>
#include <utility>

#include "Classes/data/good_property.h"
#include "Classes/data/json.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/world/rules/gear/upgrade_cost.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "host/server/game_server.h"
#include "host/server/scenes.h"

namespace host {

namespace {

// One table serves both describeBase() and findAmount(), so a new row is at once described to the
// client and can be found by name. The key differs from the name only for "exp", which is
// described as "exp64".
constexpr struct {
    const char* name;
    uint32_t Role::Purse::*amount;
    const char* key = name;  // in the role's description
} kAmounts[] = {
    {"money", &Role::Purse::money},
    {"gold", &Role::Purse::gold},
    {"salary", &Role::Purse::salary},
    {"hissalary", &Role::Purse::hisSalary},
    {"critters", &Role::Purse::critters},
    {"essence", &Role::Purse::essence},
    {"achievement", &Role::Purse::achievement},
    {"exp", &Role::Purse::exp, "exp64"},
    {"vipexp", &Role::Purse::vipExp},
};

// An array of what `make` gives for each element.
template <class Range, class Make>
Json listOf(const Range& range, Make make)
{
    // Starting from an array means that an empty range still yields a list.
    Json list = Json::array();
    for (const auto& element : range)
        list.append(make(element));
    return list;
}

// Of a map: objects with its keys and values under these names.
template <class Map>
Json pairsOf(const Map& map, const char* key, const char* value)
{
    // A map of skills {7: 2} with the names "id" and "level" becomes [{"id": 7, "level": 2}], in
    // the order of the map's keys.
    return listOf(map, [&](const auto& pair) {
        return Json::object({{key, pair.first}, {value, pair.second}});
    });
}

Json describeBase(const Role& role)
{
    // The account id is the same constant for each role here; describeToOthers() puts the role's
    // own id in its place.
    Json base = Json::object({{"rname", role.name},
                              {"roleid", role.id},
                              {"accid", kAccountId},
                              {"datainit", 1},
                              {"occ", role.occupation},
                              {"occlevel", role.occupationLevel},
                              {"level", role.level}});
    for (const auto& [name, amount, key] : kAmounts)
        base.set(key, role.purse.*amount);
    return base;
}

Json describeSprites(const Role& role)
{
    // Sprites aren't an array but numbered members beside their count: two of them give
    // "sprite_num" 2, "sprite_0" and "sprite_1".
    Json sprites = Json::object({{"sprite_num", role.sprites.size()}});
    int place = 0;
    for (const Role::Sprite& sprite : role.sprites)
        sprites.set(("sprite_" + std::to_string(place++)).c_str(), describe(sprite));
    return sprites;
}

Json describeWings(const Role& role)
{
    Json wings = Json::object({{"wingdatanum", role.wings.size()}, {"curWingID", role.wornWing}});
    int place = 0;
    // The number comes first in these keys, as in "0wingdata", but last in those of
    // describeHorcrux(), as in "wing0". Both number the wings in ascending order of id.
    for (const auto& [id, level] : role.wings)
        wings.set((std::to_string(place++) + "wingdata").c_str(),
                  Json::object({{"id", id}, {"level", level}}));
    return wings;
}

Json describeHorcrux(const Role& role)
{
    // The role keeps a single experience value, which fills both "curexp" and "allexp";
    // addCompany() does the same.
    Json horcrux = Json::object({{"steps", role.horcrux.step},
                                 {"level", role.horcrux.level},
                                 {"curexp", role.horcrux.experience},
                                 {"allexp", role.horcrux.experience},
                                 {"curwing", role.wornWing},
                                 {"wingnum", role.wings.size()}});
    int place = 0;
    for (const auto& [id, level] : role.wings)
        horcrux.set(("wing" + std::to_string(place++)).c_str(), id);
    return horcrux;
}

void addEquipment(const Role& role, protomsg::Playerinfo& info)
{
    for (const std::string& uuid : role.equipment) {
        // Added before the search and even when empty, so that the position in this list remains
        // the place on the body.
        info.mutable_equipsys()->add_equips(uuid);
        const auto item = std::ranges::find(role.items, uuid, &Item::uuid);
        // An empty place, or a uuid without an item, keeps its entry in the list above but brings
        // no item details.
        if (item == role.items.end())
            continue;
        protomsg::Item& worn = *info.mutable_itemsys()->add_items();
        worn.set_uid(uuid);
        worn.mutable_good()->set_uuid(uuid);
        worn.mutable_good()->set_oriname(item->key);
        for (const auto& [id, value] : item->properties) {
            protomsg::Property& property = *worn.mutable_good()->add_properties();
            property.set_pid(id);
            property.set_pvalue(value);
        }
    }
}

void addSkills(const Role& role, protomsg::Playerinfo& info)
{
    for (const auto& [id, level] : role.skills) {
        protomsg::Skill& skill = *info.mutable_skillsys()->add_skills();
        skill.set_id(id);
        skill.set_level(level);
    }
    // Slots name skills by id only; their levels are in the list filled above.
    for (const auto& [slot, id] : role.skillSlots) {
        protomsg::SkillPos& place = *info.mutable_skillsys()->add_skillposes();
        place.set_pos(slot);
        place.set_skillid(id);
    }
}

void addCompany(const Role& role, protomsg::Playerinfo& info)
{
    // Unlike describe() for a sprite, this leaves out the experience towards the next level and
    // star.
    for (const Role::Sprite& known : role.sprites) {
        protomsg::Sprite& sprite = *info.mutable_spritesys()->add_sprites();
        sprite.set_type(known.type);
        sprite.set_state(known.state);
        sprite.set_level(known.level);
        sprite.set_star(known.star);
        sprite.set_color(known.colour);
        sprite.set_character(known.quality);
    }
    info.mutable_wingsys()->set_curwingid(role.wornWing);
    for (const auto& [id, level] : role.wings) {
        protomsg::Wing& wing = *info.mutable_wingsys()->add_wings();
        wing.set_id(id);
        wing.set_level(level);
    }
    protomsg::Horcrux& horcrux = *info.mutable_horcrux();
    horcrux.set_steps(role.horcrux.step);
    horcrux.set_level(role.horcrux.level);
    horcrux.set_curexp(role.horcrux.experience);
    horcrux.set_allexp(role.horcrux.experience);
}

void addHonours(const Role& role, protomsg::Playerinfo& info)
{
    for (const auto& [name, isWorn] : role.titles) {
        protomsg::Title& title = *info.mutable_titlesys()->add_titles();
        title.set_title(name);
        title.set_state(isWorn);
    }
    // Filled in for a role without a guild too, then with id 0.
    protomsg::Union& guild = *info.mutable_union_();
    guild.set_unionid(role.guild.id);
    guild.set_unionname(role.guild.name);
    guild.set_logo(role.guild.logo);
    guild.set_position(role.guild.office);
    // The only one of the role's variables that others get; the own client receives them all.
    protomsg::SVarSys::SVar& power = *info.mutable_svarsys()->add_svars();
    power.set_varsname("PLAYER_POWER");
    power.set_varsvalue(numberOf(role, "PLAYER_POWER"));
}

}  // namespace

int numberOf(const Item& item, int property)
{
    // A missing property and a stored 0 look alike to callers. Where the difference matters, as in
    // countOf(), the map has to be searched directly.
    const auto found = item.properties.find(property);
    return found == item.properties.end() ? 0 : found->second;
}

int numberOf(const Role& role, const std::string& name)
{
    const auto found = role.variables.find(name);
    // A variable that holds text counts as 0 too, even if the text consists of digits, since
    // get_if gives null for the other type.
    const int* number = found == role.variables.end() ? nullptr : std::get_if<int>(&found->second);
    return number ? *number : 0;
}

Item* findItem(Role& role, const std::string& uuid)
{
    const auto item = std::ranges::find(role.items, uuid, &Item::uuid);
    // Points into the vector role.items, so it must not be kept while items are added or removed.
    return item == role.items.end() ? nullptr : &*item;
}

int countOf(const Item& item)
{
    // Not numberOf(), because an item without this property stands for one, while a stored 0 stays
    // 0.
    const auto count = item.properties.find(EGP_CURRENTACCOUNT);
    return count == item.properties.end() ? 1 : count->second;
}

EquipGrade gradeOf(const Item& piece)
{
    // Missing properties become 0 in the grade. The order is quality, level limit, place.
    return {numberOf(piece, EGP_PINZHI), numberOf(piece, EGP_LEVELLIMIT), numberOf(piece, EGP_EQUIPPOS)};
}

std::string priceRowOf(const Item& piece)
{
    return std::to_string(numberOf(piece, EGP_LEVELLIMIT)) + "_" + QualityWord(numberOf(piece, EGP_PINZHI));
}

void fitHoles(Item& piece)
{
    constexpr int kMostHoles = 6;
    // The holes that are open by right. The loop then looks only at those beyond them.
    int holes = numberOf(piece, EGP_ORIGINAL_HOLE_NUM) + CountHolesOpenedBy(numberOf(piece, EGP_GOODSLEVEL));
    for (int hole = holes + 1; hole <= kMostHoles; ++hole) {
        // Relies on the properties of the gems having consecutive numbers, from EGP_HOLE_GEM_1 for
        // the first hole.
        if (numberOf(piece, EGP_HOLE_GEM_1 + hole - 1) != 0)
            holes = hole;
    }
    // The sum alone may exceed the limit: 4 original holes and 3 from the level would be 7, and
    // the loop wouldn't run at all.
    piece.properties[EGP_HOLE_NUM] = std::min(holes, kMostHoles);
}

bool beginsPeriod(Role& role, const std::string& ofWhat, uint32_t start)
{
    // When first asked about, a period counts as last seen when this server came to know the role.
    // Known since 250, a role gets false for a start at 200, and true for one at 300.
    uint32_t& last = role.periods.try_emplace(ofWhat, role.knownSince).first->second;
    // Compares the old time and stores the later one in a single step. With 100 stored, a start at
    // 200 gives true and stores 200; asking again gives false. An earlier start, such as 150,
    // gives false and doesn't set the time back, so nothing is settled twice.
    return std::exchange(last, std::max(last, start)) < start;
}

bool hasWon(const Role& role, int stage)
{
    const auto score = role.scores.find(stage);
    // A stage without an entry and an open one with score 0 both count as not won.
    return score != role.scores.end() && score->second > 0;
}

int powerOf(const Role& role)
{
    // The power isn't worked out here but read from the variable, so it is 0 until that has been
    // set.
    return numberOf(role, "PLAYER_POWER");
}

int countInBag(Role& role, const std::string& key)
{
    int count = 0;
    for (const std::string& uuid : role.bag) {
        // Goes by the bag's places, as role.items also holds what is worn. Empty places find no
        // item and are skipped. Two stacks of 5 and an item without a count add up to 11.
        if (const Item* item = findItem(role, uuid); item && item->key == key)
            count += countOf(*item);
    }
    return count;
}

uint32_t* findAmount(Role::Purse& purse, const std::string& name)
{
    // As the game's goods are called.
    if (name == "shengmingjinghua")
        return &purse.essence;
    if (name == "molijinghua")
        return &purse.critters;
    // Matches the name and not the key, so "exp" is found but "exp64" isn't. The pointer leads
    // into the purse that was passed in and is valid as long as that is.
    for (const auto& row : kAmounts)
        if (name == row.name)
            return &(purse.*row.amount);
    return nullptr;
}

Json describe(const Item& item)
{
    return Json::object({{"origname", item.key},
                         {"uuid", item.uuid},
                         {"propertyarray", pairsOf(item.properties, "pid", "pvalue")}});
}

Json describe(const Role::Sprite& sprite)
{
    return Json::object({{"type", sprite.type},
                         {"state", sprite.state},
                         {"level", sprite.level},
                         {"star", sprite.star},
                         {"colour", sprite.colour},
                         {"character", sprite.quality},
                         {"levelexp", sprite.levelExp},
                         {"starexp", sprite.starExp}});
}

Json describe(const Role::Variable& value)
{
    // Numbers stay numbers and texts stay texts, so the client can tell which kind a variable has.
    return std::visit([](const auto& held) { return Json(held); }, value);
}

Json describe(const Role& role)
{
    const auto text = [](const std::string& uuid) { return Json(uuid); };
    const auto item = [](const Item& item) {
        // The uuid appears twice: as "uid" out here and as "uuid" within the item.
        return Json::object({{"uid", item.uuid}, {"item", describe(item)}});
    };
    const auto title = [](const auto& title) {
        return Json::object({{"title", title.first}, {"time", 0}, {"state", int{title.second}}});
    };
    const auto achievement = [](const auto& entry) {
        const Role::Achievement& achievement = entry.second;
        // Progress is told as a list with a single step, numbered 1, just as sendAchievement()
        // sends it.
        const Json step = Json::object(
            {{"index", 1}, {"curstep", achievement.progress}, {"breach", int{achievement.isReached}}});
        Json steps = Json::array();
        steps.append(step);
        // Here the state is only 1 or 2, and whether the reward was taken is told by "nreward"
        // alone; the special state for that is used in updates.
        return Json::object({{"achid", entry.first},
                             {"state", achievement.isReached ? 2 : 1},
                             {"nreward", int{achievement.isRewarded}},
                             {"step", steps}});
    };
    const auto score = [](const auto& score) {
        // Only the scene's id is stored with a score; its chapter is looked up by factsOf().
        return Json::object(
            {{"mapid", factsOf(score.first).chapter}, {"sceneid", score.first}, {"score", score.second}});
    };
    // Shared by daily tasks and bounties; for a daily task the stars are normally just the default
    // 0.
    const auto errand = [](const Role::Errand& errand) {
        return Json::object({{"taskid", errand.id},
                             {"taskstate", errand.state},
                             {"taskprocess", errand.progress},
                             {"maxprocess", errand.goal},
                             {"star", errand.stars}});
    };
    const auto variable = [](const auto& variable) {
        return Json::object({{"varsname", variable.first}, {"varvalue", describe(variable.second)}});
    };
    // Equipment and bag list uuids only, whose details the client finds under "items". Empty
    // places stay in both lists as "", so that positions keep their meaning. Mails, friends and
    // salary tasks are among what isn't described here.
    return Json::object({
        {"rolebase", describeBase(role)},
        {"items", listOf(role.items, item)},
        {"bags", Json::object({{"equip", listOf(role.equipment, text)}, {"bags", listOf(role.bag, text)}})},
        {"skills", Json::object({{"skillarray", pairsOf(role.skills, "id", "level")},
                                 {"skillpos", pairsOf(role.skillSlots, "pos", "skillid")}})},
        {"titles", Json::object({{"titlearray", listOf(role.titles, title)},
                                 {"acharray", listOf(role.achievements, achievement)},
                                 {"achpoint", role.achievementPoints}})},
        {"union", Json::object({{"unionid", role.guild.id},
                                {"unionname", role.guild.name},
                                {"logo", role.guild.logo},
                                {"position", role.guild.office}})},
        {"tasks", Json::object({{"maintask", Json::object({{"taskid", role.mainTask.id},
                                                           {"taskstate", role.mainTask.state}})},
                                {"circletask", pairsOf(role.sideTasks, "taskid", "taskstate")},
                                {"dailytask", listOf(role.dailyTasks, errand)},
                                {"hunttask", listOf(role.bounties, errand)}})},
        {"maps", listOf(role.scores, score)},
        {"svars", Json::object({{"vars", listOf(role.variables, variable)}})},
        {"sprite", describeSprites(role)},
        {"wing", describeWings(role)},
        {"horcrux", describeHorcrux(role)},
    });
}

std::string describeToOthers(const Role& role)
{
    protomsg::Playerinfo info;
    protomsg::Rolebase& base = *info.mutable_rolebase();
    base.set_rname(role.name);
    base.set_roleid(static_cast<int32_t>(role.id));
    base.set_accid(static_cast<int32_t>(role.id));
    base.set_occ(role.occupation);
    base.set_occlevel(role.occupationLevel);
    base.set_level(role.level);
    // Of the whole purse, this is the only amount that others learn.
    base.set_vipexp(static_cast<int32_t>(role.purse.vipExp));
    addEquipment(role, info);
    addSkills(role, info);
    addCompany(role, info);
    addHonours(role, info);
    // The result is binary and may contain zero bytes, so it must be handled by its length and not
    // as a C string.
    return info.SerializeAsString();
}

}  // namespace host
