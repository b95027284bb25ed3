// What the effects of a model do with time.
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "ga/anim/keyframes.h"
#include "ga/graphics/render_world.h"
#include "ga/math/transform.h"
#include "ga/model/model.h"
#include "ga/time/time.h"

namespace ga::model {

namespace {

// The keys around a time; the last one ends the loop.
template <class Key>
anim::KeyPair<Key> FindKeysAt(const std::vector<Key>& keys, uint32_t time)
{
    // Without keys the pair has a null `from`. The two Calculate methods that call this test for
    // it and then keep their former values.
    if (keys.empty())
        return {};
    // The sum is made in 64 bits so that a last key at 0xFFFFFFFF can't wrap the divisor to 0.
    // With the last key at 1000, time 1000 still reaches that key and 1001 starts again at 0.
    return anim::FindKeys(keys, static_cast<uint32_t>(time % (uint64_t{keys.back().time} + 1)));
}

// A number of 0 or more and below `end`.
float RandFloat(float end)
{
    return static_cast<float>(static_cast<double>(lrand48()) * 0x1p-31) * end;
}

// Each half of the progress runs through one pair of values. With {1, 3, 0}, progress 0.25 gives 2
// and 0.75 gives 1.5.
float InterpolationFloat(float progress, const std::array<float, 3>& values)
{
    return progress < 0.5f ? std::lerp(values[0], values[1], progress * 2)
                           : std::lerp(values[1], values[2], (progress - 0.5f) * 2);
}

// From the first colour by way of the second, at `middle`, to the third. The result has R, G, B, A in memory.
uint32_t InterpolationColor(float progress, float middle, const std::array<uint32_t, 3>& colors)
{
    // A middle of 0 can't be divided by, as no progress lies below it. With a middle of 1, all
    // progress below 1 takes the first branch, which keeps 1 - middle out of the division.
    const bool early = progress < middle;
    const float part = early ? progress / middle : (progress - middle) / (1 - middle);
    const uint32_t from = colors[early ? 0 : 1], to = colors[early ? 1 : 2];
    uint32_t color = 0;
    // Blends the four bytes one by one. The order of the arguments of std::max matters: it returns
    // its first argument when the comparison fails, which is what turns a NaN into 0.
    for (int shift = 0; shift < 32; shift += 8) {
        const float a = static_cast<float>(from >> shift & 0xFF), b = static_cast<float>(to >> shift & 0xFF);
        // Damaged files may give a part that is no number: that becomes 0.
        color |= static_cast<uint32_t>(std::min(std::max(0.0f, a + (b - a) * part), 255.0f)) << shift;
    }
    return SwapRedBlue(color);
}

// Treats the three lower channels alike, so it works before or after red and blue are swapped, as
// long as alpha is the top byte. 0x80FF4000 becomes 0x80802000: 255 * 128 / 255 is 128, and 64 *
// 128 / 255 is 32.
uint32_t Premultiply(uint32_t color)
{
    const uint32_t alpha = color >> 24;
    const auto channel = [&](int shift) { return (color >> shift & 0xFF) * alpha / 255 << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

// Six indices a quad are the tighter limit: 65500 / 6 gives 10916 quads, with 65496 indices and
// 43664 vertices. Both counts and each index therefore fit in 16 bits.
constexpr uint32_t kMaxQuads = FramePool::kMaxGroupSize / 6;

// Room for quads of four vertices among what the material draws, their triangles already made. Null when
// there is none.
tagTriangleGroup* TakeQuads(tagShadeMaterial& material, size_t count)
{
    // Tested before the multiplications below, so that a huge count can't wrap into a small one.
    if (count > kMaxQuads)
        return nullptr;
    tagTriangleGroup* group =
        g_framePool.GetTriangleGroup(static_cast<unsigned>(6 * count), static_cast<unsigned>(4 * count));
    if (!group)
        return nullptr;
    // The list keeps the pointer, so the caller can fill in positions, colours and texture
    // coordinates afterwards. It has to fill all of them, as the pool's arrays still hold what was
    // written there before.
    material.groups.Append(group);
    uint16_t* index = group->indices;
    // Both triangles share the edge from corner 1 to corner 2. The second quad gets the indices 4,
    // 5, 6, 6, 5, 7.
    for (size_t quad = 0; quad < count; ++quad)
        for (const int corner : {0, 1, 2, 2, 1, 3})
            *index++ = static_cast<uint16_t>(4 * quad + corner);
    return group;
}

// One cut through a ribbon.
struct RibbonPoint {
    kmVec3 top;
    kmVec3 bottom;
    // Milliseconds: since the segment's birth for a trail, or back from the current animation time
    // for a swept ribbon.
    uint32_t age;
    float length;  // of the ribbon up to here
};

// Newest first; keeps its room from frame to frame.
std::vector<RibbonPoint> g_ribbonPoints;

// Length is measured along the top edge alone and starts at 0 at the newest point. Callers clear
// g_ribbonPoints first, or the new ribbon would be joined to the last one drawn.
void AddRibbonPoint(const kmVec3& top, const kmVec3& bottom, uint32_t age)
{
    float length = 0;
    if (!g_ribbonPoints.empty()) {
        const kmVec3 step = top - g_ribbonPoints.back().top;
        length = g_ribbonPoints.back().length + kmVec3Length(&step);
    }
    g_ribbonPoints.push_back({top, bottom, age, length});
}

void DrawRibbonPoints(uint32_t life, const std::array<uint32_t, 3>& colors, tagShadeMaterial& material)
{
    // Two cuts bound one quad. This test also keeps the subtraction below from wrapping when there
    // are no points.
    if (g_ribbonPoints.size() < 2)
        return;
    const size_t quads = g_ribbonPoints.size() - 1;
    const tagTriangleGroup* group = TakeQuads(material, quads);
    if (!group)
        return;
    const float total = g_ribbonPoints.back().length;
    for (size_t quad = 0; quad < quads; ++quad) {
        // The newer end of a quad gives all four corners their colour, so colour changes in steps
        // from quad to quad rather than smoothly.
        const float progress = static_cast<float>(g_ribbonPoints[quad].age) / static_cast<float>(life);
        std::fill_n(group->colors + 4 * quad, 4, InterpolationColor(progress, 0.5f, colors));
        for (size_t end = 0; end < 2; ++end) {
            const RibbonPoint& point = g_ribbonPoints[quad + end];
            // Spreads the texture by distance, not by age: lengths 0, 1 and 4 give u 0, 0.25 and
            // 1. A ribbon that hasn't moved has no length to divide by and gets 1 throughout.
            const float u = total > 0.00001f ? point.length / total : 1.0f;
            const size_t vertex = 4 * quad + 2 * end;
            group->positions[vertex] = point.top;
            group->positions[vertex + 1] = point.bottom;
            group->texcoords[vertex] = {u, 1};
            group->texcoords[vertex + 1] = {u, 0};
        }
    }
}

}  // namespace

void FxColor::Calculate(uint32_t time)
{
    const auto [from, to, progress] = FindKeysAt(keys_, time);
    if (!from)
        return;
    // Blends in fixed point, with progress in steps of 1/256. Halfway from 0 to 255, part is 128
    // and the channel 128 * 255 >> 8 = 127. Adding a * 256 before the shift keeps the sum from
    // going negative when b is below a.
    const int part = static_cast<int>(progress * 256);
    color_ = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const int a = from->color >> shift & 0xFF, b = to->color >> shift & 0xFF;
        color_ |= static_cast<uint32_t>(part * (b - a) + a * 256) >> 8 << shift;
    }
}

void FxTexcoord::Calculate(uint32_t time)
{
    const auto [from, to, progress] = FindKeysAt(keys_, time);
    if (!from)
        return;
    // With part 0 the values of the earlier key hold until the next key is reached, so the texture
    // jumps instead of sliding.
    const float part = interpolates_ ? progress : 0;
    KmVec2Lerp(&offset_, &from->offset, &to->offset, part);
    KmVec2Lerp(&scale_, &from->scale, &to->scale, part);
}

void FxMaterialAnim::Calculate(uint32_t time)
{
    current_ = first_;
    if (frameTime_ == 0)
        return;
    // With 100 ms a frame and materials 5 to 7 the span is 300: time 750 leaves 150, which is step
    // 1 and so material 6. A span of 0, as when last_ is one below first_, must not be used as a
    // divisor.
    const uint32_t span = frameTime_ * (last_ - first_ + 1);
    current_ += (span ? time % span : time) / frameTime_;
}

void FxParticle::Launch(tagParticle& particle, const tagSource& source) const
{
    const tagParameter& p = parameter_;
    kmVec3 place{0, 0, 0}, direction{0, 1, 0};
    float speed = p.speed, acceleration = p.acceleration;
    // Only the rectangle spreads its starting points and adds the chance parts of speed and
    // acceleration. A cone starts at the origin with the plain values and varies its direction
    // instead.
    if (p.shape == 0) {
        place.x = p.halfWidth * (RandFloat(2) - 1);
        place.z = p.halfDepth * (RandFloat(2) - 1);
        speed += RandFloat(p.speedRange);
        acceleration += RandFloat(p.accelerationRange);
    } else {
        // `round` turns about the y axis and `tilt` leans away from it: tilt 0 is straight up, 90
        // degrees lies in the XZ plane. The result has length 1, so speed isn't distorted.
        const float round = RandFloat(2 * std::numbers::pi_v<float>);
        const float tilt = kmDegreesToRadians(p.coneAngle + RandFloat(p.coneAngleRange));
        direction = {std::sin(tilt) * std::cos(round), std::cos(tilt), std::sin(tilt) * std::sin(round)};
    }
    // A given direction is taken as it is, without source.directions, and only for the rectangle;
    // a cone ignores it.
    if (p.shape == 0 && source.direction)
        direction = *source.direction;
    else
        math::MathVec3TransformNormal(&direction, &direction, &source.directions);
    math::MathVec3Transform(&particle.birthPosition, &place, &source.placement);
    particle.birthVelocity = direction * speed;
    particle.acceleration = direction * acceleration;
    // Added after the direction was turned, so gravity and the x and z accelerations keep to their
    // axes however the emitter is oriented.
    particle.acceleration +=
        kmVec3(p.accelerationX + RandFloat(p.accelerationXRange), p.gravity + RandFloat(p.gravityRange),
               p.accelerationZ + RandFloat(p.accelerationZRange));
}

FxParticle::tagParticle FxParticle::NewParticle(const tagSource& source) const
{
    const tagParameter& p = parameter_;
    // Position, size and colour stay zero here. Move sets them, which Update calls before it
    // draws.
    tagParticle particle{};
    particle.owner = source.owner;
    particle.world = graphics::GetRenderWorld();
    particle.birthTime = particle.frameCycleStart = time::GetCurTime();
    // A lifeRange of 0 must not reach the modulo. Life 300 with range 100 gives 300 to 399.
    particle.life = p.life + (p.lifeRange ? static_cast<uint32_t>(lrand48()) % p.lifeRange : 0);
    particle.billboard = source.billboard;
    particle.scale = source.scale;
    particle.offset = source.offset;
    math::MathMatrixDecomposeRot(&particle.rotation, &source.orientation);

    Launch(particle, source);

    // One random number serves both sides, so a particle that is wide for its range is equally
    // tall for its range.
    const float extra = RandFloat(1);
    particle.width = p.width + extra * p.widthRange;
    particle.height = p.height + extra * p.heightRange;
    particle.spinSpeed = p.spinSpeed + RandFloat(p.spinSpeedRange);
    particle.spinDirection = p.spinDirection ? p.spinDirection : lrand48() % 2 ? 1 : -1;
    return particle;
}

void FxParticle::SpawnParticle(float& remainder, const tagSource& source)
{
    constexpr uint32_t kLongestFrame = 200;  // after a pause there is no burst
    const uint32_t elapsed = time::GetTimeElapse();
    if (elapsed > kLongestFrame)
        return;
    // Rounds to the nearest whole particle and carries the difference, which may be negative. At
    // rate 5 and 16 ms a frame, 0.08 is owed each time: from a remainder of 0 the seventh frame
    // reaches 0.56, emits one and leaves -0.44.
    const float owed = static_cast<float>(elapsed) * 0.001f * parameter_.rate + remainder;
    const float whole = std::floor(owed + 0.5f);
    remainder = owed - whole;
    // Particles that find no room are dropped, not owed, since the remainder has already been
    // reduced by them.
    const auto room = static_cast<float>(particles_.size() - live_);
    for (auto left = static_cast<uint32_t>(std::min(std::max(0.0f, whole), room)); left > 0; --left)
        particles_[live_++] = NewParticle(source);
}

// Takes effect at the next Move, so it has to come before Update to show in the same frame.
// Particles whose vertex lies outside the span keep their last offset.
void FxParticle::UpdateOffset(uint32_t instance, uint32_t mesh, std::span<const kmVec3> vertices)
{
    for (tagParticle& particle : std::span(particles_).first(live_)) {
        const tagOwner& owner = particle.owner;
        if (owner.instance == instance && owner.mesh == mesh && owner.vertex < vertices.size())
            particle.offset = vertices[owner.vertex];
    }
}

bool FxParticle::Move(tagParticle& particle) const
{
    const uint32_t now = time::GetCurTime();
    // Unsigned subtraction stays right when the clock wraps: born at 0xFFFFFFFB and now at 5 gives
    // age 10.
    const uint32_t age = now - particle.birthTime;
    if (age >= particle.life)
        return false;
    // Particles of another world only grow older. Nothing is lost by skipping them, as the
    // position below is worked out from birth and not from the frame before.
    if (particle.world != graphics::GetRenderWorld())
        return true;

    const float t = static_cast<float>(age + parameter_.timeOffset) * 0.001f;
    kmVec3 way = particle.birthVelocity * t + particle.acceleration * (t * t * 0.5f);
    if (g_bRenderingModelToUI) {
        way.x *= g_curParticleScaleX;
        way.y *= g_curParticleScaleY;
    } else {
        way *= particle.scale;
    }
    particle.position = particle.birthPosition + particle.offset + way;

    // Life can't be 0 here, because such a particle has already been found over above.
    const float progress = static_cast<float>(age) / static_cast<float>(particle.life);
    particle.size = InterpolationFloat(progress, parameter_.sizes);
    particle.color = Premultiply(InterpolationColor(progress, parameter_.colorMiddle, parameter_.colors));
    particle.spinAngle =
        static_cast<float>(age) * particle.spinSpeed * static_cast<float>(particle.spinDirection);

    if (parameter_.frameCycle) {
        const uint32_t inCycle = now - particle.frameCycleStart;
        // Multiplying first keeps the integer division from cutting to 0: with 2 rows, 4 columns
        // and a cycle of 400, 100 ms gives cell 2.
        particle.frame = inCycle * parameter_.textureRows * parameter_.textureColumns / parameter_.frameCycle;
        if (inCycle >= parameter_.frameCycle)
            particle.frameCycleStart = now;
    }
    return true;
}

void FxParticle::DrawQuad(const tagParticle& particle, const kmMat4* facing, tagTriangleGroup& group,
                          unsigned quad) const
{
    kmMat4 scaling, placement;
    math::MathMatrixScaling(&scaling, particle.width * g_curParticleScaleX * particle.size * particle.scale,
                            particle.height * g_curParticleScaleY * particle.size * particle.scale, 1);
    math::MathMatrixRotationZ(&placement, kmDegreesToRadians(particle.spinAngle));
    // A particle that doesn't face the camera keeps the rotation of its birth. For the others
    // `facing` is applied to each corner below.
    if (!facing)
        math::MathSimpleMatrixMultiply(&placement, &placement, &particle.rotation);
    // The rectangle of the UI stretches particles as it stretches the model: after they have turned.
    if (g_bRenderingModelToUI)
        math::MathSimpleMatrixMultiply(&placement, &placement, &scaling);
    else
        math::MathSimpleMatrixMultiply(&placement, &scaling, &placement);

    const uint32_t columns = std::max(parameter_.textureColumns, 1u);
    const uint32_t rows = std::max(parameter_.textureRows, 1u);
    for (unsigned corner = 0; corner < 4; ++corner) {
        const bool left = corner % 2, lower = corner / 2;
        kmVec3 place(left ? -0.5f : 0.5f, lower ? -0.5f : 0.5f, 0);
        math::MathVec3TransformNormal(&place, &place, &placement);
        if (facing)
            math::MathVec3TransformNormal(&place, &place, facing);
        const unsigned vertex = 4 * quad + corner;
        group.positions[vertex] = particle.position + place;
        group.colors[vertex] = particle.color;
        // Cells are counted along the rows. With 4 columns and 2 rows, frame 5 is column 1 of row
        // 1: u runs from 0.25 to 0.5 and v from 0.5 to 1.
        group.texcoords[vertex] = {
            static_cast<float>(particle.frame % columns + !left) / static_cast<float>(columns),
            static_cast<float>(particle.frame / columns + lower) / static_cast<float>(rows)};
    }
}

bool FxParticle::Update(const kmMat4* billboardZ, const kmMat4* billboardY, tagShadeMaterial* material)
{
    const uint32_t world = graphics::GetRenderWorld();
    size_t shown = 0;
    for (uint32_t i = 0; i < live_;) {
        // The last live particle fills the gap, and `i` stays put so that this one is moved too.
        // The order of particles isn't kept.
        if (!Move(particles_[i])) {
            particles_[i] = particles_[--live_];
            continue;
        }
        shown += particles_[i].world == world;
        ++i;
    }
    tagTriangleGroup* group = shown ? TakeQuads(*material, shown) : nullptr;
    if (!group)
        return false;

    // Indexed by the particle's billboard value, so the order must match BILLBOARD. Values above
    // BILLBOARD_Z fall back to the particle's own rotation.
    const kmMat4* const facing[] = {nullptr, billboardY, billboardZ};
    unsigned quad = 0;
    // The test must be the same as the one that counted `shown`, as the group has room for just
    // that many quads.
    for (const tagParticle& particle : std::span(particles_).first(live_))
        if (particle.world == world)
            DrawQuad(particle, particle.billboard <= BILLBOARD_Z ? facing[particle.billboard] : nullptr,
                     *group, quad++);
    return true;
}

void FxRibbonContainer::Update()
{
    const uint32_t now = time::GetCurTime();
    for (auto& trail : trails_)
        std::erase_if(trail, [now](const tagRibbonSegment& segment) {
            return now - segment.birthTime >= segment.life;
        });
}

void FxRibbonContainer::Clear()
{
    for (auto& trail : trails_)
        trail.clear();
}

std::vector<FxRibbonContainer::tagRibbonSegment>* FxRibbonContainer::GetRibbonSegmentArray(int ribbon)
{
    return ribbon >= 0 && ribbon < kMaxTrails ? &trails_[ribbon] : nullptr;
}

void FxRibbon::SpawnRibbon(int index, FxRibbonContainer* trails, const kmMat4* joint) const
{
    auto* trail = trails->GetRibbonSegmentArray(index);
    if (!trail)
        return;
    // The edges are stored already transformed, so the segment stays where it was when the joint
    // moves on. Nothing is trimmed here; the container's Update does that.
    kmVec3 top(0, top_, 0), bottom(0, bottom_, 0);
    math::MathVec3Transform(&top, &top, joint);
    math::MathVec3Transform(&bottom, &bottom, joint);
    trail->push_back({top, bottom, time::GetCurTime(), life_, graphics::GetRenderWorld()});
}

void FxRibbon::ParticleCalculate(int index, FxRibbonContainer* trails, tagShadeMaterial* material) const
{
    const auto* trail = trails->GetRibbonSegmentArray(index);
    if (!trail)
        return;
    g_ribbonPoints.clear();
    // The trail is stored oldest first but drawn newest first, hence the reverse walk. Age isn't
    // checked against life, so the container's Update should have run before.
    for (auto segment = trail->rbegin(); segment != trail->rend(); ++segment)
        if (segment->world == graphics::GetRenderWorld())
            AddRibbonPoint(segment->top, segment->bottom, time::GetCurTime() - segment->birthTime);
    DrawRibbonPoints(life_, colors_, *material);
}

void FxRibbon::Calculate(const tagAnimInfo* info, const AnimJoint* joint, tagShadeMaterial* material) const
{
    if (sampleInterval_ == 0)
        return;
    g_ribbonPoints.clear();
    // Life 500 with an interval of 20 gives 25 points at ages 0 to 480, thus 24 quads. The cap
    // keeps the ribbon within what TakeQuads accepts.
    uint32_t left = std::min(life_ / sampleInterval_, kMaxQuads);
    // Stopping at the animation time keeps the sampled time from falling below 0, so a ribbon is
    // short just after the animation starts.
    for (uint32_t age = 0; left > 0 && age <= info->m_nAnimTime; age += sampleInterval_, --left) {
        kmMat4 placement;
        if (!joint->Sample(info->m_nAnimIndex, info->m_nAnimTime - age, &placement))
            break;
        // All samples use the current world matrix: the ribbon shows the joint's motion within the
        // model, not the model's own way through the world.
        math::MathSimpleMatrixMultiply(&placement, &placement, &info->m_matWorld);
        kmVec3 top(0, top_, 0), bottom(0, bottom_, 0);
        math::MathVec3Transform(&top, &top, &placement);
        math::MathVec3Transform(&bottom, &bottom, &placement);
        AddRibbonPoint(top, bottom, age);
    }
    DrawRibbonPoints(life_, colors_, *material);
}

}  // namespace ga::model
