// What scripts can do with an effect.
#include "Classes/script/binding.h"
#include "Classes/world/objects/effect.h"

using namespace lua;

namespace {

// Opens the motion, follow, attachment and lifetime settings of an effect to scripts. Rows point
// straight at member functions, so a script call does just what the C++ method does, with no
// checks added here. SetScale is bound twice, once for a kmVec3 and once for a single float. It is
// overloaded in CShape and has no single address, so pick names the parameter type wanted. Some
// settings can only be written through this table: the three offsets, for example, have no getter
// beside them.
constexpr Row kEffect[] = {
    {"GetVel", call<&CEffect::GetVel>},
    {"GetAcc", call<&CEffect::GetAcc>},
    {"SetBeginFlyPos", call<&CEffect::SetBeginFlyPos>},
    {"SetFollowSpeed", call<&CEffect::SetFollowSpeed>},
    {"SetScale", call<pick<kmVec3>(&CShape::SetScale)>},
    {"SetScale", call<pick<float>(&CShape::SetScale)>},
    {"GetFollowToPos", call<&CEffect::GetFollowToPos>},
    {"GetFollowFromPos", call<&CEffect::GetFollowFromPos>},
    {"SetGravSrcType", call<&CEffect::SetGravSrcType>},
    {"SetGravSrcID", call<&CEffect::SetGravSrcID>},
    {"Set2DParticle", call<&CEffect::Set2DParticle>},
    {"Enable2DEffect", call<&CEffect::Enable2DEffect>},
    {"SetEffectScale", call<&CEffect::SetEffectScale>},
    {"SetEffectType", call<&CEffect::SetEffectType>},
    {"GetEffectType", call<&CEffect::GetEffectType>},
    {"SetEffectLife", call<&CEffect::SetEffectLife>},
    {"GetEffectLife", call<&CEffect::GetEffectLife>},
    {"SetVel", call<&CEffect::SetVel>},
    {"SetAcc", call<&CEffect::SetAcc>},
    {"SetRotZ", call<&CEffect::SetRotZ>},
    {"SetFixWhichSide", call<&CEffect::SetFixWhichSide>},
    {"GetFixWhichSide", call<&CEffect::GetFixWhichSide>},
    {"SetFixWhichAttachPoint", call<&CEffect::SetFixWhichAttachPoint>},
    {"GetFixWhichAttachPoint", call<&CEffect::GetFixWhichAttachPoint>},
    {"SetFollowFromWhichSide", call<&CEffect::SetFollowFromWhichSide>},
    {"GetFollowFromWhichSide", call<&CEffect::GetFollowFromWhichSide>},
    {"SetFollowToWhichSide", call<&CEffect::SetFollowToWhichSide>},
    {"GetFollowToWhichSide", call<&CEffect::GetFollowToWhichSide>},
    {"SetFollowFromWhichAttachPoint", call<&CEffect::SetFollowFromWhichAttachPoint>},
    {"GetFollowFromWhichAttachPoint", call<&CEffect::GetFollowFromWhichAttachPoint>},
    {"SetFollowToWhichAttachPoint", call<&CEffect::SetFollowToWhichAttachPoint>},
    {"GetFollowToWhichAttachPoint", call<&CEffect::GetFollowToWhichAttachPoint>},
    {"SetCalYByShape", call<&CEffect::SetCalYByShape>},
    {"GetCalYByShape", call<&CEffect::GetCalYByShape>},
    {"SetAttackDelete", call<&CEffect::SetAttackDelete>},
    {"IsAttackDelete", call<&CEffect::IsAttackDelete>},
    {"SetAttackDeleteLastTime", call<&CEffect::SetAttackDeleteLastTime>},
    {"GetAttackDeleteLastTime", call<&CEffect::GetAttackDeleteLastTime>},
    {"LessThanYPosDelete", call<&CEffect::LessThanYPosDelete>},
    {"AmendTypeFixAngle", call<&CEffect::AmendTypeFixAngle>},
    {"SetXOffset", call<&CEffect::SetXOffset>},
    {"SetYOffset", call<&CEffect::SetYOffset>},
    {"SetZOffset", call<&CEffect::SetZOffset>},
    {"SetDisplayNumber", call<&CEffect::SetDisplayNumber>},
    {"SetAnimStartPos", call<&CEffect::SetAnimStartPos>},
};

}  // namespace

// Names CShape as the base class, in keeping with the SetScale rows, which hold pointers to
// members of CShape. The class name and the row names are plain strings, so renaming a C++ method
// leaves the scripts working, while altering a string breaks them without a compile error.
void bindEffects(Package& package)
{
    package.addClass<CEffect, CShape>("CEffect", kEffect);
}
