// Learning skills, raising them and laying them on the buttons of fights; and the change of career.
#include <algorithm>

#include "Classes/net/records/role.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// The blow sits on slot 0, so a player can lay skills on slots 1 to 5.
constexpr int kTopLevel = 50, kSlots = 5, kBlowSlot = 0;
constexpr int kBlowStays = 199787;  // a text

constexpr const char* kSkills = "data/skill.csv";

// The level is the one to be reached and picks the row; the skill's kind picks the columns, so
// kind 2 reads "2_money", "2_critters" and "2_levellimit".
bool pay(Player& player, int skill, int level)
{
    const std::string kind = std::to_string(player.realm.table(kSkills).cellToInt32(skill, "CONSUMETYPR"));
    const auto price = [&](const char* what) {
        return player.realm.table("data/skillupgradeparam.csv").cellToUInt32(level, kind + what);
    };
    const uint32_t money = price("_money"), critters = price("_critters");
    // Everything is checked before anything is taken, so a refusal costs nothing.
    if (player.role.level < static_cast<int>(price("_levellimit")) || player.role.purse.money < money ||
        player.role.purse.critters < critters)
        return false;
    // Lowered before setAmount(), which carries the purse along, as changeCareer() relies on too.
    player.role.purse.critters -= critters;
    return player.setAmount("money", player.role.purse.money - money);
}

void lay(Player& player, int skill, int slot)
{
    player.role.skillSlots[slot] = skill;
    player.call("skillplaced", std::to_string(slot) + ":" + std::to_string(skill));
}

void tellLevel(Player& player, int skill, int level)
{
    player.call("skillraised", std::to_string(skill) + ":" + std::to_string(level));
}

void learn(Player& player, int skill)
{
    const zConfigTable& skills = player.realm.table(kSkills);
    // pay() stands last because it takes the price: a skill that is known, of another occupation
    // or still locked must not cost anything.
    if (player.role.skills.contains(skill) || skills.cellToInt32(skill, "OCC") != player.role.occupation ||
        player.role.level < skills.cellToInt32(skill, "UNLOCKLEV") || !pay(player, skill, 1))
        return;
    player.role.skills[skill] = 1;
    Cmd::tagRoleStudySkill learned{};
    learned.skillId = static_cast<uint32_t>(skill);
    learned.slot = static_cast<uint32_t>(-1);  // on none
    player.send(learned);
    tellLevel(player, skill, 1);
    // 0 means that there is no anger skill to lay.
    if (const int anger = player.realm.layAnger(player.role))
        lay(player, anger, Realm::kAngerSlot);
}

void raise(Player& player, int skill)
{
    const auto known = player.role.skills.find(skill);
    // Pays for the next level, so from 49 to 50 the row of 50 counts. At 50 nothing is taken.
    if (known == player.role.skills.end() || known->second >= kTopLevel ||
        !pay(player, skill, known->second + 1))
        return;
    tellLevel(player, skill, ++known->second);
}

// The blow keeps its button. A skill that comes from another one leaves that to the skill it pushes
// aside.
void place(Player& player, int skill, int slot)
{
    if (!player.role.skills.contains(skill) || slot < 1 || slot > kSlots)
        return;
    std::map<int, int>& slots = player.role.skillSlots;
    const auto former = std::ranges::find(slots, skill, &std::pair<const int, int>::second);
    // A skill that lies on no button yet simply replaces whatever is on the slot.
    if (former == slots.end())
        return lay(player, skill, slot);
    if (former->first == kBlowSlot)
        return player.tell(kBlowStays);
    // Copied, because erasing the slot below would leave former invalid.
    const int left = former->first;
    // If skill A moves from slot 2 to slot 4, where B lies, B goes to 2 and A to 4. If 4 is empty,
    // 2 is cleared instead, so that no skill lies on two buttons.
    if (const auto aside = slots.find(slot); aside != slots.end())
        lay(player, aside->second, left);
    else
        slots.erase(left);
    lay(player, skill, slot);
}

void changeCareer(Player& player)
{
    // The change works once, from 0 to 1; later calls do nothing.
    if (player.role.occupationLevel != 0)
        return;
    player.role.occupationLevel = 1;
    player.setAmount("money", player.role.purse.money);  // it goes with the purse
    player.call("careerchanged");
}

}  // namespace

void addSkillAnswers(GameServer& server)
{
    server.onCall("addskill", learn);
    server.onCall("updateskill", raise);
    server.onCall("setskillpos", place);
    server.onCall("shiftocc", changeCareer);
}

}  // namespace host
