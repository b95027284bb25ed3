#include "ga/model/joint.h"

#include <algorithm>
#include <cmath>

#include "ga/console/console.h"
#include "ga/math/transform.h"
#include "ga/model/mesh.h"
#include "ga/model/model.h"
#include "ga/resource/resource.h"

namespace ga::model {

namespace {

using Keys = std::vector<AnimJoint::tagKeyframe>;

struct Pose {
    kmVec3 position;
    kmQuaternion rotation;
    kmVec3 scale;
};

// Two pairs of neighbouring keys hold the time of the key between them; they differ where two keys have the
// same time.
enum class Pair { First, Last };

Pose Decode(const AnimJoint::tagKeyframe& key)
{
    const auto& [time, p, r, s] = key;
    return {{float32(p[0]), float32(p[1]), float32(p[2])},
            {float32(r[0]), float32(r[1]), float32(r[2]), float32(r[3])},
            {float32(s[0]), float32(s[1]), float32(s[2])}};
}

Pose Blend(const Pose& a, const Pose& b, float t)
{
    Pose pose;
    KmVec3Lerp(&pose.position, &a.position, &b.position, t);
    KmVec3Lerp(&pose.scale, &a.scale, &b.scale, t);
    math::MathQuaternionSlerp(&pose.rotation, &a.rotation, &b.rotation, t);
    math::MathQuaternionNormalize(&pose.rotation, &pose.rotation);
    return pose;
}

// Times outside the keys give the nearest one.
Pose SampleKeys(const Keys& keys, unsigned time, Pair pair)
{
    if (keys.size() == 1)
        return Decode(keys[0]);

    const int at = static_cast<int>(std::min<int64_t>(time, keys.back().time));
    const auto isBefore = [](const AnimJoint::tagKeyframe& key, int t) { return key.time < t; };
    const auto isAfter = [](int t, const AnimJoint::tagKeyframe& key) { return t < key.time; };
    const auto second = keys.begin() + 1, last = keys.end() - 1;
    const auto next = pair == Pair::First ? std::lower_bound(second, last, at, isBefore)
                                          : std::upper_bound(second, last, at, isAfter);
    const int from = next[-1].time;
    const int length = next->time - from;
    const float t = length > 0 ? static_cast<float>(std::max(at - from, 0)) / static_cast<float>(length) : 0;
    return Blend(Decode(next[-1]), Decode(*next), t);
}

// Writes the pose as a matrix, and its rotation alone. A scale that is almost 1 only counts when it must.
void Compose(const Pose& pose, bool anyScale, kmMat4& rotation, kmMat4& out)
{
    math::MathMatrixRotationQuaternion(&rotation, &pose.rotation);
    out = rotation;
    const float scales[] = {pose.scale.x, pose.scale.y, pose.scale.z};
    for (int row = 0; row < 3; ++row) {
        if (!anyScale && scales[row] >= 0.999f && scales[row] <= 1.001f)
            continue;
        for (int column = 0; column < 4; ++column)
            out.m[4 * row + column] *= scales[row];
    }
    out.m[12] = pose.position.x;
    out.m[13] = pose.position.y;
    out.m[14] = pose.position.z;
}

}  // namespace

bool AnimJoint::CreateFromBIN(resource::ByteReader& reader)
{
    name_ = reader.text16();
    parent_ = reader.i16();
    bind_ = reader.value<kmMat4>();
    kmMat4Identity(&inverseBind_);
    kmMat4Inverse(&inverseBind_, &bind_);
    current_ = bind_;
    math::MathMatrixDecomposeRot(&rotation_, &bind_);
    for (int left = reader.i16(); left > 0 && reader.ok(); --left)
        animations_.push_back({reader.text16(), {}});
    return reader.ok();
}

bool AnimJoint::Sample(unsigned animation, unsigned time, kmMat4* out) const
{
    kmMat4 rotation;
    return Sample(animation, time, rotation, *out);
}

bool AnimJoint::Sample(unsigned animation, unsigned time, kmMat4& rotation, kmMat4& out) const
{
    const tagAnimation* track = GetAnimation(animation);
    if (!track || track->keys.empty())
        return false;
    const bool oneKey = track->keys.size() == 1;
    if (!oneKey && static_cast<int64_t>(time) < track->keys[0].time)
        return false;
    Compose(SampleKeys(track->keys, time, Pair::First), oneKey, rotation, out);
    return true;
}

bool AnimJoint::Calculate(unsigned animation, unsigned time, kmMat4* out)
{
    if (!Sample(animation, time, rotation_, current_))
        return false;
    *out = current_;
    return true;
}

bool AnimJoint::CalculateBlending(unsigned animation1, unsigned time1, unsigned animation2, unsigned time2,
                                  float weight, kmMat4* out)
{
    const tagAnimation* first = GetAnimation(animation1);
    const tagAnimation* second = GetAnimation(animation2);
    if (!first || !second || first->keys.empty() || second->keys.empty())
        return false;
    const Pose pose = Blend(SampleKeys(first->keys, time1, Pair::Last),
                            SampleKeys(second->keys, time2, Pair::Last), weight);
    Compose(pose, false, rotation_, current_);
    *out = current_;
    return true;
}

const AnimJoint::tagAnimation* AnimJoint::GetAnimation(unsigned index) const
{
    return index < animations_.size() ? &animations_[index] : nullptr;
}

unsigned AnimJoint::GetAnimation(std::string_view name) const
{
    const auto found = std::ranges::find(animations_, name, &tagAnimation::name);
    return found == animations_.end() ? 0 : static_cast<unsigned>(found - animations_.begin());
}

const AnimJoint::tagAnimation* AnimJoint::GetAnimationByName(std::string_view name) const
{
    const auto found = std::ranges::find(animations_, name, &tagAnimation::name);
    return found == animations_.end() ? nullptr : &*found;
}

void AnimJoint::SetAnimation(unsigned index, tagAnimation animation)
{
    if (index < animations_.size())
        animations_[index] = std::move(animation);
}

unsigned AnimJoint::GetMemoryCost() const
{
    size_t bytes = 4;
    for (const tagAnimation& animation : animations_)
        bytes += sizeof(tagKeyframe) * animation.keys.size() + 4;
    return static_cast<unsigned>(bytes);
}

bool CJointAnim::CreateAnimFromBIN()
{
    const bool read = Read();
    state_ = read ? LOADSTATE_LOADED : LOADSTATE_FAILED;
    return read;
}

bool CJointAnim::Read()
{
    std::vector<AnimJoint>& joints = model_->joints_;
    const AnimJoint::tagAnimation* named = joints.empty() ? nullptr : joints[0].GetAnimation(index_);
    if (!named)
        return false;
    const auto data = resource::OpenFile(model_->path_ + "." + named->name + ".anim");
    if (!data)
        return false;

    resource::ByteReader reader(*data);
    if (reader.i16() != static_cast<int>(joints.size()))
        return false;
    std::vector<AnimJoint::tagAnimation> tracks;
    for (const AnimJoint& joint : joints) {
        if (!joint.GetAnimation(index_))
            return false;
        AnimJoint::tagAnimation& track = tracks.emplace_back(reader.text16());
        reader.skip(2);
        const int count = std::max<int>(reader.i16(), 0);
        if (!reader.holds(count, sizeof(AnimJoint::tagKeyframe)))
            return false;
        track.keys.resize(count);
        reader.fill(std::span(track.keys));
    }

    if (!named->keys.empty())
        console::OutputEx(12, "Joint Anim Already Load\n");
    for (size_t i = 0; i < joints.size(); ++i)
        joints[i].SetAnimation(index_, std::move(tracks[i]));
    return true;
}

}  // namespace ga::model
