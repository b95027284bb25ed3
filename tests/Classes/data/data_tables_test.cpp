/*
 * Checks the loaders that turn CSV and XML files into the structures the game reads. The first
 * test loads the sample world as a whole; the others write a few small files into a temporary
 * folder, make it the packaged root, load, and compare single values, above all defaults and
 * limits. Loaded data sits in globals and singletons that outlast a test, so a test has to unload,
 * hide or overwrite what an earlier one may have left. Texts need ga::language to be initialised
 * before names are looked up.
 */
#include "Classes/data/data_tables.h"

#include <filesystem>
#include <set>

#include "Classes/data/client_defaults.h"
#include "Classes/data/road_map.h"
#include "Classes/data/skill_set.h"
#include "Classes/data/sprite_data.h"
#include "Classes/data/tower_config.h"
#include "ga/language/language.h"
#include "platform/files.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

using testing::IsNull;
using testing::NotNull;
using testing::StrEq;
using testing::StrNe;

// Ties the sample folder to the loaders: a CSV file that no table reads, or a table that comes out
// empty, fails here.
TEST(DataTablesTest, LoadWhatTheSampleWorldHas)
{
    platform::files::setPackagedResources(sourcePath("sample"));
    ga::language::Init(false);
    LoadDataTables();

    // Including the list with this DATA_TABLE makes one pair of file name and loaded table for
    // each entry. The getters run here, so the map has to be built after LoadDataTables. A listed
    // table without a sample file passes, as the loop below goes through the files.
    const std::map<std::string, zConfigTable*> tables = {
        {"data/spriteup_new.csv", celldb("spriteup_new")},  // for scripts
#define DATA_TABLE(name, file, getter) {file, getter()},
#include "Classes/data/data_tables.inc"
    };
    for (const auto& file : std::filesystem::directory_iterator(sourcePath("sample/data"))) {
        if (file.path().extension() != ".csv")
            continue;
        const auto table = tables.find("data/" + file.path().filename().string());
        ASSERT_NE(table, tables.end()) << file << " is read by nobody";
        ASSERT_THAT(table->second, NotNull()) << file;
        EXPECT_GT(table->second->rowcount(), 0) << file;
    }
    // Each item's nameid must lead to a text that isn't empty.
    for (const auto row : GetGoodsTable()->rows())
        EXPECT_THAT(ga::language::GetStringByID(GetGoodsTable()->cellToInt32(row.key(), "nameid")), StrNe(""))
            << row.key();

    // Nothing in this test loads the tower or the power display separately, so LoadDataTables has
    // to bring both.
    EXPECT_THAT(GetFloorInfo(3), NotNull());
    EXPECT_TRUE(getTotalPowerShown("EquipShow"));
    EXPECT_EQ(CRoadMapManager::GetInstance()->Init(), 1);
    for (const auto row : GetSkillTable()->rows())
        EXPECT_THAT(CSkillSet::GetInstance()->GetSkillStagesInfo(atoi(row.key())), NotNull()) << row.key();
    // Comes after LoadDataTables, because it builds its data from the tables.
    ReadSpiritData();
    EXPECT_EQ(CSpriteData::GetInstance()->positions().size(), 9u);
    ga::language::Destroy();
}

