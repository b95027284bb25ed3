/*
 * Writes meshes field by field, reads them back and checks the tables of a level of detail. A
 * vertex ends up with one joint, and its position is stored relative to that joint's bind matrix.
 * Triangles name vertices and texture coordinates separately; the finished indices count texture
 * coordinates, and sources leads from these back to the vertices.
 */
#include "ga/model/mesh.h"

#include "tests/support/bytes.h"
#include "tests/support/floats.h"

namespace ga::model {
namespace {

using testing::ElementsAre;

TEST(HalfFloatTest, HasNeitherInfinityNorSubnormals)
{
    // Exponent 31 is an ordinary one here, so 0x7C00 is 65536, while 0x0001 is read as 0.
    EXPECT_THAT((std::array{float32(0x3C00), float32(0xC000), float32(0x0001), float32(0x7C00)}),
                ElementsAre(1, -2, 0, 65536));
    EXPECT_TRUE(std::signbit(float32(0x8001)));
    // Too large a number is clamped to 65504 (0x7BFF), and too small a one becomes a zero of its
    // own sign.
    EXPECT_THAT((std::array{float16(1), float16(100000), float16(-1e-9f), float16(-65504), float16(6.2e-5f)}),
                ElementsAre(0x3C00, 0x7BFF, 0x8000, 0xFBFF, 0x0410));
}

void AddVertex(Bytes& file, float x, uint16_t joint0, uint8_t weight0, uint16_t joint1, uint8_t weight1)
{
    file.add(float16(x), float16(0), float16(0), uint8_t{128}, uint8_t{255}, uint8_t{0}, joint0, weight0,
             joint1, weight1);
}

using Triangle = std::array<uint16_t, 6>;

// Joints moved along x by their number plus 1.
std::vector<AnimJoint> Joints(int count)
{
    std::vector<AnimJoint> joints(count);
    for (int i = 0; i < count; ++i) {
        kmMat4 bind;
        kmMat4Translation(&bind, static_cast<float>(i + 1), 0, 0);
        Bytes record;
        record.text("").add(int16_t{-1}, bind, int16_t{0});
        resource::ByteReader reader(record.data);
        EXPECT_TRUE(joints[i].CreateFromBIN(reader));
    }
    return joints;
}

TEST(MeshTest, BindsVerticesAndSortsTriangles)
{
    Bytes file;
    file.add(uint16_t{1}).text("m").add(uint32_t{4});
    // The heavier weight picks the joint, and the first wins a tie. Here joint 2, moved by 3,
    // turns x = 10 into 7. Joint 9 doesn't exist, so that vertex keeps its 10 and gets 4, the
    // number of joints.
    AddVertex(file, 10, 0, 10, 2, 200);
    AddVertex(file, 10, 1, 128, 2, 128);
    AddVertex(file, 10, 9, 255, 0, 0);
    AddVertex(file, 0, 3, 255, 0, 0);
    file.add(uint32_t{4}, uint8_t{0}, uint8_t{255}, uint8_t{128}, uint8_t{128}, uint32_t{0});
    file.add(uint32_t{3}, 1, 2, 3);  // fewer colours than vertices
    file.add(uint32_t{4}, Triangle{0, 1, 2, 0, 1, 2});
    file.add(Triangle{0, 1, 3, 1, 2, 0});                              // gives its corners other vertices
    // Such a triangle is dropped whole, without a change to the sources.
    file.add(Triangle{0, 1, 4, 0, 1, 2}, Triangle{0, 1, 2, 4, 1, 2});  // name what isn't there

    Mesh mesh("old");
    const auto joints = Joints(4);
    resource::ByteReader reader(file.data);
    ASSERT_TRUE(mesh.CreateFromBIN(reader, joints));
    EXPECT_EQ(reader.left(), 0u);
    EXPECT_EQ(mesh.GetName(), "m");
    EXPECT_EQ(mesh.GetFaceNum(), 2u);

    const Mesh::tagLevel& level = *mesh.GetLevelOfDetail(0);
    std::vector<std::pair<uint32_t, float>> bound;
    for (const Mesh::tagVertex& vertex : level.vertices)
        bound.emplace_back(vertex.joint, vertex.position.x);
    EXPECT_THAT(bound, ElementsAre(std::pair(2, 7), std::pair(1, 8), std::pair(4, 10), std::pair(3, -4)));
    // Bytes from 0 to 255 stretch over -1 to 1, so 128 gives 128 / 127.5 - 1 = 0.0039.
    EXPECT_THAT(Floats(level.vertices[0].normal), Near({0.0039f, 1, -1}));
    EXPECT_THAT(Floats(level.texcoords[0]), Near({-1, 1}));
    // One entry for each texture coordinate. The second triangle came last and pairs 1, 2 and 0
    // with the vertices 0, 1 and 3; nothing uses coordinate 3.
    EXPECT_THAT(level.sources, ElementsAre(3, 0, 1, 0));
    EXPECT_THAT(level.indices, ElementsAre(0, 1, 2, 1, 2, 0));
    EXPECT_THAT(level.mirroredIndices, ElementsAre(0, 2, 1, 1, 0, 2));
    EXPECT_TRUE(level.colors.empty());
    EXPECT_TRUE(mesh.GetLevelOfDetail(1)->vertices.empty());
    EXPECT_EQ(mesh.GetLevelOfDetail(3), nullptr);
    EXPECT_EQ(mesh.GetLevelOfDetail(-1), nullptr);
}

TEST(MeshTest, TurnsToTheCameraAboutItsCentre)
{
    Bytes file;
    file.add(uint16_t{1}).text("").add(uint32_t{2});
    AddVertex(file, 4, 0, 255, 0, 0);
    AddVertex(file, 6, 9, 255, 0, 0);
    file.add(uint32_t{0}, uint32_t{0}, uint32_t{0});
    Mesh mesh;
    const auto joints = Joints(1);
    resource::ByteReader reader(file.data);
    ASSERT_TRUE(mesh.CreateFromBIN(reader, joints));

    // The world is 100 higher and the joint has doubled its size; facing turns x to z.
    const kmMat4 pose(2, 0, 0, 1, 0, 2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 1);
    const kmMat4 facing(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);
    std::array placed{kmVec3(7, 100, 0), kmVec3(5, 100, 0)};
    ASSERT_TRUE(mesh.CalculateBillboard(0, facing, joints, std::span(&pose, 1), placed));
    // The placed vertices centre on (6, 100, 0), those in the file on x = 5. The first is at -1
    // from that centre, doubled by its joint to -2. The second is at 1 and has no joint to scale
    // it.
    EXPECT_THAT(Floats(placed), Near({6, 100, -2, 6, 100, 1}));
    EXPECT_FALSE(mesh.CalculateBillboard(1, facing, joints, std::span(&pose, 1), placed));
}

}  // namespace
}  // namespace ga::model
