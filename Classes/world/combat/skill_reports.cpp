// What a skill's script tells the other players, whose clients don't work out this client's hits.
#include "Classes/net/records/combat.h"
#include "Classes/world/actor/report_around.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/skill.h"
#include "ga/console/console.h"

using ga::console::OutputEx;

// Gate for the senders that are given a shape: true only when m_hits.isReported is set, there is a
// shape, and the skill's user can be found and is the main player. The shape itself may be anyone.
// Once it has passed, a sender may use the shape without a null check.
bool CSkill::reportsOn(const CShape* shape) const
{
    const CShape* user = GetSrcShape();
    return m_hits.isReported && shape && user && user->IsMainPlayer();
}

// Speaks of the skill's user, not of a shape, and doesn't ask reportsOn: it is sent whoever the
// user is, so when to call it is up to the caller.
void CSkill::SendJumpToFangMsgArround()
{
    OutputEx(14, "SendJumpToFangMsgArround\n");
    Cmd::tagSynXuLiEnd record{};
    record.type = m_user.type;
    record.id = m_user.id;
    record.skillId = GetSkillID();
    ReportAround(record);
}

void CSkill::SendBeginHardStraightMsgArround(CShape* shape, int ms)
{
    if (!reportsOn(shape))
        return;
    OutputEx(14, "SendBeginHardStraightMsgArround[%d,%d,%d]\n", shape->GetType(), shape->GetID(), ms);
    auto record = PlaceReport<Cmd::tagBeginHardStraight>(*shape);
    record.ms = ms;
    ReportAround(record);
}

void CSkill::SendMoveOffsetMsgArround(CShape* shape, float velX, float accX, float velY, float accY,
                                      float limit)
{
    if (!reportsOn(shape))
        return;
    OutputEx(14, "MSG_CG_SYNMOVEOFFSET[%d,%d]\n", shape->GetType(), shape->GetID());
    auto record = PlaceReport<Cmd::tagSynMoveOffset>(*shape);
    record.velX = velX;
    record.accX = accX;
    record.velY = velY;
    record.accY = accY;
    record.limit = limit;
    ReportAround(record);
}

// Only tells of the buffer; nothing here puts it on the shape. The record's type and id name who
// gets it, giverType and giverId who gave it.
void CSkill::SendAddBufferArround(CShape* shape, int bufferId, uint8_t hasDetails, float hurtScale,
                                  int lastTime, uint32_t giverType, uint32_t giverId, int elapse,
                                  uint32_t hurtOneTime)
{
    if (!reportsOn(shape))
        return;
    OutputEx(14, "MSG_CG_SYNADDBUFFER[%d,%d]\n", shape->GetType(), shape->GetID());
    Cmd::tagSynAddBuffer record{};
    record.type = shape->GetType();
    record.id = shape->GetID();
    record.hasDetails = hasDetails;
    record.bufferId = bufferId;
    record.hurtScale = hurtScale;
    record.lastTime = lastTime;
    record.giverType = giverType;
    record.giverId = giverId;
    record.elapse = elapse;
    record.hurtOneTime = hurtOneTime;
    ReportAround(record);
}
