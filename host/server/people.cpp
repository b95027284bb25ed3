// Who lives in the small server's world: beginners, the veteran and the made-up players.
#include "Classes/world/player/player_records.h"
#include "host/server/rank_answers.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"
#include "host/server/server_time.h"

namespace host {

namespace {

constexpr const char* kWeapons[] = {"iron_sword", "paper_charm", "hunting_bow",
                                    "willow_staff"};  // by occupation

constexpr const char* kFineWeapons[] = {"moon_sword", "cinnabar_charm", "eagle_bow", "crane_staff"};

// By occupation, in the order in which they are learned: the plain attack first, the anger skill sixth.
constexpr int kSkills[][8] = {{100, 11, 1, 2, 3, 5, 4, 16},
                              {20, 21, 22, 23, 24, 28, 25, 26},
                              {40, 41, 43, 46, 47, 45, 44, 48},
                              {60, 62, 66, 61, 63, 65, 64, 67}};

// What is hidden until its variable is set, by the level that sets it: buttons of the main bar, and screens.
constexpr struct {
    int level;
    const char* variable;
} kFunctions[] = {
    // A fight stands still while he chooses companions.
    {1, "fightscene_chosehelper_guide"},

    {1, "mainbar_hicon_6"},              // tasks
    {1, "mainbar_hicon_7"},              // skills
    {1, "mainbar_hicon_8"},              // the bag
    {1, "mainbar_vicon_1"},              // what to do at his level
    {1, "mainbar_vicon_4"},              // settings
    {1, "function_reward_task"},         // bounties
    {2, "function_addhp_addmp"},         // potions in a fight
    {5, "mainbar_hicon_1"},              // achievements
    {5, "mainbar_hicon_3"},              // friends
    {5, "mainbar_vicon_3"},              // mail
    {5, "function_choujiang"},           // the lottery
    {5, "function_everyday_sign"},       // signing in
    {5, "function_gameactivitynotice"},  // notices
    {5, "function_pray"},                // prayers
    {8, "function_gemcom"},              // combining gems
    {8, "function_inlay"},               // setting them
    {8, "function_qianghua"},            // strengthening what is worn
    {8, "function_upstar"},              // and its stars
    {10, "mainbar_hicon_0"},             // teams
    {10, "mainbar_hicon_2"},             // unions
    {10, "mainbar_vicon_2"},             // charts
    {15, "function_inherit"},            // handing strength on
    {15, "function_offlinevs"},          // the arena
    {15, "function_xilian"},             // washing
    {20, "mainbar_hicon_5"},             // sprites
    {30, "function_chibang"},            // wings
    {30, "mainbar_hicon_9"},             // the horcrux
};

constexpr int kMember = 1, kDeputy = 4;  // offices

constexpr const char* kNightRules =
    "一、入夜出城，灯不离手。二、遇雾莫行，等更鼓再走。三、陌生人唤名，不要应声。四、路边的灯可以借，天亮前要"
    "还。"
    "五、同行的人少了一个，先数灯，再数人。";

Role::Guild guildWith(int office)
{
    return {.id = 1, .name = "提灯会", .logo = 1, .office = office};
}

}  // namespace

std::vector<std::string> openFunctions(Role& role)
{
    std::vector<std::string> opened;
    for (const auto& [level, variable] : kFunctions) {
        if (role.level >= level && role.variables.try_emplace(variable, 1).second)
            opened.push_back(variable);
    }
    return opened;
}

void Realm::teach(Role& role, int count, int level)
{
    constexpr int kSlots = 6;
    for (int i = 0; i < count; ++i) {
        const int skill = kSkills[role.occupation - 1][i];
        role.skills[skill] = level;
        if (i < kSlots)
            role.skillSlots[i] = skill;
    }
}

int Realm::layAnger(Role& role) const
{
    constexpr int kAnger = 1;
    for (const auto& [skill, level] : role.skills)
        if (table("data/skill.csv").cellToInt32(skill, "SKILLTYPE") == kAnger &&
            role.skillSlots.try_emplace(kAngerSlot, skill).second)
            return skill;
    return 0;
}

Role Realm::makeRole(const std::string& name, int occupation)
{
    Role role;
    role.id = ++last.role;
    role.name = name;
    role.occupation = occupation;
    role.purse.money = 500;
    role.mainTask.state = taskItem::kHandedIn;  // task 0, after which comes the first one
    role.variables = {{"BAG_COUNT", 2}, {"VIT_POINT", 121}, {"p_pickupnumber", 16}, {"PLAYER_POWER", 300}};
    role.variables["dj_baoxianglevel"] = role.variables["DW_CONTINUE_ONLINE_NUM"] = 1;
    role.variables["SPRITE_LOTTO_TEN_PRICE"] = 1680;  // a single draw of a sprite is free each day
    role.variables["GAME_NOTICE"] = 1;  // the notices have an icon: they needn't open behind the sign-in
    openFunctions(role);
    openStages(role);
    wear(role, kWeapons[occupation - 1]);
    wear(role, "road_coat");
    addToBag(role, "red_powder", 5);
    teach(role, 2, 1);
    beginDay(role);
    return role;
}

Role Realm::makeVeteran(uint32_t now)
{
    const auto daysAgo = [now](uint32_t days) { return now - days * 86'400; };
    constexpr const char* kName = "沈归舟";
    std::string name = kName;
    for (int i = 2; isNameTaken(name); ++i)  // each account has one
        name = kName + std::to_string(i);
    Role role = makeRole(name, 1);
    raise(role, 55);
    role.occupationLevel = 1;
    role.createdAt = daysAgo(200);
    role.knownSince = daysAgo(0);
    role.lastLogin = daysAgo(2);
    role.purse.money = 2'000'000;
    role.purse.gold = 50'000;
    role.purse.salary = role.purse.hisSalary = role.purse.critters = role.purse.essence = 8000;
    role.purse.vipExp = 3000;
    // Tenths, and hundredths of a percent.
    role.variables["YESTERDAY_SALARY"] = 150;
    role.variables["YESTERDAY_SALARY_PER"] = 3;
    role.variables["DAY_SALARY_OVER_PER"] = 7250;

    openFunctions(role);
    // He has signed in, read the notices and turned cards: nothing opens by itself.
    for (const char* done : {"SIGN_DAY", "FC_SIGN_DAY", "guide_open_cards1001", "guide_open_cards1002",
                             "DW_IS_ONLINE_GET_VIP1", "DW_IS_ONLINE_GET_VIP2"})
        role.variables[done] = 1;
    constexpr int kDaysSigned = 6;
    for (int day = 1; day <= kDaysSigned; ++day)
        role.variables["GET_S_DAY_" + std::to_string(day)] = 1;
    role.variables["S_DAY"] = role.variables["C_SIGN_DAY"] = kDaysSigned;
    role.variables["LAST_SGIN_TIME"] = static_cast<int>(midnightOf(daysAgo(0)));
    role.variables["BAG_COUNT"] = 4;
    role.variables["PLAYER_POWER"] = 18'600;
    role.variables["TOTALSCORES"] = 800;
    role.variables[kFelledToday] = 189;
    role.variables[kScoreOfFelled] = 432;
    role.variables[kArenaScore] = 310;
    role.variables["LADDER_FIGHT_WINONETIME"] = 1;  // without it he has no rank
    role.variables["UNION_CONTRIBUTE_VAL"] = 2400;
    role.variables["UNION_TYPE"] = 2;
    role.variables["SPRITE_LOTTO_TOTALNUM"] = 50;
    role.variables["taskbranch1100_var"] = 1;  // he knows how to feed one

    wear(role, "straw_hat");
    wear(role, "night_boots");
    for (const char* key : {"red_powder", "blue_powder", "dew", "moonlight", "ember"})
        addToBag(role, key, 30);
    for (const char* key : {"red_stone", "water_stone", "iron_sword", "gift_box", "treasure_map"})
        addToBag(role, key, 1);
    teach(role, 7, 10);  // one is left to learn
    role.titles = {{"night_walker", true}, {"lamp_keeper", false}};
    role.sprites = {{1, 1, 8, 3, 2, 3}, {3, 11, 3}, {5}};
    role.wings = {{1, 3}};  // and one to open
    role.wornWing = 1;
    role.achievements = {{101, {1, true, true}},
                         {102, {kDaysSigned}},
                         {103, {30, true, true}},
                         {201, {1, true, true}},
                         {202, {37}}};
    role.achievementPoints = 20;
    role.horcrux = {0, 9, 50};  // close to its first breakthrough
    role.guild = guildWith(kDeputy);
    role.blockedNames = {"黑市牙人"};
    role.mails = {{1, "灯市开张", "城东的灯市每晚戌时开张，子时收灯。", daysAgo(12), true},
                  {2, "渡口告示", "近日水急，过河的人请等船夫招呼。", daysAgo(11), true},
                  {3, "提灯会来信", "沈兄，会里添了新灯，有空回来看看。", daysAgo(9), true},
                  {4, "守灯人的谢礼", "多谢你送回那盏走失的灯。", daysAgo(8), true, {{"green_lantern", 1}}},
                  {5, "夜行须知", kNightRules, daysAgo(3), true}};
    role.scores = {{1001, 3}, {1002, 3}, {1003, 3}, {1004, 2}, {1101, 3}};
    std::erase_if(role.scores, [&](const auto& won) { return !stages().row(won.first); });
    for (const auto& [stage, score] : role.scores)
        role.wins[stage] = 1;
    openStages(role);
    return role;
}

void Realm::addNeighbours()
{
    static constexpr struct {
        const char* name;
        int occupation;
        int level;
        const char* title;
        bool isInGuild;
        int sprite;
        unsigned town;  // its place among them
        int line;       // 0: he is away
        float x, y, stroll;
    } kPeople[] = {
        // new ones come last: kept friends and ladders know them by their places
        {"柳如烟", 2, 32, "lamp_keeper", false, 0, 0, 1, 4.5f, -3.3f, 5},
        {"燕小七", 3, 47, "moon_chaser", true, 4, 0, 1, 17.2f, -3.2f, 0},
        {"白芷", 4, 21, "night_walker", true, 0, 0, 1, 22.5f, -2.9f, 0},
        {"陆青崖", 1, 60, "moon_chaser", false, 6, 0, 2, 6, -2.8f, 0},
        {"江晚晴", 4, 38, "lamp_keeper", false, 0, 1, 1, 10.5f, -3, 0},
        {"顾长明", 1, 52, "night_walker", false, 0, 0, 0, 0, 0, 0},
    };
    for (const auto& person : kPeople) {
        Role role = makeRole(person.name, person.occupation);
        raise(role, person.level);
        role.titles = {{person.title, true}};
        if (person.isInGuild)
            role.guild = guildWith(kMember);
        role.variables["PLAYER_POWER"] = person.level * 330;
        // Those who have come far.
        if (person.sprite) {
            role.sprites = {{person.sprite, 1, 12, 4, 2, 2}};
            role.wings = {{2, 2}};
            role.wornWing = 2;
            role.horcrux = {1, 2};
            wear(role, kFineWeapons[person.occupation - 1]);
            wear(role, "night_boots");
        }
        const int scene = person.line != 0 ? townAt(person.town) : 0;
        neighbours.push_back({std::move(role), scene, person.line, person.x, person.y, person.stroll});
    }
}

void Realm::addFriends(Role& veteran) const
{
    for (const char* name : {"燕小七", "顾长明"})
        veteran.friends.insert(findNeighbour(0, name)->role.id);
}

// They dress like the neighbours.
void Realm::addStrangers()
{
    static constexpr const char* kNames[] = {"楚云深", "江照夜", "苏慕白", "秦无衣", "柏舟",   "温如玉",
                                             "洛青禾", "沐春风", "林疏影", "萧远山", "晏殊同", "程千帆",
                                             "花弄影", "祝余欢", "齐物论", "闻人雪", "钟离昧", "司空月",
                                             "孟浮生", "许观澜", "裴听雨", "宋折梅"};
    constexpr uint32_t kFirstId = 5001;
    for (size_t i = 0; i < std::size(kNames); ++i) {
        Role role = neighbours[i % neighbours.size()].role;
        role.id = kFirstId + static_cast<uint32_t>(i);
        role.name = kNames[i];
        role.level = 58 - 2 * static_cast<int>(i);
        role.variables["PLAYER_POWER"] = role.level * 330;
        strangers.push_back(std::move(role));
    }
}

}  // namespace host
