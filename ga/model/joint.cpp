/*
 * Turns key frames into joint matrices. A time picks two neighbouring keys, whose 16-bit numbers
 * are decoded, blended and written as a matrix with the position in its fourth row. CalculateAll
 * does this for four joints at once where it can and otherwise joint by joint through Calculate,
 * while CalculateBlending mixes the poses of two animations first. All three leave the result in
 * the joints as their current pose. A model file gives a joint just the names of its animations,
 * so sampling one fails until CJointAnim has read its keys.
 */
#include "ga/model/joint.h"

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstring>

#include "ga/console/console.h"
#include "ga/math/float4.h"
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

// A time between two keys: how much of the way from one to the other has passed.
struct Between {
    const AnimJoint::tagKeyframe& from;
    const AnimJoint::tagKeyframe& to;
    float passed;
};

// `next` is the key that ends the way.
Between WayTo(const AnimJoint::tagKeyframe* next, int time)
{
    const int from = next[-1].time;
    // Keys at 100 and 300 give 50 / 200 = 0.25 for time 150. A time before the earlier key gives
    // 0, and so do two keys at the same time, where the division would be by zero.
    const int length = next->time - from;
    return {next[-1], *next,
            length > 0 ? static_cast<float>(std::max(time - from, 0)) / static_cast<float>(length) : 0};
}

// Times outside the keys, of which there are several, give the nearest one.
Between FindKeys(const Keys& keys, unsigned time, Pair pair)
{
    // Compared in 64 bits, so that a time above the range of int counts as late and not as
    // negative.
    const int at = static_cast<int>(std::min<int64_t>(time, keys.back().time));
    const auto isBefore = [](const AnimJoint::tagKeyframe& key, int t) { return key.time < t; };
    const auto isAfter = [](int t, const AnimJoint::tagKeyframe& key) { return t < key.time; };
    // The search runs from the second key to the last, so the key found has one before it, even
    // for a time before all keys. This needs at least two keys.
    const auto second = keys.begin() + 1, last = keys.end() - 1;
    // With keys at 0, 100, 100 and 200, time 100 gives keys 0 and 1 with the whole way passed for
    // First, and keys 2 and 3 with none of it for Last. So First shows the pose before a jump,
    // Last the one after it.
    const auto next = pair == Pair::First ? std::lower_bound(second, last, at, isBefore)
                                          : std::upper_bound(second, last, at, isAfter);
    return WayTo(&*next, at);
}

// The same for Pair::First. Most animations have their keys at the same times for all joints: `next`, where
// the way ended in another joint's keys, spares the search.
Between FindKeys(const Keys& keys, unsigned time, size_t& next)
{
    const auto at = static_cast<int64_t>(time);
    // `next` must be at least 1. The earlier key has to lie strictly before the time while the
    // later one may be at it, just as lower_bound chooses, so shortcut and search agree even where
    // keys share a time.
    if (next < keys.size() && keys[next - 1].time < at && at <= keys[next].time)
        return WayTo(&keys[next], static_cast<int>(at));
    const Between found = FindKeys(keys, time, Pair::First);
    next = static_cast<size_t>(&found.to - keys.data());
    return found;
}

Pose SampleKeys(const Keys& keys, unsigned time, Pair pair)
{
    if (keys.size() == 1)
        return Decode(keys[0]);
    const auto [from, to, passed] = FindKeys(keys, time, pair);
    return Blend(Decode(from), Decode(to), passed);
}

// A scale that is almost 1 counts as 1.
constexpr float kLeastScale = 0.999f, kMostScale = 1.001f;

// Writes the pose as a matrix, and its rotation alone.
void Compose(const Pose& pose, bool anyScale, kmMat4& rotation, kmMat4& out)
{
    math::MathMatrixRotationQuaternion(&rotation, &pose.rotation);
    out = rotation;
    const float scales[] = {pose.scale.x, pose.scale.y, pose.scale.z};
    // Scaling whole rows stretches the joint along its own axes before it is turned. With
    // anyScale, which Sample sets for tracks of one key, even a scale such as 1.0005 is applied.
    for (int row = 0; row < 3; ++row) {
        if (!anyScale && scales[row] >= kLeastScale && scales[row] <= kMostScale)
            continue;
        for (int column = 0; column < 4; ++column)
            out.m[4 * row + column] *= scales[row];
    }
    out.m[12] = pose.position.x;
    out.m[13] = pose.position.y;
    out.m[14] = pose.position.z;
}

