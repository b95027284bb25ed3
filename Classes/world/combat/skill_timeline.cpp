// A frame of a skill: the stages whose time has come fire, in a fixed order of their kinds.
#include <algorithm>

#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/input/input.h"

namespace {

// The "type" of a move stage.
enum { kPush = 0, kWalkTo = 1 };
// The "type" of a fixed effect that flies off later.
constexpr int kFliesLater = 1;
// "isLimitMaxNum"
enum { kSummonFreely = 0, kSummonUpToMax = 1, kSummonAnew = 2 };

// Stages are written for a user who faces right: this mirrors them.
float facing(const CShape& user)
{
    // A direction of 0 counts as left.
    return user.GetDir() > 0 ? 1 : -1;
}

// What all three kinds of effect stages say.
template <class Stage>
void dress(CEffect& effect, EffectMotion motion, const Stage& stage)
{
    effect.SetEffectType(motion);
    // The life is the stage's span: from 200 to 900 gives 700. The subtraction is done in 64 bits,
    // so it can't wrap before it is narrowed.
    effect.SetEffectLife(static_cast<int>(int64_t{stage.to} - stage.from));
    effect.SetModelID(stage.modelID);
    effect.SetAnimScale(stage.animscale);
}

template <class Stage>
void playAction(CEffect& effect, const Stage& stage)
{
    if (!stage.action.empty())
        effect.PlayActionImmediately(stage.action, stage.actionNum, true);
}

template <class Stage>
void launch(CEffect& effect, const CShape& user, const Stage& stage)
{
    // Speed and acceleration must flip together, or an effect that flies left would be slowed by
    // what should speed it up: 5 and 1 become -5 and -1.
    effect.SetVel(facing(user) * stage.velx, 0);
    effect.SetAcc(facing(user) * stage.accx, 0);
}

// A finger may also leave while a broken link holds the fight.
bool hasLeft(int touchId)
{
    platform::Point point;
    // With a negative id only IsTouchEnd decides. Otherwise a finger that the input manager can't
    // find counts as gone; the point it fills in isn't used.
    return IsTouchEnd(touchId) ||
           (touchId >= 0 && !ga::input::Manager::GetInstance().GetTouchPointByID(touchId, point));
}

}  // namespace

// Scripts run in the middle of this and may change the skill's time, its stages or its user, or end it. So
// nothing is kept from one stage to the next, and lists are walked by index.
class CSkill::Timeline {
public:
    // Holds only references into the skill, so it is built anew for each frame and must not
    // outlive AI().
    explicit Timeline(CSkill& skill) : m_skill(skill), m_stages(skill.m_stages) {}

    // Break windows come first, so a queued skill is used before this frame's stages are looked
    // at; if that ends this skill, the runs() checks hold the stages back. The update hook and the
    // check of skilltime come last, so stages due in the final frame still fire.
    void step()
    {
        followBreakWindows();
        fire<&Timeline::act>(m_stages.actionstages, kAfter);
        // By now act() has run, so the blend time set here can only serve actions that start
        // later.
        askForBlend();
        fire<&Timeline::sound>(m_stages.soundstages, kAfter);
        fire<&Timeline::shock>(m_stages.shockcamerastages, kAfter);
        fire<&Timeline::move>(m_stages.moveoffsetstages, kAfter);
        openHurtWindows();
        runFixedEffects();
        fire<&Timeline::shoot>(m_stages.flyeffectaddstages, kAt);
        fire<&Timeline::leaveEffect>(m_stages.sceneeffectaddstages, kAt);
        // With any other value no summon stage fires, and none is marked as done.
        if (m_stages.isLimitMaxNum >= kSummonFreely && m_stages.isLimitMaxNum <= kSummonAnew)
            fire<&Timeline::summon>(m_stages.summonMonsterStages, kAt);
        fire<&Timeline::callEvent>(m_stages.eventset, kAt);
        if (runs())
            m_skill.callShared(m_skill.m_updateHook);
        // Strictly past: with a skilltime of 1000 the skill still runs at 1000, so a stage due at
        // that moment can fire.
        if (runs() && isPast(m_stages.skilltime))
            m_skill.EnableFinish(true);
    }

private:
    // Whether a stage fires at its time, or only after it.
    enum Due { kAt, kAfter };

