// Reads a role as the server describes it, in JSON or as a protobuf message.
#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/occupations.h"
#include "Classes/net/playerinfo.pb.h"
#include "Classes/net/record.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_source.h"
#include "Classes/world/shared_scripts.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

namespace {

// A member that only the JSON has, or that only counts there.
RoleSource::Key jsonOnly(const char* key)
{
    return {key, nullptr};
}

// The members "sprite_0", "sprite_1" and so on of a JSON object, as far as they are there.
std::vector<RoleSource> numbered(const RoleSource& object, const char* pattern, int count)
{
    std::vector<RoleSource> members;
    // Bounded by the object's real size as well, so an overlarge count from the server can't make
    // the loop run long. Numbers that are missing are passed over and leave no gap in the result.
    for (int i = 0; i < count && std::cmp_less(i, object.memberCount()); ++i)
        if (RoleSource member = object[ga::language::formatText(pattern, i).c_str()])
            members.push_back(std::move(member));
    return members;
}

// A short list leaves the remaining places as they were, and entries beyond the last place are
// ignored.
void readPlaces(const RoleSource& uuids, std::span<std::string> places)
{
    const std::vector<RoleSource> list = uuids.list();
    for (size_t i = 0; i < std::min(list.size(), places.size()); ++i)
        places[i] = list[i].toText();
}

void readProgress(const RoleSource& source, taskItem& task)
{
    source.read("taskid", task.id);
    source.read("taskstate", task.state);
    source.read("taskprocess", task.progress);
}

taskItem readStarredTask(const RoleSource& source)
{
    taskItem task;
    readProgress(source, task);
    source.read("maxprocess", task.maxProgress);
    source.read("star", task.star);
    return task;
}

// The server may still hold tasks that the tables have withdrawn.
bool isInUse(const taskItem& task)
{
    // Without the table each task counts as in use.
    const zConfigTable* table = GetTaskTable();
    return !table ||
           (table->cellToInt32(task.id, "TTYPE") > 0 && table->cellToInt32(task.id, "ISDELETE") < 1);
}

stAchieveInfo readAchievement(const RoleSource& source)
{
    stAchieveInfo achievement;
    source.read("achid", achievement.id);
    source.read("state", achievement.state);
    source.read("time", achievement.time);
    source.read("nreward", achievement.rewardTaken);
    for (const RoleSource& step : source[{"step", "steps"}].list()) {
        const int index = step["index"].toInt();
        // Filed under the index the step names and not its place in the list, so a repeated index
        // replaces the earlier step.
        achievement.steps[index] = {index, step["curstep"].toInt(), step["breach"].toInt() > 0};
    }
    return achievement;
}

stUseTitle readTitle(const RoleSource& source)
{
    stUseTitle title{.time = source["time"].toInt(), .state = source["state"].toInt()};
    Cmd::setText(title.title, source["title"].toText());
    return title;
}

// The cell parts its files with "#": "a#b" gives two.
std::vector<std::string> soundsOf(const char* cell)
{
    std::vector<std::string> files;
    ga::resource::stringtok(files, cell, "#");
    return files;
}

}  // namespace

// What the server leaves out stays as it was, unless said otherwise.
class PlayerDecoder {
public:
    explicit PlayerDecoder(CPlayer& player) : m_player(player) {}

    // False when it names no role.
    bool role(const RoleSource& source);

    // These four also serve the json_decode methods for a part that arrives alone. They don't call
    // finish(), so the final attributes aren't worked out again here.
    void items(const RoleSource& source);
    void bags(const RoleSource& source);
    void horcrux(const RoleSource& source);
    void wings(const RoleSource& source);

private:
    void mining(const RoleSource& role);
    bool identity(const RoleSource& base);
    void standing(const RoleSource& base);
    void skills(const RoleSource& source);
    void tasks(const RoleSource& source);
    void friends(const RoleSource& source);
    void titles(const RoleSource& source);
    void unionOf(const RoleSource& source);
    void variables(const RoleSource& source);
    void spirits(const RoleSource& source);
    void mapScores(const RoleSource& source);
    void team(const RoleSource& source);
    void arena(const RoleSource& source);
    void companion(const RoleSource& source);
    void finish();

    // Written to directly while reading, so there is nothing to roll back to when a later step
    // fails.
    CPlayer& m_player;
};

