/*
 * Draws a linked list of triangle groups, copying small ones together so that fewer draw calls are
 * needed. RenderTriangleGroup walks the list and either draws a group by itself or adds it to
 * Merged, which is drawn when it is full, when a group too large for it comes up, and at the end.
 * Groups are drawn in the order of the list either way, which matters for blending. Merged works
 * in global scratch buffers, so only one may be in use at a time.
 */
#include "ga/model/triangles.h"

#include <algorithm>

#include "ga/graphics/draw.h"

namespace ga::model {

namespace {

// Up to so many groups are drawn one by one: merging them costs more than it saves.
constexpr int kFewGroups = 3;

void RenderTriangleListForModel(graphics::MULTI_STREAM_TYPE type, const tagTriangleGroup& triangles,
                                float colorScale)
{
    if (triangles.indexCount == 0)
        return;
    // Scales from 0.999 to 1 count as no change and keep the plain texture program. Vertices of
    // other types ignore the scale.
    if (type == graphics::kStreamTexture && (colorScale < 0.999f || colorScale > 1))
        type = graphics::kStreamTextureScale;
    platform::gl::Program* program = graphics::UseProgram(type);
    // Without a program nothing is drawn, and the faces aren't counted.
    if (!program)
        return;
    if (type == graphics::kStreamTextureScale)
        program->set("f_colorScale", colorScale);
    graphics::DrawIndexedTriangles(
        {.position = triangles.positions,
         .colour = triangles.colors,
         .texCoord = type == graphics::kStreamColour ? nullptr : triangles.texcoords},
        triangles.indices, triangles.indexCount);
    g_nRenderedFaceNum += triangles.indexCount / 3;
}

// Collects groups in the scratch buffers.
class Merged {
public:
    // A group that fails this wouldn't fit even after Clear, so it has to be drawn by itself.
    static bool CanHold(const tagTriangleGroup& group)
    {
        return group.vertexCount <= kMaxMeshVertices && group.indexCount <= kMaxMeshVertices;
    }
    bool HasRoomFor(const tagTriangleGroup& group) const
    {
        return all_.vertexCount + group.vertexCount <= static_cast<int>(kMaxMeshVertices) &&
               all_.indexCount + group.indexCount <= static_cast<int>(kMaxMeshVertices);
    }
    // The caller must have asked HasRoomFor; nothing is checked here.
    void Add(const tagTriangleGroup& group)
    {
        // Taken before the count grows, because the group's indices count from its own first
        // vertex. With 100 vertices already held, its index 5 becomes 105.
        const uint16_t offset = all_.vertexCount;
        std::copy_n(group.positions, group.vertexCount, all_.positions + offset);
        std::copy_n(group.colors, group.vertexCount, all_.colors + offset);
        std::copy_n(group.texcoords, group.vertexCount, all_.texcoords + offset);
        std::transform(group.indices, group.indices + group.indexCount, all_.indices + all_.indexCount,
                       [offset](uint16_t index) { return static_cast<uint16_t>(index + offset); });
        all_.vertexCount += group.vertexCount;
        all_.indexCount += group.indexCount;
    }
    const tagTriangleGroup& Get() const { return all_; }
    // Resetting the counts is enough, as the next Add writes over the old data.
    void Clear() { all_.vertexCount = all_.indexCount = 0; }

private:
    tagTriangleGroup all_{g_vertexPosBuffer.data(),
                          g_diffColorBuffer.data(),
                          g_texcoorderBuffer.data(),
                          g_pvertexIndexBuffer.data(),
                          nullptr,
                          0,
                          0};
};

// Stops at the fourth group, so a long list isn't walked to its end just to be counted. An empty
// list counts as few.
bool AreFew(const tagTriangleGroup* group)
{
    int count = 0;
    for (; group && count <= kFewGroups; group = group->next)
        ++count;
    return count <= kFewGroups;
}

}  // namespace

void RenderTriangleGroup(graphics::MULTI_STREAM_TYPE type, const tagTriangleGroup* first, float colorScale)
{
    const bool merges = !AreFew(first);
    Merged merged;
    const auto drawMerged = [&] {
        RenderTriangleListForModel(type, merged.Get(), colorScale);
        merged.Clear();
    };
    for (const tagTriangleGroup* group = first; group; group = group->next) {
        if (!merges || !Merged::CanHold(*group)) {
            // What was collected comes earlier in the list, so it is drawn first. If the third of
            // five groups is too large and the others fit together, this makes three draws: 1 and
            // 2, 3, then 4 and 5. When nothing is collected, as with few groups, the call draws
            // nothing.
            drawMerged();
            RenderTriangleListForModel(type, *group, colorScale);
            continue;
        }
        if (!merged.HasRoomFor(*group))
            drawMerged();
        merged.Add(*group);
    }
    // Draws what is left since the last flush.
    drawMerged();
}

}  // namespace ga::model
