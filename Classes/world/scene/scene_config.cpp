/*
 * Turns the scene file into SceneConfig records and answers questions about their stages and
 * monsters. ReadSceneConfig loads through the single manager: each Scene element becomes a record,
 * and each difficulty found in it adds its cost, stages, drop names and rewards. Records are
 * stored by id, while a second index groups pointers to those same records by map, so the two must
 * be emptied and filled together. Drop names are drawn from a data table through formatted texts,
 * which must therefore be ready before loading. Lookups hand out pointers into the manager's
 * storage, which end with the next load or Destroy.
 */
#include "Classes/world/scene/scene_config.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <span>

#include "Classes/data/data_tables.h"
#include "Classes/data/xml_list.h"
#include "ga/language/format_text.h"
#include "ga/resource/resource.h"

using ga::language::formatText;
using tinyxml2::XMLElement;

namespace {

// Ties a difficulty to its element in the file and to the words needed to tell currencies from
// goods among its drops.
struct Level {
    ESCENELEVEL level;
    const char* element;
    int dropRowText;  // the key of its row in the table of drops, given the scene's id
    // How its monsters name the two currencies.
    const char* gold;
    const char* money;
};
// addTableDrops uses kLevelEasy as an index into this array, so the Easy entry must stay at the
// position equal to that constant.
constexpr Level kLevels[] = {{kLevelEasy, "Easy", 10522, "gold", "money"},
                             {kLevelHard, "Hard", 10523, "Gold", "Money"},
                             {kLevelDream, "Dream", 10524, "Gold", "Money"}};
constexpr int kDropColumnText = 10525;
constexpr int kDropColumns = 8;

constexpr std::pair<ESCENEREWARDT, const char*> kRewardBlocks[] = {{FWinRewardS, "FWinRewardS"},
                                                                   {EndRewardB, "EndRewardB"},
                                                                   {EndRewardA, "EndRewardA"},
                                                                   {EndRewardS, "EndRewardS"}};
// Compared with the file's word letter by letter, capitals included. There is no entry for kExp,
// which is what an item keeps when no word matches.
constexpr std::pair<LotteryItem::Type, std::string_view> kLotteryTypes[] = {
    {LotteryItem::kMoney, "Money"}, {LotteryItem::kGold, "Gold"}, {LotteryItem::kGoods, "Goods"}};

// A value stays as it is when its attribute is missing or malformed.
struct Attributes {
    // Strings need an overload of their own, since QueryAttribute can't fill a std::string; the
    // compiler prefers it to the template for such fields.
    void operator()(const char* name, std::string& value) const
    {
        if (const char* text = element->Attribute(name))
            value = text;
    }
    template <class Number>
    void operator()(const char* name, Number& value) const
    {
        // The type of the field decides how the text is parsed: "true" sets a bool but leaves an
        // int as it was.
        element->QueryAttribute(name, &value);
    }