bool PlayerDecoder::role(const RoleSource& source)
{
    // The readers run in this order. Items come before bags, so they are in goods by the time
    // bags() tells the UI. Where a part has two keys, the first is the JSON's and the second the
    // message's.
    static const std::pair<RoleSource::Key, void (PlayerDecoder::*)(const RoleSource&)> kParts[] = {
        {{"items", "itemsys"}, &PlayerDecoder::items},
        {{"skills", "skillsys"}, &PlayerDecoder::skills},
        {{"bags", "equipsys"}, &PlayerDecoder::bags},
        {jsonOnly("tasks"), &PlayerDecoder::tasks},
        {jsonOnly("friends"), &PlayerDecoder::friends},
        {{"titles", "titlesys"}, &PlayerDecoder::titles},
        {"union", &PlayerDecoder::unionOf},
        {{"svars", "svarsys"}, &PlayerDecoder::variables},
        {{"sprite", "spritesys"}, &PlayerDecoder::spirits},
        {jsonOnly("maps"), &PlayerDecoder::mapScores},
        {jsonOnly("team"), &PlayerDecoder::team},
        {jsonOnly("arenarank"), &PlayerDecoder::arena},
        {"horcrux", &PlayerDecoder::horcrux},
        {{"wing", "wingSys"}, &PlayerDecoder::wings},
        {jsonOnly("spirit"), &PlayerDecoder::companion},
    };

    mining(source);
    const RoleSource base = source["rolebase"];
    // Nothing after this is read for a role without identity, but mining has already been stored,
    // and so may be its name and id.
    if (!identity(base))
        return false;
    standing(base);
    // A part that isn't there is skipped together with its reader, so the readers that clear old
    // data first do so only when new data has come.
    for (const auto& [key, read] : kParts)
        if (const RoleSource part = source[key])
            (this->*read)(part);
    finish();
    return true;
}

void PlayerDecoder::mining(const RoleSource& role)
{
    ShapeTraits& traits = m_player.Traits();
    if (role.json()) {
        // The position counts only if the mining flag itself was sent.
        if (role.read("ismining", traits.isMining))
            role.read("mineposx", traits.miningX);
    } else if (const RoleSource mine = role["mineinfo"]) {
        traits.isMining = mine["ismining"].toInt() != 0;
        traits.miningX = mine["mineposx"].toFloat();
    }
}

// Name, role id and account must all be there. Each is stored as soon as it is read, so a missing
// account still leaves the new name and id in place.
bool PlayerDecoder::identity(const RoleSource& base)
{
    std::string name;
    uint32_t id = 0, account = 0;
    if (!base.read("rname", name))
        return false;
    m_player.SetName(name.c_str());
    if (!base.read("roleid", id))
        return false;
    m_player.SetID(id);
    if (!base.read("accid", account))
        return false;
    m_player.m_szAccountID = std::to_string(account);
    return true;
}

void PlayerDecoder::standing(const RoleSource& base)
{
    // All of these numbers come unsigned.
    const auto read = [&](const char* key, auto& field) {
        // Reading into a uint32_t first lets one lambda serve fields of different types, and a
        // missing key leaves its field alone.
        uint32_t value = 0;
        const bool isThere = base.read(key, value);
        if (isThere)
            field = value;
        return isThere;
    };
    tagPlayerProperty& role = m_player.m_role;
    read("datainit", role.m_nDataInit);
    // The model follows from the occupation, so it is set only when one came.
    if (read("occ", role.m_nOcc))
        m_player.SetModelID(GetModelInfo(role.m_nOcc).modelId);
    read("occlevel", role.m_nOccLevel);
    read("gm", role.m_nGM);
    read("money", role.m_dwMoney);
    read("gold", role.m_dwGold);
    read("salary", role.m_dwSalary);
    read("hissalary", role.m_dwHisSalary);
    read("critters", role.m_dwCritters);
    read("essence", role.m_dwEssence);
    read("vipexp", role.m_dwVipExp);
    // Has to follow the reading of vipexp, so that the level is worked out from the new points.
    m_player.CalVipLevel();
    read("achievement", role.m_dwAchievement);
    if (int level = 0; read("level", level)) {
        m_player.SetRoleLevel(level);
        m_player.m_seen.level = level;
    }
    // Read directly, as 64 bits wouldn't fit the uint32_t of the lambda.
    base.read("exp64", role.m_qwExp);
}