using math::Float4;
using Int4 = int32_t __attribute__((vector_size(16)));

// Where a key has its rotation, and position and scale with a neighbour before or behind them.
constexpr size_t kRotation = offsetof(AnimJoint::tagKeyframe, rotation);
constexpr size_t kPositionAndOne = offsetof(AnimJoint::tagKeyframe, position);
// Four numbers read from the scale's own offset, 16, would reach byte 24 of a 22-byte key.
// Starting one number earlier they end with the key, and the scale lies in elements 1 to 3, behind
// the rotation's w.
constexpr size_t kOneAndScale = offsetof(AnimJoint::tagKeyframe, scale) - sizeof(uint16_t);

// What float32() does, with four numbers at once.
Float4 DecodeFour(const AnimJoint::tagKeyframe& key, size_t offset)
{
    uint16_t halves __attribute__((vector_size(8)));
    std::memcpy(&halves, reinterpret_cast<const char*>(&key) + offset, sizeof halves);
    const Int4 bits = __builtin_convertvector(halves, Int4);
    const Int4 isNormal = (bits & 0x7C00) != 0;
    // Shifts exponent and mantissa to their 32-bit places and raises the exponent by 127 - 15 =
    // 112: 0x3C00 becomes 0x07800000 + 0x38000000 = 0x3F800000, which is 1. Where the 16-bit
    // exponent is 0, the mask leaves just the sign, so tiny numbers become zero.
    const Int4 magnitude = ((bits & 0x7FFF) << 13) + 0x38000000;
    return std::bit_cast<Float4>((bits & 0x8000) << 16 | (magnitude & isNormal));
}

Float4 DecodeBetween(const Between& keys, size_t offset)
{
    const Float4 from = DecodeFour(keys.from, offset);
    return from + keys.passed * (DecodeFour(keys.to, offset) - from);
}

Float4 Dot(const Float4 (&a)[4], const Float4 (&b)[4])
{
    return a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3];
}

// The first three rows of the matrices of four rotations: those of the first matrix are rows[0][0],
// rows[1][0] and rows[2][0]. The rotations lie between four pairs of quaternions, each x, y, z and w.
void RotateFour(Float4 (&from)[4], Float4 (&to)[4], Float4 passed, Float4 (&rows)[3][4])
{
    math::Transpose(from);
    math::Transpose(to);
    const Float4 added = Dot(from, to) < 0 ? -passed : passed;  // the shorter way round
    Float4 q[4];
    for (int i = 0; i < 4; ++i)
        q[i] = (1 - passed) * from[i] + added * to[i];
    // The sum need not have length 1, and k makes up for that without a square root: halfway
    // between two unit quaternions whose product is 0, the squared length is 0.25 + 0.25 = 0.5, so
    // k is 4 instead of 2.
    const Float4 k = 2 / Dot(q, q);
    const auto [x, y, z, w] = q;
    const Float4 kx = k * x, ky = k * y, kz = k * z;
    const Float4 xx = kx * x, yy = ky * y, zz = kz * z, xy = kx * y, xz = kx * z, yz = ky * z;
    const Float4 xw = kx * w, yw = ky * w, zw = kz * w;
    // The fourth column is left out and so zero. Here a vector holds one matrix element of all
    // four joints; the transposing below turns it into one row of one joint.
    const Float4 all[3][4] = {{1 - (yy + zz), xy + zw, xz - yw},
                              {xy - zw, 1 - (xx + zz), yz + xw},
                              {xz + yw, yz - xw, 1 - (xx + yy)}};
    std::memcpy(rows, all, sizeof rows);
    for (auto& row : rows)
        math::Transpose(row);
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
    // A lone key holds at any time, even before its own, and its scale is applied exactly.
    const bool oneKey = track->keys.size() == 1;
    if (!oneKey && static_cast<int64_t>(time) < track->keys[0].time)
        return false;
    Compose(SampleKeys(track->keys, time, Pair::First), oneKey, rotation, out);
    return true;
}

bool AnimJoint::Calculate(unsigned animation, unsigned time, kmMat4* out)
{
    // Sample writes straight into the joint, but not before its checks have passed, so after a
    // false the last pose still stands.
    if (!Sample(animation, time, rotation_, current_))
        return false;
    *out = current_;
    return true;
}

