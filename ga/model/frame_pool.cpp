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
    usedVertices_ = usedIndices_ = usedGroups_ = 0;
    if (++frame_ == 0)  // stands for an empty list
        ++frame_;
}

tagTriangleGroup* FramePool::GetTriangleGroup(unsigned indexCount, unsigned vertexCount)
{
    const auto fits = [](unsigned count, unsigned used, size_t room) {
        return count > 0 && count <= kMaxGroupSize && used + count <= room;
    };
    if (usedGroups_ == groups_.size() || !fits(vertexCount, usedVertices_, positions_.size()) ||
        !fits(indexCount, usedIndices_, indices_.size()))
        return nullptr;

    tagTriangleGroup& group = groups_[usedGroups_++];
    group = {&positions_[usedVertices_],
             &colors_[usedVertices_],
             &texcoords_[usedVertices_],
             &indices_[usedIndices_],
             nullptr,
             static_cast<uint16_t>(vertexCount),
             static_cast<uint16_t>(indexCount)};
    usedVertices_ += vertexCount;
    usedIndices_ += indexCount;
    return &group;
}

void TriangleGroupList::Append(tagTriangleGroup* group)
{
    if (GetFirst())
        last_->next = group;
    else
        first_ = group;
    last_ = group;
    frame_ = g_framePool.GetFrame();
}

}  // namespace ga::model
