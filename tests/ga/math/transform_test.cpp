/*
 * Exercises the matrix, quaternion and Euler angle functions, largely by applying their results to
 * vectors or by multiplying the parts together again. Then and Make wrap functions that write
 * through a pointer, so that products can be nested and read in the order in which they apply.
 * That order is the reverse of the km operators, where the right factor applies first; mixing the
 * two styles needs care.
 */
#include "ga/math/transform.h"

#include "tests/support/floats.h"

using namespace ga::math;

namespace {

kmMat4 Then(const kmMat4& a, const kmMat4& b)
{
    kmMat4 out;
    return *MathMatrixMultiply(&out, &a, &b);
}

template <class Build, class... Arguments>
kmMat4 Make(Build build, Arguments... arguments)
{
    kmMat4 out;
    // The builders return the pointer they were given, which is what allows a call to be used
    // directly as an argument.
    EXPECT_EQ(build(&out, arguments...), &out);
    return out;
}

}  // namespace

TEST(Transform, TheFirstFactorAppliesFirst)
{
    const kmMat4 turn = Make(MathMatrixRotationY, 0.3f), move = Make(MathMatrixTranslation, 1.0f, 2.0f, 3.0f);
    const kmVec3 x(1, 0, 0);
    kmVec3 out;
    EXPECT_THAT(Floats(*MathVec3Transform(&out, &x, &turn)), Near({std::cos(0.3f), 0, -std::sin(0.3f)}));
    // The turned vector is shifted by the full (1, 2, 3). Had the move come first, the shift would
    // have been turned as well.
    const kmMat4 both = Then(turn, move);
    EXPECT_THAT(Floats(*MathVec3Transform(&out, &x, &both)),
                Near({std::cos(0.3f) + 1, 2, 3 - std::sin(0.3f)}));

    kmMat4 inPlace = turn;
    MathMatrixMultiply(&inPlace, &inPlace, &move);
    EXPECT_EQ(Floats(inPlace), Floats(both));
    // Above, the result overwrote the first factor; here it overwrites the second. Both must be
    // read completely before they are written.
    inPlace = move;
    MathSimpleMatrixMultiply(&inPlace, &turn, &inPlace);
    EXPECT_THAT(Floats(inPlace), Near(Floats(both)));
}

TEST(Transform, ProjectionsMapDepthEachInItsWay)
{
    // OrthoLH takes depth 1 to 0.2 - 1.2 = -1 and depth 11 to 2.2 - 1.2 = 1. PerspectiveLH goes
    // from 0 to 1 instead: 3 * 1.375 - 4.125 = 0, and at depth 11 the result is 11, divided by a w
    // of 11.
    struct {
        kmMat4 matrix;
        float m0, m5, m10, m11, m14, m15;
    } const cases[] = {
        {Make(MathMatrixOrthoLH, 4.0f, 2.0f, 1.0f, 11.0f), 0.5f, 1, 0.2f, 0, -1.2f, 1},
        {Make(MathMatrixOrthoRH, 4.0f, 2.0f, 1.0f, 11.0f), 0.5f, 1, -0.2f, 0, 1.2f, 1},
        {Make(MathMatrixOrthoOffCenterLH, -2.0f, 2.0f, -1.0f, 1.0f, 1.0f, 11.0f), 0.5f, 1, -0.2f, 0, -0.1f,
         1},
        {Make(MathMatrixPerspectiveLH, 4.0f, 2.0f, 3.0f, 11.0f), 0.5f, 1, 1.375f, 1, -4.125f, 0},
        {Make(MathMatrixPerspectiveFovRH, 90.0f, 2.0f, 3.0f, 11.0f), 0.5f, 1, -1.375f, -1, -4.125f, 0},
    };
    for (const auto& [matrix, m0, m5, m10, m11, m14, m15] : cases)
        EXPECT_THAT(Floats(matrix), Near({m0, 0, 0, 0, 0, m5, 0, 0, 0, 0, m10, m11, 0, 0, m14, m15}));

    kmMat4 untouched = cases[0].matrix;
    // Near equal to far, then an aspect of 0: both are refused with the matrix left as it was.
    EXPECT_FALSE(MathMatrixPerspectiveFovLH(&untouched, 53, 1.5f, 1, 1));
    EXPECT_FALSE(MathMatrixPerspectiveFovRH(&untouched, 53, 0, 1, 11));
    EXPECT_EQ(Floats(untouched), Floats(cases[0].matrix));
}

TEST(Transform, BothHandsLookFromTheSameEye)
{
    const kmVec3 eye(3, 4, 5), target(0, 1, 0), up(0, 1, 0);
    kmMat4 left, right;
    MathMatrixLookAtLH(&left, &eye, &target, &up);
    MathMatrixLookAtRH(&right, &eye, &target, &up);
    // The target is (-3, -3, -5) away from the eye, and 9 + 9 + 25 = 43.
    const float distance = std::sqrt(43.0f);
    kmVec3 seen;
    // The hands differ in the sign of depth: what lies ahead has positive z in the left-handed
    // view and negative z in the right-handed one.
    EXPECT_THAT(Floats(*MathVec3Transform(&seen, &target, &left)), Near({0, 0, distance}));
    EXPECT_THAT(Floats(*MathVec3Transform(&seen, &target, &right)), Near({0, 0, -distance}));
    EXPECT_THAT(Floats(*MathVec3Transform(&seen, &eye, &right)), Near({0, 0, 0}));

    kmMat4 billboard;
    MathMatrixZBillBoardLH(&billboard, &eye, &target, &up);
    const kmVec3 forward(0, 0, 1);
    EXPECT_THAT(Floats(*MathVec3Transform(&seen, &forward, &billboard)),
                Near(Floats((target - eye) / distance)));
    // The billboard only turns. The eye's position doesn't get into its last row, so placing it is
    // up to the caller.
    EXPECT_THAT(Floats(kmVec4(billboard.m + 12)), Near({0, 0, 0, 1}));
}

