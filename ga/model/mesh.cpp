/*
 * Reads a mesh from a model file into its first level of detail and places its vertices for a
 * pose. Each vertex follows a single joint and is moved into that joint's space on reading, so one
 * matrix per joint places it later. Positions and normals belong to vertices, texture coordinates
 * to render vertices, and `sources` leads from a render vertex to its vertex. CalculateBillboard
 * needs positions that are already placed, as by TransformPositions: it takes their centre and
 * then writes over them.
 */
#include "ga/model/mesh.h"

#include <algorithm>
#include <limits>

#include "ga/math/float4.h"
#include "ga/math/transform.h"

namespace ga::model {

namespace {

// Packed because joint0 begins at the odd offset 9; ordinary alignment would insert padding and
// the fields would no longer match the 15 bytes of the file.
struct [[gnu::packed]] FileVertex {
    uint16_t position[3];
    uint8_t normal[3];
    uint16_t joint0;
    uint8_t weight0;
    uint16_t joint1;
    uint8_t weight1;
};
static_assert(sizeof(FileVertex) == 15);

// A corner names its position and its texture coordinates apart, so corners can share a vertex and
// still differ in texture.
struct FileTriangle {
    uint16_t vertices[3];
    uint16_t renderVertices[3];
};
static_assert(sizeof(FileTriangle) == 12);

// A byte of the file as a number from -1 to 1.
float UnitByte(uint8_t byte)
{
    return 2.0f * byte / 255.0f - 1.0f;
}

kmVec3 Mean(std::span<const kmVec3> points)
{
    kmVec3 sum{0, 0, 0};
    for (const kmVec3& point : points)
        sum += point;
    return sum / static_cast<float>(points.size());
}

// Where the vertices were before each moved into the space of its joint.
kmVec3 ModelCentre(std::span<const Mesh::tagVertex> vertices, std::span<const AnimJoint> joints)
{
    kmVec3 sum{0, 0, 0};
    for (const Mesh::tagVertex& vertex : vertices) {
        kmVec3 point = vertex.position;
        // A joint index equal to the number of joints marks a vertex that ReadVertices left in
        // model space.
        if (vertex.joint < joints.size())
            math::MathVec3Transform(&point, &point, &joints[vertex.joint].GetBindMatrix());
        sum += point;
    }
    return sum / static_cast<float>(vertices.size());
}

}  // namespace

uint16_t float16(float value)
{
    const uint32_t bits = std::bit_cast<uint32_t>(value);
    const uint32_t sign = bits >> 16 & 0x8000;
    const int exponent = static_cast<int>(bits >> 23 & 0xFF) - 112;
    // The exponent is 127 - 15 = 112 lower in 16 bits: 1.0f has 127, which gives 15 << 10 =
    // 0x3C00. Too large values, infinity and NaN included, become the largest finite number,
    // 65504; too small ones become zero with their sign. The mantissa is cut off, not rounded.
    if (exponent > 30)
        return static_cast<uint16_t>(sign | 0x7BFF);
    if (exponent < 1)
        return static_cast<uint16_t>(sign);
    return static_cast<uint16_t>(sign | exponent << 10 | (bits >> 13 & 0x3FF));
}

bool Mesh::CreateFromBIN(resource::ByteReader& reader, std::span<const AnimJoint> joints)
{
    state_ = LOADSTATE_LOADING;
    levels_ = {};
    reader.skip(2);
    std::string name = reader.text16();
    if (!ReadVertices(reader, joints) || !ReadTriangles(reader)) {
        // Drops whatever was read before the failure, so no half-filled level remains.
        levels_ = {};
        state_ = LOADSTATE_FAILED;
        return false;
    }
    name_ = std::move(name);
    state_ = LOADSTATE_LOADED;
    return true;
}

bool Mesh::ReadVertices(resource::ByteReader& reader, std::span<const AnimJoint> joints)
{
    tagLevel& level = levels_[0];
    const uint32_t vertexCount = reader.u32();
    if (!reader.holds(vertexCount, sizeof(FileVertex)))
        return false;
    level.vertices.reserve(vertexCount);
    for (uint32_t i = 0; i < vertexCount; ++i) {
        const auto source = reader.value<FileVertex>();
        // The heavier of the two joints takes the whole vertex, joint0 when both weigh the same.
        // An index past the joints is stored below as joints.size(), and such a vertex stays in
        // model space.
        const uint32_t joint = source.weight0 < source.weight1 ? source.joint1 : source.joint0;
        tagVertex vertex{
            {float32(source.position[0]), float32(source.position[1]), float32(source.position[2])},
            static_cast<uint32_t>(std::min<size_t>(joint, joints.size())),
            {UnitByte(source.normal[0]), UnitByte(source.normal[1]), UnitByte(source.normal[2])}};
        if (joint < joints.size()) {
            const kmMat4& toJoint = joints[joint].GetInverseBindMatrix();
            math::MathVec3Transform(&vertex.position, &vertex.position, &toJoint);
            math::MathVec3TransformNormal(&vertex.normal, &vertex.normal, &toJoint);
        }
        level.vertices.push_back(vertex);
    }

    const uint32_t renderVertexCount = reader.u32();
    if (!reader.holds(renderVertexCount, 2))
        return false;
    level.texcoords.reserve(renderVertexCount);
    for (uint32_t i = 0; i < renderVertexCount; ++i) {
        // Read in a statement of its own, because the order in which arguments are evaluated isn't
        // fixed and u comes before v in the file.
        const float u = UnitByte(reader.u8());
        level.texcoords.emplace_back(u, UnitByte(reader.u8()));
    }

    const uint32_t colorCount = reader.u32();
    const auto colors = reader.bytes(size_t{colorCount} * 4);
    // The bytes are taken from the reader in any case, so that the triangles behind them are
    // found, but colours are kept just when there is one for each vertex.
    if (colorCount && colorCount == vertexCount && reader.ok()) {
        level.colors.resize(colorCount);
        std::memcpy(level.colors.data(), colors.data(), colors.size());
    }
    return reader.ok();
}

bool Mesh::ReadTriangles(resource::ByteReader& reader)
{
    tagLevel& level = levels_[0];
    const uint32_t count = reader.u32();
    if (!reader.holds(count, sizeof(FileTriangle)))
        return false;

    // Render vertices that no triangle uses keep source 0.
    level.sources.resize(level.texcoords.size());
    level.indices.reserve(size_t{count} * 3);
    level.mirroredIndices.reserve(size_t{count} * 3);
    for (uint32_t i = 0; i < count; ++i) {
        const auto [vertices, corners] = reader.value<FileTriangle>();
        const auto exist = [](const uint16_t(&corner)[3], size_t size) {
            return std::ranges::all_of(corner, [size](uint16_t index) { return index < size; });
        };
        // A triangle with an index out of range is left out and the rest still loads, so there may
        // be fewer than 3 * count indices.
        if (!exist(vertices, level.vertices.size()) || !exist(corners, level.texcoords.size()))
            continue;
        for (int corner = 0; corner < 3; ++corner)
            level.sources[corners[corner]] = vertices[corner];
        level.indices.insert(level.indices.end(), {corners[0], corners[1], corners[2]});
        // Swapping the last two corners, 4, 5, 6 to 4, 6, 5, reverses the winding, which a
        // mirroring matrix reverses once more.
        level.mirroredIndices.insert(level.mirroredIndices.end(), {corners[0], corners[2], corners[1]});
    }
    return true;
}

const Mesh::tagLevel* Mesh::GetLevelOfDetail(int level) const
{
    return level >= 0 && level < static_cast<int>(levels_.size()) ? &levels_[level] : nullptr;
}

unsigned Mesh::GetMemoryCost() const
{
    return static_cast<unsigned>(8 * levels_[0].texcoords.size() + 28 * levels_[0].vertices.size() + 4);
}

void Mesh::TransformPositions(std::span<const kmMat4> joints, std::span<kmVec3> out) const
{
    kmVec3* place = out.data();
    for (const tagVertex& vertex : levels_[0].vertices) {
        // Not checked against the span: where vertices without a joint occur, it needs one more
        // matrix behind those of the joints.
        const kmMat4& m = joints[vertex.joint];
        const auto [x, y, z] = vertex.position;
        const math::Float4 placed =
            x * math::Row(m, 0) + y * math::Row(m, 1) + z * math::Row(m, 2) + math::Row(m, 3);
        *place++ = {placed[0], placed[1], placed[2]};
    }
}

void Mesh::TransformNormals(std::span<const kmMat4> joints, std::span<kmVec3> out) const
{
    const std::vector<tagVertex>& vertices = levels_[0].vertices;
    for (size_t i = 0; i < vertices.size(); ++i) {
        math::MathVec3TransformNormal(&out[i], &vertices[i].normal, &joints[vertices[i].joint]);
        // A scale in the joint's matrix, or in the inverse bind matrix used on reading, changes
        // the length of a normal.
        kmVec3Normalize(&out[i], &out[i]);
    }
}

bool Mesh::CalculateBillboard(int level, const kmMat4& facing, std::span<const AnimJoint> joints,
                              std::span<const kmMat4> pose, std::span<kmVec3> positions) const
{
    const tagLevel* detail = GetLevelOfDetail(level);
    if (!detail || detail->vertices.empty())
        return false;

    const std::vector<tagVertex>& vertices = detail->vertices;
    // Has to be taken before the loop below overwrites the positions.
    const kmVec3 centre = Mean(positions.first(vertices.size()));
    const kmVec3 modelCentre = ModelCentre(vertices, joints);
    kmMat4 toOrigin, placement = facing;
    math::MathMatrixTranslation(&toOrigin, -modelCentre.x, -modelCentre.y, -modelCentre.z);
    std::ranges::copy(std::array{centre.x, centre.y, centre.z}, placement.m + 12);

    // Neighbouring vertices mostly share their joint, and so the way to their place.
    kmMat4 toPlace;
    // No vertex has this index, so the first one builds its matrix.
    uint32_t joint = std::numeric_limits<uint32_t>::max();
    for (size_t i = 0; i < vertices.size(); ++i) {
        if (vertices[i].joint != joint) {
            joint = vertices[i].joint;
            toPlace = toOrigin;
            if (joint < joints.size()) {
                kmMat4 moved, scaling;
                kmVec3 scale;
                // How the joint has moved since the bind pose. Its scale alone is used: a vertex
                // goes from joint space to model space, is centred on the origin, scaled, and then
                // turned by `facing` and set down at the current centre. The joint's own rotation
                // therefore doesn't turn the billboard.
                math::MathSimpleMatrixMultiply(&moved, &joints[joint].GetInverseBindMatrix(), &pose[joint]);
                math::MathMatrixDecomposeScale(&scale, &moved);
                math::MathMatrixScaling(&scaling, scale.x, scale.y, scale.z);
                math::MathSimpleMatrixMultiply(&toPlace, &joints[joint].GetBindMatrix(), &toOrigin);
                math::MathSimpleMatrixMultiply(&toPlace, &toPlace, &scaling);
            }
            math::MathSimpleMatrixMultiply(&toPlace, &toPlace, &placement);
        }
        math::MathVec3Transform(&positions[i], &vertices[i].position, &toPlace);
    }
    return true;
}

}  // namespace ga::model
