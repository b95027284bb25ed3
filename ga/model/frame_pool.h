// Room for the triangles of one 3D frame: models and their effects take groups from it, materials chain the
// groups they draw. Also what all of them ask while a frame is built. Render thread only.
#pragma once

#include <cstdint>
#include <vector>

#include "ga/math/km.h"

namespace ga::model {

// One run of triangles that one material draws. The arrays lie in the pool.
struct tagTriangleGroup {
    kmVec3* positions;
    uint32_t* colors;  // R, G, B, A in memory
    kmVec2* texcoords;
    uint16_t* indices;  // 0 is the group's first vertex
    tagTriangleGroup* next;
    uint16_t vertexCount;
    uint16_t indexCount;
};

class FramePool {
public:
    static constexpr unsigned kMaxVertices = 80000;
    static constexpr unsigned kMaxIndices = 240000;
    static constexpr unsigned kMaxGroups = 8192;
    static constexpr unsigned kMaxGroupSize = 65500;

    // Until the first Create, and after Destroy, there is no room.
    void Create();
    void Destroy();

    // Starts a frame: takes back all groups, which empties every material's list.
    void Clear();
    // Null when there is no room left, or when a count is 0 or above kMaxGroupSize.
    tagTriangleGroup* GetTriangleGroup(unsigned indexCount, unsigned vertexCount);
    // Counts the calls of Clear.
    uint32_t GetFrame() const { return frame_; }

    // How much is taken. What is drawn at once can be given back: everything taken since.
    struct tagUsed {
        unsigned vertices = 0;
        unsigned indices = 0;
        unsigned groups = 0;
        bool operator==(const tagUsed&) const = default;
    };
    const tagUsed& GetUsed() const { return used_; }
    void GiveBackTo(const tagUsed& used) { used_ = used; }

private:
    std::vector<kmVec3> positions_;
    std::vector<uint32_t> colors_;
    std::vector<kmVec2> texcoords_;
    std::vector<uint16_t> indices_;
    std::vector<tagTriangleGroup> groups_;
    tagUsed used_;
    uint32_t frame_ = 1;
};

inline FramePool g_framePool;

// The groups that one material draws in this frame, in the order in which they were appended.
class TriangleGroupList {
public:
    void Append(tagTriangleGroup* group);
    tagTriangleGroup* GetFirst() const { return frame_ == g_framePool.GetFrame() ? first_ : nullptr; }
    void Clear() { frame_ = 0; }

private:
    tagTriangleGroup* first_ = nullptr;
    tagTriangleGroup* last_ = nullptr;
    uint32_t frame_ = 0;  // the groups of another frame are gone
};

// Scratch for one mesh at a time, made and freed with the pool. A mesh with more vertices isn't drawn.
inline constexpr unsigned kMaxMeshVertices = 12000;
inline std::vector<kmVec3> g_vertexPosBuffer;
inline std::vector<kmVec3> g_vertexNormalBuffer;
inline std::vector<uint32_t> g_diffColorBuffer;
inline std::vector<kmVec2> g_texcoorderBuffer;
inline std::vector<uint16_t> g_pvertexIndexBuffer;

// Live particles, counted anew each frame.
inline uint32_t g_nTotalParticleNum = 0;
// While a model is drawn into a rectangle of the UI, its particles are scaled with it.
inline bool g_bRenderingModelToUI = false;
inline float g_curParticleScaleX = 1;
inline float g_curParticleScaleY = 1;

}  // namespace ga::model
