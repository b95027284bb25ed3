// A monster's life in a scene.
#include "Classes/world/actor/monster.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/data/json.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::console::OutputEx;

// Monsters alive now: the constructor counts up and the destructor down, and both log the result.
int g_monsterNum = 0;

namespace {

// Steps through the area by cell size, without its right and bottom edges, so an empty or reversed
// area changes nothing. The same rectangle always visits the same points, which lets a second call
// undo the first.
void setBlocked(const RECTF& area, bool blocked)
{
    // Far beyond the grid, so that no table can make the walk endless.
    const auto within = [](float value) { return std::clamp(value, -300.0f, 300.0f); };
    for (float x = within(area.left); x < within(area.right); x += PathAStar::kCellSize) {
        for (float y = within(area.top); y < within(area.bottom); y += PathAStar::kCellSize)
            PathAStar::EnableBlock(x, y, blocked);
    }
}

}  // namespace

CMonster::CMonster() : CShape(kTypeMonster)
{
    OutputEx(11, "New Monster Current Monster Num[%d]\n", ++g_monsterNum);
}

CMonster::~CMonster()
{
    OutputEx(11, "Delete Monster Current Monster Num[%d]\n", --g_monsterNum);
}

void CMonster::Reset()
{
    CShape::Reset();
    m_row = {};
    m_role = {};
    m_bossSkills.clear();
}

bool CMonster::json_decode(const std::string& text)
{
    const Json json = Json::parse(text);
    if (!json)
        return false;
    const Json extras = json["extrarray"];
    // Surplus values are ignored, and those the message doesn't have keep what they were.
    for (size_t i = 0; extras.isArray() && i < std::min(extras.size(), m_role.extraValues.size()); ++i)
        m_role.extraValues[i] = extras.at(i).number();

    const int index = json["index"].number();
    // Has to come before the setters below: the limit in SetHP() rests on the table's values, and
    // the message's own values then replace those of the table.
    CreateByID(index);
    OutputEx(11, "json Decode Monster [%d]\n", index);
    SetHP(json["hp"].number<uint32_t>());  // at most what the table gives it
    SetID(json["monsterid"].number<uint32_t>());
    SetMaxHP(json["maxhp"].number<uint32_t>());
    SetPosXY(json["xpos"].number<float>(), json["ypos"].number<float>());
    // Optional parts are set only when present; an enemy needs both its type and its id.
    if (json.has("ignoreonstage"))
        m_role.ignoreOnStage = json["ignoreonstage"].number();
    if (json.has("etype") && json.has("eID"))
        SetFirstEnemy(json["etype"].number(), json["eID"].number<uint32_t>());
    if (json.has("mineid")) {
        m_role.isMine = json["mineid"].number() >= 1;
        if (m_role.isMine && json.has("mineindex"))
            m_role.mineIndex = json["mineindex"].number();
    }
    return true;
}

// --- A frame

void CMonster::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // With the AI off the whole frame is skipped, including the base class's part and the check of
    // the life time.
    if (!m_role.isAiOn)
        return;
    // Comes first, so that a monster whose time is over has no hit points left when standing and
    // blocking are decided below.
    AutoDead();
    fireLowHpEvent();
    CShape::AI(camera, frustum);
    standIfIdle();
    // Asked every frame, but SetCellsBlocked() does nothing while an area is already blocked.
    if (CheckVisible() && GetHP() > 0)
        SetCellsBlocked(true);
}

// In the nearest script that has the function; false when none does.
bool CMonster::callGlobal(const std::string& function)
{
    // The order is the precedence: the first script with the function gets the call and the later
    // ones aren't asked. Scripts that are not there are skipped.
    for (CToLuaScript* script :
         {GetScript(), GetMonsterAIScript(), GetCommonPageScript(), GetPublicScript()}) {
        if (script && script->hasFunction(function.c_str())) {
            script->call(function.c_str(), this);
            return true;
        }
    }
    return false;
}

float CMonster::healthShare() const
{
    // Divided as floats, since whole numbers would give 0 for all but full health: 50 of 200 is
    // 0.25. With 0 of 0 the result is no number, and comparisons with it are false.
    return static_cast<float>(GetHP()) / static_cast<float>(GetMaxHP());
}

void CMonster::fireLowHpEvent()
{
    if (!m_row.lowHpEvent || !(healthShare() < *m_row.lowHpEvent))
        return;
    // Cleared before the call, so the event comes once, even if the script changes the health or
    // the monster is healed and hurt again. Monster 12 calls "LowEvent_12".
    m_row.lowHpEvent.reset();
    callGlobal(ga::language::formatText("LowEvent_%d", m_row.id));
}

void CMonster::standIfIdle()
{
    const CScene* scene = GetCurrentScene();
    const bool isIdle =
        GetHP() > 0 && !IsInHardStraight() && !IsSkillRunning() && !IsFloating() && IsArrive();
    if (!scene || !isIdle || !IsAutoResetAction() || !CheckVisible() || IsSleep())
        return;
    // 0 and 1 choose between the two standing actions; with any other value the monster keeps its
    // pose.
    if (const int isFight = scene->GetIsFightMap(); isFight == 0 || isFight == 1)
        PlayActionImmediately(isFight ? "fs000" : "s000", kForEver, false);
}

// --- Its part in the scene

void CMonster::SetCellsBlocked(bool blocked)
{
    // The blocked rectangle is remembered because the monster may move before the cells are freed.
    // At x = 10, with 1 to the left and 2 to the right, it blocks 9 to 12, and exactly that is
    // freed even when it stands at 20 by then.
    std::optional<RECTF>& area = m_role.blockedArea;
    if (blocked && !area && m_row.block == 1) {
        const RECTF& reach = m_row.blockReach;
        area = {GetPosX() - reach.left, GetPosX() + reach.right, GetPosY() - reach.bottom,
                GetPosY() + reach.top};
        setBlocked(*area, true);
    } else if (!blocked && area) {
        setBlocked(*area, false);
        area.reset();
    }
}