void PlayerDecoder::items(const RoleSource& source)
{
    // In JSON the source is itself the list, while a message holds it in a member.
    for (const RoleSource& entry : (source.json() ? source : source["items"]).list()) {
        // A null entry ends the reading, so entries behind it are not looked at. One without a uid
        // is merely skipped.
        if (entry.json().isNull())
            break;
        std::string uuid;
        if (!entry.read("uid", uuid))
            continue;
        // A new uuid gets an empty entry that is filled at once. A known item is decoded in place,
        // so pointers to it stay valid, and items the server doesn't mention are kept.
        std::unique_ptr<CGoods>& item = m_player.m_bag.goods[uuid];
        if (!item)
            item = CGoods::Take();
        item->Decode(entry[{"item", "good"}]);
    }
}

void PlayerDecoder::skills(const RoleSource& source)
{
    PlayerSkills& skills = m_player.m_skills;
    // Levels and slots are replaced as a whole, so a skill that is no longer listed is gone. Only
    // shift keeps its value when it is missing.
    skills.levels.clear();
    skills.slots.clear();
    source.read("shift", skills.shift);
    for (const RoleSource& skill : source[{"skillarray", "skills"}].list())
        skills.levels[skill["id"].toInt()] = skill["level"].toInt();
    for (const RoleSource& slot : source[{"skillpos", "skillposes"}].list())
        skills.slots[slot["pos"].toInt()] = slot["skillid"].toInt();
}

void PlayerDecoder::bags(const RoleSource& source)
{
    readPlaces(source[{"equip", "equips"}], m_player.m_bag.equipUuid);
    // A message has no bag positions, so those from before stay.
    readPlaces(source[jsonOnly("bags")], m_player.m_bag.bagUuid);
    if (source.json() && m_player.IsMainPlayer())
        GetWorldUi().OnBagRead();
}

void PlayerDecoder::tasks(const RoleSource& source)
{
    PlayerTasks& tasks = m_player.m_tasks;
    // These two are read into the existing tasks, so members left out keep their values. The tasks
    // in lists below start from a fresh taskItem.
    readProgress(source["uniontask"], tasks.unionTask);
    readProgress(source["maintask"], tasks.main);
    for (const RoleSource& entry : source["circletask"].list()) {
        taskItem task;
        readProgress(entry, task);
        if (isInUse(task))
            tasks.circle[task.id] = task;
    }
    const std::vector<RoleSource> hunts = source["hunttask"].list();
    // Hunts are filed by their place in the list, and a withdrawn one leaves its place untouched:
    // of three with the second withdrawn, 0 and 2 are written. Daily tasks go by id.
    for (int i = 0; i < std::ssize(hunts); ++i)
        if (const taskItem task = readStarredTask(hunts[i]); isInUse(task))
            tasks.hunt[i] = task;
    for (const RoleSource& entry : source["dailytask"].list())
        if (const taskItem task = readStarredTask(entry); isInUse(task))
            tasks.daily[task.id] = task;
    // Taken as they come, without asking isInUse.
    for (const RoleSource& entry : source["sevendaytask"].list())
        tasks.sevenDay[entry["taskid"].toInt()] = readStarredTask(entry);
    if (const RoleSource box = source["chargebox"])
        m_player.m_chargeBox = {box["boxid"].toInt(), box["nstatus"].toInt(), box["opencost"].toInt(),
                                box["nreward"].toInt(), box["nduetime"].toInt()};
}

void PlayerDecoder::friends(const RoleSource& source)
{
    for (const Json& entry : source.json().items()) {
        // The list mixes two kinds of entry: one with a blackname is a blocked player, and others
        // are friends, with occupation 1 if none is given.
        if (const Json blocked = entry["blackname"]; blocked.isText())
            m_player.SaveBlockedPlayer(blocked.text());
        else
            m_player.AddFriend(entry["bonline"].boolean(), entry["level"].number(), entry["roleid"].number(),
                               entry.has("occ") ? entry["occ"].number() : 1, 0, entry["name"].text(),
                               entry["npower"].number());
    }
}