    const XMLElement* element;
};

// Collects names of goods only: experience and the level's two currencies are left out, and the
// set drops repeats. Case counts: "gold" is a currency with the words of Easy, but would be kept
// as goods with those of Hard.
void addDropName(std::set<std::string>& names, std::string_view name, const Level& words)
{
    if (!name.empty() && name != "Exp" && name != words.gold && name != words.money)
        names.emplace(name);
}

void addTableDrops(std::set<std::string>& names, int sceneId, const Level& level)
{
    const zConfigTable* table = GetSmonsterdropTable();
    if (!table)
        return;
    const std::string row = formatText(level.dropRowText, sceneId);
    // Columns are numbered from 1 to 8. The table is checked against the words of Easy whatever
    // the level is, unlike the drops that the file lists under its monsters.
    for (int column = 1; column <= kDropColumns; ++column)
        addDropName(names, table->cell(row, formatText(kDropColumnText, column)), kLevels[kLevelEasy]);
}

// Attributes that are absent leave the defaults of MonsterCreate, so an entry may list just what
// differs from them.
MonsterCreate readMonster(const XMLElement* element, const Level& level)
{
    MonsterCreate monster;
    const Attributes read{element};
    read("objectid", monster.objectid);
    read("mindex", monster.mindex);
    read("posx", monster.posx);
    read("posy", monster.posy);
    read("dropgoodsorigname", monster.dropgoodsorigname);
    read("goodsnumbermin", monster.goodsnumbermin);
    read("goodsnumbermax", monster.goodsnumbermax);
    read("dropgoodsodds", monster.dropgoodsodds);
    read("sleeptime", monster.sleeptime);
    read("ignoreonstage", monster.ignoreonstage);
    read("iskeymonster", monster.iskeymonster);
    read("sloweffect", monster.sloweffect);
    // Read for Easy alone; monsters of the other levels keep the default, true.
    if (level.level == kLevelEasy)
        read("firstatk", monster.firstatk);
    return monster;
}

// All stages of a level add to the same dropNames, so goods that drop in several stages appear
// once.
MonsterStage readStage(const XMLElement* element, const Level& level, std::set<std::string>& dropNames)
{
    MonsterStage stage;
    const Attributes read{element};
    read("startx", stage.startx);
    read("endx", stage.endx);
    read("transferx", stage.transferx);
    // On the other levels this stays 0, which sets no limit.
    if (level.level == kLevelEasy)
        read("stagemaxmonster", stage.stagemaxmonster);
    forEachChild(element, "monster", [&](const XMLElement* monster) {
        stage.monsters.push_back(readMonster(monster, level));
        forEachChild(monster, "dropgoods", [&](const XMLElement* goods) {
            // The name is tested first because a string_view must not be made from a null pointer.
            if (const char* name = goods->Attribute("dropgoodsorigname"))
                addDropName(dropNames, name, level);
        });
    });
    return stage;
}

// The lottery is null when the reward block lacks that element; it is dereferenced only inside the
// callback, which runs for a child of it.
std::vector<LotteryItem> readLottery(const XMLElement* lottery, const char* price)
{
    std::vector<LotteryItem> items;
    forEachChild(lottery, "LotteryItem", [&](const XMLElement* element) {
        const char* word = element->Attribute("type");
        // An element without a type adds no item, whereas one with an unknown type is added below
        // as kExp.
        if (!word)
            return;
        LotteryItem& item = items.emplace_back();
        for (const auto& [type, name] : kLotteryTypes) {
            if (name == word)
                item.type = type;
        }
        const Attributes read{element};
        read("min", item.min);
        read("max", item.max);
        read("origname", item.origname);
        // The price stands on the lottery's element, not on the item's, and is copied into each
        // item; without the attribute it is 0.
        item.cost = lottery->IntAttribute(price);
    });
    return items;
}

SceneRewards readRewards(const XMLElement* element)
{
    SceneRewards rewards;
    const Attributes read{element};
    read("dropgoodsorigname", rewards.dropgoodsorigname);
    read("TaskFinish", rewards.TaskFinish);
    read("Achiecement", rewards.Achiecement);
    read("ExpAdd", rewards.ExpAdd);
    read("dropgoodsodds", rewards.dropgoodsodds);
    read("goodsnumbermax", rewards.goodsnumbermax);
    read("goodsnumbermin", rewards.goodsnumbermin);
    rewards.moneyLottery = readLottery(element->FirstChildElement("MoneyLottery"), "usemoney");
    rewards.goldLottery = readLottery(element->FirstChildElement("GoldLottery"), "usegold");
    return rewards;
}

SeceneExpend readExpend(const XMLElement* element)
{
    SeceneExpend expend;
    const Attributes read{element};
    read("VITexpend", expend.VITexpend);
    read("allgold1", expend.allgold1);
    read("allgold2", expend.allgold2);
    read("frecover", expend.frecover);
    read("failType", expend.failType);
    read("timeOut", expend.timeOut);
    read("npcObjectID", expend.npcObjectID);
    return expend;
}

// False when it has no list of stages.
bool readLevel(SceneConfig& scene, const XMLElement* element, const Level& level)
{
    // Tested before anything is stored, because readScene gives up the whole scene when this
    // fails.
    const XMLElement* stageList = element->FirstChildElement("Stages");
    if (!stageList)
        return false;
    scene.expend[level.level] = readExpend(element);

    // Indexing creates the entry even if the list turns out empty. getSceneConfig takes this entry
    // as the sign that the scene has the level.
    auto& stages = scene.stages[level.level];
    auto& dropNames = scene.dropNames[level.level];
    forEachChild(stageList, "stage",
                 [&](const XMLElement* stage) { stages.push_back(readStage(stage, level, dropNames)); });
    // The row's key is built from the scene's id, so readScene has to read the id before it reads
    // the levels.
    addTableDrops(dropNames, scene.id, level);

    // The level gets its entry even without a Rewards element. Inside it, only the kinds found in
    // the file have one, so a reader must be ready to miss a kind.
    auto& rewards = scene.rewards[level.level];
    const XMLElement* blocks = element->FirstChildElement("Rewards");
    for (const auto& [kind, name] : kRewardBlocks) {
        if (const XMLElement* block = blocks ? blocks->FirstChildElement(name) : nullptr)
            rewards[kind] = readRewards(block);
    }
    return true;
}

// A difficulty whose element is absent is merely skipped, but one that is present without a Stages
// list makes the result empty, and the scene is lost with its other levels.
std::optional<SceneConfig> readScene(const XMLElement* element)
{
    SceneConfig scene;
    const Attributes read{element};
    scene.ischeckbag = element->IntAttribute("ischeckbag") != 0;  // a number: "true" is none
    read("mapid", scene.mapid);
    read("fightbeginscene", scene.fightbeginscene);
    read("mapnameid", scene.mapnameid);
    read("isfightmap", scene.isfightmap);
    read("bshowteammemberhphead", scene.bshowteammemberhphead);
    read("id", scene.id);
    read("transcripttype", scene.transcripttype);
    read("scenenameid", scene.scenenameid);
    read("sceneintroduceid", scene.sceneintroduceid);
    read("sceneimagesetid", scene.sceneimagesetid);
    read("sceneiconid", scene.sceneiconid);
    read("SceneType", scene.SceneType);
    read("Minx", scene.Minx);
    read("Maxx", scene.Maxx);
    read("Miny", scene.Miny);
    read("Maxy", scene.Maxy);
    read("isPVP", scene.isPVP);
    read("AngerCooling", scene.AngerCooling);
    read("MapResource", scene.MapResource);
    read("SceneAI", scene.SceneAI);
    read("ServerSceneAI", scene.ServerSceneAI);
    read("ModelList", scene.ModelList);
    read("BgMusic", scene.BgMusic);
    read("TaskFinish", scene.TaskFinish);
    read("Achiecement", scene.Achiecement);
    read("ExpAdd", scene.ExpAdd);
    read("LevelOpen", scene.LevelOpen);
    read("totalmonsternum", scene.totalmonsternum);
    read("bshowinminimap", scene.bshowinminimap);
    read("restrictionlevel", scene.restrictionlevel);
    read("huodongname", scene.huodongname);

    for (const Level& level : kLevels) {
        const XMLElement* child = element->FirstChildElement(level.element);
        if (child && !readLevel(scene, child, level))
            return {};
    }
    return scene;
}

// Those of a stage; none when there is no such stage.
std::span<const MonsterCreate> monstersOf(const SceneConfig& scene, ESCENELEVEL level, int index)
{
    const MonsterStage* stage = scene.getStage(index, level);
    // The span looks into the scene's own vector and copies nothing, so it must not outlive the
    // scene.
    return stage ? stage->monsters : std::span<const MonsterCreate>();
}

// The first of the level's monsters that matches.
template <class Matches>
const MonsterCreate* findMonster(const SceneConfig& scene, ESCENELEVEL level, Matches matches)
{
    // Goes by stage, then by order within the stage. If an id is listed in stages 0 and 2 and both
    // entries match, the one in stage 0 is given.
    for (int index = 0; index < scene.GetStageCount(level); ++index) {
        for (const MonsterCreate& monster : monstersOf(scene, level, index)) {
            if (matches(monster))
                return &monster;
        }
    }
    return nullptr;
}

}  // namespace