    // An ended skill has forgotten which stages fired; they must not all fire once more.
    bool runs() const { return !m_skill.m_finished; }
    bool isPast(uint32_t time) const { return m_skill.GetSkillTimeElapse() > time; }
    bool hasReached(uint32_t time) const { return m_skill.GetSkillTimeElapse() >= time; }
    CShape* user() const { return m_skill.GetSrcShape(); }

    template <class Window>
    bool isWithin(const Window& window) const
    {
        // Both ends are left out: a window from 100 to 200 covers 101 to 199.
        return isPast(window.from) && !hasReached(window.end);
    }

    template <auto Fire, class Stage>
    void fire(std::vector<Stage>& stages, Due due)
    {
        // The size and runs() are asked again before each stage, since the one before may have
        // changed the list or ended the skill.
        for (size_t i = 0; runs() && i < stages.size(); ++i) {
            Stage& stage = stages[i];
            // A stage whose moment falls between two frames isn't lost: if the time jumps from 90
            // to 130, a stage at 100 fires at 130. With a start of 0, kAt fires at once and kAfter
            // waits until some time has passed.
            if (stage.done || !(due == kAt ? hasReached(stage.from) : isPast(stage.from)))
                continue;
            // Marked before the call: a script may change the list, and then this reference must
            // not be touched any more.
            stage.done = true;
            (this->*Fire)(stage);
        }
    }

    void followBreakWindows()
    {
        Break& state = m_skill.m_break;
        if (m_skill.m_skillInfo.canBreak) {
            // Worked out anew each frame, while fireTime stays after its window has closed, so a
            // queued skill can still come due later. Where windows overlap, the last one in the
            // list wins.
            state.isInWindow = false;
            for (const tagActionBreakStage& window : m_stages.breakstages) {
                if (isWithin(window)) {
                    state.isInWindow = true;
                    state.fireTime = window.time;
                }
            }
        }
        // A negative value means that nothing is waiting. With a window from 300 to 600 and a time
        // of 500, a skill queued at 400 waits until 500, and one queued at 550 goes off in the
        // next frame.
        if (state.fireTime < 0 || !hasReached(state.fireTime) || state.queuedSkillId < 0)
            return;
        if (CShape* shape = user())
            shape->UseSkill(state.queuedSkillId, 0);
        // Cleared even when there is no user. An open window may set fireTime again next frame, so
        // it is the emptied queuedSkillId that keeps the skill from being used twice.
        state.fireTime = state.queuedSkillId = -1;
    }

    void act(const tagActionStage& stage)
    {
        if (CShape* shape = user()) {
            shape->PlayActionImmediately(stage.actionname, stage.count, true);
            shape->SetAnimScale(stage.actionscale);
        }
    }

    void askForBlend()
    {
        CShape* shape = user();
        if (!shape)
            return;
        // Back to 0 each frame, so a blend time holds only while a window is open.
        shape->Look().nextBlend = 0;
        for (const tagActionInterpolation& window : m_stages.interpolationstages) {
            if (isWithin(window))
                shape->Look().nextBlend = window.time;
        }
    }

    void sound(const tagSoundStage& stage)
    {
        if (user())
            m_skill.AddAutoStopSound(PlaySoundEffect(stage.soundname));
    }

    // Needs no user, unlike most other stages: the camera shakes even if the user can't be found.
    void shock(const tagShockCameraStage& stage)
    {
        GetGameView().ShockCamera(stage.strength, stage.lasttime);
    }

    void move(const tagMoveOffsetStage& stage)
    {
        CShape* shape = user();
        if (!shape)
            return;
        const float side = facing(*shape);
        // Only the x values of a push are mirrored. A walk goes to endX as it stands, a place and
        // not a distance, at the user's present y. Any other type does nothing, though its stage
        // counts as done.
        if (stage.type == kPush)
            shape->MoveOffset(side * stage.velx, side * stage.accx, stage.vely, stage.accy, false, -1, -1);
        else if (stage.type == kWalkTo)
            shape->MoveStep(stage.endX, shape->GetPosY(), shape->GetXSpeed(), false, kRunOrWalk);
    }

