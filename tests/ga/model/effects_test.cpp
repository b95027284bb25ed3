/*
 * Feeds hand-made binary records to the effects and checks what they compute at chosen times. Read
 * writes the values in order and parses them with CreateFromBIN, so their types and order must
 * match the format exactly. The keyed effects take a time directly, while particles and ribbons
 * get theirs from the fixture's clock, which has to be moved on before each spawn or draw. Their
 * triangles end up in material_, and the frame pool is cleared before each new set. The current
 * render world is global, so the fixture sets it back after each test.
 */
#include "ga/graphics/render_world.h"
#include "ga/model/model.h"
#include "tests/support/bytes.h"
#include "tests/support/floats.h"
#include "tests/support/hand_clock.h"

namespace ga::model {
namespace {

using testing::Each;
using testing::ElementsAre;

// The type matters: it makes this field four bytes long in the record.
constexpr uint32_t kNoName = 0;

template <class Effect, class... Values>
Effect Read(const Values&... values)
{
    Bytes record;
    record.add(values...);
    resource::ByteReader reader(record.data);
    Effect effect;
    EXPECT_TRUE(effect.CreateFromBIN(reader));
    return effect;
}

template <class Vertex>
std::array<Vertex, 4> FirstQuad(const Vertex* vertices)
{
    return {vertices[0], vertices[1], vertices[2], vertices[3]};
}

TEST(FxColorTest, RepeatsItsKeys)
{
    const uint32_t red = 0xFFFF0000, blue = 0xFF0000FF;
    // Two keys, each a time and a colour. The cycle is one longer than the last key's time: 1001
    // is 0 again, and 1500 is 499, just short of halfway, which is why it differs from the colour
    // at 500.
    auto color = Read<FxColor>(kNoName, 1, 2, 0, red, 1000, blue);
    const auto at = [&color](uint32_t time) {
        color.Calculate(time);
        return color.GetColor();
    };
    EXPECT_EQ(at(1001), red);
    EXPECT_EQ(at(1500), 0xFF80007Eu);
    EXPECT_EQ(at(1000), 0xFF80007Eu);  // not before any key: stays
    EXPECT_EQ(at(500), 0xFF7F007Fu);

    // A single key leaves nothing to blend, so the colour stays at its initial white and the red
    // isn't used.
    auto single = Read<FxColor>(kNoName, 1, 1, 0, red);
    single.Calculate(0);
    EXPECT_EQ(single.GetColor(), 0xFFFFFFFF);
}

TEST(FxTexcoordTest, HoldsOrBlendsItsKeys)
{
    for (const bool blends : {false, true}) {
        // Each key is a time, an offset and a scale. At 50 of 100 the blended scale is (1 + 3) / 2
        // = 2; without blending the first key holds until the next one is reached.
        auto texcoord = Read<FxTexcoord>(kNoName, int{blends}, 1, 2, 0, 0.0f, 0.0f, 1.0f, 1.0f, 100, 1.0f,
                                         2.0f, 3.0f, 1.0f);
        texcoord.Calculate(50);
        EXPECT_THAT(Floats(texcoord.GetOffset()),
                    Near(blends ? std::vector{0.5f, 1.0f} : std::vector{0.0f, 0.0f}));
        EXPECT_THAT(Floats(texcoord.GetScale()),
                    Near(blends ? std::vector{2.0f, 1.0f} : std::vector{1.0f, 1.0f}));
    }
}

TEST(FxMaterialAnimTest, GoesRoundItsMaterials)
{
    const auto materials = [](int frameTime) {
        auto anim = Read<FxMaterialAnim>(frameTime, 5, 7);
        std::vector<uint32_t> indices;
        // 300 completes the round of three materials, and 650 / 100 = 6 steps are two rounds, so
        // both are back at 5. With a frame time of 0 there is no division and the first material
        // stays.
        for (const uint32_t time : {0, 99, 100, 250, 300, 650}) {
            anim.Calculate(time);
            indices.push_back(anim.GetMaterialIndex());
        }
        return indices;
    };
    EXPECT_THAT(materials(100), ElementsAre(5, 5, 6, 7, 5, 5));
    EXPECT_THAT(materials(0), Each(5));
}

// Particles and ribbons, whose triangles go to `material_`.
class TriangleEffectTest : public testing::Test {
protected:
    TriangleEffectTest()
    {
        // The pool must exist before anything is drawn.
        g_framePool.Create();
        kmMat4Identity(&identity_);
        source_.scale = 1;
        source_.placement = source_.directions = source_.orientation = identity_;
    }
    ~TriangleEffectTest() override
    {
        g_framePool.Destroy();
        graphics::SetRenderWorld(0);
    }

