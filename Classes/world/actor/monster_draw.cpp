// A monster's body, what it wears, and the marks above its head.
#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/math/transform.h"

using namespace ga::model;

namespace {

constexpr uint32_t kHurtTintTime = 250;
constexpr uint32_t kHurtTint = 0xFF0000FF;
constexpr uint32_t kTalkOutline = 0xFF00AA00;
constexpr float kTalkReach = 1.5f;
constexpr uint32_t kTaskCheckInterval = 400;
// Models. Those of tasks go by the task's state.
constexpr int kTaskMarks[] = {0, 0, 2800, 2801};
constexpr int kQteMark = 2802;
// Under these it shows no wing.
constexpr int kWinglessBuffs[] = {1, 2, 4, 5};
// What these wear is turned round.
constexpr int kTurnedOccupation = 4;

// Loads only the groups that are shown at the moment of the call, so ShowGroup has to come first.
void loadShown(Model& model)
{
    model.LoadCurGroupMesh();
    model.LoadCurGroupTexture();
}

// A figure made like a player, of shoulders and clothes.
void showTwoParts(Model& body, const ShapeLook& look)
{
    body.ShowGroup(false, 0, 0);
    body.ShowGroup(true, 0, look.shoulderGroup, 0, 0);
    body.ShowGroup(true, 1, look.clothesGroup, 0, 0);
}

// Half a turn in radians, or none. The occupation is the player's, not the monster's: the one
// chosen in the UI while a role is created or selected, the main player's in the main loop. In
// other states it stays 0, which turns nothing.
float ornamentTurn()
{
    const E_GAMESTATE state = GetGameState();
    int occupation = 0;
    if (state == E_CREATEROLE || state == E_SELECTROLE)
        occupation = GetWorldUi().GetChosenOccupation();
    else if (state == E_MAINLOOP && GetMainPlayer())
        occupation = GetMainPlayer()->GetOcupation();
    return occupation == kTurnedOccupation ? 3.1415925f : 0;
}

}  // namespace

// Draws from the body outwards: outline, body, weapons, wing, back effect, then the marks. Past
// the first check faceNum tells how it went: 0 if it returned early, 1000 once the body was drawn.
void CMonster::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    if (!HasAiRun())
        return;
    m_look.faceNum = 0;
    if (!CheckVisible())
        return;
    // Comes before the frustum test, so the skill of a living monster is drawn even while its body
    // is out of view.
    if (GetCurSkill() && GetHP() > 0)
        GetCurSkill()->Display(camera, frustum);
    Model* body = IsInFrustum() ? FindModel(GetModelID()) : nullptr;
    if (!body)
        return;

    // With a hurt at 1000 the tint lasts up to 1249; from 1250 on the model has its own colour
    // again. Weapons take the same tint.
    const uint32_t tint =
        ga::time::GetCurTime() - GetLastHurtTime() < kHurtTintTime ? kHurtTint : GetModelColor();
    if (m_look.changeGroup)
        showTwoParts(*body, m_look);
    else
        body->ShowGroup(true, m_look.showGroup, m_look.showGroupLevel);
    if (invitesToTalk())
        body->RenderOutLine(&GetAnimInfo(), kTalkOutline, m_look.outLineWidth);
    body->Calculate(0, tint, &GetAnimInfo(), Get64ID());

    const auto renderWeapon = [&](tagAnimInfo& anim, ATTACHPOINT hand) {
        RenderWeapon(anim, hand, m_look.weaponFumo, m_look.weaponLevel, m_look.weaponUpgradeLevel, tint,
                     g_renderForPage != nullptr);
    };
    // Each hand has its own animation state, so the two weapons don't advance each other's action.
    if (m_look.isDouble)
        renderWeapon(m_anims.leftWeapon, attach_point_hand_left_hold);
    renderWeapon(m_anims.rightWeapon, attach_point_hand_right_hold);
    if (std::ranges::none_of(kWinglessBuffs, [this](int buff) { return GetBuffer(buff); }))
        RenderWing();
    RenderBackEffect();
    CShape::Display(camera, frustum);
    m_look.faceNum = 1000;
    renderMarks();
}

// The distance is measured in the x-y plane and must be below kTalkReach. A player 0.9 away on
// both axes is at about 1.27 and gets the outline; at 1.2 on both it is about 1.70 and does not.
bool CMonster::invitesToTalk() const
{
    const E_GAMESTATE state = GetGameState();
    if (!m_look.showOutLine || m_row.kind != TYPE_MONSTER_NPC || state == E_CREATEROLE ||
        state == E_WAITINGENTERSCENE || state == E_SELECTROLE)
        return false;
    const CPlayer* player = GetMainPlayer();
    return player && !IsTalking() && !GetWorldUi().IsTalkingToNpc() &&
           std::hypot(player->GetPosX() - GetPosX(), player->GetPosY() - GetPosY()) < kTalkReach;
}

