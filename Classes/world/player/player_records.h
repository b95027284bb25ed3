// The plain records that a player is made of. Those that also travel over the wire come from the messages.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/net/records/player_parts.h"

// What a player has beside the properties of every actor.
struct tagPlayerProperty {
    int m_nOcc = 0;  // 1 to 4
    int m_nOccLevel = 0;
    uint32_t m_dwMoney = 0;
    uint32_t m_dwGold = 0;
    uint32_t m_dwSalary = 0;
    uint32_t m_dwHisSalary = 0;  // all that he ever earned
    uint32_t m_dwCritters = 0;
    uint32_t m_dwEssence = 0;
    uint32_t m_dwAchievement = 0;
    uint64_t m_qwExp = 0;
    uint32_t m_dwVipExp = 0;
    int m_nGM = 0;
    int m_nDataInit = 0;
    int m_nVipLevel = 0;
    uint32_t m_dwMaxVit = 0;  // stamina: the most he can have, and what he regains
    uint32_t m_dwVitAdd = 0;
    int m_nRoleCreateTime = 0;

    bool operator==(const tagPlayerProperty&) const = default;
};

// --- Attributes

// What a player fights with: the values of his level and all that titles, items, spirits and wings add.
struct tagPlayerFinalProperty {
    // Gems bring buffs: one for each of the eight ordinary holes, and one for the special gem.
    static constexpr size_t kSpecialGem = 8;
    template <class T>
    using ByGem = std::array<T, kSpecialGem + 1>;

    uint32_t attack = 0;
    uint32_t defense = 0;
    uint32_t hp = 0;
    uint32_t mp = 0;
    uint32_t hpRecover = 0;
    uint32_t mpRecover = 0;
    uint32_t baoJi = 0;    // critical hits
    uint32_t kangBao = 0;  // resisting them
    uint32_t sanBi = 0;    // dodging
    uint32_t suckHP = 0;
    float reboundAddon = 0;
    float rebound = 0;
    float bossHurt = 0;
    float raceAdd = 0;
    float penetrateAddon = 0;
    float penetrate = 0;
    float refugeHurt = 0;
    float hit = 0;
    uint32_t probability = 0;  // of a special gem
    uint32_t lightHurt = 0;
    uint32_t fireHurt = 0;
    uint32_t iceHurt = 0;
    uint32_t poisonHurt = 0;
    ByGem<uint32_t> gemBuffID{};
    ByGem<float> gemBuffRate{};
    ByGem<uint32_t> gemBuffLastTime{};
    ByGem<uint32_t> gemBuffTimeElapse{};
    ByGem<uint32_t> gemBuffHeartValue{};
    uint32_t hardStraight = 0;

    void Reset() { *this = {.probability = probability, .hardStraight = hardStraight}; }
    bool operator==(const tagPlayerFinalProperty&) const = default;

    uint32_t GetAttack() const { return attack; }
    uint32_t GetDefense() const { return defense; }
    uint32_t GetHP() const { return hp; }
    uint32_t GetMP() const { return mp; }
    uint32_t GetHPRecover() const { return hpRecover; }
    uint32_t GetMPRecover() const { return mpRecover; }
    uint32_t GetBaoJI() const { return baoJi; }
    uint32_t GetSanBI() const { return sanBi; }
    uint32_t GetSuckHP() const { return suckHP; }
    float GetReboundAddon() const { return reboundAddon; }
    float GetRebound() const { return rebound; }
    float GetBossHurt() const { return bossHurt; }
    float GetRaceAdd() const { return raceAdd; }
    float GetPenetrateAddon() const { return penetrateAddon; }
    float GetPenetrate() const { return penetrate; }
    float GetRefugeHurt() const { return refugeHurt; }
    float GetHit() const { return hit; }
    uint32_t GetLightHurt() const { return lightHurt; }
    uint32_t GetFireHurt() const { return fireHurt; }
    uint32_t GetIceHurt() const { return iceHurt; }
    uint32_t GetPoison() const { return poisonHurt; }
    uint32_t GetHardStraight() const { return hardStraight; }
};

// --- Horcrux and wings. Scripts know these fields by name.

// The horcrux.
struct tagPlayerWing {
    int curStep = 0;
    int curLevel = 0;
    int curExp = 0;
    int curWing = 0;  // the wing shown with it
    int wingNum = 0;
    std::set<int> wingSet;

    bool operator==(const tagPlayerWing&) const = default;
};

struct tagWingInfo {
    int id = 0;
    int level = 0;

    bool operator==(const tagWingInfo&) const = default;
};

struct tagAllWingInfo {
    int curWingID = 0;  // the worn one; below 1 none
    int curWingNum = 0;
    std::map<int, tagWingInfo> wingMap;

    bool operator==(const tagAllWingInfo&) const = default;
};

// The bonuses for owning several wings that are active.
struct tagAllWingAdvance {
    int curWingAdvanceNum = 0;
    std::map<int, int> wingAdvance;
};

// --- Tasks

struct taskItem {
    enum State : int { kUnavailable, kAccepted, kFinished, kAcceptable, kHandedIn };

    int id = 0;
    int progress = 0;
    int state = kUnavailable;
    int star = 0;
    int maxProgress = 1;
    std::array<int, 3> extra{};
    bool flag = true;
};

// One step of a way through the scenes: an NPC of one scene leads to the next.
struct tagSCENETRAININFO {
    int from = 0;
    int to = 0;
    std::string npc;
};

// The best score of a stage.
struct tagMapFinishItem {
    int mapId = 0;
    int sceneId = 0;
    int score = 0;

    int64_t key() const { return int64_t{mapId} * 1000 + sceneId; }
};

// --- Titles and achievements

struct stAchStep {
    int index = 0;
    int curStep = 0;
    bool breached = false;

    bool operator==(const stAchStep&) const = default;
};

struct stAchieveInfo {
    static constexpr int kReached = 2;

    int id = 0;
    int state = 0;
    std::map<int, stAchStep> steps;
    int rewardTaken = 0;
    int time = 0;

    bool operator==(const stAchieveInfo&) const = default;
};

// --- Other people

struct s_friend {
    int roleId = 0;
    char name[32]{};
    int level = 0;
    bool online = false;
    uint32_t offlineTime = 0;  // since when, by the server's clock; 0 when it isn't known
    int sceneId = 0;           // where an online one is
    int occ = 1;
    uint32_t occLevel = 0;
    int power = 0;
};

// What goes with a mail.
struct accessinfo {
    int kind = 0;  // 1 and 2: an amount of a currency; 3: an item
    int amount = 0;
    std::string uuid;
};

// Inviting friends. Scripts know these fields by name.
struct client_tagInviteCode {
    unsigned int maxNum = 0;
    unsigned int curNum = 0;
    unsigned int isGetOtherReward = 0;
    unsigned int rewardsNum = 0;
    char myCode[8]{};
    char useCode[8]{};
    std::vector<int> data;  // rewards
};

// --- Rewards

struct ChargeBoxInfo {
    int boxId = 0;
    int status = 0;
    int openCost = 0;
    int reward = 0;
    int dueTime = 0;
};

// --- The bag as screens list it

struct GOODS {
    int position = 0;
    int page = 0;  // from 1
    int type = 0;
    std::string uuid;
};

// A gem and its pictures.
struct tagStoneInfo {
    std::string uuid;
    int frameImageSet = 0;
    int frameIcon = 0;
    int imageSet = 0;
    int icon = 0;
};