TEST(DataTablesTest, KeepWhatFightsReadByLevelAndSkill)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    // Row 1 also carries the two scales that end up in globals. Row 101 lies above the highest
    // level and is there to be ignored.
    folder.write("data/playerattribute.csv",
                 "note\nID,HP,BaseValue,MAX_BE_HURT_NUM,ATTACKSCALE,DEFENSESCALE\n1,200,0.5,90.9,1.5,3\n"
                 "99,9900,\n100,10000,\n101,1,\n");
    // A row is a level, and a column name joins a skill number and a property: 350_hp in row 50 is
    // the hp of skill 350 at level 50.
    folder.write("data/skillupgrade.csv",
                 "note\nID,1_power,1_powervalue,350_hp,350_hs\n1,7,1.25,,\n50,8,2.5,-30,40\n");
    folder.write("data/skill.csv", "note\nID,X_LEFT_DISTANCE\n12,1.5\n");
    // Needed first, since loading keeps levels that the new file lacks; those of another test
    // would otherwise show up here.
    UnloadDataTables();
    LoadDataTables();

    EXPECT_EQ(g_attackScale, 1.5f);
    EXPECT_EQ(g_defenseScale, 3.0f);
    // 90.9 loses its fraction and becomes 90.
    EXPECT_EQ(GetPlayerBaseProperty(1)->m_maxBehurtHP, 90u);
    EXPECT_EQ(GetPlayerBaseProperty(1)->m_sanbixishu, 0.5f);
    // Level 2 has no row and reads 0. Levels outside 1 to 100 get the values of level 100, so 101
    // gives 10000 and not the 1 from its row.
    const std::pair<int, uint32_t> hpByLevel[] = {{1, 200},     {2, 0},     {99, 9900}, {100, 10000},
                                                  {101, 10000}, {0, 10000}, {-1, 10000}};
    for (const auto& [level, hp] : hpByLevel)
        EXPECT_EQ(GetPlayerBaseProperty(level)->m_hp, hp) << level;

    EXPECT_EQ(GetSkillUpgrageProperty(1, 1)->powervalue, 1.25f);
    EXPECT_EQ(GetSkillUpgrageProperty(350, 50)->hp, -30);
    EXPECT_EQ(GetSkillUpgrageProperty(350, 50)->hardStraight, 40);
    // One step outside each limit: skills run from 1 to 350 and levels from 1 to 50. Unlike player
    // levels, these give null instead of the nearest entry.
    const std::pair<int, int> unknown[] = {{0, 1}, {351, 1}, {1, 0}, {1, 51}};
    for (const auto& [skill, level] : unknown)
        EXPECT_THAT(GetSkillUpgrageProperty(skill, level), IsNull()) << skill << " " << level;

    EXPECT_EQ(GetSkillXLdistance(12), 1.5f);
    // The distance was already read once as 1.5, so this shows that a reload replaces it. Once the
    // file is gone, the reload gives null and the distance falls to 0.
    folder.write("data/skill.csv", "note\nID,X_LEFT_DISTANCE\n12,2.5\n");
    EXPECT_THAT(ReLoadSkillTable(), NotNull());
    EXPECT_EQ(GetSkillXLdistance(12), 2.5f);
    std::filesystem::remove(folder.path() + "data/skill.csv");
    EXPECT_THAT(ReLoadSkillTable(), IsNull());
    EXPECT_EQ(GetSkillXLdistance(12), 0);

    // A second load keeps the levels that it doesn't bring; unloading keeps nothing.
    folder.write("data/playerattribute.csv", "note\nID,HP\n1,300\n");
    LoadDataTables();
    EXPECT_EQ(GetPlayerBaseProperty(1)->m_hp, 300u);
    EXPECT_EQ(GetPlayerBaseProperty(99)->m_hp, 9900u);

    UnloadDataTables();
    EXPECT_THAT(GetPlayerAttributeTable(), IsNull());
    // The table getter gives null after unloading, but the level and skill lookups still return an
    // object, with zeros in it. The scale goes back to 2.
    EXPECT_EQ(GetPlayerBaseProperty(99)->m_hp, 0u);
    EXPECT_EQ(GetSkillUpgrageProperty(350, 50)->hp, 0);
    EXPECT_EQ(g_defenseScale, 2.0f);
}

TEST(ClientDefaultsTest, ComeWithTheAppAndNotFromDownloads)
{
    const TempFolder package, downloads;
    platform::files::setPackagedResources(package.path());
    // Downloads come first in the search order, so an ordinary lookup would find their client.xml
    // before the packaged one. packagedRoot depends on the call above.
    platform::files::setSearchPaths({downloads.path(), platform::files::packagedRoot()});
    downloads.write("EngineConfig/client.xml", "<Client><ClientVersion value='1'/></Client>");
    // The package has no client.xml yet. The download must not step in, so LastGameLandType stays
    // at its default of 3.
    PublicDefineConfig::getInstance()->loadPackaged();
    EXPECT_EQ(PublicDefineConfig::getInstance()->LastGameLandType, 3);

    package.write("EngineConfig/client.xml",
                  "<Client><ClientVersion value='7'/><ResourceUpdate/><LastGameLandType value='0'/>"
                  "<InternalVersion value='0'/><DefineIP value='10.0.0.7'/><LoginPort value='x'/></Client>");
    PublicDefineConfig::getInstance()->loadPackaged();
    const PublicDefineConfig& client = *PublicDefineConfig::getInstance();
    EXPECT_EQ(client.ClientVersion, 7);
    // The element is there without a value and the result is 1, while a written 0 is kept as 0 in
    // the next two checks.
    EXPECT_EQ(client.ResourceUpdate, 1);
    EXPECT_EQ(client.LastGameLandType, 0);
    EXPECT_EQ(client.InternalVersion, 0);
    EXPECT_EQ(client.DefineIP, "10.0.0.7");
    // Text that isn't a number is read as 0.
    EXPECT_EQ(client.LoginPort, 0);

    package.write("EngineConfig/client.xml", "<Client><ClientVersion value='8'/></Client>");
    EXPECT_EQ(PublicDefineConfig::getInstance()->loadXmlFile("assets/EngineConfig/client.xml"), 0);
    // The next check must fetch the instance anew instead of using client. The fresh one has
    // version 1 although the package now says 8, so it doesn't read the file by itself.
    PublicDefineConfig::destroy();
    EXPECT_EQ(PublicDefineConfig::getInstance()->ClientVersion, 1);
}

