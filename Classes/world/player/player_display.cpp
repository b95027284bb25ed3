// A player's body, weapons, wing and spirits: in the scene, and in the windows of screens.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/data/data_tables.h"
#include "Classes/data/user_options.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/fitting.h"
#include "Classes/world/player/occupation_traits.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/role/wings.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/math/saturate.h"
#include "ga/math/transform.h"

using namespace ga::model;
using ga::time::GetCurTime;
using ga::time::GetTimeElapse;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
// In this order red is the lowest byte, which is why tintOf swaps two bytes of a flash colour.
constexpr uint32_t kHurtTint = 0xFF0000FF;  // red, as models take colours
constexpr uint32_t kHurtTintTime = 250;
// So long a window shows what he wore before.
constexpr uint32_t kOldLookTime = 500;
// One twentieth of pi, or nine degrees.
constexpr float kWindowTilt = 0.15707962f;
constexpr int kTwoHandedOccupation = 3;
// Its wing is turned round.
constexpr int kTurnedOccupation = 4;
constexpr int kCareerWingRow = 20001;

// One drawing of a player. In the scene the models wait for the frame's passes; in a window they are drawn
// at once.
struct Figure {
    // The address of `state` goes along as a number, so two states alive at once give different
    // numbers even when they share one model, as the two hands of a player do.
    void draw(Model& model, tagAnimInfo& state, uint32_t tint) const
    {
        model.Calculate(0, tint, &state, reinterpret_cast<uintptr_t>(&state));
        if (isInWindow)
            model.Render(&anim.m_matBillboardZ, &anim.m_matBillboardY);
    }

    // Places a model at a point of the body, which was drawn last. False when the body has no such point.
    bool fasten(tagAnimInfo& state, ATTACHPOINT point) const
    {
        const auto* place = body.GetAttachPoint(point);
        const AnimJoint* joint = place ? body.GetAnimJoint(place->jointIndex) : nullptr;
        if (!joint)
            return false;
        // The joint's matrix is relative to the body, so it is applied first and the body's world
        // matrix after it. The view and billboard matrices are the body's own, which makes the
        // fastened model face the same camera.
        state.m_matWorld = anim.m_matWorld * joint->GetCurrentMatrix();
        state.m_matView = anim.m_matView;
        state.m_matBillboardY = anim.m_matBillboardY;
        state.m_matBillboardZ = anim.m_matBillboardZ;
        return true;
    }

    // The weapon's place is found anew from the body's joint at each call. A `step` of 0 draws the
    // weapon without moving its animation on, which matters when one state serves both hands.
    void RenderWeapon(Model& weapon, tagAnimInfo& state, ATTACHPOINT point, uint32_t tint,
                      uint32_t step) const
    {
        if (!fasten(state, point))
            return;
        LoopAction(state, weapon.GetAnimDesc(0), step);
        draw(weapon, state, tint);
    }

    // The figure owns neither the model nor the state. Both must outlive it, and the state is the
    // one that later parts read their place from.
    Model& body;
    tagAnimInfo& anim;
    bool isInWindow;
};

// A figure that is not his own has no costumes.
void dress(Model& body, const ShapeLook& look, int shoulder, int clothes)
{
    body.ShowGroup(true, 0, 0);
    // With a changed or possessed shape the costume groups are not asked for, because their
    // numbers belong to his own model.
    if (look.changeGroup || look.isGhostPossessed)
        return;
    body.ShowGroup(true, 0, shoulder, 0, 0);
    body.ShowGroup(true, 1, clothes, 0, 0);
}

// Without an item it is plain. A weapon looks grander with every tenth enhance level.
void dressWeapon(Model& model, const CGoods* weapon, int enhanceLevel, int gemElement)
{
    // Groups are set on the model and not in the animation state, so what an earlier drawing chose
    // has to be cleared first.
    model.ShowGroup(false, 0, 0);
    // Whole division makes the steps: levels 0 to 9 give 0, 10 to 19 give 1, and 25 gives 2.
    // Without an item the level is ignored.
    model.ShowGroup(true, 0, weapon ? weapon->getEGP(EGP_MODELGROUPID) : 0, weapon ? enhanceLevel / 10 : 0,
                    0);
    // An element of -1 stands for no gem, and then group 1 is not asked for.
    if (weapon && gemElement != -1)
        model.ShowGroup(true, 1, gemElement, 0, 0);
}

