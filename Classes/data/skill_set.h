// How every skill plays: what happens when after it began, from "data/skillset.xml".
//
// Records and their members are named like the elements and attributes of the file. Times are milliseconds
// since the skill began; lists keep the file's order. A skill plays a copy of its own, in which `done` marks
// the stages that have fired.
#pragma once

#include <map>
#include <string>
#include <vector>

// Calls a function of the skill script.
struct tagLuaEvent {
    int from;
    std::string funname;
    bool done = false;
};

struct tagActionStage {
    int from;
    float actionscale;
    int count;
    std::string actionname;
    bool done = false;
};

// Blends actions into each other.
struct tagActionInterpolation {
    int from;
    int end;
    int time;
};

// When another skill may follow.
struct tagActionBreakStage {
    int from;
    int end;
    int time;
};

struct tagSoundStage {
    int from;
    std::string soundname;
    bool done = false;
};

struct tagShockCameraStage {
    int from;
    float strength;
    int lasttime;
    bool done = false;
};

struct tagMoveOffsetStage {
    int type;
    int from;
    float velx;
    float accx;
    float vely;
    float accy;
    float endX;
    bool done = false;
};

struct tagHurtStage {
    int from;
    int to;
};

// An effect fastened to the skill's user or its target.
struct tagFixEffectStage {
    int type;
    int from;
    int to;
    int modelID;
    float modelscale;
    std::string action;
    int actionNum;
    float animscale;
    int moveTime;
    float velx;
    float accx;
    int attachpoint;  // ga::model::ATTACHPOINT
    int fixwhich;     // 1: the target
    float angle;
    float anglex;
    float xOffect;
    bool done = false;
    bool done2 = false;  // it has begun to fly
    unsigned int effectId = 0;
};

struct tagFlyEffectStage {
    int from;
    int to;
    int modelID;
    float modelscale;
    std::string action;
    int actionNum;
    float animscale;
    float xoffset;
    float yoffset;
    float zoffset;
    float velx;
    float accx;
    float anglex;
    float angley;
    int autoDel;
    int autoDelLastTime;
    bool done = false;
    unsigned int effectId = 0;
};

// An effect that stays in the scene when the skill ends.
struct tagSceneEffectStage {
    int from;
    int to;
    int modelID;
    float modelscale;
    float animscale;
    float xoffset;
    float yoffset;
    float angleY;
    float angleX;
    float rightmodify;
    float leftmodify;
    bool done = false;
};

struct tagSummonMonsterStage {
    int from;
    int monsId;
    int monsNum;
    float maxLength;
    bool done = false;
};

struct tagSkillStagesInfo {
    int skilltime = 1000;
    std::string functionname;
    bool isXueLi = false;  // goes on while the finger is down
    std::vector<int> preloadskill;
    std::vector<int> preloadmodelset;
    std::vector<int> precreatemonster;
    std::vector<tagLuaEvent> eventset;
    std::vector<tagActionStage> actionstages;
    std::vector<tagActionInterpolation> interpolationstages;
    std::vector<tagActionBreakStage> breakstages;
    std::vector<tagSoundStage> soundstages;
    std::vector<tagShockCameraStage> shockcamerastages;
    std::vector<tagMoveOffsetStage> moveoffsetstages;
    int isDynamicHurtStage = 0;
    int intervalTime = 2000;
    int attackMaxTimes = 16;
    std::vector<tagHurtStage> hurtstages;
    std::vector<tagFixEffectStage> fixeffectaddstages;
    std::vector<tagFlyEffectStage> flyeffectaddstages;
    std::vector<tagSceneEffectStage> sceneeffectaddstages;
    int isLimitMaxNum = 0;
    int maxNum = 10;
    std::vector<tagSummonMonsterStage> summonMonsterStages;

    // Lets every stage fire again.
    void Reset();
    // Leaves nothing but the length.
    void Destroy();
};

class CSkillSet {
public:
    static CSkillSet* GetInstance();

    // Reads the file anew; false when it holds no skill.
    bool Init();
    void Destory();
    // Adds the skills of a file; a later one replaces an earlier one of the same id.
    void LoadFromFile(const char* file);
    // Null for a skill that plays without stages.
    const tagSkillStagesInfo* GetSkillStagesInfo(int skill) const;

private:
    std::map<int, tagSkillStagesInfo> m_skills;
};