// Parts are read in a fixed order: StoneShow, WingShow, HorcuxShow, EquipShow. A part without a
// value takes over that of the part before it, and the first missing part ends the load with 0.
TEST(ClientDefaultsTest, ShowPartsOfThePowerUpToTheFirstThatIsMissing)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    EXPECT_EQ(LoadTotalPowerShowConfig(), 0);
    // A load keeps the parts that it doesn't reach, so all are hidden first.
    folder.write("data/totalpowershow.xml",
                 "<Power><StoneShow/><WingShow/><HorcuxShow/><EquipShow/></Power>");
    // No part has a value here, so all four become hidden and the load is complete.
    EXPECT_EQ(LoadTotalPowerShowConfig(), 1);
    folder.write("data/totalpowershow.xml",
                 "<Power><StoneShow value='1'/><WingShow/><EquipShow value='1'/></Power>");
    EXPECT_EQ(LoadTotalPowerShowConfig(), 0);
    EXPECT_TRUE(getTotalPowerShown("StoneShow"));
    EXPECT_TRUE(getTotalPowerShown("WingShow")) << "as the part before it";
    // HorcuxShow is missing, so the load stops there and never reaches this value of 1; the part
    // stays hidden from the load before.
    EXPECT_FALSE(getTotalPowerShown("EquipShow"));
}

TEST(TowerConfigTest, PlacesEachWaveByItsFormation)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    EXPECT_EQ(LoadTowerConfig(), 0);
    // A stage without zhengxing uses the first postype, which has two places. Stage 1 lists three
    // fighters, stage 3 has an unknown showtype and stage 4 asks for formation 9, which doesn't
    // exist.
    folder.write("data/tower.xml", R"(<Tower>
        <postype><pos posx="1" posy="2"/><pos posx="3" posy="4"/></postype>
        <floorconfig floor="1">
            <fstart stage="1" showtype="DELAY_SHOW" value="5">
                <monster origid="7" objid="70" sloweffect="true"/><boss origid="8" objid="80"/><monster/>
            </fstart>
            <fstart stage="2" showtype="CREATE_SHOW" value="5"/>
            <fstart stage="3" showtype="OTHER_SHOW"/>
            <fstart stage="4" showtype="PRE_SHOW" zhengxing="9"/>
            <fover><npc origid="9" objid="90" posx="5" posy="6"/></fover>
        </floorconfig>
        <another floor="2"/>
    </Tower>)");
    EXPECT_EQ(LoadTowerConfig(), 1);

    const tagTowerConfig::tagFloorInfo& floor = *GetFloorInfo(1);
    // An ASSERT, because the lines below index into the map and would fail badly on a missing
    // stage.
    ASSERT_EQ(floor.mapStage.size(), 2u) << "without the unknown kind and the unknown formation";
    const tagTowerConfig::tagMonsterStage& wave = floor.mapStage.at(1);
    EXPECT_EQ(wave.showType, 3);
    EXPECT_EQ(wave.showValue, 5);
    ASSERT_EQ(wave.vecMonster.size(), 2u) << "as many as the formation has places";
    EXPECT_TRUE(wave.vecMonster[0].slowEffect);
    // A boss goes into the same list as the monsters, in file order. It is second and so gets the
    // second place, 3 and 4.
    EXPECT_EQ(wave.vecMonster[1].objId, 80);
    EXPECT_EQ(wave.vecMonster[1].y, 4.0f);
    // The value of 5 in the file is not taken for CREATE_SHOW, while DELAY_SHOW above keeps it.
    EXPECT_EQ(floor.mapStage.at(2).showValue, 0);
    EXPECT_EQ(floor.vecNpc.at(0).origId, 9u);
    // The floor counts although its element has another name.
    EXPECT_THAT(GetFloorInfo(2), NotNull());
    EXPECT_THAT(GetFloorInfo(3), IsNull());
}