bool CMonster::IsHostile() const
{
    const CPlayer* player = GetMainPlayer();
    // Any difference of camp counts here, so a peaceful monster is hostile to a player of another
    // camp, although IsCanHurtEx() wouldn't make them foes.
    return player && GetCamp() != player->GetCamp();
}

CMonster* CMonster::GetEnemy() const
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetMonsterByID(m_role.enemyId) : nullptr;
}

void CMonster::RequestChangeFirstEnemy(CShape*)
{
    // Reports the first enemy as it is set now and ignores the argument, so the new enemy must be
    // set before this call.
    Cmd::tagChangeFirstEnemy report{};
    report.shapeType = GetType();
    report.shapeID = GetID();
    report.enemyType = GetFirstEnemyRef().type;
    report.enemyID = GetFirstEnemyRef().id;
    SendRequest(report, " ,shapeType:%d ,shapeID:%d ,enemyType:%d ,enemyID:%d", report.shapeType,
                report.shapeID, report.enemyType, report.enemyID);
}

void CMonster::SetTouchFunction(std::optional<std::string> name)
{
    // No name keeps the present function, while an empty one takes it away, as OnClickedByPlayer()
    // treats "" as none.
    if (name)
        m_role.touchFunction = std::move(name);
}

void CMonster::OnClickedByPlayer()
{
    // A copy, so the name stays valid through the call and the log even if the script sets another
    // touch function.
    const std::string function = m_role.touchFunction.value_or("");
    if (function.empty() || !CanTouchShapes())
        return;
    GetWorldUi().OnNpcTouched(m_row.id);
    if (!callGlobal(function))
        OutputEx(12, "Monster[%d]: no script has its touch function %s\n", m_row.id, function.c_str());
}

int CMonster::GetExtraValue(int index) const
{
    // An index outside gives 0, which looks the same as a stored 0.
    return index >= 0 && index < std::ssize(m_role.extraValues) ? m_role.extraValues[index] : 0;
}

void CMonster::SetExtraValue(int index, int value)
{
    if (index >= 0 && index < std::ssize(m_role.extraValues))
        m_role.extraValues[index] = value;
}

// --- Skills

void CMonster::SetBossSkillID(unsigned id)
{
    // 0 stands for no skill. Repeats are left out, as a second entry would double a skill's chance
    // in GetRandBossSkillID().
    if (id != 0 && std::ranges::count(m_bossSkills, id) == 0)
        m_bossSkills.push_back(id);
}

void CMonster::SetBossDefaultSkillID(unsigned id)
{
    // The default has no field of its own but is the front entry: with {5, 7}, setting 9 gives {9,
    // 7}. It therefore also takes part in the random choice.
    if (m_bossSkills.empty())
        m_bossSkills.emplace_back();
    m_bossSkills.front() = id;
}

unsigned CMonster::GetBossDefaultSkillID() const
{
    return m_bossSkills.empty() ? GetNormalSkillID() : m_bossSkills.front();
}

unsigned CMonster::GetRandBossSkillID()
{
    // The test for an empty list also prevents a remainder by 0. lrand48() is never negative, so
    // the index stays in range.
    return m_bossSkills.empty() ? GetNormalSkillID() : m_bossSkills[lrand48() % m_bossSkills.size()];
}

unsigned CMonster::GetRandSkillID()
{
    const float health = healthShare();
    // The weaker the monster, the more often it turns to its boss skills: at half health 3 times
    // in 10, below a tenth 6 in 10. Without boss skills both branches give the normal one.
    const float normalChance = health >= 0.7f ? 0.8f : health >= 0.4f ? 0.7f : health >= 0.1f ? 0.6f : 0.4f;
    return ga::math::MathRandFloat(0, 1) <= normalChance ? GetNormalSkillID() : GetRandBossSkillID();
}

// --- Its end

void CMonster::Kill(bool drops)
{
    // A dead monster stays as it is, so a second call neither takes hit points nor plays the sound
    // again.
    if (GetHP() == 0)
        return;
    m_role.slowEffect = false;
    CancelCannotHardStraight();
    LoseAllHP(nullptr, drops);
    PlaySoundEffect(GetDeadSound());
}

void CMonster::KillSelf()
{
    Kill(true);
}

void CMonster::SetMonsterLife(int milliseconds, const std::string& deathAction, const std::string& deathSound)
{
    // Only stored here. AutoDead() counts from when the monster was added, so a life of 5000 set
    // 3000 ms after that leaves 2000.
    m_role.lifeTime = milliseconds;
    m_role.deathAction = deathAction;
    m_role.deathSound = deathSound;
}

void CMonster::AutoDead()
{
    // -1 is a time that no age exceeds.
    if (GetHP() == 0 || ga::time::GetCurTime() - GetAddTime() <= static_cast<uint32_t>(m_role.lifeTime))
        return;
    m_role.slowEffect = false;
    // From now on the test at the top ends each call, so the death runs once. This way doesn't
    // pass through Kill() and uses the sound and action given to SetMonsterLife().
    SetHP(0);
    PlaySoundEffect(m_role.deathSound);
    PlayActionImmediately(m_role.deathAction, 1, true);
    // Queued behind the death action, which plays once, so it must come after the immediate one.
    PlayAction("c000", kForEver);
    if (CScene* scene = GetParentScene())
        scene->OnShapeDied(this, nullptr, true);
}