// Null while the model in his hand is not that of his weapon.
const CGoods* weaponOnShow(const CPlayer& player)
{
    if (player.GetChangeGroup() || player.GetIsMining() || player.GetGhostPossessed())
        return nullptr;
    // On a page the figure carries the main player's weapon. CPlayer::takeLooks chooses the wearer
    // by the same condition, so the model and the item that dresses it belong together.
    return (g_renderForPage && GetMainPlayer() ? *GetMainPlayer() : player).GetWeapon();
}

int enhanceLevelOf(const CGoods* weapon)
{
    return weapon ? static_cast<int>(weapon->GetGoodsLevel()) : 0;
}

// A flash goes before the hurt tint: while it holds, a fresh wound does not show. Otherwise the
// hurt tint lasts kHurtTintTime, and after that his model colour returns.
uint32_t tintOf(const CPlayer& player)
{
    const ShapeLook& look = player.Look();
    if (!look.flash.holds())
        return GetCurTime() - player.GetLastHurtTime() < kHurtTintTime ? kHurtTint : look.modelColor;
    // Odd periods show the plain colour. With a period of 100, ages 0 to 99 flash, 100 to 199 do
    // not, and 200 flashes again. A period of 0 gives a steady flash, and testing it first keeps
    // the division from failing.
    if (look.flashPeriod != 0 && look.flash.age() / look.flashPeriod % 2 == 1)
        return look.modelColor;
    // Alpha and green stay while the lowest and third bytes change places: 0xFF112233 becomes
    // 0xFF332211.
    return (look.flashColor & 0xFF00FF00) | (look.flashColor >> 16 & 0xFF) | (look.flashColor & 0xFF) << 16;
}

bool isWingHidden(const CPlayer& player)
{
    return player.GetBuffer(1) || player.GetBuffer(2) || player.GetBuffer(4) || player.GetBuffer(5);
}

void placeInWindow(tagAnimInfo& anim, const kmVec3& place, float scale, float angle)
{
    kmMat4 moved, tilted;
    // Read from the right: he is scaled and turned at the origin, then tilted, then moved. As the
    // tilt follows the turn, he leans the same way in the window at whatever angle he stands.
    anim.m_matWorld = *ga::math::MathMatrixTranslation(&moved, place.x, place.y, place.z) *
                      *ga::math::MathMatrixRotationX(&tilted, kWindowTilt) *
                      Placed({scale, scale, scale}, angle, {});
    FaceCamera(anim, &GetGameView().camera());
}

void drawBodyInWindow(const Figure& figure, const CPlayer& player, bool isCurrentLook, const char* action,
                      float speed)
{
    // The speed stretches the time that the animation moves on: 16 elapsed at speed 0.5 gives a
    // step of 8. A null action is looked up as an empty name.
    LoopAction(figure.anim, figure.body.FindAnimDesc(action ? action : ""),
               ga::math::saturate<uint32_t>(static_cast<float>(GetTimeElapse()) * speed));
    dress(figure.body, player.Look(), CPlayer::CostumeOf(player.GetShoulder(isCurrentLook)),
          CPlayer::CostumeOf(player.GetClothes(isCurrentLook)));
    // Windows use the plain colour, so neither a wound nor a flash is seen there.
    figure.draw(figure.body, figure.anim, kPlainModel);
}

void drawWeaponsInWindow(const Figure& figure, const CPlayer& player, Model& weapon, tagAnimInfo& state)
{
    if (player.GetChangeGroup() || player.GetGhostPossessed())
        return;
    // One state can serve both hands because a window draws at once: the left weapon is finished
    // before the state is placed in the right hand. The left passes a step of 0, so the animation
    // moves on once per drawing and both hands show the same moment.
    if (player.GetOcupation() == kTwoHandedOccupation)
        figure.RenderWeapon(weapon, state, attach_point_hand_left_hold, kPlainModel, 0);
    figure.RenderWeapon(weapon, state, attach_point_hand_right_hold, kPlainModel, GetTimeElapse());
}