TEST(RoadMapTest, MarksTheCellsOfItsRoads)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    // Both elements have id 1, and the board's values are expected. Cell numbers may be parted by
    // commas, semicolons or spaces, even mixed in one list.
    folder.write("data/roadmap.xml", R"(<Maps>
        <sceneid id="1" cellsize="9"/>
        <board id="1" offsetx="1.5" cellsize="2"><road cells="3, 5;1023 1024 -1"/><road/></board>
    </Maps>)");
    CRoadMapManager& manager = *CRoadMapManager::GetInstance();
    EXPECT_EQ(manager.Init(), 1);
    const tagRoadMap& map = *manager.GetRoadMap(1);
    EXPECT_EQ(map.offsetx, 1.5f);
    EXPECT_EQ(map.cellsize, 2.0f);
    // The list keeps the numbers as written, even those that can't be marked, and a road without
    // cells stays as an empty entry.
    EXPECT_THAT(map.roads,
                testing::ElementsAre(testing::ElementsAre(3, 5, 1023, 1024, -1), testing::IsEmpty()));
    // Probes beyond both ends. Cells can be marked from 0 to 1023, so -1 and 1024 from the list
    // must not show up.
    std::set<int> marked;
    for (int cell = -2; cell < 1100; ++cell)
        if (map.isOnRoad(cell))
            marked.insert(cell);
    EXPECT_THAT(marked, testing::ElementsAre(3, 5, 1023));
    EXPECT_THAT(manager.GetRoadMap(2), IsNull());
}

TEST(SkillSetTest, ReadsStagesAndWhatIsLeftOut)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    // The first entry serves two ids, and the second entry then defines 102 again. So 101 shows
    // the first entry and 102 the second, with nothing left over from the first.
    folder.write("data/skillset.xml", R"(<Skills>
        <skill id="101, 102" skilltime="500" isXueLi="1">
            <actionstages><stage from="10" actionname="a000" count="0"/></actionstages>
            <fixeffectaddstages>
                <stage attachpoint="attach_point_chest" fixwhich="side_dest" action="s000" actionNum="2"/>
                <stage attachpoint="elsewhere" actionNum="2"/>
                <stage action="s000"/>
            </fixeffectaddstages>
            <sceneeffectaddstages><stage/></sceneeffectaddstages>
            <preloadskill skillidlist="7,8"/>
            <precreatemonster><monster mIndex="4"/></precreatemonster>
        </skill>
        <skill id="102"><hurtstages/><summonMonsterStages/></skill>
    </Skills>)");
    CSkillSet& set = *CSkillSet::GetInstance();
    set.Init();

    const tagSkillStagesInfo& skill = *set.GetSkillStagesInfo(101);
    EXPECT_EQ(skill.skilltime, 500);
    EXPECT_TRUE(skill.isXueLi);
    // The file says 0, but the count is raised to 1.
    EXPECT_EQ(skill.actionstages.at(0).count, 1);
    // Skill 101 has neither hurtstages nor summonMonsterStages and keeps 2000 and 10. Skill 102
    // has both without attributes and gets 0 for the same fields, so an empty element differs from
    // a missing one.
    EXPECT_EQ(skill.intervalTime, 2000);
    EXPECT_EQ(skill.maxNum, 10);
    const auto& [onChest, elsewhere] =
        std::tie(skill.fixeffectaddstages.at(0), skill.fixeffectaddstages.at(1));
    EXPECT_EQ(onChest.attachpoint, 11);
    EXPECT_EQ(onChest.fixwhich, 1);
    EXPECT_EQ(onChest.actionNum, 2);
    // An unknown attach point becomes 22.
    EXPECT_EQ(elsewhere.attachpoint, 22);
    EXPECT_EQ(elsewhere.actionNum, 0) << "without an action";
    // With an action but no number, the effect is played once; without an action the number 2 from
    // the file becomes 0 above.
    EXPECT_EQ(skill.fixeffectaddstages.at(2).actionNum, 1);
    EXPECT_EQ(skill.sceneeffectaddstages.at(0).angleY, 90.0f);
    EXPECT_THAT(skill.preloadskill, testing::ElementsAre(7, 8));
    EXPECT_THAT(skill.precreatemonster, testing::ElementsAre(4));

    const tagSkillStagesInfo& later = *set.GetSkillStagesInfo(102);
    EXPECT_FALSE(later.isXueLi);
    EXPECT_EQ(later.intervalTime, 0);
    EXPECT_EQ(later.attackMaxTimes, 16);
    EXPECT_EQ(later.maxNum, 0);
    EXPECT_THAT(set.GetSkillStagesInfo(103), IsNull());
}

