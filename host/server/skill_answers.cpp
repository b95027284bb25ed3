// Learning skills, raising them and laying them on the buttons of fights; and the change of career.
#include <algorithm>
#include <cstdlib>
#include <memory>

#include "Classes/data/json.h"
#include "Classes/net/records/role.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kTopLevel = 50, kSlots = 5, kBlowSlot = 0;
constexpr int kBlowStays = 199787;  // a text

class Skills {
public:
    explicit Skills(Realm& realm) : m_realm(realm) {}

    void learn(GameLink& link, int skill)
    {
        Role* role = m_realm.player();
        if (!role || role->skills.contains(skill) || m_skills.cellToInt32(skill, "OCC") != role->occupation ||
            role->level < m_skills.cellToInt32(skill, "UNLOCKLEV") || !pay(link, *role, skill, 1))
            return;
        role->skills[skill] = 1;
        Cmd::tagRoleStudySkill learned{};
        learned.skillId = static_cast<uint32_t>(skill);
        learned.slot = static_cast<uint32_t>(-1);  // on none
        link.send(learned);
        tellLevel(link, skill, 1);
    }

    void raise(GameLink& link, int skill)
    {
        Role* role = m_realm.player();
        const auto known = role ? role->skills.find(skill) : std::map<int, int>::iterator();
        if (!role || known == role->skills.end() || known->second >= kTopLevel ||
            !pay(link, *role, skill, known->second + 1))
            return;
        tellLevel(link, skill, ++known->second);
    }

    // The blow keeps its button. A skill that comes from another one leaves that to the skill it pushes
    // aside.
    void place(GameLink& link, int skill, int slot)
    {
        Role* role = m_realm.player();
        if (!role || !role->skills.contains(skill) || slot < 1 || slot > kSlots)
            return;
        std::map<int, int>& slots = role->skillSlots;
        const auto former = std::ranges::find(slots, skill, &std::pair<const int, int>::second);
        if (former == slots.end())
            return lay(link, skill, slot);
        if (former->first == kBlowSlot)
            return tell(link, kBlowStays);
        const int left = former->first;
        if (const auto aside = slots.find(slot); aside != slots.end())
            lay(link, aside->second, left);
        else
            slots.erase(left);
        lay(link, skill, slot);
    }

    void changeCareer(GameLink& link)
    {
        Role* role = m_realm.player();
        if (!role || role->occupationLevel != 0)
            return;
        role->occupationLevel = 1;
        setAmount(link, m_realm, "money", role->purse.money);  // it goes with the purse
        callClient(link, "careerchanged", "");
    }

private:
    bool pay(GameLink& link, Role& role, int skill, int level)
    {
        const auto price = [&](const char* what) {
            return static_cast<uint32_t>(m_prices.cellToInt32(
                level, std::to_string(m_skills.cellToInt32(skill, "CONSUMETYPR")) + what));
        };
        const uint32_t money = price("_money"), critters = price("_critters");
        if (role.level < static_cast<int>(price("_levellimit")) || role.purse.money < money ||
            role.purse.critters < critters)
            return false;
        role.purse.critters -= critters;
        return setAmount(link, m_realm, "money", role.purse.money - money);
    }

    void lay(GameLink& link, int skill, int slot)
    {
        m_realm.player()->skillSlots[slot] = skill;
        callClient(link, "skillplaced", std::to_string(slot) + ":" + std::to_string(skill));
    }

    static void tellLevel(GameLink& link, int skill, int level)
    {
        callClient(link, "skillraised", std::to_string(skill) + ":" + std::to_string(level));
    }

    Realm& m_realm;
    const zConfigTable m_skills{readTable("data/skill.csv")};
    const zConfigTable m_prices{readTable("data/skillupgradeparam.csv")};
};

}  // namespace

void addSkillAnswers(GameServer& server, Realm& realm)
{
    const auto skills = std::make_shared<Skills>(realm);
    const auto answer = [&](const char* name, auto act) {
        server.setFunction(name, [skills, act](GameLink& link, const std::string& text) {
            act(*skills, link, Json::parse(text));
            return "";
        });
    };
    answer("addskill",
           [](Skills& skills, GameLink& link, const Json& ids) { skills.learn(link, ids.at(0).number()); });
    answer("updateskill", [](Skills& skills, GameLink& link, const Json& ids) {
        skills.raise(link, std::atoi(ids.at(0).text()));
    });
    answer("setskillpos", [](Skills& skills, GameLink& link, const Json& ids) {
        skills.place(link, ids.at(0).number(), ids.at(1).number());
    });
    answer("shiftocc", [](Skills& skills, GameLink& link, const Json&) { skills.changeCareer(link); });
}

}  // namespace host