// `modelRow` is the one whose model it takes.
void drawWing(const Figure& figure, tagAnimInfo& state, const zConfigTable& table, int row, int modelRow,
              bool isTurned)
{
    Model* model = FindModel(table.cellToUInt32(modelRow, "MODELID"));
    if (!model || !figure.fasten(state, attach_point_back_grip0))
        return;
    // Multiplied on the right, the half turn happens in the wing's own space, before the joint and
    // the body place it. The wing turns on the spot and stays at his back.
    if (kmMat4 turn; isTurned)
        state.m_matWorld = state.m_matWorld * *ga::math::MathMatrixRotationY(&turn, kPi);
    LoopAction(state, model->FindAnimDesc(table.cell(row, "ACTION")), GetTimeElapse());
    // The groups, like the action, come from `row`, even when the model is that of another row.
    model->ShowGroup(true, table.cellToUInt32(row, "GROUPID"), table.cellToUInt32(row, "GROUPLEVEL"));
    figure.draw(*model, state, kPlainModel);
}

// Without passing it.
float towards(float from, float to, float step)
{
    return from < to ? std::min(from + step, to) : std::max(from - step, to);
}

// `rank` counts from 1, the nearest behind him.
void follow(CSpirit& spirit, const CPlayer& player, int rank)
{
    kmVec3& place = spirit.m_pos;
    // More than 6 units away, as after a sudden change of place, the spirit is put straight on him
    // instead of walking. Height counts in this distance, depth does not.
    if (std::hypot(place.x - player.GetPosX(), place.y - player.GetPosY()) > 6) {
        place = {player.GetPosX(), player.GetPosY(), player.GetPosZ()};
        return;
    }
    const OccupationTraits& traits = GetOccupationTraits(player.GetOcupation());
    // The rank keeps several spirits apart: with a spiritDistance of 1 the first stays 1.5 behind
    // him and the second 2.
    const float behind = traits.spiritDistance + 0.5f * static_cast<float>(rank);
    const float x = player.GetPosX() + (player.GetDir() > 0 ? -behind : behind);
    const float y = player.GetPosY() + traits.spiritHeight;
    // The small tolerance lets the spirit settle into its resting action instead of switching to
    // and fro over tiny differences.
    if (std::abs(x - place.x) <= 0.01f && std::abs(y - place.y) <= 0.01f) {
        spirit.PlayActionImmediately("s000", kForEver, false);
        return;
    }
    // When the gap is purely one of height, the spirit keeps the side it faces.
    if (x != place.x)
        spirit.m_dir = x > place.x ? kPi / 2 : -kPi / 2;
    spirit.PlayActionImmediately("r000", kForEver, false);
    const float seconds = static_cast<float>(GetTimeElapse()) / 1000;
    // It follows sideways at his own speed and rises or sinks at 3.8 units a second. Elapsed time
    // is in milliseconds, so at speed 4 a frame of 16 moves it 0.064.
    place = {towards(place.x, x, player.GetShapeProperty()->m_speed * seconds),
             towards(place.y, y, 3.8f * seconds), player.GetPosZ() - 1};
}

}  // namespace

// --- In the scene