TEST(SpriteDataTest, DecodesKindsPlacesAndCosts)
{
    const TempFolder folder;
    platform::files::setPackagedResources(folder.path());
    // Names and descriptions in the tables are numbers of these texts: 5 becomes "Moth", and dew's
    // place 7 becomes "Market".
    folder.write("worldlanguagefiles/commonfiles/languagetext/language_0_10000.txt",
                 "0,?\n5,Moth\n6,Dew\n7,Market\n");
    folder.write("data/goods.csv",
                 "note\nID,nameid,output_placedesc1,output_mapid1,output_touch1\ndew,6,7,3,go\n");
    folder.write("data/sprite.csv",
                 "note\nTYPE,STYLE,NAME,GROUPLEVEL,ALL,MAINAT,EXAT,AT,BEST\n"
                 "1,2,5,0:1@2:3,4:5,AT,HP:XX:CT:AK,12,HP:1:9@AT:2@XX:1:1\n2,1,5\n0,1,5\n");
    folder.write(
        "data/spriteup.csv",
        "note\nID,STYLE,POSTYPE,OPENLEVEL,LEVEL,LVCOST,STAR,STARCOST\n1,1,2,5,15,dew:2@rune:3,20,dew:1\n"
        "2,1,1,9\n3,0,1,9\n4,1,1,9\n");
    // EXATNUM in row 0 limits a sprite of colour 0 to two extra attributes.
    folder.write("data/spriteconfig.csv", "note\nID,MSTAR,EXATNUM,COST\n0,5,2,dew:4@dew:6@rune\n");
    ga::language::Init(false);
    // The order counts: files first, then texts and tables, and ReadSpiritData last, as it
    // combines them.
    LoadDataTables();
    ReadSpiritData();
    const CSpriteData& data = *CSpriteData::GetInstance();

    const auto moth = data.GetSpriteBaseAttritue(1, 0);
    EXPECT_EQ(moth.name, "Moth");
    EXPECT_EQ(moth.modelGroups.at(2), 3);
    EXPECT_EQ(moth.all, std::pair(4, 5));
    EXPECT_EQ(moth.mainAttribute, EGP_EXTRA_ATTACK);
    // From HP:XX:CT:AK the unknown XX is skipped without using up one of the two, so HP and CT
    // remain.
    EXPECT_THAT(moth.extraAttributes, testing::ElementsAre(EGP_EXTRA_HP, EGP_EXTRA_CRITICAL))
        << "two for the colour";
    EXPECT_EQ(moth.baseValues.at(EGP_EXTRA_ATTACK), 12);
    // AT:2 lacks its third part and XX is unknown, which leaves HP:1:9 with the amount 9.
    ASSERT_EQ(moth.bestAttributes.size(), 1u);
    EXPECT_EQ(moth.bestAttributes.at(EGP_EXTRA_HP).amount, 9);
    // An unknown type gives an object with type 0, so callers test the type.
    EXPECT_EQ(data.GetSpriteBaseAttritue(9, 0).type, 0);

    std::map<int, int> types;
    // Style 0 means all styles. The row with type 0 is left out, and the second call empties the
    // map before filling it.
    data.GetTypeListByStytle(0, types);
    EXPECT_THAT(types, testing::ElementsAre(std::pair(1, 1), std::pair(2, 2)));
    data.GetTypeListByStytle(2, types);
    EXPECT_THAT(types, testing::ElementsAre(std::pair(1, 1)));
    // Row 3 has style 0 and ends the list, so row 4 isn't reached although it has one.
    EXPECT_EQ(data.positions().size(), 2u) << "up to the first place without a style";

    // True asks for the cost of a level, so starCost stays empty. Rune is missing from the goods
    // but keeps its count.
    const auto level = data.GetStarOrLevelConsume(true, 1);
    EXPECT_EQ(level.levelExp, 15);
    EXPECT_EQ(level.levelCost.at("dew").name, "Dew");
    EXPECT_EQ(level.levelCost.at("rune").count, 3);
    EXPECT_TRUE(level.starCost.empty());
    const auto advance = data.GetSpriteAdvanceConsume(0);
    EXPECT_EQ(advance.cost.size(), 1u);
    // Dew is listed twice: the later 6 replaces the 4 and isn't added to it. Rune has no count and
    // is dropped.
    EXPECT_EQ(advance.cost.at("dew").count, 6);

    std::vector<CSpriteData::tagGoodOutPlace> places;
    data.GetGoodsOutPutPlaceList(places, "dew");
    ASSERT_EQ(places.size(), 1u);
    EXPECT_EQ(places[0].description, "Market");
    EXPECT_EQ(places[0].mapId, 3u);
    EXPECT_THAT(places[0].touch, StrEq("go"));
    ga::language::Destroy();
}