    void openHurtWindows()
    {
        const std::vector<tagHurtStage>& windows = m_stages.hurtstages;
        // Here only the first window counts, and it yields single hits: with a start of 200 and a
        // dynamicNextTime of 150 the next hit is due at 350, if the window is still open and
        // attackMaxTimes isn't reached. Neither the count nor the time is moved on here.
        if (m_skill.hasDynamicHurt()) {
            const Hits& hits = m_skill.m_hits;
            if (runs() && !windows.empty() && hits.dynamicCount < m_stages.attackMaxTimes &&
                hasReached(windows[0].from + hits.dynamicNextTime) && !hasReached(windows[0].to))
                m_skill.callHurtFunction(hits.dynamicCount + 1);
            return;
        }
        // Hurt windows have no done flag: the function is called in each frame from `from` up to,
        // but not including, `to`. What stops a target from being taken again is the hit list,
        // when the search asks for `once`. Functions are numbered from 1, so the first window
        // calls 1.
        for (int i = 0; runs() && i < std::ssize(windows); ++i) {
            if (hasReached(windows[i].from) && !hasReached(windows[i].to))
                m_skill.callHurtFunction(i + 1);
        }
    }

    void runFixedEffects()
    {
        if (!runs())
            return;
        for (tagFixEffectStage& stage : m_stages.fixeffectaddstages) {
            if (!stage.done && hasReached(stage.from)) {
                stage.done = true;
                fasten(stage);
            }
            // Needs done, because letFly looks for the effectId that fasten stores. Both may
            // happen in one frame if moveTime has been reached too.
            if (stage.type == kFliesLater && stage.done && !stage.done2 && hasReached(stage.moveTime)) {
                stage.done2 = true;
                letFly(stage);
            }
        }
    }

    void fasten(tagFixEffectStage& stage)
    {
        CEffect& effect = *m_skill.AddEffect();
        dress(effect, kEffectFollows, stage);
        effect.SetEffectScale(stage.modelscale);
        // Without a user the effect is still made, but gets no direction and no x offset.
        if (const CShape* shape = user()) {
            effect.SetDir(shape->GetDir());
            effect.SetXOffset(facing(*shape) * stage.xOffect);
        }
        effect.SetFixWhichSide(stage.fixwhich);
        effect.SetFixWhichAttachPoint(stage.attachpoint);
        effect.AmendTypeFixAngle(stage.angle);
        effect.SetAngleX(stage.anglex);
        playAction(effect, stage);
        // An id and not a pointer, as the effect may be gone by moveTime.
        stage.effectId = effect.GetID();
    }

    void letFly(const tagFixEffectStage& stage)
    {
        CEffect* effect = m_skill.findEffect(stage.effectId);
        if (!effect)
            return;
        // From here on offerToEffects counts this effect, as it skips those that don't fly.
        effect->SetEffectType(kEffectFlies);
        if (const CShape* shape = user())
            launch(*effect, *shape, stage);
    }

    void shoot(tagFlyEffectStage& stage)
    {
        const CShape* shape = user();
        if (!shape)
            return;
        CEffect& effect = *m_skill.AddEffect();
        dress(effect, kEffectFlies, stage);
        effect.SetScale(stage.modelscale);
        playAction(effect, stage);
        effect.SetAngleX(stage.anglex);
        // Only the x offset is mirrored: for a user at 500 who faces left, an offset of 80 gives
        // 420.
        effect.SetPosXY(shape->GetPosX() + facing(*shape) * stage.xoffset, shape->GetPosY() + stage.yoffset);
        effect.SetZOffset(stage.zoffset);
        effect.SetDirAngle(facing(*shape) * stage.angley);
        launch(effect, *shape, stage);
        // offerToEffects reads both values: the first target taken cuts the effect's life to
        // autoDelLastTime.
        if (stage.autoDel) {
            effect.SetAttackDelete(true);
            effect.SetAttackDeleteLastTime(stage.autoDelLastTime);
        }
        stage.effectId = effect.GetID();
    }