void CPlayer::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // Cleared before the first return, so that a call which ends early does not leave the mark of
    // an earlier drawing.
    m_look.isDrawnPlayer = false;
    if (!HasAiRun())
        return;
    m_look.faceNum = 0;
    // While the user talks in a town, the others are out of the picture.
    if (!CheckVisible() || (!IsMainPlayer() && IsTalking() && GetGameState() == E_MAINLOOP))
        return;
    // This comes before the frustum test, so his skill is displayed even when he himself is out of
    // the picture.
    if (GetCurSkill())
        GetCurSkill()->Display(camera, frustum);
    // The claim must come last, because it counts him. Players outside the frustum then take no
    // place from those who can be seen.
    if (!IsInFrustum() || !claimPlaceInView())
        return;
    m_look.isDrawnPlayer = true;

    CShape::Display(camera, frustum);
    if (Model* body = FindModel(GetModelID())) {
        const Figure figure{*body, GetAnimInfo(), false};
        const uint32_t tint = tintOf(*this);
        dress(*body, m_look, m_look.shoulderGroup, m_look.clothesGroup);
        // The body goes first, since weapons and wing take their places from its joints.
        figure.draw(*body, figure.anim, tint);
        m_look.faceNum = 1000;

        if (Model* model =
                GetWeaponModelID() && !GetGhostPossessed() ? FindModel(GetWeaponModelID()) : nullptr) {
            const CGoods* weapon = weaponOnShow(*this);
            // While changeWeaponLevel is set, xuLiWeaponLevel takes the place of the item's own
            // enhance level.
            dressWeapon(*model, weapon,
                        m_look.changeWeaponLevel ? m_look.xuLiWeaponLevel : enhanceLevelOf(weapon),
                        GetBaoShiType());
            // Drawing waits here, so the two hands need separate states: with a single one, the
            // right hand would overwrite the left hand's place.
            if (!GetIsMining() && GetOcupation() == kTwoHandedOccupation)
                figure.RenderWeapon(*model, m_anims.leftWeapon, attach_point_hand_left_hold, tint,
                                    GetTimeElapse());
            figure.RenderWeapon(
                *model, m_anims.weapon,
                GetIsMining() ? attach_point_hand_right_inverthold : attach_point_hand_right_hold, tint,
                GetTimeElapse());
        }
        if (!isWingHidden(*this))
            RenderWing(m_anims.wing);
    }
    // Reached only by a player who is drawn, so the spirits of one who is out of view or over the
    // limit neither move nor appear.
    if (!g_renderForPage)
        leadSpirits();
}

// Towns show only so many other players as the user has chosen; scenes 900 to 903 show all.
bool CPlayer::claimPlaceInView()
{
    // The main player is neither counted nor refused.
    if (IsMainPlayer())
        return m_ismainplayerrender = true;
    const CScene* scene = GetCurrentScene();
    const bool isLimited =
        scene && scene->GetSceneType() == 1 && (scene->GetID() < 900 || scene->GetID() > 903);
    // With a limit of 10, players are let in while the count is 0 to 9 and refused from 10 on.
    // Scenes without a limit still add to the count.
    if (isLimited && m_scenePlayerNum >= options::shownPlayers())
        return false;
    ++m_scenePlayerNum;
    return true;
}

void CPlayer::leadSpirits()
{
    int rank = 0;
    for (const auto& spirit : m_spirits) {
        if (spirit->m_posType != SPRITE_POS_OUT)
            continue;
        // Spirits that are not out take no rank, so they leave no gap in the row.
        ++rank;
        // While this time runs, the spirits keep their place and action. They are rendered all the
        // same.
        if (m_nSpiritAction >= 1)
            m_nSpiritAction -= ga::math::saturate<int>(GetTimeElapse());
        else
            follow(*spirit, *this, rank);
        spirit->Render();
    }
}

// Without `windowBody` the wing hangs on the body in the scene. With it, the wing hangs on that
// state and is drawn at once. The body must have been drawn before with the same state.
void CPlayer::RenderWing(tagAnimInfo& wing, tagAnimInfo* windowBody)
{
    const zConfigTable* table = GetNewWingLevelTable();
    if (GetGhostPossessed() || m_wings.curWingID < 1 || !table)
        return;
    const int row = WingBook::LevelRow(m_wings.curWingID, WingLevelOf(m_wings, m_wings.curWingID));
    Model* body = FindModel(GetModelID());
    if (!table->row(row) || !body)
        return;
    // On the career page the model comes from a fixed row, while action and groups still follow
    // the wing he wears.
    const bool isForCareer = GetCurrentSceneID() == scene_id::kCareerPage;
    const bool isChoosing = GetGameState() == E_CREATEROLE || GetGameState() == E_SELECTROLE;
    // While a role is being created or selected, the occupation chosen on the screen decides
    // whether the wing is turned, not his own.
    const int occupation = isChoosing ? GetWorldUi().GetChosenOccupation() : GetOcupation();
    drawWing({*body, windowBody ? *windowBody : GetAnimInfo(), windowBody != nullptr}, wing, *table, row,
             isForCareer ? kCareerWingRow : row, occupation == kTurnedOccupation);
}

