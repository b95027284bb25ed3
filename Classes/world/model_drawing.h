// What everybody needs who builds the frame of a model in the world.
#pragma once

#include <cstdint>

#include "ga/math/km.h"
#include "ga/model/model.h"

namespace ga::math {
class Camera;
}

// The colour that leaves a model as it is, and the one of a silhouette.
inline constexpr uint32_t kPlainModel = 0xFFFFFFFF;
inline constexpr uint32_t kBlackModel = 0xFF000000;

// Null when not even a stand-in can be had. Don't keep it beyond the frame.
ga::model::Model* FindModel(uint32_t id);
// Of the larger box around a model; 2 for one without.
float GetModelHeight(uint32_t id);

// `point` is any number.
bool HasAttachPoint(ga::model::Model& model, int point);
// Within the model, in its pose of now; the identity for a point that it lacks.
kmMat4 AttachPointMatrix(ga::model::Model& model, int point, const ga::model::tagAnimInfo& anim);

// Scales, then turns about the vertical axis, then moves.
kmMat4 Placed(const kmVec3& scale, float turn, const kmVec3& position);
// Has its billboards turn to the camera, if there is one.
void FaceCamera(ga::model::tagAnimInfo& anim, ga::math::Camera* camera);
// Plays an action again and again, going on by `step` ms. Null plays nothing.
void LoopAction(ga::model::tagAnimInfo& anim, const ga::model::Model::tagAnimDesc* action, uint32_t step);
