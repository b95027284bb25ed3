/*
 * Looks up models by id and fills in what a frame of one needs: its world matrix, the matrices of
 * its billboards and the progress of its action. Nothing is kept here between calls; the caller
 * holds the matrices and the tagAnimInfo.
 */
#include "Classes/world/model_drawing.h"

#include "ga/math/camera.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"

ga::model::Model* FindModel(uint32_t id)
{
    return ga::model::Manager::GetInstance()->GetModel(id);
}

float GetModelHeight(uint32_t id)
{
    const ga::math::BoundingBox* box = ga::model::Manager::GetInstance()->GetModelMaxBoundingBox(id);
    return box ? box->max.y - box->min.y : 2;
}

bool HasAttachPoint(ga::model::Model& model, int point)
{
    // Tested before the cast, so that a number outside the enum's range never reaches the model.
    if (point < 0 || point >= ga::model::attach_point_nums)
        return false;
    const auto* attached = model.GetAttachPoint(static_cast<ga::model::ATTACHPOINT>(point));
    // A point is of use only if the joint that it hangs on exists too.
    return attached && model.GetAnimJoint(attached->jointIndex);
}

kmMat4 AttachPointMatrix(ga::model::Model& model, int point, const ga::model::tagAnimInfo& anim)
{
    kmMat4 matrix;
    ga::math::MathMatrixIdentity(&matrix);
    if (HasAttachPoint(model, point))
        model.CalculateAttachPoint(static_cast<ga::model::ATTACHPOINT>(point), &anim, matrix);
    return matrix;
}

kmMat4 Placed(const kmVec3& scale, float turn, const kmVec3& position)
{
    kmMat4 placed;
    kmMat4 turned;
    ga::math::MathMatrixScaling(&placed, scale.x, scale.y, scale.z);
    ga::math::MathMatrixMultiply(&placed, &placed, ga::math::MathMatrixRotationY(&turned, turn));
    // Written in after the scaling, so the move itself isn't scaled: with scale 2, no turn and
    // position x 5, a point at x 1 lands at 7.
    placed.m[12] = position.x;
    placed.m[13] = position.y;
    placed.m[14] = position.z;
    return placed;
}

void FaceCamera(ga::model::tagAnimInfo& anim, ga::math::Camera* camera)
{
    if (!camera)
        return;
    anim.m_matView = *camera->GetViewMatrix();
    anim.m_matBillboardY = *camera->GetBillboardY();
    anim.m_matBillboardZ = *camera->GetBillboardZ();
}

void LoopAction(ga::model::tagAnimInfo& anim, const ga::model::Model::tagAnimDesc* action, uint32_t step)
{
    if (!action)
        return;
    anim.m_nAnimIndex = action->animIndex;
    anim.m_nAnimDuration = action->duration;
    ga::model::AdvanceAnimation(anim, step);
}