    // Null when nothing was drawn.
    const tagTriangleGroup* draw(FxParticle& particles)
    {
        // Groups from an earlier call must not be used after this.
        g_framePool.Clear();
        const bool drawn = particles.Update(&identity_, &identity_, &material_);
        EXPECT_EQ(drawn, material_.groups.GetFirst() != nullptr);
        return material_.groups.GetFirst();
    }

    HandClock clock_;
    kmMat4 identity_;
    FxParticle::tagSource source_{};
    float remainder_ = 0;
    tagShadeMaterial material_;
};

TEST_F(TriangleEffectTest, EmitsByTheTimeThatPasses)
{
    FxParticle::tagParameter parameter;
    parameter.rate = 20;
    parameter.life = 1000;
    auto particles = Read<FxParticle>(kNoName, parameter);
    const struct {
        int frame;
        // At 20 a second, 16 ms add 0.32. The sum is rounded to the nearest number of particles,
        // and what was given too early is owed: 0.64 emits one and leaves -0.36. A gap of 250 ms
        // emits nothing and leaves the remainder alone, while 200 ms still give 4.
        unsigned alive;
        float remainder;
    } frames[] = {{16, 0, 0.32f}, {16, 1, -0.36f}, {16, 1, -0.04f}, {250, 1, -0.04f}, {200, 5, -0.04f}};
    for (const auto& [frame, alive, remainder] : frames) {
        clock_.pass(frame);
        particles.SpawnParticle(remainder_, source_);
        EXPECT_EQ(particles.GetParticleNum(), alive);
        EXPECT_NEAR(remainder_, remainder, 0.001f);
    }
    // No more than there is room for.
    for (int i = 0; i < 100; ++i)
        particles.SpawnParticle(remainder_, source_);
    EXPECT_EQ(particles.GetParticleNum(), 80u);
}

TEST_F(TriangleEffectTest, MovesAndDrawsParticles)
{
    FxParticle::tagParameter parameter;
    parameter.rate = 10;
    // No spread, so the particle starts exactly at the source.
    parameter.halfWidth = parameter.halfDepth = 0;
    parameter.speed = 2;
    parameter.gravity = -4;
    parameter.width = parameter.height = 1;
    parameter.colors = {0xFFFF0000, 0xFF00FF00, 0x8000FF00};
    parameter.life = 1000;
    parameter.textureColumns = 4;
    parameter.textureRows = 2;
    auto particles = Read<FxParticle>(kNoName, parameter);
    // 10 a second for 100 ms makes exactly one particle.
    clock_.pass(100);
    particles.SpawnParticle(remainder_, source_);
    clock_.pass(150);
    const tagTriangleGroup* quad = draw(particles);
    ASSERT_TRUE(quad);
    EXPECT_THAT(std::span(quad->indices, quad->indexCount), ElementsAre(0, 1, 2, 2, 1, 3));
    // Start speed and gravity over 0.15 s: 0.3 - 0.045 = 0.255.
    const float y = 2 * 0.15f - 4 * 0.15f * 0.15f / 2;
    EXPECT_THAT(Floats(std::to_array({quad->positions[0], quad->positions[3]})),
                Near({0.5f, y + 0.5f, 0, -0.5f, y - 0.5f, 0}));
    // The fourth picture of the first row.
    EXPECT_THAT(Floats(std::to_array({quad->texcoords[0], quad->texcoords[3]})), Near({1, 0, 0.75f, 0.5f}));
    // The middle colour is reached at half the life, so 150 ms are 0.3 of the way from red to
    // green: 0xB2 red and 0x4C green. Parameters have red above blue, vertices have it in the
    // lowest byte.
    EXPECT_EQ(quad->colors[0], 0xFF004CB2u);

    clock_.pass(600);
    quad = draw(particles);
    ASSERT_TRUE(quad);
    // At 750 ms alpha is halfway between 0xFF and 0x80. Green drops to 0xBF as well because the
    // colour is multiplied by alpha.
    EXPECT_EQ(quad->colors[0], 0xBF00BF00u);
    // Now the age is 1000, the whole life, and the particle is removed.
    clock_.pass(250);
    EXPECT_FALSE(draw(particles));
    EXPECT_EQ(particles.GetParticleNum(), 0u);
}

TEST_F(TriangleEffectTest, ParticlesStayInTheirWorld)
{
    FxParticle::tagParameter parameter;
    parameter.rate = 10;
    auto particles = Read<FxParticle>(kNoName, parameter);
    clock_.pass(100);
    particles.SpawnParticle(remainder_, source_);
    graphics::SetRenderWorld(5001);
    EXPECT_FALSE(draw(particles));
    // Changing the world hides the particle without removing it, so it shows again on return.
    EXPECT_EQ(particles.GetParticleNum(), 1u);
    graphics::SetRenderWorld(0);
    EXPECT_TRUE(draw(particles));

    graphics::SetRenderWorld(5001);
    // Time goes on in the other world too: after 300 ms there the particle is gone without having
    // been drawn.
    clock_.pass(300);
    EXPECT_FALSE(draw(particles));
    EXPECT_EQ(particles.GetParticleNum(), 0u);
}

TEST_F(TriangleEffectTest, ParticlesFollowTheirVertices)
{
    FxParticle::tagParameter parameter;
    parameter.fromJoint = 0;
    parameter.halfWidth = parameter.halfDepth = parameter.speed = 0;
    parameter.rate = 10;
    auto particles = Read<FxParticle>(kNoName, parameter);
    clock_.pass(100);
    for (uint32_t instance = 1; instance <= 2; ++instance)
        for (uint16_t vertex = 0; vertex < 2; ++vertex) {
            // The owner is what UpdateOffset looks for. One particle is emitted for each vertex of
            // both instances, in this order.
            source_.owner = {instance, 3, vertex};
            particles.SpawnParticle(remainder_, source_);
        }
    particles.UpdateOffset(1, 3, std::to_array<kmVec3>({{10, 0, 0}, {20, 0, 0}}));
    // The second value is 4, but the particles were spawned with 3, so the offsets don't apply and
    // the last two stay at 0.
    particles.UpdateOffset(2, 4, std::to_array<kmVec3>({{30, 0, 0}, {40, 0, 0}}));
    const tagTriangleGroup* quads = draw(particles);
    ASSERT_TRUE(quads);
    std::vector<float> centres;
    for (int i = 0; i < 4; ++i)
        centres.push_back((quads->positions[4 * i].x + quads->positions[4 * i + 3].x) / 2);
    EXPECT_THAT(centres, ElementsAre(10, 20, 0, 0));
}

TEST_F(TriangleEffectTest, DrawsRibbonsBehindAMovingJoint)
{
    const uint32_t white = 0xFFFFFFFF, clear = 0x00FFFFFF;
    // Segments live for 200 ms and reach from 1 to -1 across the joint.
    const auto ribbon = Read<FxRibbon>(kNoName, 0, 0, 200, 1.0f, -1.0f, white, clear, clear, 0, 1);
    FxRibbonContainer trails;
    const auto move = [&](int index, float x) {
        clock_.pass(50);
        g_framePool.Clear();
        kmMat4 joint;
        kmMat4Translation(&joint, x, 0, 0);
        // Old segments are aged before the new one is added, and the triangles are built last, so
        // that they include it.
        trails.Update();
        ribbon.SpawnRibbon(index, &trails, &joint);
        ribbon.ParticleCalculate(index, &trails, &material_);
        return material_.groups.GetFirst();
    };
    // One segment has nothing to connect to; it takes two for a quad.
    EXPECT_FALSE(move(0, 0));
    ASSERT_TRUE(move(0, 0));
    EXPECT_EQ(material_.groups.GetFirst()->texcoords[0].x, 1);  // no length
    const tagTriangleGroup* quads = move(0, 3);
    ASSERT_TRUE(quads);
    // The newest segment comes first, at x = 3, and the texture runs from 0 there to 1 at the
    // oldest.
    EXPECT_THAT(Floats(FirstQuad(quads->positions)), Near({3, 1, 0, 3, -1, 0, 0, 1, 0, 0, -1, 0}));
    EXPECT_THAT(Floats(FirstQuad(quads->texcoords)), Near({0, 1, 0, 0, 1, 1, 1, 0}));
    // Vertex 4 begins the second quad, at a segment 50 ms old. The middle colour is due at 100 ms,
    // so alpha has fallen by half.
    EXPECT_THAT((std::array{quads->colors[0], quads->colors[4]}), ElementsAre(white, 0x7FFFFFFF));

    for (int i = 0; i < 10; ++i)
        move(0, 3);
    // Segments are added every 50 ms and last for 200.
    EXPECT_EQ(trails.GetRibbonSegmentArray(0)->size(), 4u);  // as long as a segment lives
    graphics::SetRenderWorld(7);
    // The trail left in the other world isn't continued here.
    EXPECT_FALSE(move(0, 3));
    // Called twice, since a first call draws nothing even for index 0.
    EXPECT_FALSE(move(8, 0));
    EXPECT_FALSE(move(8, 0));
}

}  // namespace
}  // namespace ga::model