void PlayerDecoder::titles(const RoleSource& source)
{
    PlayerTitles& titles = m_player.m_titles;
    // Owned titles and achievements are emptied first, so what the server no longer lists
    // disappears.
    m_player.ClearTitle();
    titles.achievements.clear();
    for (const RoleSource& entry : source[{"acharray", "achievement"}].list())
        titles.achievements[entry["achid"].toInt()] = readAchievement(entry);
    // An entry with an empty title text is dropped.
    for (const RoleSource& entry : source[{"titlearray", "titles"}].list())
        if (const stUseTitle title = readTitle(entry); title.title[0])
            m_player.AddTitle(&title);
    if (const RoleSource current = source[jsonOnly("curtitle")])
        titles.current = readTitle(current);
    // Comes after the owned and the current titles have been read, since it shows the result of
    // both.
    if (!titles.owned.empty())
        m_player.ScreenShowTitle();
    source.read("achpoint", titles.achPoint);
}

void PlayerDecoder::unionOf(const RoleSource& source)
{
    // Here otherwise is a copy of the present value that read overwrites if the key is there:
    // without "nclass", a class of 4 stays 4.
    const auto number = [&](const char* key, int otherwise) {
        source.read(key, otherwise);
        return otherwise;
    };
    stUnionPlayerInfo& info = m_player.m_union;
    info.m_nUnionID = number("unionid", info.m_nUnionID);
    info.m_nUnionLogo = number("logo", info.m_nUnionLogo);
    info.m_nUnionPosition = number("position", info.m_nUnionPosition);
    info.m_nUnionClass = number("nclass", info.m_nUnionClass);
    info.m_nUnionDegree = number("ndegree", info.m_nUnionDegree);
    // Read last, because nameUnion looks at the class and degree just stored and may put a
    // training union's text in place of this name.
    if (std::string name; source.read("unionname", name))
        m_player.nameUnion(name, true);
}

// JSON adds to the numbers and texts that he has; a message replaces them, and has only numbers.
void PlayerDecoder::variables(const RoleSource& source)
{
    if (!source.json())
        m_player.m_vars = {};
    for (const RoleSource& entry : source[{"vars", "svars"}].list()) {
        const std::string name = entry["varsname"].toText();
        if (name.empty())
            continue;
        const uint32_t hash = PlayerVars::hash(name);
        const RoleSource value = entry[{"varvalue", "varsvalue"}];
        // A JSON value that is neither text nor number is left out, and the variable keeps what it
        // had.
        if (value.json().isText())
            m_player.SvarsSet(hash, value.toText());
        else if (value.json().isNumber() || !source.json())
            m_player.SvarsSet(hash, value.toInt());
    }
    // Must follow the loop to pick up a contribution that has just arrived.
    m_player.SetUnionContribute(m_player.GetVarInt("UNION_CONTRIBUTE_VAL"));
}

void PlayerDecoder::spirits(const RoleSource& source)
{
    // The old spirits go even if none of the new ones can be decoded. JSON numbers its spirits by
    // key, so sprite_num says how many to look for.
    m_player.ClearSpirit();
    const std::vector<RoleSource> entries = source.json()
                                                ? numbered(source, "sprite_%d", source["sprite_num"].toInt())
                                                : source["sprites"].list();
    for (const RoleSource& entry : entries) {
        auto spirit = std::make_unique<CSpirit>();
        if (spirit->Decode(entry))
            m_player.AddSprite(std::move(spirit));
    }
    // Done once all of them have been added, so that it works on the full set.
    m_player.InitSpritePos();
}

void PlayerDecoder::mapScores(const RoleSource& source)
{
    for (const RoleSource& entry : source.list()) {
        const tagMapFinishItem result{entry["mapid"].toInt(), entry["sceneid"].toInt(),
                                      entry["score"].toInt()};
        m_player.m_mapScores[result.key()] = result;
    }
}

void PlayerDecoder::team(const RoleSource& source)
{
    m_player.m_nTeamID = source.toInt();
}

void PlayerDecoder::arena(const RoleSource& source)
{
    m_player.m_arena.lev = source["lev"].toInt();
    m_player.m_arena.rank = source["rank"].toInt();
    m_player.m_arena.fightLev = source["fightlev"].toInt();
}

