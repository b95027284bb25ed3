/*
 * Poses joints from keyframes made in memory and compares the matrices with worked numbers or with
 * each other. Key and JointWith build a joint without a file: a bare record creates it, then each
 * list of keys becomes one animation. The tests go from sampling one animation to posing many
 * joints, mixing two animations and turning between quaternions. Element 12 of a pose is its x
 * position.
 */
#include "ga/model/joint.h"

#include "ga/model/mesh.h"
#include "tests/support/floats.h"

namespace ga::model {
namespace {

using testing::ElementsAre;

AnimJoint::tagKeyframe Key(int16_t time, float x, float scale = 1)
{
    return {time, {float16(x), 0, 0}, {0, 0, 0, float16(1)}, {float16(scale), float16(1), float16(1)}};
}

// A joint with an animation for each list of keys.
AnimJoint JointWith(const std::vector<std::vector<AnimJoint::tagKeyframe>>& animations)
{
    std::vector<uint8_t> record(70 + 2 * animations.size());  // no names; the bind matrix is all 0
    // The count is a 16-bit number behind an empty name (2 bytes), another number (2) and the
    // matrix (64). Only its low byte is set, enough for 255 animations.
    record[68] = static_cast<uint8_t>(animations.size());
    resource::ByteReader reader(record);
    AnimJoint joint;
    EXPECT_TRUE(joint.CreateFromBIN(reader));
    for (size_t i = 0; i < animations.size(); ++i)
        joint.SetAnimation(i, {"", animations[i]});
    return joint;
}

TEST(AnimJointTest, SamplesBetweenKeys)
{
    // At 25 of 100 the position is a quarter of the way from 0 to 10, so 2.5. Before the first of
    // several keys there is no pose, yet a single key counts even before its time. A mixed scale
    // of about 1.0005 comes out as 1, while 1.002 stays.
    const auto nan = std::nanf("");
    // The position and scale on x; not a number where there is no pose.
    const struct {
        const char* what;
        std::vector<AnimJoint::tagKeyframe> keys;
        unsigned time;
        float x, scale;
    } cases[] = {
        {"between", {Key(0, 0), Key(100, 10)}, 25, 2.5f, 1},
        {"after the last", {Key(0, 0), Key(100, 10)}, 500, 10, 1},
        {"far after the last", {Key(0, 0), Key(100, 10)}, 0xFFFFFFFF, 10, 1},
        {"on a key", {Key(0, 0), Key(100, 10), Key(200, 30)}, 100, 10, 1},
        {"before the first", {Key(50, 0), Key(100, 10)}, 20, nan, nan},
        {"at a jump", {Key(0, 0), Key(50, 1), Key(50, 2), Key(100, 3)}, 50, 1, 1},
        {"only a jump", {Key(50, 1), Key(50, 2)}, 50, 1, 1},
        {"one key", {Key(50, 4, 1.001f)}, 20, 4, 1.001f},
        {"almost no scale", {Key(0, 0, 1.001f), Key(100, 0, 1)}, 50, 0, 1},
        {"some scale", {Key(0, 0, 1.002f), Key(100, 0, 1.002f)}, 50, 0, 1.002f},
        {"no keys", {}, 0, nan, nan},
    };
    for (const auto& [what, keys, time, x, scale] : cases) {
        AnimJoint joint = JointWith({keys});
        kmMat4 pose;
        // A failed Calculate must leave the matrix untouched, so these two stay not a number.
        pose.m[12] = pose.m[0] = nan;
        EXPECT_EQ(joint.Calculate(0, time, &pose), !std::isnan(x)) << what;
        EXPECT_THAT((std::array{pose.m[12], pose.m[0]}),
                    testing::Pointwise(testing::NanSensitiveFloatNear(0.0003f), {x, scale}))
            << what;
    }
}

// Four joints are posed side by side where all of them move.
TEST(AnimJointTest, PosesAllJointsAsItPosesEach)
{
    auto moving = [](float x, float turn, float scale) {
        auto from = Key(0, x), to = Key(100, -x, scale);
        std::ranges::copy(std::array{float16(0.1f), float16(turn), float16(0), float16(-turn)}, to.rotation);
        return JointWith({{from, to}});
    };
    const AnimJoint resting = JointWith({{Key(0, 4, 1.0005f)}}), lacking = JointWith({{}});
    // Six joints fill one group of four and leave two over. The variants below disturb the group,
    // change one of the last two, or leave too few for a group.
    const std::vector<AnimJoint> six = {moving(1, 0.5f, 1), moving(2, -0.8f, 2),      moving(0, 1, 1.0005f),
                                        moving(-5, 2, 0),   moving(300, 0.01f, 0.5f), moving(7, -1, 1)};
    auto withOtherTimes = six;
    withOtherTimes[1] = JointWith({{Key(0, 2), Key(20, 5), Key(100, -2)}});
    auto withResting = six;
    withResting[4] = resting;
    auto withLacking = six;
    withLacking[5] = lacking;
    for (const auto& joints :
         {six, withOtherTimes, withResting, withLacking, std::vector(six.begin(), six.begin() + 3)}) {
        // Two copies, because posing also changes the joint: its current and rotation matrices are
        // compared below.
        auto each = joints, all = joints;
        std::vector<kmMat4> expected(joints.size()), poses(joints.size());
        bool isPosed = true;
        for (size_t i = 0; i < joints.size(); ++i)
            isPosed = isPosed && each[i].Calculate(0, 30, &expected[i]);
        EXPECT_EQ(AnimJoint::CalculateAll(all, 0, 30, poses), isPosed);
        for (size_t i = 0; isPosed && i < joints.size(); ++i) {
            const auto isNear = testing::Pointwise(testing::FloatNear(0.0001f), expected[i].m);
            EXPECT_THAT(poses[i].m, isNear) << i;
            EXPECT_THAT(all[i].GetCurrentMatrix().m, isNear) << i;
            EXPECT_THAT(all[i].GetRotationMatrix().m,
                        testing::Pointwise(testing::FloatNear(0.0001f), each[i].GetRotationMatrix().m))
                << i;
        }
    }
}

TEST(AnimJointTest, BlendsTwoAnimations)
{
    AnimJoint joint = JointWith({{Key(0, 0), Key(100, 10)}, {Key(0, 30)}, {}});
    const auto blend = [&joint](unsigned to, float weight) {
        kmMat4 pose;
        return joint.CalculateBlending(0, 50, to, 0, weight, &pose) ? pose.m[12] : -1;
    };
    // Halfway between 5 and 30 is 17.5. Animation 2 has no keys and 3 doesn't exist, so both fail
    // even at weight 0.
    EXPECT_THAT((std::array{blend(1, 0), blend(1, 0.5f), blend(1, 1), blend(2, 0), blend(3, 0)}),
                ElementsAre(5, 17.5f, 30, -1, -1));
}

TEST(AnimJointTest, TurnsTheShorterWayRound)
{
    // A quarter turn about y, written once as its opposite quaternion.
    auto turned = Key(100, 0);
    const float half = std::sqrt(0.5f);
    std::ranges::copy(std::array{float16(0), float16(-half), float16(0), float16(-half)}, turned.rotation);
    kmMat4 pose;
    ASSERT_TRUE(JointWith({{Key(0, 0), turned}}).Calculate(0, 50, &pose));
    // Halfway to a quarter turn is 45 degrees, with a sine and cosine of 0.7071. The long way
    // round would give 135 degrees in the other direction and flip both signs.
    EXPECT_NEAR(pose.m[0], half, 0.001f);
    EXPECT_NEAR(pose.m[2], -half, 0.001f);
}

}  // namespace
}  // namespace ga::model