    void leaveEffect(const tagSceneEffectStage& stage)
    {
        const CShape* shape = user();
        // Made by the scene and not by the skill's own AddEffect; as one that stands, it is no
        // effect that can hit.
        CEffect* effect = shape ? GetCurrentScene()->AddEffect() : nullptr;
        if (!effect)
            return;
        dress(*effect, kEffectStands, stage);
        effect->SetScale(stage.modelscale);
        const float side = facing(*shape);
        // The correction is added after mirroring and keeps its sign: at 500 with an offset of 80
        // and a correction of 10, facing left gives 430 and facing right 590.
        const float modify = side > 0 ? stage.rightmodify : stage.leftmodify;
        effect->SetPosXY(shape->GetPosX() + side * stage.xoffset + modify, shape->GetPosY() + stage.yoffset);
        effect->SetDirAngle(side * stage.angleY);
        effect->SetAngleX(stage.angleX);
    }

    // By value: the monsters' scripts run meanwhile.
    void summon(tagSummonMonsterStage stage)
    {
        CShape* shape = user();
        if (!shape)
            return;
        // Read once, so all monsters of this stage follow the same mode even if a script changes
        // it meanwhile.
        const int mode = m_stages.isLimitMaxNum;
        int64_t count = stage.monsNum;
        if (mode == kSummonUpToMax) {
            shape->UpdateAllSummonMonsters();
            // Signed, so that being over the limit gives a negative count and no monsters. With
            // monsNum 3, maxNum 5 and 4 already there, one more comes.
            count = std::min(count, int64_t{m_stages.maxNum} - shape->GetCurSummonMonsterNumber());
        } else if (mode == kSummonAnew) {
            shape->ClearAllSummonMonsters();
        }
        // The user is looked up again before each monster, since the script of the last one may
        // have removed it.
        for (; count > 0 && (shape = user()); --count)
            summonOne(*shape, stage, mode);
    }

    void summonOne(CShape& summoner, const tagSummonMonsterStage& stage, int mode)
    {
        CScene* scene = GetCurrentScene();
        const uint32_t id = scene->AutoGetObjectID();
        // Freely summoned monsters aren't listed, so they neither use up the limit nor go when the
        // list is cleared.
        if (mode != kSummonFreely)
            summoner.AddToAllSummonMonsters(id);
        const kmVec2 place = summoner.GetArroundPos(stage.maxLength, summoner.GetDir(), false);
        CMonster* monster = scene->CreateMonster(id, false);
        // Set before CreateByID, so that whatever runs during creation can already find the
        // summoner.
        monster->SetSummonSourceShape(summoner.GetType(), summoner.GetID());
        monster->CreateByID(stage.monsId, true);
        monster->SetPosXYZ(place.x, place.y, 0);
        monster->SetDir(summoner.GetDir());
        if (mode == kSummonUpToMax) {
            monster->SetSummonSourceShape(summoner.GetType(), summoner.GetID());
            monster->SetSummonSrcSkillID(m_skill.GetSkillID());
        } else if (mode == kSummonAnew) {
            // Must follow CreateByID, so that the summoner's present HP is what the monster ends
            // up with.
            monster->SetHP(summoner.GetHP());
        }
    }

    // By value, so that the name outlives a script that changes the list of events.
    void callEvent(tagLuaEvent event) { m_skill.callShared(event.funname); }

    CSkill& m_skill;
    tagSkillStagesInfo& m_stages;
};

void CSkill::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    if (m_finished)
        return;
    CGameObject::AI(camera, frustum);
    // Asked again, because the base class's work may have ended the skill.
    if (m_finished)
        return;
    // A negative time means no forced end, and is ruled out before the cast to unsigned. This
    // holds for skills without a timeline too.
    if (m_forcedEndTime >= 0 && GetSkillTimeElapse() > static_cast<uint32_t>(m_forcedEndTime)) {
        EnableFinish(true);
        return;
    }
    if (!m_skillInfo.isTimelineSkill)
        return;
    // Checked before the stages, so that none fires in the frame in which the finger leaves.
    if (m_stages.isXueLi && hasLeft(m_touchId)) {
        EnableFinish(true);
        EndXUProgressBar();
        return;
    }
    Timeline(*this).step();
}