bool AnimJoint::CalculateFour(std::span<AnimJoint, 4> joints, unsigned animation, unsigned time,
                              size_t& nextKey, std::span<kmMat4, 4> out)
{
    Float4 from[4], to[4], positions[4], scales[4], passed;
    // All four joints are checked here before the second loop writes, so a false leaves them and
    // `out` as they were, and CalculateAll can go on one by one. `nextKey` may have changed, which
    // does no harm: FindKeys tests it before use.
    for (int i = 0; i < 4; ++i) {
        const tagAnimation* track = joints[i].GetAnimation(animation);
        if (!track || track->keys.size() < 2 || static_cast<int64_t>(time) < track->keys[0].time)
            return false;
        const Between keys = FindKeys(track->keys, time, nextKey);
        passed[i] = keys.passed;
        from[i] = DecodeFour(keys.from, kRotation);
        to[i] = DecodeFour(keys.to, kRotation);
        positions[i] = DecodeBetween(keys, kPositionAndOne);
        positions[i][3] = 1;
        const Float4 scale = DecodeBetween(keys, kOneAndScale);
        // Element 0 comes from the rotation's w and goes unused, hence the row + 1 below. Scales
        // near 1 are replaced one by one, as in Compose.
        scales[i] = ((scale >= kLeastScale) & (scale <= kMostScale)) ? Float4{1, 1, 1, 1} : scale;
    }
    Float4 rows[3][4];
    RotateFour(from, to, passed, rows);
    for (int i = 0; i < 4; ++i) {
        AnimJoint& joint = joints[i];
        for (int row = 0; row < 3; ++row) {
            math::SetRow(joint.rotation_, row, rows[row][i]);
            math::SetRow(joint.current_, row, rows[row][i] * scales[i][row + 1]);
        }
        math::SetRow(joint.rotation_, 3, Float4{0, 0, 0, 1});
        math::SetRow(joint.current_, 3, positions[i]);
        out[i] = joint.current_;
    }
    return true;
}

bool AnimJoint::CalculateAll(std::span<AnimJoint> joints, unsigned animation, unsigned time,
                             std::span<kmMat4> out)
{
    size_t nextKey = 1;
    for (size_t next = 0; next < joints.size(); next += 4) {
        if (joints.size() >= 4) {
            // Ten joints are done as 0 to 3, 4 to 7 and 6 to 9. Posing 6 and 7 twice changes
            // nothing, as a pose depends on the keys and not on the current one.
            const size_t first = std::min(next, joints.size() - 4);  // the last four may overlap others
            if (CalculateFour(joints.subspan(first).first<4>(), animation, time, nextKey,
                              out.subspan(first).first<4>()))
                continue;
        }
        // For models of fewer than four joints and for groups that CalculateFour refused, such as
        // those with a track of one key. After a false, the joints before the failing one keep
        // their new pose.
        for (size_t i = next; i < std::min(next + 4, joints.size()); ++i) {
            if (!joints[i].Calculate(animation, time, &out[i]))
                return false;
        }
    }
    return true;
}

bool AnimJoint::CalculateBlending(unsigned animation1, unsigned time1, unsigned animation2, unsigned time2,
                                  float weight, kmMat4* out)
{
    const tagAnimation* first = GetAnimation(animation1);
    const tagAnimation* second = GetAnimation(animation2);
    if (!first || !second || first->keys.empty() || second->keys.empty())
        return false;
    // Unlike Calculate, this accepts times before the first key, which give that key.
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
    // Counts 22 bytes a key and 4 for the joint and each animation: two animations of ten keys
    // give 4 + 2 * 224 = 452. Names and matrices are left out.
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
    // Tracks are matched to joints by their order alone, so the numbers must agree.
    if (reader.i16() != static_cast<int>(joints.size()))
        return false;
    // Gathered here first, so that a file that breaks off halfway changes no joint.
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

    // Has to come before the loop, which fills the track `named` points to. It is a message and no
    // more: the new keys replace the old.
    if (!named->keys.empty())
        console::OutputEx(12, "Joint Anim Already Load\n");
    for (size_t i = 0; i < joints.size(); ++i)
        joints[i].SetAnimation(index_, std::move(tracks[i]));
    return true;
}

}  // namespace ga::model