const MonsterStage* SceneConfig::getStage(unsigned index, ESCENELEVEL level) const
{
    const auto found = stages.find(level);
    // The index is unsigned, so a caller's -1 arrives as 4294967295 and fails the size test like
    // any other stage that doesn't exist.
    return found != stages.end() && index < found->second.size() ? &found->second[index] : nullptr;
}

int SceneConfig::GetStageCount(ESCENELEVEL level) const
{
    const auto found = stages.find(level);
    return found != stages.end() ? static_cast<int>(found->second.size()) : 0;
}

float SceneConfig::GetStageMinX(ESCENELEVEL level, int index) const
{
    // A stage that exists gives its own value even if that is 0 because the file left it out; the
    // scene's bound is used only when there is no stage.
    const MonsterStage* stage = getStage(index, level);
    return stage ? stage->startx : Minx;
}

float SceneConfig::GetStageMaxX(ESCENELEVEL level, int index) const
{
    const MonsterStage* stage = getStage(index, level);
    return stage ? stage->endx : Maxx;
}

// Entries with the values 0, 1 and 0 give 2. A stage that doesn't exist gives 0.
int SceneConfig::GetNoIgnorMonstarNumByStage(ESCENELEVEL level, int index) const
{
    return static_cast<int>(std::ranges::count_if(
        monstersOf(*this, level, index), [](const auto& entry) { return entry.ignoreonstage != 1; }));
}