void CMonster::renderMarks()
{
    const CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    if (!IsTalking() && GetGameState() == E_MAINLOOP) {
        // The player is asked only when more than kTaskCheckInterval has passed. In between the
        // kept state is drawn, so a change of task can show that much late.
        if (const uint32_t now = ga::time::GetCurTime(); now - m_role.taskCheckTime > kTaskCheckInterval) {
            m_role.taskState = player->ChangeNpcTaskState(this);
            m_role.taskCheckTime = now;
        }
        // State 2 gives 2800 and state 3 gives 2801. States 0 and 1 and those beyond the table
        // give 0, which means no mark.
        if (const int mark = m_role.taskState < std::size(kTaskMarks) ? kTaskMarks[m_role.taskState] : 0)
            renderOrnament({mark, 0, 0, "", kAttachHead}, m_anims.taskMark, 0);
    }
    if (IsQTEIsEnable() && GetQTEDestShape() == this)
        renderOrnament({kQteMark, 0, 0, "", kAttachHead}, m_anims.qteMark, 0);
}

void CMonster::RenderWing()
{
    const zConfigTable* table = GetNewWingLevelTable();
    if (m_wings.curWingID < 1 || !table)
        return;
    // A wing that is not in the map counts as level 0, so one set by MonsterSetWingID alone still
    // shows if the table has a row for that level.
    const auto owned = m_wings.wingMap.find(m_wings.curWingID);
    const int level = owned != m_wings.wingMap.end() ? owned->second.level : 0;
    // Wing 12 at level 3 has the key 120003. Levels must stay below 10000, or they would run into
    // the keys of the next wing.
    const int64_t key = int64_t{10000} * m_wings.curWingID + level;
    if (!table->row(key))
        return;
    renderOrnament({table->cellToInt32(key, "MODELID"), table->cellToInt32(key, "GROUPID"),
                    table->cellToInt32(key, "GROUPLEVEL"), table->cell(key, "ACTION"),
                    static_cast<E_ATTACHPOINT_TYPE>(attach_point_back_grip0)},
                   m_anims.wing, ornamentTurn());
}

void CMonster::RenderBackEffect()
{
    if (m_role.backEffect)
        renderOrnament(*m_role.backEffect, m_anims.backEffect, ornamentTurn());
}

// Hangs a model on a joint of the body. Nothing is drawn if the body lacks that joint or either
// model is not found. `anim` must belong to this ornament alone, since it carries the matrix and
// the progress of the action from frame to frame.
void CMonster::renderOrnament(const Ornament& ornament, tagAnimInfo& anim, float turn)
{
    Model* body = FindModel(GetModelID());
    Model* model = body && HasAttachPoint(*body, ornament.point) ? FindModel(ornament.modelId) : nullptr;
    if (!model)
        return;
    kmMat4 turned;
    // The turn stands between the world matrix and the joint's, so it swings the joint's offset
    // round too and does not just spin the ornament in place.
    anim.m_matWorld = GetWorldMatrix() * *ga::math::MathMatrixRotationY(&turned, turn) *
                      AttachPointMatrix(*body, ornament.point, GetAnimInfo());
    FaceCamera(anim, &GetGameView().camera());
    LoopAction(anim,
               ornament.action.empty() ? model->FindAnimDescByID(0) : model->FindAnimDesc(ornament.action),
               ga::time::GetTimeElapse());
    model->ShowGroup(true, ornament.group, ornament.level);
    // Uses the model's plain colour, so ornaments don't flash with the body when it is hurt.
    model->Calculate(0, GetModelColor(), &anim, Get64ID());
}

int CMonster::OpenBackEffect(int modelId, int group, int level, const std::string& action,
                             E_ATTACHPOINT_TYPE point)
{
    // There is one back effect at a time: a new one replaces the last and stays until
    // CloseBackEffect.
    m_role.backEffect = {modelId, group, level, action, point};
    return 0;
}

int CMonster::CloseBackEffect()
{
    m_role.backEffect.reset();
    return 0;
}

void CMonster::MonsterSetWingID(int wingId)
{
    // Takes effect at the next RenderWing; an id below 1 takes the wing off.
    m_wings.curWingID = wingId;
}

// Chooses the groups as they will be drawn, then loads them. A body that is not made of two parts
// is left out here, as readLook loads its group.
void CMonster::LoadCurGroupModelRes()
{
    if (Model* body = m_look.changeGroup ? FindModel(GetModelID()) : nullptr) {
        showTwoParts(*body, m_look);
        loadShown(*body);
    }
    if (Model* weapon = m_look.weaponModelId != 0 ? FindModel(m_look.weaponModelId) : nullptr) {
        weapon->ShowGroup(false, 0, 0);
        // A weaponFumo of -1 means there is none, and group 1 stays hidden.
        weapon->ShowGroup(m_look.weaponFumo != -1, 1, m_look.weaponFumo, 0, 0);
        weapon->ShowGroup(true, 0, m_look.weaponLevel, m_look.weaponUpgradeLevel, 0);
        loadShown(*weapon);
    }
}