// Loads what a weapon of this enhance level needs, without drawing it. The groups are set first
// because the two loading calls work on the current ones.
void CPlayer::LoadWeaponModel(int level)
{
    Model* model = GetWeaponModelID() ? FindModel(GetWeaponModelID()) : nullptr;
    if (!model)
        return;
    dressWeapon(*model, weaponOnShow(*this), level, GetBaoShiType());
    model->LoadCurGroupMesh();
    model->LoadCurGroupTexture();
}

// --- In a window

void CPlayer::DisplayForRoleWindow(tagAnimInfo& body, float x, float y, float z, float scale, float angle,
                                   const char* action, float speed, tagAnimInfo* weapon, tagAnimInfo* wing)
{
    Model* model = FindModel(GetModelID());
    if (!model)
        return;
    const Figure figure{*model, body, true};
    // noticeEquipment stamps the time of a change, and 0 means there was none. After a change at
    // 10000 the former look is shown up to 10499 and the present one from 10500.
    const bool isCurrentLook =
        m_seen.lookChangeTime == 0 || GetCurTime() - m_seen.lookChangeTime >= kOldLookTime;
    placeInWindow(body, {x, y, z}, scale, angle);
    drawBodyInWindow(figure, *this, isCurrentLook, action, speed);

    const CGoods* worn = GetWeapon(isCurrentLook);
    // With no weapon, weaponModelOf gives the model of his occupation, so his hands need not be
    // empty.
    if (Model* weaponModel = weaponModelOf(worn) ? FindModel(weaponModelOf(worn)) : nullptr) {
        dressWeapon(*weaponModel, worn, enhanceLevelOf(worn), GetBaoShiType());
        // A caller that passes no state shares the player's own window state, which is separate
        // from the one used in the scene.
        drawWeaponsInWindow(figure, *this, *weaponModel, weapon ? *weapon : m_anims.windowWeapon);
    }
    if (!isWingHidden(*this))
        RenderWing(wing ? *wing : m_anims.windowWing, &body);
}

// Shows the wing of a given row, whether he wears it or not, so neither his current wing nor the
// buffs that hide one are asked. Weapons are left out.
void DisplayInWing(CPlayer& player, int wingRow, tagAnimInfo& body, tagAnimInfo& wing, float scale,
                   float angle)
{
    const zConfigTable* table = GetNewWingLevelTable();
    Model* model = FindModel(player.GetModelID());
    if (!table || !model)
        return;
    const Figure figure{*model, body, true};
    placeInWindow(body, {}, scale, angle);
    drawBodyInWindow(figure, player, true, "s000", 1);
    drawWing(figure, wing, *table, wingRow, wingRow, player.GetOcupation() == kTurnedOccupation);
}

void CPlayer::DisplayForRoleWindowWeapon(tagAnimInfo& body, float x, float y, float z, float scale,
                                         float angle, const char* action, bool shown, int group, int part,
                                         int level, float speed)
{
    Model* model = FindModel(GetModelID());
    if (!model)
        return;
    const Figure figure{*model, body, true};
    placeInWindow(body, {x, y, z}, scale, angle);
    drawBodyInWindow(figure, *this, true, action, speed);

    // Null asks for the weapon model of his occupation, whatever he wears. The caller's group,
    // part and level dress it, in place of an item's.
    if (Model* weapon = weaponModelOf(nullptr) ? FindModel(weaponModelOf(nullptr)) : nullptr) {
        weapon->ShowGroup(false, 0, 0);
        weapon->ShowGroup(shown, group, part, level, 0);
        drawWeaponsInWindow(figure, *this, *weapon, m_anims.windowWeapon);
    }
}
