// What every scene is made of, from "data/sceneconfig.xml": its map, bounds and scripts, and for each
// difficulty its stages, their monsters and its rewards. Fields bear the names of the file's attributes.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/world/world_types.h"

struct MonsterCreate {
    uint32_t objectid = 0;  // its id in the scene
    uint32_t mindex = 0;    // its row of the monster table
    float posx = 0;
    float posy = 0;
    std::string dropgoodsorigname;
    int goodsnumbermin = 0;
    int goodsnumbermax = 0;
    int dropgoodsodds = 0;
    uint32_t sleeptime = 0;   // ms from the start of its stage
    int ignoreonstage = 0;    // 1: its stage is cleared without it
    int iskeymonster = 0;     // 1: with all of these dead the stage is cleared
    bool sloweffect = false;  // it dies in slow motion
    bool firstatk = true;     // automatic fighting goes for it first
};

struct MonsterStage {
    float startx = 0;
    float endx = 0;
    float transferx = 0;
    int stagemaxmonster = 0;  // alive at once; 0 for any number
    std::vector<MonsterCreate> monsters;
};

// What a difficulty costs, and how it is lost.
struct SeceneExpend {
    int VITexpend = 0;  // stamina
    int allgold1 = 0;
    int allgold2 = 0;
    int frecover = 0;
    int failType = 0;     // 1: when the time is up, 2: when the protected object dies, 3: both
    int timeOut = 0;      // seconds
    int npcObjectID = 0;  // the protected object
};

struct LotteryItem {
    enum Type { kExp, kMoney, kGold, kGoods };

    int type = kExp;
    std::string origname;
    int min = 0;
    int max = 0;
    int cost = 0;  // of the lottery
};

enum ESCENEREWARDT { FWinRewardS, EndRewardB, EndRewardA, EndRewardS };

struct SceneRewards {
    int TaskFinish = 0;
    std::string dropgoodsorigname;
    int ExpAdd = 0;
    int dropgoodsodds = 0;
    int goodsnumbermin = 0;
    int goodsnumbermax = 0;
    int Achiecement = 0;
    std::vector<LotteryItem> moneyLottery;
    std::vector<LotteryItem> goldLottery;
};

struct SceneConfig {
    // Null when the level has no such stage.
    const MonsterStage* getStage(unsigned index, ESCENELEVEL level) const;
    int GetStageCount(ESCENELEVEL level) const;
    // Without such a stage: the scene's bounds.
    float GetStageMinX(ESCENELEVEL level, int index) const;
    float GetStageMaxX(ESCENELEVEL level, int index) const;
    // How many must die to clear a stage: all that count, or all key monsters.
    int GetNoIgnorMonstarNumByStage(ESCENELEVEL level, int index) const;
    int GetKeyMonstarNumByStage(ESCENELEVEL level, int index) const;
    bool IsSlowEffect(ESCENELEVEL level, int index, uint32_t objectId) const;
    bool IsKeyMonster(ESCENELEVEL level, int index, uint32_t objectId) const;
    // Whether it counts for any stage of the level.
    bool IsExistMonster(ESCENELEVEL level, uint32_t objectId) const;

    bool ischeckbag = false;  // a nearly full bag is pointed out before a fight
    int mapid = 0;
    int fightbeginscene = 0;  // where the player returns to
    int mapnameid = 0;
    int isfightmap = 0;
    bool bshowteammemberhphead = false;
    int id = 0;
    int transcripttype = 0;
    int scenenameid = 0;
    int sceneintroduceid = 0;
    int sceneimagesetid = -1;
    int sceneiconid = -1;
    int SceneType = 0;
    float Minx = 0;  // the bounds of a level without stages
    float Maxx = 0;
    float Miny = 0;
    float Maxy = 0;
    int isPVP = 0;
    bool AngerCooling = true;
    std::string MapResource;
    std::string SceneAI;
    std::string ServerSceneAI;
    std::string ModelList;
    std::string BgMusic;
    int TaskFinish = 0;
    int Achiecement = 0;
    int ExpAdd = 0;
    int LevelOpen = 0;
    int totalmonsternum = 0;  // above 0: kills are counted
    bool bshowinminimap = false;
    int restrictionlevel = 0;  // the lowest level that may enter
    int huodongname = 0;       // above 0: the text that team screens show as its name

    // Each has an entry for every level of the scene.
    std::map<ESCENELEVEL, std::vector<MonsterStage>> stages;
    std::map<ESCENELEVEL, std::map<ESCENEREWARDT, SceneRewards>> rewards;
    std::map<ESCENELEVEL, std::set<std::string>> dropNames;
    std::map<ESCENELEVEL, SeceneExpend> expend;
};

// Configurations stay where they are until the next load.
class SceneConfigMgr {
public:
    using Scenes = std::map<int, const SceneConfig*>;

    static SceneConfigMgr* GetInstance();

    // Replaces all. False when the file has no scene.
    bool loadfile(const std::string& file);
    void Destroy();

    // Null also when the scene lacks this level.
    const SceneConfig* getSceneConfig(unsigned id, ESCENELEVEL level) const;
    // Whatever levels it has; null without any.
    const SceneConfig* getSceneConfig(unsigned id) const;
    // Also true for a monster that the level doesn't list.
    bool TheMonsterIsIgnoreonstage(unsigned id, ESCENELEVEL level, uint32_t objectId) const;

    const std::map<int, SceneConfig>& byId() const { return m_byId; }
    const std::map<int, Scenes>& byMap() const { return m_byMap; }

private:
    std::map<int, SceneConfig> m_byId;
    std::map<int, Scenes> m_byMap;
};

// After the data tables and the language.
void ReadSceneConfig();
