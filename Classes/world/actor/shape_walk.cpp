// Walking: straight steps, and paths that are made of them.
#include <algorithm>
#include <cmath>

#include "Classes/net/records/actor.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene.h"

namespace {

// Where else a path may lead when its target can't be reached.
constexpr kmVec2 kTargetShifts[] = {{0, 0}, {0.25f, 0}, {0.25f, 0.5f}, {-0.25f, 0}, {-0.25f, 0.5f}};

}  // namespace

bool CShape::commandsMonster() const
{
    return GetType() == kTypeMonster && IsCommander();
}

ENUM_RUN_STATE CShape::resolve(ENUM_RUN_STATE run) const
{
    // Only kRunOrWalk gives way to the shape's own preference. Any other value that is neither
    // kRun nor kWalk changes no action in playMoveAction() and no speed in MoveStep().
    if (run != kRunOrWalk)
        return run;
    return m_walk.prefersRunning ? kRun : kWalk;
}

void CShape::playMoveAction(ENUM_RUN_STATE run)
{
    if (resolve(run) == kRun)
        PlayActionImmediately(m_walk.runAction, kForEver, false);
    else if (resolve(run) == kWalk)
        PlayActionImmediately(m_walk.walkAction, kForEver, false);
}

void CShape::MoveStep(kmVec3 begin, kmVec3 end, float speed, bool silent, ENUM_RUN_STATE run)
{
    if (GetHP() == 0 || IsInCannotMove())
        return;
    m_walk.begin = begin;
    m_walk.end = end;
    m_walk.startTime = ga::time::GetCurTime();
    m_walk.isArrived = false;
    if (resolve(run) == kRun)
        SetXSpeed(speed);
    else if (resolve(run) == kWalk)
        SetXSpeed(speed * 0.75f);
    playMoveAction(run);

    // The shape is put on the step's start first, so a caller that gives its own start moves it
    // there at once. The facing comes from the two x alone; y goes in as 0.
    SetPosXY(begin.x, begin.y);
    SetDir(GetDestDir(begin.x, 0, end.x, 0));
    if (CScene* scene = GetCurrentScene(); scene && !silent)
        scene->OnPlayerMove(this);
}

void CShape::MoveStep(kmVec3 end, float speed, bool silent, ENUM_RUN_STATE run)
{
    if (IsInCannotMove())
        return;
    if (std::abs(GetPosX() - end.x) < 0.1f && std::abs(GetPosY() - end.y) < 0.1f)
        SetIsArrive(true);
    else
        MoveStep(kmVec3{GetPosX(), GetPosY(), GetPosZ()}, end, speed, silent, run);
}

void CShape::MoveStep(float x, float y, float speed, bool silent, ENUM_RUN_STATE run)
{
    MoveStep(kmVec3{x, y, 1}, speed, silent, run);
}

void CShape::MoveStep(float x1, float y1, float x2, float y2, float speed, bool silent, ENUM_RUN_STATE run)
{
    MoveStep(kmVec3{x1, y1, 1}, kmVec3{x2, y2, 1}, speed, silent, run);
}

void CShape::stepToNextPoint(bool silent, ENUM_RUN_STATE run)
{
    if (m_walk.path.empty())
        return;
    // Copied, because erase() invalidates a reference to the front. The point has left the path
    // even if MoveStep() then refuses the step.
    const kmVec2 next = m_walk.path.front();
    m_walk.path.erase(m_walk.path.begin());
    MoveStep(next.x, next.y, GetXSpeed(), silent, run);
}

void CShape::AutoMoveTo(float x, float y, bool silent, ENUM_RUN_STATE run)
{
    if (IsInCannotMove() || IsSkillRunning())
        return;
    const CScene* scene = GetCurrentScene();
    if (scene)
        x = std::min(std::max(x, scene->GetMinPosX()), scene->GetMaxPosX());
    // The report carries the target clamped in x, not a path, and goes out before the search shows
    // whether there is one.
    if (scene && scene->GetNeedSyncAIMessage() && commandsMonster()) {
        auto report = PlaceReport<Cmd::tagShapeMoveTo>(*this);
        report.targetX = x;
        report.targetY = y;
        ReportAround(report);
    }
    if (GetHP() == 0)
        return;

    ClearPathPoint();
    // The first target with a path wins. For (3, -1) they are (3, -1), (3.25, -1), (3.25, -0.5),
    // (2.75, -1) and (2.75, -0.5). If none has one, the path stays empty and stepToNextPoint()
    // does nothing.
    for (const kmVec2 shift : kTargetShifts) {
        PathAStar::FindPath(GetPosX(), GetPosY(), x + shift.x, y + shift.y, m_walk.path);
        if (!m_walk.path.empty())
            break;
    }
    stepToNextPoint(silent, run);
}

void CShape::AutoMoveAI()
{
    if (IsArrive() || IsInHardStraight() || IsInKnockDown() || GetHP() == 0 || IsFloating())
        return;
    if (m_walk.isArrived)
        stepToNextPoint(false, kRunOrWalk);
    if (m_walk.isArrived)
        return;
    playMoveAction(m_walk.runState);

    const kmVec2 target{m_walk.end.x, m_walk.end.y};
    const kmVec2 way = target - kmVec2{m_walk.begin.x, m_walk.begin.y};
    // The elapsed time is in milliseconds: a speed of 5 makes 0.1 units in 20 ms, or 0.08 when the
    // step also goes up or down by more than 0.02.
    const float speed = GetXSpeed() * (std::abs(way.y) > 0.02f ? 0.8f : 1);
    const kmVec2 next =
        kmVec2{GetPosX(), GetPosY()} + UnitOrZero(way) * (speed * ga::time::GetTimeElapse() * 0.001f);
    const kmVec2 rest = target - next;
    // Positive while the target still lies ahead. On a way from (0, 0) to (2, 0), x = 1.9 gives
    // 0.1 * 2 and goes on; 2.05 gives -0.05 * 2, so the shape is set on the target instead of
    // overshooting. A way of length 0 arrives at once.
    if (kmVec2Dot(&rest, &way) > 0) {
        SetPosXY(next.x, next.y);
        return;
    }
    SetPosXY(target.x, target.y);
    SetIsArrive(true);
    if (m_walk.path.empty())
        PlayActionImmediately("s000", kForEver);
}

void CShape::StopMove(bool report)
{
    // Points left in the path could make AutoMoveAI() set out again after the stop.
    ClearPathPoint();
    SetIsArrive(true);
    if (report && commandsMonster())
        ReportAround(PlaceReport<Cmd::tagShapeStopMove>(*this));
}

void CShape::AICSetPos(float x, float y, int direction)
{
    if (!IsCommander())
        return;
    SetPosXY(x, y);
    SetDir(static_cast<float>(direction));
    auto report = PlaceReport<Cmd::tagShapeSetPos>(*this);
    report.direction = direction;
    ReportAround(report);
}

void CShape::SetPosXYFix(float x, float y)
{
    if (GetType() != kTypeMonster || !IsFixPos())
        SetPosXY(x, y);
}