int SceneConfig::GetKeyMonstarNumByStage(ESCENELEVEL level, int index) const
{
    return static_cast<int>(
        std::ranges::count(monstersOf(*this, level, index), 1, &MonsterCreate::iskeymonster));
}

bool SceneConfig::IsSlowEffect(ESCENELEVEL level, int index, uint32_t objectId) const
{
    return std::ranges::any_of(monstersOf(*this, level, index), [=](const auto& entry) {
        return entry.objectid == objectId && entry.sloweffect;
    });
}

bool SceneConfig::IsKeyMonster(ESCENELEVEL level, int index, uint32_t objectId) const
{
    return std::ranges::any_of(monstersOf(*this, level, index), [=](const auto& entry) {
        return entry.objectid == objectId && entry.iskeymonster == 1;
    });
}

bool SceneConfig::IsExistMonster(ESCENELEVEL level, uint32_t objectId) const
{
    // The flag is part of the match, so the search goes on past an ignored entry to a later one
    // with the same id that counts. The pointer becomes true when one is found.
    return findMonster(*this, level, [=](const auto& entry) {
        return entry.objectid == objectId && entry.ignoreonstage != 1;
    });
}

// Built at the first call and kept until the program ends, so the pointer may be held.
SceneConfigMgr* SceneConfigMgr::GetInstance()
{
    static SceneConfigMgr manager;
    return &manager;
}

bool SceneConfigMgr::loadfile(const std::string& file)
{
    // Emptied before the file is opened, so a failed load leaves no scenes rather than the old
    // ones.
    Destroy();
    // The elements belong to this document and die with it; the records hold copies of their
    // texts.
    tinyxml2::XMLDocument document;
    const XMLElement* root =
        ga::resource::OpenXMLDocument(file, &document) ? document.RootElement() : nullptr;
    forEachChild(root, "Scene", [this](const XMLElement* element) {
        // A scene that can't be read is skipped and the rest still load. Of two with the same id,
        // the later replaces the earlier.
        if (auto scene = readScene(element))
            m_byId[scene->id] = std::move(*scene);
    });
    // Done only when all records are in place. If id 7 came first with map 1 and then with map 2,
    // it is listed under map 2 alone. The pointers hold because a std::map never moves its
    // elements.
    for (const auto& [id, scene] : m_byId)
        m_byMap[scene.mapid][id] = &scene;
    // Tells whether the file has a Scene element, not whether any was accepted.
    return root && root->FirstChildElement("Scene");
}

void SceneConfigMgr::Destroy()
{
    // Cleared first, since its pointers lead into m_byId.
    m_byMap.clear();
    m_byId.clear();
}

const SceneConfig* SceneConfigMgr::getSceneConfig(unsigned id, ESCENELEVEL level) const
{
    const auto found = m_byId.find(static_cast<int>(id));
    return found != m_byId.end() && found->second.stages.contains(level) ? &found->second : nullptr;
}

const SceneConfig* SceneConfigMgr::getSceneConfig(unsigned id) const
{
    const auto found = m_byId.find(static_cast<int>(id));
    // A scene without any difficulty is still stored and can be seen through byId, but is not
    // given out here.
    return found != m_byId.end() && !found->second.stages.empty() ? &found->second : nullptr;
}

// The two unknown cases differ: without the scene or level the answer is false, without the
// monster in it true. If the id is listed more than once, the first entry decides.
bool SceneConfigMgr::TheMonsterIsIgnoreonstage(unsigned id, ESCENELEVEL level, uint32_t objectId) const
{
    const SceneConfig* scene = getSceneConfig(id, level);
    if (!scene)
        return false;
    const auto* monster =
        findMonster(*scene, level, [=](const auto& entry) { return entry.objectid == objectId; });
    return !monster || monster->ignoreonstage != 0;
}

void ReadSceneConfig()
{
    SceneConfigMgr::GetInstance()->loadfile("data/sceneconfig.xml");
}
