// Others' steps, skills, buffs and effects.
#include "Classes/messages/dispatch.h"
#include "Classes/messages/handlers/lookup.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/shapes.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/server_clock.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"

using ga::console::OutputEx;

namespace {

// Its use tells where it strikes.
constexpr uint32_t kWorldBossSkill = 2510;
// The model shown for a moment where an effect is removed.
constexpr uint32_t kVanishingModel = 2664;

// Packed to match the message: 8 bytes for each place, with no alignment, since the places follow
// the fixed record at whatever offset it ends.
struct [[gnu::packed]] Place {
    float x;
    float y;
};

// Steps

void HandleShapeMoveTo(const Cmd::tagPlayerMoveTo& move)
{
    CShape* shape = FindShape(move.type, move.id);
    // One bad number drops the whole step. A shape must not start from a good place towards one
    // that isn't a number.
    if (!shape || !AreSane(move.sx, move.sy, move.dx, move.dy, move.speed))
        return;
    // Almost no speed means standing still: 0.0005 stops the shape where it is, and the places in
    // the message go unused. The sign doesn't matter, so -5 is still a step.
    if (std::abs(move.speed) < 0.001f)
        shape->StopMove(true);
    else
        shape->MoveStep(move.sx, move.sy, move.dx, move.dy, move.speed, true);
}

void HandleSynckeyMoveState(const Cmd::tagSyncKeyMoveState& state)
{
    // The main player gives null here, so his own keys, sent back to him, don't steer him a second
    // time.
    CPlayer* player = FindOtherPlayer(state.playerId);
    if (player && AreSane(state.x, state.y, state.dir))
        player->KeyMoveFromForOthers(state.keys[0], state.keys[1], state.keys[2], state.keys[3], state.x,
                                     state.y, state.dir);
}

void HandleShapePosSync(const Cmd::tagShapePosSync& sync, CScene& scene)
{
    CShape* shape = FindShape(sync.type, sync.id);
    // The limits are checked together with the place, because they change the scene for everyone
    // and not just this shape.
    if (!shape || !AreSane(sync.x, sync.y, sync.minX, sync.maxX))
        return;
    scene.SetMinPosX(sync.minX);
    scene.SetMaxPosX(sync.maxX);
    shape->SetPosXY(sync.x, sync.y);
    GameView& view = GetGameView();
    // Moves the view to half a screen right of the new left limit and keeps its height: with a
    // limit of 10 and a screen 20 wide, x becomes 20.
    view.SetCurViewPos(static_cast<float>(sync.minX + GetSceneDisplayMaxW() * 0.5), view.GetCurViewPos().y);
}

void HandleMoveToPos(const Cmd::tagMoveToPos& order, CPlayer&, const CScene& scene)
{
    CShape* shape = FindShape(order.type, order.id);
    // A blocked place cancels the order; the shape isn't put beside it.
    if (!shape || PathAStar::IsBlock(order.x, order.y))
        return;
    PlaceShape(*shape, order.x, order.y);
    // The view belongs to the main player, so moving anyone else leaves it alone.
    if (!shape->IsMainPlayer())
        return;
    GameView& view = GetGameView();
    view.SetCurViewPos(order.x, order.y);
    // A duel is watched from a fixed point. Following is switched off first, and the second
    // position replaces the one just set.
    if (scene.GetID() == scene_id::kDuel) {
        view.EnableCameraFollowPlayer(false);
        view.SetCurViewPos(12, -1.3f);
    }
}

// Blows

void HandleSynMoveOffSet(const Cmd::tagSynMoveOffset& push, CScene&)
{
    OutputEx(10, "recvMsg MSG_CG_SYNMOVEOFFSET[%d,%d]\n", push.type, push.id);
    // The dead aren't pushed; the same goes for the stun and the synced buff below.
    CShape* shape = FindLivingShape(push.type, push.id);
    if (!shape || !AreSane(push.x, push.y, push.velX, push.accX, push.velY, push.accY, push.limit))
        return;
    // The push starts from the sender's place, so that the same speeds lead to the same end on
    // each client.
    shape->SetPosXY(push.x, push.y);
    // A limit of 0.01 or less, such as 0, stands for no limit and takes the other kind of push.
    if (push.limit > 0.01)
        shape->MoveOffsetLimit(push.velX, push.accX, push.velY, push.accY, push.limit);
    else
        shape->MoveOffset(push.velX, push.accX, push.velY, push.accY);
}

void HandleBeginHardStraight(const Cmd::tagBeginHardStraight& stun, CScene&)
{
    OutputEx(10, "recvMsg MSG_CG_BEGINHARDSTRAIGHT[%d,%d,%d]\n", stun.type, stun.id, stun.ms);
    CShape* shape = FindLivingShape(stun.type, stun.id);
    if (!shape || !AreSane(stun.x, stun.y))
        return;
    shape->SetPosXY(stun.x, stun.y);
    // The message has been under way for a while, so that time is taken off the stun. A negative
    // delay counts as 0, or it would make the stun longer.
    const int delay = std::max(static_cast<int>(GetServerClock().pingDelay()), 0);
    // With a delay of 120, a stun of 500 lasts another 380, and one of 100 is already over: the
    // shape then only takes its new place.
    if (stun.ms <= delay)
        return;
    shape->BeginHardStraight(stun.ms - delay);
    // A shape in the air or knocked down is stunned as well, but keeps the action it is in.
    if (!shape->IsFloating() && !shape->IsInKnockDown())
        shape->PlayActionImmediately("h000", 1, true);
}

// Skills

void HandleSyncSkilluse(const Cmd::tagSyncUseSkill& use, const RecordReader& msg)
{
    CShape* shape = FindShape(use.type, use.id);
    if (!shape)
        return;
    if (use.skillId == kWorldBossSkill) {
        // These places outlive the message, and have to be stored before UseSkill below so that
        // they are there when the skill begins.
        auto& kept = GetRoleState().m_worldBossSkillPos;
        // Takes no more places than there is room for, whatever number of targets the message
        // gives.
        const auto places = msg.entries<Place>(sizeof use, std::min<size_t>(use.targets, kept.size()));
        for (size_t i = 0; i < places.size(); ++i) {
            // A bad place is skipped and its slot keeps the old value. The others aren't moved up,
            // so each place stays with its number.
            if (AreSane(places[i].x, places[i].y))
                kept[i] = {places[i].x, places[i].y};
        }
    }
    shape->UseSkill(static_cast<int>(use.skillId), 0);
}

void HandleSyncSkillStop(const Cmd::tagSyncSkillStop& stop)
{
    if (CShape* shape = FindShape(stop.type, stop.id))
        shape->StopSkill();
}

void HandleSynXuLiEnd(const Cmd::tagSynXuLiEnd& end, CScene&)
{
    OutputEx(10, "recvMsg MSG_CG_SYNXULIEND[%d,%d,%d]\n", end.type, end.id, end.skillId);
    const CShape* shape = FindShape(end.type, end.id);
    CSkill* skill = shape ? shape->GetCurSkill() : nullptr;
    // The shape may have gone on to another skill by now. The function is run only if the skill
    // that ended is still the current one.
    if (skill && static_cast<uint32_t>(skill->GetSkillID()) == end.skillId)
        skill->ExcuteScriptFunction("JumpToFang");
}

void HandlePlayAction(const Cmd::tagPlayAction& play)
{
    CShape* shape = FindShape(play.type, play.id);
    // The action played at once also takes a third argument, while the ordinary one has just the
    // name and the number of times.
    if (shape && play.atOnce)
        shape->PlayActionImmediately(Cmd::text(play.action), play.times, true);
    else if (shape)
        shape->PlayAction(Cmd::text(play.action), play.times);
}

// Buffs

void HandleSynAddBuffer(const Cmd::tagSynAddBuffer& buff, CScene&)
{
    OutputEx(10, "recvMsg MSG_CG_SYNADDBUFFER[%d,%d]\n", buff.type, buff.id);
    CShape* shape = FindLivingShape(buff.type, buff.id);
    // Without details the id is enough, and the other fields aren't looked at. With details but a
    // bad scale, no buff is added at all, not even the plain one.
    if (shape && !buff.hasDetails)
        shape->AddBuffer(static_cast<int>(buff.bufferId));
    else if (shape && AreSane(buff.hurtScale))  // no kind reads both amounts
        shape->AddBufferEx(static_cast<int>(buff.bufferId), buff.hurtScale, static_cast<int>(buff.lastTime),
                           buff.giverType, buff.giverId, buff.elapse, buff.hurtOneTime, buff.hurtOneTime);
}

void HandleAddBuffer(const Cmd::tagAddBuffer& buff)
{
    // Unlike the synced buff above, this one doesn't ask for health, but the shape must be an
    // actor. The giver goes along with it.
    if (CShape* shape = FindShape(buff.type, buff.id); shape && shape->IsActor())
        shape->AddBuffer(static_cast<int>(buff.bufferId), buff.giverType, buff.giverId);
}

void HandleGetBufferInScene(const Cmd::tagRequestGetBuffer& taken, const CScene& scene)
{
    // A buff lying in the scene is carried by a monster. The two lookups don't depend on each
    // other: the carrier goes even if the player who took it isn't here, and he gets the buff even
    // if the carrier is already gone.
    if (CMonster* carrier = scene.GetMonsterByID(taken.monsterId))
        carrier->Delete();
    if (CPlayer* player = scene.GetPlayerByID(taken.playerId))
        player->AddBuffer(static_cast<int>(taken.bufferId));
}

// Effects

void HandleAddEffectToShape(const Cmd::tagAddEffectToShape& effect, CPlayer&)
{
    if (CShape* shape = FindShape(effect.type, effect.id))
        shape->AddEffect(effect.modelId, effect.life, static_cast<E_ATTACHPOINT_TYPE>(effect.attachPoint));
}

void HandleAddEffectModel(const Cmd::tagAddEffectModel& add, CPlayer&, CScene& scene)
{
    if (!AreSane(add.x, add.y, add.tilt, add.dir))
        return;
    // Both models of one message share cell, place, tilt and direction, and differ only in what is
    // shown.
    const auto place = [&](uint32_t model) -> CEffect& {
        return scene.AddEffectByCellIndex(add.cell, model, add.x, add.y, add.tilt, add.dir);
    };
    // Mode 1 can have a second model, which is placed before the main one. In that mode the main
    // model also shows the number: mode 1 with 25 and no second model gives one effect showing 25,
    // while another mode gives it 0.
    if (add.mode == 1 && add.secondModelId != 0)
        place(add.secondModelId).ShowGroup(0, add.secondGroup);
    place(add.modelId).SetDisplayNumber(add.mode == 1 ? add.number : 0);
}

void HandleDelEffectModel(const Cmd::tagDelEffectModel& removal, CPlayer&, CScene& scene)
{
    // The old effect is still needed for its place, so the one that marks its vanishing is set up
    // before the removal. That one is added without a cell, as it doesn't take over the old one's.
    if (const CEffect* old = scene.GetEffectByCellIndex(removal.cell)) {
        CEffect& puff = *scene.AddEffect();
        puff.SetEffectType(kEffectStands);
        puff.SetEffectLife(1000);
        puff.SetModelID(kVanishingModel);
        puff.SetAnimScale(1);
        puff.SetPosXY(old->GetPosX(), old->GetPosY());
    }
    // Called even if no effect was found in the cell; then there is just no vanishing to show.
    scene.DeleteEffectByCellIndex(removal.cell);
}

}  // namespace