void PlayerDecoder::horcrux(const RoleSource& source)
{
    tagPlayerWing& horcrux = *m_player.GetWingInfo();
    const int wingCount = source["wingnum"].toInt();
    // Only with all four members is the record replaced, and that empties wingSet before the ids
    // below are inserted. Otherwise the ids join those already known.
    if (source["steps"] && source["level"] && source["curexp"] && source["allexp"])
        horcrux = {source["steps"].toInt(),
                   source["level"].toInt(),
                   source["curexp"].toInt(),
                   source["curwing"].toInt(),
                   wingCount,
                   {}};
    // A wing id of 0 stands for none.
    for (const RoleSource& wing : numbered(source, "wing%d", wingCount))
        if (wing.toInt() != 0)
            horcrux.wingSet.insert(wing.toInt());
    for (const RoleSource& wing : source[{nullptr, "wingids"}].list())
        horcrux.wingSet.insert(wing.toInt());
}

void PlayerDecoder::wings(const RoleSource& source)
{
    tagAllWingInfo& wings = *m_player.GetAllWingInfo();
    std::vector<RoleSource> entries;
    if (source.json()) {
        // If the count is missing, the one from before says how many members to look for. A
        // message needs no count, as its list has a size.
        source.read("wingdatanum", wings.curWingNum);
        entries = numbered(source, "%dwingdata", wings.curWingNum);
    } else {
        entries = source["wings"].list();
        wings.curWingNum = static_cast<int>(entries.size());
    }
    source.read("curWingID", wings.curWingID);
    for (const RoleSource& entry : entries) {
        const tagWingInfo wing{entry["id"].toInt(), entry["level"].toInt()};
        // Replaces the wing of the same id and leaves the others, so wings that aren't sent are
        // kept.
        wings.wingMap.insert_or_assign(wing.id, wing);
    }
}

void PlayerDecoder::companion(const RoleSource& source)
{
    if (!source.json().isObject())
        return;
    // The order matters: the spirit must exist before it can decode, and it is taken along only
    // with its data in place.
    m_player.NewSprit();
    m_player.m_pSpirit->Decode(source);
    m_player.takeAlong(*m_player.m_pSpirit);
}

// Runs after the parts because the sum needs gear, titles, spirits and wings. GetFinalHP reads
// that sum, and HP is then filled from the new maximum: 1000 hp without buffers gives 4000 of 4000
// in a PvP scene.
void PlayerDecoder::finish()
{
    m_player.UpdatePlayerFinalProperty();
    m_player.SetMaxHP(m_player.GetFinalHP());
    m_player.SetHP(m_player.GetMaxHP());
    m_player.SetMaxMP(m_player.GetFinalMP());
    m_player.SetMP(m_player.GetMaxMP());
    if (m_player.IsMainPlayer()) {
        m_player.PreLoadAllSkill();
        RunGuide("checklostfunction");
    }
    if (const zConfigTable* sounds = GetPlayerSoundTable()) {
        // Looked up by occupation, which standing() has set by now.
        m_player.Traits().hurtSounds = soundsOf(sounds->cell(m_player.GetOcupation(), "BeAttackSound"));
        m_player.Traits().deathSounds = soundsOf(sounds->cell(m_player.GetOcupation(), "DeadSound"));
    }
}

// False for text that can't be parsed as well as for a role without identity.
bool CPlayer::json_decode(const std::string& text)
{
    ga::console::OutputEx(11, "json Decode Player \n");
    const Json role = Json::parse(text);
    return role && PlayerDecoder(*this).role(role);
}

void CPlayer::proto_decode(const protomsg::Playerinfo& info)
{
    ga::console::OutputEx(11, "protobuf Decode Player \n");
    PlayerDecoder(*this).role(info);
}

// For items that arrive without a role. Null changes nothing.
void CPlayer::json_decode_items(const Json& items)
{
    if (items)
        PlayerDecoder(*this).items(items);
}

void CPlayer::json_decode_bags(const Json& bags)
{
    if (bags)
        PlayerDecoder(*this).bags(bags);
}

void CPlayer::json_decode_horcrux(const Json& horcrux)
{
    if (horcrux)
        PlayerDecoder(*this).horcrux(horcrux);
}

void CPlayer::json_decode_wing(const Json& wings)
{
    if (wings)
        PlayerDecoder(*this).wings(wings);
}
