// The areas of the game that the small server answers for, a file each, and what they ask of each other.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Classes/data/good_property.h"
#include "host/server/role.h"

class zConfigTable;

namespace host {

class GameLink;
class GameServer;
class Realm;
struct Neighbour;
struct Visit;

// The realm must outlive the server.
void addRoleAnswers(GameServer& server, Realm& realm);
void addBelongingAnswers(GameServer& server, Realm& realm);
void addItemAnswers(GameServer& server, Realm& realm);
void addBagAnswers(GameServer& server, Realm& realm);
void addGemAnswers(GameServer& server, Realm& realm);
void addSkillAnswers(GameServer& server, Realm& realm);
void addPeopleAnswers(GameServer& server, Realm& realm);
void addRankAnswers(GameServer& server, Realm& realm);
void addMailAnswers(GameServer& server, Realm& realm);
void addInviteAnswers(GameServer& server, Realm& realm);
void addChatAnswers(GameServer& server, Realm& realm);
void addDialogAnswers(GameServer& server, Realm& realm);
void addSceneAnswers(GameServer& server, Realm& realm);
void addTaskAnswers(GameServer& server, Realm& realm);
void addDayAnswers(GameServer& server, Realm& realm);
void addDailyAnswers(GameServer& server, Realm& realm);
void addRewardAnswers(GameServer& server, Realm& realm);
void addActivityAnswers(GameServer& server, Realm& realm);
void addOfferAnswers(GameServer& server, Realm& realm);
void addFightAnswers(GameServer& server, Realm& realm);
void addTrialAnswers(GameServer& server, Realm& realm);
void addLadderAnswers(GameServer& server, Realm& realm);
void addArenaAnswers(GameServer& server, Realm& realm);
void addDuelAnswers(GameServer& server, Realm& realm);
void addOverlordAnswers(GameServer& server, Realm& realm);
void addBossAnswers(GameServer& server, Realm& realm);
void addSweepAnswers(GameServer& server, Realm& realm);
void addMiningAnswers(GameServer& server, Realm& realm);
void addEscortAnswers(GameServer& server, Realm& realm);
void addHuntAnswers(GameServer& server, Realm& realm);
void addSalaryAnswers(GameServer& server, Realm& realm);
void addTowerAnswers(GameServer& server, Realm& realm);
void addMasterAnswers(GameServer& server, Realm& realm);
void addMercenaryAnswers(GameServer& server, Realm& realm);
void addLevelAnswers(GameServer& server, Realm& realm);
void addIdleAnswers(GameServer& server, Realm& realm);
void addEliteAnswers(GameServer& server, Realm& realm);
void addUpgradeAnswers(GameServer& server, Realm& realm);
void addSalvageAnswers(GameServer& server, Realm& realm);
void addMallAnswers(GameServer& server, Realm& realm);
void addCounterAnswers(GameServer& server, Realm& realm);
void addSpriteAnswers(GameServer& server, Realm& realm);
void addWingAnswers(GameServer& server, Realm& realm);
void addTeamAnswers(GameServer& server, Realm& realm);
void addUnionAnswers(GameServer& server, Realm& realm);
void addUnionBattleAnswers(GameServer& server, Realm& realm);

// What a player is told when he enters the game: of his wings, of offers for new players, and of what has
// happened in his union.
void greetWithWings(GameLink& link, Realm& realm);
void greetWithOffers(GameLink& link, Realm& realm);
void greetWithUnion(GameLink& link, Realm& realm);

// The role's friends and the names that he has blocked, as his own client learns of them.
Json describeFriends(const Realm& realm, const Role& role);
// Tells the client that there is unread mail, if there is.
void announceMail(GameLink& link, const Role& role);
// A letter with goods such as "dew:1@money:800", which wait in it until the bag has room for them. Further
// ones bring what is more than a letter holds.
void sendMail(GameLink& link, Role& role, const std::string& title, const std::string& text,
              const std::string& goods);
// The same for what has found no room in the bag. One letter keeps what comes again and again.
void sendLeftOver(GameLink& link, const Realm& realm, Role& role, const std::string& key, int count);
// What he has given to it and not yet spent; the union's hall shows this, the other screens his variable.
void tellContribution(GameLink& link, const Role& role);
// The shop of his union, which asks so many percent of each price. Level 0 without a union.
struct UnionShop {
    int level = 0;
    int percent = 100;
};
UnionShop shopOfUnion(const Realm& realm, const Role& role);
// It gets so much by the player's doing.
void addToFunds(GameLink& link, Realm& realm, uint32_t funds);

// A list of the player and the made-up ones, the best first, and of equal ones who was here earlier.
struct Place {
    const Role* role;
    int value;
};
std::vector<Place> rankPlayers(const Realm& realm, const std::function<int(const Role&)>& value);
// From 1 on.
int placeOf(const std::vector<Place>& places, const Role& role);
// The row of a table for a place, between the first and the last one that these columns name; "" without any.
std::string rowOfPlace(const zConfigTable& prizes, int place, const char* first, const char* last);
// The player's points, a variable, are paid for when a period ends, and begin at 0 again. The present one
// began at `start`. Who was away when it did is paid when he comes back.
void settle(GameLink& link, Realm& realm, const char* points, uint32_t start,
            const std::function<void(Role&)>& pay);

// What a win brings in the stage where the player is, by the tables that also tell him before.
struct StagePrize {
    int exp = 0;
    int money = 0;
    int critters = 0;
    std::vector<std::string> firstWin;
};
StagePrize prizeFor(Realm& realm, int score);

// 2 on the days on which a row of one of these tables promises it in its column "double", else 1.
inline constexpr const char* kModes = "data/fightstagelist.csv";
inline constexpr const char* kBossKinds = "data/fightbosslist.csv";
inline constexpr const char* kArenas = "data/activityinfo.csv";
int rewardFactor(const GameLink& link, const char* table, int row);

// The client tells how the fight of this visit has ended. `pay` gives what that brings, and shows it, once.
// The client tells it again until it has an answer; on a new link that is the same one, as the old link may
// have lost it.
void judge(GameLink& link, Realm& realm, const std::function<void()>& pay);
// What is bought in a fight, and to rise again, costs its first price in the next scene.
void forgetWares(GameLink& link, Realm& realm);

// A boss has fallen: gives what he leaves, "exp:3000@gift_box:1", and lets the client tally it.
void leaveLoot(GameLink& link, Realm& realm, const std::string& goods);
// The same for the goods "a#b", so many times.
void leaveLootOf(GameLink& link, Realm& realm, const std::string& keys, int times);

// What a trial, or a fight like one, brings: given, and shown on the page that ends it.
struct TrialPrize {
    int text;
    int exp;
    int money;
    int secondsOfS = 0;  // 0 without grades
    int secondsOfA = 0;
    int seconds = 0;
    std::vector<std::pair<std::string, int>> goods = {};  // besides
};
void winTrial(GameLink& link, Realm& realm, const TrialPrize& prize);
void loseTrial(GameLink& link);
void sendToScene(GameLink& link, int scene);
// The partner whom the player has chosen comes into his stage.
void bringPartner(GameLink& link, Realm& realm);
// How strong his fighting counts.
int powerOf(const Role& role);
// One of the made-up players in the scenes, by his id, or by his name when that is 0. Null for others.
const Neighbour* findNeighbour(const Realm& realm, uint32_t id, std::string_view name = {});
// Another member of the player's union, ready to fight.
std::optional<Role> findUnionMember(Realm& realm, uint32_t id);
// The player comes out of the endless tower, if that is where he was.
void leaveTower(GameLink& link, Realm& realm);
// A made-up player comes into the player's scene.
void showNeighbour(GameLink& link, const Neighbour& neighbour, const Visit& visit);
// He fights there, too, if the scene's script lets him.
void showFighter(GameLink& link, const Neighbour& neighbour, const Visit& visit);

// Variables: how many monsters he has felled in the stages he won, and what they count.
inline constexpr const char* kFelledToday = "FELLED_TODAY";
inline constexpr const char* kScoreOfFelled = "SCORE_OF_FELLED";
// And what he has won and lost in the ranked arena.
inline constexpr const char* kArenaScore = "ARENA_SCORE";
// The player has won the stage that he is in: it keeps his best score, opens those after it and has cost him
// stamina.
void noteWin(GameLink& link, Realm& realm, int score);
// The task that asked for this stage is done.
void finishTaskOf(GameLink& link, Realm& realm, int stage);
// It counts for daily tasks and bounties, too.
void countWin(GameLink& link, Realm& realm, int stage);
void sendDailyTasks(GameLink& link, const Role& role);
// Once after each midnight: what a day allows and asks for begins anew. Gives the variables that have
// changed.
std::vector<std::string> renewDay(Realm& realm, Role& role, uint32_t now);
// An achievement has come so far.
void progress(GameLink& link, Realm& realm, int achievement, int count);
// False for what is no bounty, and no daily task either.
bool acceptBounty(GameLink& link, Realm& realm, int id);
bool handInErrand(GameLink& link, Realm& realm, int id);
// False for what is no task of the first seven days.
bool handInSevenDaysTask(GameLink& link, Realm& realm, int id);
// Tells what a win has changed of those tasks.
void tellSevenDays(GameLink& link, Realm& realm);
// False for what brings no salary.
bool handInSalaryTask(GameLink& link, Realm& realm, int id);
// A win counts for those tasks, too.
void countForSalary(GameLink& link, Realm& realm, int stage);
// The tasks, when he enters the game.
void greetWithSalary(GameLink& link, const Role& role);

// The activity of data/activities.xml that counts stages.
inline constexpr int kStageActivity = 9001;
// Tells a client that has come into the game what there is.
void announceActivities(GameLink& link, Realm& realm);
// The player has come so far in one, and can claim what he has reached.
void advanceActivity(GameLink& link, Realm& realm, int activity, int steps);

// Shows the player a text, with a number for its place if it has one.
void tell(GameLink& link, int text, int number = 0);
inline constexpr int kBagIsFull = 30339;

// These change what the role in the game has, and tell its client. Without such a role they give false.
bool setVariable(GameLink& link, Realm& realm, const std::string& name, const Role::Variable& value);
// To a number, which never falls below 0.
bool addToVariable(GameLink& link, Realm& realm, const std::string& name, int by = 1);
// The variable that tells how strong his wings, for one, make the player: he grows by as much as they do.
// What they were worth when they were first told was part of his power already.
void setPowerOf(GameLink& link, Realm& realm, const std::string& name, int power);
// An amount of the purse by its name.
bool setAmount(GameLink& link, Realm& realm, const std::string& name, uint32_t value);
// Whether the bag takes them; amounts need no room.
bool hasRoom(Realm& realm, const std::string& key, int count);
// Goods of the table, or an amount. Of goods the player is told, unless a screen shows them. What the bag has
// no room for comes by letter.
bool give(GameLink& link, Realm& realm, const std::string& key, int count, bool tells = true);
// A list such as "money:800@dew:1".
void giveAll(GameLink& link, Realm& realm, const char* list, bool tells = true);
// The same; false, and nothing happens, when he has less.
bool take(GameLink& link, Realm& realm, const std::string& key, int count);
// What a shop asks for one purchase, an amount or goods, and gives for it.
struct Deal {
    std::string price;
    int cost = 0;
    std::string key;
    int pieces = 1;
    std::string counter = {};  // a variable of the player that counts his purchases; none are counted without
    int most = 0;
};
// False, and nothing is paid, when he lacks the price or the room, or may not buy so many.
bool sell(GameLink& link, Realm& realm, const Deal& deal, int times);
// So many of one item, all of them without a count.
bool takeItem(GameLink& link, Realm& realm, const std::string& uuid, int count = 0);
// An item's properties have been changed.
void sendItem(GameLink& link, const Item& item, bool showGain = false);
// The same for a piece of equipment, which may have more or fewer holes now, and be stronger or weaker, and
// with it the role who wears it.
void sendPiece(GameLink& link, Realm& realm, Item& piece);
// What a piece of equipment has cost in levels and stars comes back when it is taken apart: the properties
// that count it.
inline constexpr std::pair<EGoodProperty, std::string_view> kMaterialsPutIn[] = {
    {EGP_ALL_CAST_ITEM, "qianghuafuwen"},
    {EGP_ALL_STAR_ITEM_ZS, "xingshi"},
    {EGP_ALL_STAR_ITEM_CS, "xingshi1"},
    {EGP_ALL_STAR_ITEM_HS, "xingshi2"},
};
// Items have been moved: tells what lies in this place of the bag, or in this slot.
void sendBagPlace(GameLink& link, const Role& role, int place);
void sendEquipSlot(GameLink& link, const Role& role, int slot);
// All his sprites, after any of them has changed.
void sendSprites(GameLink& link, Realm& realm, const Role& role);
// One joins him by itself, with all its stars.
void callSprite(GameLink& link, Realm& realm, int type);
// How strong they are together.
void tellPowerOfSprites(GameLink& link, Realm& realm);

}  // namespace host
