// A model, a particle system on the screen or a number that lives for a while: sparks at a hit, a glow that
// rides on an actor, the projectiles of skills. It deletes itself when its life or its way is over.
#pragma once

#include <cstdint>
#include <optional>

#include "Classes/world/actor/shape.h"
#include "ga/ui/effect.h"

// How an effect moves. Scripts and tables know the numbers.
enum EffectMotion {
    kEffectFollows,  // rides on an actor
    kEffectFlies,    // by its velocity and acceleration
    kEffectHomes,    // from one side of its skill to the other
    kEffectReturns,  // flies out, turns, and comes back to an actor
    kEffectStands,
};

// The two actors of a skill.
enum SkillSide { kSkillUser, kSkillTarget };

struct tagEffectProperty {
    int motion = kEffectFollows;
    uint32_t life = 1000;  // ms since it was added; -1 never ends
    // What it rides on.
    int fixSide = kSkillUser;
    int fixPoint = ga::model::attach_point_chest;
    // The ends of a homing flight.
    int fromSide = kSkillUser;
    int toSide = kSkillTarget;
    int fromPoint = ga::model::attach_point_chest;
    int toPoint = ga::model::attach_point_chest;
    float followSpeed = 100;  // thousandths of a unit a second
};

class CEffect : public CShape {
public:
    CEffect();
    ~CEffect() override;

    void Reset() override;
    void AI(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display(CMainCamera* camera, ga::math::Frustum* frustum) override;
    void Display2DContent() override;
    // Draws at once, through the matrices that a screen has loaded.
    void DisplayforWindows(const kmMat4* view, const kmMat4* billboardZ, const kmMat4* billboardY,
                           bool black) override;

    tagEffectProperty* GetEffectProperty() { return &m_effect; }
    void SetEffectType(int motion) { m_effect.motion = motion; }
    int GetEffectType() const { return m_effect.motion; }
    void SetEffectLife(int ms) { m_effect.life = ms; }
    int GetEffectLife() const { return static_cast<int>(m_effect.life); }
    // It deletes itself below this height.
    void LessThanYPosDelete(float y) { m_place.deleteBelow = y; }

    // --- Riding on an actor

    void SetFixWhichSide(int side) { m_effect.fixSide = side; }
    int GetFixWhichSide() const { return m_effect.fixSide; }
    void SetFixWhichAttachPoint(int point) { m_effect.fixPoint = point; }
    int GetFixWhichAttachPoint() const { return m_effect.fixPoint; }
    // Its size against that of the actor.
    void SetEffectScale(float scale) { m_place.scale = scale; }
    // Degrees added to the actor's direction.
    void AmendTypeFixAngle(float degrees);
    void SetXOffset(float x) { m_place.offset.x = x; }
    void SetYOffset(float y) { m_place.offset.y = y; }
    void SetZOffset(float z) { m_place.offset.z = z; }
    void SetCalYByShape(bool byShape) { m_place.yByShape = byShape; }
    bool GetCalYByShape() const { return m_place.yByShape; }

    // --- Flying. This velocity is the effect's own, not that of an actor who is thrown.

    void SetVel(float x, float y) { m_course.velocity = {x, y}; }
    kmVec2 GetVel() const { return m_course.velocity; }
    void SetAcc(float x, float y) { m_course.acceleration = {x, y}; }
    kmVec2 GetAcc() const { return m_course.acceleration; }
    // Points it from the first place to the second, and gives that angle: from +x towards +y, 0 to 2 pi.
    float SetRotZ(float x1, float y1, float x2, float y2);

    // --- Homing

    void SetFollowSpeed(float speed) { m_effect.followSpeed = speed; }
    void SetFollowFromWhichSide(int side) { m_effect.fromSide = side; }
    int GetFollowFromWhichSide() const { return m_effect.fromSide; }
    void SetFollowToWhichSide(int side) { m_effect.toSide = side; }
    int GetFollowToWhichSide() const { return m_effect.toSide; }
    void SetFollowFromWhichAttachPoint(int point) { m_effect.fromPoint = point; }
    int GetFollowFromWhichAttachPoint() const { return m_effect.fromPoint; }
    void SetFollowToWhichAttachPoint(int point) { m_effect.toPoint = point; }
    int GetFollowToWhichAttachPoint() const { return m_effect.toPoint; }
    // The ends of the flight. False without a skill, its actor or the actor's model; with the actor alone,
    // the position is the actor's.
    bool GetFollowFromPos(kmVec3& position);
    bool GetFollowToPos(kmVec3& position);

    // --- Returning: where it turns, and to whom it comes back

    void SetBeginFlyPos(float x, float y) { m_course.turn = {x, y}; }
    void SetGravSrcType(int type) { m_course.catcherType = type; }
    void SetGravSrcID(unsigned id) { m_course.catcherId = id; }

    // --- A hit of its skill leaves it only so many ms more

    void SetAttackDelete(bool ends) { m_marks.endsOnHit = ends; }
    bool IsAttackDelete() const { return m_marks.endsOnHit; }
    void SetAttackDeleteLastTime(int ms) { m_marks.lifeAfterHit = ms; }
    int GetAttackDeleteLastTime() const { return m_marks.lifeAfterHit; }

    // --- On the screen

    void Set2DParticle(const char* file);
    // Shows the particles in place of the model.
    void Enable2DEffect(bool enable) { m_marks.onScreen = enable; }
    // Shown above it as "X3"; 0 for none.
    void SetDisplayNumber(int number) { m_marks.number = number; }

    // The cell of the road map on which it was placed.
    void SetCellIndex(int cell) { m_marks.cell = cell; }
    bool IsOnCell(int cell) const { return m_marks.cell == cell; }
    // Scripts set it; nothing depends on it.
    void SetAnimStartPos(unsigned) {}

private:
    struct Placement {
        kmVec3 offset{};
        float angle = 0;
        float scale = 1;
        float deleteBelow = -999;
        bool yByShape = true;
    };
    struct Course {
        kmVec2 velocity{};
        kmVec2 acceleration{};
        bool begun = false;  // a homing one, at this time and place
        uint32_t startTime = 0;
        kmVec3 start{};
        kmVec2 turn{};
        bool comingBack = false;
        int catcherType = 0;
        unsigned catcherId = 0;
    };
    struct Marks {
        bool endsOnHit = false;
        int lifeAfterHit = 0;
        bool onScreen = false;
        POINTF screenPoint;
        int number = 0;
        std::optional<int> cell;
    };

    void move();
    void follow();
    void rideOn(CShape& actor, float zOffset);
    void fly(float zOffset);
    void home();
    void flyAndReturn();
    void comeBack(CShape& catcher);
    // Null without a skill, and when that actor has left.
    CShape* actorOfSkill(int side);
    bool pointOfSkill(int side, int point, kmVec3& position);
    void drawNumber();

    tagEffectProperty m_effect;
    Placement m_place;
    Course m_course;
    Marks m_marks;
    ga::ui::Effect m_particles;
};
