// The geometry of one piece of a model, read from a file of its own when a shown piece first needs it.
// Positions are kept in the space of their joint: one matrix places a vertex.
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "ga/math/km.h"
#include "ga/model/joint.h"
#include "ga/resource/byte_reader.h"

namespace ga::model {

// The 16-bit floats of mesh and animation files: as IEEE half precision, but without subnormal numbers, and
// an exponent of 31 is a number like others.
inline float float32(uint16_t half)
{
    const uint32_t magnitude = half & 0x7C00 ? ((half & 0x7FFFu) << 13) + 0x38000000 : 0;
    return std::bit_cast<float>((half & 0x8000u) << 16 | magnitude);
}
// Too large becomes 65504, too small 0; keeps the sign.
uint16_t float16(float value);

class Mesh {
public:
    struct alignas(16) tagVertex {
        kmVec3 position;
        // The number of joints stands for none: the vertex is then in model space.
        uint32_t joint;
        kmVec3 normal;
    };

    // What is drawn are the render vertices, one for each pair of vertex and texture coordinate.
    struct tagLevel {
        std::vector<tagVertex> vertices;
        // One for each vertex, or none; R, G, B, A in memory.
        std::vector<uint32_t> colors;
        std::vector<kmVec2> texcoords;
        // The vertex of each render vertex.
        std::vector<uint16_t> sources;
        // Three render vertices a triangle.
        std::vector<uint16_t> indices;
        // The same triangles seen from behind, for mirrored models.
        std::vector<uint16_t> mirroredIndices;
    };

    Mesh() = default;
    explicit Mesh(std::string name) : name_(std::move(name)) {}

    // Reads a ".mesh" file made for these joints. False, and state LOADSTATE_FAILED, when it is damaged.
    // Triangles with corners that don't exist are left out.
    bool CreateFromBIN(resource::ByteReader& reader, std::span<const AnimJoint> joints);

    const std::string& GetName() const { return name_; }
    LOADSTATE GetLoadState() const { return state_; }
    // Levels 0 to 2, else null. Files fill level 0 only.
    const tagLevel* GetLevelOfDetail(int level) const;
    unsigned GetFaceNum() const { return static_cast<unsigned>(levels_[0].indices.size() / 3); }
    // In bytes.
    unsigned GetMemoryCost() const;

    // Place all vertices of level 0: `joints` has a matrix for each joint, and one more for vertices without.
    // The outputs must have room for them.
    void TransformPositions(std::span<const kmMat4> joints, std::span<kmVec3> out) const;
    // Of unit length.
    void TransformNormals(std::span<const kmMat4> joints, std::span<kmVec3> out) const;

    // Turns placed vertices to the camera: `pose` has the joints' matrices in model space, `facing` the scale
    // and rotation to give the mesh; it keeps its centre. False when the level is empty.
    bool CalculateBillboard(int level, const kmMat4& facing, std::span<const AnimJoint> joints,
                            std::span<const kmMat4> pose, std::span<kmVec3> positions) const;

private:
    bool ReadVertices(resource::ByteReader& reader, std::span<const AnimJoint> joints);
    bool ReadTriangles(resource::ByteReader& reader);

    std::string name_;
    LOADSTATE state_ = LOADSTATE_NONE;
    std::array<tagLevel, 3> levels_;
};

}  // namespace ga::model
