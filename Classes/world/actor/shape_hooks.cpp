// Who thinks for an actor: the automatic fight, the built-in AI, the script of all monsters, or its own.
#include <cstdio>

#include "Classes/lua/lua_script.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"

namespace {

// Sends each script hook of an actor to whoever does its thinking. In an update the automatic
// fight comes first, then the built-in AI, then the script shared by monsters, and the base class
// takes the rest. The other hooks choose in the same way but leave the automatic fight out. m_ai
// and m_progress hold what the choice is made by, and ScriptStart sets the state from which the
// built-in AI goes on. Health and mana checks end in one common test for the main player.
void drinkIfLow(CShape& shape, uint32_t left, uint32_t full)
{
    // Doubled in 64 bits, so that large values cannot wrap. Exactly half is not low: 50 of 100
    // gives 100 < 100.
    if (shape.IsMainPlayer() && uint64_t{left} * 2 < full &&
        shape.AsPlayer()->GetVarInt("COPYROMM_MONEY_RECOVER") == 0)
        GetWorldUi().OnPotionNeeded();
}

}  // namespace

bool CShape::usesSharedScript() const
{
    return m_ai.usesSharedScript && GetType() == kTypeMonster;
}

int CShape::callSharedScript(const char* hook)
{
    CMonster* monster = AsMonster();
    if (!monster)
        return 0;
    char name[32];
    // Hook "Update" with script id 12 calls "Update_12"; an id of 0 falls back to the monster's
    // GetOrigID(). The buffer keeps 31 characters at most.
    std::snprintf(name, sizeof name, "%s_%d", hook,
                  m_ai.scriptId != 0 ? m_ai.scriptId : static_cast<int>(monster->GetOrigID()));
    return callIn(GetMonsterAIScript(), name, monster);
}

int CShape::ScriptStart()
{
    if (!IsDefaultAI())
        return m_ai.usesSharedScript ? callSharedScript("Start") : CGameObject::ScriptStart();
    // Under the built-in AI an actor starts hidden and out of reach of attacks, in the state
    // kCheckBorn.
    SetVisible(false);
    EnableCanBeAttack(false);
    m_progress.state = AiProgress::kCheckBorn;
    return 0;
}

int CShape::ScriptUpdate()
{
    if (InAAI()) {
        GetAAI().Logic();
        GetAAI().Attach();
    } else if (IsDefaultAI()) {
        think();
        chooseProfile();
    } else {
        return usesSharedScript() ? callSharedScript("Update") : CGameObject::ScriptUpdate();
    }
    return 0;
}

int CShape::ScriptDeadEffect()
{
    freeCells();
    int result = 0;
    if (!IsDefaultAI())
        result = m_ai.usesSharedScript ? callSharedScript("DeadEffect") : CGameObject::ScriptDeadEffect();
    CToLuaScript* script = GetPublicScript();
    // Runs after the hook above, whichever AI is in charge, and its result replaces the earlier
    // one.
    if (script && AsMonster() && !m_ai.deathFunction.empty())
        result = script->call(std::string(m_ai.deathFunction).c_str(), AsMonster());
    return result;
}

int CShape::ScriptOnHurt()
{
    if (!IsDefaultAI())
        return usesSharedScript() ? callSharedScript("OnHurt") : CGameObject::ScriptOnHurt();
    reactToHurt();
    return 0;
}

int CShape::ScriptStandUp()
{
    if (GetType() == kTypePlayer) {
        BeginFlashColor(800, 200, 0xFFFF0000);
        BeginCannotHardStraight(800);
    }
    // Before kStand even an actor with the built-in AI has its stand-up handled by the script.
    if (!IsDefaultAI() || m_progress.state < AiProgress::kStand)
        return usesSharedScript() ? callSharedScript("StandUp") : CGameObject::ScriptStandUp();
    standUpStriking();
    return 0;
}

int CShape::DispatchMsg(int message, int first, int second)
{
    ExcuteScriptFunction("dispatchmsg", message, first, second);
    return 1;
}

bool CShape::SendMsgtoAround(int message, int /*unused*/)
{
    const CScene* scene = GetParentScene();
    if (!scene)
        return GetParent() != nullptr;
    // Goes to all other monsters of the scene, however far away they are.
    for (CMonster* monster : scene->Monsters()) {
        if (monster == this)
            continue;
        ga::console::Output("查找到附近怪物%f:%f 到原点：%f:%f\n", monster->GetPosX(), monster->GetPosY(),
                            GetPosX(), GetPosY());
        monster->DispatchMsg(message, 0, 0);
    }
    return true;
}

bool CShape::OnAttackSuc()
{
    ExcuteScriptFunction("OnAttackSuc");
    return false;
}

// --- The automatic fight

CAAI& CShape::GetAAI()
{
    // Made on first use, so actors that never fight automatically carry none.
    if (!m_aai)
        m_aai = std::make_unique<CAAI>();
    return *m_aai;
}

void CShape::StartAAI(uint32_t aiId)
{
    m_isInAai = true;
    GetAAI().AutoFighting(this, aiId);
    GetAAI().Reset();
}

void CShape::MonitorHP()
{
    drinkIfLow(*this, GetHP(), GetFinalHP());
}

void CShape::MonitorMP()
{
    drinkIfLow(*this, GetMP(), GetMaxMP());
}
