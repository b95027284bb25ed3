/*
 * Hands out slices of buffers that are kept from frame to frame, by moving counters forward.
 * GetTriangleGroup takes a slice, and Append chains it to a material's list. Clear resets the
 * counters and changes the frame number, by which a list knows that its groups are stale, so the
 * lists themselves needn't be visited.
 */
#include "ga/model/frame_pool.h"

namespace ga::model {

void FramePool::Create()
{
    positions_.resize(kMaxVertices);
    colors_.resize(kMaxVertices);
    texcoords_.resize(kMaxVertices);
    indices_.resize(kMaxIndices);
    groups_.resize(kMaxGroups);
    g_vertexPosBuffer.resize(kMaxMeshVertices);
    g_vertexNormalBuffer.resize(kMaxMeshVertices);
    g_diffColorBuffer.resize(kMaxMeshVertices);
    g_texcoorderBuffer.resize(kMaxMeshVertices);
    g_pvertexIndexBuffer.resize(kMaxMeshVertices);
    Clear();
}

void FramePool::Destroy()
{
    // The number must survive the reset: starting again at 1 could make an old list look current
    // while its pointers lead into freed arrays.
    const uint32_t next = frame_ + 1;
    *this = {};
    frame_ = next;
    g_vertexPosBuffer = {};
    g_vertexNormalBuffer = {};
    g_diffColorBuffer = {};
    g_texcoorderBuffer = {};
    g_pvertexIndexBuffer = {};
}

void FramePool::Clear()
{
    used_ = {};
    if (++frame_ == 0)  // stands for an empty list
        ++frame_;
}

tagTriangleGroup* FramePool::GetTriangleGroup(unsigned indexCount, unsigned vertexCount)
{
    const auto fits = [](unsigned count, unsigned used, size_t room) {
        return count > 0 && count <= kMaxGroupSize && used + count <= room;
    };
    if (used_.groups == groups_.size() || !fits(vertexCount, used_.vertices, positions_.size()) ||
        !fits(indexCount, used_.indices, indices_.size()))
        return nullptr;

    tagTriangleGroup& group = groups_[used_.groups++];
    group = {&positions_[used_.vertices],
             &colors_[used_.vertices],
             &texcoords_[used_.vertices],
             &indices_[used_.indices],
             nullptr,
             static_cast<uint16_t>(vertexCount),
             static_cast<uint16_t>(indexCount)};
    used_.vertices += vertexCount;
    used_.indices += indexCount;
    return &group;
}

void TriangleGroupList::Append(tagTriangleGroup* group)
{
    // Asks GetFirst, not first_, so that a list from another frame starts a new chain.
    if (GetFirst())
        last_->next = group;
    else
        first_ = group;
    last_ = group;
    frame_ = g_framePool.GetFrame();
}

}  // namespace ga::model
