// Skills and buffs, as scripts see them.
#include "Classes/script/binding.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/scene/main_camera.h"
#include "ga/math/bounds.h"

using namespace lua;

namespace {

// A row pairs the name that scripts use with a C++ member, and the values in its last braces fill
// in trailing arguments that a script leaves out. LostHP, for example, gets 1 and false for its
// last two. CalculateDestShapes has four rows under one name, and pick selects the C++ overload by
// its parameter types, as the bare member pointer would be ambiguous. With the final true left out
// they take one, six, two or three arguments, so some counts overlap and only the types differ, as
// with a kmVec3 against a bool. A new overload has to differ from these too.
constexpr Row kSkill[] = {
    {"GetCanBreakState", call<&CSkill::GetCanBreakState>},
    {"SetNextSkill", call<&CSkill::SetNextSkill>},
    {"SetSkillLen", call<&CSkill::SetSkillLen>},
    {"GetAttachInfo", call<&CSkill::GetAttachInfo>},
    {"SetHurtStageFrom", call<&CSkill::SetHurtStageFrom>},
    {"DeleteAllFlyEffect", call<&CSkill::DeleteAllFlyEffect>},
    {"GetSkillExInfo", call<&CSkill::GetSkillExInfo>},
    {"GetActionStageTimeFrom", call<&CSkill::GetActionStageTimeFrom>},
    {"AddAutoStopSound", call<&CSkill::AddAutoStopSound>},
    {"EnableActionExcute", call<&CSkill::EnableActionExcute>},
    {"EnableSoundExcute", call<&CSkill::EnableSoundExcute>},
    {"EnableFixEffectExcute", call<&CSkill::EnableFixEffectExcute>},
    {"EnableMoveOffsetExcute", call<&CSkill::EnableMoveOffsetExcute>},
    {"EnableFlyEffectExcute", call<&CSkill::EnableFlyEffectExcute>},
    {"GetSkillLevel", call<&CSkill::GetSkillLevel>},
    {"SetHurtInterval", call<&CSkill::SetHurtInterval>},
    {"GetDestID", call<&CSkill::GetDestID>},
    {"GetTouchID", call<&CSkill::GetTouchID>},
    {"GetDestType", call<&CSkill::GetDestType>},
    {"GetSrcType", call<&CSkill::GetSrcType>},
    {"GetSrcID", call<&CSkill::GetSrcID>},
    {"GetSkillTimeElapse", call<&CSkill::GetSkillTimeElapse>},
    {"GetSkillLastCoolTime", call<&CSkill::GetSkillLastCoolTime>},
    {"GetStartPosX", call<&CSkill::GetStartPosX>},
    {"GetStartPosY", call<&CSkill::GetStartPosY>},
    {"GetSkillCoolDownLen", call<&CSkill::GetSkillCoolDownLen>},
    {"GetSkillStartTime", call<&CSkill::GetSkillStartTime>},
    {"ResetSkillStartTime", call<&CSkill::ResetSkillStartTime>},
    {"ResetSkillElapseTime", call<&CSkill::ResetSkillElapseTime>},
    {"AddEffect", call<&CSkill::AddEffect>},
    {"GetFlyEffect", call<&CSkill::GetFlyEffect>},
    {"GetSummonSrcShape", call<&CSkill::GetSummonSrcShape>},
    {"GetSrcShape", call<&CSkill::GetSrcShape>},
    {"GetSrcMonsterShape", call<&CSkill::GetSrcMonsterShape>},
    {"GetDestShape", call<&CSkill::GetDestShape>},
    {"SetLockDestShape", call<&CSkill::SetLockDestShape>},
    {"GetLockDestShape", call<&CSkill::GetLockDestShape>},
    {"GetDestCount", call<&CSkill::GetDestCount>},
    {"CalculateDestShapes", call<pick<int, bool>(&CSkill::CalculateDestShapes)>, {true}},
    {"CalculateDestShapes",
     call<pick<int, int, float, float, float, float, bool>(&CSkill::CalculateDestShapes)>,
     {true}},
    {"CalculateDestShapes", call<pick<int, kmVec3, bool>(&CSkill::CalculateDestShapes)>, {true}},
    {"CalculateDestShapes", call<pick<int, uint32_t, uint32_t, bool>(&CSkill::CalculateDestShapes)>, {true}},
    {"IsFinish", call<&CSkill::IsFinish>},
    {"EnableFinish", call<&CSkill::EnableFinish>},
    {"StopSkill", call<&CSkill::StopSkill>},
    {"OnGeDang", call<&CSkill::OnGeDang>},
    {"GetSkillID", call<&CSkill::GetSkillID>},
    {"GetSkillPower", call<&CSkill::GetSkillPower>},
    {"GetSkillHP", call<&CSkill::GetSkillHP>},
    {"GetSkillHardStraight", call<&CSkill::GetSkillHardStraight>},
    {"GetSkillInfo", call<&CSkill::GetSkillInfo>},
    {"GetSkillStageInfo", call<&CSkill::GetSkillStageInfo>},
    {"LostHP", call<&CSkill::LostHP>, {1, false}},
    {"CanBeHardStraight", call<&CSkill::CanBeHardStraight>, {0}},
    {"GetSkillHitDownRate", call<&CSkill::GetSkillHitDownRate>},
    {"GetLastSkillEndTime", call<&CSkill::GetLastSkillEndTime>},
    {"GetPosByAngleLength", call<&CSkill::GetPosByAngleLength>},
    {"GetDestPosByIndex", call<&CSkill::GetDestPosByIndex>},
    {"SendJumpToFangMsgArround", call<&CSkill::SendJumpToFangMsgArround>},
    {"SendBeginHardStraightMsgArround", call<&CSkill::SendBeginHardStraightMsgArround>},
    {"SendMoveOffsetMsgArround", call<&CSkill::SendMoveOffsetMsgArround>, {0}},
    {"SendAddBufferArround", call<&CSkill::SendAddBufferArround>, {0, 1, 0, 0, 0, 0, 0}},
    {"GetCurGemBufferID", call<&CSkill::GetCurGemBufferID>},
    {"m_vPos", field<&CSkill::m_vPos>},
};

// Scripts fill this in member by member: each row after the first names a data member, not a
// method, so no check or side effect of the class runs between one assignment and the next. The
// member pointer is a template argument, so renaming a member in C++ stops the build here until
// the row follows. The text beside it isn't checked that way: it is the name scripts use, and
// changing it breaks them without any compile error. There is a row for new but none for delete,
// unlike in kBuffer.
constexpr Row kSkillExInfo[] = {
    {"new", constructor<tagSkillExInfo>},
    {"shapeNumber", field<&tagSkillExInfo::shapeNumber>},
    {"shapeID", field<&tagSkillExInfo::shapeID>},
    {"btiDaoMonster", field<&tagSkillExInfo::btiDaoMonster>},
    {"oldWeaponModel", field<&tagSkillExInfo::oldWeaponModel>},
    {"no", field<&tagSkillExInfo::no>},
    {"no1", field<&tagSkillExInfo::no1>},
    {"no2", field<&tagSkillExInfo::no2>},
    {"mLastEndStage", field<&tagSkillExInfo::mLastEndStage>},
    {"mSkillElapseAdd", field<&tagSkillExInfo::mSkillElapseAdd>},
};

// Scripts don't learn whether the new value was the larger one.
template <bool (CBuffer::*Modifier)(float)>
void keepLarger(CBuffer& buff, float value)
{
    (buff.*Modifier)(value);
}

// Two rows are called new, one without arguments and one with an int, so a script picks the
// constructor by how many it gives. SubAttack, SubDefense, AddAttack, AddDefenseAdd, AddBaoji and
// AddRebountRate go through keepLarger, which drops their bool; bound directly, they would hand
// that result to the script. The wrapper fits only methods that take one float and return bool, so
// a method with another signature can't be put through it. The other Add methods, such as
// AddAttackNum and AddHP, are bound as they are, and whatever they return reaches the script.
constexpr Row kBuffer[] = {
    {"new", constructor<CBuffer>},
    {"new", constructor<CBuffer, int>},
    {"delete", destructor<CBuffer>},
    {"Reset", call<&CBuffer::Reset>},
    {"StartBuffer", call<&CBuffer::StartBuffer>},
    {"ReDoBuffer", call<&CBuffer::ReDoBuffer>},
    {"OnBufferDel", call<&CBuffer::OnBufferDel>},
    {"AI", call<&CBuffer::AI>},
    {"InitByBufferID", call<&CBuffer::InitByBufferID>},
    {"StartScript", call<&CBuffer::StartScript>},
    {"GetBufferID", call<&CBuffer::GetBufferID>},
    {"GetBufferAddTime", call<&CBuffer::GetBufferAddTime>},
    {"UpdateBufferAddTime", call<&CBuffer::UpdateBufferAddTime>},
    {"SetShiFangType", call<&CBuffer::SetShiFangType>},
    {"SetShiFangID", call<&CBuffer::SetShiFangID>},
    {"GetShiFangShape", call<&CBuffer::GetShiFangShape>},
    {"GetSrcShape", call<&CBuffer::GetSrcShape>},
    {"GetAttackAdd", call<&CBuffer::GetAttackAdd>},
    {"GetAttackAddNum", call<&CBuffer::GetAttackAddNum>},
    {"GetDefenseAddNum", call<&CBuffer::GetDefenseAddNum>},
    {"GetBaojiAdd", call<&CBuffer::GetBaojiAdd>},
    {"GetPoisonAttackAdd", call<&CBuffer::GetPoisonAttackAdd>},
    {"GetDefenseAdd", call<&CBuffer::GetDefenseAdd>},
    {"GetDefenseSub", call<&CBuffer::GetDefenseSub>},
    {"GetAttackSub", call<&CBuffer::GetAttackSub>},
    {"SubAttack", call<keepLarger<&CBuffer::SubAttack>>},
    {"SubDefense", call<keepLarger<&CBuffer::SubDefense>>},
    {"GetHPAdd", call<&CBuffer::GetHPAdd>},
    {"GetMPAdd", call<&CBuffer::GetMPAdd>},
    {"AddAttack", call<keepLarger<&CBuffer::AddAttack>>},
    {"AddAttackNum", call<&CBuffer::AddAttackNum>},
    {"AddDefenseAdd", call<keepLarger<&CBuffer::AddDefenseAdd>>},
    {"AddPoisonAttack", call<&CBuffer::AddPoisonAttack>},
    {"AddBaoji", call<keepLarger<&CBuffer::AddBaoji>>},
    {"AddHP", call<&CBuffer::AddHP>},
    {"GetHPRecover", call<&CBuffer::GetHPRecover>},
    {"GetMPRecover", call<&CBuffer::GetMPRecover>},
    {"AddHPRecover", call<&CBuffer::AddHPRecover>},
    {"AddMPRecover", call<&CBuffer::AddMPRecover>},
    {"GetRebountRate", call<&CBuffer::GetRebountRate>},
    {"AddRebountRate", call<keepLarger<&CBuffer::AddRebountRate>>},
    {"GetBufferLostHPColor", call<&CBuffer::GetBufferLostHPColor>},
    {"GetBufferLastTime", call<&CBuffer::GetBufferLastTime>},
    {"GetHurtScale", call<&CBuffer::GetHurtScale>},
    {"GetPreHurtScale", call<&CBuffer::GetPreHurtScale>},
    {"GetBufferElapse", call<&CBuffer::GetBufferElapse>},
    {"SetBufferLastTime", call<&CBuffer::SetBufferLastTime>},
    {"SetBufferElapse", call<&CBuffer::SetBufferElapse>},
    {"SetBufferHurtOneTime", call<&CBuffer::SetBufferHurtOneTime>},
    {"GetBufferHurtOneTime", call<&CBuffer::GetBufferHurtOneTime>},
    {"RefreshPlayerHPRecover", call<&CBuffer::RefreshPlayerHPRecover>},
    {"RefreshPlayerMPRecover", call<&CBuffer::RefreshPlayerMPRecover>},
    {"SetFixNum", call<&CBuffer::SetFixNum>},
    {"GetFixNum", call<&CBuffer::GetFixNum>},
    {"GetImageSetId", call<&CBuffer::GetImageSetId>},
    {"GetIconId", call<&CBuffer::GetIconId>},
    {"SetSpeedScale", call<&CBuffer::SetSpeedScale>},
    {"GetSpeedScale", call<&CBuffer::GetSpeedScale>},
    {"RenderAttribute", call<&CBuffer::RenderAttribute>},
};

}  // namespace

// The second type given to addClass is the base, so what CGameObject offers isn't repeated in the
// tables of CSkill and CBuffer; tagSkillExInfo has no base. An array of five kmVec2 is registered
// as a type of its own, with the rows of kArray, so that scripts can work with a value of that
// type. The length is part of a C++ array type: an array of four or six would be a different type
// and need its own line. The tables are constexpr at namespace scope, so they last as long as the
// program and outlive this call.
void bindCombat(Package& package)
{
    package.addClass<CSkill, CGameObject>("CSkill", kSkill);
    package.addClass<kmVec2[5]>("", kArray<kmVec2[5]>);
    package.addClass<tagSkillExInfo>("tagSkillExInfo", kSkillExInfo);
    package.addClass<CBuffer, CGameObject>("CBuffer", kBuffer);
}