void addMovementMessages(MessageTables& tables)
{
    tables.on(HandleShapeMoveTo, "MSG_CG_ShapeMoveTo");
    tables.on(HandleSynckeyMoveState, "MSG_CG_SYNCKEYMOVESTATE");
    tables.on(HandleShapePosSync, "MSG_CG_SHAPEPOSSYNC");
    tables.on(HandleMoveToPos, "MSG_CG_MOVETO_POS");
    tables.on(HandleSynMoveOffSet, "MSG_CG_SYNMOVEOFFSET");
    tables.on(HandleBeginHardStraight, "MSG_CG_BEGINHARDSTRAIGHT");
    tables.on(HandleSyncSkilluse, "");
    tables.on(HandleSyncSkillStop, "MSG_CG_SYNCSKILLSTOP", &Cmd::tagSyncSkillStop::id);
    tables.on(HandleSynXuLiEnd, "MSG_CG_SYNXULIEND");
    tables.on(HandlePlayAction, "MSG_CG_PLAYACTION");
    tables.on(HandleSynAddBuffer, "MSG_CG_SYNADDBUFFER", &Cmd::tagSynAddBuffer::bufferId);
    tables.on(HandleAddBuffer, "MSG_CG_ADDBUFFER", &Cmd::tagAddBuffer::bufferId);
    tables.on(HandleGetBufferInScene, "MSG_CG_GETBUFFERINSCENE");
    tables.on(HandleAddEffectToShape, "MSG_ADDEFFECT_TOSHAPE");
    tables.on(HandleAddEffectModel, "MSG_ADD_MODEL");
    tables.on(HandleDelEffectModel, "MSG_DEL_MODEL");
}