TEST(Transform, DecomposeTakesScalingRotationAndTranslationApart)
{
    const kmMat4 turn = Make(MathMatrixRotationX, 0.7f), move = Make(MathMatrixTranslation, 1.0f, 2.0f, 3.0f);
    kmVec3 scale, translation;
    kmMat4 rotation;

    // Scaling goes first, along the model's own axes. After the turn, unequal factors would skew
    // the axes, and no pure rotation could be taken out.
    kmMat4 m = Then(Then(Make(MathMatrixScaling, 2.0f, 3.0f, 4.0f), turn), move);
    MathMatrixDecompose(&scale, nullptr, &rotation, &translation, &m);
    EXPECT_THAT(Floats(scale), Near({2, 3, 4}));
    EXPECT_THAT(Floats(rotation), Near(Floats(turn)));
    EXPECT_THAT(Floats(translation), Near({1, 2, 3}));

    m = Then(Make(MathMatrixScaling, -2.0f, 3.0f, 4.0f), turn);
    MathMatrixDecompose(&scale, nullptr, &rotation, nullptr, &m);
    // A mirrored matrix doesn't tell which axis was flipped, so all three factors come out
    // negative. The rotation makes up for it: its second and third axes are reversed, and -3 times
    // a reversed axis is 3 times the original one, so the parts still multiply to m.
    EXPECT_THAT(Floats(scale), Near({-2, -3, -4}));
    EXPECT_THAT(Floats(rotation), Near(Floats(Then(Make(MathMatrixScaling, 1.0f, -1.0f, -1.0f), turn))));

    const kmMat4 skewed(2, 1, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
    MathMatrixDecomposeScale(&scale, &skewed);
    EXPECT_THAT(Floats(scale), Near({2, std::sqrt(10.0f), 1}));
}

TEST(Transform, DecomposedQuaternionsBeginWithW)
{
    // Small turns, and half turns about each axis, which take the other way of computing.
    for (const kmQuaternion q :
         {kmQuaternion{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0.1f, 0.7f, 0.1f, 0.7f}}) {
        // A half turn has w = 0, so x, y and z can't be found by dividing by w.
        const kmMat4 m = Make(MathMatrixRotationQuaternion, &q);
        kmQuaternion found;
        MathMatrixDecomposeRot(&found, &m);
        // The first slot of the result holds w, then come x, y and z. It has to be reordered
        // before it can go back into MathMatrixRotationQuaternion.
        EXPECT_THAT(Floats(found), Near({q.w, q.x, q.y, q.z}));
    }
}

TEST(Transform, QuaternionsBlendTheShorterWay)
{
    const kmQuaternion a{1, 2, 3, 4}, b{-1, 0.5f, 2, -3};
    kmQuaternion out;
    // The dot product is -1 + 1 + 6 - 12 = -6, so b is negated before blending. Halfway is then
    // the plain average, (2 - 0.5) / 2 = 0.75 for y, and the result isn't normalized.
    EXPECT_THAT(Floats(*MathQuaternionSlerp(&out, &a, &b, 1)), Near({1, -0.5f, -2, 3}));
    EXPECT_THAT(Floats(*MathQuaternionSlerp(&out, &a, &b, 0.5f)), Near({1, 0.75f, 0.5f, 3.5f}));
    EXPECT_FLOAT_EQ(MathQuaternionLength(MathQuaternionNormalize(&out, &a)), 1);
}

TEST(Transform, EulerAnglesGiveTheRotationBack)
{
    // The position in this list is the order number that utlMtx2Euler takes, and the letters tell
    // which turn applies first, so the entries can't be rearranged.
    const char* const orders[] = {"zyx", "yzx", "zxy", "xzy", "yxz", "xyz"};
    const auto product = [](const char* axes, const float* angles) {
        kmMat4 m;
        MathMatrixIdentity(&m);
        for (; *axes; ++axes) {
            const auto build = *axes == 'x'   ? MathMatrixRotationX
                               : *axes == 'y' ? MathMatrixRotationY
                                              : MathMatrixRotationZ;
            // Angles are stored by axis, with x at 0, whatever the order of the turns.
            m = Then(m, Make(build, angles[*axes - 'x']));
        }
        return m;
    };
    for (int order = 0; order < 6; ++order) {
        for (const bool degenerate : {false, true}) {
            SCOPED_TRACE(std::string(orders[order]) + (degenerate ? ", middle angle 90 degrees" : ""));
            float angles[] = {0.3f, -0.5f, 0.9f};
            // At 90 degrees the outer two axes coincide, and only the sum or the difference of
            // their angles is determined. The function then sets the last angle to 0, so the
            // angles needn't come back, but the matrix they build must.
            if (degenerate)
                angles[orders[order][1] - 'x'] = std::numbers::pi_v<float> / 2;
            const kmMat4 m = product(orders[order], angles);
            const float rows[3][3] = {
                {m.m[0], m.m[1], m.m[2]}, {m.m[4], m.m[5], m.m[6]}, {m.m[8], m.m[9], m.m[10]}};

            float found[3];
            utlMtx2Euler(order, rows, found);
            EXPECT_THAT(Floats(product(orders[order], found)), Near(Floats(m), 1e-3f));
            if (degenerate)
                EXPECT_EQ(found[orders[order][2] - 'x'], 0);
            else
                EXPECT_THAT(Floats(found), Near(Floats(angles)));
        }
    }
}
