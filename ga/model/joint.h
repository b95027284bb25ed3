// The skeleton: joints, and the key frames that move each of them. Every key holds its joint's whole pose in
// model space, so joints are posed one by one without their parents.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "ga/math/km.h"
#include "ga/resource/byte_reader.h"

namespace ga::model {

class Model;

class AnimJoint {
public:
    // As in the file. Time in milliseconds, the others as 16-bit floats (see mesh.h).
    struct tagKeyframe {
        int16_t time;
        uint16_t position[3];
        uint16_t rotation[4];  // x, y, z, w
        uint16_t scale[3];
    };
    static_assert(sizeof(tagKeyframe) == 22);

    // What one animation does to this joint.
    struct tagAnimation {
        std::string name;
        std::vector<tagKeyframe> keys;  // in the order of their times; none until the animation is read
    };

    // Reads the joint's record of a model file. False when the data ends too early.
    bool CreateFromBIN(resource::ByteReader& reader);

    // The pose at a time of an animation, in model space; times after the last key give that key. False, and
    // `out` as it was, when there is no such animation, it has no keys, or they begin later.
    bool Sample(unsigned animation, unsigned time, kmMat4* out) const;
    // The same; the pose also becomes the joint's current one.
    bool Calculate(unsigned animation, unsigned time, kmMat4* out);
    // The same for all joints of a model, a matrix each. False when one of them has no pose.
    static bool CalculateAll(std::span<AnimJoint> joints, unsigned animation, unsigned time,
                             std::span<kmMat4> out);
    // The pose on the way from one animation to another: all the first at weight 0, all the second at 1.
    bool CalculateBlending(unsigned animation1, unsigned time1, unsigned animation2, unsigned time2,
                           float weight, kmMat4* out);

    const std::string& GetName() const { return name_; }
    // The pose in which the meshes were made.
    const kmMat4& GetBindMatrix() const { return bind_; }
    const kmMat4& GetInverseBindMatrix() const { return inverseBind_; }
    // What the last Calculate or CalculateBlending gave; the bind pose at first. Attached models follow it.
    const kmMat4& GetCurrentMatrix() const { return current_; }
    // Only its rotation.
    const kmMat4& GetRotationMatrix() const { return rotation_; }

    unsigned GetAnimationCount() const { return static_cast<unsigned>(animations_.size()); }
    // Null past the end.
    const tagAnimation* GetAnimation(unsigned index) const;
    // 0 when there is none of that name.
    unsigned GetAnimation(std::string_view name) const;
    const tagAnimation* GetAnimationByName(std::string_view name) const;
    void SetAnimation(unsigned index, tagAnimation animation);
    // In bytes.
    unsigned GetMemoryCost() const;

private:
    // Also gives the pose's rotation alone.
    bool Sample(unsigned animation, unsigned time, kmMat4& rotation, kmMat4& out) const;
    // For four joints that all move. False, and nothing done, when one doesn't.
    static bool CalculateFour(std::span<AnimJoint, 4> joints, unsigned animation, unsigned time,
                              size_t& nextKey, std::span<kmMat4, 4> out);

    std::string name_;
    int16_t parent_ = -1;
    kmMat4 bind_;
    kmMat4 inverseBind_;
    kmMat4 current_;
    kmMat4 rotation_;
    std::vector<tagAnimation> animations_;
};

enum LOADSTATE : uint8_t {
    LOADSTATE_NONE = 0,
    LOADSTATE_LOADED = 1,
    LOADSTATE_LOADING = 2,
    LOADSTATE_FAILED = 255,
};

// One animation of all joints: knows whether its file was read.
class CJointAnim {
public:
    CJointAnim(Model* model, int16_t index) : model_(model), index_(index) {}

    // Reads the key frames into the model's joints, once. False when the file is missing, damaged or made for
    // other joints.
    bool CreateAnimFromBIN();
    LOADSTATE GetLoadState() const { return state_; }

private:
    bool Read();

    Model* model_;
    int16_t index_;
    LOADSTATE state_ = LOADSTATE_NONE;
};

}  // namespace ga::model
